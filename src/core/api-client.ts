import { messageOf, saysPasswordChangeRequired, saysSessionReplaced } from './answer-signals';
import {
  ApiError,
  type ApiResponse,
  type PaginatedResult,
  type QueryParams,
  type ReadOptions,
} from './api-types';
import { noteNetworkError } from './connectivity';
import { paginated, payloadOf } from './read-payload';
import {
  changeError,
  passwordChangeError,
  readError,
  refusalError,
  sessionReplacedError,
  sessionReplacedText,
  signInError,
  unexpectedAnswerError,
} from './request-failures';
import { defaultServiceUrl } from './service-address';
import { isRecord, readJson, readText, removeStored, writeJson, writeText } from './storage';
import { copyKey, dropCopies, readCopy, saveCopy } from './stored-copies';
import { addressWith, announce, answerOf, openSignInUnlessAt, pathAndQueryOf } from './transport';
import { clearUserStorage, windowText } from './user-storage';

const tokenKey = 'nv_auth_token';
const firmKey = 'nv_firm_id';
const sessionKey = 'nv_user_session';
const passwordChangeKey = 'nv_password_change_required';
const sessionReplacedKey = 'nv_session_replaced_message';

const signOutTimeout = 3000;

type Method = 'POST' | 'PUT' | 'DELETE' | 'PATCH';

/** Whom a request speaks for. */
interface Sender {
  token: string | null;
  firmId: number;
}

interface FreshAnswer {
  payload: unknown;
  /** The service answered but refused; a read for showing takes the payload all the same. */
  refusal?: ApiError;
}

interface ReadUnderWay {
  fresh: Promise<FreshAnswer>;
  /** The same read with its fallback, made once so that all callers share one answer. */
  forgiving?: Promise<unknown>;
}

/** The user or firm changed while a read was under way: its rows must not reach the new session. */
class OutdatedReadError extends ApiError {
  constructor() {
    super('The user or firm was changed while this was loading.');
  }
}

function isUnauthorized(error: ApiError): boolean {
  return error.message === 'Unauthorized' || error.message.includes('401');
}

/** Failures that the user must notice, or that another session's copy would only hide. */
function hasNoSubstitute(error: unknown): boolean {
  if (!(error instanceof ApiError)) return false;
  return (
    error.sessionReplaced ||
    error.passwordChangeRequired ||
    error instanceof OutdatedReadError ||
    isUnauthorized(error)
  );
}

async function withStoredCopy(read: ReadUnderWay, path: string, address: string) {
  try {
    return (await read.fresh).payload;
  } catch (error) {
    if (hasNoSubstitute(error)) throw error;
    console.warn(`API GET failed (${path}):`, error);
    return readCopy(pathAndQueryOf(address)) ?? [];
  }
}

function tokenOf(answer: ApiResponse): string | undefined {
  const token = isRecord(answer.data) ? answer.data.token : undefined;
  return token ? String(token) : undefined;
}

/** The path below the service's `api/v1/`, however the caller wrote it. */
function servicePath(path: string): string {
  return path
    .replace(/^\//, '')
    .replace(/^api\/v1\//, '')
    .replace(/^v1\//, '');
}

/** The party endpoints know the category by another name than the forms. */
function withPartyCategory(address: string, body: unknown): unknown {
  if (address.startsWith('parties') && isRecord(body)) {
    if ('category' in body && !('party_category' in body)) {
      body.party_category = Number(body.category);
    }
  }
  return body;
}

export interface Download {
  blob: Blob;
  contentDisposition: string;
}

/** The client's one gateway to the service; screens share the instance `apiClient`. */
export class ApiClient {
  private baseUrl = defaultServiceUrl;
  private token = readText(tokenKey);
  private firmId = Number.parseInt(readText(firmKey) ?? '', 10) || 0;
  private readonly inFlightGets = new Map<string, ReadUnderWay>();
  private getMeInFlight: Promise<ApiResponse> | undefined;

  setBaseUrl(address: string): void {
    this.baseUrl = address.replace(/\/+$/, '');
  }

  getBaseUrl(): string {
    return this.baseUrl;
  }

  setToken(token: string | null | undefined): void {
    this.token = token || null;
    if (this.token) writeText(tokenKey, this.token);
    else removeStored(tokenKey);
  }

  getToken(): string | null {
    return this.token;
  }

  setFirmId(id: number): void {
    this.firmId = id;
    writeText(firmKey, String(id));
  }

  getFirmId(): number {
    return this.firmId;
  }

  isAuthenticated(): boolean {
    return Boolean(this.token);
  }

  isPasswordChangeRequiredResponse(answer: unknown): boolean {
    return saysPasswordChangeRequired(answer);
  }

  triggerPasswordChangeRequired(answer: unknown): void {
    const message =
      messageOf(answer) || 'You are using a default password. Please change it first.';
    windowText.write(passwordChangeKey, message);
    announce('nv-password-change-required', { message, response: answer });
  }

  clearPasswordChangeRequired(): void {
    windowText.remove(passwordChangeKey);
    announce('nv-password-change-completed');
  }

  isPasswordChangeRequired(): boolean {
    return this.getPasswordChangeMessage() !== '';
  }

  getPasswordChangeMessage(): string {
    return windowText.read(passwordChangeKey);
  }

  handlePasswordChangeResponse(answer: unknown): boolean {
    const required = saysPasswordChangeRequired(answer);
    if (required) this.triggerPasswordChangeRequired(answer);
    return required;
  }

  buildPasswordChangeError(answer: ApiResponse): ApiError {
    return passwordChangeError(answer);
  }

  isSessionReplacedResponse(answer: unknown): boolean {
    return saysSessionReplaced(answer);
  }

  async handleSessionReplaced(answer: unknown): Promise<void> {
    const message = messageOf(answer) || sessionReplacedText;
    this.forgetUser();
    windowText.write(sessionReplacedKey, message);
    announce('nv-session-replaced', { message, response: answer });
    // At the sign-in screen a new load would take the message away before it was read.
    openSignInUnlessAt('/login');
  }

  async handleSessionReplacedResponse(answer: unknown): Promise<boolean> {
    const replaced = saysSessionReplaced(answer);
    if (replaced) await this.handleSessionReplaced(answer);
    return replaced;
  }

  consumeSessionReplacedMessage(): string {
    const message = windowText.read(sessionReplacedKey);
    if (message) windowText.remove(sessionReplacedKey);
    return message;
  }

  buildSessionReplacedError(answer: ApiResponse): ApiError {
    return sessionReplacedError(answer);
  }

  getHeaders(): Record<string, string> {
    return {
      ...this.getPublicHeaders(),
      ...(this.token ? { Authorization: `Bearer ${this.token}` } : {}),
      'X-Firm-ID': String(this.firmId),
    };
  }

  getStorageKey(pathAndQuery: string): string {
    return copyKey(pathAndQuery);
  }

  getCachedData(pathAndQuery: string): unknown {
    return readCopy(pathAndQuery);
  }

  setCachedData(pathAndQuery: string, payload: unknown): void {
    saveCopy(pathAndQuery, payload);
  }

  getPublicHeaders(): Record<string, string> {
    return {
      'Content-Type': 'application/json',
      Accept: 'application/json',
      'X-Requested-With': 'XMLHttpRequest',
    };
  }

  clearUserSessionStorage(): void {
    dropCopies();
    clearUserStorage();
  }

  async login(username: string, password: string): Promise<ApiResponse> {
    const { response, answer } = await this.postPublic('auth/login', { username, password });
    const token = tokenOf(answer);
    const accepted = Boolean(token) && answer.status === true;
    const passwordChangeRequired = saysPasswordChangeRequired(answer);
    if (token && (accepted || passwordChangeRequired)) this.storeSignIn(token, answer.data);
    // After the sign-in is stored, which clears the flags of the run.
    if (passwordChangeRequired) this.triggerPasswordChangeRequired(answer);
    if (accepted) return answer;
    throw passwordChangeRequired ? passwordChangeError(answer) : signInError(response, answer);
  }

  sendRegisterOtp(registration: unknown): Promise<ApiResponse> {
    return this.post('auth/register/send-otp', registration);
  }

  /** Without a token in its answer, a registration still waits for its one-time code. */
  async register(registration: unknown): Promise<ApiResponse> {
    const { response, answer } = await this.postPublic('auth/register', registration);
    if (!response.ok || answer.status === false) {
      await this.actOnSignals(answer);
      throw refusalError(response, answer, `Registration failed (HTTP ${response.status}).`);
    }
    const token = tokenOf(answer);
    if (token) this.storeSignIn(token, answer.data);
    return answer;
  }

  async handleUnauthorized(): Promise<void> {
    this.forgetUser();
    openSignInUnlessAt('/login', '/register');
  }

  getMe(): Promise<ApiResponse> {
    if (this.getMeInFlight) return this.getMeInFlight;
    const asked = this.fetchMe().finally(() => {
      if (this.getMeInFlight === asked) this.getMeInFlight = undefined;
    });
    this.getMeInFlight = asked;
    return asked;
  }

  async fetchMe(): Promise<ApiResponse> {
    try {
      const { answer } = await this.readAnswer(this.buildUrl('auth/me'));
      const wrapped = 'data' in answer ? answer : { status: true, data: answer };
      writeJson(sessionKey, wrapped.data);
      return wrapped;
    } catch (error) {
      noteNetworkError(error);
      const stored = hasNoSubstitute(error) ? undefined : readJson(sessionKey);
      if (!stored) throw error;
      return { status: true, data: stored };
    }
  }

  async switchFirm(firmId: number, year = '2024-2025'): Promise<ApiResponse> {
    const answer = await this.post('auth/switch-firm', { firm_id: firmId, year });
    this.setFirmId(firmId);
    return answer;
  }

  async logout(): Promise<true> {
    const token = this.token ?? readText(tokenKey);
    const headers = { ...this.getPublicHeaders(), 'X-Firm-ID': String(this.firmId) };
    this.forgetUser();
    if (!token) return true;
    try {
      await fetch(this.buildUrl('auth/logout'), {
        method: 'POST',
        headers: { ...headers, Authorization: `Bearer ${token}` },
        body: '{}',
        signal: AbortSignal.timeout(signOutTimeout),
      });
    } catch {
      // Here the user is signed out already, whatever the service says.
    }
    return true;
  }

  buildUrl(path: string): string {
    const rest = servicePath(path);
    return rest.startsWith('http') ? rest : `${this.baseUrl}/api/v1/${rest}`;
  }

  /**
   * Answers a failed read with the last stored copy, else with an empty list; a strict one raises.
   * Callers that read the same at the same time share one payload: never change it in place.
   */
  async get<T = unknown>(
    path: string,
    params: QueryParams = {},
    options: ReadOptions = {},
  ): Promise<T> {
    const address = addressWith(this.buildUrl(path), params);
    const read = this.inFlightGets.get(address) ?? this.startRead(address);
    if (options.strict) {
      const { payload, refusal } = await read.fresh;
      if (refusal) throw refusal;
      return payload as T;
    }
    read.forgiving ??= withStoredCopy(read, path, address);
    return read.forgiving as Promise<T>;
  }

  async getPaginated<Row = unknown>(
    path: string,
    params: QueryParams = {},
    options: ReadOptions = {},
  ): Promise<PaginatedResult<Row>> {
    return paginated<Row>(await this.get(path, params, options), params);
  }

  post<T = unknown>(path: string, body?: unknown): Promise<ApiResponse<T>> {
    return this.save('POST', path, body);
  }

  put<T = unknown>(path: string, body?: unknown): Promise<ApiResponse<T>> {
    return this.save('PUT', path, body);
  }

  delete<T = unknown>(path: string, body?: unknown): Promise<ApiResponse<T>> {
    return this.change('DELETE', path, body, 'Deleted successfully');
  }

  patch<T = unknown>(path: string, body?: unknown): Promise<ApiResponse<T>> {
    return this.change('PATCH', path, body, 'Updated successfully');
  }

  getUserPermissions(userId: number): Promise<unknown> {
    return this.get(`users/${userId}/permissions`);
  }

  async getBlob(path: string, params: QueryParams = {}): Promise<Download> {
    const response = await fetch(addressWith(this.buildUrl(path), params), {
      headers: this.getHeaders(),
    });
    if (!response.ok) {
      const message = messageOf(await answerOf(response));
      throw new ApiError(message || `HTTP error ${response.status}`);
    }
    const contentDisposition = response.headers.get('Content-Disposition') ?? '';
    return { blob: await response.blob(), contentDisposition };
  }

  private sender(): Sender {
    return { token: this.token, firmId: this.firmId };
  }

  private speaksFor({ token, firmId }: Sender): boolean {
    return this.token === token && this.firmId === firmId;
  }

  /** From here on nobody joins a read that was sent before. */
  private forgetReads(): void {
    this.inFlightGets.clear();
    this.getMeInFlight = undefined;
  }

  /**
   * Windows share the stored data. When another one has signed in since, the data is its user's and
   * stays.
   */
  private forgetUser(): void {
    const stored = readText(tokenKey);
    const signedInElsewhere = Boolean(stored && this.token && stored !== this.token);
    this.token = null;
    this.firmId = 0;
    this.forgetReads();
    if (!signedInElsewhere) this.clearUserSessionStorage();
  }

  private storeSignIn(token: string, payload: unknown): void {
    this.forgetReads();
    this.clearUserSessionStorage();
    this.setToken(token);
    const { user, active_firm: firm } = payload as Record<string, Record<string, unknown>>;
    this.setFirmId(Number(user?.last_firm_id) || Number(firm?.id) || 0);
    writeJson(sessionKey, payload);
  }

  private async actOnSignals(answer: unknown): Promise<void> {
    if (await this.handleSessionReplacedResponse(answer)) return;
    this.handlePasswordChangeResponse(answer);
  }

  /** Sign-in and registration: no user yet, and a reason for the user when nobody answers. */
  private async postPublic(path: string, body: unknown) {
    let response: Response;
    try {
      response = await fetch(`${this.baseUrl}/api/v1/${path}`, {
        method: 'POST',
        headers: this.getPublicHeaders(),
        body: JSON.stringify(body),
      });
    } catch (error) {
      noteNetworkError(error);
      throw new ApiError(
        `Cannot reach server at ${this.baseUrl}. Please check network connection.`,
      );
    }
    const answer = await answerOf(response);
    if (!answer) throw unexpectedAnswerError(response);
    return { response, answer };
  }

  private async save<T>(method: Method, path: string, body: unknown): Promise<ApiResponse<T>> {
    return this.write(
      method,
      path,
      withPartyCategory(servicePath(path), body),
      (response, answer) => {
        if (!answer)
          return response.ok
            ? unexpectedAnswerError(response)
            : new ApiError(`HTTP error ${response.status}`);
        const failed = !response.ok || answer.status === false;
        return failed ? refusalError(response, answer) : answer;
      },
    );
  }

  private async change<T>(
    method: Method,
    path: string,
    body: unknown,
    done: string,
  ): Promise<ApiResponse<T>> {
    return this.write(method, path, body, (response, answer) => {
      const failed = !response.ok || answer?.status === false;
      return failed ? changeError(response, answer) : (answer ?? { status: true, message: done });
    });
  }

  private async write<T>(
    method: Method,
    path: string,
    body: unknown,
    judge: (response: Response, answer: ApiResponse | undefined) => ApiResponse | ApiError,
  ): Promise<ApiResponse<T>> {
    const sender = this.sender();
    try {
      const response = await fetch(this.buildUrl(path), {
        method,
        headers: this.getHeaders(),
        body: JSON.stringify(body),
      });
      const answer = await answerOf(response);
      if (this.speaksFor(sender)) await this.actOnSignals(answer);
      const outcome = judge(response, answer);
      if (outcome instanceof ApiError) throw outcome;
      return outcome as ApiResponse<T>;
    } catch (error) {
      noteNetworkError(error);
      console.error(`API ${method} failed (${path}):`, error);
      throw error;
    } finally {
      // Also after a failure: the service may have written although its answer was lost.
      this.forgetReads();
    }
  }

  private startRead(address: string): ReadUnderWay {
    const read = { fresh: this.readFresh(address) };
    const end = () => {
      // After a write a newer read may stand in its place.
      if (this.inFlightGets.get(address) === read) this.inFlightGets.delete(address);
    };
    read.fresh.then(end, end);
    this.inFlightGets.set(address, read);
    return read;
  }

  private async readFresh(address: string): Promise<FreshAnswer> {
    try {
      const { response, answer } = await this.readAnswer(address);
      const payload = payloadOf(answer);
      if (answer.status === false) return { payload, refusal: refusalError(response, answer) };
      saveCopy(pathAndQueryOf(address), payload);
      return { payload };
    } catch (error) {
      noteNetworkError(error);
      throw error;
    }
  }

  /** The answer to a GET, when it is a sound one and still meant for who is signed in. */
  private async readAnswer(address: string) {
    const sender = this.sender();
    const asked = fetch(address, { headers: this.getHeaders() }).then(async (response) => ({
      response,
      answer: await answerOf(response),
    }));
    const [outcome] = await Promise.allSettled([asked]);
    if (!this.speaksFor(sender)) throw new OutdatedReadError();
    if (outcome.status === 'rejected') throw outcome.reason;

    const { response, answer } = outcome.value;
    const asksWhoIsSignedIn = address.includes('auth/me');
    const error = readError(response, answer, asksWhoIsSignedIn);
    if (error?.sessionReplaced) await this.handleSessionReplaced(answer);
    else if (error?.passwordChangeRequired) this.triggerPasswordChangeRequired(answer);
    else if (error && asksWhoIsSignedIn && isUnauthorized(error)) await this.handleUnauthorized();
    if (error || !answer) throw error;
    return { response, answer };
  }
}

export const apiClient = new ApiClient();

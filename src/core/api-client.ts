import { messageOf, saysPasswordChangeRequired } from './answer-signals';
import { unwrapData } from './answers';
import { ApiSession, tokenKey } from './api-session';
import {
  ApiError,
  type ApiResponse,
  type PaginatedResult,
  type QueryParams,
  type ReadOptions,
  type RegistrationRequest,
  type RequestOptions,
} from './api-types';
import { askService, longestWait } from './ask-service';
import { noteNetworkError } from './connectivity';
import { addressWith, answerIn, answerOf, contentOf, isWebPage, pathAndQueryOf } from './http';
import { isRecord } from './json';
import { paginated, payloadOf } from './read-payload';
import {
  changeError,
  hasNoSubstitute,
  isUnauthorized,
  OutdatedReadError,
  passwordChangeError,
  readError,
  refusalError,
  sessionReplacedError,
  signInError,
  unexpectedAnswerError,
} from './request-failures';
import {
  booksMark,
  forgetOpening,
  isOpeningBooks,
  readSelectedYear,
  readStoredSession,
  sessionKey,
  sessionTold,
  withUserApart,
} from './session';
import { readJson, readText } from './storage';
import { dropCopies, longestCopy } from './stored-copies';
import { userData } from './user-storage';

const signOutTimeout = 3000;
/** Writes that land in no books. */
const ofUserAlone = /^(auth\/|users\/change-password$)/;
const openingText = 'Other books are being opened. Please try again in a moment.';

interface FreshAnswer {
  payload: unknown;
  /** The service answered but refused; a read for showing takes the payload all the same. */
  refusal?: ApiError;
}

interface Write extends RequestOptions {
  method: 'POST' | 'PUT' | 'DELETE' | 'PATCH';
  path: string;
  body: unknown;
  errorOf: (response: Response, answer: ApiResponse | undefined) => ApiError;
  /** What an empty answer means; without it, it is a failure. */
  whenEmpty?: string;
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

/** What a write changes: "sales-orders" for the status of one order. */
function collectionOf(path: string): string {
  // Some records are deleted at an older address.
  return /^(?:resource\/)?([^/?]*)/.exec(servicePath(path))?.[1] ?? '';
}

/** The party endpoints know the category by another name than some forms. */
function addPartyCategory(party: unknown): void {
  if (isRecord(party) && 'category' in party && !('party_category' in party)) {
    party.party_category = Number(party.category);
  }
}

export interface Download {
  blob: Blob;
  contentDisposition: string;
}

/** The client's one gateway to the service; screens share the instance `apiClient`. */
export class ApiClient extends ApiSession {
  /**
   * How many writes have failed. Any of them may have been made all the same: a browser sends a write again
   * whose connection has broken, and what comes back is the refusal of the second one.
   */
  failedWrites = 0;
  /** How many failed reads were answered with a stored copy. */
  copiesShown = 0;
  /** Told what each write has changed, answered or not. */
  onWrite: (collection: string) => void = () => {};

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

  sendRegisterOtp(registration: RegistrationRequest): Promise<ApiResponse> {
    return this.post('auth/register/send-otp', registration);
  }

  /** Without a token in its answer, a registration still waits for its one-time code. */
  async register(registration: RegistrationRequest): Promise<ApiResponse> {
    const { response, answer } = await this.postPublic('auth/register', registration);
    if (!response.ok || answer.status === false) {
      await this.actOnSignals(answer);
      throw refusalError(response, answer, `Registration failed (HTTP ${response.status}).`);
    }
    const token = tokenOf(answer);
    if (token) this.storeSignIn(token, answer.data);
    return answer;
  }

  getMe(): Promise<ApiResponse> {
    return this.reads.join('who is signed in', () => this.fetchMe());
  }

  async fetchMe(): Promise<ApiResponse> {
    const before = booksMark();
    try {
      const { response, answer } = await this.readAnswer(this.buildUrl('auth/me'));
      if (answer.status === false) throw refusalError(response, answer);
      const told = { status: true, data: withUserApart(unwrapData(answer)) };
      // It tells which books are open, but a page that keeps to its own ones does not hand that on.
      if (this.refusesWrites) return told;
      // A late answer tells of those that were left meanwhile.
      if (booksMark() !== before) throw new OutdatedReadError();
      forgetOpening();
      if (this.ownsStoredData()) {
        userData.write(sessionKey, sessionTold(readStoredSession(), told.data));
      }
      return told;
    } catch (error) {
      noteNetworkError(error);
      if (hasNoSubstitute(error) || !this.ownsStoredData()) throw error;
      const stored = readJson(sessionKey);
      if (!stored) throw error;
      return { status: true, data: stored };
    }
  }

  async switchFirm(firmId: number, year = '2024-2025'): Promise<ApiResponse> {
    const token = this.getToken();
    const answer = await this.post('auth/switch-firm', { firm_id: firmId, year });
    // A late answer must not open a firm, or hand out its token, for a user who is gone.
    if (this.getToken() !== token) throw new OutdatedReadError();
    this.setFirmId(firmId);
    return answer;
  }

  async logout(): Promise<true> {
    const token = this.getToken() ?? readText(tokenKey);
    const headers = { ...this.getPublicHeaders(), 'X-Firm-ID': String(this.getFirmId()) };
    this.forgetUser();
    if (!token) return true;
    try {
      const request = {
        method: 'POST',
        headers: { ...headers, Authorization: `Bearer ${token}` },
        body: '{}',
      };
      await askService(this.buildUrl('auth/logout'), request, signOutTimeout);
    } catch {
      // Here the user is signed out already, whatever the service says.
    }
    return true;
  }

  buildUrl(path: string): string {
    const rest = servicePath(path);
    return rest.startsWith('http') ? rest : `${this.getBaseUrl()}/api/v1/${rest}`;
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
    const { headers } = options;
    const question = headers ? `${address} ${JSON.stringify(headers)}` : address;
    const read = () => this.reads.join(question, () => this.readFresh(address, options));
    if (options.strict) {
      const { payload, refusal } = await read();
      if (refusal) throw refusal;
      return payload as T;
    }
    // Callers share the fallback too: one failed request, one line in the log.
    const { payload, refusal } = await this.reads.join(`to show ${question}`, async () => {
      try {
        return await read();
      } catch (error) {
        if (hasNoSubstitute(error)) throw error;
        console.warn(`API GET failed (${path}):`, error);
        const copy = headers ? undefined : this.getCachedData(pathAndQueryOf(address));
        if (!copy) return { payload: [], refusal: error };
        this.copiesShown += 1;
        return { payload: copy };
      }
    });
    if (refusal && options.needsAnswer) throw refusal;
    return payload as T;
  }

  async getPaginated<Row = unknown>(
    path: string,
    params: QueryParams = {},
    options: ReadOptions = {},
  ): Promise<PaginatedResult<Row>> {
    return paginated<Row>(await this.get(path, params, options), params);
  }

  post<T = unknown>(
    path: string,
    body?: unknown,
    options: RequestOptions = {},
  ): Promise<ApiResponse<T>> {
    return this.save('POST', path, body, options);
  }

  put<T = unknown>(path: string, body?: unknown): Promise<ApiResponse<T>> {
    return this.save('PUT', path, body);
  }

  delete<T = unknown>(path: string, body?: unknown): Promise<ApiResponse<T>> {
    const whenEmpty = 'Deleted successfully';
    return this.write({ method: 'DELETE', path, body, errorOf: changeError, whenEmpty });
  }

  patch<T = unknown>(path: string, body?: unknown): Promise<ApiResponse<T>> {
    const whenEmpty = 'Updated successfully';
    return this.write({ method: 'PATCH', path, body, errorOf: changeError, whenEmpty });
  }

  getUserPermissions(userId: number): Promise<unknown> {
    return this.get(`users/${userId}/permissions`);
  }

  async getBlob(path: string, params: QueryParams = {}): Promise<Download> {
    const address = addressWith(this.buildUrl(path), params);
    const response = await askService(address, { headers: this.getHeaders() }, longestWait.work);
    if (response.status === 401) void this.isSessionOver();
    if (!response.ok) {
      const message = messageOf(await answerOf(response));
      throw new ApiError(message || `HTTP error ${response.status}`);
    }
    const contentDisposition = response.headers.get('Content-Disposition') ?? '';
    return { blob: await response.blob(), contentDisposition };
  }

  /** Sign-in and registration: no user yet, and a reason for the user when nobody answers. */
  private async postPublic(path: string, body: unknown) {
    let response: Response;
    let answer: ApiResponse | undefined;
    try {
      const headers = this.getPublicHeaders();
      const request = { method: 'POST', headers, body: JSON.stringify(body) };
      response = await askService(this.buildUrl(path), request, longestWait.save);
      answer = await answerOf(response);
    } catch (error) {
      noteNetworkError(error);
      throw new ApiError(
        `Cannot reach server at ${this.getBaseUrl()}. Please check network connection.`,
      );
    }
    if (!answer) throw unexpectedAnswerError(response);
    return { response, answer };
  }

  private save<T>(
    method: 'POST' | 'PUT',
    path: string,
    body: unknown,
    options?: RequestOptions,
  ): Promise<ApiResponse<T>> {
    if (servicePath(path).startsWith('parties')) addPartyCategory(body);
    return this.write({ method, path, body, errorOf: refusalError, ...options });
  }

  private async write<T>(request: Write): Promise<ApiResponse<T>> {
    const { method, path, body, headers, wait = longestWait.save, errorOf, whenEmpty } = request;
    const isOfUser = ofUserAlone.test(servicePath(path));
    const reason = this.refusal || (isOpeningBooks() ? openingText : '');
    const message = isOfUser ? '' : reason;
    if (message) {
      throw new ApiError(message, { response: { status: false, message } });
    }
    const sender = this.sender();
    try {
      const content = contentOf(body, { ...this.getHeaders(), ...headers });
      // Nobody knows how long an upload takes.
      const longest = body instanceof FormData ? undefined : wait;
      const response = await askService(this.buildUrl(path), { method, ...content }, longest);
      const told = await response.text();
      const answer = answerIn(told);
      if (this.speaksFor(sender)) await this.actOnSignals(answer);
      if (response.status === 401 && (await this.isSessionOver())) {
        throw sessionReplacedError(answer ?? { status: false });
      }
      if (!response.ok || answer?.status === false) throw errorOf(response, answer);
      if (answer) return answer as ApiResponse<T>;
      if (whenEmpty && !isWebPage(told)) return { status: true, message: whenEmpty };
      throw unexpectedAnswerError(response);
    } catch (error) {
      this.failedWrites += 1;
      noteNetworkError(error);
      console.error(`API ${method} failed (${path}):`, error);
      throw error;
    } finally {
      // Also after a failure: the service may have written although its answer was lost.
      this.reads.forget();
      const collection = collectionOf(path);
      this.forgetCopies(collection);
      this.onWrite(collection);
    }
  }

  /** After a write: shown in place of a failed read, the rows from before would say that nothing was saved. */
  forgetCopies(path: string): void {
    if (this.ownsStoredData()) dropCopies(pathAndQueryOf(this.buildUrl(path)));
  }

  private async readFresh(address: string, options: ReadOptions): Promise<FreshAnswer> {
    const { headers, isInPassing } = options;
    const year = this.openYear;
    const { age } = this.reads;
    try {
      const { response, answer, length } = await this.readAnswer(address, options);
      const payload = payloadOf(answer);
      if (answer.status === false) return { payload, refusal: refusalError(response, answer) };
      // A copy from before a write would hide it; one from another year would stand in for the books that are open
      // now, in any window.
      const isCurrent = age === this.reads.age && year === readSelectedYear();
      const isToKeep = isCurrent && !headers && !isInPassing && length <= longestCopy;
      if (isToKeep) this.setCachedData(pathAndQueryOf(address), payload);
      return { payload };
    } catch (error) {
      // Nobody waits for it: whoever types should not hear of one that is lost.
      if (!isInPassing) noteNetworkError(error);
      throw error;
    }
  }

  /** The answer to a GET, when it is a sound one and still meant for who is signed in. */
  private async readAnswer(address: string, options: ReadOptions = {}) {
    const { headers, isInPassing, wait = longestWait.read } = options;
    const sender = this.sender();
    const request: RequestInit = {
      headers: { ...this.getHeaders(), ...headers },
      // The browser sends few requests at a time: the totals of a document go ahead of a long list.
      priority: isInPassing ? 'low' : 'auto',
    };
    const asked = askService(address, request, wait).then(async (response) => {
      const text = await response.text();
      return { response, answer: answerIn(text), length: text.length };
    });
    const [outcome] = await Promise.allSettled([asked]);
    if (!this.speaksFor(sender)) throw new OutdatedReadError();
    if (outcome.status === 'rejected') throw outcome.reason;

    const { response, answer, length } = outcome.value;
    const asksWhoIsSignedIn = address.includes('auth/me');
    const error = readError(response, answer, asksWhoIsSignedIn);
    if (error?.sessionReplaced) await this.handleSessionReplaced(answer);
    else if (error?.passwordChangeRequired) this.triggerPasswordChangeRequired(answer);
    else if (error && asksWhoIsSignedIn && isUnauthorized(error)) await this.handleUnauthorized();
    // A session that has run out would look like empty books, until a save is refused.
    else if (response.status === 401) void this.isSessionOver();
    if (error || !answer) throw error;
    return { response, answer, length };
  }

  /** To be asked after any 401: other refusals come with the status of a missing sign-in, too. */
  async isSessionOver(): Promise<boolean> {
    if (this.isAuthenticated() && !this.hasEnded()) await this.getMe().catch(() => {});
    return !this.isAuthenticated() || this.hasEnded();
  }
}

export const apiClient = new ApiClient();
userData.ownsStorage = () => apiClient.ownsStoredData();

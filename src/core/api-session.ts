import { messageOf, saysPasswordChangeRequired, saysSessionReplaced } from './answer-signals';
import { ApiError, type ApiResponse } from './api-types';
import { announce, openSignInUnlessAt } from './http';
import { isPhone } from './phone';
import {
  passwordChangeError,
  sessionReplacedError,
  sessionReplacedText,
  signedOutText,
} from './request-failures';
import { defaultServiceEndpoint } from './service-address';
import { readSelectedYear, sessionKey } from './session';
import { SharedReads } from './shared-reads';
import { readText, removeStored, writeText } from './storage';
import { copyKey, dropCopies, readCopy, saveCopy } from './stored-copies';
import { clearUserStorage, userData, windowText } from './user-storage';

export const tokenKey = 'nv_auth_token';
const firmKey = 'nv_firm_id';
const passwordChangeKey = 'nv_password_change_required';
const sessionReplacedKey = 'nv_session_replaced_message';

/** Whom a request speaks for. */
export interface Sender {
  token: string | null;
  firmId: number;
  /** What was answered before the password was changed would demand the change again. */
  passwordChanges: number;
}

/** For whom the client speaks to the service, and what ends that. */
export class ApiSession {
  private baseUrl = defaultServiceEndpoint;
  private token = readText(tokenKey);
  private firmId = Number.parseInt(readText(firmKey) ?? '', 10) || 0;
  /** The year whose books are open. The service knows it by the token; what it answers depends on it. */
  openYear = readSelectedYear();
  /** Rises with each user, so that nobody sees what the one before was allowed to read. */
  users = 0;
  protected readonly reads = new SharedReads();
  private passwordChanges = 0;
  /** The token of a session that the service has ended while the page was kept. */
  private endedToken: string | null = null;
  /** Whether something stands half entered in the page. It is then kept when the session ends. */
  holdsEntries: () => boolean = () => false;
  /** Why nothing may be written; "" while it may. */
  protected refusal = '';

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

  /** The same user has signed in again, or changed the password, in another window. */
  takeStoredToken(): void {
    this.reads.forget();
    this.token = readText(tokenKey);
  }

  setFirmId(id: number): void {
    // What was asked for another firm is answered for it.
    if (id !== this.firmId) this.reads.forget();
    this.firmId = id;
    writeText(firmKey, String(id));
  }

  getFirmId(): number {
    return this.firmId;
  }

  /** Other books are open than those that this page shows. */
  get refusesWrites(): boolean {
    return this.refusal !== '';
  }

  /** What is entered in the page belongs to books that are open no longer. No reason ends it. */
  refuseWrites(reason: string): void {
    this.refusal = reason;
  }

  /** For what was written without this client: no later read joins one that was sent before. */
  forgetReads(): void {
    this.reads.forget();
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
    this.passwordChanges += 1;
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
    if (!this.keepsPage(message)) this.leave(message, answer);
  }

  /** Ends the work of this window, and says why at the sign-in screen. */
  leave(message: string, answer?: unknown): void {
    this.forgetUser();
    windowText.write(sessionReplacedKey, message);
    announce('nv-session-replaced', { message, response: answer });
    // At the sign-in screen a new load would take the message away before it was read.
    openSignInUnlessAt('/login');
  }

  /** The service knows this session no more, and the page was kept for what is entered in it. */
  hasEnded(): boolean {
    return this.token !== null && this.token === this.endedToken && this.holdsEntries();
  }

  /** So that a window beside this one begins with the sign-in. */
  forgetStoredToken(): void {
    if (readText(tokenKey) === this.token) removeStored(tokenKey);
  }

  /** Has the user asked to sign in again beside the page. */
  askForSignIn(message = ''): void {
    announce('nv-session-ended', { message });
  }

  private keepsPage(message?: string): boolean {
    // A phone has no second window to sign in.
    if (!this.token || isPhone() || !this.holdsEntries()) return false;
    const isKnown = this.hasEnded();
    this.endedToken = this.token;
    if (!isKnown) this.askForSignIn(message);
    return true;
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

  /** For requests that the client does not send itself. They name a firm only when one is open. */
  getIdentityHeaders(): Record<string, string> {
    return {
      ...(this.token && { Authorization: `Bearer ${this.token}` }),
      ...(this.firmId && { 'X-Firm-ID': String(this.firmId) }),
    };
  }

  getStorageKey(pathAndQuery: string): string {
    return copyKey(pathAndQuery);
  }

  getCachedData(pathAndQuery: string): unknown {
    return this.ownsStoredData() ? readCopy(pathAndQuery) : undefined;
  }

  setCachedData(pathAndQuery: string, payload: unknown): void {
    if (this.ownsStoredData()) saveCopy(pathAndQuery, payload);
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

  async handleUnauthorized(): Promise<void> {
    if (this.keepsPage()) return;
    this.forgetUser();
    windowText.write(sessionReplacedKey, signedOutText);
    openSignInUnlessAt('/login', '/register');
  }

  sender(): Sender {
    const { token, firmId, passwordChanges } = this;
    return { token, firmId, passwordChanges };
  }

  /** Whether the user and firm are still those for whom a request was sent. */
  speaksFor({ token, firmId, passwordChanges }: Sender): boolean {
    const isSameSession = this.token === token && this.passwordChanges === passwordChanges;
    return isSameSession && this.firmId === firmId;
  }

  /**
   * Windows share the stored data. After a sign-in in another one, or when that has opened another firm or year,
   * the data is that window's: this one neither reads nor writes it.
   */
  ownsStoredData(): boolean {
    const firmId = Number(readText(firmKey)) || 0;
    const isSameFirm = readText(tokenKey) === this.token && firmId === this.firmId;
    return isSameFirm && !this.refusesWrites;
  }

  /** The stored data stays when it belongs to a user who has signed in from another window since. */
  protected forgetUser(): void {
    const stored = readText(tokenKey);
    const signedInElsewhere = Boolean(stored && this.token && stored !== this.token);
    this.refusal = '';
    this.users += 1;
    this.token = null;
    this.firmId = 0;
    this.reads.forget();
    if (signedInElsewhere) userData.forget();
    else this.clearUserSessionStorage();
  }

  protected storeSignIn(token: string, payload: unknown): void {
    this.reads.forget();
    this.clearUserSessionStorage();
    this.users += 1;
    this.setToken(token);
    const { user, active_firm: firm } = payload as Record<string, Record<string, unknown>>;
    this.setFirmId(Number(user?.last_firm_id) || Number(firm?.id) || 0);
    userData.write(sessionKey, payload);
    if (this.ownsStoredData()) return;
    // The next page, and soon this one too, would find nobody signed in.
    this.forgetUser();
    throw new ApiError(
      'This browser does not let Norvane store the sign-in. Please allow it to keep data for this site, then try again.',
    );
  }

  protected async actOnSignals(answer: unknown): Promise<void> {
    if (await this.handleSessionReplacedResponse(answer)) return;
    this.handlePasswordChangeResponse(answer);
  }
}

import { unwrapData } from './answers';
import { apiClient } from './api-client';
import type { ApiResponse, RegistrationRequest } from './api-types';
import { type AppState, keepForNextPage, restoredState, signedOut } from './app-state';
import { askAgain } from './ask-again';
import { readCatalogue } from './catalogue';
import { noteYearChosen } from './financial-years';
import { isRecord, type JsonRecord, recordOf } from './json';
import { leavePage } from './leave-page';
import { gstinListed, keepOpenFirm, type OpenFirm } from './open-firm';
import { endsSoon } from './patience';
import { isUnanswered, noneIfMissing, OutdatedReadError } from './request-failures';
import {
  aiPermissionNotification,
  barePath,
  clearAiPermission,
  loadStoredAiPermission,
  loadStoredPermissions,
  normalizeAiPermission,
  normalizePermissions,
  type PermissionMap,
  permissionsNotification,
} from './rights';
import { firmPickerPaths } from './routes';
import {
  activeYearOf,
  type FinancialYearLabel,
  type FirmEntry,
  firmEntriesOf,
  forgetOpening,
  idOf,
  noteOpening,
  readStoredSession,
  type Session,
  type StoredUserSession,
  sessionKey,
  sessionOf,
  unknownYear,
  withFirmTold,
} from './session';
import { type FirmSettings, readFirmSettings, replaceFirmSettings, settingsMark } from './settings';
import { dropCopies } from './stored-copies';
import { userData } from './user-storage';

/**
 * Signs in and out, opens firms and years, and loads what belongs to them. Screens reach it through
 * `useApp`.
 */
export class AppStore {
  #state: AppState = restoredState();
  readonly #listeners = new Set<() => void>();
  #started = false;
  /** Counted, since a slow answer may come after that of a later try. */
  #firmReads = 0;
  #latestFirmRead = 0;
  /** The service is in another firm or year already, and the page is about to follow. */
  #isLeaving = false;

  readonly state = (): AppState => this.#state;

  readonly subscribe = (onChange: () => void): (() => void) => {
    this.#listeners.add(onChange);
    return () => this.#listeners.delete(onChange);
  };

  /** Once per page load: what was stored is on screen already, now the service corrects it. */
  start(): void {
    if (this.#started) return;
    this.#started = true;
    if (!apiClient.isAuthenticated()) return;

    const { session } = this.#state;
    const path = window.location.pathname;
    const isFirmPicker = firmPickerPaths.includes(barePath(path));
    void this.loadUser();
    if (['/', '/dashboard', '/home'].includes(path)) void this.loadFirms();
    if (!isFirmPicker && (session.firmId > 0 || session.firms.length > 0)) {
      void this.loadFirmSettings();
    }
    // What was taken from the user since must not stay open until the next sign-in.
    void this.loadUserPermissions();
  }

  /** Takes part in the client's notifications for as long as the provider is on screen. */
  listen(): () => void {
    const listeners: Record<string, (event: Event) => void> = {
      [permissionsNotification]: (event) =>
        this.#set({ permissions: detailOf(event) ?? loadStoredPermissions() }),
      [aiPermissionNotification]: (event) =>
        this.#set({
          aiPermission: 'detail' in event ? (detailOf(event) ?? null) : loadStoredAiPermission(),
        }),
      'nv-session-replaced': () => this.#forgetUser(),
      // While the change was due, the service refused to tell them.
      'nv-password-change-completed': () => {
        if (this.#state.isAuthenticated && !this.#state.permissions) void this.#loadFirmData();
      },
    };
    for (const [name, listener] of Object.entries(listeners)) {
      window.addEventListener(name, listener);
    }
    return () => {
      for (const [name, listener] of Object.entries(listeners)) {
        window.removeEventListener(name, listener);
      }
    };
  }

  readonly setSession = (change: Session | ((session: Session) => Session)): void => {
    const session = typeof change === 'function' ? change(this.#state.session) : change;
    this.#set({ session });
  };

  readonly login = async (userName: string, password: string): Promise<ApiResponse> => {
    const answer = await apiClient.login(userName, password);
    await this.completeAuthSession(recordOf(answer.data), userName);
    return answer;
  };

  readonly register = async (body: RegistrationRequest): Promise<ApiResponse> => {
    const answer = await apiClient.register(body);
    if (isRecord(answer.data) && answer.data.token) {
      await this.completeAuthSession(answer.data, body.client_mobile_no);
    }
    return answer;
  };

  readonly completeAuthSession = async (
    payload: StoredUserSession,
    fallbackName = '',
  ): Promise<void> => {
    clearAiPermission();
    const session = sessionOf(payload, fallbackName);
    const firmId = idOf(payload.user?.last_firm_id) || session.firmId;
    if (payload.token) {
      apiClient.setToken(payload.token);
      apiClient.setFirmId(firmId);
      userData.write(sessionKey, payload);
    }
    this.#set({ ...signedOut, session: { ...session, firmId } });

    await this.loadFirms();
    if (this.#state.session.firmId > 0) await this.#openAfterSignIn(payload);
    const { firms, firmId: openId } = this.#state.session;
    if (firms.length > 0 || openId > 0) await this.#loadFirmData();
    // The service may have ended the session meanwhile.
    this.#set({ isAuthenticated: apiClient.isAuthenticated() });
  };

  readonly logout = async (): Promise<void> => {
    await apiClient.logout();
    this.#forgetUser();
    apiClient.clearPasswordChangeRequired();
  };

  readonly switchFirm = async (
    firmId: number,
    year: FinancialYearLabel = '',
    targetPath = '/dashboard',
    firmName = '',
    isYearChosen = true,
  ): Promise<void> => {
    const { session } = this.#state;
    const entry = session.firms.find((firm) => firm.id === firmId);
    const chosenYear = year || entry?.financial_year || session.financialYear || unknownYear;
    const noteYear = () => isYearChosen && noteYearChosen(firmId, chosenYear);
    const details = await this.#openOnService(firmId, chosenYear).catch((error: unknown) => {
      if (isUnanswered(error)) noteYear();
      throw error;
    });
    this.#isLeaving = true;
    noteYear();

    const knownName = firmId === session.firmId ? session.firmName : `Firm #${firmId}`;
    const name = [firmName, details.firm_name, entry?.firm_name]
      .map((each) => String(each ?? '').trim())
      .find(Boolean);
    // The screen keeps what it shows: the page that is loaded next starts from what is stored here.
    const firm = { id: firmId, name: name ?? knownName, year: chosenYear, details };
    keepForNextPage(keepOpenFirm(session, firm));
    await this.#loadFirmData();
    dropCopies();
    leavePage(targetPath);
    // Until then nothing may go on in the firm that was left.
    await new Promise(() => {});
  };

  /** Opens the books of this page again, after another window has opened other ones. A refusal is raised. */
  readonly openAgain = async (): Promise<void> => {
    const { session, permissions } = this.#state;
    const { firmId: id, firmName: name, financialYear: year } = session;
    const settings = readFirmSettings();
    const known = recordOf(readStoredSession().active_firm);
    apiClient.takeStoredToken();
    const details = withFirmTold(known, await this.#openOnService(id, year));
    apiClient.refuseWrites('');
    this.#openFirm({ id, name, year, details });
    // What is stored has come with the other books.
    dropCopies();
    replaceFirmSettings(settings);
    if (permissions) normalizePermissions(Object.values(permissions));
  };

  readonly loadUser = async (): Promise<void> => {
    try {
      const { data } = await apiClient.getMe();
      if (!isRecord(data)) return;
      const known = this.#state.session;
      const told = sessionOf(data);
      const session: Session = {
        ...known,
        userId: told.userId || known.userId,
        userName: told.userName || known.userName,
        userCode: told.userCode || known.userCode,
        role: told.role || known.role,
      };
      const firmId = told.firmId || known.firmId;
      const entry = known.firms.find((firm) => firm.id === firmId);
      const isOtherFirm = firmId !== known.firmId;
      const name = told.firmName || (isOtherFirm ? entry?.firm_name : known.firmName);
      const year =
        told.financialYear || (isOtherFirm ? entry?.financial_year : known.financialYear);
      const details = data.active_firm;
      this.#openFirm(
        firmId ? { id: firmId, name: name ?? '', year: year ?? '', details } : null,
        session,
      );
      if (isOtherFirm) await Promise.all([this.loadFirms(), this.#loadFirmData()]);
    } catch {
      this.#set({ isAuthenticated: apiClient.isAuthenticated() });
    }
  };

  /** What colleagues may have changed while the window stood open: the firm's years, settings and rights. */
  readonly readAnew = (): void => {
    void this.loadFirms();
    void this.loadFirmSettings();
    void this.#readPermissions();
  };

  readonly loadFirms = async (): Promise<FirmEntry[]> => {
    if (!(await endsSoon(this.#readFirms()))) {
      // Another try is not to wait for the same answer; if it comes, it counts.
      apiClient.forgetReads();
      this.#set({ firmsChecked: true, firmsFailed: true });
    }
    return this.#state.session.firms;
  };

  async #readFirms(): Promise<void> {
    this.#firmReads += 1;
    const read = this.#firmReads;
    try {
      const rowsOf = (answer: unknown) => firmEntriesOf(unwrapData(answer));
      const told = await readCatalogue('firm/list', {}, { strict: true, rowsOf }).catch((error) => {
        if (this.#state.session.firmId) throw error;
        return noneIfMissing(error);
      });
      if (read < this.#latestFirmRead) return;
      this.#latestFirmRead = read;
      // What begins with the open year would begin anew with another list.
      const known = this.#state.session.firms;
      const firms = JSON.stringify(told) === JSON.stringify(known) ? known : told;
      const session = { ...this.#state.session, firms };
      const open = firms.find((firm) => firm.id === session.firmId);
      const firm = open && {
        id: open.id,
        name: open.firm_name,
        year: session.financialYear || open.financial_year,
        details: gstinListed(open),
      };
      // A sign-in has yet to open its books: until then, other windows must not take these for them.
      if (firm && !this.#state.isAuthenticated) this.#set({ session });
      // Closed, it would take along what stands half entered. Whether that may be saved, the service says.
      else if (firm || !session.firmId || !apiClient.holdsEntries()) {
        this.#openFirm(firm ?? null, session);
      }
      this.#set({ firmsChecked: true, firmsFailed: false });
    } catch (error) {
      if (error instanceof OutdatedReadError) return;
      console.error('Failed to load firms from firm/list:', error);
      this.#set({ firmsChecked: true, firmsFailed: true });
    }
  }

  readonly loadFirmSettings = async (): Promise<FirmSettings | null> => {
    const before = settingsMark();
    try {
      const answer = unwrapData(await apiClient.get('firm/settings', {}, { strict: true }));
      // By then, the service speaks of the books of another window.
      if (!isRecord(answer) || apiClient.refusesWrites) return null;
      // What was saved meanwhile is newer than the answer.
      const isCurrent = settingsMark() === before;
      if (isCurrent) replaceFirmSettings(answer);
      const record = isCurrent ? answer : readFirmSettings();
      this.#set({ firmSettings: record });
      return record;
    } catch (error) {
      if (error instanceof OutdatedReadError) return null;
      console.error('Failed to load firm settings:', error);
      askAgain(error, this.loadFirmSettings, () => this.#state.firmSettings);
      return null;
    }
  };

  readonly loadUserPermissions = (userId = 0): Promise<PermissionMap | null> => {
    this.#set({ permissionsFailed: false });
    return this.#readPermissions(userId);
  };

  readonly #readPermissions = async (userId = 0): Promise<PermissionMap | null> => {
    const id = userId || this.#state.session.userId || idOf(readStoredSession().user?.id);
    if (!id) return this.#state.permissions;
    try {
      const answer = unwrapData(
        await apiClient.get(`users/${id}/permissions`, {}, { strict: true }).catch(noneIfMissing),
      );
      if (apiClient.refusesWrites) return this.#state.permissions;
      const payload = isRecord(answer) ? answer : { screens: answer };
      normalizeAiPermission(payload.ai_permission);
      const rows = Array.isArray(payload.screens) ? payload.screens : [];
      // Without rows the user is unrestricted, but that does not lift restrictions already known.
      const stored = loadStoredPermissions();
      if (rows.length > 0 || !stored) return normalizePermissions(rows);
      // Another window of the user may have been told first.
      if (!this.#state.permissions) this.#set({ permissions: stored });
    } catch (error) {
      if (error instanceof OutdatedReadError) return this.#state.permissions;
      console.error('Failed to load user permissions:', error);
      this.#set({ permissionsFailed: true });
      askAgain(error, this.#readPermissions, () => this.#state.permissions);
    }
    return this.#state.permissions;
  };

  /**
   * Opens the last firm in its current year, or the books of the window beside which the user signs in; refused,
   * he goes on where the service is.
   */
  async #openAfterSignIn(payload: StoredUserSession): Promise<void> {
    const { firms, firmId: lastId, firmName } = this.#state.session;
    const asked = new URLSearchParams(window.location.search);
    const beside = firms.find(({ id }) => id === idOf(asked.get('firm')));
    const firmId = beside?.id ?? lastId;
    const active = payload.active_firm;
    const entry = firms.find((firm) => firm.id === firmId);
    const activeYear = String(active?.financial_year ?? '');
    // The list stands in for a year that it was not told.
    const listed = entry?.financial_year === unknownYear ? '' : entry?.financial_year;
    const usualYear = activeYearOf(entry?.financial_years ?? []) || listed || activeYear;
    const year = (beside && asked.get('year')) || usualYear || unknownYear;
    try {
      const details = await this.#openOnService(firmId, year);
      const name = entry?.firm_name ?? String(details.firm_name ?? firmName);
      this.#openFirm({ id: firmId, name, year, details });
    } catch {
      const id = idOf(active?.id);
      const name = String(active?.firm_name ?? '');
      this.#openFirm(id ? { id, name, year: activeYear || year, details: active } : null);
    }
  }

  /** Answers what the service tells of the firm; a refusal is raised and has changed nothing. */
  async #openOnService(firmId: number, year: FinancialYearLabel): Promise<JsonRecord> {
    noteOpening();
    const answer = await apiClient.switchFirm(firmId, year).catch((error: unknown) => {
      if (!isUnanswered(error)) forgetOpening();
      // The service may have switched although its answer was lost: what is entered next would be
      // booked there. So ask where it is, now and when it can be reached again.
      const ask = () => void (apiClient.isAuthenticated() && this.loadUser());
      ask();
      window.addEventListener('app-network-online', ask, { once: true });
      throw error;
    });
    forgetOpening();
    const data = recordOf(answer.data);
    if (data.token) apiClient.setToken(String(data.token));
    const firm = data.active_firm ?? recordOf(answer).active_firm;
    return isRecord(firm) ? firm : { firm_name: data.firm_name };
  }

  #openFirm(firm: OpenFirm | null, session = this.#state.session): void {
    // A late answer would bring back the old firm or year, or what a signed-out user had open.
    if (this.#isLeaving || !apiClient.isAuthenticated() || !apiClient.ownsStoredData()) return;
    const next = keepOpenFirm(session, firm);
    const isOtherFirm = next.firmId !== session.firmId;
    this.#set({ session: next, ...(isOtherFirm && { firmSettings: null, permissions: null }) });
  }

  async #loadFirmData(): Promise<void> {
    await endsSoon(Promise.all([this.loadFirmSettings(), this.loadUserPermissions()]));
  }

  #forgetUser(): void {
    clearAiPermission();
    this.#set(signedOut);
  }

  #set(change: Partial<AppState>): void {
    this.#state = { ...this.#state, ...change };
    for (const listener of this.#listeners) listener();
  }
}

/** Payloads come bare or once more inside `data`; a list answers to `data` with itself. */
function detailOf<T>(event: Event): T | null | undefined {
  return (event as CustomEvent<T | null>).detail;
}

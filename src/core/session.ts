import { financialYearOf } from './dates';
import { isRecord, type JsonRecord, parseJson, recordOf } from './json';
import { timeSince } from './patience';
import { readJson, readText, removeStored, writeText } from './storage';
import { userData } from './user-storage';

/** The service's year text, such as "2025-2026". */
export type FinancialYearLabel = string;

/** Stands in wherever no year is known. */
export const unknownYear: FinancialYearLabel = '2024-2025';

export interface FinancialYearEntry {
  financial_year: FinancialYearLabel;
  /** 1 or true marks the firm's current year. */
  is_active?: number | boolean;
  is_selected?: number | boolean;
  start_date?: string;
  end_date?: string;
}

/** One firm that the user may open. */
export interface FirmEntry {
  id: number;
  firm_name: string;
  firm_code: string;
  financial_year: FinancialYearLabel;
  financial_years: FinancialYearEntry[];
  fy_start_date: string;
  contact_person: string;
  mobile_no: string;
  firm_email: string;
  address: string;
  gstin: string;
  tin_no: string;
}

/** Who is signed in, and which firm and year are open. */
export interface Session {
  /** 0 when nobody is signed in. */
  userId: number;
  userName: string;
  userCode: string;
  /** 0 while no firm is open. */
  firmId: number;
  firmName: string;
  financialYear: FinancialYearLabel;
  role: string;
  firms: FirmEntry[];
}

export const emptySession: Session = {
  userId: 0,
  userName: '',
  userCode: '',
  firmId: 0,
  firmName: '',
  financialYear: '',
  role: '',
  firms: [],
};

/** The sign-in answer's payload; it is stored and read again at the next start. */
export interface StoredUserSession {
  token?: string;
  user?: JsonRecord;
  active_firm?: JsonRecord | null;
  firms?: unknown;
  role?: string;
  [member: string]: unknown;
}

export const sessionKey = 'nv_user_session';
export const selectedYearKey = 'nv_selected_fy';

const openingKey = 'nv_firm_opening';
const longestOpening = 60_000;

/**
 * Noted for all windows while the service opens other books. Until it has told where it is, nobody knows in
 * which books a voucher would land.
 */
export function noteOpening(): void {
  writeText(openingKey, String(Date.now()));
}

export function forgetOpening(): void {
  removeStored(openingKey);
}

export function isOpeningBooks(): boolean {
  return readText(openingKey) !== null;
}

/** The window that was opening other books was closed before it knew whether they are open. */
export function isOpeningLeftBehind(): boolean {
  return isOpeningBooks() && timeSince(Number(readText(openingKey))) > longestOpening;
}

/** The sign-in answer as it was stored for the books of this window, empty when there is none. */
export function readStoredSession(): StoredUserSession {
  return recordOf(parseJson(userData.read(sessionKey)));
}

/** The same as whichever window stored it last. */
export function readSharedSession(): StoredUserSession {
  return recordOf(readJson(sessionKey));
}

/** The names under which a firm's GSTIN is told. It is one fact, and decides the tax. */
const gstinNames = ['firm_gstin', 'gstin', 'tin_no'] as const;

/**
 * What is told of a firm, over what was known of it. A GSTIN that is not named stays as it was. An empty one takes
 * away none that the list of firms names.
 */
export function withFirmTold(known: JsonRecord, told: JsonRecord, listed?: FirmEntry): JsonRecord {
  const named = gstinNames.filter((name) => told[name] !== undefined);
  if (named.length === 0) return { ...known, ...told };
  const gstin = firstText(...named.map((name) => told[name]), listed?.gstin);
  const { state_code, ...others } = known;
  const isCorrected = gstin && gstinNames.some((name) => known[name] && known[name] !== gstin);
  return {
    // The state goes with the GSTIN that it was told with.
    ...(isCorrected ? others : known),
    ...told,
    ...Object.fromEntries(gstinNames.map((name) => [name, gstin])),
  };
}

/** The answer to "who is signed in" with the user in a member of his own, where his fields stand beside the firm. */
export function withUserApart(answer: unknown): unknown {
  if (!isRecord(answer) || answer.user || !answer.id) return answer;
  const { active_firm, firms, ...user } = answer;
  return { ...answer, user };
}

/**
 * The answer to "who is signed in" as it is stored. It need not tell the firms, and of the same firm as before it
 * leaves the GSTIN alone.
 */
export function sessionTold(before: StoredUserSession, answer: unknown): unknown {
  if (!isRecord(answer)) return answer;
  const told = answer.active_firm;
  const { active_firm: known, firms = answer.firms } = before;
  if (!isRecord(told) || !known || idOf(told.id) !== idOf(known.id)) return { ...answer, firms };
  const gstin = Object.fromEntries(gstinNames.map((name) => [name, known[name]]));
  const listed = firmEntriesOf(firms).find(({ id }) => id === idOf(told.id));
  return { ...answer, firms, active_firm: withFirmTold(gstin, told, listed) };
}

/** The year whose books this window has open. */
export function readSelectedYear(): FinancialYearLabel {
  return userData.read(selectedYearKey) ?? '';
}

/** The year that was opened last, in whichever window. */
export function readSharedYear(): FinancialYearLabel {
  return readText(selectedYearKey) ?? '';
}

/** Another one as soon as any window begins to open other books, and once they are open. */
export function booksMark(): string {
  return `${readText(openingKey)} ${readSharedYear()}`;
}

/** The session that a sign-in answer describes; the fallback is the name that was typed. */
export function sessionOf(payload: StoredUserSession, fallbackName = ''): Session {
  const user = payload.user ?? {};
  const firm = payload.active_firm ?? {};
  return {
    userId: idOf(user.id),
    userName: firstText(user.emp_name, user.user_name, user.name, fallbackName),
    userCode: firstText(user.emp_code, fallbackName),
    firmId: idOf(firm.id) || idOf(user.last_firm_id),
    firmName: firstText(firm.firm_name),
    financialYear: firstText(firm.financial_year),
    role: firstText(payload.role, user.emp_role_name, user.role_name),
    firms: firmEntriesOf(payload.firms),
  };
}

export function firmEntriesOf(rows: unknown): FirmEntry[] {
  return Array.isArray(rows) ? rows.filter(isRecord).map(firmEntryOf) : [];
}

export function firmEntryOf(record: JsonRecord): FirmEntry {
  const id = idOf(record.id);
  const years = Array.isArray(record.financial_years)
    ? (record.financial_years.filter(isRecord) as unknown as FinancialYearEntry[])
    : [];
  return {
    id,
    firm_name: firstText(record.firm_name) || `Firm #${id}`,
    firm_code: firstText(record.firm_code),
    financial_year:
      activeYearOf(years) ||
      firstText(record.financial_year) ||
      yearOfStartDate(record.fy_start_date) ||
      unknownYear,
    financial_years: years,
    fy_start_date: firstText(record.fy_start_date),
    contact_person: firstText(record.contact_person),
    mobile_no: firstText(record.mobile_no),
    firm_email: firstText(record.firm_email),
    address: firstText(record.address),
    gstin: firstText(record.gstin, record.tin_no),
    tin_no: firstText(record.tin_no),
  };
}

/** The year marked as current, else the first one, else an empty text. */
export function activeYearOf(years: readonly FinancialYearEntry[]): FinancialYearLabel {
  return (years.find(isActiveYear) ?? years[0])?.financial_year ?? '';
}

export function isActiveYear(year: FinancialYearEntry): boolean {
  return year.is_active === true || Number(year.is_active) === 1;
}

/** A firm tells the first day of its year, or the year's label in its place. */
function yearOfStartDate(date: unknown): FinancialYearLabel {
  const text = firstText(date);
  return /^\d{4}-\d{4}$/.test(text) ? text : financialYearOf(text);
}

/** An id as a number, 0 for everything that is none. */
export function idOf(value: unknown): number {
  const id = Number(value);
  return Number.isFinite(id) && id > 0 ? id : 0;
}

function firstText(...values: unknown[]): string {
  for (const value of values) {
    if (value === null || value === undefined || typeof value === 'object') continue;
    const text = String(value);
    if (text !== '') return text;
  }
  return '';
}

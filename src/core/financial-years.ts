import { recordsIn, textOf } from './answers';
import { financialYearOf, today, toIsoDate } from './dates';
import type { RecordId } from './record-id';
import {
  type FinancialYearEntry,
  type FinancialYearLabel,
  type FirmEntry,
  isActiveYear,
  readSelectedYear,
  readStoredSession,
  type Session,
  sessionOf,
  unknownYear,
} from './session';
import { readFirmSettings } from './settings';
import { readText, writeText } from './storage';

export interface FinancialYearChoices {
  /** Never empty. */
  years: FinancialYearEntry[];
  current: FinancialYearLabel;
}

/** The years that the open firm offers, and the one that its books are open in. */
export function financialYearChoices(session: Session): FinancialYearChoices {
  const years = yearsOf(session);
  const isOffered = (label: FinancialYearLabel) =>
    years.some((year) => year.financial_year === label);
  const selected = readSelectedYear();
  const current = isOffered(selected) ? selected : session.financialYear;
  return {
    years,
    current: current || (years.find(isMarked) ?? years[0])?.financial_year || unknownYear,
  };
}

/** How a year stands in a list of choices. */
export function yearChoiceText(year: FinancialYearEntry): string {
  return isActiveYear(year) ? `${year.financial_year} (Current)` : year.financial_year;
}

function yearsOf(session: Session): FinancialYearEntry[] {
  const ofSettings = recordsIn(readFirmSettings(), ['financial_years']);
  if (ofSettings.length > 0) return ofSettings as unknown as FinancialYearEntry[];
  const firm = session.firms.find((entry) => entry.id === session.firmId);
  if (firm && firm.financial_years.length > 0) return firm.financial_years;
  const year = session.financialYear || unknownYear;
  return [{ financial_year: year, is_active: 1, is_selected: 1 }];
}

function isMarked(year: FinancialYearEntry): boolean {
  return isSelected(year) || isActiveYear(year);
}

export interface YearBounds {
  fyStart: string;
  fyEnd: string;
}

export interface FinancialYearRange extends YearBounds {
  /** Today, or the last day of a year that is not the running one. */
  defaultToDate: string;
}

/** The dates of a financial year, from whatever the firm's record tells of it. */
export function getFinancialYearRange(
  firms: readonly FirmEntry[] = [],
  firmId: RecordId = 0,
  label: FinancialYearLabel = '',
): FinancialYearRange {
  const firm = firms.find(({ id }) => Number(id) === Number(firmId));
  const years = Array.isArray(firm?.financial_years) ? firm.financial_years : [];
  const entry =
    (label && years.find(({ financial_year }) => financial_year === label)) ||
    years.find(isSelected) ||
    years.find(isActiveYear);
  const named = yearNamed(label || firm?.financial_year || '') ?? runningYear();

  const fyStart = dayOf(entry?.start_date) || beginningWithin(named, firm) || named.fyStart;
  const fyEnd = dayOf(entry?.end_date) || named.fyEnd;
  const now = today();
  return { fyStart, fyEnd, defaultToDate: fyStart <= now && now <= fyEnd ? now : fyEnd };
}

export function fyBounds(
  firms: readonly FirmEntry[],
  firmId: RecordId,
  label: FinancialYearLabel,
): YearBounds {
  const { fyStart, fyEnd } = getFinancialYearRange(firms, firmId, label);
  return { fyStart, fyEnd };
}

const chosenKey = (firmId: number) => `nv_year_chosen_${firmId}`;

/** Kept whenever the user says which year to work in: one that has ended by then is open on purpose. */
export function noteYearChosen(firmId: number, year: FinancialYearLabel): void {
  writeText(chosenKey(firmId), `${year} ${today()}`);
}

/** Whether the firm's year has ended, and nobody has chosen it since: it may not have been noticed. */
function isLeftOpen(firmId: number, year: FinancialYearLabel, { fyEnd }: YearBounds): boolean {
  const [chosen, day = ''] = (readText(chosenKey(firmId)) ?? '').split(' ');
  return today() > fyEnd && (chosen !== year || day <= fyEnd);
}

/**
 * The date that a new voucher begins with: today, or the day next to it in an ended year that is open on purpose
 * and in one to come.
 */
export function newVoucherDate(): string {
  const { firms, firmId, financialYear } = sessionOf(readStoredSession());
  const year = fyBounds(firms, firmId, financialYear);
  const now = today();
  if (now < year.fyStart) return year.fyStart;
  return now <= year.fyEnd || isLeftOpen(firmId, financialYear, year) ? now : year.fyEnd;
}

/** The running year, where the firm has it while the open one has ended and was not chosen since. */
export function yearBegunSince(session: Session): FinancialYearLabel | undefined {
  const { firms, firmId, financialYear } = session;
  const year = fyBounds(firms, firmId, financialYear);
  if (!financialYear || !isLeftOpen(firmId, financialYear, year)) return undefined;
  const labels = financialYearChoices(session).years.map(({ financial_year }) => financial_year);
  return labels.find((label) => {
    const { fyStart, fyEnd } = fyBounds(firms, firmId, label);
    return fyStart <= today() && today() <= fyEnd;
  });
}

function isSelected({ is_selected }: FinancialYearEntry): boolean {
  return Number(is_selected) === 1;
}

function dayOf(value: unknown): string {
  return textOf(value).slice(0, 10);
}

/** 2024-2025, 2024-25, 24-25 or 2024/25. */
function yearNamed(label: string): YearBounds | undefined {
  const numbers = /(\d{2,4})\s*[-/]\s*(\d{2,4})/.exec(label)?.slice(1).map(Number);
  const [first, last] = (numbers ?? []).map((year) => (year < 100 ? 2000 + year : year));
  return first && last ? { fyStart: `${first}-04-01`, fyEnd: `${last}-03-31` } : undefined;
}

function runningYear(): YearBounds {
  const [first, last] = financialYearOf(today()).split('-');
  return { fyStart: `${first}-04-01`, fyEnd: `${last}-03-31` };
}

/** The books of a firm's first year begin with the firm, those of later years in April. */
export function beginningWithin(
  { fyStart, fyEnd }: YearBounds,
  firm: FirmEntry | undefined,
): string {
  const start = toIsoDate(firm?.fy_start_date);
  return fyStart <= start && start <= fyEnd ? start : '';
}

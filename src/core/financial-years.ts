import {
  type FinancialYearEntry,
  type FinancialYearLabel,
  isActiveYear,
  readSelectedYear,
  type Session,
  unknownYear,
} from './session';
import { readFirmSettings } from './settings';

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
  const { financial_years: ofSettings } = readFirmSettings();
  if (Array.isArray(ofSettings) && ofSettings.length > 0) return ofSettings;
  const firm = session.firms.find((entry) => entry.id === session.firmId);
  if (firm && firm.financial_years.length > 0) return firm.financial_years;
  const year = session.financialYear || unknownYear;
  return [{ financial_year: year, is_active: 1, is_selected: 1 }];
}

function isMarked(year: FinancialYearEntry): boolean {
  return Number(year.is_selected) === 1 || isActiveYear(year);
}

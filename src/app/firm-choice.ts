import type { JsonRecord } from '@/core/json';
import {
  activeYearOf,
  type FinancialYearEntry,
  type FinancialYearLabel,
  type FirmEntry,
  firmEntryOf,
  idOf,
  type Session,
  unknownYear,
} from '@/core/session';
import { finding } from '@/core/typed-text';

export function findFirms(firms: readonly FirmEntry[], search: string): FirmEntry[] {
  const isFound = finding(search);
  return firms.filter((firm) =>
    isFound([firm.firm_name, firm.firm_code, firm.financial_year, firm.gstin]),
  );
}

/** The year in which a firm's card opens it, unless the user picks another one there. */
export function yearOfFirm(firm: FirmEntry, session: Session): FinancialYearLabel {
  const openYear = firm.id === session.firmId ? session.financialYear : '';
  return (
    openYear ||
    activeYearOf(firm.financial_years) ||
    firm.financial_year ||
    session.financialYear ||
    unknownYear
  );
}

export function yearsOfFirm(firm: FirmEntry, session: Session): FinancialYearEntry[] {
  if (firm.financial_years.length > 0) return firm.financial_years;
  return [{ financial_year: firm.financial_year || session.financialYear || unknownYear }];
}

/**
 * The firm that has just been added, to be opened at once: by its id, listed or not; without one,
 * the only firm that was not there before. None when it cannot be told for certain.
 */
export function addedFirm(
  before: readonly FirmEntry[],
  after: readonly FirmEntry[],
  id: unknown,
  record: JsonRecord = {},
): FirmEntry | undefined {
  const addedId = idOf(id);
  if (addedId) {
    return after.find((firm) => firm.id === addedId) ?? firmEntryOf({ ...record, id: addedId });
  }
  const added = after.filter((firm) => !before.some((known) => known.id === firm.id));
  return added.length === 1 ? added[0] : undefined;
}

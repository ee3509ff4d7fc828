import { apiClient } from './api-client';
import { type JsonRecord, recordOf } from './json';
import { clearAiPermission, clearPermissions } from './rights';
import {
  type FinancialYearLabel,
  type FirmEntry,
  idOf,
  readStoredSession,
  type Session,
  type StoredUserSession,
  selectedYearKey,
  sessionKey,
  withFirmTold,
} from './session';
import { clearFirmSettings } from './settings';
import { dropCopies } from './stored-copies';
import { userData } from './user-storage';

/** A firm and year that the service has opened. */
export interface OpenFirm {
  id: number;
  name: string;
  year: FinancialYearLabel;
  /** What the service's answer tells of the firm, such as its state. */
  details?: unknown;
}

/**
 * The firm and year of the books stand in the session, the service client and two stored places.
 * This alone writes them, so that no voucher lands in other books than those named on the screen.
 * None closes the firm. Answers the session to go on with.
 */
export function keepOpenFirm(session: Session, firm: OpenFirm | null): Session {
  const next: Session = {
    ...session,
    firmId: firm?.id ?? 0,
    firmName: firm?.name ?? '',
    financialYear: firm?.year ?? '',
  };
  const isOtherFirm = next.firmId !== session.firmId;
  if (isOtherFirm) forgetFirm();
  if (isOtherFirm || next.financialYear !== session.financialYear) dropCopies();

  apiClient.setFirmId(next.firmId);
  apiClient.openYear = next.financialYear;
  userData.write(sessionKey, withOpenFirm(readStoredSession(), next, firm?.details));
  if (next.financialYear) userData.write(selectedYearKey, next.financialYear);
  else userData.remove(selectedYearKey);
  return next;
}

/** The stored session in another firm or year; of another firm, nothing is left in it. */
function withOpenFirm(
  stored: StoredUserSession,
  session: Session,
  details: unknown,
): StoredUserSession {
  const { firm: _, state_code: __, ...ofUser } = stored;
  const isSameFirm = idOf(stored.active_firm?.id) === session.firmId;
  const entry = session.firms.find((each) => each.id === session.firmId);
  const listed = gstinListed(entry);
  const known = isSameFirm ? withFirmTold(listed, recordOf(stored.active_firm), entry) : listed;
  return {
    ...(isSameFirm ? stored : ofUser),
    firms: session.firms,
    firm_name: session.firmName,
    active_firm: session.firmId
      ? {
          ...withFirmTold(known, recordOf(details), entry),
          id: session.firmId,
          firm_name: session.firmName,
          financial_year: session.financialYear,
        }
      : null,
    ...(stored.user && { user: { ...stored.user, last_firm_id: session.firmId } }),
  };
}

/** What the firm list tells of a firm's GSTIN. An empty one may only be missing there. */
export function gstinListed(entry: FirmEntry | undefined): JsonRecord {
  return withFirmTold({}, entry?.gstin ? { gstin: entry.gstin } : {});
}

/** Its rounding, state and rights would be wrong in any other firm. */
function forgetFirm(): void {
  clearFirmSettings();
  clearPermissions();
  clearAiPermission();
}

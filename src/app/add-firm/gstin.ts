import { textOf } from '@/core/answers';
import { isRecord, type JsonRecord } from '@/core/json';
import { firmWizardStates, type IndianState } from '@/core/lookups/states';
import { idOf } from '@/core/session';
import { officialCode } from '@/core/typed-text';
import type { AddFirmDraft } from './draft';

/** Looser than the form that party records must have: here the service has the last word. */
export const wizardGstinPattern = /^[0-9]{2}[A-Z]{5}[0-9]{4}[A-Z][0-9A-Z]{3}$/;

export const gstinLength = 15;

/** Cut last, so that a GSTIN pasted with blanks keeps its end. */
export function cleanGstin(text: string): string {
  return officialCode(text).slice(0, gstinLength);
}

/** What can be read from the number itself: it begins with the state and holds the PAN. */
export function readFromGstin(gstin: string): Partial<AddFirmDraft> {
  return { panNo: gstin.slice(2, 12), ...stateWhere(({ code }) => code === gstin.slice(0, 2)) };
}

/** What the service tells of a GSTIN, as far as it tells it; all else stays as the user has it. */
export function readFromDetails(gstin: string, details: unknown): Partial<AddFirmDraft> {
  if (!isRecord(details)) return {};
  const text = (name: string) => textOf(details[name]);
  /** For what may well be empty, which is an answer too. */
  const isGiven = (name: string) => details[name] !== undefined && details[name] !== null;
  const country = idOf(details.country_id);
  return {
    ...(text('tin_no') && { tinNo: text('tin_no').toUpperCase() }),
    ...(text('firm_name') && { firmName: text('firm_name') }),
    ...(isGiven('address') && { address: text('address') }),
    ...(text('pincode') && { pincode: text('pincode') }),
    ...(country > 0 && { countryId: String(country) }),
    ...(isGiven('district_name') && { districtName: text('district_name') }),
    ...(isGiven('village_name') && { villageName: text('village_name') }),
    panNo: text('pan_no').toUpperCase() || gstin.slice(2, 12),
    ...stateToldBy(gstin, details),
  };
}

function stateToldBy(gstin: string, details: JsonRecord): Partial<AddFirmDraft> {
  const id = idOf(details.state_id);
  if (id > 0) return { stateId: String(id) };
  const wanted = textOf(details.state_name).toLowerCase();
  if (wanted) return stateWhere(({ name }) => name.toLowerCase() === wanted);
  return stateWhere(({ code }) => code === gstin.slice(0, 2));
}

function stateWhere(fits: (state: IndianState) => boolean): Partial<AddFirmDraft> {
  const state = firmWizardStates.find(fits);
  return state ? { stateId: String(state.id) } : {};
}

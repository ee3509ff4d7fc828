/*
 * Runs the draft through a list of required-field checks and returns the messages of those that
 * fail, keyed by field; an empty object means that nothing is missing.
 */
import { type Check, missing } from '@/shared/form/checks';
import type { FieldErrors } from '@/shared/form/fields';
import type { AddFirmDraft } from './draft';

/** All that a firm needs. They are told together, each under its field. */
const businessChecks: readonly Check<AddFirmDraft>[] = [
  missing('firmName', 'Firm Name is required.'),
  missing('firmCode', 'Firm Code is required.'),
  missing('contactPerson', 'Contact Person is required.'),
  missing('mobileNo', 'Mobile Number is required.'),
  missing('fyStartDate', 'Books Start Date is required.'),
  missing('stateId', 'State is required.'),
];

export function businessErrors(draft: AddFirmDraft): FieldErrors<AddFirmDraft> {
  const failed = businessChecks.filter(({ fails }) => fails(draft));
  // The keys keep the order of the checks, and checkBusiness leads the user to the first one.
  return Object.fromEntries(failed.map(({ key, message }) => [key, message]));
}

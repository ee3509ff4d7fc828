import { textOf } from '../answers';
import { normalizeDecimal } from '../decimal';

/** The form of a GSTIN in capitals. Its check digit is left to the service. */
export const gstinPattern = /^[0-9]{2}[A-Z]{5}[0-9]{4}[A-Z][1-9A-Z]Z[0-9A-Z]$/;

/** An id for a text field: the service writes 0 where nothing was chosen. */
export function blankIfZeroId(value: unknown): string {
  const id = textOf(value);
  return id === '0' ? '' : id;
}

/** A number for a text field, as it was written but ungrouped; a zero leaves the field empty. */
export function blankIfZero(value: unknown): string {
  const number = normalizeDecimal(value);
  return Number(number) ? number : '';
}

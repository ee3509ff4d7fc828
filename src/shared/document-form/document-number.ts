/*
 * Builds the check for a missing document number and places it among a form's checks. A check of
 * the form's own on the same key lends it its message and its place.
 */
import type { Check } from '../form/checks';
import { fullNumber, lacksNumber, numberOf } from '../voucher-number/voucher-number';
import type { DocumentForm } from './document-form';
import type { DocumentValues } from './document-values';

export function numberRequired(form: DocumentForm): Check<DocumentValues> {
  const key = form.number.field ?? 'trans_number';
  const own = form.checks.find((check) => check.key === key);
  return {
    key,
    message: own?.message ?? 'Voucher Number is required.',
    fails(values) {
      const number = numberOf(values, form.number);
      if (form.number.isOptional && fullNumber(number) === '') return false;
      return lacksNumber(number);
    },
  };
}

/** All checks of a form: a missing number is told where the form asks for it, else at last. */
export function checksOf(form: DocumentForm): readonly Check<DocumentValues>[] {
  const { checks } = form;
  const required = numberRequired(form);
  const own = checks.findIndex(({ key }) => key === required.key);
  // toSpliced returns a copy, so form.checks stays untouched; with own at 2 the number check lands
  // at index 3.
  return checks.toSpliced(own < 0 ? checks.length : own + 1, 0, required);
}

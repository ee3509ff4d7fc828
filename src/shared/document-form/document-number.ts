import {
  continued,
  type NextNumber,
  renumbered,
  type VoucherNumber,
} from '../voucher-number/voucher-number';
import type { DocumentForm } from './document-form';
import type { DocumentValues } from './document-values';
import type { DocumentContext } from './lookups';

/** The document's own number, whichever field holds it. */
export function numberOf(values: DocumentValues, { number }: DocumentForm): VoucherNumber {
  return { ...values, trans_number: values[number.field ?? 'trans_number'] };
}

function withNumber(
  values: DocumentValues,
  { trans_prefix, trans_no, trans_number }: VoucherNumber,
  { form }: DocumentContext,
): DocumentValues {
  const field = form.number.field ?? 'trans_number';
  return { ...values, trans_prefix, trans_no, [field]: trans_number };
}

export function changeNumber(
  values: DocumentValues,
  change: Partial<Omit<VoucherNumber, 'trans_number'>>,
  context: DocumentContext,
): DocumentValues {
  const { form, lookups } = context;
  const number = renumbered(numberOf(values, form), change, form.number, lookups.series);
  return withNumber(values, number, context);
}

export function takeNextNumber(
  values: DocumentValues,
  next: NextNumber,
  context: DocumentContext,
): DocumentValues {
  const { form, lookups } = context;
  const number = continued(numberOf(values, form), next, form.number, lookups.series);
  return withNumber(values, number, context);
}

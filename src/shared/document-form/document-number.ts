import { textOf } from '@/core/answers';
import type { Check } from '../form/checks';
import {
  continued,
  fullNumber,
  lacksNumber,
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

export function numberRequired(form: DocumentForm): Check<DocumentValues> {
  const key = form.number.field ?? 'trans_number';
  const own = form.checks.find((check) => check.key === key);
  return {
    key,
    message: own?.message ?? 'Voucher Number is required.',
    fails(values) {
      const number = numberOf(values, form);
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
  return checks.toSpliced(own < 0 ? checks.length : own + 1, 0, required);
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
  const asked = numberOf(values, form);
  // The service may write the year into the prefix of a series.
  const trans_prefix = textOf(next.trans_prefix) || asked.trans_prefix;
  const number = continued({ ...asked, trans_prefix }, next, form.number, lookups.series);
  return withNumber(values, number, context);
}

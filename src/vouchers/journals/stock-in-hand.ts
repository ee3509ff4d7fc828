/*
 * Holds the logic behind the closing stock form. `closingStockValues` fills the form,
 * `closingStockChecks` refuse a missing day or an unusable amount, `countedBefore` looks for
 * another entry of the same day, and `closingStockBody` makes what is sent.
 */
import { textOf } from '@/core/answers';
import { readCatalogue } from '@/core/catalogue';
import { formatDate, toIsoDate } from '@/core/dates';
import { bookedAmount, type DecimalInput, toNumber } from '@/core/decimal';
import { newVoucherDate } from '@/core/financial-years';
import type { RecordId } from '@/core/record-id';
import { formatInr } from '@/core/rupees';
import type { Question } from '@/shared/feedback';
import { type Check, missing } from '@/shared/form/checks';

export const closingStockPath = 'stock-in-hand';

/** What the stock was worth on a day, entered by hand. */
export interface StockInHandEntry {
  id?: RecordId;
  trans_date?: string | null;
  closing_amount?: DecimalInput;
  remark?: string | null;
}

/**
 * The amount stays text while it is edited, so an empty or half-typed one can be told from zero.
 */
export interface ClosingStockValues {
  trans_date: string;
  closing_amount: string;
  remark: string;
}

/** A stored entry without a date was meant for the end of the year. */
export function closingStockValues(
  entry: StockInHandEntry | undefined,
  yearEnd: string,
): ClosingStockValues {
  // Only a new entry starts on the default voucher date. A stored one keeps its day or falls back
  // to `yearEnd`.
  if (!entry) return { trans_date: newVoucherDate(), closing_amount: '', remark: '' };
  return {
    trans_date: toIsoDate(entry.trans_date) || yearEnd,
    closing_amount: textOf(entry.closing_amount),
    remark: textOf(entry.remark),
  };
}

export const closingStockChecks: readonly Check<ClosingStockValues>[] = [
  missing('trans_date', 'Closing Stock As On Date is required.'),
  {
    key: 'closing_amount',
    message: 'Closing Stock Amount is required.',
    // Looks for a digit, not a value: "0" passes, while "" and "-" fail. It stands before the sign
    // check, so those two are reported as missing.
    fails: ({ closing_amount }) => !/\d/.test(closing_amount),
  },
  {
    key: 'closing_amount',
    message: 'Amount cannot be negative.',
    fails: ({ closing_amount }) => toNumber(closing_amount) < 0,
  },
];

/** The question about a day whose stock is entered already. */
export async function countedBefore(
  { trans_date }: ClosingStockValues,
  id: string,
): Promise<Question | undefined> {
  // The list is read without a filter and compared here by day alone, so "2026-03-31 00:00:00"
  // matches "2026-03-31". The entry being edited is skipped by its id; a new one passes an empty
  // id, so that a stored entry of that day raises the question.
  const entries = await readCatalogue<StockInHandEntry>(closingStockPath, {}, { strict: true });
  const earlier = entries.find(
    (entry) => toIsoDate(entry.trans_date) === trans_date && textOf(entry.id) !== id,
  );
  // Undefined when the day is free. Otherwise this is a question and not a failed check, since a
  // second entry may be saved on purpose.
  return (
    earlier && {
      title: 'Entered Before',
      message: `The closing stock of ${formatDate(trans_date)} is entered already: ${formatInr(earlier.closing_amount)}. Save another one?`,
      action: 'Save Another',
      danger: true,
    }
  );
}

export function closingStockBody(values: ClosingStockValues, id: string) {
  // An empty id spreads nothing, so the body of a new entry has no `id` key at all; "7" is sent as
  // the number 7.
  return {
    trans_date: values.trans_date,
    closing_amount: bookedAmount(values.closing_amount),
    remark: values.remark.trim(),
    ...(id && { id: Number(id) }),
  };
}

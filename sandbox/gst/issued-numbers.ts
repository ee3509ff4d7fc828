/*
 * Finds, for each kind of document and each prefix, the first and last number of a period, how
 * many numbers it used and how many of them were cancelled. Tables listed under one kind are read
 * together, so sales invoices and GST incomes with the same prefix form one series. A series
 * without a document in the period is left out.
 */
import { type Desk, text } from '../desk';
import { type DocumentRow, isBooked } from '../documents/kinds';
import { groupsOf } from '../grouped';
import type { ReturnQuery } from './gst-returns';

const tables = {
  'Invoices for outward supply': ['sales-invoices', 'gst-income'],
  'Debit Note': ['debit-notes'],
  'Credit Note': ['credit-notes'],
};

/** The numbers that were given out in a period, by their series. */
export function issuedNumbers(desk: Desk, query: ReturnQuery) {
  return Object.entries(tables).flatMap(([document, names]) => {
    const documents = names.flatMap((name) => desk.read<DocumentRow>(name));
    return groupsOf(documents, ({ trans_prefix }) => text(trans_prefix)).flatMap((series) => {
      const numbers = numbersOf(series, query);
      return numbers ? { document, ...numbers } : [];
    });
  });
}

/** A number that no document has any more was cancelled. Between two periods, it belongs to the later one. */
function numbersOf(series: readonly DocumentRow[], { from_date = '', to_date = '' }: ReturnQuery) {
  const earlier = series.filter(({ trans_date }) => trans_date < from_date);
  const given = series.filter(({ trans_date }) => from_date <= trans_date && trans_date <= to_date);
  const [any] = given;
  if (!any) return undefined;
  const numbers = given.map(({ trans_no }) => trans_no);
  const last = Math.max(...numbers);
  const next = Math.max(...earlier.map(({ trans_no }) => trans_no)) + 1;
  // If the earlier documents end at 7 and the period holds 10 and 11, it starts at 8, and 8 and 9
  // count as cancelled. Without earlier documents, next is -Infinity and must not be used; the
  // period then starts at its own lowest number.
  const first = Math.min(...numbers, earlier.length > 0 ? next : last);

  const trans_prefix = text(any.trans_prefix);
  // The width comes from a number already written: T/0012 with the prefix T/ has four digits, so 8
  // becomes 0008.
  const digits = any.trans_number.length - trans_prefix.length;
  const written = (number: number) => String(number).padStart(digits, '0');
  // The whole series is searched, not only the period, so that a number in this range whose
  // document bears a date outside it is not taken for deleted.
  const kept = series.filter(({ trans_no }) => first <= trans_no && trans_no <= last);
  const deleted = last - first + 1 - new Set(kept.map(({ trans_no }) => trans_no)).size;
  return {
    trans_prefix,
    min_trans_no: written(first),
    max_trans_no: written(last),
    total_inv: given.length + deleted,
    total_cnl_inv: given.filter((document) => !isBooked(document)).length + deleted,
  };
}

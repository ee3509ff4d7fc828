/*
 * Turns stored journals into what the list and the view show. `journalRow` works from the head of
 * an entry alone, while `shownLines`, `primaryAccount` and `voucherAmount` also read its lines.
 * Each value has a chain of fallbacks, so an entry with gaps still gets a title, an account and a
 * type.
 */
import { textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import { toNumber } from '@/core/decimal';
import type { JsonRecord } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { formatInr } from '@/core/rupees';
import type { ListRow } from '@/shared/list/list-description';
import { havalaType, havalaTypes } from './havala-types';
import type { JournalEntry } from './journal-entry';
import { type LedgerLine, linesIn, storedLine, totalsOf } from './ledger-lines';

/** An entry as its list shows it. */
export function journalRow(entry: JournalEntry): ListRow {
  const title = textOf(entry.trans_number) || `JV #${entry.id}`;
  const account = textOf(entry.party_name) || unnamedAccount(entry);
  const date = formatDate(entry.trans_date, '');
  // A stored zero is text too and is shown as an amount. Only an empty one leaves the row without
  // an amount, and the details then print ₹0.00.
  const amount = textOf(entry.net_amount) ? formatInr(entry.net_amount) : undefined;
  const posting = havalaType(entry.order_type);
  // A code that `havalaType` does not know is shown as it stands, so OTHER becomes both badge and
  // type.
  const type = posting?.label || textOf(entry.order_type);
  return {
    title,
    subtitle: account,
    amount,
    badge: type || textOf(entry.prepared_by) || 'JV',
    badgeColor: posting?.tone ?? 'primary',
    date,
    details: [
      { label: 'JV. No.', value: title },
      { label: 'JV. Date', value: date || '-' },
      { label: 'Type', value: type || 'Standard JV' },
      { label: 'Primary Account', value: account },
      { label: 'Amount', value: amount ?? '₹0.00' },
      { label: 'Remark', value: textOf(entry.remark) || '-' },
      { label: 'Prepared By', value: textOf(entry.prepared_by) || '-' },
    ],
  };
}

/**
 * An id of zero means no account: 7 gives "Account #7", 0 gives "General Journal".
 */
function unnamedAccount({ party_id }: Pick<JournalEntry, 'party_id'>): string {
  const id = blankIfZeroId(party_id);
  return id ? `Account #${id}` : 'General Journal';
}

/** In full, as the view names it. */
export function journalEntryTypeLabel({ order_type, vou_name_l }: JsonRecord): string {
  // The code must match exactly here, letter case included, unlike the lookup in `journalRow`. A
  // posting without an `entryType` falls through to the voucher name.
  const posting = Object.entries(havalaTypes).find(([code]) => code === order_type)?.[1];
  return posting?.entryType ?? (textOf(vou_name_l) || 'Standard Journal Entry');
}

/** The lines, each with a name to show. */
export function shownLines(entry: JsonRecord): LedgerLine[] {
  // An unreadable set of lines becomes an empty list. A line without a name shows its account,
  // such as "Ledger #7", or else its place counted from one.
  return (linesIn(entry) ?? []).map(storedLine).map((line, place) => {
    const { ledger_name, acc_id } = line;
    const unnamed = acc_id ? `Ledger #${acc_id}` : `Line #${place + 1}`;
    return { ...line, ledger_name: ledger_name || unnamed };
  });
}

export function primaryAccount(entry: JsonRecord): string {
  const [first] = shownLines(entry);
  // `shownLines` leaves no line unnamed, so the last fallback is reached only by an entry that has
  // no lines.
  return textOf(entry.party_name) || first?.ledger_name || unnamedAccount(entry as JournalEntry);
}

/** What an entry comes to; some postings tell no amount of their own. */
export function voucherAmount(entry: JsonRecord): number {
  const { debit, credit } = totalsOf(shownLines(entry));
  // Zero counts as untold. The larger side is taken, so debit 400 against credit 399.5 comes to
  // 400, and lines on one side alone still give their sum.
  return toNumber(entry.net_amount) || Math.max(debit, credit);
}

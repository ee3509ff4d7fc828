import { firstFilled, textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import { toNumber } from '@/core/decimal';
import type { JsonRecord } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { formatInr } from '@/core/rupees';
import { havalaType, havalaTypes } from '@/shared/code-tables/journals';
import type { ListRow } from '@/shared/list/list-description';
import type { JournalEntry } from './journal-entry';
import { accountOf, linesIn, type Side, sideOf, totalsOf } from './ledger-lines';

/** An entry as its list shows it. */
export function journalRow(entry: JournalEntry): ListRow {
  const title = textOf(entry.trans_number) || `JV #${entry.id}`;
  const account = textOf(entry.party_name) || unnamedAccount(entry);
  const date = formatDate(entry.trans_date, '');
  const amount = textOf(entry.net_amount) ? formatInr(entry.net_amount) : undefined;
  const posting = havalaType(entry.order_type);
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

function unnamedAccount({ party_id }: Pick<JournalEntry, 'party_id'>): string {
  const id = blankIfZeroId(party_id);
  return id ? `Account #${id}` : 'General Journal';
}

/** In full, as the view names it. */
export function journalEntryTypeLabel({ order_type, vou_name_l }: JsonRecord): string {
  const posting = Object.entries(havalaTypes).find(([code]) => code === order_type)?.[1];
  return posting?.entryType ?? (textOf(vou_name_l) || 'Standard Journal Entry');
}

export interface ShownLine {
  name: string;
  c_or_d: Side;
  amount: number;
  remark: string;
  system_code: string;
}

export function shownLines(entry: JsonRecord): ShownLine[] {
  return (linesIn(entry) ?? []).map((line, place) => {
    const { acc_id, ledger_name } = accountOf(line);
    return {
      name: ledger_name || (acc_id ? `Ledger #${acc_id}` : `Line #${place + 1}`),
      c_or_d: sideOf(line),
      amount: toNumber(firstFilled(line, ['amount', 'net_amount'])),
      remark: textOf(line.remark),
      system_code: textOf(line.system_code),
    };
  });
}

export function primaryAccount(entry: JsonRecord): string {
  const [first] = shownLines(entry);
  return textOf(entry.party_name) || first?.name || unnamedAccount(entry as JournalEntry);
}

/** What an entry comes to; some postings tell no amount of their own. */
export function voucherAmount(entry: JsonRecord): number {
  const { debit, credit } = totalsOf(shownLines(entry));
  return toNumber(entry.net_amount) || Math.max(debit, credit);
}

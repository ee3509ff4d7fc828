import { subtractDecimal, sumDecimals } from '@/core/decimal';
import { type Desk, text } from '../desk';
import { ledgerIds, taxLedgerIds } from '../sample/ledgers';
import { credit, debit, type Entry, postingsOf } from '../vouchers/postings';
import { openAmount } from '../vouchers/settlements';
import type { VoucherType } from '../vouchers/voucher-types';
import { type DocumentKind, type DocumentRow, isBooked, isOnLedger, seriesOfKind } from './kinds';

/** How the documents of a kind are numbered, and what they do in the books. */
export function documentType(kind: DocumentKind): VoucherType<DocumentRow> {
  const { path, numberField, dateField, partySide } = kind;
  return {
    table: path,
    series: seriesOfKind(kind),
    numberField,
    dateField,
    posts: partySide && ((row) => entriesOf(row, partySide)),
  };
}

/** The party, or the cash box of a cash memo, stands first; goods and taxes stand on the other side. */
function entriesOf(row: Readonly<DocumentRow>, partySide: 'debit' | 'credit'): Entry[] {
  if (!isBooked(row)) return [];
  const [book, counter] = partySide === 'debit' ? [debit, credit] : [credit, debit];
  const account = row.sp_acc_id ?? (row.sp_type === 1 ? ledgerIds.purchase : ledgerIds.sales);
  const isCash = text(row.memo_type).toUpperCase() === 'CASH';

  const ledgerLines = row.itemList.filter(isOnLedger);
  const onLedgers = sumDecimals(ledgerLines.map((line) => line.taxable_amount));
  const taxes = Object.entries(taxLedgerIds[row.sp_type]);
  return [
    book(isCash ? ledgerIds.cash : row.party_id, row.net_amount),
    counter(account, subtractDecimal(row.taxable_amount, onLedgers)),
    ...ledgerLines.map((line) =>
      counter(line.item_id, line.taxable_amount, text(line.item_remark)),
    ),
    ...taxes.map(([field, id]) => counter(id, row[field])),
    // What else a document charges is carriage, packing and the like.
    counter(ledgerIds.freight, row.expense_amount),
    counter(ledgerIds.roundOff, row.round_off_amount),
  ];
}

/** Whether an invoice is paid, and what is left of it, follows from what it has been settled with. */
export function withPayment(row: DocumentRow, kind: DocumentKind, desk: Desk): DocumentRow {
  if (!kind.partySide) return row;
  const [first] = postingsOf(documentType(kind), row);
  const balance_amount = first?.ledger_id === row.party_id ? openAmount(desk, first) : 0;
  const is_paid = isBooked(row) && balance_amount === 0;
  const trans_status = isBooked(row) ? Number(is_paid) : row.trans_status;
  return { ...row, balance_amount, is_paid, trans_status };
}

/*
 * Lays out vouchers on the shared sheet. `otherVoucher` lets `contentOf` pick a builder by the
 * voucher type's table: `payment`, `movedGoods` or, for the rest, `entries`. The builder returns a
 * table with optional title, parties, facts and amount, and the amount is also written out in
 * words. In the postings that `entries` reads, a credit is positive and a debit negative, and its
 * two columns depend on that sign.
 */
import { html } from 'hono/html';
import { formatDate } from '@/core/dates';
import { bookedPlaces, subtractDecimal, sumDecimals, toNumber } from '@/core/decimal';
import { indianFormat } from '@/core/rupees';
import type { Row } from '../books';
import { firmDecimals } from '../decimals';
import { type Desk, text } from '../desk';
import { nameOf } from '../parties';
import type { PaymentRow } from '../sample/payments';
import type { StockJournalRow } from '../stock/stock-journal';
import { type Posting, postingId, postings, postingsOf } from '../vouchers/postings';
import { settlementsWith } from '../vouchers/settlements';
import type { VoucherType } from '../vouchers/voucher-types';
import { partyOnSheet } from './document-facts';
import { closing, type Fact, grid, type Html, type PartyOnSheet, sheet, titled } from './sheet';
import { amountInWords } from './words';

/**
 * What a builder leaves out falls back to the caller's title, to empty lists, or to no amount in
 * words.
 */
interface Content {
  /** In place of the name that the books have for it. */
  title?: string;
  parties?: readonly PartyOnSheet[];
  facts?: readonly Fact[];
  table: Html;
  /** Written out in words. */
  amount?: number;
}

/** A voucher without taxed lines: money, journals, challans, and goods that were moved by hand. */
export function otherVoucher(desk: Desk, type: VoucherType, row: Row, title: string): Html {
  // The builder's title stays inside `own`, because the parameter `title` is still needed as its
  // fallback.
  const { parties = [], facts = [], table, amount, ...own } = contentOf(desk, type, row);
  return sheet({
    firm: desk.firm,
    title: own.title ?? title,
    number: row[type.numberField],
    date: row[type.dateField],
    parties,
    facts,
    body: [
      table,
      closing(desk.firm, [
        amount !== undefined && titled('Amount in Words', amountInWords(amount)),
        titled('Remarks', text(row.remark)),
      ]),
    ],
  });
}

/**
 * The table decides the shape of the row, so each cast holds only behind its own test.
 */
function contentOf(desk: Desk, type: VoucherType, row: Row): Content {
  if (type.table === 'payments') return payment(desk, row as PaymentRow);
  if (type.table === 'stock-journal') return movedGoods(desk, row as StockJournalRow);
  return entries(desk, postingsOf(type, row));
}

/** Money from a party, or to it, and the bills that it was for. */
function payment(desk: Desk, row: PaymentRow): Content {
  const figure = indianFormat(bookedPlaces(firmDecimals(desk).amount));
  const own = postingId('payments', row.id);
  const bills = settlementsWith(desk, 'payments', row.id).map(({ debit_id, credit_id, amount }) => {
    // A settlement joins a debit posting with a credit posting. Whichever is not this payment's
    // own is the bill, so receipts and payments can share the code.
    const billId = debit_id === own ? credit_id : debit_id;
    const bill = postings(desk).find(({ id }) => id === billId);
    return { name: `${bill?.trans_number} of ${formatDate(bill?.trans_date)}`, amount };
  });
  const settled = sumDecimals(bills.map((bill) => bill.amount));
  const letOff = toNumber(row.round_off_amount);
  // The lines add up to the total below, however much was settled: 1000 net with bills of 800 and
  // 50 let off gives 800 + 200 - 50 = 950. Lines of zero are dropped, so a payment that its bills
  // use up shows nothing on account.
  const lines = [
    ...bills,
    { name: 'On account', amount: subtractDecimal(row.net_amount, settled) },
    { name: 'Let off', amount: -letOff },
  ].filter((line) => line.amount !== 0);

  // Must stay the sum of the lines above, as it stands both under the column and in words.
  const amount = subtractDecimal(row.net_amount, letOff);
  // Any other `vou_name_s` is printed as money paid out.
  const isReceipt = row.vou_name_s === 'BCRct';
  const party = row.party_id && partyOnSheet(desk, isReceipt ? 'Received From' : 'Paid To', row);
  return {
    title: isReceipt ? 'Receipt' : 'Payment Voucher',
    parties: party ? [party] : [],
    facts: [
      ['Mode', row.payment_mode],
      ['Ref. No.', row.doc_no],
      ['Account', nameOf(desk, 'parties', row.vou_acc_id, 'party_name')],
    ],
    table: grid(
      [
        { title: 'Particulars', cell: ({ name }) => name, total: 'Total' },
        {
          title: 'Amount',
          isFigure: true,
          cell: (line) => figure.format(line.amount),
          total: `₹ ${figure.format(amount)}`,
        },
      ],
      lines,
    ),
    amount,
  };
}

/** What a voucher debits and credits. */
function entries(desk: Desk, lines: readonly Posting[]): Content {
  const figure = indianFormat(bookedPlaces(firmDecimals(desk).amount));
  // Only credits are summed, and the result stands under both columns, which is right as long as
  // the postings balance: -118, 100 and 18 give 118 on either side.
  const total = sumDecimals(lines.map(({ amount }) => Math.max(amount, 0)));
  const side = (title: string, sign: 1 | -1) => ({
    title,
    isFigure: true,
    // Multiplying by the sign turns this column's own postings positive; one of the other side
    // yields false and leaves its cell empty.
    cell: ({ amount }: Posting) => amount * sign > 0 && figure.format(Math.abs(amount)),
    total: figure.format(total),
  });
  const account = ({ ledger_id, remark }: Posting) =>
    html`<strong>${nameOf(desk, 'parties', ledger_id, 'party_name')}</strong>
      ${remark && html`<p>${remark}</p>`}`;
  return {
    table: grid(
      [{ title: 'Account', cell: account, total: 'Total' }, side('Debit', -1), side('Credit', 1)],
      lines,
    ),
    amount: total,
  };
}

/**
 * Gives no amount, since goods are only counted here, so the sheet has no words for one.
 */
function movedGoods(desk: Desk, { itemList }: StockJournalRow): Content {
  const quantity = indianFormat(firmDecimals(desk).qty, 5);
  // A line's `p_or_m` is 1 for goods that came in and -1 for goods that went out. If no line fills
  // a column, `grid` leaves it out: a journal that only takes goods in has no 'Out'.
  const moved = (title: string, way: 1 | -1) => ({
    title,
    isFigure: true,
    cell: ({ p_or_m, qty, unit_name }: StockJournalRow['itemList'][number]) =>
      Number(p_or_m) === way && `${quantity.format(toNumber(qty))} ${text(unit_name)}`,
  });
  return {
    table: grid(
      [
        { title: '#', cell: (_, at) => at + 1 },
        { title: 'Product', cell: ({ item_name }) => text(item_name) },
        moved('In', 1),
        moved('Out', -1),
      ],
      itemList,
    ),
  };
}

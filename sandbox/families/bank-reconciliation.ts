/*
 * Lists the ledger postings of a bank account beside the day on which the bank booked them, and
 * stores those days. The dates live in clearance rows of their own, tied to a posting by its id,
 * so ticking off an entry leaves its voucher untouched. Reading joins the two and adds the
 * balances; writing first makes sure that the entries belong to the bank named.
 */
import { isRecord } from '@/core/json';
import { addDays } from '../calendar';
import { type Api, bodyOf, type Desk, deskOf, text } from '../desk';
import { ok } from '../envelope';
import type { PartyRow } from '../sample/parties';
import {
  bankBalances,
  type ClearanceRow,
  clearanceDates,
  clearances,
  isCleared,
} from '../vouchers/bank-clearance';
import { ledgerPostings, type Posting } from '../vouchers/postings';

type Query = Record<string, string>;

/** The entries of a bank account, each with the day on which the bank has booked it. */
export default function bankReconciliation(api: Api): void {
  api.get('/reports/bank-reconciliation', (request) => {
    const desk = deskOf(request);
    const query = request.req.query();
    const summary = bankBalances(desk, Number(query.bank_acc_id), text(query.to_date));
    return ok({ rows: entries(desk, query), summary });
  });
  api.post('/reports/bank-reconciliation', (request) => {
    const { bank_acc_id, items } = bodyOf(request);
    // Anything that is not a list of objects counts as nothing sent, and the answer is then 0
    // updated.
    const sent = Array.isArray(items) ? items.filter(isRecord) : [];
    return ok({ updated: clear(deskOf(request), Number(bank_acc_id), sent) });
  });
}

function entries(desk: Desk, query: Query) {
  const { bank_acc_id, from_date = '', to_date = '', status, vou_name_s, search = '' } = query;
  const clearedOn = clearanceDates(desk);
  const names = new Map(desk.read<PartyRow>('parties').map((row) => [row.id, row.party_name]));
  // What was still under way when the period began has to be ticked off in it.
  const isListed = (posting: Posting) =>
    posting.trans_date >= from_date || !isCleared(clearedOn(posting), addDays(from_date, -1));
  // Read without a start date, because isListed decides about older entries. With a period from 1
  // April, an entry of 20 March that cleared on 3 April is listed, and one that cleared on 30
  // March is not.
  return ledgerPostings(desk, bank_acc_id, { from: '', to: to_date })
    .filter(isListed)
    .map((posting) => {
      // The sign of the amount picks the column: -5000 becomes dr_amount 5000 and cr_amount 0.
      const { id, trans_date, trans_number, other_id, amount, voucher } = posting;
      return {
        ...{ id, trans_date, trans_number, vou_name_s: posting.vou_name_s },
        account_name: names.get(other_id),
        trans_mode: text(voucher.payment_mode),
        doc_no: text(voucher.doc_no),
        remark: posting.remark || text(voucher.remark),
        dr_amount: Math.max(-amount, 0),
        cr_amount: Math.max(amount, 0),
        recon_date: clearedOn(posting) || null,
      };
    })
    .filter((entry) => {
      const { trans_number, doc_no, remark, account_name, recon_date } = entry;
      // Judged as of the end of the period. An entry that clears later shows its date but still
      // counts as unreconciled.
      const state = isCleared(text(recon_date), to_date) ? 'reconciled' : 'unreconciled';
      // Joined by line breaks, so that a search text cannot match across the end of one field and
      // the start of the next.
      const words = [trans_number, doc_no, remark, account_name].join('\n').toLowerCase();
      return (
        (status === 'all' || status === state) &&
        (!vou_name_s || vou_name_s === entry.vou_name_s) &&
        words.includes(search.toLowerCase())
      );
    });
}

/** Entries of another bank are left alone. */
function clear(desk: Desk, bankId: number, items: readonly Record<string, unknown>[]): number {
  // The whole ledger is taken, since an entry of any date may be ticked off.
  const own = ledgerPostings(desk, bankId, { from: '', to: '9999' }).map(({ id }) => id);
  const rows = desk.rows<ClearanceRow>(clearances);
  const meant = items.filter(({ id }) => own.includes(Number(id)));
  for (const item of meant) {
    const [id, recon_date] = [Number(item.id), text(item.recon_date)];
    // Looked up anew for each item: an id that has a row gets its date replaced, so no second row
    // arises even when one request names it twice.
    const known = rows.find((row) => row.id === id);
    if (known) known.recon_date = recon_date;
    else rows.push({ id, recon_date });
  }
  return meant.length;
}

/*
 * Serves the vouchers by which tax is paid, and the settlements that divide each payment among
 * invoices. A settlement is a row of its own that ties a payment to an invoice with an amount.
 * What is settled, pending or left is summed from those rows on each request, so adding or
 * removing a row is enough to change it. A payment with settlements can be neither edited nor
 * deleted until they are removed.
 */
import { subtractDecimal, sumDecimals } from '@/core/decimal';
import { nextId, removeRow } from '../books';
import { type Api, bodyOf, type Desk, deskOf, text } from '../desk';
import { ok, refuse, refuseFields } from '../envelope';
import { bankLedgers } from '../parties';
import { ledgerIds } from '../sample/ledgers';
import type { PartyRow } from '../sample/parties';
import { credit, debit } from '../vouchers/postings';
import {
  quartersOf,
  settledTax,
  settlementAsSent,
  settlementsOf,
  type TaxPaymentRow,
  type TaxSettlementRow,
  taxedInvoices,
  taxPaymentPath,
  taxPaymentSeries,
  totalOf,
} from '../vouchers/tax-payments';
import { voucherFamily } from '../vouchers/vouchers';

/**
 * Only digits match as the id, so a word such as "unsettled" in the same place is not taken for
 * one.
 */
const one = `/${taxPaymentPath}/:id{[0-9]+}`;

/** Deducted and collected tax paid to the government, and the invoices whose tax it was. */
export default function taxPayments(api: Api): void {
  api.get(`/${taxPaymentPath}/quarters`, (request) => {
    const { year, day } = deskOf(request);
    return ok(quartersOf(year, day));
  });
  addSettlements(api);
  voucherFamily<TaxPaymentRow>(api, {
    path: taxPaymentPath,
    formData: 'tds-tcs-payment',
    series: taxPaymentSeries,
    search: ['trans_number', 'trans_no', 'ref_by', 'party_name'],
    filters: {
      type: ({ vou_name_s }, code) => vou_name_s === code,
      quarter: ({ memo_type }, quarter) => memo_type === quarter,
      // Query values are text, so the numeric ids are turned into text before they are compared.
      tax_ledger_id: ({ opp_acc_id }, id) => text(opp_acc_id) === id,
      bank_id: ({ vou_acc_id }, id) => text(vou_acc_id) === id,
    },
    // The settled amount is told in lists too, the single settlements only when one payment is
    // read.
    show: (row, desk, isList) => {
      const settled = settlementsOf(desk, row.id);
      return {
        ...row,
        settled_amount: totalOf(settled),
        ...(!isList && { ref_detail: settled.map((each) => settlementAsSent(each, desk)) }),
      };
    },
    save: (sent, old, desk) => {
      // Settlements were checked against the amount and ledger of the stored payment, so these
      // must not change beneath them.
      if (old) requireUnsettled(old, desk, 'edit');
      // Put as a negation so that a missing or unreadable amount, which becomes NaN, is refused as
      // well.
      if (!(Number(sent.net_amount) > 0)) {
        throw refuseFields({ net_amount: 'Amount must be greater than 0.' });
      }
      return {
        ...sent,
        vou_name_l: taxPaymentSeries.find(({ code }) => code === sent.vou_name_s)?.title,
        trans_no: text(sent.trans_no),
      };
    },
    remove: (payment, desk) => requireUnsettled(payment, desk, 'delete'),
    // Both sides must be equal: 50 of tax with 1.5 in round_off_amount debits 50 and 1.5, and
    // credits the bank with 51.5.
    posts: ({ opp_acc_id, vou_acc_id, net_amount, round_off_amount }) => [
      debit(opp_acc_id, net_amount),
      debit(ledgerIds.roundOff, round_off_amount),
      credit(vou_acc_id, sumDecimals([net_amount, round_off_amount])),
    ],
    lookups: (desk) => ({
      quarters: quartersOf(desk.year, desk.day),
      bank_ledgers: bankLedgers(desk).filter(({ group_code }) => group_code !== 'CS'),
      tds_parties: taxLedgers(desk, 'TDS'),
      tcs_parties: taxLedgers(desk, 'TCS'),
    }),
  });
}

function taxLedgers(desk: Desk, taxType: string) {
  return desk
    .read<PartyRow>('parties')
    .filter(({ tax_type }) => tax_type === taxType)
    .map(({ id, party_name, party_code, tax_type }) => ({ id, party_name, party_code, tax_type }));
}

function requireUnsettled({ id }: TaxPaymentRow, desk: Desk, action: string): void {
  if (settlementsOf(desk, id).length > 0) {
    throw refuse(`Cannot ${action} a voucher with active settlements. Remove settlements first.`);
  }
}

function addSettlements(api: Api): void {
  api.get(`${one}/settled`, (request) => {
    const desk = deskOf(request);
    const settled = settlementsOf(desk, Number(request.req.param('id')));
    return ok(settled.map((row) => settlementAsSent(row, desk)));
  });

  api.get(`/${taxPaymentPath}/unsettled`, (request) => {
    const desk = deskOf(request);
    // Dates are compared as text and both ends count. An empty start sorts before every date and
    // "9999" after those of the years in use, so a bound left out does not limit the list.
    const { acc_id, vou_name_s = 'TCSPmt', from_date = '', to_date = '9999' } = request.req.query();
    const open = openInvoices(desk, vou_name_s, acc_id).filter(
      ({ trans_date }) => from_date <= trans_date && trans_date <= to_date,
    );
    return ok(open);
  });

  api.post(`${one}/settle`, (request) => {
    const desk = deskOf(request);
    const payment = desk.find<TaxPaymentRow>(taxPaymentPath, request.req.param('id'));
    if (!payment) throw refuse('Record not found.', 404);
    const { id: payment_id, vou_name_s, opp_acc_id, net_amount } = payment;
    const open = openInvoices(desk, vou_name_s, opp_acc_id);
    // The body maps invoice ids to amounts. Without itemData, Object() gives an empty object, and
    // nothing is settled.
    const wanted = Object.entries(Object(bodyOf(request).itemData)).map(([id, amount]) => ({
      invoice_id: Number(id),
      settled_amount: Number(amount),
    }));
    // Everything is checked before the first row is pushed, so a refusal leaves no settlement half
    // entered. An invoice that is not open for this ledger counts as having 0 pending, which
    // refuses any amount; NaN fails the comparison too.
    for (const { invoice_id, settled_amount } of wanted) {
      const pending = open.find(({ id }) => id === invoice_id)?.pending_amount ?? 0;
      if (!(settled_amount > 0 && settled_amount <= pending)) {
        throw refuse(`Only ₹${pending} of tax is pending on invoice #${invoice_id}.`);
      }
    }
    // The amounts must also fit together into what the payment has left: of 50 with 0.5 settled
    // before, 49.5 remains. The part in round_off_amount cannot be settled.
    const left = subtractDecimal(net_amount, totalOf(settlementsOf(desk, payment_id)));
    if (sumDecimals(wanted.map(({ settled_amount }) => settled_amount)) > left) {
      throw refuse(`Only ₹${left} of this challan is still to be settled.`);
    }
    const rows = desk.rows<TaxSettlementRow>('tax-settlements');
    // The next id is asked for again after each push, so that it takes the rows just added into
    // account.
    for (const each of wanted) rows.push({ id: nextId(rows), vou_name_s, payment_id, ...each });
    return ok(null, 'Voucher settled successfully.');
  });

  api.delete(`/${taxPaymentPath}/settle/:id{[0-9]+}`, (request) => {
    const desk = deskOf(request);
    const row = desk.find<TaxSettlementRow>('tax-settlements', request.req.param('id'));
    if (!row) throw refuse('Settlement not found.', 404);
    removeRow(desk.rows<TaxSettlementRow>('tax-settlements'), row);
    return ok(null, 'Settlement removed successfully.');
  });
}

/** The invoices of a tax ledger whose tax has not been paid in full. */
function openInvoices(desk: Desk, code: string, ledgerId: unknown) {
  return taxedInvoices(desk, code, ledgerId)
    .map(({ invoice: { id, trans_number, trans_date, party_name }, tax }) => {
      const settled_amount = settledTax(desk, code, id);
      // With a tax of 2 of which 0.5 is settled, 1.5 stays pending; at 0 the invoice drops out
      // below.
      const pending_amount = subtractDecimal(tax, settled_amount);
      const amounts = { tax_amount: tax, settled_amount, pending_amount };
      return { id, trans_number, trans_date, party_name, ...amounts };
    })
    .filter(({ pending_amount }) => pending_amount > 0);
}

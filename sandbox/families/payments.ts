import { subtractDecimal } from '@/core/decimal';
import type { Create } from '../collection';
import { type Api, bodyOf, type Desk, deskOf, text } from '../desk';
import { ok, refuseFields } from '../envelope';
import { bankLedgers } from '../parties';
import { ledgerIds } from '../sample/ledgers';
import { type PaymentRow, paymentSeries } from '../sample/payments';
import {
  bankAccounts,
  paymentOfLine,
  rememberNarration,
  statementPreview,
  unknownColumns,
} from '../vouchers/bank-statement';
import { credit, debit } from '../vouchers/postings';
import { voucherFamily } from '../vouchers/vouchers';

/** Money received and paid. What was let off counts for the party, and not for the bank. */
export default function payments(api: Api): void {
  const create = voucherFamily<PaymentRow>(api, {
    path: 'payments',
    formData: 'payment-voucher',
    series: paymentSeries,
    search: ['trans_number', 'party_name', 'doc_no', 'net_amount', 'remark'],
    save: (sent, old, desk) => {
      const payment = wholePayment(sent, desk);
      // An invoice of another party or another side is no longer meant, and the form says so by leaving it out.
      const isChanged = (...fields: (keyof PaymentRow)[]) =>
        fields.some((field) => text(old?.[field]) !== text(sent[field]));
      const isLeftOver =
        !isChanged('ref_id', 'from_vou_name_s') && isChanged('party_id', 'vou_name_s');
      return isLeftOver ? { ...payment, ref_id: undefined, from_vou_name_s: undefined } : payment;
    },
    posts: ({ vou_name_s, party_id, vou_acc_id, net_amount, round_off_amount }) => {
      const [party, money] = vou_name_s === 'BCRct' ? [credit, debit] : [debit, credit];
      return [
        party(party_id || ledgerIds.suspense, net_amount),
        money(vou_acc_id, subtractDecimal(net_amount, round_off_amount)),
        money(ledgerIds.roundOff, round_off_amount),
      ];
    },
    lookups: (desk) => ({ bank_ledgers: bankLedgers(desk) }),
  });
  importStatements(api, create);
}

/** Turns the lines of a bank's statement into vouchers. No file is read: each brings the same lines. */
function importStatements(api: Api, create: Create<PaymentRow>): void {
  api.get('/payments/import/banks', (request) => ok(bankAccounts(deskOf(request))));
  api.post('/payments/import/preview', async (request) => {
    const { bank_acc_id, statement_excel: file, map } = await request.req.parseBody();
    if (!(file instanceof File)) throw refuseFields({ statement_excel: 'Please choose a file.' });
    if (file.name.includes('columns') && !map) return ok(unknownColumns);
    return ok(statementPreview(deskOf(request), Number(bank_acc_id)));
  });
  api.post('/payments/import', (request) => {
    const desk = deskOf(request);
    const { bank_acc_id, rows } = bodyOf(request);
    const lines = Array.isArray(rows) ? rows : [];
    // All of them or none: a line that cannot be booked stops the others too.
    const payments = lines.map((line) => paymentOfLine(line, Number(bank_acc_id), desk));
    for (const payment of payments) create(desk, payment);
    for (const { remember, keyword, acc_id } of lines) {
      if (Number(remember) === 1 && text(keyword)) rememberNarration(desk, text(keyword), acc_id);
    }
    return ok({ imported: payments.length });
  });
}

/** Money that is entered in passing comes with fewer fields, some under names of their own. */
function wholePayment(
  { amount, ref_no, remarks, bank_account, ...sent }: PaymentRow,
  desk: Desk,
): PaymentRow {
  const net_amount = Number(sent.net_amount ?? amount);
  if (!(net_amount > 0)) throw refuseFields({ net_amount: 'Amount must be greater than 0.' });
  const isCash = text(sent.payment_mode).toUpperCase() === 'CASH';
  const bank = bankLedgers(desk).find(({ party_name }) => party_name === bank_account);
  return {
    ...sent,
    vou_name_l: paymentSeries.find(({ code }) => code === sent.vou_name_s)?.title,
    opp_acc_id: sent.party_id,
    vou_acc_id: sent.vou_acc_id ?? (isCash ? ledgerIds.cash : bank?.id),
    net_amount,
    round_off_amount: Number(sent.round_off_amount) || 0,
    doc_no: sent.doc_no ?? ref_no ?? null,
    remark: sent.remark ?? remarks ?? '',
  };
}

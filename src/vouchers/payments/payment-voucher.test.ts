// @vitest-environment happy-dom
import { describe, expect, test } from 'vitest';
import { today } from '@/core/dates';
import { continued, renumbered } from '@/shared/voucher-number/voucher-number';
import {
  followPaymentChange,
  linkBill,
  newPayment,
  type PaymentEntries,
  payment,
  paymentBody,
  pendingInvoiceOf,
  prefixFor,
  receipt,
  storedPayment,
} from './payment-voucher';

/**
 * Ledger 38 is cash by its group and 42 by its party_code, so both rules of isCashAccount are met;
 * 39 is neither. It stands first, and newPayment therefore picks it.
 */
const ledgers = [
  { id: 39, party_name: 'Bank', group_code: 'BA' },
  { id: 38, party_name: 'Cash', group_code: 'CS' },
  { id: 42, party_name: 'Petty Cash', party_code: 'L042' },
];

// Has to be stored before blank is built, since the numbers expected below carry 26-27.
localStorage.setItem('nv_selected_fy', '2026-2027');
const blank = newPayment({}, ledgers);

describe('numbers', () => {
  test.each([
    ['none', undefined, 'RV/26-27/0001'],
    ['without its text', { trans_prefix: 'R/', trans_no: 7 }, 'R/7'],
    ['whole', { trans_prefix: 'R/', trans_no: 7, trans_number: 'R/007' }, 'R/007'],
  ])('a new receipt when the service names %s', (_, next_number, number) => {
    // With nothing proposed, startWidth gives 4 and the number ends in 0001; once next has a key
    // it gives 1, hence 'R/7'.
    const formData = { next_number, series: [{ vou_prefix: 'PV/' }] };
    expect(newPayment(formData, ledgers).trans_number).toBe(number);
  });

  test('a payment of a firm without series, and no answer about its number', () => {
    // No series and no receipt, so prefixFor falls through to the usual prefix, PV/26-27/.
    const trans_prefix = prefixFor(payment, []);
    const number = renumbered(newPayment({}, []), { trans_prefix }, payment.number, []);
    expect(number.trans_number).toBe('PV/26-27/1');
    expect(continued(number, { trans_no: 12 }, payment.number, []).trans_number).toBe(
      'PV/26-27/12',
    );
  });

  test('a firm with a series of its own counts receipts there, whatever is proposed', () => {
    const series = [
      { vou_name_s: 'BCPmt', vou_prefix: 'PV/26-27/', is_default: 1 },
      { vou_name_s: 'BCRct', vou_prefix: 'RV/26-27/', is_default: 0 },
      { vou_name_s: 'BCRct', vou_prefix: 'RCPT/26-27/', is_default: '1' },
    ];
    // The proposal lies under the payment prefix. The receipt keeps its counter, 41, but not its
    // text, and takes the default BCRct prefix; is_default counts as '1' as well as 1.
    const next_number = { trans_prefix: 'PV/26-27/', trans_no: 41, trans_number: 'PV/26-27/0041' };
    const { trans_prefix, trans_number } = newPayment({ next_number, series }, ledgers);
    expect([trans_prefix, trans_number]).toEqual(['RCPT/26-27/', 'RCPT/26-27/41']);
    expect([receipt, payment].map((type) => prefixFor(type, series))).toEqual([
      'RCPT/26-27/',
      'PV/26-27/',
    ]);
  });

  test.each([
    ['RV/26-27/', undefined, 'RV/26-27/0042'],
    ['RVB/26-27/', undefined, 'RV42'],
    ['26-27/RV/', '1', '26-27/RV/0042'],
  ])('the proposed %s of series %s makes %s under RV', (trans_prefix, series_id, own) => {
    // The receipt's own prefix is RV. 'RV/26-27/' extends it and is kept, 'RVB/26-27/' belongs to
    // the longer payment prefix and gives RV42, and '26-27/RV/' is kept because series_id names
    // the receipt series.
    const series = [
      { id: 3, vou_name_s: 'BCPmt', vou_prefix: 'RV' },
      { id: 1, vou_name_s: 'BCRct', vou_prefix: 'RV' },
      { id: 2, vou_name_s: 'BCPmt', vou_prefix: 'RVB' },
    ];
    const trans_number = `${trans_prefix}0042`;
    const next_number = { trans_prefix, trans_no: 42, trans_number, series_id };
    expect(newPayment({ next_number, series }, ledgers).trans_number).toBe(own);
  });

  test.each([
    [receipt, ['JV/', 'RV/A/', 'RV/'], 'RV/A/'],
    [receipt, ['JV/', 'PV/'], 'JV/'],
    [payment, ['JV/', 'PV/'], 'PV/'],
    [payment, ['JV/', 'RV/'], 'PV/26-27/'],
  ])('%o under one of %j', (type, prefixes, prefix) => {
    // These series name no type, so the first prefix that starts with the type's letters wins:
    // 'RV/A/' before 'RV/'. Failing that, a receipt takes the first prefix of all, a payment its
    // usual one.
    const series = prefixes.map((vou_prefix) => ({ vou_prefix }));
    expect(prefixFor(type, series)).toBe(prefix);
  });
});

describe('payment mode', () => {
  // The blank at the end belongs to the stored mode, and a comparison without it would fail.
  const transfer = 'NEFT/RTGS/IMPS ';

  test.each([
    ['CHEQUE', '38', 'CASH'],
    ['UPI', '42', 'CASH'],
    ['CASH', '39', transfer],
    ['', '39', transfer],
    ['CHEQUE', '39', 'CHEQUE'],
    ['CASH', '7', 'CASH'],
  ])('%j on ledger %s becomes %j', (payment_mode, vou_acc_id, mode) => {
    const entries = { ...blank, payment_mode, vou_acc_id };
    // The entries already hold the new account, and the answer is only the part that changes, so
    // it is merged over them. Ledger 7 is unknown, which yields an empty answer and leaves CASH
    // alone.
    const changed = followPaymentChange(entries, 'vou_acc_id', ledgers);
    expect({ ...entries, ...changed }.payment_mode).toBe(mode);
  });

  test.each([
    ['neft/rtgs/imps', '39', transfer],
    [' Demand Draft ', '39', 'Demand Draft'],
    [null, '38', 'CASH'],
    ['', '7', transfer],
  ])('stored as %j on ledger %s, it is sent as %j', (payment_mode, vou_acc_id, mode) => {
    // Matching ignores case and outer blanks, and an unlisted mode is kept. An empty mode is
    // filled in by paymentBody from the account, where the unknown ledger 7 counts as a bank.
    const sent = paymentBody(storedPayment({ payment_mode, vou_acc_id }), ledgers);
    expect(sent.payment_mode).toBe(mode);
  });
});

// CASH stays although account 39 is a bank, because the mode follows the account only when the
// account is changed.
test('a new voucher begins with the first account and CASH, and sends no link that it has not got', () => {
  const party = { id: '12', name: 'Kaveri', balance: '0' };
  const sent = paymentBody({ ...blank, party, net_amount: '1500.50', doc_date: '' }, ledgers);
  expect(sent).toEqual({
    vou_name_s: 'BCRct',
    vou_name_l: 'Bank/Cash Received',
    trans_prefix: 'RV/26-27/',
    trans_no: 1,
    trans_number: 'RV/26-27/0001',
    trans_date: today(),
    opp_acc_id: '12',
    party_id: '12',
    party_name: 'Kaveri',
    vou_acc_id: '39',
    net_amount: 1500.5,
    round_off_amount: 0,
    payment_mode: 'CASH',
    doc_no: null,
    doc_date: null,
    remark: '',
  });
});

test('a linked invoice fills reference and amount, and is forgotten with its party', () => {
  // The bill has neither type code nor date: the code falls back to 'Sale' from the receipt, and
  // the typed doc_date survives.
  const bill = pendingInvoiceOf({
    trans_main_id: 5,
    trans_number: 'INV/5',
    pending_amount: '600.00',
  });
  const entries: PaymentEntries = { ...blank, net_amount: '50', doc_date: '2026-05-01' };
  const linked = { ...entries, ...linkBill(entries, bill) };
  expect(linked).toMatchObject({
    doc_no: 'INV/5',
    doc_date: '2026-05-01',
    net_amount: '600',
    ref_id: '5',
    from_vou_name_s: 'Sale',
  });
  // A pending amount of zero leaves the key out, so merging cannot overwrite what was typed.
  expect(linkBill(linked, { ...bill, amount: '0' })).not.toHaveProperty('net_amount');

  const other = { ...linked, ...followPaymentChange(linked, 'party', ledgers) };
  expect(other).toMatchObject({
    ref_id: '',
    from_vou_name_s: '',
    doc_no: 'INV/5',
    net_amount: '600',
  });
  expect(paymentBody(other, ledgers)).not.toHaveProperty('ref_id');
});

// The stored case goes through the body, which does not carry linkedAs; storedPayment sets it
// again from vou_name_s.
test.each([
  ['new', (linked: PaymentEntries) => linked],
  ['stored', (linked: PaymentEntries) => storedPayment(paymentBody(linked, ledgers))],
])('a %s receipt that was a payment by mistake still pays its invoice', (_, opened) => {
  const bill = pendingInvoiceOf({ id: 5, trans_number: 'INV/5', pending_amount: 600 });
  const linked = opened({ ...blank, ...linkBill(blank, bill) });
  // Sets the type first and then merges what follows from it, which is nothing for vou_name_s, so
  // the link entries pass through untouched.
  const become = (entries: PaymentEntries, { code }: typeof receipt) => {
    const changed = { ...entries, vou_name_s: code };
    return { ...changed, ...followPaymentChange(changed, 'vou_name_s', ledgers) };
  };
  const paid = become(linked, payment);
  // linkedAs is still BCRct while the type is BCPmt, so the link is held back but not erased.
  // Switching back makes the two equal and the link is sent again.
  expect(paymentBody(paid, ledgers)).not.toHaveProperty('ref_id');
  expect(paymentBody(become(paid, receipt), ledgers)).toMatchObject({
    ref_id: '5',
    from_vou_name_s: 'Sale',
  });
});

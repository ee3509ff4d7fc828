/*
 * Checks a challan on its way from the stored record into the form and back into the body that is
 * sent, then the form's checks, the question about a duplicate, and the rows and amounts shown.
 * Most tests vary one stored record, which they copy rather than change.
 */
import { expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import { firstFailure } from '@/shared/form/checks';
import {
  type ChallanEntries,
  challanBody,
  challanChecks,
  enteredBefore,
  followChallanChange,
  newChallan,
  storedChallan,
  type TdsTcsChallan,
} from './challan';
import { challanAmounts, challanRow, referenceRows, wholeChallan } from './shown-challan';
import { ledgerBalanceText, noLookups } from './tds-tcs-payment-lookups';

// Replaces the client's methods with mocks, so nothing goes over the network; the test of
// duplicates sets the answer it needs.
vi.mock('@/core/api-client');

/**
 * Ids come as a number and as text, the date carries a time and unset fields are null, so the
 * round trip has to even out each of these.
 */
const stored: TdsTcsChallan = {
  id: 12,
  vou_name_s: 'TDSPmt',
  memo_type: 'Q2',
  trans_no: '00042',
  trans_date: '2026-09-30 00:00:00',
  opp_acc_id: 43,
  opp_acc_name: 'TDS on Contractors',
  vou_acc_id: '39',
  trans_number: 'BV-7',
  doc_no: null,
  ref_by: '0510308',
  order_type: '194C',
  net_amount: '1000.00',
  round_off_amount: null,
  payment_mode: 'Cash',
  remark: '',
};

test('a stored challan goes back as it came, but for cash', () => {
  // The record's own Q2 must win over the current quarter, Q3.
  const entries = storedChallan(stored, { quarters: { Q3: { current: true } } });
  expect(challanBody(entries, '12')).toEqual({
    id: 12,
    memo_type: 'Q2',
    vou_name_s: 'TDSPmt',
    trans_no: '00042',
    trans_date: '2026-09-30',
    opp_acc_id: 43,
    vou_acc_id: 39,
    trans_number: 'BV-7',
    doc_no: '',
    ref_by: '0510308',
    net_amount: 1000,
    payment_mode: 'CHEQUE',
    remark: '',
    party_name: 'TDS on Contractors',
    order_type: '194C',
    round_off_amount: 0,
  });
  // Only blank and cash turn into CHEQUE; a mode outside the offered ones is kept.
  expect(storedChallan({ ...stored, payment_mode: 'Wire' }, {}).mode).toBe('Wire');
});

test('a new challan starts in the current quarter, on the first bank account', () => {
  const banks = [{ id: 39 }, { id: 61 }];
  const start = newChallan({ ...noLookups, banks, quarters: { Q1: {}, Q2: { current: true } } });
  expect(start).toMatchObject({ quarter: 'Q2', type: 'TCSPmt', bankId: '39', sectionCode: '' });
  // Without lookups the quarter falls back to Q1 and the bank stays empty, which the checks then
  // report.
  expect(newChallan(noLookups)).toMatchObject({ quarter: 'Q1', bankId: '' });
});

test('the first thing that is missing is told', () => {
  let entries = storedChallan(stored, {});
  // Changes pile up from call to call. Each new fault belongs to a check further up the list than
  // the last, so its message replaces the earlier one and proves the order.
  const message = (changes: Partial<ChallanEntries>) => {
    entries = { ...entries, ...changes };
    return firstFailure(challanChecks, entries)?.message;
  };
  expect(message({})).toBeUndefined();
  expect(message({ amount: '0' })).toBe('Amount must be greater than zero.');
  expect(message({ branchCode: '  ' })).toBe('BRS Code is required.');
  expect(message({ bankId: '' })).toBe('Bank Account is required.');
  const otherType = { ...entries, type: 'TCSPmt' };
  // A change of type empties the tax ledger, whose check comes before the bank's.
  expect(message(followChallanChange(otherType, 'type'))).toBe('Tax Ledger Name is required.');
});

// Number, day and branch must all match, and the record with the same id is passed over, so that
// saving a changed challan does not ask about itself.
test.each([
  ['entered once more', {}, '', 'Challan 00042 of 30-09-2026 is entered already: ₹1,000.00'],
  ['the stored one, changed', {}, '12', undefined],
  ['paid at another branch', { branchCode: '0510309' }, '', undefined],
])('a challan that is %s', async (_, changes, id, told) => {
  vi.mocked(apiClient.get).mockResolvedValue([stored]);
  const question = await enteredBefore({ ...storedChallan(stored, {}), ...changes }, id);
  // Keeps the text before the closing question; the point in 1,000.00 has no space after it and
  // does not split.
  expect(question?.message.split('. ')[0]).toBe(told);
});

test('a row without number and quarter', () => {
  expect(challanRow({ id: 1, vou_acc_name: 'Bank of Surat' })).toMatchObject({
    title: 'TCS Payment',
    subtitle: 'Bank of Surat',
    badge: 'TCS (Q1)',
  });
  // This record has a number but no bank name, so the word Bank stands in.
  expect(challanRow(stored)).toMatchObject({ subtitle: 'Bank • CHL: 00042', badge: 'TDS (Q2)' });
});

test('what is settled follows from the references, where nothing else tells it', () => {
  const inr = String;
  // The first reference has only an amount and the second only a settled amount; both count,
  // giving 1500.
  const ref_detail = [{ trans_number: 'S-1', amount: 1000 }, { settled_amount: 500 }];
  const record = wholeChallan({ data: { ...stored, round_off_amount: 150 }, ref_detail });
  expect(record).toMatchObject({ settled_amount: 1500, quarter: 'Q2', challan_no: '00042' });
  const { rows, note } = challanAmounts(record ?? {}, inr);
  expect(rows.map(({ label, amount }) => `${label} ${amount}`)).toEqual([
    'Challan Amount 1000',
    'Interest Amount 150',
    'Settled Amount 1500',
    'Pending Settlement 0',
    'Total Paid 1150',
  ]);
  expect(note).toContain('Remove settlements first');
  // The second reference has neither number nor party, so its position names it.
  expect(referenceRows(record ?? {}, inr).map(({ name }) => name)).toEqual(['S-1', 'Ref #2']);

  const unsettled = wholeChallan({ data: { ...stored, settled_amount: '0.00' } });
  // A told 0.00 means unsettled: no note is added.
  expect(challanAmounts(unsettled ?? {}, inr)).toEqual({ rows: expect.any(Array) });
});

// A ready balance text wins over the opening balance, which is grouped the Indian way.
test.each([
  [{ id: 1, cl_balance_text: '500.00 Dr', op_balance: 7 }, '500.00 Dr'],
  [{ id: 1, op_balance: '1234567.5' }, '12,34,567.50'],
  [{ id: 1 }, '0'],
])('the balance of %j', (bank, text) => {
  expect(ledgerBalanceText(bank)).toBe(text);
});

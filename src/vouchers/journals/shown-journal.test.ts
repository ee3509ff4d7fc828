/*
 * Checks how journals are worded in the list and the view, how an amount and an account are found
 * when the entry tells none, and when a failed request counts as a question about settlements. The
 * functions are called directly with plain objects, so neither a service nor a rendered screen is
 * needed.
 */
import { expect, test } from 'vitest';
import { havalaType } from './havala-types';
import { settlementQuestion } from './settlement-conflict';
import { journalEntryTypeLabel, journalRow, primaryAccount, voucherAmount } from './shown-journal';

// The last three columns are the badge, the type in the details and the type in the view. The
// first two part ways without an order type: the badge falls back to `prepared_by`, while the type
// reads Standard JV.
test.each([
  [{ order_type: 'DEPHVL' }, 'Depr. Havala', 'Depr. Havala', 'Auto Depreciation Havala'],
  [{ order_type: 'DEPRHVL' }, 'Depr. Havala', 'Depr. Havala', 'Auto Depreciation Havala'],
  [{ order_type: 'gsthvl' }, 'GST Havala', 'GST Havala', 'Journal'],
  [{ order_type: 'OTHER' }, 'OTHER', 'OTHER', 'Journal'],
  [{ prepared_by: 'Meera' }, 'Meera', 'Standard JV', 'Journal'],
  [{ vou_name_l: '' }, 'JV', 'Standard JV', 'Standard Journal Entry'],
])('%j in list and view', (own, badge, type, entryType) => {
  // `own` is spread last, so the row with an empty `vou_name_l` replaces the default and reaches
  // the final fallback.
  const entry = { id: 1, vou_name_l: 'Journal', ...own };
  const row = journalRow(entry);
  expect(row.badge).toBe(badge);
  expect(row.details).toContainEqual({ label: 'Type', value: type });
  expect(journalEntryTypeLabel(entry)).toBe(entryType);
});

test('a posting without an amount of its own comes to what its lines do', () => {
  const itemData = [
    { party_name: 'Rent', c_or_d: 'DR', amount: '400.00' },
    { acc_id: 7, p_or_m: 1, net_amount: 399.5 },
  ];
  // The zeros are deliberate: the list prints the zero amount as it is, whereas `voucherAmount`
  // takes it for no amount and compares debit 400 with credit 399.5. The second line gets its side
  // from `p_or_m` and its amount from `net_amount`.
  const entry = { id: 5, net_amount: 0, party_id: 0, itemData };
  expect(journalRow(entry)).toMatchObject({
    title: 'JV #5',
    amount: '₹0.00',
    subtitle: 'General Journal',
  });
  expect([voucherAmount(entry), primaryAccount(entry)]).toEqual([400, 'Rent']);
  expect(journalRow({ id: 5, party_id: 7 })).toMatchObject({ subtitle: 'Account #7' });
});

/**
 * The flag is `true` here, which passes the comparison with 1 because `Number(true)` is 1.
 */
const flag = { confirm_remove_settlements: true };
test.each([
  ['a status', { status: 409, response: { message: 'Settled.' } }, 'Settled.'],
  ['the answer', { status: 422, response: flag }, 'Remove?'],
  ['its data', { status: 422, response: { data: flag } }, 'Remove?'],
  ['its errors', { status: 422, response: { errors: flag } }, 'Remove?'],
  ['nothing', { status: 422, response: { message: 'Year is closed.' } }, undefined],
  ['no answer', new TypeError('Failed to fetch'), undefined],
])('a conflict with settlements is told by %s', (_, failure, question) => {
  expect(settlementQuestion(failure, 'Remove?')).toBe(question);
});

test('a posting is known by its code in any letter case', () => {
  expect(havalaType('pnlhvl')?.label).toBe('P&L Havala');
  expect(havalaType(null)).toBeUndefined();
});

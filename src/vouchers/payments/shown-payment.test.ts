/*
 * Checks the amounts in a voucher's list row and in its breakdown rows.
 */
import { expect, test } from 'vitest';
import { amountRows, paymentRow } from './shown-payment';

test.each([
  [1234.5, '₹1,234.50', '₹1,234.50'],
  ['1234.567', '₹1,234.567', '₹1,234.567'],
  [null, undefined, '₹0.00'],
])('the list shows %j as %s', (net_amount, amount, chip) => {
  // For null the row has no amount at all, while its detail still reads ₹0.00.
  const row = paymentRow({ id: 5, vou_name_s: 'BCPmt', net_amount });
  expect(row).toMatchObject({ title: 'PV #5', badge: 'Paid' });
  expect(row.amount).toBe(amount);
  expect(row.details?.find(({ label }) => label === 'Amount')?.value).toBe(chip);
});

test('what was let off is told beside what was paid', () => {
  const rows = (record: object) =>
    amountRows({ ...record }, String).map(({ label, amount }) => `${label} ${amount}`);
  // The base is net less kasar, 1000 - 0.30 = 999.7; with a kasar of 0 just the net row remains.
  expect(rows({ net_amount: '1000', round_off_amount: '0.30' })).toEqual([
    'Base Amount 999.7',
    'Kasar / Round Off 0.3',
    'Net Received Amount 1000',
  ]);
  expect(rows({ vou_name_s: 'BCPmt', net_amount: 1000, round_off_amount: 0 })).toEqual([
    'Net Paid Amount 1000',
  ]);
});

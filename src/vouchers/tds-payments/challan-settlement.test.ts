/*
 * Pins down how the money of one challan is spread over unpaid invoices: what remains, ticking,
 * typing, leaving a field, filling in order, refusing and the period searched. The calls return
 * new values instead of changing what they get, so a test passes the allocation from one step into
 * the next.
 */
import { expect, test } from 'vitest';
import {
  autoAllocateChallan,
  type ChallanAllocation,
  isAllAllocated,
  itemDataOf,
  leaveInvoice,
  pendingTaxOfInvoice,
  remainderOf,
  setInvoiceAllocation,
  settlementPeriod,
  settlementRefusal,
  toggleInvoiceAllocation,
  type UnsettledTaxInvoice,
} from './challan-settlement';

const invoice = (id: number, pending_amount: number): UnsettledTaxInvoice => ({
  id,
  pending_amount,
});
/**
 * This remainder is the one the first test works out: 10000.00 less 5500.50 and 499.50.
 */
const limits = { remainder: 4000, places: 2 };

test('what a challan has left is what a ticked invoice can get', () => {
  // An amount may come as text with a thousands comma, as a number or not at all; the last counts
  // as 0.
  const settled = [
    { id: 1, settled_amount: '5,500.50' },
    { id: 2, settled_amount: 499.5 },
    { id: 3 },
  ];
  const remainder = remainderOf({ net_amount: '10000.00' }, settled, 2);
  expect(remainder).toBe(4000);
  // More is settled than this challan holds, so the result stops at 0 instead of going negative.
  expect(remainderOf({ net_amount: 100 }, settled, 2)).toBe(0);

  const { allocation } = toggleInvoiceAllocation(invoice(9, 5000), {}, limits);
  expect(allocation).toEqual({ 9: '4000.00' });
  // Invoice 9 has used up the 4000, so there is no room for another and the allocation stays as it
  // was.
  expect(toggleInvoiceAllocation(invoice(8, 10), allocation, limits)).toEqual({
    allocation,
    warning: 'Voucher settlement amount is already fully allocated.',
  });
  expect(toggleInvoiceAllocation(invoice(9, 5000), allocation, limits)).toEqual({ allocation: {} });
  expect(toggleInvoiceAllocation(invoice(8, 0), {}, limits).warning).toContain('no pending tax');
});

// Only the challan total has a tolerance of 0.005: 4000.004 passes and is cut to 4000.00, while
// 4000.006 is refused. The invoice has none, so 1500.01 fails against 1500. Text such as "12." is
// kept as typed, so that decimals can follow.
test.each<[typed: string, pending: number, shown: string | undefined, warning?: string]>([
  ['4000.004', 5000, '4000.00'],
  ['4000.006', 5000, undefined, 'voucher pending settlement (₹4000.00)'],
  ['1500', 1500, '1500'],
  ['1500.01', 1500, undefined, 'invoice pending amount (₹1500.00)'],
  ['12.', 1500, '12.'],
])('%s typed where %d is pending', (typed, pending, shown, warning) => {
  // The earlier 10.00 of the same invoice must not reduce its own room, or 4000.004 would be
  // refused.
  const before: ChallanAllocation = { 9: '10.00' };
  const { allocation, ...told } = setInvoiceAllocation(invoice(9, pending), typed, before, limits);
  expect(allocation).toEqual({ 9: shown ?? '10.00' });
  if (warning) expect(told.warning).toContain(warning);
  else expect(told.warning).toBeUndefined();
});

test('an emptied field waits for the next amount, and unticks its invoice once it is left', () => {
  const { allocation } = setInvoiceAllocation(invoice(9, 50), '', { 9: '10.00', 8: '5' }, limits);
  // The empty text stays in the allocation as a tick but counts as 0, so it is not sent.
  expect(itemDataOf(allocation)).toEqual({ 8: 5 });
  expect(leaveInvoice(invoice(9, 50), allocation)).toEqual({ 8: '5' });
  // An invoice with an amount gets the very same object back, hence toBe.
  expect(leaveInvoice(invoice(8, 50), allocation)).toBe(allocation);
});

test('a challan with paise is set off to the last one', () => {
  const challan = { net_amount: 500.6 };
  const remainder = remainderOf(challan, [], 2);
  const { allocation } = toggleInvoiceAllocation(invoice(9, 800), {}, { remainder, places: 2 });
  expect(itemDataOf(allocation)).toEqual({ 9: 500.6 });
  expect(remainderOf(challan, [{ id: 1, settled_amount: 500.6 }], 2)).toBe(0);
});

test('all are filled in the order of the list, over whatever was chosen', () => {
  const invoices = [invoice(9, 1500), invoice(5, 0), invoice(3, 3000)];
  const filled = autoAllocateChallan(invoices, { 3: '3000.00' }, limits);
  // Invoice 9 takes 1500, 5 has nothing pending and is skipped, and 3 gets the 2500 left of its
  // 3000.
  expect(filled).toEqual({ 9: '1500.00', 3: '2500.00' });
  expect(isAllAllocated(invoices, filled)).toBe(false);
  // Invoice 5 has no amount, so not all are allocated and a second run fills again instead of
  // clearing.
  expect(autoAllocateChallan(invoices, filled, limits)).toEqual(filled);
  const few = invoices.slice(0, 1);
  expect(autoAllocateChallan(few, filled, limits)).toEqual({});
});

test('the pending tax is the told one, else what is left of the tax', () => {
  const amounts = { id: 1, tax_amount: 500, settled_amount: '100.00' };
  // A told 0 is an answer and wins over the 400 worked out from the tax.
  expect(pendingTaxOfInvoice({ ...amounts, pending_amount: 0 }, 2)).toBe(0);
  expect(pendingTaxOfInvoice(amounts, 2)).toBe(400);
  expect(pendingTaxOfInvoice({ id: 1, settled_amount: 5 }, 2)).toBe(0);
});

test('nothing is saved without an amount or beyond the challan', () => {
  expect(settlementRefusal({ 9: '' }, limits)).toContain('at least one');
  expect(settlementRefusal({ 9: '4000.00' }, limits)).toBeUndefined();
  expect(settlementRefusal({ 9: '4000.00', 8: '0.01' }, limits)).toContain(
    '(₹4000.01) cannot exceed remaining voucher settlement amount (₹4000.00)',
  );
});

// The earliest April wins among the open year, the payment day and the quarter. Q3 paid on
// 2027-05-02 must mean October 2026, since October 2027 is still to come; that lies in the year
// from 2026-04-01.
test.each([
  ['', '2026-03-20', '2026-04-01', '2025-04-01'],
  ['Q1', '2026-05-20', '2026-04-01', '2026-04-01'],
  ['', '2026-05-20', '2025-07-15', '2025-04-01'],
  ['Q4', '2027-04-28', '2027-04-01', '2026-04-01'],
  ['Q4', '2027-03-07', '2026-04-01', '2026-04-01'],
  ['Q3', '2027-05-02', '2027-04-01', '2026-04-01'],
])('a challan of "%s" paid on %s in the books from %s', (memo_type, day, openYearStart, from) => {
  const challan = { memo_type, trans_date: day };
  expect(settlementPeriod(challan, openYearStart)).toEqual({ from, to: day });
});

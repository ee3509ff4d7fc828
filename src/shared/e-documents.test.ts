/*
 * Pins how the status, the numbers and the IRN of a document decide what counts as active,
 * cancelled, locked or present.
 */
import { expect, test } from 'vitest';
import {
  hasActiveEInvoice,
  hasEwayBill,
  isEInvoiceCancelled,
  isEInvoiceLocked,
} from './e-documents';

const irn = { e_inv_irn: 'a1b2' };

test.each([
  ['no record', undefined, ''],
  ['no IRN', { e_inv_status: 0 }, ''],
  ['an IRN without a status', irn, 'active'],
  ['"0" with an IRN', { ...irn, e_inv_status: '0' }, 'active'],
  ['a blank status with an IRN', { ...irn, e_inv_status: ' ' }, 'active cancelled'],
  ['1', { e_inv_status: 1 }, 'active locked'],
  ['1 in a list row', { e_inv_status: 2, raw: { e_inv_status: 1 } }, 'active locked'],
  ['"2" with an IRN', { ...irn, e_inv_status: '2' }, 'cancelled locked'],
  ['a word', { e_inv_status: 'CNL' }, 'cancelled locked'],
])('e-invoice status: %s', (_, document, states) => {
  // The three answers are independent, so several can hold: "CNL" is set but not 1, hence
  // cancelled, and as a number it is NaN, not 0, hence also locked.
  const found = [
    hasActiveEInvoice(document) && 'active',
    isEInvoiceCancelled(document) && 'cancelled',
    isEInvoiceLocked(document) && 'locked',
  ];
  expect(found.filter(Boolean).join(' ')).toBe(states);
});

test.each([
  [0, false],
  ['0', true],
  ['NULL', false],
  ['  ', false],
  ['1812 3344', true],
])('e-way bill number %j', (eway_bill_no, has) => {
  // With status 0 the number alone decides; on the next line status "1" suffices whatever the
  // number.
  expect(hasEwayBill({ ewb_status: 0, eway_bill_no })).toBe(has);
  expect(hasEwayBill({ ewb_status: '1', eway_bill_no })).toBe(true);
});

/*
 * Checks how the descriptions of taxed vouchers work out in the shared document view: totals,
 * numbers and codes, the heading label and the lock. Plain records are put through the same
 * helpers that the view's descriptions are made for, with the credit note and the GST expense as
 * samples.
 */
import { describe, expect, test } from 'vitest';
import type { JsonRecord } from '@/core/json';
import { linesOf, totalsOf } from '@/shared/document-view/display-lines';
import { numberOf, voucherCodeOf } from '@/shared/document-view/document-description';
import { voucherDocuments } from './taxed-voucher-documents';

const { credit, 'gst-expense': expense } = voucherDocuments;

const totals = (record: JsonRecord) =>
  totalsOf(record, linesOf(record), expense.amounts || undefined);

describe('totals', () => {
  test('the round-off may stand among the expenses', () => {
    // 100 taxable and 18 tax make 118, and the 0.40 stored as text under the expenses brings the
    // net to 118.4.
    const record = { taxable_amount: 100, tax_amount: 18, expenseData: { exp_1_amount: '0.40' } };
    expect(totals(record)).toMatchObject({ roundOff: 0.4, netTotal: 118.4 });
  });

  test('taxes by head come from the lines alone', () => {
    // The record's own 9 of CGST is ignored because its one line names no such tax, while the
    // total of 18 still counts.
    const record = { tax_amount: 18, cgst_amount: 9, itemList: [{ price: 100 }] };
    expect(totals(record)).toMatchObject({ taxTotal: 18, igstTotal: 0, cgstTotal: 0 });
  });
});

test('a voucher without a number goes by the code of its kind, its PDF by its own', () => {
  const record = { id: 12, vou_name_s: 'CNX' };
  expect([numberOf(credit, record), numberOf(credit, {})]).toEqual(['CN #12', '-']);
  expect(voucherCodeOf(credit, record)).toBe('CNX');
});

// A memo type in small letters with a space behind it still reads as CASH, and a missing one as
// DEBIT.
test.each([
  [credit, { order_type: 'Sales Return' }, 'Sales Return'],
  [credit, {}, 'Credit Note'],
  [expense, { memo_type: 'cash ' }, 'CASH'],
  [expense, {}, 'DEBIT'],
])('%o of %o is headed %s', (document, record, label) =>
  expect(document.status(record).label).toBe(label),
);

test('what is registered with the portal stays as it is, expenses too', () =>
  expect([expense.isLocked?.({ e_inv_status: 1 }), expense.isLocked?.({})]).toEqual([true, false]));

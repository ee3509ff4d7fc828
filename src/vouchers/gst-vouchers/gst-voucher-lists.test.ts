// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import type { JsonRecord } from '@/core/json';
import { gstExpenseList, gstIncomeList } from './gst-voucher-lists';

/**
 * Keeps the first four details, so the party and amounts of an expense, which come after its own
 * two, are left out. The id 12 is what the fallback titles show.
 */
const shown = ({ row }: typeof gstExpenseList, voucher: JsonRecord) => {
  const { title, badge, details = [] } = row({ id: 12, ...voucher }, 1, []);
  return [title, badge, details.map(({ label, value }) => `${label} ${value}`).slice(0, 4)];
};

// An expense without a number still has a badge, a dash, while an income has none at all. The
// amount 12345.678 is shown with two decimals.
test.each([
  [
    'an expense without any number',
    gstExpenseList,
    {},
    ['EXP #12', '-', ['Inv. No. EXP #12', 'Inv. Date -', 'Vou. No. -', 'Vou. Date -']],
  ],
  [
    'an expense by its bill, marked with the own number',
    gstExpenseList,
    { trans_number: 'B-7', doc_no: 'GEXP/1', doc_date: '2026-05-04' },
    ['B-7', 'GEXP/1', ['Inv. No. B-7', 'Inv. Date -', 'Vou. No. GEXP/1', 'Vou. Date 04-05-2026']],
  ],
  [
    'an income',
    gstIncomeList,
    { party_id: 4, taxable_amount: 12345.678 },
    [
      'INC #12',
      undefined,
      ['Inv. No. INC #12', 'Inv. Date -', 'Party Name Party #4', 'Taxable Amount ₹12345.68'],
    ],
  ],
])('%s', (_, list, voucher, row) => expect(shown(list, voucher)).toEqual(row));

/*
 * Runs the pivot builder on small answers and reads the result back as a grid of texts: headings,
 * a line for each name, then footers. The first two tests share one answer, and the second adds a
 * voucher to a copy of it, so changing a figure there moves the expectations of both.
 */
import { expect, test } from 'vitest';
import { buildMonthlyPivot, pivotCells, shortMonthLabel } from './monthly-pivot';

const asked = { report_category: 'CATEGORYWISE', column_name: 'qty' } as const;
const value = (
  category_id: unknown,
  month: string,
  column_value: unknown,
  report_type = 'Sale',
) => ({
  category_id,
  month,
  column_value,
  report_type,
});

/**
 * JavaScript lists integer-like keys first, in rising order, so the rows come out as 9, 10, A7 and
 * not as written here. The ids '10' and 10 meet in one row, where 'abc' adds nothing.
 */
const answer = {
  months: ['2026-04', '2026-05'],
  names: { A7: 'Cables', 10: 'Lighting', 9: '' },
  rows: [
    value(9, '2026-04', 5, 'SOrd'),
    value(9, '2026-04', 3),
    value('10', '2026-05', '1,250.50'),
    value(10, '2026-05', 'abc'),
    value(10, '2026-06', 7),
    value(11, '2026-04', 100),
  ],
};

/**
 * Cells are picked by column key, so a key that differs between columns and rows shows up as
 * undefined.
 */
const tableOf = (data: unknown) => {
  const { columns, rows } = buildMonthlyPivot(data, asked);
  const lines = rows.map(pivotCells);
  return [
    columns.map(({ title }) => title),
    ...lines.map((cells) => columns.map(({ key }) => cells[key])),
    columns.map(({ footer }) => footer),
  ];
};

test('figures stand by name and month; what has no row or no column is in no total', () => {
  expect(tableOf(answer)).toEqual([
    ['Category Name', 'Apr - 2026', 'May - 2026', 'Total'],
    ['#9', '8.00', '0.00', '8.00'],
    ['Lighting', '0.00', '1250.50', '1250.50'],
    ['Cables', '0.00', '0.00', '0.00'],
    ['Total', '8.00', '1250.50', '1258.50'],
  ]);
});

test('orders stand beside invoices in every figure', () => {
  // The lines are headings, #9, Lighting, Cables and footers, hence the skipped places.
  const [, first, , , total] = tableOf({ ...answer, voucher: 'Order_vs_Invoice' });
  expect(first).toEqual(['#9', '5.00 / 3.00', '0.00 / 0.00', '5.00 / 3.00']);
  expect(total).toEqual(['Total', '5.00 / 3.00', '0.00 / 1250.50', '5.00 / 1253.50']);
});

test('the answer tells how it is grouped, whatever was asked for', () => {
  const byParty = {
    months: ['April'],
    names: { 1: 'Asha Traders' },
    rows: [
      { party_id: 1, month: 'April', value: 0.1 },
      { id: 1, month: 'April', value: 0.2 },
    ],
    report_category: 'partywise',
    column_name: 'taxable_amount',
  };
  // The second row has no party_id and is matched by its id instead, so 0.1 and 0.2 both reach the
  // total.
  const { bannerTitle, columns, grandTotalDisplay } = buildMonthlyPivot(byParty, asked);
  expect(bannerTitle).toBe('Party Wise Taxable Amount Summary');
  expect(columns[0]?.title).toBe('Party Name');
  expect(grandTotalDisplay).toBe('0.30');
  expect(buildMonthlyPivot([], asked).rows).toEqual([]);
});

test.each([
  ['2026-04', 'Apr - 2026'],
  ['2026-13', '13 - 2026'],
  ['April', 'April'],
])('the month %s is headed %s', (month, label) => {
  expect(shortMonthLabel(month)).toBe(label);
});

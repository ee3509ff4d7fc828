/*
 * Checks where the totals of an analysis come from and how a row is turned into cells, using the
 * finished descriptions for sales and purchases with hand-written answers.
 */
import { expect, test } from 'vitest';
import { type AnalysisFilters, analyses } from './trade-analysis';

const period = { from_date: '2026-04-01', to_date: '2026-12-31' };
const byParty: AnalysisFilters = { ...period, report_type: 'PARTYWISE', order_by: 'DESC' };
const byProduct: AnalysisFilters = { ...byParty, report_type: 'ITEMWISE' };

/**
 * The tax is no number on purpose: it must show as ₹0.00 and not fall back to the sum of the rows,
 * which is 10.
 */
const totals = { net_amount: '1,180', tax_amount: 'none' };

test.each([
  ['the service tells them', { totals }, '', '₹1,180.00', '₹0.00'],
  ['it tells none', {}, '', '₹300.00', '₹10.00'],
  ['something is searched', { totals }, 'asha', '₹300.00', '₹10.00'],
])('totals where %s', (_, answer, search, net, tax) => {
  // In the second row total_amount goes before amount, so the net is 100 + 200 = 300 and the 7 is
  // ignored.
  const rows = [
    { amount: 100, tax_amount: '10' },
    { total_amount: 200, amount: 7 },
  ];
  const { columns } = analyses.sales.table({ answer, rows, search, filters: byParty });
  expect(columns?.map(({ footer }) => footer)).toEqual([
    'Total (2)',
    '₹0.00',
    tax,
    '₹0.00',
    '₹0.00',
    net,
  ]);
});

test.each([
  [
    { item_name: 'Tea', qty: 3 },
    { label: 'Tea', qty: '3.00' },
  ],
  [
    { name: 'Tea', qty: 3, total_qty: 0 },
    { label: 'Tea', qty: '0.00' },
  ],
  [{ taxable_amount: '1,000' }, { label: '-', taxable_amount: '₹1,000.00' }],
])('of %j a table of products shows %j', (row, cells) =>
  expect(analyses.purchase.cells?.(row, { answer: {}, filters: byProduct })).toMatchObject(cells),
);

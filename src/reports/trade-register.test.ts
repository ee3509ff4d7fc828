/*
 * Checks how an answer becomes a register: its totals, its columns and the cards drawn from its
 * records. Most cases go through registerFrom with a small answer, and compare only the fields
 * they are about. The totals have several possible sources, namely column totals, the service's
 * sums and the records, and the cases fix which one wins.
 */
import { expect, test } from 'vitest';
import type { ReportAnswer } from '@/shared/report/fetchers';
import { type RegisterFilters, registerFrom, registers } from './trade-register';

const filters: RegisterFilters = {
  from_date: '2026-04-01',
  to_date: '2026-04-30',
  report_type: 'ITEMWISE',
  vou_name_s: 'Sale',
  tax_class_ids: [],
  party_id: '',
};

/**
 * The code igst ties this tax to the field igst_amount of a record.
 */
const tax_list = [{ map_code: 'igst', tax_name: 'IGST' }];
/** Two lines of bill 7, and one of bill 8. */
const lines = [
  { id: 7, taxable_amount: 300, net_amount: 354, igst_amount: 54, qty: 2, amount: 100 },
  { id: '7', taxable_amount: 300, net_amount: 354, igst_amount: 54, qty: 3, amount: 200 },
  { id: 8, taxable_amount: '50', net_amount: 59, igst_amount: 9, qty: 0.5, amount: 50 },
];
/**
 * Without the first line there is one row left for each bill, as in an answer that lists bills.
 */
const [, ...bills] = lines;

// In the first case bill 7 repeats its amounts on two lines, with its id once as a number and once
// as text. Counted once it gives 300 + 50 = 350 and 354 + 59 = 413, whereas the quantities 2 + 3 +
// 0.5 = 5.5 belong to the lines. The service's 650 and 767 count bill 7 twice and are passed over.
test.each<[string, ReportAnswer, object]>([
  [
    'count each bill once and each line by itself',
    { records: lines, total_taxable: 650, total_amount: 767 },
    { uniqueBills: 2, totalTaxable: 350, totalNet: 413, totalTaxAndExp: 63, itemQty: 5.5 },
  ],
  [
    'of bills are those of the service',
    { rows: bills, total_taxable: 351, total_amount: '1,414' },
    { uniqueBills: 2, totalTaxable: 351, totalNet: 1414 },
  ],
  [
    'of bills are sums where the service says 0',
    { records: bills, total_taxable: 0 },
    { totalTaxable: 350 },
  ],
  [
    'of columns count most',
    {
      records: lines,
      column_total: { taxable_amount: 1, total_igst: 0 },
      total_taxable: 2,
      total_amount: 3,
    },
    { totalTaxable: 1, totalNet: 3, totalTaxAndExp: 0 },
  ],
  [
    'of columns leave what they lack or call 0',
    { records: lines, columnTotal: { taxable_amount: 0, net_amount: 'none' } },
    { totalTaxable: 350, totalNet: 413, totalTaxAndExp: 63 },
  ],
  [
    'of bills without an id count each of them',
    { records: [{ taxable_amount: 5 }, { taxable_amount: 5 }] },
    { uniqueBills: 2, totalTaxable: 10 },
  ],
  [
    'of kinds of bills that share an id count each of them',
    {
      records: [
        { id: 7, vou_name_s: 'Sale', taxable_amount: 100 },
        { id: 7, vou_name_s: 'CN', taxable_amount: -20 },
      ],
    },
    { uniqueBills: 2, totalTaxable: 80 },
  ],
  ['of nothing are nothing', { total_taxable: 9 }, { uniqueBills: 0, totalTaxable: 0 }],
])('totals %s', (_, answer, totals) =>
  expect(registerFrom({ tax_list, ...answer }, filters).totals).toMatchObject(totals),
);

test('taxes stand between the expenses that are taxed and those that are not', () => {
  // Position 1 puts Freight before the tax. Insurance has no position and comes after it, as do
  // the two without a name, which are both called 'Expense'.
  const expense_list = [
    { code: 'exp_5', label: 'Insurance' },
    { map_code: 'exp_3', exp_name: 'Freight', position: '1' },
    { position: 2 },
    {},
  ];
  const records = [{ id: 1, exp_3_amount: 450, exp_5_amount: 120 }];
  const answer = registerFrom({ records, tax_list, expense_list }, filters);
  // Leaves out the 18 columns in front and the last one, so a column added before the taxable
  // amount shifts this window.
  const columns = answer.columns.slice(18, -1);
  expect(columns.map(({ title }) => title)).toEqual([
    'Taxable Amt',
    'Freight',
    'IGST',
    'Insurance',
    'Expense',
    'Expense',
  ]);
  // Columns may share a title but not a key.
  expect(new Set(answer.columns.map(({ key }) => key)).size).toBe(answer.columns.length);
  expect(columns.map(({ footer }) => footer)).toContain('₹450.00');
  // 450 for Freight and 120 for Insurance; the record has no tax.
  expect(answer.totals.totalTaxAndExp).toBe(570);
});

test('a card tells what a product is taxed with and what else its bill charges', () => {
  // No code, HSN or rate is given, so the card must fill these places with '-' and 0%.
  const record = { party_name: 'Asha', bill_no: 'B-1', item_name: 'Tea', qty: 2, igst_amount: 54 };
  const answer = registerFrom({ records: [record], tax_list }, filters);
  const shown = { answer, filters, rows: answer.records, search: '' };
  expect(registers.sales.card(record, shown)).toMatchObject({
    title: 'Asha',
    subtitle: 'B-1 • -',
    sections: [
      { title: 'Item Details: Tea', items: [{ title: 'Code: - • HSN: - • GST: 0%' }, {}, {}] },
      { title: 'Tax & Expense Breakup', items: [{ title: 'IGST', amount: '₹54.00' }] },
    ],
  });
});

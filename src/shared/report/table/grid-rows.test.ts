import { expect, test } from 'vitest';
import { getFirmSettings } from '@/core/settings';
import { foundColumns, gridRows, searchGridRows, sortGridRows } from './grid-rows';

const texts = { settings: getFirmSettings(), rowsBefore: 0 };

const rowsOf = (values: unknown[]) =>
  gridRows(
    values.map((value) => ({ 'net.amount': value })),
    [{ key: 'net.amount', title: 'Net' }],
    texts,
  );

const sorted = (values: unknown[], isDescending = false) =>
  sortGridRows(rowsOf(values), { column: 0, isDescending }).map(({ cells }) => cells[0]);

test.each([
  ['amounts', ['-₹50.00', '₹900.00', '₹1,25,000.00']],
  ['balances by their side', ['1,500.00 DR.', '0.00', '200.00 CR.']],
  ['dates', ['31-03-2025', '01-04-2025', '15-01-2026']],
  ['months', ['August - 2024', 'April - 2025', 'May 2025']],
  ['numbers of vouchers', ['A-1', 'inv/9', 'INV/10']],
])('%s are sorted by their value', (_, texts) => {
  const [first, second, third] = texts;
  expect(sorted([third, first, second])).toEqual(texts);
  expect(sorted([second, third, first], true)).toEqual([third, second, first]);
});

test('cells without a value come last in both directions', () => {
  expect(sorted(['-', 'B', null, 'A'])).toEqual(['A', 'B', '-', '']);
  expect(sorted(['-', 'B', null, 'A'], true)).toEqual(['B', 'A', '-', '']);
});

test('a search finds what is shown, whatever the order of its words', () => {
  const columns = [
    { key: 'party_id', title: 'Party' },
    { key: 'on', title: 'Date' },
  ];
  const records = [
    { party_id: 7, on: '2025-04-01' },
    { party_id: 8, on: '2025-04-02' },
  ];
  const rows = gridRows(records, columns, { ...texts, namesMap: { '7': 'Shree Traders' } });
  expect(searchGridRows(rows, ' 01-04 shree ').map(({ record }) => record)).toEqual([records[0]]);
  expect(searchGridRows(rows, '2025-04')).toEqual([]);
});

test('a later page goes on counting, and hands back its own records', () => {
  const records = [{ qty: 1 }, { qty: 2 }];
  const [first] = gridRows(records, foundColumns(records), { ...texts, rowsBefore: 50 });
  expect(first).toMatchObject({ number: 51, position: 0, record: records[0] });
});

test('columns are found in the first fifty rows', () => {
  const rows = Array.from({ length: 51 }, (_, index) => ({
    id: index,
    party_name: 'Shree Traders',
    size: index,
    ...(index === 50 && { late: 1 }),
  }));
  expect(foundColumns(rows)).toEqual([
    { key: 'party_name', title: 'Party Name', numeric: false },
    { key: 'size', title: 'Size', numeric: true },
  ]);
});

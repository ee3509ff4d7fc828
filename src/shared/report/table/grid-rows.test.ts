/*
 * Takes raw records down the path that a report takes: lineCells turns a record into texts,
 * gridRows wraps these in numbered lines, and sorting and searching then read nothing but the
 * texts. The expectations are therefore written as cells on screen and not as the values that went
 * in.
 */
import { expect, test } from 'vitest';
import { getFirmSettings } from '@/core/settings';
import { foundColumns, gridRows, lineCells, searchGridRows, sortGridRows } from './grid-rows';

const settings = getFirmSettings();

const sorted = (values: unknown[], isDescending = false) => {
  const records = values.map((value) => ({ 'net.amount': value }));
  const rows = gridRows(records, lineCells(['net.amount'], { settings }));
  return sortGridRows(rows, { column: 0, isDescending })
    .flat()
    .map(({ cells }) => cells[0]);
};

// Each list stands in ascending order of value, where plain text order would differ: 01-04-2025
// would precede 31-03-2025, and INV/10 would precede inv/9.
test.each([
  ['amounts', ['-₹50.00', '₹900.00', '₹1,25,000.00']],
  ['balances by their side', ['1,500.00 DR.', '0.00', '200.00 CR.']],
  ['dates', ['31-03-2025', '01-04-2025', '15-01-2026']],
  ['dates of GST returns', ['30-Apr-2025', '01-Aug-2025', '15-Jan-2026']],
  ['months', ['August - 2024', 'April - 2025', 'May 2025']],
  ['numbers of vouchers', ['A-1', 'inv/9', 'INV/10']],
])('%s are sorted by their value', (_, texts) => {
  const [first, second, third] = texts;
  expect(sorted([third, first, second])).toEqual(texts);
  expect(sorted([second, third, first], true)).toEqual([third, second, first]);
});

test('cells without a value come last in both directions', () => {
  // Both blanks get no sort key and compare as equal, so the stable sort leaves "-" before the
  // null in either direction.
  expect(sorted(['-', 'B', null, 'A'])).toEqual(['A', 'B', '-', '']);
  expect(sorted(['-', 'B', null, 'A'], true)).toEqual(['B', 'A', '-', '']);
});

test('a search finds what is shown, whatever the order of its words', () => {
  const records = [
    { party_id: 7, on: '2025-04-01' },
    { party_id: 8, on: '2025-04-02' },
  ];
  // Party 8 has no name here, so its cell falls back to the id.
  const texts = { settings, namesMap: { '7': 'Shree Traders' } };
  const rows = gridRows(records, lineCells(['party_id', 'on'], texts));
  expect(searchGridRows(rows, ' 01-04 shree ')).toEqual([rows[0]]);
  // The raw date holds this text, but the cell reads 01-04-2025, and only cells are searched.
  expect(searchGridRows(rows, '2025-04')).toEqual([]);
});

test('figures follow the decimals of the firm, unless they come ready to be read', () => {
  const texts = { settings: { ...settings, amount_decimal: 0 } };
  const written = (hasReadyCells: boolean) =>
    lineCells(['net_amount'], { ...texts, hasReadyCells })({ net_amount: '1180.45' });
  expect([written(false), written(true)]).toEqual([[['1180']], [['1180.45']]]);
});

test('the lines of one row stay together and are found by any of them', () => {
  const parties = [
    { name: 'Zenith', bills: ['INV/1', 'INV/4'], due: [70, 20, 50] },
    { name: 'Anand', bills: ['INV/2'], due: ['', 90] },
  ];
  const linesOf = ({ name, bills, due }: (typeof parties)[number]) =>
    [name, ...bills].map((text, line) => ({ text, due: due[line] }));
  const rows = gridRows(parties, lineCells(['text', 'due'], { settings }, linesOf), {
    rowsBefore: 50,
    takeSeveralLines: true,
  });
  const numbers = (found: typeof rows) => found.flat().map(({ number }) => number);
  expect(numbers(sortGridRows(rows, { column: 0, isDescending: false }))).toEqual([
    54, 55, 51, 52, 53,
  ]);
  // Anand's first line has no due, so its 90 from the second line counts, against 70 for Zenith.
  expect(numbers(sortGridRows(rows, { column: 1, isDescending: false }))).toEqual([
    51, 52, 53, 54, 55,
  ]);
  expect(numbers(searchGridRows(rows, 'inv/4'))).toEqual([51, 52, 53]);
  expect(rows[1]?.[1]).toMatchObject({ position: 1, record: parties[1] });
});

test('columns are found in the first fifty rows', () => {
  // Index 50 is the fifty-first row, the first one past the sample, so its extra field gets no
  // column.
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

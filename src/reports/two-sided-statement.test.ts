/*
 * Checks both statements through their public descriptions: which amounts are shown on screen and
 * in the exported file, where a pressed line leads, what stands out, and what a card says. Most
 * cases run in both kinds because they differ in their rules for zero amounts, unmarked groups and
 * card amounts. Rows are made by lineOf, which sends raw cells through the real conversion, so the
 * cases start from what the service would send.
 */
import { expect, test } from 'vitest';
import type { JsonRecord } from '@/core/json';
import { balanceSheet, profitLoss } from './statement-kinds';
import { statements } from './two-sided-statement';

type Kind = keyof typeof statements;

const period = { from_date: '2026-04-01', to_date: '2026-06-30', is_consolidated: '0' };
/**
 * Prefixes of the raw field names, left side first. "expense" and "LedgerAmount" make
 * "expenseLedgerAmount".
 */
const fields = { 'profit-loss': ['expense', 'income'], 'balance-sheet': ['liabilities', 'assets'] };

/** A line of the statement, its cells named as if it had one side alone. */
function lineOf(kind: Kind, left: JsonRecord, right: JsonRecord = {}, is_footer = 0) {
  // Cells that a case does not name are empty texts, not absent ones. A case can still pass
  // undefined, which replaces the blank.
  const blank = { Particular: '', LedgerAmount: '', GroupAmount: '', GroupId: '', LedgerId: '' };
  // The position in the pair, 0 or 1, picks the prefix of the side.
  const named = [left, right].flatMap((cells, at) =>
    Object.entries({ ...blank, ...cells }).map(([name, value]) => [fields[kind][at] + name, value]),
  );
  const [row] = statements[kind].rows(
    { rows: [{ ...Object.fromEntries(named), is_footer }] },
    period,
  );
  if (!row) throw new Error('No row.');
  return row;
}

/**
 * Only the parts that the functions under test read are filled in; the cast stands in for the
 * rest.
 */
const shownOf = (rows: readonly unknown[]) => ({ rows, answer: {}, filters: period }) as never;

// A group amount of zero shows on any line of profit and loss, but in the balance sheet only on a
// group or a total. A ledger amount of zero is hidden on a group. The last value is the text in
// the file, without rupee sign or commas: "-1,25,000.5" becomes "-125000.50".
test.each([
  ['profit-loss', { GroupAmount: 0 }, 0, ['', '₹0.00'], '0.00'],
  ['balance-sheet', { GroupAmount: 0 }, 0, ['', ''], ''],
  ['balance-sheet', { GroupAmount: 0, IsGroup: 1 }, 0, ['', '₹0.00'], '0.00'],
  ['balance-sheet', { GroupAmount: 0 }, 1, ['', '₹0.00'], '0.00'],
  ['balance-sheet', { GroupAmount: 'n/a' }, 0, ['', ''], ''],
  ['balance-sheet', { GroupAmount: null }, 0, ['', ''], ''],
  ['profit-loss', { LedgerAmount: 0 }, 0, ['₹0.00', ''], ''],
  ['profit-loss', { LedgerAmount: 0, IsGroup: 1 }, 0, ['', ''], ''],
  ['profit-loss', { GroupAmount: 125_000 }, 0, ['', '₹1,25,000.00'], '125000.00'],
  ['profit-loss', { GroupAmount: '-1,25,000.5' }, 0, ['', '-₹1,25,000.50'], '-125000.50'],
] as const)(
  'in %s %j (footer %i) reads %j, and %j in the file',
  (kind, cells, footer, texts, plain) => {
    const row = lineOf(kind, cells, {}, footer);
    // The cells keep the order in which they were made: name, ledger amount and group amount of
    // the left side, then the right side, which is ignored here.
    const [, ledger, group] = Object.values(statements[kind].cells?.(row, shownOf([])) ?? {});
    expect([ledger, group]).toEqual(texts);
    // Position 2 in a row of the file is the left side's group amount.
    expect(statements[kind].export?.file(shownOf([row])).rows[0]?.[2]).toBe(plain);
  },
);

const ledger = { Particular: 'Rent', LedgerId: 40 };
const group = { Particular: 'Loans', GroupId: 21, IsGroup: 1 };
/**
 * Has a group id without the group mark. Profit and loss opens such a line, the balance sheet does
 * not.
 */
const unmarked = { Particular: 'Loans', GroupId: 21 };

// Without a column the left side is tried first, then the right. A pressed column puts its own
// side first, but if that side leads nowhere the other still answers, as in the last case.
test.each<[Kind, JsonRecord, JsonRecord, RegExp | undefined, string?]>([
  ['profit-loss', ledger, group, /ledgers\/40\?/],
  ['profit-loss', { Particular: 'Wages', LedgerId: 0 }, group, /group_id=21&.*to_date=2026-06-30/],
  ['profit-loss', unmarked, ledger, /group_id=21/],
  ['balance-sheet', unmarked, ledger, /ledgers\/40\?/],
  ['balance-sheet', unmarked, {}, undefined],
  ['profit-loss', group, ledger, /ledgers\/40\?/, 'income_particular'],
  ['balance-sheet', group, ledger, /ledgers\/40\?/, 'assets_ledger_amt'],
  ['balance-sheet', group, ledger, /group_id=21/, 'liabilities_particular'],
  ['balance-sheet', ledger, unmarked, /ledgers\/40\?/, 'assets_particular'],
])('in %s %j beside %j leads to %s, pressed at %s', (kind, left, right, path, column) => {
  const row = lineOf(kind, left, right);
  const link = statements[kind].leadsTo?.(row, shownOf([]), { column } as never);
  expect(link).toEqual(path && expect.objectContaining({ path: expect.stringMatching(path) }));
});

// The third case is a total: its mark belongs to the whole line, so both sides are heavy.
test.each([
  [lineOf('balance-sheet', ledger, group), [false, true]],
  [lineOf('balance-sheet', group, ledger), [true, false]],
  [lineOf('balance-sheet', {}, {}, 1), [true, true]],
])('groups and totals are heavier on their own side alone', (row, heavy) => {
  const { columns = [] } = statements['balance-sheet'].table(shownOf([row]));
  // Only the two name columns are clickable, so this leaves one column for each side.
  const names = columns.filter(({ clickable }) => clickable);
  expect(names.map(({ isStrong }) => isStrong?.(row))).toEqual(heavy);
});

// On an ordinary line profit and loss prefers the ledger amount, 5 over 9, and the balance sheet
// the group amount, 9 over 5. The balance sheet falls back to the ledger amount when the group
// amount is 0. A total without amounts has none on its card.
test.each([
  ['profit-loss', { IsGroup: 1, GroupAmount: 0, LedgerAmount: 5 }, 0, ['-', 'group', '₹0.00']],
  ['profit-loss', { GroupAmount: 9, LedgerAmount: 5 }, 0, ['-', 'entry', '₹5.00']],
  ['profit-loss', { GroupAmount: 9 }, 0, ['-', 'entry', '₹9.00']],
  ['balance-sheet', { GroupAmount: 9, LedgerAmount: 5 }, 0, ['-', 'entry', '₹9.00']],
  ['balance-sheet', { GroupAmount: 0, LedgerAmount: 5 }, 0, ['-', 'entry', '₹5.00']],
  ['balance-sheet', {}, 1, ['Total', 'total', undefined]],
] as const)('in %s the card of %j (footer %i) says %j', (kind, cells, footer, said) => {
  const card = statements[kind].card(lineOf(kind, cells, {}, footer), shownOf([]));
  expect([card.title, card.level, card.amount]).toEqual(said);
});

// Passing undefined matters here: it reaches the row as an absent amount, unlike the blank that
// lineOf fills in.
test('an absent amount makes a card in one statement, null in both, an empty text in none', () => {
  const hasCard = (amount: unknown) => [
    profitLoss.hasCard(lineOf('profit-loss', { GroupAmount: amount })[0]),
    balanceSheet.hasCard(lineOf('balance-sheet', { GroupAmount: amount })[0]),
  ];
  expect([undefined, null, '', 0].map(hasCard)).toEqual([
    [true, false],
    [true, true],
    [false, false],
    [true, true],
  ]);
});

// A given status decides, whatever the sign: "Profit" with -1 stays a profit of 1. Without one the
// sign decides, and zero counts as profit. The amount is shown without its sign.
test.each([
  [{ status: 'loss', net_pnl_amount: 2500 }, 'Net Loss ₹2,500.00'],
  [{ status: 'Profit', net_pnl_amount: -1 }, 'Net Profit ₹1.00'],
  [{ net_pnl_amount: 0 }, 'Net Profit ₹0.00'],
  [{ status: '', net_pnl_amount: '-12' }, 'Net Loss ₹12.00'],
])('%j is a %s', (answer, text) => {
  const result = profitLoss.result?.(answer);
  expect(`${result?.label} ${result?.amount}`).toBe(text);
});

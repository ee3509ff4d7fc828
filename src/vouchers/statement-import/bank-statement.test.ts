/*
 * Follows a bank statement through reading, editing, matching, booking and a second reading, by
 * calling plain functions on statement values. The helpers build rows as the service sends them,
 * turn them into a statement, and play the user's edits and the answers of the assistant. No step
 * alters the statement it is given, so a test can go on from an earlier state or compare with it.
 */
import { expect, test } from 'vitest';
import type { JsonRecord } from '@/core/json';
import {
  applyNarrationSuggestions,
  type BankStatementPreview,
  type BankStatementRow,
  bankStatementImportRequest,
  chooseLedger,
  hasOpenChoices,
  importedCount,
  isUnresolvedRow,
  readStatement,
  type Statement,
  selectedRows,
  withChoices,
  withImported,
} from './bank-statement';

const suspense = 51;
/**
 * A line that is ready but still on suspense. The amount is text on purpose, since reading must
 * turn it into a number. `more` comes last and so can replace any field, even `row`.
 */
const sent = (row: number, more: JsonRecord = {}) => ({
  row,
  date: '2026-12-02',
  narration: `UPI/${row}`,
  type: 'BCRct',
  amount: '1250.50',
  acc_id: suspense,
  source: 'suspense',
  mode: 'UPI',
  status: 'ready',
  ...more,
});
const booked = { status: 'duplicate', message: 'Booked as RV/7.' };

/**
 * One mode is cash, which reading must drop, and another ends in a blank that it must keep.
 */
const preview = (...rows: JsonRecord[]): BankStatementPreview => ({
  suspense_id: suspense,
  modes: ['Cash', 'UPI', 'NEFT/RTGS/IMPS '],
  ledgers: [{ id: suspense, name: 'Suspense A/c' }],
  rows,
});
const read = (...rows: JsonRecord[]) => readStatement(preview(...rows), 'Current Account');

const byRow = ({ rows }: Statement) => new Map(rows.map((line) => [line.row, line]));
const change = (
  statement: Statement,
  row: number,
  by: (line: BankStatementRow) => BankStatementRow,
): Statement => ({
  ...statement,
  rows: statement.rows.map((line) => (line.row === row ? by(line) : line)),
});
/**
 * Asks with the lines as they stand now, as if nothing had been edited between question and
 * answer.
 */
const suggest = (statement: Statement, asked: readonly number[], ...suggestions: object[]) => {
  const lines = statement.rows.filter(({ row }) => asked.includes(row));
  return applyNarrationSuggestions(statement, { reading: statement.read, lines }, suggestions);
};

test('a preview is read as the service means it', () => {
  // Row 5 has a keyword but only the suspense ledger, so it is not to be remembered; row 6 has
  // both a keyword and a named ledger. Row 7 lacks type, amount and ledger, to show what reading
  // puts in their place.
  const statement = read(
    sent(5, { keyword: 'UPI' }),
    sent(6, { acc_id: 12, source: 'rule', keyword: 'AMBIKA', mode: 'NEFT/RTGS/IMPS ' }),
    { row: 7, mode: 'CASH', ...booked },
  );
  expect(statement.modes).toEqual(['UPI', 'NEFT/RTGS/IMPS ']);
  // No summary was sent, so the lines are counted from the rows and the other counts are 0.
  expect(statement.summary).toMatchObject({ lines: 3, skipped: 0 });
  expect(statement.rows).toMatchObject([
    { amount: 1250.5, checked: true, remember: false },
    { mode: 'NEFT/RTGS/IMPS ', checked: true, remember: true },
    { type: 'BCRct', amount: 0, acc_id: 0, mode: '', status: 'duplicate', checked: false },
  ]);
  expect(statement.rows.map((line) => isUnresolvedRow(line, suspense))).toEqual([
    true,
    false,
    true,
  ]);
});

test('a suggestion fills a line, and books no duplicate', () => {
  const statement = read(sent(5), sent(7, booked), sent(8, { mode: 'CHEQUE' }));
  const suggestion = { suggestedAccId: '2', suggestedAccName: 'Asha Traders', keyword: 'ASHA' };
  const matched = suggest(
    statement,
    [5, 7, 8],
    { ...suggestion, rowIndex: 5, suggestedMode: 'CHEQUE', confidence: 95, rationale: 'Named.' },
    { ...suggestion, rowIndex: 7, confidence: 95 },
    { ...suggestion, rowIndex: 8, suggestedMode: 'Cash', keyword: '', confidence: null },
  );
  const taken = { acc_id: 2, source: 'ai', remember: true };
  // Row 8 refuses the suggested cash and keeps its own mode, and its null confidence becomes
  // undefined. Row 7 takes the ledger but remains a duplicate without a tick.
  expect(matched.rows).toMatchObject([
    { ...taken, mode: 'CHEQUE', keyword: 'ASHA', status: 'ready', checked: true, confidence: 95 },
    { ...taken, keyword: 'ASHA', status: 'duplicate', checked: false },
    { ...taken, mode: 'CHEQUE', keyword: '', confidence: undefined },
  ]);
  // Three suggestions name the same ledger, which is added once.
  expect(matched.ledgers.map(({ name }) => name)).toEqual(['Suspense A/c', 'Asha Traders']);
});

test('a match ticks the lines that it makes ready, and none that the user has left out', () => {
  const statement = read(sent(5), sent(6), sent(7), sent(8, { status: 'error' }));
  const chosen = change(statement, 6, (line) => ({ ...line, checked: false }));
  const suggestions = [5, 6, 7].map((rowIndex) => ({ rowIndex, suggestedAccId: 2 }));
  // All three lines were ready, but row 6 had been unticked and stays so, which leaves two.
  expect(selectedRows(suggest(chosen, [5, 6, 7], ...suggestions).rows)).toHaveLength(2);
  // Row 8 had an error, so the match itself makes it ready and ticks it. Rows 5 and 7 still have
  // their ticks from reading.
  const matched = suggest(chosen, [8], { rowIndex: 8, suggestedAccId: 2 });
  expect(selectedRows(matched.rows).map(({ row }) => row)).toEqual([5, 7, 8]);
});

test('a ledger chosen by hand stays, and makes a duplicate ready without ticking it', () => {
  const statement = read(sent(5), sent(7, booked));
  const chosen = change(statement, 7, (line) => chooseLedger(line, 12, suspense));
  expect(byRow(chosen).get(7)).toMatchObject({
    acc_id: 12,
    source: '',
    remember: true,
    status: 'ready',
    checked: false,
  });
  // The question holds row 7 as it was before the choice, so the late answer is dropped. `toBe`
  // checks that the very same statement comes back, not merely an equal one.
  const late = applyNarrationSuggestions(
    chosen,
    { reading: statement.read, lines: statement.rows },
    [{ rowIndex: 7, suggestedAccId: 2 }],
  );
  expect(late).toBe(chosen);
  const [line] = statement.rows;
  expect(line && chooseLedger(line, suspense, suspense).remember).toBe(false);
});

test('what was booked is shown as it was sent, and cannot be sent again', () => {
  const statement = read(sent(5), sent(6), sent(7));
  // Only rows 5 and 6 are sent, so that row 7 is left to show what may still be imported.
  const rows = selectedRows(statement.rows).slice(0, 2);
  const request = bankStatementImportRequest('39', rows);
  expect(request).toMatchObject({ bank_acc_id: 39, rows: [{ row: 5, remember: 0 }, { row: 6 }] });
  // The ledger changes after sending. `withImported` puts back the copy that was sent, so the line
  // shows suspense again and not ledger 2.
  const late = change(statement, 5, (line) => ({ ...line, acc_id: 2, source: 'ai' }));
  const after = withImported(late, rows);
  expect(byRow(after).get(5)).toMatchObject({ acc_id: suspense, imported: true, checked: false });
  expect(selectedRows(after.rows).map(({ row }) => row)).toEqual([7]);
  // Unticking a line is no choice that could be lost, because `checked` is not among the fields
  // compared; choosing a ledger is one.
  const leftOut = change(after, 7, (line) => ({ ...line, checked: false }));
  const chosen = change(leftOut, 7, (line) => chooseLedger(line, 12, suspense));
  expect([leftOut, chosen].map(hasOpenChoices)).toEqual([false, true]);
});

// An explicit zero, even as text, is taken at its word; only a missing count falls back to the 5
// lines sent.
test.each([
  [{ data: { imported: 3 } }, 3],
  [{ data: { imported: '0' } }, 0],
  [{ status: true }, 5],
  [{ data: null }, 5],
])('of 5 lines, %j means %d vouchers', (answer, count) => {
  expect(importedCount(answer, 5)).toBe(count);
});

test('choices stay with their lines when the statement is read again under other row numbers', () => {
  // Rows 5 and 6 say the same, so only their order tells them apart. The suggestion for row 6, the
  // second of them, must reach row 16, again the second, and not row 15.
  const alike = { narration: 'CHEQUE', amount: 100 };
  const statement = read(sent(5, alike), sent(6, alike), sent(7), sent(8));
  const named = suggest(statement, [6], {
    rowIndex: 6,
    suggestedAccId: 2,
    suggestedAccName: 'Asha Traders',
  });
  const paidByCheque = change(named, 7, (line) => ({ ...line, mode: 'CHEQUE' }));
  const worked = change(paidByCheque, 8, (line) => ({ ...line, checked: false }));

  // Rows 17 and 18 repeat the content of 7 and 8 under new numbers, since lines are found again by
  // what they say. Row 19 is new and stays as read.
  const fresh = read(
    sent(15, { ...alike, ...booked }),
    sent(16, alike),
    sent(17, { ...sent(7), row: 17, acc_id: 12, source: 'rule' }),
    sent(18, { ...sent(8), row: 18 }),
    sent(19),
  );
  const merged = withChoices(fresh, worked);
  // Row 17 keeps the mode chosen by hand but takes ledger 12 from the new reading, as its ledger
  // had not been touched before. Row 18 remains unticked.
  expect(merged.rows).toMatchObject([
    { row: 15, acc_id: suspense, status: 'duplicate', checked: false },
    { row: 16, acc_id: 2, source: 'ai', checked: true },
    { row: 17, acc_id: 12, source: 'rule', mode: 'CHEQUE', checked: true },
    { row: 18, checked: false },
    { row: 19, checked: true },
  ]);
  // Row 16 still points to this ledger, which the new reading does not list.
  expect(merged.ledgers.map(({ name }) => name)).toContain('Asha Traders');
});

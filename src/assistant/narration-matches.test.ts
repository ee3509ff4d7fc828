/*
 * Checks which rows `narrationMatches` lets take a suggestion. Rows 5 and 7 were asked about; each
 * case varies the suggestions, the lines as they stand now, or the reading.
 */
import { expect, test } from 'vitest';
import { narrationMatches } from './narration-matches';

const line = (row: number) => ({ row, acc_id: 51, source: 'suspense', imported: false });
const reading = { file: 'march.xls' };
const asked = { reading, lines: [line(5), line(7)] };
const suggest = (rowIndex: unknown, suggestedAccId: unknown = 2) => ({ rowIndex, suggestedAccId });

const rows = (
  suggestions: unknown,
  lines = [line(4), line(5), line(6), line(7), line(8), line(9)],
  of: object = reading,
) => [...narrationMatches({ reading: of, lines }, asked, suggestions, ({ row }) => row).keys()];

test('a suggestion belongs to the one line whose row it names', () => {
  expect(rows([suggest(5)])).toEqual([5]);
  // A row number sent as text still matches, two suggestions for row 7 give one entry, and rows 0
  // and null belong to no line that was asked about.
  expect(rows([suggest('7'), suggest(7, 3), suggest(0), suggest(null)])).toEqual([7]);
  expect(rows([suggest(5, 0), suggest(7, null)])).toEqual([]);
  expect(rows({ suggestions: [] })).toEqual([]);
});

test('a line takes none that was not asked about, has been booked or given a ledger since', () => {
  const all = [suggest(5), suggest(7), suggest(8)];
  // Row 8 stands in the statement and has a suggestion, but was not among the lines asked about.
  expect(rows(all)).toEqual([5, 7]);
  expect(rows(all, [{ ...line(5), imported: true }, line(7)])).toEqual([7]);
  expect(rows(all, [{ ...line(5), acc_id: 12, source: '' }, line(7)])).toEqual([7]);
  // The ledger that it had before, this time by choice.
  expect(rows(all, [{ ...line(5), source: '' }, line(7)])).toEqual([7]);
});

test('an answer about an earlier reading is worth nothing, even of the same file', () => {
  // The copy has equal content but is another object, and readings are compared by identity.
  expect(rows([suggest(5)], [line(5)], { ...reading })).toEqual([]);
});

/*
 * Checks that one function made by `rowSearch` serves several searches: letter case does not
 * matter, and the total comes back whatever the text.
 */
import { expect, test, vi } from 'vitest';
import { rowSearch } from './report-search';

const rows = [{ name: 'Rent' }, { name: 'Freight' }, { name: 'Total' }];
const loaded = { answer: rows, filters: {} };

test('a search keeps the totals, and reads the texts of each row once for an answer', () => {
  const fields = vi.fn(({ name }: { name: string }) => [name, null]);
  const keeps = ({ name }: { name: string }) => name === 'Total';
  const search = { placeholder: '', fields, keeps };
  const found = rowSearch({ rows: (answer: typeof rows) => answer, search }, loaded);
  expect(found('')).toBe(rows);
  expect(fields).not.toHaveBeenCalled();
  expect(found('REN')).toEqual([rows[0], rows[2]]);
  expect(found('freight')).toEqual([rows[1], rows[2]]);
  // Three calls for three rows: the search for "freight" reuses the texts that "REN" had made.
  expect(fields).toHaveBeenCalledTimes(3);
});

/*
 * Checks how the columns of a sheet are read from a preview, validated, sent back and offered
 * under their letters.
 */
import { expect, test } from 'vitest';
import { firstFailure } from '@/shared/form/checks';
import {
  bankStatementPreviewRequest,
  columnChecks,
  columnFields,
  columnLetter,
  mappingOf,
  readColumns,
} from './statement-columns';

test('the first column is as good as any other, and the sheet begins with row 1', () => {
  // Column 0 is a real choice and must come out as '0', while an empty one stays empty. Header row
  // 0 is read as row 1.
  const guess = readColumns({ headerRow: 0, map: { date: 0, narration: '', debit: '3' } });
  expect(guess).toMatchObject({ header_row: '1', date: '0', narration: '', debit: '3', type: '' });
  expect(firstFailure(columnChecks, guess)?.message).toBe('Narration column is required.');

  const columns = { ...guess, narration: '1', header_row: '' };
  expect(firstFailure(columnChecks, columns)).toBeUndefined();
  const file = new File([], 'march.xls');
  // The emptied header row is sent as 1, and columns without a choice are left out of the map.
  const sent = [...bankStatementPreviewRequest('39', file, mappingOf(columns))];
  expect(
    sent.map(([name, value]) => (value instanceof File ? value.name : `${name} ${value}`)),
  ).toEqual([
    'bank_acc_id 39',
    'march.xls',
    'header_row 1',
    'map {"date":0,"narration":1,"debit":3}',
  ]);
});

test('columns are offered in the order of the sheet, under its letters', () => {
  // JavaScript lists integer keys in ascending order, however they were written. Letters follow
  // the column number, so a gap remains: 2 is C.
  const [, date] = columnFields({ '26': 'Balance', '2': 'Amount', '0': 'Date' });
  expect(date && 'options' in date && date.options).toEqual([
    { value: '', label: '-- not in file --' },
    { value: '0', label: 'A : Date' },
    { value: '2', label: 'C : Amount' },
    { value: '26', label: 'AA : Balance' },
  ]);
});

// These are the edges where the letters roll over: 26 single and 676 double ones make 702, the
// first column with three.
test.each([
  [25, 'Z'],
  [26, 'AA'],
  [52, 'BA'],
  [701, 'ZZ'],
  [702, 'AAA'],
])('column %i is %s', (column, letters) => {
  expect(columnLetter(column)).toBe(letters);
});

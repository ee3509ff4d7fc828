/*
 * Checks how the set filters are counted, put into words and taken away again, with one list of
 * fields for all cases. The fields cover text, picker, choice and a period of two dates.
 */
import { expect, test } from 'vitest';
import { pickerField } from '../../picker/picker-field';
import type { ListFilterValues } from '../list-description';
import { countSet, type FilterField, filtersInUse, without } from './list-filters';

/**
 * Their order is the order of the chips: `type` is given before `search` in one case, yet the
 * search text comes first.
 */
const fields: FilterField[] = [
  { kind: 'text', key: 'search', label: 'Search' },
  pickerField<ListFilterValues>({
    key: 'party_id',
    label: 'Party',
    all: 'All Parties',
    // The options hang on another filter. With the type TCS only 8 is offered, so party 7 is not
    // found and `chosenName` speaks for it. Without it, the number 7 matches the text '7'.
    options: ({ type }) => [{ value: type === 'TCS' ? 8 : 7, label: 'Asha Traders' }],
    chosenName: ({ party_id }) => `Party of another type ${party_id}`,
  }),
  {
    kind: 'choice',
    key: 'type',
    label: 'Type',
    options: [
      { value: '', label: 'All Types' },
      { value: 'TCS', label: 'TCS Payment' },
    ],
  },
  { kind: 'date', key: 'start_date', label: 'From Date' },
  { kind: 'date', key: 'end_date', label: 'To Date' },
];

// Blank values do not count, and two dates count as 2 but make one text.
test.each([
  [{}, 0, []],
  [{ search: '  ', party_id: '', type: '' }, 0, []],
  [{ type: 'TCS', search: ' CHL 7 ' }, 2, ['Search: CHL 7', 'TCS Payment']],
  [{ party_id: '7' }, 1, ['Asha Traders']],
  [{ party_id: '7', type: 'TCS' }, 2, ['Party of another type 7', 'TCS Payment']],
  [{ start_date: '2026-03-01' }, 1, ['01-03-2026 - End']],
  [{ start_date: '2026-03-01', end_date: '2026-03-31' }, 2, ['01-03-2026 - 31-03-2026']],
  [{ end_date: '2026-03-31' }, 1, ['Start - 31-03-2026']],
])('%o are %i filters: %o', (values, count, texts) => {
  expect(countSet(values)).toBe(count);
  expect(filtersInUse(fields, values).map(({ text }) => text)).toEqual(texts);
});

test('a chip takes its own values along, both dates of a period', () => {
  const values = { party_id: '7', start_date: '2026-03-01', end_date: '2026-03-31' };
  const [party, period] = filtersInUse(fields, values).map(({ keys }) => without(values, keys));
  expect(party).toEqual({ start_date: '2026-03-01', end_date: '2026-03-31' });
  expect(period).toEqual({ party_id: '7' });
});

// @vitest-environment happy-dom
import { beforeEach, expect, test } from 'vitest';
import { financialYearChoices, yearChoiceText } from './financial-years';
import { emptySession, firmEntryOf, type Session } from './session';

// The year is looked for in a fixed order: the marked one of the list, the first of the list, the
// record's own financial_year, the start date, and last unknownYear. So the unmarked 2023-2024
// goes before 2025-2026. A year begins on 1 April, which puts 2026-03-31 into 2025-2026. The null
// among the years is filtered out first.
test.each([
  ['a start date alone', { id: 9, fy_start_date: '2026-04-01' }, 'Firm #9', '2026-2027'],
  ['a start date in March', { id: 9, fy_start_date: '2026-03-31' }, 'Firm #9', '2025-2026'],
  ['nothing but the id', { id: '9' }, 'Firm #9', '2024-2025'],
  [
    'a marked year behind another',
    {
      id: 9,
      firm_name: 'Surat Mills',
      financial_years: [
        null,
        { financial_year: '2024-2025' },
        { financial_year: '2025-2026', is_active: true },
      ],
    },
    'Surat Mills',
    '2025-2026',
  ],
  [
    'no marked year',
    { id: 9, financial_years: [{ financial_year: '2023-2024' }], financial_year: '2025-2026' },
    'Firm #9',
    '2023-2024',
  ],
])('a firm with %s', (_, record, firm_name, financial_year) => {
  // The id is the number 9 even where the record has the text '9'.
  expect(firmEntryOf(record)).toMatchObject({ id: 9, firm_name, financial_year });
});

beforeEach(() => localStorage.clear());

const [older, newer] = [
  { financial_year: '2024-2025', is_active: 0 },
  { financial_year: '2025-2026', is_active: 1 },
];

// A selected year counts if the firm lists it. 2019-2020 is not listed, so the session's year is
// taken, and without one the year marked as active.
test.each([
  ['nothing known', {}, null, ['2024-2025 (Current)'], '2024-2025'],
  ['a session alone', { financialYear: '2025-2026' }, null, ['2025-2026 (Current)'], '2025-2026'],
  [
    'a chosen year',
    { financialYear: '2025-2026' },
    '2024-2025',
    ['2024-2025', '2025-2026 (Current)'],
    '2024-2025',
  ],
  [
    'a chosen year of another firm',
    { financialYear: '2024-2025' },
    '2019-2020',
    ['2024-2025', '2025-2026 (Current)'],
    '2024-2025',
  ],
  ['no year at all', {}, '2019-2020', ['2024-2025', '2025-2026 (Current)'], '2025-2026'],
])('years on offer: %s', (_, session: Partial<Session>, selected, texts, current) => {
  // The firm's list of years is stored in these rows alone; the first two must do with the session
  // or with unknownYear.
  if (selected) {
    localStorage.setItem('nv_selected_fy', selected);
    localStorage.setItem(
      'firm_settings',
      JSON.stringify({ data: { financial_years: [older, newer] } }),
    );
  }
  const choices = financialYearChoices({ ...emptySession, ...session });
  expect(choices.years.map(yearChoiceText)).toEqual(texts);
  expect(choices.current).toBe(current);
});

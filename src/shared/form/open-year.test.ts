// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest';
import { emptySession, type FirmEntry } from '@/core/session';
import { confirm } from '../feedback';
import { belongsInOpenYear } from './open-year';

// Refuses each question, so an answer of true can only come from a date that needed none.
vi.mock('../feedback', () => ({ confirm: vi.fn(async () => false) }));

beforeEach(() => void vi.mocked(confirm).mockClear());

const session = { ...emptySession, firmId: 1, financialYear: '2026-2027' };

// The last day still belongs to the year; one day later the question comes.
test.each([
  ['2027-03-31', true],
  ['2027-04-01', false],
])('whether %s needs no question in the books of 2026-2027', async (date, belongs) => {
  expect(await belongsInOpenYear(date, session)).toBe(belongs);
  expect(vi.mocked(confirm).mock.calls.length > 0).toBe(!belongs);
});

const wholeYear = { financial_year: '2026-2027', start_date: '2026-04-01', end_date: '2027-03-31' };

// The books begin on 01-01-2027, within a year that starts on 01-04-2026. 20-12-2026 lies between
// the two and is told as before the books; 31-03-2026 lies before both, so it belongs to another
// year.
test.each([
  ['2026-12-20', [], '20-12-2026 lies before 01-01-2027, when the books begin. Save all the same?'],
  ['2026-12-20', [wholeYear], expect.stringContaining('lies before 01-01-2027')],
  ['2026-03-31', [], expect.stringContaining('31-03-2026 does not lie in 2026-2027')],
])('%s in the year in which the firm began', async (date, financial_years, message) => {
  const firm = { id: 1, fy_start_date: '2027-01-01', financial_years } as unknown as FirmEntry;
  await belongsInOpenYear(date, { ...session, firms: [firm] });
  expect(confirm).toHaveBeenLastCalledWith(expect.objectContaining({ message }));
});

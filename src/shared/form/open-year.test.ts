// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';
import { emptySession, type FirmEntry } from '@/core/session';
import { confirm } from '../feedback';
import { belongsInOpenYear } from './open-year';

vi.mock('../feedback', () => ({ confirm: vi.fn(async () => false) }));

const session = { ...emptySession, firmId: 1, financialYear: '2026-2027' };

test.each([
  ['2027-03-31', true],
  ['2027-04-01', false],
])('whether %s needs no question in the books of 2026-2027', async (date, belongs) => {
  expect(await belongsInOpenYear(date, session)).toBe(belongs);
  expect(vi.mocked(confirm).mock.calls.length > 0).toBe(!belongs);
  vi.mocked(confirm).mockClear();
});

test.each([
  ['2026-05-01', '01-05-2026 lies before 15-07-2026, when the books begin. Save all the same?'],
  ['2026-03-31', expect.stringContaining('31-03-2026 does not lie in 2026-2027')],
])('%s in the year in which the firm began', async (date, message) => {
  const firm = { id: 1, fy_start_date: '2026-07-15' } as FirmEntry;
  await belongsInOpenYear(date, { ...session, firms: [firm] });
  expect(confirm).toHaveBeenLastCalledWith(expect.objectContaining({ message }));
});

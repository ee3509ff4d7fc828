// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';
import { emptySession } from '@/core/session';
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

// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';
import { emptySession } from '@/core/session';
import { confirm } from '../feedback';
import type { DocumentForm } from './document-form';
import { emptyHeader } from './document-values';
import { belongsInOpenYear } from './open-year';

// The mocked dialog answers no, so a question that was asked shows up as a false result.
vi.mock('../feedback', () => ({ confirm: vi.fn(async () => false) }));

const session = { ...emptySession, firmId: 1, financialYear: '2026-2027' };

// In the last row trans_date lies before the year, but the bill's doc_date of 2 April decides.
test.each([
  ['its last day', 'trans_number', { trans_date: '2027-03-31' }, true],
  ['the day after', 'trans_number', { trans_date: '2027-04-01' }, false],
  [
    "a supplier's bill of March",
    'doc_no',
    { trans_date: '2026-03-30', doc_date: '2026-04-02' },
    true,
  ],
] as const)('the open year and %s', async (_, field, dates, belongs) => {
  const form = { number: { letters: 'X', field } } as DocumentForm;
  expect(await belongsInOpenYear({ ...emptyHeader, ...dates }, form, session)).toBe(belongs);
  expect(vi.mocked(confirm).mock.calls.length > 0).toBe(!belongs);
  // The rows share one mock: a call left from the second would fail the third.
  vi.mocked(confirm).mockClear();
});

/*
 * Pins down which firms a search finds, which year a firm shows, and when a newly added firm can
 * be told from the ones known before.
 */
import { expect, test } from 'vitest';
import { emptySession, firmEntryOf } from '@/core/session';
import { addedFirm, findFirms, yearOfFirm } from './firm-choice';

/**
 * The two differ in what they leave out: only the first has a code and a GSTIN, so 'sm' and
 * '24aaac' can find it alone.
 */
const [surat, mumbai] = [
  firmEntryOf({
    id: 1,
    firm_name: 'Surat Mills',
    firm_code: 'SM',
    gstin: '24AAACR4849R1ZR',
    financial_year: '2024-2025',
  }),
  firmEntryOf({ id: 2, firm_name: 'Mumbai Works', financial_year: '2025-2026' }),
];

test.each([
  ['', [surat, mumbai]],
  [' MILLS ', [surat]],
  ['sm', [surat]],
  ['24aaac', [surat]],
  ['2025-2026', [mumbai]],
  ['nobody', []],
])('searching "%s"', (text, found) => {
  expect(findFirms([surat, mumbai], text)).toEqual(found);
});

test('the open firm shows the year that is open', () => {
  const session = { ...emptySession, firmId: 1, financialYear: '2022-2023' };
  expect([surat, mumbai].map((firm) => yearOfFirm(firm, session))).toEqual([
    '2022-2023',
    '2025-2026',
  ]);
});

// An id wins even over a list that lacks it; without one, exactly one new firm must remain, so two
// give none.
test.each([
  ['by its id', [surat], [surat, mumbai], 2, mumbai.firm_name],
  ['by its id, though the list does not have it yet', [surat], [surat], 9, 'Firm #9'],
  ['without an id, the only new one', [surat], [surat, mumbai], undefined, mumbai.firm_name],
  ['without an id and without a new one', [surat], [surat], undefined, undefined],
  ['without an id, two new ones', [], [surat, mumbai], undefined, undefined],
])('a firm just added is found %s', (_, before, after, id, name) => {
  expect(addedFirm(before, after, id)?.firm_name).toBe(name);
});

/*
 * Checks how raw answers become records and what the helpers then tell of a line: its sides, its
 * tax totals and its style. Rows go through `reconLinesOf` first, so the readers and the helpers
 * are tested together.
 */
import { expect, test } from 'vitest';
import { createdRunId, monthlyItcOf, reconLinesOf, reconRunsOf } from './answers';
import {
  actionStyle,
  booksTax,
  hasBooksSide,
  hasPortalSide,
  isBooksOnly,
  isPortalOnly,
  portalTax,
  type ReconLine,
  statusStyle,
} from './records';

/**
 * The cast is there because `lines` may be empty as far as the type knows; each test passes one
 * row.
 */
const lineOf = (row: object) => reconLinesOf({ lines: [row] }).lines[0] as ReconLine;

test('a pair of documents', () => {
  const line = lineOf({
    id: '12',
    party_name: 'Aravalli Cables',
    ctin: '08AAACA6612Z1ZX',
    status: 'MISMATCH',
    action: null,
    erp_id: '60',
    erp_inum: 'A/7',
    erp_igst: '0.10',
    erp_cgst: 0.2,
    erp_sgst: 'none',
    portal_inum: 'A-7',
    portal_date: '2026-04-05',
    portal_igst: 90,
  });
  expect([hasBooksSide(line), hasPortalSide(line)]).toEqual([true, true]);
  // 0.10 and 0.2 must give 0.3, where plain addition of floating-point numbers gives
  // 0.30000000000000004. The "none" under SGST counts as 0.
  expect([booksTax(line), portalTax(line)]).toEqual([0.3, 90]);
  expect(line).toMatchObject({
    id: 12,
    action: '',
    gstin: '08AAACA6612Z1ZX',
    invoice_no: 'A/7',
    invoice_date: '2026-04-05',
    books_amount: 0.3,
    portal_amount: 90,
  });
});

// The status NOT_IN_2B is enough for a books side even when `erp_id` is 0. The older names are
// found in any mixture of capitals, but there the books side rests on `erp_id` 3.
test.each([
  [{ erp_id: 0, status: 'NOT_IN_2B', portal_inum: '' }, 'books'],
  [{ erp_id: null, status: 'NOT_IN_BOOKS', portal_inum: 'A-7' }, 'portal'],
  [{ erp_id: 3, status: 'Missing_In_Portal', portal_inum: null }, 'books'],
  [{ status: 'missing_in_books', portal_inum: 'A-7' }, 'portal'],
])('%j stands on one side alone', (row, side) => {
  const line = lineOf(row);
  expect([hasBooksSide(line), isBooksOnly(line)]).toEqual([side === 'books', side === 'books']);
  expect([hasPortalSide(line), isPortalOnly(line)]).toEqual([side === 'portal', side === 'portal']);
});

// `portal_tax` 18 wins over the 90 that the side would give, and `inum` over `erp_inum`.
test('older names of a line stand before what follows from its sides', () => {
  const line = { id: 'x9', supplier_name: 'Aravalli', inum: 'B/1', idt: '2026-04-01' };
  expect(lineOf({ ...line, portal_tax: 18, erp_inum: 'A/7', portal_igst: 90 })).toMatchObject({
    id: 'x9',
    party_name: 'Aravalli',
    invoice_no: 'B/1',
    invoice_date: '2026-04-01',
    portal_amount: 18,
  });
});

test('a status of another service looks like one that is not in the books; open lines have no mark', () => {
  expect(statusStyle('HELD')).toBe(statusStyle('NOT_IN_BOOKS'));
  expect(actionStyle('')).toBeUndefined();
  expect(actionStyle('LINKED')?.tone).toBe('primary');
});

// A text where a list belongs is treated like a missing list, so screens can map over the result
// without a check.
test('what an answer lacks is empty', () => {
  expect(reconLinesOf({ lines: 'none', summary: [] })).toEqual({
    lines: [],
    summary: {},
    supplierSummary: [],
  });
  expect(reconRunsOf({ rows: [{ id: 4, return_period: '042026' }] })).toEqual([
    { id: '4', return_period: '042026', created_at: '', source: 'JSON', file_name: '-' },
  ]);
  expect(reconRunsOf({})).toEqual([]);
  expect(createdRunId({ run_id: 5, id: 6 })).toBe('5');
  expect(monthlyItcOf({ claimed: { igst: '12.50' } }).claimed).toEqual({
    igst: 12.5,
    cgst: 0,
    sgst: 0,
    cess: 0,
    remark: '',
  });
});

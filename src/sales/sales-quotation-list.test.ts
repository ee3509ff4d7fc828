/*
 * Calls the functions of the list's description directly, without drawing a screen. Rows are
 * compared with `toMatchObject`, so only the named keys count.
 */
import { expect, test } from 'vitest';
import { recordNumber, textsOf } from '@/shared/list/list-texts';
import type { Quotation } from '@/shared/list/quotations';
import { salesQuotationList } from './sales-quotation-list';

// The status decides before the approval: 3 with `approve_by` 2 is still Closed. Numbers and
// strings count alike, so '0' means not approved although it is a truthy string, and an unknown
// status such as 9 falls back to Pending.
test.each<[Partial<Quotation>, string, string]>([
  [{ trans_status: 0, approve_by: '5' }, 'Approved', 'success'],
  [{ trans_status: '0', approve_by: '0' }, 'Pending', 'warning'],
  [{}, 'Pending', 'warning'],
  [{ trans_status: 1 }, 'Completed', 'primary'],
  [{ trans_status: 3, approve_by: 2 }, 'Closed', 'medium'],
  [{ trans_status: 9 }, 'Pending', 'warning'],
])('%o is badged %s', (quotation, badge, badgeColor) =>
  expect(salesQuotationList.row({ id: 1, ...quotation }, 1, [])).toMatchObject({
    badge,
    badgeColor,
  }),
);

test('a quotation without number, party and amount is still told apart', () => {
  expect(salesQuotationList.row({ id: 17 }, 1, [])).toMatchObject({
    title: 'SQ #17',
    subtitle: 'Party',
    amount: '₹0.00',
    date: '-',
  });
  expect(textsOf(salesQuotationList).deleteQuestion({ id: 17 })).toBe(
    'Are you sure you want to delete sales quotation #17?',
  );
  expect(recordNumber({})).toBe('');
});

// Both conditions must hold: the pending tab and no approver. Without `canDelete` the call would
// give undefined and fail each case.
test.each([
  ['pending', 0, true],
  ['pending', 4, false],
  ['approved', 0, false],
])('under %s, approved by %i, it can be deleted: %s', (tab, approve_by, isAllowed) =>
  expect(salesQuotationList.canDelete?.({ id: 1, approve_by }, tab)).toBe(isAllowed),
);

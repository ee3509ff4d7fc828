/*
 * Checks how a challan's status decides its badge and whether it may be changed.
 */
import { expect, test } from 'vitest';
import { deliveryChallanList } from './delivery-challan-list';

// An approver alone leaves a challan pending, and a status counts whether it is text or number.
test.each([
  [{ trans_status: 0, approve_by: 1 }, 'Pending', true],
  [{ approve_by: '5' }, 'Pending', true],
  [{ trans_status: '1' }, 'Completed', false],
  [{ trans_status: 3 }, 'Closed', false],
])('the challan %o is badged %s and can be changed: %s', (state, badge, isAllowed) => {
  const challan = { id: 17, ...state };
  const { amount, ...row } = deliveryChallanList.row(challan, 1, []);
  expect(row).toMatchObject({ title: 'DC #17', subtitle: 'Customer', badge });
  expect(amount).toBeUndefined();
  expect(deliveryChallanList.canEdit?.(challan, 'pending')).toBe(isAllowed);
  // The tab has its say too: there even a pending challan is refused.
  expect(deliveryChallanList.canEdit?.(challan, 'completed')).toBe(false);
});

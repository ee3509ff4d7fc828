/*
 * Checks how a party's open entries are read, and the sums, filters and percentages drawn from
 * them. The summary and filter tests share one list that is read once.
 */
import { expect, test } from 'vitest';
import { entriesOf, readPartyBills, settledShare, summaryOf } from './party-bills';

const entry = (
  id: number,
  c_or_d: string,
  unsettled_amount: unknown,
  can_settle: unknown = true,
) => ({
  id,
  c_or_d,
  unsettled_amount,
  can_settle,
});

/**
 * Any code but DR, in either case, falls on the credit side, even an empty one. The text '0' reads
 * as not settleable and the number 1 as settleable; 'none' adds nothing to the credits.
 */
const { items: open } = readPartyBills({
  items: [
    entry(1, 'DR', '0.10'),
    entry(2, 'dr', 0.2, 1),
    entry(3, 'CR', 1000, '0'),
    entry(4, '', 'none', false),
  ],
});

test('what is open on both sides is counted and added up exactly', () => {
  expect(summaryOf(open)).toEqual({
    drTotal: 0.3,
    drCount: 2,
    crTotal: 1000,
    crCount: 2,
    settleableCount: 2,
    netDiff: 999.7,
  });
});

test.each([
  ['all', [1, 2, 3, 4]],
  ['settleable', [1, 2]],
  ['dr', [1, 2]],
  ['cr', [3, 4]],
] as const)('the filter "%s" leaves %j', (filter, ids) => {
  expect(entriesOf(filter, open).map(({ id }) => id)).toEqual(ids);
});

// Settling 5 of 1000 is half a percent, which rounds up to 1. More open than the whole is held at
// 0 and a negative rest at 100; a whole of 0 is not divided by.
test.each([
  [1000, 250, 75],
  ['1000.00', '995.00', 1],
  [1000, 1200, 0],
  [0, 0, 0],
  [100, -50, 100],
])('of %s, %s is open: %d %% are settled', (net_amount, unsettled_amount, share) => {
  expect(settledShare({ id: 1, net_amount, unsettled_amount })).toBe(share);
});

// @vitest-environment happy-dom
import { afterEach, expect, test, vi } from 'vitest';
import { firstFailure } from '@/shared/form/checks';
import {
  allocated,
  changeShare,
  newPnlHavala,
  nextShare,
  type PnlSummary,
  type PnlValues,
  pnlChecks,
  pnlHavalaRequest,
  readResult,
  withResult,
} from './pnl-havala';

afterEach(() => vi.useRealTimers());

const period = { from_date: '2026-04-01', to_date: '2027-03-31' };
const summary: PnlSummary = {
  net_pnl_amount: '1000.00',
  pnl_type: 'PROFIT',
  pnl_account: { acc_id: 49, ledger_name: 'Profit & Loss A/c' },
  capital_accounts: [
    { acc_id: 52, ledger_name: 'Capital - Meera Shah' },
    { id: 53, party_name: 'Capital - Karan Bhatt' },
  ],
};
const result = readResult(summary, period);

/** The form after a calculation, with these ratios or amounts typed into its shares. */
function filled(key: 'ratio' | 'amount', ...typed: string[]): PnlValues {
  const share = nextShare(result, [], 2);
  const shares = typed.map((text) => changeShare(share, key, text, result, 2));
  return { ...newPnlHavala(), ...period, ...withResult(result, 2), shares };
}

test.each([
  ['ratio', ['33.33', '66.67'], ['333.30', '666.70'], true],
  ['ratio', ['33.33', '33.33', '33.33'], ['333.30', '333.30', '333.30'], false],
  ['amount', ['500', '499.995'], ['500', '499.995'], true],
  ['amount', ['500', '499.98'], ['500', '499.98'], false],
] as const)('a profit of 1000 divided by %s: %j', (key, typed, amounts, isReady) => {
  const { shares } = filled(key, ...typed);
  expect(shares.map(({ amount }) => amount)).toEqual(amounts);
  expect(allocated(result, shares).isReady).toBe(isReady);
});

test('ratio and amount follow from each other, and a new share takes what is left', () => {
  const [share] = filled('amount', '250').shares;
  expect(share).toMatchObject({ ratio: '25.00', amount: '250' });
  expect(nextShare(result, share ? [share] : [], 2)).toMatchObject({
    ratio: '75.00',
    amount: '750.00',
  });
  expect(filled('ratio', '').shares).toMatchObject([{ ratio: '', amount: '' }]);
});

test('a loss is posted as one, whatever sign and letters it comes with', () => {
  const loss = readResult({ ...summary, net_pnl_amount: -2500, pnl_type: 'loss' }, period);
  const values = { ...newPnlHavala(), ...period, ...withResult(loss, 2) };
  values.shares = values.shares.map((share) => ({ ...share, remark: ' ' }));
  expect(firstFailure(pnlChecks(2), values)).toBeUndefined();
  const request = pnlHavalaRequest(values);
  expect(Object.keys(request)).toEqual([
    ...['vou_name_s', 'trans_date', 'from_date', 'to_date'],
    ...['trans_prefix', 'trans_no', 'trans_number', 'order_type'],
    ...['pnl_type', 'net_pnl_amount', 'pnl_acc_id', 'remark', 'allocations'],
  ]);
  expect(request).toMatchObject({
    trans_number: 'PNLHVL/0001',
    order_type: 'PNLHVL',
    pnl_type: 'LOSS',
    net_pnl_amount: 2500,
    pnl_acc_id: 49,
    remark: 'Net Loss transferred to Capital Account',
    allocations: [{ acc_id: 52, amount: 2500, remark: 'Net Loss Share' }],
  });
});

test('a result is posted for the period that it was calculated for', () => {
  const values = filled('ratio', '100');
  const refusal = (change: Partial<PnlValues>) =>
    firstFailure(pnlChecks(2), { ...values, ...change })?.message;
  const again = 'Please calculate again for the chosen dates.';
  expect(refusal({ to_date: '2027-02-28' })).toBe(again);
  expect(refusal({ from_date: '2026-05-01' })).toBe(again);
  expect(refusal({ trans_date: '2027-04-01' })).toBeUndefined();
  expect(refusal({ shares: filled('amount', '900').shares })).toBe(
    'Total allocated (₹900.00) must equal Net PROFIT (₹1000.00).',
  );
});

test('the year that runs is proposed, also at two in the morning of its first day', () => {
  for (const [now, first] of [
    ['2027-02-10T12:00:00+05:30', '2026-04-01'],
    ['2027-04-01T02:00:00+05:30', '2027-04-01'],
  ] as const) {
    vi.useFakeTimers({ now: new Date(now) });
    expect(newPnlHavala().from_date).toBe(first);
  }
  expect(newPnlHavala()).toMatchObject({ to_date: '2027-04-01', trans_date: '2027-04-01' });
});

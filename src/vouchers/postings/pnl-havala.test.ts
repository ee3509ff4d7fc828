// @vitest-environment happy-dom
import { afterEach, expect, test, vi } from 'vitest';
import { sumDecimals } from '@/core/decimal';
import { getFinancialYearRange } from '@/core/financial-years';
import { firstFailure } from '@/shared/form/checks';
import {
  allocated,
  type CapitalShare,
  changeShare,
  earlyResultQuestion,
  newPnlHavala,
  nextShare,
  type PeriodResult,
  type PnlSummary,
  type PnlValues,
  pnlChecks,
  pnlHavalaRequest,
  readResult,
  withResult,
} from './pnl-havala';

// The last test fakes the clock; real time has to return even if one of its checks fails.
afterEach(() => vi.useRealTimers());

const period = { from_date: '2026-04-01', to_date: '2027-03-31' };
/**
 * The two capital accounts use different pairs of names for id and label, as the service may send
 * either.
 */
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
const newHavala = (year = '2026-2027') => newPnlHavala(getFinancialYearRange([], 0, year));

/** The form after a calculation, with these ratios or amounts typed into its shares. */
function filled(of: PeriodResult, key: 'ratio' | 'amount', ...typed: string[]): PnlValues {
  // As many shares are made as there are texts, each one from an empty list, and their first
  // figures are then typed over.
  const whole = typed.map(() => nextShare(of, [], 2));
  // The texts are entered one after the other, so a later share is changed with the earlier ones
  // already in place.
  const shares = typed.reduce<readonly CapitalShare[]>(
    (shares, text, at) => changeShare(shares, at, key, text, of, 2),
    whole,
  );
  // The shares come last because withResult brings shares of its own, which would otherwise
  // replace the typed ones.
  return { ...newHavala(), ...period, ...withResult(of, 2), shares };
}

// Three times 33.33 per cent gives 999.90 and is not ready. A gap of 0.005 is let through, as with
// 500 and 499.995, but one of 0.02 is not.
test.each([
  ['ratio', ['33.33', '66.67'], ['333.30', '666.70'], true],
  ['ratio', ['33.33', '33.33', '33.33'], ['333.30', '333.30', '333.30'], false],
  ['amount', ['500', '499.995'], ['500', '499.995'], true],
  ['amount', ['500', '499.98'], ['500', '499.98'], false],
] as const)('a profit of 1000 divided by %s: %j', (key, typed, amounts, isReady) => {
  const { shares } = filled(result, key, ...typed);
  expect(shares.map(({ amount }) => amount)).toEqual(amounts);
  expect(allocated(result, shares).isReady).toBe(isReady);
});

test('ratio and amount follow from each other, and a new share takes what is left', () => {
  // 250 of 1000 is 25 per cent, so the next share is offered the remaining 75 per cent, or 750.00.
  const [share] = filled(result, 'amount', '250').shares;
  expect(share).toMatchObject({ ratio: '25.00', amount: '250' });
  expect(nextShare(result, share ? [share] : [], 2)).toMatchObject({
    ratio: '75.00',
    amount: '750.00',
  });
  expect(filled(result, 'ratio', '').shares).toMatchObject([{ ratio: '', amount: '' }]);
});

test('a loss is posted as one, whatever sign and letters it comes with', () => {
  // The sign is dropped and the letters are made capitals, so the request carries LOSS with 2500.
  const loss = readResult({ ...summary, net_pnl_amount: -2500, pnl_type: 'loss' }, period);
  const values = { ...newHavala(), ...period, ...withResult(loss, 2) };
  // A remark of blanks alone counts as empty, and the request puts "Net Loss Share" in its place.
  values.shares = values.shares.map((share) => ({ ...share, remark: ' ' }));
  expect(firstFailure(pnlChecks(2), values)).toBeUndefined();
  const request = pnlHavalaRequest(values);
  // Comparing the key lists also fixes the order of the fields, which toMatchObject would not
  // notice.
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
  const values = filled(result, 'ratio', '100');
  const refusal = (change: Partial<PnlValues>) =>
    firstFailure(pnlChecks(2), { ...values, ...change })?.message;
  const again = 'Please calculate again for the chosen dates.';
  expect(refusal({ to_date: '2027-02-28' })).toBe(again);
  expect(refusal({ from_date: '2026-05-01' })).toBe(again);
  // The posting date may change without a new calculation, since the result depends on the two
  // period dates.
  expect(refusal({ trans_date: '2027-04-01' })).toBeUndefined();
  expect(refusal({ shares: filled(result, 'amount', '900').shares })).toBe(
    'Total allocated (₹900.00) must equal Net PROFIT (₹1000.00).',
  );
});

// Rounded one by one, 33.33, 33.33 and 33.34 per cent of 92306.22 come to 92306.21, and four
// quarters to 92306.24. The posted amounts must still add up to the exact result.
test.each([
  ['33.33', '33.33', '33.34'],
  ['25', '25', '25', '25'],
])('shares of %s, %s and so on leave no paisa behind', (...ratios) => {
  const odd = readResult({ ...summary, net_pnl_amount: 92_306.219999999 }, period);
  const values = filled(odd, 'ratio', ...ratios);
  expect(allocated(odd, values.shares).left).toBe(0);
  expect(total(values)).toBe(92_306.22);
});

test('nor do amounts that were typed, and none is booked finer than money is', () => {
  // The typed amounts come to 999.99, close enough to be ready, and the missing 0.01 must be made
  // up in the posting.
  expect(total(filled(result, 'amount', '333.33', '333.33', '333.33'))).toBe(1000);
  const { allocations } = pnlHavalaRequest(filled(result, 'amount', '899.445', '100.555'));
  // Rounding both halves up would give 899.45 + 100.56 = 1000.01, so the last share has to be
  // 100.55.
  expect(allocations.map(({ amount }) => amount)).toEqual([899.45, 100.55]);
});

/**
 * This may stand below the tests that use it, because their bodies run after the whole module has
 * been evaluated.
 */
const total = (values: PnlValues) =>
  sumDecimals(pnlHavalaRequest(values).allocations.map(({ amount }) => amount));

test('an amount too small for its ratio stays when the ratio is entered and left', () => {
  // 0.04 of 1000 is 0.004 per cent, so the ratio shows 0.00 although there is an amount.
  const [small, other] = filled(result, 'amount', '0.04', '999.96').shares;
  expect(small?.ratio).toBe('0.00');
  // The ratio is emptied and then typed as before; both shares must come out unchanged, including
  // the one that was not touched.
  const through = ['', '0.00'].reduce<readonly CapitalShare[]>(
    (shares, text) => changeShare(shares, 0, 'ratio', text, result, 2),
    small && other ? [small, other] : [],
  );
  expect(through).toEqual([small, other]);
});

// Within the open year the result runs to today, and after its end to its last day, as on 31
// December 2026 with 2025-2026 open. In the second case it is still 31 March in UTC, yet 1 April
// is expected.
test.each([
  ['2027-02-10T12:00:00+05:30', '2026-2027', '2026-04-01', '2027-02-10'],
  ['2027-04-01T02:00:00+05:30', '2027-2028', '2027-04-01', '2027-04-01'],
  ['2026-12-31T12:00:00+05:30', '2025-2026', '2025-04-01', '2026-03-31'],
])('at %s, with %s open, its result since %s is proposed for %s', (now, year, first, last) => {
  // The clock must be set before the form is made, because the proposed dates depend on today.
  vi.useFakeTimers({ now: new Date(now) });
  const values = newHavala(year);
  expect(values).toMatchObject({ from_date: first, to_date: last, trans_date: last });
  expect(earlyResultQuestion(values)).toBe('');
  // The period now ends after the posting date, which must lead to a question that names the end
  // of the period.
  expect(earlyResultQuestion({ ...values, trans_date: first, to_date: '2027-09-30' })).toBe(
    'The period ends on 30-09-2027, after the JV. Date. Post all the same?',
  );
});

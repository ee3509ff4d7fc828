// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import { getFinancialYearRange } from '@/core/financial-years';
import { firstFailure } from '@/shared/form/checks';
import {
  changeAsset,
  type DepreciationValues,
  depreciationChecks,
  depreciationHavalaRequest,
  depreciationTotals,
  newDepreciation,
  otherValuesQuestion,
  withAssets,
  withRateForAll,
} from './depreciation-havala';

/**
 * The van has an acc_id of 0, which counts as none, so its id 55 is used. The default account of 0
 * likewise gives way to the first one, and the press has no book value left to lose.
 */
const options = {
  depreciation_accounts: [
    { id: 56, party_name: 'Wear and Tear' },
    { id: 57, party_name: 'Depreciation' },
  ],
  default_depr_acc_id: 0,
  assets: [
    { acc_id: 54, ledger_name: 'Office Furniture', book_balance: '500' },
    { acc_id: 0, id: 55, party_name: 'Delivery Van', book_balance: 1234.5 },
    { acc_id: 60, ledger_name: 'Sold Press', book_balance: 0 },
  ],
};

const year = getFinancialYearRange([], 0, '2019-2020');

/**
 * The day serves both as posting date and as the day of the book values, so a fresh form raises no
 * question about differing days.
 */
function loaded(default_rate = '10.00', day = '2027-03-31'): DepreciationValues {
  const values = { ...newDepreciation(year), default_rate, trans_date: day };
  return { ...values, ...withAssets(options, day, values) };
}

const rows = ({ assets }: Pick<DepreciationValues, 'assets'>) =>
  assets.map(({ rate, depr_amount }) => `${rate} % ${depr_amount}`);

// An empty rate falls back to 10 when assets are loaded. At 15 per cent the van loses 185.175,
// which is rounded to 185.18.
test.each([
  ['10.00', ['10 % 50.00', '10 % 123.45', '10 % 0.00']],
  ['15', ['15 % 75.00', '15 % 185.18', '15 % 0.00']],
  ['', ['10 % 50.00', '10 % 123.45', '10 % 0.00']],
])('assets loaded at "%s" per cent', (rate, expected) => {
  expect(rows(loaded(rate))).toEqual(expected);
});

test('the year whose books are open is charged', () => {
  expect(newDepreciation(year).trans_date).toBe('2020-03-31');
});

// Unlike loading, this step takes an empty rate as 0. An asset that is not ticked gets the new
// rate too: 20 per cent of 500 is 100.00.
test('one rate for all, chosen or not; an empty one takes nothing', () => {
  const values = loaded();
  const [first, ...others] = values.assets;
  const assets = first ? [{ ...first, checked: false }, ...others] : others;
  expect(rows(withRateForAll({ ...values, assets, default_rate: '20' }))[0]).toBe('20 % 100.00');
  expect(rows(withRateForAll({ ...values, default_rate: '' }))[0]).toBe('0 % 0.00');
});

// A typed amount yields its rate, 75 of 500 being 15.00, but a book value of 0 allows no division
// and gives "0". Typing "10.0" over "10" is the same number, so the amount stays and the text is
// kept as typed.
test.each([
  [0, 'rate', '12.5', '12.5 % 62.50'],
  [0, 'rate', '', ' % 0.00'],
  [0, 'depr_amount', '75', '15.00 % 75'],
  [2, 'depr_amount', '75', '0 % 75'],
  [0, 'rate', '10.0', '10.0 % 50.00'],
] as const)('of asset %d, %s typed as "%s"', (at, key, text, expected) => {
  const asset = loaded().assets[at];
  expect(asset && rows({ assets: [changeAsset(asset, key, text)] })).toEqual([expected]);
});

test('an amount too small for its rate stays when the rate is entered and left', () => {
  const [asset] = loaded().assets;
  // 0.02 of 500 is 0.004 per cent, which shows as 0.00. Working the amount out again from that
  // rate would wipe it out.
  const small = asset && changeAsset(asset, 'depr_amount', '0.02');
  // An empty text and "0.00" both read as 0, the same as the stored rate, so neither step touches
  // the amount.
  const through = ['', '0.00'].reduce((row, text) => row && changeAsset(row, 'rate', text), small);
  expect(through).toMatchObject({ rate: '0.00', depr_amount: '0.02' });
});

// The order of preference is the default account, then the first on offer, then the one already in
// the form.
test.each([
  ['the usual account', { default_depr_acc_id: 57 }, '57'],
  ['the first one on offer', {}, '56'],
  ['none on offer, the one before', { depreciation_accounts: [] }, '9'],
])('the expense goes to %s', (_, told, depr_acc_id) => {
  const before = { ...newDepreciation(year), depr_acc_id: '9' };
  expect(withAssets({ ...options, ...told }, '', before)).toMatchObject({ depr_acc_id });
});

test('what loses nothing or is not chosen is neither counted nor posted', () => {
  const values = loaded();
  // The press counts among the three chosen but adds nothing: 50 + 123.45 = 173.45.
  expect(depreciationTotals(values.assets)).toMatchObject({ chosen: 3, depreciation: 173.45 });
  expect(depreciationHavalaRequest(values)).toMatchObject({
    trans_number: 'DEPHVL/0001',
    order_type: 'DEPRHVL',
    depr_acc_id: 56,
    items: [
      { acc_id: 54, depr_amount: 50, remark: 'Depreciation on Office Furniture' },
      { acc_id: 55, depr_amount: 123.45, remark: 'Depreciation on Delivery Van' },
    ],
  });
  // Unticking the furniture leaves two chosen, of which the van alone has an amount to post.
  const assets = values.assets.map((asset, at) => ({ ...asset, checked: at > 0 }));
  expect(depreciationTotals(assets)).toMatchObject({ chosen: 2, depreciation: 123.45 });
  expect(depreciationHavalaRequest({ ...values, assets }).items).toMatchObject([{ acc_id: 55 }]);
  // Just the press remains, ticked but with an amount of 0, so the check must refuse it.
  const none = { ...values, assets: values.assets.slice(2) };
  expect(firstFailure(depreciationChecks, none)?.message).toMatch(/at least one asset/);
});

test('book values of another day are named before they are posted', () => {
  const values = loaded('10', '2026-05-15');
  expect(otherValuesQuestion(values)).toBe('');
  // Moving the posting date does not reload the assets, so their values still belong to 15 May.
  expect(otherValuesQuestion({ ...values, trans_date: '2027-03-31' })).toBe(
    'The book values are those of 15-05-2026. Post all the same?',
  );
});

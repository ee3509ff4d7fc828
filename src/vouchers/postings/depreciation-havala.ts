import { textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import {
  bookedAmount,
  type DecimalInput,
  divideDecimal,
  multiplyDecimal,
  normalizeDecimal,
  percentOfDecimal,
  roundDecimal,
  sumDecimals,
  toNumber,
} from '@/core/decimal';
import type { FinancialYearRange } from '@/core/financial-years';
import { blankIfZeroId } from '@/core/lookups/form-values';
import type { RecordId } from '@/core/record-id';
import { type Check, missing } from '@/shared/form/checks';
import type { SearchableSelectOption } from '@/shared/picker/options';
import { journalCode } from '../journals/journal-entry';
import {
  accountId,
  accountOptions,
  type HavalaAccount,
  type HavalaValues,
  isTypedNumber,
  newHavala,
  numberPart,
} from './havala';

/** The fixed assets on a day, and the accounts that can take their depreciation. */
export interface FixedAssetOptions {
  depreciation_accounts?: readonly HavalaAccount[] | null;
  default_depr_acc_id?: RecordId | null;
  assets?: readonly (HavalaAccount & { book_balance?: DecimalInput })[] | null;
}

export interface AssetRow {
  acc_id: string;
  ledger_name: string;
  book_balance: number;
  checked: boolean;
  /** In per cent. */
  rate: string;
  depr_amount: string;
  remark: string;
}

export interface DepreciationValues extends HavalaValues {
  default_rate: string;
  depr_acc_id: string;
  accounts: readonly SearchableSelectOption[];
  /** The day of the book values; empty until they have been read. */
  values_of: string;
  assets: readonly AssetRow[];
}

export const depreciationKey = 'DEPHVL';
const usualRate = 10;

/** Of the open year, which is closed with it. */
export function newDepreciation({ defaultToDate }: FinancialYearRange): DepreciationValues {
  return {
    ...newHavala(depreciationKey, defaultToDate),
    remark: 'Depreciation charged on Fixed Assets',
    default_rate: roundDecimal(usualRate, 2),
    depr_acc_id: '',
    accounts: [],
    values_of: '',
    assets: [],
  };
}

const depreciationOf = (bookBalance: number, rate: string) =>
  roundDecimal(percentOfDecimal(bookBalance, toNumber(rate)), 2);

/** What stands in the form once the assets of a day are there. */
export function withAssets(
  options: FixedAssetOptions,
  values_of: string,
  { default_rate, depr_acc_id }: DepreciationValues,
): Partial<DepreciationValues> {
  const { depreciation_accounts, default_depr_acc_id, assets } = options;
  const accounts = accountOptions(depreciation_accounts, 'Account');
  const rate = normalizeDecimal(toNumber(default_rate) || usualRate);
  return {
    values_of,
    accounts,
    depr_acc_id: blankIfZeroId(default_depr_acc_id) || textOf(accounts[0]?.value) || depr_acc_id,
    assets: (Array.isArray(assets) ? assets : []).map((asset): AssetRow => {
      const name = textOf(asset.ledger_name) || textOf(asset.party_name);
      const book_balance = toNumber(asset.book_balance);
      return {
        acc_id: accountId(asset),
        ledger_name: name || `Asset #${accountId(asset)}`,
        book_balance,
        checked: true,
        rate,
        depr_amount: depreciationOf(book_balance, rate),
        remark: `Depreciation on ${name || 'Asset'}`,
      };
    }),
  };
}

export function withRateForAll({ assets, default_rate }: DepreciationValues) {
  const rate = normalizeDecimal(toNumber(default_rate));
  return {
    assets: assets.map((asset) => ({
      ...asset,
      rate,
      depr_amount: depreciationOf(asset.book_balance, rate),
    })),
  };
}

/** Rate and amount follow from each other; the one that was typed stands as it was typed. */
export function changeAsset(asset: AssetRow, key: 'rate' | 'depr_amount', text: string): AssetRow {
  const { book_balance } = asset;
  if (key === 'rate') {
    // A field that is entered and left says the same rate anew, and the amount may be finer than that.
    const isSame = toNumber(text) === toNumber(asset.rate);
    const depr_amount = isSame ? asset.depr_amount : depreciationOf(book_balance, text);
    return { ...asset, rate: text, depr_amount };
  }
  const isKnown = isTypedNumber(text) && book_balance > 0;
  const ratio = isKnown ? divideDecimal(multiplyDecimal(text, 100), book_balance, 2) : 0;
  return { ...asset, depr_amount: text, rate: isKnown ? roundDecimal(ratio, 2) : '0' };
}

/** What is posted: a chosen asset that loses nothing is left out. */
const postedAssets = (assets: readonly AssetRow[]) =>
  assets.filter(({ checked, depr_amount }) => checked && bookedAmount(depr_amount) > 0);

export function depreciationTotals(assets: readonly AssetRow[]) {
  const chosen = assets.filter(({ checked }) => checked);
  return {
    chosen: chosen.length,
    isAll: assets.length > 0 && chosen.length === assets.length,
    bookValue: sumDecimals(chosen.map(({ book_balance }) => book_balance)),
    depreciation: sumDecimals(
      postedAssets(assets).map(({ depr_amount }) => bookedAmount(depr_amount)),
    ),
  };
}

export const depreciationChecks: readonly Check<DepreciationValues>[] = [
  missing('trans_date', 'JV. Date is required.'),
  missing('depr_acc_id', 'Depreciation Expense Account is required.'),
  {
    message: 'Please select at least one asset with Depreciation Amount > 0.',
    fails: ({ assets }) => postedAssets(assets).length === 0,
  },
];

/** Asked before the book values of one day lose their depreciation on another. */
export function otherValuesQuestion({ values_of, trans_date }: DepreciationValues): string {
  if (values_of === trans_date) return '';
  return `The book values are those of ${formatDate(values_of)}. Post all the same?`;
}

export function depreciationHavalaRequest({ assets, ...values }: DepreciationValues) {
  return {
    vou_name_s: journalCode,
    trans_date: values.trans_date,
    ...numberPart(values, depreciationKey),
    order_type: 'DEPRHVL',
    depr_acc_id: Number(values.depr_acc_id),
    remark: values.remark.trim(),
    items: postedAssets(assets).map(({ acc_id, depr_amount, remark }) => ({
      acc_id: Number(acc_id),
      depr_amount: bookedAmount(depr_amount),
      remark,
    })),
  };
}

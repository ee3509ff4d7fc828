import { textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import {
  addDecimal,
  bookedAmount,
  type DecimalInput,
  divideDecimal,
  formatAmount,
  multiplyDecimal,
  percentOfDecimal,
  roundDecimal,
  subtractDecimal,
  sumDecimals,
  toNumber,
} from '@/core/decimal';
import type { FinancialYearRange } from '@/core/financial-years';
import type { RecordId } from '@/core/record-id';
import { type Check, missing } from '@/shared/form/checks';
import type { SearchableSelectOption } from '@/shared/picker/options';
import { journalCode } from '../journals/journal-entry';
import {
  accountOptions,
  type HavalaAccount,
  type HavalaValues,
  isTypedNumber,
  newHavala,
  numberPart,
} from './havala';

/** How the service has reckoned a period. */
export interface PnlSummary {
  net_pnl_amount?: DecimalInput;
  pnl_type?: string | null;
  opening_stock_amount?: DecimalInput;
  closing_stock_amount?: DecimalInput;
  total_income?: DecimalInput;
  total_expense?: DecimalInput;
  pnl_account?: HavalaAccount | null;
  capital_accounts?: readonly HavalaAccount[] | null;
}

export interface Period {
  from_date: string;
  to_date: string;
}

/** What a period has brought, and the accounts that it can go to. */
export interface PeriodResult extends Period {
  /** Without its sign, which the type tells. */
  net: number;
  type: 'PROFIT' | 'LOSS';
  openingStock: number;
  closingStock: number;
  income: number;
  expense: number;
  ledgerId: RecordId;
  ledgerName: string;
  capitalAccounts: readonly SearchableSelectOption[];
}

/** What goes to one capital account. */
export interface CapitalShare {
  acc_id: string;
  /** In per cent. */
  ratio: string;
  amount: string;
  remark: string;
}

export interface PnlValues extends HavalaValues {
  from_date: string;
  to_date: string;
  /** None until it has been calculated. */
  result: PeriodResult | undefined;
  shares: readonly CapitalShare[];
}

export const pnlKey = 'PNLHVL';

/** Of the open year, which is closed with it, up to today or its last day. */
export function newPnlHavala({ fyStart, defaultToDate }: FinancialYearRange): PnlValues {
  return {
    ...newHavala(pnlKey, defaultToDate),
    from_date: fyStart,
    to_date: defaultToDate,
    result: undefined,
    shares: [],
  };
}

export function readResult(summary: PnlSummary, { from_date, to_date }: Period): PeriodResult {
  const { pnl_account, capital_accounts } = summary;
  return {
    from_date,
    to_date,
    net: Math.abs(bookedAmount(summary.net_pnl_amount)),
    type: textOf(summary.pnl_type).toUpperCase() === 'LOSS' ? 'LOSS' : 'PROFIT',
    openingStock: toNumber(summary.opening_stock_amount),
    closingStock: toNumber(summary.closing_stock_amount),
    income: toNumber(summary.total_income),
    expense: toNumber(summary.total_expense),
    ledgerId: pnl_account?.acc_id ?? '',
    ledgerName: textOf(pnl_account?.ledger_name) || 'Profit & Loss A/c',
    capitalAccounts: accountOptions(capital_accounts, 'Account').map((option, at) => {
      const { ledger_name, group_name } = capital_accounts?.[at] ?? {};
      const label = textOf(ledger_name) || option.label;
      return { ...option, label, badge: textOf(group_name) || 'Capital' };
    }),
  };
}

/** What stands in the form once a result is there: it goes to the first account as a whole. */
export function withResult(result: PeriodResult, places: number): Partial<PnlValues> {
  const [first] = result.capitalAccounts;
  const whole = first && {
    acc_id: String(first.value),
    ratio: '100',
    amount: formatAmount(result.net, places),
    remark: shareRemark(result),
  };
  const noun = result.type === 'LOSS' ? 'Loss' : 'Profit';
  return {
    result,
    remark: `Net ${noun} transferred to Capital Account`,
    shares: whole ? [whole] : [],
  };
}

const shareRemark = ({ type }: PeriodResult) =>
  type === 'LOSS' ? 'Net Loss Share' : 'Net Profit Share';

const ratioOf = (amount: unknown, net: number) =>
  roundDecimal(divideDecimal(multiplyDecimal(amount, 100), net, 2), 2);

/** Ratio and amount follow from each other; the one that was typed stands as it was typed. */
export function changeShare(
  shares: readonly CapitalShare[],
  at: number,
  key: keyof CapitalShare,
  text: string,
  result: PeriodResult,
  places: number,
): readonly CapitalShare[] {
  const { net } = result;
  const isKnown = isTypedNumber(text) && net > 0;
  const [share] = shares.slice(at);
  if (!share) return shares;
  const changed = { ...share, [key]: text };
  // A field that is entered and left says the same ratio anew, and the amount may be finer than that.
  if (key === 'ratio' && toNumber(text) !== toNumber(share.ratio)) {
    const others = shares.toSpliced(at, 1);
    const isWhole = sumDecimals([text, ...others.map(({ ratio }) => ratio)]) === 100;
    const amount = isWhole ? allocated(result, others).left : percentOfDecimal(net, text);
    changed.amount = isKnown ? formatAmount(amount, places) : '';
  }
  if (key === 'amount') changed.ratio = isKnown ? ratioOf(text, net) : '';
  return shares.with(at, changed);
}

/** A further share takes what the others have left. */
export function nextShare(
  result: PeriodResult,
  shares: readonly CapitalShare[],
  places: number,
): CapitalShare {
  const { left } = allocated(result, shares);
  const isLeft = left > 0;
  return {
    acc_id: String(result.capitalAccounts[0]?.value ?? ''),
    ratio: isLeft ? ratioOf(left, result.net) : '',
    amount: isLeft ? formatAmount(left, places) : '',
    remark: shareRemark(result),
  };
}

/** Shares of odd amounts do not always add up to the last paisa. */
const tolerance = 0.01;

export function allocated(result: PeriodResult | undefined, shares: readonly CapitalShare[]) {
  const total = sumDecimals(shares.map(({ amount }) => bookedAmount(amount)));
  const net = result?.net ?? 0;
  const left = subtractDecimal(net, total);
  const isEven = Math.abs(left) <= tolerance;
  return { total, left, isEven, isReady: shares.length > 0 && isEven && net > 0 };
}

export const pnlChecks = (places: number): readonly Check<PnlValues>[] => [
  missing('trans_date', 'JV. Date is required.'),
  {
    message: 'Please calculate again for the chosen dates.',
    fails: ({ result, from_date, to_date }) =>
      result?.from_date !== from_date || result.to_date !== to_date,
  },
  {
    message: 'Please add at least one Capital / Partner allocation row.',
    fails: ({ shares }) => shares.length === 0,
  },
  {
    message: 'Each allocation row must have a Capital Account and Amount > 0.',
    fails: ({ shares }) =>
      shares.some(({ acc_id, amount }) => !acc_id || bookedAmount(amount) <= 0),
  },
  {
    message({ result, shares }) {
      const total = formatAmount(allocated(result, shares).total, places);
      const net = formatAmount(result?.net, places);
      return `Total allocated (₹${total}) must equal Net ${result?.type} (₹${net}).`;
    },
    fails: ({ result, shares }) => !allocated(result, shares).isEven,
  },
];

/** Asked before a result is booked while its period goes on. */
export function earlyResultQuestion({ trans_date, to_date }: PnlValues): string {
  if (trans_date >= to_date) return '';
  return `The period ends on ${formatDate(to_date)}, after the JV. Date. Post all the same?`;
}

export function pnlHavalaRequest({ result, shares, ...values }: PnlValues) {
  const { left } = allocated(result, shares);
  const { trans_date, from_date, to_date, remark } = values;
  return {
    vou_name_s: journalCode,
    trans_date,
    from_date,
    to_date,
    ...numberPart(values, pnlKey),
    order_type: 'PNLHVL',
    pnl_type: result?.type,
    net_pnl_amount: result?.net,
    pnl_acc_id: result?.ledgerId,
    remark: remark.trim(),
    allocations: shares.map(({ acc_id, amount, remark }, at) => ({
      acc_id: Number(acc_id),
      // The last one takes the paisa that the others have left.
      amount: addDecimal(bookedAmount(amount), at === shares.length - 1 ? left : 0),
      remark: remark.trim() || (result && shareRemark(result)),
    })),
  };
}

import { sumDecimals, toNumber } from '@/core/decimal';
import { recordOf } from '@/core/json';

/** The amounts of a voucher, of a line of a return, or of all of them together. */

/** The service calls them `taxable_amount` and so on; a return may also bring the portal's short names. */
const shortNames = {
  taxable: ['txval'],
  igst: ['iamt'],
  cgst: ['camt'],
  sgst: ['samt'],
  cess: ['csamt'],
  /** Of the whole voucher. */
  net: ['val', 'amount'],
} as const;

export type GstAmountName = keyof typeof shortNames;
export type GstAmounts = Readonly<Record<GstAmountName, number>>;

function forEachAmount(amountOf: (name: GstAmountName) => number): GstAmounts {
  const names = Object.keys(shortNames) as GstAmountName[];
  return Object.fromEntries(names.map((name) => [name, amountOf(name)])) as GstAmounts;
}

/** What is missing, or no number, counts 0. */
export function gstAmountsOf(source: unknown): GstAmounts {
  const members = recordOf(source);
  return forEachAmount((name) => {
    const sent = [`${name}_amount`, ...shortNames[name]].map((member) => members[member]);
    return toNumber(sent.find((value) => value !== undefined && value !== null));
  });
}

export function sumGstAmounts(list: readonly GstAmounts[]): GstAmounts {
  return forEachAmount((name) => sumDecimals(list.map((amounts) => amounts[name])));
}

/** Less than this is what rounding has left behind. */
const leastAmount = 0.0001;

export function isGstAmount(amount: number): boolean {
  return Math.abs(amount) > leastAmount;
}

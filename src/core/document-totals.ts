import { clampDecimals, type DecimalInput, toNumber, toScaled } from './decimal';
import { taxesOn } from './line-amounts';
import {
  add,
  atLeastZero,
  ceil,
  compare,
  divide,
  floor,
  negate,
  percentOf,
  round,
  type Scaled,
  subtract,
  toText,
  two,
  zero,
} from './scaled';
import { getFirmSettings } from './settings';
import type { VoucherLine } from './voucher-line';

/**
 * No form of this client takes its TDS or TCS from here: documents have their totals from the
 * service, and quick entry, which adds up here, knows no tax at source.
 */

/** Whether tax is deducted or collected at source, and whether only above the yearly limit. */
export type AtSource = 'NO' | 'YES-FROM-START' | 'YES-FROM-LIMIT';

export interface TotalsInput {
  /** The lines as `computeLine` returns them. */
  items?: readonly VoucherLine[] | null;
  /** 1 to the nearest whole amount, 2 up, 3 down, anything else no round-off. */
  applyRound?: DecimalInput;
  expenseAmount?: DecimalInput;
  /** -1 deducts the expense. */
  expenseAddOrDeduct?: DecimalInput;
  tdsApplicable?: AtSource | string | null;
  tdsPer?: DecimalInput;
  tdsLimit?: DecimalInput;
  tcsApplicable?: AtSource | string | null;
  tcsPer?: DecimalInput;
  tcsLimit?: DecimalInput;
  /** The party's turnover before this document. */
  turnover?: DecimalInput;
}

/** All members are decimal texts with the firm's places. */
export interface DocumentTotals {
  totalQty: string;
  totalAmount: string;
  discAmount: string;
  taxableAmount: string;
  cgstAmount: string;
  sgstAmount: string;
  igstAmount: string;
  cessAmount: string;
  totalTaxAmount: string;
  taxAmount: string;
  expenseAmount: string;
  tdsAmount: string;
  tcsAmount: string;
  roundOff: string;
  roundOffAmount: string;
  netAmount: string;
}

const yearlyLimit = 5_000_000;

/** The sums of a document, its expense, tax at source, round-off and net amount. */
export function computeTotals(
  input: TotalsInput,
  amountPlaces?: number,
  qtyPlaces?: number,
): DocumentTotals {
  const places = clampDecimals(amountPlaces ?? getFirmSettings().amount_decimal);
  const countPlaces = clampDecimals(qtyPlaces ?? getFirmSettings().qty_decimal);
  const amount = (value: Scaled) => toText(round(value, places));

  const sums = sumLines(input.items ?? [], places);
  const tax = add(add(sums.igst, sums.cgst), add(sums.sgst, sums.cess));
  const expense = round(toScaled(input.expenseAmount), places);
  const signedExpense = toNumber(input.expenseAddOrDeduct) === -1 ? negate(expense) : expense;
  const charged = add(add(sums.taxable, tax), signedExpense);

  const reachesLimit = (base: Scaled, limit: DecimalInput) =>
    compare(add(toScaled(input.turnover), base), toScaled(limit ?? yearlyLimit)) >= 0;
  const deducts =
    input.tdsApplicable === 'YES-FROM-START' ||
    (input.tdsApplicable === 'YES-FROM-LIMIT' && reachesLimit(sums.taxable, input.tdsLimit));
  // Tax is collected at source above the limit only, whatever start the party's record names.
  const collects = (input.tcsApplicable || 'NO') !== 'NO' && reachesLimit(charged, input.tcsLimit);
  const atSource = (base: Scaled, rate: DecimalInput) =>
    percentOf(base, atLeastZero(toScaled(rate)), places);
  const tds = deducts ? atSource(sums.taxable, input.tdsPer) : zero;
  const tcs = collects ? atSource(charged, input.tcsPer) : zero;

  const payable = toText(add(subtract(charged, tds), tcs));
  const rounded = roundOff(payable, input.applyRound ?? 1, places);
  return {
    totalQty: toText(round(sums.qty, countPlaces)),
    totalAmount: amount(sums.amount),
    discAmount: amount(sums.discount),
    taxableAmount: amount(sums.taxable),
    cgstAmount: amount(sums.cgst),
    sgstAmount: amount(sums.sgst),
    igstAmount: amount(sums.igst),
    cessAmount: amount(sums.cess),
    totalTaxAmount: amount(tax),
    taxAmount: amount(tax),
    expenseAmount: amount(signedExpense),
    tdsAmount: amount(tds),
    tcsAmount: amount(tcs),
    roundOff: rounded.roundOff,
    roundOffAmount: rounded.roundOff,
    netAmount: rounded.net,
  };
}

/**
 * The net amount of a document and what rounding added to it or took away. Modes: 1 to the nearest
 * whole amount, 2 up, 3 down, anything else no round-off.
 */
export function roundOff(
  amount: unknown,
  mode: DecimalInput,
  amountPlaces?: number,
): { net: string; roundOff: string } {
  const places = clampDecimals(amountPlaces ?? getFirmSettings().amount_decimal);
  const exact = round(toScaled(amount), places);
  const whole = { 1: (value: Scaled) => round(value, 0), 2: ceil, 3: floor }[toNumber(mode)];
  const net = whole ? whole(exact) : exact;
  return {
    net: toText(round(net, places)),
    roundOff: toText(round(subtract(net, exact), places)),
  };
}

const noSums = {
  qty: zero,
  amount: zero,
  discount: zero,
  taxable: zero,
  igst: zero,
  cgst: zero,
  sgst: zero,
  cess: zero,
};

type Sums = typeof noSums;

function sumLines(lines: readonly VoucherLine[], places: number): Sums {
  const sums = { ...noSums };
  for (const line of lines) {
    const tax = taxOfLine(line, places);
    sums.qty = add(sums.qty, toScaled(line.qty));
    sums.amount = add(sums.amount, toScaled(line.amount));
    sums.discount = add(sums.discount, toScaled(line.disc_amount));
    sums.taxable = add(sums.taxable, taxableOf(line));
    sums.igst = add(sums.igst, tax.igst);
    sums.cgst = add(sums.cgst, tax.cgst);
    sums.sgst = add(sums.sgst, tax.sgst);
    sums.cess = add(sums.cess, tax.cess);
  }
  return {
    qty: sums.qty,
    amount: round(sums.amount, places),
    discount: round(sums.discount, places),
    taxable: round(sums.taxable, places),
    igst: round(sums.igst, places),
    cgst: round(sums.cgst, places),
    sgst: round(sums.sgst, places),
    cess: round(sums.cess, places),
  };
}

/** A fully discounted line has a taxable amount of 0; only a line without any takes its gross. */
function taxableOf(line: VoucherLine): Scaled {
  return toScaled(line.taxable_amount ?? line.amount);
}

function taxOfLine(
  line: VoucherLine,
  places: number,
): Pick<Sums, 'igst' | 'cgst' | 'sgst' | 'cess'> {
  const { taxDetails } = line;
  if (taxDetails) {
    return {
      igst: toScaled(taxDetails.item_tax_1_amount),
      cgst: toScaled(taxDetails.item_tax_2_amount),
      sgst: toScaled(taxDetails.item_tax_3_amount),
      cess: toScaled(taxDetails.item_tax_4_amount),
    };
  }
  const slots = [line.tax_1_per, line.tax_2_per, line.tax_3_per, line.tax_4_per];
  if (slots.some((rate) => toNumber(rate) > 0)) {
    return taxesOn(taxableOf(line), line, places);
  }
  const half = divide(atLeastZero(toScaled(line.tax_amount)), two, places);
  return { igst: zero, cgst: half, sgst: half, cess: zero };
}

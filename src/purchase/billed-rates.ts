import {
  addDecimal,
  divideDecimal,
  multiplyDecimal,
  percentOfDecimal,
  subtractDecimal,
  sumDecimals,
} from '@/core/decimal';
import type { LineRates } from '@/core/tax';

/** A line of a supplier's bill, in the figures that stand there. */
export interface BilledLine {
  taxable: number;
  /** What its total adds to that: nothing where the lines are printed without tax. */
  tax: number;
  /** The GST rate beside it; 0 also where none was read. */
  rate: number;
  /** What its goods bear, as far as the masters tell. */
  goods: LineRates | undefined;
}

const gstRates = [0, 0.1, 0.25, 1, 1.5, 3, 5, 6, 7.5, 12, 18, 28, 40];

/**
 * By which rates a bill was charged. Those that were read are held against the tax of the lines and the GST at the
 * foot; a difference of less than a rupee has come about by rounding. None is left for goods that nobody knows yet.
 */
export function billedRates(
  lines: readonly BilledLine[],
  gstAtFoot: number,
): (LineRates | undefined)[] {
  const tax = sumDecimals(lines.map((line) => line.tax));
  const read = withWholeRates(lines, gstAtFoot || tax);
  const gstAsRead = gstOn(read);
  const gst = gstAtFoot || gstAsRead;
  if (subtractDecimal(tax, gst) >= 1) return ratesWithCess(read, gst);
  const lacksRates = subtractDecimal(gst, Math.max(tax, gstAsRead)) >= 1;
  return read.map((line) => {
    if (line.tax > 0) return { gst: ownRate(line), cess: 0 };
    return line.rate === 0 && lacksRates ? line.goods : { gst: line.rate, cess: 0 };
  });
}

/** A reader may take the 9 % of CGST for the whole rate, and does so in every line. */
function withWholeRates(lines: readonly BilledLine[], gst: number): readonly BilledLine[] {
  const doubled = lines.map((line) => ({ ...line, rate: line.rate * 2 }));
  const offBy = (each: readonly BilledLine[]) => Math.abs(subtractDecimal(gst, gstOn(each)));
  const areRates = doubled.every(({ rate }) => gstRates.includes(rate));
  return areRates && offBy(doubled) < offBy(lines) ? doubled : lines;
}

function gstOn(lines: readonly BilledLine[]): number {
  return sumDecimals(lines.map(({ taxable, rate }) => percentOfDecimal(taxable, rate)));
}

/** Where the lines bear more than GST, the rest is CESS on those whose totals come to no rate of their own. */
function ratesWithCess(lines: readonly BilledLine[], gst: number): LineRates[] {
  const withCess = lines.filter((line) => !bearsGstAlone(line));
  const onOthers = sumDecimals(lines.filter(bearsGstAlone).map(({ tax }) => tax));
  const taxable = sumDecimals(withCess.map((line) => line.taxable));
  const left = subtractDecimal(gst, onOthers);
  const single = nearestRate(left, taxable);
  const isSingle =
    left > 0 && Math.abs(subtractDecimal(left, percentOfDecimal(taxable, single))) < 1;
  return lines.map((line) => {
    if (bearsGstAlone(line)) return { gst: ownRate(line), cess: 0 };
    const rate = isSingle ? single : line.rate || (line.goods?.gst ?? ownRate(line));
    const rest = subtractDecimal(line.tax, percentOfDecimal(line.taxable, rate));
    return { gst: rate, cess: rest < 1 ? 0 : percentage(rest, line.taxable) };
  });
}

/** A total of 40 % may be 28 % and 12 % of CESS. */
function bearsGstAlone(line: BilledLine): boolean {
  const rate = ownRate(line);
  return rate < 40 && comesTo(line, rate);
}

/** The rate that a line's own total makes. */
function ownRate(line: BilledLine): number {
  return comesTo(line, line.rate) ? line.rate : nearestRate(line.tax, line.taxable);
}

function nearestRate(tax: number, taxable: number): number {
  const made = percentage(tax, taxable);
  return gstRates.reduce((best, next) =>
    Math.abs(next - made) < Math.abs(best - made) ? next : best,
  );
}

/** As exactly as the total is printed, which may be in whole rupees. */
function comesTo({ taxable, tax }: BilledLine, rate: number): boolean {
  const offBy = subtractDecimal(tax, percentOfDecimal(taxable, rate));
  return Math.abs(offBy) <= (Number.isInteger(addDecimal(taxable, tax)) ? 0.5 : 0.02);
}

function percentage(part: number, whole: number): number {
  return divideDecimal(multiplyDecimal(part, 100), whole, 2);
}

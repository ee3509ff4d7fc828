import {
  bookedPlaces,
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
  /** With its tax or without it, and less any discount. */
  total: number;
  /** What its total adds to the taxable amount: nothing where the lines are printed without tax. */
  tax: number;
  /** The GST rate beside it; 0 also where none was read. */
  rate: number;
  /** What its goods bear, as far as the masters tell. */
  goods: LineRates | undefined;
}

type TaxedLine = Pick<BilledLine, 'taxable' | 'total' | 'rate'>;

const gstRates = [0, 0.1, 0.25, 1, 1.5, 3, 5, 6, 7.5, 12, 18, 28, 40];

/**
 * By which rates a bill was charged. Those that were read stay where they make its GST out of its totals, to the rupee;
 * elsewhere each line keeps its own unless its figures make another. None is left for goods that nobody knows yet.
 */
export function billedRates(
  lines: readonly BilledLine[],
  gstAtFoot: number,
): (LineRates | undefined)[] {
  const tax = sumDecimals(lines.map((line) => line.tax));
  const read = withWholeRates(lines, gstAtFoot || tax);
  const gst = gstAtFoot || gstOn(read);
  if (subtractDecimal(tax, gst) >= 1) return ratesWithCess(read, gstAtFoot);
  if (isInTotals(gst, read)) {
    return read.map((line) => ({ gst: line.rate || ownRate(line), cess: 0 }));
  }
  const rated = read.map((line) => ({ ...line, rate: ownRate(line) }));
  const lacking = subtractDecimal(gstAtFoot, gstOn(rated));
  const byGoods = rated.map((line) => ({ ...line, rate: line.rate || (line.goods?.gst ?? 0) }));
  // The masters may tax goods that were billed as exempt: what lacks is the GST on freight then.
  const areExempt =
    rated.some(({ rate }) => rate > 0) &&
    Math.abs(subtractDecimal(gstAtFoot, gstOn(byGoods))) > lacking;
  return rated.map(({ rate, goods }) => {
    const isTold = rate > 0 || lacking < 1 || (areExempt && goods);
    return isTold ? { gst: rate, cess: 0 } : goods;
  });
}

/**
 * The lines, taxed on what their totals tell where the GST at the foot comes out of these alone: their prices contain
 * the tax then, or a discount that no figure tells.
 */
export function taxedByTotals<Line extends TaxedLine>(
  lines: readonly Line[],
  gstAtFoot: number,
): readonly Line[] {
  const read = withWholeRates(lines, gstAtFoot);
  // A few paise have come about by rounding.
  const isCharged = (each: readonly Line[]) =>
    Math.abs(subtractDecimal(gstAtFoot, gstOn(each))) < 0.1;
  return [read, ...taxedInTotals(read)].find(isCharged) ?? lines;
}

/** A reader may take the 9 % of CGST for the whole rate, and does so in every line. */
function withWholeRates<Line extends TaxedLine>(
  lines: readonly Line[],
  gst: number,
): readonly Line[] {
  const doubled = lines.map((line) => ({ ...line, rate: line.rate * 2 }));
  const offBy = (each: readonly Line[]) => Math.abs(subtractDecimal(gst, gstOn(each)));
  const areRates = doubled.every(({ rate }) => gstRates.includes(rate));
  return areRates && offBy(doubled) < offBy(lines) ? doubled : lines;
}

/** Whether the rates make this GST out of the totals. */
function isInTotals(gst: number, lines: readonly BilledLine[]): boolean {
  return taxedInTotals(lines).some((each) => Math.abs(subtractDecimal(gst, gstOn(each))) < 1);
}

/** The lines taxed on what their totals tell, which contain the tax or not. */
function taxedInTotals<Line extends TaxedLine>(lines: readonly Line[]): Line[][] {
  const taxedOn = (taxableOf: (line: Line) => number) =>
    lines.map((line) => {
      const taxable = taxableOf(line);
      // A paisa has come about by rounding, and is no discount.
      const isSame = Math.abs(subtractDecimal(taxable, line.taxable)) < 0.02;
      return isSame ? line : { ...line, taxable };
    });
  return [taxedOn(({ total, rate }) => beforeTax(total, rate)), taxedOn(({ total }) => total)];
}

/** What a total that contains its tax was taxed on. */
export function beforeTax(total: number, rate: number): number {
  return divideDecimal(multiplyDecimal(total, 100), 100 + rate, bookedPlaces());
}

function gstOn(lines: readonly TaxedLine[]): number {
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
    const cess = percentage(rest, line.taxable);
    // Less than a rupee, or than 1 %, has come about by rounding.
    return { gst: rate, cess: Math.min(rest, cess) < 1 ? 0 : cess };
  });
}

/** A total of 40 % may be 28 % and 12 % of CESS. */
function bearsGstAlone(line: BilledLine): boolean {
  const rate = ownRate(line);
  return rate < 40 && gstRates.includes(rate) && comesTo(line, rate);
}

/** The rate that was read, unless it does not fit the line's total and another one does. */
function ownRate(line: BilledLine): number {
  if (line.tax <= roundingOf(line) || comesTo(line, line.rate)) return line.rate;
  const made = nearestRate(line.tax, line.taxable);
  return line.rate === 0 || comesTo(line, made) ? made : line.rate;
}

function nearestRate(tax: number, taxable: number): number {
  const made = percentage(tax, taxable);
  return gstRates.reduce((best, next) =>
    Math.abs(next - made) < Math.abs(best - made) ? next : best,
  );
}

function comesTo(line: BilledLine, rate: number): boolean {
  const off = subtractDecimal(line.tax, percentOfDecimal(line.taxable, rate));
  return Math.abs(off) <= roundingOf(line);
}

/**
 * How far the total and the taxable amount may be off together: by half a rupee each where they are printed without
 * paise. Where no rate was read, a whole rupee already tells one.
 */
function roundingOf({ taxable, total, rate }: BilledLine): number {
  if (!Number.isInteger(total)) return 0.02;
  return Number.isInteger(taxable) && rate > 0 ? 1 : 0.5;
}

function percentage(part: number, whole: number): number {
  return divideDecimal(multiplyDecimal(part, 100), whole, 2);
}

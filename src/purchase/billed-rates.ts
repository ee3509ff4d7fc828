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
  /** The GST rate beside it, where one was read. */
  rate: number | undefined;
  /** What its goods bear, as far as the masters tell. */
  goods: LineRates | undefined;
}

const gstRates = [0, 0.1, 0.25, 1, 1.5, 3, 5, 6, 7.5, 12, 18, 28, 40];

/**
 * By which rates a bill was charged. A reader takes the 9 % of CGST for the whole rate, or finds none, so the rates
 * are held against the tax of the lines and the GST at the foot. None is left for goods that nobody knows yet.
 */
export function billedRates(
  lines: readonly BilledLine[],
  gstAtFoot: number,
): (LineRates | undefined)[] {
  const tax = sumDecimals(lines.map((line) => line.tax));
  const beyondGst = subtractDecimal(tax, gstAtFoot);
  if (gstAtFoot <= 0) return lines.map(ratesOfLine);
  if (tax <= 0 || beyondGst <= -1) return ratesBesideFoot(lines);
  if (beyondGst >= 1) return ratesWithCess(lines, gstAtFoot);
  return lines.map((line) => madeRates({ ...line, goods: undefined }));
}

/** Where the line alone tells its tax. */
function ratesOfLine(line: BilledLine): LineRates {
  const { rate = 0, tax } = line;
  if (tax <= 0) return { gst: rate, cess: 0 };
  return rate > 0 ? withRest(line, wholeRate(rate)) : madeRates(line);
}

/** Where the foot has tax that the lines do not tell. Beside other rates, a 0 was meant. */
function ratesBesideFoot(lines: readonly BilledLine[]): (LineRates | undefined)[] {
  const tellsRates = lines.some(({ rate }) => rate);
  return lines.map((line) => {
    const { rate, tax, goods } = line;
    if (rate || (rate === 0 && tellsRates)) return { gst: rate, cess: 0 };
    return tax > 0 ? madeRates(line) : goods;
  });
}

/**
 * Where the lines bear more than the GST at the foot. Those whose total comes to the rate beside them bear nothing
 * else, whatever the foot says. The others go by their rates, too, unless a single one comes closer to it.
 */
function ratesWithCess(lines: readonly BilledLine[], gstAtFoot: number): LineRates[] {
  const isSettled = (line: BilledLine) => comesTo(line, { gst: toldRate(line), cess: 0 });
  const others = lines.filter((line) => !isSettled(line));
  const gst = subtractDecimal(gstAtFoot, gstOn(lines.filter(isSettled), toldRate));
  const single = nearestRate(gst, sumDecimals(others.map(({ taxable }) => taxable)));
  const offBy = (rateOf: typeof toldRate) =>
    Math.round(Math.abs(subtractDecimal(gst, gstOn(others, rateOf))));
  const isSingle = offBy(() => single) < offBy(toldRate);
  return lines.map((line) =>
    withRest(line, isSingle && !isSettled(line) ? single : toldRate(line)),
  );
}

function toldRate({ rate = 0, tax, goods }: BilledLine): number {
  return wholeRate(rate) || (tax > 0 && goods?.gst) || 0;
}

function gstOn(lines: readonly BilledLine[], rateOf: typeof toldRate): number {
  return sumDecimals(lines.map((line) => percentOfDecimal(line.taxable, rateOf(line))));
}

/** The half is no rate of its own: where it stands beside a line, CGST alone was read. */
function wholeRate(rate: number): number {
  return !gstRates.includes(rate) && gstRates.includes(rate * 2) ? rate * 2 : rate;
}

/**
 * What a line bears beyond its GST is CESS, at the rate of its goods, else at the one that it makes. Less than half
 * of what the goods bear, or than a rupee, has come about by rounding.
 */
function withRest({ taxable, tax, goods }: BilledLine, gst: number): LineRates {
  const rest = subtractDecimal(tax, percentOfDecimal(taxable, gst));
  const ofGoods = goods?.cess ?? 0;
  if (ofGoods > 0 && rest * 2 > percentOfDecimal(taxable, ofGoods)) return { gst, cess: ofGoods };
  return { gst, cess: rest < 1 ? 0 : percentage(rest, taxable) };
}

/** The rates that a line's own total makes: the one beside it or those of its goods, where they come to that. */
function madeRates(line: BilledLine): LineRates {
  const { taxable, tax, rate = 0, goods } = line;
  const told = [{ gst: rate, cess: 0 }, ...(goods ? [goods] : [])];
  return told.find((rates) => comesTo(line, rates)) ?? { gst: nearestRate(tax, taxable), cess: 0 };
}

/** As exactly as the total is printed, which may be in whole rupees. */
function comesTo({ taxable, tax }: BilledLine, { gst, cess }: LineRates): boolean {
  const offBy = subtractDecimal(tax, percentOfDecimal(taxable, addDecimal(gst, cess)));
  return Math.abs(offBy) <= (Number.isInteger(addDecimal(taxable, tax)) ? 0.5 : 0.02);
}

function nearestRate(tax: number, taxable: number): number {
  const made = percentage(tax, taxable);
  return gstRates.reduce((best, next) =>
    Math.abs(next - made) < Math.abs(best - made) ? next : best,
  );
}

function percentage(part: number, whole: number): number {
  return divideDecimal(multiplyDecimal(part, 100), whole, 2);
}

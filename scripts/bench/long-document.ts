/*
 * Times the tax calculation by itself, without a browser: the lines are prepared once, then worked
 * out with their totals fifty times.
 */
import { computeLine, computeTotals, setLineRates } from '@/core/tax';

const lineCount = 500;
const rounds = 50;

const rates = [5, 12, 18, 0.25];

/** What every keystroke costs in a document of 500 lines when all of it is worked out again. */
export default async function longDocument(): Promise<void> {
  const lines = Array.from({ length: lineCount }, (_, index) => {
    // Rates, quantities and discounts repeat in cycles of 4, 17 and 5, so neighbouring lines
    // differ.
    const gst = rates[index % rates.length] ?? 0;
    const line = { qty: 1 + (index % 17), price: `${index + 1}.35`, disc_per: index % 5 };
    return setLineRates(line, { gst, cess: index % 7 === 0 ? 12 : 0 }, 1);
  });
  const times = Array.from({ length: rounds }, () => {
    const start = performance.now();
    computeTotals({ items: lines.map((line) => computeLine(line, 2, 2, 2)) }, 2, 2);
    return performance.now() - start;
  });
  const first = times[0] ?? Number.NaN;
  // The upper of the two middle times, index 25 of 50 sorted ones.
  const usual = times.toSorted((a, b) => a - b)[rounds / 2] ?? Number.NaN;
  console.log(
    `  ${lineCount} lines with totals in ${usual.toFixed(1)} ms, the first time in ${first.toFixed(1)} ms`,
  );
}

import { formatAmount, normalizeDecimal, wholeDecimal } from './decimal';

/**
 * An amount as people read it: ₹12,34,567.50, or -₹0.20. With `places` it has exactly those, otherwise two,
 * or three where the amount needs them; `most` lets it have more. An absent amount is zero.
 */
export function formatInr(value: unknown, places?: number, most = places ?? 3): string {
  const formatter = indianFormat(places ?? 2, most);
  // As a text the amount keeps all its digits; a number would lose some of the long ones.
  return withRupee(formatter.format(normalizeDecimal(value) as `${number}`));
}

/** An amount as forms show it, ungrouped like what is typed there: ₹1234567.50. */
export function plainInr(value: unknown, places?: unknown): string {
  return withRupee(formatAmount(value, places));
}

/** The same for a price, which may be finer than the amounts that the firm writes. */
export function plainPrice(value: unknown, places: number): string {
  return withRupee(wholeDecimal(value, places));
}

function withRupee(figure: string): string {
  return figure.startsWith('-') ? `-₹${figure.slice(1)}` : `₹${figure}`;
}

const formatters = new Map<string, Intl.NumberFormat>();

/** Groups the digits as in India: 12,34,567. A format is costly to make, so each is made once. */
export function indianFormat(
  minimumFractionDigits: number,
  maximumFractionDigits = minimumFractionDigits,
): Intl.NumberFormat {
  const key = `${minimumFractionDigits}-${maximumFractionDigits}`;
  let formatter = formatters.get(key);
  if (!formatter) {
    formatter = new Intl.NumberFormat('en-IN', {
      minimumFractionDigits,
      maximumFractionDigits,
      signDisplay: 'negative',
    });
    formatters.set(key, formatter);
  }
  return formatter;
}

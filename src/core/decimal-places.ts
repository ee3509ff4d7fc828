/** No firm writes more decimals; what lies beyond them is noise of a calculation. */
export const finestPlaces = 5;

/**
 * The number of decimal places that a firm may choose, 0 to 5. It stands in a file of its own
 * because the settings store needs it, and the number formats need the settings store.
 */
export function clampDecimals(value: unknown, whenUnset = 2): number {
  if (value === null || value === undefined || String(value).trim() === '') return whenUnset;
  const places = Math.floor(Number(value));
  return Number.isFinite(places) ? Math.min(Math.max(places, 0), finestPlaces) : whenUnset;
}

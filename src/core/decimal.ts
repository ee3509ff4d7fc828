import { textOf } from './answers';
import { clampDecimals, finestPlaces } from './decimal-places';
import type { JsonRecord } from './json';
import {
  add,
  divide,
  multiply,
  round,
  type Scaled,
  scaledOf,
  subtract,
  toText,
  zero,
} from './scaled';
import { getFirmSettings } from './settings';
import { digitsIn } from './typed-text';

export { clampDecimals } from './decimal-places';

/** What fields, records and files bring where a number is meant. */
export type DecimalInput = string | number | null | undefined;

const plainDecimal = /^[+-]?(\d+(\.\d*)?|\.\d+)$/;
const amountText = /^-?\d+(\.\d+)?$/;
const exponentForm = /^([+-]?)(\d*)(?:\.(\d*))?e([+-]?\d+)$/i;
const leadingNumber = /^[+-]?(\d+(\.\d*)?|\.\d+)(e[+-]?\d+)?/i;

/** The text of anything, without grouping commas and outer blanks. */
function ungrouped(value: unknown): string {
  if (typeof value === 'string') return value.replaceAll(',', '').trim();
  if (value === null || value === undefined) return '';
  try {
    return String(value).replaceAll(',', '').trim();
  } catch {
    return '';
  }
}

/** A plain decimal text for any value; "0" for what is no finite number. */
export function normalizeDecimal(value: unknown): string {
  if (typeof value === 'number') {
    if (!Number.isFinite(value) || value === 0) return '0';
    const text = String(value);
    return text.includes('e') ? expandExponent(text) : text;
  }
  const text = ungrouped(value);
  if (plainDecimal.test(text)) return Number.isFinite(Number(text)) ? text : '0';
  if (exponentForm.test(text)) return expandExponent(text);
  return text === '' ? '0' : normalizeDecimal(Number(text));
}

/** 1.5e-7 as 0.00000015. */
export function expandExponent(text: string): string {
  const [, sign = '', whole = '', fraction = '', exponent = ''] = exponentForm.exec(text) ?? [];
  // An exponent that no number reaches would otherwise be written out as millions of zeros.
  const size = Number(text);
  if (!Number.isFinite(size) || size === 0) return '0';
  const digits = (whole + fraction).replace(/^0+/, '');
  const point = digits.length - fraction.length + Number(exponent);
  if (point <= 0) return `${sign}0.${'0'.repeat(-point)}${digits}`;
  if (point >= digits.length) return sign + digits.padEnd(point, '0');
  return `${sign}${digits.slice(0, point)}.${digits.slice(point)}`;
}

function exact(value: unknown): Scaled {
  return scaledOf(normalizeDecimal(value));
}

function asNumber(value: Scaled, places?: number): number {
  const number = Number(toText(places === undefined ? value : round(value, clampPlaces(places))));
  return Number.isFinite(number) ? number : 0;
}

function clampPlaces(places: unknown): number {
  return Math.min(Math.max(Math.floor(Number(places)) || 0, 0), 8);
}

/** Decimal text with exactly this many places, 0 to 8; halves are rounded away from zero. */
export function roundDecimal(value: unknown, places: unknown = 2): string {
  return toText(round(exact(value), clampPlaces(places)));
}

export function roundToNumber(value: unknown, places?: number): number {
  return asNumber(exact(value), places ?? getFirmSettings().amount_decimal);
}

export function addDecimal(a: unknown, b: unknown, places?: number): number {
  return asNumber(add(exact(a), exact(b)), places);
}

export function subtractDecimal(a: unknown, b: unknown, places?: number): number {
  return asNumber(subtract(exact(a), exact(b)), places);
}

export function multiplyDecimal(a: unknown, b: unknown, places?: number): number {
  return asNumber(multiply(exact(a), exact(b)), places);
}

/** Exact: whoever shows or adds amounts rounds them, once. */
export function percentOfDecimal(base: DecimalInput, rate: DecimalInput): number {
  return multiplyDecimal(multiplyDecimal(base, rate), 0.01);
}

/**
 * Rounded to two places more first: 0.124996 becomes 0.1250 and then 0.13. A division by zero gives 0.
 */
export function divideDecimal(a: unknown, b: unknown, places = 6): number {
  return asNumber(divide(exact(a), exact(b), clampPlaces(places) + 2), places);
}

/** The exact sum. Every total of money or quantities goes through it. */
export function sumDecimals(values: Iterable<unknown>, places?: number): number {
  let counted = 0;
  let others = zero;
  for (const value of values) {
    const sum = counted + smallParts(value);
    if (Number.isSafeInteger(sum)) counted = sum;
    else others = add(others, exact(value));
  }
  return asNumber(add({ digits: BigInt(counted), scale: finestPlaces }, others), places);
}

const partsInOne = 10 ** finestPlaces;

/**
 * How many hundred-thousandths a usual amount has. Counted so, the thousands of a report are added many times as fast,
 * and as exactly. None where a number could not tell all of its digits.
 */
function smallParts(value: unknown): number {
  const isShort = typeof value === 'string' && value.length < 16 && amountText.test(value);
  const number = isShort ? Number(value) : value;
  if (typeof number !== 'number') return Number.NaN;
  const parts = Math.round(number * partsInOne);
  return Math.abs(parts) < 1e15 && parts / partsInOne === number ? parts : Number.NaN;
}

/** Money is booked to the paisa at least, however few decimals the firm shows. */
export function bookedPlaces(places: unknown = getFirmSettings().amount_decimal): number {
  return Math.max(clampDecimals(places), 2);
}

/** An amount that was typed, as it is booked. */
export function bookedAmount(typed: unknown): number {
  return roundToNumber(toNumber(typed), bookedPlaces());
}

/** With these places, or with its own where it has more: what was agreed on is not cut. */
export function wholeDecimal(value: unknown, places: number): string {
  const text = roundDecimal(value, places);
  return toNumber(text) === toNumber(value) ? text : normalizeDecimal(value);
}

/** An amount with the firm's decimal places, ungrouped. */
export function formatAmount(value: unknown, places?: unknown): string {
  return roundDecimal(value, clampDecimals(places ?? getFirmSettings().amount_decimal));
}

/** A quantity with the firm's decimal places, ungrouped. */
export function formatQty(value: unknown, places?: unknown): string {
  return roundDecimal(value, clampDecimals(places ?? getFirmSettings().qty_decimal));
}

/**
 * What remains of a text while it is typed into an amount field; "12." may go on to be "12.5". Where there are no
 * decimals the point ends the number: 2.5 pieces are 2, not 25.
 */
export function sanitizeDecimalInput(
  typed: string | null | undefined,
  places: unknown,
  negativeAllowed = false,
): string {
  const text = typed ?? '';
  const sign = negativeAllowed && text.startsWith('-') ? '-' : '';
  const allowed = clampDecimals(places);
  const point = text.indexOf('.');
  if (point < 0) return sign + digitsIn(text);
  const whole = digitsIn(text.slice(0, point));
  if (allowed === 0) return sign + (whole || '0');
  return `${sign}${whole}.${digitsIn(text.slice(point)).slice(0, allowed)}`;
}

/** The number that a text begins with, as plain decimal text: "12 pcs" is 12, "pcs" is 0. */
function leadingDecimal(value: unknown): string {
  if (typeof value === 'number') return normalizeDecimal(value);
  return normalizeDecimal(leadingNumber.exec(ungrouped(value))?.[0]);
}

export function toNumber(value: unknown): number {
  return typeof value === 'number' && Number.isFinite(value)
    ? value
    : Number(leadingDecimal(value));
}

export function isNotZero(value: unknown): boolean {
  return toNumber(value) !== 0;
}

/** The text of the first of these fields that holds a number other than zero: a price of 0 is none. */
export function firstNotZero(row: object, fields: readonly string[]): string {
  return textOf(fields.map((field) => (row as JsonRecord)[field]).find(isNotZero));
}

/** `toNumber` with every digit kept, for calculations of several steps. */
export function toScaled(value: unknown): Scaled {
  if (value === undefined || value === null || value === '' || value === 0) return zero;
  // Nearly every value of a document is written like this and needs no cleaning.
  const isPlain = typeof value === 'string' && value.length < 100 && amountText.test(value);
  return scaledOf(isPlain ? value : leadingDecimal(value));
}

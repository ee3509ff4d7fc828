/**
 * Exact numbers: an integer of any size and the number of its digits that stand after the point.
 * Sums of many amounts stay in this form until the end, so that nothing is lost or written out
 * on the way.
 */
export interface Scaled {
  readonly digits: bigint;
  readonly scale: number;
}

export const zero: Scaled = { digits: 0n, scale: 0 };
export const one: Scaled = { digits: 1n, scale: 0 };
export const two: Scaled = { digits: 2n, scale: 0 };
export const hundred: Scaled = { digits: 100n, scale: 0 };

const powers: bigint[] = [];

function powerOfTen(exponent: number): bigint {
  powers[exponent] ??= 10n ** BigInt(exponent);
  return powers[exponent];
}

/** Takes a plain decimal text: an optional sign, at least one digit, at most one point. */
export function scaledOf(decimal: string): Scaled {
  const point = decimal.indexOf('.');
  if (point < 0) return { digits: BigInt(decimal), scale: 0 };
  const whole = decimal.slice(0, point);
  const fraction = decimal.slice(point + 1);
  return { digits: BigInt(whole + fraction), scale: fraction.length };
}

export function toText({ digits, scale }: Scaled): string {
  const unsigned = (digits < 0n ? -digits : digits).toString().padStart(scale + 1, '0');
  const sign = digits < 0n ? '-' : '';
  if (scale === 0) return sign + unsigned;
  const point = unsigned.length - scale;
  return `${sign}${unsigned.slice(0, point)}.${unsigned.slice(point)}`;
}

function widen({ digits, scale }: Scaled, wanted: number): bigint {
  return scale === wanted ? digits : digits * powerOfTen(wanted - scale);
}

export function add(a: Scaled, b: Scaled): Scaled {
  const scale = Math.max(a.scale, b.scale);
  return { digits: widen(a, scale) + widen(b, scale), scale };
}

export function negate({ digits, scale }: Scaled): Scaled {
  return { digits: -digits, scale };
}

export function subtract(a: Scaled, b: Scaled): Scaled {
  const scale = Math.max(a.scale, b.scale);
  return { digits: widen(a, scale) - widen(b, scale), scale };
}

export function multiply(a: Scaled, b: Scaled): Scaled {
  return { digits: a.digits * b.digits, scale: a.scale + b.scale };
}

/** Negative, zero or positive, as a is below, equal to or above b. */
export function compare(a: Scaled, b: Scaled): number {
  const { digits } = subtract(a, b);
  return digits === 0n ? 0 : digits < 0n ? -1 : 1;
}

export function smaller(a: Scaled, b: Scaled): Scaled {
  return compare(a, b) > 0 ? b : a;
}

export function isPositive({ digits }: Scaled): boolean {
  return digits > 0n;
}

export function atLeastZero(value: Scaled): Scaled {
  return isPositive(value) ? value : zero;
}

/** The quotient of two integers, a half taken away from zero. */
function roundedQuotient(numerator: bigint, denominator: bigint): bigint {
  const quotient = numerator / denominator;
  const rest = numerator % denominator;
  const twice = (rest < 0n ? -rest : rest) * 2n;
  if (twice < (denominator < 0n ? -denominator : denominator)) return quotient;
  return numerator < 0n === denominator < 0n ? quotient + 1n : quotient - 1n;
}

/** Exactly this many places, halves rounded away from zero. */
export function round(value: Scaled, places: number): Scaled {
  if (value.scale === places) return value;
  const digits =
    value.scale < places
      ? widen(value, places)
      : roundedQuotient(value.digits, powerOfTen(value.scale - places));
  return { digits, scale: places };
}

/** The whole number at or below the value. */
export function floor({ digits, scale }: Scaled): Scaled {
  const unit = powerOfTen(scale);
  return { digits: digits / unit - (digits % unit < 0n ? 1n : 0n), scale: 0 };
}

/** The whole number at or above the value. */
export function ceil(value: Scaled): Scaled {
  return negate(floor(negate(value)));
}

/** The quotient with exactly this many places. A division by zero gives zero. */
export function divide(a: Scaled, b: Scaled, places: number): Scaled {
  if (b.digits === 0n) return { digits: 0n, scale: places };
  const numerator = a.digits * powerOfTen(b.scale + places);
  const denominator = b.digits * powerOfTen(a.scale);
  return { digits: roundedQuotient(numerator, denominator), scale: places };
}

/** Rounded once, from the exact product: a paisa more or less would show in the books. */
export function percentOf(base: Scaled, percent: Scaled, places: number): Scaled {
  const { digits, scale } = multiply(base, percent);
  return round({ digits, scale: scale + 2 }, places);
}

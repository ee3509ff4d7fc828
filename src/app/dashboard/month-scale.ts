import { formatInr } from '@/core/rupees';

/** Where amounts stand in a drawing, in per cent of its height. */
export interface Scale {
  zero: number;
  /** A round amount to compare with, unless there is nothing to draw. */
  mark: { amount: number; at: number } | undefined;
  /** The place of a bar. However short, it can be seen. */
  barOf: (amount: number) => { bottom: string; height: string; minHeight: number };
}

export function scaleOf(amounts: readonly number[]): Scale {
  const top = Math.max(0, ...amounts);
  const bottom = Math.min(0, ...amounts);
  const share = (amount: number) => (100 * amount) / (top - bottom || 1);
  const zero = share(-bottom);
  const mark = roundAmount(Math.max(top, -bottom)) * (top >= -bottom ? 1 : -1);
  return {
    zero,
    mark: mark ? { amount: mark, at: zero + share(mark) } : undefined,
    barOf: (amount) => ({
      bottom: `${zero + Math.min(0, share(amount))}%`,
      height: `${Math.abs(share(amount))}%`,
      minHeight: amount === 0 ? 0 : 1,
    }),
  };
}

/** The largest 1, 2 or 5 with noughts that is not above an amount. */
function roundAmount(amount: number): number {
  if (amount < 1) return 0;
  const unit = 10 ** Math.floor(Math.log10(amount));
  const step = [5, 2, 1].find((each) => each * unit <= amount) ?? 1;
  return step * unit;
}

const lakh = 1e5;
const crore = 1e7;

/** A round amount as people say it: ₹50,000, ₹2 L, ₹1 Cr. */
export function shortInr(amount: number): string {
  const size = Math.abs(amount);
  if (size >= crore) return `${formatInr(amount / crore, 0)} Cr`;
  return size >= lakh ? `${formatInr(amount / lakh, 0)} L` : formatInr(amount, 0);
}

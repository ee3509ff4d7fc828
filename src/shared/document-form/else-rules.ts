import { toNumber } from '@/core/decimal';
import type { JsonRecord } from '@/core/json';

/**
 * "This field, else that one" means one of three things, and which one decides what a zero or an
 * empty text does: a discount of 0 is a discount, a price of 0 is none.
 */
export type ElseRule = (value: unknown) => boolean;

/** The field is there, whatever it holds. */
export const isPresent: ElseRule = (value) => value !== undefined;

/** It holds something; a zero is something. */
export const isFilled: ElseRule = (value) =>
  value !== undefined && value !== null && String(value).trim() !== '';

/** It holds a number other than zero. */
export const isNotZero: ElseRule = (value) => toNumber(value) !== 0;

/** The first value that the rule lets pass. */
export function firstThat(passes: ElseRule, ...values: unknown[]): unknown {
  return values.find(passes);
}

export function firstFieldThat(
  passes: ElseRule,
  record: object | null | undefined,
  fields: readonly string[],
): unknown {
  const source = (record ?? {}) as JsonRecord;
  return firstThat(passes, ...fields.map((field) => source[field]));
}

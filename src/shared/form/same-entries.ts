import { replaceEqualDeep } from '@tanstack/react-query';

/** What was entered may be what stood there before, in another object. */
export function areSame(entries: unknown, others: unknown): boolean {
  return replaceEqualDeep(entries, others) === entries;
}

import { monthNumbers } from '@/core/dates';
import { plainDigits } from '@/core/typed-text';

const complete = /^(\d{1,2})[-/. ](\d{1,2})[-/. ](\d{4}|\d{2})$/;
const digitsOnly = /^(\d{2})(\d{2})(\d{4}|\d{2})$/;
const iso = /^(\d{4})-(\d{2})-(\d{2})$/;

function datePartsIn(text: string): [year: number, month: number, day: number] | undefined {
  const typed = plainDigits(text.trim()).replace(/[a-z]{3}/i, (name) => {
    const month = monthNumbers[name.toLowerCase()];
    return month ? String(month).padStart(2, '0') : name;
  });
  const dayFirst = complete.exec(typed) ?? digitsOnly.exec(typed);
  const parts = dayFirst?.slice(1).reverse() ?? iso.exec(typed)?.slice(1);
  return parts?.map(Number) as ReturnType<typeof datePartsIn>;
}

/**
 * A date as people type it, day first: 5-7-26, 05/07/2026, 050726, 5-Jul-26. Undefined when it is not a whole
 * date of the calendar; a missing year is never guessed, it decides in which books a voucher lands.
 * While somebody is typing, the year 20 may still become 2026: then only four digits count.
 */
export function readTypedDate(text: string, isTyping = false): string | undefined {
  const parts = datePartsIn(text);
  if (!parts) return undefined;
  const [year, month, day] = parts;
  if (isTyping && year < 100) return undefined;
  const date = new Date(Date.UTC(year < 100 ? 2000 + year : year, month - 1, day));
  if (date.getUTCMonth() !== month - 1 || date.getUTCDate() !== day) return undefined;
  return date.toISOString().slice(0, 10);
}

/** What to say about a text that is no date. */
export function dateComplaint(text: string): string {
  const [, month = 0] = datePartsIn(text) ?? [];
  // With a thirteenth month, it was written in another order.
  return month >= 1 && month <= 12
    ? `There is no such day as ${text.trim()}.`
    : 'Please enter the date as DD-MM-YYYY.';
}

/** The same about a date field that has such a text, where there is one; it gets the focus. */
export function complainOfDateIn(fields: Element | null): string | undefined {
  const unread = fields?.querySelector<HTMLInputElement>('[data-unread]');
  unread?.focus();
  unread?.select();
  return unread ? dateComplaint(unread.value) : undefined;
}

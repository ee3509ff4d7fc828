/** The digits of Gujarati, Hindi and the other scripts of India; each of them has its zero at a place that ends in 6. */
const indianDigit = /(?=[\u0966-\u0D6F])\p{Nd}/gu;

/** With 0 to 9 for the digits of every Indian script. */
export function plainDigits(text: string): string {
  return text.replace(indianDigit, (digit) => String((digit.charCodeAt(0) % 16) - 6));
}

export function digitsIn(text: string): string {
  return plainDigits(text).replace(/\D/g, '');
}

/** An Indian number loses its country code: cut at its end, a pasted +91 98250 12345 would be a stranger's. */
export function phoneDigits(text: string): string {
  const digits = digitsIn(text);
  return /^(?:00)?91(\d{10})$/.exec(digits)?.[1] ?? digits;
}

/** GSTIN, PAN, IFSC and their like, which are often copied in groups. */
export function officialCode(text: string): string {
  return plainDigits(text).replace(/\s/g, '').toUpperCase();
}

const joiners = /[\u200B-\u200D]/g;

/**
 * One form for all ways to write the same: a letter of Hindi is one sign or two, joiners between letters are
 * not to be seen, and small letters count as capitals.
 */
export function comparable(text: string): string {
  return text.normalize('NFC').replace(joiners, '').toLowerCase();
}

export function isSameText(a: string, b: string): boolean {
  return comparable(a.trim()) === comparable(b.trim());
}

/** Tells of some texts whether one of them holds what is searched for. A blank search finds everything. */
export function finding(search: string): (texts: readonly (string | undefined)[]) => boolean {
  const sought = comparable(search.trim());
  return (texts) => texts.some((text = '') => comparable(text).includes(sought));
}

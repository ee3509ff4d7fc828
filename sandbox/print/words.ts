/*
 * Spells an amount in English words with Indian units: amountInWords splits it into rupees and
 * paise, and wordsOf turns each into a list of words.
 */
import { roundDecimal } from '@/core/decimal';

const small = [
  ...['', 'One', 'Two', 'Three', 'Four', 'Five', 'Six', 'Seven', 'Eight', 'Nine', 'Ten'],
  ...['Eleven', 'Twelve', 'Thirteen', 'Fourteen', 'Fifteen', 'Sixteen', 'Seventeen', 'Eighteen'],
  'Nineteen',
];
const tens = ['Twenty', 'Thirty', 'Forty', 'Fifty', 'Sixty', 'Seventy', 'Eighty', 'Ninety'];

/**
 * Largest first, because wordsOf takes the first size that fits.
 */
const groups: [size: number, name: string][] = [
  [10_000_000, 'Crore'],
  [100_000, 'Lakh'],
  [1000, 'Thousand'],
  [100, 'Hundred'],
];

/**
 * Both the count of a unit and the rest are spelled by recursion: 205000 is 2 Lakh and 5000, which
 * becomes Two Lakh Five Thousand. Zero gives an empty list.
 */
function wordsOf(number: number): string[] {
  for (const [size, name] of groups) {
    if (number >= size)
      return [...wordsOf(Math.floor(number / size)), name, ...wordsOf(number % size)];
  }
  // The list of tens starts at Twenty, hence the 2: 45 takes index 2, Forty, then Five.
  if (number >= 20) return [tens[Math.floor(number / 10) - 2] ?? '', ...wordsOf(number % 10)];
  return number > 0 ? [small[number] ?? ''] : [];
}

/** An amount as it is written out below a bill: Rupees Two Lakh Five and Fifty Paise Only. */
export function amountInWords(amount: unknown): string {
  // The sign is dropped, so a negative amount reads like a positive one.
  const [rupees = '', paise = ''] = roundDecimal(amount, 2).replace('-', '').split('.');
  const whole = wordsOf(Number(rupees));
  const part = wordsOf(Number(paise));
  return [
    ...['Rupees', ...(whole.length > 0 ? whole : ['Zero'])],
    ...(part.length > 0 ? ['and', ...part, 'Paise'] : []),
    'Only',
  ].join(' ');
}

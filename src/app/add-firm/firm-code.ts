/**
 * Cuts a name into words, drops the fillers from names of three or more, and builds the code from
 * the rest: six letters of a single word, two from each of two words, otherwise up to eight
 * initials.
 */
const fillers = new Set(['AND', 'THE', 'OF', 'IN', 'FOR', 'TO', 'A', 'AN']);

/** A short code proposed from a firm's name; a name in another script than Latin gives none. */
export function abbreviateFirmCode(name: string): string {
  const plain = name.replace(/[^A-Za-z0-9\s]/g, ' ').trim();
  const words = plain ? plain.split(/\s+/) : [];
  return codeOf(words.length > 2 ? withoutFillers(words) : words).toUpperCase();
}

function withoutFillers(words: readonly string[]): readonly string[] {
  const telling = words.filter((word) => !fillers.has(word.toUpperCase()));
  return telling.length >= 2 ? telling : words;
}

function codeOf(words: readonly string[]): string {
  const [first = '', second = ''] = words;
  if (words.length === 1) return first.slice(0, 6);
  // A one-letter word cannot give two letters, so 'Z Stores' falls through to the initials, ZS.
  if (words.length === 2 && first.length > 1 && second.length > 1) {
    return first.slice(0, 2) + second.slice(0, 2);
  }
  return words
    .slice(0, 8)
    .map((word) => word[0])
    .join('');
}

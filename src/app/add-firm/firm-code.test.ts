/*
 * Pins the proposed code for short, long, dotted and non-Latin names, and for names made mostly of
 * filler words.
 */
import { expect, test } from 'vitest';
import { abbreviateFirmCode } from './firm-code';

test.each([
  ['ABC Trading Co', 'ATC'],
  ['The Bank of India', 'BAIN'],
  ['R.K. Enterprises', 'RKE'],
  ['A to Z Stores', 'ZS'],
  ['The Of', 'THOF'],
  ['Sunrise', 'SUNRIS'],
  ['one two three four five six seven eight nine ten', 'OTTFFSSE'],
  ['અંબિકા', ''],
  [' ', ''],
])('%s becomes %s', (name, code) => expect(abbreviateFirmCode(name)).toBe(code));

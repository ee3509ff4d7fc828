/*
 * Pins down how the picker matches: which options a text finds, which one Enter would mean, which
 * one a value selects and what an avatar shows. The cases share one small list, except where the
 * order or an odd label matters.
 */
import { expect, test } from 'vitest';
import { avatarLetters, meantOption, searchOptions, selectedOption } from './options';

const options = [
  { value: 14, label: 'Copper wire' },
  { value: 15, label: 'Ceiling fan', code: 'AB-15' },
  { value: '15', label: 'Switch', badge: 'Rabkavi' },
  { value: 16, label: 'Lamp', sublabel: 'Rate: ₹15' },
];

test.each([
  ['a code and a badge, blanks cut off', ' ab ', ['Ceiling fan', 'Switch']],
  ['the second line', '₹15', ['Lamp']],
  ['only blanks', '  ', options.map((option) => option.label)],
  ['nothing', 'zinc', []],
])('searching finds %s', (_, text, labels) =>
  expect(searchOptions(options, text).map((option) => option.label)).toEqual(labels),
);

test.each([
  ['101', { label: 'Wire', code: '101' }],
  ['101 ', { label: 'Wire', alias: '101' }],
  ['wire', { label: 'Wire' }],
  ['010', { label: 'Pipe 0101' }],
  ['110', undefined],
])('%s means no other option that holds it', (search, named) => {
  // Stands first and begins with 101, so taking the first hit would fail: 101 must win by
  // equality. For 010 nothing is equal, and only 0101 has a word that begins so, as 1010 holds it
  // further in.
  const longer = { value: 1, label: 'Wire 1010', code: '1010' };
  const meant = named && { value: 2, ...named };
  expect(meantOption(meant ? [longer, meant] : [longer], search)).toBe(meant);
});

test.each([
  ['a text among numbers, the first of equals', '15', 'Ceiling fan'],
  ['an id that is not loaded', 99, undefined],
  ['an empty text', '', undefined],
])('the value selects %s', (_, value, label) =>
  expect(selectedOption(options, value)?.label).toBe(label),
);

test('zero is a value', () => {
  expect(selectedOption([{ value: 0, label: 'None' }], 0)?.label).toBe('None');
});

// Signs are dropped before the cut, so [P-12] Hammer becomes P12Hammer and then P1.
test.each([
  [{ value: 1, label: 'Lamp', code: 'x9-1' }, 'X9'],
  [{ value: 1, label: 'p' }, 'P'],
  [{ value: 1, label: '[P-12] Hammer' }, 'P1'],
  [{ value: 1, label: '' }, 'IT'],
])('avatar of %o', (option, letters) => expect(avatarLetters(option)).toBe(letters));

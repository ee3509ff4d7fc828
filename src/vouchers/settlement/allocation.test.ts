/*
 * Checks that an amount is handed out in the order of the candidates, and how much room one of
 * them has beside the others.
 */
import { expect, test } from 'vitest';
import { allocatedTotal, allocateInOrder, roomFor } from './allocation';

/** In descending order of their ids, which an object would turn round. */
const candidates = (...open: number[]) => open.map((each, at) => ({ id: `${9 - at}`, open: each }));

// Of 4000, the first takes 1500 and the third the 2500 that are left; the second has nothing open
// and gets no key.
test.each([
  [1000, [600, 700], { 9: 600, 8: 400 }],
  [500, [200, 100], { 9: 200, 8: 100 }],
  [300, [500, 100, 50], { 9: 300 }],
  [4000, [1500, 0, 3000], { 9: 1500, 7: 2500 }],
  [0.3, [0.1, 0.2, 5], { 9: 0.1, 8: 0.2 }],
  [-5, [10], {}],
])('%d set against %j', (amount, open, chosen) => {
  expect(allocateInOrder(amount, candidates(...open), 2)).toEqual(chosen);
});

// For '1' only the 200.20 of the others counts: 500 - 200.20 = 299.80. An empty text adds nothing,
// and a negative rest, 100 - 300.30, is raised to 0.
test('a candidate has the room that the others leave, whatever it has itself', () => {
  const chosen = { 1: '100.10', 2: 200.2, 3: '' };
  expect(allocatedTotal(chosen, 2)).toBe(300.3);
  expect(roomFor('1', 500, chosen, 2)).toBe(299.8);
  expect(roomFor('3', 300.3, chosen, 2)).toBe(0);
  expect(roomFor('3', 100, chosen, 2)).toBe(0);
});

/*
 * Checks how an answer becomes rows with page information: stated `meta` goes first, then figures
 * derived from total and offset, and the requested page counts only for a plain list.
 */
import { expect, test } from 'vitest';
import { paginated, payloadOf } from './read-payload';

/**
 * A new array for each case: payloadOf fixes `meta` on the array itself, and fixing another one
 * there would throw.
 */
const twoRows = () => [{ id: 1 }, { id: 2 }];

test.each([
  [
    'an offset instead of a page',
    { data: { total: 60, limit: 25, offset: 50, rows: twoRows() } },
    { total: 60, page: 3, per_page: 25, last_page: 3, offset: 50 },
  ],
  [
    'nothing found',
    { data: { total: 0, limit: 25, rows: [] } },
    { total: 0, page: 1, per_page: 25, last_page: 1, offset: 0 },
  ],
  [
    'stated, partly as text',
    { data: twoRows(), meta: { total: '60', page: 2, last_page: 3, per_page: 'x' } },
    { total: 60, page: 2, per_page: 25, last_page: 3, offset: 0 },
  ],
  [
    'a plain list',
    { data: twoRows() },
    { total: 2, page: 4, per_page: 25, last_page: 1, offset: 0 },
  ],
])('%s', (_, answer, meta) => {
  // Page 4 is asked each time, but offset 50 at 25 a page gives 50 / 25 + 1 = 3.
  const payload = payloadOf(answer);
  expect(paginated(payload, { page: 4 }).meta).toEqual(meta);
});

test('a record without an envelope is its own payload', () => {
  expect(payloadOf({ is_register: 1 })).toEqual({ is_register: 1 });
});

test('a paged list also answers to `data`, unseen by copies and comparisons', () => {
  const payload = payloadOf({ data: twoRows(), meta: { total: 2 } }) as { data?: unknown };
  expect(payload.data).toBe(payload);
  expect(Object.keys(payload)).toEqual(['0', '1']);
});

test('a null among the rows is passed over', () => {
  expect(paginated({ data: [null, { id: 1 }] }, {}).data).toEqual([{ id: 1 }]);
});

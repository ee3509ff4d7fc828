import { expect, test } from 'vitest';
import { billIn } from './draft';

const soap = { item_name: 'Soap' };
const oil = { item_name: 'Oil' };

test.each([
  ['a list', [soap, oil], [0, 1]],
  ['a list with empty lines', [null, soap, [], {}, oil], [1, 4]],
  ['kept by their places', { 0: soap, 3: oil }, [0, 3]],
  ['missing', null, []],
])('the lines of a scanned bill are %s', (_, items, places) => {
  const lines = billIn({ draftId: 7, items })?.items;
  expect(lines?.map(({ item_index }) => item_index)).toEqual(places);
  expect(lines).toMatchObject([soap, oil].slice(0, places.length));
});

test.each([null, 'OK', { status: true, message: 'Done' }])('no bill in %o', (answer) =>
  expect(billIn(answer)).toBeUndefined(),
);

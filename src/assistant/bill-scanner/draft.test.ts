/*
 * Feeds `billIn` answers in the shapes it must accept and checks the lines, amounts and supplier
 * state that come out.
 */
import { expect, test } from 'vitest';
import { billIn } from './draft';

const soap = { item_name: 'Soap' };
const oil = { item_name: 'Oil' };

// `places` are positions in the answer, not in the result: dropping null, [] and {} from five
// entries leaves 1 and 4.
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

test('amounts of a scanned bill are read as they are printed', () => {
  const items = [{ rate: 'INR 100.00', total_amount: '₹1,180.00', qty: '10 PCS' }];
  expect(billIn({ draftId: 7, items, grandTotal: '₹ 1,180.00', cgstTotal: 90 })).toMatchObject({
    grandTotal: '1,180.00',
    cgstTotal: 90,
    items: [{ rate: '100.00', total_amount: '1,180.00', qty: '10 PCS' }],
  });
});

// A code in the told text wins, then a state's full name, then the GSTIN's first two digits.
// "State Code: 27" therefore beats 24, while "GUJ" is no full name and falls back to 24.
test.each([
  ['24 aaaca 6612 z1zx', 'Rajasthan', '08'],
  ['24AAACA6612Z1ZX', 'State Code: 27', '27'],
  ['24AAACA6612Z1ZX', 'GUJ', '24'],
  ['24AAACA6612Z1ZX', undefined, '24'],
])('the supplier of a scanned bill, %s in %s, sits in state %s', (supplierGstin, told, code) =>
  expect(billIn({ draftId: 7, supplierGstin, supplierStateCode: told })).toMatchObject({
    supplierGstin: '24AAACA6612Z1ZX',
    supplierStateCode: code,
  }),
);

test.each([null, 'OK', { status: true, message: 'Done' }])('no bill in %o', (answer) =>
  expect(billIn(answer)).toBeUndefined(),
);

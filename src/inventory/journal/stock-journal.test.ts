import { expect, test } from 'vitest';
import { getFirmSettings } from '@/core/settings';
import { renumbered } from '@/shared/voucher-number/voucher-number';
import { kitLines } from '../kits/kits';
import {
  type JournalContext,
  type JournalValues,
  journalBody,
  journalNumber,
  journalTotals,
  lacksLots,
  newJournal,
  storedJournal,
  wholeJournal,
} from './stock-journal';

const settings = getFirmSettings();
/**
 * The item's unit, BOX, is not in `units`, so a line can only get that name from the item. Its
 * `stock_eff` of 2 means batches and applies to lines that bring none of their own.
 */
const context: JournalContext = {
  items: [{ id: 45, item_name: 'Sunflower Oil', unit_id: 2, unit_name: 'BOX', stock_eff: 2 }],
  units: [{ id: 1, unit_name: 'PCS' }],
  locations: [{ id: 3, location_name: 'Rack A' }],
  settings,
};
/**
 * The case's fields are spread last and win over the defaults. With the usual quantity of 4, an
 * amount of 150 gives a price of 37.5.
 */
const stored = (line: object, header: object = {}) =>
  storedJournal({ ...header, itemList: [{ id: 9, item_id: 45, qty: 4, ...line }] }, context);
const sent = (values: JournalValues) => journalBody(values, settings);

// What counts is whether a list of lines is there, not whether it is filled: the first answer
// holds an empty one and is still taken. The row stands in only when it has lines itself.
test.each([
  ['a voucher', { id: 7, itemList: [] }, [], { id: 7, itemList: [] }],
  ['nothing, for a row with lines', [], [{ item_id: 1 }], { id: 5, itemList: [{ item_id: 1 }] }],
  ['nothing, for a row without', null, [], undefined],
  ['a voucher whose lines are missing', { id: 7 }, [], undefined],
])('the answer holds %s', (_, answer, itemList, whole) => {
  expect(wholeJournal(answer, { id: 5, itemList })).toEqual(whole);
});

// For 100.01 the price becomes 100.01 / 4 = 25.0025; cut to 25.00 it would send back 100.00. A
// stored price wins over the amount, so 10.005 is not replaced by 40 / 4. An explicit `stock_eff`
// of 0 beats the item's 2, drops the lots and is sent as 1.
test.each([
  ['a price that follows from the amount', { amount: 150 }, { price: 37.5, taxable_amount: 150 }],
  ['an amount that no whole price gives', { amount: 100.01 }, { taxable_amount: 100.01 }],
  ['an amount that the service has rounded', { price: 10.005, amount: 40 }, { price: 10.005 }],
  [
    'goods out of batches that are JSON text',
    {
      p_or_m: '-1',
      stock_detail: '[{"location_id":3,"batch_no":"","qty":4,"unique_id":17}]',
    },
    {
      in_out_type: 'OUT',
      stock_eff: 2,
      stock_detail: [
        {
          location_id: 3,
          location_name: 'Rack A',
          batch_no: 'GB',
          batch_qty: 4,
          unique_id: '17',
          expiry_date: '',
        },
      ],
    },
  ],
  ['batches that cannot be read', { stock_detail: '{{' }, { stock_eff: 2, stock_detail: [] }],
  [
    'goods without stock',
    { stock_eff: 0, stock_trans: [{ batch_no: 'B1', qty: 4 }] },
    { stock_eff: 1, stock_detail: [] },
  ],
  [
    'goods without batches at the place to which they were carried',
    { stock_eff: 1, stock_detail: [{ location_id: 3, batch_no: 'GB', batch_qty: 4 }] },
    { stock_eff: 1, stock_detail: [{ location_id: 3, batch_no: 'GB', batch_qty: 4 }] },
  ],
  [
    'what the product list completes',
    {},
    { item_name: 'Sunflower Oil', item_type: 1, unit_id: 2, unit_name: 'BOX' },
  ],
])('a stored line with %s is sent whole', (_, line, body) => {
  // `toMatchObject` ignores fields that a case does not name, but compares arrays in full length,
  // so an empty `stock_detail` proves that no lot is sent.
  expect(sent(stored(line)).itemData[0]).toMatchObject(body);
});

test.each([
  ['its number', { trans_no: 7 }, 'STJV/0007', { trans_no: 7, trans_number: 'STJV/0007' }],
  ['a number alone', { trans_number: 'X-7' }, 'X-7', { trans_number: 'X-7' }],
  ['none', {}, 'STJV/Auto', {}],
])('a stored voucher with %s keeps it', (_, header, shown, numbers) => {
  const values = stored({}, header);
  expect(values.trans_number).toBe(shown);
  const { trans_no, trans_number } = sent(values);
  // `toEqual` treats an undefined property as absent, so the voucher without any number matches
  // although both keys are written out here.
  expect({ trans_no, trans_number }).toEqual({ trans_no: undefined, ...numbers });
});

test('a number that is cleared is left to the service', () => {
  const values = newJournal({ series: [], next: {} });
  const typed = { ...values, ...renumbered(values, { trans_no: '12345' }, journalNumber, []) };
  expect(sent(typed)).toMatchObject({ trans_no: 12345, trans_number: 'STJV/12345' });
  const cleared = { ...values, ...renumbered(typed, { trans_no: '' }, journalNumber, []) };
  expect(cleared.trans_number).toBe('STJV/Auto');
  // The keys are compared because the two number fields must be left out altogether; `toEqual`
  // would also accept them as undefined.
  expect(Object.keys(sent(cleared))).toEqual([
    'vou_name_s',
    'trans_prefix',
    'trans_date',
    'remark',
    'itemData',
  ]);
});

const kit = { id: 62, item_name: 'Tool Kit', purchase_price: 0, sales_price: 640 };

test('a kit goes in as its components go out, in exact quantities', () => {
  // The parts differ on purpose: the id stands under either of two names, a quantity may be text,
  // and a name or price may be absent.
  const parts = [
    { component_item_id: 1, qty: 1.1, item_purchase_price: 18.5 },
    { item_id: 2, qty: '1.5', item_name: 'Plier', price: 10 },
    { component_item_id: 3, qty: 1, stock_eff: 3 },
  ];
  // Three kits need 1.1 × 3 = 3.3 of the first part, which plain floating-point multiplication
  // would miss slightly, and 3.3 × 18.5 gives the amount of 61.05.
  const lines = kitLines(kit, parts, 'assemble', 3, 2);
  expect(lines).toMatchObject([
    { item_id: '62', p_or_m: 1, qty: 3, price: 640, item_remark: 'Kit Assembly (IN)' },
    { item_name: 'Item #1', p_or_m: -1, qty: 3.3, amount: 61.05, unit_name: 'NOS' },
    { item_id: '2', qty: 4.5, item_remark: 'Kit Component (OUT): Tool Kit' },
    { qty: 3, stock_eff: 3, lots: [] },
  ]);
  expect(lines.map(lacksLots)).toEqual([false, false, false, true]);
  // Outward is 3.3 + 4.5 + 3 = 10.8. The amount adds both directions without a sign: 1920 for the
  // kits, 61.05 and 45 for the parts, and nothing for the part without a price.
  expect(journalTotals(lines, settings)).toEqual({ inward: 3, outward: 10.8, amount: 2026.05 });
  const apart = kitLines(kit, parts, 'disassemble', 1, 2);
  expect(apart.map(({ in_out_type }) => in_out_type)).toEqual(['OUT', 'IN', 'IN', 'IN']);
});

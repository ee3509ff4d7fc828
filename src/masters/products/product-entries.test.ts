/*
 * Follows a product from its record into the form and back: how figures are written, what
 * productBody makes of the entries of productEntries, which fields change along with another, and
 * how units are labelled. The tests share one set of settings and one HSN row.
 */
import { expect, test } from 'vitest';
import type { Item } from '@/core/product';
import { getFirmSettings } from '@/core/settings';
import {
  followProductChange,
  formatFigure,
  type ProductEntries,
  productBody,
  productEntries,
} from './product-entries';
import { unitOption } from './product-fields';

/**
 * Different decimals for amounts and quantities show up a figure that uses the wrong setting. With
 * three for amounts, the purchase price of 0.0125 in the round trip would change if the form cut
 * it.
 */
const settings = { ...getFirmSettings(), amount_decimal: 3, qty_decimal: 1 };
const entriesOf = (item: Item) => productEntries(item, settings);
/**
 * The rates mix numbers, text and null: '9.00' has to come out like 9, and null is a rate that
 * this code does not have.
 */
const hsnCodes = [{ hsn: 8504, tax_1_per: 18, tax_2_per: 9, tax_3_per: '9.00', tax_4_per: null }];

// 1.005 keeps its third decimal although two are asked for, while 16.369999999999997 loses its
// floating-point tail and reads 16.37. A zero is written out, but what is no number leaves the
// field empty.
test.each([
  ['12.5', 3, '12.500'],
  [1.005, 2, '1.005'],
  [16.369999999999997, 2, '16.37'],
  ['0', 2, '0.00'],
  ['', 2, ''],
  ['none', 2, ''],
  [null, 2, ''],
])('%j with %i decimals reads %j', (value, places, text) => {
  expect(formatFigure(value, places)).toBe(text);
});

// The record has equal values for sales_price and price because productBody fills both from the
// one sales price field.
test('a product goes back as it came', () => {
  const stored = {
    id: 5,
    item_code: 'P005',
    item_name: 'Cable Tie',
    category_id: 3,
    unit_id: 77,
    con_unit: 1,
    purchase_price: 0.0125,
    sales_price: 12.5,
    price: 12.5,
    defualt_disc: 2.5,
    description: 'Black',
    hsn_code: '0902',
    tax_1_per: 0.25,
    tax_2_per: 0.125,
    tax_3_per: 0.125,
    tax_4_per: 1,
    stock_eff: 3,
    is_kit: 0,
    preferred_supplier_id: 9,
    min_stock_qty: 1.5,
    max_stock_qty: 20,
  };
  // The supplier has to survive for each stock effect, also for those where the form does not show
  // its field.
  for (const stock_eff of [0, 1, 2, 3]) {
    expect(productBody(entriesOf({ ...stored, stock_eff }), '5')).toEqual({ ...stored, stock_eff });
  }
});

// An empty text falls through to the next price, but 0 is a price that was entered and stays.
test('an empty sales price does not hide the price', () => {
  expect(entriesOf({ sales_price: '', price: 80 }).sales_price).toBe('80.000');
  expect(entriesOf({ sales_price: 0, price: 80 }).sales_price).toBe('0.000');
});

// Also covers the `name` that fills in for item_name, the trimming, and the id that is absent for
// a new product. The supplier is the exception to the zeros: it is sent as null.
test('what is left empty is sent as zero, never left out', () => {
  const body = productBody(entriesOf({ name: ' Bolt ', unit_id: '4' }), '');
  expect(body).toEqual({
    item_name: 'Bolt',
    item_code: '',
    description: '',
    hsn_code: '',
    category_id: 0,
    unit_id: 4,
    con_unit: 0,
    is_kit: 0,
    stock_eff: 1,
    purchase_price: 0,
    sales_price: 0,
    price: 0,
    defualt_disc: 0,
    tax_1_per: 0,
    tax_2_per: 0,
    tax_3_per: 0,
    tax_4_per: 0,
    preferred_supplier_id: null,
    min_stock_qty: 0,
    max_stock_qty: 0,
  });
});

// Null counts as empty in the same way as '', and the rate is used when neither price is there.
test.each([
  [{ sales_price: 0, price: 7 }, '0.000'],
  [{ sales_price: null, price: 7 }, '7.000'],
  [{ rate: '7.5' }, '7.500'],
])('the sales price of %j', (item, sales_price) => {
  expect(entriesOf(item)).toMatchObject({ sales_price });
});

// Each case gives one change and exactly the fields that should follow. tax_4_per is missing from
// the first result because the HSN row has null for it, so the form keeps what it had.
test.each<[string, Partial<ProductEntries>, Partial<ProductEntries>]>([
  [
    'an HSN code brings the rates that it has',
    { hsn_code: '8504' },
    { tax_1_per: '18.00', tax_2_per: '9.00', tax_3_per: '9.00' },
  ],
  [
    'no HSN code, no rates',
    { hsn_code: '' },
    { tax_1_per: '', tax_2_per: '', tax_3_per: '', tax_4_per: '' },
  ],
  ['an unknown HSN code leaves the rates', { hsn_code: '99' }, {}],
  ['without serial numbers no supplier', { stock_eff: 2 }, { preferred_supplier_id: '' }],
])('%s', (_, change, follows) => {
  // Starts from serial goods with a supplier, so that the last case leaves serial numbers behind.
  const before = entriesOf({ stock_eff: 3, preferred_supplier_id: 9 });
  // The name of the changed field is read from the change itself, so a case may change one field
  // only.
  const [changed] = Object.keys(change) as (keyof ProductEntries)[];
  if (!changed) throw new Error('No change');
  const entries = { ...before, ...change };
  // `entries` already has the change in it and `before` does not; followProductChange needs both.
  expect(followProductChange(entries, changed, before, hsnCodes, settings)).toEqual(follows);
});

// The supplier is cleared only on leaving serial goods. Starting from 1, even the step to 3 has to
// leave it alone.
test.each([0, 2, 3])('goods kept by quantity keep their supplier as kind %i', (stock_eff) => {
  const before = entriesOf({ stock_eff: 1, preferred_supplier_id: 9 });
  const entries = { ...before, stock_eff };
  expect(followProductChange(entries, 'stock_eff', before, hsnCodes, settings)).toEqual({});
});

// unit_name is the code in brackets. Without a description the code is repeated after it, and
// without a code there are no brackets.
test.each([
  [{ unit_name: 'BOX', description: 'Boxes' }, '[BOX] Boxes'],
  [{ unit_name: 'PCS', description: null }, '[PCS] PCS'],
  [{ description: 'Box' }, 'Box'],
])('the unit %j is called "%s"', (unit, label) => {
  expect(unitOption({ id: 2, ...unit })).toEqual({ value: '2', label });
});

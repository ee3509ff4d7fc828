// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import type { Item } from '@/core/product';
import { getFirmSettings, saveFirmSettings } from '@/core/settings';
import { productFacts, productRow, taxRateFacts } from './product-facts';

test.each<[Item, Partial<ReturnType<typeof productRow>>]>([
  [
    { name: 'Bolt', sales_price: 0 },
    { title: 'Bolt', amount: '', badge: 'Stock Required' },
  ],
  [
    { sales_price: '', rate: 12.5 },
    { title: 'Unnamed Product', amount: '₹ 12.500' },
  ],
  [
    { item_code: 'K1', category_name: 'Tools', is_kit: 1, stock_eff: 3 },
    {
      subtitle: 'K1 • Tools',
      badge: 'Serial Wise',
      badgeColor: 'warning',
      tag: { text: 'Virtual Kit', tone: 'medium' },
    },
  ],
  [
    { is_kit: true, kit_stock_mode: '2' },
    { subtitle: 'General', tag: { text: 'Assembled Kit', tone: 'primary' } },
  ],
])('the row of %o', (item, row) => {
  // productRow reads the settings itself and takes none as an argument, so they have to be saved
  // before it is called.
  saveFirmSettings({ GENERAL: { amount_decimal: 3 } });
  expect(productRow(item)).toMatchObject(row);
});

// The minimum stock of 0 has no place among the expected facts, and the conversion of 12 is joined
// to the unit.
test('the facts of a product', () => {
  const item: Item = {
    item_name: 'Soap',
    unit_name: 'BOX',
    con_unit: 12,
    price: 80,
    defualt_disc: '12.50',
    min_stock_qty: 0,
    max_stock_qty: '40',
  };
  const facts = productFacts(item, getFirmSettings());
  // Keyed by label, so a missing or additional fact fails the test but a different order does not.
  expect(Object.fromEntries(facts.map(({ label, value }) => [label, value]))).toEqual({
    'Product Name': 'Soap',
    'Item Code / SKU': '-',
    Category: 'General',
    Unit: 'BOX (Conv: 12)',
    'Sales Price': '₹0.000',
    'Purchase Price': '₹0.000',
    'HSN Code': '-',
    'Default Discount': '12.5%',
    'Max Stock Qty': '40.00',
  });
  // Zero as text and zero as a number both count as no tax, which leaves no facts at all.
  expect(taxRateFacts({ tax_1_per: '0.00', tax_4_per: 0 })).toEqual([]);
  // One rate that is not zero is enough for facts to appear.
  expect(taxRateFacts({ tax_1_per: '18.00' })[0]).toEqual({ label: 'IGST', value: '18%' });
});

// The firm's decimals are a minimum and not a limit: 2.345 keeps its third decimal with two set.
// With none set, 2.50 stays as it is but 80.00 loses its empty fraction.
test.each([
  [2, '2.345', '₹ 2.345'],
  [0, '2.50', '₹ 2.50'],
  [0, '80.00', '₹ 80'],
])('a firm with %i decimals lists a price of %s as %s', (amount_decimal, sales_price, amount) => {
  saveFirmSettings({ GENERAL: { amount_decimal } });
  expect(productRow({ sales_price }).amount).toBe(amount);
});

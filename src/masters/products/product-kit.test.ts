/*
 * Checks the pure kit functions: reading stored data into form entries, pricing, refusals, picker
 * options and the body that is sent. Two builders, `component` and `kit`, give a kit that passes
 * the checks, and a case overrides just the fields it is about. The product being edited has id 62
 * and the default component id 5, so neither a self-reference nor a duplicate arises unless a case
 * makes one.
 */
import { expect, test } from 'vitest';
import type { Item, ProductKit } from '@/core/product';
import { getFirmSettings } from '@/core/settings';
import {
  type ComponentEntry,
  candidateOption,
  candidatesFor,
  type KitEntries,
  kitBody,
  kitEntries,
  kitPrice,
  refusedComponent,
  refusedKit,
} from './product-kit';

const settings = getFirmSettings();
const kitItemId = '62';

const component = (entries: Partial<ComponentEntry> = {}): ComponentEntry => ({
  component_item_id: '5',
  item_name: 'Plier',
  item_code: 'P5',
  unit_id: '1',
  unit_name: 'PCS',
  qty: '1',
  price: '100.00',
  disc_per: '0.00',
  stock_eff: 1,
  ...entries,
});

const kit = (entries: Partial<KitEntries> = {}): KitEntries => ({
  kit_stock_mode: '1',
  kit_price_type: '1',
  sales_price: '799',
  components: [component()],
  ...entries,
});

// The first total is 2 × 100.00 less 10 %, which is 180, plus 1 × 50, so 230. In the second, 2.5 ×
// 0.83 is 2.075 and becomes 2.08 only at the end.
test.each<[string, Partial<ComponentEntry>[], number]>([
  ['a discount on one of two', [{ qty: '2', disc_per: '10' }, { price: '50' }], 230],
  ['2.5 × 0.83, rounded once', [{ qty: '2.5', price: '0.83' }], 2.08],
  ['a discount of more than all', [{ disc_per: '150' }], 0],
  ['what is no number', [{ qty: '' }, { price: '-' }], 0],
])('the total of %s', (_, components, total) => {
  // Price type 2 is needed here, since type 1 would hand back the typed 799 whatever the
  // components cost.
  const entries = kit({ kit_price_type: '2', components: components.map(component) });
  expect(kitPrice(entries, settings)).toBe(total.toFixed(2));
  // The body has to carry as a number the same total that the field shows as text.
  expect(kitBody(entries, settings).sales_price).toBe(total);
});

test('a kit goes back as it came', () => {
  const stored = {
    item: { kit_stock_mode: '2', kit_price_type: null, price: 799.5 },
    kit_items: [
      { component_item_id: 5, qty: 0.125, unit_id: 1, price: 12.345, disc_per: '2.5' },
      { item_id: '7' },
    ],
  };
  // The price 12.345 must survive although amounts are shown with fewer places. The second
  // component has nothing but `item_id`, so its quantity becomes 1 and its unit, price and
  // discount 0.
  expect(kitBody(kitEntries(stored, settings), settings)).toEqual({
    kit_stock_mode: 2,
    kit_price_type: 1,
    sales_price: 799.5,
    kit_items: [
      { component_item_id: 5, qty: 0.125, unit_id: 1, price: 12.345, disc_per: 2.5 },
      { component_item_id: 7, qty: 1, unit_id: 0, price: 0, disc_per: 0 },
    ],
  });
  const bare: ProductKit = { item: null, kit_items: null };
  expect(kitEntries(bare, settings)).toEqual(kit({ sales_price: '0.00', components: [] }));
});

// Several kits here break more than one rule or sit close to another one, so the order of the
// checks counts. With a quantity of -1 in the first component and the kit itself as the second,
// the quantity is reported, because a component is checked fully before the next.
test.each<[string, Partial<KitEntries>, string | undefined]>([
  ['no components', { components: [] }, 'Please add at least 1 component item.'],
  [
    'itself',
    { components: [component({ component_item_id: kitItemId })] },
    'A kit cannot contain itself as a component.',
  ],
  ['one twice', { components: [component(), component()] }, 'Duplicate component found: Plier'],
  [
    'less than none, before a later fault',
    { components: [component({ qty: '-1' }), component({ component_item_id: kitItemId })] },
    'Quantity must be greater than 0 for "Plier".',
  ],
  [
    'serial numbers in a virtual kit',
    { components: [component({ stock_eff: 3 })] },
    'Serial No. Wise component "Plier" requires Pre-Assembled Physical kit stock mode.',
  ],
  [
    'serial numbers in a stocked one',
    { kit_stock_mode: '2', components: [component({ stock_eff: 3 })] },
    undefined,
  ],
])('a kit of %s', (_, entries, refusal) => {
  expect(refusedKit(kit(entries), kitItemId)).toBe(refusal);
});

test('a product joins once, and one with serial numbers no virtual kit', () => {
  // The stock effect is text here and a number in the entries above; both have to be recognised as
  // serial tracking.
  const inverter: Item = { id: 19, item_name: 'Inverter', stock_eff: '3' };
  expect(refusedComponent({ id: 62 }, kitItemId, kit())).toMatch(/^Cannot add the kit/);
  expect(refusedComponent({ id: 5, name: 'Plier' }, kitItemId, kit())).toMatch(
    /^"Plier" is already/,
  );
  expect(refusedComponent(inverter, kitItemId, kit())).toMatch(/^"Inverter" is Serial No. Wise/);
  expect(refusedComponent(inverter, kitItemId, kit({ kit_stock_mode: '2' }))).toBeUndefined();
});

test('what a kit can be made of, as the firm wants it named', () => {
  const oil = { id: 45, item_code: 'P045', item_name: 'Oil', category_name: 'Food', stock_eff: 2 };
  // The ids are numbers while `kitItemId` is text, so 62 must still be recognised as the kit
  // itself.
  expect(candidatesFor(kitItemId, [{ id: 62 }, { id: 63, is_kit: '1' }, oil])).toEqual([oil]);
  const named = { ...settings, item_option_fields: ['category_name', 'item_code'] };
  expect(candidateOption(oil, named)).toMatchObject({
    label: '[P045] Oil (Food)',
    sublabel: 'Batch Wise',
  });
  // Without a name the id stands in, and without a stock effect the second line holds the unit
  // alone, with no separator left over.
  expect(candidateOption({ id: 45, unit_name: 'BOX' }, settings)).toMatchObject({
    label: 'Item #45',
    sublabel: 'BOX',
  });
});

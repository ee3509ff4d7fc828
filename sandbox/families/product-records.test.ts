/*
 * Checks the records kept below a product: opening stock, price changes and kits, and when a
 * product may be deleted. The tests work through the routes alone and look at the effect
 * elsewhere, such as a lot in the stock report or the price on the product. Each signs in under
 * its own name, and the ids of three sample products are shared.
 */
import { expect, test } from 'vitest';
import { today } from '../calendar';
import { sandboxForTests } from '../test-client';

const sandbox = sandboxForTests();

const [glue, inverter, handToolKit] = [41, 19, 62];

test('an opening batch can be sold, and stays once some of it is', async () => {
  const ask = await sandbox.signIn('opening-stock');
  const path = `items/${glue}/opening-stock`;
  const entry = { qty: 5, amount: 800, location_id: 2, batch_no: 'NEW-1', expiry_date: null };
  const { data } = await ask('POST', path, entry);
  expect(data).toMatchObject({ item_name: 'Wood Glue 1 kg', location_name: 'Showroom' });
  const lots = (await ask('GET', `reports/batch-serial-stock?item_id=${glue}`)).data.lots;
  // The stock report must show the entry as a lot, which the invoice below then sells from.
  const [lot] = lots.filter(({ batch_no }: { batch_no: string }) => batch_no === 'NEW-1');
  expect(lot).toMatchObject({ qty: 5, location_id: 2 });

  const stock_detail = [{ ...lot, batch_qty: 2 }];
  const { http } = await ask('POST', 'sales-invoices', {
    trans_number: 'K/1',
    trans_date: today(),
    party_id: 1,
    tax_class_id: 9,
    itemData: [{ item_id: glue, qty: 2, price: 215, stock_detail }],
  });
  expect(http).toBe(200);
  // 2 of the 5 are sold, so the 3 left cannot cover taking the whole entry back.
  expect((await ask('DELETE', `${path}/${data.id}`)).http).toBe(422);

  // Nothing was sold from this batch, so it can go, here by the path that leaves the product out.
  const other = await ask('POST', path, { ...entry, batch_no: 'NEW-2' });
  expect((await ask('DELETE', `items/opening-stock/${other.data.id}`)).http).toBe(200);

  const serials = `items/${inverter}/opening-stock`;
  // Without its id the entry counts as a new one, and is refused because the same batch_no is in
  // stock.
  const [{ id: _, ...inStock }] = (await ask('GET', serials)).data;
  expect((await ask('POST', serials, inStock)).http).toBe(422);
});

test('prices change on their day, and kits with what they are made of', async () => {
  const ask = await sandbox.signIn('prices');
  const price = async () => (await ask('GET', `items/${glue}`)).data.sales_price;
  const path = `items/${glue}/price-effects`;
  // A price for a far day is kept but must not touch the product yet, which stays at 215.
  const { data } = await ask('POST', path, { effect_date: '2999-01-01', sales_price: 230 });
  expect(await price()).toBe(215);
  // The same record is moved to today, so the price follows, and the list still holds one entry.
  await ask('PUT', path, { id: data.id, effect_date: today(), sales_price: 220 });
  expect(await price()).toBe(220);
  expect((await ask('GET', path)).data).toHaveLength(1);

  const kit = `items/${handToolKit}/kit`;
  const { kit_items, availability } = (await ask('GET', kit)).data;
  const twice = kit_items.map((component: { qty: number }) => ({ ...component, qty: 2 }));
  const saved = await ask('POST', kit, { kit_stock_mode: 2, kit_price_type: 1, kit_items: twice });
  // Needing 2 of each part halves the kits that can be made, rounded down: stock for 7 would make
  // 3.
  expect(saved.data.availability.available_qty).toBe(Math.floor(availability.available_qty / 2));
  expect((await ask('POST', kit, { kit_items: [] })).http).toBe(422);
});

test('a product stays while a voucher names it or a kit is made of it', async () => {
  const ask = await sandbox.signIn('deleted-products');
  const remove = async (id: number) => (await ask('DELETE', `items/${id}`)).http;
  const add = async (name: string) => (await ask('POST', 'items', { item_name: name })).data.id;
  // No voucher is made in this test, so the refusal comes from what the sample books hold.
  expect(await remove(glue)).toBe(422);
  const [kit, part] = [await add('Kit'), await add('Part')];
  await ask('POST', `items/${kit}/kit`, { kit_items: [{ component_item_id: part, qty: 1 }] });
  // The order matters: the part is refused while the kit needs it, and can go once the kit is
  // gone.
  expect([await remove(part), await remove(kit), await remove(part)]).toEqual([422, 200, 200]);
});

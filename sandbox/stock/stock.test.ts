/*
 * Checks that stock follows from the vouchers, at two levels. The first and last tests call the
 * stock functions on a desk directly, while the middle one goes through the service and compares
 * quantities before and after each request. The figures rest on the sample books, above all on the
 * first lot of oil with its 40, so a change to those books shows up here.
 */
import { expect, test } from 'vitest';
import { sumDecimals } from '@/core/decimal';
import { Accounts } from '../accounts';
import { today } from '../calendar';
import { Desk } from '../desk';
import { sandboxForTests } from '../test-client';
import { lotsAfter, movements, requireStock, type StockVoucher } from './stock';

const sandbox = sandboxForTests();

const accounts = new Accounts();
const deskOf = (user: string, firmId = 1) => new Desk(accounts.signIn(accounts.of(user)), firmId);

const [switches, sockets, plates, glue, oil, junctionBox, wiringKit] = [1, 3, 4, 41, 45, 57, 61];

test('the sample books never take out what did not lie there, but for one product', () => {
  for (const firmId of [1, 2]) {
    const desk = deskOf('sample', firmId);
    const history = movements(desk);
    // Adds up a lot's movements up to and including this one. That is a true running balance
    // because movements come sorted by date, with inward ones first within a day.
    const everBelowZero = history.filter(({ unique_id }, at) => {
      const before = history.slice(0, at + 1).filter((moved) => moved.unique_id === unique_id);
      return sumDecimals(before.map(({ qty, p_or_m }) => qty * p_or_m)) < 0;
    });
    expect(new Set(everBelowZero.map(({ item_id }) => item_id))).toEqual(new Set([junctionBox]));
    expect(lotsAfter(movements(desk, oil)).map(({ qty }) => qty)).toEqual([40, 120, 25]);
  }
});

test('goods move with the vouchers that name them, as long as those count', async () => {
  const ask = await sandbox.signIn('stock-1');
  const inStock = async (item: number) => {
    const { data } = await ask('GET', `stock-journal/location-stock?item_id=${item}`);
    return sumDecimals(data.map(({ qty }: { qty: number }) => qty));
  };
  // Number and date stand in both pairs of fields, since a voucher type may keep the firm's own in
  // either; so one helper serves sales and purchases.
  const document = (number: string, line: object) => ({
    trans_number: number,
    trans_date: today(),
    doc_no: number,
    doc_date: today(),
    party_id: 1,
    tax_class_id: 9,
    itemData: [{ price: 100, ...line }],
  });
  const before = await inStock(switches);
  const sold = document('K/1', { item_id: switches, qty: 3 });
  const { id } = (await ask('POST', 'sales-invoices', sold)).data.record;
  expect(await inStock(switches)).toBe(before - 3);
  // The new quantity replaces the old one: stock is before - 5, not before - 8, because movements
  // are read from the document as it stands.
  await ask('PUT', `sales-invoices/${id}`, document('K/1', { item_id: switches, qty: 5 }));
  expect(await inStock(switches)).toBe(before - 5);
  await ask('POST', `sales-invoices/${id}/status`, { trans_status: 2 });
  expect(await inStock(switches)).toBe(before);

  const kit = async () => (await ask('GET', `items/${wiringKit}/kit`)).data;
  const { available_qty } = (await kit()).availability;
  // Taken before the sale, as a virtual kit moves its components: 2 kits take 2 × 4 switches, 2 ×
  // 2 sockets and 2 × 1 plates.
  const parts = await Promise.all([switches, sockets, plates].map(inStock));
  await ask('POST', 'sales-invoices', document('K/2', { item_id: wiringKit, qty: 2 }));
  expect(await Promise.all([switches, sockets, plates].map(inStock))).toEqual(
    [8, 4, 2].map((taken, at) => (parts[at] ?? 0) - taken),
  );
  expect((await kit()).availability.available_qty).toBe(available_qty - 2);

  const lots = [{ location_id: 3, batch_no: 'NEW-1', batch_qty: 6, expiry_date: '2031-05-31' }];
  const bought = { item_id: glue, qty: 6, stock_detail: JSON.stringify(lots) };
  await ask('POST', 'purchase-invoices', document('K/3', bought));
  const { data } = await ask('GET', `stock-journal/location-stock?item_id=${glue}&location_id=3`);
  expect(data).toMatchObject([{ batch_no: 'NEW-1', qty: 6, expiry_date: '2031-05-31' }]);
});

const journal = (qty: number, lots: object[] = []): StockVoucher => ({
  vou_name_s: 'StJrnl',
  trans_number: 'STJV/0001',
  trans_date: today(),
  itemList: [{ item_id: lots.length > 0 ? oil : switches, qty, p_or_m: -1, stock_detail: lots }],
});

test('a changed journal may take what it held before and what is left, never more', () => {
  const desk = deskOf('journal');
  const [lot] = lotsAfter(movements(desk, oil));
  // Spreading the lot hands over its unique_id, by which an outward line finds its lot.
  const taking = (batch_qty: number) => journal(batch_qty, [{ ...lot, batch_qty }]);
  const stored = taking(38);
  requireStock(desk, stored);
  desk.rows('stock-journal').push({ id: 1, ...stored });

  expect(lotsAfter(movements(desk, oil))[0]?.qty).toBe(2);
  expect(() => requireStock(desk, taking(3))).toThrow('holds only 2');
  // The former version gives back its 38 on top of the 2 left, so 40 may go and 40.5 may not.
  expect(() => requireStock(desk, taking(40), stored)).not.toThrow();
  expect(() => requireStock(desk, taking(40.5), stored)).toThrow('holds only 40');
  // Without lots the line falls to the general batch, which is checked here only because the
  // voucher is a journal.
  expect(() => requireStock(desk, journal(100_000))).toThrow('Lot GB');

  // What is gone by now was there then.
  desk.rows('stock-journal').push({ id: 2, ...taking(10) });
  // The books now stand at 40 - 38 - 10 = -8, and giving back 38 makes 30. The former 38 is the
  // larger figure and sets the limit.
  expect(() => requireStock(desk, taking(38), stored)).not.toThrow();
  expect(() => requireStock(desk, taking(39), stored)).toThrow('holds only 38');
});

/*
 * Checks the two descriptions of records kept per product, opening stock and price effects,
 * without rendering anything. Each test takes a description and calls its parts directly: the
 * checks on an entry, the body to be sent, the start of a new entry and the row shown. For opening
 * stock the outcome turns on the stock effect, so `stockOf` builds one description per effect.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { getFirmSettings } from '@/core/settings';
import { firstFailure } from '@/shared/form/checks';
import { openingStock, type StockEntry } from './opening-stock';
import { type PriceEntry, priceEffects } from './price-effects';

// One test sets the clock; without this the fixed date would leak into later tests.
afterEach(() => vi.useRealTimers());

const settings = getFirmSettings();
const stockOf = (effect: number, offersExpiry = true) =>
  openingStock({
    effect,
    productName: 'Oil',
    locations: [{ id: 2, location_name: 'Showroom' }],
    settings: { ...settings, offersExpiry },
  });

/**
 * Has blanks around the batch number and five decimal places on purpose: the blanks must go, the
 * places must stay.
 */
const typed: StockEntry = {
  location_id: '2',
  batch_no: ' B1 ',
  expiry_date: '2031-05-31',
  qty: '12.34567',
  amount: '0',
};
const lot = { location_id: 2, batch_no: 'B1' };

// The same typed entry gives a different body per stock effect. Effects 0 and 1 disregard the
// typed location, batch and expiry and send fixed values.
test.each([
  ['no stock', stockOf(0), { location_id: 0, batch_no: 'GB', expiry_date: null }],
  ['a quantity', stockOf(1), { location_id: 0, batch_no: 'GB', expiry_date: null }],
  ['batches', stockOf(2), { ...lot, expiry_date: '2031-05-31' }],
  ['batches without expiry', stockOf(2, false), { ...lot, expiry_date: null }],
  ['serial numbers', stockOf(3), { ...lot, qty: 1, expiry_date: null }],
])('opening stock of goods kept by %s', (_, stock, body) => {
  // What the product decides is laid over what was typed, so it must come last.
  const entry = { ...typed, ...stock.fixed };
  expect(firstFailure(stock.checks, entry)).toBeUndefined();
  // `body` is spread last so that the quantity of 1 expected for serial numbers replaces 12.34567.
  expect(stock.body(entry)).toEqual({ qty: 12.34567, amount: 0, ...body });
  // After saving, the location stays for the next entry while batch and quantity are emptied.
  expect(stock.start(entry)).toMatchObject({ location_id: '2', batch_no: '', qty: '' });
});

// The first case has two faults, and the batch number has to be reported before the quantity.
test.each<[number, Partial<StockEntry>, string]>([
  [2, { batch_no: '  ', qty: '' }, 'Batch No. is required.'],
  [3, { batch_no: '' }, 'Serial No. is required.'],
  [1, { qty: '-2' }, 'Qty. is required and must be greater than 0.'],
  [1, { amount: '' }, 'Amount is required.'],
  [1, { amount: '-1' }, 'Amount is required.'],
])('stock effect %i refuses %o', (effect, wrong, message) => {
  const { checks } = stockOf(effect);
  expect(firstFailure(checks, { ...typed, ...wrong })?.message).toBe(message);
});

test('what is shown of an entry depends on how the product is kept', () => {
  const entry = { item_id: 45, location_id: '2', batch_no: 'B1', qty: 5, amount: '900' };
  const amount = 'Qty: 5.00 • Amount: ₹900.00';
  expect(stockOf(1).row(entry)).toEqual({ title: 'Oil', texts: [amount] });
  expect(stockOf(3).row(entry).texts).toEqual(['Loc: Showroom • Serial: B1', amount]);
});

// Zero and negative prices pass; only an empty text or a lone "-" counts as missing. The date is
// reported before the prices.
test.each<[Partial<PriceEntry>, string | undefined]>([
  [{ purchase_price: '0', sales_price: '-1' }, undefined],
  [{ purchase_price: '', sales_price: '' }, 'Purchase Price is required.'],
  [{ sales_price: '-' }, 'Sales Price is required.'],
  [{ effect_date: '', purchase_price: '' }, 'Effect Date is required.'],
])('a price effect with %o', (wrong, message) => {
  const entry = { effect_date: '2026-04-01', purchase_price: '1', sales_price: '1', ...wrong };
  expect(firstFailure(priceEffects(settings).checks, entry)?.message).toBe(message);
});

test('a price starts today, by the calendar on the wall, and is changed without its time', () => {
  // One in the morning of 1 April, as months count from 0. East of Greenwich it can still be 31
  // March in UTC then, so a date taken from UTC would fail there.
  vi.setSystemTime(new Date(2026, 3, 1, 1));
  const prices = priceEffects(settings);
  expect(prices.start().effect_date).toBe('2026-04-01');
  // A price that the record lacks becomes an empty field and not 0, so the check asks for it.
  expect(prices.entryOf?.({ effect_date: '2026-05-01 00:00:00', sales_price: 12.5 })).toEqual({
    effect_date: '2026-05-01',
    purchase_price: '',
    sales_price: '12.5',
  });
});

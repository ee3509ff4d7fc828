/*
 * Checks what becomes of pending rows when they are taken into a new document: quantity, discount,
 * tax, price, stock and the names of their sources. `lineOf` lays a few raw fields over a default
 * row and takes it alone, which suits rules that concern a single line. Totals and rules that look
 * across lines call `takeLines` with several rows.
 */
import { expect, test } from 'vitest';
import type { JsonRecord } from '@/core/json';
import type { PendingItem } from './pending-items';
import { collectSourceRefs } from './source-refs';
import { type LineTarget, type NoteContext, takeLines } from './taken-lines';

/**
 * The given fields come last and win over the defaults. `pendingQty` stays 2, but a `pending_qty`
 * in the raw row goes before it.
 */
const pending = (raw: JsonRecord): PendingItem => ({
  key: '1',
  docNo: 'SO/1',
  docDate: '2026-04-01',
  productName: 'Ceiling Fan',
  pendingQty: 2,
  selected: true,
  raw: { id: 71, trans_main_id: 11, vou_name_s: 'SOrd', item_id: 5, price: 100, ...raw },
});
const invoice: LineTarget = { targetVouNameS: 'Sale', defaultFromVouNameS: 'SOrd' };
const lineOf = (raw: JsonRecord, target: Partial<LineTarget> = {}) =>
  takeLines([pending(raw)], { ...invoice, ...target }).items[0];

test('a new line stands for itself and names its source', () => {
  // Of 10 ordered, 4 are pending, so 4/10 of the discount of 50 is left: 20. That makes 400 - 20 =
  // 380 taxable, and 448.4 with 18 % tax.
  const raw = { qty: 10, pending_qty: 4, disc_per: 5, disc_amount: 50, tax_per: 18, p_or_m: -1 };
  const { items, summary, fromVouNameS, refId } = takeLines(
    [
      pending({ ...raw, box_qty: 2, total_box: 5, stock_detail: '[]', batch_note: 'Blue' }),
      pending({ id: 72, tax_per: 0 }),
    ],
    invoice,
  );
  expect(items[0]).toMatchObject({
    id: '',
    vou_name_s: '',
    ref_id: 71,
    trans_main_id: 11,
    from_vou_name_s: 'SOrd',
    item_name: 'Ceiling Fan',
    hsn_code: 'N/A',
    qty: 4,
    disc_amount: 20,
    taxable_amount: 380,
    net_amount: 448.4,
    total_box: '2.00',
    batch_note: 'Blue',
  });
  for (const left of ['pending_qty', 'p_or_m', 'stock_detail']) {
    expect(items[0]).not.toHaveProperty(left);
  }
  // The second line adds 2 × 100 untaxed: 380 + 200 = 580 taxable. The net of 648.4 is rounded to
  // 648, which leaves -0.40.
  expect(summary).toMatchObject({
    taxableAmount: '580.00',
    netAmount: '648.00',
    roundOff: '-0.40',
  });
  expect([fromVouNameS, refId]).toEqual(['SOrd', '11']);
});

// A local document splits 18 into 9 and 9 in the second and third slots, a central one puts it
// whole in the first; CESS has the fourth. Untaxed empties the slots, yet `gstRate` and `cessRate`
// keep the rates.
test.each([
  ['local', 1, [0, 9, 9, 1], 18],
  ['central', 2, [18, 0, 0, 1], 18],
  ['untaxed', 3, [0, 0, 0, 0], 0],
])('GST 18 and CESS 1 in a %s document', (_, tax_type, slots, shown) => {
  const line = lineOf({ tax_per: 18, tax_4_per: 1 }, { taxClassObj: { tax_type } });
  expect([line?.tax_1_per, line?.tax_2_per, line?.tax_3_per, line?.tax_4_per]).toEqual(slots);
  expect(line).toMatchObject({ gst_per: shown, gstRate: 18, cessRate: 1 });
});

// A stated rate of 0 is a rate: neither the 12 beside it nor the product's 28 replaces it.
test.each([
  ['its own rate of 0', { tax_per: 0, tax_1_per: 12 }, 0, 0],
  ['halves in its tax details', { taxDetails: { tax_2_per: 2.5, tax_3_per: 2.5 } }, 5, 0],
  ['no tax field at all: those of the product', {}, 28, 12],
])('a line with %s', (_, raw, gstRate, cessRate) => {
  // The id is text here and a number in the row; the two must still match.
  const itemCatalog = [{ id: '5', tax_per: 28, tax_4_per: 12 }];
  expect(lineOf(raw, { itemCatalog })).toMatchObject({ gstRate, cessRate });
});

// An empty or zero price falls through to `rate`, then to the product's price on the side asked
// for. 0.125 must not be cut to two decimals.
test.each([
  ['agreed', { price: 90 }, 'sales', 90],
  ['agreed on finely', { price: 0.125 }, 'sales', 0.125],
  ['rate', { price: '', rate: 80 }, 'sales', 80],
  ['sales price', { price: 0 }, 'sales', 60],
  ['purchase price', { price: null }, 'purchase', 40],
] as const)('price: %s', (_, raw, defaultPriceSide, price) => {
  const itemCatalog = [{ id: 5, sales_price: 60, purchase_price: 40 }];
  expect(lineOf(raw, { defaultPriceSide, itemCatalog })?.price).toBe(price);
});

// Rounding first would show: a quantity of 1.26 would bill 1260, and a discount of 2.56 % would
// leave 97,440.
test.each([
  ['quantity', 'Sale', { pending_qty: 1.255, price: 1000 }, 1255],
  ['discount', 'SQuot', { pending_qty: 1, price: 100_000, disc_per: 2.555 }, 97_445],
])('a %s agreed on finely is billed as agreed', (_, targetVouNameS, raw, taxable_amount) => {
  expect(lineOf({ ...raw, tax_per: 18 }, { targetVouNameS })).toMatchObject({ taxable_amount });
});

// The discount goes by the share taken: 50 × 3/3 = 50, and 50 × 3/9 = 16.67.
test.each([
  ['whole', { qty: 3 }, 50],
  ['in part', { qty: 9 }, 16.67],
])('a fixed discount on a line taken %s', (_, raw, disc_amount) => {
  expect(lineOf({ ...raw, pending_qty: 3, disc_amount: 50 })).toMatchObject({ disc_amount });
});

test('a rate of 0 is asked of the goods, unless the source taxed another of its lines', () => {
  const untaxed = pending({ tax_per: 0, stock_eff: 1 });
  // Document 12 has a line taxed at 5, so its 0 is meant and stands. That line is not marked: it
  // yields no line of its own but still counts as evidence. Item 6 is not in the catalogue, so no
  // rates are found for it.
  const others = [
    pending({ tax_per: 0, trans_main_id: 12 }),
    { ...pending({ tax_per: 5, trans_main_id: 12 }), selected: false },
    pending({ tax_per: 0, item_id: 6, trans_main_id: 13 }),
  ];
  const { items } = takeLines([untaxed, ...others], {
    ...invoice,
    includeStockDetails: true,
    itemCatalog: [{ id: 5, stock_eff: 2 }],
    ratesOfGoods: (_, product) => product && { gst: 18, cess: 1 },
  });
  expect(items.map(({ gstRate, cessRate, stock_eff }) => [gstRate, cessRate, stock_eff])).toEqual([
    [18, 1, 2],
    [0, 0, 2],
    [0, 0, 1],
  ]);
});

/**
 * Stock details may arrive as JSON text; `lots` is the same batch once parsed, with the name of
 * its location added.
 */
const stock_detail = '[{"location_id":1,"batch_no":"S1","batch_qty":1}]';
const lots = [{ location_id: 1, location_name: 'Godown', batch_no: 'S1', batch_qty: 1 }];
const credit = (orderType: string, fromVouNameS = 'Sale'): { noteContext: NoteContext } => ({
  noteContext: { noteType: 'credit', orderType, fromVouNameS, refId: 40 },
});

// Elsewhere a price of 0 gives way to the product's 60; on a return it must stay, or goods given
// free would be credited.
test('goods that were free come back free', () => {
  const target = { itemCatalog: [{ id: 5, sales_price: 60 }], ...credit('Sales Return') };
  expect(lineOf({ price: 0 }, target)).toMatchObject({ price: 0, net_amount: 0 });
});

// Stock details are carried for the invoice and the return. The receipt does not ask for them and
// falls back to 1. A price correction moves no goods, so it has no batches and no `ref_id`. The
// expense, moreover, takes quantity 1 and ignores the product's HSN code.
test.each([
  ['a receipt', { targetVouNameS: 'Grn' }, { stock_eff: 1 }],
  [
    'a purchase invoice',
    { targetVouNameS: 'PurInv', includeStockDetails: true, defaultPriceSide: 'purchase' },
    { stock_eff: 3, stock_detail: lots, p_or_m: 1 },
  ],
  [
    'goods that come back',
    credit('Sales Return'),
    { stock_eff: 3, stock_detail: lots, from_vou_name_s: 'Sale', ref_id: 71, p_or_m: 1 },
  ],
  [
    'a price correction',
    credit('Decrease Sales'),
    { stock_eff: 0, stock_detail: [], ref_id: '', qty: 2 },
  ],
  [
    'a correction of an expense',
    credit('Sales Return', 'GExp'),
    { stock_eff: 0, stock_detail: [], item_type: -1, qty: 1, hsn_code: 'N/A' },
  ],
] as const)('stock of %s', (_, target, expected) => {
  const locations = [{ id: 1, location_name: 'Godown' }];
  const itemCatalog = [{ id: 5, hsn_code: '8414' }];
  const raw = { stock_eff: 3, stock_detail, hsn_code: ' ' };
  expect(lineOf(raw, { locations, itemCatalog, ...target })).toMatchObject(expected);
});

// Of 10, 4 are pending. A single batch of 10 is cut to 4; with 6 and 4 nothing tells which goods
// are left, so both stay whole. A batch that already says 4 is not reduced again.
test.each([
  ['one batch', [10], [4]],
  ['several batches, for the user to choose from', [6, 4], [6, 4]],
  ['a batch of which the rest is told', [4], [4]],
])('a part of goods that lay in %s', (_, quantities, taken) => {
  const stock_detail = quantities.map((batch_qty) => ({ batch_no: 'B1', batch_qty }));
  const raw = { qty: 10, pending_qty: 4, stock_eff: 2, stock_detail };
  const line = lineOf(raw, { includeStockDetails: true });
  expect(line?.stock_detail?.map(({ batch_qty }) => batch_qty)).toEqual(taken);
});

// An empty value is filled from the product, here 2, or with 1 when the product is not listed.
test.each([
  [{ stock_eff: '' }, [{ id: 5, stock_eff: 2 }], 2],
  [{ stock_eff: '' }, [], 1],
])('goods whose order tells %o are kept in stock as they are', (raw, itemCatalog, stock_eff) =>
  expect(lineOf(raw, { itemCatalog, includeStockDetails: true })).toMatchObject({ stock_eff }),
);

test('each source is named once, in the order of the lines', () => {
  const line = (trans_main_id: unknown, from_vou_name_s: string) =>
    ({ trans_main_id, from_vou_name_s }) as { trans_main_id: number; from_vou_name_s: string };
  // The number 11 and the text '11' count as one id, and spaces around a code are ignored. Null
  // and empty values leave no stray comma.
  const lines = [line(11, 'SOrd'), line(12, ' SOrd '), line('11', 'Dchl'), line(null, '')];
  expect(collectSourceRefs(lines)).toEqual({ fromVouNameS: 'SOrd,Dchl', refId: '11,12' });
  expect(collectSourceRefs(undefined)).toEqual({ fromVouNameS: '', refId: '' });
});

test('what an enquiry remarks on a line comes along', () =>
  expect(lineOf({ remark: 'On drums of 90 m' })?.item_remark).toBe('On drums of 90 m'));

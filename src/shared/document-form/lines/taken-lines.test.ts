/*
 * Runs pending rows of a source document through takeLines and checks the quantities, prices,
 * rates, discounts, lots and references of the resulting lines. Many cases use lineOf, which lays
 * a few raw fields over one default row; take handles several rows at once. Where a price depends
 * on the rest of its document, withWholeDocuments completes the rows first and its result goes
 * into take. The case of the changing discount carries on from the taken line with changeEntry and
 * enteredLine.
 */
import { expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import type { JsonRecord } from '@/core/json';
import { getFirmSettings } from '@/core/settings';
import type { PendingItem } from '../../lines/pending-items';
import { collectSourceRefs } from '../../lines/source-refs';
import type { DocumentForm, DocumentSource } from '../document-form';
import { type DocumentLine, type DocumentValues, emptyHeader } from '../document-values';
import { type DocumentContext, readLookups } from '../lookups';
import { withWholeDocuments } from './agreed-prices';
import { lineOf as enteredLine } from './entered-line';
import { changeEntry, entryOf } from './line-entry';
import { takeLines } from './taken-lines';

/**
 * The fields of a case are spread last and win over the defaults. Without a pending_qty among them
 * the line takes pendingQty, 2, and without a qty the source line counts as taken whole.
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

interface Target {
  source?: Partial<DocumentSource>;
  side?: DocumentForm['side'];
  lines?: object;
  items?: readonly object[];
  tax_type?: string;
}

/**
 * The mere presence of lots makes a form move lots; with no mode inside, the side of the form
 * decides between sales and purchase.
 */
const withLots = { lots: {} };

/**
 * Holds just the parts of a form that these cases need. The double cast hides gaps from the type
 * check, so a form field that takeLines newly reads must be added here by hand.
 */
function contextOf({ side = 'sales', lines = {}, items = [] }: Target): DocumentContext {
  const form = { side, lines, product: { rate: [] }, taxClass: { usual: {} }, totals: {} };
  const locations = [{ id: 1, location_name: 'Godown' }];
  return {
    form: form as unknown as DocumentForm,
    lookups: { ...readLookups({}, { locations }), items: items as [] },
    settings: getFirmSettings(),
  };
}

function take(items: readonly PendingItem[], target: Target = {}) {
  const { source, tax_type = '1' } = target;
  const order = {
    id: 'order',
    label: 'Order',
    sourceCode: 'SOrd',
    docNumberLabel: 'Order#:',
    ...source,
  };
  const values = { ...emptyHeader, tax_type } as DocumentValues;
  return takeLines(items, order, values, contextOf(target));
}

const lineOf = (raw: JsonRecord, target?: Target) => take([pending(raw)], target).lines[0];

test('a new line stands for itself and names its source', () => {
  const raw = { qty: 10, pending_qty: 4, disc_per: 5, disc_amount: 50, tax_per: 18 };
  const { lines, totals, from_vou_name_s, ref_id } = take([
    pending({ ...raw, box_qty: 2, total_box: 5, stock_detail: '[{"batch_no":"B1"}]' }),
    pending({ id: 72, tax_per: 0 }),
  ]);
  // Of 10 ordered, 4 are pending: 4 × 100 less 5 % is 380, and 18 % tax makes 448.40. The
  // percentage wins over the disc_amount of 50. The 5 boxes belonged to all 10, so they are
  // counted anew as 4 / 2. The lots stay behind because this form has none.
  expect(lines[0]).toMatchObject({
    id: '',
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
    stock_detail: [],
  });
  // The second line adds 2 × 100 untaxed: 380 + 200 = 580, and 648.40 is rounded to 648.
  expect(totals).toMatchObject({ taxable: 580, net: 648, roundOff: -0.4 });
  expect([from_vou_name_s, ref_id]).toEqual(['SOrd', '11']);
});

test.each([
  ['local', '1', [0, 9, 9, 1], 18],
  ['central', '2', [18, 0, 0, 1], 18],
  ['untaxed', '3', [0, 0, 0, 0], 0],
])('GST 18 and CESS 1 in a %s document', (_, tax_type, slots, shown) => {
  // A local document splits the 18 into two slots of 9, a central one keeps it in the first, and
  // CESS has the fourth. An untaxed document clears the slots but not gstRate and cessRate, which
  // keep what was agreed.
  const line = lineOf({ tax_per: 18, tax_4_per: 1 }, { tax_type });
  expect([line?.tax_1_per, line?.tax_2_per, line?.tax_3_per, line?.tax_4_per]).toEqual(slots);
  expect(line).toMatchObject({ gst_per: shown, gstRate: 18, cessRate: 1 });
});

test.each([
  ['its own rate of 0', { tax_per: 0, tax_1_per: 12 }, 0, 0],
  ['halves in its tax details', { taxDetails: { tax_2_per: 2.5, tax_3_per: 2.5 } }, 5, 0],
  ['no tax field at all: those of the product', {}, 28, 12],
])('a line with %s', (_, raw, gstRate, cessRate) => {
  // A tax field that is present answers even with 0, and the two halves of 2.5 add up to 5. Only a
  // row without such fields gets 28 and 12 from the product, which is found although its id is
  // text here and a number in the row.
  const items = [{ id: '5', tax_per: 28, tax_4_per: 12 }];
  expect(lineOf(raw, { items })).toMatchObject({ gstRate, cessRate });
});

test.each([
  ['agreed', { price: 90 }, 'sales', 90],
  ['agreed on finely', { price: 0.125 }, 'sales', 0.125],
  ['rate', { price: '', rate: 80 }, 'sales', 80],
  ['sales price', { price: 0 }, 'sales', 60],
  ['purchase price', { price: null }, 'purchase', 40],
  ['other price of goods without one', { price: null, item_id: 6 }, 'purchase', 25],
  ['free of charge, as such goods were ordered', { price: 0, item_id: 6 }, 'purchase', 0],
] as const)('price: %s', (_, raw, side, price) => {
  // A price of 0 gives way to the 60 of item 5, but stands for item 6, whose purchase_price is 0
  // as well. A null there says nothing was agreed, so the other price of 25 is used.
  const items = [
    { id: 5, sales_price: 60, purchase_price: 40 },
    { id: 6, purchase_price: 0, price: 25 },
  ];
  expect(lineOf(raw, { side, items })?.price).toBe(price);
});

test('goods agreed on free of charge stay free beside priced ones; alone, their price is still open', () => {
  const free = { id: 72, price: 0 };
  const items = [{ id: 5, sales_price: 1420 }];
  const pricesOf = (...rows: PendingItem[]) =>
    take(rows, { items }).lines.map(({ price }) => price);
  // This row is not marked and yields no line, yet its price of 100 shows that document 11 was
  // priced, so the free row beside it stays at 0. Document 12 has no priced row, and its 0 becomes
  // 1420.
  const ordered = { ...pending({}), selected: false };
  expect(pricesOf(ordered, pending(free), pending({ ...free, trans_main_id: 12 }))).toEqual([
    0, 1420,
  ]);
});

test('an enquiry agrees on nothing: goods without a price have that of the catalogue, also beside priced ones', async () => {
  const read = vi.spyOn(apiClient, 'get');
  // With asksPrices the 1590 beside it does not make the 0 an agreed price, and no whole document
  // has to be read. The catalogue gives 1985 because its sales_price is 0.
  const source = { endpoint: 'sales-enquiries/pending', asksPrices: true };
  const enquired = [pending({ price: 1590 }), pending({ id: 72, price: 0 })];
  const whole = await withWholeDocuments(enquired, source as DocumentSource);
  const { lines } = take(whole, { source, items: [{ id: 5, sales_price: 0, price: 1985 }] });
  expect(lines.map(({ price }) => price)).toEqual([1590, 1985]);
  expect(read).not.toHaveBeenCalled();
});

test.each([
  ['whose order was priced, and billed before', [{ price: 100 }, { price: 0 }], 0],
  ['whose order has no prices', [{ price: 0 }], 1420],
])('a price of 0 that is left alone, %s', async (_, itemList, price) => {
  // The pending row alone cannot tell whether its 0 was agreed on, as the priced line is no longer
  // pending. The fetched itemList still has it: a 100 there keeps the 0, while a list without
  // prices lets the product's 1420 in.
  vi.spyOn(apiClient, 'get').mockResolvedValue({ id: 11, itemList });
  const order = { endpoint: 'sales-orders/pending' } as DocumentSource;
  const whole = await withWholeDocuments([pending({ price: 0 })], order);
  expect(take(whole, { items: [{ id: 5, sales_price: 1420 }] }).lines).toMatchObject([{ price }]);
});

// Rounded to two places, 1.255 would bill 1260 instead of 1255, and 2.555 % would leave 97,440
// instead of 97,445.
test.each([
  ['quantity', { pending_qty: 1.255, price: 1000 }, 1255],
  ['discount', { pending_qty: 1, price: 100_000, disc_per: 2.555 }, 97_445],
])('a %s agreed on finely is billed as agreed', (_, raw, taxable_amount) => {
  expect(lineOf({ ...raw, tax_per: 18 })).toMatchObject({ taxable_amount });
});

test.each([
  ['whole', { qty: 3 }, 50],
  ['in part', { qty: 9 }, 16.67],
])('a fixed discount on a line taken %s', (_, raw, disc_amount) => {
  expect(lineOf({ ...raw, pending_qty: 3, disc_amount: 50 })).toMatchObject({ disc_amount });
});

test('a fixed discount follows the quantity, also when that is corrected twice', () => {
  const context = { ...contextOf({}), taxType: 1 as const };
  const deliver = (line: DocumentLine, qty: string) =>
    enteredLine(changeEntry(entryOf(line, context), 'qty', qty, context), context);
  const ordered = lineOf({ qty: 6, pending_qty: 6, disc_amount: 60 }) as DocumentLine;
  const two = deliver(ordered, '2');
  expect(two).toMatchObject({ disc_amount: 20, taxable_amount: 180 });
  // The share is still reckoned from 60 on 6 pieces, so 3 get 30. For 8 pieces it stops at the 60
  // agreed on; scaling up the 20 of the two would give 80.
  expect(deliver(two, '3').disc_amount).toBe(30);
  expect(deliver(two, '8').disc_amount).toBe(60);
  expect(lineOf({ qty: 6, pending_qty: 4, disc_amount: 60 })?.disc_amount).toBe(40);

  // Entering a percentage gives up the fixed discount for good: setting it back to 0 and restoring
  // the quantity of 6 must not revive the 60.
  const inPercent = changeEntry(entryOf(two, context), 'disc_per', '10', context);
  const without = changeEntry(inPercent, 'disc_per', '0', context);
  expect(deliver(enteredLine(without, context), '6').disc_amount).toBe(0);
});

test('a rate of 0 is asked of the goods, unless the source taxed another of its lines', () => {
  const untaxed = pending({ tax_per: 0, stock_eff: 1 });
  const others = [
    pending({ tax_per: 0, trans_main_id: 12 }),
    { ...pending({ tax_per: 5, trans_main_id: 12 }), selected: false },
    pending({ tax_per: 0, item_id: 6, trans_main_id: 13 }),
  ];
  // The product is asked first for its stock_eff, which is why 2 replaces the 1 of the first row.
  // Its rates apply there too, but not in document 12, where the unmarked row at 5 % proves that
  // the 0 was meant. Item 6 has no product here, so its rates stay 0 and its stock_eff falls back
  // to 1.
  const { lines } = take([untaxed, ...others], {
    source: { asksProduct: true },
    lines: withLots,
    items: [{ id: 5, stock_eff: 2, tax_per: 18, tax_4_per: 1 }],
  });
  expect(lines.map(({ gstRate, cessRate, stock_eff }) => [gstRate, cessRate, stock_eff])).toEqual([
    [18, 1, 2],
    [0, 0, 2],
    [0, 0, 1],
  ]);
});

test('goods that were free come back free', () => {
  const items = [{ id: 5, sales_price: 60 }];
  // With corrects set, a price of 0 stands even without a priced line beside it; in an ordinary
  // source the same row would get the 60.
  const line = lineOf({ price: 0 }, { items, source: { corrects: '40' } });
  expect(line).toMatchObject({ price: 0, net_amount: 0 });
});

test('a note names what it corrects, whatever its lines came from', () => {
  const { lines, from_vou_name_s, ref_id } = take([pending({ trans_main_id: '' })], {
    source: { sourceCode: 'Sale', corrects: '40' },
  });
  // The name comes from the source and not from the row's own SOrd, and the blank trans_main_id is
  // filled from corrects. The ref_id of the line remains the source line, 71, while that of the
  // document becomes 40.
  expect(lines[0]).toMatchObject({ from_vou_name_s: 'Sale', ref_id: 71, trans_main_id: '40' });
  expect([from_vou_name_s, ref_id]).toEqual(['Sale', '40']);
});

test('the account of a line on ledgers is not taken for the product with its id', () => {
  // Shares the id 5 with the row's account. Were it matched, its 8414 would replace the blank
  // hsn_code. A ledger line also has a quantity of 1, whatever is pending.
  const items = [{ id: 5, hsn_code: '8414' }];
  const line = lineOf({ pending_qty: 3, hsn_code: ' ' }, { items, lines: { ledgers: {} } });
  expect(line).toMatchObject({ item_type: -1, qty: 1, hsn_code: 'N/A' });
});

test('goods bring their lots along, where the document moves lots', () => {
  const raw = { stock_eff: 3, stock_detail: '[{"location_id":1,"batch_no":"S1","batch_qty":1}]' };
  const lots = [{ location_id: 1, location_name: 'Godown', batch_no: 'S1', batch_qty: 1 }];
  expect(lineOf(raw, { side: 'purchase', lines: withLots })).toMatchObject({
    stock_eff: 3,
    stock_detail: lots,
  });
  // The same row without lots in the form: what it tells about batches is dropped.
  expect(lineOf(raw, { side: 'purchase' })?.stock_detail).toEqual([]);
});

test.each([
  ['one batch', [10], [4]],
  ['several batches, for the user to choose from', [6, 4], [6, 4]],
  ['a batch of which the rest is told', [4], [4]],
])('a part of goods that lay in %s', (_, quantities, taken) => {
  // With 4 of 10 taken, a single batch is cut to 4 only if it held all 10. Two batches leave the
  // choice open, and a batch of 4 already tells the rest, so both stay as they are. The side is
  // purchase because a sale keeps only lots that isLotOfStock accepts.
  const stock_detail = quantities.map((batch_qty) => ({ batch_no: 'B1', batch_qty }));
  const raw = { qty: 10, pending_qty: 4, stock_eff: 2, stock_detail };
  const line = lineOf(raw, { side: 'purchase', lines: withLots });
  expect(line?.stock_detail?.map(({ batch_qty }) => batch_qty)).toEqual(taken);
});

// A blank stock_eff is asked of the product; with no product either, it ends as 1.
test.each([
  [{ stock_eff: '' }, [{ id: 5, stock_eff: 2 }], 2],
  [{ stock_eff: '' }, [], 1],
])('goods whose order tells %o are kept in stock as they are', (raw, items, stock_eff) =>
  expect(lineOf(raw, { items, lines: withLots })).toMatchObject({ stock_eff }),
);

test('each source is named once, in the order of the lines', () => {
  const line = (trans_main_id: unknown, from_vou_name_s: string) =>
    ({ trans_main_id, from_vou_name_s }) as { trans_main_id: number; from_vou_name_s: string };
  // The number 11 and the text '11' are one id, spaces around a name do not count, and the blank
  // line adds nothing.
  const lines = [line(11, 'SOrd'), line(12, ' SOrd '), line('11', 'Dchl'), line(null, '')];
  expect(collectSourceRefs(lines)).toEqual({ fromVouNameS: 'SOrd,Dchl', refId: '11,12' });
  expect(collectSourceRefs(undefined)).toEqual({ fromVouNameS: '', refId: '' });
});

test('what an enquiry remarks on a line comes along', () =>
  expect(lineOf({ remark: 'On drums of 90 m' })?.item_remark).toBe('On drums of 90 m'));

// @vitest-environment happy-dom
import { beforeEach, describe, expect, test } from 'vitest';
import type { Party } from '@/core/party';
import type { Item } from '@/core/product';
import { getFirmSettings } from '@/core/settings';
import { changeHeader, changeParty, dropLine, putLine } from '@/shared/document-form/changes';
import type { DocumentLine, DocumentValues } from '@/shared/document-form/document-values';
import { lineOf } from '@/shared/document-form/lines/entered-line';
import {
  changeEntry,
  chooseProduct,
  entryOf,
  type LineEntry,
  newEntry,
} from '@/shared/document-form/lines/line-entry';
import { takeLines } from '@/shared/document-form/lines/taken-lines';
import { type DocumentContext, readLookups } from '@/shared/document-form/lookups';
import { newDocument, storedDocument } from '@/shared/document-form/opening';
import { documentBody } from '@/shared/document-form/sending';
import { calculationRequest, localTotals, withTotals } from '@/shared/document-form/totals';
import { changeDocument, contextFor } from '@/shared/document-form/variants';
import { firstFailure } from '@/shared/form/checks';
import { referenceOf } from './invoices';
import { noteForm } from './note-form';
import type { NoteType } from './note-setup';
import { noteSummary, readNoteTotals } from './note-totals';

/**
 * Oil is the product kept in batches and Inverter the one kept by serial number, told by stock_eff
 * 2 and 3. Switch has neither and needs no lots.
 */
const items: Item[] = [
  { id: 1, item_name: 'Switch', sales_price: 250, purchase_price: 200, hsn_code: '8536' },
  { id: 45, item_name: 'Oil', sales_price: 90, purchase_price: 80, hsn_code: '1512', stock_eff: 2 },
  { id: 19, item_name: 'Inverter', sales_price: 5690, hsn_code: '8536', stock_eff: 3 },
];
/**
 * Deccan sits in state 27, Ambika in 24 like the firm, so the first brings a class for trade
 * between states and the second a local one.
 */
const deccan: Party = { id: 5, party_name: 'Deccan', tin_no: '27AAACG0123M1Z5', state_code: 27 };
const ambika: Party = { id: 1, party_name: 'Ambika', tin_no: '24AAFFA4127K1ZO', state_code: 24 };

/**
 * Two pairs of classes: sp_type 1 for purchases and 2 for sales, each with tax_type 1 within the
 * state and 2 beyond it. The default is marked once by a number and once by text, and both have to
 * count.
 */
const lookups = {
  tax_classes: [
    { id: 2, tax_class: 'PURIGSTACC', tax_type: '2', sp_type: 1 },
    { id: 1, tax_class: 'PURGSTACC', tax_type: '1', sp_type: 1, is_default: 1 },
    { id: 9, tax_class: 'SALESGSTACC', tax_type: '1', sp_type: 2, is_default: '1' },
    { id: 10, tax_class: 'SALESIGSTACC', tax_type: '2', sp_type: 2 },
  ],
  units: [{ id: 1, unit_name: 'PCS' }],
  hsn: [
    { hsn: '8536', tax_1_per: 18, tax_4_per: 1 },
    { hsn: '1512', tax_1_per: 5 },
  ],
};

/**
 * What a test passes is spread last, so it can add a series or a next number and replace settings
 * of the firm.
 */
function contextOf(noteType: NoteType, formData: object = {}, settings: object = {}) {
  const context: DocumentContext = {
    form: noteForm(noteType),
    lookups: readLookups({ lookups, ...formData }, { parties: [ambika, deccan], items }),
    settings: { ...getFirmSettings(), ...settings },
  };
  return context;
}
const credit = contextOf('credit');
const debit = contextOf('debit');

type Context = DocumentContext;
/**
 * This helper and the next ones go through changeDocument, so the results include what follows
 * from a change, such as an emptied reference.
 */
const set = <Key extends keyof DocumentValues>(
  values: DocumentValues,
  key: Key,
  value: DocumentValues[Key],
  context: Context,
) => changeDocument(values, (note, own) => changeHeader(note, key, value, own), context);
const give = (values: DocumentValues, party: Party, context: Context) =>
  changeDocument(values, (note, own) => changeParty(note, party, own), context);
/**
 * Uses referenceOf, as a choice from the list of invoices does, so number, date, id and code
 * change together.
 */
const refer = (values: DocumentValues, invoice: object, context: Context) =>
  changeDocument(values, (note) => ({ ...note, ...referenceOf({ ...invoice }) }), context);
/**
 * The context is chosen anew from the values. After a change of order type the body is that of the
 * new kind, though the same context is passed in.
 */
const sent = (values: DocumentValues, context: Context) =>
  // biome-ignore lint/suspicious/noExplicitAny: the body is read here as it is sent.
  documentBody(values, contextFor(values, context)) as any;

/** A line as the editor makes it for a note with these values. */
function line(values: DocumentValues, id: number, entries: Partial<LineEntry>, context: Context) {
  // The tax type is fixed at 1 whoever the party is, so a product's 18% is split into CGST and
  // SGST.
  const editing = { ...contextFor(values, context), taxType: 1 as const };
  const item = items.find((each) => each.id === id);
  const entry = item ? chooseProduct(newEntry(editing), item, editing) : newEntry(editing);
  // The entries of the test replace what the product brought. An id without a product, such as 0,
  // leaves a new entry for them to fill.
  return lineOf({ ...entry, ...entries }, editing);
}
const add = (values: DocumentValues, added: DocumentLine, context: Context) =>
  changeDocument(values, (note) => putLine(note, added), context);

const sale = { id: 12, trans_number: 'INV/12', trans_date: '2026-05-04', vou_name_s: 'Sale' };
/**
 * The code is in small letters here and GExp further down; the form has to know an expense by
 * either.
 */
const expense = { id: 3, trans_number: 'B-7', trans_date: '2026-05-04', vou_name_s: 'gexp' };
/**
 * A lot has no unique_id unless a test adds one; that id is what marks a lot chosen from stock.
 */
const lot = (batch_no: string, batch_qty: number, more: object = {}) => ({
  location_id: 1,
  location_name: 'Main Godown',
  batch_no,
  batch_qty,
  expiry_date: null,
  ...more,
});

// The year appears in the first number as 26-27, and state 24 makes Ambika a party of the firm's
// own state.
beforeEach(() => {
  localStorage.setItem('nv_selected_fy', '2026-2027');
  localStorage.setItem('nv_user_session', JSON.stringify({ active_firm: { state_code: '24' } }));
});

// With nothing given, the number is made of CN, the year and 1. A prefix and a number without
// their text are joined as they stand: K/ and 12 give K/12.
test.each([
  ['neither series nor number', {}, 'CN/26-27/1'],
  ['a series alone', { series: [{ vou_prefix: 'K/', vou_no_digit: 5 }] }, 'K/0001'],
  ['a number without its text', { next_number: { trans_prefix: 'K/', trans_no: 12 } }, 'K/12'],
])('the first number from %s', (_, formData, number) => {
  const context = contextOf('credit', formData);
  expect(newDocument(context).trans_number).toBe(number);
});

test('one description for each kind of note, so that nothing is drawn anew without need', () => {
  const returns = noteForm('credit', { order_type: 'Sales Return' });
  // toBe compares identity, so an equal copy would fail. A reference by id alone keeps the
  // description, while one to a GInc voucher needs another.
  expect(returns.variant?.({ order_type: 'Sales Return', ref_id: '4' })).toBe(returns);
  expect(returns.variant?.({ order_type: 'Sales Return', from_vou_name_s: 'GInc' })).not.toBe(
    returns,
  );
});

describe('an order type', () => {
  // A function, since the body of describe runs before beforeEach has set the year and the firm.
  const entered = () => {
    const note = refer(give(newDocument(debit), ambika, debit), sale, debit);
    return add(note, line(note, 1, {}, debit), debit);
  };

  test('of the other side leaves no lines and no reference, and brings a class of that side', () => {
    const before = entered();
    // A new debit note corrects purchases, and Ambika is local, which gives class 1. Increase
    // Sales needs the same tax on the sales side, and that is class 9.
    expect(before.tax_class_id).toBe('1');
    expect(sent(before, debit)).toMatchObject({ itc: 'Inputs', ref_id: '12', doc_no: 'INV/12' });
    const after = set(before, 'order_type', 'Increase Sales', debit);
    expect(after).toMatchObject({ lines: [], doc_no: '', doc_date: '', ref_id: '' });
    expect(after.tax_class_id).toBe('9');
    // The field has to be absent, not empty, because this kind claims no tax.
    expect(sent(after, debit)).not.toHaveProperty('itc');
  });

  test('that stands already changes nothing', () => {
    const note = entered();
    // Comparing the whole note shows that lines and reference survive; they are cleared only when
    // the order type really differs.
    expect(set(note, 'order_type', 'Decrease Purchase', debit)).toEqual(note);
  });

  test('keeps the tax that suits a party of another state', () => {
    // Deccan needs tax_type 2, which is class 10 for sales and 2 for purchases. Falling back to
    // the default of the side would give 9 or 1.
    const note = give(newDocument(credit), deccan, credit);
    expect(note.tax_class_id).toBe('10');
    expect(set(note, 'order_type', 'Sales Return', credit).tax_class_id).toBe('10');
    expect(set(note, 'order_type', 'Increase Purchase', credit).tax_class_id).toBe('2');
  });
});

describe('the reference', () => {
  const note = () => refer(give(newDocument(credit), ambika, credit), sale, credit);

  test('outlives lines that come and go, and is emptied by a number that is typed', () => {
    const taken = { ...line(note(), 1, {}, credit), from_vou_name_s: 'Sale', trans_main_id: 12 };
    // Dropping the only line takes its source away. followInNote then keeps the id and code that
    // stood in the note before.
    const dropped = changeDocument(add(note(), taken, credit), (all) => dropLine(all, 0), credit);
    expect(dropped).toMatchObject({ doc_no: 'INV/12', ref_id: '12', from_vou_name_s: 'Sale' });
    // Only the number changes while id and code stay, which is how a typed number is known. It
    // remains, and the rest of the reference goes.
    expect(set(dropped, 'doc_no', 'INV/1', credit)).toMatchObject({
      doc_no: 'INV/1',
      doc_date: '',
      ref_id: '',
      from_vou_name_s: '',
    });
  });

  test('goes over to an expense that has the id of the invoice', () =>
    expect(refer(note(), { ...expense, id: sale.id }, credit)).toMatchObject({
      doc_no: 'B-7',
      ref_id: '12',
      from_vou_name_s: 'gexp',
    }));

  test('goes with another party, whose note names the sources of the lines that stay', () => {
    // The lines come from two vouchers, 11 and 12, to show that sources are gathered from all
    // lines and not from the first.
    const taken = [11, 12].map((trans_main_id) => ({
      ...line(note(), 1, {}, credit),
      from_vou_name_s: 'Sale',
      trans_main_id,
    }));
    const full = add(
      add(note(), taken[0] as DocumentLine, credit),
      taken[1] as DocumentLine,
      credit,
    );
    // Giving the party that stands already is no change, so the reference stays.
    expect(give(full, ambika, credit).doc_no).toBe('INV/12');
    const other = give(full, deccan, credit);
    expect(other).toMatchObject({ doc_no: '', ref_id: '', from_vou_name_s: '' });
    // The note's own id is empty now, so referenceToSend joins those of the lines to "11,12".
    expect(sent(other, credit)).toMatchObject({ ref_id: '11,12', from_vou_name_s: 'Sale' });
  });

  test('to an expense puts new lines on ledgers, until another number is typed', () => {
    const onExpense = refer(give(newDocument(debit), ambika, debit), expense, debit);
    // The product with the id of the ledger tells nothing about it.
    const rent = { item_id: '1', item_name: 'Rent', price: '100' };
    // Id 0 matches no product, so the entry is filled by rent alone. That the line is a ledger
    // follows from the expense in the reference.
    const booked = add(onExpense, line(onExpense, 0, rent, debit), debit);
    // The typed number empties the reference to the expense. The next line is a product again,
    // while the one already booked keeps its ledger type -1.
    const typedOver = set(booked, 'doc_no', '9', debit);
    const mixed = add(typedOver, line(typedOver, 1, {}, debit), debit);
    expect(sent(mixed, debit).itemData).toMatchObject([
      { item_id: 1, item_name: 'Rent', item_type: -1, qty: 1, price: 100, stock_eff: 0 },
      { item_id: 1, item_name: 'Switch', item_type: 1, price: 200 },
    ]);

    const failure = (values: DocumentValues) =>
      firstFailure(contextFor(values, debit).form.checks, values)?.message;
    // Ledgers and products may stand together as long as the note refers to no expense. Referring
    // to it again makes the Switch line fail.
    expect(failure(mixed)).toBeUndefined();
    expect(failure(refer(mixed, expense, debit))).toContain('Remove the lines with products');
  });
});

describe('goods that come back or go back', () => {
  const returned = (context: Context, orderType: string) =>
    set(give(newDocument(context), ambika, context), 'order_type', orderType, context);
  const backIn = () => returned(credit, 'Sales Return');
  const backOut = () => returned(debit, 'Purchase Return');

  // The sum may miss the quantity by a trace: 4.9999 is 0.0001 short of 5 and passes, 4.99 is 0.01
  // short and fails.
  test.each([
    [4.9999, undefined],
    [4.99, 'Sum of batch quantities (4.99) must match item quantity (5) for "Oil".'],
  ])('five of a batch product with %d in lots', (batch_qty, message) => {
    const stock_detail = [lot('B1', batch_qty, { unique_id: 25 })];
    const note = add(backOut(), line(backOut(), 45, { qty: '5', stock_detail }, debit), debit);
    expect(firstFailure(contextFor(note, debit).form.checks, note)?.message).toBe(message);
  });

  test('a serial number that was scanned twice does not go back twice', () => {
    // Each of the two lines holds S1 once, so the repeat shows only when the lines are checked
    // together.
    const stock_detail = [lot('S1', 1, { unique_id: 9 })];
    const inverters = line(backOut(), 19, { price: '1', stock_detail }, debit);
    const note = add(add(backOut(), inverters, debit), inverters, debit);
    expect(firstFailure(contextFor(note, debit).form.checks, note)?.message).toBe(
      'Duplicate Serial Number "S1" found for "Inverter".',
    );
  });

  test('a serial-wise product comes back in whole pieces', () => {
    const { form } = contextFor(backIn(), credit);
    const entry = { ...newEntry({ ...credit, form, taxType: 1 }), item_id: '19', price: '1' };
    // 1.5 pieces also disagree with the single piece in the lots, yet the message told has to be
    // the one about whole pieces.
    const half = { ...entry, qty: '1.5', stock_eff: 3, stock_detail: [lot('S1', 1)] };
    expect(firstFailure(form.editor?.checks ?? [], half)?.message).toContain('whole number');
  });

  test('goods taken from a purchase go out of lots that are chosen in stock', () => {
    const raw = { id: 70, item_id: 45, qty: 2, price: 80, stock_eff: 2 };
    const pending = { key: '70', docNo: '', docDate: '', productName: 'Oil', pendingQty: 2 };
    const source = { id: '', label: '', sourceCode: 'PurInv', docNumberLabel: '', corrects: '4' };
    const takenWith = (stock_detail: object[]) => {
      const items = [{ ...pending, selected: true, raw: { ...raw, stock_detail } }];
      const take = (values: DocumentValues, context: Context) =>
        takeLines(items, source, values, context);
      return changeDocument(backOut(), take, debit).lines[0]?.stock_detail;
    };
    // A lot without unique_id only says what the purchase brought in, so it is dropped and has to
    // be chosen from stock. With unique_id 25 it names a lot in stock and stays.
    expect(takenWith([lot('B1', 2)])).toEqual([]);
    expect(takenWith([lot('B1', 2, { unique_id: 25 })])).toHaveLength(1);
  });

  test('goods of an export come back with its IGST, though their buyer sits in the same state', () => {
    // Ambika's state would lead to class 9 and a split tax. Class 10, which comes with the line,
    // wins: the full 18 stays in tax_1_per and tax_2_per is 0.
    const raw = { id: 70, item_id: 1, qty: 2, price: 250, tax_1_per: 18, tax_class_id: 10 };
    const pending = { key: '70', docNo: '', docDate: '', productName: 'Switch', pendingQty: 2 };
    const source = { id: '', label: '', sourceCode: 'Sale', docNumberLabel: '', corrects: '4' };
    const note = changeDocument(
      backIn(),
      (values, context) =>
        takeLines([{ ...pending, selected: true, raw }], source, values, context),
      credit,
    );
    expect(note).toMatchObject({ tax_class_id: '10', lines: [{ tax_1_per: 18, tax_2_per: 0 }] });
  });

  test('of six from one batch two come back, and the batch follows', () => {
    const editing = { ...contextFor(backIn(), credit), taxType: 1 as const };
    const six = { qty: '6', stock_detail: [lot('B1', 6)] };
    const taken = { ...line(backIn(), 45, six, credit), from_vou_name_s: 'Sale' };
    // The field is emptied before 2 is typed, as a user would do. The batch has to outlast the
    // empty quantity and then go from 6 to 2.
    const typed = ['', '2'].reduce(
      (entry, qty) => changeEntry(entry, 'qty', qty, editing),
      entryOf(taken, editing),
    );
    expect(typed.stock_detail).toMatchObject([{ batch_no: 'B1', batch_qty: 2 }]);
  });

  test('lots are sent as they move, and only by returns', () => {
    const stock_detail = [lot('B1', 2, { unique_id: 25 })];
    const oil = { qty: '2', stock_detail };
    const lotsOf = (note: DocumentValues, context: Context) =>
      sent(add(note, { ...line(note, 45, oil, context), ref_id: 70 }, context), context)
        .itemData[0];
    // For goods coming in, the text names place, batch and quantity and leaves out unique_id 25.
    // The list beside it carries the lots in full.
    expect(lotsOf(backIn(), credit)).toMatchObject({
      p_or_m: 1,
      stock_eff: 2,
      ref_id: 70,
      stock_detail: '[{"location_id":1,"batch_no":"B1","batch_qty":2}]',
      stockDetail: stock_detail,
    });
    // Goods going out leave a certain lot in stock, so here the text keeps its unique_id.
    expect(lotsOf(backOut(), debit)).toMatchObject({
      p_or_m: -1,
      stock_detail: '[{"location_id":1,"batch_no":"B1","batch_qty":2,"unique_id":25}]',
    });
    // A new credit note is no return. The line is given lots and ref_id 70 like the others, and
    // both are emptied in the body.
    const correction = lotsOf(newDocument(credit), credit);
    expect(correction).toMatchObject({ stock_eff: 0, stock_detail: '', ref_id: '' });
    expect(correction).not.toHaveProperty('stockDetail');
  });
});

describe('a stored note', () => {
  // Stored as it may come from the service: the memo type in small letters with a blank behind it,
  // and fields the form itself does not show.
  const stored = {
    id: 8,
    order_type: 'Sales Return',
    party_id: 5,
    tax_class_id: 9,
    memo_type: 'cash ',
    taxData: [{ kept: 1 }],
    expenseData: { exp_1_amount: -1, exp_3_amount: 0, exp_3_name: 'Freight' },
    summary: { sub_total: 424, tax_amount: 77, round_off_amount: -1, net_amount: 500 },
    itemList: [{ id: 80, item_id: 45, qty: 1, price: 425, gst_per: 18, stock_eff: 2 }],
  };
  const open = (record: object, settings: object = {}) => {
    const context = contextOf('credit', {}, settings);
    return storedDocument({ ...record }, '8', contextFor(record, context));
  };

  test('shows its own totals, and sends back what the form does not know', () => {
    const note = open(stored);
    // The stored amounts are shown, 424 + 77 - 1 = 500. Working them out from the line, 425 with
    // 18%, would give 501.50.
    expect(note.totals).toMatchObject({ taxable: 424, tax: 77, roundOff: -1, net: 500 });
    expect(note).toMatchObject({ memo_type: 'CASH', order_type: 'Sales Return' });
    expect(sent(note, credit)).toMatchObject({
      net_amount: 500,
      taxData: [{ kept: 1 }],
      expenseData: { exp_1_amount: -1, exp_3_name: 'Freight' },
    });
    expect(give(note, ambika, credit).tax_class_id).toBe('9');
    // A new round-off in the totals must not find its way into the expenses; exp_1_amount is still
    // sent as it was stored.
    const changed = { ...note, totals: { ...note.totals, roundOff: 0.4 } };
    expect(calculationRequest(changed, credit)).toMatchObject({
      expenseData: { exp_1_amount: -1 },
    });
  });

  test('keeps its paise when the firm has gone over to whole rupees', () => {
    // 100.35 + 18.06 = 118.41. Opening and sending an unchanged note must not apply the firm's
    // present 0 decimals, which would make it 118.
    const summary = { sub_total: 100.35, tax_amount: 18.06, net_amount: 118.41 };
    const note = open({ ...stored, summary }, { amount_decimal: 0 });
    expect(sent(note, credit)).toMatchObject({ taxable_amount: 100.35, net_amount: 118.41 });
  });

  test('without a series keeps the number that it has', () =>
    expect(sent(open({ ...stored, trans_number: 'K-5' }), credit)).toMatchObject({
      trans_prefix: '',
      trans_no: '',
      trans_number: 'K-5',
    }));

  test('on an expense has its ledgers, also where the lines do not tell their type', () => {
    // Neither item_type nor stock_eff is given, so the ledger type -1 can only come from the code
    // GExp on the note.
    const itemList = [{ item_id: 1, item_name: 'Rent', price: 100 }];
    const note = open({ ...stored, from_vou_name_s: 'GExp', itemList });
    expect(sent(note, credit).itemData).toMatchObject([{ item_name: 'Rent', item_type: -1 }]);
  });

  test('without some of its fields has those of the firm', () => {
    const settings = { sales_apply_round: 3, purchase_apply_round: 2 };
    // A class id of 0 counts as missing, so the default for purchases, 1, takes its place.
    // Rounding follows the sales setting, 3, although class and itc are those of the purchase
    // side.
    const bare = { id: 8, order_type: 'Increase Purchase', memo_type: 'credit', tax_class_id: 0 };
    expect(open(bare, settings)).toMatchObject({
      memo_type: 'DEBIT',
      apply_round: '3',
      tax_class_id: '1',
      itc: 'Inputs',
    });
  });
});

describe('totals', () => {
  const note = newDocument(credit);
  // 2 × 250 less 10% is 450. The 18% and the 1% of CESS make 85.50 of tax, together 535.50.
  const priced = line(note, 1, { qty: '2', price: '250', disc_per: '10' }, credit);

  // 535.50 goes up to 536 with "1", down to 535 with "3" and stays with "0"; roundOff is the
  // difference to it.
  test.each([
    ['1', 536, 0.5],
    ['3', 535, -0.5],
    ['0', 535.5, 0],
  ])('without the service, rounding %s', (apply_round, net, roundOff) => {
    expect(priced).toMatchObject({ taxable_amount: 450, tax_amount: 85.5, net_amount: 535.5 });
    const told = localTotals([priced], credit, { apply_round });
    expect(told).toMatchObject({ taxable: 450, tax: 85.5, net, roundOff });
  });

  test('25 × 0.28 is rounded up to 7, not to 8', () => {
    // In binary floating point 0.28 × 25 comes out slightly above 7, so rounding the bare product
    // up would give 8. All taxes are 0 to leave that product alone.
    const untaxed = { qty: '25', price: '0.28', tax_2_per: '0', tax_3_per: '0', tax_4_per: '0' };
    const lines = [line(note, 1, untaxed, credit)];
    expect(localTotals(lines, credit, { apply_round: '2' }).net).toBe(7);
  });

  test('an answer gives the lines their amounts when it tells all of them', () => {
    const values = { ...note, lines: [priced, priced] };
    const answer = (itemList: object[]) =>
      readNoteTotals({ data: { summary: { sub_total: 900, net_amount: 1071 }, itemList } }, 2, 0);
    const amounts = (told: ReturnType<typeof answer>) =>
      told && withTotals(values, told).lines.map(({ net_amount }) => net_amount);
    // One row for each line: the first brings 535.4, the second tells nothing and keeps 535.5. In
    // the next case a single row faces two lines, so neither amount is touched.
    expect(amounts(answer([{ net_amount: 535.4 }, {}]))).toEqual([535.4, 535.5]);
    expect(amounts(answer([{ net_amount: 1 }]))).toEqual([535.5, 535.5]);
  });

  const told = (lines: object[]) => {
    const summary = {
      sub_total: 450,
      tax_amount: 85.5,
      round_off_amount: 0.5,
      net_amount: 536,
      lines,
    };
    const totals = readNoteTotals({ summary }, 2, 0);
    return totals && noteSummary(totals, [priced]).map(({ label, amount }) => [label, amount]);
  };
  // Lists are compared in order, so the place of the taxes between total tax and round-off is
  // checked too.
  const frame = (...parts: [string, number][]) => [
    ['Taxable Amount', 450],
    ['Total Tax', 85.5],
    ...parts,
    ['Round Off', 0.5],
    ['Net Amount', 536],
  ];

  test('a tax stands in the summary once, by its head or by its row', () => {
    // 9% of 450 is 40.50 for CGST and again for SGST, and 1% is 4.50 for CESS; together they are
    // the 85.50 of total tax.
    const heads: [string, number][] = [
      ['CGST', 40.5],
      ['SGST', 40.5],
      ['CESS', 4.5],
    ];
    // Without rows in the answer, the heads come from the taxes of the line.
    expect(told([])).toEqual(frame(...heads));
    // These rows repeat the heads under the same names and amounts, and the last repeats the
    // round-off. None of them may add a second entry.
    const rows = [
      ...heads.map(([name, amount]) => ({ name, amount })),
      { code: 'Round Off', amount: '0.00', net_amount: '0.50' },
    ];
    expect(told(rows)).toEqual(frame(...heads));
    // A row with a rate replaces its head: CGST leaves the first place and comes after the
    // remaining heads, labelled with its 9%.
    expect(told([{ name: 'CGST', per: 9, net_amount: 40.5 }])).toEqual(
      frame(['SGST', 40.5], ['CESS', 4.5], ['CGST (9%)', 40.5]),
    );
  });
});

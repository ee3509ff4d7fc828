// @vitest-environment happy-dom
import { beforeEach, describe, expect, test, vi } from 'vitest';
import type { Item } from '@/core/product';
import { getFirmSettings } from '@/core/settings';
import {
  changeParty,
  changeTaxClass,
  dropLine,
  enterLine,
  putLine,
} from '@/shared/document-form/changes';
import { taxTypeOf } from '@/shared/document-form/document-class';
import { numberRequired } from '@/shared/document-form/document-number';
import type {
  DocumentLine,
  DocumentValues,
  StoredDocument,
} from '@/shared/document-form/document-values';
import { retaxed, storedLines } from '@/shared/document-form/lines/document-lines';
import { discountText, lineOf } from '@/shared/document-form/lines/entered-line';
import {
  changeEntry,
  chooseProduct,
  entryOf,
  type LineEntry,
  newEntry,
  withLaterAnswer,
} from '@/shared/document-form/lines/line-entry';
import { type DocumentContext, readLookups } from '@/shared/document-form/lookups';
import { newDocument, storedDocument } from '@/shared/document-form/opening';
import { documentBody } from '@/shared/document-form/sending';
import { hasReadableLines } from '@/shared/document-form/stored-entries';
import { calculationRequest, localTotals, totalsReader } from '@/shared/document-form/totals';
import { firstFailure } from '@/shared/form/checks';
import { salesQuotationForm } from './sales-quotation-form';

/**
 * The two classes of tax type 3 stand with the central one first. A choice by type alone would
 * find 12 where a local sale needs 11, so the cases below would show it.
 */
const taxClasses = [
  { id: 9, tax_class: 'SALESGSTACC', tax_type: '1', sp_acc_id: 2, tax_class_name: 'Local GST' },
  { id: 10, tax_class: 'SALESIGSTACC', tax_type: '2', sp_acc_id: 3, tax_class_name: 'Central GST' },
  { id: 12, tax_class: 'SALESCTFACC', tax_type: '3', sp_acc_id: 5, tax_class_name: 'Central Free' },
  { id: 11, tax_class: 'SALESTFACC', tax_type: '3', sp_acc_id: 4, tax_class_name: 'Tax Free' },
];
const local = taxClasses[0];

/**
 * Each product lacks something different: the first has rates but no HSN code, Labour has neither
 * price nor rate, and Hose has two prices and a single tax_per.
 */
const items: Item[] = [
  { id: 4, item_name: 'Jute Bag', tax_1_per: 5, tax_4_per: 1 },
  { id: 1, item_name: 'Pump', item_code: 'P1', price: 500, hsn_code: '8413', unit_id: 2 },
  { id: 2, item_name: 'Labour', item_code: 'L1' },
  { id: 3, item_name: 'Hose', purchase_price: 80, sales_price: 100, tax_per: 12 },
];

/**
 * The firm is in state 24, so a sale to Ambika is local and one to Deccan goes to another state.
 */
const parties = [
  { id: 1, party_name: 'Ambika', tin_no: '24AAACG0123M1Z5', state_code: '24' },
  { id: 5, party_name: 'Deccan', tin_no: '27AAACG0123M1Z5', state_code: '27' },
];

/**
 * The first row also supplies the code and rates of a new line, which is why halves of 2.5 turn up
 * in tests that name no rate.
 */
const hsn = [
  { hsn: '1006', tax_1_per: 5 },
  { hsn: '8413', tax_1_per: 18, tax_4_per: 1 },
];

/**
 * Form data is spread last, so a test that passes its own lookups replaces tax classes, units and
 * HSN rows together and does not add to them.
 */
function contextWith(formData: object = {}, settings: object = {}): DocumentContext {
  const units = [
    { id: 1, unit_name: 'KGS' },
    { id: 2, unit_name: 'PCS', description: 'Pieces' },
  ];
  const lookups = { tax_classes: taxClasses, units, hsn };
  return {
    form: salesQuotationForm,
    lookups: readLookups({ lookups, ...formData }, { parties, items }),
    settings: { ...getFirmSettings(), ...settings },
  };
}

/**
 * Made once while the module loads and shared by the tests, so no test may alter it; those that
 * need something else make their own.
 */
const context = contextWith();
const editing = { ...context, taxType: 1 as const };
/**
 * An unknown id gives an empty record and not undefined, which keeps the calls below free of
 * checks.
 */
const party = (id: number) => parties.find((each) => each.id === id) ?? {};
const item = (id: number) => items.find((each) => each.id === id) ?? {};

/** A line as the editor makes it, from what the user enters. */
function typed(entries: Partial<LineEntry>): DocumentLine {
  // A new entry brings the rates of the first HSN row. They are set to zero before the given
  // entries go in, so a line is charged only the rates that its test names.
  const start: LineEntry = { ...newEntry(editing), item_id: '2', item_name: 'Labour' };
  return lineOf({ ...start, tax_2_per: '0', tax_3_per: '0', gstRate: 0, ...entries }, editing);
}

/**
 * Two pieces at 100 with halves of 9 make 200 and a tax of 36. The line also carries its source,
 * an enquiry, and its boxes, which several tests follow to the sent body.
 */
const stored: StoredDocument = {
  id: 57,
  trans_prefix: '',
  trans_no: 12,
  trans_number: '12',
  trans_date: '2026-07-04',
  party_id: 1,
  tax_class_id: 9,
  tax_type: 1,
  itemList: [
    {
      id: 301,
      item_id: 1,
      qty: 2,
      price: 100,
      tax_2_per: 9,
      tax_3_per: 9,
      from_vou_name_s: 'SEnq',
      ref_id: 71,
      trans_main_id: 7,
      box_qty: 2,
      total_box: 1,
    },
  ],
};
/**
 * Opened once for all tests. The changes below are expected to return new values and to leave this
 * one as it is.
 */
const opened = storedDocument(stored, '57', context);
const firstLine = (values: DocumentValues) => values.lines[0] as DocumentLine;

// Written anew before each test, so the sessions that some tests store do not reach the next one.
beforeEach(() => {
  localStorage.setItem('nv_selected_fy', '2026-2027');
  localStorage.setItem('nv_user_session', JSON.stringify({ active_firm: { state_code: '24' } }));
});

describe('numbers', () => {
  // The width of a series is not used here: 6 digits still give Q-0001, unlike in the order form.
  // A next number is taken as it stands, with its own zeros.
  test.each([
    ['no next number, no series', {}, 'SQ/26-27/0001'],
    ['a series alone', { series: [{ vou_prefix: 'Q-', vou_no_digit: 6 }] }, 'Q-0001'],
    ['the next number', { next_number: { trans_prefix: 'Q-', trans_number: 'Q-077' } }, 'Q-077'],
  ])('a new quotation with %s', (_, formData, number) =>
    expect(newDocument(contextWith(formData)).trans_number).toBe(number),
  );

  test('a number that was taken out and not replaced stops the save', () => {
    // The full number still shows the prefix, so the check has to notice that the part after it is
    // gone.
    const emptied = { ...newDocument(context), trans_no: '', trans_number: 'SQ/26-27/' };
    const fails = [emptied, newDocument(context), opened].map(
      numberRequired(salesQuotationForm).fails,
    );
    expect(fails).toEqual([true, false, false]);
  });

  test('a stored quotation keeps its empty prefix', () => {
    // An empty prefix is a value of its own here; putting in the usual one would renumber a stored
    // quotation.
    expect(documentBody(opened, context)).toMatchObject({ trans_prefix: '', trans_number: '12' });
  });

  test('a quotation that is stored without its full number is saved with the one on screen', () => {
    // The full number is joined from prefix and number as stored, without padding: SQ/ and 12 give
    // SQ/12.
    const parts = { id: 57, trans_prefix: 'SQ/', trans_no: 12, trans_number: null };
    const body = documentBody(storedDocument(parts, '57', context), context);
    expect(body).toMatchObject({ trans_number: 'SQ/12' });
  });
});

describe('party and tax class', () => {
  test('a party of another state brings its class to a new quotation, and the rates follow', () => {
    // The pump is taxed at 18 with a CESS of 1. For the party of state 27 the halves become one
    // rate of 18 in the first slot, and the CESS stays beside it.
    const entry = { ...chooseProduct(newEntry(editing), item(1), editing), qty: '0.125' };
    const quoted = putLine(newDocument(context), lineOf(entry, editing));
    const values = changeParty(quoted, party(5), context);
    expect(values).toMatchObject({ party_name: 'Deccan', tax_class_id: '10', sp_acc_id: '3' });
    expect(firstLine(values)).toMatchObject({ tax_1_per: 18, tax_2_per: 0, tax_4_per: 1 });
    expect(firstLine(values).qty).toBe(0.125);
    // This line was made while the class was still local. Entering it must fit it to the class
    // that the document has by now.
    const late = enterLine(values, lineOf(entry, editing), editing);
    expect(late.lines[1]).toMatchObject({ tax_1_per: 18, tax_2_per: 0 });
  });

  test('the same party, chosen again, brings its class back to a new quotation alone', () => {
    const given = changeParty(newDocument(context), party(1), context);
    // A class picked by hand lasts until the party is chosen again, which on a new quotation
    // counts as a fresh start.
    const exempt = changeTaxClass(given, '11', context);
    expect(changeParty(exempt, party(1), context).tax_class_id).toBe('9');
    // The same party under a new state code: the stored quotation takes over the code but keeps
    // class 9, because the party itself has not changed.
    const moved = { ...party(1), id: opened.party_id, state_code: 27 };
    expect(changeParty(opened, moved, context)).toMatchObject({
      tax_class_id: '9',
      state_code: '27',
    });
  });

  test('a stored quotation keeps its class and rates, unless they are wrong for its new party', () => {
    const neighbour = changeParty(opened, { id: 6, state_code: 24 }, context);
    expect(neighbour).toMatchObject({ party_id: '6', tax_class_id: '9' });
    // Compared by identity: with a party of the same state the lines are not even rebuilt.
    expect(neighbour.lines).toBe(opened.lines);
    const afar = changeParty(neighbour, party(5), context);
    expect(afar).toMatchObject({ tax_class_id: '10', lines: [{ tax_1_per: 18, tax_2_per: 0 }] });
    // A party without a state code gives no reason to call the class wrong, so the central one
    // stays.
    expect(changeParty(afar, { id: 7 }, context).tax_class_id).toBe('10');
    const home = changeParty(afar, party(1), context);
    expect(home).toMatchObject({ tax_class_id: '9', lines: [{ tax_1_per: 0, tax_2_per: 9 }] });
    // A tax-free class is not wrong for a party of another state, so it is not replaced by the
    // central one.
    const exempt = changeParty(changeTaxClass(opened, '11', context), party(5), context);
    expect(exempt.tax_class_id).toBe('11');
  });

  // An empty or null number means that the firm has no GSTIN, and the tax-free classes apply. When
  // neither field is present, nothing is known and the usual class stays. A number in either field
  // is enough.
  test.each([
    ['has none', { gstin: '', tin_no: null }, 1, '11'],
    ['has none, and sells to another state', { gstin: '' }, 5, '12'],
    ['is not named', {}, 1, '9'],
    ['is known', { gstin: '', tin_no: '24AAACG0123M1Z5' }, 1, '9'],
  ])('the class of a new quotation when the GSTIN of the firm %s', (_, firm, id, tax_class_id) => {
    const session = { active_firm: { state_code: '24', ...firm } };
    localStorage.setItem('nv_user_session', JSON.stringify(session));
    const values = newDocument(context);
    expect(changeParty(values, party(id), context).tax_class_id).toBe(tax_class_id);
    // Before a party is chosen the sale counts as local, so the start is 9 or 11 but never 12.
    expect(values.tax_class_id).toBe(tax_class_id === '9' ? '9' : '11');
  });

  test('a class chosen by mistake takes no rate away', () => {
    // The tax-free class shows rate and tax as 0, but the line must still know its rates: back in
    // class 9 it has 18 percent of 200 again, which is 36.
    const exempt = changeTaxClass(opened, '11', context);
    expect(firstLine(exempt)).toMatchObject({ gst_per: 0, tax_amount: 0 });
    const again = changeTaxClass(exempt, '9', context);
    expect(firstLine(again)).toMatchObject({ gst_per: 18, tax_2_per: 9, tax_amount: 36 });
  });

  test('a rate of 0 stays when the class changes, and so does the CESS beside it', () => {
    // The HSN row says 18 with a CESS of 1, yet the stored 0 and 2 win: 100 plus a CESS of 2 makes
    // 102.
    const sold = { hsn_code: '8413', price: 100, gst_per: 0, tax_1_per: 0, tax_4_per: 2 };
    const [line] = retaxed(storedLines({ items: [sold] }, context), taxClasses[1], context);
    expect(line).toMatchObject({ gst_per: 0, tax_4_per: 2, net_amount: 102 });
    // Here no slot holds a rate and the class is tax-free, so the zero is not taken as the rate of
    // the goods, and the 18 of the HSN row comes in.
    const untaxed = storedLines({ items: [{ ...sold, tax_4_per: 0 }], tax_class_id: 11 }, context);
    expect(retaxed(untaxed, local, context)).toMatchObject([{ gst_per: 18 }]);
  });

  test.each([
    ['by its id', { party_id: 5 }, 'Deccan'],
    ['by its name, where the form finds it so', { party_name: 'DECCAN' }, 'Deccan'],
    [
      'who is not in the list yet',
      { party_id: 9, party_name: 'Nilgiri', state_code: 29 },
      'Nilgiri',
    ],
  ])('a record that fills a new quotation brings the party %s', (_, given, party_name) => {
    // Finding a party by name is switched on in a copy of the form alone; the last expectation
    // shows that the form itself leaves the party empty.
    const form = {
      ...salesQuotationForm,
      party: { ...salesQuotationForm.party, foundByName: true },
    };
    const values = newDocument({ ...context, form }, given);
    expect(values).toMatchObject({ party_name, tax_class_id: '10', trans_number: 'SQ/26-27/0001' });
    expect(newDocument(context, { party_name }).party_id).toBe('');
  });

  test.each([
    ['class', { tax_class_id: 10 }],
    ['tax type', { tax_type: 2 }],
  ])('a stored quotation that names its %s alone has all that belongs to it', (_, told) => {
    // Either one is enough to find the class in the lookups, and the account and the other fields
    // are filled from there.
    const central = {
      tax_class_id: '10',
      tax_type: '2',
      tax_class: 'SALESIGSTACC',
      sp_acc_id: '3',
    };
    expect(storedDocument({ id: 57, ...told }, '57', context)).toMatchObject(central);
  });

  test('a stored quotation stays local when its class has become central since', () => {
    const saved = storedDocument({ ...stored, tax_class: 'SALESGSTACC' }, '57', context);
    // The class keeps its id but changes its tax type to 2. The stored quotation goes by the type
    // saved with it, a new one by the class as it is now.
    const changed = { ...taxClasses[1], id: 9 };
    const later = contextWith({ lookups: { tax_classes: [changed] } });
    expect(taxTypeOf(saved, later)).toBe(1);
    expect(taxTypeOf(newDocument(later), later)).toBe(2);
  });

  test('a line stored without tax takes the rate of its HSN row, else of its product', () => {
    // The first line finds 18 and a CESS of 1 by its code. The second has no code, so the 12 of
    // its product is used, without CESS.
    const lines = storedLines(
      {
        items: [
          { item_id: 1, hsn_code: '8413', price: 100 },
          { item_id: 3, price: 100 },
        ],
      },
      context,
    );
    const rates = retaxed(lines, local, context).map((line) => [line.gst_per, line.tax_4_per]);
    expect(rates).toEqual([
      [18, 1],
      [12, 0],
    ]);
  });
});

describe('lines', () => {
  test('stored halves leave the IGST slot empty; texts are parsed; no quantity is one', () => {
    expect(firstLine(opened)).toMatchObject({ tax_1_per: 0, gst_per: 18, tax_amount: 36 });
    // A line may arrive as JSON text. Its quantity of 0 is read as 1, and 12 percent on 50 gives
    // 56.
    const record = { itemData: ['{"item_id":2,"qty":0,"price":50,"tax_per":12}'] };
    expect(storedLines(record, context)[0]).toMatchObject({
      item_name: 'Labour',
      qty: 1,
      tax_1_per: 12,
      net_amount: 56,
    });
    expect(hasReadableLines(record)).toBe(true);
    // One text that breaks off makes the whole list unreadable, even next to a good one; a null or
    // missing list is unreadable too.
    const unread = [{ itemData: [...record.itemData, '{"item_id":2,'] }, { itemList: null }, {}];
    expect(unread.map(hasReadableLines)).toEqual([false, false, false]);
  });

  test.each([
    ['without decimals', 5, 3, 2.5],
    ['with two', 0.25, 0.13, 0.125],
    ['whole', 5, 2.5, 2.5],
  ])('a half that was stored %s is the exact one, whatever the firm writes today', (...row) => {
    // The first element is only the name of the case. The half is worked out from the full rate, 5
    // / 2 = 2.5, and not from the stored 3, which was rounded.
    const [, gst_per, half, exact] = row;
    const sold = { price: 100, gst_per, tax_2_per: half, tax_3_per: half };
    const [line] = storedLines({ items: [sold] }, contextWith({}, { percentage_decimal: 4 }));
    expect(line).toMatchObject({ gst_per, tax_2_per: exact, tax_3_per: exact });
  });

  test('a line costs the same typed and taxed anew, each tax rounded for itself', () => {
    // 2.76 at 4.80 is 13.248, rounded to 13.25. Each half is 0.33 and the CESS 0.13, together
    // 0.79; 6 percent taken at once would be 0.795 and could round to another cent.
    const cable = { qty: '2.76', price: '4.80', tax_2_per: '2.5', tax_3_per: '2.5' };
    expect(typed({ ...cable, tax_4_per: '1', gstRate: 5, cessRate: 1 })).toMatchObject({
      amount: 13.25,
      tax_amount: 0.79,
      net_amount: 14.04,
    });
    // Two halves of 9.11 make 119.49, one tax of 18.23 makes 119.50. Going to the central class
    // and back must end at the first figure again.
    const lamp = typed({ price: '101.27', tax_2_per: '9', tax_3_per: '9', gstRate: 18 });
    const central = retaxed([lamp], taxClasses[1], context);
    expect([lamp, ...central, ...retaxed(central, local, context)]).toMatchObject([
      { net_amount: 119.49 },
      { net_amount: 119.5 },
      { net_amount: 119.49 },
    ]);
  });

  test('a line that was saved with other figures keeps them until one of its own changes', () => {
    // Worked out anew, each half would be 1392.04 and the tax 2784.08, one cent less than stored.
    // That cent shows whether a line was recalculated without need.
    const old = {
      ...{ id: 8, item_id: 2, qty: 12, price: 1333.33, disc_per: 3.33, disc_amount: 532.8 },
      ...{ amount: 15999.96, taxable_amount: 15467.16, tax_amount: 2784.09, net_amount: 18251.25 },
      ...{ gst_per: 18, tax_1_per: 0, tax_2_per: 9, tax_3_per: 9 },
    };
    const [line] = storedLines({ itemList: [], itemData: [old] }, context);
    const entry = entryOf(line as DocumentLine, editing);
    const remarked = lineOf(changeEntry(entry, 'item_remark', 'Urgent', editing), editing);
    const lines = [line as DocumentLine, remarked];
    expect(documentBody({ ...opened, lines }, context)).toMatchObject({ itemData: [old, old] });
    // Going to 1 and back to 12 ends with the stored quantity, so the stored figures hold again.
    const asked = changeEntry(changeEntry(entry, 'qty', '1', editing), 'qty', '12', editing);
    expect(lineOf(asked, editing).net_amount).toBe(18251.25);
    // A typed rate is a change of the line's own figures, so the stored net amount no longer
    // stands, while the discount does.
    const central = changeEntry(entry, 'tax_1_per', '18', editing);
    expect(lineOf(central, editing)).toMatchObject({ disc_amount: 532.8, net_amount: 18251.24 });
  });

  // On a taxable 200, a typed 5 empties both halves and costs 10. In the second case 18 stands
  // beside 9 and 9: on 100 that must cost 18 and not 36.
  test.each([
    ['IGST typed into a local line', {}, 'tax_1_per', '5', [5, 0, 0], 10],
    ['one rate under both names', { tax_1_per: 18 }, 'qty', '1', [18, 9, 9], 18],
  ] as const)('%s is charged once', (_, stored, key, text, rates, tax_amount) => {
    const entry = entryOf({ ...firstLine(opened), ...stored }, editing);
    const line = lineOf(changeEntry(entry, key, text, editing), editing);
    expect([line.tax_1_per, line.tax_2_per, line.tax_3_per]).toEqual(rates);
    expect(line.tax_amount).toBe(tax_amount);
  });

  // Jute Bag has rates of its own, so the code 1006 of the new line is cleared, as it would name
  // other goods. Labour says nothing about tax, so code and rates of the new line stay.
  test.each([
    ['its own rates and no code of other goods', 4, ['', '2.5', '1']],
    ['those of a new line when it tells nothing', 2, ['1006', '2.5', '0']],
  ])('a product without HSN code has %s', (_, id, expected) => {
    const { hsn_code, tax_2_per, tax_4_per } = chooseProduct(newEntry(editing), item(id), editing);
    expect([hsn_code, tax_2_per, tax_4_per]).toEqual(expected);
  });

  test('a changed line keeps its id, source and boxes, worked out for the new quantity', () => {
    // With 2 pieces to a box, 6 pieces need 3 boxes. The index 0 in the next step replaces the
    // line and does not append one, which is how its id survives.
    const entry = changeEntry(entryOf(firstLine(opened), editing), 'qty', '6', editing);
    const { lines } = putLine(opened, lineOf(entry, editing), 0);
    const body = documentBody({ ...opened, lines }, context) as { itemData: object[] };
    const source = { from_vou_name_s: 'SEnq', ref_id: 71, trans_main_id: 7 };
    expect(body.itemData[0]).toMatchObject({
      id: 301,
      qty: 6,
      box_qty: 2,
      total_box: 3,
      ...source,
    });
  });

  test('a stored 0 names neither a source nor a unit', () => {
    // The unit loses its id of 0 but keeps its name, as the name can stand alone. The reference to
    // a source document is left out of the line altogether.
    const line = { item_id: 2, price: 50, unit_id: 0, unit_name: 'PCS', ref_id: 0 };
    const record = { id: 57, ref_id: 0, itemList: [{ ...line, trans_main_id: '0' }] };
    const body = documentBody(storedDocument(record, '57', context), context);
    expect(body).toMatchObject({ ref_id: '', itemData: [{ unit_id: '', unit_name: 'PCS' }] });
    expect((body as { itemData: object[] }).itemData[0]).not.toHaveProperty('trans_main_id');
  });

  test('goods of one party’s enquiry settle nothing when another party is chosen', () => {
    // Gives the header reference and, for each line, whether the key ref_id is sent at all.
    const refOf = (values: DocumentValues) => {
      const body = documentBody(values, context) as { ref_id: string; itemData: LineEntry[] };
      return [body.ref_id, body.itemData.map((line) => 'ref_id' in line)];
    };
    const other = changeParty(opened, party(5), context);
    expect(refOf(other)).toEqual(['', [false]]);
    // Returning to the first party restores the references, so changing the party must not erase
    // them from the values; the 7 is the trans_main_id of the line.
    expect(refOf(changeParty(other, party(1), context))).toEqual(['7', [true]]);
  });

  test('another product is a new line to its source, and the header names the source no longer', () => {
    const entry = { ...entryOf(firstLine(opened), editing), disc_per: '5', item_remark: 'Urgent' };
    const other = chooseProduct(entry, item(2), editing);
    // Quantity, discount and remark belong to the sale and stay; the price belongs to the product,
    // and Labour has none.
    expect(other).toMatchObject({ price: '0', qty: '2', disc_per: '5', item_remark: 'Urgent' });
    // The rates of a new line: those of the first HSN row.
    expect(other).toMatchObject({ hsn_code: '1006', tax_2_per: '2.5', unit_name: 'KGS' });
    const named = { ...opened, from_vou_name_s: 'SEnq', ref_id: '7' };
    // The line is sent with an empty id although it replaces a stored one, so it does not pass for
    // the goods that the enquiry asked for.
    const body = documentBody(putLine(named, lineOf(other, editing), 0), context);
    expect(body).toMatchObject({ from_vou_name_s: '', ref_id: '', itemData: [{ id: '' }] });
    expect((body as { itemData: object[] }).itemData[0]).not.toHaveProperty('ref_id');
    // Chosen by mistake: with its own product the line is the old one again, at the price agreed on.
    const backAgain = lineOf(chooseProduct(other, item(1), editing), editing);
    expect(backAgain).toEqual(lineOf({ ...entry, disc_per: '0' }, editing));
  });

  test('a discount in percent follows the price, a fixed one stays', () => {
    // The percentage is entered while there is no price yet. Once the pump brings its 500, the
    // discount becomes 50 and the taxable amount 450.
    const ten = changeEntry(newEntry(editing), 'disc_per', '10', editing);
    const chosen = chooseProduct(ten, item(1), editing);
    expect(discountText(chosen, editing)).toBe('50.00');
    expect(lineOf(chosen, editing).taxable_amount).toBe(450);

    // Emptying the percentage and typing 0 again must not wipe out a fixed discount, nor may a new
    // quantity scale it.
    const fixed = { ...chosen, disc_per: '0', disc_amount: '100' };
    const walkedThrough = ['', '0'].reduce(
      (entry, text) => changeEntry(entry, 'disc_per', text, editing),
      changeEntry(fixed, 'qty', '3', editing),
    );
    expect(discountText(walkedThrough, editing)).toBe('100.00');
    // A fixed discount cannot exceed the amount of the line: of 100, only 60 counts at a price of
    // 60.
    expect(discountText({ ...fixed, price: '60' }, editing)).toBe('60.00');
  });

  test('a stored discount that differs from its percentage stays until a figure changes', () => {
    // Ten percent of 500 would be 50, but 25 was stored. A remark leaves it alone; with a quantity
    // of 2 the percentage applies again and gives 100.
    const [line] = storedLines({ items: [{ price: 500, disc_per: 10, disc_amount: 25 }] }, context);
    const entry = entryOf(line as DocumentLine, editing);
    const remarked = changeEntry(entry, 'item_remark', 'Urgent', editing);
    expect(lineOf(remarked, editing)).toMatchObject({ disc_amount: 25, taxable_amount: 475 });
    expect(lineOf(changeEntry(entry, 'qty', '2', editing), editing).disc_amount).toBe(100);
  });

  test('a product without a price costs what it is bought for, a created one what it is sold for', () => {
    // Hose has both prices: by default the purchase price of 80 is taken, and the form's own
    // createdPrice turns this into the sales price of 100.
    expect(chooseProduct(newEntry(editing), item(3), editing).price).toBe('80');
    const createdPrice = salesQuotationForm.product?.createdPrice;
    expect(chooseProduct(newEntry(editing), item(3), editing, createdPrice).price).toBe('100');
  });

  test('a typed rate stays in its slot, and the rate of the goods follows it', () => {
    // Only the typed half changes, so 6 and 2.5 make a rate of 8.5. A code that is in no HSN row
    // then sets the rates to 0.
    const entry = changeEntry(newEntry(editing), 'tax_2_per', '6', editing);
    expect(entry).toMatchObject({ tax_2_per: '6', tax_3_per: '2.5', gstRate: 8.5 });
    expect(changeEntry(entry, 'hsn_code', 'N/A', editing)).toMatchObject({
      tax_2_per: '0',
      gstRate: 0,
    });
  });

  test('a later answer about the product changes nothing that was typed meanwhile', () => {
    const chosen = chooseProduct(newEntry(editing), item(2), editing);
    const current = changeEntry(chosen, 'price', '75', editing);
    const answered = chooseProduct(chosen, { ...item(2), price: 60, stock_eff: 2 }, editing);
    // The entry at the time of the request tells which fields were edited since: the price was, so
    // 75 stays, while the untouched stock_eff is filled in.
    expect(withLaterAnswer(chosen, current, answered)).toMatchObject({ price: '75', stock_eff: 2 });
    const other = chooseProduct(current, item(1), editing);
    // Once another product is chosen, the answer is about the wrong goods, and the current entry
    // is returned as it is.
    expect(withLaterAnswer(chosen, other, answered)).toBe(other);
  });
});

describe('totals', () => {
  // Two pieces with the whole rate in the first slot, so one tax is rounded per line.
  const two = (price: string, rate: string) => typed({ qty: '2', price, tax_1_per: rate });
  // Two at 50.25 with 18 percent come to 118.59, which setting 1 rounds to 119, 3 to 118 and 0 not
  // at all. In the case of a whole sum, 12.90 and 2.10 make exactly 15, and rounding down must not
  // slip to 14 through inexact decimals. The last case counts the 10 percent, not the stored 25,
  // and so gives 450.
  test.each([
    ['to the nearest', 1, [two('50.25', '18')], [100.5, 18.09, 0.41, 119]],
    ['down', 3, [two('50.25', '18')], [100.5, 18.09, -0.59, 118]],
    ['not at all', 0, [two('50.25', '18')], [100.5, 18.09, 0, 118.59]],
    [
      'by the sums it shows',
      0,
      [typed({ qty: '0.5', price: '1.01', tax_1_per: '5' })],
      [0.51, 0.03, 0, 0.54],
    ],
    ['down from a whole sum', 3, [two('4.60', '18'), two('1.85', '12')], [12.9, 2.1, 0, 15]],
    [
      'with CESS',
      1,
      [typed({ price: '1000', tax_1_per: '28', tax_4_per: '12' })],
      [1000, 400, 0, 1400],
    ],
    [
      'a stored discount that differs',
      1,
      storedLines({ items: [{ price: 500, disc_per: 10, disc_amount: 25 }] }, context),
      [450, 0, 0, 450],
    ],
  ])('without the service, rounded %s', (_, sales_apply_round, lines, expected) => {
    const { taxable, tax, roundOff, net } = localTotals(
      lines,
      contextWith({}, { sales_apply_round }),
    );
    expect([taxable, tax, roundOff, net]).toEqual(expected);
  });

  test('what a stored quotation charges besides its lines goes back and counts, until the service does', () => {
    // The second expense adds 500 to 200 and 36, hence 736. The first one holds the rounding and
    // is replaced by the current roundOff when the quotation is sent.
    const expenseData = { exp_1_amount: 0.4, exp_2_amount: 500, exp_2_per: 0 };
    const values = storedDocument({ ...stored, expenseData }, '57', context);
    expect(values.totals).toMatchObject({ taxable: 200, tax: 36, net: 736 });
    const totals = { ...values.totals, roundOff: 0.5 };
    const sent = { expenseData: { ...expenseData, exp_1_amount: 0.5 } };
    expect(documentBody({ ...values, totals }, context)).toMatchObject(sent);
    expect(calculationRequest({ ...values, totals }, context)).toMatchObject(sent);
    expect(calculationRequest(opened, context)).not.toHaveProperty('expenseData');
    const read = totalsReader();
    // Without a net amount in the answer, the other charges are added to the taxable 200. A net
    // amount that is given stands as it is, or the 500 would count twice.
    expect(read({ taxable_amount: 200 }, 2, 500)?.net).toBe(700);
    expect(read({ taxable_amount: 200, net_amount: 736 }, 2, 500)?.net).toBe(736);
  });

  // A missing net amount is summed up: 100, 18 and 0.4 make 118.4. One that is null inside the
  // summary counts as 0, and the 5 outside the summary is not used in its place.
  test.each([
    [
      { summary: { sub_total: 100, tax_amount: 18, expenseData: { exp_1_amount: 0.4 } } },
      0.4,
      118.4,
    ],
    [{ taxable_amount: 100, net_amount: 118 }, 0, 118],
    [{ summary: { sub_total: 100, net_amount: null }, net_amount: 5 }, 0, 0],
  ])('the answer %o', (data, roundOff, net) =>
    expect(totalsReader()({ status: true, data }, 2)).toMatchObject({
      taxable: 100,
      roundOff,
      net,
    }),
  );

  // The result is undefined and not a set of zeros, so a caller can tell an answer without totals
  // from an empty document.
  test.each([{ status: true, message: 'Done' }, { status: true, data: [] }, null])(
    'no totals in %o',
    (answer) => expect(totalsReader()(answer, 2)).toBeUndefined(),
  );
});

test('a quotation is refused for its first fault', () => {
  const messages: string[] = [];
  // Listed in the order of the form's checks, which the loop relies on. The due date is a fault
  // because it lies one day before the quotation date.
  const faults: Partial<DocumentValues>[] = [
    { trans_date: '' },
    { due_date: '2026-07-03' },
    { party_id: '' },
    { tax_class_id: '' },
    { lines: [] },
  ];
  // Each round applies all the faults that are left and then drops the first, so every message has
  // to come from the earliest failing check although later ones fail too.
  for (let left = faults; left.length > 0; left = left.slice(1)) {
    const values = Object.assign({}, opened, ...left);
    messages.push(firstFailure(salesQuotationForm.checks, values)?.message ?? '');
  }
  expect(messages).toEqual([
    'Quotation Date is required.',
    'Please select valid Date.',
    'Party Name is required.',
    'Tax Class is required.',
    'At least one item is required in Product Details.',
  ]);
  expect(firstFailure(salesQuotationForm.checks, opened)).toBeUndefined();
});

test('a new quotation is dated by the local calendar and starts with the default terms alone', () => {
  // Two in the morning in India is still 31 March in UTC, which would give the wrong day and the
  // previous financial year.
  vi.useFakeTimers({ now: new Date('2026-04-01T02:00:00+05:30') });
  const terms = [
    { id: 1, title: 'Payment', conditions: '30 days', is_default: '1' },
    { id: 2, title: 'Freight', conditions: 'Extra', is_default: 0 },
  ];
  const values = newDocument(contextWith({ lookups: { terms } }));
  // Done before the expectations, so that a failing one does not leave the clock fixed for later
  // tests.
  vi.useRealTimers();
  expect(values).toMatchObject({ trans_date: '2026-04-01', tax_class_id: '9', sp_acc_id: '2' });
  expect(documentBody(values, context)).toMatchObject({
    termsData: [{ term_id: 1, term_title: 'Payment', conditions: '30 days' }],
    delivery_date: null,
  });
  // The default terms are for new quotations only; a stored one without terms stays without them.
  expect(opened.terms).toEqual([]);
  const term = { term_id: 2, term_title: 'Freight', conditions: 'Extra' };
  // The terms may come as JSON text or as a single object outside a list. The empty
  // termsConditions next to them must not hide them.
  for (const termsData of [JSON.stringify([term]), term]) {
    const record = { ...stored, termsConditions: '[]', termsData };
    const { terms: kept } = storedDocument(record, '57', context);
    expect(kept).toMatchObject([{ term_id: 2, selected: true }]);
  }
  expect(taxTypeOf(values, context)).toBe(1);
  // Removing the last line is allowed while editing; it is the check before saving that refuses an
  // empty quotation.
  expect(dropLine(opened, 0).lines).toEqual([]);
});

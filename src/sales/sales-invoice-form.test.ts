// @vitest-environment happy-dom
import { beforeEach, describe, expect, test } from 'vitest';
import type { Item } from '@/core/product';
import { getFirmSettings } from '@/core/settings';
import { changeParty, dropLine, putLine } from '@/shared/document-form/changes';
import type { DocumentLine, DocumentValues } from '@/shared/document-form/document-values';
import { storedLines } from '@/shared/document-form/lines/document-lines';
import { lineOf } from '@/shared/document-form/lines/entered-line';
import {
  changeEntry,
  chooseProduct,
  entryOf,
  type LineContext,
  type LineEntry,
  newEntry,
} from '@/shared/document-form/lines/line-entry';
import { lotsBeside } from '@/shared/document-form/lines/line-lots';
import { type DocumentContext, readLookups } from '@/shared/document-form/lookups';
import { newDocument, storedDocument } from '@/shared/document-form/opening';
import { documentBody } from '@/shared/document-form/sending';
import { addressStillThere, usualAddress } from '@/shared/document-form/ship-to';
import { calculationRequest, localTotals } from '@/shared/document-form/totals';
import { firstFailure } from '@/shared/form/checks';
import { lotQuantity } from '@/shared/lots/lot-records';
import { salesInvoiceForm } from './sales-invoice-form';

/**
 * The goods differ in what the tests turn on: Inverter needs one serial number per unit, Oil is
 * kept in batches, and Freight has neither an HSN code nor a stock type. Diamond Grit has the 0.25
 * % rate, which is awkward to halve.
 */
const items: Item[] = [
  {
    id: 45,
    item_name: 'Oil',
    item_code: 'P045',
    price: 100,
    unit_id: 2,
    hsn_code: '1512',
    stock_eff: 2,
  },
  { id: 19, item_name: 'Inverter', price: 5690, hsn_code: '8504', stock_eff: 3 },
  { id: 33, item_name: 'Diamond Grit', price: 2125, hsn_code: '7102', stock_eff: 1 },
  { id: 7, item_name: 'Freight', price: 80, gst_per: 12 },
];
/**
 * The cast hides a miss: an id that is not in the list gives undefined, and the failure shows up
 * only where the item is used.
 */
const item = (id: number) => items.find((each) => each.id === id) as Item;

/**
 * Tax type 1 is for sales within the state and type 2 for sales between states. The HSN rows hold
 * the whole rate in tax_1_per, which the editor splits or keeps whole according to that type.
 */
const lookups = {
  tax_classes: [
    { id: 9, tax_class: 'SALESGSTACC', tax_type: '1', sp_acc_id: 2, is_default: 1 },
    { id: 10, tax_class: 'SALESIGSTACC', tax_type: '2', sp_acc_id: 3 },
  ],
  units: [
    { id: 1, unit_name: 'PCS' },
    { id: 2, unit_name: 'BOX' },
  ],
  hsn: [
    { hsn: '8504', tax_1_per: 18 },
    { hsn: '1512', tax_1_per: 5 },
    { hsn: '7102', tax_1_per: 0.25 },
  ],
  locations: [{ id: 1, location_name: 'Main Godown' }],
};

/**
 * The given settings are laid over the firm's own, so a test names just the one it is about.
 */
function contextWith(settings: object = {}): DocumentContext {
  return {
    form: salesInvoiceForm,
    lookups: readLookups({ vou_name_s: 'Sale', lookups }, { items }),
    settings: { ...getFirmSettings(), ...settings },
  };
}
const context = contextWith();
/**
 * With tax type 1 a rate of 18 is entered as 9 and 9 in the second and third slots; with type 2 it
 * stands whole in the first.
 */
const local: LineContext = { ...context, taxType: 1 };
const central: LineContext = { ...context, taxType: 2 };

/**
 * The place's name and the empty expiry date are there for the screen; neither is expected in what
 * is sent.
 */
const lot = (unique_id: number, batch_no: string, batch_qty: number) => ({
  unique_id,
  location_id: 1,
  location_name: 'Main Godown',
  batch_no,
  batch_qty,
  expiry_date: null,
});

/** A line as the editor makes it. */
function line(id: number, entries: Partial<LineEntry>, editing = central): DocumentLine {
  // The product is chosen first and the entries are laid over it, so a price or rate given by a
  // test beats the one the product filled in. lineOf then works out the amounts from the result.
  return lineOf({ ...chooseProduct(newEntry(editing), item(id), editing), ...entries }, editing);
}

/**
 * State 27 differs from the firm's state 24 set below, which is what makes an invoice to this
 * buyer one between states, with tax class 10.
 */
const buyer = { id: 5, party_name: 'Deccan', tin_no: '27AAACG0123M1Z5', state_code: 27 };

// The financial year gives the number its prefix "INV/26-27/", and the firm's state is compared
// with the buyer's to find the tax class.
beforeEach(() => {
  localStorage.setItem('nv_selected_fy', '2026-2027');
  localStorage.setItem('nv_user_session', JSON.stringify({ active_firm: { state_code: '24' } }));
});

describe('what is sent', () => {
  // 2 at 100 make 200; less 10 % that is 180, and 5 % tax of 9 brings it to 189.
  const oil = line(45, {
    qty: '2',
    disc_per: '10',
    item_remark: 'Sealed',
    stock_detail: [{ ...lot(25, 'B1', 2), expiry_date: '2027-01-18' }],
  });
  // Marks the line as taken from an order. Its trans_main_id 7 becomes the ref_id of the whole
  // invoice, while its own ref_id 301 stays with the line.
  const takenOil = { ...oil, from_vou_name_s: 'SOrd', ref_id: 301, trans_main_id: 7, box_qty: 4 };
  // 3 at 5690 make 17070, with 18 % tax of 3072.60. One lot of quantity 1 per piece matches the
  // quantity of 3.
  const inverters = line(19, {
    qty: '3',
    stock_detail: [lot(40, 'S1', 1), lot(41, 'S2', 1), lot(42, 'S3', 1)],
  });
  // The totals are written in by hand and agree with the two lines: 180 + 17070 is 17250 and 9 +
  // 3072.60 is 3081.60, so 20331.60 needs 0.40 to reach 20332. The texts have blanks around them
  // to show that they are trimmed, and one term is not selected, to show that it is left out.
  const rich = (): DocumentValues => ({
    ...changeParty(newDocument(context), buyer, context),
    trans_date: '2026-07-04',
    ship_to_id: '8',
    transport_id: '7',
    lr_no: ' LR-9 ',
    challan_no: ' PO 4 ',
    remark: ' By road ',
    lines: [takenOil, inverters],
    sourceParty: String(buyer.id),
    terms: [
      { term_id: 1, term_title: 'Payment', conditions: '30 days', selected: true },
      { term_id: 2, term_title: 'Freight', conditions: 'Extra', selected: false },
    ],
    totals: { taxable: 17250, tax: 3081.6, roundOff: 0.4, net: 20332, rows: [] },
  });

  // These figures are the whole of a line in the request for totals and just a part of a line in
  // the saved invoice, so both expectations build on them.
  const sentOil = {
    item_id: 45,
    qty: 2,
    price: 100,
    disc_per: 10,
    disc_amount: 20,
    gst_per: 5,
    tax_1_per: 5,
    tax_2_per: 0,
    tax_3_per: 0,
    tax_4_per: 0,
  };
  const sentInverters = { ...sentOil, item_id: 19, qty: 3, price: 5690, gst_per: 18 };
  Object.assign(sentInverters, { disc_per: 0, disc_amount: 0, tax_1_per: 18 });

  test('a whole invoice, field by field', () => {
    const body = documentBody(rich(), context);
    // Goods without a unit are sent as unit 1, PCS, and a missing item code as an empty text.
    // Round-off travels as exp_1_amount. The lots are compared as JSON text, so the order of their
    // keys counts, and a lot without an expiry date has no such key.
    expect(body).toEqual({
      vou_name_s: 'Sale',
      from_vou_name_s: 'SOrd',
      ref_id: '7',
      trans_prefix: 'INV/26-27/',
      trans_no: 1,
      trans_number: 'INV/26-27/0001',
      trans_date: '2026-07-04',
      party_id: 5,
      party_name: 'Deccan',
      tin_no: '27AAACG0123M1Z5',
      state_code: '27',
      memo_type: 'DEBIT',
      tax_class_id: 10,
      tax_type: 2,
      tax_class: 'SALESIGSTACC',
      sp_acc_id: 3,
      ship_to_id: 8,
      masterDetails: { i_col_1: 7, s_col_1: 'LR-9' },
      challan_no: 'PO 4',
      remark: 'By road',
      ledger_eff: 1,
      p_or_m: -1,
      apply_round: 1,
      inv_type: 'SALES',
      taxable_amount: 17250,
      tax_amount: 3081.6,
      net_amount: 20332,
      expenseData: { exp_1_amount: 0.4 },
      itemData: [
        {
          ...sentOil,
          id: '',
          vou_name_s: '',
          row_index: 0,
          item_code: 'P045',
          item_name: 'Oil',
          amount: 200,
          unit_id: 2,
          unit_name: 'BOX',
          hsn_code: '1512',
          tax_per: 5,
          taxable_amount: 180,
          tax_amount: 9,
          net_amount: 189,
          item_remark: 'Sealed',
          box_qty: 4,
          stock_eff: 2,
          stock_detail:
            '[{"location_id":1,"batch_no":"B1","batch_qty":2,"unique_id":25,"expiry_date":"2027-01-18"}]',
          from_vou_name_s: 'SOrd',
          ref_id: 301,
          trans_main_id: 7,
        },
        {
          ...sentInverters,
          id: '',
          vou_name_s: '',
          row_index: 1,
          item_code: '',
          item_name: 'Inverter',
          amount: 17070,
          unit_id: 1,
          unit_name: 'PCS',
          hsn_code: '8504',
          tax_per: 18,
          taxable_amount: 17070,
          tax_amount: 3072.6,
          net_amount: 20142.6,
          item_remark: '',
          stock_eff: 3,
          stock_detail: JSON.stringify(
            [40, 41, 42].map((unique_id, at) => ({
              location_id: 1,
              batch_no: `S${at + 1}`,
              batch_qty: 1,
              unique_id,
            })),
          ),
        },
      ],
      termsData: [{ term_id: 1, term_title: 'Payment', conditions: '30 days' }],
    });
  });

  test('the lines for their totals; no party and no class have their values too', () => {
    // With the party emptied the request has 0 for it, and with the class emptied it has 9, the
    // class marked as default, although the buyer is in another state.
    const values = { ...rich(), party_id: '', tax_class_id: '' };
    expect(calculationRequest(values, context)).toEqual({
      vou_name_s: 'Sale',
      party_id: 0,
      tax_class_id: 9,
      apply_round: 1,
      itemData: [sentOil, sentInverters],
    });
  });

  test('an invoice that is opened and saved stays as it was, its sources and lots included', () => {
    const sent = documentBody(rich(), context) as { itemData: object[] };
    // Gives the lines ids as a stored invoice has them; they must come back unchanged, since they
    // tie each line to its stored row.
    const itemData = sent.itemData.map((each, at) => ({ ...each, id: 900 + at }));
    const record = { ...sent, itemData, id: 12 };
    const opened = storedDocument(record, '12', context);
    // toEqual takes an undefined key for a missing one, so this says that the invoice's own id is
    // not part of the body.
    expect(documentBody(opened, context)).toEqual({ ...record, id: undefined });

    // Editing a line goes through an entry and back, which must not lose what the editor does not
    // show: the line's id, its source and its lots. Index 0 makes putLine replace the line instead
    // of adding one.
    const first = opened.lines[0] as DocumentLine;
    const changed = changeEntry(entryOf(first, central), 'price', '90', central);
    const { lines } = putLine(opened, lineOf(changed, central), 0);
    expect(lines[0]).toMatchObject({
      id: 900,
      ref_id: 301,
      price: 90,
      stock_detail: [{ batch_qty: 2 }],
    });
  });

  // An address not chosen is empty in the form but '0' when sent, and a stored 0 is read back as
  // empty. A missing transport is sent as null, its receipt number as an empty text.
  test('nothing chosen: no transport, the address of the party itself, the usual memo', () => {
    const values = { ...rich(), transport_id: '', lr_no: '', ship_to_id: '' };
    expect(documentBody(values, context)).toMatchObject({
      ship_to_id: '0',
      masterDetails: { i_col_1: null, s_col_1: '' },
    });
    const opened = storedDocument({ id: 12, ship_to_id: 0, memo_type: null }, '12', context);
    expect(opened).toMatchObject({ ship_to_id: '', memo_type: 'DEBIT', terms: [] });
  });
});

describe('rates', () => {
  // The rate of a line is the sum of its first three slots, 0 + 9 + 9 being 18; cess in the fourth
  // is not counted in. If those three are all zero, the line's gst_per is taken instead, here 12.
  test.each([
    ['IGST', { tax_1_per: 18 }, 18],
    ['CGST and SGST', { tax_1_per: 0, tax_2_per: 9, tax_3_per: 9 }, 18],
    ['CESS alone', { tax_4_per: 1 }, 0],
    ['empty slots', { tax_1_per: 0, tax_2_per: 0, tax_3_per: 0, gst_per: 12 }, 12],
  ])('of a stored line with %s', (_, slots, gst_per) =>
    expect(storedLines({ itemList: [{ item_id: 7, price: 1, ...slots }] }, context)).toMatchObject([
      { gst_per },
    ]),
  );

  // Tax details are taken slot by slot, and 9 + 9 + 1 on a price of 100 gives 19. Under SALESTFACC
  // the slots stay at zero even though the goods bring a gst_per of 18, so that rate must not be
  // used as a fallback there.
  test.each([
    [
      'in its tax details',
      'SALESGSTACC',
      { taxDetails: { tax_2_per: 9, tax_3_per: 9, tax_4_per: 1 } },
      [0, 9, 9, 1],
      19,
    ],
    ['of its goods, without tax', 'SALESTFACC', { gst_per: 18 }, [0, 0, 0, 0], 0],
    [
      'of its goods, without tax and with empty slots',
      'SALESTFACC',
      { gst_per: 18, tax_1_per: 0, tax_amount: 0 },
      [0, 0, 0, 0],
      0,
    ],
  ])('a stored line with the rates %s', (_, tax_class, rates, slots, tax) => {
    const tax_type = tax_class === 'SALESTFACC' ? 3 : 1;
    const itemList = [{ item_id: 7, price: 100, ...rates }];
    const opened = storedDocument({ id: 12, tax_type, tax_class, itemList }, '12', context);
    const [line] = opened.lines;
    expect([line?.tax_1_per, line?.tax_2_per, line?.tax_3_per, line?.tax_4_per]).toEqual(slots);
    // Line and invoice are both compared, because the totals of an opened invoice have to follow
    // from the lines as they were read.
    expect([line?.tax_amount, opened.totals.tax]).toEqual([tax, tax]);
  });

  // Half of 0.25 keeps its third decimal, "0.125", where other rates are written with two. A code
  // that is not in the lookups gives zero rates.
  test.each([
    ['within the state', local, '8504', ['0.00', '9.00', '9.00', '0.00']],
    ['between states', central, '8504', ['18.00', '0.00', '0.00', '0.00']],
    ['at a rate with an odd half', local, '7102', ['0.00', '0.125', '0.125', '0.00']],
    ['without a code', local, 'N/A', ['0.00', '0.00', '0.00', '0.00']],
  ])('of an HSN code %s', (_, editing, code, slots) => {
    const entry = changeEntry(newEntry(editing), 'hsn_code', code, editing);
    const { tax_1_per, tax_2_per, tax_3_per, tax_4_per } = entry;
    expect([tax_1_per, tax_2_per, tax_3_per, tax_4_per]).toEqual(slots);
  });

  // 0.25 % of 100000 is 250, but two halves rounded to 0.13 would make 0.26 % and 260. A line
  // stored with such halves must still come to 250; it carries gst_per 0.25 beside them.
  test('half of 0.25 % is neither sent nor read back as 0.13', () => {
    const grit = line(33, { price: '100000' }, local);
    const values = { ...newDocument(context), lines: [grit] };
    const { itemData } = documentBody(values, context) as { itemData: object[] };
    expect(itemData[0]).toMatchObject({ gst_per: 0.25, tax_2_per: 0.125, tax_amount: 250 });
    const rounded = { ...itemData[0], tax_2_per: 0.13, tax_3_per: 0.13 };
    const [read] = storedLines({ itemList: [rounded] }, context);
    expect(lineOf(entryOf(read as DocumentLine, local), local).tax_amount).toBe(250);
  });

  // The line is one between states, so the rate must come back in the first slot alone. Halves in
  // the second and third as well would charge it twice.
  test('a firm that shows rates without decimals charges 0.25 % all the same, and once', () => {
    const whole = contextWith({ percentage_decimal: 0 });
    const values = { ...newDocument(whole), lines: [line(33, {})] };
    const { itemData } = documentBody(values, whole) as { itemData: object[] };
    expect(storedLines({ itemData }, whole)).toMatchObject([
      { gst_per: 0.25, tax_1_per: 0.25, tax_2_per: 0, tax_3_per: 0 },
    ]);
  });
});

describe('amounts', () => {
  // 100 less 10 % leaves 90. At 18 % the tax is 16.20; at 9 + 9 + 1 it is 17.10, so cess counts
  // towards the tax even though it is no part of gst_per.
  test.each([
    ['IGST', { tax_1_per: '18' }, [90, 16.2, 106.2]],
    ['CESS', { tax_1_per: '0', tax_2_per: '9', tax_3_per: '9', tax_4_per: '1' }, [90, 17.1, 107.1]],
  ])('of a line with %s', (_, rates, amounts) => {
    const { taxable_amount, tax_amount, net_amount } = line(45, { disc_per: '10', ...rates });
    expect([taxable_amount, tax_amount, net_amount]).toEqual(amounts);
  });

  // 1180.50 lies halfway between two rupees, which tells the settings apart: 1 goes up to 1181, 3
  // goes down to 1180, and 0 leaves the amount alone. The rate is set to 0 to keep tax out of the
  // sum.
  test.each([
    [1, 1181, 0.5],
    [3, 1180, -0.5],
    [0, 1180.5, 0],
  ])('1180.50 without the service, rounding %i', (sales_apply_round, net, roundOff) => {
    const lines = [line(7, { price: '1180.50', tax_1_per: '0' })];
    expect(localTotals(lines, contextWith({ sales_apply_round }))).toMatchObject({ net, roundOff });
  });

  // 100.35 with 18.06 tax is 118.41. The firm's setting here is not to round, yet a record saved
  // with apply_round 1 still comes to 118; a record that says nothing follows the firm.
  test('a stored invoice is rounded as it was saved, whatever the firm does since', () => {
    const itemList = [{ item_id: 7, price: 100.35, tax_2_per: 9, tax_3_per: 9 }];
    const exact = contextWith({ sales_apply_round: 0 });
    const netOf = (record: object) =>
      documentBody(storedDocument({ id: 12, itemList, ...record }, '12', exact), exact);
    expect(netOf({ apply_round: 1 })).toMatchObject({ apply_round: 1, net_amount: 118 });
    expect(netOf({})).toMatchObject({ apply_round: 0, net_amount: 118.41 });
  });
});

describe('ship-to', () => {
  const [one, two] = [{ id: 1 }, { id: 2 }];
  // A default address wins, also when its mark is the text '1'. Failing that a sole address is
  // taken, but of several none is guessed.
  test.each([
    ['no address', [], ''],
    ['the only one', [one], '1'],
    ['none of two', [one, two], ''],
    ['the default one', [one, { ...two, is_default: '1' }], '2'],
  ])('%s', (_, addresses, id) => expect(usualAddress(addresses)).toBe(id));

  test('an address is left when it is deleted, or with its customer', () => {
    expect(addressStillThere([one], '2')).toBe('');
    expect(addressStillThere([one], '1')).toBe('1');
    // The address belongs to customer 4, so changing to buyer 5 has to clear it.
    const values = { ...newDocument(context), party_id: '4', ship_to_id: '1' };
    expect(changeParty(values, buyer, context).ship_to_id).toBe('');
  });
});

describe('lots', () => {
  // One serial number for a quantity of 2, the mismatch that both checks must report in the same
  // words.
  const serials = { qty: '2', stock_detail: [lot(40, 'S1', 1)] };
  const message = 'Number of serial numbers (1) must equal item quantity (2) for "Inverter".';

  test('neither a line nor an invoice is saved with lots that do not fit', () => {
    const entry = { ...chooseProduct(newEntry(local), item(19), local), ...serials };
    expect(firstFailure(salesInvoiceForm.editor?.checks ?? [], entry)?.message).toBe(message);
    // The lots are the last of the invoice's checks, so the customer has to be filled in first;
    // otherwise firstFailure would stop at the missing party.
    const values = changeParty(putLine(newDocument(context), line(19, serials)), buyer, context);
    expect(firstFailure(salesInvoiceForm.checks, values)?.message).toBe(message);
  });

  test('another product leaves the lots behind; one whose stock type is unknown waits for it', () => {
    const entry = entryOf(line(19, serials), local);
    // Serial S1 belongs to the inverter and must not be billed with the oil chosen in its place.
    expect(chooseProduct(entry, item(45), local)).toMatchObject({ stock_eff: 2, stock_detail: [] });
    // Freight has no stock_eff, so nobody can tell yet whether it needs lots. readsAgain asks for
    // the item anew, and until then the check fails with the product's name.
    const unknown = chooseProduct(entry, item(7), local);
    expect(salesInvoiceForm.product?.readsAgain?.(item(7))).toBe(true);
    expect(firstFailure(salesInvoiceForm.editor?.checks ?? [], unknown)?.message).toContain(
      '"Freight"',
    );
  });

  // The stored invoice took 6 and 3 from the same lot. With the second line dropped and the first
  // being edited, all 9 count as stored and none as used elsewhere. For a line about to be added,
  // there is no index to leave out, so the 9 of both lines are in use elsewhere.
  test('a lot is shared out among the lines of an invoice, as if none of it had been billed', () => {
    const inLine = (qty: number) => ({ item_id: 45, qty, stock_detail: [lot(25, 'B1', qty)] });
    const billed = storedDocument({ id: 12, itemList: [inLine(6), inLine(3)] }, '12', context);
    const { stored, elsewhere } = lotsBeside(dropLine(billed, 1), 0, '45');
    expect(lotQuantity(stored)).toBe(9);
    expect(elsewhere).toEqual([]);
    expect(lotQuantity(lotsBeside(billed, undefined, '45').elsewhere)).toBe(9);
  });

  test('stored lots are named by their place', () => {
    // A stored lot has its quantity under qty and its place as an id in text; reading turns them
    // into batch_qty and the name found in the lookups.
    const stock_trans = [{ location_id: '1', batch_no: 'B1', qty: 2, unique_id: 25 }];
    const [read] = storedLines({ itemList: [{ item_id: 45, qty: 2, stock_trans }] }, context);
    expect(read?.stock_detail).toMatchObject([{ location_name: 'Main Godown', batch_qty: 2 }]);
  });
});

// The stray digits at the end of the price are dropped, but its third decimal is kept: 10000 at
// 0.125 is 1250, where 0.13 would bill 1300.
test('what was agreed on with more decimals than the firm writes is billed as agreed', () => {
  const itemList = [{ item_id: 7, qty: 10_000, price: 0.125000000001, disc_per: 3.333 }];
  const [stored] = storedLines({ itemList }, context);
  if (!stored) throw new Error('The line was not read.');
  // The line is sent twice, once as read and once after a pass through the editor, because neither
  // way may round the agreed figures.
  const lines = [stored, lineOf(entryOf(stored, local), local)];
  const { itemData } = documentBody({ ...newDocument(context), lines }, context) as {
    itemData: object[];
  };
  expect(itemData).toMatchObject(
    lines.map(() => ({ qty: 10_000, price: 0.125, disc_per: 3.333, amount: 1250 })),
  );
});

// These ids all mean that no product is linked. Such a line passes the checks by its name, and 50
// with 18 % tax gives 59. When a product is chosen for it later, it keeps its row id 9 and the
// price of 50 rather than taking the list price of 2125. A blank new entry has no name either, so
// it still fails on item_id.
test.each([0, '', null])(
  'goods sold by name alone are corrected as such, under the id %o',
  (item_id) => {
    const wrap = { id: 9, item_id, item_name: 'Gift wrap', qty: 1, price: 40, tax_1_per: 18 };
    const [stored] = storedLines({ itemList: [wrap] }, context);
    const entry = changeEntry(entryOf(stored as DocumentLine, central), 'price', '50', central);
    expect(firstFailure(salesInvoiceForm.editor?.checks ?? [], entry)).toBeUndefined();
    expect(lineOf(entry, central)).toMatchObject({ item_name: 'Gift wrap', net_amount: 59 });
    const named = chooseProduct(entry, item(33), central);
    expect(lineOf(named, central)).toMatchObject({ id: 9, item_id: '33', price: 50 });
    expect(firstFailure(salesInvoiceForm.editor?.checks ?? [], newEntry(central))?.key).toBe(
      'item_id',
    );
  },
);

// 1.5 at 33.34 is 50.01. At 33.33 it is 49.995, which rounds to 50; a discount of 100 % has to
// round the same way, or a fraction would be left to tax.
test('figures stand in the editor as they are sent, and amounts follow from them', () => {
  expect(newEntry(local)).toMatchObject({ qty: '1.00', price: '0.00', disc_per: '0.00' });
  const dear = { ...item(33), price: 33.34 };
  const entry = { ...chooseProduct(newEntry(local), dear, local), qty: '1.50', disc_per: '100' };
  expect(lineOf(entry, local)).toMatchObject({ amount: 50.01, disc_amount: 50.01, net_amount: 0 });
  const half = { ...entry, price: '33.33' };
  expect(lineOf(half, local)).toMatchObject({ amount: 50, disc_amount: 50, taxable_amount: 0 });
});

// The setting for whole rupees must not touch the price: 10 at 15.50 is 155, whereas a price
// rounded to 16 would give 160.
test('goods cost what the list says, also where the firm writes whole rupees', () => {
  const whole = { ...contextWith({ amount_decimal: 0 }), taxType: 1 as const };
  const cloth = chooseProduct(newEntry(whole), { ...item(33), price: 15.5 }, whole);
  expect(lineOf({ ...cloth, qty: '10' }, whole)).toMatchObject({ price: 15.5, amount: 155 });
});

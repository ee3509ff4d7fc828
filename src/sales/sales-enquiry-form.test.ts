// @vitest-environment happy-dom
import { beforeEach, describe, expect, test } from 'vitest';
import type { Item } from '@/core/product';
import { getFirmSettings } from '@/core/settings';
import { changeTaxClass, putLine } from '@/shared/document-form/changes';
import { taxTypeOf } from '@/shared/document-form/document-class';
import { checksOf } from '@/shared/document-form/document-number';
import type { DocumentLine, DocumentValues } from '@/shared/document-form/document-values';
import { lineOf } from '@/shared/document-form/lines/entered-line';
import {
  changeEntry,
  chooseProduct,
  entryOf,
  newEntry,
} from '@/shared/document-form/lines/line-entry';
import { type DocumentContext, readLookups } from '@/shared/document-form/lookups';
import { newDocument, storedDocument } from '@/shared/document-form/opening';
import { documentBody } from '@/shared/document-form/sending';
import { calculationRequest, localTotals } from '@/shared/document-form/totals';
import { firstFailure } from '@/shared/form/checks';
import { salesEnquiryForm } from './sales-enquiry-form';

/**
 * Type 1 splits the tax between slots 2 and 3, and type 2 keeps it whole in slot 1.
 */
const taxClasses = [
  { id: 9, tax_class: 'SALESGSTACC', tax_type: '1', sp_acc_id: 2 },
  { id: 10, tax_class: 'SALESIGSTACC', tax_type: '2', sp_acc_id: 3 },
];
/**
 * The three rows give their rate in different ways: whole in slot 1, halved in slots 2 and 3, or
 * outside the slots. The first row is also the one a new line starts with.
 */
const hsn = [
  { hsn: '1006', tax_1_per: 5 },
  { hsn: '8413', tax_2_per: 9, tax_3_per: 9 },
  { hsn: '9018', gst_per: 18 },
];
const units = [{ id: 2, unit_name: 'PCS' }];

/**
 * The given form data is spread last, so lookups passed by a test replace the usual ones entirely
 * and are not merged with them.
 */
function contextWith(formData: object = {}): DocumentContext {
  const lookups = { tax_classes: taxClasses, units, hsn };
  return {
    form: salesEnquiryForm,
    lookups: readLookups({ lookups, ...formData }),
    settings: getFirmSettings(),
  };
}

const context = contextWith();
/**
 * Work on a line needs to know the tax type in force, here the local one.
 */
const editing = { ...context, taxType: 1 as const };

/**
 * Opens a stored enquiry with one line; further fields of its record come second.
 */
const opened = (entry: object, more: object = {}) =>
  storedDocument({ id: 7, party_id: 1, itemList: [entry], ...more }, '7', context);
const firstLine = ({ lines }: DocumentValues) => lines[0] as DocumentLine;

// The year in the number SE/26-27/0001 comes from this stored choice, so the tests don't depend on
// the day they run.
beforeEach(() => {
  localStorage.setItem('nv_selected_fy', '2026-2027');
});

test('a new enquiry is numbered by the default series and needs no tax class', () => {
  // The default row stands second and has a width of its own, so B/001 proves that neither the
  // first row nor its four digits were used.
  const series = [
    { vou_prefix: 'A/', vou_no_digit: 4 },
    { vou_prefix: 'B/', vou_no_digit: 3, is_default: 1 },
  ];
  expect(newDocument(contextWith({ series })).trans_number).toBe('B/001');

  // With neither series nor tax classes, the number is built from the form's letters and the year.
  // The blank class goes out as 0, yet the local type and its name are still sent.
  const unclassed = contextWith({ lookups: {} });
  const values = newDocument(unclassed);
  expect(values).toMatchObject({ trans_number: 'SE/26-27/0001', tax_class_id: '' });
  const noClass = { tax_class_id: 0, tax_type: 1, tax_class: 'SALESGSTACC', sp_acc_id: 0 };
  expect(documentBody(values, unclassed)).toMatchObject(noClass);
});

describe('lines', () => {
  test('a new one has an HSN code and no unit', () => {
    // The rate of 5 from the first HSN row is halved for a local sale, hence 2.5 in slot 2.
    const { unit_id, hsn_code, tax_2_per } = newEntry(editing);
    expect([unit_id, hsn_code, tax_2_per]).toEqual(['', '1006', '2.5']);
  });

  // A product without a code has its 12 percent split into 6 and 6. The row 9018 states 18 outside
  // the slots, so every slot is zero, and the product's own 12 doesn't step in either.
  test.each<[string, Item, object]>([
    [
      'without HSN code brings its own rate',
      { gst_per: 12 },
      { hsn_code: 'N/A', tax_1_per: '0', tax_2_per: '6', tax_3_per: '6' },
    ],
    [
      'takes the rates of its HSN row from the four slots alone',
      { hsn_code: '9018', gst_per: 12 },
      { hsn_code: '9018', tax_1_per: '0', tax_2_per: '0', tax_3_per: '0', tax_4_per: '0' },
    ],
    ['without a price leaves the one that was typed', { hsn_code: '8413' }, { price: '75' }],
    ['costs its sales price', { sales_price: 100, price: 80 }, { price: '100' }],
  ])('a product %s', (_, item, expected) => {
    // The price is typed before the product is chosen, so that the third case can show it
    // surviving and the fourth can show it replaced.
    const entry = changeEntry(newEntry(editing), 'price', '75', editing);
    expect(chooseProduct(entry, { id: 1, ...item }, editing)).toMatchObject(expected);
  });

  // Both kinds of stored figures are given up for new ones: 2 × 250 is 500, less 10 percent leaves
  // 450, 18 percent of that is 81, and the net is 531.
  test.each([
    ['a discount that was never taken off', { disc_amount: 0, taxable_amount: 500 }],
    ['amounts that were never filled', { taxable_amount: 0, tax_amount: 0, net_amount: 0 }],
  ])('%s is worked out from the percentage', (_, stored) => {
    const entry = { item_id: 1, qty: 2, price: 250, disc_per: 10, tax_2_per: 9, tax_3_per: 9 };
    expect(
      firstLine(opened({ ...entry, tax_amount: 90, net_amount: 590, ...stored })),
    ).toMatchObject({ disc_amount: 50, taxable_amount: 450, tax_amount: 81, net_amount: 531 });
  });

  test('a remark that stands under the other name stays on its line', () => {
    const line = firstLine(opened({ item_id: 1, remark: 'On drums' }));
    expect(line.item_remark).toBe('On drums');
  });

  test.each([
    ['name', { unit_name: 'pcs' }],
    ['id', { unit_id: 2 }],
  ])('one stored with the %s of its unit alone is edited with both', (_, unit) => {
    // The name may keep the case in which it was stored, so it is compared in capitals; the id
    // must come from the list of units.
    const { unit_id, unit_name } = entryOf(firstLine(opened({ item_id: 1, ...unit })), editing);
    expect([unit_id, unit_name.toUpperCase()]).toEqual(['2', 'PCS']);
  });
});

test('without its tax class, an enquiry between states becomes a local one', () => {
  const entry = { item_id: 1, qty: 1, price: 100, tax_1_per: 18 };
  // Class 10 is of type 2, so the line's whole 18 percent stands in slot 1.
  const central = opened(entry, { tax_class_id: 10 });
  const exempted = changeTaxClass(central, '', context);
  // The type is read after the class was taken out, so the added line opens with the type then in
  // force. The old line's 18 becomes 9 and 9, and the new one's 5 becomes 2.5 and 2.5.
  const taxType = taxTypeOf(exempted, context);
  const added = putLine(exempted, lineOf(newEntry({ ...context, taxType }), editing));
  expect(added.lines).toMatchObject([
    { tax_1_per: 0, tax_2_per: 9, tax_3_per: 9 },
    { tax_1_per: 0, tax_2_per: 2.5, tax_3_per: 2.5 },
  ]);
  expect(calculationRequest(added, context)).toMatchObject({ tax_class_id: 0 });
  const sent = { tax_class_id: 0, tax_type: 1, tax_class: 'SALESGSTACC', sp_acc_id: 0 };
  expect(documentBody(added, context)).toMatchObject(sent);
});

describe('totals', () => {
  test('without the service, the stored discount wins over its percentage', () => {
    // The percentage would take off 50, but the stored 40 counts: 500 less 40 is 460, the tax is
    // 82.8, and the sum of 542.8 is rounded to 543.
    const entry = { qty: 2, price: 250, disc_per: 10, disc_amount: 40, tax_2_per: 9, tax_3_per: 9 };
    const totals = localTotals(opened(entry).lines, context);
    expect(totals).toMatchObject({ taxable: 460, tax: 82.8, net: 543 });
  });

  // The answer may hold its figures in a summary, in columns or at the top. Without a net, the sum
  // is rounded: 100.5 and 18.09 make 118.59, told as 119. A null subtotal is passed over for the
  // next place.
  test.each([
    [{ summary: { sub_total: 100.5, tax_amount: 18.09 } }, [100.5, 18.09, 119]],
    [{ columns: { taxable_amount: 50, item_tax_amount: 9 }, net_amount: 59 }, [50, 9, 59]],
    [{ summary: { sub_total: null }, taxable_amount: 50, tax_amount: 9 }, [50, 9, 59]],
  ])('%o is read as %o', (answer, [taxable, tax, net]) => {
    const told = salesEnquiryForm.totals.calculation?.read(answer, 2, 0);
    expect(told).toMatchObject({ taxable, tax, net });
  });
});

// The cases follow the order of the checks, and most of them break a later rule as well, to show
// that the earlier message wins. A prefix alone, SE/, doesn't count as a number. The last case
// breaks none, since an enquiry may go without a tax class.
test.each<[string, Partial<DocumentValues>, string | undefined]>([
  [
    'a blank number',
    { trans_number: ' ', trans_date: '', party_id: '' },
    'Enquiry No. is required.',
  ],
  [
    'a number that was taken out',
    { trans_prefix: 'SE/', trans_no: '', trans_number: 'SE/', party_id: '' },
    'Enquiry No. is required.',
  ],
  ['no date', { trans_date: '', party_id: '' }, 'Enquiry Date is required.'],
  ['neither party nor a possible delivery', { party_id: '' }, 'Party Name is required.'],
  ['a delivery before the enquiry', {}, 'Please select valid Date.'],
  ['no tax class', { delivery_date: '', tax_class_id: '' }, undefined],
])('with %s, the user is told: %s', (_, values, message) => {
  // The delivery lies a day before the enquiry, so a case that changes nothing already fails on
  // the order of dates.
  const enquiry = opened({ item_id: 1 }, { trans_date: '2026-07-04', trans_number: 'SE/1' });
  const entered = { ...enquiry, delivery_date: '2026-07-03', ...values };
  expect(firstFailure(checksOf(salesEnquiryForm), entered)?.message).toBe(message);
});

test('an enquiry is sent as the service takes it, its lines without their ids', () => {
  // The line's own id, its box figures and its reference to an earlier document are put in so that
  // the body can be seen to leave them out.
  const entry = {
    ...{ id: 31, item_id: '1', item_name: 'Pump', qty: 2, price: 250, tax_2_per: 9, tax_3_per: 9 },
    ...{ box_qty: 2, con_unit_name: 'BOX', from_vou_name_s: 'X', ref_id: 4, item_remark: 'Urgent' },
  };
  // The expense of 5 is not sent itself but counts in the document's net: 500 and 90 and 5 make
  // 595, while the line's net stays at 590.
  const values = {
    ...opened(entry, {
      tax_class_id: 9,
      trans_date: '2026-07-04',
      expenseData: { exp_2_amount: 5 },
    }),
    ...{ trans_prefix: 'SE/', trans_no: 12, trans_number: ' SE/12 ', party_name: 'Ambika' },
    ...{ ref_by: ' Fair ', remark: ' By phone ', delivery_date: '' },
  };
  // The whole body is compared, so a further key with a value fails the test just as a missing one
  // does.
  expect(documentBody(values, context)).toEqual({
    vou_name_s: 'SEnq',
    from_vou_name_s: '',
    ref_id: '',
    trans_prefix: 'SE/',
    trans_no: '12',
    trans_number: 'SE/12',
    trans_date: '2026-07-04',
    party_id: 1,
    party_name: 'Ambika',
    tin_no: '',
    state_code: '',
    ref_by: 'Fair',
    delivery_date: '',
    tax_class_id: 9,
    tax_type: 1,
    tax_class: 'SALESGSTACC',
    sp_acc_id: 2,
    p_or_m: -1,
    ledger_eff: 0,
    apply_round: 1,
    inv_type: 'SALES',
    remark: 'By phone',
    taxable_amount: 500,
    tax_amount: 90,
    net_amount: 595,
    itemData: [
      {
        row_index: 0,
        item_id: 1,
        item_code: '',
        item_name: 'Pump',
        qty: 2,
        price: 250,
        unit_id: '',
        unit_name: '',
        hsn_code: 'N/A',
        disc_per: 0,
        disc_amount: 0,
        taxable_amount: 500,
        gst_per: 18,
        tax_1_per: 0,
        tax_2_per: 9,
        tax_3_per: 9,
        tax_4_per: 0,
        tax_amount: 90,
        net_amount: 590,
        item_remark: 'Urgent',
      },
    ],
  });
});

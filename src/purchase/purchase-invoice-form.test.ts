// @vitest-environment happy-dom
import { beforeEach, describe, expect, test } from 'vitest';
import type { InvoiceScanDraft } from '@/assistant/ai-types';
import type { Item } from '@/core/product';
import { clearFirmSettings, getFirmSettings, saveFirmSettings } from '@/core/settings';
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
import { billTotalRow } from '@/shared/document-form/summaries';
import { calculationRequest, localTotals } from '@/shared/document-form/totals';
import { firstFailure } from '@/shared/form/checks';
import { purchaseInvoiceForm } from './purchase-invoice-form';
import { scannedInvoice } from './scanned-invoice';

/**
 * House Wire has no rate of its own, just a code whose rate is 18 in the form data. Oil brings its
 * 5 % itself and is the product on which batches are tested.
 */
const items: Item[] = [
  {
    id: 8,
    item_name: 'House Wire',
    purchase_price: 90,
    unit_id: 2,
    hsn_code: '8544',
    stock_eff: 1,
  },
  { id: 45, item_name: 'Oil', purchase_price: 100, unit_id: 1, tax_1_per: 5, stock_eff: 2 },
];
/**
 * The first supplier is in the firm's own state 24 and the second in another. The third has no
 * GSTIN, which matters for the choice of the class.
 */
const parties = [
  { id: 28, party_name: 'Aravalli Cables', tin_no: '24AAACA6612Z1ZX', state_code: '24' },
  { id: 31, party_name: 'Bright Star', tin_no: '27AAACB6612Z1ZX', state_code: '27' },
  { id: 44, party_name: 'Corner Stores', state_code: '24' },
];
/**
 * The defaults stand second among the series and the classes, so taking simply the first would be
 * noticed. Code 2202 alone bears CESS, in tax_4_per.
 */
const formData = {
  vou_name_s: 'PInv',
  series: [{ vou_prefix: 'PI/' }, { vou_prefix: 'PI/B/', vou_no_digit: 5, is_default: '1' }],
  lookups: {
    tax_classes: [
      { id: 5, tax_class_name: 'Local (URP)', tax_type: 1 },
      { id: 1, tax_class: 'PURGSTACC', tax_type: 1, sp_acc_id: 20, is_default: 1 },
      { id: 2, tax_class: 'PURIGSTACC', tax_type: 2, sp_acc_id: 21 },
    ],
    units: [{ id: 2, unit_name: 'BOX' }],
    hsn: [
      { hsn: '8544', tax_1_per: 18 },
      { hsn: '2202', tax_1_per: 28, tax_4_per: 12 },
    ],
  },
};
/**
 * The given settings are laid over the firm's, which are read at the moment of the call.
 */
const contextWith = (settings: object = {}): DocumentContext => ({
  form: purchaseInvoiceForm,
  lookups: readLookups(formData, { items, parties }),
  settings: { ...getFirmSettings(), ...settings },
});
/**
 * Made once while the file loads, so settings saved within a test do not reach it; such a test
 * calls contextWith again.
 */
const context = contextWith();
const local = { ...context, taxType: 1 as const };

// Some tests save firm settings, and these must not leak into the next one. The firm's state 24 is
// what makes a supplier from 27 one of another state.
beforeEach(() => {
  localStorage.clear();
  clearFirmSettings();
  localStorage.setItem('nv_selected_fy', '2026-2027');
  localStorage.setItem('nv_user_session', JSON.stringify({ active_firm: { state_code: '24' } }));
});

describe('a scanned bill', () => {
  // 10 × 100 is 1000, and the draft below charges 900 for it. With 18 % or 162 of tax that makes
  // 1062, the numbers on which most cases here turn.
  const wire = {
    ...{ item_index: 0, item_name: 'WIRE 90M', matched_item_id: 8 },
    ...{ qty: '10', rate: 100, gst_per: 18 },
  };
  // The first argument changes the single line, the second the bill around it. The header is
  // spread last, so it can also replace the whole list of items.
  const draft = (line: object = {}, header: Partial<InvoiceScanDraft> = {}): InvoiceScanDraft => ({
    draftId: 7,
    matchedPartyId: 28,
    matchedPartyName: 'Aravalli Cables',
    invoiceNo: 'SUP-118',
    invoiceDate: '04-07-2026',
    originalFileName: 'bill-0423.pdf',
    items: [{ ...wire, taxable_amount: 900, total_amount: 1062, ...line }],
    ...header,
  });
  // The supplier is registered in state 27, yet the bill charges the two halves of a local tax, 81
  // and 81.
  const localBill = { matchedPartyId: 31, isInterState: false, cgstTotal: 81, sgstTotal: 81 };
  // Takes the same arguments as draft and opens a new invoice from the scanned bill.
  const filled = (...bill: Parameters<typeof draft>) =>
    newDocument(context, scannedInvoice(draft(...bill)));

  // The charged 900 decides and the printed rate has to fit it. A rate of 100 leaves a discount of
  // 100, while a missing rate or one of 80 gives way to 900 / 10 = 90. Where the taxable amount is
  // missing it is found from the total, 1062 / 1.18 = 900. A rate of 106.2 is 90 with its tax,
  // since ten of them make the total itself.
  test.each([
    ['with a discount', {}, { price: 100, disc_amount: 100 }],
    ['without a total', { total_amount: undefined }, { price: 100, disc_amount: 100 }],
    ['without a rate', { rate: null }, { price: 90, disc_amount: 0 }],
    ['with its total alone', { rate: null, taxable_amount: '' }, { price: 90, disc_amount: 0 }],
    ['whose rate says less than was charged', { rate: 80 }, { price: 90, disc_amount: 0 }],
    [
      'whose total comes before its discount',
      { total_amount: 1000 },
      { price: 100, disc_amount: 100 },
    ],
    ['with a hidden discount', { taxable_amount: '' }, { price: 100, disc_amount: 100 }],
    ['with tax in its price', { taxable_amount: '', rate: 106.2 }, { price: 90, disc_amount: 0 }],
  ])('%s is booked at what it charges', (_, line, expected) =>
    expect(filled(line, { cgstTotal: 81, sgstTotal: 81 }).lines).toMatchObject([
      { ...expected, tax_2_per: 9, tax_3_per: 9, tax_amount: 162, net_amount: 1062 },
    ]),
  );

  test('the paise that a firm does not write are no discount', () => {
    // Saved before the scan is read, because scannedInvoice is handed no settings.
    saveFirmSettings({ GENERAL: { amount_decimal: 0 } });
    // 25 × 18.5 is exactly the 462.5 charged, so nothing was taken off, although this firm would
    // round that amount.
    const { itemData } = scannedInvoice(draft({ qty: 25, rate: 18.5, taxable_amount: 462.5 }));
    // A disc_amount of 0 would fail here too, because expect.anything() matches it; the field has
    // to be absent or empty.
    expect(itemData).toEqual([expect.not.objectContaining({ disc_amount: expect.anything() })]);
  });

  test('its number, date and supplier stand in a new invoice, and its goods bring the rest', () => {
    // The GSTIN on the bill differs from the one in the master, and the one on the bill is kept.
    const values = filled({}, { supplierGstin: '24AAACA0000Z1ZX' });
    // The supplier's number becomes trans_number, while doc_no is the firm's own from the default
    // series. The date is read with the day first. Unit, HSN code and stock_eff come from the
    // matched product, not from the scan.
    expect(values).toMatchObject({
      ...{ id: '', trans_number: 'SUP-118', trans_date: '2026-07-04', doc_no: 'PI/B/00001' },
      ...{ party_id: '28', tin_no: '24AAACA0000Z1ZX', state_code: '24', tax_class_id: '1' },
      remark: 'Scanned from bill-0423.pdf',
      lines: [{ item_id: '8', unit_name: 'BOX', hsn_code: '8544', stock_eff: 1 }],
    });
  });

  test('a date that no calendar has is left to be entered', () => {
    // Read with the day first, this would be month 25. The date is not turned round to make it
    // fit, and the check on trans_date stops the saving.
    const values = filled({}, { invoiceDate: '12/25/2026' });
    expect(firstFailure(purchaseInvoiceForm.checks, values)?.key).toBe('trans_date');
  });

  // The lines make 1062. A printed total of 1180 differs and gets a row of its own, while 1062.49
  // is within rounding of it. Thousands separators and a minus sign are understood.
  test.each([
    ['with freight at its foot shows its own total', '1,180.00', [1180]],
    ['rounded to the rupee does not', '1062.49', []],
    ['whose total was not read does not', undefined, []],
    ['that gives money back does', '-2,360.00', [-2360]],
  ])('%s', (_, grandTotal, shown) =>
    expect(billTotalRow(filled({}, { grandTotal })).map(({ amount }) => amount)).toEqual(shown),
  );

  // The tax on the bill speaks louder than the states: CGST gives class 1 even if the bill is
  // marked as inter-state or the supplier has no GSTIN. Without any tax on the bill, the
  // supplier's state decides, and one without a GSTIN gets class 5. An unknown supplier gets the
  // default class.
  test.each([
    ['bears IGST', {}, { isInterState: true }, '2'],
    ['comes from another state and says nothing', { gst_per: '' }, { matchedPartyId: 31 }, '2'],
    ['comes from nobody known', {}, { matchedPartyId: null, matchedPartyName: '' }, '1'],
    ['bears CGST, from a supplier with his office in another state', {}, localBill, '1'],
    ['bears CGST between two states', {}, { ...localBill, isInterState: true }, '1'],
    ['bears CGST, from a supplier without a GSTIN', {}, { ...localBill, matchedPartyId: 44 }, '1'],
    ['bears no tax, from a supplier without a GSTIN', {}, { matchedPartyId: 44 }, '5'],
    ['tells its IGST alone', {}, { igstTotal: '162.00' }, '2'],
    ['tells its CGST alone', {}, { ...localBill, isInterState: undefined }, '1'],
  ])('that %s takes the class for it', (_, line, header, taxClass) => {
    const { tax_class_id, lines } = filled(line, header);
    // Under class 2 the whole 18 stands in tax_1_per; under the others that slot is 0, as their
    // rate is split in halves.
    expect([tax_class_id, lines[0]?.tax_1_per]).toEqual([taxClass, taxClass === '2' ? 18 : 0]);
  });

  // The foot of the bill can correct its lines: 162 on 900 is 18 %, whatever rate was read, and a
  // CGST of 81 alone counts as half of the tax. Where no tax can be found the rate stays 0, and
  // the 18 % of the product's HSN code is not put in its place.
  test.each([
    ['half of its rate was read', { gst_per: 9 }, { cgstTotal: 81, sgstTotal: 81 }, 18, 1062],
    ['CGST alone was read at its foot', { gst_per: 9 }, { cgstTotal: 81 }, 18, 1062],
    ['its lines are printed without tax', { total_amount: 900 }, { igstTotal: 162 }, 18, 1062],
    ['it charges no tax', { gst_per: null, total_amount: 900 }, {}, 0, 900],
    ['its goods are exempt', { gst_per: 0, taxable_amount: 0, total_amount: 900 }, {}, 0, 900],
    ['it tells neither rate nor total', { gst_per: null, total_amount: null }, {}, 0, 900],
  ])('is booked as it was billed where %s', (_, line, foot, gst_per, net_amount) =>
    expect(filled(line, foot).lines).toMatchObject([{ gst_per, tax_4_per: 0, net_amount }]),
  );

  test('whose discounts make the totals of another rate keeps the one that was read', () => {
    // These lines tell no taxable amount. At 18 % their totals come from 700 and 950, less than
    // the 1000 that quantity and rate make. The name hides the list of products within this test.
    const items = [826, 1121].map((total_amount) => ({ ...wire, total_amount }));
    // 18 % of 700 + 950 = 1650 is 297, so the foot agrees with the rate that was read.
    const { lines } = filled({}, { items, igstTotal: 297 });
    expect(lines.map(({ gst_per }) => gst_per)).toEqual([18, 18]);
  });

  // The two halves are rounded singly to 9.49 and make 18.98, while 18 % of 105.49 is 18.9882. A
  // difference of that kind must not turn into a CESS rate, however many decimals the firm keeps.
  test.each([0, 3])('bears no CESS for what is rounded by a firm with %i decimals', (places) => {
    saveFirmSettings({ GENERAL: { amount_decimal: places } });
    const line = { qty: 1, rate: 105.49, taxable_amount: 105.49, total_amount: 124.47 };
    const bill = scannedInvoice(draft(line, { cgstTotal: 9.49, sgstTotal: 9.49 }));
    // A fresh context is needed here, since the shared one was made before these settings were
    // saved.
    expect(newDocument(contextWith(), bill).lines).toMatchObject([{ gst_per: 18, tax_4_per: 0 }]);
  });

  // In the second case the lines themselves are positive and only the grand total is below zero.
  // The invoice is refused with the same message, so such a bill cannot be booked by its lines.
  test.each([
    ['quantities', { qty: -2, taxable_amount: -200, total_amount: -236 }, {}],
    ['total', {}, { grandTotal: -1062 }],
  ])('that gives money back, as its %s tell, is no purchase', (_, line, header) =>
    expect(firstFailure(purchaseInvoiceForm.checks, filled(line, header))?.message).toBe(
      'Quantity must be greater than 0.',
    ),
  );

  // 1000 with 28 % makes 1280, and CESS is what lies above it. 1400 fits the 12 % of code 2202,
  // and 1330 leaves 50 or 5 %. The 0.40 over 1280 is rounding, and goods of code 2202 billed at
  // 1280.04 were charged no CESS, so their listed 12 % is not added.
  test.each([
    ['at the rate of its goods', { hsn_code: '2202' }, 1400, 12, 1400],
    ['at the rate that it makes', {}, 1330, 5, 1330],
    ['also where the bill tells no taxable amount', { taxable_amount: '' }, 1330, 5, 1330],
    ['never for a rounded total', {}, 1280.4, 0, 1280],
    ['never for less than the goods bear', { hsn_code: '2202' }, 1280.04, 0, 1280],
  ])('CESS is charged %s', (_, goods, total_amount, tax_4_per, net_amount) => {
    const soda = { qty: 10, rate: 100, gst_per: 28, taxable_amount: 1000 };
    // The goods are spread over the soda, so a case can blank its taxable amount; 10 × 100 then
    // stands in for it.
    const { lines } = filled({ ...soda, ...goods, total_amount });
    expect(lines).toMatchObject([{ gst_per: 28, tax_2_per: 14, tax_4_per, net_amount }]);
  });

  // A read rate of 0 against 162 of tax on 900 could pass for 18 % of CESS. It has to be booked as
  // GST, with or without an HSN code to go by.
  test.each(['8544', ''])(
    'GST that was not read is not taken for CESS, on goods of code "%s"',
    (hsn_code) => {
      // With no matched product, the rate cannot come from a product either.
      const { lines } = filled({ gst_per: 0, hsn_code, matched_item_id: 0 });
      expect(lines).toMatchObject([{ gst_per: 18, tax_4_per: 0, net_amount: 1062 }]);
    },
  );

  test('goods that nobody knew are named before it is saved, and cost what they were billed at', () => {
    const values = filled({ matched_item_id: 0 });
    // The message names the goods by the text on the bill, as there is no product name yet.
    expect(firstFailure(purchaseInvoiceForm.checks, values)?.message).toBe(
      'Please select a Product for "WIRE 90M".',
    );
    const [line] = values.lines;
    const entry = line && entryOf(line, local);
    // Another product is chosen first and then replaced, to show that neither choice touches the
    // billed amounts.
    const named =
      entry && chooseProduct(chooseProduct(entry, { id: 45 }, local), { ...items[0] }, local);
    // The line takes the product's id and unit but keeps the billed price of 100 with its discount
    // of 100, not the purchase price of 90. The tax is therefore still 162.
    expect(named && lineOf(named, local)).toMatchObject({
      ...{ item_id: '8', unit_name: 'BOX', price: 100, disc_amount: 100, tax_amount: 162 },
    });
  });
});

test('a stored invoice keeps the numbers and dates of both sides', () => {
  // There is no doc_date in this record, and the supplier's number has a space before it.
  const stored = {
    ...{ supplier_inv_no: ' SUP-9', trans_date: '2026-07-04', party_id: 28, doc_no: 'PI/B/00007' },
    itemList: [
      {
        ...{ id: 3, item_id: 45, qty: 5, price: 100, item_type: 1 },
        stock_trans: [{ location_id: 3, batch_no: 'B1', batch_qty: 5, unique_id: 9 }],
      },
    ],
  };
  // The supplier's number is trimmed into trans_number, doc_no stays as stored, and the missing
  // doc_date is filled from trans_date. The itc that the record does not tell becomes 'Inputs'.
  const body = documentBody(storedDocument(stored, '12', context), context);
  expect(body).toMatchObject({
    ...{ vou_name_s: 'PInv', trans_number: 'SUP-9', trans_date: '2026-07-04' },
    ...{ doc_no: 'PI/B/00007', doc_date: '2026-07-04', memo_type: 'DEBIT', itc: 'Inputs' },
    ...{ ledger_eff: 1, p_or_m: 1, inv_type: 'PURCHASE', itemData: [{ id: 3, p_or_m: 1 }] },
  });
  const [line] = (body as { itemData: { stock_detail: string }[] }).itemData;
  // Batches travel as JSON text within the line, and the unique_id of the stored batch is not sent
  // back.
  expect(JSON.parse(line?.stock_detail ?? '')).toEqual([
    { location_id: 3, batch_no: 'B1', batch_qty: 5 },
  ]);
  // Searching the text of the whole body finds these names at whatever depth they stand.
  expect(JSON.stringify(body)).not.toMatch(/delivery_date|due_date|taxDetails|item_type/);
  // Values that the record does have must win over the two defaults seen above.
  const own = { doc_date: '2026-07-06', itc: 'Capital Goods' };
  expect(documentBody(storedDocument({ ...stored, ...own }, '12', context), context)).toMatchObject(
    own,
  );
});

// Saving uses the code 'PInv', the calculation 'PurInv'. The halves of 9 are sent as they are in
// taxDetails and once more as their sum of 18 in gst_per.
test('the calculation is asked under the own code, with the rates of each line twice', () => {
  const given = { itemData: [{ item_id: 8, qty: 1, price: 10, tax_2_per: 9, tax_3_per: 9 }] };
  expect(calculationRequest(newDocument(context, given), context)).toMatchObject({
    ...{ vou_name_s: 'PurInv', tax_class_id: 1 },
    itemData: [{ gst_per: 18, taxDetails: { tax_1_per: 0, tax_2_per: 9, tax_3_per: 9 } }],
  });
});

// Batches have to add up to the quantity of 10: 6 + 3.5 is refused with its sum of 9.5, and 6 + 4
// passes. A quantity of 0 is reported before the missing batches.
test.each([
  [{ qty: 0 }, 'Quantity must be greater than 0.'],
  [{ batches: [6, 3.5] }, '9.5'],
  [{ batches: [6, 4] }, undefined],
  [{ batches: [] }, 'Please add at least one batch entry for "Oil"'],
])('a line of batches with %o', (entered, refusal) => {
  // A case tells just what it changes; otherwise the quantity is 10 and there are no batches.
  const { qty = 10, batches = [] } = entered as { qty?: number; batches?: number[] };
  const stock_detail = batches.map((batch_qty, at) => ({
    ...{ location_id: 3, location_name: 'Godown', batch_no: `B${at}`, batch_qty },
    expiry_date: null,
  }));
  const chosen = chooseProduct(newEntry(local), items[1] as Item, local);
  // The batches are laid over the entry after the quantity has been changed, so that changeEntry
  // has no part in them.
  const entry = { ...changeEntry(chosen, 'qty', String(qty), local), stock_detail };
  const message = firstFailure(purchaseInvoiceForm.editor?.checks ?? [], entry)?.message;
  if (refusal) expect(message).toContain(refusal);
  else expect(message).toBeUndefined();
});

// 2 × 50.25 is 100.5, and 18 % of it is 18.09, together 118.59. Rule 3 takes this down to 118 and
// rule 0 leaves it alone. Rules 1 and 2 both arrive at 119, so these amounts do not tell them
// apart.
test.each([
  [1, 0.41, 119],
  [2, 0.41, 119],
  [3, -0.59, 118],
  [0, 0, 118.59],
])('without the service, the rounding %i makes a round-off of %d', (rule, roundOff, net) => {
  const rounding = contextWith({ purchase_apply_round: rule });
  const itemData = [{ item_id: 8, qty: 2, price: 50.25, tax_1_per: 18 }];
  // Calculated without asking the service, from the lines and the rounding rule in the settings.
  const totals = localTotals(newDocument(rounding, { itemData }).lines, rounding);
  expect(totals).toMatchObject({ taxable: 100.5, tax: 18.09, roundOff, net });
  // The order of the rows is fixed here as well as their names.
  expect(purchaseInvoiceForm.totals.rows?.(totals, []).map(({ label }) => label)).toEqual([
    ...['Taxable Amount', 'Total Tax', 'Sub Total (Taxable Amount)', 'Total Tax Amount'],
    ...['Round Off', 'Net Amount'],
  ]);
});

// The service may answer in several shapes. A line of the breakdown is named by its code or its
// label, and a flat answer gets two rows of its own. The last answer has no net amount and is not
// taken as a result at all.
test.each<[object, string[] | undefined]>([
  [{ summary: { sub_total: 100, net_amount: 118, lines: [{ code: 'CGST' }] } }, ['CGST']],
  [{ columns: { net_amount: 118 }, summaryLines: [{ label: 'Freight' }] }, ['Freight']],
  [{ taxable_amount: 100, tax_amount: 18, net_amount: 118 }, ['Sub Total', 'Total Tax']],
  [{ sub_total: 100.5, tax_amount: 18.09 }, undefined],
])('the answer %o is broken down into %o', (answer, names) => {
  const totals = purchaseInvoiceForm.totals.calculation?.read({ data: answer }, 2, 0);
  // The ?. lets an answer that could not be read compare as undefined instead of throwing.
  expect(totals?.rows.map(({ name }) => name)).toEqual(names);
});

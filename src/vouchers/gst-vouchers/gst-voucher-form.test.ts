// @vitest-environment happy-dom
import { beforeEach, describe, expect, test } from 'vitest';
import { scannedHeader } from '@/assistant/bill-scanner/scanned-header';
import type { Party } from '@/core/party';
import { getFirmSettings } from '@/core/settings';
import { changeParty, putLine } from '@/shared/document-form/changes';
import { taxTypeOf } from '@/shared/document-form/document-class';
import type { DocumentForm } from '@/shared/document-form/document-form';
import { numberRequired } from '@/shared/document-form/document-number';
import type { DocumentValues, StoredDocument } from '@/shared/document-form/document-values';
import { lineOf } from '@/shared/document-form/lines/entered-line';
import { changeEntry, type LineEntry, newEntry } from '@/shared/document-form/lines/line-entry';
import { type DocumentContext, readLookups } from '@/shared/document-form/lookups';
import { newDocument, storedDocument } from '@/shared/document-form/opening';
import { documentBody } from '@/shared/document-form/sending';
import { calculationRequest, localTotals } from '@/shared/document-form/totals';
import { firstFailure } from '@/shared/form/checks';
import { gstExpenseForm, gstIncomeForm } from './gst-voucher-form';

/**
 * State 8 is not the state 24 that the session below gives the firm, so choosing this party makes
 * a voucher inter-state: one rate of 18 in place of 9 and 9.
 */
const aravalli: Party = {
  id: 28,
  party_name: 'Aravalli Cables',
  tin_no: '08AAACA6612Z1ZX',
  state_code: 8,
};
/**
 * Ledgers stand in the same party list as suppliers. Its id 40 is the one that add() puts on a
 * line.
 */
const rent: Party = { id: 40, party_name: 'Office Rent', party_category: 4 };

/**
 * The order counts: an expense starts with the first class of its side, which is id 1 here.
 */
const purchases = [
  { id: 1, tax_class: 'PURGSTACC', tax_type: '1', sp_type: 1 },
  { id: 2, tax_class: 'PURIGSTACC', tax_type: '2', sp_type: 1 },
];
/**
 * The inter-state class stands first, so a new income that simply took the first of its side would
 * get 10 and not the expected 9.
 */
const sales = [
  { id: 10, tax_class: 'SALESIGSTACC', tax_type: '2', sp_type: 2 },
  { id: 9, tax_class: 'SALESGSTACC', tax_type: '1', sp_type: 2 },
];

/**
 * Both forms share the lookups and differ only in the form itself, so a difference in the results
 * comes from the form's own rules.
 */
function contextOf(form: DocumentForm): DocumentContext {
  // A new line begins with this one unit and this one HSN code. That is why the lines below are
  // taxed at 18% though the tests enter only a price.
  const lookups = {
    tax_classes: [...purchases, ...sales],
    units: [{ id: 1, unit_name: 'PCS' }],
    hsn: [{ hsn: '9972', tax_1_per: 18 }],
  };
  // With purchase_apply_round at 0 the totals keep their paise. The rounding test puts the firm's
  // own settings back.
  return {
    form,
    lookups: readLookups({ lookups }, { parties: [aravalli, rent] }),
    settings: { ...getFirmSettings(), purchase_apply_round: 0 },
  };
}
const expense = contextOf(gstExpenseForm);
const income = contextOf(gstIncomeForm);

// The year shows up as 26-27 in the numbers expected below. The two contexts above are built
// before this hook runs, so only what reads the storage later sees these values.
beforeEach(() => {
  localStorage.setItem('nv_selected_fy', '2026-2027');
  localStorage.setItem('nv_user_session', JSON.stringify({ active_firm: { state_code: '24' } }));
});

/** A voucher with one more line, as the editor makes it. */
function add(values: DocumentValues, entries: Partial<LineEntry>, context: DocumentContext) {
  // The tax type is taken from the class the voucher has at this moment, so a line added before
  // the party is chosen gets the rates of the old class.
  const editing = { ...context, taxType: taxTypeOf(values, context) };
  const chosen = { item_id: '40', item_name: 'Office Rent', ...entries };
  return putLine(values, lineOf({ ...newEntry(editing), ...chosen }, editing));
}
const sent = (values: DocumentValues, context: DocumentContext) =>
  // biome-ignore lint/suspicious/noExplicitAny: the body is read here as it is sent.
  documentBody(values, context) as any;
/** As a single read answers it. */
const stored = (answer: object, context: DocumentContext) =>
  storedDocument(context.form.record?.(answer) as StoredDocument, '12', context);
/**
 * Gives only the message of the first check that fails, so the order of a form's checks decides
 * what these tests see. It is undefined when nothing fails.
 */
const refusalOf = (values: DocumentValues, { form }: DocumentContext) =>
  firstFailure(form.checks, values)?.message;

describe('a line on a ledger', () => {
  test('is charged with both halves within the state, after its discount', () => {
    // 1000 less 10% leaves 900; 9% and 9% of that make 162 of tax, and 900 + 162 = 1062 net.
    const values = add(newDocument(expense), { price: '1000', disc_per: '10' }, expense);
    const { itemData } = sent(values, expense);
    // toEqual also refuses extra members, so a common field that the line body is meant to drop,
    // such as box_qty, would show up here.
    expect(itemData).toEqual([
      {
        ...{ row_index: 0, item_id: 40, item_code: '', item_name: 'Office Rent', item_type: -1 },
        ...{ stock_eff: 0, p_or_m: 1, qty: 1, unit_id: 1, unit_name: 'PCS' },
        ...{ price: 1000, amount: 1000, disc_per: 10, disc_amount: 100, hsn_code: '9972' },
        ...{ gst_per: 18, tax_per: 18, tax_1_per: 0, tax_2_per: 9, tax_3_per: 9, tax_4_per: 0 },
        ...{ taxable_amount: 900, tax_amount: 162, net_amount: 1062, item_remark: '' },
      },
    ]);
  });

  test('of an income to another state bears IGST', () => {
    // The party comes first, so the line is already made under class 10: 18% of 500 is 90, and the
    // net is 590.
    const values = changeParty(newDocument(income), aravalli, income);
    expect(sent(add(values, { price: '500' }, income), income)).toMatchObject({
      vou_name_s: 'GInc',
      tax_class_id: 10,
      itemData: [
        { p_or_m: -1, tax_1_per: 18, taxable_amount: 500, tax_amount: 90, net_amount: 590 },
      ],
    });
  });

  test('has no rates without an HSN code', () => {
    // No voucher is involved here, so the tax type is given directly; a code without rates must
    // clear whatever the new entry had.
    const editing = { ...expense, taxType: 1 as const };
    const none = { tax_1_per: '0', tax_2_per: '0', tax_3_per: '0', tax_4_per: '0' };
    expect(changeEntry(newEntry(editing), 'hsn_code', 'N/A', editing)).toMatchObject(none);
  });
});

test('totals worked out here are rounded as the firm does it', () => {
  // 100.25 + 200.30 = 300.55, and 18% of it is 54.099, kept as 54.10. The exact net is 354.65,
  // which rounds up to 355 with a round-off of 0.35.
  const first = add(newDocument(expense), { price: '100.25' }, expense);
  const { lines } = add(first, { price: '200.30' }, expense);
  const exact = { taxable: 300.55, tax: 54.1, roundOff: 0, net: 354.65 };
  expect(localTotals(lines, expense)).toMatchObject(exact);
  const rounding = { ...expense, settings: getFirmSettings() };
  expect(localTotals(lines, rounding)).toMatchObject({ roundOff: 0.35, net: 355 });
});

test('the number that is shown is sent, and none is made up for a voucher without', () => {
  // The own number of an expense travels as doc_no, as its trans_number belongs to the supplier's
  // bill; an income has only trans_number.
  expect(sent(newDocument(expense), expense)).toMatchObject({ doc_no: 'GEXP/26-27/1' });
  expect(sent(newDocument(income), income)).toMatchObject({ trans_number: 'GINC/26-27/1' });
  const inParts = { id: 12, trans_prefix: 'K/', trans_no: 7 };
  expect(sent(stored(inParts, income), income)).toMatchObject({ trans_number: 'K/7' });
  // Without a counter there is nothing to compose from, so doc_no stays empty and the supplier's
  // B-7 is not taken for it.
  const unnumbered = stored({ id: 12, trans_number: 'B-7' }, expense);
  expect(sent(unnumbered, expense)).toMatchObject({ trans_number: 'B-7', doc_no: '' });
  // Here the counter is stored beside the bill's number: 25 with the prefix E/ becomes E/0025, and
  // B-7 plays no part.
  const counted = { id: 12, trans_prefix: 'E/', trans_no: 25, trans_number: 'B-7' };
  expect(sent(stored(counted, expense), expense)).toMatchObject({ doc_no: 'E/0025' });
  // The number of an expense is optional, so an old voucher without one can still be saved.
  expect(numberRequired(gstExpenseForm).fails(unnumbered)).toBe(false);
});

test('an expense names a bill, an income only its party', () => {
  // A number of blanks alone counts as missing.
  const blank = { ...newDocument(expense), trans_number: ' ' };
  expect(refusalOf(blank, expense)).toBe('Inv. No. is required.');
  // Party and date are both missing, and the party is reported because its check stands first.
  const undated = { ...newDocument(income), trans_date: '' };
  expect(refusalOf(undated, income)).toBe('Party is required.');
});

describe('the tax class', () => {
  test('of a new voucher is the first of its side, of an income the usual one', () => {
    expect(newDocument(expense).tax_class_id).toBe('1');
    expect(newDocument(income).tax_class_id).toBe('9');
  });

  test('that was never stored has to be chosen for an expense', () => {
    // The bill number and the party are filled in, so the earlier checks on them pass and the one
    // on the tax class is reached.
    const record = { id: 12, party_id: 28, trans_number: 'B-7', itemList: [{ item_id: 40 }] };
    expect(refusalOf(stored(record, expense), expense)).toBe('Tax Class is required.');
    expect(calculationRequest(stored(record, expense), expense)).toMatchObject({ tax_class_id: 0 });
    expect(stored(record, income).tax_class_id).toBe('9');
  });

  test('follows the party', () => {
    // The line exists before the party does, so this shows that changing the party also reworks
    // the rates of lines already entered, from 9 and 9 to a single 18.
    const values = changeParty(add(newDocument(expense), {}, expense), aravalli, expense);
    expect(values).toMatchObject({ tax_class_id: '2', lines: [{ tax_1_per: 18, tax_2_per: 0 }] });
  });
});

// The second answer also holds an empty message next to the voucher, which must not be mistaken
// for it. The third has no id at all and is matched by name, whatever its capitals.
test.each([
  ['under another name', { data: { id: 12, supplier_id: 28 } }],
  ['in a member of its own', { data: { gstExpense: { party: { id: 28 } }, message: '' } }],
  ['by name alone', { id: 12, partyName: 'ARAVALLI CABLES' }],
])('the party of a stored expense is found %s', (_, answer) =>
  expect(stored(answer, expense)).toMatchObject({
    party_id: '28',
    party_name: expect.stringMatching(/^aravalli cables$/i),
  }),
);

test('stored lines are accounts, also as text and without their type', () => {
  // The line has neither name, type nor quantity: the name is looked up by id 40, and the rate of
  // 18 is the sum of the two halves.
  const itemList = ['{"item_id":40,"price":"250","tax_2_per":9,"tax_3_per":9}'];
  expect(stored({ id: 12, itemList }, expense).lines).toMatchObject([
    { item_type: -1, item_name: 'Office Rent', qty: 1, price: 250, gst_per: 18 },
  ]);
});

test('an expense is taxed as its scanned bill was, wherever the supplier sits', () => {
  // Supplier 28 sits in another state, yet the bill carries 90 + 90 in halves, so class 1 wins
  // over the class that the party alone would bring.
  const bill = { draftId: 7, matchedPartyId: 28, cgstTotal: 90, sgstTotal: 90, items: [] };
  const values = add(newDocument(expense, scannedHeader(bill)), {}, expense);
  expect(values).toMatchObject({ tax_class_id: '1', lines: [{ tax_1_per: 0, tax_2_per: 9 }] });
});

// A matched supplier brings its id, its stored spelling and the inter-state class. An unmatched
// one leaves the id empty, so the party check still refuses the voucher.
test.each([
  ['a name in capitals is that of a supplier', 'ARAVALLI CABLES', '28', 'Aravalli Cables', '2'],
  ['an unknown supplier is named, and still to be chosen', 'New & Sons', '', 'New & Sons', '1'],
])('on a scanned bill %s', (_, party_name, party_id, name, tax_class_id) => {
  const scan = { trans_number: 'R/5', party_name, remark: 'Scanned from rent.pdf' };
  expect(newDocument(expense, scan)).toMatchObject({
    ...{ trans_number: 'R/5', doc_no: 'GEXP/26-27/1', remark: 'Scanned from rent.pdf' },
    ...{ party_id, party_name: name, tax_class_id },
  });
});

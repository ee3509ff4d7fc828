// @vitest-environment happy-dom
import { describe, expect, test } from 'vitest';
import type { Party } from '@/core/party';
import { emptySession } from '@/core/session';
import { firstFailure } from '@/shared/form/checks';
import {
  entryBody,
  followEntryChange,
  partySide,
  type QuickEntry,
  startingEntry,
  summaryRows,
  voucherCode,
  withListedParty,
} from './quick-entry';
import {
  changeHsn,
  chooseItem,
  lineChecks,
  newLine,
  type QuickLine,
  takeCreatedItem,
  withoutGoods,
} from './quick-line';
import { newQuickPayment, paymentChecks, paymentKind, quickPaymentBody } from './quick-payment';

// The firm sits in state 24, and the cases below count from there: a party in 24 gives tax type 1,
// one in 27 gives 2. It is stored at module level so that it is in place before the first test
// body runs.
localStorage.setItem('nv_user_session', JSON.stringify({ active_firm: { state_code: '24' } }));
const session = { ...emptySession, firmId: 1, financialYear: '2027-2028' };

/**
 * Given undefined, startingEntry makes a new entry: tax type 1, freight "0", no party and no
 * lines. A case names only what differs from that. The document number is random, so no test
 * compares it exactly.
 */
const entry = (change: Partial<QuickEntry>): QuickEntry => ({
  ...startingEntry(undefined, 'sales-invoice', session),
  ...change,
});
/**
 * Starts from quantity 1, price 0, 18 % and no discount.
 */
const line = (change: Partial<QuickLine>): QuickLine => ({ ...newLine, ...change });

// The debit note shows that the three answers come from separate rules: it belongs to a supplier
// and has the code DN, yet its number starts with INV, because only a type containing "purchase"
// gets PINV.
test.each([
  ['sales-invoice', 'customer', 'Sale', /^INV-2027-\d{4}$/],
  ['purchase-invoice', 'supplier', 'PurInv', /^PINV-2027-\d{4}$/],
  ['debit-note', 'supplier', 'DN', /^INV-2027-\d{4}$/],
])('%s: its parties, its code and the number of a new one', (type, side, code, number) => {
  expect(partySide(type)).toBe(side);
  expect(voucherCode(type)).toBe(code);
  expect(startingEntry(null, type, session).doc_no).toMatch(number);
});

test('a party that has moved since it was chosen is taxed where it sits; a document keeps its tax', () => {
  // The list has the party in state 27 as a number. It stands for the newer record; the party
  // inside the entry is the older one.
  const moved: Party = { id: 5, party_name: 'Deccan', state_code: 27 };
  const taxTypeFor = (party: Party) => withListedParty(entry({ party }), [moved]).tax_type;
  // Chosen in state 24 and listed in 27: the trade type differs, so the tax type goes from 1 to 2.
  expect(taxTypeFor({ ...moved, state_code: 24 })).toBe(2);
  // Without a state there is no earlier trade type to compare with, so the tax type of the entry
  // stays 1 although the list says 27.
  expect(taxTypeFor({ id: 5, party_name: 'Deccan' })).toBe(1);
});

test('an entry that starts from a document', () => {
  // Uses the second names of the fields throughout, and figures as text, to show that openedEntry
  // reads both.
  const data = {
    trans_number: 'INV/7',
    doc_date: '05-04-2027',
    opp_acc_id: '5',
    opp_acc_name: 'Deccan',
    tax_type: '2',
    expense_amount: '12.50',
    itemList: [{ item_id: 3, qty: '2', price: '10.00', tax_1_per: 5 }],
  };
  // The document sits under `data`, as in an answer from the service, and is unwrapped first.
  const opened = startingEntry({ data }, 'sales-invoice', session);
  // The day comes first in the given date, so 05-04 is 5 April. No memo type was given, hence
  // Credit.
  expect(opened).toMatchObject({ doc_no: 'INV/7', trans_date: '2027-04-05', memo_type: 'Credit' });
  // 2 × 10.00 is 20, 5 % of it is 1, and with 12.50 freight that makes 33.50, rounded to 34.
  expect(entryBody(opened, 'sales-invoice')).toMatchObject({
    party_id: 5,
    party_name: 'Deccan',
    tax_type: 2,
    igst_amount: 1,
    expense_amount: 12.5,
    net_amount: 34,
    itemData: [{ item_id: 3, tax_1_per: '5.00' }],
  });
});

test('a discount that is taken away from an opened line leaves nothing behind', () => {
  // Rate and amount tell of the same discount, 10 % of 100.
  const stored = { qty: 1, price: 100, disc_per: 10, disc_amount: 10 };
  // The default only satisfies the type of a list that might be empty.
  const [opened = newLine] = startingEntry({ items: [stored] }, 'sales-invoice', session).lines;
  const lines = [{ ...opened, disc_per: '0' }];
  // Had the stored amount of 10 survived the opening, this would be 90.
  expect(entryBody(entry({ lines }), 'sales-invoice').taxable_amount).toBe(100);
});

// A state code of 0 counts as none, and the first two digits of the GSTIN, 27, decide instead.
// "URP" holds no state, so that party is taxed as within the state.
test.each<[string, Party, number]>([
  ['of the same state', { state_code: 24 }, 1],
  ['of another state', { state_code: '27' }, 2],
  ['known by its GSTIN alone', { state_code: 0, tin_no: '27AAAAA0000A1Z5' }, 2],
  ['nobody knows where', { tin_no: 'URP' }, 1],
])('a party %s', (_, party, tax_type) => {
  expect(followEntryChange(entry({ party }), 'party')).toEqual({ tax_type });
});

describe('totals', () => {
  // First case: 18 % of 1000.34 splits into 90.03 twice, and 1180.40 is rounded down by 0.40.
  // Second: 299.97 less 10 % is 269.97, tax is 13.50, and with 50 freight 333.47 becomes 333.
  // Third: 28 % and 12 % CESS on 1000 make 400, of which CESS is 120.
  test.each<[string, Partial<QuickEntry>, Record<string, number>]>([
    [
      'within the state',
      { lines: [line({ price: '1000.34' })] },
      {
        'Taxable Amount': 1000.34,
        'Total Tax': 180.06,
        CGST: 90.03,
        SGST: 90.03,
        'Round Off': -0.4,
        'Grand Total': 1180,
      },
    ],
    [
      'between states, with freight',
      {
        tax_type: 2,
        freight: '50',
        lines: [line({ qty: '3', price: '99.99', disc_per: '10', gstRate: 5 })],
      },
      {
        'Taxable Amount': 269.97,
        'Total Tax': 13.5,
        IGST: 13.5,
        'Freight / Charges': 50,
        'Round Off': -0.47,
        'Grand Total': 333,
      },
    ],
    [
      'with CESS, and freight given back',
      { freight: '-50', lines: [line({ price: '1000', gstRate: 28, cessRate: 12 })] },
      {
        'Taxable Amount': 1000,
        'Total Tax': 400,
        CGST: 140,
        SGST: 140,
        CESS: 120,
        'Freight / Charges': -50,
        'Round Off': 0,
        'Grand Total': 1350,
      },
    ],
  ])('%s', (_, change, rows) => {
    const shown = summaryRows(entry(change)).map(({ label, amount }) => [label, amount]);
    // Compares the whole set of labels, so a row too many fails as well: the first case also
    // proves that CESS and freight are left out when zero. The order of the rows is not compared.
    expect(Object.fromEntries(shown)).toEqual(rows);
  });

  test('figures finer than the firm writes are sent whole', () => {
    // The goods come to about 11.26. Half the rate, 0.125 %, gives some 0.014, which rounds to
    // 0.01; the two halves make 0.02, where rounding the tax in one piece would give 0.03.
    const lines = [line({ item_name: 'Gold', qty: '1.125', price: '10.005', gstRate: 0.25 })];
    const [sent] = entryBody(entry({ lines }), 'sales-invoice').itemData;
    // Goods that are not among the products send an empty id, not 0.
    expect(sent).toMatchObject({ item_id: '', qty: '1.12500', price: '10.00500' });
    expect(sent).toMatchObject({ tax_2_per: '0.12500', tax_amount: '0.02' });
    // The rates of the form stay out of the body, which tells them as `tax_1_per` and its like.
    expect(sent).not.toHaveProperty('gstRate');
  });
});

describe('goods', () => {
  test.each<[string, object, object]>([
    ['5 % under another name', { gst_per: 5 }, { gstRate: 5 }],
    ['exempt', { tax_per: 0, gst_per: 18 }, { gstRate: 0 }],
    ['without any rate', {}, { gstRate: 18 }],
    ['with CESS', { tax_1_per: 28, tax_4_per: '12' }, { gstRate: 28, cessRate: 12 }],
    ['without price, HSN code and unit', { sales_price: 0 }, { price: '7', unit_name: 'Pcs' }],
    ['priced by its rate', { rate: '12.50', unit_name: 'KGS' }, { price: '12.50' }],
  ])('a product %s', (_, item, expected) => {
    // The values differ from the defaults, so a result shows its source: price 7 and code 8481 are
    // kept when the product is silent, while unit BOX gives way to Pcs and the rate 12 to 18.
    const before = line({ price: '7', gstRate: 12, hsn_code: '8481', unit_name: 'BOX' });
    const chosen = chooseItem(before, { id: 3, item_name: 'Valve', ...item });
    expect(chosen).toMatchObject({ item_id: '3', item_name: 'Valve', hsn_code: '8481' });
    expect(chosen).toMatchObject(expected);
  });

  test('a product created for the line leaves it what it does not tell', () => {
    const before = line({ price: '7', gstRate: 12, unit_name: 'BOX' });
    // The same product through chooseItem would have set 18 % and Pcs; here 12 % and BOX stay.
    expect(takeCreatedItem(before, { id: 9 })).toEqual({ ...before, item_id: '9' });
  });

  test.each([
    ['nothing of the product before it', {}, { price: '0', hsn_code: '' }],
    ['the price typed by hand', { price: '240' }, { price: '240', hsn_code: '' }],
    ['the HSN code typed by hand', { hsn_code: '8481' }, { price: '0', hsn_code: '8481' }],
  ])('a product without price and HSN code takes %s', (_, typed, expected) => {
    // Its price and code are what withoutGoods compares the line with.
    const pump = { id: 1, item_name: 'Pump', sales_price: 250, hsn_code: '8413' };
    // Laid over the chosen pump, as if the user had typed it afterwards.
    const before = { ...chooseItem(newLine, pump), ...typed };
    // A price of 250 equals the pump's and is reset to 0, whereas 240 differs and stays. The
    // second product tells neither price nor code, so what withoutGoods left remains visible.
    expect(chooseItem(withoutGoods(before, pump), { id: 2 })).toMatchObject(expected);
  });

  // Three shapes of row: a whole rate, a rate split into 9 + 9 with 1 % CESS, and a known code
  // that tells no rate.
  const codes = [
    { hsn: '84', tax_1_per: 5 },
    { hsn_code: '8544', tax_1_per: 0, tax_2_per: 9, tax_3_per: 9, tax_4_per: 1 },
    { hsn: '9999' },
  ];
  test.each([
    ['8544', 18, 1],
    [' N/A ', 0, 0],
    ['84', 5, 0],
    ['8481', 12, 3],
    ['9999', 12, 3],
    ['', 12, 3],
  ])('HSN code "%s"', (code, gstRate, cessRate) => {
    // The line has 5 % and `before` has 12 + 3, so a result of 12 and 3 proves that an unknown or
    // rateless code falls back to `before` and not to the line.
    const typed = changeHsn(line({ gstRate: 5 }), code, codes, { gst: 12, cess: 3 });
    expect(typed).toMatchObject({ hsn_code: code, gstRate, cessRate });
  });

  test.each([
    [{ item_name: ' ' }, 'Product Name is required.'],
    [{ item_name: 'Valve', qty: '' }, 'Qty must be greater than zero.'],
    [{ item_id: '3', qty: '0' }, 'Qty must be greater than zero.'],
    [{ item_id: '3' }, undefined],
  ])('a line with %o', (change, message) => {
    // A line that passes gives no failure at all, hence the undefined message.
    expect(firstFailure(lineChecks, line(change))?.message).toBe(message);
  });
});

// The row for gst passes with no party, and the one for tds fails only for its amount: tax needs
// no party. An unknown type asks for one, like a payment.
test.each([
  ['payment', '', '5', 'Please select a Party.'],
  ['anything else', '', '5', 'Please select a Party.'],
  ['receipt', '1', '0', 'Please enter a valid amount.'],
  ['tds', '', '', 'Please enter a valid amount.'],
  ['gst', '', '0.01', undefined],
])('a payment of type "%s" with party "%s" and amount "%s"', (type, party_id, amount, message) => {
  const kind = paymentKind(type);
  const entered = { ...newQuickPayment(kind, 'Bank'), party_id, amount };
  expect(firstFailure(paymentChecks(kind), entered)?.message).toBe(message);
});

test('tax is paid to nobody in particular, and in cash too names the bank', () => {
  // "Current" is the bank account here, and it must outlast the switch to cash below.
  const entered = { ...newQuickPayment(paymentKind('gst'), 'Current'), amount: '99.50' };
  expect(quickPaymentBody({ ...entered, payment_mode: 'Cash' }, undefined)).toMatchObject({
    vou_name_s: 'BCPmt',
    party_id: '',
    party_name: 'Tax Authority',
    amount: 99.5,
    bank_account: 'Current',
  });
});

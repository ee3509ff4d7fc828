// @vitest-environment happy-dom
import { describe, expect, test, vi } from 'vitest';
import { formatAmount } from '@/core/decimal';
import { contactsOf, nameInitials, whatsappLink } from '../record-view/contacts';
import type { RecordHandlers } from '../record-view/record-handlers';
import { amountRows } from './BreakdownCard';
import { linesOf, normalizeDocumentLine, totalsOf } from './display-lines';
import { sheetEntries } from './document-actions';
import type { DocumentDescription } from './document-description';
import { joinAddressParts, partyOf } from './document-party';
import { chainStatus, invoiceStatus, quotationStatus } from './document-status';
import { reverseCharge } from './facts';

/**
 * Takes the same route from stored record to printed rows as the views do: lines first, then
 * totals, then rows. The totals need the record as well as its lines, because figures of the
 * record come first.
 */
const shown = (record: object) => {
  const stored = record as Record<string, unknown>;
  return amountRows(totalsOf(stored, linesOf(stored)), formatAmount);
};

describe('lines', () => {
  // `toMatchObject` checks only the fields named in each case. All lines are read at index 0,
  // hence "Item 1" for the text that is no JSON.
  test.each([
    ['no quantity is one', { qty: 0, price: 50 }, { qty: 1, amount: 50, net_amount: 50 }],
    ['a text is parsed', '{"item_name":"Pump","qty":"2"}', { item_name: 'Pump', qty: 2 }],
    ['other text', 'Pump', { item_name: 'Item 1', qty: 1, price: 0, net_amount: 0 }],
    [
      'a discount, and halves of a tax',
      { qty: 2, price: 100, disc_per: 10, tax_2_per: 9, tax_3_per: 9 },
      { disc_amount: 20, taxable_amount: 180, tax_2_amount: 16.2, gst_per: 18, net_amount: 212.4 },
    ],
    [
      'the other names of a line',
      { item_taxable_amount: 90, taxDetails: { tax_1_per: 18, item_tax_1_amount: '16.19' } },
      { taxable_amount: 90, tax_1_per: 18, tax_1_amount: 16.19, tax_amount: 16.19 },
    ],
  ])('%s', (_, line, read) => expect(normalizeDocumentLine(line, 0)).toMatchObject(read));

  test('half a paisa is rounded up, as the books do', () => {
    // The product is 0.555 and the line carries it unrounded; only `formatAmount` brings it to two
    // places, giving 0.56.
    const { amount } = normalizeDocumentLine({ qty: 0.03, price: '18.50' }, 0);
    expect(formatAmount(amount, 2)).toBe('0.56');
  });
});

describe('totals', () => {
  // Has neither quantity nor price, so its gross amount is 0 and the stored 1000 is the base: 9 %
  // twice gives 90 and 90.
  const split = { taxable_amount: 1000, tax_2_per: 9, tax_3_per: 9 };
  // The second record overrules its line in the taxable subtotal, the tax and the net amount,
  // while CGST and SGST still come from the line. In the third an empty `net_amount` counts as
  // missing, so the total is computed: 95 + 17.10 - 0.10 = 112.
  test.each([
    [
      'of the lines',
      { itemList: [split] },
      ['Taxable Subtotal 1000.00', 'CGST 90.00', 'SGST 90.00', 'Total Amount 1180.00'],
    ],
    [
      'of the record, a zero among them',
      { itemList: [split], taxable_amount: '900', tax_amount: 0, net_amount: '900.4' },
      ['Taxable Subtotal 900.00', 'CGST 90.00', 'SGST 90.00', 'Total Amount 900.40'],
    ],
    [
      'of a record whose empty fields say nothing',
      {
        items: [{ price: 100, disc_amount: 5 }],
        tax_amount: 17.1,
        round_off_amount: -0.1,
        net_amount: '',
      },
      [
        'Gross Amount 100.00',
        'Total Discount -5.00',
        'Taxable Subtotal 95.00',
        'Tax Amount 17.10',
        'Round Off -0.10',
        'Total Amount 112.00',
      ],
    ],
    [
      'with freight and a deduction, beside which the round-off may stand',
      {
        itemList: [split],
        expenseData: { exp_1_amount: '-0.30', exp_2_amount: 50.5, exp_3_amount: '-20.20' },
      },
      [
        'Taxable Subtotal 1000.00',
        'CGST 90.00',
        'SGST 90.00',
        'Expenses 30.30',
        'Round Off -0.30',
        'Total Amount 1210.00',
      ],
    ],
  ])('%s', (_, record, rows) =>
    expect(shown(record).map(({ label, amount }) => `${label} ${amount}`)).toEqual(rows),
  );

  // With no lines each sum is 0, and `taxesOfRecord` lets the two stored nines through, one of
  // them a text. They make 18 of tax, and 100 + 18 is 118.
  test('taxes that stand in the record alone', () => {
    const record = { cgst_amount: 9, sgst_amount: '9', taxable_amount: 100 };
    expect(totalsOf(record, [], { taxesOfRecord: true })).toMatchObject({
      cgstTotal: 9,
      taxTotal: 18,
      netTotal: 118,
    });
  });
});

// An approver counts only at status 0 and only with `isApprovable`, so the GRN stays pending while
// the quotation is approved. Status 3 picks the third word, and 9 lies beyond the three and falls
// back to pending. The last case shows that paid is tested before cash.
test.each([
  [quotationStatus, { trans_status: 0, approve_by: 5 }, 'Quotation Approved', 'confirmed'],
  [quotationStatus, { trans_status: '3' }, 'Quotation Completed', 'confirmed'],
  [quotationStatus, { trans_status: '2', approve_by: 5 }, 'Quotation Short Closed', 'closed'],
  [quotationStatus, { trans_status: 9 }, 'Quotation Pending', 'pending'],
  [
    chainStatus({ name: 'GRN', words: ['Completed', 'Short Closed', 'Closed'] }),
    { trans_status: 0, approve_by: 5 },
    'GRN Pending',
    'pending',
  ],
  [invoiceStatus('Cash Purchase'), { memo_type: 'cash' }, 'Cash Purchase', 'cash'],
  [
    invoiceStatus('Cash Purchase'),
    { memo_type: 'cash', trans_status: '1' },
    'Invoice Paid',
    'paid',
  ],
])('status %#: %o', (statusOf, record, label, look) =>
  expect(statusOf(record)).toEqual({ label, look }),
);

describe('party', () => {
  // The district differs from the city only in its capital, which must not make it appear a second
  // time.
  const surat = {
    address: '12 Ring Road, Surat',
    city: 'Surat',
    district: 'surat',
    stateName: 'Gujarat',
    pincode: '395002',
    country: 'India',
  };
  // A pincode found in the address drops the whole state part, so the second line ends without
  // Gujarat. In the third the missing pincode leaves the state without a dash, and the country
  // shows because it is not India.
  test.each([
    [surat, '12 Ring Road, Surat, Gujarat - 395002'],
    [{ ...surat, address: 'Plot 9, 395002' }, 'Plot 9, 395002, Surat'],
    [{ ...surat, address: '', pincode: '', country: 'Nepal' }, 'Surat, Gujarat, Nepal'],
  ])('address %#', (parts, line) => expect(joinAddressParts(parts)).toBe(line));

  test('its details lie within the document, beside it, or under other names', () => {
    // Each detail sits where a different fallback must find it. The name in `party_details` beats
    // the one in `party`; the state takes its name from there and its code from the record. The
    // empty `party_mobile` counts as missing, so the search runs on to `phone`.
    const record = {
      party_details: { party_name: 'Asha Traders', state_name: 'Gujarat', party_mobile: '' },
      tin_no: '24ABCPA9081L1ZN',
      state_code: 24,
      party: { name: 'Other', phone: '98250', pan_no: 'ABCPA9081L' },
    };
    expect(partyOf(record)).toMatchObject({
      name: 'Asha Traders',
      gstin: '24ABCPA9081L1ZN',
      pan: 'ABCPA9081L',
      state: 'Gujarat (24)',
      mobile: '98250',
    });
  });

  // A number without a country code gets 91 in front; one written with a plus keeps its own code.
  // Spaces and the plus are gone from both.
  test.each([
    ['98250 12345', '919825012345'],
    ['+971 50 123 4567', '971501234567'],
  ])('a chat with %s', (number, digits) =>
    expect(whatsappLink(number)).toBe(`https://wa.me/${digits}`),
  );

  // A bare question mark would end the recipients of a mailto link and begin its header fields, so
  // `bcc` would take effect. Encoded as %3F it remains part of the address.
  test('an e-mail address adds no further readers', () => {
    const [mail] = contactsOf({ email: 'asha@b.example,ravi@b.example?bcc=x@c.example' });
    expect(mail?.link).toBe('mailto:asha@b.example,ravi@b.example%3Fbcc%3Dx@c.example');
  });

  // Two or more words give the first letters of the first two; a single word gives its own first
  // two, trimmed and in capitals.
  test.each([
    ['Mehta Steel Stores', 'MS'],
    [' Kiran ', 'KI'],
  ])('%s in two letters', (name, letters) => expect(nameInitials(name)).toBe(letters));
});

// A field that is present but empty says "No", while a missing field gives an empty text, and
// facts without a value are left out.
test.each([
  [{ reverse_charge: 1 }, 'Yes'],
  [{ reverse_charge: '0' }, 'No'],
  [{ reverse_charge: '' }, 'No'],
  [{}, ''],
])('reverse charge of %o', (record, text) =>
  expect(reverseCharge.value(record, {} as DocumentDescription)).toBe(text),
);

describe('the entries under "More"', () => {
  // Only the members these tests need, hence the cast. Without `noun` the print entry says
  // "Document", and without `sheet` the usual order applies.
  const document = {
    title: 'Sales Order',
    voucherCode: 'SOrd',
    number: ['trans_number'],
  } as unknown as DocumentDescription;
  const record = { id: 7, trans_number: 'SO-7' };
  const entries = (handlers: RecordHandlers, from: object = document) =>
    sheetEntries(from as DocumentDescription, record, 7, handlers).map(({ text }) => text);
  const pdf = ['View PDF', 'Share PDF', 'Print Document', 'Download PDF'];

  test('are what the opener gives and allows', () => {
    // Having a handler is not enough: `canEdit` and `canDelete` can withdraw the entries, and a
    // locked document loses both although the handlers are given.
    const edits = { onEdit: vi.fn(), onDelete: vi.fn() };
    expect(entries({})).toEqual(pdf);
    expect(entries(edits)).toEqual(['Edit Sales Order', ...pdf, 'Delete Sales Order']);
    expect(entries({ ...edits, canEdit: () => false, canDelete: () => false })).toEqual(pdf);
    expect(entries(edits, { ...document, isLocked: () => true })).toEqual(pdf);
  });

  test('come in the order of the description; a list brings some of them itself', () => {
    const invoice = {
      ...document,
      noun: 'invoice',
      sheet: ['pdf', 'own', 'send', 'edit'],
      ownEntries: () => [{ text: 'Sync E-Invoice', icon: '', handler: vi.fn() }],
    };
    // One action of the list is enough to silence `own` and `send`. The action itself is not shown
    // either, because this `sheet` does not name `actions`, and edit is missing for want of
    // `onEdit`.
    const customActions = [{ text: () => 'Email PDF', icon: '', handler: vi.fn() }];
    expect(entries({ customActions }, invoice)).toEqual([
      'View PDF',
      'Share PDF',
      'Print Invoice',
      'Download PDF',
    ]);
    // An empty list of actions counts as none, so the entries of the document itself and both ways
    // of sending return.
    expect(entries({ onEdit: vi.fn(), customActions: [] }, invoice)).toEqual([
      'View PDF',
      'Share PDF',
      'Print Invoice',
      'Download PDF',
      'Sync E-Invoice',
      'Email PDF',
      'WhatsApp PDF',
      'Edit Sales Order',
    ]);
  });

  test('an action of the list gets the record, and the sheet closes before an edit', () => {
    // One array collects the calls of all handlers, so the final comparison checks their order as
    // well as their arguments.
    const steps: unknown[] = [];
    const buttons = sheetEntries(document, record, 7, {
      onClose: () => steps.push('closed'),
      onEdit: (edited) => steps.push(edited),
      customActions: [
        {
          text: () => 'Approve',
          icon: '',
          handler: ({ id, title, raw }) => steps.push(id, title, raw),
        },
        { text: () => 'Re-Open', icon: '', handler: vi.fn(), condition: () => false },
      ],
    });
    expect(buttons.map(({ text }) => text)).not.toContain('Re-Open');
    // Only these two are run, since the PDF handlers would start real work. Edit comes before the
    // actions in the usual order, so "closed" and the record lead, followed by the id, number and
    // raw record given to the action.
    for (const { text, handler } of buttons) if (/Approve|Edit/.test(text)) handler();
    expect(steps).toEqual(['closed', record, 7, 'SO-7', record]);
  });
});

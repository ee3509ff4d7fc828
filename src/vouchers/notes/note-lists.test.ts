// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import type { JsonRecord } from '@/core/json';
import { noteList } from './note-lists';
import type { NoteType } from './note-setup';
import { recipientOf } from './send-note';

/**
 * The id comes before the note's own fields, so a case could override it; 12 is what shows up in
 * the title when a note has no number.
 */
const rowOf = (note: JsonRecord, noteType: NoteType = 'credit') =>
  noteList(noteType).row({ id: 12, ...note }, 1, []);
const detailsOf = (note: JsonRecord) =>
  rowOf(note).details?.map(({ label, value }) => `${label} ${value}`) ?? [];

// Without an order type the badge falls back to the name of the note itself.
test.each<[NoteType, string | undefined, string, string]>([
  ['credit', 'Decrease Sales', 'Decrease Sales', 'success'],
  ['debit', 'Increase Sales', 'Increase Sales', 'tertiary'],
  ['credit', 'Sales Return', 'Sales Return', 'warning'],
  ['debit', 'Decrease Purchase', 'Decrease Purchase', 'tertiary'],
  ['credit', undefined, 'Credit Note', 'secondary'],
])('a %s note of type %s has the badge "%s" in %s', (noteType, order_type, badge, badgeColor) =>
  expect(rowOf({ order_type }, noteType)).toMatchObject({ badge, badgeColor }),
);

// The third decimal of 1234.567 is kept. For null the row has no amount at all, while the chip
// still reads ₹0.00.
test.each([
  [1234.5, '₹1,234.50', 'Net Amount ₹1,234.50'],
  ['1234.567', '₹1,234.567', 'Net Amount ₹1,234.567'],
  [null, undefined, 'Net Amount ₹0.00'],
])('the net amount %s is written as %s', (net_amount, amount, chip) => {
  expect(rowOf({ net_amount }).amount).toBe(amount);
  expect(detailsOf({ net_amount })).toContain(chip);
});

test('a note without number, party and date is still told apart', () => {
  expect(rowOf({})).toMatchObject({ title: 'CN #12', subtitle: 'Party #-' });
  // The comparison fixes the order and the full set of details. The taxable amount is rounded to
  // two decimals and not grouped, unlike the net amount above.
  expect(detailsOf({ taxable_amount: 12345.678 })).toEqual([
    'CN. No. -',
    'CN. Type Credit Note',
    'Party Name Party #-',
    'CN. Date -',
    'Taxable Amount ₹12345.68',
    'Tax Amount ₹0.00',
    'Net Amount ₹0.00',
  ]);
});

const ofEwayBill = ['Generate E-Way Bill', 'Sync E-Way Bill'];
// Each case gives the note, its chips, whether it may be edited and deleted, and the offered
// actions. In the third, an invoice number with status 0 counts as active yet leaves the note
// open, and the text 'null' brings no e-way bill chip.
test.each<[JsonRecord, string[], boolean, string[]]>([
  [
    { e_inv_status: 1 },
    ['E-Invoice IRN Active'],
    false,
    [...ofEwayBill, 'Download E-Invoice PDF', 'Sync E-Invoice', 'Cancel E-Invoice IRN'],
  ],
  [
    { e_inv_status: '2', e_inv_no: '112' },
    ['E-Invoice IRN Cancelled'],
    false,
    [...ofEwayBill, 'Sync E-Invoice'],
  ],
  [
    { e_inv_status: 0, e_inv_no: '112', eway_bill_no: 'null' },
    ['E-Invoice IRN Active'],
    true,
    [...ofEwayBill, 'Download E-Invoice PDF', 'Sync E-Invoice', 'Cancel E-Invoice IRN'],
  ],
  [
    { ewb_status: 1 },
    ['E-Way Bill Active'],
    true,
    [
      ...['Download E-Way Bill PDF', 'Sync E-Way Bill', 'Cancel E-Way Bill'],
      ...['Generate E-Invoice', 'Sync E-Invoice'],
    ],
  ],
])('%o is registered as %o', (note, chips, isOpen, offered) => {
  const { canEdit, canDelete, actions = [] } = noteList('credit');
  expect(detailsOf(note).filter((chip) => chip.startsWith('E-'))).toEqual(chips);
  expect([canEdit?.(note, ''), canDelete?.(note, '')]).toEqual([isOpen, isOpen]);
  // An action without a condition is offered for every note.
  const texts = actions.filter(({ when }) => when?.(note) ?? true).map(({ text }) => text);
  expect(texts).toEqual(['Email PDF', 'WhatsApp PDF', ...offered]);
});

test('a note is sent to the number of its party, else to the telephone', () => {
  const party_details = { whatsapp_no: '98250 2', party_mobile: '98250 4' };
  const fields = ['whatsapp_no', 'party_mobile'];
  // The WhatsApp number held in the party details wins over both mobile numbers, the note's own
  // included.
  expect(recipientOf({ party_mobile: '98250 3', party_details }, ...fields)).toBe('98250 2');
  expect(recipientOf({ party_mobile: '98250 3' }, ...fields)).toBe('98250 3');
  expect(recipientOf({}, ...fields)).toBe('');
});

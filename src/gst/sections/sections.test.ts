/*
 * Runs plain rows through the real layouts of both returns and compares the texts a reader would
 * see. The first table covers the formatting of single values, the next tests cover badges and
 * footer totals, and the last table covers which member or tax class decides a cell. `cellsOf` and
 * `footersOf` turn a layout into an object by column title, so that a case can name just the
 * columns it cares about.
 */
import { expect, test } from 'vitest';
import type { JsonRecord } from '@/core/json';
import { formatGstCell, type GstCellType } from './cells';
import { gstr1Sections } from './gstr-1';
import { gstr2Sections } from './gstr-2';
import { type GstrSections, sectionFooter, sectionSummary } from './section-layout';

// Decimals round half away from zero (-1.005 gives -1.01), while 'int' uses `Math.round`, which
// takes halves upward, so -2.5 gives -2. Month 13 has no name and stays as digits; a date that
// does not start with the year is left alone.
test.each<[unknown, GstCellType | undefined, string]>([
  ['2024-04-05T10:00:00', 'date', '05-Apr-2024'],
  ['2024/4/5', 'date', '05-Apr-2024'],
  ['05-04-2024', 'date', '05-04-2024'],
  ['2024-13-01', 'date', '01-13-2024'],
  [0, 'date', ''],
  [2.675, 'number', '2.68'],
  [-1.005, 'number', '-1.01'],
  [0, 'number', '0.00'],
  ['', 'number', ''],
  ['abc', 'number', 'abc'],
  [' 18 ', 'rate', '18.00'],
  [2.5, 'int', '3'],
  [-2.5, 'int', '-2'],
  [null, 'int', ''],
  [65, undefined, '65'],
])('%j as %s is written "%s"', (value, type, text) => {
  expect(formatGstCell(value, type)).toBe(text);
});

/** The cells of a row by their titles. */
function cellsOf(sections: GstrSections, section: string, row: JsonRecord) {
  // A section key that does not exist gives an empty object here instead of an error, so the
  // comparison fails on the missing titles.
  const columns = sections[section]?.columns ?? [];
  return Object.fromEntries(
    columns.map(({ title, type, resolve }) => [title, formatGstCell(resolve(row), type)]),
  );
}

function footersOf(sections: GstrSections, section: string, rows: readonly JsonRecord[]) {
  const columns = sections[section]?.columns ?? [];
  // The index must be the position in the layout, because `sectionFooter` writes the row count at
  // index 0.
  return Object.fromEntries(
    columns.map((column, index) => [column.title, sectionFooter(column, index, rows)]),
  );
}

/**
 * One invoice as two rate rows: the same id and the same `net_amount` of 1180 on both, but 500 of
 * taxable value each.
 */
const twoRates = [5, 12].map((gst_per) => ({
  id: 5,
  gstin: '24AAFFA4127K1Z5',
  net_amount: 1180,
  taxable_amount: 500,
  gst_per,
}));

// The five texts are the expected badges in column order. Without ids the two rows become two
// invoices, so the value doubles to 2360.00, yet the recipient stays one, being counted by GSTIN.
test.each<[string, readonly JsonRecord[], string[], object]>([
  [
    'an invoice with two rates counts once, its taxable values both',
    twoRates,
    ['1', '1', '1180.00', '1000.00', '0.00'],
    { 'Invoice Value': '1180.00', 'Taxable Value': '1000.00', Rate: '' },
  ],
  [
    'rows without an id are invoices of their own',
    twoRates.map(({ id, ...row }) => row),
    ['1', '2', '2360.00', '1000.00', '0.00'],
    { 'Invoice Value': '2360.00' },
  ],
  ['no rows', [], ['0', '0', '0.00', '0.00', '0.00'], { 'Invoice Value': '0.00' }],
])('%s', (_, rows, [recipients, invoices, value, taxable, cess] = [], footers) => {
  // `toEqual` on the whole list also pins the number and order of the badges.
  expect(sectionSummary(gstr1Sections.b2b, rows)).toEqual([
    { label: 'No. of Recipients', value: recipients },
    { label: 'No. of Invoices', value: invoices },
    { label: 'Total Invoice Value', value },
    { label: 'Total Taxable Value', value: taxable },
    { label: 'Total Cess', value: cess },
  ]);
  expect(footersOf(gstr1Sections, 'b2b', rows)).toMatchObject({
    'GSTIN/UIN of Recipient': `Rows (${rows.length})`,
    ...footers,
  });
});

test('a credit note and a debit note of the same id are two', () => {
  // Without the voucher kind in the comparison the second note would be dropped as a repeat, and
  // the total would be 100.00.
  const notes = ['CN', 'DN'].map((vou_name_s) => ({ id: 3, vou_name_s, net_amount: 100 }));
  expect(footersOf(gstr1Sections, 'cdnr', notes)['Note Value']).toBe('200.00');
});

test('totals are exact, and whole where the column is', () => {
  // 1.005 and 1.67 make 2.675, which rounds to 2.68; the text "none" adds nothing to the total.
  const quantities = [{ qty: 1.005 }, { qty: '1.67' }, { qty: 'none' }];
  expect(footersOf(gstr1Sections, 'hsnb2b', quantities)['Total Quantity']).toBe('2.68');
  // One row uses the service's name and the other the portal's, and both enter the same total: 41
  // + 2 = 43, without decimals because the column is 'int'.
  const series = [{ total_inv: 41 }, { totnum: '2' }];
  expect(footersOf(gstr1Sections, 'docs', series)['Total Number']).toBe('43');
});

// In the first case `trans_number` 0 is passed over because texts skip falsy values, while
// `net_amount` 0 is kept because numbers skip just null and undefined. The place falls back to
// `pos`, as a state code without a state name is not enough.
test.each<[string, GstrSections, string, JsonRecord, object]>([
  [
    'the names of the service stand before those of the portal; 0 is an amount, but no number',
    gstr1Sections,
    'b2b',
    { trans_number: 0, inum: 'A/7', net_amount: 0, val: 500, party_state_code: '24', pos: '24' },
    { 'Invoice Number': 'A/7', 'Invoice Value': '0.00', 'Place Of Supply': '24' },
  ],
  [
    'what follows from the tax class holds over what the row says',
    gstr1Sections,
    'b2b',
    { tax_class: 'PURURDGSTACC', rchrg: 'N', party_state_code: 24, state_name: 'Gujarat' },
    { 'Reverse Charge': 'Y', 'Invoice Type': 'Regular B2B', 'Place Of Supply': '24-Gujarat' },
  ],
  [
    'a sale to a special zone is none within the country',
    gstr1Sections,
    'b2b',
    { tax_class: 'SEZSGSTACC' },
    { 'Invoice Type': 'SEZ supplies with payment' },
  ],
  [
    'numbers in two parts',
    gstr1Sections,
    'docs',
    { trans_prefix: 'INV/', min_trans_no: 1, max_trans_no: null, to: 'B9' },
    { 'Sr. No. From': 'INV/1', 'Sr. No. To': 'INV/' },
  ],
  [
    'an empty prefix is one all the same',
    gstr1Sections,
    'docs',
    { trans_prefix: null, from: 'A1' },
    { 'Sr. No. From': '' },
  ],
  ['whole numbers', gstr1Sections, 'docs', { from: 'A1' }, { 'Sr. No. From': 'A1' }],
  [
    'no credit for what is not eligible',
    gstr2Sections,
    'b2b',
    { itc: 'Ineligible', igst_amount: 90 },
    { 'Integrated Tax Paid': '90.00', 'Availed ITC Integrated Tax': '0.00' },
  ],
  [
    'credit for all else',
    gstr2Sections,
    'b2b',
    { igst_amount: '90' },
    { 'Eligibility For ITC': 'Inputs', 'Availed ITC Integrated Tax': '90.00' },
  ],
  [
    'notes claim none',
    gstr2Sections,
    'cdnur',
    { igst_amount: 90, entry_type: 'CN' },
    { 'Eligibility For ITC': '', 'Availed ITC Integrated Tax': '0.00', 'Document Type': 'C' },
  ],
])('%s', (_, sections, section, row, cells) => {
  // Titles that a case does not list are ignored.
  expect(cellsOf(sections, section, row)).toMatchObject(cells);
});

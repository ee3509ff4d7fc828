/*
 * Checks how the lines of GSTR-3B are built from an answer and how their cells read. Most tests
 * feed a small made-up answer to one of the two builders and look at the formatted taxable values
 * by line id. This covers in one go which lines appear, what they show and what the totals add up.
 * The rest go for single rules: empty answers, tiny amounts, number format and place names.
 */
import { expect, test } from 'vitest';
import {
  buildGstr3bInwardRows,
  buildGstr3bOutwardRows,
  formatGstr3bCell,
  type Gstr3bRow,
} from './rows';

/**
 * A block with nothing but a taxable value; the taxes are missing on purpose. The type is open so
 * that amounts can also be given as text.
 */
const amount = (taxable_amount: unknown) => ({ taxable_amount });

/** What the table shows: the taxable value of each line by its id. */
function taxableValues(rows: readonly Gstr3bRow[]) {
  return Object.fromEntries(rows.map((row) => [row.id, formatGstr3bCell(row, 'taxable')]));
}

test('the outward total leaves out what is zero-rated or outside GST, and what 3.2 repeats', () => {
  // The total is 1000 - 100 + 50 + 200 = 1150. Left out are 300, 40 and the 70 of table 3.2. The
  // note's amount is a text, which shows that such amounts are added as numbers and not joined.
  const rows = buildGstr3bOutwardRows({
    table_3_1: {
      outward_taxable: amount(1000),
      cdn_sales_reg: amount('-100'),
      zero_rated: amount(300),
      nil_exempt: amount(50),
      inward_rcm: amount(200),
      non_gst: amount(40),
    },
    table_3_2: { unregistered_supplies: [amount(70)] },
  });
  expect(taxableValues(rows)).toEqual({
    'sec-3-1': '',
    '3_1-outward_taxable': '1,000.00',
    '3_1-cdn_sales_reg': '-100.00',
    '3_1-zero_rated': '300.00',
    '3_1-nil_exempt': '50.00',
    '3_1-inward_rcm': '200.00',
    '3_1-non_gst': '40.00',
    'sec-3-2': '',
    '3_2-0': '70.00',
    'outward-total': '1,150.00',
  });
});

test('the inward total counts reversed and ineligible credit with the rest, but no imports', () => {
  // The total is 100 + 900 + 50 + 20 + 30 + 10 = 1110, without the 7000 of imports. The net credit
  // of 8000 appears as sent and is not counted either. Import of services has no amounts here, so
  // its line is expected to be absent.
  const rows = buildGstr3bInwardRows({
    table_4: {
      itc_import_goods: amount(7000),
      itc_inward_rcm: amount(100),
      all_other_itc: amount(900),
      itc_reversed: amount(50),
      ineligible_itc: amount(20),
      net_itc_available: amount(8000),
    },
    table_5: { intra_state_supplies: amount(30), inter_state_supplies: amount(10) },
  });
  expect(taxableValues(rows)).toEqual({
    'sec-4': '',
    '4-itc_import_goods': '7,000.00',
    '4-itc_inward_rcm': '100.00',
    '4-all_other_itc': '900.00',
    '4-sub-b': '',
    '4-rule-42-43': '',
    '4-itc_reversed': '50.00',
    '4-sub-d': '',
    '4-ineligible_itc': '20.00',
    '4-net_itc': '8,000.00',
    'sec-5': '',
    '5-intra': '30.00',
    '5-inter': '10.00',
    'inward-total': '1,110.00',
  });
});

test('an empty answer has every line that is always there, and totals of 0', () => {
  // An object where a list of states belongs must give no lines instead of an error.
  const outward = taxableValues(
    buildGstr3bOutwardRows({ table_3_2: { unregistered_supplies: {} } }),
  );
  expect(outward).toMatchObject({ '3_1-outward_taxable': '-', 'outward-total': '0.00' });
  // Two headings, four lines of table 3.1 and the total make seven. The two optional lines must be
  // missing.
  expect(Object.keys(outward)).toHaveLength(7);
});

test.each([
  [0.01, true],
  [0.00004, false],
])('zero-rated supplies with a CESS of %d alone are shown: %s', (cess_amount, isShown) => {
  // The block has no taxable value, so the line can be kept by the cess alone. An amount as small
  // as 0.00004 counts as nothing.
  const rows = buildGstr3bOutwardRows({ table_3_1: { zero_rated: { cess_amount } } });
  expect(rows.some(({ id }) => id === '3_1-zero_rated')).toBe(isShown);
});

test.each<[Gstr3bRow['kind'], unknown, string]>([
  ['data', 2500000.5, '25,00,000.50'],
  ['data', -1234.5, '-1,234.50'],
  ['data', 0.00004, '-'],
  ['total', 0, '0.00'],
])('a %s cell of %d reads %s', (kind, taxable, text) => {
  // Indian grouping puts a comma before the last three digits and then after every two. A tiny
  // amount reads as a dash on a line, whereas a total spells out its zero.
  expect(
    formatGstr3bCell(
      { id: '', kind, particulars: '', amounts: { taxable: Number(taxable) } },
      'taxable',
    ),
  ).toBe(text);
});

test.each([
  [{ place_of_supply: '27', state_name: 'Maharashtra' }, '27 - Maharashtra'],
  [{ place_of_supply: '', state_name: 'Maharashtra' }, 'Maharashtra'],
  [{}, '-'],
])('a supply to %j names its place %s, and has IGST as its only tax', (entry, pos) => {
  // An empty code must not leave a separator in front of the name. The cess cell is blank, not a
  // dash, because the line has no such amount at all.
  const rows = buildGstr3bOutwardRows({ table_3_2: { unregistered_supplies: [entry] } });
  const row = rows.find(({ id }) => id === '3_2-0');
  expect(row).toMatchObject({ pos, amounts: { taxable: 0, igst: 0 } });
  expect(row && formatGstr3bCell(row, 'cess')).toBe('');
});

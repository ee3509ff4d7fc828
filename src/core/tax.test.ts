/*
 * Runs tables of cases through the calculation of voucher lines, the change of their tax class,
 * the totals of a document and the rounding of its net amount. Lines are computed or retaxed
 * first, and some go on into the totals, so the tables also show which fields one step leaves for
 * the next. Most tables name only the fields that matter to a case.
 */
import { expect, test } from 'vitest';
import {
  computeLine,
  computeTotals,
  retaxLines,
  roundOff,
  setLineRates,
  type TaxClass,
  type VoucherLine,
} from './tax';

const local: TaxClass = { tax_type: '1' };
const interState: TaxClass = { tax_type: 2 };
/**
 * Has no tax_type, so the code alone has to mark it as untaxed.
 */
const untaxed: TaxClass = { tax_class: 'EXPORTTFACC' };

/**
 * In the first case 2 × 100 less 10 % leaves 180, and 9 % of that is 16.20 for each half. Half of
 * 0.25 % is shown as 0.13 but charged as 0.125, which makes 1.25 on 1000 and not 1.30. 1.5 % of
 * 1000.33 is 15.00495: rounding it first to three places and then to two would give 15.01.
 * Likewise 1000.99 / 1.03 is just under 971.835 and must end as 971.83.
 */
const lineCases: [string, VoucherLine, object][] = [
  [
    'discount in percent, tax in halves',
    { qty: 2, price: 100, disc_per: 10, tax_per: 18, taxType: 1 },
    {
      amount: '200.00',
      disc_amount: '20.00',
      taxable_amount: '180.00',
      tax_2_per: '9.00',
      taxDetails: { item_tax_2_amount: '16.20', item_tax_3_amount: '16.20' },
      tax_amount: '32.40',
      net_amount: '212.40',
    },
  ],
  [
    'a price that includes its tax',
    { qty: 1, price: '118', tax_per: 18, taxType: 2, tax_type: 'inclusive' },
    {
      taxable_amount: '100.00',
      taxDetails: { item_tax_1_amount: '18.00', item_tax_2_amount: '0.00' },
      net_amount: '118.00',
    },
  ],
  [
    'a discount above the gross',
    { qty: 3, price: 100, disc_amount: 500, tax_per: 18 },
    { disc_amount: '300.00', taxable_amount: '0.00', net_amount: '0.00' },
  ],
  [
    'a discount above 100 %',
    { qty: 1, price: 50, disc_per: 150 },
    { disc_per: '100.00', disc_amount: '50.00' },
  ],
  [
    'the half of an odd rate, shown rounded and charged exactly',
    { qty: 1, price: 1000, tax_per: 0.25 },
    {
      tax_2_per: '0.13',
      tax_3_per: '0.13',
      taxDetails: { item_tax_2_amount: '1.25', item_tax_3_amount: '1.25' },
    },
  ],
  [
    'no tax and no cess in a document without tax',
    { qty: 1, price: 100, tax_per: 18, tax_4_per: 1, taxType: 3 },
    { tax_per: '0.00', tax_4_per: '0.00', tax_amount: '0.00', net_amount: '100.00' },
  ],
  [
    'cess beside the rate, told by the slots',
    { qty: 1, price: 100, tax_2_per: 9, tax_3_per: 9, tax_4_per: 12 },
    { tax_per: '18.00', taxDetails: { item_tax_4_amount: '12.00' }, net_amount: '130.00' },
  ],
  [
    'a tax just below the half of a paisa',
    { qty: 1, price: 1000.33, tax_per: 3 },
    { taxDetails: { item_tax_2_amount: '15.00' }, tax_amount: '30.00' },
  ],
  [
    'an inclusive price just below the half of a paisa',
    { qty: 1, price: 1000.99, tax_per: 3, tax_type: 'inclusive' },
    { taxable_amount: '971.83' },
  ],
  ['boxes from the quantity', { qty: 30, price: 1, box_qty: 12 }, { total_box: '2.50' }],
  ['boxes as given', { qty: 30, price: 1, box_qty: 12, total_box: 3 }, { total_box: 3 }],
  [
    'broken values count as nothing',
    { qty: 'x', price: Number.NaN, disc_per: -5, tax_per: '1e999' },
    { qty: '0.00', amount: '0.00', tax_per: '0.00', net_amount: '0.00', total_box: '' },
  ],
];

test.each(lineCases)('a line: %s', (_, line, expected) => {
  // toMatchObject ignores fields that a case does not name. Computed figures are text with fixed
  // places, while a total_box that was given keeps its type.
  expect(computeLine(line, 2, 2, 2)).toMatchObject(expected);
});

test("a line computed again keeps its tax, whatever the firm's percentage places", () => {
  const line = setLineRates({ qty: 1, price: 1000 }, { gst: 0.25, cess: 0 }, 1);
  // The last argument sets the places of percentages. With 0 places the rate of 0.25 is written as
  // '0', so a second pass that relied on tax_per would lose the tax of 2.50.
  const again = computeLine(computeLine(line, 2, 2, 0), 2, 2, 0);
  expect(again).toMatchObject({ tax_per: '0', tax_amount: '2.50' });
});

/**
 * The classes are applied one after another. In the second case the rates have to outlast two
 * passes without tax before 18 % and 12 % of 100 make 30 again. In the fifth, 1.255 × 1000 is 1255
 * and 2.555 % of it rounds to 32.07; a quantity cut to two places would already change the amount.
 */
const retaxCases: [string, VoucherLine, TaxClass[], object][] = [
  [
    'a class without tax takes everything off',
    { qty: 1, price: 100, tax_2_per: 9, tax_3_per: 9, tax_4_per: 12 },
    [untaxed],
    { gst_per: 0, tax_2_per: 0, tax_4_per: 0, tax_amount: 0, net_amount: 100 },
  ],
  [
    'and the right class brings it back',
    { qty: 1, price: 100, tax_2_per: 9, tax_3_per: 9, tax_4_per: 12 },
    [untaxed, untaxed, local],
    { gst_per: 18, tax_2_per: 9, tax_3_per: 9, tax_4_per: 12, tax_amount: 30 },
  ],
  [
    'stored halves were rounded, the total was not',
    { qty: 1, price: 1000, tax_2_per: '0.13', tax_3_per: '0.13', gst_per: '0.25' },
    [interState],
    { tax_1_per: 0.25, tax_2_per: 0, tax_amount: 2.5 },
  ],
  [
    'rates that stand in the details alone',
    { qty: 1, price: 100, taxDetails: { tax_1_per: '5.00' } },
    [local],
    { tax_2_per: 2.5, taxDetails: { tax_2_per: 2.5, item_tax_2_amount: '2.50' } },
  ],
  [
    'what was agreed on with more decimals than the firm writes',
    { qty: 1.255, price: 1000, disc_per: 2.555, tax_per: 18 },
    [local],
    { qty: 1.255, disc_per: 2.555, amount: 1255, disc_amount: 32.07 },
  ],
  ['a line without a quantity', { price: 100, tax_per: 18 }, [local], { qty: 1, net_amount: 118 }],
];

test.each(retaxCases)('another tax class: %s', (_, line, classes, expected) => {
  let lines: VoucherLine[] = [line];
  // Each class works on the result of the one before, so whatever a pass fails to keep is missing
  // in the next.
  for (const taxClass of classes) lines = retaxLines(lines, taxClass, 2, 2, 2);
  expect(lines[0]).toMatchObject(expected);
});

test('rates that a document without tax has lost are asked for until they are known', () => {
  const stored: VoucherLine = { hsn_code: '8471', qty: 1, price: 100, gst_per: 0, tax_2_per: 0 };
  // The lookup finds nothing, so the tax stays 0, but the line must not take that 0 for a known
  // rate: the next call has to ask again.
  const unknown = retaxLines([stored], local, 2, 2, 2, () => undefined);
  expect(unknown[0]).toMatchObject({ tax_amount: 0 });
  const known = retaxLines(unknown, local, 2, 2, 2, () => ({ gst: 18, cess: 0 }));
  expect(known[0]).toMatchObject({ tax_amount: 18 });
  // Here the 0 was set on purpose through setLineRates. It counts as known, so the 18 offered by
  // the lookup is not taken.
  const exempt = setLineRates(stored, { gst: 0, cess: 0 }, 1);
  const asked = retaxLines([exempt], local, 2, 2, 2, () => ({ gst: 18, cess: 0 }));
  expect(asked[0]).toMatchObject({ tax_amount: 0 });
});

/**
 * A line without any tax, so that the totals depend only on the expense, TDS or TCS under test.
 */
const lineOf = (taxable: number): VoucherLine => ({ amount: taxable, taxable_amount: taxable });

/**
 * The first two lines come to 10.86 and 4.14. Mode 3 rounds down, so a sum even slightly below 15
 * would become 14. A taxable_amount of 0 is a value, whereas a missing one is replaced by the
 * amount, here 50. For TDS the document counts towards the limit: 4950000 + 60000 reaches it and
 * 4950000 + 40000 does not. Once reached, the whole 60000 is charged, not just the part above. TCS
 * takes 1 % of 118, and the resulting 119.18 is rounded even without applyRound.
 */
const totalsCases: [string, Parameters<typeof computeTotals>[0], object][] = [
  [
    'exact sums are not rounded down by a whole rupee',
    {
      items: [
        computeLine({ qty: 2, price: 4.6, tax_per: 18 }, 2, 2, 2),
        computeLine({ qty: 2, price: 1.85, tax_per: 12 }, 2, 2, 2),
      ],
      applyRound: 3,
    },
    { totalQty: '4.00', netAmount: '15.00', roundOff: '0.00' },
  ],
  [
    'a fully discounted line adds no taxable amount',
    { items: [{ amount: 300, disc_amount: 300, taxable_amount: 0, tax_2_per: 9 }, { amount: 50 }] },
    { totalAmount: '350.00', taxableAmount: '50.00', totalTaxAmount: '0.00' },
  ],
  [
    'tax by the slots of a line without details',
    { items: [{ taxable_amount: 100, tax_1_per: 18, tax_4_per: 1 }] },
    { igstAmount: '18.00', cessAmount: '1.00', netAmount: '119.00' },
  ],
  [
    'tax known only as one amount',
    { items: [{ taxable_amount: 100, tax_amount: 18 }] },
    { cgstAmount: '9.00', sgstAmount: '9.00', taxAmount: '18.00' },
  ],
  [
    'an expense deducted',
    { items: [lineOf(100)], expenseAmount: 30, expenseAddOrDeduct: -1 },
    { expenseAmount: '-30.00', netAmount: '70.00' },
  ],
  [
    'TDS from the limit, reached',
    { items: [lineOf(60000)], tdsApplicable: 'YES-FROM-LIMIT', tdsPer: 0.1, turnover: 4950000 },
    { tdsAmount: '60.00', netAmount: '59940.00' },
  ],
  [
    'TDS from the limit, not reached',
    { items: [lineOf(40000)], tdsApplicable: 'YES-FROM-LIMIT', tdsPer: 0.1, turnover: 4950000 },
    { tdsAmount: '0.00' },
  ],
  [
    'TDS from the start',
    { items: [lineOf(40000)], tdsApplicable: 'YES-FROM-START', tdsPer: 0.1 },
    { tdsAmount: '40.00' },
  ],
  [
    'TCS from the start waits for the limit all the same',
    { items: [lineOf(40000)], tcsApplicable: 'YES-FROM-START', tcsPer: 0.1 },
    { tcsAmount: '0.00' },
  ],
  [
    'TCS above the limit, on the amount with tax',
    { items: [{ ...lineOf(100), tax_1_per: 18 }], tcsApplicable: 'YES', tcsPer: 1, turnover: 5e6 },
    { tcsAmount: '1.18', netAmount: '119.00', roundOff: '-0.18' },
  ],
  ['nothing at all', {}, { totalQty: '0.00', netAmount: '0.00', roundOffAmount: '0.00' }],
];

test.each(totalsCases)('totals: %s', (_, input, expected) => {
  expect(computeTotals(input, 2, 2)).toMatchObject(expected);
});

// Mode 0 leaves the amount alone, 1 takes 1234.50 to the next rupee, 2 rounds up and 3 rounds
// down. Up and down follow the number line, not the size: -1234.5 goes up to -1234 and down to
// -1235.
test.each([
  ['1234.50', 1, '1235.00', '0.50'],
  ['1234.50', 3, '1234.00', '-0.50'],
  ['1234.01', 2, '1235.00', '0.99'],
  ['1234.00', 2, '1234.00', '0.00'],
  ['1234.50', 0, '1234.50', '0.00'],
  [-1234.5, 2, '-1234.00', '0.50'],
  [-1234.5, 3, '-1235.00', '-0.50'],
])('%s rounded in mode %s is %s', (amount, mode, net, difference) => {
  // The difference is what must be added to the amount to reach the net, so 1234.01 and 0.99 give
  // 1235.00.
  expect(roundOff(amount, mode, 2)).toEqual({ net, roundOff: difference });
});

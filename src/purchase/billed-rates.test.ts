/*
 * Checks billedRates against whole bills written as short texts. Each row names a case, gives the
 * GST at the foot, the lines and the rates expected in the same order. billedLine turns a text
 * into a line with its goods from a small table of masters, and the answer is turned back into
 * text for comparison. A foot of 0 stands for a bill on which no GST was read there.
 */
import { expect, test } from 'vitest';
import { subtractDecimal } from '@/core/decimal';
import type { LineRates } from '@/core/tax';
import { billedRates } from './billed-rates';

/**
 * Only soda bears CESS, so a line of it can come to 28 + 12 = 40 %, which is also a GST rate by
 * itself.
 */
const masters: Record<string, LineRates> = {
  soda: { gst: 28, cess: 12 },
  wire: { gst: 18, cess: 0 },
  rice: { gst: 5, cess: 0 },
};

/** Of "1000 1180 9 wire" the taxable amount, the total, the rate beside them and the goods, if known. */
function billedLine(text: string) {
  // A line without a fourth word gets an empty name, which is no key of the masters, so its goods
  // stay undefined as for a product that nobody knows yet.
  const [taxable, total, rate, goods = ''] = text.split(' ');
  return {
    taxable: Number(taxable),
    total: Number(total),
    tax: subtractDecimal(total, taxable),
    rate: Number(rate),
    goods: masters[goods],
  };
}

// The groups go from plain rates to lines without tax, rounding, CESS, amounts at the foot and
// bills without a foot. In the row "CESS" the lines carry 400 + 180 = 580 of tax against 460 at
// the foot. The second line comes to 18 % alone, which leaves 280 on 1000 for the first, so 28 %;
// the other 120 are 12 % of CESS.
test.each([
  ['the half of a rate', 1800, '10000 11800 9', '18'],
  ['halves of several rates', 230, '1000 1180 9, 1000 1050 2.5', '18, 5'],
  ['the half of 12 %, which is a rate itself', 120, '1000 1120 6', '12'],
  ['amounts with paise', 18.98, '105.49 124.47 18', '18'],
  ['whole rupees, which make 6.06 %', 1.65, '33 35 5', '5'],
  [
    'an exempt line beside another, both without rates',
    180,
    '1000 1180 0, 500 500 0 wire',
    '18, 0',
  ],
  ['40 % on goods that the masters have with CESS', 400, '1000 1400 20 soda', '40'],

  ['lines that are printed without tax', 1800, '10000 10000 18', '18'],
  ['such a line, and the half of its rate', 1800, '10000 10000 9', '18'],
  ['such lines, and halves that are rates, too', 290, '2000 2000 6, 1000 1000 2.5', '12, 5'],
  ['such lines, one of them exempt', 180, '1000 1000 18, 500 500 0 wire', '18, 0'],
  ['such lines without rates', 320, '1000 1000 0 wire, 500 500 0 soda', '18, 28 + 12'],
  ['such a line whose rate was taken for 0', 180, '1000 1000 0 wire', '18'],
  ['such a line of goods that nobody knows yet', 180, '1000 1000 0', 'unknown'],

  ['a quantity that makes half a paisa', 60, '333.325 333.33 18', '18'],
  ['a price that contains the tax', 18, '117.99 118 18', '18'],
  ['a total without tax, in whole rupees', 21.17, '117.6 118 18', '18'],
  ['such a total, and no rate', 21.17, '117.6 118 0 wire', '18'],
  ['both figures in whole rupees', 4.41, '88 93 5', '5'],
  ['such figures, and freight taxed at the foot', 22.41, '88 93 5', '5'],
  ['a price that was rounded', 463.56, '3860 3863 12', '12'],
  ['a discount that no figure tells', 162, '1000 1062 18', '18'],
  ['taxes of a rupee and less, and no rates', 1.5, '20 21 0, 10 10.5 0', '5, 5'],
  [
    'a rate that was not read, beside one that makes the whole GST',
    525,
    '10000 10500 5, 500 525 0',
    '5, 5',
  ],
  ['a misread rate', 230, '1000 1180 28, 1000 1050 5', '18, 5'],

  ['CESS', 460, '1000 1400 28 soda, 1000 1180 18', '28 + 12, 18'],
  ['CESS that the masters do not know', 460, '1000 1330 28, 1000 1180 18', '28 + 5, 18'],
  ['CESS beside halves', 460, '1000 1400 14, 1000 1180 9', '28 + 12, 18'],
  ['CESS of a few rupees', 8.4, '30 42 28', '28 + 12'],
  ['a rounded price, which makes no CESS', 1611.59, '8950 10564.89 18', '18'],
  ['CESS that was read as part of the rate', 280, '1000 1400 40', '28 + 12'],
  ['such CESS in whole rupees', 1912, '6830 8948 31', '28 + 3.01'],
  ['CESS beside a rate that was misread', 280, '1000 1400 18', '28 + 12'],

  ['freight at the foot, taxed there', 198, '1000 1180 18', '18'],
  [
    'such freight, and exempt goods that the masters tax',
    68,
    '10000 10000 0 rice, 1000 1050 5',
    '0, 5',
  ],
  [
    'such goods, and others that nobody knows yet',
    68,
    '10000 10000 0 rice, 1000 1050 5, 500 500 0',
    '0, 5, unknown',
  ],
  ['a discount at the foot', 162, '1000 1180 18, 1000 1000 0', '18, 0'],
  ['a foot that was misread', 18, '1000 1180 18', '18'],

  ['a dealer who charges no tax', 0, '10000 10000 0 wire', '0'],
  ['no foot', 0, '1000 1180 18, 1000 1000 18', '18, 18'],
  ['no foot, and a discount that no figure tells', 0, '1000 1062 18', '18'],
  ['no foot, and halves of its rates', 0, '1000 1180 9, 1000 1120 6', '18, 12'],
  ['no foot, and exempt goods beside a misread rate', 0, '1000 1180 28, 500 500 0 wire', '18, 0'],
  ['neither foot nor rates', 0, '1000 1400 0 soda, 1000 1050 0 wire', '28 + 12, 5'],
])('a bill with %s', (_, gstAtFoot, lines, expected) => {
  const rates = billedRates(lines.split(', ').map(billedLine), gstAtFoot);
  // A rate left undefined must show as "unknown", because "0" means goods that were billed as
  // exempt; the two would lead to different bookings. CESS is written only above 0, so "18" also
  // asserts that none was found.
  const texts = rates.map((each) => {
    if (!each) return 'unknown';
    return each.cess > 0 ? `${each.gst} + ${each.cess}` : `${each.gst}`;
  });
  expect(texts.join(', ')).toBe(expected);
});

import {
  addDecimal,
  multiplyDecimal,
  roundToNumber,
  subtractDecimal,
  sumDecimals,
  toNumber,
} from '@/core/decimal';

type Fields = Record<string, unknown>;
export type TaxType = 1 | 2 | 3;

const paisa = 2;

function percentOf(amount: number, rate: number): number {
  return multiplyDecimal(amount, multiplyDecimal(rate, 0.01), paisa);
}

/** The whole GST rate of a line, however its slots have been filled. */
function gstRateOf(line: Fields): number {
  const halves = addDecimal(toNumber(line.tax_2_per), toNumber(line.tax_3_per));
  return toNumber(line.gst_per) || toNumber(line.tax_per) || toNumber(line.tax_1_per) || halves;
}

/** A line with its amounts, taxed by the type of the document's class. */
export function lineWithAmounts<T extends Fields>(line: T, taxType: TaxType) {
  const amount = multiplyDecimal(toNumber(line.qty), toNumber(line.price), paisa);
  const discountRate = toNumber(line.disc_per);
  const discount = discountRate > 0 ? percentOf(amount, discountRate) : toNumber(line.disc_amount);
  const disc_amount = Math.min(Math.max(discount, 0), amount);
  const taxable_amount = subtractDecimal(amount, disc_amount, paisa);

  const rate = taxType === 3 ? 0 : gstRateOf(line);
  const half = taxType === 1 ? multiplyDecimal(rate, 0.5) : 0;
  const integrated = taxType === 2 ? rate : 0;
  const cess = taxType === 3 ? 0 : toNumber(line.tax_4_per);
  const taxDetails = {
    tax_1_per: integrated,
    tax_2_per: half,
    tax_3_per: half,
    tax_4_per: cess,
    item_tax_1_amount: percentOf(taxable_amount, integrated),
    item_tax_2_amount: percentOf(taxable_amount, half),
    item_tax_3_amount: percentOf(taxable_amount, half),
    item_tax_4_amount: percentOf(taxable_amount, cess),
  };
  const tax_amount = sumDecimals(
    [
      taxDetails.item_tax_1_amount,
      taxDetails.item_tax_2_amount,
      taxDetails.item_tax_3_amount,
      taxDetails.item_tax_4_amount,
    ],
    paisa,
  );
  return {
    ...line,
    amount,
    disc_amount,
    taxable_amount,
    gst_per: rate,
    tax_per: rate,
    tax_1_per: integrated,
    tax_2_per: half,
    tax_3_per: half,
    tax_4_per: cess,
    taxDetails,
    tax_amount,
    net_amount: addDecimal(taxable_amount, tax_amount, paisa),
  };
}

/** 1 to the nearest rupee, 2 up, 3 down, anything else not at all. */
function rounded(amount: number, mode: unknown): number {
  if (toNumber(mode) === 1) return roundToNumber(amount, 0);
  if (toNumber(mode) === 2) return Math.ceil(amount);
  return toNumber(mode) === 3 ? Math.floor(amount) : amount;
}

export function totalsOf(lines: ReturnType<typeof lineWithAmounts>[], applyRound: unknown) {
  const sum = (pick: (line: (typeof lines)[number]) => number) =>
    sumDecimals(lines.map(pick), paisa);
  const taxable_amount = sum((line) => line.taxable_amount);
  const tax_amount = sum((line) => line.tax_amount);
  const total = addDecimal(taxable_amount, tax_amount, paisa);
  const net_amount = rounded(total, applyRound);
  return {
    taxable_amount,
    igst_amount: sum((line) => line.taxDetails.item_tax_1_amount),
    cgst_amount: sum((line) => line.taxDetails.item_tax_2_amount),
    sgst_amount: sum((line) => line.taxDetails.item_tax_3_amount),
    cess_amount: sum((line) => line.taxDetails.item_tax_4_amount),
    tax_amount,
    round_off_amount: subtractDecimal(net_amount, total, paisa),
    net_amount,
  };
}

/** The answer of `transactions/calculate`. */
export function summaryOf(totals: ReturnType<typeof totalsOf>) {
  const breakdown = [
    { name: 'IGST', amount: totals.igst_amount },
    { name: 'CGST', amount: totals.cgst_amount },
    { name: 'SGST', amount: totals.sgst_amount },
    { name: 'CESS', amount: totals.cess_amount },
  ];
  return {
    sub_total: totals.taxable_amount,
    tax_amount: totals.tax_amount,
    round_off_amount: totals.round_off_amount,
    net_amount: totals.net_amount,
    lines: breakdown.filter(({ amount }) => amount !== 0),
  };
}

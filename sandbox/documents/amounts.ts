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

/**
 * IGST, CGST, SGST and CESS of a line. One tax is charged as it was sent; a whole rate alone, or one beside
 * its own halves, is what the document's class makes of it.
 */
function ratesOf(line: Fields, taxType: TaxType): [number, number, number, number] {
  const igst = toNumber(line.tax_1_per);
  const cgst = toNumber(line.tax_2_per);
  const sgst = toNumber(line.tax_3_per);
  const cess = toNumber(line.tax_4_per);
  const halves = addDecimal(cgst, sgst);
  if (igst !== halves) return igst ? [igst, 0, 0, cess] : [0, cgst, sgst, cess];
  const whole = igst || toNumber(line.gst_per) || toNumber(line.tax_per);
  const half = multiplyDecimal(whole, 0.5);
  if (taxType === 1) return [0, half, half, cess];
  return taxType === 2 ? [whole, 0, 0, cess] : [0, 0, 0, 0];
}

/** What a document charges besides its lines. The first expense is its round-off. */
export function expensesOf(expenseData: unknown): number {
  const expenses = Object.entries(Object(expenseData));
  return sumDecimals(
    expenses
      .filter(([name]) => /^exp_\d+_amount$/.test(name) && name !== 'exp_1_amount')
      .map(([, amount]) => toNumber(amount)),
  );
}

/** A line with its amounts, taxed by the type of the document's class, in the decimals of the firm. */
export function lineWithAmounts<T extends Fields>(line: T, taxType: TaxType, places = paisa) {
  const percentOf = (amount: number, rate: number) =>
    multiplyDecimal(amount, multiplyDecimal(rate, 0.01), places);
  const amount = multiplyDecimal(toNumber(line.qty), toNumber(line.price), places);
  const discountRate = toNumber(line.disc_per);
  const discount = discountRate > 0 ? percentOf(amount, discountRate) : toNumber(line.disc_amount);
  const disc_amount = Math.min(Math.max(discount, 0), amount);
  const taxable_amount = subtractDecimal(amount, disc_amount, places);

  const [tax_1_per, tax_2_per, tax_3_per, tax_4_per] = ratesOf(line, taxType);
  const rates = { tax_1_per, tax_2_per, tax_3_per, tax_4_per };
  const rate = tax_1_per || addDecimal(tax_2_per, tax_3_per);
  const taxDetails = {
    ...rates,
    item_tax_1_amount: percentOf(taxable_amount, tax_1_per),
    item_tax_2_amount: percentOf(taxable_amount, tax_2_per),
    item_tax_3_amount: percentOf(taxable_amount, tax_3_per),
    item_tax_4_amount: percentOf(taxable_amount, tax_4_per),
  };
  const tax_amount = sumDecimals(
    [
      taxDetails.item_tax_1_amount,
      taxDetails.item_tax_2_amount,
      taxDetails.item_tax_3_amount,
      taxDetails.item_tax_4_amount,
    ],
    places,
  );
  // Fields after a spread cost forty times as much, and the sample books have thousands of lines.
  return Object.assign({}, line, rates, {
    amount,
    disc_amount,
    taxable_amount,
    gst_per: rate,
    tax_per: rate,
    taxDetails,
    tax_amount,
    net_amount: addDecimal(taxable_amount, tax_amount, places),
  });
}

/** 1 to the nearest rupee, 2 up, 3 down, anything else not at all. */
function rounded(amount: number, mode: unknown): number {
  if (toNumber(mode) === 1) return roundToNumber(amount, 0);
  if (toNumber(mode) === 2) return Math.ceil(amount);
  return toNumber(mode) === 3 ? Math.floor(amount) : amount;
}

export function totalsOf(
  lines: ReturnType<typeof lineWithAmounts>[],
  applyRound: unknown,
  expense_amount = 0,
  places = paisa,
) {
  const sum = (pick: (line: (typeof lines)[number]) => number) =>
    sumDecimals(lines.map(pick), places);
  const taxable_amount = sum((line) => line.taxable_amount);
  const tax_amount = sum((line) => line.tax_amount);
  const total = sumDecimals([taxable_amount, tax_amount, expense_amount], places);
  const net_amount = rounded(total, applyRound);
  return {
    taxable_amount,
    igst_amount: sum((line) => line.taxDetails.item_tax_1_amount),
    cgst_amount: sum((line) => line.taxDetails.item_tax_2_amount),
    sgst_amount: sum((line) => line.taxDetails.item_tax_3_amount),
    cess_amount: sum((line) => line.taxDetails.item_tax_4_amount),
    tax_amount,
    expense_amount,
    round_off_amount: subtractDecimal(net_amount, total, places),
    net_amount,
  };
}

export type DocumentTotals = ReturnType<typeof totalsOf>;

/** The answer of `transactions/calculate`, and the summary of a stored document. */
export function summaryOf(totals: DocumentTotals) {
  const breakdown = [
    { name: 'IGST', amount: totals.igst_amount },
    { name: 'CGST', amount: totals.cgst_amount },
    { name: 'SGST', amount: totals.sgst_amount },
    { name: 'CESS', amount: totals.cess_amount },
    { name: 'Expenses', amount: totals.expense_amount },
  ];
  return {
    sub_total: totals.taxable_amount,
    tax_amount: totals.tax_amount,
    round_off_amount: totals.round_off_amount,
    net_amount: totals.net_amount,
    lines: breakdown.filter(({ amount }) => amount !== 0),
  };
}

import { firstFilled, isFilled, textOf, unwrapData } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import {
  multiplyDecimal,
  percentOfDecimal,
  roundToNumber,
  subtractDecimal,
  sumDecimals,
  toNumber,
} from '@/core/decimal';
import { finestPlaces } from '@/core/decimal-places';
import { isRecord, type JsonRecord, recordOf } from '@/core/json';
import { answerInTime } from '@/core/patience';
import { chargedSlots, roundOff } from '@/core/tax';
import type { CalculatedLineBody, TransactionCalculateRequest } from './document-body';
import { taxTypeOf } from './document-class';
import type { ToldTotals } from './document-form';
import type {
  DocumentLine,
  DocumentValues,
  StoredDocument,
  Totals,
  TotalsRow,
} from './document-values';
import { expensesToSend, hasExpenses, sumOfExpenses } from './expenses';
import type { DocumentContext } from './lookups';

/** The rounding of a document, else the firm's for its side: 1 nearest, 2 up, 3 down, else none. */
export function roundingOf(
  { apply_round }: Pick<DocumentValues, 'apply_round'>,
  { form, settings }: DocumentContext,
): number {
  if (apply_round !== '') return toNumber(apply_round);
  return form.side === 'purchase' ? settings.purchase_apply_round : settings.sales_apply_round;
}

/** The voucher code to send; the service may have named another than the form knows. */
export function codeToSend({ form, lookups }: DocumentContext, use: 'totals' | 'save'): string {
  const isFixed = form.keepsCode === 'always' || form.keepsCode === use;
  return (isFixed ? '' : lookups.code) || form.code;
}

/** The body of a request to `transactions/calculate`. */
export function calculationRequest(
  values: DocumentValues,
  context: DocumentContext,
): TransactionCalculateRequest {
  const { form } = context;
  const { usual, missing = usual } = form.taxClass;
  const { line: lineBody, body } = form.totals.calculation ?? {};
  const common: TransactionCalculateRequest = {
    vou_name_s: codeToSend(context, 'totals'),
    party_id: toNumber(values.party_id),
    tax_class_id: toNumber(values.tax_class_id) || toNumber(missing.tax_class_id),
    apply_round: roundingOf(values, context),
    ...(hasExpenses(values.expenses) && { expenseData: expensesToSend(values) }),
    itemData: values.lines.map((line) => {
      const calculated = calculatedLine(line);
      return lineBody ? lineBody(line, calculated) : calculated;
    }),
  };
  return body ? body(values, common) : common;
}

export function calculatedLine(line: DocumentLine): CalculatedLineBody {
  return {
    item_id: toNumber(line.item_id),
    qty: toNumber(line.qty),
    price: toNumber(line.price),
    disc_per: toNumber(line.disc_per),
    disc_amount: toNumber(line.disc_amount),
    gst_per: toNumber(line.gst_per),
    tax_1_per: toNumber(line.tax_1_per),
    tax_2_per: toNumber(line.tax_2_per),
    tax_3_per: toNumber(line.tax_3_per),
    tax_4_per: toNumber(line.tax_4_per),
  };
}

/** A line of the request that tells its rates once more, in the place where stored lines have them. */
export function withTaxDetails(_: DocumentLine, common: CalculatedLineBody): object {
  const { tax_1_per, tax_2_per, tax_3_per, tax_4_per } = common;
  return { ...common, taxDetails: { tax_1_per, tax_2_per, tax_3_per, tax_4_per } };
}

/**
 * Where an answer may hold each figure, in the order in which the places are asked. A path begins in
 * the answer, or in its `summary` or `columns`.
 */
export interface TotalsPlaces {
  taxable: readonly string[];
  tax: readonly string[];
  roundOff: readonly string[];
  net: readonly string[];
  /** What counts as told; a field that is there, unless said otherwise. */
  counts?: (value: unknown) => boolean;
  /** The net amount of an answer without one, from the sum of the others; that sum when left out. */
  netOfSum?: (sum: number) => number;
  /** An answer without a net amount tells nothing. */
  needsNet?: boolean;
  /** Reads one row of the breakdown. */
  row?: (row: JsonRecord) => TotalsRow;
}

const usualPlaces: TotalsPlaces = {
  taxable: ['summary.sub_total', 'taxable_amount', 'columns.taxable_amount'],
  tax: ['summary.tax_amount', 'columns.item_tax_amount'],
  roundOff: ['summary.round_off_amount', 'summary.expenseData.exp_1_amount'],
  net: ['summary.net_amount', 'net_amount'],
};

/** A reader of answers to `transactions/calculate`; none of them means that the service told nothing. */
export function totalsReader(asked: TotalsPlaces = usualPlaces) {
  const {
    counts = (value: unknown) => value !== undefined,
    netOfSum = (sum) => sum,
    row = totalsRow,
  } = asked;
  const decisive = asked.needsNet ? asked.net : [...asked.taxable, ...asked.net];
  return (answer: unknown, places: number, expenses = 0): Totals | undefined => {
    const told = unwrapData<unknown>(answer);
    if (!isRecord(told)) return undefined;
    // An answer without a summary is one itself.
    const summary = isRecord(told.summary) ? told.summary : told;
    const source: JsonRecord = { ...told, summary };
    const find = (paths: readonly string[]) =>
      paths.map((path) => valueAt(source, path)).find(counts);
    const figure = (paths: readonly string[]) => roundToNumber(toNumber(find(paths)), places);
    if (find(decisive) === undefined) return undefined;

    const taxable = figure(asked.taxable);
    const tax = figure(asked.tax);
    const roundOffAmount = figure(asked.roundOff);
    const sum = sumDecimals([taxable, tax, expenses, roundOffAmount], places);
    return {
      taxable,
      tax,
      roundOff: roundOffAmount,
      net: find(asked.net) === undefined ? netOfSum(sum) : figure(asked.net),
      rows: Array.isArray(summary.lines) ? summary.lines.filter(isRecord).map(row) : [],
    };
  };
}

function valueAt(source: JsonRecord, path: string): unknown {
  return path.split('.').reduce<unknown>((value, name) => recordOf(value)[name], source);
}

function totalsRow(row: JsonRecord): TotalsRow {
  return {
    name: textOf(row.name) || textOf(row.description) || 'Tax',
    amount: toNumber(row.amount),
  };
}

/** A row that may be a tax with its rate, or an expense whose net amount counts. */
export function rowWithRate(row: JsonRecord): TotalsRow {
  return {
    name: firstFilled(row, ['name', 'code']) || 'Tax',
    amount: toNumber(firstFilled(row, ['net_amount', 'amount'])),
    ...(toNumber(row.per) > 0 && { per: toNumber(row.per) }),
  };
}

/** The totals without the service: exact sums of the lines, rounded once at the end. */
export function localTotals(
  lines: readonly DocumentLine[],
  context: DocumentContext,
  { expenses = {}, apply_round = '', ...header }: Partial<DocumentValues> = {},
): Totals {
  const places = context.settings.amount_decimal;
  const taxType = taxTypeOf({ ...context.form.taxClass.usual, ...header }, context);
  const parts = lines.map((line) => {
    const gross = multiplyDecimal(line.qty, line.price);
    const taxable = subtractDecimal(gross, storedDiscount(line, gross, context));
    // A line without tax may still name the rate of its goods.
    const rate = sumDecimals(Object.values(chargedSlots(line, taxType)));
    return { taxable, tax: percentOfDecimal(taxable, rate) };
  });
  const sum = (amounts: readonly number[]) => sumDecimals(amounts, places);
  const taxable = sum(parts.map((part) => part.taxable));
  const tax = sum(parts.map((part) => part.tax));
  // From the sums as they are shown and sent: the voucher has to balance.
  const further = sumOfExpenses(expenses);
  const payable = sumDecimals([taxable, tax, further]);
  const rounded = roundOff(payable, roundingOf({ apply_round }, context), places);
  return {
    taxable,
    tax,
    roundOff: toNumber(rounded.roundOff),
    net: toNumber(rounded.net),
    rows: further === 0 ? [] : [{ name: 'Expenses', amount: further }],
  };
}

function storedDiscount(line: DocumentLine, gross: number, { form }: DocumentContext): number {
  const amountWins = form.totals.discount === 'amount' || toNumber(line.disc_per) <= 0;
  const discount = amountWins ? line.disc_amount : percentOfDecimal(gross, line.disc_per);
  return Math.min(discount, gross);
}

/** The totals with which a document was saved, where they are to stand; else what its lines come to. */
export function storedTotals(
  record: StoredDocument,
  values: DocumentValues,
  context: DocumentContext,
): Totals {
  const { asStored, calculation } = context.form.totals;
  const expenses = sumOfExpenses(values.expenses);
  // The firm may write fewer decimals by now; what was booked keeps its paise.
  const told = asStored && calculation?.read(record, finestPlaces, expenses);
  if (!told) return localTotals(values.lines, context, values);
  const { lines, ...totals } = told;
  return totals;
}

/** The document's totals as the service works them out, or as the form does when it cannot answer. */
export async function askForTotals(
  values: DocumentValues,
  context: DocumentContext,
  wait?: number,
): Promise<ToldTotals> {
  const { totals, texts } = context.form;
  try {
    const request = calculationRequest(values, context);
    const answer = await answerInTime(apiClient.post('transactions/calculate', request), wait);
    const expenses = sumOfExpenses(values.expenses);
    const told = totals.calculation?.read(answer, context.settings.amount_decimal, expenses);
    if (told) return told;
  } catch (failure) {
    console.warn(texts.logs.totals, failure);
  }
  return { ...localTotals(values.lines, context, values), isStandIn: true };
}

const toldAmounts = ['taxable_amount', 'tax_amount', 'net_amount'] as const;

/** A document with its totals, and its lines with their amounts where the answer tells all of them. */
export function withTotals(
  values: DocumentValues,
  { lines: told = [], ...totals }: ToldTotals,
): DocumentValues {
  if (told.length !== values.lines.length) return { ...values, totals };
  const lines = values.lines.map((line, at) => {
    const source: JsonRecord = { ...told[at] };
    const amounts = toldAmounts.filter((field) => isFilled(source[field]));
    const isSame = amounts.every((field) => toNumber(source[field]) === line[field]);
    // The card of a line that stays as it is need not be drawn anew.
    if (isSame) return line;
    return {
      ...line,
      ...Object.fromEntries(amounts.map((field) => [field, toNumber(source[field])])),
    };
  });
  return { ...values, totals, lines };
}

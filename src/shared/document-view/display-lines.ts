/*
 * Turns the stored lines and totals of a record into numbers that views can show. `linesOf` picks
 * the list and normalizes each entry, and its result goes into `totalsOf` together with the same
 * record. On both levels a stored figure beats a computed one, so a total need not equal the sum
 * of its lines. Fields are read through `numberIn`, whose undefined is what lets `??` move on to
 * the next source.
 */
import { firstFilled, textOf } from '@/core/answers';
import {
  addDecimal,
  multiplyDecimal,
  percentOfDecimal,
  subtractDecimal,
  sumDecimals,
  toNumber,
} from '@/core/decimal';
import { firstFilledList, type JsonRecord, parseJson, recordOf } from '@/core/json';
import type { RecordId } from '@/core/record-id';
import { storedExpenses, sumOfExpenses } from '../document-form/expenses';

/** A document's line as views show it. Nothing here is rounded; that is left to the showing. */
export interface DisplayLine {
  id: RecordId;
  item_id: unknown;
  item_name: string;
  item_code: string;
  hsn_code: string;
  qty: number;
  unit_name: string;
  price: number;
  amount: number;
  disc_per: number;
  disc_amount: number;
  taxable_amount: number;
  gst_per: number;
  /** IGST, CGST, SGST and CESS. */
  tax_1_per: number;
  tax_2_per: number;
  tax_3_per: number;
  tax_4_per: number;
  tax_1_amount: number;
  tax_2_amount: number;
  tax_3_amount: number;
  tax_4_amount: number;
  tax_amount: number;
  net_amount: number;
  item_remark: string;
}

export interface ViewTotals {
  grossTotal: number;
  discountTotal: number;
  igstTotal: number;
  cgstTotal: number;
  sgstTotal: number;
  cessTotal: number;
  taxableSubtotal: number;
  taxTotal: number;
  /** Freight and the like. */
  expenseTotal: number;
  roundOff: number;
  netTotal: number;
}

export interface TotalRules {
  /** Taxes that no line tells are taken from the record. */
  taxesOfRecord?: boolean;
}

/** The number of the first field that has one; an empty field is none, a zero is one. */
function numberIn(row: JsonRecord, ...fields: string[]): number | undefined {
  // The test is on text, where "0" is truthy, so a stored zero is returned as 0 and stops the
  // fallbacks.
  const text = firstFilled(row, fields);
  return text ? toNumber(text) : undefined;
}

/** Reads a line as any document of the service writes it; a line may come as JSON text. */
export function normalizeDocumentLine(stored: unknown, index: number): DisplayLine {
  // Text that holds no record still gives a line: "Pump" at index 0 becomes "Item 1" with quantity
  // 1 and price 0.
  const read = typeof stored === 'string' ? parseJson(stored) : stored;
  const line = recordOf(read);
  const details = recordOf(line.taxDetails);

  // Here `||` is needed where the others have `??`: a stored quantity of 0 also counts as 1, so
  // price 50 gives amount 50.
  const qty = numberIn(line, 'qty') || 1;
  const price = numberIn(line, 'price') ?? 0;
  // Each figure below builds on the one before, so the order matters. Quantity 2 at 100 is 200
  // gross; 10 % off leaves 180 taxable; two taxes of 9 % add 16.2 each, and the net amount is
  // 212.4.
  const gross = multiplyDecimal(qty, price);
  const disc_per = numberIn(line, 'disc_per') ?? 0;
  const disc_amount = numberIn(line, 'disc_amount') ?? percentOfDecimal(gross, disc_per);
  const taxable_amount =
    numberIn(line, 'taxable_amount', 'item_taxable_amount') ?? subtractDecimal(gross, disc_amount);

  const rate = (slot: number) =>
    numberIn(line, `tax_${slot}_per`) ?? numberIn(details, `tax_${slot}_per`) ?? 0;
  // The percentage is the last resort: a stored 16.19 in `taxDetails` stands, though 18 % of 90
  // would be 16.2.
  const tax = (slot: number) =>
    numberIn(line, `tax_${slot}_amount`) ??
    numberIn(details, `item_tax_${slot}_amount`) ??
    percentOfDecimal(taxable_amount, rate(slot));
  const taxes = {
    tax_1_amount: tax(1),
    tax_2_amount: tax(2),
    tax_3_amount: tax(3),
    tax_4_amount: tax(4),
  };
  const tax_amount =
    numberIn(line, 'tax_amount', 'item_tax_amount') ?? sumDecimals(Object.values(taxes));

  // Without a stored `gst_per`, the first rate counts, and if that is 0 the second and third are
  // added: 9 and 9 give 18.
  return {
    id: (line.id as DisplayLine['id'] | null | undefined) ?? index,
    item_id: line.item_id,
    item_name: textOf(line.item_name) || `Item ${index + 1}`,
    item_code: textOf(line.item_code),
    hsn_code: textOf(line.hsn_code),
    qty,
    unit_name: firstFilled(line, ['unit_name', 'uom']),
    price,
    amount: numberIn(line, 'amount') ?? gross,
    disc_per,
    disc_amount,
    taxable_amount,
    gst_per: numberIn(line, 'gst_per', 'tax_per') ?? (rate(1) || addDecimal(rate(2), rate(3))),
    tax_1_per: rate(1),
    tax_2_per: rate(2),
    tax_3_per: rate(3),
    tax_4_per: rate(4),
    ...taxes,
    tax_amount,
    net_amount: numberIn(line, 'net_amount') ?? addDecimal(taxable_amount, tax_amount),
    item_remark: firstFilled(line, ['item_remark', 'remark']),
  };
}

/** The lines of a record, from the first list that holds any. */
export function linesOf({ itemList, itemData, items }: JsonRecord): DisplayLine[] {
  // The position that `map` passes along becomes the id of a line without one and the number in
  // "Item 1".
  return firstFilledList(itemList, itemData, items).map(normalizeDocumentLine);
}

/** The record's own totals come before what its lines add up to. */
export function totalsOf(
  record: JsonRecord,
  lines: readonly DisplayLine[],
  { taxesOfRecord = false }: TotalRules = {},
): ViewTotals {
  const sum = (field: keyof DisplayLine) => sumDecimals(lines.map((line) => line[field]));
  // The record is asked only when the lines add up to zero and the rules allow it, so a tax is
  // never counted from both.
  const taxOf = (slot: 1 | 2 | 3 | 4, field: string) =>
    sum(`tax_${slot}_amount`) || (taxesOfRecord && numberIn(record, field)) || 0;
  const taxes = {
    igstTotal: taxOf(1, 'igst_amount'),
    cgstTotal: taxOf(2, 'cgst_amount'),
    sgstTotal: taxOf(3, 'sgst_amount'),
    cessTotal: taxOf(4, 'cess_amount'),
  };
  const taxableSubtotal = numberIn(record, 'taxable_amount') ?? sum('taxable_amount');
  const taxTotal =
    numberIn(record, 'tax_amount') ??
    (sum('tax_amount') || (taxesOfRecord ? sumDecimals(Object.values(taxes)) : 0));
  const expenseTotal = sumOfExpenses(storedExpenses(record));
  // `exp_1_amount` serves as round-off when the record has no `round_off_amount`. With -0.30
  // there, 50.5 and -20.20 as the other expenses, 1000 taxable and 180 tax, the net total is 1000
  // + 180 + 30.30 - 0.30 = 1210.
  const roundOff =
    numberIn(record, 'round_off_amount') ?? toNumber(recordOf(record.expenseData).exp_1_amount);
  return {
    grossTotal: sum('amount'),
    discountTotal: sum('disc_amount'),
    ...taxes,
    taxableSubtotal,
    taxTotal,
    expenseTotal,
    roundOff,
    netTotal:
      numberIn(record, 'net_amount') ??
      sumDecimals([taxableSubtotal, taxTotal, expenseTotal, roundOff]),
  };
}

import { textOf } from '@/core/answers';
import {
  addDecimal,
  multiplyDecimal,
  percentOfDecimal,
  roundToNumber,
  subtractDecimal,
  toNumber,
} from '@/core/decimal';
import { findHsn } from '@/core/hsn';
import { isRecord, type JsonRecord, parseJson } from '@/core/json';
import { type Item, itemCode, itemName } from '@/core/product';
import type { RecordId } from '@/core/record-id';
import {
  type LineRates,
  readTaxType,
  retaxLines,
  type TaxClass,
  type TaxType,
  taxTypeOfClass,
  wholeRates,
} from '@/core/tax';
import type { DocumentHeader, DocumentLine, StoredDocument } from './document-values';
import { type ElseRule, firstFieldThat, isFilled, isNotZero } from './else-rules';
import { storedLots } from './line-lots';
import { type DocumentContext, findById } from './lookups';

/** What the header's tax class makes of a rate: the class from the list decides, else the header. */
export function taxTypeOf(
  header: Pick<DocumentHeader, 'tax_class_id' | 'tax_type' | 'tax_class'>,
  { form, lookups }: DocumentContext,
): TaxType {
  const chosen = findById(lookups.taxClasses, header.tax_class_id);
  if (form.taxClass.byTypeAlone) return readTaxType((chosen ?? header).tax_type) ?? 1;
  return taxTypeOfClass(chosen, header.tax_type, header.tax_class);
}

export function hsnRates(row: object, { form }: DocumentContext): LineRates {
  return (form.lines.hsnRates ?? wholeRates)(row);
}

/** The rate that a product itself names, none when it names no rate at all. */
export function ownRate(item: Item, { form }: DocumentContext): LineRates | undefined {
  const { rate } = form.product;
  const found = firstFieldThat(isNotZero, item, rate) ?? firstFieldThat(isFilled, item, rate);
  return found === undefined ? undefined : { gst: toNumber(found), cess: 0 };
}

/** The lines as another tax class charges them, each from the rates of its goods. */
export function retaxed(
  lines: readonly DocumentLine[],
  taxClass: TaxClass | undefined,
  context: DocumentContext,
): readonly DocumentLine[] {
  if (lines.length === 0) return lines;
  const { lookups, settings } = context;
  const ratesOf = (line: DocumentLine) => {
    const row = findHsn(lookups.hsn, line.hsn_code);
    if (row) return hsnRates(row, context);
    const item = findById(lookups.items, line.item_id);
    return item && ownRate(item, context);
  };
  const charged = retaxLines(
    lines,
    taxClass,
    settings.amount_decimal,
    settings.qty_decimal,
    settings.percentage_decimal,
    ratesOf,
  );
  // What was ordered stays as it was typed, also with more decimals than the firm shows.
  return charged.map((line, at) => ({ ...line, ...figuresOf(lines[at] ?? line) }));
}

function figuresOf({ qty, price, disc_per }: DocumentLine) {
  return { qty, price, disc_per };
}

/** The lines of a stored document. */
export function storedLines(record: StoredDocument, context: DocumentContext): DocumentLine[] {
  return storedEntries(record)
    .filter(isRecord)
    .map((entry, position) => storedLine(entry, position, context));
}

/** Whether all lines can be read. Saving the others alone would delete a line that cannot. */
export function hasReadableLines(record: StoredDocument): boolean {
  return !storedEntries(record).includes(undefined);
}

/** One given as text is undefined when it cannot be read. */
function storedEntries({ itemList, itemData, items }: StoredDocument): unknown[] {
  const found = [itemList, itemData, items].find(Array.isArray) ?? [];
  return found.map((entry: unknown) => (typeof entry === 'string' ? parseJson(entry) : entry));
}

function storedLine(entry: JsonRecord, row_index: number, context: DocumentContext): DocumentLine {
  const { form, lookups, settings } = context;
  const item = findById(lookups.items, entry.item_id);
  const figure = (field: string, otherwise: () => number, counts: ElseRule = isFilled) =>
    counts(entry[field]) ? toNumber(entry[field]) : otherwise();

  const qty = toNumber(entry.qty) || 1;
  const price = toNumber(entry.price);
  const gross = multiplyDecimal(qty, price);
  const disc_per = toNumber(entry.disc_per);
  const disc_amount = figure('disc_amount', () => percentOfDecimal(gross, disc_per));
  const { gst, cess } = wholeRates(entry);
  const halves = toNumber(entry.tax_2_per) + toNumber(entry.tax_3_per);
  // The half of 0.25 % may have been stored as 0.13.
  const roundedHalf = roundToNumber(gst / 2, settings.percentage_decimal);
  const half = (stored: unknown) =>
    halves > 0 && toNumber(stored) === roundedHalf ? gst / 2 : toNumber(stored);
  const taxable_amount = figure('taxable_amount', () => subtractDecimal(gross, disc_amount));
  const tax_amount = figure('tax_amount', () =>
    percentOfDecimal(taxable_amount, addDecimal(gst, cess)),
  );
  const hsnOfItem = form.lines.completesHsn ? textOf(item?.hsn_code) : '';
  const line: DocumentLine = {
    ...linkOf(entry),
    id: (entry.id ?? '') as RecordId,
    row_index,
    item_id: (entry.item_id ?? '') as RecordId,
    item_name: textOf(entry.item_name) || itemName(item),
    item_code: textOf(entry.item_code) || itemCode(item),
    qty,
    price,
    amount: form.lines.keepsAmount ? figure('amount', () => gross, isNotZero) : gross,
    unit_id: (entry.unit_id ?? '') as RecordId,
    unit_name: textOf(entry.unit_name),
    disc_per,
    disc_amount,
    hsn_code: textOf(entry.hsn_code) || hsnOfItem,
    gst_per: gst,
    tax_per: gst,
    // Beside CGST and SGST, the whole rate in this slot would charge the tax twice.
    tax_1_per: figure('tax_1_per', () => (halves > 0 ? 0 : gst)),
    tax_2_per: half(entry.tax_2_per),
    tax_3_per: half(entry.tax_3_per),
    tax_4_per: toNumber(entry.tax_4_per),
    taxable_amount,
    tax_amount,
    net_amount: figure('net_amount', () => addDecimal(taxable_amount, tax_amount)),
    item_remark: textOf(entry.item_remark),
    ...storedLots(entry, item, context),
  };
  return { ...line, ...form.lines.own?.(line, entry, context) };
}

/** What ties a line to its source document and to its boxes. */
const linkFields = [
  'box_qty',
  'total_box',
  'con_unit_name',
  'from_vou_name_s',
  'ref_id',
  'trans_main_id',
] as const;

export type LineLink = Pick<Partial<DocumentLine>, (typeof linkFields)[number]>;

export function linkOf(line: object): LineLink {
  const source = line as JsonRecord;
  return Object.fromEntries(
    linkFields.filter((field) => isFilled(source[field])).map((field) => [field, source[field]]),
  );
}

export interface LineFigures {
  qty: number;
  price: number;
  disc_per: number;
  /** Counts while there is no percentage. */
  disc_amount: number;
}

/** The discount of a line. It never exceeds what it is taken from. */
export function discountOf({ qty, price, disc_per, disc_amount }: LineFigures, places: number) {
  const gross = roundToNumber(multiplyDecimal(qty, price), places);
  const discount = disc_per > 0 ? percentOfDecimal(gross, disc_per) : disc_amount;
  return roundToNumber(Math.min(Math.max(discount, 0), Math.max(gross, 0)), places);
}

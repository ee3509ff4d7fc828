import { firstFilled, isFilled, textOf } from '@/core/answers';
import { addDecimal, roundToNumber, toNumber } from '@/core/decimal';
import { isRecord, type JsonRecord } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { partyText } from '@/core/party';
import { itemCode, itemName } from '@/core/product';
import { findById, type RecordId } from '@/core/record-id';
import {
  amountsBeforeTax,
  chargedSlots,
  retaxLines,
  type TaxClass,
  type TaxType,
  taxOn,
  tellsRate,
  wholeRates,
} from '@/core/tax';
import { storedClass, taxTypeOf } from '../document-class';
import type { DocumentLine, StoredDocument } from '../document-values';
import type { DocumentContext, DocumentLookups } from '../lookups';
import { storedEntries, storedSlots } from '../stored-entries';
import { ratesOfGoods } from './goods-rates';
import { isLedgerLine, ledgerType, productOf } from './ledger-lines';
import { storedLots } from './line-lots';

/** The lines as another tax class charges them, each from the rates of its goods. */
export function retaxed(
  lines: readonly DocumentLine[],
  taxClass: TaxClass | undefined,
  context: DocumentContext,
): readonly DocumentLine[] {
  if (lines.length === 0) return lines;
  const { form, lookups, settings } = context;
  const charged = retaxLines(
    // The discount stays as it is, also where another one was agreed on than its percentage gives.
    lines.map((line) => ({ ...line, disc_per: 0 })),
    taxClass,
    settings.amount_decimal,
    settings.qty_decimal,
    settings.percentage_decimal,
    (line) => ratesOfGoods(line.hsn_code, productOf(line, lookups), context),
  );
  return charged.map((taxed, at) => {
    const line = { ...taxed, disc_per: lines[at]?.disc_per ?? 0 };
    return { ...line, ...form.lines.own?.(line, line, context) };
  });
}

/** The lines of a stored document. */
export function storedLines(record: StoredDocument, context: DocumentContext): DocumentLine[] {
  const taxType = taxTypeOf(storedClass(record, context), context);
  const { product, lines } = context.form;
  // Where new lines name accounts, a stored one that does not tell its type is such a line too.
  const isOnLedger = ({ item_type }: JsonRecord) =>
    !product || (lines.ledgers !== undefined && !isFilled(item_type));
  return storedEntries(record)
    .filter(isRecord)
    .map((entry) => (isOnLedger(entry) ? { ...entry, item_type: ledgerType } : entry))
    .map((entry, position) => storedLine(entry, position, taxType, context));
}

/** A line as it was saved, with whatever it does not tell worked out as for a new one. */
function storedLine(
  entry: JsonRecord,
  row_index: number,
  taxType: TaxType,
  context: DocumentContext,
): DocumentLine {
  const { form, lookups, settings } = context;
  const places = settings.amount_decimal;
  const isLedger = isLedgerLine(entry);
  const item = productOf(entry, lookups);
  const agreed = {
    qty: isLedger ? 1 : toNumber(entry.qty) || 1,
    price: toNumber(entry.price),
    disc_per: toNumber(entry.disc_per),
  };
  const disc_amount = toNumber(entry.disc_amount);
  const discount = disc_amount !== 0 ? { disc_per: 0, disc_amount } : undefined;
  const worth = amountsBeforeTax({ ...agreed, ...discount }, places);
  // A discount that stands there in percent alone may never have been taken off.
  const isTakenOff =
    discount !== undefined ||
    agreed.disc_per === 0 ||
    toNumber(entry.taxable_amount) === worth.taxable_amount;
  const { amountCounts = isFilled } = form.lines;
  const stored = (field: string, otherwise: number) =>
    isTakenOff && amountCounts(entry[field]) ? toNumber(entry[field]) : otherwise;

  const taxable_amount = stored('taxable_amount', worth.taxable_amount);
  const rates = storedRates(entry, taxType);
  const tax_amount = stored(
    'tax_amount',
    taxOn(taxable_amount, chargedSlots(rates, taxType), places),
  );
  const hsnOfItem = form.lines.completesHsn ? textOf(item?.hsn_code) : '';
  const line: DocumentLine = {
    ...linkOf(entry),
    id: (entry.id ?? '') as RecordId,
    row_index,
    item_id: (entry.item_id ?? '') as RecordId,
    ...(isFilled(entry.item_type) && { item_type: entry.item_type as RecordId }),
    item_name: textOf(entry.item_name) || (isLedger ? ledgerName(entry, lookups) : itemName(item)),
    item_code: textOf(entry.item_code) || itemCode(item),
    ...agreed,
    amount: toNumber(entry.amount) || worth.amount,
    unit_id: blankIfZeroId(entry.unit_id),
    unit_name: textOf(entry.unit_name),
    disc_amount: disc_amount || worth.disc_amount,
    hsn_code: textOf(entry.hsn_code) || hsnOfItem,
    ...rates,
    taxable_amount,
    tax_amount,
    net_amount: stored('net_amount', addDecimal(taxable_amount, tax_amount)),
    // The service keeps it under either name.
    item_remark: firstFilled(entry, ['item_remark', 'remark']),
    ...storedLots(entry, item, context),
  };
  return { ...line, ...form.lines.own?.(line, entry, context) };
}

/** Documents that are written on accounts have them among their parties. */
function ledgerName({ item_id }: JsonRecord, { parties }: DocumentLookups): string {
  return partyText(findById(parties, item_id), 'name');
}

function storedRates(entry: JsonRecord, taxType: TaxType) {
  const { gst, cess } = wholeRates(entry);
  const slots = storedSlots(entry);
  const halves = addDecimal(slots.tax_2_per, slots.tax_3_per);
  const half = (stored: unknown) => (isHalfOf(gst, toNumber(stored)) ? gst / 2 : toNumber(stored));
  // Beside CGST and SGST, the whole rate in this slot would charge the tax twice.
  const igst = halves > 0 || taxType === 3 ? 0 : gst;
  // A document without tax has taken the rates off its lines; anywhere else a 0 was meant.
  const isTold = gst > 0 || (taxType !== 3 && tellsRate(entry));
  return {
    ...(isTold && { gstRate: gst, cessRate: cess }),
    gst_per: gst,
    tax_per: gst,
    tax_1_per: toNumber(isFilled(slots.tax_1_per) ? slots.tax_1_per : igst),
    tax_2_per: half(slots.tax_2_per),
    tax_3_per: half(slots.tax_3_per),
    tax_4_per: toNumber(slots.tax_4_per),
  };
}

/**
 * The half of 0.25 % may have been stored as 0.13, that of 5 % as 3: with the decimals that the firm wrote at
 * the time.
 */
function isHalfOf(rate: number, stored: number): boolean {
  const places = [0, 1, 2, 3, 4, 5];
  return stored > 0 && places.some((each) => roundToNumber(rate / 2, each) === stored);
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
    // A 0 names no document, and there are no boxes in it.
    linkFields
      .filter((field) => blankIfZeroId(source[field]))
      .map((field) => [field, source[field]]),
  );
}

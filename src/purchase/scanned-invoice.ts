import type { InvoiceScanDraft, InvoiceScanLine } from '@/assistant/ai-types';
import { scannedHeader } from '@/assistant/bill-scanner/scanned-header';
import { firstFilled, isMarked, textOf } from '@/core/answers';
import { toIsoDate } from '@/core/dates';
import {
  addDecimal,
  divideDecimal,
  multiplyDecimal,
  percentOfDecimal,
  roundToNumber,
  subtractDecimal,
  toNumber,
} from '@/core/decimal';
import { finestPlaces } from '@/core/decimal-places';
import { isRecord, type JsonRecord } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { findById } from '@/core/record-id';
import { getFirmSettings } from '@/core/settings';
import {
  amountsBeforeTax,
  pickTaxClassForParty,
  readTaxType,
  slotRates,
  type TaxType,
  taxTypeOfClass,
} from '@/core/tax';
import { classesFor, classFields } from '@/shared/document-form/document-class';
import type { ClassFields } from '@/shared/document-form/document-form';
import type {
  DocumentLine,
  DocumentValues,
  StoredDocument,
} from '@/shared/document-form/document-values';
import { storedLines } from '@/shared/document-form/lines/document-lines';
import { ratesOfGoods } from '@/shared/document-form/lines/goods-rates';
import { productOf } from '@/shared/document-form/lines/ledger-lines';
import type { DocumentContext } from '@/shared/document-form/lookups';
import { storedEntries } from '@/shared/document-form/stored-entries';

/** A bill as Corvel has read it, made into the record that fills a new purchase invoice. */
export function scannedInvoice(draft: InvoiceScanDraft): JsonRecord {
  const tax_type = taxTypeOfBill(draft);
  return {
    ...scannedHeader(draft),
    tax_type,
    itemData: draft.items.map((line) => scannedLine(line, tax_type)),
  };
}

/** What the bill charges, wherever its supplier sits today. One that does not tell goes by its supplier. */
function taxTypeOfBill({
  isInterState,
  igstTotal,
  cgstTotal,
}: InvoiceScanDraft): TaxType | undefined {
  if (isMarked(isInterState) || toNumber(igstTotal) > 0) return 2;
  return toNumber(cgstTotal) > 0 ? 1 : undefined;
}

/** What was agreed on. Taxes and totals follow from it, as for any other line. */
function scannedLine(line: InvoiceScanLine, taxType: TaxType = 1): JsonRecord {
  const qty = toNumber(line.qty) || 1;
  const places = getFirmSettings().amount_decimal;
  const taxable = taxableOf(line, places);
  const amountAt = (price: number) => amountsBeforeTax({ qty, price }, places).amount;
  const rate = toNumber(line.rate);
  // What was charged counts, also where the bill tells no rate or one that comes to less.
  const price = amountAt(rate) < taxable ? divideDecimal(taxable, qty, finestPlaces) : rate;
  // Both as the firm writes them: the paise that it leaves out are no discount.
  const discount = subtractDecimal(amountAt(price), roundToNumber(taxable, places));
  const rates = { gst: toNumber(line.gst_per), cess: 0 };
  return {
    item_id: blankIfZeroId(line.matched_item_id),
    item_name: firstFilled(line, ['matched_item_name', 'item_name']),
    hsn_code: textOf(line.hsn_code),
    qty,
    price,
    ...(taxable > 0 && discount > 0 && { disc_amount: discount }),
    ...(textOf(line.gst_per) && {
      ...slotRates(rates, taxType),
      total_amount: line.total_amount,
    }),
  };
}

/** Some bills tell nothing of a line but what it comes to with its tax. */
function taxableOf(line: InvoiceScanLine, places: number): number {
  const taxable = toNumber(line.taxable_amount);
  if (taxable > 0 || toNumber(line.rate) > 0) return taxable;
  const withTax = multiplyDecimal(toNumber(line.total_amount), 100);
  return divideDecimal(withTax, addDecimal(100, toNumber(line.gst_per)), places);
}

/** The entries of a new purchase invoice that is filled from a record. */
export function filledInvoice(
  given: StoredDocument,
  context: DocumentContext,
): Partial<DocumentValues> {
  const entries = storedEntries(given).filter(isRecord);
  const lines = storedLines(given, context)
    .map((line, at) => withCess(line, entries[at]?.total_amount, context))
    .map((line) => withUnitOfGoods(line, context));
  return {
    ...ownOf(given, 'party_name'),
    ...ownOf(given, 'tin_no'),
    ...ownOf(given, 'state_code'),
    trans_number: firstFilled(given, ['trans_number', 'supplier_inv_no']),
    trans_date: toIsoDate(given.trans_date),
    remark: textOf(given.remark),
    ...classOfBill(given, context),
    lines,
  };
}

/** What a bill says of its supplier counts, whatever stands in the master today. */
function ownOf(given: StoredDocument, field: 'party_name' | 'tin_no' | 'state_code') {
  const text = textOf(given[field]);
  return text !== '' && { [field]: text };
}

/** Bills name units as they please, or none. */
function withUnitOfGoods(line: DocumentLine, { lookups }: DocumentContext): DocumentLine {
  const item = findById(lookups.items, line.item_id);
  if (textOf(line.unit_id) || !item) return line;
  const unit = findById(lookups.units, item.unit_id);
  return {
    ...line,
    unit_id: item.unit_id ?? '',
    unit_name: textOf(unit?.unit_name) || textOf(item.unit_name),
  };
}

/**
 * What a line comes to beyond its GST is CESS, at the rate of its goods, else at the one that it makes. Less than
 * half of what the goods bear, or than a rupee, has come about by rounding.
 */
function withCess(line: DocumentLine, total: unknown, context: DocumentContext): DocumentLine {
  const { taxable_amount, gst_per, net_amount } = line;
  const charged = subtractDecimal(total, net_amount);
  const goods = ratesOfGoods(line.hsn_code, productOf(line, context.lookups), context);
  const ofGoods = goods?.cess ?? 0;
  const isOfGoods = ofGoods > 0 && charged * 2 > percentOfDecimal(taxable_amount, ofGoods);
  if (!isOfGoods && charged < 1) return line;
  const made = divideDecimal(multiplyDecimal(charged, 100), taxable_amount, 2);
  // No goods bear CESS alone: the GST of the bill was not read.
  if (gst_per === 0) return { ...line, gstRate: goods?.gst ?? made, cessRate: ofGoods };
  return { ...line, gstRate: gst_per, cessRate: isOfGoods ? ofGoods : made };
}

/** Of the classes by which the bill may have been taxed the one that suits its supplier. */
function classOfBill(given: StoredDocument, context: DocumentContext): ClassFields | undefined {
  const taxType = readTaxType(given.tax_type);
  if (!taxType) return undefined;
  const party = { ...findById(context.lookups.parties, given.party_id), ...given };
  const taxClasses = classesFor(context).filter((each) => taxTypeOfClass(each) === taxType);
  const taxClass = pickTaxClassForParty({ party, taxClasses });
  return taxClass && classFields(taxClass, context);
}

import type { InvoiceScanDraft, InvoiceScanLine } from '@/assistant/ai-types';
import { gstOfBill, scannedHeader } from '@/assistant/bill-scanner/scanned-header';
import { firstFilled, textOf } from '@/core/answers';
import { toIsoDate } from '@/core/dates';
import {
  divideDecimal,
  multiplyDecimal,
  roundToNumber,
  subtractDecimal,
  toNumber,
} from '@/core/decimal';
import { finestPlaces } from '@/core/decimal-places';
import { isRecord, type JsonRecord } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { findById } from '@/core/record-id';
import { getFirmSettings } from '@/core/settings';
import { amountsBeforeTax } from '@/core/tax';
import { classOfBill } from '@/shared/document-form/document-class';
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
import { type BilledLine, beforeTax, billedRates, taxedByTotals } from './billed-rates';

/** A bill as Corvel has read it, made into the record that fills a new purchase invoice. */
export function scannedInvoice(draft: InvoiceScanDraft): JsonRecord {
  const isCredit = toNumber(draft.grandTotal) < 0;
  const gst_total = gstOfBill(draft);
  return {
    ...scannedHeader(draft),
    gst_total,
    itemData: taxedLines(draft.items, gst_total).map((line) => scannedLine(line, isCredit)),
  };
}

/** The lines with what was taxed of them, also where the bill tells that by its totals alone. */
function taxedLines(items: readonly InvoiceScanLine[], gstAtFoot: number): InvoiceScanLine[] {
  const read = items.map((line) => {
    const taxable = taxableOf(line);
    const total = toNumber(line.total_amount) || taxable;
    return { line, taxable, total, rate: toNumber(line.gst_per) };
  });
  return taxedByTotals(read, gstAtFoot).map(({ line, taxable, total }) => {
    if (toNumber(line.taxable_amount)) return line;
    const containsTax = taxable < total && roundToNumber(worthOf(line), 2) === total;
    // A price that contains the tax is none to agree on: what was charged tells the one without it.
    return { ...line, taxable_amount: taxable, ...(containsTax && { rate: 0 }) };
  });
}

function worthOf({ qty, rate }: InvoiceScanLine): number {
  return multiplyDecimal(Math.abs(toNumber(qty)) || 1, toNumber(rate));
}

function taxableOf(line: InvoiceScanLine): number {
  const worth = worthOf(line);
  const total = toNumber(line.total_amount);
  const rate = toNumber(line.gst_per);
  // Where no tax is added, a lower total is less a discount.
  const charged = rate === 0 && total > 0 ? Math.min(worth, total) : worth;
  // Some bills tell nothing of a line but what it comes to with its tax.
  return toNumber(line.taxable_amount) || charged || beforeTax(total, rate);
}

/** What was agreed on, and what the bill makes of it. */
function scannedLine(line: InvoiceScanLine, isCredit: boolean): JsonRecord {
  const counted = toNumber(line.qty) || 1;
  const qty = Math.abs(counted);
  const places = getFirmSettings().amount_decimal;
  const rate = toNumber(line.rate);
  const taxable = toNumber(line.taxable_amount);
  const total = toNumber(line.total_amount) || taxable;
  const amountAt = (price: number) => amountsBeforeTax({ qty, price }, places).amount;
  // What was charged counts, also where the bill tells no rate or one that comes to less.
  const price = amountAt(rate) < taxable ? divideDecimal(taxable, qty, finestPlaces) : rate;
  // Both as the firm writes them: the paise that it leaves out are no discount.
  const discount = subtractDecimal(amountAt(price), roundToNumber(taxable, places));
  return {
    item_id: blankIfZeroId(line.matched_item_id),
    item_name: firstFilled(line, ['matched_item_name', 'item_name']),
    hsn_code: textOf(line.hsn_code),
    // Goods that go back may be told by the total alone.
    qty: isCredit ? -qty : counted,
    price,
    ...(taxable > 0 && discount > 0 && { disc_amount: discount }),
    gst_per: textOf(line.gst_per),
    taxable_amount: taxable,
    tax_amount: Math.max(subtractDecimal(total, taxable), 0),
    net_amount: total,
  };
}

/** The entries of a new purchase invoice that is filled from a record. */
export function filledInvoice(
  given: StoredDocument,
  context: DocumentContext,
): Partial<DocumentValues> {
  return {
    ...ownOf(given, 'party_name'),
    ...ownOf(given, 'tin_no'),
    ...ownOf(given, 'state_code'),
    trans_number: firstFilled(given, ['trans_number', 'supplier_inv_no']),
    trans_date: toIsoDate(given.trans_date),
    remark: textOf(given.remark),
    ...classOfBill(given, context),
    lines: billedLines(given, context).map((line) => withUnitOfGoods(line, context)),
  };
}

/** The lines with the rates by which they were charged. Their amounts follow from these, as for any other line. */
function billedLines(given: StoredDocument, context: DocumentContext): DocumentLine[] {
  const entries = storedEntries(given).filter(isRecord);
  const lines = storedLines(given, context);
  const billed = lines.map(
    (line, at): BilledLine => ({
      taxable: line.taxable_amount,
      total: line.net_amount,
      tax: line.tax_amount,
      rate: toNumber(entries[at]?.gst_per),
      goods: ratesOfGoods(line.hsn_code, productOf(line, context.lookups), context),
    }),
  );
  const rates = billedRates(billed, toNumber(given.gst_total));
  return lines.map((line, at) => ({
    ...line,
    gstRate: rates[at]?.gst,
    cessRate: rates[at]?.cess,
  }));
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

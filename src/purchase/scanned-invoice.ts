import type { BillDraft, BillDraftLine } from '@/assistant/ai-types';
import { scannedHeader } from '@/assistant/bill-scanner/scanned-header';
import { firstFilled, textOf } from '@/core/answers';
import { toIsoDate } from '@/core/dates';
import {
  addDecimal,
  divideDecimal,
  multiplyDecimal,
  subtractDecimal,
  toNumber,
} from '@/core/decimal';
import { finestPlaces } from '@/core/decimal-places';
import type { JsonRecord } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { findById } from '@/core/record-id';
import { getFirmSettings } from '@/core/settings';
import { amountsBeforeTax, pickTaxClassForParty, slotRates, taxTypeOfClass } from '@/core/tax';
import { classFields } from '@/shared/document-form/document-class';
import type { ClassFields } from '@/shared/document-form/document-form';
import { storedLines } from '@/shared/document-form/document-lines';
import type {
  DocumentLine,
  DocumentValues,
  StoredDocument,
} from '@/shared/document-form/document-values';
import type { DocumentContext } from '@/shared/document-form/lookups';

/** A bill as Corvel has read it, made into the record that fills a new purchase invoice. */
export function scannedInvoice(draft: BillDraft): JsonRecord {
  const { items = [] } = draft;
  const isInterState = Number(draft.isInterState) === 1;
  return {
    ...scannedHeader(draft),
    itemData: items.map((line) => scannedLine(line, isInterState)),
  };
}

/** What was agreed on. Taxes and totals follow from it, as for any other line. */
function scannedLine(line: BillDraftLine, isInterState: boolean): JsonRecord {
  const qty = toNumber(line.qty) || 1;
  const places = getFirmSettings().amount_decimal;
  const taxable = taxableOf(line, places);
  const amountAt = (price: number) => amountsBeforeTax({ qty, price }, places).amount;
  const rate = toNumber(line.rate);
  // What was charged counts, also where the bill tells no rate or one that comes to less.
  const price = amountAt(rate) < taxable ? divideDecimal(taxable, qty, finestPlaces) : rate;
  const discount = subtractDecimal(amountAt(price), taxable);
  const rates = { gst: toNumber(line.gst_per), cess: 0 };
  return {
    item_id: blankIfZeroId(line.matched_item_id),
    item_name: firstFilled(line, ['matched_item_name', 'item_name']),
    hsn_code: textOf(line.hsn_code),
    qty,
    price,
    ...(taxable > 0 && discount > 0 && { disc_amount: discount }),
    ...(textOf(line.gst_per) && slotRates(rates, isInterState ? 2 : 1)),
  };
}

/** Some bills tell nothing of a line but what it comes to with its tax. */
function taxableOf(line: BillDraftLine, places: number): number {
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
  const lines = storedLines(given, context).map((line) => withUnitOfGoods(line, context));
  const bearsIgst = lines.some(({ tax_1_per }) => tax_1_per > 0);
  return {
    ...ownOf(given, 'party_name'),
    ...ownOf(given, 'tin_no'),
    ...ownOf(given, 'state_code'),
    trans_number: firstFilled(given, ['trans_number', 'supplier_inv_no']),
    trans_date: toIsoDate(given.trans_date, true),
    remark: textOf(given.remark),
    ...(bearsIgst && classBetweenStates(given, context)),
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

/** Of the classes for trade between states the one that suits the supplier. */
function classBetweenStates(
  party: StoredDocument,
  context: DocumentContext,
): ClassFields | undefined {
  const taxClasses = context.lookups.taxClasses.filter((each) => taxTypeOfClass(each) === 2);
  const taxClass = pickTaxClassForParty({ party, taxClasses });
  return taxClass && classFields(taxClass, context);
}

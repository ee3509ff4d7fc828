import { addDecimal, divideDecimal, roundDecimal, toNumber } from '@/core/decimal';
import { amountsBeforeTax, chargedSlots, settledSlots, taxOn } from '@/core/tax';
import type { DocumentLine } from '../document-values';
import { agreedDiscount, partOf } from './fixed-discount';
import { ledgerType } from './ledger-lines';
import { chargedRate, entryOf, type LineContext, type LineEntry, slots } from './line-entry';

const figures = ['qty', 'price', 'disc_per', 'disc_amount'] as const;

/**
 * The line under the entries, while all of these stand as they did when it was opened. Its amounts may
 * differ from what its figures give, by a paisa or as agreed, and nobody has asked for others.
 */
function unchanged(
  entry: LineEntry,
  keys: readonly ((typeof figures)[number] | (typeof slots)[number])[],
  context: LineContext,
): DocumentLine | undefined {
  const before = entry.under && entryOf(entry.under, context);
  const isSame = before && keys.every((key) => toNumber(entry[key]) === toNumber(before[key]));
  return isSame ? entry.under : undefined;
}

/** The figures, and what they come to before tax. */
function pricesOf(entry: LineEntry, context: LineContext) {
  const kept = unchanged(entry, figures, context);
  if (kept) return kept;
  const places = context.settings.amount_decimal;
  const qty = toNumber(entry.qty);
  const discountedQty = entry.under ? agreedDiscount(entry.under).qty : qty;
  const agreed = {
    qty,
    price: toNumber(entry.price),
    disc_per: Math.min(toNumber(entry.disc_per), 100),
    disc_amount: partOf(toNumber(entry.disc_amount), qty, discountedQty, places),
  };
  return { ...agreed, ...amountsBeforeTax(agreed, places) };
}

/** The rates, and what they make of the taxable amount. */
function taxesOf(entry: LineEntry, taxable_amount: number, context: LineContext) {
  const kept = unchanged(entry, [...figures, ...slots], context);
  if (kept) return kept;
  const rates = settledSlots({
    tax_1_per: toNumber(entry.tax_1_per),
    tax_2_per: toNumber(entry.tax_2_per),
    tax_3_per: toNumber(entry.tax_3_per),
    tax_4_per: toNumber(entry.tax_4_per),
  });
  const gst_per = chargedRate(entry);
  const charged = chargedSlots({ ...rates, gst_per }, context.taxType);
  const tax_amount = taxOn(taxable_amount, charged, context.settings.amount_decimal);
  const net_amount = addDecimal(taxable_amount, tax_amount);
  return { ...rates, gst_per, tax_per: gst_per, tax_amount, net_amount };
}

/** Quantity × price, as the editor shows it. */
export function grossText(entry: LineEntry, context: LineContext): string {
  return roundDecimal(pricesOf(entry, context).amount, context.settings.amount_decimal);
}

/** The discount as the editor shows it. */
export function discountText(entry: LineEntry, context: LineContext): string {
  return roundDecimal(pricesOf(entry, context).disc_amount, context.settings.amount_decimal);
}

/** The line that the entries make, laid over the one that was there. */
export function lineOf(entry: LineEntry, context: LineContext): DocumentLine {
  const prices = pricesOf(entry, context);
  const taxes = taxesOf(entry, prices.taxable_amount, context);
  const line: DocumentLine = {
    ...keptUnder(entry),
    ...(entry.isLedger && { item_type: ledgerType }),
    item_id: entry.item_id,
    item_name: entry.item_name,
    item_code: entry.item_code,
    qty: prices.qty,
    price: prices.price,
    amount: prices.amount,
    disc_per: prices.disc_per,
    disc_amount: prices.disc_amount,
    taxable_amount: prices.taxable_amount,
    unit_id: entry.unit_id,
    unit_name: entry.unit_name,
    hsn_code: entry.hsn_code,
    gst_per: taxes.gst_per,
    tax_per: taxes.tax_per,
    tax_1_per: taxes.tax_1_per,
    tax_2_per: taxes.tax_2_per,
    tax_3_per: taxes.tax_3_per,
    tax_4_per: taxes.tax_4_per,
    tax_amount: taxes.tax_amount,
    net_amount: taxes.net_amount,
    gstRate: entry.gstRate,
    cessRate: entry.cessRate,
    item_remark: entry.item_remark,
    stock_eff: entry.stock_eff,
    stock_detail: [...entry.stock_detail],
  };
  return { ...line, ...context.form.lines.own?.(line, line, context) };
}

/** What stays of the line before: its id, where it came from, and its boxes for the new quantity. */
function keptUnder({ under, qty, disc_amount }: LineEntry): Partial<DocumentLine> {
  if (!under) return {};
  const { taxDetails, ...line } = under;
  const agreed = agreedDiscount(under);
  const isAsAgreed = toNumber(disc_amount) === agreed.disc_amount;
  const kept = { ...line, discounted: isAsAgreed ? agreed : undefined };
  if (toNumber(qty) === toNumber(under.qty)) return kept;
  const perBox = toNumber(under.box_qty);
  return { ...kept, total_box: perBox > 0 ? divideDecimal(qty, perBox) : '' };
}

/*
 * Turns a product record into what is shown of it: a row of the list, a single line, and facts
 * with a label and a value. productRow fetches the firm's settings when it is called, while
 * productFacts is handed them. Values that are missing get a substitute such as '-' or 'General',
 * or their fact is left out.
 */
import { firstFilled, textOf } from '@/core/answers';
import {
  type DecimalInput,
  firstNotZero,
  formatQty,
  isNotZero,
  normalizeDecimal,
  wholeDecimal,
} from '@/core/decimal';
import { type Item, isKit, itemCode, itemName } from '@/core/product';
import { plainPrice } from '@/core/rupees';
import { type FirmSettingsSummary, getFirmSettings } from '@/core/settings';
import { type StockTypeLabel, stockTypeLabel } from '@/core/stock-effect';
import type { BadgeTone } from '@/shared/Badge';
import type { ListRow } from '@/shared/list/list-description';
import type { ShownFact } from '@/shared/record-view/FactList';

export function productRow(item: Item): ListRow {
  // Zero is passed over like an empty price, so a sales_price of 0 with a price of 80 lists 80.
  // When none is left the price is empty, and the amount then stays empty too, without a lone
  // rupee sign.
  const price = firstNotZero(item, ['sales_price', 'price', 'rate']);
  const { label, tone } = stockBadge(item);
  return {
    title: itemName(item) || 'Unnamed Product',
    amount: price && `₹ ${wholeDecimal(price, getFirmSettings().amount_decimal)}`,
    subtitle: [textOf(item.item_code), categoryOf(item)].filter(Boolean).join(' • '),
    badge: label,
    badgeColor: tone,
    tag: kitTag(item),
  };
}

/**
 * Translates the badge names of the stock types into tones. The Record type makes the compiler ask
 * for a tone when a badge name is added.
 */
const tones: Record<StockTypeLabel['badge'], BadgeTone> = {
  paid: 'success',
  cash: 'primary',
  pending: 'warning',
  closed: 'medium',
};

/**
 * A record without stock_eff gets a badge as well, "Stock Required".
 */
export function stockBadge({ stock_eff }: Item): { label: string; tone: BadgeTone } {
  const { label, badge } = stockTypeLabel(stock_eff);
  return { label, tone: tones[badge] };
}

/**
 * Undefined, and so no tag, for a product that is not a kit.
 */
function kitTag(item: Item): ListRow['tag'] {
  if (!isKit(item)) return undefined;
  // Compared as text, so 2 and '2' both mean assembled; any other mode, or none, makes the kit
  // virtual.
  const isAssembled = textOf(item.kit_stock_mode) === '2';
  return isAssembled
    ? { text: 'Assembled Kit', tone: 'primary' }
    : { text: 'Virtual Kit', tone: 'medium' };
}

/**
 * Never empty, so the lines joined from it have at least this part.
 */
function categoryOf({ category_name }: Item): string {
  return textOf(category_name) || 'General';
}

/** Code, category and unit in a line. */
export function productLine(item: Item): string {
  // Empty parts are dropped before joining, which keeps the dots from doubling where a code or
  // unit is missing.
  return [itemCode(item), categoryOf(item), textOf(item.unit_name)].filter(Boolean).join(' • ');
}

/**
 * The first eight facts are there for every product; the stock limits, supplier and description
 * follow only where they hold something.
 */
export function productFacts(item: Item, settings: FirmSettingsSummary): ShownFact[] {
  const { amount_decimal, qty_decimal } = settings;
  const text = (field: keyof Item) => firstFilled(item, [field]);
  // The form writes 0 where nothing was entered.
  const limit = (label: string, qty: DecimalInput) =>
    isNotZero(qty) ? [{ label, value: formatQty(qty, qty_decimal) }] : [];
  // For optional texts: an empty one gives an empty list, which adds nothing when spread into the
  // facts.
  const long = (label: string, value: string) => (value ? [{ label, value, isLong: true }] : []);
  // Only a factor above 1 is shown, so 12 gives "BOX (Conv: 12)". The form's 0 and 1 show nothing,
  // nor does a missing factor, because NaN is not greater than 1.
  const packed = Number(item.con_unit) > 1 ? ` (Conv: ${normalizeDecimal(item.con_unit)})` : '';
  return [
    { label: 'Product Name', value: itemName(item) || '-' },
    { label: 'Item Code / SKU', value: itemCode(item) || '-' },
    { label: 'Category', value: categoryOf(item) },
    { label: 'Unit', value: (text('unit_name') || '-') + packed },
    { label: 'Sales Price', value: plainPrice(item.sales_price, amount_decimal) },
    { label: 'Purchase Price', value: plainPrice(item.purchase_price, amount_decimal) },
    { label: 'HSN Code', value: text('hsn_code') || '-' },
    { label: 'Default Discount', value: percent(item.defualt_disc) },
    ...limit('Min Stock Qty', item.min_stock_qty),
    ...limit('Max Stock Qty', item.max_stock_qty),
    ...long('Preferred Supplier', text('preferred_supplier_name')),
    ...long('Description', text('description')),
  ];
}

/** None where no tax is charged. */
export function taxRateFacts(item: Item): ShownFact[] {
  const { tax_1_per, tax_2_per, tax_3_per, tax_4_per } = item;
  // The labels have to pair with the same numbered rates as in the tax section of the product
  // form.
  const rates = { IGST: tax_1_per, CGST: tax_2_per, SGST: tax_3_per, CESS: tax_4_per };
  const facts = Object.entries(rates).map(([label, rate]) => ({ label, value: percent(rate) }));
  // All four or none: a single rate that is not zero also brings the others, so an IGST of 18
  // comes with the remaining three.
  return Object.values(rates).some(isNotZero) ? facts : [];
}

/** As short as it can be written: 18.00 is 18%. */
function percent(rate: DecimalInput): string {
  // Number takes off the trailing zeros, so '12.50' reads "12.5%".
  return `${Number(normalizeDecimal(rate))}%`;
}

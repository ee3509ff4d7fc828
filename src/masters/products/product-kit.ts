/*
 * Holds the rules of a product kit between what is stored, what the form edits and what is sent.
 * `kitEntries` turns a stored kit into text entries, `newComponent` adds a product to them, and
 * `kitBody` turns them back into numbers. Prices run from `lineTotal` over `componentsTotal` to
 * `kitPrice`, which both the field and the body use, so the two agree. The refusal functions
 * return a message or undefined and change nothing; `kitBody` does not call them, so a caller has
 * to ask `refusedKit` first. No state is shared apart from constant tables.
 */
import { textOf } from '@/core/answers';
import {
  formatAmount,
  normalizeDecimal,
  roundToNumber,
  sumDecimals,
  toNumber,
} from '@/core/decimal';
import { finestPlaces } from '@/core/decimal-places';
import { amountsBeforeTax } from '@/core/line-amounts';
import { blankIfZeroId } from '@/core/lookups/form-values';
import {
  type Item,
  isKit,
  itemCode,
  itemName,
  type KitComponent,
  type ProductKit,
} from '@/core/product';
import { sameId } from '@/core/record-id';
import type { FirmSettingsSummary } from '@/core/settings';
import { parseStockEffect, stockEffect } from '@/core/stock-effect';
import type { SearchableSelectOption } from '@/shared/picker/options';
import { formatFigure } from './product-entries';

/**
 * A kit as the form holds it. Figures stay text so that a half-typed value such as "-" can be
 * kept; they become numbers in `kitBody`.
 */
export interface KitEntries {
  /** See `kitStockModes` and `kitPriceTypes`. */
  kit_stock_mode: '1' | '2';
  /**
   * With '1' the typed `sales_price` counts, with '2' the sum of the components.
   */
  kit_price_type: '1' | '2';
  /**
   * Ignored by `kitPrice` while the price type is '2', but still kept in the entries.
   */
  sales_price: string;
  components: readonly ComponentEntry[];
}

export interface ComponentEntry {
  /**
   * The id of the product, not of the row in the kit; the checks for duplicates and for the kit
   * itself rely on it.
   */
  component_item_id: string;
  item_name: string;
  item_code: string;
  /** Empty for none. */
  unit_id: string;
  unit_name: string;
  /** In one kit. */
  qty: string;
  price: string;
  /**
   * A percentage; `kitBody` sends at most 100.
   */
  disc_per: string;
  stock_eff: number;
}

/**
 * Anything but 2, null and missing values included, falls back to '1'; the number 2 and the text
 * '2' count alike.
 */
const oneOrTwo = (value: unknown) => (textOf(value) === '2' ? '2' : '1');

/**
 * A kit without an item or without a list of components still gives usable entries: both modes
 * '1', a price of zero and no components.
 */
export function kitEntries(kit: ProductKit, settings: FirmSettingsSummary): KitEntries {
  const { item, kit_items } = kit;
  return {
    kit_stock_mode: oneOrTwo(item?.kit_stock_mode),
    kit_price_type: oneOrTwo(item?.kit_price_type),
    sales_price: formatFigure(item?.sales_price ?? item?.price ?? 0, settings.amount_decimal),
    components: Array.isArray(kit_items)
      ? kit_items.map((component) => storedComponent(component, settings))
      : [],
  };
}

function storedComponent(
  component: KitComponent,
  { amount_decimal, percentage_decimal }: FirmSettingsSummary,
): ComponentEntry {
  const { component_item_id, item_id, id, item_name, component_item_name } = component;
  // The order matters: `id` is taken only when the component names its product in neither of the
  // other two fields. A component with just `item_id` '7' gets the id '7' and the name "Item #7".
  const ownId = textOf(component_item_id ?? item_id ?? id);
  return {
    component_item_id: ownId,
    item_name: textOf(item_name) || textOf(component_item_name) || `Item #${ownId}`,
    item_code: textOf(component.item_code),
    unit_id: blankIfZeroId(component.unit_id),
    unit_name: textOf(component.unit_name),
    qty: normalizeDecimal(component.qty ?? 1),
    price: formatFigure(component.price ?? component.sales_price ?? 0, amount_decimal),
    disc_per: formatFigure(component.disc_per ?? 0, percentage_decimal),
    stock_eff: parseStockEffect(component.stock_eff),
  };
}

/** A product as it joins a kit. */
export function newComponent(
  item: Item,
  { amount_decimal, percentage_decimal }: FirmSettingsSummary,
): ComponentEntry {
  // Starts with a quantity of one. Whether the product may join is not asked here but in
  // `refusedComponent`.
  return {
    component_item_id: textOf(item.id),
    item_name: itemName(item) || `Item #${item.id}`,
    item_code: itemCode(item),
    unit_id: blankIfZeroId(item.unit_id),
    unit_name: textOf(item.unit_name),
    qty: '1',
    price: formatFigure(item.sales_price ?? item.price ?? 0, amount_decimal),
    disc_per: formatFigure(item.defualt_disc ?? 0, percentage_decimal),
    stock_eff: parseStockEffect(item.stock_eff),
  };
}

/** Products that a kit can be made of: no kits, and not the kit itself. */
export function candidatesFor(kitItemId: string, items: readonly Item[]): readonly Item[] {
  return items.filter((item) => !isKit(item) && !sameId(item.id, kitItemId));
}

/**
 * Other stock effects have no entry, so the lookup gives undefined and the option leaves the
 * tracking out.
 */
const trackings = new Map<number, string>([
  [stockEffect.batch, 'Batch Wise'],
  [stockEffect.serial, 'Serial Wise'],
]);

/** With what the firm wants to see beside the names of its products. */
export function candidateOption(
  item: Item,
  { item_option_fields: shown }: FirmSettingsSummary,
): SearchableSelectOption {
  // A part that the firm has not chosen is false and one without a value is empty; the filter
  // below drops both, so no empty brackets appear. With both fields chosen the label reads "[P045]
  // Oil (Food)", with neither just "Oil".
  const code = shown.includes('item_code') && textOf(item.item_code);
  const category = shown.includes('category_name') && textOf(item.category_name);
  return {
    value: textOf(item.id),
    label: [code && `[${code}]`, itemName(item) || `Item #${item.id}`, category && `(${category})`]
      .filter(Boolean)
      .join(' '),
    sublabel: [textOf(item.unit_name), trackings.get(parseStockEffect(item.stock_eff))]
      .filter(Boolean)
      .join(' • '),
  };
}

/** More places than any product of a quantity, a price and a percentage has. */
const exact = 20;

/** Not rounded: only the sum of all components is. */
export function lineTotal(component: ComponentEntry): number {
  return amountsBeforeTax(component, exact).taxable_amount;
}

export function componentsTotal(components: readonly ComponentEntry[]): number {
  // Rounding each line first would shift the total: three lines of 0.333 make 0.999 and so 1.00 at
  // two places, while three rounded lines of 0.33 would make 0.99.
  return sumDecimals(components.map(lineTotal));
}

/** The price of the kit as it stands in its field. */
export function kitPrice(
  { kit_price_type, sales_price, components }: KitEntries,
  { amount_decimal }: FirmSettingsSummary,
): string {
  // Handed back untouched, so that the text in the field is not reformatted while it is being
  // typed.
  if (kit_price_type === '1') return sales_price;
  return formatAmount(componentsTotal(components), amount_decimal);
}

/**
 * Parses the value first, so it takes raw products, where the effect may be text, as well as
 * entries, where it is already a number.
 */
const isSerial = ({ stock_eff }: Pick<Item, 'stock_eff'>) =>
  parseStockEffect(stock_eff) === stockEffect.serial;

/** Whether somebody has to say which serial numbers go in or out. */
export function hasSerials(goods: readonly Pick<Item, 'stock_eff'>[]): boolean {
  // False for an empty list.
  return goods.some(isSerial);
}

/** Why a product cannot join the kit; none when it can. */
export function refusedComponent(
  item: Item,
  kitItemId: string,
  { kit_stock_mode, components }: KitEntries,
): string | undefined {
  const name = `"${itemName(item)}"`;
  if (sameId(item.id, kitItemId)) return 'Cannot add the kit product itself as a component.';
  // Compared with `sameId`, because the product may carry a number as its id while the entries
  // hold text.
  if (components.some(({ component_item_id: id }) => sameId(id, item.id))) {
    return `${name} is already added to this kit.`;
  }
  if (kit_stock_mode === '1' && isSerial(item)) {
    return `${name} is Serial No. Wise tracked. Virtual / Dynamic kits do not support serial-tracked components — please switch Kit Stock Mode to Pre-Assembled Physical.`;
  }
  return undefined;
}

/**
 * The same rule as in `refusedComponent` and `refusedKit`, worded for a change of the mode instead
 * of a component.
 */
export const refusedStockMode =
  'Serial No. Wise components cannot be used in Virtual / Dynamic mode. Remove serial-tracked components or keep Pre-Assembled Physical mode.';

/** Why the kit cannot be saved: the first fault of the first component that has one. */
export function refusedKit(
  { kit_stock_mode, components }: KitEntries,
  kitItemId: string,
): string | undefined {
  if (components.length === 0) return 'Please add at least 1 component item.';
  // This set and the comparison with `kitItemId` match plain text, so an id must be written in one
  // way only. `storedComponent` and `newComponent` both pass theirs through `textOf`.
  const seen = new Set<string>();
  for (const component of components) {
    const { component_item_id: id, item_name: name, qty } = component;
    if (id === kitItemId) return 'A kit cannot contain itself as a component.';
    if (seen.has(id)) return `Duplicate component found: ${name}`;
    seen.add(id);
    // Written as "not greater than 0" so that a quantity which is not a number is refused too; a
    // test for "at most 0" would let NaN through.
    if (!(toNumber(qty) > 0)) return `Quantity must be greater than 0 for "${name}".`;
    if (kit_stock_mode === '1' && isSerial(component)) {
      return `Serial No. Wise component "${name}" requires Pre-Assembled Physical kit stock mode.`;
    }
  }
  return undefined;
}

/**
 * Builds the numbers to be sent. An empty `unit_id` becomes 0, the counterpart of `blankIfZeroId`
 * on the way in, and a discount of 150 goes out as 100.
 */
export function kitBody(entries: KitEntries, settings: FirmSettingsSummary) {
  // What the fields let through is as fine as the firm writes; what is stored finer stays.
  const figure = (text: string) => roundToNumber(toNumber(text), finestPlaces);
  // The price comes from `kitPrice` and not from the entries, so with price type '2' the rounded
  // sum is sent: 2.075 shows as "2.08" and goes out as 2.08.
  return {
    kit_stock_mode: Number(entries.kit_stock_mode),
    kit_price_type: Number(entries.kit_price_type),
    sales_price: figure(kitPrice(entries, settings)),
    kit_items: entries.components.map(({ component_item_id, qty, unit_id, price, disc_per }) => ({
      component_item_id: Number(component_item_id),
      qty: figure(qty),
      unit_id: Number(unit_id),
      price: figure(price),
      disc_per: Math.min(figure(disc_per), 100),
    })),
  };
}

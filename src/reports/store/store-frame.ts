/*
 * Holds what the store reports share, so that products, lots, quantities and amounts read the same
 * on each of them. Columns, cells, headers and file texts are made to fit each other: cells use
 * the keys of the columns, and texts follow the order of the headers, so a change to one has to be
 * carried into the others. Filter fields take their lists from the caller, and productHistoryLink
 * carries the period of a report over to the movements of one product.
 */
import { formatDate } from '@/core/dates';
import { formatInr } from '@/core/rupees';
import { getFirmSettings } from '@/core/settings';
import type { Choices } from '@/shared/choice-lists';
import type { CodeOption } from '@/shared/code-tables/options';
import type { ChoiceField, TextField } from '@/shared/form/fields';
import type { ReportPeriod } from '@/shared/report/report-filters';
import type { FigureTone, ReportLink } from '@/shared/report/report-rows';
import type { ReportColumn } from '@/shared/report/table/grid-rows';
import {
  formatStoreNumber,
  type StoreGoods,
  type StoreItemOption,
  type StoreLot,
} from './store-data';

/** What the store reports have in common: filters, columns, and how quantities and products are written. */

export const storePath = '/reports/store';
/** Whoever may read the register may also see the movements of a product. */
export const registerPath = `${storePath}/stock-register`;

/** 1,250.00, with the firm's decimals. */
export function qtyText(qty: number): string {
  // The firm's settings are asked for at each call instead of being kept from when the module
  // loaded.
  return formatStoreNumber(qty, getFirmSettings().qty_decimal);
}

export function amountText(amount: number): string {
  return formatInr(amount, getFirmSettings().amount_decimal);
}

/**
 * Zero counts as success; only a figure below 0 is marked as danger.
 */
export function signTone(figure: number): FigureTone {
  return figure < 0 ? 'danger' : 'success';
}

/**
 * Without fetched categories the field still works and offers just "All Categories".
 */
export const categoryField = ({
  categories = [],
}: Choices): ChoiceField<{ category_id: string }> => ({
  kind: 'choice',
  key: 'category_id',
  label: 'Category',
  options: [{ value: '', label: 'All Categories' }, ...categories],
  width: 'quarter',
});

export const locationField = ({
  locations = [],
}: Choices): ChoiceField<{ location_id: string }> => ({
  kind: 'choice',
  key: 'location_id',
  label: 'Location',
  options: [{ value: '', label: 'All Locations' }, ...locations],
  width: 'quarter',
});

/** A product to choose, "[P001] Modular Switch 6A". */
export function itemChoice({ id, item_code, item_name }: StoreItemOption): CodeOption {
  return { value: id, label: productName(item_code, item_name) };
}

/**
 * A product without a code is written by its name alone, with no empty brackets in front.
 */
export function productName(code: string, name: string): string {
  return code ? `[${code}] ${name}` : name;
}

/** Of a lot, which goes to the service without the blanks around it. */
export const lotNumberField: TextField<{ batch_no: string }> = {
  kind: 'text',
  key: 'batch_no',
  label: 'Batch / Serial No.',
  placeholder: 'Enter batch or serial...',
  width: 'quarter',
};

export const goodsSearch = {
  placeholder: 'Search product name, code or category...',
  // The unit is shown in the tables but not searched.
  fields: ({ item_name, item_code, category_name }: StoreGoods) => [
    item_name,
    item_code,
    category_name,
  ],
};

/**
 * For lots the batch and the location are searched, and the category is not.
 */
export const lotFields = ({ item_name, item_code, batch_no, location_name }: StoreLot) => [
  item_name,
  item_code,
  batch_no,
  location_name,
];

/** Products in a table, in a file and on a card. */
export const goodsColumns = (footer: string): ReportColumn[] => [
  { key: 'item_code', title: 'Product Code', footer },
  { key: 'item_name', title: 'Product Name', clickable: true },
  { key: 'category_name', title: 'Category' },
  { key: 'unit_name', title: 'Unit' },
];
/**
 * Only code and unit need a dash here, since goodsOf has already filled the name and the category.
 */
export const goodsCells = ({ item_code, item_name, category_name, unit_name }: StoreGoods) => ({
  item_code: item_code || '-',
  item_name,
  category_name,
  unit_name: unit_name || '-',
});
/**
 * Called just for the titles, so the footer passed in has no effect.
 */
export const goodsHeaders = goodsColumns('').map(({ title }) => title);
/**
 * Has to keep the order of goodsColumns, as the headers come from there. An empty code or unit
 * stays empty in the file instead of becoming a dash.
 */
export const goodsTexts = ({ item_code, item_name, category_name, unit_name }: StoreGoods) => [
  item_code,
  item_name,
  category_name,
  unit_name,
];
/**
 * Empty parts are dropped before joining, so no separator is left dangling: without a unit the
 * line reads "P001 • Switches".
 */
export const goodsLine = ({ item_code, category_name, unit_name }: StoreGoods) =>
  [item_code, category_name, unit_name].filter(Boolean).join(' • ');

/** And lots of them. */
export const lotColumns = (footer: string): ReportColumn[] => [
  { key: 'item_code', title: 'Product Code', footer },
  { key: 'item_name', title: 'Product Name' },
  { key: 'category_name', title: 'Category' },
  { key: 'location_name', title: 'Location' },
  { key: 'batch_no', title: 'Batch / Serial' },
];
/**
 * Gives more keys than lotColumns has: a table that wants the unit or the expiry date adds those
 * columns itself.
 */
export const lotCells = (lot: StoreLot) => ({
  ...goodsCells(lot),
  location_name: lot.location_name,
  batch_no: lot.batch_no,
  expiry_date: formatDate(lot.expiry_date),
});
export const lotHeaders = lotColumns('').map(({ title }) => title);
/**
 * Five texts in the order of lotColumns; unit, expiry date and quantities are not among them.
 */
export const lotTexts = ({ item_code, item_name, category_name, ...lot }: StoreLot) => [
  item_code,
  item_name,
  category_name,
  lot.location_name,
  lot.batch_no,
];
/**
 * The batch part is never dropped, because its label alone already makes it non-empty.
 */
export const lotLine = ({ item_code, batch_no, location_name }: StoreLot) =>
  [item_code, `Batch: ${batch_no}`, location_name].filter(Boolean).join(' • ');

/** Leads to every movement of a product. */
export function productHistoryLink(
  id: string,
  { filters: { from_date, to_date } }: { filters: ReportPeriod },
  state?: object,
): ReportLink | undefined {
  // Without an id the path would name no product, so there is no link at all.
  if (!id) return undefined;
  const query = new URLSearchParams({ from_date, to_date });
  // Encoding keeps an id such as "A/1" in one path segment, as "A%2F1".
  return { path: `${storePath}/item-history/${encodeURIComponent(id)}?${query}`, state };
}

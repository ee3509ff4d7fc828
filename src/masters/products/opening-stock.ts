/*
 * Builds the description by which a product's opening stock is entered, checked, sent and listed.
 * The stock effect in the context decides its shape: batch and serial goods get lot fields and a
 * required number, other goods only a quantity and an amount. Entries stay text until `body` turns
 * them into what is sent, and `row` words the records that are listed.
 */
import { textOf } from '@/core/answers';
import { formatQty, toNumber } from '@/core/decimal';
import { generalBatch, type Location } from '@/core/lookups/locations';
import type { OpeningStockEntry } from '@/core/product';
import { findById } from '@/core/record-id';
import { plainInr } from '@/core/rupees';
import type { FirmSettingsSummary } from '@/core/settings';
import { stockEffect } from '@/core/stock-effect';
import { type Check, missing } from '@/shared/form/checks';
import type { Field } from '@/shared/form/fields';
import { figureField, isNumber, type ProductRecords } from './product-records';

export interface StockEntry {
  /** Empty for no place in particular. */
  location_id: string;
  /** Or the serial number. */
  batch_no: string;
  /**
   * Stays empty unless lotFields offers the date, which needs batch goods and a firm whose
   * settings offer expiry.
   */
  expiry_date: string;
  /**
   * Text as typed; the checks and `body` each convert it with toNumber.
   */
  qty: string;
  amount: string;
}

/** What decides how the stock of a product is entered. */
export interface StockContext {
  /** Of the chosen product; see `stockEffect`. */
  effect: number;
  /** For entries that do not name it. */
  productName: string;
  /**
   * Serves the choice of a place and, in `row`, the name of a place that a record gives only by
   * its id.
   */
  locations: readonly Location[];
  settings: FirmSettingsSummary;
}

/**
 * The blank entry that `start` copies, so a field added to StockEntry needs its empty value here.
 */
const nothing: StockEntry = { location_id: '', batch_no: '', expiry_date: '', qty: '', amount: '' };

/** What the firm held of a product when its books began, each batch and serial number by itself. */
export function openingStock(context: StockContext): ProductRecords<StockEntry, OpeningStockEntry> {
  const { effect, productName, locations, settings } = context;
  // Undefined for goods kept by quantity alone; the fields, the first field, the checks, the body
  // and the rows below all turn on it.
  const lot = lotWords(effect);
  // Both must hold, so serial goods have no expiry date even where the settings offer one.
  const keepsExpiry = effect === stockEffect.batch && settings.offersExpiry;
  // A serial number names a single piece, so for serial goods the quantity field is disabled and
  // `fixed` gives it as '1', which also meets the check on the quantity.
  return {
    title: 'Opening Stock',
    name: 'opening-stock',
    foundIn: 'Opening Stock Records',
    fields: [
      ...(lot ? lotFields(lot.label, locations, keepsExpiry) : []),
      { ...figureField('qty', 'Quantity'), disabledWhen: () => effect === stockEffect.serial },
      figureField('amount', 'Amount'),
    ],
    firstField: lot ? 'batch_no' : 'qty',
    // Only the location of a saved entry is carried over, so several lots in one place need it
    // chosen once. Without a saved entry it starts empty.
    start: (saved) => ({ ...nothing, location_id: saved?.location_id ?? '' }),
    fixed: effect === stockEffect.serial ? { qty: '1' } : {},
    checks: lot ? [missing('batch_no', `${lot.label} is required.`), ...checks] : checks,
    // Goods without lots go out with location 0 and generalBatch, whatever the entry holds. The
    // empty location of a lot becomes 0 as well, since Number('') is 0, and an expiry date that is
    // empty or not kept is sent as null.
    body: ({ location_id, batch_no, expiry_date, qty, amount }) => ({
      qty: toNumber(qty),
      amount: toNumber(amount),
      location_id: lot ? Number(location_id) : 0,
      batch_no: lot ? batch_no.trim() : generalBatch,
      expiry_date: (keepsExpiry && expiry_date) || null,
    }),
    // The title prefers the name in the record, then that of the chosen product, then the item id.
    row({ item_id, item_name, location_id, location_name, batch_no, qty, amount, expiry_date }) {
      // The name sent with the record wins; the list is searched only where that is empty, and
      // 'N/A' is shown where neither has one.
      const place = textOf(location_name) || findById(locations, location_id)?.location_name;
      const quantity = formatQty(qty, settings.qty_decimal);
      // Looks at the stock effect and not at the setting, so a date already stored with a batch is
      // shown even where the firm does not offer expiry.
      const isExpiring = effect === stockEffect.batch && expiry_date;
      return {
        title: textOf(item_name) || productName || `Item #${textOf(item_id)}`,
        texts: [
          ...(lot ? [`Loc: ${place || 'N/A'} • ${lot.word}: ${textOf(batch_no) || '-'}`] : []),
          `Qty: ${quantity} • Amount: ${plainInr(amount, settings.amount_decimal)}`,
          ...(isExpiring ? [`Expiry: ${expiry_date}`] : []),
        ],
      };
    },
    texts: {
      entry: 'STOCK ENTRY DETAILS',
      records: 'OPENING STOCK RECORDS',
      loading: 'Loading transactions...',
      none: 'No opening stock records found for this product.',
      noProduct: 'Please select a product above to view its opening stock.',
      noProductToSave: 'Product Name is required.',
      saved: 'Opening Stock saved Successfully.',
      saveFailed: 'Failed to save opening stock.',
      remove: 'Remove record',
      removeQuestion: ({ id }) =>
        `Are you sure you want to remove opening stock entry (#${textOf(id)})?`,
      removed: 'Opening stock removed successfully!',
      removeFailed: 'Failed to delete opening stock.',
      unread: 'Failed to load opening stock transactions:',
      unreadProducts: 'Failed to load opening stock catalogs:',
    },
  };
}

/**
 * Common to all stock effects; openingStock puts the check of the lot number in front where there
 * are lots.
 */
const checks: readonly Check<StockEntry>[] = [
  {
    key: 'qty',
    message: 'Qty. is required and must be greater than 0.',
    // The negated comparison also fails for NaN, which `<= 0` would let through.
    fails: ({ qty }) => !(toNumber(qty) > 0),
  },
  {
    key: 'amount',
    message: 'Amount is required.',
    // Zero passes here, unlike for the quantity. toNumber gives 0 for an empty field, so isNumber
    // has to look at the text first.
    fails: ({ amount }) => !isNumber(amount) || toNumber(amount) < 0,
  },
];

/** What a single lot of the product is called; none for one that is kept by quantity alone. */
function lotWords(effect: number): { label: string; word: string } | undefined {
  // The label names the form field and begins the message of its check; the shorter word goes into
  // the listed rows.
  if (effect === stockEffect.batch) return { label: 'Batch No.', word: 'Batch' };
  if (effect === stockEffect.serial) return { label: 'Serial No.', word: 'Serial' };
  // Any other effect is handled as kept by quantity.
  return undefined;
}

/**
 * The fields in front of quantity and amount, with the expiry date last and only when it is kept.
 */
function lotFields(
  label: string,
  locations: readonly Location[],
  keepsExpiry: boolean,
): readonly Field<StockEntry>[] {
  // Option values are text, so ids are written with String here and read back with Number in
  // `body`. The empty value stands for no place in particular.
  return [
    {
      kind: 'choice',
      key: 'location_id',
      label: 'Location',
      options: [
        { value: '', label: 'N/A (Store)' },
        ...locations.map(({ id, location_name }) => ({ value: String(id), label: location_name })),
      ],
      width: 'half',
    },
    {
      kind: 'text',
      key: 'batch_no',
      label,
      required: true,
      placeholder: `Enter ${label}`,
      width: 'half',
    },
    ...(keepsExpiry
      ? [{ kind: 'date', key: 'expiry_date', label: 'Expiry Date', width: 'full' } as const]
      : []),
  ];
}

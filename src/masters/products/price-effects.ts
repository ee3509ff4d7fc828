/*
 * Builds the description by which a product's dated prices are entered, checked, sent and listed.
 * Prices are text in the form and numbers in what is sent: `body` converts one way and `entryOf`
 * the other, so a stored record can be edited. The firm's settings bear only on how the rows are
 * written.
 */
import { textOf } from '@/core/answers';
import { formatDate, today, toIsoDate } from '@/core/dates';
import { toNumber } from '@/core/decimal';
import type { PriceEffect } from '@/core/product';
import { plainPrice } from '@/core/rupees';
import type { FirmSettingsSummary } from '@/core/settings';
import { type Check, missing } from '@/shared/form/checks';
import { figureField, isNumber, type ProductRecords } from './product-records';

export interface PriceEntry {
  /**
   * An ISO date, to which `entryOf` converts the date of a stored record.
   */
  effect_date: string;
  /**
   * Kept as text so that an empty field can be told from a typed 0.
   */
  purchase_price: string;
  sales_price: string;
}

/**
 * The date and both prices have to be filled in; the checks stand in the order of the fields.
 */
const checks: readonly Check<PriceEntry>[] = [
  missing('effect_date', 'Effect Date is required.'),
  {
    key: 'purchase_price',
    message: 'Purchase Price is required.',
    // Tests the text and not its converted value: toNumber gives 0 for an empty field, so a
    // forgotten price would otherwise go out as 0.
    fails: ({ purchase_price }) => !isNumber(purchase_price),
  },
  {
    key: 'sales_price',
    message: 'Sales Price is required.',
    // Tested by itself, so that a missing sales price gets its own message.
    fails: ({ sales_price }) => !isNumber(sales_price),
  },
];

/** The prices that a product has from certain days on. */
export function priceEffects({
  amount_decimal,
}: FirmSettingsSummary): ProductRecords<PriceEntry, PriceEffect> {
  // amount_decimal is used in `row` alone; the body does not round to it, so the firm's decimals
  // do not decide the price that is sent.
  return {
    title: 'Price Effects',
    name: 'price-effects',
    fields: [
      { kind: 'date', key: 'effect_date', label: 'Effect Date', required: true, width: 'full' },
      figureField('purchase_price', 'Purchase Price'),
      figureField('sales_price', 'Sales Price'),
    ],
    firstField: 'effect_date',
    // Called for each new entry, so the date is that of the day when the entry begins and not of
    // when this description was built. Both prices start empty, with nothing taken over from an
    // earlier entry.
    start: () => ({ effect_date: today(), purchase_price: '', sales_price: '' }),
    checks,
    // The date goes out as it stands in its field; only the prices are converted.
    body: ({ effect_date, purchase_price, sales_price }) => ({
      effect_date,
      purchase_price: toNumber(purchase_price),
      sales_price: toNumber(sales_price),
    }),
    // Undoes `body` for editing. The prices become text again because the checks and fields work
    // on text.
    entryOf: ({ effect_date, purchase_price, sales_price }) => ({
      effect_date: toIsoDate(effect_date),
      purchase_price: textOf(purchase_price),
      sales_price: textOf(sales_price),
    }),
    // The date and prices are formatted for reading here, which is why editing starts from the
    // record through `entryOf` and not from these texts.
    row: ({ effect_date, purchase_price, sales_price }) => ({
      title: `Effect Date: ${formatDate(effect_date)}`,
      texts: [
        `Purchase: ${plainPrice(purchase_price, amount_decimal)}`,
        `Sales: ${plainPrice(sales_price, amount_decimal)}`,
      ],
    }),
    texts: {
      entry: 'SCHEDULE PRICE EFFECT',
      edited: 'EDIT PRICE EFFECT',
      records: 'PRICE EFFECTS',
      loading: 'Loading price effects...',
      none: 'No price effects recorded for this product.',
      noProduct: 'Please select a product above to view its price effects.',
      noProductToSave: 'Please select a product first.',
      saved: 'Price effect saved successfully!',
      updated: 'Price effect updated successfully!',
      saveFailed: 'Failed to save price effect. Please try again.',
      edit: 'Edit price effect',
      remove: 'Remove price effect',
      // The question names the date because that is also the title of the row being removed.
      removeQuestion: ({ effect_date }) =>
        `Are you sure you want to remove price effect dated ${formatDate(effect_date)}?`,
      removed: 'Price effect removed successfully!',
      removeFailed: 'Failed to remove price effect.',
      unread: 'Failed to load price effects:',
      unreadProducts: 'Failed to load products for price effect:',
    },
  };
}

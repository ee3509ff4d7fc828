/*
 * Loads what the hub's filters offer: products, parties and the quarters for tax. hubOptions wraps
 * each loader so that its callers share one request and a failed one can be repeated. The loaders
 * for products and parties turn the service's rows into options with a code and a second line.
 */
import { firstFilled, firstList, textOf } from '@/core/answers';
import { readCatalogue } from '@/core/catalogue';
import type { JsonRecord } from '@/core/json';
import type { SearchableSelectOption } from '@/shared/picker/options';
import { fetchTdsQuarters } from '@/shared/report/fetchers';
import { optionOf } from '@/shared/report/option-lists';
import { quartersIn, type TdsQuarterTable } from '@/shared/tds-quarters';

/** What the filters of the hub's reports choose from. */
export interface HubOptions {
  products: () => Promise<readonly SearchableSelectOption[]>;
  parties: () => Promise<readonly SearchableSelectOption[]>;
  quarters: () => Promise<TdsQuarterTable>;
}

/** For one visit of the hub: each list is read when a report first needs it, and then kept. */
export function hubOptions(): HubOptions {
  return {
    products: kept(loadHubItemOptions, 'Failed to load items catalog for filter:'),
    parties: kept(loadHubPartyOptions, 'Failed to load parties catalog for filter:'),
    quarters: kept(loadHubQuarterOptions, 'Failed to load quarters for filter:'),
  };
}

/** What could not be read is asked for again the next time. */
function kept<Options>(read: () => Promise<Options>, warning: string) {
  let reading: Promise<Options> | undefined;
  return () => {
    // The promise is kept and not its result, so calls made while the list is still loading wait
    // for the same request. On failure it is dropped before the error is thrown again: those
    // waiting see the error, and the next call starts afresh.
    reading ??= read().catch((error: unknown) => {
      console.warn(warning, error);
      reading = undefined;
      throw error;
    });
    return reading;
  };
}

async function loadHubItemOptions() {
  const rows = await readCatalogue<JsonRecord>('items?stock_eff=1', undefined, { strict: true });
  return rows.map((row) => {
    const price = textOf(row.sales_price);
    // The second line is the category, or else the price: a row with only a price of 120 shows
    // ₹120.
    return {
      ...optionOf(row, ['item_name'], 'Item'),
      code: textOf(row.item_code),
      sublabel: textOf(row.category_name) || (price && `₹${price}`),
    };
  });
}

async function loadHubPartyOptions() {
  const path = 'parties?party_category[]=1&party_category[]=2';
  const rows = await readCatalogue(path, undefined, {
    rowsOf: (answer) =>
      firstList(answer, ['', 'rows', 'data.rows', 'data', 'parties']) as JsonRecord[],
    strict: true,
  });
  // The second line is the city, or else the mobile number. With neither, category 1 reads
  // Customer and anything else Supplier; Number lets the category come as a text or a number.
  return rows.map((row) => ({
    ...optionOf(row, ['party_name'], 'Party'),
    code: textOf(row.party_code),
    sublabel:
      firstFilled(row, ['city', 'party_mobile']) ||
      (Number(row.party_category) === 1 ? 'Customer' : 'Supplier'),
  }));
}

async function loadHubQuarterOptions(): Promise<TdsQuarterTable> {
  const quarters = quartersIn(await fetchTdsQuarters());
  // Throwing keeps an answer without quarters from being held for the whole visit.
  if (!quarters) throw new Error('The answer names no quarter.');
  return quarters;
}

import {
  firstFilled,
  type Location,
  listRowsOrItems,
  locationOf,
  normalizeLocations,
  textOf,
} from '../answers';
import { apiClient } from '../api-client';
import type { ReadOptions } from '../api-types';
import { readCatalogue } from '../catalogue';
import { toNumber } from '../decimal';
import { isRecord, type JsonRecord } from '../json';
import type { RecordId } from '../record-id';

export type { Location } from '../answers';

export interface LocationStockFilter {
  item_id?: RecordId | null;
  location_id?: RecordId | null;
  batch_no?: string | null;
  unique_id?: RecordId | null;
}

/** What one item holds in one location and lot. */
export interface LocationStockRow {
  item_id: RecordId;
  item_code: string;
  item_name: string;
  /** "0" while the stock lies in no named location. */
  location_id: RecordId;
  location_name: string;
  /** Batch or serial number; stock kept without batches is in the general batch. */
  batch_no: string;
  unique_id: RecordId;
  qty: number;
  expiry_date: string | null;
}

/** Where goods lie that are kept by quantity alone. */
export const generalBatch = 'GB';

/** The store locations with their parents, for the screens that move stock. */
export async function loadLocations(): Promise<Location[]> {
  try {
    return await readLocations();
  } catch {
    return [];
  }
}

/** The same for whoever has to tell a failed read from a store without locations. */
export async function readLocations(options: ReadOptions = {}): Promise<Location[]> {
  const rows = await readCatalogue('stock-journal/locations', {}, options).catch(() =>
    readCatalogue('locations', {}, options),
  );
  return rows.filter(isRecord).flatMap((row) => {
    const location = locationOf(row);
    const parent_id = (row.parent_id ?? null) as Location['parent_id'];
    return location ? [{ ...location, parent_id }] : [];
  });
}

/** The store locations as document lines name them. */
export async function fetchLocationsCatalog(): Promise<Location[]> {
  try {
    const options = { rowsOf: normalizeLocations };
    return await readCatalogue('locations', {}, options).catch(() =>
      readCatalogue('stock-journal/locations', {}, options),
    );
  } catch (failure) {
    console.warn('Failed to fetch locations catalog:', failure);
    return [];
  }
}

function stockRow(row: JsonRecord, itemId: RecordId): LocationStockRow {
  const location_id = (row.location_id ?? '0') as RecordId;
  const unnamed = String(location_id) === '0' ? 'N/A (Store)' : `Location #${location_id}`;
  return {
    item_id: (row.item_id ?? itemId) as RecordId,
    item_code: textOf(row.item_code),
    item_name: textOf(row.item_name),
    location_id,
    location_name: textOf(row.location_name) || unnamed,
    batch_no: firstFilled(row, ['batch_no', 'serial_no']) || generalBatch,
    unique_id: (row.unique_id ?? row.id ?? '') as RecordId,
    qty: toNumber(row.qty ?? row.available_qty),
    expiry_date: textOf(row.expiry_date) || null,
  };
}

/**
 * The lots of an item that can be taken out. They decide what is booked, so no stored copy of an earlier
 * answer will do: a failed read is the caller's to show.
 */
export async function loadLocationStock(filter: LocationStockFilter): Promise<LocationStockRow[]> {
  const { item_id, location_id, batch_no, unique_id } = filter;
  const answer = await apiClient.get(
    'stock-journal/location-stock',
    { item_id, location_id, batch_no, unique_id },
    { strict: true },
  );
  return listRowsOrItems<unknown>(answer)
    .filter(isRecord)
    .map((row) => stockRow(row, item_id ?? ''))
    .filter((row) => row.qty > 0);
}

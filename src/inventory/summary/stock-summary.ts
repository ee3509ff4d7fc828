/*
 * Turns the filters into a query and the answer to it into rows with totals. The list of records
 * is looked for under names that depend on the grouping. By product, a row carries its batches as
 * lots; by batch, the record is itself the one lot of its row. Totals that come with the answer go
 * before those worked out from the rows.
 */
import { firstFilled, isFilled, recordsIn, textOf } from '@/core/answers';
import type { QueryParams } from '@/core/api-types';
import { sumDecimals, toNumber } from '@/core/decimal';
import { isRecord, type JsonRecord, recordOf } from '@/core/json';
import { generalBatch } from '@/core/lookups/locations';

export interface SummaryFilters {
  search: string;
  /** One of `stockTypes`; empty for all. */
  stock_type: string;
  /** Empty for all locations. */
  location_id: string;
  group_by: 'item' | 'batch';
}

export const allWithStock: SummaryFilters = {
  search: '',
  stock_type: '1',
  location_id: '',
  group_by: 'item',
};

export const stockTypes: readonly { value: string; label: string }[] = [
  { value: '1', label: 'With Stock' },
  { value: '2', label: 'Zero Stock' },
  { value: '3', label: 'Negative Stock' },
  { value: '', label: 'All' },
];

export function summaryQuery(filters: SummaryFilters): QueryParams {
  const { group_by, stock_type, location_id } = filters;
  return { group_by, detailed: 1, stock_type, location_id, search: filters.search.trim() };
}

export interface StockSummary {
  count: number;
  qty: number;
  rows: readonly StockSummaryRow[];
}

/** A product with the lots that it lies in or, by batch, a single lot. */
export interface StockSummaryRow {
  /**
   * By product this is the product's id, so that an unfolded row is found again after another
   * reading; without an id, and by batch, it is made from the position.
   */
  key: string;
  name: string;
  code: string;
  unit: string;
  qty: number;
  lots: readonly SummaryLot[];
  lot?: SummaryLot;
}

export interface SummaryLot {
  place: string;
  batch: string;
  qty: number;
}

const placesOfRows = {
  item: ['items', 'rows', ''],
  batch: ['rows', 'batches', 'items', ''],
};
/**
 * Both groupings know the same two fields but prefer different ones: the total for a product, the
 * lot's own quantity for a batch.
 */
const quantityFields = { item: ['total_qty', 'qty'], batch: ['qty', 'total_qty'] };

export function readSummary(answer: unknown, group_by: SummaryFilters['group_by']): StockSummary {
  const { data } = recordOf(answer);
  // An answer of the form { data: { ... } } is unwrapped; if data is no record, the answer itself
  // is read.
  const payload = isRecord(data) ? data : answer;
  const { total_items, total_stock_qty } = recordOf(payload);
  const isByItem = group_by === 'item';
  const rows = recordsIn(payload, placesOfRows[group_by]).map((row, at): StockSummaryRow => {
    const { batches } = row;
    const id = textOf(row.item_id ?? row.id);
    const code = textOf(row.item_code);
    return {
      key: isByItem ? id || `at ${at}` : String(at),
      name: textOf(row.item_name) || (id && `Item #${id}`) || code,
      code,
      unit: textOf(row.unit_name),
      qty: toNumber(firstFilled(row, quantityFields[group_by])),
      lots: isByItem && Array.isArray(batches) ? batches.filter(isRecord).map(lotOf) : [],
      ...(!isByItem && { lot: lotOf(row) }),
    };
  });
  // The totals fall back differently. A count of 0 is replaced by the number of rows, while a
  // quantity that is filled in stands even against the rows: "-3" beside a single row of 0.1 gives
  // -3.
  return {
    rows,
    count: toNumber(total_items) || rows.length,
    qty: isFilled(total_stock_qty)
      ? toNumber(total_stock_qty)
      : sumDecimals(rows.map(({ qty }) => qty)),
  };
}

/**
 * Used for the batches within a product and for a whole record by batch, as both carry the same
 * three fields.
 */
function lotOf({ location_name, batch_no, qty }: JsonRecord): SummaryLot {
  return {
    place: textOf(location_name) || 'N/A',
    batch: textOf(batch_no) || generalBatch,
    qty: toNumber(qty),
  };
}

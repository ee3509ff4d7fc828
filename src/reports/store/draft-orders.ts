import { firstFilled, firstList, textOf, unwrapData } from '@/core/answers';
import { toNumber } from '@/core/decimal';
import { isRecord, recordOf } from '@/core/json';
import type { RecordId } from '@/core/record-id';
import { saveRecord } from '@/shared/form/record-save';
import { invalidate } from '@/shared/remembered';
import { isAtRisk, type StockForecastItem, sentId } from './stock-forecast';
import { parseStoreNumber } from './store-data';

/** What the user wants to order of the products in a forecast. */

export interface OrderEntry {
  isTicked: boolean;
  /** From here, since the screen was opened: a later forecast may not know of it yet. */
  isOrdered: boolean;
  /** By hand, and no order has taken it yet. */
  isEntered: boolean;
  /** As typed; an emptied one orders nothing. */
  qty: string;
  price: string;
  /** Empty until one is chosen: then the product's usual supplier. */
  party_id: string;
}

/** By the ids of the products as text. */
export type OrderEntries = Readonly<Record<string, OrderEntry>>;

/** Products at risk are ticked beforehand, unless they have just been ordered. */
export function startingEntries(
  items: readonly StockForecastItem[],
  before: OrderEntries = {},
): OrderEntries {
  const entries = items.map((item): [string, OrderEntry] => {
    const { isOrdered = false } = before[String(item.itemId)] ?? {};
    return [
      String(item.itemId),
      {
        isTicked: isAtRisk(item) && !isOrdered,
        isOrdered,
        isEntered: false,
        qty: item.recommendedReorderQty > 0 ? String(item.recommendedReorderQty) : '',
        price: String(item.lastPurchasePrice),
        party_id: '',
      },
    ];
  });
  // The next forecast may be one of another category.
  return { ...before, ...Object.fromEntries(entries) };
}

export function changedEntries(
  entries: OrderEntries,
  items: readonly StockForecastItem[],
  change: Partial<OrderEntry>,
): OrderEntries {
  const changed = items.flatMap(({ itemId }) => {
    const entry = entries[String(itemId)];
    return entry ? [[String(itemId), { ...entry, ...change }]] : [];
  });
  return { ...entries, ...Object.fromEntries(changed) };
}

/** A product that is to be ordered, with what was entered for it. */
export interface OrderedItem {
  item: StockForecastItem;
  entry: OrderEntry;
}

/** Of all products that were loaded, whatever the filters hide. */
export function orderedItems(
  items: readonly StockForecastItem[],
  entries: OrderEntries,
): OrderedItem[] {
  return items.flatMap((item) => {
    const entry = entries[String(item.itemId)];
    return entry?.isTicked ? [{ item, entry }] : [];
  });
}

export function supplierOf({ item, entry }: OrderedItem): string {
  return entry.party_id || textOf(item.preferredPartyId);
}

/** Why these products cannot be ordered yet. */
export function orderRefusal(ordered: readonly OrderedItem[]): string | undefined {
  const unassigned = ordered.find((each) => !supplierOf(each));
  if (unassigned) {
    return `Assign a supplier for "${unassigned.item.itemName}" before creating Draft PO.`;
  }
  const hasNothing = ordered.some(({ entry }) => toNumber(entry.qty) <= 0);
  return hasNothing ? 'All selected items must have Reorder Qty > 0.' : undefined;
}

interface DraftPoLine {
  item_id: RecordId;
  party_id: RecordId;
  qty: number;
  price: number;
}

export function draftLines(ordered: readonly OrderedItem[]): DraftPoLine[] {
  return ordered.map((each) => ({
    item_id: sentId(each.item.itemId),
    party_id: sentId(supplierOf(each)),
    qty: toNumber(each.entry.qty),
    price: toNumber(each.entry.price),
  }));
}

interface DraftPoResult {
  count: number;
  /** Empty where the service names none. */
  numbers: string;
}

/** None when the user has given it up. */
export async function createDraftPurchaseOrders(
  items: readonly DraftPoLine[],
): Promise<DraftPoResult | undefined> {
  const saving = { path: 'reports/stock-forecast/draft-po', foundIn: 'Purchase Order' };
  try {
    const sent = await saveRecord(saving, { items }, '');
    return sent && createdOrders(unwrapData(sent.answer));
  } finally {
    // They may be there although the answer was lost: whoever looks for them must find them.
    void invalidate('purchase-orders');
  }
}

/** A count of 0 is one; only an answer without any stands for a single order. */
export function createdOrders(answer: unknown): DraftPoResult {
  const told = recordOf(answer);
  const orders = Array.isArray(told.orders) ? told.orders.filter(isRecord) : undefined;
  const count = firstFilled(told, ['created_count', 'count']);
  const numbers = firstList(told, ['po_numbers']).map(textOf);
  const named = (orders ?? []).map(
    (order) => firstFilled(order, ['trans_number', 'po_no']) || `#${textOf(order.id)}`,
  );
  return {
    count: parseStoreNumber(count, orders?.length ?? 1),
    numbers: (numbers.length > 0 ? numbers : named).join(', '),
  };
}

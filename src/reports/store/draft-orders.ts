import { firstFilled, firstList, textOf, unwrapData } from '@/core/answers';
import { toNumber } from '@/core/decimal';
import { isRecord, recordOf } from '@/core/json';
import type { RecordId } from '@/core/record-id';
import { saveRecord } from '@/shared/form/record-save';
import { invalidate } from '@/shared/remembered';
import { isAtRisk, type StockForecastItem, sentId } from './stock-forecast';
import { parseStoreNumber } from './store-data';

/** What the user wants to order of the products in a forecast. */

/** As it stands in the fields of an order. */
export interface OrderValues {
  /** An emptied one orders nothing. */
  qty: string;
  price: string;
  party_id: string;
}

/** What was entered for a product. Whatever is left out follows the forecast. */
export interface OrderEntry extends Partial<OrderValues> {
  isTicked?: boolean;
  /** From here, since the screen was opened: a later forecast may not know of it yet. */
  isOrdered?: boolean;
}

/** By the ids of the products as text. */
export type OrderEntries = Readonly<Record<string, OrderEntry>>;

/** Always the same one: a line for which nothing was entered is not drawn anew with the others. */
const nothing: OrderEntry = {};

/** Takes the place of what was entered: the order has it. */
export const justOrdered: OrderEntry = {
  isTicked: false,
  isOrdered: true,
  qty: undefined,
  price: undefined,
  party_id: undefined,
};

const idOf = ({ itemId }: StockForecastItem) => String(itemId);

export function isTicked(item: StockForecastItem, entries: OrderEntries): boolean {
  return entries[idOf(item)]?.isTicked ?? isAtRisk(item);
}

/** For the next forecast that was asked for: what has just been ordered is not ticked again. */
export function startingEntries(before: OrderEntries): OrderEntries {
  const ordered = Object.entries(before).filter(([, { isOrdered }]) => isOrdered);
  return Object.fromEntries(ordered.map(([id]) => [id, justOrdered]));
}

/** For newer figures that nobody has asked for: they may take a tick away, but set none. */
export function renewedEntries(
  entries: OrderEntries,
  before: readonly StockForecastItem[],
  items: readonly StockForecastItem[],
): OrderEntries {
  const ticked = new Set(before.filter((item) => isTicked(item, entries)).map(idOf));
  const added = items.filter((item) => isTicked(item, entries) && !ticked.has(idOf(item)));
  return changedEntries(entries, added, { isTicked: false });
}

export function changedEntries(
  entries: OrderEntries,
  items: readonly StockForecastItem[],
  change: OrderEntry,
): OrderEntries {
  const changed = items.map((item) => [idOf(item), { ...entries[idOf(item)], ...change }]);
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
  return items
    .filter((item) => isTicked(item, entries))
    .map((item) => ({ item, entry: entries[idOf(item)] ?? nothing }));
}

export function orderValues({ item, entry }: OrderedItem): OrderValues {
  const { recommendedReorderQty, lastPurchasePrice, preferredPartyId } = item;
  return {
    qty: entry.qty ?? (recommendedReorderQty > 0 ? String(recommendedReorderQty) : ''),
    price: entry.price ?? String(lastPurchasePrice),
    party_id: entry.party_id ?? textOf(preferredPartyId),
  };
}

/** Why these products cannot be ordered yet. */
export function orderRefusal(ordered: readonly OrderedItem[]): string | undefined {
  const unassigned = ordered.find((each) => !orderValues(each).party_id);
  if (unassigned) {
    return `Assign a supplier for "${unassigned.item.itemName}" before creating Draft PO.`;
  }
  const hasNothing = ordered.some((each) => toNumber(orderValues(each).qty) <= 0);
  return hasNothing ? 'All selected items must have Reorder Qty > 0.' : undefined;
}

interface DraftPoLine {
  item_id: RecordId;
  party_id: RecordId;
  qty: number;
  price: number;
}

export function draftLines(ordered: readonly OrderedItem[]): DraftPoLine[] {
  return ordered.map((each) => {
    const { party_id, qty, price } = orderValues(each);
    return {
      item_id: sentId(each.item.itemId),
      party_id: sentId(party_id),
      qty: toNumber(qty),
      price: toNumber(price),
    };
  });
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

/*
 * Serves products, the kits made of them and their categories. Products and categories go through
 * collection, which is handed the checks for saving and removing. A kit is no record of its own
 * but a product with its components in kit_items, so the kit routes find that product, change it
 * in place and answer with names and stock worked out from the desk at that moment. itemAsSent
 * gives a product the same shape in lists and in kit answers.
 */
import { divideDecimal, sumDecimals } from '@/core/decimal';
import { collection } from '../collection';
import { type Api, bodyOf, type Desk, deskOf, type Request, text } from '../desk';
import { type DocumentRow, isOnLedger } from '../documents/kinds';
import { ok, refuse, refuseFields } from '../envelope';
import type { ItemRow, KitItemRow } from '../sample/products';
import { lotsAfter, movements, type OpeningStockRow } from '../stock/stock';
import { voucherTypes } from '../vouchers/voucher-types';

/** What the firm trades in, and the kits that it puts together. */
export default function products(api: Api): void {
  collection<ItemRow>(api, {
    path: 'items',
    search: ['item_name', 'item_code', 'hsn_code'],
    filters: {
      // Asks for rows that tell how they are kept in stock, services among them.
      stock_eff: () => true,
      // Whole ids are compared as text, so "12,30" leaves out 12 and 30 but keeps 1 and 3.
      exclude_ids: (item, ids) => !ids.split(',').includes(text(item.id)),
      kit_stock_mode: (item, mode) => text(item.kit_stock_mode) === mode,
    },
    show: itemAsSent,
    save: (sent) => {
      if (!text(sent.item_name)) throw refuseFields({ item_name: 'Product name is required.' });
      return sent;
    },
    remove: (item, desk) => {
      if (isInUse(item, desk)) throw refuse(`${item.item_name} is in use and must stay.`);
    },
  });
  addKits(api);
  collection(api, {
    path: 'categories',
    search: ['category_name'],
    perPage: Number.POSITIVE_INFINITY,
    // A category is held by products in it and by categories directly below it; removing it
    // earlier would leave their category_id or parent_id pointing at nothing.
    remove: ({ id, category_name }, desk) => {
      const isUsed =
        desk.read<ItemRow>('items').some(({ category_id }) => category_id === id) ||
        desk.read('categories').some(({ parent_id }) => Number(parent_id) === id);
      if (isUsed) throw refuse(`${category_name} holds products or categories and must stay.`);
    },
  });
}

function addKits(api: Api): void {
  const path = '/items/:id{[0-9]+}/kit';
  // Both kit routes answer through this, so a saved kit comes back just as a later read would show
  // it.
  const kitAsSent = (item: ItemRow, desk: Desk) => {
    const components = item.kit_items ?? [];
    return ok({
      item: itemAsSent(item, desk),
      kit_items: components.map((component) => componentAsSent(component, desk)),
      availability: { available_qty: buildable(components, desk) },
    });
  };
  api.get(path, (request) => kitAsSent(itemOf(request), deskOf(request)));
  api.post(path, (request) => {
    const { kit_stock_mode, kit_price_type, sales_price, kit_items } = bodyOf(request);
    // This runs before the product is looked up or touched, so a refused body leaves the kit as it
    // was.
    if (!Array.isArray(kit_items) || kit_items.length === 0) {
      throw refuse('A kit is made of at least one product.');
    }
    const item = itemOf(request);
    // The sales price is kept under two names, and both are written together so that they agree.
    const settings = { kit_stock_mode, kit_price_type, sales_price, price: sales_price };
    // Object.assign writes into the stored product itself. The old component list is replaced
    // whole, not merged, so a body has to carry all the components and settings.
    return kitAsSent(Object.assign(item, settings, { kit_items }), deskOf(request));
  });
}

/**
 * A product is in use when opening stock, a line of any voucher type or another product's kit
 * names it. Lines for which isOnLedger holds do not count, even if their item_id happens to equal
 * the product's id.
 */
function isInUse({ id }: ItemRow, desk: Desk): boolean {
  const names = ({ item_id }: { item_id?: unknown }) => Number(item_id) === id;
  const vouchers = voucherTypes().flatMap(({ table }) => desk.read<DocumentRow>(table));
  return (
    desk.read<OpeningStockRow>('opening-stock').some(names) ||
    vouchers.some(({ itemList = [] }) =>
      itemList.some((line) => names(line) && !isOnLedger(line)),
    ) ||
    desk
      .read<ItemRow>('items')
      .some(({ kit_items = [] }) => kit_items.some((part) => part.component_item_id === id))
  );
}

/** The product that a path names, to be changed in place. */
export function itemOf(request: Request): ItemRow {
  const item = deskOf(request).find<ItemRow>('items', request.req.param('id'));
  if (!item) throw refuse('Record not found.', 404);
  return item;
}

/**
 * The component list is taken out here, and the kit answer sends it separately. Names are looked
 * up from their ids at each call, so a renamed category shows at once; an id that finds nothing
 * gives an empty name.
 */
export function itemAsSent({ kit_items: _, ...item }: ItemRow, desk: Desk) {
  return {
    ...item,
    category_name: desk.find('categories', item.category_id)?.category_name ?? '',
    unit_name: desk.find('units', item.unit_id)?.unit_name ?? '',
    preferred_supplier_name: desk.find('parties', item.preferred_supplier_id)?.party_name ?? '',
  };
}

function componentAsSent(component: KitItemRow, desk: Desk) {
  const item = desk.find<ItemRow>('items', component.component_item_id);
  return {
    ...component,
    item_name: item?.item_name ?? '',
    item_code: item?.item_code ?? '',
    unit_name: desk.find('units', component.unit_id)?.unit_name ?? '',
    stock_eff: item?.stock_eff ?? 1,
    item_purchase_price: item?.purchase_price ?? 0,
  };
}

/** How many whole kits the components in stock allow. Services are always at hand. */
function buildable(components: KitItemRow[], desk: Desk): number | null {
  // Only a stock_eff of exactly 0 takes a component out of the count. One whose product is not
  // found stays in.
  const kept = components.filter(
    ({ component_item_id: id }) => desk.find<ItemRow>('items', id)?.stock_eff !== 0,
  );
  // With nothing to count, null says that stock sets no limit, which differs from 0, no kit
  // possible. It also keeps Math.min from running on an empty list, where it would give Infinity.
  if (kept.length === 0) return null;
  const lots = lotsAfter(movements(desk, ...kept.map((component) => component.component_item_id)));
  const kits = kept.map(({ component_item_id: id, qty }) => {
    const there = lots.filter(({ item_id }) => item_id === id);
    // Lots of one product are added up before dividing. With 7 in stock and 2 per kit, 3.5 rounds
    // down to 3. Plain floating point would make 0.6 / 0.2 slightly less than 3 and lose a kit.
    return Math.floor(divideDecimal(sumDecimals(there.map((lot) => lot.qty)), qty));
  });
  // The scarcest component decides: if one allows 3 kits and another 2, the answer is 2. Stock
  // below zero counts as no kits.
  return Math.max(0, Math.min(...kits));
}

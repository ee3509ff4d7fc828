/*
 * Keeps the tree of storage locations and reports the lots lying in them. Both the removal of a
 * location and the stock list rest on lotsInStock, which works the lots out from stock movements,
 * so no quantity is kept on a location itself.
 */
import type { Row } from '../books';
import { now } from '../calendar';
import { collection, listAnswer } from '../collection';
import { type Api, type Desk, deskOf, text } from '../desk';
import { refuse, refuseFields } from '../envelope';
import type { ItemRow } from '../sample/products';
import { type Lot, lotsAfter, movements } from '../stock/stock';

/**
 * An endless page, so that lists come whole.
 */
const wholeList = { perPage: Number.POSITIVE_INFINITY };

/** The places of the store, and what lies there. */
export default function locations(api: Api): void {
  // The same table answers under two paths, with the same rules for both.
  for (const path of ['locations', 'stock-journal/locations']) {
    collection(api, {
      path,
      table: 'locations',
      ...wholeList,
      unique: { location_name: 'This location exists already.' },
      save: locationFrom,
      // Lots of any product count, as no item is passed.
      remove: ({ id, location_name }, desk) => {
        if (lotsInStock(desk).some((lot) => lot.location_id === id)) {
          throw refuse(`${location_name} holds stock and must stay.`);
        }
      },
    });
  }

  api.get('/stock-journal/location-stock', (request) => {
    const desk = deskOf(request);
    const query = request.req.query();
    const fields = ['location_id', 'batch_no', 'unique_id'] as const;
    // A field that the query leaves out or empty does not narrow the list.
    const lots = lotsInStock(desk, query.item_id).filter((lot) =>
      fields.every((field) => !query[field] || text(lot[field]) === query[field]),
    );
    return listAnswer(lots, query, wholeList);
  });
}

function locationFrom(sent: Row, old: Row | undefined, desk: Desk): Row {
  // Climbs from the new parent to the top. If 3 is put under 5 while 5 lies under 3, the climb
  // meets 3 again and is refused. It ends at a location without a parent, where the id becomes 0
  // or NaN.
  const parents = [sent.id];
  for (let id = Number(sent.parent_id); id; id = Number(desk.find('locations', id)?.parent_id)) {
    if (parents.includes(id)) {
      throw refuseFields({ parent_id: 'A location cannot lie within itself.' });
    }
    parents.push(id);
  }
  return { ...sent, created_at: old?.created_at ?? now() };
}

/** The lots that still hold something, with the names that people know them by. */
function lotsInStock(desk: Desk, itemId?: string) {
  const named = (lot: Lot) => {
    const item = desk.find<ItemRow>('items', lot.item_id);
    const location = desk.find('locations', lot.location_id);
    return {
      ...lot,
      item_code: item?.item_code ?? '',
      item_name: item?.item_name ?? '',
      location_name: location?.location_name ?? '',
    };
  };
  // Without an item the movements of all products are taken. Lots used up or below zero are
  // dropped before the names are looked up.
  return lotsAfter(movements(desk, ...(itemId ? [itemId] : [])))
    .filter(({ qty }) => qty > 0)
    .map(named);
}

import { sumDecimals } from '@/core/decimal';
import { collection, listAnswer } from '../collection';
import { type Api, type Desk, deskOf, text } from '../desk';
import { ok } from '../envelope';
import type { ItemRow } from '../sample/products';
import { type Lot, lotsAfter, movements } from '../stock';

const wholeList = { perPage: Number.POSITIVE_INFINITY };

/** The places of the store, and what lies there. */
export default function locations(api: Api): void {
  collection(api, { path: 'locations', ...wholeList });
  collection(api, { path: 'stock-journal/locations', table: 'locations', ...wholeList });

  api.get('/stock-journal/location-stock', (request) => {
    const desk = deskOf(request);
    const query = request.req.query();
    const fields = ['location_id', 'batch_no', 'unique_id'] as const;
    const lots = lotsInStock(desk, query.item_id).filter((lot) =>
      fields.every((field) => !query[field] || text(lot[field]) === query[field]),
    );
    return listAnswer(lots, query, wholeList);
  });
  api.get('/reports/batch-serial-stock', (request) => {
    const lots = lotsInStock(deskOf(request), request.req.query('item_id'));
    const total_qty = sumDecimals(lots.map(({ qty }) => qty));
    return ok({ total_lots: lots.length, total_qty, lots });
  });
}

/** The lots that still hold something, with the names that people know them by. */
function lotsInStock(desk: Desk, itemId: string | undefined) {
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
  return lotsAfter(movements(desk, ...(itemId ? [itemId] : [])))
    .filter(({ qty }) => qty > 0)
    .map(named);
}

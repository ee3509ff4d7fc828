import { collection, listAnswer } from '../collection';
import { type Api, type Desk, deskOf, text } from '../desk';
import type { LotRow } from '../sample/masters';
import type { ItemRow } from '../sample/products';

const wholeList = { perPage: Number.POSITIVE_INFINITY };

/** The places of the store, and what lies there. */
export default function locations(api: Api): void {
  collection(api, { path: 'locations', ...wholeList });
  collection(api, { path: 'stock-journal/locations', table: 'locations', ...wholeList });

  api.get('/stock-journal/location-stock', (request) => {
    const desk = deskOf(request);
    const query = request.req.query();
    const fields = ['item_id', 'location_id', 'batch_no', 'unique_id'];
    const lots = desk
      .rows<LotRow>('lots')
      .filter((lot) => lot.qty > 0)
      .filter((lot) => fields.every((field) => !query[field] || text(lot[field]) === query[field]));
    return listAnswer(lots, query, wholeList, (lot) => named(lot, desk));
  });
}

function named({ id: _, ...lot }: LotRow, desk: Desk) {
  const item = desk.find<ItemRow>('items', lot.item_id);
  const location = desk.find('locations', lot.location_id);
  return {
    ...lot,
    item_code: item?.item_code ?? '',
    item_name: item?.item_name ?? '',
    location_name: location?.location_name ?? '',
  };
}

/*
 * Answers the stock reports, which are read from the desk and the query, and carries out what
 * follows from the forecast: advice, a preferred supplier and draft purchase orders. Draft lines
 * are grouped by supplier, and orderFrom turns each group into a document through createDocument,
 * with a number, a tax class and the rates of the products.
 */
import { today } from '../calendar';
import { type Api, bodyOf, type Desk, deskOf, text } from '../desk';
import { kindOf } from '../documents/kinds';
import { documentType } from '../documents/posting';
import { classFor } from '../documents/record';
import { ok, refuse } from '../envelope';
import { placed } from '../places';
import type { PartyRow } from '../sample/parties';
import { conversions, type ItemRow } from '../sample/products';
import { demandAdvisory, stockForecast } from '../stock/stock-forecast';
import {
  batchSerialStock,
  expiryStock,
  productHistory,
  stockInHand,
  stockRegister,
} from '../stock/stock-reports';
import { asNumbered } from '../vouchers/voucher-series';
import { nextNumber } from '../vouchers/voucher-types';
import { createDocument } from './documents';

/**
 * The keys end the report paths, and each function takes the desk and the query. Item history
 * stays out because it can come back empty-handed and then needs a 404.
 */
const reports = {
  'stock-summary': stockRegister,
  'stock-in-hand': stockInHand,
  'batch-serial-stock': batchSerialStock,
  'expiry-stock': expiryStock,
  'stock-forecast': stockForecast,
};

/** What lies in the store, where it went, and what has to be ordered. */
export default function storeReports(api: Api): void {
  for (const [name, report] of Object.entries(reports)) {
    api.get(`/reports/${name}`, (request) => ok(report(deskOf(request), request.req.query())));
  }
  api.get('/reports/item-history', (request) => {
    const history = productHistory(deskOf(request), request.req.query());
    if (!history) throw refuse('Product not found.', 404);
    return ok(history);
  });
  // The id in the path is text, so the stored one is turned into text before comparing. A product
  // without conversions gets an empty list, not a refusal.
  api.get('/items/:id{[0-9]+}/conversions', (request) =>
    ok(conversions.filter(({ item_id }) => text(item_id) === request.req.param('id'))),
  );

  api.post('/reports/stock-forecast/advisory', (request) =>
    ok(demandAdvisory(bodyOf(request).critical_items)),
  );
  api.post('/reports/stock-forecast/assign-supplier', (request) => {
    const { item_id, party_id } = bodyOf(request);
    const desk = deskOf(request);
    const item = desk.find<ItemRow>('items', item_id);
    const party = desk.find('parties', party_id);
    // Both rows must exist before anything is assigned, so an unknown id changes nothing. The
    // party's own id is stored, not the value that was sent.
    if (!item || !party) throw refuse('Please select a product and its supplier.');
    item.preferred_supplier_id = party.id;
    return ok(null, 'Supplier assigned successfully.');
  });
  api.post('/reports/stock-forecast/draft-po', (request) => {
    const { items } = bodyOf(request);
    // Anything but a list counts as an empty one and meets the same refusal.
    const lines: Line[] = Array.isArray(items) ? items : [];
    if (lines.length === 0) throw refuse('Please select at least one product.');
    // Ids are made numbers before duplicates are dropped, so '29' and 29 are one supplier. Lines
    // for 29, 29 and 33 give two orders, in the order in which the suppliers first appear.
    const suppliers = [...new Set(lines.map(({ party_id }) => Number(party_id)))];
    const orders = suppliers.map((id) => {
      const own = lines.filter(({ party_id }) => Number(party_id) === id);
      return orderFrom(deskOf(request), id, own);
    });
    return ok({ created_count: orders.length, orders }, 'Draft orders created successfully.');
  });
}

/**
 * The fields come straight from the request body, so their types are left open.
 */
interface Line {
  item_id: unknown;
  party_id: unknown;
  qty: unknown;
  price: unknown;
}

/** An order like any other, to be looked through before it is sent. */
function orderFrom(desk: Desk, partyId: number, lines: readonly Line[]) {
  const kind = kindOf('POrd');
  const party = desk.find<PartyRow>('parties', partyId);
  if (!kind || !party) throw refuse('Please select a supplier that exists.');
  // The number is worked out from the orders on the desk, so it is read anew for each supplier,
  // after the order before it has been created.
  const number = nextNumber(asNumbered(documentType(kind), desk), desk.read(kind.path), desk.year);
  // The tax class is chosen from the party's place and the firm for this kind of document, not
  // taken from the request.
  const { id, trans_number } = createDocument(kind.path, desk, {
    ...number,
    trans_date: today(),
    party_id: party.id,
    tax_class_id: classFor(placed(party), desk.firm, kind),
    remark: 'From the stock forecast',
    itemData: lines.map(({ item_id, qty, price }) => {
      // Quantity and price come from the line, but the tax rates come from the product's own row.
      // If the product is not found, both rates are left undefined.
      const item = desk.find<ItemRow>('items', item_id);
      return { item_id, qty, price, gst_per: item?.gst_per, tax_4_per: item?.tax_4_per };
    }),
  });
  return { id, trans_number };
}

/*
 * Takes in a scanned bill as a draft and lets the user match its supplier and items with the
 * firm's own records. The scan route stores the draft in the desk; each correction finds it again
 * by draft_id, changes it in place and sends it back. Two search routes offer the suppliers and
 * items to link.
 */
import { type Api, bodyOf, type Desk, deskOf, text } from '../desk';
import { ok, refuse } from '../envelope';
import type { PartyRow } from '../sample/parties';
import type { ItemRow } from '../sample/products';
import {
  addItem,
  addSupplier,
  linkItem,
  linkSupplier,
  readBill,
  type ScannedBill,
} from '../scanned-bills';

type Body = Record<string, unknown>;

/** Bills that Corvel reads. Every correction answers with the whole of it anew. */
export default function scannedBills(api: Api): void {
  // The id is repeated as draftId, the value that later corrections must send back as draft_id.
  const answerWith = (bill: ScannedBill) => ok({ ...bill, draftId: bill.id });

  api.post('/ai/document/scan-invoice', async (request) => {
    const { invoice_file: file } = await request.req.parseBody();
    // A form field can also arrive as plain text or not at all, so anything but a file is refused
    // before a draft is made.
    if (!(file instanceof File)) throw refuse('No bill has come.');
    const desk = deskOf(request);
    // Only the file's name is passed on; the contents are not read here.
    const bill = readBill(desk, file.name);
    // The draft has to be in the table before the answer goes out, or the first correction would
    // not find it.
    desk.rows('scanned-bills').push(bill);
    return answerWith(bill);
  });

  // Wraps a correction in the steps they share: find the draft, change it, answer with it. The
  // correct function returns nothing, so its work must be done on the bill it is given.
  const corrects = (name: string, correct: (bill: ScannedBill, body: Body, desk: Desk) => void) =>
    api.post(`/ai/document/${name}`, (request) => {
      const desk = deskOf(request);
      const body = bodyOf(request);
      const bill = desk.find<ScannedBill>('scanned-bills', body.draft_id);
      if (!bill) throw refuse('This bill is not there any more.', 422);
      correct(bill, body, desk);
      return answerWith(bill);
    });
  corrects('link-supplier', (bill, { party_id }, desk) =>
    linkSupplier(bill, desk.find('parties', party_id)),
  );
  corrects('link-item', (bill, { item_index, item_id }, desk) =>
    linkItem(bill, item_index, desk.find('items', item_id)),
  );
  // The supplier is created first, because the link needs the new record.
  corrects('quick-add-supplier', (bill, body, desk) => linkSupplier(bill, addSupplier(desk, body)));
  corrects('quick-add-item', (bill, body, desk) =>
    linkItem(bill, body.item_index, addItem(desk, body)),
  );
  corrects('quick-add-all-items', (bill, _, desk) => {
    for (const [index, line] of bill.items.entries()) {
      // Lines that already have a match are left alone, so no second product is made for them. The
      // line's rate becomes the new product's price, and its position serves as the item index.
      if (!line.matched_item_id)
        linkItem(bill, index, addItem(desk, { ...line, price: line.rate }));
    }
  });

  // The names are fetched at each request, so records added a moment ago can be found.
  const finds = (what: string, names: (desk: Desk) => { id: number; text: string }[]) =>
    api.post(`/ai/document/search-${what}`, (request) => {
      const wanted = text(bodyOf(request).q).toLowerCase();
      // Both sides are in lower case, and the sought text may stand anywhere in the name. An empty
      // search matches all rows.
      const found = names(deskOf(request)).filter((row) => row.text.toLowerCase().includes(wanted));
      // At most the first 20 matches are sent, in the order of the table.
      return ok({ results: found.slice(0, 20) });
    });
  finds('suppliers', (desk) =>
    desk
      .read<PartyRow>('parties')
      .filter(({ party_category }) => party_category === 2)
      .map(({ id, party_name }) => ({ id, text: party_name })),
  );
  finds('items', (desk) =>
    desk.read<ItemRow>('items').map(({ id, item_name }) => ({ id, text: item_name })),
  );
}

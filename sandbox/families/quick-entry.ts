/*
 * Feeds a quick entry screen: short lists of customers, suppliers and products, and one route that
 * takes a whole document. The posted body is filled up by wholeDocument with the number, tax class
 * and expense fields of its kind, then handed to createDocument, the same entry point that the
 * documents module offers.
 */
import { listAnswer } from '../collection';
import { type Api, bodyOf, type Desk, deskOf, text } from '../desk';
import { type DocumentKind, documentKinds } from '../documents/kinds';
import { documentType } from '../documents/posting';
import { ok, refuse, refuseFields } from '../envelope';
import { partyAsSent } from '../parties';
import type { PartyRow } from '../sample/parties';
import type { ItemRow } from '../sample/products';
import { asNumbered } from '../vouchers/voucher-series';
import { nextNumber, yearOf } from '../vouchers/voucher-types';
import { createDocument } from './documents';
import { itemAsSent } from './products';

/** Whole documents in one request, and the short lists that they are entered from. */
export default function quickEntry(api: Api): void {
  // The keys become the paths and the numbers are matched against party_category.
  const categories = { customer: 1, supplier: 2 };
  for (const [path, category] of Object.entries(categories)) {
    api.get(`/${path}`, (request) => {
      const desk = deskOf(request);
      const parties = desk
        .read<PartyRow>('parties')
        .filter(({ party_category }) => party_category === category);
      // The party's name is sent a second time as name, beside the fields of partyAsSent.
      return listAnswer([...parties], request.req.query(), {}, (party) => ({
        ...partyAsSent(party, desk),
        name: party.party_name,
      }));
    });
  }
  api.get('/product', (request) => {
    const desk = deskOf(request);
    const items = [...desk.read<ItemRow>('items')];
    return listAnswer(items, request.req.query(), {}, (item) => itemAsSent(item, desk));
  });
  api.post('/vouchers/:type', (request) => {
    // The type in the path is matched with a kind's formData, while the document is stored under
    // that kind's path.
    const kind = documentKinds.find(({ formData }) => formData === request.req.param('type'));
    if (!kind) throw refuse('Voucher type not found.', 404);
    const desk = deskOf(request);
    return ok(createDocument(kind.path, desk, wholeDocument(bodyOf(request), kind, desk)));
  });
}

const freight = 'exp_3_amount';

/** A document with the fields that its own form would have sent. */
function wholeDocument(
  { doc_no, trans_date, expense_amount, remarks, ...sent }: Record<string, unknown>,
  kind: DocumentKind,
  desk: Desk,
) {
  // The date comes first because the year, and through it the next number, is worked out from it.
  if (!text(trans_date)) throw refuseFields({ trans_date: 'Date is required.' });
  // The fixed fields follow the sent ones, so an id in the body is overridden by 0. The date is
  // written under trans_date and under the kind's own date field.
  const dated = { ...sent, id: 0, trans_date, [kind.dateField]: trans_date };
  const type = asNumbered(documentType(kind), desk);
  // Counted among the stored documents of this kind, within the year that the date falls in.
  const next = nextNumber(type, desk.read(kind.path), yearOf(dated, type));
  const number = text(doc_no);
  // A doc_no of "A-7" is kept as it stands, with an empty prefix and number 0; without one, the
  // parts of the next number are used. With a defaultClassId of 9, a tax_type of 2 gives class 10,
  // and any other or missing value gives 9.
  return {
    ...dated,
    ...(number ? { trans_prefix: '', trans_no: 0, trans_number: number } : next),
    [kind.numberField]: number || next.trans_number,
    // The first class of a side is for trade within the state, the second one for other states.
    tax_class_id: kind.defaultClassId + Number(Number(sent.tax_type) === 2),
    expenseData: { [freight]: expense_amount },
    remark: remarks,
  };
}

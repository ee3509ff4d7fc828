import { listAnswer } from '../collection';
import { type Api, deskOf, text } from '../desk';
import { type DocumentRow, documentKinds, isBooked } from '../documents/kinds';
import { withPayment } from '../documents/posting';

/** The invoices of a party that are open, oldest first: what it owes, or with "purchase" what it is owed. */
export default function bills(api: Api): void {
  api.get('/parties/:id{[0-9]+}/pending-invoices', (request) => {
    const desk = deskOf(request);
    const query = request.req.query();
    const side = query.type === 'purchase' ? 'credit' : 'debit';
    const searched = text(query.search).toLowerCase();
    const isWanted = (row: Readonly<DocumentRow>) =>
      isBooked(row) &&
      text(row.party_id) === request.req.param('id') &&
      [row.trans_number, row.doc_no].some((number) =>
        text(number).toLowerCase().includes(searched),
      );
    const invoices = documentKinds
      // What a note corrects is no other note.
      .filter(
        ({ partySide, returnType }) => partySide === side && !(returnType && query.order_type),
      )
      .flatMap((kind) =>
        desk
          .read<DocumentRow>(kind.path)
          .filter(isWanted)
          .map((row) => withPayment(row, kind, desk)),
      )
      // A note may correct an invoice that has been paid.
      .filter(({ is_paid }) => !is_paid || query.order_type)
      .sort((a, b) => a.trans_date.localeCompare(b.trans_date));
    return listAnswer(invoices, query, {}, ({ itemList, ...invoice }) => ({
      ...invoice,
      pending_amount: invoice.balance_amount,
    }));
  });
}

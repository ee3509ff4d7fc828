/*
 * Keeps the follow-ups of sales and purchase enquiries, with the same routes for both. Each kind
 * has its own table, whose rows point to their enquiry through `main_ref_id`. Saving a follow-up
 * also changes the enquiry's status through the map given for its kind; deleting one leaves the
 * enquiry as it is.
 */
import { nextId, type Row, removeRow, seedTable } from '../books';
import { type Api, bodyOf, type Desk, deskOf, type Request, text } from '../desk';
import type { DocumentRow } from '../documents/kinds';
import { ok, refuse } from '../envelope';
import { isSampleFirm } from '../sample/firms';
import { sampleFollowUps } from '../sample/follow-ups';

const tableOf = (path: string) => `${path}/followups`;

/** The contacts about an enquiry, which move it along. */
export default function followUps(api: Api): void {
  // A completed enquiry of a customer has been answered; one to a supplier can only be closed.
  addFollowUps(api, 'sales-enquiries', { '2': 1, '3': 3 });
  addFollowUps(api, 'purchase-enquiries', { '2': 3, '3': 3 });
  seedTable(tableOf('sales-enquiries'), (firm, _, others) =>
    isSampleFirm(firm) ? sampleFollowUps(others.read('sales-enquiries')) : [],
  );
}

function addFollowUps(api: Api, path: string, statuses: Record<string, number>): void {
  const table = tableOf(path);
  const found = <T extends Row>(desk: Desk, name: string, id: unknown): T => {
    const row = desk.find<T>(name, id);
    if (!row) throw refuse('Record not found.', 404);
    return row;
  };
  const enquiryOf = (request: Request) =>
    found<DocumentRow>(deskOf(request), path, request.req.param('id'));

  api.get(`/${path}/:id{[0-9]+}/followups`, (request) => {
    const { id } = enquiryOf(request);
    const rows = deskOf(request)
      .read(table)
      .filter(({ main_ref_id }) => main_ref_id === id);
    const timeOf = (row: Row) => text(row.date_time_col_1);
    // Latest first by the text of the date and time; rows of the same time show the higher id
    // first.
    return ok(rows.sort((a, b) => timeOf(b).localeCompare(timeOf(a)) || b.id - a.id));
  });
  api.post(`/${path}/:id{[0-9]+}/followups`, (request) => {
    const desk = deskOf(request);
    const enquiry = enquiryOf(request);
    // The id is taken out of the sent fields so that a blank one cannot overwrite the new row's
    // number.
    const { id, ...sent } = bodyOf(request);
    const rows = desk.rows(table);
    const row = text(id) ? found(desk, table, id) : { id: nextId(rows) };
    // An edited row is already in the table, and only a new one is added.
    if (!rows.includes(row)) rows.push(row);
    Object.assign(row, sent, {
      main_ref_id: enquiry.id,
      followup_note: sent.note,
      followup_by_name: desk.find('users', sent.followup_by)?.emp_name,
    });
    const status = text(sent.followup_status);
    if (status === '1') enquiry.approve_by = desk.account.id;
    // Status '2' sets a sales enquiry to 1 but a purchase enquiry to 3. A status that is not in
    // the map, such as '1', leaves `trans_status` unchanged.
    enquiry.trans_status = statuses[status] ?? enquiry.trans_status;
    return ok(row, 'Saved successfully.');
  });
  api.delete(`/${path}/followups/:id`, (request) => {
    const desk = deskOf(request);
    // An unknown id is refused with 404 before anything is removed.
    removeRow(desk.rows(table), found(desk, table, request.req.param('id')));
    return ok(null, 'Deleted successfully.');
  });
}

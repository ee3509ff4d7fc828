/*
 * Serves every kind of business document with the same set of routes, varied by the flags of its
 * kind. Records go through the shared collection, which calls back for filters, display, saving
 * and follow-up work. A document is built and checked by one function, whether it is posted,
 * edited or revised, and the documents it was drawn from are settled afterwards. Payment state is
 * worked out when a document is read. The creators are gathered while the routes are registered,
 * so other code can create documents only after that.
 */
import { nextId } from '../books';
import { type Create, collection } from '../collection';
import { firmDecimals } from '../decimals';
import { type Api, bodyOf, type Desk, deskOf, type Request, stampOf, text } from '../desk';
import { expensesOf, lineWithAmounts, summaryOf, totalsOf } from '../documents/amounts';
import {
  type DocumentKind,
  type DocumentLine,
  type DocumentRow,
  documentKinds,
} from '../documents/kinds';
import { pendingLines, pendingTable, settleSources } from '../documents/pending';
import { documentType, withPayment } from '../documents/posting';
import { documentFrom, type Masters } from '../documents/record';
import { ok, refuse, refuseFields } from '../envelope';
import { placed } from '../places';
import type { PartyRow } from '../sample/parties';
import type { TaxClassRow } from '../sample/taxes';
import { goodsOf, requireStock } from '../stock/stock';
import { followSettlements } from '../vouchers/settlements';
import { asNumbered } from '../vouchers/voucher-series';
import { fileVouchers, nextNumber, requireFreeNumber, seriesOf } from '../vouchers/voucher-types';

/**
 * Filled once per kind when the routes are added. A path that is not in it is answered with 404 by
 * createDocument.
 */
const creators = new Map<string, Create<DocumentRow>>();

/** Keeps a new document as a POST to its path does. */
export function createDocument(path: string, ...sent: Parameters<Create<DocumentRow>>) {
  const create = creators.get(path);
  if (!create) throw refuse(`There are no ${path}.`, 404);
  return create(...sent);
}

/** The documents from enquiry to invoice on both sides, the notes, and GST expenses and incomes. */
export default function documents(api: Api): void {
  for (const kind of documentKinds) {
    fileVouchers(documentType(kind));
    addFormData(api, kind);
    addPending(api, kind);
    addStatus(api, kind);
    if (kind.onLedgers) addLedgerLines(api, kind);
    // Only codes that end in Quot or Ord get an approval route, and only those in Quot can be
    // revised.
    if (/(Quot|Ord)$/.test(kind.code)) addApproval(api, kind);
    if (kind.code.endsWith('Quot')) addRevisions(api, kind);
    creators.set(kind.path, addRecords(api, kind));
  }
  // Works out the totals of a form that is still being filled in and stores nothing. A tax class
  // that is not found counts as tax type 1.
  api.post('/transactions/calculate', (request) => {
    const { itemData, tax_class_id, apply_round, expenseData } = bodyOf(request);
    const desk = deskOf(request);
    const places = firmDecimals(desk).amount;
    const taxClass = desk.find<TaxClassRow>('tax-classes', tax_class_id);
    const lines = (Array.isArray(itemData) ? itemData : []).map((line) =>
      lineWithAmounts(line, taxClass?.tax_type ?? 1, places),
    );
    const totals = totalsOf(lines, apply_round, expensesOf(expenseData), places);
    return ok({ summary: summaryOf(totals) });
  });
}

function addRecords(api: Api, kind: DocumentKind): Create<DocumentRow> {
  return collection<DocumentRow>(api, {
    path: kind.path,
    yearBy: kind.dateField,
    newestBy: kind.dateField,
    // A quotation that has been revised leaves the lists. It can still be reached through the
    // history of its successor.
    isHidden: ({ revised_by }) => !!revised_by,
    search: ['trans_number', 'doc_no', 'party_name', 'net_amount'],
    filters: {
      tab: (row, tab, desk) => isUnder(tab, withPayment(row, kind, desk), kind),
      // The purchase enquiries send a number beside the tab, the others repeat it.
      status: (row, status, desk, query) =>
        query.tab !== undefined || isUnder(status, withPayment(row, kind, desk), kind),
      // Dates are compared as text, which gives the right order only with the year first. Both
      // ends of the range are included.
      start_date: (row, date) => text(row[kind.dateField]) >= date,
      end_date: (row, date) => text(row[kind.dateField]) <= date,
    },
    show: (row, desk, isList) => {
      const party = desk.read<PartyRow>('parties').find(({ id }) => id === row.party_id);
      const party_details = party && placed(party);
      const document = withPayment(row, kind, desk);
      const { itemList, termsData, sendsText, ...header } = document;
      // A list leaves the lines out and shows at most the first of them, where the kind asks for
      // it. The full lines, terms and summary come only with a single document.
      if (isList) return { ...header, ...(kind.listsGoods && firstGoods(itemList)), party_details };
      const isSummed = kind.onLedgers || kind.returnType;
      return {
        ...header,
        termsData,
        itemList: sendsText ? itemList.map((line) => JSON.stringify(line)) : itemList,
        party_details,
        ...(isSummed && { summary: summaryOf(document) }),
      };
    },
    save: (sent, old, desk) => saved(sent, old, desk, kind),
    answer: kind.answersRecord ? (record) => ({ record }) : undefined,
    // Runs after a change with the rows concerned. The sources are settled for every kind, the
    // settlements only for kinds that stand on a party's account.
    changed: (rows, desk) => {
      settleSources(desk, rows);
      if (kind.partySide) followSettlements(desk, kind.path, rows);
    },
  });
}

/**
 * A document without lines gives undefined fields, which JSON leaves out.
 */
function firstGoods([line]: DocumentLine[]) {
  return {
    item_name: line?.item_name,
    qty: line?.qty,
    unit_name: line?.unit_name,
    item_remark: line?.item_remark,
  };
}

function saved(
  sent: Record<string, unknown>,
  old: DocumentRow | undefined,
  desk: Desk,
  kind: DocumentKind,
): DocumentRow {
  // The stamps are spread last, so they win over fields of the same name in the request. Every
  // check below throws before the row is returned, so a refused document is never stored by the
  // caller.
  const row = documentFrom({ ...sent, ...stampOf(old, desk) }, old, kind, mastersOf(desk, kind));
  if (!desk.find('parties', row.party_id)) throw refuseFields({ party_id: 'Party is required.' });
  if (row.itemList.length === 0) throw refuseFields({ itemData: 'At least one item is required.' });
  requireFreeNumber(documentType(kind), row, desk.rows(kind.path));
  // An edited document hands over its former goods too; a new one has none to compare with.
  requireStock(desk, goodsOf(kind, row), old && goodsOf(kind, old));
  return row;
}

function mastersOf(desk: Desk, kind: DocumentKind): Masters {
  // Line ids are unique across all documents of a kind, not just within one. If the highest is 41,
  // the next lines get 42 and 43. The count is read afresh for every save, so a set of masters
  // must not be kept for a later one.
  const ids = desk.rows<DocumentRow>(kind.path).flatMap((row) => row.itemList.map(({ id }) => id));
  let lastLineId = ids.reduce((highest, id) => Math.max(highest, id), 0);
  return {
    places: firmDecimals(desk).amount,
    party: (id) => desk.find('parties', id),
    item: (id) => desk.find('items', id),
    unit: (id) => desk.find('units', id),
    taxClass: (id) => desk.find('tax-classes', id),
    nextLineId: () => {
      lastLineId += 1;
      return lastLineId;
    },
  };
}

/**
 * Which tab of its list a document stands under. Challans and receipts know no approval. Lists without tabs
 * ask by number: "0, 1".
 */
function isUnder(tab: string, row: DocumentRow, { code }: DocumentKind): boolean {
  // Number ignores the blank, so "0, 1" accepts status 0 and status 1.
  if (/^\d/.test(tab)) return tab.split(',').some((each) => Number(each) === row.trans_status);
  const isApproved = Number(row.approve_by) > 0 && code !== 'Dchl' && code !== 'Grn';
  // Approval splits only status 0: with an approver the document is under approved and confirmed,
  // without one under pending. Status 1 is completed and anything higher closed. An unknown tab
  // filters nothing.
  const tabs: Record<string, boolean> = {
    all: true,
    pending: row.trans_status === 0 && !isApproved,
    approved: row.trans_status === 0 && isApproved,
    confirmed: row.trans_status === 0 && isApproved,
    completed: row.trans_status === 1,
    closed: row.trans_status > 1,
  };
  return tabs[tab] ?? true;
}

function addFormData(api: Api, kind: DocumentKind): void {
  api.get(`/form-data/${kind.formData}`, (request) => {
    const desk = deskOf(request);
    const type = asNumbered(documentType(kind), desk);
    const series = seriesOf(type, desk.year);
    // Terms are offered when their type contains this word. Tax classes are matched by side as
    // well, except for notes that return something, which may use the classes of both sides.
    const side = kind.side === 2 ? 'Sales' : 'Purchase';
    return ok({
      vou_name_s: kind.code,
      series,
      next_number: { ...nextNumber(type, desk.read(kind.path), desk.year), series },
      lookups: {
        tax_classes: desk
          .read('tax-classes')
          .filter(({ is_active }) => is_active === 1)
          .filter(({ sp_type }) => kind.returnType || sp_type === kind.side),
        units: desk.read('units'),
        hsn: desk.read('hsn'),
        terms: desk.read('terms').filter(({ type }) => text(type).includes(side)),
        transports: desk.read('transports'),
        locations: desk.read('locations'),
      },
    });
  });
}

function addPending(api: Api, kind: DocumentKind): void {
  api.get(`/${kind.path}/pending`, (request) => {
    const rows = pendingLines(deskOf(request), kind, request.req.query('party_id'));
    // The kind decides the form of the answer: a finished HTML table or the rows in the envelope.
    return kind.pendingAsTable ? request.html(pendingTable(rows)) : ok(rows);
  });
}

/** What a note can take over of a voucher that is booked on ledgers. */
function addLedgerLines(api: Api, kind: DocumentKind): void {
  api.post(`/${kind.path}/pending-items`, (request) => {
    const row = deskOf(request).find<DocumentRow>(kind.path, bodyOf(request).id);
    if (!row) throw refuse('Record not found.', 404);
    return ok(row.itemList);
  });
}

/** Short close and re-open; the lists name the path either way round. */
function addStatus(api: Api, kind: DocumentKind): void {
  const change = (request: Request) => {
    const desk = deskOf(request);
    const row = desk.find<DocumentRow>(kind.path, request.req.param('id'));
    if (!row) throw refuse('Record not found.', 404);
    // Written straight into the stored row, so closing and re-opening are the same call with
    // another number.
    row.trans_status = Number(bodyOf(request).trans_status);
    // The settlements expect the rows before and after a change. This row was changed in place and
    // stands for both.
    if (kind.partySide) followSettlements(desk, kind.path, [row, row]);
    return ok(null, 'Status changed successfully.');
  };
  api.post(`/${kind.path}/status/:id`, change);
  api.post(`/${kind.path}/:id/status`, change);
}

/** An owner's decision: 1 approves the document, 2 closes it. */
function addApproval(api: Api, kind: DocumentKind): void {
  api.post(`/${kind.path}/:id/approve`, (request) => {
    const desk = deskOf(request);
    const row = desk.find<DocumentRow>(kind.path, request.req.param('id'));
    if (!row) throw refuse('Record not found.', 404);
    const { approve_date, approve_status, approve_note } = bodyOf(request);
    if (!approve_date) throw refuseFields({ approve_date: 'Approval date is required.' });
    Object.assign(row, { approve_date, approve_note });
    // Status 3 puts the document under the closed tab. Any answer other than 2 approves it by
    // recording the account, and the trans_status stays as it was. Date and note are kept in both
    // cases.
    if (Number(approve_status) === 2) row.trans_status = 3;
    else row.approve_by = desk.account.id;
    return ok(null, '');
  });
}

function addRevisions(api: Api, kind: DocumentKind): void {
  api.get(`/${kind.path}/:id/history`, (request) => {
    const rows = deskOf(request).read<DocumentRow>(kind.path);
    const revisions = [];
    // Walks backwards from the document asked for, each time to the row whose revised_by names the
    // current one. If 5 was replaced by 9 and 9 by 12, asking for 12 lists 12, 9, 5, and asking
    // for 9 lists 9, 5. An unknown id gives an empty list.
    let row = rows.find(({ id }) => text(id) === request.req.param('id'));
    while (row) {
      const { id, quote_rev_no, trans_date, net_amount, remark } = row;
      revisions.push({ id, quote_rev_no, trans_date, net_amount, remark });
      row = rows.find(({ revised_by }) => revised_by === id);
    }
    return ok(revisions);
  });
  api.post(`/${kind.path}/:id/revise`, (request) => {
    const desk = deskOf(request);
    const rows = desk.rows<DocumentRow>(kind.path);
    const before = desk.find<DocumentRow>(kind.path, request.req.param('id'));
    // Only the latest revision can be revised, so each quotation has at most one successor and the
    // history stays a single chain.
    if (!before || before.revised_by) throw refuse('This quotation has been revised already.', 409);
    const id = nextId(rows);
    // Marked before the new row is checked, so the checks in saved already find the old quotation
    // replaced. The id must therefore be fixed beforehand.
    before.revised_by = id;
    try {
      // A quotation that was never revised counts as 0, so its first revision is number 1.
      const quote_rev_no = Number(before.quote_rev_no ?? 0) + 1;
      const { itemList, revised_by, ...header } = before;
      // The request overrides the old header, but not the new id or the revision number. The old
      // revised_by is left out, as the new row has no successor.
      const sent = { ...header, ...bodyOf(request), id, quote_rev_no };
      // Its lines stay the same ones: what was ordered of them is not offered again.
      rows.push(saved(sent, { ...before, approve_by: 0 }, desk, kind));
    } catch (error) {
      // A refused revision takes the mark back; otherwise the old quotation would be hidden behind
      // a row that does not exist.
      delete before.revised_by;
      throw error;
    }
    // Both rows are passed, the replaced one and the new one that was just pushed to the end.
    settleSources(desk, [before, rows.at(-1)]);
    return ok(rows.at(-1), 'Quotation revised successfully.');
  });
}

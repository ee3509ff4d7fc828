/*
 * Plays the government portals for e-way bills and e-invoices on the sandbox's own documents. A
 * request names a document, `documentOf` finds its row, and the filing routes write numbers and a
 * status straight onto that row. The print routes go the other way and find the row by a number
 * filed earlier. Numbers are derived from the document itself, so filing again gives the same
 * ones. Generating checks the form first; syncing files without that check.
 */
import { type Api, bodyOf, type Desk, deskOf, type Request, text } from '../desk';
import { type DocumentKind, type DocumentRow, kindOf } from '../documents/kinds';
import { ok, refuse, refuseFields } from '../envelope';
import { abroad, placed } from '../places';
import { pdfAnswer, printPdf } from '../print/pdf';
import { taxedDocument } from '../print/taxed-document';

type Fields = Record<string, unknown>;

/** Where the documents stand that are no invoices, by the portals' code for their kind. */
const tables: Record<string, string> = { CRN: 'credit-notes', DBN: 'debit-notes' };
const invoices = 'sales-invoices';

/** The portals of e-way bills and e-invoices, which take whatever is complete. */
export default function eBills(api: Api): void {
  addLookups(api);
  addEwayBills(api);
  addEInvoices(api);
}

/** What the portals count: note 5 and invoice 5 are two documents to them. */
function serialOf({ id, vou_name_s }: DocumentRow): number {
  // The position in the list shifts the id: invoice 5 stays 5, credit note 5 becomes 10005 and
  // debit note 5 becomes 20005. The ranges stay apart as long as ids are below 10,000.
  return id + 10_000 * ['Sale', 'CN', 'DN'].indexOf(text(vou_name_s));
}

/** The document that a request is about; a list of ids names one. */
function documentOf(request: Request): DocumentRow {
  const { document_type, doc_type, inv_id, ref_id, id } = bodyOf(request);
  // Without a code for credit or debit notes, the document is looked up among the sales invoices.
  const table = tables[text(document_type ?? doc_type)] ?? invoices;
  // The forms name the id differently, so the first field present wins. Flattening lets a single
  // id and a list pass the same way, and only the first of a list is used.
  const [wanted] = [inv_id ?? ref_id ?? id].flat();
  const row = deskOf(request).find<DocumentRow>(table, wanted);
  if (!row) throw refuse('The portal knows no such document.', 404);
  return row;
}

/**
 * Searches by what was filed and not by id, so the kind of document need not be known. Tables are
 * read in the order given and the first match wins.
 */
function documentWith(desk: Desk, isWanted: (row: DocumentRow) => boolean): DocumentRow {
  const registered = [invoices, ...Object.values(tables), 'gst-expense', 'gst-income'];
  const rows = registered.flatMap((table) => desk.read<DocumentRow>(table));
  const row = rows.find(isWanted);
  if (!row) throw refuse('The portal knows no such document.', 404);
  return row;
}

function addLookups(api: Api): void {
  api.post('/ebill/eway-address', (request) => {
    const desk = deskOf(request);
    const { party_id, ship_to_id } = documentOf(request);
    const party = desk.find('parties', party_id);
    // An e-invoice tells both addresses, and so do two of the four e-way transactions.
    const goesToBuyer = ['1', '3'].includes(text(bodyOf(request).transaction_type));
    // Types 1 and 3 ship to the buyer, so no separate address is looked up. The party's own
    // address also steps in when the document's ship-to address is not found.
    const shipTo = goesToBuyer ? undefined : desk.find('party-addresses', ship_to_id);
    const { address, pincode, village_name, state_name } = desk.firm;
    return ok({
      from_address: address,
      from_pincode: pincode,
      from_village_name: village_name,
      from_state: state_name,
      ...addressOf('billing', party),
      ...addressOf('ship', shipTo ?? party),
    });
  });
  // As the crow flies over the numbers: the farther apart two pincodes, the longer the way.
  api.post('/ebill/distance', (request) => {
    const { from_pincode, to_pincode } = bodyOf(request);
    const [from, to] = [Number(from_pincode), Number(to_pincode)];
    // An empty, zero or non-numeric pincode gets a normal answer with null data and a message, not
    // a refusal.
    if (!from || !to) return ok(null, 'The portal knows no way between these pincodes.');
    // From 395003 to 400001 the numbers differ by 4998, which makes 100 after division and
    // rounding, so 110 km. Equal pincodes give 10, so the distance is never 0, which
    // `requireComplete` would turn down.
    return ok({ distance_km: 10 + Math.round(Math.abs(from - to) / 50) });
  });
  api.post('/ebill/getStates', (request) => {
    const country = text(bodyOf(request).country_id);
    return ok(
      deskOf(request)
        .read('statutory/states')
        .filter(({ country_id }) => text(country_id) === country),
    );
  });
}

function addressOf(side: 'billing' | 'ship', place: (Fields & { id: number }) | undefined) {
  // An unknown place adds no keys at all, so the caller can spread the result as it is.
  if (!place) return {};
  const { party_address, party_pincode, village_name, city, state_name } = placed(place) as Fields;
  return {
    [`${side}_address`]: party_address,
    [`${side}_pincode`]: party_pincode,
    [`${side}_village_name`]: village_name || city,
    [`${side}_state`]: state_name,
  };
}

/** Refuses an address without its state or with half a pincode, and goods that nobody carries. */
function requireComplete(request: Request, sides: readonly string[], isCarried: boolean): void {
  const sent = bodyOf(request);
  // Errors are collected under the names of the form's fields and thrown together, so one answer
  // names all that is missing. Each side must be the prefix of its fields, as in `ship_state` and
  // `ship_pincode`.
  const errors: Record<string, string> = {};
  const inIndia = deskOf(request).read('statutory/states');
  const states = [abroad, ...inIndia.map(({ id }) => text(id))];
  for (const side of sides) {
    if (!states.includes(text(sent[`${side}_state`]))) {
      errors[`${side}_state`] = `The ${side} state is required.`;
    }
    if (!/^\d{6}$/.test(text(sent[`${side}_pincode`]))) {
      errors[`${side}_pincode`] = `The ${side} pincode must have 6 digits.`;
    }
  }
  if (isCarried && !Number(sent.trans_distance)) {
    errors.trans_distance = 'The distance is required.';
  }
  // Either of the two is enough, and the error is shown at the vehicle number.
  if (isCarried && !text(sent.vehicle_no) && !text(sent.transport_id)) {
    errors.vehicle_no = 'A vehicle number or a transporter is required.';
  }
  if (Object.keys(errors).length > 0) throw refuseFields(errors);
}

function fileEwayBill(row: DocumentRow): void {
  // A number already there is kept. Invoice 5 gets 391004420005, and credit note 5 gets
  // 391004430005.
  row.eway_bill_no ??= String(391004420000 + serialOf(row));
  row.ewb_status = 1;
}

function addEwayBills(api: Api): void {
  api.post('/ebill/eway-generate', (request) => {
    // Comes before the filing, so a refused form leaves the document unchanged.
    requireComplete(request, ['from', 'ship'], true);
    const row = documentOf(request);
    fileEwayBill(row);
    return ok(null, `E-Way Bill ${text(row.eway_bill_no)} generated.`);
  });
  api.post('/ebill/eway-cancel', (request) => {
    // Clearing the number means the PDF route no longer finds the bill. Filing again derives the
    // same number anew.
    Object.assign(documentOf(request), { ewb_status: 0, eway_bill_no: null });
    return ok(null, 'The E-Way Bill has been cancelled.');
  });
  // A sync brings what has been filed at the portal itself in the meantime.
  api.post('/ebill/eway-sync', (request) => {
    const row = documentOf(request);
    fileEwayBill(row);
    return ok(null, `E-Way Bill ${text(row.eway_bill_no)} synced.`);
  });
  api.post('/ebill/eway-json', (request) => {
    const { trans_number, trans_date } = documentOf(request);
    const { supply_type, sub_supply_type, trans_distance, vehicle_no } = bodyOf(request);
    const bill = { supplyType: supply_type, subSupplyType: sub_supply_type };
    const way = { transDistance: trans_distance, vehicleNo: vehicle_no };
    return jsonAnswer({
      billLists: [{ docNo: trans_number, docDate: trans_date, ...bill, ...way }],
    });
  });
  api.get('/ebill/eway-pdf/:number', (request) => {
    const number = request.req.param('number');
    const desk = deskOf(request);
    // The number from the path is text, and it matches because the bill number is stored as text
    // too.
    const row = documentWith(desk, ({ eway_bill_no }) => eway_bill_no === number);
    const heading = { title: 'E-Way Bill', mark: `For ${row.trans_number}`, number };
    return pdfAnswer(`EwayBill_${number}.pdf`, sheetOf(desk, row, heading));
  });
}

function fileEInvoice(row: DocumentRow): void {
  // The serial in hexadecimal, filled up with f from the left to 64 characters: invoice 5 gets 63
  // times f and then 5. Like the acknowledgement number, it is set only once.
  row.e_inv_irn ??= serialOf(row).toString(16).padStart(64, 'f');
  row.e_inv_no ??= String(152610000350000 + serialOf(row));
  row.e_inv_status = 1;
}

function addEInvoices(api: Api): void {
  api.post('/ebill/irn-generate', (request) => {
    const row = documentOf(request);
    // Only an active IRN stops this. After a cancellation the document can be filed again and
    // keeps its earlier IRN.
    if (row.e_inv_status === 1) throw refuse('The document has an active IRN already.');
    // Filing an e-way bill along with the invoice makes the distance and the vehicle or
    // transporter required as well.
    const withEwayBill = Number(bodyOf(request).ewb_status) === 1;
    requireComplete(request, ['dispatch', 'billing', 'ship'], withEwayBill);
    fileEInvoice(row);
    if (withEwayBill) fileEwayBill(row);
    return ok(null, `The IRN is active, acknowledged as ${text(row.e_inv_no)}.`);
  });
  api.post('/ebill/irn-cancel', (request) => {
    // Only the status changes. The IRN stays, so the PDF can still be found by it, and the sync
    // can tell a cancelled document from one never filed.
    documentOf(request).e_inv_status = 2;
    return ok(null, 'The IRN has been cancelled.');
  });
  api.post('/ebill/irn-sync', (request) => {
    const row = documentOf(request);
    // Must come before the filing, which would set the status back to active.
    if (row.e_inv_status === 2) return ok(null, 'The IRN has been cancelled.');
    fileEInvoice(row);
    return ok(null, 'The IRN is active.');
  });
  api.post('/ebill/irn-json', (request) => {
    const { trans_number, trans_date, party_name } = documentOf(request);
    return jsonAnswer([{ DocDtls: { No: trans_number, Dt: trans_date }, BuyerDtls: party_name }]);
  });
  // The e-invoice portal hands its PDF over as text.
  api.get('/ebill/einvoice-pdf/:key', async (request) => {
    const key = request.req.param('key');
    const desk = deskOf(request);
    // The key may be the IRN or the acknowledgement number.
    const row = documentWith(
      desk,
      ({ e_inv_irn, e_inv_no }) => e_inv_irn === key || e_inv_no === key,
    );
    const pdf = await printPdf('E-Invoice', sheetOf(desk, row));
    return ok({ base64: Buffer.from(pdf).toString('base64') });
  });
}

/**
 * Puts the content under `json_data` at the top level, beside the status and message, so it does
 * not go through `ok`.
 */
function jsonAnswer(json_data: unknown): Response {
  return Response.json({ status: true, message: 'Success', json_data });
}

function sheetOf(desk: Desk, row: DocumentRow, heading?: Parameters<typeof taxedDocument>[3]) {
  // The cast relies on `kindOf` knowing the row's `vou_name_s`.
  return taxedDocument(desk, kindOf(text(row.vou_name_s)) as DocumentKind, row, heading);
}

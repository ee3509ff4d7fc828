import { type Api, bodyOf, type Desk, deskOf, text } from '../desk';
import { type DocumentRow, kindOf } from '../documents/kinds';
import { documentPdf, printPdf, voucherPdf } from '../documents/pdf';
import { ok, refuse, refuseFields } from '../envelope';
import { postingsOf } from '../postings';
import { voucherTypeOf } from '../voucher-types';

/** Vouchers as PDF, sent by e-mail and WhatsApp, and the papers of the e-bill portals. */
export default function print(api: Api): void {
  api.get('/print/voucher/:code/:id', async (request) => {
    const desk = deskOf(request);
    const { code, id } = request.req.param();
    return pdfAnswer(await pdfOf(desk, code, id), `${code}_${id}.pdf`);
  });
  api.post('/print/voucher/:code/:id/email', (request) => {
    const desk = deskOf(request);
    const { code, id } = request.req.param();
    const { row } = findVoucher(desk, code, id);
    const party = desk.find('parties', row.party_id);
    const address = text(bodyOf(request).email) || text(party?.party_email);
    if (!address) throw refuseFields({ email: 'The party has no e-mail address.' });
    return ok(null, `Voucher sent to ${address}.`);
  });
  api.post('/notifications/whatsapp/voucher-pdf', (request) => {
    const { vou_name_s, id, mobile } = bodyOf(request);
    const desk = deskOf(request);
    const row = findVoucher(desk, text(vou_name_s), id).row;
    const number = text(mobile) || text(desk.find('parties', row.party_id)?.whatsapp_no);
    if (!number) throw refuseFields({ mobile: 'The party has no WhatsApp number.' });
    return ok(null, `Voucher sent to ${number}.`);
  });
  addElectronicBills(api);
}

function findVoucher(desk: Desk, code: string, id: unknown) {
  const type = voucherTypeOf(code);
  const row = type && desk.find(type.table, id);
  if (!type || !row) throw refuse('Voucher not found.', 404);
  return { type, row };
}

function pdfOf(desk: Desk, code: string, id: string): Promise<Uint8Array> {
  const kind = kindOf(code);
  const document = kind && desk.find<DocumentRow>(kind.path, id);
  if (kind && document) return documentPdf(desk.firm, kind, document);
  const { type, row } = findVoucher(desk, code, id);
  const title = type.series.find((each) => each.code === code)?.title ?? code;
  const lines = postingsOf(type, row).map((posting) => ({
    ...posting,
    account: text(desk.find('parties', posting.ledger_id)?.party_name),
  }));
  return voucherPdf(desk.firm, title, lines);
}

function pdfAnswer(pdf: Uint8Array, filename: string): Response {
  return new Response(new Uint8Array(pdf), {
    headers: {
      'Content-Type': 'application/pdf',
      'Content-Disposition': `attachment; filename="${filename}"`,
    },
  });
}

function addElectronicBills(api: Api): void {
  const invoiceWith = (desk: Desk, test: (row: DocumentRow) => boolean): DocumentRow => {
    const invoice = desk.rows<DocumentRow>('sales-invoices').find(test);
    if (!invoice) throw refuse('The portal knows no such document.', 404);
    return invoice;
  };
  api.get('/ebill/eway-pdf/:number', async (request) => {
    const number = request.req.param('number');
    const invoice = invoiceWith(deskOf(request), (row) => row.eway_bill_no === number);
    const lines = [
      `E-Way Bill ${number}`,
      `Document ${invoice.trans_number}`,
      text(invoice.party_name),
    ];
    const pdf = await printPdf(
      `E-Way Bill ${number}`,
      lines.map((line) => ({ cells: [[0, line]] })),
    );
    return pdfAnswer(pdf, `EwayBill_${number}.pdf`);
  });
  // The e-invoice portal hands its PDF over as text.
  api.get('/ebill/einvoice-pdf/:key', async (request) => {
    const key = request.req.param('key');
    const isWanted = (row: DocumentRow) => row.e_inv_irn === key || row.e_inv_no === key;
    const invoice = invoiceWith(deskOf(request), isWanted);
    const lines = [`E-Invoice ${invoice.trans_number}`, `IRN ${text(invoice.e_inv_irn)}`];
    const pdf = await printPdf(
      'E-Invoice',
      lines.map((line) => ({ cells: [[0, line]] })),
    );
    return ok({ base64: Buffer.from(pdf).toString('base64') });
  });
  // A sync brings what has been filed at the portal itself in the meantime.
  api.post('/ebill/eway-sync', (request) => {
    const { ref_id } = bodyOf(request);
    const invoice = invoiceWith(deskOf(request), ({ id }) => text(id) === text(ref_id));
    invoice.eway_bill_no ??= String(391004420000 + invoice.id);
    invoice.ewb_status = 1;
    return ok(null, `E-Way Bill ${text(invoice.eway_bill_no)} synced.`);
  });
  api.post('/ebill/irn-sync', (request) => {
    const { ref_id } = bodyOf(request);
    const invoice = invoiceWith(deskOf(request), ({ id }) => text(id) === text(ref_id));
    if (invoice.e_inv_status === 2) return ok(null, 'The IRN has been cancelled.');
    invoice.e_inv_irn ??= invoice.id.toString(16).padStart(64, 'f');
    invoice.e_inv_no ??= String(152610000350000 + invoice.id);
    invoice.e_inv_status = 1;
    return ok(null, 'The IRN is active.');
  });
}

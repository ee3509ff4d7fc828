import { type Api, bodyOf, type Desk, deskOf, type Request, text } from '../desk';
import { type DocumentRow, kindOf } from '../documents/kinds';
import { documentPdf, printPdf } from '../documents/pdf';
import { ok, refuse, refuseFields } from '../envelope';

/** Vouchers as PDF, sent by e-mail and WhatsApp, and the papers of the e-bill portals. */
export default function print(api: Api): void {
  api.get('/print/voucher/:code/:id', async (request) => {
    const desk = deskOf(request);
    const { kind, row } = voucherOf(desk, request);
    return pdfAnswer(await documentPdf(desk.firm, kind, row), `${kind.code}_${row.id}.pdf`);
  });
  api.post('/print/voucher/:code/:id/email', (request) => {
    const desk = deskOf(request);
    const { row } = voucherOf(desk, request);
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
  const kind = kindOf(code);
  const row = kind && desk.find<DocumentRow>(kind.path, id);
  if (!kind || !row) throw refuse('Voucher not found.', 404);
  return { kind, row };
}

function voucherOf(desk: Desk, request: Request) {
  return findVoucher(desk, text(request.req.param('code')), request.req.param('id'));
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

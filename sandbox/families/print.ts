/*
 * Prints vouchers as PDF and records their sending by e-mail and WhatsApp. The three voucher
 * routes find the voucher through findVoucher, from a code and an id, so an unknown one gets the
 * same 404 in each. Printing then picks a layout by the code, while sending looks for a recipient
 * and writes to a message log.
 */
import { collection } from '../collection';
import { type Api, bodyOf, type Desk, deskOf, text } from '../desk';
import { type DocumentRow, kindOf } from '../documents/kinds';
import { ok, refuse, refuseFields } from '../envelope';
import { logMessage, mailLog, whatsappLog } from '../messages';
import { otherVoucher } from '../print/other-voucher';
import { pdfAnswer } from '../print/pdf';
import { taxedDocument } from '../print/taxed-document';
import { voucherTypeOf } from '../vouchers/voucher-types';

/** Vouchers as PDF, sent by e-mail and WhatsApp, and the formats that they are printed in. */
export default function print(api: Api): void {
  collection(api, { path: 'print-formats' });
  api.get('/print/voucher/:code/:id', (request) => {
    const { code, id } = request.req.param();
    return pdfAnswer(`${code}_${id}.pdf`, sheetOf(deskOf(request), code, id));
  });
  api.post('/print/voucher/:code/:id/email', (request) => {
    const desk = deskOf(request);
    const { code, id } = request.req.param();
    const { row, title } = findVoucher(desk, code, id);
    const party = desk.find('parties', row.party_id);
    // An address typed for this sending goes before the one kept with the party; only when both
    // are empty is the request refused.
    const address = text(bodyOf(request).email) || text(party?.party_email);
    if (!address) throw refuseFields({ email: 'The party has no e-mail address.' });
    const subject = `${title} ${text(row.trans_number)} from ${desk.firm.firm_name}`;
    logMessage(desk, mailLog, { to_email: address, subject, mail_type: 'VOUCHER' });
    return ok(null, `Voucher sent to ${address}.`);
  });
  api.post('/notifications/whatsapp/voucher-pdf', (request) => {
    const { vou_name_s, id, mobile } = bodyOf(request);
    const desk = deskOf(request);
    const row = findVoucher(desk, text(vou_name_s), id).row;
    // Same order as for mail: the sent number first, then the party's own.
    const number = text(mobile) || text(desk.find('parties', row.party_id)?.whatsapp_no);
    if (!number) throw refuseFields({ mobile: 'The party has no WhatsApp number.' });
    logMessage(desk, whatsappLog, { to_mobile: number, vou_name_s });
    return ok(null, `Voucher sent to ${number}.`);
  });
}

/**
 * The code leads to a voucher type, and the type to the table that the id is looked up in. An
 * unknown code stops before the lookup.
 */
function findVoucher(desk: Desk, code: string, id: unknown) {
  const type = voucherTypeOf(code);
  const row = type && desk.find(type.table, id);
  if (!type || !row) throw refuse('Voucher not found.', 404);
  // One type can have several series, so the title is that of the matching code. Without a match
  // the code itself serves.
  const title = type.series.find((each) => each.code === code)?.title ?? code;
  return { type, row, title };
}

/**
 * A code with a document kind is laid out as a taxed document, and any other as a plain voucher
 * under its title. The cast relies on such codes having document rows in their table.
 */
function sheetOf(desk: Desk, code: string, id: string) {
  const { type, row, title } = findVoucher(desk, code, id);
  const kind = kindOf(code);
  return kind
    ? taxedDocument(desk, kind, row as DocumentRow)
    : otherVoucher(desk, type, row, title);
}

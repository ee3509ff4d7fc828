/*
 * Helps with the lines that a reconciliation run left open. One route proposes pairs from the same
 * supplier, another links a pair that was chosen, and the third drafts a message to the supplier
 * of one line. The proposals change nothing; a pair is joined only when the link route is called
 * with both line ids.
 */
import { formatDate } from '@/core/dates';
import { formatInr } from '@/core/rupees';
import { type Api, bodyOf, type Desk, deskOf, text } from '../desk';
import { ok, refuse } from '../envelope';
import { linkLines, type ReconLineRow, reconLines, reconRun, taxOf } from '../gst/recon-lines';
import type { PartyRow } from '../sample/parties';

/** What Corvel does for a reconciliation: pairs that belong together, and words for a supplier. */
export default function gstReconciliationChecks(api: Api): void {
  api.post('/ai/gst/fuzzy-match', (request) => {
    const desk = deskOf(request);
    const lines = reconLines(desk, reconRun(desk, bodyOf(request).run_id));
    // Lines that were already accepted or ignored have an action and are not proposed again.
    return ok({ suggestions: pairsIn(lines.filter(({ action }) => action === '')) });
  });
  api.post('/ai/gst/link-lines', (request) => {
    const { run_id, portal_line_id, books_line_id } = bodyOf(request);
    linkLines(deskOf(request), run_id, portal_line_id, books_line_id);
    return ok(null, 'Lines linked.');
  });
  api.post('/ai/gst/vendor-followup', (request) => {
    const desk = deskOf(request);
    const line = desk.find<ReconLineRow>('recon-lines', bodyOf(request).line_id);
    if (!line) throw refuse('This line does not exist any more.');
    return ok(followUp(desk, line));
  });
}

/** Of one supplier, what only the books know with what only the statement knows. */
function pairsIn(lines: readonly ReconLineRow[]) {
  // Each line without a portal side is crossed with the lines of the same ctin that have no books
  // side. Two such booked lines and three filed ones of one supplier therefore give six
  // suggestions.
  return lines.flatMap((booked) =>
    lines
      .filter(({ ctin, books }) => ctin === booked.ctin && !books && !booked.portal)
      .map((filed) => {
        // Equal tax is the only thing that tells the two confidences apart; numbers and dates are
        // passed on for the user to compare.
        const isSameTax = taxOf(booked.books) === taxOf(filed.portal);
        return {
          books_line_id: booked.id,
          portal_line_id: filed.id,
          supplier_name: booked.party_name,
          supplier_gstin: booked.ctin,
          confidence: isSameTax ? 96 : 61,
          erp_inum: booked.books?.inum,
          erp_date: booked.books?.date,
          erp_tax: taxOf(booked.books),
          portal_inum: filed.portal?.inum,
          portal_date: filed.portal?.date,
          portal_tax: taxOf(filed.portal),
          rationale: isSameTax
            ? 'The same supplier and tax; only the number is written in another way.'
            : 'The same supplier in the same month, but another tax.',
        };
      }),
  );
}

function followUp(desk: Desk, line: ReconLineRow) {
  // The supplier is found by GSTIN and not by name. Without a match the names still come from the
  // line, and only the phone is missing.
  const party = desk.read<PartyRow>('parties').find(({ tin_no }) => tin_no === line.ctin);
  const mobile = text(party?.whatsapp_no);
  // The invoice as the books have it goes first; a line that only the statement knows falls back
  // to the portal side.
  const document = line.books ?? line.portal;
  // The link at the end carries just this text and no number, so the recipient is chosen in
  // WhatsApp.
  const invoice = `Invoice ${document?.inum} of ${formatDate(document?.date)}`;
  const message_text = `Dear ${line.party_name},\n\n${invoice} with a tax of ${formatInr(taxOf(document))} does not agree with GSTR-2B. Please check your GSTR-1 and correct it with your next return.\n\n${desk.firm.firm_name}`;
  return {
    supplier_name: line.party_name,
    supplier_gstin: line.ctin,
    supplier_mobile: mobile,
    clean_phone: mobile && `91${mobile}`,
    invoice_no: document?.inum,
    invoice_date: document?.date,
    tax_amount: taxOf(document),
    message_text,
    whatsapp_url: `https://wa.me/?text=${encodeURIComponent(message_text)}`,
  };
}

/*
 * Answers two checks on GST figures for the dates in the request body. The audit reduces the
 * supplies of GSTR-1 to one entry for each invoice and reports at most one discrepancy for it. The
 * shield compares tax totals: outward tax from the supplies against the summary return, and input
 * credit from two variants of that summary. Both read the desk and change nothing in it.
 */
import { divideDecimal, multiplyDecimal, subtractDecimal, sumDecimals } from '@/core/decimal';
import { formatInr } from '@/core/rupees';
import { type Api, bodyOf, type Desk, deskOf, type Request, text } from '../desk';
import { ok } from '../envelope';
import { groupsOf } from '../grouped';
import { type Supply, supplies } from '../gst/gst-returns';
import { countedSupplies, type SummaryQuery, summaryReturn } from '../gst/gst-summary';

/** What Corvel finds in the GST returns before they are filed. */
export default function gstChecks(api: Api): void {
  api.post('/ai/gst/audit-gstr1', (request) => ok(audit(deskOf(request), periodIn(request))));
  api.post('/ai/gst/drc-shield', (request) => ok(shield(deskOf(request), periodIn(request))));
}

function periodIn(request: Request): SummaryQuery {
  const { from_date, to_date } = bodyOf(request);
  return { from_date: text(from_date), to_date: text(to_date) };
}

function audit(desk: Desk, period: SummaryQuery) {
  // An invoice may yield several supplies, so they are grouped by voucher type and id. The first
  // supply then stands for the whole invoice in the check, which reads its party, state and type
  // of tax.
  const invoices = groupsOf(
    supplies(desk, 'gstr-1', period),
    ({ vou_name_s, id }) => `${vou_name_s} ${id}`,
  );
  const discrepancies = invoices.flatMap(([invoice]) => discrepancyOf(desk, invoice));
  const criticalCount = discrepancies.filter(({ severity }) => severity === 'CRITICAL').length;
  const totalVouchers = invoices.length;
  // This subtraction holds because discrepancyOf gives one entry or none for an invoice. If it
  // gave two, an invoice would be taken off twice.
  const cleanCount = totalVouchers - discrepancies.length;
  // Without invoices the share is 1, which avoids a division by zero and gives a score of 100.
  // With 3 of 4 invoices in order the share is 0.75 and the score 75.
  const share = totalVouchers === 0 ? 1 : divideDecimal(cleanCount, totalVouchers, 3);
  return {
    totalVouchers,
    cleanCount,
    warningCount: discrepancies.length - criticalCount,
    criticalCount,
    complianceScore: multiplyDecimal(share, 100),
    summary:
      discrepancies.length === 0
        ? 'All invoices of these dates can be filed.'
        : `${discrepancies.length} of ${totalVouchers} invoices should be looked at before you file.`,
    recommendations: [...new Set(discrepancies.map(({ suggestion }) => suggestion))],
    discrepancies,
  };
}

function discrepancyOf(desk: Desk, invoice: Supply) {
  const { trans_number: voucherNo, party_name: partyName, gstin, gst_type, state_name } = invoice;
  // A customer in the state of the firm calls for type 1, CGST and SGST, and one elsewhere for
  // type 2, IGST. Type 3 is left out of the comparison below.
  const taxType = invoice.party_state_code === desk.firm.state_code ? 1 : 2;
  if (gst_type !== 3 && gst_type !== taxType) {
    return [
      {
        voucherNo,
        partyName,
        gstin,
        severity: 'CRITICAL',
        issueType: 'State and tax',
        finding: `Goods for ${state_name} are charged with ${gst_type === 1 ? 'CGST and SGST' : 'IGST'}.`,
        suggestion: 'Choose the tax class that belongs to the state of the customer.',
      },
    ];
  }
  // Reached only when the state and the tax fit, so a critical finding hides a missing GSTIN on
  // the same invoice.
  if (gstin) return [];
  return [
    {
      voucherNo,
      partyName,
      severity: 'WARNING',
      issueType: 'No GSTIN',
      finding: 'The customer has no GSTIN and can claim no credit for this invoice.',
      suggestion: 'Ask for the GSTIN of customers who buy for their business.',
    },
  ];
}

function shield(desk: Desk, period: SummaryQuery) {
  const taxOf = (amounts: Pick<Supply, 'igst_amount' | 'cgst_amount' | 'sgst_amount'>) =>
    sumDecimals([amounts.igst_amount, amounts.cgst_amount, amounts.sgst_amount]);
  const { table_3_1, table_4 } = summaryReturn(desk, period);
  const { outward_taxable, cdn_sales_reg, zero_rated } = table_3_1;
  const outwardTaxGstr1 = sumDecimals(countedSupplies(desk, 'gstr-1', period).map(taxOf));
  const outwardTaxGstr3b = sumDecimals([outward_taxable, cdn_sales_reg, zero_rated].map(taxOf));
  // The same dates are summed again with another report_type; the credit of this second summary is
  // the one that the first is measured against.
  const filed = summaryReturn(desk, { ...period, report_type: '2' });
  const itcGstr3b = taxOf(table_4.net_itc_available);
  const itcGstr2b = taxOf(filed.table_4.net_itc_available);
  // Both differences are signed. Outward tax of 180 in GSTR-1 against 170 in the summary gives 10
  // and raises the hazard, while 170 against 180 gives -10 and does not.
  const outwardVariance = subtractDecimal(outwardTaxGstr1, outwardTaxGstr3b);
  const itcVariance = subtractDecimal(itcGstr3b, itcGstr2b);
  // Formatted in every case but shown only in the texts for a variance above zero, so a negative
  // amount does not reach the reader.
  const excess = formatInr(itcVariance, 2);
  return {
    outwardTaxGstr1,
    outwardTaxGstr3b,
    outwardVariance,
    drc01bHazard: outwardVariance > 0,
    itcGstr3b,
    itcGstr2b,
    itcVariance,
    drc01cHazard: itcVariance > 0 ? 'HIGH' : 'LOW',
    complianceAdvice:
      itcVariance > 0
        ? `Claim ${excess} later, or ask the suppliers to file their invoices first.`
        : 'Both returns agree with their statements.',
    aiLegalExplanation:
      itcVariance > 0
        ? `Respected Sir or Madam,\n\nthe difference of ${excess} is tax on invoices that our suppliers have not filed yet. We hold these invoices and have received the goods. The credit will be reversed if they are not filed in time.\n\nFor ${desk.firm.firm_name}`
        : '',
  };
}

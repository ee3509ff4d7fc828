import { firstFilled, isFilled, unwrapData } from '@/core/answers';
import { toNumber } from '@/core/decimal';
import { isRecord, type JsonRecord, recordOf } from '@/core/json';
import type { Totals, TotalsRow } from '@/shared/document-form/document-values';
import { usualSummary } from '@/shared/document-form/summaries';
import { rowWithRate, totalsReader } from '@/shared/document-form/totals';
import type { SummaryRow } from '@/shared/form/SummaryCard';

const readTotals = totalsReader({
  taxable: ['summary.sub_total', 'columns.taxable_amount', 'taxable_amount'],
  tax: ['summary.tax_amount', 'columns.tax_amount', 'columns.item_tax_amount', 'tax_amount'],
  roundOff: ['summary.round_off_amount', 'round_off_amount'],
  net: ['summary.net_amount', 'columns.net_amount', 'net_amount'],
  counts: isFilled,
  // Made up from the sum, it would stand beside a round-off that does not lead to it.
  needsNet: true,
  row: rowWithRate,
});

/** The totals of an answer and how it breaks them down, which it may tell in either of two places. */
export function readInvoiceTotals(
  answer: unknown,
  places: number,
  expenses: number,
): Totals | undefined {
  const totals = readTotals(answer, places, expenses);
  if (!totals || totals.rows.length > 0) return totals;
  const { summaryLines } = recordOf(unwrapData(answer));
  const rows = Array.isArray(summaryLines)
    ? summaryLines.filter(isRecord).map(summaryLine)
    : [
        { name: 'Sub Total', amount: totals.taxable },
        { name: 'Total Tax', amount: totals.tax },
      ].filter(({ amount }) => amount > 0);
  return { ...totals, rows };
}

function summaryLine(row: JsonRecord): TotalsRow {
  return {
    name: firstFilled(row, ['name', 'description', 'label']) || 'Tax',
    amount: toNumber(row.amount),
  };
}

/** Totals that come without any row were worked out here. */
export function invoiceSummary(totals: Totals): SummaryRow[] {
  const workedOut = [
    { name: 'Sub Total (Taxable Amount)', amount: totals.taxable },
    { name: 'Total Tax Amount', amount: totals.tax },
  ];
  const rows = totals.rows.length > 0 ? totals.rows : workedOut;
  return usualSummary()({ ...totals, rows });
}

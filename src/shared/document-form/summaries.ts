import { subtractDecimal } from '@/core/decimal';
import type { SummaryRow } from '../form/SummaryCard';
import type { DocumentValues, Totals, TotalsRow } from './document-values';

interface ToldRow extends TotalsRow {
  kind?: SummaryRow['kind'];
}

/**
 * A summary whose rows come from several places and may tell one amount twice. It stands there once: at the
 * head, else where it is told last.
 */
export function summaryOnce(rows: readonly ToldRow[]): SummaryRow[] {
  const isTold = (row: ToldRow, at: number) =>
    rows.some((other, place) => (place > at || other.kind === 'head') && isSameRow(row, other));
  return rows
    .filter((row, at) => row.kind === 'head' || !isTold(row, at))
    .map(({ name, per, amount, kind }) => ({
      label: per ? `${name} (${per}%)` : name,
      amount,
      kind,
    }));
}

/** A tax at two rates comes under one name twice, with amounts of its own. */
function isSameRow(one: ToldRow, other: ToldRow): boolean {
  const isSameRate = !one.per || !other.per || one.per === other.per;
  return isSameRate && one.name === other.name && one.amount === other.amount;
}

/**
 * The summary of most documents: the taxes one by one where the service tells them, else all of them in one
 * row of this name.
 */
export function usualSummary(wholeTax = 'Total Tax Amount') {
  return ({ taxable, tax, roundOff, net, rows }: Totals): SummaryRow[] => {
    const breakdown = rows.map(({ name, amount }) => ({ label: name, amount }));
    const whole = tax > 0 ? [{ label: wholeTax, amount: tax }] : [];
    return [
      { label: 'Taxable Amount', amount: taxable, kind: 'head' },
      { label: 'Total Tax', amount: tax, kind: 'head' },
      ...(breakdown.length > 0 ? breakdown : whole),
      { label: 'Round Off', amount: roundOff },
      { label: 'Net Amount', amount: net, kind: 'total' },
    ];
  };
}

/** What stands on the bill, where the document does not come to it. Rounding explains less than a rupee. */
export function billTotalRow({
  billTotal,
  totals,
}: Pick<DocumentValues, 'billTotal' | 'totals'>): SummaryRow[] {
  const differs = Math.abs(subtractDecimal(billTotal, totals.net)) >= 1;
  return billTotal !== 0 && differs
    ? [{ label: 'Total on the Bill', amount: billTotal, kind: 'head' }]
    : [];
}

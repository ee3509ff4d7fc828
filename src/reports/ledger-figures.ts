import { drCrSuffix, formatAmountWithSide, formatIndianNumber } from '@/shared/report/formats';
import type { Figure } from '@/shared/report/report-rows';

/** A balance in the colour of its side. */
export function balanceFigure(
  label: string,
  amount: number,
  side: string,
  withPoint = true,
): Figure {
  const value = formatAmountWithSide(amount, side, withPoint);
  const tones: Readonly<Record<string, Figure['tone']>> = { CR: 'success', DR: 'danger' };
  return { label, value, tone: amount === 0 ? undefined : tones[drCrSuffix(side, false)] };
}

/** What came in and went out; nothing has no colour. */
export function movementFigures(credit: number, debit: number): Figure[] {
  return [
    { label: 'Credit', value: formatIndianNumber(credit), tone: credit ? 'success' : undefined },
    { label: 'Debit', value: formatIndianNumber(debit), tone: debit ? 'danger' : undefined },
  ];
}

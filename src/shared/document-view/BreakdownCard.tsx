/*
 * Shows the amounts of a document, either as its own breakdown lays them out or as rows made from
 * its totals. Both ways use one formatter that follows the firm's decimal places.
 */
import { formatInr } from '@/core/rupees';
import { useFirmSettings } from '@/core/settings';
import { AmountList, type AmountRow } from '../record-view/AmountList';
import type { ViewTotals } from './display-lines';
import type { ShownDocument } from './document-description';

export function BreakdownCard(shown: ShownDocument) {
  const { amount_decimal: places } = useFirmSettings();
  const { document, totals, isWhole } = shown;
  const inr = (amount: unknown) => formatInr(amount, places);
  // This comes before the other checks, so a breakdown of its own is shown even where amounts is
  // false or the record is not yet whole.
  if (document.breakdown) return <AmountList {...document.breakdown(shown, inr)} />;
  if (document.amounts === false || !isWhole) return null;
  return <AmountList rows={amountRows(totals, inr)} />;
}

export function amountRows(totals: ViewTotals, inr: (amount: number) => string): AmountRow[] {
  const { discountTotal, igstTotal, cgstTotal, taxTotal, expenseTotal, roundOff } = totals;
  // With no discount, CGST and SGST of 9 each and a round-off of -0.4, the rows are Taxable
  // Subtotal, CGST, SGST, Round Off and Total Amount. Round-off and expenses are compared with
  // zero because they may be negative.
  const rows: [label: string, amount: string, isShown: boolean][] = [
    ['Gross Amount', inr(totals.grossTotal), discountTotal > 0],
    ['Total Discount', `-${inr(discountTotal)}`, discountTotal > 0],
    ['Taxable Subtotal', inr(totals.taxableSubtotal), true],
    ['IGST', inr(igstTotal), igstTotal > 0],
    ['CGST', inr(cgstTotal), cgstTotal > 0],
    ['SGST', inr(totals.sgstTotal), totals.sgstTotal > 0],
    ['CESS', inr(totals.cessTotal), totals.cessTotal > 0],
    ['Tax Amount', inr(taxTotal), igstTotal === 0 && cgstTotal === 0 && taxTotal > 0],
    ['Expenses', inr(expenseTotal), expenseTotal !== 0],
    ['Round Off', inr(roundOff), roundOff !== 0],
    ['Total Amount', inr(totals.netTotal), true],
  ];
  return rows.filter(([, , isShown]) => isShown).map(([label, amount]) => ({ label, amount }));
}

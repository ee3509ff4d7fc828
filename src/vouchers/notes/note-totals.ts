/*
 * Reads the totals of a note and lays them out as the rows of its summary. `readNoteTotals` adds
 * taxes by head and lines to the voucher totals, and `noteSummary` later takes such totals
 * together with the lines of the form. A head that comes out as 0 counts as not told, which is
 * what makes `taxesByHead` try its next source.
 */
import { firstFilled, unwrapData } from '@/core/answers';
import { percentOfDecimal, sumDecimals, toNumber } from '@/core/decimal';
import { firstFilledList, isRecord, recordOf } from '@/core/json';
import type { SlotRates } from '@/core/tax';
import type { ToldTotals } from '@/shared/document-form/document-form';
import type { DocumentLine, TaxHeads, Totals } from '@/shared/document-form/document-values';
import { summaryOnce } from '@/shared/document-form/summaries';
import type { SummaryRow } from '@/shared/form/SummaryCard';
import { readVoucherTotals } from '../taxed-vouchers';

/** The totals of an answer, or of a stored note, with its taxes by head and its lines. */
export function readNoteTotals(
  answer: unknown,
  places: number,
  expenses: number,
): ToldTotals | undefined {
  // Without voucher totals the result is `undefined`, so a caller can tell an answer without
  // totals from a note worth nothing.
  const totals = readVoucherTotals(answer, places, expenses);
  if (!totals) return undefined;
  const told = recordOf(unwrapData(answer));
  // Only the tax heads are looked up in `summary`; the lines below are read from the answer
  // itself.
  const summary = isRecord(told.summary) ? told.summary : told;
  const head = (...fields: string[]) => toNumber(firstFilled(summary, fields));
  return {
    ...totals,
    taxes: {
      igst: head('igst_amount', 'tax_1_amount'),
      cgst: head('cgst_amount', 'tax_2_amount'),
      sgst: head('sgst_amount', 'tax_3_amount'),
      cess: head('cess_amount', 'tax_4_amount'),
    },
    lines: firstFilledList(told.itemList, told.itemData, told.items).map(recordOf),
  };
}

/** The taxes by head: as the answer tells them, else by the names of its rows, else from the lines. */
function taxesByHead(
  { taxes, rows }: Pick<Totals, 'taxes' | 'rows'>,
  lines: readonly DocumentLine[],
): TaxHeads {
  // Rows of the same head are added up: `CGST 9%` with 90 and `CGST 14%` with 140 make 230.
  const inRows = (name: string) =>
    sumDecimals(rows.filter((row) => headIn(row.name) === name).map(({ amount }) => amount));
  const sumLineTaxes = (slot: keyof SlotRates) =>
    sumDecimals(lines.map((line) => percentOfDecimal(line.taxable_amount, line[slot])));
  // `||` instead of `??` lets a 0 fall through as well. Each head falls back by itself, so one may
  // come from the answer and another from the lines.
  return {
    igst: taxes?.igst || inRows('IGST') || sumLineTaxes('tax_1_per'),
    cgst: taxes?.cgst || inRows('CGST') || sumLineTaxes('tax_2_per'),
    sgst: taxes?.sgst || inRows('SGST') || sumLineTaxes('tax_3_per'),
    cess: taxes?.cess || inRows('CESS') || sumLineTaxes('tax_4_per'),
  };
}

function headIn(name: string): string | undefined {
  // A row that names no head gives `undefined` and so counts towards none of them.
  return /CGST|SGST|IGST|CESS/.exec(name.toUpperCase())?.[0];
}

export function noteSummary(totals: Totals, lines: readonly DocumentLine[]): SummaryRow[] {
  const { igst, cgst, sgst, cess } = taxesByHead(totals, lines);
  // Any IGST amount hides CGST and SGST, so the summary shows one kind of GST or the other.
  const gst = igst
    ? [{ name: 'IGST', amount: igst }]
    : [
        { name: 'CGST', amount: cgst },
        { name: 'SGST', amount: sgst },
      ];
  const taxes = [...gst, { name: 'CESS', amount: cess }];
  // A tax head can be among `totals.rows` too, as `inRows` may have read it there, so the list
  // goes through `summaryOnce`. Heads of 0 are dropped beforehand, whereas the round-off is passed
  // on even when it is 0.
  return summaryOnce([
    { name: 'Taxable Amount', amount: totals.taxable, kind: 'head' },
    { name: 'Total Tax', amount: totals.tax, kind: 'head' },
    ...taxes.filter(({ amount }) => amount > 0),
    ...totals.rows,
    { name: 'Round Off', amount: totals.roundOff },
    { name: 'Net Amount', amount: totals.net, kind: 'total' },
  ]);
}

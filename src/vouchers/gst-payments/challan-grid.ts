import { firstFilled, textOf, unwrapData } from '@/core/answers';
import { addDecimal, bookedAmount, normalizeDecimal, sumDecimals, toNumber } from '@/core/decimal';
import { type JsonRecord, recordOf } from '@/core/json';
import {
  emptyGstChallanGrid,
  type GstChallanColumn,
  type GstChallanGrid,
  type GstChallanHead,
  gstChallanColumns,
  gstChallanDefaultLedgers,
  gstChallanHeads,
} from '@/shared/code-tables/tax-payments';

/** The place of an amount in a challan. */
export interface ChallanCell {
  head: GstChallanHead;
  column: GstChallanColumn;
}

/** Which ledger takes the amounts of which cell, for all cells in the order of the challan. */
export type ChallanLedgers = readonly (ChallanCell & { ledgerId: number })[];

const headCodes = { igst: 'IGST', cgst: 'CGST', sgst: 'SGST', cess: 'GSTCESS' };
const columnCodes = {
  amount: 'ACC',
  interest: 'INTACC',
  penalty: 'PENAACC',
  fees: 'FEESACC',
  other: 'OTHACC',
};

const cells = gstChallanHeads.flatMap((head) =>
  gstChallanColumns.map((column) => ({
    head,
    column,
    systemCode: `CL${headCodes[head]}${columnCodes[column]}`,
  })),
);

/**
 * The firm's own ledgers by their system codes. Those without one belong to the cells of their tax in the
 * order in which they come, and what is left has the ledgers that every firm begins with, each of them once.
 */
export function challanLedgersIn(formData: unknown): ChallanLedgers {
  const { lookups } = recordOf(unwrapData(formData));
  const listOf = (head: GstChallanHead): readonly unknown[] => {
    const list = recordOf(lookups)[`${head}_ledgers`];
    return Array.isArray(list) ? list : [];
  };
  const all = gstChallanHeads.flatMap(listOf).map(recordOf).filter(idOf);
  const given = cells.map(({ head, column, systemCode }) => {
    const coded = all.findLast(({ system_code }) => textOf(system_code) === systemCode);
    const inPlace = recordOf(listOf(head)[gstChallanColumns.indexOf(column)]);
    const isOfOther = cells.some((cell) => cell.systemCode === textOf(inPlace.system_code));
    return idOf(coded ?? (isOfOther ? undefined : inPlace));
  });
  const taken = new Set(given);
  return cells.map(({ head, column }, at) => {
    const usual = gstChallanDefaultLedgers[head];
    const free = [usual[column], ...Object.values(usual)].find((id) => !taken.has(id));
    const ledgerId = given[at] || free || usual[column];
    taken.add(ledgerId);
    return { head, column, ledgerId };
  });
}

function idOf({ id }: JsonRecord = {}): number {
  return Number(id) || 0;
}

/**
 * A part of the amount of a GST payment, on the ledger that takes it. Its members have several names, and
 * what else it holds is the service's.
 */
export type GstPaymentLine = JsonRecord;

export function lineLedger(line: GstPaymentLine): number {
  return toNumber(line.vou_acc_id) || toNumber(line.acc_id);
}

export function lineAmount(line: GstPaymentLine): number {
  return toNumber(firstFilled(line, ['amount', 'net_amount']));
}

function nameOf(line: GstPaymentLine): string {
  return firstFilled(line, ['acc_name', 'party_name', 'ledger_name']);
}

/** What a line is called that stands in no cell; `place` counts from 0. */
export function lineTitle(line: GstPaymentLine, place: number): string {
  return nameOf(line) || `Ledger #${lineLedger(line) || place + 1}`;
}

/** The cell whose ledger a line stands on. Of two with the same ledger, the later one has it. */
export function cellOfLedger(
  line: GstPaymentLine,
  ledgers: ChallanLedgers,
): ChallanCell | undefined {
  const ledgerId = lineLedger(line);
  return ledgers.findLast((each) => each.ledgerId === ledgerId);
}

const columnWords: readonly [column: GstChallanColumn, words: readonly string[]][] = [
  ['interest', ['INTEREST', 'INT']],
  ['penalty', ['PENALTY', 'PENALTIES', 'PENAL', 'PEN']],
  ['fees', ['FEES', 'FEE']],
  ['other', ['OTHERS', 'OTHER', 'OTH']],
];
const cessWords = ['CESS', 'GSTCESS'];

/**
 * The cell that the name of a line's ledger speaks of: good enough for showing. Saved back from there, the
 * amount would move to another ledger.
 */
export function cellOfName(line: GstPaymentLine): ChallanCell | undefined {
  const name = nameOf(line).toUpperCase();
  const words = name.split(/[^A-Z0-9]+/);
  const isTold = (wanted: readonly string[]) => wanted.some((word) => words.includes(word));
  const head =
    gstChallanHeads.find((each) => each !== 'cess' && name.includes(headCodes[each])) ??
    (isTold(cessWords) ? 'cess' : undefined);
  const [column = 'amount'] = columnWords.find(([, wanted]) => isTold(wanted)) ?? [];
  return head && { head, column };
}

export interface GstPaymentMatrix {
  /** Several lines of one cell are added up. */
  matrix: GstChallanGrid;
  /** Lines that no cell can hold, in their order. */
  unmappedRows: readonly GstPaymentLine[];
}

export function buildGstMatrix(
  lines: readonly GstPaymentLine[],
  cellOf: (line: GstPaymentLine) => ChallanCell | undefined,
): GstPaymentMatrix {
  let matrix = emptyGstChallanGrid;
  const unmappedRows: GstPaymentLine[] = [];
  for (const line of lines) {
    const amount = lineAmount(line);
    // A cell takes no amount below zero.
    const cell = amount > 0 ? cellOf(line) : undefined;
    if (cell) {
      const before = matrix[cell.head][cell.column];
      matrix = withCell(matrix, cell, normalizeDecimal(addDecimal(before, amount)));
    } else if (amount !== 0) {
      unmappedRows.push(line);
    }
  }
  return { matrix, unmappedRows };
}

export function withCell(
  grid: GstChallanGrid,
  { head, column }: ChallanCell,
  amount: string,
): GstChallanGrid {
  return { ...grid, [head]: { ...grid[head], [column]: amount } };
}

export function headTotal(grid: GstChallanGrid, head: GstChallanHead): number {
  return sumDecimals(Object.values(grid[head]).map(bookedAmount));
}

export function columnTotal(grid: GstChallanGrid, column: GstChallanColumn): number {
  return sumDecimals(gstChallanHeads.map((head) => bookedAmount(grid[head][column])));
}

export function netTotal({ matrix, unmappedRows }: GstPaymentMatrix): number {
  const heads = gstChallanHeads.map((head) => headTotal(matrix, head));
  return sumDecimals([...heads, ...unmappedRows.map(lineAmount)]);
}

/*
 * Makes, stores and changes the lines of reconciliation runs. The way in is reconLines: on the
 * first call for a run, newLines groups the purchases by voucher, gives each its findings and has
 * them stored; later calls hand out the same rows, so a change made to one stays. Linking and
 * removing go through it as well, and therefore also work on a run whose lines nobody has read
 * yet. The tax helpers at the end serve both this and the answers.
 */
import { multiplyDecimal, subtractDecimal, sumDecimals } from '@/core/decimal';
import { getMonthRangeFromYm, normaliseReturnPeriod } from '@/gst/return-periods';
import { gstChallanHeads as taxes } from '@/shared/code-tables/tax-payments';
import { nextId, type Row, removeRow } from '../books';
import { addDays } from '../calendar';
import type { Desk } from '../desk';
import { refuse } from '../envelope';
import { groupsOf } from '../grouped';
import { correctedSupplies, type Supply, supplies } from './gst-returns';

/**
 * The purchases laid beside the GSTR-2B statement. No statement is read: what the suppliers have filed is
 * made up from the books, and differs from them where the newest invoices stand.
 */

export const runsTable = 'recon-runs';
const linesTable = 'recon-lines';

export interface ReconRunRow extends Row {
  /** MMYYYY */
  return_period: string;
  /** The books count from this day on. */
  from_date: string;
}

/** An invoice or a note, as one of the two sides tells it. */
export interface FiledDocument {
  inum: string;
  date: string;
  taxable: number;
  igst: number;
  cgst: number;
  sgst: number;
  cess: number;
}

/**
 * A NOT_IN_2B line has only books and a NOT_IN_BOOKS line only portal; lines of any other status
 * have both.
 */
export interface ReconLineRow extends Row {
  run_id: number;
  party_name: string;
  ctin: string;
  section: string;
  note_type: string;
  status: string;
  /** Empty for an open line. */
  action: string;
  /**
   * The id of the voucher in the books, or 0 where the line has no books side.
   */
  erp_id: number;
  books?: FiledDocument;
  portal?: FiledDocument;
  diff_text: string;
  portal_reason: string;
  remark: string;
}

/**
 * The part of a line that depends on what became of its invoice. One invoice may give several
 * findings, and each becomes a line.
 */
type Finding = Pick<ReconLineRow, 'status'> &
  Partial<Pick<ReconLineRow, 'books' | 'portal' | 'diff_text' | 'portal_reason'>>;
type FindingsOf = (invoice: FiledDocument) => Finding[];

/**
 * Both sides are one and the same object here, so amounts must be changed in a copy, never in
 * place.
 */
const matches: FindingsOf = (invoice) => [{ status: 'MATCHED', books: invoice, portal: invoice }];

const unreported: FindingsOf = (books) => [
  { status: 'NOT_IN_2B', books, diff_text: 'The supplier has not reported this invoice.' },
];

const unbooked = (portal: FiledDocument): Finding => ({
  status: 'NOT_IN_BOOKS',
  portal,
  diff_text: 'No purchase has this number.',
});

/** What has become of the newest invoices, the last one first. All others match. */
const newest: readonly FindingsOf[] = [
  (invoice) => [
    ...unreported(invoice),
    unbooked({ ...invoice, inum: invoice.inum.replace(/^.*-/, 'INV/') }),
  ],
  unreported,
  (books) => [
    {
      status: 'MISMATCH',
      books,
      portal: changed(books, (amount) => multiplyDecimal(amount, 0.9, 2)),
      diff_text: 'The supplier has reported a lower value.',
    },
  ],
  (books) => [
    {
      status: 'DATE_DIFF',
      books,
      portal: { ...books, date: addDays(books.date, 3) },
      diff_text: 'Reported 3 days later.',
    },
  ],
  (books) => [
    {
      status: 'FLAG_DIFF',
      books,
      portal: books,
      diff_text: 'Under reverse charge in GSTR-2B alone.',
      portal_reason: 'Reverse charge: Yes',
    },
  ],
  (books) => [
    {
      status: 'NEAR_MATCH',
      books,
      portal: { ...books, inum: books.inum.replace('-', '/') },
      diff_text: 'The signs between the digits differ.',
    },
  ],
  (books) => [
    {
      status: 'GSTIN_DIFF',
      books,
      portal: books,
      diff_text: 'Reported under another registration of the supplier.',
    },
  ],
  (invoice) => [...matches(invoice), unbooked({ ...invoice, inum: `${invoice.inum}A` })],
];

const heads = ['taxable', ...taxes] as const;

export function changed(document: FiledDocument, by: (amount: number) => number): FiledDocument {
  // Only the taxable value and the taxes are changed; number and date are kept. With a factor of
  // 0.9, a taxable value of 1,000 and an IGST of 180 become 900 and 162.
  const amounts = heads.map((head) => [head, by(document[head])]);
  return { ...document, ...Object.fromEntries(amounts) };
}

export function reconRun(desk: Desk, id: unknown): ReconRunRow {
  const run = desk.find<ReconRunRow>(runsTable, id);
  if (!run) throw refuse('This reconciliation run does not exist any more.', 404);
  return run;
}

/** The lines of a run, to be changed in place. They are made when they are first asked for. */
export function reconLines(desk: Desk, run: ReconRunRow): ReconLineRow[] {
  const lines = desk.rows<ReconLineRow>(linesTable);
  // The flag, not the presence of lines, tells that they were made, so a run that has none is not
  // worked out again. Purchases booked later do not enter a run that is already matched.
  if (!run.isMatched) {
    for (const line of newLines(desk, run)) {
      // The id is taken from the list as it stands after the previous push, which keeps the ids of
      // one batch apart.
      lines.push({ ...line, id: nextId(lines), run_id: run.id, action: '', remark: '' });
    }
    run.isMatched = true;
  }
  return lines.filter(({ run_id }) => run_id === run.id);
}

function newLines(desk: Desk, { return_period, from_date }: ReconRunRow) {
  // The run counts from its own first day, which may lie long before the month, up to the end of
  // that month.
  const { to_date } = getMonthRangeFromYm(normaliseReturnPeriod(return_period));
  const period = { from_date, to_date };
  // By voucher, whatever its rates.
  const documentsOf = (rows: readonly Supply[]) =>
    groupsOf(
      rows.filter(({ gstin, gst_per }) => gstin && gst_per > 0),
      ({ vou_name_s, id }) => `${vou_name_s} ${id}`,
    );
  // Rows at 0% and those of suppliers without a GSTIN are dropped before grouping. An invoice with
  // lines at 0% and 18% is therefore compared by its 18% part alone.
  const invoices = documentsOf(supplies(desk, 'gstr-2', period));
  const notes = documentsOf(correctedSupplies(desk, 'gstr-2', period));
  // The findings are picked by distance from the end: of 10 invoices, the last gets entry 0 and
  // the third entry 7. The first two reach past the list, get undefined and so fall back to
  // matches, as notes do.
  return [
    ...invoices.flatMap((rates, at) => linesOf(rates, newest[invoices.length - 1 - at])),
    ...notes.flatMap((rates) => linesOf(rates)),
  ];
}

function linesOf(rates: readonly [Supply, ...Supply[]], findingsOf = matches) {
  const [{ id, vou_name_s, gstin, party_name, trans_number, trans_date }] = rates;
  // Vouchers other than CN and DN get an empty note type, which also puts them into section B2B.
  const noteType = { CN: 'Credit', DN: 'Debit' }[vou_name_s as string] ?? '';
  const sumOf = (head: (typeof heads)[number]) =>
    sumDecimals(
      rates.map((rate) => rate[`${head}_amount`]),
      2,
    );
  const document = {
    inum: trans_number,
    date: trans_date.slice(0, 10),
    taxable: sumOf('taxable'),
    igst: sumOf('igst'),
    cgst: sumOf('cgst'),
    sgst: sumOf('sgst'),
    cess: sumOf('cess'),
  };
  // The finding is spread last so that its texts replace the empty ones.
  return findingsOf(document).map((finding) => ({
    party_name,
    ctin: gstin,
    section: noteType ? 'CDNR' : 'B2B',
    note_type: noteType,
    erp_id: finding.books ? id : 0,
    diff_text: '',
    portal_reason: '',
    ...finding,
  }));
}

/** The invoice in the books takes over what its supplier has filed. */
export function linkLines(desk: Desk, runId: unknown, portalId: unknown, booksId: unknown): void {
  const lines = reconLines(desk, reconRun(desk, runId));
  // The status is checked along with the id, so a pair cannot be linked twice: afterwards the
  // booked line has another status and the filed one is gone.
  const find = (id: unknown, status: string) =>
    lines.find((line) => line.id === id && line.status === status);
  const filed = find(portalId, 'NOT_IN_BOOKS');
  const booked = find(booksId, 'NOT_IN_2B');
  if (!filed || !booked) throw refuse('These two lines cannot be linked.');
  Object.assign(booked, { portal: filed.portal, action: 'LINKED', diff_text: '' });
  // This must follow the assignment, as the difference is read from the portal side just taken
  // over. A tax of 180 in the books against 162 filed gives MISMATCH; a different number or date
  // does not matter.
  booked.status = taxDifference(booked) === 0 ? 'MATCHED' : 'MISMATCH';
  // Its document now stands in the booked line. Left in place, it would count twice in the credit
  // of the portal.
  removeRow(desk.rows(linesTable), filed);
}

export function removeRun(desk: Desk, run: ReconRunRow): void {
  // The loop runs over a filtered copy, so removing rows from the table does not make it skip any.
  for (const line of reconLines(desk, run)) removeRow(desk.rows(linesTable), line);
  removeRow(desk.rows(runsTable), run);
}

export function taxOf(document: FiledDocument | undefined): number {
  // The taxable value is not part of this sum.
  return sumDecimals(taxes.map((tax) => document?.[tax]));
}

/**
 * Positive where the books hold more tax than the supplier has filed.
 */
export function taxDifference({ books, portal }: ReconLineRow): number {
  return subtractDecimal(taxOf(books), taxOf(portal));
}

/*
 * Shapes the lines of reconciliation runs into what is shown: a filtered list with counts and
 * supplier totals, and a table of the tax credit of a month. linesAnswer works on lines handed to
 * it, while monthlyCredit looks up the run and gets them through reconLines, which makes them if
 * nobody has asked before. The stored lines are not altered here; sums and turned signs are worked
 * out on copies.
 */
import { multiplyDecimal, subtractDecimal, sumDecimals } from '@/core/decimal';
import { reconStatuses } from '@/gst/reconciliation/records';
import { portalPeriodOf } from '@/gst/return-periods';
import { gstChallanHeads as taxes } from '@/shared/code-tables/tax-payments';
import type { Row } from '../books';
import { type Desk, text } from '../desk';
import { groupsOf } from '../grouped';
import {
  changed,
  type FiledDocument,
  type ReconLineRow,
  type ReconRunRow,
  reconLines,
  runsTable,
  taxDifference,
  taxOf,
} from './recon-lines';

/** What is told of the lines of a run: themselves, their suppliers, and the credit of a month. */

export function linesAnswer(all: readonly ReconLineRow[], query: Record<string, string>) {
  const lines = all.filter(isWanted(query));
  // Counts are taken from all lines of the run, so they stay the same whatever filter is set, and
  // a status without lines is told with 0. The supplier summary below follows the filter.
  const counts = Object.entries(reconStatuses).map(([status, { label }]) => [
    status,
    { label, count: withStatus(all, status).length },
  ]);
  return {
    lines: lines.map(shownLine),
    summary: Object.fromEntries(counts),
    supplierSummary: groupsOf(lines, ({ ctin }) => ctin).map(supplierOf),
  };
}

const withStatus = (lines: readonly ReconLineRow[], status: string) =>
  lines.filter((line) => line.status === status);

/**
 * A condition that is missing or empty lets every line pass, and so does an empty search, as any
 * text includes it. Open lines have an empty action and are asked for as OPEN.
 */
const isWanted =
  ({ status, section, action, search = '' }: Record<string, string>) =>
  (line: ReconLineRow) =>
    (!status || line.status === status) &&
    (!section || line.section === section) &&
    (!action || (line.action || 'OPEN') === action) &&
    [line.party_name, line.ctin, line.books?.inum, line.portal?.inum].some((each) =>
      text(each).toLowerCase().includes(search.trim().toLowerCase()),
    );

function shownLine(row: ReconLineRow) {
  // The two documents are taken out of the line and come back flat, with fields such as erp_inum
  // and portal_igst.
  const { run_id, books, portal, ...line } = row;
  return {
    ...line,
    ...side('erp', books),
    ...side('portal', portal),
    diff_tax: taxDifference(row),
  };
}

function side(name: string, document: FiledDocument | undefined) {
  // A missing side still gives its number, as null, but no date or amounts.
  const fields = Object.entries(document ?? { inum: null });
  return Object.fromEntries(fields.map(([field, value]) => [`${name}_${field}`, value]));
}

function supplierOf(lines: readonly [ReconLineRow, ...ReconLineRow[]]) {
  const matched = withStatus(lines, 'MATCHED');
  const atRisk = withStatus(lines, 'NOT_IN_2B');
  const unclaimed = withStatus(lines, 'NOT_IN_BOOKS');
  // Whatever is neither matched nor missing on one side counts as other: of 10 lines with 6
  // matched, 1 not in 2B and 1 not in the books, 2 are left. Tax at risk is read from the books
  // and unclaimed tax from the portal, the only side that such lines have.
  return {
    party_name: lines[0].party_name,
    ctin: lines[0].ctin,
    line_count: lines.length,
    matched_count: matched.length,
    other_count: lines.length - matched.length - atRisk.length - unclaimed.length,
    not_in_2b_count: atRisk.length,
    not_in_books_count: unclaimed.length,
    itc_at_risk: sumDecimals(atRisk.map(({ books }) => taxOf(books))),
    itc_unclaimed: sumDecimals(unclaimed.map(({ portal }) => taxOf(portal))),
    diff_tax: sumDecimals(lines.map(taxDifference)),
  };
}

type Credit = Record<(typeof taxes)[number], number>;

/** What was claimed in the filed return of a month. */
export interface ClaimRow extends Row, Credit {
  period: string;
  remark: string;
}

/** The latest run of the month tells its credit; without one there is nothing to tell yet. */
export function monthlyCredit(desk: Desk, period: string) {
  const claimed = desk.read<ClaimRow>('itc-claims').find((claim) => claim.period === period);
  // Claims are found by the period as it was asked for, but runs hold the month in the portal's
  // form, so it is converted first. New runs are added at the end, hence the search from there.
  const run = desk
    .rows<ReconRunRow>(runsTable)
    .findLast(({ return_period }) => return_period === portalPeriodOf(period));
  const lines = (run ? reconLines(desk, run) : []).map(counted);
  // Lines with both sides count here with the tax of the books, even where the supplier has
  // reported another amount.
  const paired = lines.filter(({ books, portal }) => books && portal);
  const rows = {
    books_total: ['Tax on purchases in the books', sumOf(lines.map(({ books }) => books))],
    books_eligible: ['Of it reported by suppliers', sumOf(paired.map(({ books }) => books))],
    portal_eligible: ['Credit in GSTR-2B', sumOf(lines.map(({ portal }) => portal))],
    claimed: ['Claimed in GSTR-3B', sumOf([claimed])],
  } as const;
  // Worked out for each tax by itself, so credit left in one does not hide another that was
  // claimed beyond its amount, which shows as negative.
  const left = taxes.map((tax) => [
    tax,
    subtractDecimal(rows.portal_eligible[1][tax], rows.claimed[1][tax]),
  ]);
  const all = { ...rows, left: ['Not claimed yet', Object.fromEntries(left) as Credit] as const };
  return {
    rows: run
      ? Object.entries(all).map(([key, [label, credit]]) => ({
          key,
          label,
          ...credit,
          total: sumDecimals(Object.values(credit)),
        }))
      : [],
    ignored_count: lines.filter(({ action }) => action === 'IGNORED').length,
    claimed,
  };
}

/** A purchase return, the only debit note among purchases, takes its tax back. */
function counted({ note_type, books, portal, ...line }: ReconLineRow) {
  // Both sides are turned, so a matched return with a tax of 18 lowers the totals of books and
  // portal by 18 each. The amounts are changed in a copy because these lines are the stored ones.
  const taken = (document: FiledDocument | undefined) =>
    document && note_type === 'Debit'
      ? changed(document, (amount) => multiplyDecimal(amount, -1))
      : document;
  return { ...line, books: taken(books), portal: taken(portal) };
}

function sumOf(documents: readonly (Credit | undefined)[]): Credit {
  const sums = taxes.map((tax) => [tax, sumDecimals(documents.map((each) => each?.[tax]))]);
  return Object.fromEntries(sums) as Credit;
}

/*
 * Builds the profit and loss and the balance sheet from one factory, with the differences held in
 * a StatementKind. Each raw row becomes a pair of entries, left and right, and that order holds
 * everywhere: in columns, cells, search, links and the file. Column keys begin with the field of
 * their side, which ties cells to columns and tells which side was pressed. The totals are read
 * from the answer, not added up here.
 */
import { isFilled, recordsIn } from '@/core/answers';
import { roundDecimal } from '@/core/decimal';
import type { ReportAnswer } from '@/shared/report/fetchers';
import { formatInr } from '@/shared/report/formats';
import { reportScreenOfKind } from '@/shared/report/ReportScreen';
import type { ReportDescription } from '@/shared/report/report-description';
import type { ReportCard, ReportLink } from '@/shared/report/report-rows';
import type { ReportColumn } from '@/shared/report/table/grid-rows';
import { forensicCheck } from './ForensicDiagnosticModal';
import { accountLedgersLink, accountLedgersPath, ledgerStatementLink } from './ledger-reports';
import { StatementBody } from './StatementBody';
import { type StatementFilters, viewField } from './statement-filters';
import { balanceSheet, profitLoss, type StatementKind } from './statement-kinds';
import {
  type StatementRow,
  type StatementSide,
  type StatementSideEntry,
  showLedgerAmount,
  sideEntry,
} from './statement-sides';

/** Profit and loss, and the balance sheet: two columns that the service has laid out and totalled. */

type Statement = ReportDescription<StatementFilters, ReportAnswer, StatementRow>;

/**
 * The place is the side's position in a row, 0 for left and 1 for right. The key endings must stay
 * in step with those made in cells.
 */
function columnsOf(
  { field, heading }: StatementSide,
  place: number,
  total: string,
): ReportColumn[] {
  // Looks at its own side alone, so a group on the left does not make the ledger beside it heavy.
  const isStrong = (row: StatementRow) => row[place]?.isGroup || row[place]?.isFooter || false;
  // Only the right side starts a new part of the table.
  const name = { title: heading, clickable: true, footer: 'Total', startsPart: place > 0 };
  return [
    { key: `${field}_particular`, ...name, isStrong },
    { key: `${field}_ledger_amt`, title: 'Ledger Amt', numeric: true, isStrong },
    { key: `${field}_group_amt`, title: 'Group Amt', numeric: true, footer: total, isStrong },
  ];
}

/**
 * The side "income" reads its total from "total_income".
 */
function totalOf(answer: ReportAnswer, { field }: StatementSide): string {
  return formatInr(answer[`total_${field}`]);
}

/**
 * A ledger comes before a group. A line with a group id but no group mark opens only where the
 * kind allows it.
 */
function linkOf(
  { ledgerId, groupId, isGroup, particular }: StatementSideEntry,
  { from_date, to_date }: StatementFilters,
  { opensGroupsFromAnyLine }: StatementKind,
): ReportLink | undefined {
  const period = { from_date, to_date };
  if (Number(ledgerId) > 0) {
    return ledgerStatementLink({ ...period, party_id: ledgerId, ledger_name: particular });
  }
  // Written as "not above 0" so that an unreadable id, which gives NaN, is refused too; NaN <= 0
  // would be false and let it through.
  if (!(Number(groupId) > 0) || !(isGroup || opensGroupsFromAnyLine)) return undefined;
  return accountLedgersLink({ ...period, group_id: groupId, group_name: particular });
}

/**
 * A line without a name is called "Total" if it is one, else it gets a dash. The total is tested
 * before the group, so a line that is both counts as a total.
 */
function cardOf(entry: StatementSideEntry, kind: StatementKind): ReportCard {
  const { particular, isFooter, isGroup, side } = entry;
  // Which of the two amounts a card shows is the kind's decision. An unfilled one stays undefined
  // and is not formatted as zero.
  const amount = kind.cardAmount(entry);
  return {
    title: particular || (isFooter ? 'Total' : '-'),
    level: isFooter ? 'total' : isGroup ? 'group' : 'entry',
    amount: isFilled(amount) ? formatInr(amount) : undefined,
    tone: side.tone,
  };
}

/**
 * Screen and file share amountsOf and differ only in the format passed in, so an amount hidden in
 * one is hidden in the other.
 */
function statementOf(kind: StatementKind): Statement {
  const { title, sides, result } = kind;
  /** The amounts of both columns, empty where one is not shown. */
  const amountsOf = (entry: StatementSideEntry, format: (amount: unknown) => string) => [
    showLedgerAmount(entry.ledgerAmount, entry.isGroup) ? format(entry.ledgerAmount) : '',
    kind.showsGroupAmount(entry) ? format(entry.groupAmount) : '',
  ];

  const statement: Statement = {
    title,
    backPath: '/reports/accounting',
    texts: { empty: `No ${title} data found.`, emptyIcon: kind.icon },
    filters: {
      start: ({ period }) => ({ ...period, is_consolidated: '0' }),
      fields: () => [viewField],
      hasPeriod: true,
      loadAtOnce: ['is_consolidated'],
    },
    load: (filters) => kind.fetch({ ...filters }),
    // Left must come first: columnsOf, card and the search all rely on the position.
    rows: (answer) =>
      recordsIn(answer, ['rows']).map((row) => [
        sideEntry(row, sides[0]),
        sideEntry(row, sides[1]),
      ]),
    search: {
      placeholder: `Search ${kind.searched}...`,
      // Both names count, so a match on either side keeps the whole line.
      fields: (row) => row.map(({ particular }) => particular),
      // The total line stays whatever is searched for.
      keeps: ([{ isFooter }]) => isFooter,
    },

    table: ({ answer }) => {
      const totals = sides.map((side) => `${kind.totalLabel(side)}: ${totalOf(answer, side)}`);
      // A kind without a result, or a result without a label, leaves only the two totals as
      // badges.
      const { label, amount } = result?.(answer) ?? {};
      return {
        id: kind.tableId,
        columns: sides.flatMap((side, place) => columnsOf(side, place, totalOf(answer, side))),
        badges: label ? [`${label}: ${amount}`, ...totals] : totals,
      };
    },
    // Gives three cells for each side, six for a row. The mark of a group is set only before a
    // name, so a blank cell stays blank.
    cells: (row) =>
      Object.fromEntries(
        row.flatMap((entry) => {
          const { particular, isGroup, side } = entry;
          const [ledgerAmount, groupAmount] = amountsOf(entry, formatInr);
          return [
            [`${side.field}_particular`, particular && isGroup ? `▸ ${particular}` : particular],
            [`${side.field}_ledger_amt`, ledgerAmount],
            [`${side.field}_group_amt`, groupAmount],
          ];
        }),
      ),
    // Made from the left entry alone.
    card: ([entry]) => cardOf(entry, kind),
    // The side that was pressed, else the left one, as far as they lead anywhere.
    leadsTo: (row, { filters }, { column }) =>
      [...row.filter(({ side }) => column?.startsWith(`${side.field}_`)), ...row]
        .map((entry) => linkOf(entry, filters, kind))
        .find((link) => link !== undefined),
    leadsInto: accountLedgersPath,
    figures: ({ answer }) =>
      sides.map((side) => ({ label: `Total ${side.name}`, value: totalOf(answer, side) })),
    // Refers to the statement that is still being built. This works because the function is not
    // called until the constant has its value.
    body: (props) => <StatementBody {...props} report={statement} kind={kind} />,

    buttons: [forensicCheck(kind.mode)],
    export: {
      text: 'Export CSV',
      // Headers and rows both run side by side in threes, so a column added to one has to be added
      // to the other. Amounts are written as plain decimals.
      file: ({ rows }) => ({
        title: kind.fileTitle,
        headers: sides.flatMap(({ heading }) => [heading, 'Ledger Amt', 'Group Amt']),
        rows: rows.map((row) =>
          row.flatMap((entry) => [entry.particular, ...amountsOf(entry, roundDecimal)]),
        ),
      }),
    },
  };
  return statement;
}

/**
 * The keys name the kind of statement to the screen below.
 */
export const statements = {
  'profit-loss': statementOf(profitLoss),
  'balance-sheet': statementOf(balanceSheet),
};

export default reportScreenOfKind(statements);

/*
 * Turns the service's trial balance into rows of finished texts and describes the screen that
 * shows them. Each row is converted once on its way in, so table, cards and links work on the same
 * fields. Groups show a debit and a credit side, ledgers only a closing balance. The grand totals
 * come from fields of the answer and not from adding up rows.
 */
import { scaleOutline } from 'ionicons/icons';
import { recordsIn, textOf } from '@/core/answers';
import type { JsonRecord } from '@/core/json';
import { missing } from '@/shared/form/checks';
import { type ReportAnswer, reportReader } from '@/shared/report/fetchers';
import { formatInr, parseAmount } from '@/shared/report/formats';
import { reportScreen } from '@/shared/report/ReportScreen';
import type { ReportDescription } from '@/shared/report/report-description';
import { forensicCheck } from './ForensicDiagnosticModal';
import { accountLedgersLink, accountLedgersPath, ledgerStatementLink } from './ledger-reports';
import { booksUntil, type StatementFilters, viewField } from './statement-filters';

/** On which side every group and ledger stands on a day. The service works out all figures. */

export interface TrialBalanceRow {
  particular: string;
  isGroup: boolean;
  ledgerId: string;
  groupId: string;
  groupName: string;
  /**
   * Finished text, with a dash for zero; not fit for calculation.
   */
  debit: string;
  credit: string;
  closing: string;
}

/** A side on which a group holds nothing. */
const sideOf = (amount: unknown) => (parseAmount(amount) === 0 ? '-' : formatInr(amount));

/**
 * Ids become texts, so an absent one can be tested later with Number, where an empty text counts
 * as 0.
 */
export function trialBalanceRow(row: JsonRecord): TrialBalanceRow {
  const { cl_balance, cl_type } = row;
  return {
    particular: textOf(row.particular),
    isGroup: Number(row.is_group) === 1,
    ledgerId: textOf(row.ledger_id),
    // A group of 0 is known by its name alone, whatever the row's own id.
    groupId: textOf(row.group_id ?? row.id),
    groupName: textOf(row.group_name),
    debit: sideOf(row.debit_amount),
    credit: sideOf(row.credit_amount),
    // Null is a balance of nothing; only an absent one is unknown.
    closing: cl_balance === undefined ? '-' : `${formatInr(cl_balance)} ${textOf(cl_type)}`.trim(),
  };
}

export const fetchTrialBalance = reportReader('reports/trial-balance');

/**
 * Filters, answer and row are the three types that run through the functions below.
 */
export const trialBalance: ReportDescription<StatementFilters, ReportAnswer, TrialBalanceRow> = {
  title: 'Trial Balance',
  backPath: '/reports/accounting',
  texts: { empty: 'No trial balance entries found.', emptyIcon: scaleOutline },
  filters: {
    // Starts at the first day of the financial year. Only the end can be changed on the screen,
    // and it is held within that year.
    start: ({ year, period }) => ({
      from_date: year.fyStart,
      to_date: period.to_date,
      is_consolidated: '0',
    }),
    fields: ({ year }) => [
      viewField,
      {
        kind: 'date',
        key: 'to_date',
        label: 'As On Date',
        min: year.fyStart,
        max: year.fyEnd,
        width: 'quarter',
      },
    ],
    checks: [missing('to_date', 'As On Date is required.')],
  },
  // from_date stays out of the request: the figures are asked for as they stand on one day.
  load: ({ to_date, is_consolidated }) => fetchTrialBalance({ to_date, is_consolidated }),
  nothing: () => ({}),
  // The total row has to go before the conversion, because TrialBalanceRow does not keep
  // is_footer. It would otherwise appear as an ordinary ledger.
  rows: (answer) =>
    recordsIn(answer, ['rows'])
      .filter(({ is_footer }) => Number(is_footer) !== 1)
      .map(trialBalanceRow),
  search: {
    placeholder: 'Search group or ledger...',
    // Matches on the name alone, so amounts are not found.
    fields: ({ particular }) => [particular],
  },

  table: ({ answer }) => {
    // Formatted once, for the footer and the badges alike.
    const [debit, credit] = [formatInr(answer.total_debit), formatInr(answer.total_credit)];
    return {
      id: 'acc-trial-bal',
      columns: [
        {
          key: 'particular',
          title: 'Particulars',
          clickable: true,
          footer: 'Total',
          isStrong: ({ isGroup }: TrialBalanceRow) => isGroup,
        },
        { key: 'debit_amount', title: 'Debit', numeric: true, footer: debit },
        { key: 'credit_amount', title: 'Credit', numeric: true, footer: credit },
        { key: 'closing', title: 'Closing Balance', numeric: true },
      ],
      badges: [`Total Debit: ${debit}`, `Total Credit: ${credit}`],
    };
  },
  // The keys must match those of the columns. A ledger gets no debit or credit key at all.
  cells: ({ particular, isGroup, debit, credit, closing }) =>
    isGroup
      ? { particular: `▸ ${particular}`, debit_amount: debit, credit_amount: credit, closing }
      : { particular, closing },
  card: ({ particular, isGroup, debit, credit, closing }) => ({
    title: particular,
    level: isGroup ? 'group' : 'entry',
    figures: isGroup
      ? [
          { label: 'Debit', value: debit },
          { label: 'Credit', value: credit },
        ]
      : [{ label: 'Closing Balance', value: closing }],
  }),
  leadsInto: accountLedgersPath,
  // A ledger id above 0 wins, even on a group. A row with neither a ledger nor the group mark
  // leads nowhere.
  leadsTo: ({ particular, isGroup, ledgerId, groupId, groupName }, { answer, filters }) => {
    const { from_date, to_date } = booksUntil(filters);
    // The start date that the service reports comes first. If it is empty, the start of the books
    // for the chosen day is used.
    const period = { from_date: textOf(answer.from_date) || from_date, to_date };
    // An empty id gives 0 and an unreadable one NaN; neither is above 0, so both go on to the
    // group.
    if (Number(ledgerId) > 0) {
      return ledgerStatementLink({ ...period, party_id: ledgerId, ledger_name: particular });
    }
    if (!isGroup) return undefined;
    return accountLedgersLink({
      ...period,
      group_id: groupId,
      group_name: particular || groupName,
    });
  },
  footBar: ({ answer }) => [
    { label: 'Total DR', value: formatInr(answer.total_debit) },
    { label: 'Total CR', value: formatInr(answer.total_credit) },
  ],
  buttons: [forensicCheck('tb')],
};

const TrialBalanceScreen = reportScreen(trialBalance);
export default TrialBalanceScreen;

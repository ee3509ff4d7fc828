/*
 * Describes the bank book and the cash book with one builder, since they differ only in titles, in
 * the accounts they load and in what the bank itself reports. The service's answer gives the
 * accounts and the overall totals. Table, figures and foot bar all take their debit and credit
 * from one helper, so they agree with each other during a search too. An account leads on to its
 * ledger statement.
 */
import { sumDecimals } from '@/core/decimal';
import { drCrSuffix, formatInr } from '@/shared/report/formats';
import { reportScreenOfKind } from '@/shared/report/ReportScreen';
import type { ShownReport } from '@/shared/report/report-answer';
import type { ReportDescription } from '@/shared/report/report-description';
import type { ReportPeriod } from '@/shared/report/report-filters';
import type { ReportColumn } from '@/shared/report/table/grid-rows';
import {
  accountLedgersPath,
  fetchBookLedgers,
  type LedgerSummary,
  type LedgerSummaryRow,
  ledgerStatementLink,
  ledgerSummary,
} from './ledger-reports';

/** The money that the firm has: its bank accounts, or its cash boxes. */

type BookKind = 'bank' | 'cash';

const titles = { bank: 'Bank Book', cash: 'Cash Book' };

function withSide(amount: number, side: string): string {
  // The trim removes the blank that is left over when there is no side to name.
  return `${formatInr(amount)} ${drCrSuffix(side, false)}`.trim();
}

/** As the bank has it. */
function bankClosing({ bank_cl_balance }: LedgerSummaryRow): string {
  // Only undefined means that the balance is unknown; a balance of zero is shown as an amount.
  return bank_cl_balance === undefined ? '-' : formatInr(bank_cl_balance);
}

/** The service's own over all accounts; of what a search has found, the sum. */
function totalsOf({
  answer: { totals },
  rows,
  search,
}: ShownReport<ReportPeriod, LedgerSummary, LedgerSummaryRow>) {
  // With a search, accounts of 10 and 20.5 show 30.50 even if the service's total is 900. An empty
  // search takes the 900 as it is.
  const totalOf = (side: keyof typeof totals) =>
    formatInr(search ? sumDecimals(rows.map((account) => account[side])) : totals[side]);
  return { debit: totalOf('dr_balance'), credit: totalOf('cr_balance') };
}

/**
 * The kind is fixed when the description is built, so the functions inside can rely on isBank and
 * title without looking them up again.
 */
function bookOf(kind: BookKind): ReportDescription<ReportPeriod, LedgerSummary, LedgerSummaryRow> {
  const title = titles[kind];
  const isBank = kind === 'bank';
  const bankLabel = 'As Per Bank Closing Amount';
  const bankColumn: ReportColumn = { key: 'bank_closing', title: bankLabel, numeric: true };
  return {
    title,
    backPath: '/reports/accounting',
    texts: { empty: `No ${title.toLowerCase()} accounts found.` },
    filters: { start: ({ period }) => period, hasPeriod: true },
    // The kind goes to the service call, so each book loads only its own ledgers.
    load: (period) => fetchBookLedgers(kind, period),
    nothing: () => ledgerSummary({}),
    rows: ({ ledgers }) => ledgers,
    search: {
      placeholder: `Search ${title.toLowerCase()} accounts...`,
      fields: ({ ledger_name, group_name }) => [ledger_name, group_name],
    },

    // The counts come from the shown rows and the sums from totalsOf, so footer and badges narrow
    // together with a search.
    table: (shown) => {
      const { rows } = shown;
      const { debit, credit } = totalsOf(shown);
      return {
        id: `acc-${kind}-book`,
        columns: [
          {
            key: 'ledger_name',
            title: 'Account / Ledger',
            clickable: true,
            footer: `Total (${rows.length})`,
          },
          { key: 'group_name', title: 'Group' },
          { key: 'opening', title: 'Opening Balance', numeric: true },
          { key: 'dr_balance', title: 'Debit', numeric: true, footer: debit },
          { key: 'cr_balance', title: 'Credit', numeric: true, footer: credit },
          { key: 'closing', title: 'Closing Balance', numeric: true },
          ...(isBank ? [bankColumn] : []),
        ],
        badges: [`Accounts: ${rows.length}`, `DR: ${debit}`, `CR: ${credit}`],
      };
    },
    // bank_closing is filled for cash accounts as well, but only the bank book has a column for
    // it.
    cells: (account) => ({
      ledger_name: account.ledger_name || '-',
      group_name: account.group_name || '-',
      opening: withSide(account.op_balance, account.op_type),
      dr_balance: formatInr(account.dr_balance),
      cr_balance: formatInr(account.cr_balance),
      closing: withSide(account.cl_balance, account.cl_type),
      bank_closing: bankClosing(account),
    }),
    card: (account) => {
      // An account without a side gets no badge. Otherwise CR is shown as success and any other
      // side as danger.
      const side = drCrSuffix(account.cl_type, false);
      return {
        title: account.ledger_name || '-',
        subtitle: account.group_name || title,
        badge: side ? { text: side, tone: side === 'CR' ? 'success' : 'danger' } : undefined,
        figures: [
          { label: 'Debit', value: formatInr(account.dr_balance) },
          { label: 'Credit', value: formatInr(account.cr_balance) },
          { label: 'Closing Balance', value: withSide(account.cl_balance, account.cl_type) },
          ...(isBank ? [{ label: bankLabel, value: bankClosing(account) }] : []),
        ],
      };
    },
    leadsInto: accountLedgersPath,
    leadsTo: (
      { id, ledger_name, bank_cl_balance, bank_cl_type },
      { filters: { from_date, to_date } },
    ) => {
      // Without an id there is no ledger to open, so the row leads nowhere.
      if (!id) return undefined;
      const ledger = { party_id: id, ledger_name, from_date, to_date };
      // Compared with undefined and not tested for truth, because a bank balance of 0 has to reach
      // the statement too. Balance and side go along together or not at all, and never from the
      // cash book.
      const hasBankBalance = isBank && bank_cl_balance !== undefined;
      return ledgerStatementLink(
        hasBankBalance ? { ...ledger, bank_cl_balance, bank_cl_type } : ledger,
      );
    },
    figures: (shown) => [
      { label: 'Total Accounts', value: `${shown.rows.length}` },
      { label: 'Total Debit (DR)', value: totalsOf(shown).debit },
      { label: 'Total Credit (CR)', value: totalsOf(shown).credit },
    ],
    footBar: (shown) => [
      { label: 'DR', value: totalsOf(shown).debit },
      { label: 'CR', value: totalsOf(shown).credit },
    ],
  };
}

/**
 * Both descriptions are built once, when the module loads. The keys are the kinds by which the
 * screen and the tests pick a book.
 */
export const books = { bank: bookOf('bank'), cash: bookOf('cash') };

const BankCashBookScreen = reportScreenOfKind(books);
export default BankCashBookScreen;

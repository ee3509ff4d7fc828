/*
 * Describes profit and loss and the balance sheet as two values of one type, StatementKind, so
 * that code showing a statement can read titles, sides and rules from the value it is given. The
 * rules take one entry of a side and decide which amounts it shows and whether it gets a card. For
 * its amounts the balance sheet leans on the rules in statement-sides, while profit and loss has
 * its own. Only profit and loss yields a result for the period.
 */
import { pieChartOutline, trendingUpOutline } from 'ionicons/icons';
import { isFilled, textOf } from '@/core/answers';
import { type ReportAnswer, reportReader } from '@/shared/report/fetchers';
import { formatInr, parseAmount } from '@/shared/report/formats';
import type { FigureTone } from '@/shared/report/report-rows';
import type { ForensicMode } from './forensic-findings';
import {
  type StatementSide,
  type StatementSideEntry,
  showBsGroupAmount,
  showLedgerAmount,
} from './statement-sides';

export const fetchProfitLoss = reportReader('reports/profit-loss');
export const fetchBalanceSheet = reportReader('reports/balance-sheet');

/** In what profit and loss and the balance sheet differ. */
export interface StatementKind {
  title: string;
  tableId: string;
  fileTitle: string;
  icon: string;
  searched: string;
  mode: ForensicMode;
  /**
   * The type is borrowed from one reader and fits the other too, since both are made by
   * reportReader.
   */
  fetch: typeof fetchProfitLoss;
  sides: readonly [StatementSide, StatementSide];
  /** Names its total above the table. */
  totalLabel(side: StatementSide): string;
  /** What the period has brought, where the statement tells it. */
  result?(answer: ReportAnswer): StatementResult;
  showsGroupAmount(entry: StatementSideEntry): boolean;
  /** The one amount that a card has room for. */
  cardAmount(entry: StatementSideEntry): unknown;
  /** Blank sides have none. */
  hasCard(entry: StatementSideEntry): boolean;
  /** A line that is no group may lead to one. */
  opensGroupsFromAnyLine: boolean;
}

export interface StatementResult {
  label: string;
  amount: string;
  badge: string;
  tone: FigureTone;
}

/**
 * The amount loses its sign, so label, badge and tone alone tell a loss: with no status and a net
 * of -1200 the result is "Net Loss" over the amount 1200.
 */
function resultOf({ status, net_pnl_amount }: ReportAnswer): StatementResult {
  const net = parseAmount(net_pnl_amount);
  const word = textOf(status).toUpperCase();
  // A status, in whatever case it is written, outweighs the sign, and one other than "profit"
  // makes a loss. Without a status, a net of 0 counts as profit.
  const isProfit = word ? word === 'PROFIT' : net >= 0;
  return {
    amount: formatInr(Math.abs(net)),
    ...(isProfit
      ? { label: 'Net Profit', badge: 'PROFIT', tone: 'success' }
      : { label: 'Net Loss', badge: 'LOSS', tone: 'danger' }),
  };
}

/**
 * A footer counts as named even when its text is empty, so it keeps its card.
 */
const isNamed = ({ particular, isFooter }: StatementSideEntry) => particular !== '' || isFooter;
const amountsIn = ({ ledgerAmount, groupAmount }: StatementSideEntry) => [
  ledgerAmount,
  groupAmount,
];

export const profitLoss: StatementKind = {
  title: 'Profit & Loss',
  tableId: 'acc-pnl',
  fileTitle: 'Profit_And_Loss',
  icon: trendingUpOutline,
  searched: 'particular',
  mode: 'pnl',
  fetch: fetchProfitLoss,
  sides: [
    { field: 'expense', name: 'Expenses', heading: 'Particular (Expense)', tone: 'danger' },
    { field: 'income', name: 'Income', heading: 'Particular (Income)', tone: 'success' },
  ],
  totalLabel: ({ name }) => name,
  result: resultOf,
  showsGroupAmount: ({ groupAmount }) => isFilled(groupAmount),
  // Groups and footers prefer the group amount, other lines the ledger amount. The second one
  // steps in when the first is not filled, and with neither the result is undefined.
  cardAmount: ({ ledgerAmount, groupAmount, isGroup, isFooter }) => {
    const ofGroup = isGroup || isFooter;
    return (ofGroup ? [groupAmount, ledgerAmount] : [ledgerAmount, groupAmount]).find(isFilled);
  },
  hasCard: (entry) => isNamed(entry) || amountsIn(entry).some((amount) => amount !== ''),
  opensGroupsFromAnyLine: true,
};

/**
 * Shared by the table's rule and the card's, so that a group amount appears in both or in neither.
 */
const showsBsGroupAmount = ({ groupAmount, isGroup, isFooter }: StatementSideEntry) =>
  showBsGroupAmount(groupAmount, isGroup, isFooter);

export const balanceSheet: StatementKind = {
  title: 'Balance Sheet',
  tableId: 'acc-bs',
  fileTitle: 'Balance_Sheet',
  icon: pieChartOutline,
  searched: 'group or ledger',
  mode: 'bs',
  fetch: fetchBalanceSheet,
  sides: [
    { field: 'liabilities', name: 'Liabilities', heading: 'Liabilities' },
    { field: 'assets', name: 'Assets', heading: 'Assets' },
  ],
  // Assets are headed "Total Assets" here, whereas profit and loss uses the bare name of the side.
  totalLabel: ({ name }) => `Total ${name}`,
  showsGroupAmount: showsBsGroupAmount,
  // The group amount goes first wherever it may be shown. The ledger amount follows under its own
  // rule, and undefined means that the card has no amount.
  cardAmount: (entry) => {
    if (showsBsGroupAmount(entry)) return entry.groupAmount;
    return showLedgerAmount(entry.ledgerAmount, entry.isGroup) ? entry.ledgerAmount : undefined;
  },
  // An unnamed entry needs an amount that is neither empty nor undefined to get a card.
  hasCard: (entry) =>
    isNamed(entry) || amountsIn(entry).some((amount) => amount !== '' && amount !== undefined),
  opensGroupsFromAnyLine: false,
};

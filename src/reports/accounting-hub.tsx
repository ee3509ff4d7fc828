/*
 * Builds the menu page from which the accounting reports are opened. The whole menu is a fixed
 * list of titled groups, each with its entries, and the component does no more than hand that list
 * to ReportHub together with a title and the path back. An entry ties a route to the title,
 * subtitle and icon shown for it, so adding a report to the menu means adding an entry here, while
 * the route itself has to be registered elsewhere.
 */
import {
  barChartOutline,
  bookOutline,
  businessOutline,
  calendarOutline,
  cartOutline,
  cashOutline,
  checkmarkDoneOutline,
  documentTextOutline,
  hourglassOutline,
  pieChartOutline,
  receiptOutline,
  scaleOutline,
  statsChartOutline,
  timeOutline,
  trendingUpOutline,
} from 'ionicons/icons';
import { ReportHub } from '@/shared/report/ReportHub';
import type { ReportHubGroup } from '@/shared/report/report-hub';

/**
 * Groups and entries stand in the order in which they are handed to ReportHub. Account Ledgers
 * differs from the rest twice: it alone carries a permissionKey, and its route lies directly under
 * /reports instead of /reports/accounting. In the registers, summaries and analyses, the tone
 * tells the sides apart: success for sales, warning for purchases; the other entries set none. The
 * subtitles are plain text, so the aging buckets named for Outstandings do not follow the days a
 * user types into that report.
 */
const accountingReportGroups: readonly ReportHubGroup[] = [
  {
    title: 'Books of Accounts',
    items: [
      {
        title: 'Account Ledgers',
        subtitle: 'General ledger summary & statements',
        route: '/reports/account-ledgers',
        permissionKey: 'report/accountingReport/accountLedgers',
        icon: bookOutline,
      },
      {
        title: 'Bank Book',
        subtitle: 'Bank accounts deposits, withdrawals & balances',
        route: '/reports/accounting/bank-book',
        icon: businessOutline,
      },
      {
        title: 'Bank Reconciliation (BRS)',
        subtitle: 'Reconcile bank clearance dates & statement balance',
        route: '/reports/accounting/bank-reconciliation',
        icon: checkmarkDoneOutline,
      },
      {
        title: 'Cash Book',
        subtitle: 'Cash-in-hand collections, payments & balance',
        route: '/reports/accounting/cash-book',
        icon: cashOutline,
      },
      {
        title: 'Day Book',
        subtitle: 'Chronological daily vouchers & running balance',
        route: '/reports/accounting/day-book',
        icon: calendarOutline,
      },
    ],
  },
  {
    title: 'Financial Statements',
    items: [
      {
        title: 'Trial Balance',
        subtitle: 'Group-wise & ledger-wise debit/credit equilibrium',
        route: '/reports/accounting/trial-balance',
        icon: scaleOutline,
      },
      {
        title: 'Profit & Loss',
        subtitle: 'Income, expenses & net profit/loss statement',
        route: '/reports/accounting/profit-loss',
        icon: trendingUpOutline,
      },
      {
        title: 'Balance Sheet',
        subtitle: 'Liabilities & assets financial position',
        route: '/reports/accounting/balance-sheet',
        icon: pieChartOutline,
      },
    ],
  },
  {
    title: 'Receivables & Payables',
    items: [
      {
        title: 'Outstandings (Aging)',
        subtitle: '0-30, 31-60, 61-90 & 90+ days aging buckets',
        route: '/reports/accounting/outstandings',
        icon: hourglassOutline,
      },
      {
        title: 'Due Payments',
        subtitle: 'Overdue & upcoming receivable/payable bills',
        route: '/reports/accounting/due-payments',
        icon: timeOutline,
      },
    ],
  },
  {
    title: 'Registers & Tax',
    items: [
      {
        title: 'Sales Register',
        subtitle: 'Detailed outward invoice register',
        route: '/reports/accounting/sales-register',
        icon: receiptOutline,
        tone: 'success',
      },
      {
        title: 'Purchase Register',
        subtitle: 'Detailed inward purchase register',
        route: '/reports/accounting/purchase-register',
        icon: cartOutline,
        tone: 'warning',
      },
      {
        title: 'Sales Summary',
        subtitle: 'Month-wise sales & income summary',
        route: '/reports/accounting/sales-summary',
        icon: barChartOutline,
        tone: 'success',
      },
      {
        title: 'Purchase Summary',
        subtitle: 'Month-wise purchase & expense summary',
        route: '/reports/accounting/purchase-summary',
        icon: barChartOutline,
        tone: 'warning',
      },
      {
        title: 'Sales Analysis',
        subtitle: 'Party-wise & item-wise sales ranking',
        route: '/reports/accounting/sales-analysis',
        icon: statsChartOutline,
        tone: 'success',
      },
      {
        title: 'Purchase Analysis',
        subtitle: 'Party-wise & item-wise purchase ranking',
        route: '/reports/accounting/purchase-analysis',
        icon: statsChartOutline,
        tone: 'warning',
      },
      {
        title: 'TDS Report',
        subtitle: 'Quarterly Form 26Q / 92B challan & party view',
        route: '/reports/accounting/tds',
        icon: documentTextOutline,
      },
      {
        title: 'TCS Report',
        subtitle: 'Quarterly TCS challan & party view',
        route: '/reports/accounting/tcs',
        icon: documentTextOutline,
      },
    ],
  },
];

/** The menu of the accounting reports. */
export default function AccountingReportsHub() {
  // The list lives outside the component, so every render passes the same array. The way back
  // leads to /reports, one level above most of the routes listed here.
  return (
    <ReportHub title="Accounting Reports" backPath="/reports" groups={accountingReportGroups} />
  );
}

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
        permissionKey: 'report/accountingReport/bankBook',
        icon: businessOutline,
      },
      {
        title: 'Bank Reconciliation (BRS)',
        subtitle: 'Reconcile bank clearance dates & statement balance',
        route: '/reports/accounting/bank-reconciliation',
        permissionKey: 'report/accountingReport/bankReconciliation',
        icon: checkmarkDoneOutline,
      },
      {
        title: 'Cash Book',
        subtitle: 'Cash-in-hand collections, payments & balance',
        route: '/reports/accounting/cash-book',
        permissionKey: 'report/accountingReport/cashBook',
        icon: cashOutline,
      },
      {
        title: 'Day Book',
        subtitle: 'Chronological daily vouchers & running balance',
        route: '/reports/accounting/day-book',
        permissionKey: 'report/accountingReport/dayBook',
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
        permissionKey: 'report/accountingReport/trialBalance',
        icon: scaleOutline,
      },
      {
        title: 'Profit & Loss',
        subtitle: 'Income, expenses & net profit/loss statement',
        route: '/reports/accounting/profit-loss',
        permissionKey: 'report/accountingReport/profitAndLoss',
        icon: trendingUpOutline,
      },
      {
        title: 'Balance Sheet',
        subtitle: 'Liabilities & assets financial position',
        route: '/reports/accounting/balance-sheet',
        permissionKey: 'report/accountingReport/balanceSheet',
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
        permissionKey: 'report/accountingReport/outstandingRegister',
        icon: hourglassOutline,
      },
      {
        title: 'Due Payments',
        subtitle: 'Overdue & upcoming receivable/payable bills',
        route: '/reports/accounting/due-payments',
        permissionKey: 'report/accountingReport/duePayments',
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
        permissionKey: 'report/accountingReport/salesRegister',
        icon: receiptOutline,
        tone: 'success',
      },
      {
        title: 'Purchase Register',
        subtitle: 'Detailed inward purchase register',
        route: '/reports/accounting/purchase-register',
        permissionKey: 'report/accountingReport/purchaseRegister',
        icon: cartOutline,
        tone: 'warning',
      },
      {
        title: 'Sales Summary',
        subtitle: 'Month-wise sales & income summary',
        route: '/reports/accounting/sales-summary',
        permissionKey: 'report/accountingReport/salesSummary',
        icon: barChartOutline,
        tone: 'success',
      },
      {
        title: 'Purchase Summary',
        subtitle: 'Month-wise purchase & expense summary',
        route: '/reports/accounting/purchase-summary',
        permissionKey: 'report/accountingReport/purchaseSummary',
        icon: barChartOutline,
        tone: 'warning',
      },
      {
        title: 'Sales Analysis',
        subtitle: 'Party-wise & item-wise sales ranking',
        route: '/reports/accounting/sales-analysis',
        permissionKey: 'report/accountingReport/salesAnalysis',
        icon: statsChartOutline,
        tone: 'success',
      },
      {
        title: 'Purchase Analysis',
        subtitle: 'Party-wise & item-wise purchase ranking',
        route: '/reports/accounting/purchase-analysis',
        permissionKey: 'report/accountingReport/purchaseAnalysis',
        icon: statsChartOutline,
        tone: 'warning',
      },
      {
        title: 'TDS Report',
        subtitle: 'Quarterly Form 26Q / 92B challan & party view',
        route: '/reports/accounting/tds',
        permissionKey: 'report/taxReport/tdsReport',
        icon: documentTextOutline,
      },
      {
        title: 'TCS Report',
        subtitle: 'Quarterly TCS challan & party view',
        route: '/reports/accounting/tcs',
        permissionKey: 'report/taxReport/tcsReport',
        icon: documentTextOutline,
      },
    ],
  },
];

/** The menu of the accounting reports. */
export default function AccountingReportsHub() {
  return (
    <ReportHub title="Accounting Reports" backPath="/reports" groups={accountingReportGroups} />
  );
}

/*
 * Lists the cards of the reports hub and says how each one opens. A card either has a path in
 * reportHubRoutes, looked up by its id, or carries a kind and an endpoint and runs in the viewer;
 * each card listed here has exactly one of the two. The purchase, sales and tax deduction or
 * collection cards run in the viewer, while those for store, accounting and GST lead to screens. A
 * new card therefore needs either a route under its id or the fields of a HubReportEntry,
 * otherwise pressing it does nothing.
 */
import type { ReportCategory } from '../report-categories';

/** A card of the reports hub. */
export interface ReportCatalogueEntry {
  /**
   * Ties the card to its path in reportHubRoutes and serves the hub as the React key of both card
   * and viewer, so it has to be unique. The routes are typed by plain strings, which means the
   * compiler does not notice when an id changes on one side only. If 'sto-hand' were renamed here
   * alone, its route would be undefined: the hub would skip the canOpen check, still show the
   * card, and do nothing when it is pressed.
   */
  id: string;
  /**
   * Not unique, so a report cannot be told by its title: "Enquiry Monitoring" stands under both
   * Purchase and Sales, and "Purchase Analysis" under both Purchase and Accounting. On the hub the
   * heading of the group tells such cards apart, as the card itself shows only an icon and this
   * text. Code that has to point to one report uses the id.
   */
  title: string;
  /** Searched, not shown. */
  description: string;
  /**
   * Decides under which heading the card stands and which icon it gets, since the hub looks the
   * icon up by category and gives the same one to the heading and its cards. Folding works by
   * category as well, so all cards of one category open and close together.
   */
  category: ReportCategory;
  /** The key of a read right that the card asks, besides that of its screen if it has one. */
  permissionKey?: string;
}

/** A report without a screen of its own: it runs in the viewer over the hub. */
export interface HubReportEntry extends ReportCatalogueEntry {
  /**
   * Required here, though optional on other cards. A report in the viewer has no route, so the hub
   * has no screen right to ask for and this key is the only thing that decides whether the card
   * appears. A card with a screen may carry a key too, as 'acc-ledgers' does; it then needs both
   * the right to open the screen and the read right.
   */
  permissionKey: string;
  /**
   * Names the sort of report, not one report: 'pur-enq' and 'sal-enq' are both 'enquiry', and the
   * quotation, order and analysis kinds are shared by purchase and sales in the same way. Only the
   * endpoint and the id tell such a pair apart, so anything kept by kind alone would mix the two.
   * 'tds' and 'tcs' have one card each.
   */
  kind: 'enquiry' | 'quotation' | 'order' | 'analysis' | 'tds' | 'tcs';
  /**
   * Its presence marks a report that runs in the viewer: the hub tests for this field by name to
   * narrow a card to this type, so a card with a screen should not carry it. The paths have no
   * leading slash, such as 'reports/tds', unlike the screen paths in reportHubRoutes, which start
   * with one.
   */
  endpoint: string;
}

/** In the order of the cards within their groups. */
export const reportCatalogue: readonly (ReportCatalogueEntry | HubReportEntry)[] = [
  {
    id: 'pur-enq',
    category: 'Purchase',
    title: 'Enquiry Monitoring',
    description: 'Purchase enquiries & vendor response pipeline',
    permissionKey: 'report/purchaseReport/enquiryMonitoring',
    kind: 'enquiry',
    endpoint: 'reports/purchase-enquiries',
  },
  {
    id: 'pur-quot',
    category: 'Purchase',
    title: 'Quotation Register',
    description: 'Vendor quotations & price comparative register',
    permissionKey: 'report/purchaseReport/quotationRegister',
    kind: 'quotation',
    endpoint: 'reports/purchase-quotations',
  },
  {
    id: 'pur-order',
    category: 'Purchase',
    title: 'Order Monitoring',
    description: 'Purchase orders fulfillment & delivery status',
    permissionKey: 'report/purchaseReport/orderMonitoring',
    kind: 'order',
    endpoint: 'reports/purchase-orders',
  },
  {
    id: 'pur-analysis',
    category: 'Purchase',
    title: 'Purchase Analysis',
    description: 'Periodic vendor procurement analytics & totals',
    permissionKey: 'report/purchaseReport/analysisDetails',
    kind: 'analysis',
    endpoint: 'reports/purchase-analysis-monthly',
  },
  {
    id: 'sal-enq',
    category: 'Sales',
    title: 'Enquiry Monitoring',
    description: 'Customer enquiries & lead generation tracking',
    permissionKey: 'report/salesReport/enquiryMonitoring',
    kind: 'enquiry',
    endpoint: 'reports/sales-enquiries',
  },
  {
    id: 'sal-quot',
    category: 'Sales',
    title: 'Quotation Register',
    description: 'Sent client quotations & conversion statuses',
    permissionKey: 'report/salesReport/quotationRegister',
    kind: 'quotation',
    endpoint: 'reports/sales-quotations',
  },
  {
    id: 'sal-order',
    category: 'Sales',
    title: 'Order Monitoring',
    description: 'Sales orders execution, pending & dispatch status',
    permissionKey: 'report/salesReport/orderMonitoring',
    kind: 'order',
    endpoint: 'reports/sales-orders',
  },
  {
    id: 'sal-analysis',
    category: 'Sales',
    title: 'Sales Analysis',
    description: 'Customer revenue growth, item & monthly metrics',
    permissionKey: 'report/salesReport/analysisDetails',
    kind: 'analysis',
    endpoint: 'reports/sales-analysis-monthly',
  },
  {
    id: 'sto-reg',
    category: 'Store',
    title: 'Stock Register',
    description: 'Inventory movement, in/out logs & transaction register',
  },
  {
    id: 'sto-hand',
    category: 'Store',
    title: 'Stock In Hand',
    description: 'Current warehouse stock levels, valuations & balances',
  },
  {
    id: 'sto-exp',
    category: 'Store',
    title: 'Expiry Stock',
    description: 'Items nearing expiry dates or expired inventory',
  },
  {
    id: 'sto-batch',
    category: 'Store',
    title: 'Batch/Serial Wise Stock',
    description: 'Lot, batch number and serial number tracked stock',
  },
  {
    id: 'sto-forecast',
    category: 'Store',
    title: 'Stock Forecaster',
    description: 'Reorder predictions, stockout velocity & draft POs',
  },
  {
    id: 'acc-pur-ana',
    category: 'Accounting',
    title: 'Purchase Analysis',
    description: 'Expense & purchase breakdown across ledger accounts',
  },
  {
    id: 'acc-pur-sum',
    category: 'Accounting',
    title: 'Purchase Summary',
    description: 'Consolidated vendor billing totals and statistics',
  },
  {
    id: 'acc-pur-reg',
    category: 'Accounting',
    title: 'Purchase Register',
    description: 'Detailed purchase invoice register with tax breakups',
  },
  {
    id: 'acc-sal-ana',
    category: 'Accounting',
    title: 'Sales Analysis',
    description: 'Sales performance, margins & customer trends',
  },
  {
    id: 'acc-sal-sum',
    category: 'Accounting',
    title: 'Sales Summary',
    description: 'High-level sales revenue totals and GST components',
  },
  {
    id: 'acc-sal-reg',
    category: 'Accounting',
    title: 'Sales Register',
    description: 'Tax invoice register with GST, party & state breakup',
  },
  {
    id: 'acc-ledgers',
    category: 'Accounting',
    title: 'Account Ledgers',
    description: 'General ledger account statements, debits & credits',
    permissionKey: 'report/accountingReport/accountLedgers',
  },
  {
    id: 'acc-outstand',
    category: 'Accounting',
    title: 'Outstanding Register',
    description: 'Aging analysis for debtors & creditors dues',
  },
  {
    id: 'acc-due-pmt',
    category: 'Accounting',
    title: 'Due Payments',
    description: 'Overdue bills, upcoming disbursements & receivables',
  },
  {
    id: 'acc-bank-book',
    category: 'Accounting',
    title: 'Bank Book',
    description: 'Bank statement transactions, deposits & withdrawals',
  },
  {
    id: 'acc-bank-recon',
    category: 'Accounting',
    title: 'Bank Reconciliation (BRS)',
    description: 'Reconcile bank clearance dates & statement balance',
  },
  {
    id: 'acc-cash-book',
    category: 'Accounting',
    title: 'Cash Book',
    description: 'Daily cash collections, cash payments & vault balance',
  },
  {
    id: 'acc-day-book',
    category: 'Accounting',
    title: 'Day Book',
    description: 'Chronological list of all daily financial vouchers',
  },
  {
    id: 'acc-trial-bal',
    category: 'Accounting',
    title: 'Trial Balance',
    description: 'Trial balance debit & credit equilibrium statement',
  },
  {
    id: 'acc-pnl',
    category: 'Accounting',
    title: 'Profit & Loss',
    description: 'Trading & Profit and Loss performance statement',
  },
  {
    id: 'acc-bal-sheet',
    category: 'Accounting',
    title: 'Balance Sheet',
    description: 'Year-end or interim balance sheet of assets & equity',
  },
  {
    id: 'gst-r1',
    category: 'GST Reports',
    title: 'GSTR-1 Report',
    description: 'Outward supplies statement for GST compliance',
  },
  {
    id: 'gst-r2',
    category: 'GST Reports',
    title: 'GSTR-2 Report',
    description: 'Inward supplies and supplier invoice statements',
  },
  {
    id: 'gst-r3b',
    category: 'GST Reports',
    title: 'GSTR-3B Report',
    description: 'Monthly summary tax liability & ITC availability',
  },
  {
    id: 'gst-r2b-match',
    category: 'GST Reports',
    title: 'GSTR-2B Match',
    description: 'Reconciliation of purchase register with portal 2B',
  },
  {
    id: 'tds-rep',
    category: 'TDS/TCS Reports',
    title: 'TDS Report',
    description: 'Tax Deducted at Source registers and section details',
    permissionKey: 'report/taxReport/tdsReport',
    kind: 'tds',
    endpoint: 'reports/tds',
  },
  {
    id: 'tcs-rep',
    category: 'TDS/TCS Reports',
    title: 'TCS Report',
    description: 'Tax Collected at Source registers and challan summaries',
    permissionKey: 'report/taxReport/tcsReport',
    kind: 'tcs',
    endpoint: 'reports/tcs',
  },
];

/** The screens of the other reports, by the ids of their cards. */
export const reportHubRoutes: Readonly<Record<string, string>> = {
  'sto-reg': '/reports/store/stock-register',
  'sto-hand': '/reports/store/stock-in-hand',
  'sto-exp': '/reports/store/expiry-stock',
  'sto-batch': '/reports/store/batch-serial-stock',
  'sto-forecast': '/reports/store/stock-forecast',
  'acc-pur-ana': '/reports/accounting/purchase-analysis',
  'acc-pur-sum': '/reports/accounting/purchase-summary',
  'acc-pur-reg': '/reports/accounting/purchase-register',
  'acc-sal-ana': '/reports/accounting/sales-analysis',
  'acc-sal-sum': '/reports/accounting/sales-summary',
  'acc-sal-reg': '/reports/accounting/sales-register',
  'acc-ledgers': '/reports/account-ledgers',
  'acc-outstand': '/reports/accounting/outstandings',
  'acc-due-pmt': '/reports/accounting/due-payments',
  'acc-bank-book': '/reports/accounting/bank-book',
  'acc-bank-recon': '/reports/accounting/bank-reconciliation',
  'acc-cash-book': '/reports/accounting/cash-book',
  'acc-day-book': '/reports/accounting/day-book',
  'acc-trial-bal': '/reports/accounting/trial-balance',
  'acc-pnl': '/reports/accounting/profit-loss',
  'acc-bal-sheet': '/reports/accounting/balance-sheet',
  'gst-r1': '/reports/gst/gstr-1',
  'gst-r2': '/reports/gst/gstr-2',
  'gst-r3b': '/reports/gst/gstr-3b',
  'gst-r2b-match': '/reports/gst/reconciliation',
};

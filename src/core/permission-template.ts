/*
 * Turns a compact table of menus and their screens into the flat list of rights that a user can be
 * given. Each group holds its menu name once, and flatMap at the end spreads it over the group's
 * screens, so one pair of key and name becomes one PermissionEntry with every right at 0. The list
 * is built once, when the module loads, and all importers share the same entry objects. Whoever
 * grants rights from it has to copy the entries first, or the change shows up everywhere else in
 * the running program.
 */
import type { PermissionEntry } from './rights';

/**
 * One block of the table: what its screens have in common is said here once and copied into each
 * of their entries. For example, the pair 'customer', 'Customer' in the group 'Accounts' gives an
 * entry with menu_name 'Accounts', is_report 0 and the name 'Customer'.
 */
interface TemplateGroup {
  /**
   * Becomes menu_name as it stands. It does not identify a group: 'Purchase', 'Sales', 'Store' and
   * 'Accounting' each occur twice, once for the working screens and once for the reports, and only
   * is_report tells their entries apart.
   */
  menu: string;
  /**
   * Either true or left out, as the type admits no false. Left out, it becomes is_report 0; true
   * becomes 1.
   */
  isReport?: true;
  /**
   * Both halves of a pair are texts, so the compiler does not notice when they are swapped: the
   * key comes first. Entries are told apart by key, since names recur, such as 'Stock In Hand'
   * under Accounting and again among the Store reports.
   */
  screens: ReadonlyArray<readonly [key: string, name: string]>;
}

/**
 * The order here is the order of the finished list: group by group, and within a group screen by
 * screen. Moving a line therefore moves the right in the list as well. A key has to stay unique
 * across all groups, not just within its own.
 */
const groups: readonly TemplateGroup[] = [
  {
    menu: 'Accounts',
    screens: [
      ['customer', 'Customer'],
      ['supplier', 'Supplier'],
      ['ledger', 'Ledger'],
    ],
  },
  {
    menu: 'Products',
    screens: [
      ['itemCategory', 'Product Category'],
      ['itemMaster', 'Products'],
    ],
  },
  {
    menu: 'Purchase',
    screens: [
      ['purchaseEnquiry', 'Purchase Enquiry'],
      ['purchaseQuotation', 'Purchase Quotation'],
      ['purchaseOrder', 'Purchase Order'],
      ['grn', 'GRN'],
      ['purchaseInvoice', 'Purchase Invoice'],
    ],
  },
  {
    menu: 'Sales',
    screens: [
      ['salesEnquiry', 'Sales Enquiry'],
      ['salesQuotation', 'Sales Quotation'],
      ['salesOrder', 'Sales Order'],
      ['deliveryChallan', 'Delivery Challan'],
      ['salesInvoice', 'Sales Invoice'],
    ],
  },
  {
    menu: 'Store',
    screens: [
      ['locationMaster', 'Store Location'],
      ['stockJournal', 'Stock Journal'],
    ],
  },
  {
    menu: 'Accounting',
    screens: [
      ['debitNote', 'Debit Note'],
      ['creditNote', 'Credit Note'],
      ['gstExpense', 'GST Expense'],
      ['gstIncome', 'GST Income'],
      ['paymentVoucher', 'Payment Voucher'],
      ['journalEntry', 'Journal Entry'],
      ['gstPayment', 'GST Payment'],
      ['tdsTcsPayment', 'TDS/TCS Payment'],
      ['stockInHand', 'Stock In Hand'],
      ['billSettlement', 'Bill Settlement'],
    ],
  },
  {
    menu: 'Export',
    screens: [
      ['export/containerBooking', 'Container Booking'],
      ['export/packingList', 'Packing List'],
      ['export/commercialInvoice', 'Commercial Invoice'],
      ['export/shippingInstruction', 'Shipping Instruction'],
    ],
  },
  {
    menu: 'Configuration',
    screens: [
      ['firmMaster', 'Firm Info'],
      ['statutoryMaster/countryList', 'Countries'],
      ['salesZone', 'Sales Zone'],
      ['termsMaster', 'Terms'],
      ['unitMaster', 'Unit Master'],
      ['groupMaster', 'Group Master'],
      ['transportMaster', 'Transport Master'],
      ['hsnMaster', 'HSN Master'],
      ['voucherSeriesMaster', 'Voucher Series'],
      ['taxMaster', 'Tax Master'],
      ['expenseMaster', 'Expense Master'],
      ['taxClassMaster', 'Tax Class'],
      ['printFormats', 'Print Formats'],
      ['firmSettings', 'Settings'],
    ],
  },
  {
    menu: 'User Master',
    screens: [
      ['userMaster', 'Users'],
      ['permission', 'User Permission'],
    ],
  },
  {
    menu: 'Purchase',
    isReport: true,
    screens: [
      ['report/purchaseReport/enquiryMonitoring', 'Enquiry Monitoring'],
      ['report/purchaseReport/quotationRegister', 'Quotation Register'],
      ['report/purchaseReport/orderMonitoring', 'Order Monitoring'],
      ['report/purchaseReport/analysisDetails', 'Purchase Analysis'],
    ],
  },
  {
    menu: 'Sales',
    isReport: true,
    screens: [
      ['report/salesReport/enquiryMonitoring', 'Enquiry Monitoring'],
      ['report/salesReport/quotationRegister', 'Quotation Register'],
      ['report/salesReport/orderMonitoring', 'Order Monitoring'],
      ['report/salesReport/analysisDetails', 'Sales Analysis'],
    ],
  },
  {
    menu: 'Store',
    isReport: true,
    screens: [
      ['report/storeReport/stockRegister', 'Stock Register'],
      ['report/storeReport/stockInHand', 'Stock In Hand'],
      ['report/storeReport/expiryStock', 'Expiry Stock'],
      ['report/storeReport/batchSerialStock', 'Batch/Serial Wise Stock'],
    ],
  },
  {
    menu: 'Accounting',
    isReport: true,
    screens: [
      ['report/accountingReport/purchaseAnalysis', 'Purchase Analysis'],
      ['report/accountingReport/purchaseSummary', 'Purchase Summary'],
      ['report/accountingReport/purchaseRegister', 'Purchase Register'],
      ['report/accountingReport/salesAnalysis', 'Sales Analysis'],
      ['report/accountingReport/salesSummary', 'Sales Summary'],
      ['report/accountingReport/salesRegister', 'Sales Register'],
      ['report/accountingReport/accountLedgers', 'Account Ledgers'],
      ['report/accountingReport/outstandingRegister', 'Outstanding Register'],
      ['report/accountingReport/duePayments', 'Due Payments'],
      ['report/accountingReport/bankBook', 'Bank Book'],
      ['report/accountingReport/cashBook', 'Cash Book'],
      ['report/accountingReport/dayBook', 'Day Book'],
      ['report/accountingReport/trialBalance', 'Trial Balance'],
      ['report/accountingReport/profitAndLoss', 'Profit & Loss'],
      ['report/accountingReport/balanceSheet', 'Balance Sheet'],
    ],
  },
  {
    menu: 'Tax Reports',
    isReport: true,
    screens: [
      ['report/gstReport/gstr1', 'GSTR 1 Report'],
      ['report/gstReport/gstr2', 'GSTR 2 Report'],
      ['report/gstReport/gstr2bRecon', 'GSTR 2B Reconciliation'],
      ['report/gstReport/gstr3b', 'GSTR 3B Report'],
    ],
  },
  {
    menu: 'TDS/TCS Reports',
    isReport: true,
    screens: [
      ['report/taxReport/tdsReport', 'TDS Report'],
      ['report/taxReport/tcsReport', 'TCS Report'],
    ],
  },
];

/** Every right that can be given to a user, none of them given, in the order of the rights editor. */
export const permissionTemplate: readonly PermissionEntry[] = groups.flatMap((group) =>
  group.screens.map(([key, name]) => ({
    key,
    name,
    menu_name: group.menu,
    is_master: 0,
    is_report: group.isReport ? 1 : 0,
    read: 0,
    write: 0,
    modify: 0,
    remove: 0,
    approve: 0,
  })),
);

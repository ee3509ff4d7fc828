/*
 * Holds the table of screens that the client's menus offer, grouped under headings, and cuts it
 * down to what one user may open. The table is fixed data; the right to open a screen is not
 * stored in it but asked for by path, through a function that the caller passes in. Each call
 * filters the entries of every group first and then drops the groups left empty, so a caller gets
 * groups with at least one entry, in the order of the table. Nothing is remembered between calls.
 */
import {
  albumsOutline,
  archiveOutline,
  arrowRedoOutline,
  arrowUndoOutline,
  barcodeOutline,
  bookOutline,
  briefcaseOutline,
  businessOutline,
  calculatorOutline,
  carOutline,
  cartOutline,
  clipboardOutline,
  cubeOutline,
  giftOutline,
  helpCircleOutline,
  journalOutline,
  keypadOutline,
  layersOutline,
  listOutline,
  locationOutline,
  mapOutline,
  peopleOutline,
  pieChartOutline,
  pricetagsOutline,
  printOutline,
  receiptOutline,
  ribbonOutline,
  settingsOutline,
  shieldCheckmarkOutline,
  trendingDownOutline,
  trendingUpOutline,
  walletOutline,
} from 'ionicons/icons';

/**
 * One screen in the menus. The path decides whether a user sees it, for it is what readableGroups
 * hands to canOpen; the title and the id play no part in that. A path need not begin with the name
 * of its group: the firm list stands under Configuration but opens /firm, and Change Password
 * stands under User Master but opens /change-password. So the group of a screen cannot be worked
 * out from its path.
 */
export interface MenuEntry {
  /**
   * No two entries of the table share an id, even across groups. The type, a plain string, does
   * not check this, so keep a new one distinct.
   */
  id: string;
  title: string;
  /**
   * Begins with a slash, and no two entries share one, so a path names a single entry.
   */
  path: string;
  /** On a page; the menu itself has pictures for its groups alone. */
  icon?: string;
}

/**
 * A heading with its entries. Unlike an entry, a group must have a picture, and it has no path of
 * its own to ask about, so its children alone decide whether it is shown.
 */
export interface MenuGroup {
  id: string;
  title: string;
  icon: string;
  /**
   * Read-only, because the arrays of the table are shared by all callers; readableGroups puts a
   * new array here rather than shortening the old one.
   */
  children: readonly MenuEntry[];
}

/** What the client offers, in the order of the menus. */
export const sideMenuGroups: readonly MenuGroup[] = [
  {
    id: 'accounts',
    title: 'Accounts',
    icon: peopleOutline,
    children: [
      { id: 'cust', title: 'Customer', path: '/accounts/customer', icon: peopleOutline },
      { id: 'supp', title: 'Supplier', path: '/accounts/supplier', icon: businessOutline },
      { id: 'ledg', title: 'Ledger', path: '/accounts/ledger', icon: bookOutline },
    ],
  },
  {
    id: 'products',
    title: 'Products',
    icon: giftOutline,
    children: [
      { id: 'cat', title: 'Product Category', path: '/products/category', icon: pricetagsOutline },
      { id: 'prod', title: 'Products', path: '/products/list', icon: cubeOutline },
    ],
  },
  {
    id: 'purchase',
    title: 'Purchase',
    icon: cartOutline,
    children: [
      {
        id: 'pur-enq',
        title: 'Purchase Enquiry',
        path: '/purchase/enquiry',
        icon: helpCircleOutline,
      },
      { id: 'pur-quot', title: 'Purchase Quotation', path: '/purchase/quotation' },
      { id: 'pur-ord', title: 'Purchase Order', path: '/purchase/order', icon: clipboardOutline },
      { id: 'grn', title: 'GRN', path: '/purchase/grn', icon: archiveOutline },
      { id: 'pur-inv', title: 'Purchase Invoice', path: '/purchase/invoice', icon: receiptOutline },
    ],
  },
  {
    id: 'sales',
    title: 'Sales',
    icon: trendingUpOutline,
    children: [
      { id: 'sales-enq', title: 'Sales Enquiry', path: '/sales/enquiry', icon: helpCircleOutline },
      { id: 'sales-quot', title: 'Sales Quotation', path: '/sales/quotation' },
      { id: 'sales-ord', title: 'Sales Order', path: '/sales/order', icon: clipboardOutline },
      { id: 'del-chln', title: 'Delivery Challan', path: '/sales/challan', icon: carOutline },
      { id: 'sales-inv', title: 'Sales Invoice', path: '/sales/invoice', icon: receiptOutline },
    ],
  },
  {
    id: 'store',
    title: 'Store',
    icon: archiveOutline,
    children: [
      { id: 'loc', title: 'Store Location', path: '/store/location', icon: locationOutline },
      { id: 'stk-jrn', title: 'Stock Journal', path: '/store/stock-journal', icon: layersOutline },
    ],
  },
  {
    id: 'accounting',
    title: 'Accounting',
    icon: calculatorOutline,
    children: [
      {
        id: 'deb-note',
        title: 'Debit Note',
        path: '/accounting/debit-note',
        icon: arrowRedoOutline,
      },
      {
        id: 'crd-note',
        title: 'Credit Note',
        path: '/accounting/credit-note',
        icon: arrowUndoOutline,
      },
      {
        id: 'gst-exp',
        title: 'GST Expense',
        path: '/accounting/gst-expense',
        icon: trendingDownOutline,
      },
      {
        id: 'gst-inc',
        title: 'GST Income',
        path: '/accounting/gst-income',
        icon: trendingUpOutline,
      },
      { id: 'pmt-vch', title: 'Payment Voucher', path: '/accounting/payment', icon: walletOutline },
      {
        id: 'jrnl-ent',
        title: 'Journal Entry',
        path: '/accounting/journal-entry',
        icon: journalOutline,
      },
      { id: 'gst-pmt', title: 'GST Payment', path: '/accounting/gst-payment', icon: walletOutline },
      {
        id: 'tds-pmt',
        title: 'TDS/TCS Payment',
        path: '/accounting/tds-tcs',
        icon: briefcaseOutline,
      },
      { id: 'bill-stl', title: 'Bill Settlement', path: '/accounting/bill-settlement' },
      {
        id: 'stk-in-hand',
        title: 'Stock In Hand',
        path: '/accounting/stock-in-hand',
        icon: barcodeOutline,
      },
    ],
  },
  {
    id: 'config',
    title: 'Configuration',
    icon: settingsOutline,
    children: [
      { id: 'firm-list', title: 'Firm List', path: '/firm', icon: businessOutline },
      { id: 'firm-info', title: 'Firm Info', path: '/configuration/firm', icon: businessOutline },
      { id: 'sales-zone', title: 'Sales Zone', path: '/configuration/zones', icon: mapOutline },
      { id: 'terms', title: 'Terms', path: '/configuration/terms' },
      { id: 'unit-master', title: 'Unit Master', path: '/configuration/units', icon: cubeOutline },
      {
        id: 'group-master',
        title: 'Group Master',
        path: '/configuration/groups',
        icon: albumsOutline,
      },
      {
        id: 'transport',
        title: 'Transport Master',
        path: '/configuration/transports',
        icon: carOutline,
      },
      { id: 'hsn', title: 'HSN Master', path: '/configuration/hsn', icon: keypadOutline },
      {
        id: 'vch-series',
        title: 'Voucher Series',
        path: '/configuration/voucher-series',
        icon: listOutline,
      },
      { id: 'tax-master', title: 'Tax Master', path: '/configuration/taxes', icon: ribbonOutline },
      {
        id: 'expense-master',
        title: 'Expense Master',
        path: '/configuration/expenses',
        icon: trendingDownOutline,
      },
      {
        id: 'tax-class',
        title: 'Tax Class',
        path: '/configuration/tax-classes',
        icon: pieChartOutline,
      },
      {
        id: 'print-fmt',
        title: 'Print Formats',
        path: '/configuration/print-formats',
        icon: printOutline,
      },
      { id: 'settings', title: 'Settings', path: '/configuration/settings', icon: settingsOutline },
    ],
  },
  {
    id: 'users',
    title: 'User Master',
    icon: shieldCheckmarkOutline,
    children: [
      { id: 'usr-list', title: 'Users', path: '/users/list', icon: peopleOutline },
      {
        id: 'usr-perm',
        title: 'User Permission',
        path: '/users/permissions',
        icon: shieldCheckmarkOutline,
      },
      { id: 'chg-pwd', title: 'Change Password', path: '/change-password' },
    ],
  },
];

/** The groups with what a user may open, without those of which nothing is left. */
export function readableGroups(canOpen: (path: string) => boolean): MenuGroup[] {
  // The copy of each group keeps the shared table whole for the next call; the entries themselves
  // are not copied. Empty groups can only be dropped after the children are filtered, since no
  // group in the table is empty to begin with. If canOpen allows /firm and /change-password alone,
  // six of the eight groups are left without children, and Configuration and User Master come out
  // with one entry each. If it allows nothing, the result is an empty list.
  return sideMenuGroups
    .map((group) => ({ ...group, children: group.children.filter(({ path }) => canOpen(path)) }))
    .filter((group) => group.children.length > 0);
}

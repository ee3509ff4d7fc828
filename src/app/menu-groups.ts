import {
  archiveOutline,
  calculatorOutline,
  cartOutline,
  giftOutline,
  peopleOutline,
  settingsOutline,
  shieldCheckmarkOutline,
  trendingUpOutline,
} from 'ionicons/icons';
import { hasScreen } from '@/core/routes';
import { linkableRoutes } from './routes';

export interface MenuEntry {
  id: string;
  title: string;
  path: string;
}

export interface MenuGroup {
  id: string;
  title: string;
  icon: string;
  children: readonly MenuEntry[];
}

const groups: readonly MenuGroup[] = [
  {
    id: 'accounts',
    title: 'Accounts',
    icon: peopleOutline,
    children: [
      { id: 'cust', title: 'Customer', path: '/accounts/customer' },
      { id: 'supp', title: 'Supplier', path: '/accounts/supplier' },
      { id: 'ledg', title: 'Ledger', path: '/accounts/ledger' },
    ],
  },
  {
    id: 'products',
    title: 'Products',
    icon: giftOutline,
    children: [
      { id: 'cat', title: 'Product Category', path: '/products/category' },
      { id: 'prod', title: 'Products', path: '/products/list' },
    ],
  },
  {
    id: 'purchase',
    title: 'Purchase',
    icon: cartOutline,
    children: [
      { id: 'pur-enq', title: 'Purchase Enquiry', path: '/purchase/enquiry' },
      { id: 'pur-quot', title: 'Purchase Quotation', path: '/purchase/quotation' },
      { id: 'pur-ord', title: 'Purchase Order', path: '/purchase/order' },
      { id: 'grn', title: 'GRN', path: '/purchase/grn' },
      { id: 'pur-inv', title: 'Purchase Invoice', path: '/purchase/invoice' },
    ],
  },
  {
    id: 'sales',
    title: 'Sales',
    icon: trendingUpOutline,
    children: [
      { id: 'sales-enq', title: 'Sales Enquiry', path: '/sales/enquiry' },
      { id: 'sales-quot', title: 'Sales Quotation', path: '/sales/quotation' },
      { id: 'sales-ord', title: 'Sales Order', path: '/sales/order' },
      { id: 'del-chln', title: 'Delivery Challan', path: '/sales/challan' },
      { id: 'sales-inv', title: 'Sales Invoice', path: '/sales/invoice' },
    ],
  },
  {
    id: 'store',
    title: 'Store',
    icon: archiveOutline,
    children: [
      { id: 'loc', title: 'Store Location', path: '/store/location' },
      { id: 'stk-jrn', title: 'Stock Journal', path: '/store/stock-journal' },
    ],
  },
  {
    id: 'accounting',
    title: 'Accounting',
    icon: calculatorOutline,
    children: [
      { id: 'deb-note', title: 'Debit Note', path: '/accounting/debit-note' },
      { id: 'crd-note', title: 'Credit Note', path: '/accounting/credit-note' },
      { id: 'gst-exp', title: 'GST Expense', path: '/accounting/gst-expense' },
      { id: 'gst-inc', title: 'GST Income', path: '/accounting/gst-income' },
      { id: 'pmt-vch', title: 'Payment Voucher', path: '/accounting/payment' },
      { id: 'jrnl-ent', title: 'Journal Entry', path: '/accounting/journal-entry' },
      { id: 'gst-pmt', title: 'GST Payment', path: '/accounting/gst-payment' },
      { id: 'tds-pmt', title: 'TDS/TCS Payment', path: '/accounting/tds-tcs' },
      { id: 'bill-stl', title: 'Bill Settlement', path: '/accounting/bill-settlement' },
      { id: 'stk-in-hand', title: 'Stock In Hand', path: '/accounting/stock-in-hand' },
    ],
  },
  {
    id: 'config',
    title: 'Configuration',
    icon: settingsOutline,
    children: [
      { id: 'firm-list', title: 'Firm List', path: '/firm' },
      { id: 'firm-info', title: 'Firm Info', path: '/configuration/firm' },
      { id: 'sales-zone', title: 'Sales Zone', path: '/configuration/zones' },
      { id: 'terms', title: 'Terms', path: '/configuration/terms' },
      { id: 'unit-master', title: 'Unit Master', path: '/configuration/units' },
      { id: 'group-master', title: 'Group Master', path: '/configuration/groups' },
      { id: 'transport', title: 'Transport Master', path: '/configuration/transports' },
      { id: 'hsn', title: 'HSN Master', path: '/configuration/hsn' },
      { id: 'vch-series', title: 'Voucher Series', path: '/configuration/voucher-series' },
      { id: 'tax-master', title: 'Tax Master', path: '/configuration/taxes' },
      { id: 'expense-master', title: 'Expense Master', path: '/configuration/expenses' },
      { id: 'tax-class', title: 'Tax Class', path: '/configuration/tax-classes' },
      { id: 'print-fmt', title: 'Print Formats', path: '/configuration/print-formats' },
      { id: 'settings', title: 'Settings', path: '/configuration/settings' },
    ],
  },
  {
    id: 'users',
    title: 'User Master',
    icon: shieldCheckmarkOutline,
    children: [
      { id: 'usr-list', title: 'Users', path: '/users/list' },
      { id: 'usr-perm', title: 'User Permission', path: '/users/permissions' },
      { id: 'chg-pwd', title: 'Change Password', path: '/change-password' },
    ],
  },
];

/** What the client offers, in the order of the menus. Entries whose screen is still unknown are left out. */
export const sideMenuGroups: readonly MenuGroup[] = groups
  .map((group) => ({ ...group, children: group.children.filter(({ path }) => isKnown(path)) }))
  .filter((group) => group.children.length > 0);

/** The groups with what a user may open, without those of which nothing is left. */
export function readableGroups(canOpen: (path: string) => boolean): MenuGroup[] {
  return sideMenuGroups
    .map((group) => ({ ...group, children: group.children.filter(({ path }) => canOpen(path)) }))
    .filter((group) => group.children.length > 0);
}

/** The path has a screen, whoever may open it. */
export function isKnown(path: string): boolean {
  return linkableRoutes.some((row) => row.path === path && hasScreen(row));
}

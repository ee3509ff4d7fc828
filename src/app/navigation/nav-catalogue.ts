/*
 * Holds the fixed table of screens that can stand among tabs and quick actions, the choices a
 * device starts with, and the map from earlier ids to present ones. Ids tie these together: a list
 * of ids becomes a list of entries by looking each one up in the table, which brings label, path
 * and icons along. The lookup itself knows nothing of the aliases, so whoever reads a stored list
 * has to translate its ids first, or the earlier ones find no entry.
 */
import {
  archive,
  archiveOutline,
  arrowRedo,
  arrowRedoOutline,
  arrowUndo,
  arrowUndoOutline,
  barChart,
  barChartOutline,
  book,
  bookOutline,
  car,
  carOutline,
  clipboard,
  clipboardOutline,
  cube,
  cubeOutline,
  documentText,
  documentTextOutline,
  home,
  homeOutline,
  journal,
  journalOutline,
  layers,
  layersOutline,
  location,
  locationOutline,
  people,
  peopleOutline,
  pricetags,
  pricetagsOutline,
  receipt,
  receiptOutline,
  settings,
  settingsOutline,
  storefront,
  storefrontOutline,
  trendingDown,
  trendingDownOutline,
  trendingUp,
  trendingUpOutline,
  wallet,
  walletOutline,
} from 'ionicons/icons';

/** A screen that people put among their tabs and quick actions. */
export interface TabEntry {
  /**
   * Stored choices hold this id, and the lookup takes the first entry that has it, so it must be
   * unique. Renaming one calls for a row in `navIdAliases`; otherwise the screen drops out of the
   * lists that people have saved.
   */
  id: string;
  /**
   * Can be reworded without harm to stored choices, which hold ids alone, though the tests of the
   * lists compare labels.
   */
  label: string;
  path: string;
  /** For tabs. */
  icon: string;
  /** For everything that offers the screen. */
  outlineIcon: string;
}

/**
 * These three pairs are spread into a sales and a purchase entry each, so a change of icon here
 * shows on both sides.
 */
const invoice = { icon: receipt, outlineIcon: receiptOutline };
const order = { icon: clipboard, outlineIcon: clipboardOutline };
const quotation = { icon: documentText, outlineIcon: documentTextOutline };

/**
 * The order here does not decide the order of tabs or actions, which follows the ids that are
 * looked up.
 */
export const navCatalogue: readonly TabEntry[] = [
  { id: 'home', label: 'Home', path: '/dashboard', icon: home, outlineIcon: homeOutline },
  {
    id: 'customer',
    label: 'Customer',
    path: '/accounts/customer',
    icon: people,
    outlineIcon: peopleOutline,
  },
  {
    id: 'supplier',
    label: 'Supplier',
    path: '/accounts/supplier',
    icon: storefront,
    outlineIcon: storefrontOutline,
  },
  {
    id: 'ledger',
    label: 'Ledger',
    path: '/accounts/ledger',
    icon: book,
    outlineIcon: bookOutline,
  },
  {
    id: 'category',
    label: 'Category',
    path: '/products/category',
    icon: pricetags,
    outlineIcon: pricetagsOutline,
  },
  {
    id: 'products',
    label: 'Products',
    path: '/products/list',
    icon: cube,
    outlineIcon: cubeOutline,
  },
  { id: 'sales-invoice', label: 'Sales Invoice', path: '/sales/invoice', ...invoice },
  { id: 'sales-order', label: 'Sales Order', path: '/sales/order', ...order },
  { id: 'sales-quotation', label: 'Quotation', path: '/sales/quotation', ...quotation },
  {
    id: 'delivery-challan',
    label: 'Delivery Challan',
    path: '/sales/challan',
    icon: car,
    outlineIcon: carOutline,
  },
  { id: 'purchase-invoice', label: 'Purchase Invoice', path: '/purchase/invoice', ...invoice },
  { id: 'purchase-order', label: 'Purchase Order', path: '/purchase/order', ...order },
  { id: 'grn', label: 'GRN', path: '/purchase/grn', icon: archive, outlineIcon: archiveOutline },
  { id: 'purchase-quotation', label: 'Pur Quotation', path: '/purchase/quotation', ...quotation },
  {
    id: 'gst-expense',
    label: 'GST Expense',
    path: '/accounting/gst-expense',
    icon: trendingDown,
    outlineIcon: trendingDownOutline,
  },
  {
    id: 'gst-income',
    label: 'GST Income',
    path: '/accounting/gst-income',
    icon: trendingUp,
    outlineIcon: trendingUpOutline,
  },
  {
    id: 'payment-voucher',
    label: 'Payment',
    path: '/accounting/payment',
    icon: wallet,
    outlineIcon: walletOutline,
  },
  {
    id: 'journal-entry',
    label: 'Journal Entry',
    path: '/accounting/journal-entry',
    icon: journal,
    outlineIcon: journalOutline,
  },
  {
    id: 'credit-note',
    label: 'Credit Note',
    path: '/accounting/credit-note',
    icon: arrowUndo,
    outlineIcon: arrowUndoOutline,
  },
  {
    id: 'debit-note',
    label: 'Debit Note',
    path: '/accounting/debit-note',
    icon: arrowRedo,
    outlineIcon: arrowRedoOutline,
  },
  {
    id: 'store-location',
    label: 'Store Location',
    path: '/store/location',
    icon: location,
    outlineIcon: locationOutline,
  },
  {
    id: 'stock-journal',
    label: 'Stock Journal',
    path: '/store/stock-journal',
    icon: layers,
    outlineIcon: layersOutline,
  },
  {
    id: 'reports',
    label: 'Reports Hub',
    path: '/reports',
    icon: barChart,
    outlineIcon: barChartOutline,
  },
  {
    id: 'firm-settings',
    label: 'Firm Settings',
    path: '/firm',
    icon: settings,
    outlineIcon: settingsOutline,
  },
];

/**
 * Used when no usable choice is stored. Four is also the most that the stored tabs are cut to.
 * Each id has to be in the catalogue, since an unknown one falls out without an error and would
 * leave three tabs.
 */
export const defaultBottomTabs = ['home', 'customer', 'sales-invoice', 'gst-expense'];
/**
 * Used only when no list can be read at all; a stored list without entries counts as the choice to
 * have no quick actions.
 */
export const defaultQuickActions = ['customer', 'sales-invoice', 'gst-expense', 'products'];

/** Devices still hold choices that were made from an earlier catalogue. */
export const navIdAliases: ReadonlyMap<string, string> = new Map([
  ['customers', 'customer'],
  ['invoices', 'sales-invoice'],
  ['expenses', 'gst-expense'],
  ['items', 'products'],
  ['banking', 'ledger'],
  ['quotes', 'sales-quotation'],
  ['sales-orders', 'sales-order'],
  ['delivery-challans', 'delivery-challan'],
  ['payments-received', 'payment-voucher'],
  ['bills', 'purchase-invoice'],
  ['purchase-orders', 'purchase-order'],
  ['vendors', 'supplier'],
  ['vendor-credits', 'debit-note'],
  ['settings', 'firm-settings'],
]);

/**
 * Keeps the order of `ids` and repeats an entry whose id is repeated, so callers remove duplicates
 * beforehand. The ids are `unknown` because they may come from stored JSON: a number or null among
 * them equals no id and is left out.
 */
export function navEntriesOf(ids: readonly unknown[]): TabEntry[] {
  // `flatMap` dissolves the empty array that stands in for an id without an entry: `grn`, `xyz`,
  // `home` give two entries, GRN and Home, and no gap between them.
  return ids.flatMap((id) => navCatalogue.find((entry) => entry.id === id) ?? []);
}

/*
 * Lists the paths of the reports, each with a function that imports its screen. The imports are
 * dynamic, so a module is loaded only once its function is called. Where one module serves two
 * reports, the rows differ in props.kind. A path that begins other paths, such as /reports/store
 * or /reports, stands below them.
 */
import type { RouteRow } from '@/core/routes';

/**
 * Path and module need not have the same name: item-history loads product-history, and
 * stock-forecast loads stock-forecaster. The ledger statement is reached by two paths, of which
 * only one carries a partyId.
 */
export const reportsRoutes: readonly RouteRow[] = [
  { path: '/reports/store/stock-register', load: () => import('./store/stock-register') },
  { path: '/reports/store/item-history/:itemId', load: () => import('./store/product-history') },
  { path: '/reports/store/stock-in-hand', load: () => import('./store/stock-in-hand') },
  { path: '/reports/store/batch-serial-stock', load: () => import('./store/batch-serial-stock') },
  { path: '/reports/store/expiry-stock', load: () => import('./store/expiry-stock') },
  { path: '/reports/store/stock-forecast', load: () => import('./store/stock-forecaster') },
  { path: '/reports/store', load: () => import('./store/store-hub') },
  {
    path: '/reports/accounting/bank-book',
    props: { kind: 'bank' },
    // Bank book and cash book share this module, and nothing but the kind in props tells them
    // apart.
    load: () => import('./bank-cash-book'),
  },
  {
    path: '/reports/accounting/bank-reconciliation',
    load: () => import('./bank-reconciliation/bank-reconciliation'),
  },
  {
    path: '/reports/accounting/cash-book',
    props: { kind: 'cash' },
    load: () => import('./bank-cash-book'),
  },
  { path: '/reports/accounting/day-book', load: () => import('./day-book') },
  { path: '/reports/accounting/trial-balance', load: () => import('./trial-balance') },
  {
    path: '/reports/accounting/profit-loss',
    props: { kind: 'profit-loss' },
    // The same module also shows the balance sheet, under a kind of its own.
    load: () => import('./two-sided-statement'),
  },
  {
    path: '/reports/accounting/balance-sheet',
    props: { kind: 'balance-sheet' },
    load: () => import('./two-sided-statement'),
  },
  { path: '/reports/accounting/outstandings', load: () => import('./outstandings') },
  { path: '/reports/accounting/due-payments', load: () => import('./due-payments') },
  {
    path: '/reports/accounting/sales-register',
    props: { kind: 'sales' },
    load: () => import('./trade-register'),
  },
  {
    path: '/reports/accounting/purchase-register',
    props: { kind: 'purchase' },
    load: () => import('./trade-register'),
  },
  {
    path: '/reports/accounting/sales-summary',
    props: { kind: 'sales' },
    // The kind has to be a key of periodSummaries, which are "sales" and "purchase".
    load: () => import('./period-summary'),
  },
  {
    path: '/reports/accounting/purchase-summary',
    props: { kind: 'purchase' },
    load: () => import('./period-summary'),
  },
  {
    path: '/reports/accounting/sales-analysis',
    props: { kind: 'sales' },
    load: () => import('./trade-analysis'),
  },
  {
    path: '/reports/accounting/purchase-analysis',
    props: { kind: 'purchase' },
    load: () => import('./trade-analysis'),
  },
  {
    path: '/reports/accounting/tds',
    props: { kind: 'tds' },
    // TDS and TCS go to one module, again told apart by kind.
    load: () => import('./tds-tcs-report'),
  },
  {
    path: '/reports/accounting/tcs',
    props: { kind: 'tcs' },
    load: () => import('./tds-tcs-report'),
  },
  { path: '/reports/accounting', load: () => import('./accounting-hub') },
  { path: '/reports/ledger-statement', load: () => import('./ledger-statement') },
  { path: '/reports/account-ledgers/:partyId', load: () => import('./ledger-statement') },
  { path: '/reports/account-ledgers', load: () => import('./account-ledgers') },
  { path: '/reports', load: () => import('./hub/reports-hub') },
];

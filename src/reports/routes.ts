import type { RouteRow } from '@/core/routes';

export const reportsRoutes: readonly RouteRow[] = [
  { path: '/reports/store/stock-register' },
  { path: '/reports/store/item-history/:itemId', guardPath: '/reports/store/item-history' },
  { path: '/reports/store/stock-in-hand' },
  { path: '/reports/store/batch-serial-stock' },
  { path: '/reports/store/expiry-stock' },
  { path: '/reports/store/stock-forecast' },
  { path: '/reports/store' },
  {
    path: '/reports/accounting/bank-book',
    props: { kind: 'bank' },
  },
  {
    path: '/reports/accounting/bank-reconciliation',
  },
  {
    path: '/reports/accounting/cash-book',
    props: { kind: 'cash' },
  },
  { path: '/reports/accounting/day-book' },
  { path: '/reports/accounting/trial-balance' },
  { path: '/reports/accounting/profit-loss' },
  { path: '/reports/accounting/balance-sheet' },
  { path: '/reports/accounting/outstandings' },
  { path: '/reports/accounting/due-payments' },
  {
    path: '/reports/accounting/sales-register',
    props: { kind: 'sales' },
  },
  {
    path: '/reports/accounting/purchase-register',
    props: { kind: 'purchase' },
  },
  {
    path: '/reports/accounting/sales-summary',
    props: { kind: 'sales' },
    load: () => import('./MonthlySummaryScreen'),
  },
  {
    path: '/reports/accounting/purchase-summary',
    props: { kind: 'purchase' },
    load: () => import('./MonthlySummaryScreen'),
  },
  {
    path: '/reports/accounting/sales-analysis',
    props: { kind: 'sales' },
  },
  {
    path: '/reports/accounting/purchase-analysis',
    props: { kind: 'purchase' },
  },
  { path: '/reports/accounting/tds', props: { kind: 'tds' } },
  { path: '/reports/accounting/tcs', props: { kind: 'tcs' } },
  { path: '/reports/accounting' },
  { path: '/reports/ledger-statement' },
  { path: '/reports/account-ledgers/:partyId', guardPath: '/reports/account-ledgers' },
  { path: '/reports/account-ledgers' },
  { path: '/reports' },
];

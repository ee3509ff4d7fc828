import type { RouteRow } from '@/core/routes';

export const mastersRoutes: readonly RouteRow[] = [
  { path: '/accounts/customer', load: () => import('./parties/CustomerList') },
  { path: '/accounts/supplier' },
  { path: '/accounts/ledger' },
  { path: '/products/category' },
  { path: '/products/list', load: () => import('./products/ProductList') },
];

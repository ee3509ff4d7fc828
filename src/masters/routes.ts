import type { RouteRow } from '@/core/routes';

export const mastersRoutes: readonly RouteRow[] = [
  { path: '/accounts/customer', load: () => import('./parties/customer-list') },
  { path: '/accounts/supplier', load: () => import('./parties/supplier-list') },
  { path: '/accounts/ledger' },
  { path: '/products/category' },
  { path: '/products/list', load: () => import('./products/product-list') },
];

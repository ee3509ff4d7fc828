/*
 * Maps five addresses of master lists to their screens; each import stands inside a function, so a
 * screen's code is fetched only when load is called.
 */
import type { RouteRow } from '@/core/routes';

export const mastersRoutes: readonly RouteRow[] = [
  { path: '/accounts/customer', load: () => import('./parties/customer-list') },
  { path: '/accounts/supplier', load: () => import('./parties/supplier-list') },
  { path: '/accounts/ledger', load: () => import('./ledgers/ledger-list') },
  { path: '/products/category', load: () => import('./products/category-list') },
  { path: '/products/list', load: () => import('./products/product-list') },
];

import type { RouteRow } from '@/core/routes';

export const mastersRoutes: readonly RouteRow[] = [
  { path: '/accounts/customer' },
  { path: '/accounts/supplier' },
  { path: '/accounts/ledger' },
  { path: '/products/category' },
  { path: '/products/list' },
];

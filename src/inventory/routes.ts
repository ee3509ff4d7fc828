import type { RouteRow } from '@/core/routes';

export const inventoryRoutes: readonly RouteRow[] = [
  { path: '/store/location', load: () => import('./store-location-list') },
  { path: '/store/stock-journal', load: () => import('./stock-journal-list') },
  { path: '/stock-journal', load: () => import('./stock-journal-list') },
];

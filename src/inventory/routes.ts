/*
 * Ties paths of the store to screens that are imported on demand; two paths open the same journal
 * list.
 */
import type { RouteRow } from '@/core/routes';

export const inventoryRoutes: readonly RouteRow[] = [
  { path: '/store/location', load: () => import('./locations/store-location-list') },
  { path: '/store/stock-journal', load: () => import('./journal/stock-journal-list') },
  { path: '/stock-journal', load: () => import('./journal/stock-journal-list') },
];

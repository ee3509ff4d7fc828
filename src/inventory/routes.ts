import type { RouteRow } from '@/core/routes';

export const inventoryRoutes: readonly RouteRow[] = [
  { path: '/store/location' },
  { path: '/store/stock-journal' },
  { path: '/stock-journal' },
];

import type { RouteRow } from '@/core/routes';

export const configRoutes: readonly RouteRow[] = [
  { path: '/configuration/firm' },
  { path: '/configuration/zones' },
  { path: '/configuration/terms' },
  { path: '/configuration/units' },
  { path: '/configuration/groups' },
  { path: '/configuration/transports' },
  { path: '/configuration/hsn' },
  { path: '/configuration/voucher-series' },
  { path: '/configuration/taxes' },
  { path: '/configuration/expenses' },
  { path: '/configuration/tax-classes' },
  { path: '/configuration/print-formats' },
  // Checks the settings' rights itself, so that everybody can look their own choices up.
  { path: '/configuration/settings', guardPath: null },
  { path: '/configuration/*', guardPath: '/configuration/settings' },
  { path: '/users/permissions' },
  { path: '/users/list' },
  { path: '/users/*', guardPath: '/users/list' },
];

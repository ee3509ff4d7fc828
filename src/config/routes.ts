/*
 * Ties the addresses under /configuration and /users to their screens. Every row names its screen
 * through a dynamic import, so the screen's module is asked for when the row's load is called and
 * not when this table is read.
 */
import type { RouteRow } from '@/core/routes';

export const configRoutes: readonly RouteRow[] = [
  { path: '/configuration/firm', load: () => import('./firm/FirmInfoScreen') },
  { path: '/configuration/zones', load: () => import('./masters/sales-zones') },
  { path: '/configuration/terms', load: () => import('./masters/terms') },
  { path: '/configuration/units', load: () => import('./masters/units') },
  { path: '/configuration/groups', load: () => import('./masters/groups') },
  { path: '/configuration/transports', load: () => import('./masters/transports') },
  { path: '/configuration/hsn', load: () => import('./masters/hsn') },
  { path: '/configuration/voucher-series', load: () => import('./masters/voucher-series') },
  { path: '/configuration/taxes', load: () => import('./masters/taxes') },
  { path: '/configuration/expenses', load: () => import('./masters/expenses') },
  { path: '/configuration/tax-classes', load: () => import('./masters/tax-classes') },
  { path: '/configuration/print-formats', load: () => import('./masters/print-formats') },
  // Checks the settings' rights itself, so that everybody can look their own choices up.
  {
    path: '/configuration/settings',
    isOpenToAll: true,
    load: () => import('./settings/SettingsScreen'),
  },
  { path: '/configuration/*', load: () => import('./ConfigurationHub') },
  { path: '/users/permissions', load: () => import('./users/UserPermissionScreen') },
  { path: '/users/list', load: () => import('./users/user-list') },
  { path: '/users/*', load: () => import('./users/user-list') },
];

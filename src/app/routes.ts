import { configRoutes } from '@/config/routes';
import { firmPickerPaths, type RouteRow } from '@/core/routes';
import { gstRoutes } from '@/gst/routes';
import { inventoryRoutes } from '@/inventory/routes';
import { mastersRoutes } from '@/masters/routes';
import { purchaseRoutes } from '@/purchase/routes';
import { reportsRoutes } from '@/reports/routes';
import { salesRoutes } from '@/sales/routes';
import { vouchersRoutes } from '@/vouchers/routes';

/** For people who are not signed in; everybody else is sent on to their books. */
export const signedOutRoutes: readonly RouteRow[] = [
  { path: '/login', load: () => import('./account/LoginScreen') },
  { path: '/register', load: () => import('./account/RegistrationScreen') },
];

/** Open to everybody, and the only screen while the service demands a new password. */
export const changePasswordRoute: RouteRow = {
  path: '/change-password',
  load: () => import('./account/ChangePasswordScreen'),
};

const accountRoutes: readonly RouteRow[] = [
  ...firmPickerPaths.map((path) => ({ path, load: () => import('./FirmPickerScreen') })),
  { path: '/dashboard', load: () => import('./dashboard/DashboardScreen') },
  { path: '/more', load: () => import('./MoreScreen') },
];

/** Every path for people who are signed in; any other path leads to the dashboard. */
export const signedInRoutes: readonly RouteRow[] = [
  ...accountRoutes,
  ...mastersRoutes,
  ...purchaseRoutes,
  ...salesRoutes,
  ...inventoryRoutes,
  ...vouchersRoutes,
  ...configRoutes,
  ...gstRoutes,
  ...reportsRoutes,
];

/** What a link may lead to. */
export const linkableRoutes: readonly RouteRow[] = [...signedInRoutes, changePasswordRoute];

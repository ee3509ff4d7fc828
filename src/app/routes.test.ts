/*
 * Holds the routes, their permission keys and the permission template against each other, so that
 * a route left open by mistake or a key that nobody can be given fails here.
 */
import { expect, test } from 'vitest';
import { permissionTemplate } from '@/core/permission-template';
import { hasPathPermission } from '@/core/rights';
import { routePermissionKeys } from '@/core/route-permission-keys';
import { signedInRoutes } from './routes';

test('whoever has no right opens the firm picker and the menus alone', () => {
  // The template's entries serve unchanged as the rights of somebody who has been given none.
  const none = Object.fromEntries(permissionTemplate.map((entry) => [entry.key, entry]));
  const open = signedInRoutes.filter(
    ({ path, isOpenToAll }) => !isOpenToAll && hasPathPermission(none, path),
  );
  // Compared in the order of the route table, so moving a route there can fail this too.
  const paths = open.map(({ path }) => path);
  expect(paths).toEqual(['/firm', '/firms', '/firm-list', '/dashboard', '/more']);
});

test('the right to a screen can be given', () => {
  const given = permissionTemplate.map(({ key }) => key);
  const others = routePermissionKeys.map(([, key]) => key).filter((key) => !given.includes(key));
  // Any report that can be read opens the hubs; the other one comes from the service alone.
  expect([...new Set(others)]).toEqual(['report', 'report/accountingReport/bankReconciliation']);
});

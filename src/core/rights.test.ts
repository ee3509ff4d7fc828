// @vitest-environment happy-dom
import { beforeEach, expect, test } from 'vitest';
import { permissionTemplate } from './permission-template';
import {
  aiMasterEnabled,
  aiTaskEnabled,
  checkPermission,
  hasPathPermission,
  loadStoredPermissions,
  normalizeAiPermission,
  normalizePermissions,
} from './rights';
import { routePermissionKeys } from './route-permission-keys';

// normalizePermissions writes to the storage, so a map left by one test would be read by the next.
beforeEach(() => localStorage.clear());

const read = (...keys: string[]) => normalizePermissions(keys.map((key) => ({ key, read: 1 })));

// The maps are functions because building one also stores it; called inside the test, that happens
// after the storage is cleared.
test.each([
  ['an empty map restricts nothing', () => read(), true],
  ['one entry denies every other key', () => read('customer'), false],
  ['no map yet allows nothing', () => null, false],
])('%s', (_, map, allowed) => {
  expect(checkPermission(map(), 'salesInvoice')).toBe(allowed);
  expect(hasPathPermission(map(), '/sales/invoice')).toBe(allowed);
  // An open path needs no map at all, and its trailing slash is cut before the comparison.
  expect(hasPathPermission(map(), '/dashboard/')).toBe(true);
});

test.each([
  [1, true],
  ['1', true],
  [true, true],
  ['true', false],
  [2, false],
  [undefined, false],
])('the right %o', (value, granted) => {
  // The null and the row without a key are dropped. The `grn` entry remains, so the map is not
  // empty and an ungiven right is denied.
  const map = normalizePermissions([null, { read: 1 }, { key: 'grn', modify: value }]);
  expect(checkPermission(map, 'grn', 'modify')).toBe(granted);
});

// With only dayBook readable, the ledgers path has no entry of its own and opens because some
// report is readable. `/reports` also opens with the bare key `report`.
test.each([
  ['/sales/invoice/?x=1', 'salesInvoice', true],
  ['/sales/invoice/view/42', 'salesInvoice', true],
  ['/sales/invoice/view/42', 'salesOrder', false],
  ['/configuration/anything', 'firmSettings', true],
  ['/users/abc', 'userMaster', true],
  ['/change-password', 'customer', true],
  ['/reports/account-ledgers/7', 'report/accountingReport/dayBook', true],
  ['/reports/ledger-statement', 'report/accountingReport/dayBook', false],
  ['/reports/store/stock-forecast', 'report/accountingReport/dayBook', true],
  ['/reports', 'report', true],
  ['/reports', 'customer', false],
])('%s with the right %s', (path, key, allowed) => {
  expect(hasPathPermission(read(key), path)).toBe(allowed);
});

test('a named right on the ledgers holds over other readable reports', () => {
  // An entry for the ledgers settles the matter even when it says 0; other reports are asked only
  // where that entry is absent.
  const map = normalizePermissions([
    { key: 'report/accountingReport/accountLedgers', read: 0 },
    { key: 'report/accountingReport/dayBook', read: 1 },
  ]);
  expect(hasPathPermission(map, '/reports/account-ledgers')).toBe(false);
});

test('the rights outlive a restart; a broken text counts as none', () => {
  // Building the map is what stores it; no separate save is needed before loading.
  const map = read('customer');
  expect(loadStoredPermissions()).toEqual(map);
  // In turn: text that does not parse, a list in place of a map, and a map whose entry is no
  // record.
  for (const rubbish of ['{', '[]', '{"salesInvoice":null}']) {
    localStorage.setItem('nv_user_permissions', rubbish);
    expect(loadStoredPermissions()).toBeNull();
  }
});

test('a Corvel task needs both of its switches, and not the master switch', () => {
  const permission = normalizeAiPermission({
    master_switch: 'true',
    sub_switches: [
      { task_code: 'invoice_ocr', is_enabled: '1', effective_enabled: true },
      { task_code: 'BANK_MATCH', is_enabled: 1, effective_enabled: 0 },
      { task_code: 'BANK_MATCH', is_enabled: 1, effective_enabled: 1 },
    ],
  });
  // The text 'true' is not a granted value, so the master switch becomes 0, yet INVOICE_OCR below
  // stays enabled.
  expect(aiMasterEnabled(permission)).toBe(false);
  expect(aiTaskEnabled(permission, 'INVOICE_OCR')).toBe(true);
  // The first of two rows with the same code decides: its effective switch is 0, and the later row
  // with both at 1 is not reached.
  expect(aiTaskEnabled(permission, 'BANK_MATCH')).toBe(false);
  expect(aiTaskEnabled(null, 'BANK_MATCH')).toBe(false);
});

test('the tables hold every path and every right once', () => {
  // The lookup takes the first row with a path, so a second row for the same path would have no
  // effect on an exact match.
  expect(new Set(routePermissionKeys.map(([path]) => path)).size).toBe(routePermissionKeys.length);
  expect(new Set(permissionTemplate.map(({ key }) => key)).size).toBe(permissionTemplate.length);
});

/*
 * Turns the service's rows of rights and AI switches into 0 and 1, and answers from them whether a
 * key, a path or an AI task is allowed. The normalizers store and announce their result, and the
 * loaders read the stored copy back after a restart. Callers hand the map in with each question;
 * the module keeps none in memory. A path is cut to its bare form, turned into a key and then
 * checked like one, except that reports have rules of their own.
 */
import { announce } from './http';
import { isRecord, parseJson } from './json';
import { routePermissionKeys } from './route-permission-keys';
import { userData } from './user-storage';

export type PermissionAction = 'read' | 'write' | 'modify' | 'remove' | 'approve';

export const permissionActions: readonly PermissionAction[] = [
  'read',
  'write',
  'modify',
  'remove',
  'approve',
];

type Switch = 0 | 1;

/** A user's rights on one screen or report. */
export interface PermissionEntry extends Record<PermissionAction, Switch> {
  key: string;
  name: string;
  menu_name: string;
  is_master: Switch;
  is_report: Switch;
  /**
   * Whatever else the service's row holds is carried along unchanged.
   */
  [member: string]: unknown;
}

/**
 * Permission key to its rights. A map without any key restricts nothing; where the rights are not
 * known yet there is no map, and nothing is allowed.
 */
export type PermissionMap = Record<string, PermissionEntry>;

export interface AiTaskSwitch {
  task_code: string;
  is_enabled: Switch;
  effective_enabled: Switch;
  [member: string]: unknown;
}

export interface AiPermission {
  master_switch: Switch;
  sub_switches: AiTaskSwitch[];
}

export const permissionsNotification = 'nv-permissions-updated';
export const aiPermissionNotification = 'nv-ai-permissions-updated';

const permissionsKey = 'nv_user_permissions';
const aiPermissionKey = 'nv_ai_permissions';

/** Asks for any readable report. */
const anyReport = 'report';
const ledgersKey = 'report/accountingReport/accountLedgers';
const ledgersPath = '/reports/account-ledgers';

/**
 * Compared with the result of barePath, so an entry must stand without a trailing slash or it
 * would not match. These open even before the rights are known.
 */
const alwaysOpenPaths = new Set([
  '/',
  '/dashboard',
  '/login',
  '/firm',
  '/firms',
  '/firm-list',
  '/more',
]);

/** The service writes a given right as 1, "1" or true; nothing else gives one. */
export function isGranted(value: unknown): boolean {
  return value === 1 || value === '1' || value === true;
}

export function checkPermission(
  map: PermissionMap | null,
  key: string,
  action: PermissionAction = 'read',
): boolean {
  // The order matters: no map denies, an empty map allows, and only then does the key count.
  if (!map) return false;
  if (Object.keys(map).length === 0) return true;
  // This key asks about the reports as a group, so `action` plays no part here.
  if (key === anyReport) return canReadAnyReport(map);
  return isGranted(entryOf(map, key)?.[action]);
}

export function hasPathPermission(
  map: PermissionMap | null,
  path: string,
  action: PermissionAction = 'read',
): boolean {
  const place = barePath(path);
  if (alwaysOpenPaths.has(place)) return true;
  if (!map) return false;
  if (Object.keys(map).length === 0) return true;

  // The added slash keeps a path that merely begins alike, such as `/reports/account-ledgers-old`,
  // from counting as the ledgers.
  if (place === ledgersPath || place.startsWith(`${ledgersPath}/`)) {
    return entryOf(map, ledgersKey)
      ? checkPermission(map, ledgersKey, action)
      : canOpenReports(map);
  }
  if (place === '/reports') return canOpenReports(map);

  const key = keyOfPath(place);
  // A path that no row of the table covers asks for no right and is open once a map exists.
  return key === undefined || checkPermission(map, key, action);
}

/** Cuts the query and every trailing slash. */
export function barePath(path: string): string {
  const [place = ''] = path.split('?');
  // `/sales/invoice/?x=1` becomes `/sales/invoice`; the root loses its only slash and gets it back
  // through the default.
  return place.replace(/\/+$/, '') || '/';
}

export function aiMasterEnabled(permission: AiPermission | null): boolean {
  return isGranted(permission?.master_switch);
}

export function aiTaskEnabled(permission: AiPermission | null, taskCode: string): boolean {
  const code = taskCode.toUpperCase();
  // Codes are compared in upper case on both sides. The first match decides, and an unknown task
  // yields undefined, which is not granted.
  const task = permission?.sub_switches.find(
    (candidate) => String(candidate?.task_code).toUpperCase() === code,
  );
  return isGranted(task?.is_enabled) && isGranted(task?.effective_enabled);
}

/** Builds the map from the service's rows, keeps it for the next start, and announces it. */
export function normalizePermissions(rows: unknown): PermissionMap {
  const map: PermissionMap = {};
  for (const row of Array.isArray(rows) ? rows : []) {
    if (!isRecord(row) || !row.key) continue;
    const rights = permissionActions.map((action) => [action, switchOf(row[action])]);
    // The rights are spread last so that 0 or 1 replaces the raw values of the row. Where a key
    // occurs twice, the later row replaces the earlier one.
    map[String(row.key)] = { ...row, ...Object.fromEntries(rights) } as PermissionEntry;
  }
  userData.write(permissionsKey, map);
  announce(permissionsNotification, map);
  return map;
}

export function normalizeAiPermission(record: unknown): AiPermission | null {
  // Without a record nothing is written or announced, so the stored switches stay as they were.
  if (!isRecord(record)) return null;
  const tasks = Array.isArray(record.sub_switches) ? record.sub_switches : [];
  const permission: AiPermission = {
    ...record,
    master_switch: switchOf(record.master_switch),
    sub_switches: tasks.filter(isRecord).map((task) => ({
      ...task,
      task_code: String(task.task_code ?? ''),
      is_enabled: switchOf(task.is_enabled),
      effective_enabled: switchOf(task.effective_enabled),
    })),
  };
  userData.write(aiPermissionKey, permission);
  announce(aiPermissionNotification, permission);
  return permission;
}

/** The rights known at the last run, null when none were kept. */
export function loadStoredPermissions(): PermissionMap | null {
  const stored = parseJson(userData.read(permissionsKey));
  // Each entry must be a record because canReadAnyReport reads members of every entry directly and
  // would throw on null.
  const isMap = isRecord(stored) && Object.values(stored).every(isRecord);
  return isMap ? (stored as PermissionMap) : null;
}

export function loadStoredAiPermission(): AiPermission | null {
  const stored = parseJson(userData.read(aiPermissionKey));
  if (!isRecord(stored)) return null;
  // Only these two members come back. The tasks are taken as stored, which is why aiTaskEnabled
  // tests each candidate and its switches again.
  return {
    master_switch: switchOf(stored.master_switch),
    sub_switches: Array.isArray(stored.sub_switches) ? stored.sub_switches : [],
  };
}

/** Forgets the rights of a firm that is left: another firm gives its own. */
export function clearPermissions(): void {
  userData.remove(permissionsKey);
}

export function clearAiPermission(): void {
  userData.remove(aiPermissionKey);
  // Null tells listeners that no AI task is enabled any more.
  announce(aiPermissionNotification, null);
}

function entryOf(map: PermissionMap, key: string): PermissionEntry | undefined {
  // Looks at the map's own keys only; a key such as `constructor` would otherwise find a member
  // that every object inherits.
  return Object.hasOwn(map, key) ? map[key] : undefined;
}

function canOpenReports(map: PermissionMap): boolean {
  // The bare key `report` lacks the slash that canReadAnyReport looks for, so its read right is
  // asked separately.
  return isGranted(entryOf(map, anyReport)?.read) || canReadAnyReport(map);
}

function canReadAnyReport(map: PermissionMap): boolean {
  return Object.entries(map).some(
    ([key, entry]) =>
      (isGranted(entry.is_report) || key.startsWith('report/')) && isGranted(entry.read),
  );
}

function keyOfPath(place: string): string | undefined {
  // An exact path goes before any prefix. Among prefixes the order of the table decides: with `/a`
  // ahead of `/a/b`, the path `/a/b/1` takes the key of `/a`.
  const row =
    routePermissionKeys.find(([path]) => path === place) ??
    routePermissionKeys.find(([path]) => place.startsWith(`${path}/`));
  return row?.[1];
}

function switchOf(value: unknown): Switch {
  return isGranted(value) ? 1 : 0;
}

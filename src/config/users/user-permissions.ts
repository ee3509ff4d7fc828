import { textOf, unwrapData } from '@/core/answers';
import { isRecord, type JsonRecord } from '@/core/json';
import { permissionTemplate } from '@/core/permission-template';
import { recordPath } from '@/core/record-id';
import { isGranted, type PermissionAction, permissionActions } from '@/core/rights';
import { finding } from '@/core/typed-text';
import { approvableKeys } from '@/shared/code-tables/users';

export function permissionsPath(userId: string): string {
  return `${recordPath('users', userId)}/permissions`;
}

/** What a user may do on one screen or report. */
export type Rights = Readonly<Record<PermissionAction, 0 | 1>>;

/** By the keys of the screens and reports. */
export type RightsByKey = Readonly<Record<string, Rights>>;

/** A screen or a report that a user can be given. */
export interface Page {
  key: string;
  name: string;
  group: string;
  isReport: boolean;
  canApprove: boolean;
}

export interface UserPermissions {
  /** As the answer calls the user, if it does. */
  userName: string;
  pages: readonly Page[];
  rights: RightsByKey;
  /** No: the service has none for this user, who may open everything; none are shown then. */
  isStored: boolean;
}

const none: Rights = { read: 0, write: 0, modify: 0, remove: 0, approve: 0 };

/** The rights in the service's answer: without any, none are stored. What is no answer tells nothing. */
export function readUserPermissions(answer: unknown): UserPermissions | undefined {
  const told = unwrapData(answer);
  const screens = (isRecord(told) ? told.screens : told) ?? [];
  if (!Array.isArray(screens)) return undefined;
  const stored = screens.filter((row) => isRecord(row) && textOf(row.key) !== '');
  const isStored = stored.length > 0;
  const rows = new Map<string, JsonRecord>();
  for (const row of isStored ? stored : permissionTemplate) rows.set(textOf(row.key), row);
  return {
    userName: isRecord(told) ? textOf(told.emp_name) : '',
    pages: [...rows].map(([key, row]) => ({
      key,
      name: textOf(row.name),
      group: textOf(row.menu_name) || 'Other',
      isReport: isGranted(row.is_report),
      canApprove: approvableKeys.has(key),
    })),
    rights: Object.fromEntries([...rows].map(([key, row]) => [key, rightsOf(row)])),
    isStored,
  };
}

function rightsOf(row: JsonRecord): Rights {
  const given = permissionActions.map((action) => [action, isGranted(row[action]) ? 1 : 0]);
  return Object.fromEntries(given) as Rights;
}

function allRights({ canApprove }: Page): Rights {
  return { read: 1, write: 1, modify: 1, remove: 1, approve: canApprove ? 1 : 0 };
}

export function hasAll({ canApprove }: Page, rights: Rights): boolean {
  return permissionActions.every(
    (action) => rights[action] === 1 || (action === 'approve' && !canApprove),
  );
}

export function hasAny(rights: Rights): boolean {
  return permissionActions.some((action) => rights[action] === 1);
}

/** Gives or takes one right; the others stay, whatever they are. */
export function withToggled(rights: Rights, action: PermissionAction): Rights {
  return { ...rights, [action]: rights[action] === 1 ? 0 : 1 };
}

/** Everything on a page, or nothing if that was given already. */
export function withAllToggled(page: Page, rights: Rights): Rights {
  return hasAll(page, rights) ? none : allRights(page);
}

export type PermissionTab = 'screens' | 'reports' | 'dashboard';

/** The dashboard has no pages of its own, and counts them all. */
export function pagesOfTab(pages: readonly Page[], tab: PermissionTab): readonly Page[] {
  if (tab === 'dashboard') return pages;
  return pages.filter(({ isReport }) => isReport === (tab === 'reports'));
}

/** The pages of one menu entry, as far as a search leaves them. */
export interface PageGroup {
  name: string;
  pages: readonly Page[];
  /** Those with a right; on reports, viewing is the only one that counts. */
  allowed: number;
  hasFullAccess: boolean;
}

export function groupsOf(pages: readonly Page[], rights: RightsByKey, search: string): PageGroup[] {
  const isFound = finding(search);
  const groups = new Map<string, Page[]>();
  for (const page of pages) {
    if (isFound([page.name, page.key]))
      groups.set(page.group, [...(groups.get(page.group) ?? []), page]);
  }
  const of = (page: Page) => rights[page.key] ?? none;
  return [...groups].map(([name, found]) => ({
    name,
    pages: found,
    allowed: found.filter((page) => (page.isReport ? of(page).read === 1 : hasAny(of(page))))
      .length,
    hasFullAccess: found.every((page) =>
      page.isReport ? of(page).read === 1 : hasAll(page, of(page)),
    ),
  }));
}

/** Full access to these pages, or none. Of a report only the viewing changes. */
export function withGroupAccess(
  pages: readonly Page[],
  rights: RightsByKey,
  isGiven: boolean,
): RightsByKey {
  const changed = pages.map((page) => {
    const full = isGiven ? allRights(page) : none;
    return [page.key, page.isReport ? { ...rights[page.key], read: full.read } : full];
  });
  return Object.fromEntries(changed);
}

/** The pages whose rights differ from those that are saved. */
export function changedScreens(rights: RightsByKey, saved: RightsByKey): RightsByKey {
  const changed = Object.entries(rights).filter(([key, own]) =>
    permissionActions.some((action) => own[action] !== saved[key]?.[action]),
  );
  return Object.fromEntries(changed);
}

/** The rights of somebody else, on the pages that both have. */
export function copiedRights(rights: RightsByKey, source: UserPermissions): RightsByKey {
  const shared = Object.keys(rights).flatMap((key) => {
    const own = source.rights[key];
    return own ? [[key, own] as const] : [];
  });
  return Object.fromEntries(shared);
}

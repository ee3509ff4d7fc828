import type { PermissionTab } from './user-permissions';

/** Which part of the rights is in sight. It stays the same from one user to the next. */
export interface PermissionView {
  tab: PermissionTab;
  search: string;
  /** Groups by their names, which screens and reports share. */
  folded: readonly string[];
}

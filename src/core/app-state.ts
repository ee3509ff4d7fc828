import { apiClient } from './api-client';
import { parseJson } from './json';
import {
  type AiPermission,
  loadStoredAiPermission,
  loadStoredPermissions,
  type PermissionMap,
} from './rights';
import { emptySession, readStoredSession, type Session, sessionOf } from './session';
import { type FirmSettings, readFirmSettings } from './settings';
import { windowText } from './user-storage';

/** What the whole client knows of its user. */
export interface AppState {
  session: Session;
  isAuthenticated: boolean;
  /** A load of the firm list has ended, whatever its outcome. */
  firmsChecked: boolean;
  /** The last load of the firm list failed. */
  firmsFailed: boolean;
  firmSettings: FirmSettings | null;
  /** Null until the service or the storage has answered: that is "not yet", never "everything". */
  permissions: PermissionMap | null;
  /** The last load of the rights failed. */
  permissionsFailed: boolean;
  aiPermission: AiPermission | null;
}

export const signedOut: AppState = {
  session: emptySession,
  isAuthenticated: false,
  firmsChecked: false,
  firmsFailed: false,
  firmSettings: null,
  permissions: null,
  permissionsFailed: false,
  aiPermission: null,
};

const nextSessionKey = 'nv_next_session';

/**
 * What the page that this window loads next is opened for. By then another window may have opened its own books
 * again, and the user is to be asked.
 */
export function keepForNextPage(session: Session): void {
  windowText.write(nextSessionKey, JSON.stringify(session));
}

/** What a page begins with, until the service corrects it. */
export function restoredState(): AppState {
  const settings = readFirmSettings();
  const opened = parseJson(windowText.read(nextSessionKey)) as Session | undefined;
  windowText.remove(nextSessionKey);
  return {
    ...signedOut,
    session: opened ?? sessionOf(readStoredSession()),
    isAuthenticated: apiClient.isAuthenticated(),
    firmSettings: Object.keys(settings).length > 0 ? settings : null,
    permissions: loadStoredPermissions(),
    aiPermission: loadStoredAiPermission(),
  };
}

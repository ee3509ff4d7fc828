import type { Dispatch, SetStateAction } from 'react';
import type { ApiResponse, RegistrationRequest } from './api-types';
import type { AppState } from './app-state';
import type { PermissionAction, PermissionMap } from './rights';
import {
  emptySession,
  type FinancialYearLabel,
  type FirmEntry,
  type Session,
  type StoredUserSession,
} from './session';
import type { FirmSettings } from './settings';

/** "sale", "purchase", "payment" or "customer". Any other opens the entry of a sale, too. */
export type QuickActionType = string;

/** What every screen may read and call; `useApp` gives it. */
export interface AppContextValue extends AppState {
  setSession: Dispatch<SetStateAction<Session>>;

  /** Signs in and opens the last firm. A refused sign-in is raised. */
  login: (userName: string, password: string) => Promise<ApiResponse>;
  /** Registers; when the answer holds a token, the new user is signed in. */
  register: (body: RegistrationRequest) => Promise<ApiResponse>;
  completeAuthSession: (payload: StoredUserSession, fallbackName?: string) => Promise<void>;
  logout: () => Promise<void>;

  /**
   * Opens a firm and year, then loads the client anew at the target path. The promise settles only
   * by failing: then firm, year and screen are as before, and the caller shows the message. A year that
   * nobody has chosen is asked about once it has ended.
   */
  switchFirm: (
    firmId: number,
    year?: FinancialYearLabel,
    targetPath?: string,
    firmName?: string,
    isYearChosen?: boolean,
  ) => Promise<void>;
  /** Opens the firm and year of this page again, after another window has opened other ones. A refusal is raised. */
  openAgain: () => Promise<void>;
  /** Asks the service anew who is signed in, and for the state and GSTIN of the open firm. */
  loadUser: () => Promise<void>;
  /** Reads the user's firms anew; a failed read answers with those known before. */
  loadFirms: () => Promise<FirmEntry[]>;
  /** Reads again what colleagues may have changed: the firm's years, its settings and the user's rights. */
  readAnew: () => void;

  /** The path on screen, without a trailing slash. */
  activePath: string;
  setActivePath: (path: string) => void;
  /** The path has a screen and the user may read it: ask before offering a link. */
  canOpen: (path: string) => boolean;

  isQuickActionOpen: boolean;
  setIsQuickActionOpen: (open: boolean) => void;
  quickActionType: QuickActionType | null;
  openQuickAction: (type: QuickActionType) => void;
  closeQuickAction: () => void;

  loadFirmSettings: () => Promise<FirmSettings | null>;

  loadUserPermissions: (userId?: number) => Promise<PermissionMap | null>;
  hasPermission: (key: string, action?: PermissionAction) => boolean;
  hasPathPermission: (path: string, action?: PermissionAction) => boolean;

  hasAiMasterAccess: () => boolean;
  hasAiTaskAccess: (taskCode: string) => boolean;
}

/** What a component gets that is drawn outside the running client, such as in a test. */
export const outsideTheClient: AppContextValue = {
  session: emptySession,
  setSession: () => {},
  isAuthenticated: false,
  login: async () => ({ status: false }),
  register: async () => ({ status: false }),
  completeAuthSession: async () => {},
  logout: async () => {},
  switchFirm: async () => {},
  openAgain: async () => {},
  loadUser: async () => {},
  loadFirms: async () => [],
  readAnew: () => {},
  firmsChecked: false,
  firmsFailed: false,
  activePath: '/dashboard',
  setActivePath: () => {},
  canOpen: () => false,
  isQuickActionOpen: false,
  setIsQuickActionOpen: () => {},
  quickActionType: null,
  openQuickAction: () => {},
  closeQuickAction: () => {},
  firmSettings: null,
  loadFirmSettings: async () => null,
  permissions: {},
  permissionsFailed: false,
  loadUserPermissions: async () => ({}),
  hasPermission: () => true,
  hasPathPermission: () => true,
  aiPermission: null,
  hasAiMasterAccess: () => false,
  hasAiTaskAccess: () => false,
};

/*
 * Gives the screens one object with the client's state and the calls that change it. An AppStore
 * holds that state outside React; the provider subscribes to it, adds the path on screen and the
 * quick action as React state of its own, and joins both with questions about the user's rights.
 * useApp hands out the result, or the idle outsideTheClient value where no provider stands above
 * the component.
 */
import {
  createContext,
  type PropsWithChildren,
  useContext,
  useEffect,
  useMemo,
  useState,
  useSyncExternalStore,
} from 'react';
import { type AppContextValue, outsideTheClient, type QuickActionType } from './app-context-value';
import type { AppState } from './app-state';
import { AppStore } from './app-store';
import {
  aiMasterEnabled,
  aiTaskEnabled,
  barePath,
  checkPermission,
  hasPathPermission,
} from './rights';
import { findScreen, type RouteRow } from './routes';

const AppContext = createContext<AppContextValue>(outsideTheClient);

/** The signed-in user, the open firm and year, and what the user may do. */
export function useApp(): AppContextValue {
  return useContext(AppContext);
}

interface AppProviderProps {
  /** Every path that a link may lead to. */
  routes: readonly RouteRow[];
}

export function AppProvider({ routes, children }: PropsWithChildren<AppProviderProps>) {
  // The initializer runs once for a mounted provider, so its renders share one store; a store made
  // anew by a render would lose the session held in it.
  const [store] = useState(() => new AppStore());
  const state = useSyncExternalStore(store.subscribe, store.state);
  // Listening comes first, so that changes made by the start are already heard. The cleanup ends
  // the listening alone.
  useEffect(() => {
    const stopListening = store.listen();
    store.start();
    return stopListening;
  }, [store]);

  const [activePath, setActivePath] = useState('/dashboard');
  const [isQuickActionOpen, setIsQuickActionOpen] = useState(false);
  const [quickActionType, setQuickActionType] = useState<QuickActionType | null>(null);

  // Components that call useApp draw again whenever this object is a new one. The memo keeps it
  // the same until the state, the routes or one of the local values changes.
  const value = useMemo<AppContextValue>(
    () => ({
      ...state,
      ...questionsAbout(state, routes),
      setSession: store.setSession,
      login: store.login,
      register: store.register,
      completeAuthSession: store.completeAuthSession,
      logout: store.logout,
      switchFirm: store.switchFirm,
      openAgain: store.openAgain,
      loadUser: store.loadUser,
      loadFirms: store.loadFirms,
      readAnew: store.readAnew,
      loadFirmSettings: store.loadFirmSettings,
      loadUserPermissions: store.loadUserPermissions,
      activePath,
      setActivePath,
      isQuickActionOpen,
      setIsQuickActionOpen,
      quickActionType,
      openQuickAction: (type) => {
        setQuickActionType(type);
        setIsQuickActionOpen(true);
      },
      closeQuickAction: () => {
        setIsQuickActionOpen(false);
        setQuickActionType(null);
      },
    }),
    [state, routes, store, activePath, isQuickActionOpen, quickActionType],
  );
  return <AppContext value={value}>{children}</AppContext>;
}

function questionsAbout({ permissions, aiPermission }: AppState, routes: readonly RouteRow[]) {
  return {
    hasPermission: (key, action) => checkPermission(permissions, key, action),
    hasPathPermission: (path, action) => hasPathPermission(permissions, path, action),
    canOpen: (path) => {
      // The right is asked for the path of the row that was found, not for the path as given.
      // Without a row the answer is no, whatever the rights say.
      const row = findScreen(routes, barePath(path));
      // A screen that opens to all shows little to those without its right.
      return row !== undefined && hasPathPermission(permissions, row.path);
    },
    hasAiMasterAccess: () => aiMasterEnabled(aiPermission),
    hasAiTaskAccess: (taskCode) => aiTaskEnabled(aiPermission, taskCode),
  } satisfies Partial<AppContextValue>;
}

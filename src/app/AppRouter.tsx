/*
 * Chooses what to draw for the current path from the session and the table of screens. Hooks that
 * watch the session, the service, other windows and the back button run first, at every drawing.
 * Then a demanded change of password goes before all else, and at last the one matching screen is
 * drawn, guarded, or replaced by a redirect.
 */
import { Suspense, useEffect, useEffectEvent } from 'react';
import { Navigate, Route, Routes, useLocation } from 'react-router';
import { useApp } from '@/core/app-context';
import { minimizePhoneApp } from '@/core/phone';
import { barePath } from '@/core/rights';
import { firmPickerPaths, guardPathOf } from '@/core/routes';
import { watchBackButton } from '@/shared/keys/back-button';
import { useGoBack } from '@/shared/use-go-back';
import { GuardedRoute } from './GuardedRoute';
import { changePasswordRoute } from './routes';
import { Shell } from './Shell';
import { changePasswordScreen, screenAt, signedInScreens, signedOutScreens } from './screens';
import { useEndedSession } from './use-ended-session';
import { useLeavingScreen } from './use-leaving-screen';
import { useOtherWindows } from './use-other-windows';
import { useRenewal } from './use-renewal';
import { usePasswordDemand, useServiceSignals } from './use-service-signals';

/** From here the phone's back button leads out of the client. */
const startPaths = ['/dashboard', '/login'];

/**
 * The same objects as in the two lists, not copies: `signedInScreens.includes(screen)` below
 * compares by identity to tell whether a screen needs the guard.
 */
const allScreens = [...signedOutScreens, ...signedInScreens];

/** Draws the screen of the current path, where the user may see it. */
export function AppRouter() {
  const { isAuthenticated, session, setActivePath } = useApp();
  const path = barePath(useLocation().pathname);
  useEffect(() => setActivePath(path), [path, setActivePath]);
  const mustChangePassword = useServiceSignals(path);
  const goBack = useGoBack();
  // An effect event sees the path of the latest drawing, so the back button can be watched once,
  // from the first drawing on, without acting on an old path.
  const leaveScreen = useEffectEvent(() => {
    if (startPaths.includes(path)) void minimizePhoneApp();
    else goBack();
  });
  useEffect(() => watchBackButton(leaveScreen), []);
  useOtherWindows(useRenewal());
  usePasswordDemand();
  useEndedSession();
  useLeavingScreen();

  // Without the look at the path, the password screen would redirect to itself. The early returns
  // start only here because the hooks above must run in the same order at every drawing.
  if (mustChangePassword && path !== changePasswordRoute.path) {
    return <Navigate to={changePasswordRoute.path} replace />;
  }
  if (path === changePasswordRoute.path) {
    return (
      <Shell isFirmOpen={false}>
        <Suspense>{changePasswordScreen && <changePasswordScreen.Component />}</Suspense>
      </Shell>
    );
  }
  // A firm id of 0 means that none is chosen; a signed-in user on a signed-out screen is then sent
  // to `/firm` instead of the dashboard.
  const hasFirm = session.firmId > 0;
  // Another record, firm or year must not keep what was drawn of the one before. The firm picker
  // belongs to none.
  const isFirmPicker = firmPickerPaths.includes(path);
  // Serves as the key of the guarded screen: going from firm 3 to firm 4 on the same path changes
  // it, so React mounts the screen anew and drops its state.
  const drawing = isFirmPicker ? path : `${session.firmId}/${session.financialYear}${path}`;
  // The router would weigh all addresses at every drawing; it needs only the one for its parameters.
  const screen = screenAt(path, allScreens);
  return (
    <Shell isFirmOpen={isAuthenticated && hasFirm && !isFirmPicker}>
      <Suspense>
        <Routes>
          {screen && (
            <Route
              path={screen.row.path}
              element={
                signedInScreens.includes(screen) ? (
                  <GuardedRoute key={drawing} guardPath={guardPathOf(screen.row)}>
                    <screen.Component {...screen.row.props} />
                  </GuardedRoute>
                ) : isAuthenticated ? (
                  <Navigate to={hasFirm ? '/dashboard' : '/firm'} replace />
                ) : (
                  <screen.Component />
                )
              }
            />
          )}
          <Route
            path="*"
            element={<Navigate to={isAuthenticated ? '/dashboard' : '/login'} replace />}
          />
        </Routes>
      </Suspense>
    </Shell>
  );
}

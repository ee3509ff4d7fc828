import { useEffect } from 'react';
import { createBrowserRouter, RouterProvider, useRouteError } from 'react-router';
import { showStatusBar } from '@/core/phone';
import { AppRouter } from './AppRouter';
import { hasSpecimens, SpecimenPage } from './specimens';

export function RouterHost() {
  useEffect(() => {
    void showStatusBar();
  }, []);

  if (hasSpecimens && location.pathname.startsWith('/specimens')) return <SpecimenPage />;
  return <RouterProvider router={appRouter()} />;
}

let router: ReturnType<typeof createBrowserRouter> | undefined;

/** Made with the first drawing, when the address is settled, and but once: each one listens to the browser. */
function appRouter() {
  router ??= createBrowserRouter([{ path: '*', Component: AppRouter, ErrorBoundary: Failure }]);
  return router;
}

/** The client's own page for failures lies around the router, which would show one of its own. */
function Failure(): never {
  throw useRouteError();
}

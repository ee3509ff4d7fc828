/*
 * Nests what the whole client shares around its router. The offline overlay and the update prompt
 * stand outside the error boundary, so they stay when a screen fails, but also outside
 * `AppProvider`, so its context doesn't reach them.
 */
import { IonApp } from '@ionic/react';
import { QueryClientProvider } from '@tanstack/react-query';
import { AppProvider } from '@/core/app-context';
import { queryClient } from '@/shared/remembered';
import { ErrorBoundary } from './ErrorBoundary';
import { OfflineOverlay } from './OfflineOverlay';
import { RouterHost } from './RouterHost';
import { linkableRoutes } from './routes';
import { UpdatePrompt } from './update/UpdatePrompt';

export function AppRoot() {
  return (
    <IonApp>
      <QueryClientProvider client={queryClient}>
        <ErrorBoundary>
          <AppProvider routes={linkableRoutes}>
            <RouterHost />
          </AppProvider>
        </ErrorBoundary>
        <OfflineOverlay />
        <UpdatePrompt />
      </QueryClientProvider>
    </IonApp>
  );
}

import { IonApp } from '@ionic/react';
import { QueryClientProvider } from '@tanstack/react-query';
import { queryClient } from '@/shared/reads';
import { ErrorBoundary } from './ErrorBoundary';
import { OfflineOverlay } from './OfflineOverlay';
import { RouterHost } from './RouterHost';

export function AppRoot() {
  return (
    <IonApp>
      <QueryClientProvider client={queryClient}>
        <ErrorBoundary>
          <RouterHost />
        </ErrorBoundary>
        <OfflineOverlay />
      </QueryClientProvider>
    </IonApp>
  );
}

import { IonRefresher, IonRefresherContent } from '@ionic/react';

interface PullToRefreshProps {
  /** The gesture ends with it, also when it fails. */
  refresh: () => Promise<unknown>;
}

/** Reads a page anew when it is pulled down; its place is directly in the content of the page. */
export function PullToRefresh({ refresh }: PullToRefreshProps) {
  return (
    <IonRefresher
      slot="fixed"
      // With a mouse, pulling picks text and figures to copy.
      disabled={window.matchMedia('(pointer: fine)').matches}
      onIonRefresh={({ detail }) => void refresh().finally(() => detail.complete())}
    >
      <IonRefresherContent />
    </IonRefresher>
  );
}

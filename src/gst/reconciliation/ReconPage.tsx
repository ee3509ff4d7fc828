import { IonContent, IonRefresher, IonRefresherContent } from '@ionic/react';
import type { PropsWithChildren } from 'react';
import styles from './ReconPage.module.css';

/** What scrolls below the header, with its lines in it. Pulled down, it reads anew. */
export function ReconPage({ onPull, children }: PropsWithChildren<{ onPull: () => void }>) {
  return (
    <IonContent scrollY={false}>
      <IonRefresher
        slot="fixed"
        // With a mouse, pulling picks figures to copy.
        disabled={window.matchMedia('(pointer: fine)').matches}
        onIonRefresh={({ detail }) => {
          onPull();
          detail.complete();
        }}
      >
        <IonRefresherContent />
      </IonRefresher>
      {/* The toolkit knows by this name what scrolls in place of its own content. */}
      <div className={`ion-content-scroll-host ${styles.page}`}>{children}</div>
    </IonContent>
  );
}

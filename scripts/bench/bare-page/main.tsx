/*
 * Draws one password field and one toolkit button, the page beside which `first-screen.ts` sets
 * the sign-in; that field is what it waits for.
 */
import { IonApp, IonButton, IonContent, IonPage, setupIonicReact } from '@ionic/react';
import '@ionic/react/css/core.css';
import { createRoot } from 'react-dom/client';

setupIonicReact();

const root = document.getElementById('root');
if (root) {
  createRoot(root).render(
    <IonApp>
      <IonPage>
        <IonContent>
          <input type="password" />
          <IonButton>Sign in</IonButton>
        </IonContent>
      </IonPage>
    </IonApp>,
  );
}

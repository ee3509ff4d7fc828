/*
 * Shows a spinner while the user's rights are being loaded, and a message with a retry once
 * loading has failed.
 */
import { IonSpinner } from '@ionic/react';
import { useApp } from '@/core/app-context';
import styles from './RightsPending.module.css';

/** In place of what depends on rights that are not known yet. */
export function RightsPending() {
  const { permissionsFailed, loadUserPermissions } = useApp();
  // No failure means still waiting: callers draw this only while the rights are missing, so
  // success takes it away.
  if (!permissionsFailed) {
    return (
      <div className={styles.pending} aria-busy="true">
        <IonSpinner name="circular" aria-label="Loading your rights" />
      </div>
    );
  }
  return (
    <div className={styles.pending} role="alert">
      <p>Your rights could not be loaded.</p>
      <button type="button" className="nv-button" onClick={() => void loadUserPermissions()}>
        Try Again
      </button>
    </div>
  );
}

/*
 * Covers the app with a card as soon as the shared update service reports an update, and draws
 * nothing until then. Mounting starts a check; on a phone, so does each return to the foreground.
 * The results come back through the subscription to the service, not from the calls themselves.
 * The button hands over to the service, which installs the update or opens a store page.
 */
import { IonIcon, IonSpinner } from '@ionic/react';
import { checkmarkCircleOutline, cloudDownloadOutline } from 'ionicons/icons';
import { useEffect, useState, useSyncExternalStore } from 'react';
import { isPhone, onPhoneForeground } from '@/core/phone';
import { CoverCard } from '../CoverCard';
import { appUpdateService } from './app-update';
import styles from './UpdatePrompt.module.css';

const benefits = [
  'Enhanced performance & smoother navigation',
  'Security enhancements & critical bug fixes',
];

/** Stops a version that may no longer be used. Only the new one leads past it. */
export function UpdatePrompt() {
  const update = useSyncExternalStore(appUpdateService.subscribe, appUpdateService.getState);
  const [isLeaving, setLeaving] = useState(false);

  useEffect(() => {
    void appUpdateService.checkForUpdate();
    if (!isPhone()) return;
    // Forced, since an earlier check may still be running and an unforced call would then just
    // answer with the present state.
    const stopListening = onPhoneForeground(() => void appUpdateService.checkForUpdate(true));
    // Registering is asynchronous. Waiting for its promise removes the listener even if the
    // component goes before the registration is complete.
    return () => void stopListening.then((stop) => stop());
  }, []);

  // Stands below the hooks, which must run in the same order on every render.
  if (!update.isUpdateAvailable) return null;

  // The button stays disabled during the call and for two seconds after it, so a second tap cannot
  // start another update.
  const updateNow = async () => {
    setLeaving(true);
    await appUpdateService.performImmediateUpdate();
    // The store takes a moment to come up.
    setTimeout(() => setLeaving(false), 2000);
  };
  return (
    <CoverCard
      title="Update Required"
      text={
        update.releaseNotes ||
        'A newer version of Norvane is available. Please update to enjoy the newest features, performance improvements, and critical fixes.'
      }
      icon={<IonIcon icon={cloudDownloadOutline} />}
    >
      <p className={styles.versions}>
        <span>Current: v{update.currentVersion}</span>
        {update.availableVersion && <span>New: v{update.availableVersion}</span>}
      </p>
      <ul className={styles.benefits}>
        {benefits.map((benefit) => (
          <li key={benefit}>
            <IonIcon icon={checkmarkCircleOutline} aria-hidden="true" />
            {benefit}
          </li>
        ))}
      </ul>
      {isPhone() || update.storeUrl ? (
        <button
          type="button"
          className="nv-button nv-primary"
          disabled={isLeaving}
          onClick={updateNow}
        >
          {isLeaving && <IonSpinner name="circular" aria-hidden="true" />}
          {isLeaving ? 'Redirecting...' : 'Update Now'}
        </button>
      ) : (
        <p>Please install the new version, then start Norvane again.</p>
      )}
    </CoverCard>
  );
}

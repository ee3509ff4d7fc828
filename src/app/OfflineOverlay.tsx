/*
 * Lays a card over the client when an offline event arrives and takes it away when an online event
 * does. The browser's own events and the app's are treated alike. One stage value drives
 * everything drawn: the text and state of the button, the hint and the shaking. The user can also
 * have the connection probed by hand or dismiss the card.
 */
import { IonSpinner } from '@ionic/react';
import { useEffect, useState } from 'react';
import { isOnline, probeConnectivity } from '@/core/connectivity';
import { CoverCard } from './CoverCard';
import styles from './OfflineOverlay.module.css';

type Stage = 'hidden' | 'offline' | 'checking' | 'still offline';

/** Covers the client while the service cannot be reached, and lets the user try again. */
export function OfflineOverlay() {
  // Covers a start without a connection, when no offline event may follow. Later changes come
  // through the listeners.
  const [stage, setStage] = useState<Stage>(isOnline() ? 'hidden' : 'offline');

  useEffect(() => {
    // An offline event during a probe leaves the stage alone, so the button goes on showing the
    // check until the probe has its result.
    const show = () => setStage((now) => (now === 'checking' ? now : 'offline'));
    const hide = () => setStage('hidden');
    const listeners: [string, () => void][] = [
      ['app-network-offline', show],
      ['offline', show],
      ['app-network-online', hide],
      ['online', hide],
    ];
    for (const [name, listener] of listeners) addEventListener(name, listener);
    // Removal needs the very same function objects, which is why both loops share one list.
    return () => {
      for (const [name, listener] of listeners) removeEventListener(name, listener);
    };
  }, []);

  if (stage === 'hidden') return null;

  const isChecking = stage === 'checking';
  // Hides the card without any claim about the connection; the next offline event brings it back.
  const dismiss = () => setStage('hidden');
  const tryAgain = async () => {
    // Leaving "still offline" for the time of the check turns the shaking off, so that a second
    // failure turns it on again.
    setStage('checking');
    setStage((await probeConnectivity()) ? 'hidden' : 'still offline');
  };
  return (
    <CoverCard
      title="No Internet Connection"
      text="You are currently offline. Please check your internet connection and try again."
      icon={
        <span className={styles.icon}>
          <svg viewBox="0 0 24 24" aria-hidden="true">
            <path d="M3 9.5a13 13 0 0 1 18 0M6 13a8.5 8.5 0 0 1 12 0M9 16.5a4.2 4.2 0 0 1 6 0" />
          </svg>
          <b>!</b>
        </span>
      }
      isShaking={stage === 'still offline'}
      lookAgain={probeConnectivity}
      onEscape={dismiss}
    >
      <button
        type="button"
        className="nv-button nv-primary"
        aria-disabled={isChecking}
        onClick={isChecking ? undefined : tryAgain}
      >
        {isChecking && <IonSpinner name="circular" aria-hidden="true" />}
        {isChecking ? 'Checking Connection...' : 'Try Again'}
      </button>
      <button type="button" className="nv-button" onClick={dismiss}>
        Dismiss
      </button>
      <p role="status" className={styles.hint}>
        {stage === 'still offline' && 'Still offline. Please check your Wi-Fi or mobile data.'}
      </p>
    </CoverCard>
  );
}

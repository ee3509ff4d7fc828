import { IonSpinner } from '@ionic/react';
import { useEffect, useRef, useState } from 'react';
import styles from './NextPage.module.css';

export interface NextPageProps {
  load: () => Promise<unknown> | undefined;
  /** Shown while the page is on its way. */
  loadingText: string;
  /** Begins the diagnostic line of a page that could not be loaded. */
  warning: string;
  /** The caller loads a page already, perhaps by a button of its own. */
  isLoading?: boolean;
  /** No more comes by itself until the button was pressed once. */
  waits?: boolean | undefined;
}

/**
 * Stands after the last row of a list with further pages. The next one is loaded when the end comes
 * near: by scrolling, and as long as the rows do not fill the pane.
 */
export function NextPage({
  load,
  loadingText,
  warning,
  isLoading = false,
  waits = false,
}: NextPageProps) {
  const end = useRef<HTMLDivElement>(null);
  const [isOwnLoad, setOwnLoad] = useState(false);
  const [hasFailed, setFailed] = useState(false);
  const [wasPressed, setPressed] = useState(false);
  const loading = isLoading || isOwnLoad;
  const isWaiting = waits && !wasPressed;

  const start = async () => {
    setOwnLoad(true);
    try {
      await load();
      setFailed(false);
    } catch (error) {
      console.warn(warning, error);
      setFailed(true);
    } finally {
      setOwnLoad(false);
    }
  };
  const latest = useRef(start);
  latest.current = start;

  useEffect(() => {
    if (!end.current || loading || isWaiting) return;
    let isFirstSight = true;
    const observer = new IntersectionObserver((sights) => {
      // After a failure, another try waits for the user, or it would never end.
      const mayLoad = !isFirstSight || !hasFailed;
      isFirstSight = false;
      // A busy page hears of several at once. The last one holds, and none follows while the end stays in sight.
      if (sights.at(-1)?.isIntersecting && mayLoad) void latest.current();
    });
    observer.observe(end.current);
    return () => observer.disconnect();
  }, [loading, hasFailed, isWaiting]);

  return (
    <div className={styles.end}>
      <div ref={end} className={styles.approach} />
      {hasFailed && !loading && <span role="alert">Further records could not be read.</span>}
      <button
        type="button"
        className="nv-button"
        disabled={loading}
        // The tab key leads on from the rows, which load more by themselves, without a jump to their end.
        tabIndex={hasFailed || isWaiting ? undefined : -1}
        onClick={() => {
          setPressed(true);
          void start();
        }}
      >
        {loading && <IonSpinner name="bubbles" aria-hidden="true" />}
        {loading ? loadingText : 'Load more'}
      </button>
    </div>
  );
}

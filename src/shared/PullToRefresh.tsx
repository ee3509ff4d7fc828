import { IonRefresher, IonRefresherContent } from '@ionic/react';
import { useEffect, useRef } from 'react';

interface PullToRefreshProps {
  /** The gesture ends with it, also when it fails. */
  refresh: () => Promise<unknown>;
}

/** Reads a page anew when it is pulled down; its place is directly in the content of the page. */
export function PullToRefresh({ refresh }: PullToRefreshProps) {
  const refresher = useRef<HTMLIonRefresherElement>(null);
  useEffect(() => {
    const onTouch = ({ target }: TouchEvent) => {
      if (refresher.current) refresher.current.disabled = hasMouse() || isScrolled(target);
    };
    // Before the refresher hears of the touch itself.
    document.addEventListener('touchstart', onTouch, { capture: true, passive: true });
    return () => document.removeEventListener('touchstart', onTouch, { capture: true });
  }, []);
  return (
    <IonRefresher
      ref={refresher}
      slot="fixed"
      disabled={hasMouse()}
      onIonRefresh={({ detail }) => void refresh().finally(() => detail.complete())}
    >
      <IonRefresherContent />
    </IonRefresher>
  );
}

/** With a mouse, pulling picks text and figures to copy. */
const hasMouse = () => window.matchMedia('(pointer: fine)').matches;

/** A finger that moves a table back up means the table, and not the page. */
function isScrolled(target: EventTarget | null): boolean {
  let part = target instanceof Element ? target : null;
  while (part && part.scrollTop === 0) part = part.parentElement;
  return part !== null;
}

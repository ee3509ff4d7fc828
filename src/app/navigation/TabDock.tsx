/*
 * Draws the arranged tabs as a row of toggle buttons and keeps no state of its own. A tap goes
 * through the tab rules and the list that results goes to `change`; drags and drops go to the
 * `dragging` helper, for which each button is source and target at once.
 */
import { IonIcon } from '@ionic/react';
import { type Arrangement, tabRules } from './arrangement';
import styles from './docks.module.css';
import { navEntriesOf } from './nav-catalogue';
import type { useDragging } from './use-dragging';

export interface DockProps {
  /**
   * Places count the drawn entries, so they agree with `ids` only while every id is in the
   * catalogue.
   */
  list: Arrangement;
  change: (list: Arrangement) => void;
  dragging: ReturnType<typeof useDragging>;
}

/** The tabs as the bar will show them. */
export function TabDock({ list, change, dragging }: DockProps) {
  return (
    <ul className={styles.tabs} aria-label="Bottom Tabs">
      {navEntriesOf(list.ids).map(({ id, label, icon }, place) => (
        <li key={id}>
          <button
            type="button"
            className={styles.tab}
            aria-pressed={place === list.selected}
            onClick={() => change(tabRules.tapPlace(list, place))}
            {...dragging.source({ type: 'dock', slotIndex: place })}
            {...dragging.target(place)}
          >
            <IonIcon icon={icon} aria-hidden="true" />
            {label}
          </button>
        </li>
      ))}
    </ul>
  );
}

/*
 * Draws the chosen quick actions as a list to rearrange by tapping, dragging or the buttons above
 * it. It keeps no state: each tap works out a whole new list from the given one and hands it to
 * change, and the next drawing shows the result. Drags take another path, through the sources and
 * targets that dragging supplies.
 */
import { IonIcon } from '@ionic/react';
import { close } from 'ionicons/icons';
import { actionRules, removeAction, shiftAction } from './arrangement';
import styles from './docks.module.css';
import { navEntriesOf } from './nav-catalogue';
import type { DockProps } from './TabDock';

/** The quick actions in their order, and the buttons that change it. */
export function ActionDock({ list, change, dragging }: DockProps) {
  // The selected item is a place in ids, not an id, and 0 is a place too, hence the test against
  // undefined below. The drawn places come from navEntriesOf(ids) and are used as places in ids,
  // so both need the same length and order. With three ids, Move right is disabled at place 2.
  // Clear All passes no selected place, which also takes the move buttons away.
  const { ids, selected } = list;
  return (
    <section aria-labelledby="chosen-actions" {...dragging.target()}>
      <header className={styles.head}>
        <h2 id="chosen-actions">Quick Actions ({ids.length})</h2>
        {selected !== undefined && (
          <>
            <button
              type="button"
              className="nv-button"
              disabled={selected === 0}
              onClick={() => change(shiftAction(list, -1))}
            >
              Move left
            </button>
            <button
              type="button"
              className="nv-button"
              disabled={selected === ids.length - 1}
              onClick={() => change(shiftAction(list, 1))}
            >
              Move right
            </button>
          </>
        )}
        {ids.length > 0 && (
          <button type="button" className="nv-button" onClick={() => change({ ids: [] })}>
            Clear All
          </button>
        )}
      </header>
      {ids.length === 0 && (
        <p className={styles.empty}>No menus selected. Tap any menu above to add.</p>
      )}
      <ul className={styles.actions} aria-label="Quick Actions">
        {navEntriesOf(ids).map(({ id, label, outlineIcon }, place) => (
          <li key={id} className={styles.action} {...dragging.target(place)}>
            <button
              type="button"
              aria-pressed={place === selected}
              onClick={() => change(actionRules.tapPlace(list, place))}
              {...dragging.source({ type: 'dock', slotIndex: place })}
            >
              <IonIcon icon={outlineIcon} aria-hidden="true" />
              {label}
            </button>
            <button
              type="button"
              aria-label={`Remove ${label}`}
              onClick={() => change(removeAction(list, place))}
            >
              <IonIcon icon={close} aria-hidden="true" />
            </button>
          </li>
        ))}
      </ul>
    </section>
  );
}

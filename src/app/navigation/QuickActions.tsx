/*
 * Draws links to the chosen quick actions and a button that opens the sheet to change them, on its
 * section for this very list.
 */
import { IonIcon } from '@ionic/react';
import { optionsOutline } from 'ionicons/icons';
import { useState } from 'react';
import { Link } from 'react-router';
import { useApp } from '@/core/app-context';
import { CustomizeNavigationModal } from './CustomizeNavigationModal';
import { useQuickActions } from './nav-lists';
import styles from './QuickActions.module.css';

/** The screens that this device's user opens all day, and the way to choose them. */
export function QuickActions() {
  const { canOpen } = useApp();
  const [isCustomizing, setCustomizing] = useState(false);
  // Filtered for display only: an action that the user may not open is missing from the row, but
  // the chosen list is not changed here and still has it.
  const entries = useQuickActions().filter(({ path }) => canOpen(path));
  return (
    <nav className={styles.row} aria-label="Quick Actions">
      {entries.map(({ id, label, path, outlineIcon }) => (
        <Link key={id} to={path}>
          <IonIcon icon={outlineIcon} aria-hidden="true" />
          {label}
        </Link>
      ))}
      <button type="button" className="nv-button" onClick={() => setCustomizing(true)}>
        <IonIcon icon={optionsOutline} aria-hidden="true" />
        Customise
      </button>
      <CustomizeNavigationModal
        isOpen={isCustomizing}
        onClose={() => setCustomizing(false)}
        initialSection="quick-actions"
      />
    </nav>
  );
}

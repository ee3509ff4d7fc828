/*
 * Draws the buttons that add lines to a form: one for an empty line, and a toggle that unfolds a
 * button for each kind of earlier document. It keeps no state: the caller holds isDropdownOpen and
 * changes it when onToggleDropdown is called. Clicks do nothing but call the handlers, so adding
 * lines and folding the list up again are left to whoever passes them.
 */
import { IonIcon } from '@ionic/react';
import {
  addOutline,
  chevronDownOutline,
  chevronUpOutline,
  documentTextOutline,
} from 'ionicons/icons';
import styles from './AddLineCard.module.css';

/** One kind of earlier document from which lines can be taken. */
export interface PendingSourceOption {
  /**
   * Serves as the React key, so it must be unique among the options.
   */
  id: string;
  label: string;
  /**
   * Any CSS colour; without one, the icon takes the accent colour.
   */
  iconColor?: string;
  onSelect: () => void;
}

export interface AddLineCardProps {
  extraClassName?: string;
  addLabel?: string;
  isDropdownOpen: boolean;
  onToggleDropdown: () => void;
  onAddManual: () => void;
  /**
   * If empty, the toggle is left out, and nothing unfolds even while isDropdownOpen is true.
   */
  sourceOptions: readonly PendingSourceOption[];
  /** What the toggle says of itself. */
  toggleLabel?: string;
}

/** Stands below the lines of a form: a new line, or lines of earlier documents. */
export function AddLineCard({
  extraClassName = '',
  addLabel = 'Add new line',
  isDropdownOpen,
  onToggleDropdown,
  onAddManual,
  sourceOptions,
  toggleLabel = 'Load pending items',
}: AddLineCardProps) {
  return (
    <div className={`${styles.card} ${extraClassName}`}>
      <div className={styles.buttons}>
        <button type="button" className={`nv-button ${styles.add}`} onClick={onAddManual}>
          <IonIcon icon={addOutline} aria-hidden="true" />
          {addLabel}
        </button>
        {sourceOptions.length > 0 && (
          <button
            type="button"
            className="nv-button"
            title={toggleLabel}
            aria-label={toggleLabel}
            aria-expanded={isDropdownOpen}
            onClick={onToggleDropdown}
          >
            <IonIcon
              icon={isDropdownOpen ? chevronUpOutline : chevronDownOutline}
              aria-hidden="true"
            />
          </button>
        )}
      </div>
      {isDropdownOpen &&
        sourceOptions.map(({ id, label, iconColor, onSelect }) => (
          <button
            key={id}
            type="button"
            className={`nv-button ${styles.source}`}
            onClick={onSelect}
          >
            <IonIcon
              icon={documentTextOutline}
              style={{ color: iconColor ?? 'var(--nv-accent)' }}
              aria-hidden="true"
            />
            {label}
          </button>
        ))}
    </div>
  );
}

/*
 * Draws a message where rows would stand, with an icon, a heading and a button only as far as they
 * are given.
 */
import { IonIcon } from '@ionic/react';
import styles from './InsteadOfRows.module.css';

interface InsteadOfRowsProps {
  icon?: string;
  heading?: string;
  text: string;
  /** Something went wrong. */
  isTrouble?: boolean;
  /**
   * Without it there is no button, and againLabel has no effect.
   */
  again?: () => void;
  againLabel?: string;
}

/** Says why a report shows no rows. */
export function InsteadOfRows({
  icon,
  heading,
  text,
  isTrouble,
  again,
  againLabel = 'Retry',
}: InsteadOfRowsProps) {
  // The alert role makes screen readers announce trouble; a report that is merely empty stays
  // quiet.
  return (
    <div className={styles.box} data-trouble={isTrouble} role={isTrouble ? 'alert' : undefined}>
      {icon && <IonIcon icon={icon} aria-hidden="true" />}
      {heading && <strong>{heading}</strong>}
      <p>{text}</p>
      {again && (
        <button type="button" className="nv-button" onClick={again}>
          {againLabel}
        </button>
      )}
    </div>
  );
}

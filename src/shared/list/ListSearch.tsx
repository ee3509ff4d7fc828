/*
 * Draws a search field whose text the caller holds: every edit goes out through the change
 * callback and shows once the caller passes the new text back in. A clear button stands beside it
 * while the text is not empty, blanks included.
 */
import { IonIcon } from '@ionic/react';
import { closeCircle, searchOutline } from 'ionicons/icons';
import { useEffect, useRef } from 'react';
import styles from './ListSearch.module.css';

interface ListSearchProps {
  text: string;
  change: (text: string) => void;
  placeholder?: string;
  autoFocus?: boolean;
}

export function ListSearch({
  text,
  change,
  placeholder = 'Search records...',
  autoFocus = false,
}: ListSearchProps) {
  const field = useRef<HTMLInputElement>(null);
  useEffect(() => {
    if (autoFocus) field.current?.focus();
  }, [autoFocus]);
  return (
    <search className={styles.search}>
      <IonIcon icon={searchOutline} aria-hidden="true" />
      <input
        ref={field}
        type="text"
        className="nv-input"
        placeholder={placeholder}
        aria-label={placeholder}
        autoComplete="off"
        spellCheck={false}
        value={text}
        onChange={(event) => change(event.currentTarget.value)}
      />
      {text !== '' && (
        <button
          type="button"
          title="Clear Search"
          aria-label="Clear Search"
          onClick={() => {
            change('');
            // Emptying the text takes this button off the page, and the focus would go with it, so
            // it returns to the field and typing can go on.
            field.current?.focus();
          }}
        >
          <IonIcon icon={closeCircle} aria-hidden="true" />
        </button>
      )}
    </search>
  );
}

import { IonModal, IonSpinner } from '@ionic/react';
import { type ReactNode, useEffect, useLayoutEffect, useRef } from 'react';
import { notify } from '../feedback';
import styles from './FormSheet.module.css';
import { type Save, type SaveGuard, useSaveGuard } from './save-guard';

/** The strict read on which the form stands; what `useRecord` answers fits. */
export interface SheetRead {
  isLoading: boolean;
  error: unknown;
  again: () => void;
}

export interface FormSheetProps {
  isOpen: boolean;
  title: string;
  /** Asked for by Back, Escape and the phone's back button; the owner closes by `isOpen`. */
  onClose: () => void;
  /** Left out, the sheet has no Save button. */
  onSave?: Save;
  saveLabel?: string;
  /** A guard of the screen's own, where further buttons save beside the sheet's. */
  guard?: SaveGuard;
  /** Until it is there, nothing can be typed or saved. */
  read?: SheetRead;
  /** Further buttons of the header, before Save. */
  actions?: ReactNode;
  footer?: ReactNode;
  children: ReactNode;
}

/** The modal sheet of every form. */
export function FormSheet({ isOpen, onClose, guard: ownGuard, ...rest }: FormSheetProps) {
  const sheetGuard = useSaveGuard(isOpen);
  const guard = ownGuard ?? sheetGuard;
  return (
    <IonModal
      className="nv-sheet"
      isOpen={isOpen}
      // Ready for typing at once; the theme lets it appear softly.
      animated={false}
      aria-label={rest.title}
      canDismiss={async (_data, role) => {
        // The owner closes the sheet, so that a save under way cannot lose its form.
        if (role !== 'backdrop' && role !== 'gesture') return true;
        if (!guard.isLocked()) onClose();
        return false;
      }}
    >
      <Sheet {...rest} guard={guard} onClose={onClose} />
    </IonModal>
  );
}

function Sheet({
  title,
  onClose,
  onSave,
  saveLabel = 'Save',
  guard,
  read,
  actions,
  footer,
  children,
}: Omit<FormSheetProps, 'isOpen' | 'guard'> & { guard: SaveGuard }) {
  const content = useRef<HTMLDivElement>(null);
  const isReady = !read || (!read.isLoading && !read.error);

  useEffect(() => {
    if (isReady) content.current && focusFirst(content.current);
  }, [isReady]);

  // A locked form drops the focus; after a failure the user goes on where the work stopped.
  const lastFocus = useRef<Element>(null);
  useLayoutEffect(() => {
    if (guard.locked) lastFocus.current = document.activeElement;
    else if (document.activeElement === document.body && lastFocus.current instanceof HTMLElement) {
      lastFocus.current.focus();
    }
  }, [guard.locked]);

  const save = () => {
    const unread = content.current?.querySelector<HTMLElement>('[data-unread]');
    if (unread) {
      unread.focus();
      notify('Please enter the date as DD-MM-YYYY.', { tone: 'danger' });
    } else if (onSave && isReady) guard.run(onSave);
  };

  return (
    <div className={styles.sheet}>
      <header className={styles.header}>
        <button
          type="button"
          className="nv-icon-button"
          aria-label="Back"
          disabled={guard.locked}
          onClick={onClose}
        >
          <svg viewBox="0 0 24 24" aria-hidden="true">
            <path d="m15 5-7 7 7 7" />
          </svg>
        </button>
        <h1>{title}</h1>
        {actions}
        {onSave && !read?.error && (
          <button
            type="button"
            className="nv-button nv-primary"
            disabled={guard.locked || !isReady}
            onClick={save}
          >
            {(guard.locked || !isReady) && <IonSpinner name="circular" aria-hidden="true" />}
            {saveLabel}
          </button>
        )}
      </header>
      {read?.error ? (
        <div role="alert" className={styles.failure}>
          <span>The record could not be read, so it cannot be changed now.</span>
          <button type="button" className="nv-button" onClick={read.again}>
            Try again
          </button>
        </div>
      ) : null}
      <div ref={content} className={styles.content} inert={!isReady || guard.locked}>
        {children}
      </div>
      {footer && <footer className={styles.footer}>{footer}</footer>}
    </div>
  );
}

function focusFirst(content: HTMLElement) {
  const fields = 'input, select, textarea, [data-autofocus]';
  const first = [...content.querySelectorAll<HTMLInputElement>(fields)].find(
    (field) => !field.disabled && !field.readOnly && field.tabIndex >= 0,
  );
  first?.focus();
}

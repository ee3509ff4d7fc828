import { IonSpinner } from '@ionic/react';
import { arrowBack } from 'ionicons/icons';
import { type ReactNode, useEffect } from 'react';
import { showStatusBar } from '@/core/phone';
import { FailedRead } from '../FailedRead';
import { IconButton } from '../IconButton';
import { WindowTitle } from '../page-header/WindowTitle';
import { Sheet } from '../Sheet';
import { useGoBack } from '../use-go-back';
import styles from './RecordFrame.module.css';
import type { RecordViewProps } from './record-handlers';
import type { ShownRecord } from './use-shown-record';

interface RecordFrameProps extends Pick<RecordViewProps, 'isOpen' | 'isTabletPane' | 'onClose'> {
  shown: ShownRecord;
  /** As in the middle of a sentence: "sales quotation". */
  noun: string;
  title: string;
  /** Names the window, and the sheet for screen readers. */
  label: string;
  /** Beside the title, once there is a record to work on. */
  buttons: ReactNode;
  footer?: ReactNode;
  children: ReactNode;
}

/**
 * Where one record is read. It is a sheet where it can be closed, a pane beside its list, and
 * otherwise a page.
 */
export function RecordFrame({
  isOpen = true,
  isTabletPane = false,
  onClose,
  shown: { record, isLoading, isMissing, again },
  noun,
  title,
  label,
  buttons,
  footer,
  children,
}: RecordFrameProps) {
  const goBack = useGoBack();
  useEffect(() => {
    if (isOpen) void showStatusBar();
  }, [isOpen]);

  const view = (
    <article className={styles.view}>
      <header className={`nv-title-bar ${styles.header}`}>
        {!isTabletPane && <IconButton icon={arrowBack} label="Back" onClick={onClose ?? goBack} />}
        <h1>{title}</h1>
        {!isTabletPane && !onClose && <WindowTitle screen={label} />}
        {record && buttons}
      </header>
      {isMissing && (
        <FailedRead again={again}>The details of this {noun} could not be read.</FailedRead>
      )}
      {/* biome-ignore lint/a11y/noNoninteractiveTabindex: the keys scroll a long record. */}
      <div className={styles.content} aria-busy={isLoading} tabIndex={0}>
        {children}
        {isLoading && (
          <p role="status" className={styles.loading}>
            <IonSpinner name="circular" aria-hidden="true" />
            Loading {noun} details...
          </p>
        )}
      </div>
      {footer}
    </article>
  );
  if (isTabletPane || !onClose) return view;
  return (
    <Sheet
      isOpen={isOpen}
      onClose={onClose}
      label={label}
      onDidPresent={({ target }) =>
        (target as HTMLElement).querySelector<HTMLElement>(`.${styles.content}`)?.focus()
      }
    >
      {view}
    </Sheet>
  );
}

/** What stands beside a list of which no record is chosen. */
export function NoRecord({ noun }: { noun: string }) {
  const article = /^[aeiou]/.test(noun) ? 'an' : 'a';
  return (
    <p className={styles.nothing}>
      Select {article} {noun} from the list to view details
    </p>
  );
}

import { IonIcon, IonSpinner } from '@ionic/react';
import { useQuery } from '@tanstack/react-query';
import { chevronBack, refreshOutline, sparkles } from 'ionicons/icons';
import { type ReactNode, useId } from 'react';
import { FailedRead } from '@/shared/FailedRead';
import { useOpening } from '@/shared/form/opening';
import { IconButton } from '@/shared/IconButton';
import { Sheet } from '@/shared/Sheet';
import styles from './CorvelSheet.module.css';

export interface CorvelSheetProps<Question, Answer> {
  isOpen: boolean;
  onClose: () => void;
  title: string;
  /** All that the answer depends on; known by its content. Without one nothing is asked. */
  question: Question | undefined;
  ask: (question: Question) => Promise<Answer>;
  /** Said while Corvel works. */
  working?: ReactNode;
  /** Said of a failure that has no words of its own. */
  failed: string;
  retryLabel?: string;
  /** Offers in the header to have it checked once more. */
  hasRefresh?: boolean;
  /** Stands below whatever the answer is, also before there is one. */
  footer?: ReactNode;
  /** Drawn afresh for each answer: what it keeps for itself belongs to that one. */
  children: (answer: Answer) => ReactNode;
}

/**
 * The sheet of a check that Corvel makes. It asks at each opening and whenever the question changes,
 * and only the answer to the question as it stands is shown.
 */
export function CorvelSheet<Question, Answer>(props: CorvelSheetProps<Question, Answer>) {
  const opening = useOpening(props.isOpen);
  return opening > 0 && <Opened key={opening} {...props} />;
}

function Opened<Question, Answer>({
  isOpen,
  onClose,
  title,
  question,
  ask,
  working,
  failed,
  retryLabel = 'Retry',
  hasRefresh = false,
  footer,
  children,
}: CorvelSheetProps<Question, Answer>) {
  const { data, error, isFetching, refetch } = useQuery({
    queryKey: ['corvel', useId(), question],
    queryFn: () => ask(question as Question),
    enabled: isOpen && question !== undefined,
    gcTime: 0,
    staleTime: Number.POSITIVE_INFINITY,
  });
  const askAgain = () => void refetch();

  return (
    <Sheet isOpen={isOpen} onClose={onClose} label={title}>
      <section className={styles.sheet}>
        <header className={`nv-title-bar ${styles.header}`}>
          <IconButton icon={chevronBack} label="Back" onClick={onClose} />
          <h1>{title}</h1>
          {hasRefresh && (
            <IconButton
              icon={refreshOutline}
              label="Refresh"
              disabled={isFetching}
              onClick={askAgain}
            />
          )}
        </header>
        {error && !isFetching && (
          <FailedRead again={askAgain} label={retryLabel}>
            {error.message || failed}
          </FailedRead>
        )}
        <div className={styles.content}>
          {isFetching && (
            <div className={styles.working} role="status">
              <IonIcon icon={sparkles} aria-hidden="true" />
              <IonSpinner name="dots" aria-label="Corvel is working" />
              {working}
            </div>
          )}
          {data !== undefined && !error && !isFetching && children(data)}
        </div>
        {footer && <footer className={styles.footer}>{footer}</footer>}
      </section>
    </Sheet>
  );
}

import { type ReactNode, useEffect, useEffectEvent } from 'react';
import { messageOf } from '@/core/answer-signals';
import { recordOf } from '@/core/json';
import { isRefused } from '@/core/request-failures';
import styles from './FailedRead.module.css';

interface FailedReadProps {
  again: () => void;
  /** A refusal is said in the words of the service, and without another try where the right is lacking. */
  error?: unknown;
  label?: string;
  children: ReactNode;
}

/**
 * Says across a sheet or a page what could not be read, and offers another try. When the connection is back, it is
 * read without being asked for.
 */
export function FailedRead({ again, error, label = 'Try again', children }: FailedReadProps) {
  const readAgain = useEffectEvent(again);
  useEffect(() => {
    const onBack = () => readAgain();
    addEventListener('app-network-online', onBack);
    return () => removeEventListener('app-network-online', onBack);
  }, []);

  const refused = isRefused(error);
  const { status, response } = recordOf(error);
  // With 200 it may refuse what it cannot do just now.
  const reason = (refused || status === 200) && messageOf(response);
  return (
    <div role="alert" className={styles.bar} data-refused={refused || undefined}>
      <span>{reason || children}</span>
      {!refused && (
        <button type="button" className="nv-button" onClick={() => again()}>
          {label}
        </button>
      )}
    </div>
  );
}

/** Over what stays in sight although it could not be read again. */
export function NotRefreshed(read: Pick<FailedReadProps, 'again' | 'error'>) {
  return <FailedRead {...read}>This could not be refreshed and may be out of date.</FailedRead>;
}

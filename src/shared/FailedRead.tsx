import { type ReactNode, useEffect, useEffectEvent } from 'react';
import styles from './FailedRead.module.css';

interface FailedReadProps {
  again: () => void;
  label?: string;
  children: ReactNode;
}

/**
 * Says across a sheet or a page what could not be read, and offers another try. When the connection is back, it is
 * read without being asked for.
 */
export function FailedRead({ again, label = 'Try again', children }: FailedReadProps) {
  const readAgain = useEffectEvent(again);
  useEffect(() => {
    const onBack = () => readAgain();
    addEventListener('app-network-online', onBack);
    return () => removeEventListener('app-network-online', onBack);
  }, []);

  return (
    <div role="alert" className={styles.bar}>
      <span>{children}</span>
      <button type="button" className="nv-button" onClick={() => again()}>
        {label}
      </button>
    </div>
  );
}

/** Over what stays in sight although it could not be read again. */
export function NotRefreshed({ again }: Pick<FailedReadProps, 'again'>) {
  return <FailedRead again={again}>This could not be refreshed and may be out of date.</FailedRead>;
}

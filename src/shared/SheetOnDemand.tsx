import { type PropsWithChildren, Suspense } from 'react';
import { useHeldKeys } from './keys/typed-ahead';
import styles from './SheetOnDemand.module.css';

/**
 * Around a sheet that is fetched when it is first opened. Until it is there, nothing that lies beneath can be
 * pressed, or the sheet would come to lie under it.
 */
export function SheetOnDemand({ children }: PropsWithChildren) {
  return <Suspense fallback={<Coming />}>{children}</Suspense>;
}

function Coming() {
  useHeldKeys(true);
  return <div className={styles.cover} />;
}

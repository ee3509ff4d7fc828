import { type PropsWithChildren, Suspense, useEffect } from 'react';
import { useApp } from '@/core/app-context';
import { ScreenName } from '@/shared/page-header/ScreenName';
import { firmFrame } from './firm-frame';
import { QuickActionHost } from './QuickActionHost';
import styles from './Shell.module.css';
import { useNewYear } from './use-new-year';

const { SideMenu, BottomTabs, AskCorvelChat } = firmFrame;

interface ShellProps {
  /** A firm is open and its screens are on show: menu, tabs and what else goes with them are there. */
  isFirmOpen: boolean;
}

/** Everything around the screens. */
export function Shell({ isFirmOpen, children }: PropsWithChildren<ShellProps>) {
  const { session, hasAiMasterAccess } = useApp();
  useNewYear(isFirmOpen);
  // A voucher or a talk that was begun in other books must not go on in these.
  const books = `${session.firmId}/${session.financialYear}`;
  useEffect(() => {
    // What cannot be loaded now is asked for again when it is drawn.
    if (!isFirmOpen) firmFrame.loadAhead().catch(() => {});
  }, [isFirmOpen]);
  return (
    <div className={styles.shell}>
      <ScreenName />
      <Suspense>{isFirmOpen && <SideMenu />}</Suspense>
      <div id="main-content" className={styles.content}>
        {children}
      </div>
      <Suspense>{isFirmOpen && <BottomTabs />}</Suspense>
      {isFirmOpen && <QuickActionHost key={books} />}
      <Suspense>{isFirmOpen && hasAiMasterAccess() && <AskCorvelChat key={books} />}</Suspense>
    </div>
  );
}

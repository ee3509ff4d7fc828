import type { PropsWithChildren } from 'react';
import { AskCorvelChat } from '@/assistant/AskCorvelChat';
import { useApp } from '@/core/app-context';
import { BottomTabs } from './navigation/BottomTabs';
import { QuickActionHost } from './QuickActionHost';
import styles from './Shell.module.css';
import { SideMenu } from './SideMenu';

interface ShellProps {
  /** A firm is open and its screens are on show: menu, tabs and what else goes with them are there. */
  isFirmOpen: boolean;
}

/** Everything around the screens. */
export function Shell({ isFirmOpen, children }: PropsWithChildren<ShellProps>) {
  const { hasAiMasterAccess } = useApp();
  return (
    <div className={styles.shell}>
      {isFirmOpen && <SideMenu />}
      <div id="main-content" className={styles.content}>
        {children}
      </div>
      {isFirmOpen && <BottomTabs />}
      {isFirmOpen && <QuickActionHost />}
      {isFirmOpen && hasAiMasterAccess() && <AskCorvelChat />}
    </div>
  );
}

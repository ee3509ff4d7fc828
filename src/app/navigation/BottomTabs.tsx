/*
 * Draws the bar of tabs, or nothing where there is no room for it. The outer component decides
 * that, and the inner one, with its scroll hook, is mounted only while the bar is wanted.
 */
import { IonIcon } from '@ionic/react';
import { ellipsisHorizontal } from 'ionicons/icons';
import { Link } from 'react-router';
import { useApp } from '@/core/app-context';
import { useIsLowWindow, useIsWideWindow } from '@/shared/wide-window';
import styles from './BottomTabs.module.css';
import { useBottomTabs } from './nav-lists';
import { useHideTabsOnScroll } from './use-hide-tabs-on-scroll';

/** On a phone the screens of every day are one tap away. Reports and low windows have no room for them. */
export function BottomTabs() {
  const { activePath } = useApp();
  const isWide = useIsWideWindow();
  const isLow = useIsLowWindow();
  const hasTabs = !isWide && !isLow && !activePath.startsWith('/reports/');
  return hasTabs && <TabBar activePath={activePath} />;
}

function TabBar({ activePath }: { activePath: string }) {
  const { canOpen } = useApp();
  const isHidden = useHideTabsOnScroll(activePath);
  const tabs = useBottomTabs().filter(({ path }) => canOpen(path));
  // Added after the filter, so it stays even when the user may open none of the tabs.
  const more = { id: 'more', label: 'More', path: '/more', icon: ellipsisHorizontal };
  // The slashes added to both paths below make /sales/order match /sales/order/5 but not
  // /sales/orders.
  return (
    <nav className={styles.bar} aria-label="Tabs" inert={isHidden}>
      {[...tabs, more].map(({ id, label, path, icon }) => (
        <Link
          key={id}
          to={path}
          aria-current={`${activePath}/`.startsWith(`${path}/`) ? 'page' : undefined}
        >
          <IonIcon icon={icon} aria-hidden="true" />
          <span>{label}</span>
        </Link>
      ))}
    </nav>
  );
}

/*
 * Draws the sliding main menu: the open firm with its year, the assistant, and the links to the
 * screens in groups that fold. Every link goes through open, which waits for the menu to close
 * before it navigates. Which groups are unfolded is kept in useOpenGroups and follows the current
 * path. Changing the year goes through the firm switch instead of a link. Groups are drawn
 * whatever the rights are; only the assistant's button asks first.
 */
import { IonContent, IonIcon, IonMenu } from '@ionic/react';
import {
  barChartOutline,
  chevronForward,
  gridOutline,
  logOutOutline,
  sparklesOutline,
} from 'ionicons/icons';
import { type ReactNode, useRef, useState } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { openAskCorvel } from '@/assistant/open-chat';
import { useApp } from '@/core/app-context';
import { financialYearChoices } from '@/core/financial-years';
import { barePath } from '@/core/rights';
import { IconButton } from '@/shared/IconButton';
import { useSignOut } from '@/shared/sign-out';
import { type MenuGroup, sideMenuGroups } from './menu-groups';
import styles from './SideMenu.module.css';
import { useFirmSwitch } from './use-firm-switch';
import { YearButton } from './YearButton';

interface SideMenuProps {
  /** The element that the menu slides over. */
  contentId?: string;
}

/** The way to every screen, and the firm and year whose books are open. */
export function SideMenu({ contentId = 'main-content' }: SideMenuProps) {
  const menu = useRef<HTMLIonMenuElement>(null);
  const navigate = useNavigate();
  const { hasAiMasterAccess } = useApp();
  // The address itself: what the context tells follows a moment later.
  const activePath = barePath(useLocation().pathname);
  // The nav element, searched for the link that gets the focus once the menu has opened.
  const content = useRef<HTMLElement>(null);
  const { isOpen, toggle } = useOpenGroups(activePath);
  // Without its animation: the next screen should not wait, nor the menu be gone before it has closed.
  const close = async () => {
    const shown = menu.current;
    // While it slides in, it cannot be closed.
    if (shown?.matches('.show-menu') && !(await shown.isOpen())) {
      // Waits for the end of the sliding in, since a close asked for before that would be lost and
      // leave the menu over the next screen. The listener removes itself after one call.
      await new Promise((done) => shown.addEventListener('ionDidOpen', done, { once: true }));
    }
    await shown?.close(false);
  };
  // Closing has to come first, or the next screen would be drawn beneath a menu that is still
  // there.
  const open = async (path: string) => {
    await close();
    navigate(path);
  };

  const link = (path: string, children: ReactNode) => (
    <a
      key={path}
      href={path}
      className={styles.row}
      aria-current={path === activePath ? 'page' : undefined}
      onClick={(event) => {
        // With one of these keys held the browser follows the link itself, for example into a new
        // tab, and the menu stays open.
        if (event.ctrlKey || event.metaKey || event.shiftKey) return;
        // Keeps the browser from loading the whole client anew; the router takes over instead.
        event.preventDefault();
        void open(path);
      }}
    >
      {children}
    </a>
  );

  return (
    <IonMenu
      ref={menu}
      menuId="app-main-menu"
      contentId={contentId}
      className={styles.menu}
      onIonDidOpen={() => {
        // Finds nothing when the current screen's group is folded, because its links are not drawn
        // then. The focus goes to the first link in that case, which is the dashboard.
        const current = content.current?.querySelector<HTMLElement>('[aria-current]');
        (current ?? content.current?.querySelector('a'))?.focus();
      }}
    >
      <IonContent>
        <nav ref={content} className={styles.content} aria-label="Main menu">
          <FirmCard onChangeFirm={() => void open('/firm')} />
          {hasAiMasterAccess() && (
            <button
              type="button"
              className={`nv-button ${styles.corvel}`}
              onClick={() => {
                // Not waited for: the chat is asked to open at once, while the menu is still
                // closing.
                void close();
                openAskCorvel();
              }}
            >
              <IonIcon icon={sparklesOutline} aria-hidden="true" />
              Ask Corvel · Virtual CFO
            </button>
          )}
          {link(
            '/dashboard',
            <>
              <IonIcon icon={gridOutline} aria-hidden="true" />
              Dashboard
            </>,
          )}
          {sideMenuGroups.map((group) => (
            <div key={group.id}>
              <button
                type="button"
                className={styles.row}
                aria-expanded={isOpen(group)}
                data-holds-current={holds(group, activePath) || undefined}
                onClick={() => toggle(group)}
              >
                <IonIcon icon={group.icon} aria-hidden="true" />
                {group.title}
                <IonIcon icon={chevronForward} className={styles.chevron} aria-hidden="true" />
              </button>
              {isOpen(group) && (
                <div className={styles.entries}>
                  {group.children.map((entry) => link(entry.path, entry.title))}
                </div>
              )}
            </div>
          ))}
          {link(
            '/reports',
            <>
              <IonIcon icon={barChartOutline} aria-hidden="true" />
              Reports
            </>,
          )}
        </nav>
      </IonContent>
    </IonMenu>
  );
}

function FirmCard({ onChangeFirm }: { onChangeFirm: () => void }) {
  const { session } = useApp();
  const signOut = useSignOut();
  const switchTo = useFirmSwitch();
  // The same choices as on the page for small screens, with current as the year whose books are
  // open.
  const { years, current } = financialYearChoices(session);
  // Prefers the firm's name, while the bold line above it prefers the user's. If only one of the
  // two is known, both lines show it.
  const firmName = session.firmName || session.userName || 'Active Firm';
  return (
    <section className={styles.firm} aria-label="Open firm">
      <div className={styles.names} title={firmName}>
        <strong>{session.userName || session.firmName || 'Active Firm'}</strong>
        <span className={styles.status}>{firmName}</span>
      </div>
      <IconButton
        icon={logOutOutline}
        label="Sign Out"
        onClick={() => {
          void signOut({ title: 'Sign Out', message: 'Are you sure you want to log out?' });
        }}
      />
      <YearButton
        className={`nv-button ${styles.year}`}
        firmName={firmName}
        years={years}
        year={current}
        onChoose={(year) => {
          // Picking the year that is already open must not start a switch and leave the current
          // screen for the dashboard.
          if (!year || year === current) return;
          void switchTo({
            firmId: session.firmId,
            year,
            targetPath: '/dashboard',
            failureText: 'Failed to switch financial year.',
          });
        }}
      />
      <button type="button" className="nv-button" onClick={onChangeFirm}>
        Change
      </button>
    </section>
  );
}

/** Groups stay as the user left them; the one with the current screen opens by itself. */
function useOpenGroups(activePath: string) {
  // Undefined when no group has an entry with this path.
  const groupOfPath = sideMenuGroups.find((group) => holds(group, activePath))?.id;
  // The function runs for the first drawing only. A path outside all groups starts with the group
  // "products" unfolded.
  const [openIds, setOpenIds] = useState(() => new Set([groupOfPath ?? 'products']));
  const [seenPath, setSeenPath] = useState(activePath);
  // Setting state while drawing makes React draw again at once, before anything with the old
  // groups is shown. Noting the new path first ends this: in the next pass the two are equal.
  if (seenPath !== activePath) {
    setSeenPath(activePath);
    // Adds to the groups that are already unfolded and closes none. A path in no group changes
    // nothing.
    if (groupOfPath) setOpenIds(new Set(openIds).add(groupOfPath));
  }
  return {
    isOpen: ({ id }: MenuGroup) => openIds.has(id),
    toggle: ({ id }: MenuGroup) => {
      // A copy, because React would take the same Set for an unchanged state and not draw again.
      const next = new Set(openIds);
      // delete tells whether the id was there. With "products" unfolded it is removed and stays
      // out; on the next toggle delete gives false and the id is added again.
      if (!next.delete(id)) next.add(id);
      setOpenIds(next);
    },
  };
}

/**
 * Compares whole paths, so a path that merely begins with that of an entry does not count as held.
 */
function holds(group: MenuGroup, path: string): boolean {
  return group.children.some((entry) => entry.path === path);
}

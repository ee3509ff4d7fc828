/*
 * Shows the menu as a scrolling page of rows, followed by the firm, the financial year and the
 * sign-out. The menu rows come from readableGroups and are narrowed by the user's rights, while
 * the account rows are drawn whatever the rights are. Choosing another year goes through the firm
 * switch and comes back to this page. The button in the title bar opens the sheet for customizing
 * the navigation, whose open state is kept here.
 */
import { IonContent, IonHeader, IonIcon, IonPage } from '@ionic/react';
import {
  barChartOutline,
  businessOutline,
  calendarOutline,
  documentTextOutline,
  logOutOutline,
  optionsOutline,
} from 'ionicons/icons';
import { useState } from 'react';
import { useApp } from '@/core/app-context';
import { financialYearChoices } from '@/core/financial-years';
import { LinkRow, RowGroup, RowPage, rowClass } from '@/shared/LinkRows';
import { WindowTitle } from '@/shared/page-header/WindowTitle';
import { useSignOut } from '@/shared/sign-out';
import { readableGroups } from './menu-groups';
import { CustomizeNavigationModal } from './navigation/CustomizeNavigationModal';
import { RightsPending } from './RightsPending';
import { useFirmSwitch } from './use-firm-switch';

/** The menu as a page, for a thumb: every screen, then firm, year and the way out. */
export default function MoreScreen() {
  // permissions is only asked whether it is there yet; which rows appear is decided by canOpen.
  // Until the rights are known the pending notice stands above the rows, and the account rows
  // below stay usable, so the user can still change firm or sign out.
  const { permissions, canOpen } = useApp();
  const [isCustomizing, setCustomizing] = useState(false);
  return (
    <IonPage>
      <IonHeader>
        <div className="nv-title-bar">
          <h1>Customize</h1>
          <WindowTitle screen="Customize" />
          <button type="button" className="nv-button" onClick={() => setCustomizing(true)}>
            <IonIcon icon={optionsOutline} aria-hidden="true" />
            Customise
          </button>
        </div>
      </IonHeader>
      <IonContent>
        <RowPage>
          {!permissions && <RightsPending />}
          {readableGroups(canOpen).map((group) => (
            <RowGroup key={group.id} title={group.title}>
              {group.children.map(({ id, title, path, icon = documentTextOutline }) => (
                <LinkRow key={id} icon={icon} title={title} path={path} />
              ))}
            </RowGroup>
          ))}
          {canOpen('/reports') && (
            <RowGroup title="Reports">
              <LinkRow icon={barChartOutline} title="Reports Hub" path="/reports" />
            </RowGroup>
          )}
          <RowGroup title="Account & Firm">
            <AccountRows />
          </RowGroup>
        </RowPage>
      </IonContent>
      <CustomizeNavigationModal isOpen={isCustomizing} onClose={() => setCustomizing(false)} />
    </IonPage>
  );
}

/**
 * Hands its rows over in a fragment, so it has to stand inside a RowGroup, as the list items need
 * a list around them.
 */
function AccountRows() {
  const { session } = useApp();
  const signOut = useSignOut();
  const switchTo = useFirmSwitch();
  // current is also the value of the select below. The select is controlled, so it shows another
  // year only once the session has changed, and falls back to the old one when a switch is
  // refused.
  const { years, current } = financialYearChoices(session);
  return (
    <>
      <LinkRow
        icon={businessOutline}
        title={session.firmName || 'Selected Firm'}
        hint="Tap to switch firm"
        path="/firm"
      />
      <li>
        <label className={rowClass}>
          <IonIcon icon={calendarOutline} aria-hidden="true" />
          <span>Financial Year</span>
          <select
            className="nv-input"
            value={current}
            onChange={({ target: { value: year } }) => {
              // An empty value or the year that is already open must not start a switch.
              if (!year || year === current) return;
              // The firm stays the same and only the year changes; the target path brings the user
              // back here instead of to the dashboard.
              void switchTo({
                firmId: session.firmId,
                year,
                targetPath: '/more',
                failureText: 'Failed to switch FY.',
              });
            }}
          >
            {years.map(({ financial_year: year }) => (
              <option key={year}>{year}</option>
            ))}
          </select>
        </label>
      </li>
      <li>
        <button
          type="button"
          className={rowClass}
          data-danger
          onClick={() => {
            void signOut({
              title: 'Log Out',
              message: 'Are you sure you want to sign out of Norvane?',
            });
          }}
        >
          <IonIcon icon={logOutOutline} aria-hidden="true" />
          <span>Log Out</span>
        </button>
      </li>
    </>
  );
}

/*
 * Draws the landing screen of the open firm: its name, GSTIN and financial year, then the quick
 * actions, then one section of links for each menu group. Session and rights both come from the
 * app context. The groups are built by passing canOpen along, so the links follow the user's
 * rights, and RightsPending stands above them until those rights are known.
 */
import { IonContent, IonIcon, IonPage } from '@ionic/react';
import { barChartOutline } from 'ionicons/icons';
import { Link } from 'react-router';
import { useApp } from '@/core/app-context';
import { PageHeader } from '@/shared/page-header/PageHeader';
import styles from './DashboardScreen.module.css';
import { type MenuGroup, readableGroups } from './menu-groups';
import { QuickActions } from './navigation/QuickActions';
import { RightsPending } from './RightsPending';

/**
 * Not part of what readableGroups returns, so its right has to be asked for separately where it is
 * appended.
 */
const reports: MenuGroup = {
  id: 'reports',
  title: 'Reports',
  icon: barChartOutline,
  children: [{ id: 'reports', title: 'Reports Hub', path: '/reports' }],
};

/** Where every day begins: whose books are open, and the ways into them. */
export default function DashboardScreen() {
  const { session, permissions, canOpen } = useApp();
  // Gives undefined when the list does not hold the open firm. Only the GSTIN row is lost then,
  // since name and year are read from the session itself.
  const firm = session.firms.find((entry) => entry.id === session.firmId);
  const groups = [...readableGroups(canOpen), ...(canOpen('/reports') ? [reports] : [])];
  return (
    <IonPage>
      <PageHeader title="Dashboard" />
      <IonContent>
        <div className={styles.page}>
          <header className={styles.firm}>
            <h1>{session.firmName}</h1>
            <dl>
              {firm?.gstin && (
                <div>
                  <dt>GSTIN</dt>
                  <dd>{firm.gstin}</dd>
                </div>
              )}
              <div>
                <dt>Financial year</dt>
                <dd>{session.financialYear}</dd>
              </div>
            </dl>
          </header>
          <QuickActions />
          {!permissions && <RightsPending />}
          <div className={styles.groups}>
            {groups.map((group) => (
              <section key={group.id} aria-labelledby={`group-${group.id}`}>
                <h2 id={`group-${group.id}`}>
                  <IonIcon icon={group.icon} aria-hidden="true" />
                  {group.title}
                </h2>
                <ul>
                  {group.children.map((entry) => (
                    <li key={entry.id}>
                      <Link to={entry.path}>{entry.title}</Link>
                    </li>
                  ))}
                </ul>
              </section>
            ))}
          </div>
        </div>
      </IonContent>
    </IonPage>
  );
}

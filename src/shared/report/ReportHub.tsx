/*
 * Draws groups of links to report screens, after dropping the entries this person may not open.
 * The groups come from the caller; the rights come from the app context and are checked in each
 * render.
 */
import { IonContent, IonIcon, IonPage } from '@ionic/react';
import { chevronForward } from 'ionicons/icons';
import { Link } from 'react-router';
import { useApp } from '@/core/app-context';
import { ReportHeader } from './ReportHeader';
import styles from './ReportHub.module.css';
import { type ReportHubGroup, readableGroups } from './report-hub';

interface ReportHubProps {
  title: string;
  /** Where the way back leads in a window that began with this screen. */
  backPath: string;
  /**
   * Titles must differ between groups, and routes within a group, since they serve as React keys.
   * A group without a title gets the empty key, so there is room for one such group.
   */
  groups: readonly ReportHubGroup[];
}

/** A menu of reports. A card is there for people who have its right, once its screen is there. */
export function ReportHub({ title, backPath, groups }: ReportHubProps) {
  const { hasPermission, canOpen } = useApp();
  // Both conditions must hold: the route can be opened, and the read right is there. An entry
  // without a permissionKey needs the first alone.
  const readable = readableGroups(
    groups,
    ({ permissionKey, route }) =>
      canOpen(route) && (!permissionKey || hasPermission(permissionKey, 'read')),
  );
  return (
    <IonPage>
      <ReportHeader title={title} backPath={backPath} />
      <IonContent>
        <div className={styles.page}>
          {readable.map((group) => (
            <section key={group.title ?? ''} aria-label={group.title}>
              {group.title && <h2>{group.title}</h2>}
              <ul>
                {group.items.map(({ title, subtitle, route, icon, tone }) => (
                  <li key={route}>
                    <Link to={route} className={styles.card}>
                      <IonIcon icon={icon} data-tone={tone} aria-hidden="true" />
                      <span>
                        {title}
                        {subtitle && <small>{subtitle}</small>}
                      </span>
                      <IonIcon icon={chevronForward} aria-hidden="true" />
                    </Link>
                  </li>
                ))}
              </ul>
            </section>
          ))}
        </div>
      </IonContent>
    </IonPage>
  );
}

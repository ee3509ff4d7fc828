/*
 * Lists links to screens in titled groups: the menu groups that the user's rights leave, followed
 * by one for the reports.
 */
import { IonIcon } from '@ionic/react';
import { barChartOutline } from 'ionicons/icons';
import { Link } from 'react-router';
import { useApp } from '@/core/app-context';
import { type MenuGroup, readableGroups } from '../menu-groups';
import styles from './ScreenLinks.module.css';

const reports: MenuGroup = {
  id: 'reports',
  title: 'Reports',
  icon: barChartOutline,
  children: [{ id: 'reports', title: 'Reports Hub', path: '/reports' }],
};

/** The ways into all that the user may open. */
export function ScreenLinks({ isBeside }: { isBeside: boolean }) {
  const { canOpen } = useApp();
  // The group of reports hangs on the right to its one path; without it the empty array adds
  // nothing, not even a heading.
  const groups = [...readableGroups(canOpen), ...(canOpen('/reports') ? [reports] : [])];
  // React leaves out an attribute that is undefined, so a false isBeside gives no data-beside at
  // all, not one that reads "false".
  return (
    <div className={styles.groups} data-beside={isBeside || undefined}>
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
  );
}

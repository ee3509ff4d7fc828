/*
 * Shows the list from `dashboard-widgets` as a card, each entry with its icon, name, description
 * and a ticked box. It keeps no state and takes no props.
 */
import { IonIcon } from '@ionic/react';
import styles from './DashboardWidgets.module.css';
import { dashboardWidgets } from './dashboard-widgets';

/** All of them are visible, and nothing can be changed. */
export function DashboardWidgets() {
  // The boxes are `checked` without a change handler, which React accepts without a warning
  // because they are also `disabled`.
  return (
    <section className={styles.card} aria-label="Dashboard Widgets">
      <header>
        <h2>Dashboard Widgets</h2>
        <p>Configure visible widget cards on the user dashboard</p>
      </header>
      <ul>
        {dashboardWidgets.map(({ id, name, description, icon }) => (
          <li key={id}>
            <IonIcon icon={icon} aria-hidden="true" />
            <span>
              {name}
              <small>{description}</small>
            </span>
            <input
              type="checkbox"
              className="nv-tick"
              title="Visible on Dashboard"
              aria-label={`Visible on Dashboard: ${name}`}
              checked
              disabled
            />
          </li>
        ))}
      </ul>
    </section>
  );
}

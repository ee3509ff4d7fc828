/*
 * Puts the dashboard together from the session and the user's rights. The day of the books is
 * worked out once and handed on, both to pick the figures and to show them, so that all pieces
 * speak of the same day. When no figure is in sight, their part is left out and the links are told
 * that they stand alone.
 */
import { IonContent, IonPage } from '@ionic/react';
import { useApp } from '@/core/app-context';
import { formatDate } from '@/core/dates';
import { PageHeader } from '@/shared/page-header/PageHeader';
import { QuickActions } from '../navigation/QuickActions';
import { RightsPending } from '../RightsPending';
import { bookDay } from './book-day';
import styles from './DashboardScreen.module.css';
import { FirmFigures } from './FirmFigures';
import { figuresInSight } from './figures';
import { ScreenLinks } from './ScreenLinks';

/** Where every day begins: whose books are open, how the firm stands, and the ways into everything. */
export default function DashboardScreen() {
  const app = useApp();
  const { session, permissions } = app;
  // Undefined when the list does not hold the open firm. Only the GSTIN is then missing, since the
  // name and the year come from the session itself.
  const firm = session.firms.find((entry) => entry.id === session.firmId);
  const on = bookDay(session);
  const figures = figuresInSight(app, on);
  // Written below as "|| undefined", because React leaves out an attribute that is undefined but
  // writes false as the text "false", which a selector for the mere attribute would still match.
  const hasFigures = figures.length > 0;
  return (
    <IonPage>
      <PageHeader title="Dashboard" />
      <IonContent>
        <div className={styles.page} data-figures={hasFigures || undefined}>
          <div className={styles.top}>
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
                {hasFigures && !on.isToday && (
                  <div>
                    <dt>As on</dt>
                    <dd>{formatDate(on.day)}</dd>
                  </div>
                )}
              </dl>
            </header>
            <QuickActions />
            {!permissions && <RightsPending />}
          </div>
          {hasFigures && <FirmFigures names={figures} on={on} />}
          <ScreenLinks isBeside={hasFigures} />
        </div>
      </IonContent>
    </IonPage>
  );
}

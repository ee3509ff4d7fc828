import { IonIcon } from '@ionic/react';
import { archiveOutline, cashOutline, checkmarkCircle, timeOutline } from 'ionicons/icons';
import { formatInr } from '@/core/rupees';
import { useFirmSettings } from '@/core/settings';
import { Badge, type BadgeTone } from '../Badge';
import styles from './cards.module.css';
import { type DocumentStatus, dateOf, type ShownDocument } from './document-description';
import { seriesOf } from './facts';

const looks: Record<DocumentStatus['look'], { tone: BadgeTone; icon: string }> = {
  paid: { tone: 'success', icon: checkmarkCircle },
  confirmed: { tone: 'success', icon: checkmarkCircle },
  cash: { tone: 'primary', icon: cashOutline },
  pending: { tone: 'warning', icon: timeOutline },
  closed: { tone: 'medium', icon: archiveOutline },
};

/** Where the document stands, and what it comes to. */
export function StatusCard({ document, record, totals }: ShownDocument) {
  const { amount_decimal: places } = useFirmSettings();
  const { label, look } = document.status(record);
  const { tone, icon } = looks[look];
  return (
    <section className={styles.status}>
      <div>
        <Badge tone={tone}>
          <IonIcon icon={icon} aria-hidden="true" /> {label}
        </Badge>
        <p>
          {seriesOf(record, document)} • {dateOf(document, record)}
        </p>
      </div>
      {document.amounts !== false && <strong>{formatInr(totals.netTotal, places)}</strong>}
    </section>
  );
}

import { IonIcon } from '@ionic/react';
import { Badge, type BadgeTone } from '../Badge';
import styles from './cards.module.css';

interface HeadCardProps {
  tone: BadgeTone;
  icon?: string;
  label: string;
  /** Beneath the label. */
  line: string;
  amount?: string | undefined;
  /** Above the amount, where the rest does not tell what it is. */
  amountLabel?: string;
}

/** What a record is in a word, and its first figure. Stands on top. */
export function HeadCard({ tone, icon, label, line, amount, amountLabel }: HeadCardProps) {
  return (
    <section className={styles.head}>
      <div>
        <Badge tone={tone}>
          {icon && <IonIcon icon={icon} aria-hidden="true" />} {label}
        </Badge>
        <p>{line}</p>
      </div>
      {amount && (
        <div className={styles.headAmount}>
          {amountLabel && <small>{amountLabel}</small>}
          <strong>{amount}</strong>
        </div>
      )}
    </section>
  );
}

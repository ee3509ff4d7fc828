import { IonIcon } from '@ionic/react';
import { cloudDownloadOutline, syncOutline } from 'ionicons/icons';
import { FormSection } from '../form/FormFields';
import styles from './EBillModal.module.css';
import { eBillOperations } from './e-bill-operations';
import type { EBillWork } from './use-e-bill-operations';

const { eway, einv } = eBillOperations;

/** Asks the portals what they hold, and offers what can be uploaded there by hand. */
export function EBillSync({ work, hideEwayTab }: { work: EBillWork; hideEwayTab: boolean }) {
  const { guard, run, askToSync } = work;
  const row = (icon: string, text: string, line: string, press: () => void) => (
    <button type="button" disabled={guard.locked} onClick={press}>
      <IonIcon icon={icon} aria-hidden="true" />
      <span>
        <strong>{text}</strong>
        <small>{line}</small>
      </span>
    </button>
  );
  return (
    <>
      <FormSection title="Government Portal Live Sync">
        <div className={styles.rows}>
          {!hideEwayTab &&
            row(
              syncOutline,
              'Sync E-Way Bill',
              'Fetch valid e-way number & validity from portal',
              () => void askToSync(eway),
            )}
          {row(
            syncOutline,
            'Sync E-Invoice (IRN)',
            'Query NIC portal for IRN and Ack number',
            () => void askToSync(einv),
          )}
        </div>
      </FormSection>
      <FormSection title="Offline JSON Downloads">
        <div className={styles.rows}>
          {row(cloudDownloadOutline, 'E-Way Bill JSON', 'Download JSON', () =>
            run(eway.downloadJson),
          )}
          {row(cloudDownloadOutline, 'E-Invoice JSON', 'Download JSON', () =>
            run(einv.downloadJson),
          )}
        </div>
      </FormSection>
    </>
  );
}

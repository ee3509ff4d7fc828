/*
 * Offers the sync questions and the JSON downloads as rows of buttons. Nothing is requested here:
 * each press hands an operation of the e-way bill or the e-invoice to `work`, through `askToSync`
 * for the portals and `run` for the files. The same `guard` disables every row while it is locked.
 */
import { IonIcon } from '@ionic/react';
import { cloudDownloadOutline, syncOutline } from 'ionicons/icons';
import { RowGroup, RowPage, rowClass } from '../LinkRows';
import { eBillOperations } from './e-bill-operations';
import type { EBillWork } from './use-e-bill-operations';

const { eway, einv } = eBillOperations;

/** Asks the portals what they hold, and offers what can be uploaded there by hand. */
export function EBillSync({ work, hideEwayTab }: { work: EBillWork; hideEwayTab: boolean }) {
  const { guard, run, askToSync } = work;
  // Called as a plain function, not used as a component: a component defined inside the render
  // would be a new type each time, and React would rebuild its button, losing the focus.
  const row = (icon: string, text: string, hint: string, press: () => void) => (
    <li>
      <button type="button" className={rowClass} disabled={guard.locked} onClick={press}>
        <IonIcon icon={icon} aria-hidden="true" />
        <span>
          {text}
          <small>{hint}</small>
        </span>
      </button>
    </li>
  );
  return (
    <RowPage>
      <RowGroup title="Government Portal Live Sync">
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
      </RowGroup>
      <RowGroup title="Offline JSON Downloads">
        {row(cloudDownloadOutline, 'E-Way Bill JSON', 'Download JSON', () =>
          run(eway.downloadJson),
        )}
        {row(cloudDownloadOutline, 'E-Invoice JSON', 'Download JSON', () => run(einv.downloadJson))}
      </RowGroup>
    </RowPage>
  );
}

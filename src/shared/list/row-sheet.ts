import { actionSheetController } from '@ionic/core/components';
import { defineCustomElement as defineActionSheet } from '@ionic/core/components/ion-action-sheet.js';
import type { TransactionListItem } from './row';
import { type RowActions, rowButtons } from './row-menu';

/** Offers everything that can be done with the row. */
export async function openRowSheet<R extends object>(
  row: TransactionListItem<R>,
  actions: RowActions<R>,
): Promise<void> {
  defineActionSheet();
  const sheet = await actionSheetController.create({
    header: row.title,
    subHeader: row.subtitle,
    buttons: [...rowButtons(row, actions), { text: 'Cancel', role: 'cancel' }],
  });
  await sheet.present();
}

import { type ActionSheetButton, actionSheetController } from '@ionic/core/components';
import { defineCustomElement as defineActionSheet } from '@ionic/core/components/ion-action-sheet.js';

/** Offers what can be done with something; Cancel always comes last. */
export async function openActionSheet(
  header: string,
  buttons: readonly ActionSheetButton[],
  subHeader?: string,
): Promise<void> {
  defineActionSheet();
  const sheet = await actionSheetController.create({
    header,
    subHeader,
    buttons: [...buttons, { text: 'Cancel', role: 'cancel' }],
  });
  await sheet.present();
}

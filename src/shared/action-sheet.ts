import { type ActionSheetButton, actionSheetController } from '@ionic/core/components';
import { defineCustomElement as defineActionSheet } from '@ionic/core/components/ion-action-sheet.js';
import { dropSecondPress } from './second-press';

/** Offers what can be done with something; Cancel always comes last. */
export async function openActionSheet(
  header: string,
  buttons: readonly ActionSheetButton[],
  subHeader?: string,
): Promise<void> {
  dropSecondPress();
  defineActionSheet();
  const sheet = await actionSheetController.create({
    header,
    subHeader,
    animated: false,
    buttons: [
      ...buttons.map(({ handler, ...button }) => ({ ...button, data: handler })),
      { text: 'Cancel', role: 'cancel' },
    ],
  });
  await sheet.present();
  // Only now has the focus returned to where the sheet was opened, for the next dialog to find it.
  const { data: act } = await sheet.onDidDismiss<(() => void) | undefined>();
  act?.();
}

import { type ActionSheetButton, actionSheetController } from '@ionic/core/components';
import { defineCustomElement as defineActionSheet } from '@ionic/core/components/ion-action-sheet.js';
import { dropSecondEnter, dropSecondPress } from './keys/second-press';

/** Offers what can be done with something; Cancel always comes last. */
export async function openActionSheet(
  header: string,
  buttons: readonly ActionSheetButton[],
  subHeader?: string,
): Promise<void> {
  dropSecondPress();
  dropSecondEnter();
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
  sheet.addEventListener('keydown', walk);
  await sheet.present();
  // Only now has the focus returned to where the sheet was opened, for the next dialog to find it.
  const { data: act } = await sheet.onDidDismiss<(() => void) | undefined>();
  dropSecondEnter();
  act?.();
}

/** The toolkit knows no arrows, and lets Shift+Tab lead beneath a sheet that has just opened. */
function walk(event: KeyboardEvent) {
  const step = { ArrowDown: 1, ArrowUp: -1, Tab: event.shiftKey ? -1 : 1 }[event.key];
  if (!step || !(event.currentTarget instanceof HTMLElement)) return;
  event.preventDefault();
  const buttons = [...event.currentTarget.querySelectorAll('button')];
  const at = buttons.findIndex((button) => button.matches(':focus'));
  const next = at < 0 && step < 0 ? -1 : (at + step) % buttons.length;
  buttons.at(next)?.focus();
}

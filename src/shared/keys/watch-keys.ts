import { openChoice, watchChoices } from './closed-choice';
import { watchFigures } from './figures';
import { endCode, takeScan } from './hand-scanner';
import { keepFocus } from './kept-focus';
import { isSecondEnter, notePress } from './second-press';
import { endTypingOn, isTyping, takeAhead } from './typed-ahead';
import { endTypedChoice, typesChoice } from './typed-choice';
import { isBlindPress, noteMouse, noteTyping } from './typing-pause';

/**
 * A key reaches what lies on top, and nothing beneath it. One listener for the page, ahead of the screens' and
 * the toolkit's: the rules that hold for every screen stand here, and none of them breaks one alone.
 */
export function watchKeys(): void {
  keepFocus();
  addEventListener('keydown', meet, true);
  addEventListener('pointerdown', meetPress, true);
  addEventListener('focusout', endTypedChoice, true);
  // After the keys: an Enter that has to wait has ended no figure yet.
  watchFigures();
  // Whatever was typed is chosen by the time a list opens.
  watchChoices();
}

function meetPress(): void {
  notePress();
  noteMouse();
  endTypingOn();
  endCode();
  endTypedChoice();
}

function meet(event: KeyboardEvent): void {
  if (isOfInputMethod(event) || isTyping(event)) noteTyping();
  if (isOfInputMethod(event)) {
    event.stopImmediatePropagation();
    return;
  }
  const isTaken =
    isHeldDown(event) ||
    isSecondEnter(event) ||
    takeAhead(event) ||
    takeScan(event) ||
    isBlindPress(event);
  if (isTaken) {
    event.preventDefault();
    event.stopImmediatePropagation();
    return;
  }
  notePress(event.key);
  // Pickers and the cover are the browser's own dialogs, and it closes them itself. The toolkit does not know of
  // them, and would close the form beneath as well.
  if (event.key === 'Escape' && document.querySelector('dialog[open]')) event.stopPropagation();
  if (!typesChoice(event)) openChoice(event);
}

/**
 * While a word of Gujarati or Hindi is being put together: Enter takes it, Escape drops it, and arrows walk
 * through what is offered. Some browsers complete the word before they tell of its last key.
 */
function isOfInputMethod({ isComposing, keyCode }: KeyboardEvent): boolean {
  return isComposing || keyCode === 229;
}

/**
 * A key that is held acts once. Otherwise Enter on Save opens the next empty form, Enter on an action says yes
 * to its question, and Escape closes one sheet after the other.
 */
function isHeldDown({ key, repeat, target }: KeyboardEvent): boolean {
  return (
    repeat && (key === 'Escape' || (key === 'Enter' && !(target instanceof HTMLTextAreaElement)))
  );
}

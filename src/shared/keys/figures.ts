import { flushSync } from 'react-dom';
import { isAutoZero } from '@/core/auto-zero';

/** Where the user is at work: it was pressed before, or typed into. */
let begun: Element | null = null;

/**
 * What is typed into a figure or a date takes its place, as after the tab key. A press alone would set the caret
 * before the first digit, since figures stand at the right: 2000 and 3565 become 20003565. From the second press
 * on, the caret stands where it was set. One handler watches the fields of the whole page.
 */
export function watchFigures(): void {
  addEventListener('mousedown', startAnew, true);
  for (const name of ['click', 'contextmenu']) addEventListener(name, finishPress, true);
  const note = (event: Event) => {
    if (!isAutoZero(event)) begun = document.activeElement;
  };
  addEventListener('input', note, true);
  const forget = ({ target }: Event) => {
    // Another window may have come to the front: back here, the work goes on where any was begun.
    if (target !== document.activeElement || isSelected(target)) begun = null;
  };
  addEventListener('focusout', forget, true);
  // A phone's keyboard that was put away is called back by a press, which is a first one as well.
  let height = innerHeight;
  addEventListener('resize', () => {
    if (innerHeight > height && isSelected(document.activeElement)) begun = null;
    height = innerHeight;
  });
  // Enter ends a figure. Refused by the service, it is typed anew.
  const end = ({ key, target }: KeyboardEvent) => key === 'Enter' && selectFigure(target);
  addEventListener('keydown', end, true);
}

/** On text that is selected, the browser would set the caret too late, or not at all under a finger. */
function startAnew({ target, button, detail, shiftKey }: MouseEvent): void {
  const isPlain = button === 0 && detail === 1 && !shiftKey;
  if (isPlain && target === document.activeElement && isFigure(target)) {
    target.setSelectionRange(0, 0);
  }
}

/** Only now does the browser keep what is selected. A press on the label, or one that slipped, ends here as well. */
function finishPress(): void {
  const field = document.activeElement;
  if (field !== begun) selectFigure(field);
  begun = field;
}

/** What the mouse was drawn over stays selected. */
export function selectFigure(field?: EventTarget | null): void {
  if (isFigure(field) && field.selectionStart === field.selectionEnd) field.select();
}

/** Changes the page without the user. What is typed next takes the place of a selected figure that has changed, too. */
export function keepSelected(change: () => void): void {
  const field = document.activeElement;
  const wasSelected = isSelected(field);
  flushSync(change);
  if (wasSelected) (field as HTMLInputElement).select();
}

/** As a whole, so that the next key replaces it. */
function isSelected(field: EventTarget | null): boolean {
  return isFigure(field) && field.selectionStart === 0 && field.selectionEnd === field.value.length;
}

function isFigure(field?: EventTarget | null): field is HTMLInputElement {
  return field instanceof HTMLInputElement && field.matches('[data-figure]') && !field.readOnly;
}

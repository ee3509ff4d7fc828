import { forgetKeys } from './typed-ahead';

const doubleClick = 500;

/**
 * Drops the second half of a double click. To be called when something opens or closes beneath the
 * pointer: otherwise that half chooses, deletes or dismisses whatever lies there by then.
 */
export function dropSecondPress(): void {
  const drop = (event: MouseEvent) => {
    if (event.detail < 2) return;
    event.preventDefault();
    event.stopPropagation();
  };
  window.addEventListener('mousedown', drop, true);
  window.addEventListener('click', drop, true);
  setTimeout(() => {
    window.removeEventListener('mousedown', drop, true);
    window.removeEventListener('click', drop, true);
  }, doubleClick);
}

const doubleEnter = 300;
let wasEnter = false;
let isDeafUntil = 0;

/**
 * The same for a second Enter. To be called when a key has deleted something, chosen in a menu or called up a
 * question: nobody has seen yet what another Enter would do. Pickers and editors go on taking quick keys.
 */
export function dropSecondEnter(): void {
  forgetKeys();
  if (wasEnter) isDeafUntil = performance.now() + doubleEnter;
}

/** After a press of the mouse, which comes without a key, Enter answers at once. */
export function notePress(key?: string): void {
  wasEnter = key === 'Enter';
  if (!key) isDeafUntil = 0;
}

/** By the moment of the press: a busy machine may hear of it much later. */
export function isSecondEnter({ key, timeStamp }: KeyboardEvent): boolean {
  return key === 'Enter' && timeStamp < isDeafUntil;
}

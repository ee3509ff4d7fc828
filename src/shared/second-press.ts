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

/**
 * A key that is held acts once. Otherwise Enter on Save opens the next empty form, Enter on an action says yes
 * to its question, and Escape closes one sheet after the other. One handler watches the whole page.
 */
export function dropHeldKeys(): void {
  document.addEventListener(
    'keydown',
    (event) => {
      const isEnter = event.key === 'Enter' && !(event.target instanceof HTMLTextAreaElement);
      if (!event.repeat || !(isEnter || event.key === 'Escape')) return;
      event.stopImmediatePropagation();
      if (isEnter) event.preventDefault();
    },
    true,
  );
}

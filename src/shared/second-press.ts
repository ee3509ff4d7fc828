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

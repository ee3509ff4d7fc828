/**
 * A button that is off while its work runs loses the focus, and the keyboard its place. It gets both back
 * once it is on again, unless the user has gone elsewhere. One handler watches the whole page.
 */
export function keepFocusThroughWork(): void {
  let latest: EventTarget | null = null;
  const isOff = (element: EventTarget | null) =>
    element instanceof Element && element.matches(':disabled');

  document.addEventListener('focusin', ({ target }) => {
    latest = target;
  });
  document.addEventListener('focusout', ({ target }) => {
    if (!isOff(target)) latest = null;
  });
  new MutationObserver((changes) => {
    if (document.activeElement !== document.body || isOff(latest)) return;
    const isOnAgain = changes.some(({ target }) => target === latest);
    if (isOnAgain && latest instanceof HTMLElement) latest.focus();
  }).observe(document, { subtree: true, attributeFilter: ['disabled'] });
}

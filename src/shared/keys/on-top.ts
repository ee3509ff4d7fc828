/** What the toolkit lays over a screen; the last one in the page lies on top. */
const layers = [
  ...['modal', 'popover', 'alert', 'action-sheet', 'loading'].map(
    (name) => `ion-${name}:not(.overlay-hidden)`,
  ),
  'ion-menu.show-menu',
].join();

export function topLayer(): HTMLElement | undefined {
  return [...document.querySelectorAll<HTMLElement>(layers)].at(-1);
}

/** Pickers, and messages about the whole client. They lie above all of the toolkit's, which knows nothing of them. */
export function topDialog(): HTMLDialogElement | null {
  if (!document.querySelector('dialog[open]')) return null;
  // Each of them stands in the middle of the window, or its backdrop does.
  const middle = document.elementFromPoint(innerWidth / 2, innerHeight / 2);
  return middle?.closest('dialog') ?? null;
}

/** Something lies above the screens, and has the keys for itself. */
export function isCovered(): boolean {
  return document.querySelector(`dialog[open], ${layers}`) !== null;
}

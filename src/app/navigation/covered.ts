const overlays = ['modal', 'popover', 'alert', 'action-sheet', 'loading'].map(
  (name) => `ion-${name}:not(.overlay-hidden)`,
);

/** Something lies above the screens, and has the keys for itself. */
export function isCovered(): boolean {
  return document.querySelector([...overlays, 'dialog[open]'].join()) !== null;
}

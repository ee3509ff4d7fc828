import { isCovered, topDialog } from './on-top';

interface BackButtonPress {
  register(priority: number, answer: () => void): void;
}

/** The toolkit's own sheets answer with 100, and know nothing of what lies above them. */
const aboveAll = 1000;

/**
 * A phone's back button does what Escape does. Where that means nothing, it leads back. Answers how to stop
 * listening.
 */
export function watchBackButton(goBack: () => void): () => void {
  const press = () => {
    if (!pressEscape()) goBack();
  };
  const listener = (event: Event) =>
    (event as CustomEvent<BackButtonPress>).detail.register(aboveAll, press);
  document.addEventListener('ionBackButton', listener);
  return () => document.removeEventListener('ionBackButton', listener);
}

/** Answers whether anything was there to take it. */
function pressEscape(): boolean {
  const dialog = topDialog();
  if (dialog) {
    // The browser hears only true keys.
    if (dialog.dispatchEvent(new Event('cancel', { cancelable: true }))) dialog.close();
    return true;
  }
  const wasCovered = isCovered();
  const press = new KeyboardEvent('keydown', { key: 'Escape', bubbles: true, cancelable: true });
  const isTaken = !(document.activeElement ?? document.body).dispatchEvent(press);
  return wasCovered || isTaken;
}

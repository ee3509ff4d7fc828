import { focusOnTop } from './kept-focus';
import { topDialog, topLayer } from './on-top';

export const nextTask = () => new Promise((done) => setTimeout(done));

/** Presses a key that has waited, as the browser does it: the page hears of it first. */
export async function pressKey(event: KeyboardEvent): Promise<void> {
  if (document.activeElement === document.body) focusOnTop();
  const target = document.activeElement ?? document.body;
  const copy = new KeyboardEvent('keydown', event);
  // How quickly keys came tells a hand from a scanner.
  Object.defineProperty(copy, 'timeStamp', { value: event.timeStamp });
  const isFree = target.dispatchEvent(copy);
  // A picker that the key has opened takes its letter.
  await nextTask();
  const place = document.activeElement;
  if (isFree && place instanceof HTMLElement) {
    const { key } = event;
    if (deeds[key]) deeds[key](place, event);
    else if (key.length === 1) write(place, 'insertText', key);
  }
  await nextTask();
}

/** The browser would write where the caret was last, which may be another field. */
function write(place: HTMLElement, command: string, text?: string): void {
  if (place.matches('input, textarea')) document.execCommand(command, false, text);
}

const pressed = 'button, a, [type=checkbox], [type=radio]';
const controls = 'a, button, input, select, textarea, [tabindex]';

/** What the browser does for a key that writes nothing. */
const deeds: Record<string, (place: HTMLElement, event: KeyboardEvent) => void> = {
  Enter: (place) => {
    if (place.matches('button, a')) place.click();
    else if (place.matches('textarea')) document.execCommand('insertLineBreak');
    else place.closest('form')?.querySelector<HTMLElement>('[type=submit]')?.click();
  },
  ' ': (place) => {
    if (place.matches(pressed)) place.click();
    else write(place, 'insertText', ' ');
  },
  Backspace: (place) => write(place, 'delete'),
  Delete: (place) => write(place, 'forwardDelete'),
  Tab: (place, { shiftKey }) => {
    const area = topDialog() ?? topLayer() ?? document.body;
    const stops = [...area.querySelectorAll<HTMLElement>(controls)].filter(
      (each) =>
        each.tabIndex >= 0 &&
        !each.matches(':disabled, [inert] *') &&
        each.checkVisibility() &&
        !isPassed(each, place),
    );
    const next = stops.at((stops.indexOf(place) + (shiftKey ? -1 : 1)) % stops.length);
    next?.focus();
    if (next instanceof HTMLInputElement) next.select();
  },
  ArrowRight: (place) => chooseBeside(place, 1),
  ArrowDown: (place) => chooseBeside(place, 1),
  ArrowLeft: (place) => chooseBeside(place, -1),
  ArrowUp: (place) => chooseBeside(place, -1),
};

/** Of radio buttons that belong together, an arrow chooses the next one. */
function chooseBeside(place: HTMLElement, step: number): void {
  if (!(place instanceof HTMLInputElement) || place.type !== 'radio') return;
  const radios = document.querySelectorAll<HTMLInputElement>('[type=radio]:not(:disabled)');
  const group = [...radios].filter(({ name }) => name === place.name);
  const next = group.at((group.indexOf(place) + step) % group.length);
  next?.focus();
  next?.click();
}

/** Of radio buttons that belong together, the tab key meets the chosen one alone. */
function isPassed(each: HTMLElement, place: HTMLElement): boolean {
  if (each === place || !(each instanceof HTMLInputElement) || each.type !== 'radio') return false;
  const isNeighbour = place instanceof HTMLInputElement && place.name === each.name;
  return isNeighbour || !each.checked;
}

/** Whether the browser would write something for a key, or do what `pressKey` does as well. */
export function canBePressed({ key, ctrlKey, altKey, metaKey }: KeyboardEvent): boolean {
  return (key.length === 1 || key in deeds) && !ctrlKey && !altKey && !metaKey;
}

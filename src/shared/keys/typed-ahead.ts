import { useLayoutEffect } from 'react';
import { focusOnTop } from './kept-focus';
import { topDialog, topLayer } from './on-top';

interface Hold {
  /** A sheet that takes no keys. Whatever comes to lie above it has its own at once. */
  sheet?: Element | undefined;
}

/** What keys wait for: a sheet that is coming, going or being saved. */
const awaited = new Set<Hold>();
let keys: KeyboardEvent[] = [];
let isGiving = false;

/** Longer than any sheet needs. A keyboard that nobody answers would be worse than a key that goes astray. */
const longest = 5000;

/**
 * From here on, keys wait. Once nothing holds them any more, they go to what lies on top by then: a name that
 * is typed right after Enter stands in the first field of the sheet that this has opened.
 */
export function holdKeys(): () => void {
  const release = hold({});
  const timer = setTimeout(release, longest);
  return () => {
    clearTimeout(timer);
    release();
  };
}

/** The same while what lies on top is being saved, however long that takes. */
export function holdKeysOfSave(): () => void {
  return hold({ sheet: topLayer() });
}

function hold(held: Hold): () => void {
  awaited.add(held);
  return () => {
    if (awaited.delete(held) && !isGiving) void giveKeys();
  };
}

function mustWait(): boolean {
  return [...awaited].some(
    ({ sheet }) => !sheet || (sheet === topLayer() && !document.querySelector('dialog[open]')),
  );
}

export function useHeldKeys(isHolding: boolean): void {
  useLayoutEffect(() => (isHolding ? holdKeys() : undefined), [isHolding]);
}

/** Something has come that nobody has seen yet: what was typed before is not meant for it, and what follows is. */
export function forgetKeys(): void {
  dropKeys();
  for (const each of awaited) if (!each.sheet) awaited.delete(each);
}

/** What has waited for something that does not come. */
export function dropKeys(): void {
  keys = [];
}

/** Pressed once too often, Enter would save a form that has stayed open a second time. */
export function dropSpareEnters(): void {
  while (keys[0]?.key === 'Enter') keys.shift();
}

/** Takes a key that has to wait. */
export function takeAhead(event: KeyboardEvent): boolean {
  const { key, isTrusted, ctrlKey, altKey, metaKey } = event;
  if (!isTrusted || !(isGiving || mustWait())) return false;
  if (key === 'Escape') forgetKeys();
  const isTyped = key.length === 1 || key in deeds;
  if (!isTyped || ctrlKey || altKey || metaKey) return false;
  keys.push(event);
  return true;
}

async function giveKeys(): Promise<void> {
  isGiving = true;
  try {
    // What follows a sheet that has gone may hold them in its turn.
    await nextTask();
    while (!mustWait()) {
      const next = keys.shift();
      if (!next) break;
      await press(next);
    }
  } finally {
    isGiving = false;
  }
}

const nextTask = () => new Promise((done) => setTimeout(done));

/** As the browser does it: the page hears of the key first. */
async function press(event: KeyboardEvent): Promise<void> {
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
    else if (key.length === 1) document.execCommand('insertText', false, key);
  }
  await nextTask();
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
    else document.execCommand('insertText', false, ' ');
  },
  Backspace: () => document.execCommand('delete'),
  Delete: () => document.execCommand('forwardDelete'),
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

/** A letter, a digit or a sign, and no command. */
export function isTyping(
  event: Pick<KeyboardEvent, 'key' | 'ctrlKey' | 'altKey' | 'metaKey'>,
): boolean {
  return event.key.length === 1 && !event.ctrlKey && !event.altKey && !event.metaKey;
}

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
/** When something was last typed that had to wait. Enter and blanks alone are impatience. */
let lastAhead = Number.NEGATIVE_INFINITY;
let isUnseeing = false;

/** Longer than any sheet needs. A keyboard that nobody answers would be worse than a key that goes astray. */
const longest = 5000;

/** Milliseconds without a key, after which whoever types has seen that nothing comes of it. */
const pause = 1000;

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
  const sheet = topLayer();
  return sheet ? hold({ sheet }) : holdKeys();
}

function hold(held: Hold): () => void {
  awaited.add(held);
  return () => {
    if (awaited.delete(held) && !isGiving) void giveKeys();
  };
}

/** Also a key that has come to this place: the tabs of a sheet can be walked through while it is saved. */
function mustWait(place?: EventTarget | null): boolean {
  const isFree = place instanceof Element && place.matches('[data-live] *');
  return [...awaited].some(
    ({ sheet }) =>
      !sheet || (sheet === topLayer() && !document.querySelector('dialog[open]') && !isFree),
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
  isUnseeing ||= !keys.every(isPress);
  keys = [];
}

/**
 * Whoever has typed ahead goes on for a while: the rest of the next voucher belongs neither into the last one, which
 * was refused, nor to the question that has come up.
 */
function isTypedOn(key: string): boolean {
  isUnseeing &&= performance.now() - lastAhead < pause && key !== 'Escape';
  return isUnseeing;
}

/** Whoever presses the mouse has seen what came of it. */
export function endTypingOn(): void {
  isUnseeing = false;
}

/** Pressed once too often, Enter or a blank would save a form that has stayed open a second time. */
export function dropSparePresses(): void {
  while (keys[0] && isPress(keys[0])) keys.shift();
}

const isPress = ({ key }: KeyboardEvent) => key === ' ' || key === 'Enter';

/** Takes a key that has to wait, or that is typed on after those that have waited in vain. */
export function takeAhead(event: KeyboardEvent): boolean {
  const { key, isTrusted, ctrlKey, altKey, metaKey, target } = event;
  if (!isTrusted) return false;
  const isInVain = isTypedOn(key);
  if (!isInVain && !isGiving && !mustWait(target)) return false;
  if (key === 'Escape') {
    forgetKeys();
    endTypingOn();
  }
  const isTyped = key.length === 1 || key in deeds;
  if (!isTyped || ctrlKey || altKey || metaKey) return false;
  // An answer that is not heard is given again: only a text goes on.
  if (!isPress(event) && (!isInVain || isTyping(event))) lastAhead = performance.now();
  if (!isInVain) keys.push(event);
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

/** A letter, a digit or a sign, and no command. */
export function isTyping(
  event: Pick<KeyboardEvent, 'key' | 'ctrlKey' | 'altKey' | 'metaKey'>,
): boolean {
  return event.key.length === 1 && !event.ctrlKey && !event.altKey && !event.metaKey;
}

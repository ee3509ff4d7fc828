import { useLayoutEffect } from 'react';
import { topLayer } from './on-top';
import { canBePressed, nextTask, pressKey } from './press-key';

interface Hold {
  /** A sheet that takes no keys. Whatever comes to lie above it has its own at once. */
  sheet?: Element | undefined;
  /** What comes is still to be filled in: Enter or a blank in front of that was pressed once too often. */
  dropsPresses?: boolean;
}

/** What keys wait for: a sheet that is coming, going or being saved. */
const awaited = new Set<Hold>();
let keys: KeyboardEvent[] = [];
let isGiving = false;

/** Longer than any sheet needs. A keyboard that nobody answers would be worse than a key that goes astray. */
const longest = 5000;

/** Milliseconds without a key, after which whoever types has seen that nothing comes of it. */
const pause = 1000;

/**
 * Whoever has typed ahead in vain goes on for a while: the rest of the next voucher belongs neither into the last
 * one, which was refused, nor to the question that has come up. Until this moment, nobody has seen either.
 */
let unseenUntil = Number.NEGATIVE_INFINITY;

/**
 * From here on, keys wait. Once nothing holds them any more, they go to what lies on top by then: a name that
 * is typed right after Enter stands in the first field of the sheet that this has opened.
 */
export function holdKeys(held: Hold = {}): () => void {
  const release = hold(held);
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
    if (!awaited.delete(held)) return;
    if (held.dropsPresses) dropSparePresses();
    if (!isGiving) void giveKeys();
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

/** What has waited for something that does not come. Enter and blanks alone are impatience. */
export function dropKeys(): void {
  const latest = keys.findLast((key) => !isPress(key));
  if (latest) unseenUntil = latest.timeStamp + pause;
  keys = [];
}

/** Whoever presses the mouse has seen what came of it. */
export function endTypingOn(): void {
  unseenUntil = Number.NEGATIVE_INFINITY;
}

/** Pressed once too often, Enter or a blank would save a form that has stayed open a second time. */
export function dropSparePresses(): void {
  while (keys[0] && isPress(keys[0])) keys.shift();
}

const isPress = ({ key }: KeyboardEvent) => key === ' ' || key === 'Enter';

/** Takes a key that has to wait, or that is typed on after those that have waited in vain. */
export function takeAhead(event: KeyboardEvent): boolean {
  const { key, isTrusted, target, timeStamp } = event;
  if (!isTrusted) return false;
  if (key === 'Escape') {
    forgetKeys();
    endTypingOn();
  }
  if (!canBePressed(event)) return false;
  if (timeStamp < unseenUntil) {
    // An answer that is not heard is given again: only a text goes on.
    if (isTyping(event) && !isPress(event)) unseenUntil = timeStamp + pause;
    return true;
  }
  if (!isGiving && !mustWait(target)) return false;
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
      await pressKey(next);
    }
  } finally {
    isGiving = false;
  }
}

/** A letter, a digit or a sign, and no command. */
export function isTyping(
  event: Pick<KeyboardEvent, 'key' | 'ctrlKey' | 'altKey' | 'metaKey'>,
): boolean {
  return event.key.length === 1 && !event.ctrlKey && !event.altKey && !event.metaKey;
}

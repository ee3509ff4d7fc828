import { enter } from '@/core/auto-zero';
import { digitsIn } from '@/core/typed-text';
import { notify } from '../feedback';
import { isTyping } from './typed-ahead';

/**
 * A hand scanner types its code like a keyboard, wherever the focus is, and ends it with Enter. No hand needs less
 * for each key. Single ones may be late: a busy machine delays them.
 */
const quickestHand = 40;
const fewestKeys = 4;
const rest = 150;

/** A remote desktop hands on a typed 1500 or 1,25,000.50 in one go as well. */
const isCode = (text: string) =>
  /\p{L}/u.test(text) || (digitsIn(text).length >= 8 && !/[.,]/.test(text));

/** What a remote desktop hands on to a search may be the end of a name, and goes behind its beginning. */
const isSearchedCode = (text: string) => /^\S*\d\S*$/.test(text);

const typedInto = 'input, textarea, select';
const searches = '[role=combobox], [type=search], search *';

let code = '';
let begun = 0;
let latest = Number.NEGATIVE_INFINITY;
/** Where the code is being typed, and what stood there before. */
let place: EventTarget | null = null;
let before = '';

/** A press of the mouse is a hand's, and so is what follows it. */
export function endCode(): void {
  code = '';
}

/**
 * Whether a key must not act, as a scanner has pressed it on a button, or at the end of a code that went into an
 * amount. The amount has its old value back then. In a search, a code takes the place of all that stood before it.
 */
export function takeScan(
  event: Parameters<typeof isTyping>[0] & Pick<KeyboardEvent, 'target' | 'timeStamp'>,
): boolean {
  const { key, target, timeStamp } = event;
  // A remote desktop may hand on several fields in one go.
  if (timeStamp - latest > rest || key === 'Tab') code = '';
  latest = timeStamp;
  if (!(target instanceof HTMLElement) || !(key === 'Enter' || isTyping(event))) return false;
  const isQuick = code !== '' && timeStamp - begun < quickestHand * code.length;
  const isPressed = !target.matches(typedInto);
  if (key !== 'Enter') {
    if (!code) begun = timeStamp;
    if (!code || target !== place) {
      place = target;
      before = target instanceof HTMLInputElement ? target.value : '';
    }
    code += key;
    return key === ' ' && isQuick && isPressed;
  }
  const scanned = code;
  code = '';
  const isScan = isQuick && scanned.length >= fewestKeys;
  if (!isScan || isPressed) return isScan;
  if (!(target instanceof HTMLInputElement)) return false;
  if (target.matches(searches) && isSearchedCode(scanned)) enter(target, scanned);
  if (!target.matches('[data-figure=number]') || !isCode(scanned)) return false;
  enter(target, before);
  target.select();
  notify('A code was scanned into this field. Its old figure is back.', { tone: 'warning' });
  return true;
}

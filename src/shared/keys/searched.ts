import { hasScanned } from './hand-scanner';
import { isTyping } from './typed-ahead';

/** Milliseconds in which somebody sees what was found. */
const look = 1000;

/** The picker in which Enter has ended a search, and when. */
let ended: { picker: EventTarget; at: number } | undefined;

/**
 * The next text, or the next code of a scanner, takes the place of the one that was searched for. A picker that has
 * found nothing is still open then: there it must be a code, or a name typed after a look. Whoever has mistyped a
 * product and goes on with its quantity would choose another one.
 */
export function replaceSearched(event: KeyboardEvent): void {
  const { key, target: field } = event;
  if (!(field instanceof HTMLInputElement)) return;
  const isPicker = field.matches('[role=combobox]');
  if (key === 'Enter') {
    ended = isPicker ? { picker: field, at: performance.now() } : undefined;
    if (isPicker ? hasScanned() : field.matches('[type=search], search *')) field.select();
  } else if (isTyping(event)) {
    const isSeen = ended?.picker === field && performance.now() - ended.at > look;
    if (isSeen && /\p{L}/u.test(key)) field.select();
    ended = undefined;
  }
}

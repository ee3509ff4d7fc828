import { isTyping } from './typed-ahead';

/** Milliseconds without a letter or a digit, after which whoever types has looked up. */
const pause = 2000;

let lastTyped = Number.NEGATIVE_INFINITY;
let isAtMouse = false;

export function noteTyping(): void {
  lastTyped = performance.now();
  isAtMouse = false;
}

/** Whoever presses the mouse sees what comes up. */
export function noteMouse(): void {
  isAtMouse = true;
}

/**
 * Until nobody types any more. What comes up unasked waits for it: of 12500 it would leave 125 in the field, and
 * be answered unseen. Answers whether anybody was typing: by now, it may have settled itself.
 */
export async function typingPause(): Promise<boolean> {
  const left = () => lastTyped + pause - performance.now();
  if (isAtMouse || left() <= 0) return false;
  while (left() > 0) await new Promise((over) => setTimeout(over, left()));
  return true;
}

/** The question at which something was typed last. It takes no text: that was meant for the field beneath. */
let typedAt: EventTarget | null = null;

/** Whether a key ends what was typed at a question, and is no answer to it. */
export function isBlindAnswer(
  event: Parameters<typeof isTyping>[0] & Pick<KeyboardEvent, 'target'>,
): boolean {
  const { key, target } = event;
  const isBlind = typedAt === target && (key === 'Enter' || key === ' ');
  const isQuestion = target instanceof Element && target.matches('dialog button, ion-alert button');
  typedAt = isQuestion && isTyping(event) && key !== ' ' ? target : null;
  return isBlind;
}

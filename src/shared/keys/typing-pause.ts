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

/** The button at which something was typed last. It takes no text: that was meant for a field. */
let typedAt: EventTarget | null = null;

/** Whether a key ends what is being typed at a button, such as the answer to a question, and does not press it. */
export function isBlindPress(
  event: Parameters<typeof isTyping>[0] & Pick<KeyboardEvent, 'target'>,
): boolean {
  const { key, target } = event;
  const isBehind = typedAt === target && performance.now() - lastTyped < pause;
  const isButton = target instanceof Element && target.matches('button');
  typedAt = isButton && isTyping(event) && key !== ' ' ? target : null;
  return isBehind && (key === 'Enter' || key === ' ');
}

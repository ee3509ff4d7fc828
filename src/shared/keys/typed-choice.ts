import { comparable, plainDigits } from '@/core/typed-text';
import { tellChoice } from './closed-choice';
import { isTyping } from './typed-ahead';

/** Letters for a closed choice. They belong together until one of them is this late. */
const pause = 1000;

interface Typing {
  choice: HTMLSelectElement;
  text: string;
  /** What the form holds, and hears nothing else until the typing has ended. */
  held: string;
  shown: string;
  timer?: ReturnType<typeof setTimeout>;
}

let typing: Typing | undefined;

/** Takes a letter for a closed choice, which shows the entry that is meant. Any other key ends the typing. */
export function typesChoice(event: KeyboardEvent): boolean {
  const { target: choice, key } = event;
  if (key === 'Shift' || key === 'CapsLock') return false;
  // A blank is a letter, too, but for the first: that one opens the list.
  const isLetter = isTyping(event) && (key !== ' ' || typing !== undefined);
  // Enter says that this is the entry. Otherwise, it opens the list.
  if (key === 'Enter' && typing) event.preventDefault();
  if (!isLetter || choice !== typing?.choice) endTypedChoice();
  if (!isLetter || !(choice instanceof HTMLSelectElement)) return false;
  event.preventDefault();
  if (!typing) {
    typing = { choice, text: '', held: choice.value, shown: choice.value };
    keepShown(typing);
  }
  typing.text += key;
  show(typing);
  clearTimeout(typing.timer);
  typing.timer = setTimeout(endTypedChoice, pause);
  return true;
}

/** Only now does the form hear of it: `ma` on the way to Maharashtra would empty what hangs on the state. */
export function endTypedChoice(): void {
  if (!typing) return;
  const ended = typing;
  show(ended);
  typing = undefined;
  clearTimeout(ended.timer);
  if (ended.shown !== ended.held) tellChoice(ended.choice);
}

function show(typed: Typing): void {
  const { choice, text } = typed;
  // A form that was drawn anew has put back what it holds.
  if (choice.value !== typed.shown) typed.held = choice.value;
  typed.shown = entryFor(choice, text)?.value ?? typed.held;
  choice.value = typed.shown;
}

function keepShown(kept: Typing): void {
  if (typing !== kept) return;
  if (kept.choice.value !== kept.shown) show(kept);
  requestAnimationFrame(() => keepShown(kept));
}

function entryFor({ options }: HTMLSelectElement, text: string): HTMLOptionElement | undefined {
  const sought = findable(text);
  return [...options].find(
    (option) =>
      !option.disabled && namesIn(option.text).some((name) => findable(name).startsWith(sought)),
  );
}

const findable = (text: string) => comparable(plainDigits(text)).trim();

/** How entries are written that have a code. Small letters make a word, unless there are only a few. */
const coded = [
  /^\[(.+?)\](.+)/,
  /^(\S{1,4}|[^\s\p{Ll}]+) [-:([][^\p{L}\p{N}]*(.+)/u,
  /^(.+) \(([^\s\p{Ll}]+)\)$/u,
];

/** The name and the code of "[MTR] Metres", "8471 (Computers)" or "Gujarat (24)"; any other text as it is. */
function namesIn(entry: string): string[] {
  const parts = coded.map((form) => form.exec(entry)).find((found) => found !== null);
  // In a tree of categories, dashes stand before the names.
  return [entry.replace(/^[^\p{L}\p{N}]+/u, ''), ...(parts?.slice(1) ?? [])];
}

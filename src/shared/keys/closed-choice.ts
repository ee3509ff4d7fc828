/**
 * An arrow that passes a closed choice would change it, and empty what hangs on it. It opens the list instead, and
 * only what is chosen there counts.
 */
export function openChoice(event: KeyboardEvent): void {
  const { target, key, ctrlKey, altKey, metaKey } = event;
  if (!(target instanceof HTMLSelectElement) || ctrlKey || altKey || metaKey) return;
  if (!/^(Arrow|Page|Home$|End$)/.test(key)) return;
  event.preventDefault();
  target.showPicker();
}

/** In the way in which the browser tells of one. */
export function tellChoice(choice: EventTarget): void {
  for (const name of ['input', 'change']) choice.dispatchEvent(new Event(name, { bubbles: true }));
}

/** Where the browser draws the list itself, and not the system. */
const isDrawn = !/Mac|iPhone|iPad|Android/.test(navigator.userAgent);

/**
 * Escape closes such a list, and takes the entry that is marked in it: a change like any other, but for the click
 * that follows what was chosen. Until that comes, nobody hears of the change.
 */
export function watchChoices(): void {
  let before = -1;
  let changed: HTMLSelectElement | undefined;

  const open = ({ target }: Event) => {
    if (target instanceof HTMLSelectElement) before = target.selectedIndex;
  };
  const hold = (event: Event) => {
    const { target, isTrusted } = event;
    if (!isTrusted || !(target instanceof HTMLSelectElement)) return;
    event.stopImmediatePropagation();
    if (changed) return;
    changed = target;
    setTimeout(() => {
      if (changed) changed.selectedIndex = before;
      changed = undefined;
    });
  };
  const choose = ({ target }: Event) => {
    // A quick click beside the list closes it as well.
    if (!changed || target !== changed) return;
    changed = undefined;
    tellChoice(target);
  };
  if (!isDrawn) return;
  for (const name of ['keydown', 'mousedown']) addEventListener(name, open, true);
  for (const name of ['input', 'change']) addEventListener(name, hold, true);
  addEventListener('click', choose, true);
}

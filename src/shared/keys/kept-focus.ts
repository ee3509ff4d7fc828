import { selectFigure } from './figures';
import { isCovered, topLayer } from './on-top';

/** Where the focus has been, the latest place last. The page itself stands for a press beside all fields. */
let places: HTMLElement[] = [];

/** Had the focus, and is off or gone. */
let lost: HTMLElement | undefined;

/**
 * The focus stays in what lies on top. When whatever has it goes, be it a sheet, a row or a button, it returns
 * to the place before. A button that is off while its work runs has it back afterwards, unless the user has
 * gone elsewhere. One handler watches the whole page.
 */
export function keepFocus(): void {
  let isPress = false;
  for (const name of ['mousedown', 'mouseup']) {
    document.addEventListener(name, ({ type }) => (isPress = type === 'mousedown'), true);
  }
  document.addEventListener('focusin', ({ target }) => {
    lost = undefined;
    if (!(target instanceof HTMLElement) || target !== document.activeElement) return;
    const top = topLayer();
    if (top && !isWithin(top, target)) focusOnTop();
    else if (target !== top) remember(target);
  });
  document.addEventListener('focusout', ({ target, relatedTarget }) => {
    if (relatedTarget || !(target instanceof HTMLElement)) return;
    if (isPress) {
      if (!isCovered()) remember(document.body);
      return;
    }
    // It may be on its way out of the page at this moment.
    queueMicrotask(() => {
      // A sheet that opens takes the focus away before it has it; but it cannot reach into a dialog.
      const isTaken = isShown(target) && !isOff(target) && !target.closest('dialog[open]');
      if (isTaken) return;
      lost = target;
      settle();
    });
  });
  new MutationObserver(settle).observe(document, {
    subtree: true,
    childList: true,
    attributeFilter: ['disabled', 'inert'],
  });
}

function settle(): void {
  if (!lost || document.activeElement !== document.body) return;
  if (isShown(lost) && isOff(lost)) return;
  // Until there is something to go to: the next step of the same sheet may still be read.
  if (focusOnTop() || !topLayer()) lost = undefined;
}

/** Leads to where the user was last in what lies on top, or to its first field. Answers whether anything has the focus. */
export function focusOnTop(): boolean {
  const top = topLayer();
  const area = top ?? document.getElementById('main-content') ?? document.body;
  const place = places.findLast((place) => {
    const isThere = place === document.body ? !isCovered() : isWithin(area, place);
    if (isThere) place.focus();
    return isThere && document.activeElement === place;
  });
  if (!place && top) focusFirst(top);
  return document.activeElement !== document.body;
}

const fields = '.nv-first, input, select, textarea, [data-autofocus]';

const typedInto = 'textarea, input:not([type=checkbox], [type=radio], [type=search])';

/** The main pointer is a finger: a field that is typed into calls up a keyboard over half of what is shown. */
export const hasFinger = () => matchMedia('(pointer: coarse)').matches;

/** What stands around the fields of a form, as its tabs do, comes after them. */
export function focusFirst(area: HTMLElement): void {
  const content = area.querySelector('[data-fields]') ?? area;
  if (content.querySelector(':focus')) return;
  const first = [...content.querySelectorAll<HTMLInputElement>(fields)].find(
    (field) => !field.disabled && !field.readOnly && field.tabIndex >= 0,
  );
  if (!first || (first.matches(typedInto) && hasFinger())) return;
  first.focus();
  selectFigure(first);
}

function remember(place: HTMLElement): void {
  places = [...places.filter((each) => each !== place && each.isConnected), place].slice(-30);
}

/** The browser itself keeps the focus in an open dialog, which may stand anywhere in the page. */
function isWithin(area: HTMLElement, place: HTMLElement): boolean {
  return area.contains(place) || place.closest('dialog[open]') !== null;
}

function isShown(element: HTMLElement): boolean {
  return element.isConnected && element.checkVisibility();
}

function isOff(element: HTMLElement): boolean {
  return element.matches(':disabled, [inert] *');
}

/**
 * Amount, quantity and rate fields start with a zero. So that nobody has to delete it first, such a
 * field is empty while it is typed into and gets its zero back when it is left empty. One that is marked
 * as staying empty gets no zero that it did not have. One handler watches the fields of the whole page.
 */

declare global {
  interface Window {
    __numericInputAutoZeroInitialized?: boolean;
  }
}

/** In fields named like these, a zero or nothing at all has a meaning of its own. */
const codeNames =
  /pincode|pin code|pin_code|zip|phone|mobile|sequence|seq_no|seq no|vounodigit|autostart|year/;
const codeLabels = /pincode|pin code|sequence|number of digits|auto start no/;

const rows = '.form-card-row, .form-grid-cell, .form-item, ion-item';
const rowLabels = '.form-row-label, .form-cell-label, ion-label, label';

const ownEvents = new WeakSet<Event>();

/** Tells such a zero, which comes and goes by itself, from what the user enters. */
export function isAutoZero(event: Event): boolean {
  return ownEvents.has(event);
}

export function isAutoZeroInput(element: unknown): element is HTMLInputElement {
  if (!(element instanceof HTMLInputElement) || element.readOnly || element.disabled) return false;
  const inputMode = element.getAttribute('inputmode')?.toLowerCase() ?? '';
  const isNumeric = element.type === 'number' || ['decimal', 'numeric'].includes(inputMode);
  if (!isNumeric || element.dataset.noAutoZero === 'true') return false;
  const { name, id, placeholder, className } = element;
  const names = [name, id, placeholder, className, element.getAttribute('aria-label')].join(' ');
  return !codeNames.test(names.toLowerCase()) && !codeLabels.test(labelOf(element));
}

function labelOf(input: HTMLInputElement): string {
  const rowLabel = input.closest(rows)?.querySelector(rowLabels);
  const labels = [...(input.labels ?? []), rowLabel];
  return labels
    .map((label) => label?.textContent ?? '')
    .join(' ')
    .toLowerCase();
}

/** Installs the handler, once for the page. */
export function initNumericInputAutoZero(): void {
  if (window.__numericInputAutoZeroInitialized) return;
  window.__numericInputAutoZeroInitialized = true;
  // While the event is on its way down, so that the screen's own handlers find the new value.
  document.addEventListener('focusin', ({ target }) => takeZeroAway(target), true);
  document.addEventListener('focusout', ({ target }) => giveZeroBack(target), true);
  // Enter may save what stands in the field, and leaves it where it is.
  document.addEventListener(
    'keydown',
    ({ key, target }) => {
      if (key !== 'Enter' || !(target instanceof HTMLInputElement) || target.value) return;
      giveZeroBack(target);
      target.select();
    },
    true,
  );
}

function takeZeroAway(field: EventTarget | null): void {
  if (!isAutoZeroInput(field)) return;
  if (!field.getAttribute('inputmode')) field.setAttribute('inputmode', 'decimal');
  const text = field.value.trim();
  if (text === '' || Number(text) !== 0) return;
  field.dataset.hadDefaultZero = 'true';
  field.dataset.zeroFormat = text;
  enterZero(field, '');
}

function giveZeroBack(field: EventTarget | null): void {
  if (!(field instanceof HTMLInputElement)) return;
  // A field may have been locked by a save since its zero was taken.
  const { hadDefaultZero, staysEmpty } = field.dataset;
  if (!hadDefaultZero && (staysEmpty || !isAutoZeroInput(field))) return;
  if (field.value.trim() === '') enterZero(field, field.dataset.zeroFormat ?? '0');
  delete field.dataset.hadDefaultZero;
  delete field.dataset.zeroFormat;
}

/**
 * Writes as if the user had typed. React puts a setter of its own on each field and overlooks changes
 * made through it, hence the one of the element's class.
 */
export function enter(
  field: HTMLInputElement,
  text: string,
  event = new Event('input', { bubbles: true }),
): void {
  const setter = Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')?.set;
  setter?.call(field, text);
  field.dispatchEvent(event);
}

function enterZero(field: HTMLInputElement, text: string): void {
  const event = new Event('input', { bubbles: true });
  ownEvents.add(event);
  enter(field, text, event);
}

/** Tells the form around of an entry that no field of the browser has taken, in the way in which those do. */
export function tellEntry(place: Element | null): void {
  place?.dispatchEvent(new Event('input', { bubbles: true }));
}

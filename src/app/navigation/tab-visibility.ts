/** How far an area is scrolled, in pixels. */
export interface ScrollState {
  position: number;
  /** How far it can be scrolled. */
  range: number;
}

export interface TabVisibility {
  /** Nothing said, the tabs stay as they are. */
  isHidden?: boolean;
  /** What the next state is compared with. */
  seen?: ScrollState;
}

const atTop = 10;
const shortestMove = 6;
/** The tabs make way only near the end of a screen. */
const nearEnd = 500;
/** Without the tabs, all of a shorter one is in sight: nothing would scroll to bring them back. */
const shortestRange = 100;

export function tabsAfterScroll(seen: ScrollState | undefined, now: ScrollState): TabVisibility {
  const { position, range } = now;
  if (range <= 0) return { seen };
  if (!seen) return { seen: now };
  if (position <= atTop) return { isHidden: false, seen: now };
  // An area also moves by itself when the tabs come or go, and with them its height changes.
  if (range !== seen.range) return { seen: now };
  const move = position - seen.position;
  if (Math.abs(move) < shortestMove) return { seen };
  if (move < 0) return { isHidden: false, seen: now };
  const makesWay = range - position <= nearEnd && range >= shortestRange;
  return makesWay ? { isHidden: true, seen: now } : { seen: now };
}

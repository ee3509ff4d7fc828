const noonOfTheFlows = Date.parse('2026-12-31T12:00:00+05:30');

/**
 * How far the clock of the flows is from the true one. The sample books end with today, and most of what a
 * flow looks for hangs on the day: on the first of April a firm has next to nothing. So all flows run on one
 * day, whenever they are started.
 */
export function clockOffset(): number {
  process.env.NORVANE_TEST_CLOCK ??= String(noonOfTheFlows - Date.now());
  return Number(process.env.NORVANE_TEST_CLOCK);
}

/** For this process, or for a page: there the function arrives without anything around it. */
export function moveClock(offset: number): void {
  const trueNow = Date.now;
  const now = () => trueNow() + offset;
  globalThis.Date = new Proxy(Date, {
    construct: (target, given, wanted) =>
      Reflect.construct(target, given.length > 0 ? given : [now()], wanted),
    get: (target, member) => (member === 'now' ? now : Reflect.get(target, member)),
  });
}

/*
 * Drives FigureRun through landings, saves, failures and passing time, with a clock, a store and a
 * service that the tests control. Each test opens a run, settles readings by name and compares two
 * things: the states on show and the list of names asked for. That list grows as soon as a reading
 * begins, so it shows both the order and the number of requests.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { isSavedSince } from '@/shared/last-save';
import { FigureRun, type KeptFigure } from './figure-run';

// Nothing counts as saved unless a test says so; the age and the day of a figure then decide
// alone.
vi.mock('@/shared/last-save', () => ({ isSavedSince: vi.fn(() => false) }));

type Name = 'dues' | 'bank' | 'sales' | 'stock';
const names: readonly Name[] = ['dues', 'bank', 'sales', 'stock'];
const minute = 60_000;

const on = (day: string) => ({ day, isToday: true, fyStart: '', fyEnd: '' });
const today = on('2027-01-01');

/** A service that answers when it is told to, and a store that outlives the page. */
function setUp() {
  const asked: Name[] = [];
  // One entry for each name: a second reading of the same figure replaces the first, so settle
  // reaches the latest one.
  const answers: { [name: string]: { resolve: (value: number) => void; reject: () => void } } = {};
  const source = (name: Name) => ({
    isDaily: name === 'stock',
    read: () =>
      new Promise<number>((resolve, reject) => {
        asked.push(name);
        answers[name] = { resolve, reject: () => reject(new Error('Server Error')) };
      }),
  });
  // Stock alone is daily, which is why it parts from the other three in the expectations below.
  const sources = {
    dues: source('dues'),
    bank: source('bank'),
    sales: source('sales'),
    stock: source('stock'),
  };
  const store = new Map<Name, KeptFigure<number>>();
  // Each call makes a new run over the same store, as when the page is loaded again.
  const landing = () =>
    new FigureRun<Record<Name, number>>(sources, {
      read: (name) => store.get(name),
      write: (name, kept) => void store.set(name, kept),
    });
  const settle = async (name: Name, value?: number) => {
    // Settling without a value makes the reading fail.
    if (value === undefined) answers[name]?.reject();
    else answers[name]?.resolve(value);
    // Moves the clock by nothing, but lets the waiting promises run, so the state is set and the
    // next reading has begun before the test goes on.
    await vi.advanceTimersByTimeAsync(0);
  };
  return { asked, landing, settle };
}

beforeEach(() => {
  // The clock stands still too, so a figure ages only by what a test advances.
  vi.useFakeTimers({ now: Date.parse('2027-01-01T10:00:00+05:30') });
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.mocked(isSavedSince).mockReturnValue(false);
});

test('two are read at a time, and leaving ends what has not begun', async () => {
  const { asked, landing, settle } = setUp();
  const run = landing();
  run.open(names, today);
  // Both places are taken; sales follows only once bank has made room.
  expect(asked).toEqual(['dues', 'bank']);
  await settle('bank', 2);
  expect(asked).toEqual(['dues', 'bank', 'sales']);
  run.leave();
  // The answer is still kept after leaving, but with no names wanted it does not start stock.
  await settle('dues', 1);
  expect(asked).toHaveLength(3);

  // What was under way is there for the next landing.
  run.open(names, today);
  expect(run.states()).toMatchObject({
    dues: { figure: { value: 1 }, status: 'read' },
    sales: { status: 'waiting' },
    stock: { status: 'waiting' },
  });
  // Dues and bank are new enough and sales is still under way, so stock alone is asked for.
  expect(asked).toEqual(['dues', 'bank', 'sales', 'stock']);
});

test.each<[string, number, boolean, string, Name[]]>([
  ['four minutes later', 4, false, today.day, []],
  ['six minutes later', 6, false, today.day, ['dues', 'bank', 'sales']],
  ['after a save', 1, true, today.day, ['dues', 'bank', 'sales']],
  ['on another day', 1, false, '2027-01-02', [...names]],
])(
  '%s, a new page shows the old figures and reads what may have changed',
  async (_, minutes, isSaved, day, again) => {
    const { asked, landing, settle } = setUp();
    landing().open(names, today);
    for (const [at, name] of names.entries()) await settle(name, at);
    // Emptied in place, because the sources go on pushing into this very array.
    asked.length = 0;
    await vi.advanceTimersByTimeAsync(minutes * minute);
    // Whether something was saved matters while open decides what is due, so the answer is set
    // just around that call.
    vi.mocked(isSavedSince).mockReturnValue(isSaved);
    const run = landing();
    run.open(names, on(day));
    vi.mocked(isSavedSince).mockReturnValue(false);
    // The old values stay on show even for those that are being read again.
    expect(names.map((name) => run.states()[name].figure?.value)).toEqual([0, 1, 2, 3]);
    expect(names.filter((name) => run.states()[name].status === 'waiting')).toEqual(again);
    // Each answer makes room for the next in the queue. For names not asked again this resolves a
    // promise that is already settled, which does nothing.
    for (const name of names) await settle(name, 9);
    expect(asked).toEqual(again);
  },
);

test('what could not be read keeps its older figure; long work is not tried again that day unasked', async () => {
  const { asked, landing, settle } = setUp();
  const run = landing();
  const wanted = ['sales', 'stock'] as const;
  run.open(wanted, today);
  await settle('sales', 1);
  await settle('stock');
  // Past the five minutes in which a figure holds, so sales is due; stock has failed and is passed
  // over.
  await vi.advanceTimersByTimeAsync(6 * minute);
  run.look(today);
  await settle('sales');
  expect(run.states()).toMatchObject({
    sales: { figure: { value: 1 }, status: 'failed' },
    stock: { status: 'failed' },
  });
  // Whoever goes on working is not to ask a failing service at every press.
  run.look(today);
  expect(asked).toEqual(['sales', 'stock', 'sales']);

  // Opening gives sales another try, as its figure is too old. The failure of stock was stored
  // with its day, so it stays failed until again is called.
  const later = landing();
  later.open(wanted, today);
  expect(asked).toEqual(['sales', 'stock', 'sales', 'sales']);
  expect(later.states().stock.status).toBe('failed');
  later.again('stock');
  await settle('stock', 2);
  expect(later.states().stock).toMatchObject({ figure: { value: 2 }, status: 'read' });
});

test('a figure that was on its way during a save is read once more', async () => {
  const { asked, landing, settle } = setUp();
  const run = landing();
  run.open(['dues'], today);
  run.leave();
  // Dues is still under way from before the save, so opening puts it in the queue without starting
  // a second request beside the first.
  vi.mocked(isSavedSince).mockReturnValue(true);
  run.open(['dues'], today);
  vi.mocked(isSavedSince).mockReturnValue(false);
  await settle('dues', 1);
  // The first answer is shown at once, but the status stays waiting because the name is still in
  // the queue.
  expect(run.states().dues).toMatchObject({ figure: { value: 1 }, status: 'waiting' });
  await settle('dues', 2);
  expect(run.states().dues).toMatchObject({ figure: { value: 2 }, status: 'read' });
  expect(asked).toEqual(['dues', 'dues']);
});

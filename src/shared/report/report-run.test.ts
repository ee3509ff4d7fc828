/*
 * Drives `ReportRun` without a screen. `openRun` opens a run on a small report whose `load` puts
 * its requests into `asked`, where they stay open until a test answers or fails them by hand, in
 * whatever order it needs. What the run then holds is read from `state()`, and what the user was
 * told from the replaced `notify`. `asked` and the calls of `notify` are shared by all runs within
 * a test, so counts go on across a second `openRun`; they start anew before the next test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { ApiError } from '@/core/api-types';
import { notify } from '../feedback';
import { periodInOrder, type ReportPeriod, type ReportStart } from './report-filters';
import { type ReadReport, ReportRun } from './report-run';

// Vitest lifts this above the imports, so `ReportRun` gets the replaced `notify` too and `told`
// can read its calls.
vi.mock('../feedback', () => ({ notify: vi.fn() }));

interface Filters extends ReportPeriod {
  month: string;
  group: string;
  view: string;
  days: string;
}

/**
 * One call of `load`. Both ways of settling it also wait until the run has taken the result in, so
 * a test may look at the state right after them.
 */
interface Asked {
  filters: Filters;
  search: string;
  answer(text: string): Promise<void>;
  fail(status: number): Promise<void>;
}

let asked: Asked[];
/**
 * The cast hides `undefined`: call it once something has been asked.
 */
const newest = () => asked.at(-1) as Asked;
const told = () => vi.mocked(notify).mock.calls.map(([text]) => text);
/** An answer is drawn after a pause. */
const settled = () => new Promise((done) => setTimeout(() => setTimeout(done)));

/**
 * The report's `start` ignores what it is given, so empty parts are enough.
 */
const start = { address: {}, period: {}, year: {} } as ReportStart;

const report: ReadReport<Filters, string> = {
  title: 'Day Book',
  texts: {},
  filters: {
    start: () => ({
      from_date: '2026-04-01',
      to_date: '2026-04-30',
      month: '',
      group: '',
      view: 'days',
      days: '30',
    }),
    hasPeriod: true,
    // An emptied month yields no dates, and those that stand are kept. The month '2026-06' yields
    // 2026-06-01 to 2026-06-28.
    follow: (_, { month }) => (month ? { from_date: `${month}-01`, to_date: `${month}-28` } : {}),
    onLoad: ({ days }) => ({ days: days || '30' }),
    loadAtOnce: ['month', 'group'],
    drawAtOnce: ['view'],
  },
  load: (filters, search) =>
    new Promise((resolve, reject) => {
      // This runs while `load` is being called, before its first wait. So `asked` has grown by the
      // time `change` or `submit` returns, and tests can count without waiting.
      asked.push({
        filters,
        search,
        async answer(text) {
          resolve(text);
          await settled();
        },
        async fail(status) {
          reject(new ApiError(`Refused with ${status}`, { status }));
          await settled();
        },
      });
    }),
  failures: { 403: { text: 'Not for you.' }, 404: { leadsTo: '/reports' } },
};

/**
 * `rules` replace single filter rules of the report; `given` are the values that go before its
 * start values. The first request has been made on return, but not answered, unless `startWith` is
 * still pending.
 */
async function openRun(rules: Partial<typeof report.filters> = {}, given?: Partial<Filters>) {
  const run = new ReportRun({ ...report, filters: { ...report.filters, ...rules } }, start, given);
  const close = run.open();
  await settled();
  return Object.assign(run, { close });
}

beforeEach(() => {
  asked = [];
  vi.mocked(notify).mockClear();
});

test('a month sets both dates and loads once; a view draws the answer anew and asks nothing', async () => {
  const run = await openRun();
  await newest().answer('April');
  run.change({ month: '2026-06' });
  // One request is from opening, one from the month. Both dates moved in the same change, so they
  // add none.
  expect(asked).toHaveLength(2);
  expect(newest().filters).toMatchObject({ from_date: '2026-06-01', to_date: '2026-06-28' });
  run.change({ view: 'months' });
  // June is still being read. The new view is laid over April's rows, which keep the dates they
  // were asked with.
  expect(run.state().loaded).toMatchObject({
    answer: 'April',
    filters: { view: 'months', from_date: '2026-04-01' },
  });
  run.change({ view: 'weeks' });
  await newest().answer('June');
  // June was asked for with the view 'days'. The answer takes on the view as it is on arrival, but
  // the dates of its request.
  expect(run.state().loaded?.filters).toMatchObject({ view: 'weeks', from_date: '2026-06-01' });
  expect(asked).toHaveLength(2);
});

test('a month that follows the dates waits with them for "Load"', async () => {
  const run = await openRun({ follow: () => ({ month: '2026-06' }) });
  run.change({ from_date: '2026-06-01' });
  // `month` loads at once when it is changed itself. Here it only comes along with `from_date`,
  // and `change` goes by the keys it was handed.
  expect(run.state().filters.month).toBe('2026-06');
  expect(asked).toHaveLength(1);
});

test('only the newest answer counts, and none after the report was closed', async () => {
  const run = await openRun();
  run.change({ group: '7' });
  await asked[1]?.answer('group 7');
  // The older request answers last. Its number is no longer the newest, so it is dropped.
  await asked[0]?.answer('all groups');
  expect(run.state()).toMatchObject({ loaded: { answer: 'group 7' }, isLoading: false });
  void run.load();
  // Closing counts the number up as a new request would, which makes the pending one outdated: its
  // failure is neither kept nor told.
  run.close();
  await newest().fail(500);
  expect(told()).toEqual([]);
});

test('further start values are read before anything is asked, and give way to what was typed', async () => {
  let answer = (_: Partial<Filters>) => {};
  const startWith = () =>
    new Promise<Partial<Filters>>((resolve) => {
      answer = resolve;
    });
  const run = await openRun({ startWith }, { view: 'months' });
  run.change({ month: '2026-06' });
  // Until the start values are complete, `load` returns early. The request at the end of opening
  // makes up for both the month and the "Load".
  run.submit();
  expect(asked).toEqual([]);
  answer({ group: '7', from_date: '2026-01-01', view: 'days' });
  await settled();
  expect(asked).toHaveLength(1);
  // Only `group` comes from the further values. `view` was given and `from_date` came with the
  // typed month, and what was entered is laid on top.
  expect(newest().filters).toMatchObject({ group: '7', from_date: '2026-06-01', view: 'months' });

  vi.spyOn(console, 'warn').mockReturnValue();
  await openRun({ startWith: () => Promise.reject(new Error('down')) });
  expect(asked).toHaveLength(2);
  expect(newest().filters.group).toBe('');
});

test('dates in the wrong order are marked, and told unless they are being typed', async () => {
  const run = await openRun();
  run.change({ to_date: '2026-03-01' });
  // Dates wait for "Load", so nothing has checked them yet.
  expect(run.state().isRefused).toBe(false);
  run.submit();
  run.change({ group: '7' });
  expect(run.state().isRefused).toBe(true);
  // Told once for "Load" and once for the group, since the user was then looking at another field
  // than the dates.
  expect(told()).toEqual([periodInOrder.message, periodInOrder.message]);
  run.change({ month: '2026-06' });
  expect(run.state().isRefused).toBe(false);
  expect(asked).toHaveLength(2);

  const typing = await openRun({ loadAtOnce: ['from_date', 'to_date', 'group'] });
  typing.change({ from_date: '2027-01-01' });
  // Here the dates load at once. The refusal is on `to_date`, but `from_date` counts as the same
  // field, so it is marked without a notice.
  expect(typing.state().isRefused).toBe(true);
  expect(told()).toHaveLength(2);
  typing.change({ group: '7' });
  expect(told()).toHaveLength(3);
  expect(asked).toHaveLength(3);
});

test('"Load" alone puts the filters right; another load asks with them as they are', async () => {
  const run = await openRun();
  run.change({ days: '' });
  void run.load({ search: 'asha' });
  expect(newest()).toMatchObject({ filters: { days: '' }, search: 'asha' });
  run.submit();
  // `submit` names no search, so the last one, 'asha', is kept.
  expect(newest()).toMatchObject({ filters: { days: '30' }, search: 'asha' });
  expect(run.state().filters.days).toBe('30');
  expect(run.entered()).toMatchObject({ days: '30' });
});

test('a search goes on within the reading that it searches, also one that nobody waited for', async () => {
  const run = await openRun();
  await newest().answer('April');
  const first = run.state().loaded?.reading;
  void run.load({ search: 'asha' });
  void run.load({ search: '' });
  await newest().answer('April again');
  // Opening was reading 1. A load that names a search, even an empty one, does not count up, so
  // the answer still belongs to reading 1.
  expect(run.state().loaded).toMatchObject({ answer: 'April again', reading: first });
  void run.load();
  void run.load({ search: 'asha' });
  await newest().answer('Asha');
  // The plain load counted up to 2 and was overtaken unanswered. The search after it carries the
  // 2, as its rows are no longer those of reading 1.
  expect(run.state().loaded?.reading).not.toBe(first);
});

test('what is entered after a load that failed outlives the next one that nobody asked for', async () => {
  const run = await openRun();
  await newest().answer('April');
  const before = run.state().loaded?.reading;
  void run.load();
  await newest().fail(500);
  run.renew();
  await newest().answer('April, with what came since');
  // The failed load had counted up to 2. Its failure sets the count back to the 1 of the rows
  // still on screen, and `renew` goes on with that.
  expect(run.state().loaded?.reading).toBe(before);
});

test.each([
  [500, 'April', { text: 'Refused with 500', mayRetry: true }],
  [403, undefined, { text: 'Not for you.', mayRetry: false }],
  [404, undefined, { text: 'Refused with 404', leadsTo: '/reports' }],
])('a failure with status %i leaves %s on screen', async (status, answer, trouble) => {
  const run = await openRun();
  await newest().answer('April');
  void run.load();
  await newest().fail(status);
  // 500 has no entry under `failures`, so the rows stay and a retry is offered. 403 and 404 have
  // one, which takes the rows away; without a text of its own, 404 shows that of the error.
  expect(run.state().loaded?.answer).toBe(answer);
  expect(run.state()).toMatchObject({ trouble, isLoading: false });
  expect(told()).toEqual([trouble.text]);
});

test('unasked, a report is read with what it shows, and not while other filters wait', async () => {
  const run = await openRun();
  await newest().answer('April');
  run.renew();
  expect(run.state()).toMatchObject({ isLoading: false, loaded: { answer: 'April' } });
  await newest().answer('April, with what came since');
  expect(run.state().loaded?.answer).toBe('April, with what came since');
  run.change({ to_date: '2026-04-15' });
  run.renew();
  // The changed date waits for "Load", so the rows are outdated and `renew` does nothing. The two
  // requests are the opening and the first `renew`.
  expect(asked).toHaveLength(2);
});

test.each([404, 500])(
  'what nobody asked for takes nothing away by failing with %i',
  async (status) => {
    const run = await openRun();
    await newest().answer('April');
    run.renew();
    // For an unasked reading `failures` is not looked at, so even 404 leads nowhere and leaves the
    // rows.
    await newest().fail(status);
    expect(run.state().loaded?.answer).toBe('April');
    expect(run.state().trouble).toEqual({
      text: `Refused with ${status}`,
      mayRetry: true,
      isUntold: true,
    });
    expect(told()).toEqual([]);
    run.renew();
    await newest().answer('April, with what came since');
    expect(run.state().trouble).toBeUndefined();
  },
);

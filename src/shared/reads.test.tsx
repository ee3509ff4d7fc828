// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { flushSync } from 'react-dom';
import { createRoot, type Root } from 'react-dom/client';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import type { ReadOptions } from '@/core/api-types';
import { type RecordRead, type RowsRead, useCatalogue, useRecord, useRows } from './reads';
import { invalidate, queryClient, readAllAnew } from './remembered';

/**
 * A request that was sent. It stays open until the test calls `answer`, so the test decides in
 * which order answers arrive.
 */
interface Asked {
  url: URL;
  answer: (body: unknown, status?: number) => void;
}

let root: Root;
let asked: Asked[];
/**
 * How many of `asked` were handed out by `nextRequest`.
 */
let taken: number;
let record: RecordRead<{ name: string }>;
let list: RowsRead<{ id: number }>;
let choices: RecordRead<unknown[]>;

/**
 * Leaves the result of its latest render in `record`, where the test can read it outside React.
 */
function Record({ path, options }: { path?: string; options?: ReadOptions }) {
  record = useRecord(path, {}, options);
  return null;
}

function Choices({ path = 'parties', isOpening }: { path?: string; isOpening?: boolean }) {
  choices = useCatalogue(path, {}, { isOpening });
  return null;
}

function Rows({ search }: { search: string }) {
  list = useRows('parties', { search });
  return null;
}

/**
 * Rendered at once, so that the next line of a test sees the result. The root stays the same: a
 * component shown again with other props keeps its state, and `show(null)` unmounts it.
 */
const show = (screen: React.ReactNode) =>
  flushSync(() =>
    root.render(<QueryClientProvider client={queryClient}>{screen}</QueryClientProvider>),
  );
const until = (check: () => void) => vi.waitFor(check, { timeout: 5000, interval: 1 });
/** In which something unwanted could happen. */
const moment = () => new Promise((resolve) => setTimeout(resolve, 5));
/**
 * Hands out each request once, in the order of sending, and waits for one that is still to come.
 * One that a test leaves unanswered has to be taken as well, or the next call would return it.
 */
const nextRequest = async () => {
  await until(() => expect(asked.length).toBeGreaterThan(taken));
  taken += 1;
  return asked[taken - 1] as Asked;
};
const named = (name: string) => ({ status: true, data: { name } });

// The client, the query cache and the local storage outlive a test, so what one has read would
// otherwise answer the next.
beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  localStorage.clear();
  queryClient.clear();
  apiClient.forgetReads();
  apiClient.setFirmId(1);
  Object.assign(apiClient, { openYear: '' });
  asked = [];
  taken = 0;
  vi.stubGlobal('fetch', (address: string | URL) => {
    return new Promise<Response>((resolve) => {
      asked.push({
        url: new URL(String(address)),
        answer: (body, status = 200) => resolve(new Response(JSON.stringify(body), { status })),
      });
    });
  });
  root = createRoot(document.createElement('div'));
});

afterEach(() => {
  root.unmount();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

test('a late answer does not land under another record', async () => {
  show(<Record path="parties/1" />);
  const first = await nextRequest();
  show(<Record path="parties/2" />);
  (await nextRequest()).answer(named('Second'));
  await until(() => expect(record.data).toEqual({ name: 'Second' }));
  first.answer(named('First'));
  // Without this wait the check would pass before the late answer had a chance to do harm.
  await moment();
  expect(record.data).toEqual({ name: 'Second' });
});

// Firm and year are part of the key under which an answer is remembered, so the same path becomes
// another query.
test.each([
  ['firm', () => apiClient.setFirmId(2)],
  ['year', () => Object.assign(apiClient, { openYear: '2023-2024' })],
])('another %s never sees the rows of the one before', async (_, openOther) => {
  show(<Record path="parties/1" />);
  (await nextRequest()).answer(named('Of the first'));
  await until(() => expect(record.data).toEqual({ name: 'Of the first' }));
  openOther();
  // The key is built while rendering, so the change takes effect with the next render.
  show(<Record path="parties/1" />);
  expect(record).toMatchObject({ data: undefined, isLoading: true });
  (await nextRequest()).answer(named('Of the other'));
  await until(() => expect(record.data).toEqual({ name: 'Of the other' }));
});

test('what was written to under another path has no copy from before to stand in for it', async () => {
  show(<Record path="purchase-orders/1" />);
  (await nextRequest()).answer(named('Before'));
  await until(() => expect(record.data).toEqual({ name: 'Before' }));
  const copies = () => Object.keys(localStorage).filter((key) => key.startsWith('nv_cache_'));
  // Makes sure that there was a copy; otherwise its absence below would prove nothing.
  expect(copies()).toHaveLength(1);
  // Not awaited: the copies have to be gone as soon as the call returns.
  void invalidate('purchase-orders');
  expect(copies()).toEqual([]);
});

test('a strict read tells its failure, and reads afresh for each opening', async () => {
  const strict = { strict: true };
  show(<Record path="parties/3" options={strict} />);
  (await nextRequest()).answer({ status: false, message: 'Not found' }, 404);
  await until(() => expect(record.error?.message).toBe('Not found'));
  // The key is unchanged, so the second answer clears the error of the first.
  record.again();
  (await nextRequest()).answer(named('Before'));
  await until(() => expect(record).toMatchObject({ error: null, data: { name: 'Before' } }));

  // Somebody else's write must not overwrite the form that is being filled.
  const reads = asked.length;
  await invalidate('parties');
  await moment();
  // Counted after a pause, since a repeated reading would show only as one more request.
  expect(asked).toHaveLength(reads);

  // The component stays mounted and keeps its `useId`, so the key will be the same again. What
  // makes the next opening start empty is `gcTime: 0`, which drops the answer once no one looks at
  // it.
  show(<Record options={strict} />);
  // Even with a `gcTime` of 0 the query is dropped by a timer, not at once.
  await moment();
  show(<Record path="parties/3" options={strict} />);
  expect(record).toMatchObject({ data: undefined, isLoading: true });
  (await nextRequest()).answer(named('After'));
  await until(() => expect(record.data).toEqual({ name: 'After' }));
});

test('a record that was written to is forgotten once it is out of sight, others are not', async () => {
  for (const path of ['parties/1', 'items/2']) {
    show(<Record path={path} />);
    (await nextRequest()).answer(named('Before'));
    await until(() => expect(record.data).toEqual({ name: 'Before' }));
  }
  // Awaited only further down: it cannot end before the request that it sends is answered.
  const saved = apiClient.put('parties/1', {});
  (await nextRequest()).answer({ status: true });
  await saved;
  show(<Record path="parties/1" />);
  // `items/2` was on screen during the write, so nothing held on to this record.
  expect(record.data).toBeUndefined();
  (await nextRequest()).answer(named('After'));
  await until(() => expect(record.data).toEqual({ name: 'After' }));

  const changed = apiClient.put('parties/1', {});
  (await nextRequest()).answer({ status: true });
  await changed;
  // What is being looked at stays until it has been read anew.
  expect(record.data).toEqual({ name: 'After' });
  show(<Record path="items/2" />);
  expect(record.data).toEqual({ name: 'Before' });
  // The record left the screen before any new answer to it had come, so the old one is not shown
  // again.
  show(<Record path="parties/1" />);
  expect(record.data).toBeUndefined();
});

test('a record that is being read anew when it leaves the screen does not come back as it was', async () => {
  show(<Record path="parties/1" />);
  (await nextRequest()).answer(named('Before'));
  await until(() => expect(record.data).toEqual({ name: 'Before' }));
  record.again();
  // Taken but never answered, so the reading is still under way when the record leaves the screen.
  await nextRequest();
  show(<Record path="parties/2" />);
  show(<Record path="parties/1" />);
  expect(record.data).toBeUndefined();
});

test('nor does one whose reading was overtaken by a write', async () => {
  show(<Record path="parties/1" />);
  // Sent before the write and answered after it, so it may tell of the state before.
  const before = await nextRequest();
  const saved = apiClient.put('parties/1', {});
  (await nextRequest()).answer({ status: true });
  await saved;
  before.answer(named('Before'));
  // The late answer is shown for want of a better one, but it is not kept for the next showing.
  await until(() => expect(record.data).toEqual({ name: 'Before' }));
  show(<Record path="parties/2" />);
  show(<Record path="parties/1" />);
  expect(record.data).toBeUndefined();
});

test('choices that cannot be read are known to be missing, and those read before stay', async () => {
  // A stored copy of the first page. The failure below must give an empty list and not this row.
  localStorage.setItem('nv_cache__api_v1_parties', '[{"id":1}]');
  show(<Choices />);
  (await nextRequest()).answer({ message: 'Down' }, 500);
  await until(() => expect(choices).toMatchObject({ data: [], error: { message: 'Down' } }));
  choices.again();
  (await nextRequest()).answer({ data: [{ id: 1 }, { id: 2 }] });
  await until(() => expect(choices).toMatchObject({ data: [{ id: 1 }, { id: 2 }], error: null }));
  choices.again();
  (await nextRequest()).answer({}, 500);
  await until(() => expect(choices.error).not.toBeNull());
  // A failed repetition leaves the data of the query in place; the empty list stands in only where
  // nothing was read before.
  expect(choices.data).toHaveLength(2);
});

test('choices are read once for a form that opens, and the remembered ones anew when it stands', async () => {
  show(<Choices isOpening />);
  (await nextRequest()).answer({ data: [{ id: 1 }] });
  await until(() => expect(choices.data).toEqual([{ id: 1 }]));
  show(<Choices isOpening={false} />);
  show(null);
  // The list is out of date from here on, yet a form that opens takes it as it is: `enabled` is
  // false while there is data.
  await invalidate('parties');
  show(<Choices isOpening />);
  await moment();
  expect(choices).toMatchObject({ data: [{ id: 1 }], isLoading: false });
  expect(asked).toHaveLength(1);

  // With `isOpening` false the query is enabled again, and as the list was invalidated, it is
  // read.
  show(<Choices isOpening={false} />);
  (await nextRequest()).answer({ data: [{ id: 1 }, { id: 2 }] });
  await until(() => expect(choices.data).toHaveLength(2));
});

// Here the service answers by itself and counts its requests. Going through all 600 records takes
// 4 of them; a reading that finds its first answer unchanged stops after 1 and serves the rows it
// knows.
describe('a list of many pages that was read a moment ago', () => {
  let total: number;
  let firstName: string;
  let requests: number;
  /** For which the service waits with what it is asked from now on. */
  let delay: Promise<void> | undefined;

  beforeEach(() => {
    // Only the date is faked, so that a list can age at will while `moment` still waits on a real
    // timer.
    vi.useFakeTimers({ toFake: ['Date'] });
    [total, firstName, requests, delay] = [600, 'Asha', 0, undefined];
    // Takes the place of the outer stub, so `asked` and `nextRequest` see nothing of these tests.
    // Writes are answered before the counter and do not count.
    vi.stubGlobal('fetch', async (address: string | URL, { method = 'GET' } = {}) => {
      if (method !== 'GET') return Response.json({ status: true });
      requests += 1;
      // A request waits for the promise that is set when it arrives; setting another one later
      // does not release it.
      await delay;
      const { searchParams } = new URL(String(address));
      const [page, size] = [searchParams.get('page') ?? 1, searchParams.get('per_page') ?? 25].map(
        Number,
      ) as [number, number];
      // Only the first record has a name, so a change of `firstName` alters that one and leaves
      // the total as it was.
      const rows = Array.from({ length: total }, (_, id) => ({ id, name: id ? '' : firstName }));
      // Pages count from 1: page 2 of 100 rows is `slice(100, 200)`.
      const data = rows.slice((page - 1) * size, page * size);
      const meta = { total, page, per_page: size, last_page: Math.ceil(total / size), offset: 0 };
      return Response.json({ status: true, data, meta });
    });
  });

  afterEach(() => void vi.useRealTimers());

  // Opens the list anew and returns how many requests that took. Unmounting first makes it a new
  // opening, and the length shows that a reading cut short still yields every row.
  const read = async (path?: string) => {
    show(null);
    const before = requests;
    show(<Choices path={path} />);
    await until(() => expect(choices.isReading).toBe(false));
    expect(choices.data).toHaveLength(total);
    return requests - before;
  };

  // The number is what the second reading takes after `happen`: 1 when the known rows still hold,
  // 4 when all pages are read again.
  test.each<[string, number, () => unknown]>([
    ['is not read to its end', 1, () => {}],
    ['is, when the service has more records', 4, () => (total += 1)],
    ['is, when another record is the first', 4, () => (firstName = 'Bina')],
    ['is, after a minute', 4, () => vi.setSystemTime(Date.now() + 60_000)],
    ['is, after a write to it', 4, () => apiClient.put('parties/7', {})],
    ['is, after a new price', 4, () => apiClient.post('items/7/price-effects', {})],
    ['is, after a write to what it tells about', 4, () => apiClient.put('groups/7', {})],
    ['is not, after an invoice', 1, () => apiClient.post('sales-invoices', {})],
  ])('%s', async (_, expected, happen) => {
    expect(await read()).toBe(4);
    await happen();
    expect(await read()).toBe(expected);
  });

  test('is, while only a reading that was given up has ended since a write', async () => {
    await read();
    await apiClient.put('parties/7', {});
    // Opens the list with an answer that is held back, then moves the clock on by 4 seconds, so
    // that the next opening gives this reading up instead of joining it. Two calls make 8 seconds,
    // well under the minute after which a list is read again anyway.
    const openAgain = async (answered: Promise<void>) => {
      delay = answered;
      show(null);
      show(<Choices />);
      await moment();
      delay = undefined;
      vi.setSystemTime(Date.now() + 4000);
    };
    // The promise below puts its own function here as it is created, before `openAgain` runs.
    let answer = () => {};
    await openAgain(new Promise((answered) => (answer = answered)));
    await openAgain(new Promise(() => {}));
    // Ends the first of the two readings, which the second has replaced. Its end must not make the
    // rows from before the write count as current.
    answer();
    await moment();
    expect(await read()).toBe(4);
  });

  // Nothing happens between the two readings, and the second still goes through all pages: known
  // rows are reused for masters alone.
  test('is, where it tells what is open', async () => {
    expect(await read('tax-payments/unsettled')).toBe(4);
    expect(await read('tax-payments/unsettled')).toBe(4);
  });
});

test('an answer from before a write does not count after it', async () => {
  show(<Record path="parties/3" />);
  const before = await nextRequest();
  // The reading after the write is answered here without `fetch`, while the first request stays
  // open.
  vi.spyOn(apiClient, 'get').mockResolvedValue({ name: 'New' });
  await invalidate('parties');
  await until(() => expect(record.data).toEqual({ name: 'New' }));
  // The older answer comes last and must still lose.
  before.answer(named('Old'));
  await moment();
  expect(record.data).toEqual({ name: 'New' });
});

test('pages are appended until the last one, without repeating a row that moved on', async () => {
  const page = (ids: number[], number: number) => ({
    status: true,
    data: ids.map((id) => ({ id })),
    meta: { total: 4, page: number, per_page: 25, last_page: 2, offset: 0 },
  });
  show(<Rows search="sh" />);
  (await nextRequest()).answer(page([4, 3], 1));
  await until(() => expect(list).toMatchObject({ hasMore: true, total: 4 }));
  void list.loadMore();
  // Joins the page already on its way, because `loadMore` does not cancel a running fetch. Hence
  // two requests in all, one for each page.
  void list.loadMore();
  const second = await nextRequest();
  expect(second.url.search).toBe('?search=sh&page=2&per_page=25');
  second.answer(page([3, 2], 2));
  // Row 3 came at the end of page 1 and again at the start of page 2; its first place counts.
  await until(() => expect(list.rows.map(({ id }) => id)).toEqual([4, 3, 2]));
  expect(list.hasMore).toBe(false);
  expect(asked).toHaveLength(2);
});

// Repeats are told by type and id together: `GExp 9` and `CN 9` are two rows.
test('vouchers of several types may have the same id', async () => {
  show(<Rows search="" />);
  const mixed = [
    { id: 9, vou_name_s: 'GExp' },
    { id: 9, vou_name_s: 'CN' },
    { id: 12, vou_name_s: 'PurInv' },
  ];
  (await nextRequest()).answer({ status: true, data: mixed });
  await until(() => expect(list.rows).toEqual(mixed));
});

test('a list that is opened now does not wait for a reading that hangs', async () => {
  show(<Choices />);
  // Taken and left open: this is the reading that hangs.
  await nextRequest();
  show(null);
  const now = Date.now();
  // Only the date jumps, by 4 seconds, which is enough for the new opening to send a request of
  // its own.
  vi.spyOn(Date, 'now').mockReturnValue(now + 4000);
  show(<Choices />);
  (await nextRequest()).answer({ status: true, data: [{ id: 1 }] });
  await until(() => expect(choices.data).toEqual([{ id: 1 }]));
});

// A channel does not hear its own messages, but others of the same name do, even in the same
// window. A new one can therefore play the other window.
test.each([
  ['after a long pause', () => readAllAnew()],
  [
    'after a write in another window',
    () => new BroadcastChannel('nv-written').postMessage(['parties']),
  ],
])('%s what is on screen is read anew, but for a form', async (_, happen) => {
  show(
    <>
      <Choices />
      <Record path="parties/1" options={{ strict: true }} />
    </>,
  );
  for (const { answer } of [await nextRequest(), await nextRequest()]) answer(named('Before'));
  // Both readings have ended, so a third request can only come from `happen`.
  await until(() => expect(choices.isReading || record.isReading).toBe(false));
  happen();
  // The pattern fits the path of the list and not `parties/1`.
  expect((await nextRequest()).url.pathname).toMatch(/parties$/);
  await moment();
  // Two first readings and one repetition; the strict record sent nothing more.
  expect(asked).toHaveLength(3);
});

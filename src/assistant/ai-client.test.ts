/*
 * Checks the requests of `ai-client` against a stubbed `fetch` and a mocked `apiClient`. A test
 * mostly queues its replies with `answers`, makes one call and then looks at the result and at
 * what was fetched. Together they fix when the older address is tried, what counts as a failure or
 * as a finding, and how forms are sent.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { askAi, getAi, postAi, scanBill } from './ai-client';

/**
 * `vi.mock` is lifted above the imports, so its factory can use these functions only if they are
 * lifted along with it.
 */
const { forgetReads, isSessionOver } = vi.hoisted(() => ({
  forgetReads: vi.fn(),
  isSessionOver: vi.fn(),
}));
vi.mock('@/core/api-client', () => ({
  apiClient: {
    forgetReads,
    isSessionOver,
    // The slash at the end is deliberate input: the expected addresses below must not have it
    // twice.
    getBaseUrl: () => 'https://books.test/',
    getHeaders: () => ({ 'Content-Type': 'application/json', 'X-Firm-ID': '7' }),
  },
}));

/**
 * Replies are given out in the order listed. Once they are used up the stub returns undefined and
 * no response, so an unplanned request does not pass for an answered one.
 */
const answers = (...list: [status: number, body?: unknown][]) => {
  const fetched = vi.fn<typeof fetch>();
  for (const [status, body] of list) {
    fetched.mockResolvedValueOnce(
      new Response(body === undefined ? '' : JSON.stringify(body), { status }),
    );
  }
  vi.stubGlobal('fetch', fetched);
  return fetched;
};

afterEach(() => vi.unstubAllGlobals());

test('a route that is missing is asked once more at the older address, as a form', async () => {
  const fetched = answers([404], [200, { status: true, data: { answer: 'Yes' } }]);
  const body = { query: 'Cash?', filter: { year: 1 }, party: null };
  await expect(postAi('/copilot/ask', body)).resolves.toEqual({ answer: 'Yes' });

  const [first, second] = fetched.mock.calls;
  expect([first?.[0], second?.[0]]).toEqual([
    'https://books.test/api/v1/ai/copilot/ask',
    'https://books.test/copilot/ask',
  ]);
  expect(first?.[1]?.headers).toMatchObject({ 'Content-Type': 'application/json' });
  // The null `party` is left out of the form, and the nested `filter` goes as JSON text:
  // `{"year":1}` in its encoded form.
  expect(String(second?.[1]?.body)).toBe('query=Cash%3F&filter=%7B%22year%22%3A1%7D');
  // `toEqual` also proves that the JSON content type is gone, which would misdescribe a form.
  expect(second?.[1]?.headers).toEqual({ 'X-Firm-ID': '7' });
});

test.each([
  ['server error', [500, { message: 'Down' }], { message: 'Down', status: 500 }],
  [
    'refusal inside a success',
    [200, { status: false, message: 'No credits' }],
    { message: 'No credits', status: 200 },
  ],
  ['empty answer', [200], { message: 'Empty response from AI service' }],
] as const)('no second try after a %s', async (_, answer, failed) => {
  const fetched = answers([...answer] as [number, unknown?]);
  // Counts of the hoisted mocks outlast a test, as `afterEach` undoes just the stubbed globals;
  // without this the cases would add up.
  forgetReads.mockClear();
  await expect(postAi('copilot/ask')).rejects.toMatchObject(failed);
  expect(fetched).toHaveBeenCalledTimes(1);
  // It may have written all the same.
  expect(forgetReads).toHaveBeenCalledOnce();
});

/**
 * A success with a message but no content; the cases add different kinds of empty `data` to it.
 */
const said = { status: true, message: 'No returns were found.' };

// Blank text, empty lists and the marks `status`, `message` and `isClarification` do not make a
// finding. The service's own message becomes the error, and the last case, which has none, gets
// the default text.
test.each([
  [{ ...said, data: null }, said.message],
  [{ ...said, data: [] }, said.message],
  [{ ...said, data: 'None' }, said.message],
  [{ ...said, data: { answer: ' ', keyMetrics: [], isClarification: false } }, said.message],
  [said, said.message],
  [{ status: true, data: null }, 'Empty response from AI service'],
])('%j is no finding', async (body, message) => {
  answers([200, body]);
  await expect(askAi('gst/drc-shield', {}, 5000)).rejects.toMatchObject({ message });
});

// `false` and 0 are results and must not be taken for empty. The second case has no `data`, so the
// body itself is the finding.
test.each([
  [{ ...said, data: { drc01bHazard: false } }, { drc01bHazard: false }],
  [{ ...said, totalVouchers: 0 }, { totalVouchers: 0 }],
])('%j is one', async (body, finding) => {
  answers([200, body]);
  await expect(askAi('gst/audit-gstr1', {}, 5000)).resolves.toMatchObject(finding);
});

test('a question after the end of the session leads to the sign-in', async () => {
  answers([401, { message: 'Unauthenticated.' }]);
  await expect(postAi('copilot/ask')).rejects.toMatchObject({ message: 'Unauthenticated.' });
  // The count is not cleared in this test, so it also relies on no earlier one having answered
  // 401.
  expect(isSessionOver).toHaveBeenCalledOnce();
});

test('reading takes an empty answer for what it is', async () => {
  // The same empty reply is a failure for `postAi`.
  answers([200]);
  await expect(getAi('copilot/getSuggestions')).resolves.toBeUndefined();
});

test('a question that takes too long is given up without words of the platform', async () => {
  // This request never settles by itself; it ends when the 5 ms limit aborts its signal. The empty
  // message lets the screen use its own words.
  vi.stubGlobal(
    'fetch',
    (_: string, { signal }: RequestInit) =>
      new Promise((_, reject) => signal?.addEventListener('abort', () => reject(signal.reason))),
  );
  await expect(postAi('copilot/ask', {}, 5)).rejects.toMatchObject({ message: '' });
});

test('a bill goes up as a form of its own type, also at the older address', async () => {
  // The places of the lines are what corrections name them by.
  const bill = { draftId: 3, items: { 0: { item_name: 'Soap' }, 3: { item_name: 'Oil' } } };
  // A 405 leads to the older address just as a 404 does. The bill must come back with its items
  // under 0 and 3, since a list would move the second to 1.
  const fetched = answers([405], [200, { data: bill }]);
  await expect(scanBill(new File(['x'], 'bill.pdf'), 'Exp')).resolves.toEqual(bill);
  expect(fetched.mock.calls.map(([url]) => url)).toEqual([
    'https://books.test/api/v1/ai/document/scan-invoice',
    'https://books.test/document/scanInvoice',
  ]);
  const form = fetched.mock.calls[1]?.[1]?.body as FormData;
  expect([...form.keys()]).toEqual(['invoice_file', 'voucher_type']);
  // The type of an upload has to name the boundary between its parts, which `fetch` writes itself
  // when no type is given.
  expect(fetched.mock.calls[1]?.[1]?.headers).not.toHaveProperty('Content-Type');
});

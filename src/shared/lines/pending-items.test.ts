// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import { loadPendingItems, parsePendingRows } from './pending-items';

/**
 * Stands in for `fetch`; its typed parameters let the tests read the address and headers of a
 * call.
 */
const service = vi.fn<(address: string, request: RequestInit) => Promise<Response>>();
/**
 * Text goes out as it is, so that tables and pages can be sent; other bodies become JSON.
 */
const answer = (body: unknown, status = 200) =>
  new Response(typeof body === 'string' ? body : JSON.stringify(body), { status });

// The client is shared by the tests, and some of them sign it out, so its token and firm are set
// anew before each.
beforeEach(() => {
  localStorage.clear();
  apiClient.setBaseUrl('https://books.example');
  apiClient.setToken('token-a');
  apiClient.setFirmId(3);
  service.mockReset();
  vi.stubGlobal('fetch', service);
  vi.stubGlobal('location', { pathname: '/dashboard', assign: vi.fn() });
});
afterEach(() => vi.unstubAllGlobals());

test.each([
  ['/api/v1/sales-orders/pending', 'sales-orders/pending?party_id=7'],
  ['sales-orders/pending', 'sales-orders/pending?party_id=7'],
  ['sales-orders/pending?open=1', 'sales-orders/pending?open=1&party_id=7'],
])('%s is asked for at one address', async (endpoint, path) => {
  service.mockResolvedValue(answer([]));
  await loadPendingItems(endpoint, 7);
  expect(service.mock.calls[0]?.[0]).toBe(`https://books.example/api/v1/${path}`);
  expect(service.mock.calls[0]?.[1].headers).toMatchObject({
    Authorization: 'Bearer token-a',
    'X-Firm-ID': '3',
  });
});

const row = { item_id: 5, trans_number: 'SO/1', trans_date: '2026-04-01', pending_qty: '3' };
/**
 * The quotes are escaped so that the JSON survives inside a double-quoted attribute.
 */
const attribute = JSON.stringify(row).replaceAll('"', '&quot;');
/**
 * One item is to come of three rows. The heading has no `td` and no box; the last row names
 * neither product nor item id. The cells of the middle row are blank, so its values come from
 * `data-row`.
 */
const table = `<table>
  <tr><th></th><th>No.</th></tr>
  <tr><td><input type="checkbox" data-row="${attribute}"></td><td></td><td> </td><td></td><td></td></tr>
  <tr><td><input type="checkbox"></td><td>SO/9</td></tr>
</table>`;

test.each([
  ['a list', [row]],
  ['a list in data', { status: true, data: [row] }],
  ['items in data', { status: true, data: { items: [row] } }],
  ['rows', { rows: [row] }],
  ['rows under their ids', { data: { 12: row } }],
  ['a table', table],
  ['the rows of a table alone', table.replace(/<.?table>/g, '')],
  ['a table in data', { status: true, data: table }],
  ['a table in html', { data: { html: table } }],
])('rows come as %s', async (_, body) => {
  service.mockResolvedValue(answer(body));
  const items = await loadPendingItems('sales-orders/pending', 7);
  expect(items).toMatchObject([
    { docNo: 'SO/1', docDate: '2026-04-01', pendingQty: 3, selected: true, raw: row },
  ]);
});

// A pending 0 must count as filled: otherwise `qty`, here 3, would take its place and the line
// would be offered.
test.each([0, '0.00', -2])('a line of which %s is pending is not offered', async (pending_qty) => {
  service.mockResolvedValue(answer([{ ...row, qty: 3, pending_qty }, row]));
  expect(await loadPendingItems('sales-orders/pending', 7)).toHaveLength(1);
});

test('the cells of a table come before the record behind them', () => {
  // The `data-row` is broken JSON, which leaves `raw` empty instead of failing the read.
  const cells = '<td>SO/2</td><td>02-04-2026</td><td>Fan & Co</td><td>1,250.5</td>';
  const page = `<tbody><tr><td><input type="checkbox" data-row="{"></td>${cells}</tr></tbody>`;
  // The heading row is not counted, since the table has body rows: the key starts with 0, not 1.
  expect(parsePendingRows(`<table><thead><tr><td>Heads</td></tr></thead>${page}</table>`)).toEqual([
    {
      key: '0-Fan & Co',
      docNo: 'SO/2',
      docDate: '02-04-2026',
      productName: 'Fan & Co',
      pendingQty: 1250.5,
      selected: true,
      raw: {},
    },
  ]);
});

test.each([
  ['a failed status', answer({ message: 'Books are locked.' }, 500), 'Books are locked.'],
  ['a refusal in HTTP 200', answer({ status: false, message: 'No right.' }), 'No right.'],
  ['a page of a failed server', answer('<html></html>', 502), 'Failed to load pending items.'],
  ['a sign-in page', answer('<html></html>'), 'Failed to load pending items.'],
])('%s is no empty list', async (_, response, message) => {
  service.mockResolvedValue(response);
  await expect(loadPendingItems('sales-orders/pending', 7)).rejects.toThrow(message);
});

test('a replaced session signs out, unless the answer was meant for the user before', async () => {
  const replaced = { status: false, errors: { session_replaced: true } };
  let deliver = (_: Response) => {};
  // The answer is held back until the token has changed, so it arrives for a user who is no longer
  // signed in. It is dropped before its signals are read, and `token-b` stays.
  service.mockReturnValueOnce(new Promise((resolve) => (deliver = resolve)));
  const late = loadPendingItems('sales-orders/pending', 7);
  apiClient.setToken('token-b');
  deliver(answer(replaced));
  await expect(late).rejects.toThrow('was changed');
  expect(apiClient.getToken()).toBe('token-b');

  // The same answer, now meant for the current user, does sign out.
  service.mockResolvedValue(answer(replaced));
  await expect(loadPendingItems('sales-orders/pending', 7)).rejects.toThrow('Session replaced');
  expect(apiClient.getToken()).toBeNull();
});

test('a session that has run out signs out, too', async () => {
  // Builds a new response per call, because a body can be read once and the check of the session
  // may ask again.
  service.mockImplementation(async () => answer({ message: 'Unauthenticated.' }, 401));
  await expect(loadPendingItems('sales-orders/pending', 7)).rejects.toThrow('Unauthenticated.');
  // The check is not awaited by the read, so the token may go after the rejection.
  await vi.waitFor(() => expect(apiClient.getToken()).toBeNull());
});

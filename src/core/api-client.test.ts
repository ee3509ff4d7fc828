// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { ApiClient } from './api-client';
import type { ApiError } from './api-types';

/**
 * Takes the place of fetch. The tests share it, and its recorded calls show what was sent;
 * beforeEach empties it.
 */
const service = vi.fn<(address: string, request: RequestInit) => Promise<Response>>();
const assign = vi.fn();
/**
 * Collects the window events in the order they are raised. note holds on to this very array, so it
 * is emptied through its length.
 */
const raised: string[] = [];
const names = ['nv-session-replaced', 'nv-password-change-required', 'app-network-offline'];
const note = (event: Event) => raised.push(event.type);

/**
 * Without a body the Response gets null, which a 204 requires: the constructor throws if that
 * status comes with a body.
 */
function answer(status: number, body?: unknown): Response {
  return new Response(body === undefined ? null : JSON.stringify(body), { status });
}

/** The connection is lost while the answer arrives. */
function brokenAnswer(): Response {
  // The stream fails as it starts, so status 200 is there already and the error shows only when
  // the body is read.
  const lost = new TypeError('network error');
  return new Response(new ReadableStream({ start: (body) => body.error(lost) }));
}

/** An answer that comes when the test says so. */
function lateAnswer() {
  // The promise runs its function at once, so deliver is set before it can be called. The answer
  // goes to the next request without one, so call this before starting the read it is meant for.
  let deliver!: (response: Response) => void;
  service.mockReturnValueOnce(new Promise((resolve) => (deliver = resolve)));
  return (status: number, body?: unknown) => deliver(answer(status, body));
}

/**
 * Token and firm are also written to localStorage, which clients in one test share: a second
 * client overwrites what the first has stored there.
 */
function signedIn(token = 'token-a', firmId = 3): ApiClient {
  const client = new ApiClient();
  client.setToken(token);
  client.setFirmId(firmId);
  return client;
}

/**
 * Turns a rejection into a value to compare. A success gives undefined, so a test that expects an
 * error fails on it.
 */
const failureOf = (attempt: Promise<unknown>) =>
  attempt.then(
    () => undefined,
    (error: ApiError) => error,
  );

/**
 * The prefix nv_cache_ followed by the path /api/v1/parties, its slashes written as underscores.
 */
const copyOfParties = 'nv_cache__api_v1_parties';

beforeEach(() => {
  localStorage.clear();
  sessionStorage.clear();
  raised.length = 0;
  // A reset also drops answers that were queued but not fetched, which would otherwise reach the
  // next test.
  service.mockReset();
  assign.mockReset();
  vi.stubGlobal('fetch', service);
  vi.stubGlobal('location', { pathname: '/dashboard', assign });
  // Keeps expected failures out of the output and lets a test count the warnings.
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
  for (const name of names) addEventListener(name, note);
});

afterEach(() => {
  for (const name of names) removeEventListener(name, note);
  // Gives back the real fetch and location, and localStorage where a test has taken it away.
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

describe('addresses', () => {
  // The three spellings lead to one address. A full address is left alone, even with a base set.
  test.each(['/api/v1/parties', 'v1/parties', 'parties'])('%s', (path) => {
    const client = new ApiClient();
    client.setBaseUrl('https://books.example/');
    expect(client.buildUrl(path)).toBe('https://books.example/api/v1/parties');
    expect(client.buildUrl('https://else.example/x')).toBe('https://else.example/x');
  });

  test('only parameters with a value are sent, and composed', async () => {
    service.mockResolvedValue(answer(200, { status: true, data: [] }));
    // The parameter 1 replaces the 2 already in the path. null is left out but false is sent, and
    // the e with its separate accent becomes the single character é, %C3%A9.
    const params = { party_category: 1, search: '', page: null, all: false, city: 'e\u0301' };
    await signedIn().get('parties?party_category=2', params);
    const [address, request] = service.mock.calls[0] ?? [];
    expect(address).toMatch(/\/api\/v1\/parties\?party_category=1&all=false&city=%C3%A9$/);
    expect(request?.headers).toMatchObject({ Authorization: 'Bearer token-a', 'X-Firm-ID': '3' });
  });
});

describe('reading', () => {
  // Both flags are set, so the first row shows which of them wins. The other body is used with 401
  // and with 500, to place the password between a missing sign-in and the plain HTTP status.
  const replaced = { errors: { session_replaced: 1, password_change_required: 1 } };
  const defaultPassword = { message: 'Change it', data: { user: { force_password_change: '1' } } };

  test.each([
    ['a replaced session comes first', 'auth/me', 401, replaced, { sessionReplaced: true }],
    ['then a missing sign-in', 'auth/me', 401, defaultPassword, { message: 'Unauthorized' }],
    ['then the password', 'parties', 500, defaultPassword, { passwordChangeRequired: true }],
    ['then the HTTP status', 'parties', 401, {}, { message: 'HTTP error 401', status: 401 }],
    [
      'then a refusal inside HTTP 200',
      'auth/me',
      200,
      { status: false, message: 'Unauthenticated.' },
      { message: 'Unauthorized' },
    ],
  ])('%s', async (_, path, status, body, error) => {
    service.mockResolvedValue(answer(status, body));
    expect(await failureOf(signedIn().get(path))).toMatchObject(error);
  });

  test.each([
    ['no connection', () => Promise.reject(new TypeError('Failed to fetch')), {}],
    ['HTTP 500', () => Promise.resolve(answer(500, { message: 'Down' })), { status: 500 }],
    [
      'no JSON',
      () => Promise.resolve(new Response('<html>')),
      { message: 'Invalid JSON response' },
    ],
  ])('after %s the last copy is shown, and a strict read raises', async (_, fail, error) => {
    // The order matters: at first there is no copy, so a plain read gives an empty list and
    // needsAnswer raises the error.
    const client = signedIn();
    service.mockImplementation(fail);
    expect(await client.get('parties')).toEqual([]);
    const needsAnswer = { needsAnswer: true };
    expect(await failureOf(client.get('parties', {}, needsAnswer))).toMatchObject(error);

    // One good read leaves a copy, even a strict one. From then on needsAnswer is content with
    // that copy.
    service.mockResolvedValueOnce(answer(200, { data: [{ id: 1 }], meta: { total: 1 } }));
    await client.get('parties', {}, { strict: true });
    expect(await client.get('parties', {}, needsAnswer)).toEqual([{ id: 1 }]);
    // The plain read and the two with needsAnswer have failed and warned. The strict failure below
    // comes after this count.
    expect(console.warn).toHaveBeenCalledTimes(3);
    expect(console.warn).toHaveBeenCalledWith('API GET failed (parties):', expect.anything());

    // A strict read raises the error although a copy exists.
    expect(await failureOf(client.get('parties', {}, { strict: true }))).toMatchObject(error);
  });

  test('only a lost read that somebody waits for is announced', async () => {
    service.mockRejectedValue(new TypeError('Failed to fetch'));
    // The read is lost just the same, but in passing it must not raise the offline event.
    await signedIn().get('parties', {}, { isInPassing: true });
    expect(raised).toEqual([]);
    await signedIn().get('parties');
    expect(raised).toEqual(['app-network-offline']);
  });

  const lines = [{ item_id: 4 }, { item_id: 5 }];
  const keyed = { 7: lines[0], 9: lines[1] };
  // Only records under numeric keys become a list, in ascending order of the keys. Texts, lists
  // and records under names like Q1 stay as they are. Rows without a third value expect their data
  // back unchanged.
  test.each([
    ['a list under its ids', keyed, lines],
    ['one within a record', { id: 1, itemList: keyed }, { id: 1, itemList: lines }],
    ['names by their ids', { 7: 'Asha', 9: 'Birla' }],
    ['lists by their parents', { 0: lines, 7: [] }],
    ['the quarters', { Q1: { current: 1 }, Q2: { current: 0 } }],
    ['nothing', {}],
  ])('%s', async (_, data, read: unknown = data) => {
    service.mockResolvedValue(answer(200, { status: true, data }));
    expect(await signedIn().get('parties')).toEqual(read);
  });

  test('a refusal inside HTTP 200 keeps the last good copy, and a strict read raises it', async () => {
    const client = signedIn();
    // Planted by hand, so it differs from the refused answer's empty data. The plain read returns
    // that empty list, yet must not write it over the copy.
    localStorage.setItem(copyOfParties, '[{"id":1}]');
    service.mockImplementation(async () => answer(200, { status: false, message: 'No', data: [] }));
    expect(await client.get('parties')).toEqual([]);
    expect(localStorage.getItem(copyOfParties)).toBe('[{"id":1}]');
    expect(await failureOf(client.get('parties', {}, { strict: true }))).toMatchObject({
      message: 'No',
      status: 200,
    });
  });

  test('what a login elsewhere holds leaves no copy', async () => {
    // Both paths get the same answer with a token in it, and only one leaves a copy, so the path
    // decides and not the content.
    service.mockImplementation(async () => answer(200, { data: { access_token: 'secret' } }));
    await signedIn().get('firm/whatsapp-settings');
    await signedIn().get('firm');
    const copies = Object.keys(localStorage).filter((key) => key.startsWith('nv_cache_'));
    expect(copies).toEqual(['nv_cache__api_v1_firm']);
  });

  test('equal reads share one request until a write comes between', async () => {
    const client = signedIn();
    const first = lateAnswer();
    // Two spellings of one path, asked in the same moment, must lead to one request.
    const reads = [client.get('parties'), client.get('/api/v1/parties')];
    expect(service).toHaveBeenCalledTimes(1);

    service.mockResolvedValueOnce(answer(200, { status: true }));
    // The first request is still open. After this write a new read must not join it, since its
    // rows may be older than the write.
    await client.post('parties', {});
    service.mockResolvedValueOnce(answer(200, { data: [{ id: 1 }, { id: 2 }] }));
    expect(await client.get('parties')).toHaveLength(2);

    first(200, { data: [{ id: 1 }] });
    const [one, two] = await Promise.all(reads);
    expect(one).toHaveLength(1);
    // Both callers get the very same object, not equal ones.
    expect(two).toBe(one);
  });
});

test('nobody joins a read that hangs', async () => {
  // Only the clock is faked, so promises settle as usual while the age of the open read can be
  // set.
  vi.useFakeTimers({ toFake: ['Date'] });
  const client = signedIn();
  const hanging = lateAnswer();
  const first = client.get('parties');
  // At 2.9 seconds a second read still joins the first. At 3.1 seconds a third one sends its own
  // request, so the limit lies between the two.
  vi.advanceTimersByTime(2900);
  const second = client.get('parties');
  expect(service).toHaveBeenCalledTimes(1);
  vi.advanceTimersByTime(200);
  service.mockResolvedValueOnce(answer(200, { data: [{ id: 2 }] }));
  expect(await client.get('parties')).toEqual([{ id: 2 }]);
  hanging(200, { data: [] });
  // The joined pair still shares the late answer, whatever the third read has received.
  expect(await first).toBe(await second);
  vi.useRealTimers();
});

describe('what is asked of the browser', () => {
  // The last value is the expected time-out in milliseconds. An upload has none, because undefined
  // stands there.
  test.each<[string, (client: ApiClient) => Promise<unknown>, number | undefined]>([
    ['a read', (client) => client.get('firm/email-settings'), 45_000],
    ['a save', (client) => client.post('parties', {}), 60_000],
    ['an upload', (client) => client.post('payments/import', new FormData()), undefined],
    ['a file', (client) => client.getBlob('gst/gstr-1/excel'), 90_000],
    ['a report', (client) => client.get('reports/day-book', {}, { wait: 90_000 }), 90_000],
    ['a sign-in', (client) => client.login('asha', 'secret'), 60_000],
  ])('%s is not kept, and ends when it hangs', async (_, send, longest) => {
    // This signal does not abort during the test; being a known object, it can be recognized in
    // the request.
    const { signal } = new AbortController();
    const timeout = vi.spyOn(AbortSignal, 'timeout').mockReturnValue(signal);
    service.mockResolvedValue(answer(200, { status: true, data: { token: 'token-b' } }));
    await send(signedIn());
    const request = service.mock.calls[0]?.[1];
    expect([request?.cache, request?.signal]).toEqual(['no-store', longest ? signal : null]);
    // Exactly one time-out is made per request, or none for the upload.
    expect(timeout.mock.calls).toEqual(longest ? [[longest]] : []);
  });
});

describe('further headers', () => {
  const headersOf = (call: number) => service.mock.calls[call]?.[1].headers;
  const forYear = (year: string) => ({ strict: true, headers: { 'X-Financial-Year': year } });

  test('reads with other headers are other reads, and leave no copy', async () => {
    const client = signedIn();
    service.mockImplementation(async () => answer(200, { data: [] }));
    // A strict read without further headers does leave a copy, so its absence below is due to the
    // headers alone.
    await Promise.all(['25-26', '26-27'].map((year) => client.get('parties', {}, forYear(year))));
    // Path and moment are the same, and only the year differs. Sharing one request would show one
    // year's rows under the other.
    expect(service).toHaveBeenCalledTimes(2);
    expect(headersOf(1)).toMatchObject({ 'X-Firm-ID': '3', 'X-Financial-Year': '26-27' });
    expect(localStorage.getItem(copyOfParties)).toBeNull();
  });

  test('a form goes as it is, under a content type of its own', async () => {
    service.mockResolvedValue(answer(200, { status: true }));
    const form = new FormData();
    form.set('statement_excel', new File(['x'], 'may.xls'));
    await signedIn().post('payments/import/preview', form, forYear('26-27'));
    expect(service.mock.calls[0]?.[1].body).toBe(form);
    expect(headersOf(0)).toMatchObject({ 'X-Firm-ID': '3', 'X-Financial-Year': '26-27' });
    // The browser has to write this header itself, because it contains the boundary between the
    // parts of the form.
    expect(headersOf(0)).not.toHaveProperty('Content-Type');
  });
});

test('windows with different firms open do not show each other their copies', async () => {
  // The second client is made last, so the shared storage names firm 7 while the first client
  // still works with firm 3.
  const [first, second] = [signedIn('token-a', 3), signedIn('token-a', 7)];
  service.mockResolvedValueOnce(answer(200, { data: [{ id: 7 }] }));
  await second.get('parties');
  service.mockResolvedValueOnce(answer(200, { data: [{ id: 3 }] }));
  await first.get('parties');
  service.mockRejectedValue(new TypeError('Failed to fetch'));
  // Offline, the first window gets an empty list and not the rows of firm 7. Its own read has not
  // replaced the second window's copy either.
  expect(await first.get('parties')).toEqual([]);
  expect(await second.get('parties')).toEqual([{ id: 7 }]);
});

describe('a read that outlasts its session', () => {
  const signInAgain = (client: ApiClient) => client.setToken('token-b');
  const openOtherFirm = (client: ApiClient) => client.setFirmId(7);
  test.each([
    ['rows', 200, { data: [{ id: 1 }] }, signInAgain],
    ['rows of another firm', 200, { data: [{ id: 1 }] }, openOtherFirm],
    ['a late 401', 401, { message: 'Unauthenticated.' }, signInAgain],
    ['a replaced session', 401, { errors: { session_replaced: 1 } }, signInAgain],
  ])('%s: nothing reaches the next user', async (_, status, body, goOn) => {
    const client = signedIn();
    // Both answers are queued before the reads start: the first goes to parties, the second to
    // getMe.
    const deliver = [lateAnswer(), lateAnswer()];
    const reads = [failureOf(client.get('parties')), failureOf(client.getMe())];
    // The session changes while both requests are under way, which is the moment under test.
    goOn(client);
    const token = client.getToken();
    for (const send of deliver) send(status, body);
    for (const error of await Promise.all(reads)) {
      // Neither the status nor the flag of the late answer may show, or the new session would be
      // treated as refused or replaced.
      expect(error).toMatchObject({ status: undefined, sessionReplaced: false });
    }
    expect(client.getToken()).toBe(token);
    // Only the token and the firm are stored: the late rows have left no copy.
    expect(Object.keys(localStorage).sort()).toEqual(['nv_auth_token', 'nv_firm_id']);
    expect([raised, assign.mock.calls]).toEqual([[], []]);
  });
});

describe('what a refused write says', () => {
  const errors = { gstin: ['GSTIN is taken'], name: 'Name is missing' };

  // On POST the texts in errors go before the message, one to a line, while DELETE takes the
  // message first and PATCH joins the errors with commas. A bare flag such as confirm is no text,
  // so the message remains. A code and its words are joined by a dot.
  test.each([
    ['POST', 422, { message: 'Invalid', errors }, 'GSTIN is taken\nName is missing'],
    ['POST', 422, { message: 'Invalid', errors: ['Line 1 was taken'] }, 'Line 1 was taken'],
    ['POST', 422, { errors: [{ error_cd: 'E1', message: 'IRN exists' }] }, 'E1 · IRN exists'],
    [
      'POST',
      422,
      { message: ['GSTIN is taken', 'Name is missing'] },
      'GSTIN is taken\nName is missing',
    ],
    ['POST', 200, { status: false, message: 'Year is closed' }, 'Year is closed'],
    ['PUT', 200, { status: false }, 'Request failed'],
    ['PUT', 409, { message: 'Settled', errors: { confirm: true } }, 'Settled'],
    ['PUT', 502, undefined, 'HTTP error 502'],
    ['POST', 200, undefined, 'Server returned unexpected response (HTTP 200).'],
    ['DELETE', 409, { message: 'In use', errors }, 'In use'],
    ['PATCH', 422, { errors }, 'GSTIN is taken, Name is missing'],
    ['DELETE', 200, { status: false }, 'HTTP error 200'],
  ])('%s %i %j', async (method, status, body, message) => {
    service.mockResolvedValue(answer(status, body));
    const name = method.toLowerCase() as 'post' | 'put' | 'delete' | 'patch';
    const error = await failureOf(signedIn()[name]('vouchers/1', {}));
    expect(error?.message).toBe(message);
    // Rows without a body have no response to compare, only the message.
    if (body) expect(error).toMatchObject({ status, response: body });
  });

  test('an empty answer to DELETE is a success', async () => {
    service.mockResolvedValue(answer(204));
    // A 204 has no body to read, so the client supplies this result. The same emptiness after a
    // POST is refused in the table above.
    expect(await signedIn().delete('parties/1')).toEqual({
      status: true,
      message: 'Deleted successfully',
    });
    expect(service.mock.calls[0]?.[1].body).toBeUndefined();
  });

  test('a page of the network in its place is none', async () => {
    // Arrives with status 200 but is no JSON. Taking it for an empty answer would report a
    // deletion that did not happen.
    service.mockResolvedValue(new Response('<!doctype html><title>Sign in</title>'));
    const error = await failureOf(signedIn().delete('parties/1'));
    expect(error?.message).toBe('Server returned unexpected response (HTTP 200).');
  });
});

test('after a write, answered or not, no copy from before stands in for its collection', async () => {
  const client = signedIn();
  service.mockImplementation(async () => answer(200, { data: [{ id: 1 }] }));
  await client.get('parties', { page: 1 });
  await client.get('items');
  // This read starts before the write and is answered after it, so it must not put the old rows
  // back as a copy.
  const late = lateAnswer();
  const before = client.get('parties', { page: 1 });
  service.mockRejectedValue(new TypeError('Failed to fetch'));
  // No answer does not mean that nothing was saved, so the copies of parties go all the same. The
  // write went to parties/1/status, yet the copy of page 1 is dropped too.
  await failureOf(client.put('parties/1/status', {}));
  late(200, { data: [{ id: 1 }] });
  await before;
  expect(await client.get('parties', { page: 1 })).toEqual([]);
  // Another collection keeps its copy, so the write has not emptied everything.
  expect(await client.get('items')).toEqual([{ id: 1 }]);
});

test('a party is sent with its category under the name that the service knows', async () => {
  service.mockResolvedValue(answer(200, { status: true }));
  await signedIn().post('/api/v1/parties', { category: '2' });
  // The text '2' under category must arrive as the number 2 under party_category.
  expect(JSON.parse(String(service.mock.calls[0]?.[1].body)).party_category).toBe(2);
});

describe('a session replaced on another device', () => {
  const body = { message: 'Signed in elsewhere', errors: { session_replaced: '1' } };

  test.each(['get', 'post', 'put', 'delete', 'patch', 'fetchMe'] as const)('%s', async (method) => {
    // One entry belongs to the session and one is a setting of the device; only the second may
    // survive.
    localStorage.setItem('firm_settings', '{}');
    localStorage.setItem('nv_custom_bottom_tabs', '[]');
    const client = signedIn();
    service.mockResolvedValue(answer(401, body));
    expect(await failureOf(client[method]('parties'))).toMatchObject({
      message: 'Signed in elsewhere',
      sessionReplaced: true,
    });
    expect(client.isAuthenticated()).toBe(false);
    expect(Object.keys(localStorage)).toEqual(['nv_custom_bottom_tabs']);
    // One event and one change of page, even though several parts of the client may notice the
    // same answer.
    expect(raised).toEqual(['nv-session-replaced']);
    expect(assign).toHaveBeenCalledExactlyOnceWith('/login');
    expect(client.consumeSessionReplacedMessage()).toBe('Signed in elsewhere');
    // Reading the message uses it up, so it is shown once.
    expect(client.consumeSessionReplacedMessage()).toBe('');
  });

  test('at the sign-in screen nothing is loaded anew, so the message can be read', async () => {
    // With /login open already, opening it again would wipe the message off the screen.
    vi.stubGlobal('location', { pathname: '/login', assign });
    service.mockResolvedValue(answer(401, body));
    await failureOf(signedIn().get('general'));
    expect(assign).not.toHaveBeenCalled();
  });

  test('the data of a user who signed in from another window stays', async () => {
    const client = signedIn();
    // Written straight to storage, as another window would do it: this client still holds token-a
    // in memory. It must give up its own token without removing the newer one.
    localStorage.setItem('nv_auth_token', 'token-of-other-window');
    service.mockResolvedValue(answer(401, body));
    await failureOf(client.get('parties'));
    expect(client.getToken()).toBeNull();
    expect(localStorage.getItem('nv_auth_token')).toBe('token-of-other-window');
  });
});

test.each([
  ['has run out', 401, '/login'],
  ['goes on', 200, undefined],
])('a 401 to any read shows whether the session %s', async (_, status, opened) => {
  const client = signedIn();
  // The first answer goes to the read, the second to a request that the client sends by itself to
  // learn whether the session still stands.
  service.mockResolvedValueOnce(answer(401, { message: 'Unauthenticated.' }));
  service.mockResolvedValueOnce(answer(status, { data: { user: { id: 1 } } }));
  expect(await client.get('parties')).toEqual([]);
  // The read does not wait for that check, so its outcome has to be waited for here.
  await vi.waitFor(() => expect(assign.mock.calls[0]?.[0]).toBe(opened));
  expect(service).toHaveBeenCalledTimes(2);
  expect(client.isAuthenticated()).toBe(!opened);
  expect(client.consumeSessionReplacedMessage() !== '').toBe(opened !== undefined);
});

describe('signing in and out', () => {
  // The firm comes as a text and must be held as the number 7, in place of firm 3 from before.
  const user = { id: 1, last_firm_id: '7', force_password_change: 1 };

  test('a default password is announced after the sign-in was stored', async () => {
    // Left over from an earlier session; signing in must remove it, or the new user would read it.
    sessionStorage.setItem('nv_session_replaced_message', 'of the last user');
    service.mockResolvedValue(answer(200, { status: true, data: { token: 'token-b', user } }));
    const client = signedIn();
    await client.login('asha', 'secret');
    expect([client.getToken(), client.getFirmId()]).toEqual(['token-b', 7]);
    expect(client.getPasswordChangeMessage()).toBe(
      'You are using a default password. Please change it first.',
    );
    expect(client.consumeSessionReplacedMessage()).toBe('');
  });

  // At the sign-in a 401 means wrong credentials, not a session that has run out. A connection
  // lost halfway through the answer reads the same as none at all.
  test.each([
    [answer(401, { status: false }), 'Invalid Username or Password.'],
    [answer(503, { status: false }), 'Login failed (HTTP 503).'],
    [new Response('<html>'), 'Server returned unexpected response (HTTP 200).'],
    [brokenAnswer(), /^Cannot reach server/],
    [new TypeError('Failed to fetch'), /^Cannot reach server at .+ check network connection\.$/],
  ])('refused: %s', async (outcome, message) => {
    if (outcome instanceof Response) service.mockResolvedValue(outcome);
    else service.mockRejectedValue(outcome);
    const client = signedIn();
    expect((await failureOf(client.login('asha', 'wrong')))?.message).toMatch(message);
    // A refused sign-in leaves the token from before in place.
    expect(client.getToken()).toBe('token-a');
  });

  test('a browser that stores nothing is named as the reason', async () => {
    // Taken away before the client is made, so that its constructor meets the missing storage too.
    vi.stubGlobal('localStorage', undefined);
    service.mockResolvedValue(answer(200, { status: true, data: { token: 'token-b', user } }));
    const client = new ApiClient();
    expect((await failureOf(client.login('asha', 'secret')))?.message).toMatch(/allow it to keep/);
    // The service has accepted the sign-in, but a token that cannot be kept must not count as one.
    expect(client.isAuthenticated()).toBe(false);
  });

  test('signing out clears at once and waits no longer than the time-out', async () => {
    localStorage.setItem('nv_custom_quick_actions', '[]');
    localStorage.setItem('nv_add_firm_draft_1', '{}');
    localStorage.setItem('nv_selected_fy', '2026-2027');
    // The signal has already run out, so the test sees the end of the wait without spending three
    // seconds on it.
    const timeout = vi.spyOn(AbortSignal, 'timeout').mockReturnValue(AbortSignal.abort());
    service.mockImplementation(async (_, { signal }) => {
      signal?.throwIfAborted();
      return answer(200);
    });
    const client = signedIn();
    // Not awaited yet: the lines below check that storage is cleared before the service has
    // answered. The draft and the quick actions stay, the selected year goes.
    const out = client.logout();
    expect(Object.keys(localStorage).sort()).toEqual([
      'nv_add_firm_draft_1',
      'nv_custom_quick_actions',
    ]);
    // Signing out succeeds although its request was broken off.
    expect(await out).toBe(true);
    expect(timeout).toHaveBeenCalledWith(3000);
    // The request still carries the old token and firm, so they must be read before they are
    // cleared.
    expect(service.mock.calls[0]?.[1].headers).toMatchObject({
      Authorization: 'Bearer token-a',
      'X-Firm-ID': '3',
    });
  });

  test('a failed firm switch leaves everything as it was', async () => {
    const client = signedIn();
    localStorage.setItem('nv_user_session', '{"active_firm":{"id":3}}');
    // A copy of all entries, so that a change to the token, the firm or the session would show.
    const before = { ...localStorage };
    service.mockRejectedValue(new TypeError('Failed to fetch'));
    expect(await failureOf(client.switchFirm(7, '2026-2027'))).toBeInstanceOf(TypeError);
    expect(client.getFirmId()).toBe(3);
    expect({ ...localStorage }).toEqual(before);
  });

  test('a switch that outlasts its session opens nothing', async () => {
    const client = signedIn();
    // Queued first, so it belongs to the switch; the answer set below then serves the sign-out.
    const deliver = lateAnswer();
    const switched = failureOf(client.switchFirm(7, '2026-2027'));
    service.mockResolvedValue(answer(200));
    await client.logout();
    deliver(200, { status: true, data: { token: 'token-b' } });
    expect(await switched).toBeInstanceOf(Error);
    // The new token arrives after the sign-out. Firm 0 and empty storage show that it was not
    // taken over.
    expect([client.getFirmId(), { ...localStorage }]).toEqual([0, {}]);
  });

  test.each([
    ['without the service', () => Promise.reject(new TypeError('Failed to fetch'))],
    ['refused', async () => answer(200, { status: false, message: 'Busy' })],
  ])('%s, the stored session answers who is signed in', async (_, ask) => {
    const client = signedIn();
    // The stored session has no envelope; getMe must return it in the same form as an answer of
    // the service.
    localStorage.setItem('nv_user_session', '{"user":{"id":1}}');
    service.mockImplementation(ask);
    expect(await client.getMe()).toEqual({ status: true, data: { user: { id: 1 } } });
    // The refusal must not overwrite the stored session, which the next call may need again.
    expect(localStorage.getItem('nv_user_session')).toBe('{"user":{"id":1}}');
  });
});

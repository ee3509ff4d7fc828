// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest';
import { ApiClient, apiClient } from './api-client';
import { AppStore } from './app-store';
import { markOnline } from './connectivity';
import { loadStoredPermissions } from './rights';
import { readSelectedYear } from './session';
import { getFirmSettings, readFirmSettings, saveFirmSettings } from './settings';
import { getFirmStateCode, isFirmUnregistered } from './tax-class';

/**
 * The firms name their years in two ways: firm 1 has a list with one active year, firm 2 a single
 * year beside its name. The first two digits of a GSTIN are the state code, so firm 1 is in 27 and
 * firm 2 in 24.
 */
const firms = [
  {
    id: 1,
    firm_name: 'Mumbai Works',
    gstin: '27AAACR4849R1ZL',
    financial_years: [
      { financial_year: '2025-2026', is_active: 1 },
      { financial_year: '2023-2024', is_active: 0 },
    ],
  },
  { id: 2, firm_name: 'Surat Mills', gstin: '24AAACR4849R1ZR', financial_year: '2025-2026' },
];

/**
 * The last firm of the user and the active firm are both firm 1. Its active entry has a state code
 * but no GSTIN; that comes from the list of firms.
 */
const signIn = {
  token: 'token-a',
  user: { id: 7, emp_name: 'Meera', emp_code: 'EMP7', last_firm_id: 1 },
  active_firm: { id: 1, firm_name: 'Mumbai Works', financial_year: '2025-2026', state_code: '27' },
  firms,
};

/**
 * A plain object is answered as it stands, with 200 unless it names a status. A function runs at
 * each request, so it can hold the answer back, look at the query or change the storage while the
 * request is under way.
 */
type Answer =
  { status?: number; body?: unknown } | ((address: URL) => Response | Promise<Response>);

/** What the service answers for each path; anything else is down. */
let answers: Record<string, Answer>;
/**
 * Stands in for location.assign, so that a page load shows up as a call and the test goes on in
 * the same page.
 */
const assign = vi.fn();

// The apiClient is one object for all tests here. Clearing the storage does not touch its fields,
// so a refusal left by the test before has to be lifted by hand.
beforeEach(() => {
  localStorage.clear();
  sessionStorage.clear();
  apiClient.refuseWrites('');
  assign.mockReset();
  answers = {
    'auth/login': { body: { status: true, data: signIn } },
    'auth/switch-firm': { body: { status: true, data: {} } },
    'auth/logout': { body: { status: true } },
    'firm/list': { body: { status: true, data: firms } },
    'firm/settings': { body: { status: true, data: { GENERAL: { state_code: '' } } } },
    'users/7/permissions': { body: { status: true, data: { screens: [] } } },
  };
  // The entry is looked up at the moment of the request and without the query, so a test can
  // replace it midway. A path without an entry fails with a TypeError, as fetch does when no
  // connection comes about; deleting an entry therefore plays a lost answer.
  vi.stubGlobal('fetch', async (address: string) => {
    const url = new URL(address);
    const answer = answers[url.pathname.replace('/api/v1/', '')];
    if (!answer) throw new TypeError('Failed to fetch');
    if (typeof answer === 'function') return answer(url);
    return new Response(JSON.stringify(answer.body ?? {}), { status: answer.status ?? 200 });
  });
  vi.stubGlobal('location', { pathname: '/dashboard', assign });
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});

/**
 * The store listens but is not started: the sign-in itself brings firms, settings and rights. A
 * test that needs what a restarted page does calls start on a store of its own.
 */
async function signedIn(): Promise<AppStore> {
  const store = new AppStore();
  store.listen();
  await store.login('EMP7', 'secret');
  return store;
}

/** The four places that name the open firm and year, as one text each. */
function openBooks(store: AppStore) {
  // A closed firm gives "0 " in all three texts: the id 0, a space and an empty year. That is why
  // a test compares with inAll('0 ').
  const { session } = store.state();
  const stored = JSON.parse(localStorage.getItem('nv_user_session') ?? '{}');
  return {
    session: `${session.firmId} ${session.financialYear}`,
    client: `${apiClient.getFirmId()} ${localStorage.getItem('nv_selected_fy') ?? ''}`,
    stored: `${stored.active_firm?.id ?? 0} ${stored.active_firm?.financial_year ?? ''}`,
  };
}

/** The service's own word that it keeps nothing there. */
const missing = { status: 404, body: { status: false, message: 'Not found.' } };

/**
 * The expected value when session, client and storage agree. One place that lags behind the others
 * makes the comparison fail.
 */
const inAll = (text: string) => ({ session: text, client: text, stored: text });

// Empty rights are an answer and differ from null, which stands for rights not yet known.
test('a sign-in ends in the current year of the last firm, with its settings and rights', async () => {
  const store = await signedIn();
  expect(openBooks(store)).toEqual(inAll('1 2025-2026'));
  expect(store.state()).toMatchObject({
    isAuthenticated: true,
    firmsChecked: true,
    permissions: {},
    firmSettings: { GENERAL: {} },
    session: { userName: 'Meera', firmName: 'Mumbai Works' },
  });
});

// The list replaces the entry of firm 1 by one without any year, so 2025-2026 can come only from
// the active firm of the sign-in.
test('a firm of which the list names no year opens in the year that the service has open', async () => {
  answers['firm/list'] = { body: { data: [{ id: 1, firm_name: 'Mumbai Works' }] } };
  expect(openBooks(await signedIn())).toEqual(inAll('1 2025-2026'));
});

test('until a sign-in has opened its books, other windows are told of none', async () => {
  // It begins as an empty text, not null, so that the null expected below also proves that the
  // switch was asked for.
  let told: string | null = '';
  answers['auth/switch-firm'] = () => {
    told = localStorage.getItem('nv_selected_fy');
    return Response.json({ status: true });
  };
  await signedIn();
  expect(told).toBeNull();
});

// The user's last firm is 1, but the service has firm 2 open in 2024-2025. As the switch to firm 1
// fails, the page has to follow the service instead of showing books that were not opened.
test('refused at sign-in, the firm is the one that the service has open', async () => {
  answers['auth/switch-firm'] = { status: 500 };
  answers['auth/login'] = {
    body: {
      status: true,
      data: {
        ...signIn,
        active_firm: { id: 2, firm_name: 'Surat Mills', financial_year: '2024-2025' },
      },
    },
  };
  expect(openBooks(await signedIn())).toEqual(inAll('2 2024-2025'));
});

// A refusal comes as an HTTP error or as status false inside a 200. Both have to raise the
// service's message and leave the page as it was.
test.each([
  ['refused', { status: 500, body: { message: 'Year is closed.' } }],
  ['refused inside a success', { body: { status: false, message: 'Year is closed.' } }],
])('a switch that is %s changes nothing', async (_, answer) => {
  const store = await signedIn();
  // A copy of the whole local storage, so that a change to settings, rights or stored rows would
  // be noticed as well as one to firm and year.
  const before = { ...localStorage };
  answers['auth/switch-firm'] = answer;
  await expect(store.switchFirm(2, '2025-2026')).rejects.toThrow('Year is closed.');
  expect({ ...localStorage }).toEqual(before);
  expect(openBooks(store)).toEqual(inAll('1 2025-2026'));
  expect(assign).not.toHaveBeenCalled();
});

test('after another window has opened other books, a page opens its own again', async () => {
  answers['firm/settings'] = { body: { data: { GENERAL: { qty_decimal: 3 } } } };
  // Without a GSTIN, the sign-in alone tells its state.
  answers['firm/list'] = { body: { data: [{ ...firms[0], gstin: null }, firms[1]] } };
  const store = await signedIn();
  // These writes play the other window. They bypass the apiClient, whose fields still hold the
  // token, firm and year of this page.
  localStorage.setItem('nv_user_session', '{"active_firm":{"id":2,"state_code":"24"}}');
  localStorage.setItem('nv_auth_token', 'token-b');
  localStorage.setItem('nv_selected_fy', '2023-2024');
  localStorage.setItem('firm_settings', '{}');
  localStorage.setItem('nv_user_permissions', '{"report":{"key":"report","read":0}}');
  apiClient.refuseWrites('Other books are open.');

  // The first attempt is refused. The storage has to stay with the other window, and writing has
  // to stay forbidden, because this page has not got its books back.
  answers['auth/switch-firm'] = { status: 500, body: { message: 'Busy.' } };
  await expect(store.openAgain()).rejects.toThrow('Busy.');
  expect(localStorage.getItem('nv_selected_fy')).toBe('2023-2024');
  expect(apiClient.refusesWrites).toBe(true);

  // Strict reads would begin anew for another user, and with them the number of a half-entered voucher.
  const { users } = apiClient;
  // The service gives a new token with the switch. It belongs to the same user, so the page has to
  // take it over without counting a new one.
  answers['auth/switch-firm'] = { body: { status: true, data: { token: 'token-c' } } };
  await store.openAgain();
  expect(openBooks(store)).toEqual(inAll('1 2025-2026'));
  // The settings in the storage were emptied and the stored firm was in state 24, so 27 and 3 show
  // that the page put its own back.
  expect([getFirmStateCode(), getFirmSettings().qty_decimal]).toEqual(['27', 3]);
  expect(loadStoredPermissions()).toEqual({});
  expect([apiClient.getToken(), apiClient.refusesWrites]).toEqual(['token-c', false]);
  expect(apiClient.users).toBe(users);
});

// What a page knows has to come from its own memory once the storage speaks for somebody else, and
// answers to its requests must not be written over the other window's data.
test('while another window is signed out or in other books, a page goes on in its own', async () => {
  answers['firm/settings'] = { body: { data: { GENERAL: { qty_decimal: 3 } } } };
  answers['users/7/permissions'] = { body: { data: { screens: [{ key: 'gate', read: 1 }] } } };
  const store = await signedIn();
  const otherFirm = {
    nv_auth_token: 'token-b',
    nv_firm_id: '2',
    nv_selected_fy: '2023-2024',
    nv_user_session: '{"active_firm":{"id":2,"gstin":"24AAACR4849R1ZR"}}',
    nv_user_permissions: '{"grn":{"key":"grn","read":1}}',
    nv_ai_permissions: '{}',
    firm_settings: '{"GENERAL":{"qty_decimal":0}}',
  };
  // Token and firm equal those of this page, so ownsStoredData can tell the difference by the
  // refusal alone. In the other two cases the stored token already differs.
  const otherYear = { ...otherFirm, nv_auth_token: 'token-a', nv_firm_id: '1' };
  for (const stored of [{}, otherYear, otherFirm]) {
    localStorage.clear();
    Object.assign(localStorage, stored);
    apiClient.refuseWrites(stored === otherYear ? 'Other books are open.' : '');
    expect([getFirmStateCode(), getFirmSettings().qty_decimal]).toEqual(['27', 3]);
    // The storage holds 2023-2024 or nothing here, yet the page keeps the year it was opened for.
    expect(readSelectedYear()).toBe('2025-2026');
    // What it had asked for before is answered now.
    await Promise.all([store.loadFirms(), store.loadFirmSettings(), store.loadUserPermissions()]);
    // All three loads succeed and still leave the storage exactly as the other window left it.
    expect({ ...localStorage }).toEqual(stored);
    expect(Object.keys(store.state().permissions ?? {})).toEqual(['gate']);
  }
  // By now the service speaks of the books that are open elsewhere.
  apiClient.refuseWrites('Other books are open.');
  // The answers now differ from what the page holds: 0 decimals instead of 3, and the right "grn"
  // instead of "gate". While writing is refused they belong to other books, so neither may be
  // taken over.
  answers['firm/settings'] = { body: { data: { GENERAL: { qty_decimal: 0 } } } };
  answers['users/7/permissions'] = { body: { data: { screens: [{ key: 'grn', read: 1 }] } } };
  await Promise.all([store.loadFirmSettings(), store.loadUserPermissions()]);
  expect(getFirmSettings().qty_decimal).toBe(3);
  expect(Object.keys(store.state().permissions ?? {})).toEqual(['gate']);
  // The storage still holds token-b from the last round of the loop. forgetUser sees a token other
  // than its own, so it forgets what this page remembers and leaves the stored data alone. Without
  // a user the state code is empty and the decimals fall back to 2.
  await store.logout();
  expect({ ...localStorage }).toEqual(otherFirm);
  expect([getFirmStateCode(), getFirmSettings().qty_decimal]).toEqual(['', 2]);

  // Signing out has to lift the refusal. If it stayed, ownsStoredData would be false after the
  // next sign-in, and storeSignIn would sign the user out again and raise an error.
  await store.login('EMP7', 'secret');
  apiClient.refuseWrites('Other books are open.');
  await store.logout();
  await store.login('EMP7', 'secret');
  expect(openBooks(store)).toEqual(inAll('1 2025-2026'));
});

test('while nobody knows whether a page has its own books again, no other window books anything', async () => {
  const store = await signedIn();
  localStorage.setItem('nv_selected_fy', '2023-2024');
  apiClient.refuseWrites('Other books are open.');
  // Without an entry the request fails with no answer, so it stays open whether the service has
  // switched. That differs from a refusal, after which the books are known to be the old ones.
  delete answers['auth/switch-firm'];
  answers['auth/me'] = { body: { data: signIn } };
  answers.payments = { body: { status: true } };
  await expect(store.openAgain()).rejects.toThrow('Failed to fetch');
  await store.loadUser();
  // A second ApiClient plays another window: it has fields of its own but the same local storage.
  // Its booking is still held back although auth/me has answered meanwhile.
  await expect(new ApiClient().post('payments')).rejects.toThrow('Other books are being opened.');
});

// The page goes on showing 2025-2026 until the service can be asked again, and then takes over the
// year it names, here 2023-2024.
test('a switch whose answer is lost shows the year that the service went to', async () => {
  const store = await signedIn();
  delete answers['auth/switch-firm'];
  await expect(store.switchFirm(1, '2023-2024')).rejects.toThrow('Failed to fetch');
  expect(openBooks(store)).toEqual(inAll('1 2025-2026'));
  // In whichever year the service is: no window books anything there until it has told.
  answers.payments = { body: { status: true } };
  await expect(new ApiClient().post('payments')).rejects.toThrow('Other books are being opened.');
  // A password belongs to no year.
  answers['users/change-password'] = { body: { status: true } };
  // The block holds for requests that depend on the open year; this one passes while the payment
  // above is refused.
  expect(await new ApiClient().post('users/change-password')).toEqual({ status: true });

  const active = { ...signIn.active_firm, financial_year: '2023-2024' };
  answers['auth/me'] = { body: { data: { ...signIn, active_firm: active } } };
  // The return of the connection makes the page ask auth/me. Once its answer has told the year,
  // the payment that was held back before goes through.
  markOnline();
  await vi.waitFor(() => expect(openBooks(store)).toEqual(inAll('1 2023-2024')));
  expect(await new ApiClient().post('payments')).toEqual({ status: true });
});

// The 401 already says why the session ended, so the service must not be asked who is signed in.
// handleUnauthorized writes its own text under the same key, and a further failure ending there
// would replace "Elsewhere".
test('an account used elsewhere during a switch says so at the sign-in screen', async () => {
  const store = await signedIn();
  const elsewhere = { message: 'Elsewhere', errors: { session_replaced: 1 } };
  answers['auth/switch-firm'] = { status: 401, body: elsewhere };
  const me = vi.fn(async () => new Response('{}', { status: 401 }));
  answers['auth/me'] = me;
  await expect(store.switchFirm(2)).rejects.toThrow('Elsewhere');
  expect(me).not.toHaveBeenCalled();
  expect(apiClient.consumeSessionReplacedMessage()).toBe('Elsewhere');
});

test('another firm brings its own state, settings and rights, and one page load', async () => {
  answers['users/7/permissions'] = { body: { data: { screens: [{ key: 'grn', read: 1 }] } } };
  const store = await signedIn();
  localStorage.setItem('nv_cache_parties', '[]');
  // From here on settings and rights cannot be read, so anything found after the switch would be
  // left over from firm 1.
  answers['firm/settings'] = { status: 500 };
  answers['users/7/permissions'] = { status: 500 };

  // Not awaited: the promise of a successful switch does not settle, since the page is about to be
  // replaced. The call of assign is the sign that it is done.
  void store.switchFirm(2, '2025-2026', '/dashboard', 'Surat Mills');
  await vi.waitFor(() => expect(assign).toHaveBeenCalledExactlyOnceWith('/dashboard'));

  expect(getFirmStateCode()).toBe('24');
  expect(readFirmSettings()).toEqual({});
  // Null, not the rights of firm 1: unknown rights must not pass for those of the new firm.
  expect(loadStoredPermissions()).toBeNull();
  expect(localStorage.getItem('nv_cache_parties')).toBeNull();
  // A new store plays the page that is loaded next; it begins with what the switch has kept for
  // it.
  expect(openBooks(new AppStore())).toEqual(inAll('2 2025-2026'));
});

test('a GSTIN corrected to another state decides the tax, whichever answer tells it', async () => {
  const works = { id: 1, firm_name: 'Works', financial_year: '2025-2026' };
  // Builds an answer in which the active firm has exactly the given fields beside its name and
  // year, so each step controls which source tells the state.
  const me = (firm: object) => ({
    body: { status: true, data: { ...signIn, active_firm: { ...works, ...firm } } },
  });
  answers['auth/login'] = me({});
  answers['firm/list'] = { body: { data: [{ ...works, gstin: '24AAACR4849R1ZR' }] } };
  const store = await signedIn();
  expect(getFirmStateCode()).toBe('24');

  // The number now comes beside the active firm, under tin_no, and overrides the 24 from the list.
  answers['auth/me'] = me({ tin_no: '27AAACR4849R1ZL' });
  await store.loadUser();
  expect(getFirmStateCode()).toBe('27');

  answers['auth/me'] = me({ state_code: '27' });
  await store.loadUser();
  // The service still names state 27, but the list was read last and its GSTIN begins with 29, so
  // 29 decides.
  answers['firm/list'] = { body: { data: [{ ...works, gstin: '29AAACR4849R1ZH' }] } };
  await store.loadFirms();
  expect(getFirmStateCode()).toBe('29');

  // The service need not name it, nor is an empty one in the list a firm without any.
  answers['auth/me'] = me({});
  answers['firm/list'] = { body: { data: [works] } };
  // Neither answer names a GSTIN or a state now. A missing field is no correction, so 29 has to
  // outlast both.
  await apiClient.getMe();
  await store.loadFirms();
  expect(getFirmStateCode()).toBe('29');
});

// A null beside the active firm may merely be untold. Taken at its word, it would make a
// registered firm count as unregistered.
test('no GSTIN beside the open firm means none only where the list of firms names none either', async () => {
  const active_firm = { ...signIn.active_firm, gstin: null };
  const untold = { body: { status: true, data: { ...signIn, active_firm } } };
  answers['auth/login'] = untold;
  answers['auth/switch-firm'] = { body: { status: true, data: { active_firm } } };
  // This answer has no list of firms, so the GSTIN learned from firm/list has to be carried over,
  // also when the answer comes twice in a row.
  answers['auth/me'] = { body: { data: { user: signIn.user, active_firm } } };
  const store = await signedIn();
  expect(isFirmUnregistered()).toBe(false);
  // After each refusal it is asked who is signed in.
  await apiClient.getMe();
  await apiClient.getMe();
  expect(isFirmUnregistered()).toBe(false);

  // Now the list has a null as well. With both sources agreeing, the firm counts as unregistered.
  answers['firm/list'] = { body: { data: [{ ...firms[0], gstin: null }] } };
  await store.loadFirms();
  await store.loadUser();
  expect(isFirmUnregistered()).toBe(true);
});

test('the year that was chosen is the year that opens', async () => {
  const store = await signedIn();
  // The list marks 2023-2024 as not active and 2025-2026 as active, so a page that preferred the
  // active year would fail here.
  void store.switchFirm(1, '2023-2024');
  await vi.waitFor(() => expect(assign).toHaveBeenCalled());
  expect(openBooks(new AppStore())).toEqual(inAll('1 2023-2024'));
});

test('a late answer from before does not bring back the year that was left', async () => {
  const store = await signedIn();
  // Each held request puts its own resolver here, so a call of tell releases the answer to the
  // latest one.
  let tell = (_: Response) => {};
  answers['auth/me'] = () => new Promise((resolve) => (tell = resolve));
  const asked = store.loadUser();
  void store.switchFirm(1, '2023-2024');
  await vi.waitFor(() => expect(assign).toHaveBeenCalled());
  // The answer was asked for before the switch and names 2025-2026. It arrives after 2023-2024 was
  // opened and has to be dropped.
  tell(Response.json({ data: signIn }));
  await asked;
  expect(openBooks(new AppStore())).toEqual(inAll('1 2023-2024'));

  // Nor would rows of this year stand in for those that another window has opened meanwhile.
  answers.parties = answers['auth/me'];
  // This read is held back by the same function, so tell now releases the rows. By then the stored
  // year has changed, and no copy may be filed for it.
  const rows = apiClient.get('parties');
  localStorage.setItem('nv_selected_fy', '2025-2026');
  tell(Response.json({ data: [{ id: 1 }] }));
  await rows;
  expect(localStorage.getItem('nv_cache__api_v1_parties')).toBeNull();
});

// Four outcomes are told apart: an error, a 404, a list without the open firm while something is
// half entered, and the same list when nothing is.
test('a failed firm list closes nothing; a list without the open firm closes it, and nothing half entered', async () => {
  const store = await signedIn();
  answers['firm/list'] = { status: 500 };
  expect(await store.loadFirms()).toHaveLength(2);
  expect(store.state().firmsFailed).toBe(true);
  // Even the service's own "Not found." does not empty a list that is known while one of its firms
  // is open.
  answers['firm/list'] = missing;
  expect(await store.loadFirms()).toHaveLength(2);
  expect(openBooks(store)).toEqual(inAll('1 2025-2026'));

  answers['firm/list'] = { body: { data: [firms[1]] } };
  // Closing the firm would throw away what is entered, so the page stays in its books for as long
  // as this answers true.
  const held = vi.spyOn(apiClient, 'holdsEntries').mockReturnValue(true);
  await store.loadFirms();
  expect(openBooks(store)).toEqual(inAll('1 2025-2026'));
  held.mockRestore();
  await store.loadFirms();
  expect(openBooks(store)).toEqual(inAll('0 '));
  expect(store.state().permissions).toBeNull();
  // With no firm open, the same 404 is believed: the list is empty, and that is no failure.
  answers['firm/list'] = missing;
  expect(await store.loadFirms()).toEqual([]);
  expect(store.state().firmsFailed).toBe(false);
});

test('a service that is slow to tell firms and rights keeps nobody at the sign-in', async () => {
  vi.useFakeTimers();
  const held: (() => void)[] = [];
  // Puts the release of each answer into held, so that the requests hang until the test lets them
  // go.
  const later = (body: object) => () =>
    new Promise<Response>((resolve) => held.push(() => resolve(Response.json(body))));
  answers['firm/list'] = later({ data: firms });
  answers['users/7/permissions'] = later({ data: { screens: [] } });
  // The sign-in names no firms itself, so the two counted at the end can come only from the late
  // answer.
  answers['auth/login'] = { body: { status: true, data: { ...signIn, firms: [] } } };
  const signingIn = signedIn();
  // By the end of this time the sign-in must have stopped waiting. It then opens the active firm
  // and reports the list as failed.
  await vi.advanceTimersByTimeAsync(30_000);
  const store = await signingIn;
  vi.useRealTimers();
  expect(store.state()).toMatchObject({ isAuthenticated: true, firmsFailed: true });
  expect(openBooks(store)).toEqual(inAll('1 2025-2026'));

  // The answers that nobody waits for any more still count: they fill in firms and rights and take
  // the failure back.
  for (const answer of held) answer();
  await vi.waitFor(() =>
    expect(store.state()).toMatchObject({ firmsFailed: false, permissions: {} }),
  );
  expect(store.state().session.firms).toHaveLength(2);
});

test('a firm on the second page of the list stays open', async () => {
  answers['firm/list'] = ({ searchParams }) => {
    const page = Number(searchParams.get('page') ?? 1);
    // Page 1 gives firms[1], which is firm 2, and page 2 gives firms[0], the open firm 1. Reading
    // the first page alone would make firm 1 look withdrawn and close it.
    return Response.json({ data: [firms[2 - page]], meta: { total: 2, page, last_page: 2 } });
  };
  const store = await signedIn();
  expect(store.state().session.firms).toHaveLength(2);
  expect(openBooks(store)).toEqual(inAll('1 2025-2026'));
});

test('an answer from before does not undo what another window has saved meanwhile', async () => {
  const store = await signedIn();
  const rounding = (apply_round: number) => ({ SALES: { apply_round } });
  answers['firm/settings'] = async () => {
    // Saving inside the answer puts the change between request and reply, as another window would.
    // The reply says 1, the saved value is 0, and the later one has to win in the storage and in
    // the state.
    saveFirmSettings(rounding(0));
    return Response.json({ data: rounding(1) });
  };
  await store.loadFirmSettings();
  expect(getFirmSettings().sales_apply_round).toBe(0);
  expect(store.state().firmSettings).toMatchObject(rounding(0));
});

test('settings and rights that the service could not give are asked for again, forbidden ones are not', async () => {
  // Only these two functions are faked, so that a retry can be counted and triggered.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  answers['firm/settings'] = { status: 403, body: { message: 'Not for you' } };
  await signedIn();
  // A 403 is a final answer, so no retry may be waiting.
  expect(vi.getTimerCount()).toBe(0);
  const rights = answers['users/7/permissions'] ?? {};
  // Rights that hang and settings that fail with a 500 may both work later. Each has to be asked
  // for again without anyone calling for it.
  answers['users/7/permissions'] = () =>
    Promise.reject(new DOMException('It has hung', 'TimeoutError'));
  answers['firm/settings'] = { status: 500, body: { message: 'Busy' } };
  const store = await signedIn();
  expect(store.state()).toMatchObject({ firmSettings: null, permissions: null });
  answers['users/7/permissions'] = rights;
  answers['firm/settings'] = { body: { data: { SALES: { apply_round: 0 } } } };
  // Runs the waiting retries at once, after the answers have been put right above.
  vi.runOnlyPendingTimers();
  vi.useRealTimers();
  await vi.waitFor(() => expect(getFirmSettings().sales_apply_round).toBe(0));
  await vi.waitFor(() => expect(store.state().permissions).toEqual({}));
});

// Null together with permissionsFailed lets a screen tell "could not be read" from the empty map
// of a user without recorded rights. A later successful load clears both.
test('rights that could not be read are unknown, and can be read again', async () => {
  answers['users/7/permissions'] = { status: 500 };
  const store = await signedIn();
  expect(store.state()).toMatchObject({ permissions: null, permissionsFailed: true });
  answers['users/7/permissions'] = { body: { data: { screens: [] } } };
  await store.loadUserPermissions();
  expect(store.state()).toMatchObject({ permissions: {}, permissionsFailed: false });
});

test('a user of whom the service keeps no rights may do everything, unless some are known', async () => {
  // The status is 404 here as in the second case, but this body lacks the service's status false.
  // It says nothing about the user, so the rights stay unknown.
  answers['users/7/permissions'] = { status: 404, body: { message: 'No route' } };
  expect((await signedIn()).state()).toMatchObject({ permissions: null, permissionsFailed: true });
  answers['users/7/permissions'] = missing;
  const store = await signedIn();
  expect(store.state()).toMatchObject({ permissions: {}, permissionsFailed: false });
  // Once some rights are known, the same "Not found." must not widen them to everything.
  localStorage.setItem('nv_user_permissions', '{"grn":{"key":"grn","read":1}}');
  await store.loadUserPermissions();
  expect(loadStoredPermissions()).toHaveProperty('grn');
});

test('rights that another window was told first are known here as well', async () => {
  answers['users/7/permissions'] = () => {
    // The other window's rights land in the storage while this request is under way. The page must
    // not stay at null just because its own answer came second.
    localStorage.setItem('nv_user_permissions', '{}');
    return Response.json({ data: { screens: [] } });
  };
  expect((await signedIn()).state().permissions).toEqual({});
});

test('an answer without rows does not lift known restrictions', async () => {
  answers['users/7/permissions'] = { body: { data: { screens: [{ key: 'grn', read: 1 }] } } };
  const store = await signedIn();
  // An empty list would read as "no restrictions", so it does not replace the "grn" row that is
  // already known.
  answers['users/7/permissions'] = { body: { data: { screens: [] } } };
  await store.loadUserPermissions();
  expect(Object.keys(store.state().permissions ?? {})).toEqual(['grn']);
});

test('rights that were taken away meanwhile are gone after a restart', async () => {
  const rights = (...keys: string[]) => ({
    body: { data: { screens: keys.map((key) => ({ key, read: 1 })) } },
  });
  answers['users/7/permissions'] = rights('grn', 'salesInvoice');
  await signedIn();
  // Unlike an empty list, a shorter one with rows is believed: "salesInvoice" has to go, although
  // the restarted page begins with both from the storage.
  answers['users/7/permissions'] = rights('grn');
  const store = new AppStore();
  store.listen();
  store.start();
  await vi.waitFor(() => expect(Object.keys(store.state().permissions ?? {})).toEqual(['grn']));
});

test('after a restart the service corrects firm and year everywhere, without a second start', async () => {
  await signedIn();
  const me = vi.fn(async () => {
    const active = {
      id: 2,
      firm_name: 'Surat Mills',
      financial_year: '2025-2026',
      state_code: '24',
    };
    return new Response(JSON.stringify({ data: { ...signIn, active_firm: active } }));
  });
  answers['auth/me'] = me;
  // Those of the firm before are still under way when the service tells of the other one.
  answers['users/7/permissions'] = async () => {
    await new Promise((later) => setTimeout(later, 20));
    return Response.json({ data: { screens: [] } });
  };
  const store = new AppStore();
  store.listen();
  // Before the start the page shows what was stored, without having asked the service.
  expect(openBooks(store)).toEqual(inAll('1 2025-2026'));
  store.start();
  // A second start must not ask auth/me again; the count below expects a single request.
  store.start();
  await vi.waitFor(() => expect(openBooks(store)).toEqual(inAll('2 2025-2026')));
  await vi.waitFor(() => expect(store.state().permissions).toEqual({}));
  expect(me).toHaveBeenCalledOnce();
  expect(getFirmStateCode()).toBe('24');
});

// Nothing is half entered here, so handleSessionReplaced goes on through leave to forgetUser. The
// stored token is the page's own, and the user's stored data is cleared rather than left for
// another window.
test.each([
  ['signing out', (store: AppStore) => store.logout()],
  [
    'a sign-in elsewhere',
    () =>
      apiClient.handleSessionReplaced({ errors: { session_replaced: 1 }, message: 'Elsewhere' }),
  ],
])('%s leaves only what belongs to the device', async (_, end) => {
  const store = await signedIn();
  localStorage.setItem('nv_custom_bottom_tabs', '[]');
  await end(store);
  expect(store.state()).toMatchObject({
    isAuthenticated: false,
    session: { userId: 0, firmId: 0 },
  });
  // The bottom tabs are the one key left. Token, firm, year, settings and rights have to be gone
  // before somebody else signs in on this device.
  expect(Object.keys(localStorage)).toEqual(['nv_custom_bottom_tabs']);
});

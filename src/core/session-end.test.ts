// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest';
import { ApiClient } from './api-client';
import type { ApiError } from './api-types';

const ended = { status: false, message: 'Unauthenticated.' };
const replaced = { message: 'Signed in elsewhere', errors: { session_replaced: 1 } };
/**
 * Takes the place of fetch, so each test decides what the service answers.
 */
const service = vi.fn<(address: string) => Promise<Response>>();
const assign = vi.fn();
const asked = vi.fn();
// Added once for the whole file; the reset before each test empties what it has gathered.
addEventListener('nv-session-ended', (event) => asked((event as CustomEvent).detail.message));

const answer = (status: number, body: object) => new Response(JSON.stringify(body), { status });
/**
 * Turns a rejection into a value. An attempt that succeeds gives its result instead, which then
 * fails the match on the error's members.
 */
const failureOf = (attempt: Promise<unknown>) => attempt.catch((error: ApiError) => error);

function signedIn() {
  const client = new ApiClient();
  client.setToken('token-a');
  client.setFirmId(3);
  return client;
}

beforeEach(() => {
  localStorage.clear();
  // mockReset drops the recorded calls and the answers set by the test before, since these spies
  // are shared by the whole file.
  for (const spy of [service, assign, asked]) spy.mockReset();
  vi.stubGlobal('fetch', service);
  vi.stubGlobal('location', { pathname: '/sales/invoice', assign });
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
});

test.each([
  ['has run out', ended, ''],
  ['was replaced', replaced, 'Signed in elsewhere'],
])('what stands half entered outlasts a session that %s', async (_, body, message) => {
  const client = signedIn();
  // As long as this says true, the 401 answers below neither drop the token nor lead to the login
  // page.
  client.holdsEntries = () => true;
  // Makes a new Response for each call, because the body of one can be read just once.
  service.mockImplementation(async () => answer(401, body));
  localStorage.setItem('firm_settings', '{}');
  await failureOf(client.get('parties'));
  // Waits, as the event need not have been sent by the time the read has failed. The list holds
  // one call with one argument, the message.
  await vi.waitFor(() => expect(asked.mock.calls).toEqual([[message]]));
  await failureOf(client.get('items'));
  expect(await failureOf(client.post('sales-invoices', {}))).toMatchObject({
    sessionReplaced: true,
  });
  // Told once: whoever goes on entering is asked again by his save alone.
  expect(asked).toHaveBeenCalledTimes(1);
  expect([client.getToken(), assign.mock.calls]).toEqual(['token-a', []]);
  expect(localStorage.getItem('firm_settings')).toBe('{}');

  // With nothing half entered any more, the next refused read does lead to the login page.
  client.holdsEntries = () => false;
  await failureOf(client.get('parties'));
  await vi.waitFor(() => expect(assign.mock.calls).toEqual([['/login']]));
});

test('a refused write tells a session that has ended from a right that is missing', async () => {
  const client = signedIn();
  // The write gets a 401, but auth/me still answers 200. So the session is alive, and the refusal
  // keeps its own message as a missing right.
  service.mockImplementation(async (address) =>
    address.endsWith('auth/me') ? answer(200, { data: {} }) : answer(401, { message: 'No right.' }),
  );
  expect(await failureOf(client.post('parties', {}))).toMatchObject({
    message: 'No right.',
    sessionReplaced: false,
  });
  // Now auth/me is refused as well, so the same write counts as the end of the session.
  service.mockImplementation(async () => answer(401, ended));
  expect(await failureOf(client.post('parties', {}))).toMatchObject({ sessionReplaced: true });
  expect(assign.mock.calls).toEqual([['/login']]);
});

test('a late answer does not demand a password that was changed meanwhile', async () => {
  const client = signedIn();
  let deliver = (_: Response) => {};
  // Both requests wait on this one promise. Its executor runs at once, so deliver is the real
  // resolver before it is called below.
  service.mockReturnValue(new Promise((resolve) => (deliver = resolve)));
  const reads = [client.get('parties'), client.post('parties', {})].map(failureOf);
  // The order matters: the requests are started first, then the mark is cleared, and only then
  // does the answer to them arrive.
  client.clearPasswordChangeRequired();
  deliver(answer(403, { errors: { password_change_required: 1 } }));
  await Promise.all(reads);
  expect(client.isPasswordChangeRequired()).toBe(false);
});

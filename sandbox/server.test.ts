/*
 * Checks the sandbox from outside, over HTTP, as a client would use it. The tests share one
 * running sandbox and stay apart by signing in under user names of their own, since books and
 * scripts belong to a user. `control` reaches the paths that prepare answers and reset books,
 * while the functions returned by `signIn` send ordinary requests. A new test should therefore
 * pick a name that no other uses.
 */
import { expect, test } from 'vitest';
import { financialYearOf, firstDay, today, yearBefore } from './calendar';
import type { Script } from './script';
import { sandboxForTests } from './test-client';

const sandbox = sandboxForTests();

const control = (path: string, body: unknown) =>
  fetch(`${sandbox.url}/_sandbox/${path}`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(body),
  });

test('every user has books of its own, which last until they are reset', async () => {
  const anil = await sandbox.signIn('anil');
  const bina = await sandbox.signIn('bina');
  // The count is taken before the other user adds a party, so that the later comparison would show
  // a leak between the books.
  const total = (await bina('GET', 'parties')).meta?.total;
  await anil('POST', 'parties', { party_name: 'New Customer', party_code: 'C900' });

  expect((await anil('GET', 'parties?search=new cust')).data).toHaveLength(1);
  expect((await bina('GET', 'parties')).meta?.total).toBe(total);
  // A capital letter and a trailing space still lead to the same user, and a second sign-in does
  // not start the books afresh.
  const again = await sandbox.signIn('Anil ');
  expect((await again('GET', 'parties?search=new cust')).data).toHaveLength(1);

  await control('reset', { user: 'anil' });
  const anew = await sandbox.signIn('anil');
  expect((await anew('GET', 'parties?search=new cust')).data).toHaveLength(0);
});

test('a firm that somebody creates opens with its own empty books, in each year since they began', async () => {
  const running = financialYearOf(today());
  const before = yearBefore(running);
  const owner = await sandbox.signIn('nofirm-7');
  const { data } = await owner('POST', 'firms', {
    firm_name: 'Fresh Traders',
    firm_code: 'ft',
    state_id: 4008,
    fy_start_date: firstDay(before),
  });
  // Beginning on the first day of last year gives two financial years. The running one comes first
  // and is the active one.
  expect(data.firm.financial_years).toMatchObject([{ is_active: 1 }, { is_active: 0 }]);
  for (const year of [before, running]) {
    // Each year is opened in turn, and `auth/me` must then report that year, not just accept the
    // switch.
    await owner('POST', 'auth/switch-firm', { firm_id: data.firm.id, year });
    expect((await owner('GET', 'auth/me')).data.active_firm).toMatchObject({
      firm_name: 'Fresh Traders',
      financial_year: year,
      state_code: '27',
    });
  }
  expect((await owner('GET', 'sales-invoices')).meta?.total).toBe(0);
  // Terms are seeded for sample firms alone, whereas tax classes belong to what any firm starts
  // with.
  expect((await owner('GET', 'terms')).data).toEqual([]);
  expect((await owner('GET', 'form-data/sales-invoice')).data.lookups.tax_classes).not.toEqual([]);
});

test('who must change the password can do nothing else before', async () => {
  // A code that begins with "first" makes a user who has to change the password.
  const first = await sandbox.signIn('first-3');
  const refused = await first('GET', 'parties');
  expect(refused).toMatchObject({ http: 403, errors: { password_change_required: 1 } });
  const change = { old_password: 'norvane', new_password: 'sabar7', cpassword: 'sabar7' };
  expect((await first('POST', 'users/change-password', change)).status).toBe(true);
  expect((await first('GET', 'parties')).status).toBe(true);
  // The session that made the change goes on working, but signing in once more in the old way
  // gives no valid session, so the request is refused with 401.
  expect((await (await sandbox.signIn('first-3'))('GET', 'parties')).http).toBe(401);
});

// Each case has a name, the scripted answer and the part of the result that must match. The name
// also goes into the user names, which keeps the cases apart.
test.each<[string, Script['answer'], object]>([
  ['a failure', { status: 500 }, { http: 500, status: false }],
  [
    'a refusal inside a success',
    { body: { status: false, message: 'Locked.' } },
    { http: 200, message: 'Locked.' },
  ],
  ['a session replaced', { sessionReplaced: true }, { errors: { session_replaced: 1 } }],
  ['no body', { empty: true, status: 204 }, { http: 204 }],
  ['the true answer, late', { delay: 60 }, { http: 200, status: true }],
])('scripted for one request of one user: %s', async (name, answer, expected) => {
  const user = `script ${name}`;
  const ask = await sandbox.signIn(user);
  const other = await sandbox.signIn(`other ${name}`);
  await control('next', { user, method: 'GET', path: '/api/v1/units', answer });

  const started = performance.now();
  // Neither another user on the same path nor the same user on another path may use up the script.
  expect((await other('GET', 'units')).data).toMatchObject({ total: 9, offset: 0 });
  expect((await ask('GET', 'items')).status).toBe(true);
  // The query does not matter for the match, since scripts are compared by the bare path.
  expect(await ask('GET', 'units?search=')).toMatchObject(expected);
  // The late case must take at least 59 ms; the spare millisecond allows for a timer that fires
  // slightly early by this clock. Without a delay the bound is -1 and holds by itself.
  expect(performance.now() - started).toBeGreaterThanOrEqual((answer.delay ?? 0) - 1);
  // The script was good for one request, so the next one gets the real nine units.
  expect((await ask('GET', 'units')).data.rows).toHaveLength(9);
});

test('a connection broken on purpose reaches the client as one, and the request is on record', async () => {
  const ask = await sandbox.signIn('drop');
  // No method is given, so the script also fits the POST below.
  await control('next', { user: 'drop', path: 'terms', answer: { drop: true } });
  await expect(ask('POST', 'terms?draft=1', { title: 'Lost' })).rejects.toThrow();

  const sent = await (await fetch(`${sandbox.url}/_sandbox/requests?user=drop`)).json();
  // The request is recorded before its script is played, which is why it is found here although no
  // answer was sent.
  expect(sent.data.at(-1)).toEqual({
    method: 'POST',
    path: 'terms',
    query: { draft: '1' },
    body: { title: 'Lost' },
  });
  // The real handler never ran, so nothing was stored.
  expect((await ask('GET', 'terms?search=lost')).data).toEqual([]);
});

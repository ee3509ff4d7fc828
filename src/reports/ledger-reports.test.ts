// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest';
import {
  accountLedgersLink,
  buildStatementPeriods,
  fetchBookLedgers,
  fetchLedgerStatement,
  fetchLedgerSummary,
  ledgerStatementLink,
  voucherDetailRoute,
} from './ledger-reports';

/**
 * Stands in for the global fetch; the address of a request is its first argument, which the
 * summary test reads back.
 */
const service = vi.fn<(address: string) => Promise<Response>>();
/**
 * One Response object serves every fetch until the next call, and its body can be read only once,
 * so call this again before a second read.
 */
const answers = (body: unknown, status = 200) =>
  service.mockResolvedValue(new Response(JSON.stringify(body), { status }));

beforeEach(() => {
  service.mockReset();
  vi.stubGlobal('fetch', service);
  vi.spyOn(console, 'warn').mockReturnValue();
});

const period = { from_date: '2025-04-01', to_date: '2026-03-31' };
const ledger = { ...period, party_id: '39' };

// The reasons of fields win over `message`, even at status 200: 'A', 'B' and '' give 'A, B' and
// not 'No'. An undefined body is served as '<html>', which is not JSON; its wording then depends
// on the status, 200 or 500.
test.each([
  [
    'errors of two fields',
    200,
    { status: false, message: 'No', errors: { from_date: ['A'], to_date: ['B', ''] } },
    'A, B',
  ],
  ['a message', 404, { status: false, message: 'Ledger not found.' }, 'Ledger not found.'],
  ['no words', 403, { status: false }, 'Request failed (HTTP 403)'],
  ['a lost session', 401, { status: false }, 'Session expired. Please login again.'],
  ['a page of the server', 500, undefined, 'Request failed (HTTP 500)'],
  ['a page in place of the answer', 200, undefined, 'Invalid JSON response from server.'],
])('%s is told, and no earlier answer shown', async (_, status, body, message) => {
  answers({ status: true, data: { transactions: [] } });
  // This read succeeds for the same ledger and period, so if the second read fell back on an
  // earlier answer it would resolve and the test would fail.
  await fetchLedgerStatement(ledger);
  service.mockResolvedValue(new Response(body ? JSON.stringify(body) : '<html>', { status }));
  await expect(fetchLedgerStatement(ledger)).rejects.toMatchObject({
    name: 'AccountLedgerApiError',
    message,
    status,
  });
});

test('a service out of reach is told in words', async () => {
  // fetch rejects with a TypeError when no response arrives, so there is no HTTP status to pass on
  // and 0 takes its place.
  service.mockRejectedValue(new TypeError('Failed to fetch'));
  const message = 'Unable to connect to the server. Please check your internet connection.';
  await expect(fetchLedgerSummary({ ...period, group_id: '' })).rejects.toMatchObject({
    message,
    status: 0,
  });
});

test('only a chosen group is asked for; ledgers are counted where the service does not', async () => {
  // With no `total_ledgers` the one row is counted, and missing totals are read as 0. The number 7
  // becomes the text '7', and '1,250.5' becomes 1250.5.
  answers({ status: true, data: { rows: [{ id: 7, party_name: 'Asha', op_balance: '1,250.5' }] } });
  const summary = await fetchLedgerSummary({ ...period, group_id: ' ' });
  // The closing $ matters: a blank `group_id` sent along would follow `to_date` and break the
  // match.
  expect(service.mock.calls[0]?.[0]).toMatch(/ledger-summary\?from_date=.{10}&to_date=.{10}$/);
  expect(summary).toMatchObject({
    total_ledgers: 1,
    totals: { dr_balance: 0, cr_balance: 0 },
    ledgers: [{ id: '7', ledger_name: 'Asha', op_balance: 1250.5 }],
  });
});

test('a bank balance of 0 is one, and null is none', async () => {
  // The balance is tested as text: 0 becomes '0', which counts as filled, while null becomes empty
  // and so undefined. A plain truth test on the number would lose the 0.
  const accounts = [{ ledger_id: 39, bank_cl_balance: 0 }, { bank_cl_balance: null }];
  answers({ status: true, data: { ledgers: accounts } });
  expect((await fetchBookLedgers('bank', period)).ledgers).toMatchObject([
    { id: '39', bank_cl_balance: 0 },
    { id: '', bank_cl_balance: undefined },
  ]);
});

async function statement(opening: object, transactions: object[]) {
  answers({ status: true, data: { ...opening, transactions } });
  return fetchLedgerStatement(ledger);
}

// A numeric 1 or -1 is taken as it is, even against a credit of 50. The text '1' is not accepted,
// so `c_or_d` and then the larger amount decide; with neither, the line is a debit.
test.each([
  [{ p_or_m: -1, cr_amount: 50 }, -1],
  [{ p_or_m: '1', cr_amount: 0, dr_amount: 50 }, -1],
  [{ c_or_d: 'Cr' }, 1],
  [{ cr_amount: 50 }, 1],
  [{}, -1],
])('%j counts %i', async (line, side) => {
  expect((await statement({}, [line])).transactions[0]?.p_or_m).toBe(side);
});

test('each day opens with what the one before has left, whatever the order of the lines', async () => {
  const debtor = { opening_balance: 1000, opening_type: 'Dr' };
  // The later day comes first to prove the sorting. Its `amount` of 0 gives way to the debit of
  // 200, and the line without a date must leave no trace of its 999.
  const lines = [
    { trans_date: '2025-05-01 10:00:00', amount: 0, dr_amount: 200, p_or_m: -1 },
    { trans_date: '2025-04-03', amount: 1500, cr_amount: 1500, p_or_m: 1 },
    { trans_date: '2025-04-03', amount: 0.1, dr_amount: 0.1, p_or_m: -1 },
    { trans_date: '2025-04-03', amount: 0.2, dr_amount: 0.2, p_or_m: -1 },
    { trans_date: null, amount: 999 },
  ];
  // 1000 Dr opens as -1000; -1000 + 1500 - 0.1 - 0.2 = 499.7, and 499.7 - 200 = 299.7. Plain
  // floating point would make 0.1 + 0.2 miss 0.3.
  const days = [
    { label: '03-04-2025', opSigned: -1000, crAmount: 1500, drAmount: 0.3, clSigned: 499.7 },
    { label: '01-05-2025', opSigned: 499.7, crAmount: 0, drAmount: 200, clSigned: 299.7 },
  ];
  const months = [
    { label: 'April - 2025', txCount: 3 },
    { label: 'May - 2025', txCount: 1 },
  ];
  const answer = await statement(debtor, lines);
  expect(buildStatementPeriods(answer, 'date')).toMatchObject(days);
  // Each month here holds a single day, so its sums are those of the day at the same index; the
  // month is spread last so that its label wins.
  expect(buildStatementPeriods(answer, 'month')).toMatchObject(
    months.map((month, at) => ({ ...days[at], ...month })),
  );
});

// Codes match without regard to case or outer blanks. A code outside the table has no page, and
// neither has a known code without an id.
test.each([
  [' sale ', 12, '/sales/invoice/view/12'],
  ['CN', 41, '/accounting/credit-note/view/41'],
  ['StJrnl', 5, undefined],
  ['Sale', '', undefined],
])('voucher %j %j has the page %s', (code, id, page) => {
  expect(voucherDetailRoute(code, id)).toBe(page);
});

test('the address alone tells what a link hands over', () => {
  const bank = { ...period, party_id: 39, ledger_name: 'Bank & Co', village_name: '' };
  // `party_id` goes into the path and not the query. The empty village is dropped, but a bank
  // balance of 0 stays, being the text '0'.
  expect(ledgerStatementLink({ ...bank, bank_cl_balance: 0 }).path).toBe(
    '/reports/account-ledgers/39?from_date=2025-04-01&to_date=2026-03-31&ledger_name=Bank+%26+Co&bank_cl_balance=0',
  );
  // A group id of 0 means no group, so the name travels alone.
  expect(accountLedgersLink({ ...period, group_id: 0, group_name: 'Loans' }).path).toBe(
    '/reports/account-ledgers?from_date=2025-04-01&to_date=2026-03-31&group_name=Loans',
  );
});

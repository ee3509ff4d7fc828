/*
 * Checks that vouchers reach the right ledgers and that the books stay even. Most tests save
 * vouchers through the client, then compare the ledger balances with those taken before;
 * `trialBalance` also asserts on each reading that all ledgers add up to zero. The last two tests
 * skip the requests and put a `Desk` straight into the posting functions, to look at single days
 * and at the turn of a year. Credit is positive throughout, so what a customer owes shows as a
 * negative amount.
 */
import { expect, test, vi } from 'vitest';
import { subtractDecimal, sumDecimals } from '@/core/decimal';
import { Accounts } from '../accounts';
import { financialYearOf, firstDay, lastDay, today, yearBefore } from '../calendar';
import { Desk } from '../desk';
import { ledgerIds } from '../sample/ledgers';
import type { PartyRow } from '../sample/parties';
import { type Ask, sandboxForTests } from '../test-client';
import { ledgerBalances, ledgerPostings, postings } from './postings';

const sandbox = sandboxForTests();
/**
 * Counts across the whole module, so that each call of `newUser` signs in under another code. That
 * lets several tests save an invoice T/1 although a number serves only once.
 */
let users = 0;

function newUser(code = 'books'): Promise<Ask> {
  users += 1;
  return sandbox.signIn(`${code}-${users}`);
}

const asha = 2;
/**
 * One item at 18% GST. `more` is spread last and so replaces any default, the customer and the
 * items included. In the expectations below, tax class 9 splits the tax into CGST and SGST, while
 * class 2 books it all as IGST.
 */
const body = (number: string, price: number, more: object = {}) => ({
  trans_prefix: 'T/',
  trans_number: number,
  trans_date: today(),
  party_id: asha,
  tax_class_id: 9,
  itemData: [{ item_id: 1, qty: 1, price, gst_per: 18 }],
  ...more,
});

/** What the ledgers hold by name, credit positive. Whatever has been saved, they add up to nothing. */
async function trialBalance(ask: Ask): Promise<Map<string, number>> {
  // The page has to hold every ledger, since one left out could upset the sum of zero.
  const { data } = await ask('GET', 'parties?per_page=500');
  const balances = new Map<string, number>(
    data.map(({ party_name, cl_balance, cl_balance_text }: Record<string, string>) => [
      party_name,
      cl_balance_text?.endsWith('Cr') ? Number(cl_balance) : -Number(cl_balance),
    ]),
  );
  expect(sumDecimals(balances.values())).toBe(0);
  return balances;
}

/**
 * Keeps only the ledgers that moved, and counts one that is new since `before` from 0. Compared
 * with `toEqual`, the result therefore also proves that no other ledger was touched.
 */
async function changes(ask: Ask, before: Map<string, number>) {
  const after = [...(await trialBalance(ask))];
  const changed = after.map(([name, amount]) => [
    name,
    sumDecimals([amount, -(before.get(name) ?? 0)]),
  ]);
  return Object.fromEntries(changed.filter(([, amount]) => amount !== 0));
}

test('an invoice stands on the account of its customer, in sales and taxes, as long as it lasts', async () => {
  const ask = await newUser();
  const before = await trialBalance(ask);
  const { data } = await ask('POST', 'sales-invoices', body('T/1', 1000));
  const path = `sales-invoices/${data.record.id}`;
  expect(await changes(ask, before)).toEqual({
    'Asha Traders': -1180,
    Sales: 1000,
    'CGST Output': 90,
    'SGST Output': 90,
  });
  // 9% of 2000.3 is 180.027, booked as 180.03 twice. With 50 of freight the bill comes to 2410.36;
  // the customer owes 2410 and Round Off takes the 0.36 as a debit.
  const charged = { ...body('T/1', 2000.3), expenseData: { exp_2_amount: 50 } };
  await ask('PUT', path, charged);
  // Still measured from before the first save, so an entry left over from the 1000 version would
  // show up here.
  expect(await changes(ask, before)).toEqual({
    'Asha Traders': -2410,
    Sales: 2000.3,
    'CGST Output': 180.03,
    'SGST Output': 180.03,
    'Freight Outward': 50,
    'Round Off': -0.36,
  });
  await ask('POST', `${path}/status`, { trans_status: 2 });
  expect(await changes(ask, before)).toEqual({});
  // The status is set back first, so that the delete is not tried on an invoice that status 2 has
  // already taken out of the books.
  await ask('POST', `${path}/status`, { trans_status: 0 });
  await ask('DELETE', path);
  expect(await changes(ask, before)).toEqual({});
});

test('a firm with three decimals books all three', async () => {
  const ask = await newUser();
  await ask('PUT', 'firm/settings', { GENERAL: { amount_decimal: 3 } });
  const before = await trialBalance(ask);
  // 9% of 1316.813 is 118.51317, kept as 118.513. The total of 1553.839 is rounded to 1554, which
  // leaves 0.161 as a credit on Round Off.
  await ask('POST', 'sales-invoices', body('T/1', 1316.813));
  expect(await changes(ask, before)).toEqual({
    'Asha Traders': -1554,
    Sales: 1316.813,
    'CGST Output': 118.513,
    'SGST Output': 118.513,
    'Round Off': 0.161,
  });
});

test('a purchase is owed to its supplier; a cash memo goes through the cash box', async () => {
  const ask = await newUser();
  const before = await trialBalance(ask);
  const supplier = { doc_no: 'P/1', doc_date: today(), party_id: 29, tax_class_id: 2 };
  await ask('POST', 'purchase-invoices', body('B/1', 100, supplier));
  // The memo still names the customer, yet Asha Traders is missing from the changes below: the 118
  // is debited to Cash, and nothing remains to be paid.
  const memo = await ask('POST', 'sales-invoices', body('T/1', 100, { memo_type: 'CASH' }));
  expect(memo.data.record).toMatchObject({ is_paid: true, balance_amount: 0 });
  expect(await changes(ask, before)).toEqual({
    'Bright Star Lighting': 118,
    Purchase: -100,
    'IGST Input': -18,
    Cash: -118,
    Sales: 100,
    'CGST Output': 9,
    'SGST Output': 9,
  });
});

test('what an invoice owes follows from the receipts that name it', async () => {
  const ask = await newUser();
  const before = await trialBalance(ask);
  const { data } = await ask('POST', 'sales-invoices', body('T/1', 1000));
  const { id } = data.record;
  // Reads the debt in two places that must agree: the invoice itself and the customer's list of
  // pending invoices, from which a paid invoice has to be absent. The search in small letters must
  // find T/1.
  const owed = async () => {
    const invoice = (await ask('GET', `sales-invoices/${id}`)).data;
    const open = (await ask('GET', `parties/${asha}/pending-invoices?type=sales&search=t/1`)).data;
    expect(open.map((row: { pending_amount: number }) => row.pending_amount)).toEqual(
      invoice.is_paid ? [] : [invoice.balance_amount],
    );
    return invoice.balance_amount;
  };
  // An invoice is named by its id together with its voucher code, since ids repeat from one kind
  // of voucher to another.
  const receipt = (net_amount: number, more: object = {}) => ({
    vou_name_s: 'BCRct',
    trans_date: today(),
    party_id: asha,
    vou_acc_id: 39,
    net_amount,
    ref_id: id,
    from_vou_name_s: 'Sale',
    ...more,
  });
  const first = (await ask('POST', 'payments', receipt(400))).data;
  expect(await owed()).toBe(780);
  // 1000 arrives for the 780 still open. The invoice stops at 0 instead of going negative, and the
  // surplus stays on the customer: 1400 received less 1180 charged is 220. The bank gets 0.5 less,
  // which goes to Round Off.
  const second = (await ask('POST', 'payments', receipt(1000, { round_off_amount: 0.5 }))).data;
  expect(await owed()).toBe(0);
  expect(await changes(ask, before)).toMatchObject({
    'Asha Traders': 220,
    'Bank - Current Account': -1399.5,
    'Round Off': -0.5,
  });
  await ask('PUT', `payments/${second.id}`, receipt(100));
  expect(await owed()).toBe(680);
  // Without its reference the receipt remains, but only the first 400 counts against the invoice:
  // 1180 - 400 = 780.
  await ask('PUT', `payments/${second.id}`, receipt(100, { ref_id: '', from_vou_name_s: '' }));
  expect(await owed()).toBe(780);
  // The invoice shrinks to 118, less than the 400 already received, so it owes 0 until that
  // receipt is deleted.
  await ask('PUT', `sales-invoices/${id}`, body('T/1', 100));
  expect(await owed()).toBe(0);
  await ask('DELETE', `payments/${first.id}`);
  expect(await owed()).toBe(118);
  const third = (await ask('POST', 'payments', receipt(50))).data;
  expect(await owed()).toBe(68);
  // The undefined values override the reference set by `receipt`. Once the voucher is a payment it
  // must not go on lowering the debt, which rises from 68 to 118.
  const paid = { vou_name_s: 'BCPmt', ref_id: undefined, from_vou_name_s: undefined };
  const turned = await ask('PUT', `payments/${third.id}`, receipt(50, paid));
  expect(turned.data.ref_id).toBeUndefined();
  expect(await owed()).toBe(118);
});

test('a note gives back a part of what its invoice charged; an expense is booked on its ledger', async () => {
  const ask = await newUser();
  const { data } = await ask('POST', 'sales-invoices', body('T/1', 1000));
  // Taken after the invoice, so the changes show the note and the expense alone.
  const before = await trialBalance(ask);
  const corrected = { from_vou_name_s: 'Sale', ref_id: data.record.id, order_type: 'Sales Return' };
  await ask('POST', 'credit-notes', body('T/1', 100, corrected));
  const open = `parties/${asha}/pending-invoices?type=sales&order_type=Sales%20Return&search=t/1`;
  expect((await ask('GET', open)).data).toMatchObject([
    { vou_name_s: 'Sale', balance_amount: 1062 },
  ]);
  const rent = 40;
  // With `item_type` -1 the `item_id` names a ledger, here Office Rent, and no stock moves.
  const itemData = [{ item_id: rent, item_type: -1, qty: 1, price: 500, gst_per: 18 }];
  const expense = { party_id: 28, tax_class_id: 2, doc_no: 'E/1', doc_date: today(), itemData };
  const booked = (await ask('POST', 'gst-expense', body('B/1', 0, expense))).data;
  expect(booked.itemList).toMatchObject([{ item_name: 'Office Rent', stock_eff: 0 }]);
  expect(await changes(ask, before)).toEqual({
    'Asha Traders': 118,
    Sales: -100,
    'CGST Output': -9,
    'SGST Output': -9,
    'Aravalli Cables': 590,
    'Office Rent': -500,
    'IGST Input': -90,
  });
});

test('each prefix has numbers of its own, and each number serves once', async () => {
  const ask = await newUser();
  const next = async (query: string) =>
    (await ask('GET', `vouchers/next-number?${query}`)).data.trans_number;
  // Asking reserves nothing: the payment saved below gets the very number that was answered here,
  // and the receipts' series does not move.
  const [receipt, payment] = [await next('vou_name_s=BCRct'), await next('vou_name_s=BCPmt')];
  expect([receipt.slice(0, 2), payment.slice(0, 2)]).toEqual(['RV', 'PV']);

  const money = { trans_date: today(), party_id: asha, vou_acc_id: 38, net_amount: 1 };
  const saved = await ask('POST', 'payments', { ...money, vou_name_s: 'BCPmt' });
  expect(saved.data.trans_number).toBe(payment);
  expect(await next('vou_name_s=BCRct')).toBe(receipt);
  expect(await next('vou_name_s=BCPmt')).not.toBe(payment);

  const again = { ...money, vou_name_s: 'BCPmt', trans_number: payment };
  expect((await ask('POST', 'payments', again)).http).toBe(422);
  expect((await ask('POST', 'payments', { ...money, vou_acc_id: 999 })).http).toBe(422);
});

test('a firm made a minute ago has ledgers without balances, and books like any other', async () => {
  const ask = await newUser('nofirm');
  const { firm } = (await ask('POST', 'firms', { firm_name: 'New', firm_code: 'new' })).data;
  const year = firm.financial_years[0].financial_year;
  await ask('POST', 'auth/switch-firm', { firm_id: firm.id, year });
  expect([...(await trialBalance(ask)).values()].filter((balance) => balance !== 0)).toEqual([]);

  const { data } = await ask('POST', 'parties', {
    party_name: 'First',
    op_balance: 500,
    balance_type: -1,
    group_id: 27,
  });
  await ask('POST', 'sales-invoices', body('T/1', 1000, { party_id: data.id }));
  const balances = await trialBalance(ask);
  // The opening debit of 500 and the invoice of 1180 add up to -1680. Suspense takes the other
  // side of the opening balance, which keeps the sum at zero.
  expect(balances.get('First')).toBe(-1680);
  expect(balances.get('Suspense A/c')).toBe(500);
});

test.each(['2026-04-01', '2026-12-31', '2027-03-31'])('the books of %s are even', (day) => {
  // Only `Date` is faked, and the real clock returns right after the sign-in. The days are the
  // first of a financial year, the end of a calendar year and the last of that financial year.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(`${day}T12:00:00+05:30`) });
  const accounts = new Accounts();
  const session = accounts.signIn(accounts.of(day));
  vi.useRealTimers();
  for (const { id } of session.account.books.firms) {
    const desk = new Desk(session, id);
    const posted = postings(desk);
    // An id joins table, voucher and place: the second entry of voucher 5 in the table at index 2
    // is (2 * 1000000 + 5) * 1000 + 1 = 2000005001.
    expect(new Set(posted.map((posting) => posting.id)).size).toBe(posted.length);
    // Each day must be even by itself, since errors on two days could cancel out in a total.
    for (const date of new Set(posted.map(({ trans_date }) => trans_date))) {
      const entries = posted.filter(({ trans_date }) => trans_date === date);
      expect(sumDecimals(entries.map(({ amount }) => amount))).toBe(0);
    }
  }
});

test('a year opens as the last one closed, but for income and expenses', async () => {
  const accounts = new Accounts();
  const desk = new Desk(accounts.signIn(accounts.of('years')), 1);
  const periodOf = (year: string) => ({ from: firstDay(year), to: lastDay(year) });
  const year = financialYearOf(today());
  const before = ledgerBalances(desk, periodOf(yearBefore(year)));
  const now = ledgerBalances(desk, periodOf(year));

  const ledgers = desk.read<PartyRow>('parties').map(({ id }) => id);
  for (const balance of [before, now]) {
    expect(sumDecimals(ledgers.map((ledger) => balance(ledger).opening))).toBe(0);
    expect(sumDecimals(ledgers.map((ledger) => balance(ledger).closing))).toBe(0);
  }
  const { sales, purchase, roundOff, freight, profitAndLoss, stock } = ledgerIds;
  // Any other ledger that begins anew must be listed too if it closed with a balance, or the loop
  // below fails on it.
  const yearly: number[] = [sales, purchase, roundOff, freight];
  for (const ledger of ledgers.filter((id) => id !== profitAndLoss && id !== stock)) {
    const { closing } = before(ledger);
    expect(now(ledger).opening).toBe(yearly.includes(ledger) ? 0 : closing);
  }
  const result = sumDecimals(yearly.map((ledger) => before(ledger).closing));
  // The stock opens as it was counted, and what it has gained or lost by that is a result too.
  const recounted = subtractDecimal(now(stock).opening, before(stock).closing);
  // Were this zero, the next check would pass even if the recount never reached the profit and
  // loss account.
  expect(recounted).not.toBe(0);
  // Stock is a debit, so a gain makes `recounted` negative and raises the result: from -1000 to
  // -1200 is -200, and the account opens 200 higher.
  expect(now(profitAndLoss).opening).toBe(subtractDecimal(result, recounted));

  const behind = ledgerPostings(desk, ledgerIds.cash, periodOf(year));
  const { opening, closing } = now(ledgerIds.cash);
  // The listed postings have to explain the balance in full, from opening to closing.
  expect(sumDecimals([opening, ...behind.map(({ amount }) => amount)])).toBe(closing);
});

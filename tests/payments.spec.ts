/*
 * Takes payment vouchers from an empty form to the saved record, by mouse and by keyboard. Two
 * tests start from openBills, which leaves a receipt form with the customer's open bills on top;
 * the other two fill the form themselves. Answers queued with sandbox.next, such as delays,
 * refusals and settings, must be in place before the page asks for them. What was sent is read
 * back from the sandbox, and what came of it from the list, the view or the remaining balances.
 */
import type { Page } from '@playwright/test';
import { expect, signedInTest as test } from './harness/test';
import { pressAtPace, typeSwiftly } from './harness/typing';

/** Has three open invoices, and has paid 10,000 on account. */
const customer = 'Kaveri Projects';

/**
 * The heading must be of level 1, and a pattern is accepted for titles whose end is not known
 * beforehand, such as a voucher number.
 */
const sheet = (page: Page, name: string | RegExp) =>
  page.locator('ion-modal').filter({ has: page.getByRole('heading', { name, level: 1 }) });

/** A new receipt, with the customer found by search and the customer's bills opened. */
async function openBills(page: Page) {
  await page.goto('/accounting/payment');
  await page.getByRole('button', { name: 'Add New' }).click();
  const form = sheet(page, 'New Payment Voucher');
  await form.getByLabel('Party Name').click();
  await typeSwiftly(page, customer);
  const found = page.getByRole('dialog', { name: 'Select Party' }).getByRole('option');
  // Enter takes what the list offers at that moment, so the search must have narrowed it to this
  // one customer first.
  await expect(found).toHaveCount(1);
  await page.keyboard.press('Enter');
  // A debit balance in the form shows that the customer has been taken over and his account read
  // before his bills are opened.
  await expect(form.getByText(/^Bal: [\d,]+\.\d\d Dr$/).first()).toBeVisible();
  await form.getByRole('button', { name: 'Link Bills' }).click();
  return { form, bills: sheet(page, `Pending Invoices & Bills (${customer})`) };
}

test('a receipt pays the invoice that it is linked to, once', async ({ page, sandbox }) => {
  const { form, bills } = await openBills(page);
  const invoice = bills.getByRole('button', { name: /\[Sale\]/ }).first();
  // Cuts the invoice number out of the button's whole text: from "INV/26-27/0012" amid dates and
  // amounts, the pattern takes just that part. The number is needed again for the voucher and for
  // the invoice list.
  const number = (await invoice.textContent())?.match(/INV\/[\d-]+\/\d+/)?.[0] ?? '';
  await invoice.click();
  await expect(form.getByLabel('Ref. No. / Cheque No.')).toHaveValue(number);
  await form.getByRole('combobox', { name: 'Account' }).selectOption('Bank - Current Account');
  // The space at the end belongs to the value and is expected again in the request body.
  await expect(form.getByLabel('Payment Mode')).toHaveValue('NEFT/RTGS/IMPS ');
  // Switching to Paid and back must not lose the link: the reference is looked for in the saved
  // voucher, and "Sale" in the request.
  await form.getByRole('radio', { name: /^Paid/ }).check();
  await form.getByRole('radio', { name: /^Receive/ }).check();
  await form.getByRole('button', { name: 'Save' }).dblclick();
  await expect(form).toBeHidden();

  await expect(page.getByRole('option', { selected: true })).toContainText(customer);
  await expect(page.getByRole('article')).toContainText(`Ref. No.${number}`);
  const sent = (await sandbox.requests('payments')).filter(({ method }) => method === 'POST');
  // The expected list has one entry, so a second POST from the double click would fail here.
  expect(sent.map(({ body }) => body)).toEqual([
    expect.objectContaining({ payment_mode: 'NEFT/RTGS/IMPS ', from_vou_name_s: 'Sale' }),
  ]);

  await page.goto('/sales/invoice');
  await page.getByPlaceholder('Search sales invoices...').fill(number);
  await expect(page.getByRole('option').filter({ hasText: number })).toContainText('PAID');
});

test('receipts are typed one after the other, also while the last one is still being saved', async ({
  page,
  sandbox,
}) => {
  const post = { method: 'POST' };
  const refusal = { status: 422, body: { status: false, message: 'Not now.' } };
  // Both saves are held back, so the second receipt is typed while the first is still on its way.
  await sandbox.next('payments', { delay: 700 }, { ...post, times: 2 });
  await page.goto('/accounting/payment');
  await page.getByRole('button', { name: 'Add New' }).focus();
  const tabs = (count: number) => Array(count).fill('Tab').join(' ');
  const enter = (amount: number) => {
    // For 1251 this gives "Tab Tab Tab Enter kaveri Enter Tab Tab 1251": to the party, open the
    // picker, search, choose, on to the amount. The counts follow the form's tab order, so a field
    // added in between changes them.
    const entry = `${tabs(3)} Enter kaveri Enter ${tabs(2)} ${amount}`;
    // The leading Enter presses the focused Add New button, and the last one, eight tabs after the
    // amount, saves. Nothing focuses the button again between two rounds, so the page has to leave
    // the focus where Enter opens the next form.
    return pressAtPace(page, `Enter ${entry} ${tabs(8)} Enter`, 45);
  };
  // Requests without a body, such as reads of the list, fall out, which leaves the vouchers in the
  // order they were sent.
  const sent = async () =>
    (await sandbox.requests('payments')).flatMap(({ body }) => (body ? [body] : []));
  for (const amount of [1251, 1252]) await enter(amount);
  await expect.poll(sent, { timeout: 20_000 }).toHaveLength(2);
  expect(await sent()).toMatchObject([{ net_amount: 1251 }, { net_amount: 1252 }]);

  // One that is refused stays as it is, however long the next one is typed.
  await page.getByRole('button', { name: 'Add New' }).focus();
  // The refusal arrives after a delay, when typing of the next receipt may have begun.
  await sandbox.next('payments', { ...refusal, delay: 400 }, post);
  for (const amount of [1253, 1254]) await enter(amount);
  await expect(page.getByText('Not now.')).toBeVisible({ timeout: 20_000 });
  await expect(page.getByLabel('Amount (₹)').first()).toHaveValue('1253');
  // Two receipts from the first round and the refused 1253 make three; 1254 has not been sent.
  expect(await sent()).toHaveLength(3);
});

test('money on account is set against two invoices, one amount lowered by hand', async ({
  page,
  sandbox,
}) => {
  // Bills are settled in paise, also by a firm that shows none.
  const settings = { status: true, data: { GENERAL: { amount_decimal: 0 } } };
  await sandbox.next('firm/settings', { body: settings }, { times: 9 });
  // The first reading of the bills fails. The sheet must then say so and not claim that there are
  // none.
  await sandbox.next('bill-settlements', { status: 500 });
  const { bills } = await openBills(page);
  await expect(bills.getByText('The open bills could not be read.')).toBeVisible();
  await expect(bills.getByText('No unsettled bills found.')).toBeHidden();
  await bills.getByRole('button', { name: 'Try again' }).click();
  const receipt = bills.getByRole('listitem').filter({ hasText: '(BCRct)' });
  await expect(receipt).toContainText('Unsettled: ₹10,000.00');

  await receipt.getByRole('button', { name: 'Settle' }).click();
  const allocation = sheet(page, /^Settle RV/);
  const save = allocation.getByRole('button', { name: 'Save' });
  // Invoices are told apart by their open amount, which this sheet writes without a thousands
  // separator, unlike the list of bills behind it.
  const invoiceOf = (amount: string) =>
    allocation.getByRole('listitem').filter({ hasText: `Unsettled: ₹${amount}` });
  await allocation.getByRole('button', { name: 'Clear Allocations' }).click();
  await expect(save).toBeDisabled();
  await invoiceOf('3565.00').getByRole('checkbox').check();
  // The order of the two checks matters. The first invoice takes its full 3,565, and the second
  // gets what is left of the receipt: 10,000 - 3,565 = 6,435, though 12,989 is open on it.
  await invoiceOf('12989.00').getByRole('checkbox').check();
  const amount = invoiceOf('12989.00').getByRole('textbox');
  await expect(amount).toHaveValue('6435.00');
  // 3,565 + 6,635 = 10,200, which is 200 more than the receipt holds, so saving is barred.
  await amount.fill('6635');
  await expect(allocation.getByText('Over by ₹200.00')).toBeVisible();
  await expect(save).toBeDisabled();
  // 3,565 + 4,935 = 8,500 leaves 1,500 on the receipt. The larger invoice keeps 12,989 - 4,935 =
  // 8,054 open, and the smaller one is settled and leaves the list.
  await amount.fill('4935');
  await save.click();

  await expect(allocation).toBeHidden();
  await expect(receipt).toContainText('Unsettled: ₹1,500.00');
  await expect(bills.getByText('₹8,054.00').first()).toBeVisible();
  await expect(bills.getByText('₹3,565.00')).toHaveCount(0);
});

test('a firm counts its receipts in a series of its own, and pays whom it has just created', async ({
  page,
  sandbox,
  signedIn,
}) => {
  const series = {
    vou_name_s: 'BCRct',
    vou_prefix: 'RCPT',
    prefix_separator: '/',
    fy_format: 'yy-yy',
    auto_start: 1,
    vou_no_digit: 4,
    is_default: 1,
    is_active: 1,
  };
  // The series is created directly at the service, before the page is opened, so that the form
  // finds it when it first asks for a number.
  await fetch(`${sandbox.url}/api/v1/voucher-series`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', Authorization: `Bearer ${signedIn.token}` },
    body: JSON.stringify(series),
  });
  await page.goto('/accounting/payment');
  await page.getByRole('button', { name: 'Add New' }).click();
  const form = sheet(page, 'New Payment Voucher');
  const number = form.getByRole('status').first();
  // Prefix, year and counter are joined by the separator, and the counter starts at 1 and is
  // filled up to four digits.
  await expect(number).toHaveText('RCPT/26-27/0001');
  await form.getByLabel('Paid (BCPmt)').check();
  await expect(number).toHaveText(/^PV/);
  await form.getByLabel('Receive (BCRct)').check();
  // Showing a number does not use it up: after a change to Paid and back it is 0001 again.
  await expect(number).toHaveText('RCPT/26-27/0001');
  await form.getByLabel('Paid (BCPmt)').check();

  await form.getByLabel('Party Name').click();
  await typeSwiftly(page, 'Torrent Power');
  await page.getByRole('button', { name: 'Create Party' }).first().click();
  await page.getByRole('button', { name: 'Ledger', exact: true }).click();
  const ledger = sheet(page, 'Add Ledger');
  await ledger.getByLabel('Group').selectOption('Expenses (Indirect)');
  await ledger.getByRole('button', { name: 'Save' }).click();
  await expect(form.getByLabel('Party Name')).toContainText('Torrent Power');

  await form.getByLabel(/^Amount/).fill('1500');
  await form.getByRole('button', { name: 'Edit series or number' }).click();
  const typed = form.getByLabel('Voucher Number');
  // The number and the date are remembered because both are spoilt on purpose below and must be
  // restored before the voucher can be saved.
  const given = await typed.inputValue();
  await typed.fill('');
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(page.locator('ion-alert')).toContainText('Voucher Number is required.');
  await page.keyboard.press('Enter');
  await typed.fill(given);
  const date = form.getByLabel('Voucher Date');
  const today = await date.inputValue();
  // The last day of March 2020 lies in an earlier financial year than the voucher's. Saving must
  // ask first, and Cancel must leave the form open with its entries.
  await date.fill('31-03-2020');
  await form.getByRole('button', { name: 'Save' }).click();
  const question = page.getByRole('alertdialog', { name: 'Other Financial Year' });
  await question.getByRole('button', { name: 'Cancel' }).click();
  await date.fill(today);
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(form).toBeHidden();
  await expect(page.getByRole('option', { selected: true })).toContainText('Torrent Power');
});

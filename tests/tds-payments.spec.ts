/*
 * Drives the tax payment page in a browser against a sandbox that stands in for the service: a
 * challan is entered, invoices are settled against it and a settlement is taken back. Both tests
 * reach the settlement through openSettlement, and sheet finds whichever modal is meant by its
 * heading. Prepared answers have to be in place before the click that asks for them. The first
 * test ends on the sandbox's record of requests, so an extra write anywhere on the way makes it
 * fail.
 */
import type { Page } from '@playwright/test';
import { restrictTo } from './harness/rights';
import { expect, signedInTest as test } from './harness/test';

/**
 * Picks a modal by its level 1 heading, because two can be open at once, as when the ledger sheet
 * lies over the payment form. The locator is looked up anew at each use, so it also serves to
 * check that the sheet has gone.
 */
const sheet = (page: Page, name: string) =>
  page.locator('ion-modal').filter({ has: page.getByRole('heading', { name, level: 1 }) });

/**
 * Needs a page that already shows the More button. It returns without waiting for the sheet; the
 * caller's first action on the locator does that.
 */
async function openSettlement(page: Page) {
  await page.getByRole('button', { name: 'More', exact: true }).click();
  await page.getByRole('button', { name: 'Voucher Settlement' }).click();
  return sheet(page, 'Voucher Settlement');
}

test('a challan from a new bank account pays the tax of three invoices, and is locked', async ({
  page,
  sandbox,
}) => {
  // Tax is set off in paise, also by a firm that shows none.
  const settings = { status: true, data: { GENERAL: { amount_decimal: 0 } } };
  // Queued before the page is opened, so that its first reading of the settings gets this answer.
  // With no decimals set, the later match on "Pending: ₹" with two decimals shows that the paise
  // are kept.
  await sandbox.next('firm/settings', { body: settings }, { times: 9 });
  await page.goto('/accounting/tds-tcs');
  await page.getByRole('button', { name: 'Add New' }).click();
  const form = sheet(page, 'Add TDS/TCS Payment');
  await form.getByLabel('Entry Type').selectOption('TDS Payment');
  await form.getByLabel('CHL. No.').fill('00042');
  await form.getByLabel('Tax Ledger').click();
  const ledgers = page.getByRole('dialog', { name: 'Select Tax Ledger' });
  await ledgers.getByRole('option', { name: 'TDS on Contractors' }).click();
  await form.getByLabel('Bank Account').click();
  // Goes to whatever has the focus after the click above. The typed name finds no ledger to
  // choose, and the Add Ledger sheet must take it over as its Ledger Name.
  await page.keyboard.type('Bank of Surat');
  await page.getByRole('button', { name: 'Add Bank Ledger' }).first().click();
  const ledger = sheet(page, 'Add Ledger');
  await expect(ledger.getByLabel('Ledger Name')).toHaveValue('Bank of Surat');
  await ledger.getByRole('button', { name: 'Save' }).click();
  // The new ledger has to come back as the chosen bank account, without being picked a second
  // time.
  await expect(form.getByLabel('Bank Account')).toContainText('Bank of Surat');
  await form.getByLabel('Bank Vou. No.').fill('BV-77');
  await form.getByLabel('BSR Code').fill('0510308');
  await form.getByLabel(/^Amount/).fill('5000');
  const refusal = { message: 'Not saved.', errors: { ref_by: 'No branch has this code.' } };
  // Limited to POST, so that a mere reading of the payments does not use up the refusal. Its
  // ref_by error must appear at the field labelled BSR Code.
  await sandbox.next('tax-payments/tds', { status: 422, body: refusal }, { method: 'POST' });
  const trans_date = await form.getByLabel('CHL. Date').inputValue();
  // Has the same number, date and BSR code as the form. The date is read from the form, so the two
  // agree on whatever day the test runs.
  const earlier = { id: 99, trans_no: '00042', trans_date, ref_by: '0510308' };
  const answer = { json: { status: true, data: [earlier] } };
  // Answered inside the browser and just once: the first save meets the earlier challan and asks,
  // while the save after the refusal gets the sandbox's own answer.
  await page.route(/tds\?.*start_date=/, (route) => route.fulfill(answer), { times: 1 });
  await form.getByRole('button', { name: 'Save' }).click();
  await page.getByRole('button', { name: 'Save Another' }).click();
  await expect(form.getByLabel('BSR Code')).toHaveAccessibleDescription('No branch has this code.');
  // The second press of the double click must not send a second challan; the methods compared at
  // the end would show it.
  await form.getByRole('button', { name: 'Save' }).dblclick();
  await expect(form).toBeHidden();
  const view = page.getByRole('article');
  await expect(view).toContainText('CHL #00042');

  const settlement = await openSettlement(page);
  // Early in the year, last year's invoices are needed as well.
  await settlement.getByLabel('From Date').fill('01-04-2025');
  await settlement.getByRole('button', { name: 'Load' }).click();
  const invoices = settlement.getByRole('listitem').filter({ hasText: 'Pending:' });
  await expect(invoices.first()).toContainText(/Pending: ₹\d+\.\d\d/);
  for (const at of [0, 1, 2]) await invoices.nth(at).getByRole('checkbox').check();
  const chosen = settlement.getByLabel('Settle Amount:');
  // Settles the last invoice for 1 rupee instead of the amount offered, so a part payment goes
  // along with the others.
  await chosen.last().fill('1');
  await settlement.getByRole('button', { name: 'Save' }).dblclick();
  await expect(settlement).toContainText('Settled Transactions (3)');
  // Once saved, the ticks are gone and the total starts from zero again, so the same invoices are
  // not offered for a second save.
  await expect(settlement).toContainText('Selected Total: ₹0.00');
  const remove = settlement.getByRole('button', { name: /^Remove Settlement/ });
  await remove.first().click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
  await expect(settlement).toContainText('Settled Transactions (2)');
  await settlement.getByRole('button', { name: 'Back' }).click();
  await expect(settlement).toBeHidden();

  await expect(view).toContainText('Settled References (2)');
  // A count of zero is also true of a view that is still loading. The line before waits for the
  // two remaining settlements, and these are what takes the Edit button away.
  await expect(view.getByRole('button', { name: 'Edit TDS/TCS Payment' })).toHaveCount(0);
  const sent = (await sandbox.requests()).filter(
    ({ method, path }) => path.startsWith('tax-payments') && method !== 'GET',
  );
  // In order: the refused challan, the accepted one, a single settlement for the three invoices,
  // and the removal of one. The new bank ledger is not among them, as its path does not start with
  // tax-payments.
  expect(sent.map(({ method }) => method)).toEqual(['POST', 'POST', 'POST', 'DELETE']);
});

test('whoever may only read challans settles them all the same', async ({
  page,
  sandbox,
  signedIn,
}) => {
  const right = { key: 'tdsTcsPayment', read: 1, write: 0, modify: 0, remove: 0 };
  // Comes before the page is opened, so that it is drawn with the narrowed right from the start.
  await restrictTo(right, { page, sandbox, signedIn });
  await page.goto('/accounting/tds-tcs');
  const settlement = await openSettlement(page);
  await settlement.getByLabel('From Date').fill('01-04-2025');
  await settlement.getByRole('button', { name: 'Load' }).click();
  await settlement.getByRole('listitem').first().getByRole('checkbox').check();
  await settlement.getByRole('button', { name: 'Save' }).click();
  await expect(settlement).toContainText('Settled Transactions (1)');
  await settlement.getByRole('button', { name: /^Remove/ }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
  await expect(settlement).toContainText('Settled Transactions (0)');
  await settlement.getByRole('button', { name: 'Back' }).click();
  // Checked after the sheet has closed, because a search by role passes over what is hidden behind
  // a modal and could find nothing for the wrong reason.
  await expect(page.getByRole('button', { name: /^(Add New|Edit TDS)/ })).toHaveCount(0);
});

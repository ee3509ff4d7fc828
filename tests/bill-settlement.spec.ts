/*
 * Settles a customer's open entries on the bill settlement page by hand, by itself and in reverse,
 * and checks how the lists behave when they are long, late or unreadable. Every test opens the
 * page and picks a party with `choose`; the cards and the summary totals then tell the outcome.
 * Answers are altered on their way by a page route, by `holdNext` or by `sandbox.next`, and each
 * of these has to be set up before the action that sends the request.
 */
import type { Page } from '@playwright/test';
import { button } from './harness/document-form';
import { holdNext } from './harness/hold';
import { expect, signedInTest as test } from './harness/test';

/** Has three open invoices, and has paid 10,000 on account. */
const customer = 'Kaveri Projects';

/**
 * Types with the page's keyboard straight after the click, so it relies on the dialog taking the
 * focus by itself. The count of one waits for the option and fails if two parties share the text.
 */
async function choose(page: Page, name: string) {
  await page.getByLabel('Party', { exact: true }).click();
  await page.keyboard.type(name);
  const found = page.getByRole('dialog', { name: 'Select Party' }).getByRole('option');
  await expect(found.filter({ hasText: name })).toHaveCount(1);
  await found.filter({ hasText: name }).click();
}

const cards = (page: Page) => page.getByRole('listitem');
/**
 * `hasText` matches any part of a row, so the name has to fit one row only. Label and amount are
 * read as one text without a space, as in "Open Credit (0)₹0.00".
 */
const total = (page: Page, name: string) =>
  page.getByRole('region', { name: 'Summary Totals' }).locator('dl > div', { hasText: name });

test('a receipt is settled by hand, the rest by itself, and one settlement is removed', async ({
  page,
}) => {
  await page.goto('/accounting/bill-settlement');
  await choose(page, customer);
  await cards(page).filter({ hasText: '₹3565.00' }).getByRole('button', { name: 'Settle' }).click();
  const allocation = page.locator('ion-modal');
  // It opens before the number of the invoice is known.
  await expect(page.getByRole('dialog', { name: /^Settle INV/ })).toBeVisible();
  await button(page, 'Clear Allocations').click();
  await button(page, 'Fill Remaining').click();
  // Escape raises a question instead of closing the allocation at once. Cancelling it keeps the
  // amounts, which the Save after it relies on.
  await page.keyboard.press('Escape');
  await button(page, 'Cancel').click();
  await allocation.getByRole('button', { name: 'Save' }).click();
  await expect(allocation).toBeHidden();
  const receipt = cards(page).filter({ hasText: 'BCRct' });
  // 10000.00 less the 3565.00 just settled leaves 6435.00 open, shown before the full amount of
  // the receipt.
  await expect(receipt).toContainText('₹6435.00Amt: ₹10000.00');
  await button(page, 'Cr (1)').click();
  await expect(cards(page)).toHaveCount(1);

  await button(page, 'Auto Settle Selected Party').click();
  await expect(page.locator('ion-alert')).toContainText(
    `Auto-settle all open entries for ${customer} oldest first?`,
  );
  await button(page, 'Settle Party').click();
  await expect(page.getByText('Settlements made: 1.')).toBeVisible();
  // One settlement has used up the whole 6435.00, so no credit is left.
  await expect(total(page, 'Open Credit')).toHaveText('Open Credit (0)₹0.00');
  await expect(total(page, 'Ready to Settle')).toContainText('0 / 2');

  await page.getByLabel('Status').selectOption('Settled');
  // A locator looks afresh each time it is used, so the same one finds the card now and proves it
  // gone after the removal.
  const settled = cards(page).filter({ hasText: '₹3565.00' });
  await settled.getByRole('button', { name: 'Unsettle' }).click();
  await expect(page.locator('ion-alert')).toContainText(/Unsettle ₹3565.00 between RV.* and INV/);
  await button(page, 'Remove').click();
  await expect(settled).toHaveCount(0);
  // Only the 3565.00 settled by hand comes back as credit; the 6435.00 settled automatically stays
  // used.
  await expect(total(page, 'Open Credit')).toHaveText('Open Credit (1)₹3565.00');
});

test('hundreds of entries that a bill can be settled with come as they are reached', async ({
  page,
}) => {
  // The real answer is fetched and its first option repeated 150 times. Each copy gets an id of
  // its own, 0 to 149, as nothing else tells them apart.
  await page.route(/bill-settlements\/entries\/\d+$/, async (route) => {
    const response = await route.fetch();
    const { data } = await response.json();
    const options = Array.from({ length: 150 }, (_, id) => ({ ...data.options[0], id }));
    await route.fulfill({ response, json: { data: { ...data, options } } });
  });
  await page.goto('/accounting/bill-settlement');
  await choose(page, customer);
  await cards(page).filter({ hasText: '₹3565.00' }).getByRole('button', { name: 'Settle' }).click();
  const options = page.locator('ion-modal').getByRole('listitem');
  // The first 100 are drawn at once; reaching the last of them brings the other 50.
  await expect(options).toHaveCount(100);
  await options.last().scrollIntoViewIfNeeded();
  await expect(options).toHaveCount(150);
});

test('another party empties both lists, whatever comes last, and a failed read says so', async ({
  page,
  sandbox,
}) => {
  await page.goto('/accounting/bill-settlement');
  // Holds the list of the first party, so that it arrives after that of the second. The literal
  // question mark keeps the pattern to the read of the list.
  const late = await holdNext(page, /bill-settlements\?/);
  await choose(page, customer);
  await choose(page, 'Asha Traders');
  await expect(button(page, 'All (')).toBeVisible();
  await late();
  await expect(page.getByText('₹10000.00')).toHaveCount(0);

  await page.getByLabel('Status').selectOption('Settled');
  await expect(total(page, 'Total Settled')).toContainText('₹');
  // An answer that carries a mode but no entries: the totals then show a dash and not a nought.
  await sandbox.next('bill-settlements', { status: 200, body: { data: { mode: 'auto' } } });
  await choose(page, customer);
  await expect(total(page, 'Open Debit')).toHaveText('Open Debit-');
  await expect(
    page.getByText(/Due Payment Calculation Type is AUTO in Firm Settings/),
  ).toBeVisible();

  await sandbox.next('bill-settlements', { status: 500 });
  await page.getByLabel('Status').selectOption('Pending');
  // A failed read must not pass for a party without open entries.
  await expect(page.getByText('No pending unsettled entries found.')).toHaveCount(0);
  await button(page, 'Try again').click();
  await expect(cards(page)).toHaveCount(4);
  await expect(total(page, 'Calculation Mode')).toContainText('BILLWISE');

  await button(page, 'Date Range Filters').click();
  await page.getByLabel('From Date').fill('01-04-2020');
  await page.getByLabel('Voucher No.').fill('rv/');
  await page.keyboard.press('Enter');
  await expect(cards(page)).toHaveCount(1);
  const asked = (await sandbox.requests('bill-settlements')).map(({ query }) => query);
  const filtered = asked.filter(({ search, from_date }) => search || from_date);
  // Exactly one request may carry a filter. Had the date been sent as soon as it was filled in, a
  // second one without the search would be here. The day typed as 01-04-2020 goes out as
  // 2020-04-01.
  expect(filtered).toMatchObject([{ search: 'rv/', from_date: '2020-04-01' }]);

  await button(page, 'Clear selection').click();
  await expect(page.getByText('Select a Party Above')).toBeVisible();
});

test('after a lost answer, what is chosen for a bill is chosen anew', async ({ page, sandbox }) => {
  await page.goto('/accounting/bill-settlement');
  await choose(page, customer);
  await cards(page).filter({ hasText: '₹3565.00' }).getByRole('button', { name: 'Settle' }).click();
  const allocation = page.locator('ion-modal');
  const amount = allocation.getByRole('textbox');
  await amount.fill('1000');
  const asked = (await sandbox.requests()).map(({ path }) => path);
  // The id of the entry is known only from what the page has asked for; the newest such request is
  // the one of this bill.
  const entry = asked.findLast((path) => path.startsWith('bill-settlements/entries/')) ?? '';
  // After a 502 nobody can tell whether the settlement was stored. The amount is therefore
  // dropped, and Save stays disabled until something is chosen again.
  await sandbox.next(entry, { status: 502, body: 'Bad gateway' }, { method: 'POST' });
  await allocation.getByRole('button', { name: 'Save' }).click();
  await button(page, 'OK').click();
  await expect(amount).toHaveValue('');
  await expect(allocation.getByRole('button', { name: 'Save' })).toBeDisabled();
});

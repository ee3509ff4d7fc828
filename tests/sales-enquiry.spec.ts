/*
 * Takes sales enquiries through their life on the screen: written, followed up and confirmed, with
 * follow-ups changed and deleted. Each test starts on the list with one enquiry selected, and the
 * follow-ups opened are those of the selected one. The number sent when saving finds the new
 * enquiry again later. Some answers are replaced by failures or held back, to see that neither a
 * failure nor a late answer passes for the history of an enquiry.
 */
import type { Page } from '@playwright/test';
import { type Body, button, cards, choose } from './harness/document-form';
import { holdNext } from './harness/hold';
import { expect, signedInTest as test } from './harness/test';

const selected = (page: Page) => page.getByRole('option', { selected: true });
const tab = (page: Page, name: string) => page.getByRole('radio', { name });
const save = (page: Page) => button(page, /^Save$/);
/**
 * The count is part of the name, so finding the region also checks how many follow-ups it
 * announces.
 */
const history = (page: Page, count: number) =>
  page.getByRole('region', { name: `Follow-up History (${count})` });

async function openFollowUps(page: Page) {
  await page.getByRole('button', { name: 'More', exact: true }).click();
  await page.locator('ion-action-sheet').getByRole('button', { name: 'Follow-up' }).click();
}

test.describe.configure({ timeout: 60_000 });

test.beforeEach(async ({ page }) => {
  await page.goto('/sales/enquiry');
  await expect(selected(page)).toHaveCount(1);
});

test('an enquiry is written down, and followed up until it is confirmed', async ({
  page,
  sandbox,
}) => {
  // Begins on Closed, so that the return to Pending checked after saving is a real change of tab.
  await tab(page, 'Closed').check();
  await expect(selected(page)).toContainText('Closed');
  await button(page, 'Add New').click();
  await choose(page, 'Select Customer', 'Ambika');
  for (const product of ['Inverter 900', 'Claw Hammer']) {
    await button(page, 'Add new line').click();
    await choose(page, 'Select Product', product);
    await button(page, 'Save Item').click();
    await expect(button(page, 'Save Item')).toHaveCount(0);
  }
  await expect(cards(page)).toHaveCount(2);
  // A double click must still create a single enquiry, which the empty others below proves.
  await save(page).dblclick();
  await expect(page.getByText('Sales Enquiry created successfully!')).toBeVisible();
  await expect(page.getByText('Create Sales Enquiry')).toHaveCount(0);

  // Reads carry no body, so the filter leaves what was written.
  const sent = (await sandbox.requests('sales-enquiries')).filter(({ body }) => body);
  const [{ trans_number: number, itemData }, ...others] = sent.map(({ body }) => body as Body);
  expect(others).toEqual([]);
  expect(itemData.map((line: Body) => line.unit_name)).toEqual(['PCS', 'PCS']);
  await expect(tab(page, 'Pending')).toBeChecked();
  await expect(selected(page)).toContainText(number);

  await openFollowUps(page);
  // The field gets a value by itself; waiting for it keeps a late default from replacing the
  // choice made next.
  await expect(page.getByLabel('Followup By')).not.toHaveValue('');
  await page.getByLabel('Followup By').selectOption({ label: '[ pooja ] Pooja Solanki' });
  await page.getByLabel('Note').fill('Wants a quotation.\nCall on Friday.');
  await save(page).dblclick();
  await expect(history(page, 1)).toContainText('Pooja Solanki');
  await expect(page.getByLabel('Note')).toHaveValue('');
  await page.getByRole('combobox', { name: 'Status' }).selectOption('Confirmed');
  await save(page).click();
  await expect(history(page, 2)).toContainText('Confirmed');
  // A confirmed enquiry takes no further follow-up and lets none be edited, and it leaves the
  // Pending list.
  await expect(save(page)).toHaveCount(0);
  await expect(button(page, 'Edit followup')).toHaveCount(0);
  await button(page, 'Back').last().click();
  await expect(selected(page)).not.toContainText(number);

  // Until it has been read again, the row tells how it stands, not what was read before.
  const record = await holdNext(page, /sales-enquiries\/\d+$/);
  await tab(page, 'Confirmed').check();
  await page.getByRole('option').filter({ hasText: number }).click();
  await expect(selected(page)).toContainText(number);
  const asked = (await sandbox.requests('users')).length;
  await openFollowUps(page);
  await expect(history(page, 2)).toContainText('Wants a quotation.');
  await expect(save(page)).toHaveCount(0);
  // With no form to fill in, the users are not asked for again, so the count stays as it was
  // before opening.
  expect(await sandbox.requests('users')).toHaveLength(asked);
  await record();
});

test('follow-ups are changed and deleted; a failure never passes for an empty history', async ({
  page,
}) => {
  // Without this header the browser would keep the status and message from the page if the service
  // has another origin.
  const failure = { status: 500, headers: { 'Access-Control-Allow-Origin': '*' }, json: {} };
  // Fails one request; Try again then reaches the service.
  await page.route(/followups$/, (route) => route.fulfill(failure), { times: 1 });
  await openFollowUps(page);
  await expect(page.getByText('The follow-ups could not be read.')).toBeVisible();
  await expect(page.getByText('No follow-up history found.')).toHaveCount(0);
  await button(page, 'Try again').click();

  const first = history(page, 3).getByRole('listitem').first();
  await first.getByLabel('Edit followup').click();
  await expect(page.getByLabel('Note')).toHaveValue(/Call again/);
  await button(page, 'Cancel Edit').click();
  await expect(page.getByLabel('Note')).toHaveValue('');
  await expect(page.getByLabel('Followup By')).toHaveValue('2');

  await first.getByLabel('Edit followup').click();
  await page.getByLabel('Note').fill('Has decided.');
  const refusal = {
    ...failure,
    status: 422,
    json: { status: false, message: 'Not on a holiday.' },
  };
  await page.route(/followups$/, (route) => route.fulfill(refusal), { times: 1 });
  await save(page).click();
  await expect(page.getByRole('alertdialog')).toContainText('Not on a holiday.');
  await button(page, 'OK').click();
  // The refusal must leave the form as it was typed, so that the same text can be saved again.
  await expect(page.getByLabel('Note')).toHaveValue('Has decided.');
  await save(page).click();
  await expect(first).toContainText('Has decided.');

  await first.getByLabel('Edit followup').click();
  // Deletes the follow-up that is open for editing. The form has to turn back into one that adds,
  // as the entry it was changing is gone.
  await first.getByLabel('Delete followup').click();
  await button(page, /^Delete$/).click();
  await expect(history(page, 2)).toBeVisible();
  await expect(page.getByRole('region', { name: 'Add Follow-up' })).toBeVisible();
  await button(page, 'Back').last().click();
  await expect(page.getByText('Follow-up History')).toHaveCount(0);

  // The history of one enquiry is held back while another, without follow-ups, is opened. Let go
  // late, it must not fill the empty history.
  const letGo = await holdNext(page, /followups$/);
  await openFollowUps(page);
  await button(page, 'Back').last().click();
  await page.getByRole('option').nth(2).click();
  await openFollowUps(page);
  await expect(page.getByText('No follow-up history found.')).toBeVisible();
  await letGo();
  await expect(history(page, 0)).toBeVisible();
});

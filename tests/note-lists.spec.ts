/*
 * Works through the lists of credit notes and expenses and checks which actions a record still
 * allows. The first test narrows the list by type, party and status, compares the query that was
 * sent, and then mails and registers the note that is open. Registering comes last because it
 * takes away editing and deleting. The second opens an expense directly by its address and
 * compares its whole menu.
 */
import type { Page } from '@playwright/test';
import { chooseAction, pane } from './harness/record-view';
import { expect, signedInTest as test } from './harness/test';

const rows = (page: Page) => page.getByRole('option');
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
const dialog = (page: Page) => page.getByRole('alertdialog');
/**
 * Only the sheet on show, as others may remain in the page unseen.
 */
const sheet = (page: Page) => page.locator('ion-modal:visible');

test('returns of one party are found, one is mailed and registered, and stays as it is from then on', async ({
  page,
  sandbox,
}) => {
  await page.goto('/accounting/credit-note');
  await button(page, 'Sales Return').click();
  await button(page, 'Filters (1)').click();
  await button(page, 'Party').click();
  await page.keyboard.type('zenith');
  // Enter takes an option of the list, so the search must have brought Zenith first.
  await page.getByRole('dialog').getByRole('option', { name: 'Zenith' }).waitFor();
  await page.keyboard.press('Enter');
  await sheet(page).getByRole('textbox', { name: 'Status' }).fill('0, 1');
  await button(page, 'Apply Filters').click();
  await expect(rows(page).first()).toContainText('Zenith');
  // No row may differ. An empty list would pass as well, which is why a first row is awaited
  // above.
  await expect(rows(page).filter({ hasNotText: /Zenith.*Sales Return/ })).toHaveCount(0);
  // The first two requests belong to the opening of the page and to the choice of Sales Return;
  // the third carries the filters.
  const [, , filtered] = await sandbox.requests('credit-notes');
  expect(filtered?.query).toEqual({
    ...{ page: '1', per_page: '25', include_items: '1' },
    ...{ order_type: 'Sales Return', party_id: expect.stringMatching(/^\d+$/), status: '0, 1' },
  });

  await chooseAction(page, 'Email PDF');
  await expect(dialog(page)).toContainText('Confirm recipient email address:');
  await dialog(page).getByRole('textbox').fill('books@zenith.example');
  await button(page, 'Send Email').click();
  await expect(dialog(page)).toHaveCount(0);
  const mails = async () =>
    (await sandbox.requests()).filter(({ path }) => /^print\/voucher\/CN\/\d+\/email$/.test(path));
  // The request may be noted after the question has closed, hence the polling. The list must hold
  // exactly one mail.
  await expect.poll(mails).toMatchObject([{ body: { email: 'books@zenith.example' } }]);

  await expect(button(page, 'Edit Credit Note')).toBeVisible();
  await chooseAction(page, 'Generate E-Invoice');
  await sheet(page).getByLabel('Include E-Way Bill').selectOption('No (IRN Only)');
  await button(page, 'Generate E-Invoice IRN').click();
  await expect(pane(page).getByText('IRN ACTIVE')).toBeVisible();
  await expect(button(page, 'Edit Credit Note')).toHaveCount(0);
  await button(page, 'More').click();
  // Shows that the menu is open; before that, the missing Edit and Delete would prove nothing.
  await expect(button(page, 'Cancel E-Invoice IRN')).toBeVisible();
  await expect(button(page, /^(Edit|Delete)/)).toHaveCount(0);
});

test('an expense opened by its address can be printed and sent, and nothing else done to it', async ({
  page,
}) => {
  await page.goto('/accounting/gst-expense/view/23');
  await expect(pane(page).getByText('Office Rent')).toBeVisible();
  await button(page, 'More').click();
  // A list of texts is compared in number and order, so an added action fails here too.
  await expect(page.locator('ion-action-sheet:visible button')).toHaveText([
    'View PDF',
    'Share PDF',
    'Print Document',
    'Download PDF',
    'Email PDF',
    'WhatsApp PDF',
    'Cancel',
  ]);
});

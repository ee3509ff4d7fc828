/*
 * Files, cancels and looks up e-way bills and e-invoices through the sheet that opens over an
 * invoice, then checks the record pane and the bodies that were sent. The usual path is to select
 * an invoice, choose an action, fill the sheet, and wait for it to close and for the pane to show
 * the new state. Address lookups and filing requests are held back in places, so that the tests
 * decide what the user does before an answer arrives.
 */
import type { Page } from '@playwright/test';
import { discard } from './harness/document-form';
import { holdNext } from './harness/hold';
import { chooseAction, pane } from './harness/record-view';
import { expect, signedInTest as test } from './harness/test';

const addressLookup = /ebill\/eway-address/;

const rows = (page: Page) => page.getByRole('option');
/**
 * Counts visible modals only, so a count of zero means that no sheet is open, even if a hidden one
 * remains in the DOM.
 */
const sheet = (page: Page) => page.locator('ion-modal:visible');
const button = (page: Page, name: string) => sheet(page).getByRole('button', { name, exact: true });
/**
 * Unlike `button`, this matches part of a label, so a short name can find several fields. The
 * pincode test picks the last of them for that reason.
 */
const field = (page: Page, name: string) => sheet(page).getByLabel(name);
const tab = (page: Page, name: string) => sheet(page).getByRole('radio', { name });
const answer = (page: Page, name: string) =>
  page.getByRole('alertdialog').getByRole('button', { name }).click();

/** Selects an invoice that no e-bill was filed for and that names no transporter. */
async function openInvoice(page: Page) {
  await page.goto('/sales/invoice');
  await rows(page).nth(1).click();
  await expect(pane(page).getByText('Amount Breakdown')).toBeVisible();
}

test('an e-way bill and an IRN are filed; the IRN is cancelled and filed anew', async ({
  page,
  sandbox,
}) => {
  await openInvoice(page);
  // The addresses are held while the sheet is already in use. "Auto Calc" is pressed without them,
  // and the distance must still come once they arrive.
  const addresses = await holdNext(page, addressLookup, 'POST');
  await chooseAction(page, 'Generate E-Way Bill');
  await expect(field(page, 'Document Type')).toBeFocused();
  await button(page, 'Auto Calc').click();
  await addresses();
  await expect(page.getByText('Distance calculated: 10 Km.')).toBeVisible();
  // This attempt is refused for want of a vehicle number or a transporter, but it does reach the
  // sandbox: it is the first body below, with an empty `vehicle_no`.
  await button(page, 'Generate').click();
  await expect(page.getByRole('alertdialog')).toContainText('• A vehicle number or a transporter');
  await answer(page, 'OK');
  await expect(field(page, 'Vehicle No')).toBeFocused();
  // Typed without a click, so it relies on the focus having moved to the field at fault. The
  // lower-case letters are sent as "GJ01AB1234".
  await page.keyboard.type('gj01ab1234');
  await expect(sheet(page).getByText('Please correct the following')).toBeHidden();
  // A double click must file one bill. `toMatchObject` also compares the length of an array, so a
  // third request would fail the check below.
  await button(page, 'Generate').dblclick();
  await expect(page.getByText(/^E-Way Bill \d+ generated\.$/)).toBeVisible();
  await expect(sheet(page)).toHaveCount(0);
  await expect(pane(page).getByText('GENERATED')).toBeVisible();
  const filed = await sandbox.requests('ebill/eway-generate');
  expect(filed.map(({ body }) => body)).toMatchObject([
    { vehicle_no: '' },
    { vehicle_no: 'GJ01AB1234', trans_distance: 10, from_state: '4030', ship_pincode: '380001' },
  ]);

  // Ends only when the sheet is gone and the pane shows the IRN, so the next action starts from a
  // settled record. It runs again after the cancellation, to show that a cancelled invoice can be
  // filed anew.
  const generate = async () => {
    await chooseAction(page, 'Generate E-Invoice');
    await field(page, 'Include E-Way Bill').selectOption('No (IRN Only)');
    await button(page, 'Generate E-Invoice IRN').click();
    await expect(page.getByText(/^The IRN is active/)).toBeVisible();
    await expect(sheet(page)).toHaveCount(0);
    await expect(pane(page).getByText('IRN ACTIVE')).toBeVisible();
  };
  await generate();
  await chooseAction(page, 'Cancel E-Invoice IRN');
  await answer(page, 'Confirm Cancel');
  await expect(page.getByText('The IRN has been cancelled.')).toBeVisible();
  // The old mark has to go first, or the check at the end of the second `generate` could be met by
  // it.
  await expect(pane(page).getByText('IRN ACTIVE')).toBeHidden();
  await generate();
});

test('one thing at a time is filed, and what got no answer is looked for', async ({ page }) => {
  await openInvoice(page);
  await chooseAction(page, 'Generate E-Invoice');
  await field(page, 'Include E-Way Bill').selectOption('No (IRN Only)');
  const letGo = await holdNext(page, /ebill\/irn-generate/, 'POST');
  await button(page, 'Generate').click();
  await tab(page, 'Sync Status').check();
  // The filing is still under way. Changing the tab is allowed, but leaving the sheet or starting
  // another task from that tab is not.
  await expect(button(page, 'Back')).toBeDisabled();
  for (const name of [/^Sync E-Way Bill/, /^Sync E-Invoice/, /^E-Way Bill JSON/]) {
    await expect(sheet(page).getByRole('button', { name })).toBeDisabled();
  }
  await letGo();
  await expect(sheet(page)).toHaveCount(0);
  await expect(pane(page).getByText('IRN ACTIVE')).toBeVisible();

  // The next invoice is filed, but nobody says so.
  await rows(page).nth(2).click();
  await chooseAction(page, 'Generate E-Way Bill');
  await field(page, 'Vehicle No').fill('GJ01AB1234');
  await field(page, 'Distance').fill('12.5');
  // `route.fetch()` passes the request on, so the bill is really filed; only the reply is
  // replaced, by a 504. To the page this looks the same as a filing that failed.
  await page.route('**/ebill/eway-generate', async (route) => {
    await route.fetch();
    await route.fulfill({ status: 504, body: 'Gateway timeout' });
  });
  await button(page, 'Generate E-Way Bill').click();
  await expect(page.getByRole('alertdialog')).toContainText('may have saved it all the same');
  await answer(page, 'OK');
  await discard(page);
  // No reply ever reported success, so this state can only come from reading the record again.
  await expect(pane(page).getByText('GENERATED')).toBeVisible();
});

test('the addresses of one invoice never reach the next one', async ({ page }) => {
  await openInvoice(page);
  const late = await holdNext(page, addressLookup, 'POST');
  await chooseAction(page, 'Generate E-Way Bill');
  // The sheet is left while its lookup is still held, so that answer will come when another
  // invoice's sheet is open.
  await button(page, 'Back').click();
  await rows(page).filter({ hasText: 'Coastal Marine' }).first().click();
  await chooseAction(page, 'Generate E-Way Bill');
  const pincode = field(page, 'Pincode').last();
  await expect(pincode).toHaveValue('361001');
  // Releases the addresses of the first invoice; the pincode of the second must stay.
  await late();
  await expect(pincode).toHaveValue('361001');

  // The letter is dropped, which leaves 361002. This differs from the looked-up 361001, so an
  // overwritten entry would be noticed.
  await pincode.fill('36100x2');
  // The other tab makes a lookup of its own. It has to be over before the next hold is set, or
  // that hold would catch it instead of the one made on returning.
  const ofOtherTab = page.waitForResponse(addressLookup);
  await tab(page, 'E-Invoice').check();
  await ofOtherTab;
  const letGo = await holdNext(page, addressLookup, 'POST');
  await tab(page, 'E-Way Bill').check();
  await letGo();
  // What was typed outlasts both the change of tabs and the lookup that follows it.
  await expect(pincode).toHaveValue('361002');
  // Choosing another transaction type does fill in the addresses again, and the typed pincode
  // gives way.
  await field(page, 'Transaction Type').selectOption('Bill To - Ship To');
  await expect(pincode).toHaveValue('361001');
});

test('a debit note gets an e-invoice alone, and nothing is sent without a document', async ({
  page,
  sandbox,
}) => {
  await page.goto('/specimens/e-bills');
  await page.getByRole('button', { name: 'Debit note' }).click();
  await expect(
    page.getByRole('heading', { name: 'Generate E-Invoice (Debit Note)' }),
  ).toBeVisible();
  await expect(tab(page, 'E-Way Bill')).toHaveCount(0);
  await tab(page, 'Sync Status').check();
  // With a debit note, the e-way bill has neither a tab nor a sync button, while its JSON can
  // still be downloaded.
  await expect(sheet(page).getByRole('button', { name: /^Sync/ })).toHaveCount(1);
  const download = page.waitForEvent('download');
  await sheet(page)
    .getByRole('button', { name: /^E-Way Bill JSON/ })
    .click();
  expect((await download).suggestedFilename()).toBe('eway_DN_5.json');
  await button(page, 'Back').click();

  await page.getByRole('button', { name: 'No document' }).click();
  await button(page, 'Generate').click();
  await expect(page.getByRole('alertdialog')).toContainText('No invoice selected.');
  await answer(page, 'OK');
  await expect(sheet(page).getByText('Please select records.')).toHaveCount(2);
  // The log covers the whole test, so this also shows that nothing was filed for the debit note.
  expect(await sandbox.requests('ebill/irn-generate')).toEqual([]);
});

test('an invoice has one e-way bill, under the number of its transporter', async ({
  page,
  sandbox,
}) => {
  await page.goto('/sales/invoice');
  await rows(page).first().click();
  await chooseAction(page, 'Generate E-Way Bill');
  // This invoice names a transporter, whose number is filled in beforehand. That is enough to file
  // without a vehicle number.
  await expect(field(page, 'Transporter ID')).toHaveValue('24AACCS9026E1Z3');
  await field(page, 'Distance').fill('12');
  await button(page, 'Generate').click();
  await expect(pane(page).getByText('GENERATED')).toBeVisible();
  const [filed] = await sandbox.requests('ebill/eway-generate');
  expect(filed?.body).toMatchObject({ transport_id: '24AACCS9026E1Z3' });

  // A locator is evaluated at each use, so this one reads the chosen option of whichever sheet is
  // open, for both invoices below.
  const included = field(page, 'Include E-Way Bill').locator(':checked');
  await expect(sheet(page)).toHaveCount(0);
  await chooseAction(page, 'Generate E-Invoice');
  // The invoice has its e-way bill by now, so the preset is the IRN alone; the next invoice has
  // none and gets both.
  await expect(included).toHaveText('No (IRN Only)');
  // Changed and then discarded: the sheet of the next invoice must start from "B2B" and not from
  // this choice.
  await field(page, 'Transaction Type').selectOption('EXPWOP');
  await discard(page);
  await rows(page).nth(1).click();
  await chooseAction(page, 'Generate E-Invoice');
  await expect(included).toHaveText('Yes (IRN + E-Way Bill)');
  await expect(field(page, 'Transaction Type')).toHaveValue('B2B');
});

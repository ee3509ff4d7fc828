/*
 * Takes bank statements through their import in a browser, from the choice of a file over the
 * preview to the vouchers. The helpers build on each other: openStatement picks the bank account
 * and hands the file to choose, which asks for the preview, and importThem then presses the import
 * button and confirms. Rows are found by their narration. The tests also look at the requests the
 * sandbox has recorded, to see what was sent and how often.
 */
import { rm, writeFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { button } from './harness/document-form';
import { expect, signedInTest as test } from './harness/test';

const importButton = (page: Page) => button(page, /^Import Selected/);
const line = (page: Page, narration: string) =>
  page.getByRole('row').filter({ hasText: narration });
const tick = (page: Page, narration: string) =>
  line(page, narration).getByRole('checkbox', { name: /^Import row/ });

/**
 * The label begins with Choose or Change, and the pattern finds the same input in either state.
 */
const file = (page: Page) => page.getByLabel(/^(Choose|Change) Excel File/);

async function choose(page: Page, name: string): Promise<void> {
  // The bytes are the same for each upload, so what tells one statement from another here is its
  // name.
  const buffer = Buffer.from('a workbook');
  await file(page).setInputFiles({ name, mimeType: 'application/vnd.ms-excel', buffer });
  await button(page, 'Preview Statement').click();
}

async function openStatement(page: Page, name: string): Promise<void> {
  await page.goto('/accounting/payment');
  await button(page, 'Import Statement').click();
  await page
    .getByRole('combobox', { name: 'Bank Account' })
    .selectOption('Bank - Current Account (BA)');
  await choose(page, name);
}

async function importThem(page: Page): Promise<void> {
  // Two keys in a row ask once.
  await importButton(page).evaluate((pressed: HTMLButtonElement) => {
    // Both presses run in one script, before the test can answer the question that the first one
    // raises.
    pressed.click();
    pressed.click();
  });
  // The pattern ends after Import, so it cannot match the button Import Selected behind the
  // question.
  await button(page, /^Import$/).click();
}

test('a file with unknown columns becomes vouchers, and duplicates when it comes again', async ({
  page,
  sandbox,
}) => {
  await openStatement(page, 'columns.xls');
  // The columns were not recognised, so the form for assigning them opens with the focus in it. It
  // cannot be applied until the narration has a column.
  await expect(page.getByLabel('Header Row (1-based)')).toBeFocused();
  await button(page, 'Apply').click();
  await expect(page.getByText('Narration column is required.')).toBeVisible();
  await page.getByLabel('Narration').selectOption('B : Remarks by Bank');
  await button(page, 'Apply').click();

  await button(page, 'AI Smart Match').click();
  await expect(page.getByText('AI matched 9 narration(s).')).toBeVisible();
  await expect(line(page, 'UPI/AMBIKA/PAYMENT')).toContainText('Ambika Electric Stores');
  // Clearing removes the selection, so the import below covers just the two rows that are ticked
  // by key.
  await button(page, 'Clear').click();
  await expect(importButton(page)).toBeDisabled();
  // From the first line on, by the keys alone.
  await tick(page, 'UPI/AMBIKA/PAYMENT').press('Space');
  await tick(page, 'UPI/KAVERI/PAYMENT').press('Space');
  await importThem(page);
  await expect(page.getByText('Successfully created 2 voucher(s).')).toBeVisible();
  await expect(line(page, 'UPI/AMBIKA/PAYMENT')).toContainText('Imported');
  await expect(importButton(page)).toBeDisabled();

  await button(page, 'Another file').click();
  // This file has to exist on disk: it is chosen by its path and deleted before the preview, so
  // that reading it fails. The buffers used by choose cannot vanish like that.
  const moved = test.info().outputPath('moved.xls');
  await writeFile(moved, 'a workbook');
  await file(page).setInputFiles(moved);
  await rm(moved);
  await button(page, 'Preview Statement').click();
  await expect(page.getByText('moved.xls cannot be read any more.')).toBeVisible();
  // The payment comes back under another file name and must still be recognised as booked, and
  // stay unticked.
  await choose(page, 'december.xls');
  await expect(line(page, 'UPI/AMBIKA/PAYMENT')).toContainText(/Booked as RV\/.*Ambika Electric/);
  await expect(tick(page, 'UPI/AMBIKA/PAYMENT')).not.toBeChecked();
  await page.getByRole('button', { name: 'Back' }).last().click();
  await expect(
    page.getByRole('option').filter({ hasText: /Ambika Electric.*1,250\.00/ }),
  ).toBeVisible();
  const [sent] = (await sandbox.requests('payments/import')).map(({ body }) => body);
  // toMatchObject demands the same number of rows, so exactly two were sent. The empty object
  // accepts the second whatever it holds.
  expect(sent).toMatchObject({ rows: [{ mode: 'UPI', remember: 1, keyword: 'AMBIKA' }, {}] });
});

test('where it is uncertain what was booked, the statement is read again first', async ({
  page,
  sandbox,
}) => {
  await openStatement(page, 'december.xls');
  const mode = line(page, 'UPI/AMBIKA/PAYMENT').getByLabel(/^Mode/);
  // The changed mode and the removed tick serve as marks: both must still be there once the
  // statement has been read again.
  await mode.selectOption('CHEQUE');
  await tick(page, 'UPI/KAVERI/PAYMENT').uncheck();
  // The number comes from the button's label, as 12 would from "Import Selected (12)". Without a
  // match, count is undefined and the texts expected below cannot appear.
  const [, count] = /\((\d+)\)/.exec((await importButton(page).textContent()) ?? '') ?? [];

  // The answer gives a number but does not say which lines were booked. The selection must keep
  // its full count afterwards.
  const partly = { status: true, data: { imported: 3 } };
  await sandbox.next('payments/import', { body: partly }, { method: 'POST' });
  await importThem(page);
  await expect(page.getByText(`Created 3 of ${count} voucher(s).`)).toBeVisible();
  await expect(importButton(page)).toHaveText(`Import Selected (${count})`);
  await expect(mode).toHaveValue('CHEQUE');
  await expect(tick(page, 'UPI/KAVERI/PAYMENT')).not.toBeChecked();

  await sandbox.next('payments/import', { status: 502, body: 'Bad Gateway' });
  // The reading that follows the 502 is made to fail too, and the import must stay closed until a
  // later one succeeds.
  await sandbox.next('payments/import/preview', { status: 500 });
  await importThem(page);
  await expect(page.locator('ion-alert')).toContainText('may have saved it all the same');
  await button(page, 'OK').click();
  await expect(importButton(page)).toBeDisabled();
  await button(page, 'Try again').click();
  await expect(importButton(page)).toBeEnabled();
  // The four readings are the first preview, the one after the partial import, the one that failed
  // after the 502, and the one by Try again.
  expect(await sandbox.requests('payments/import/preview')).toHaveLength(4);
});

test('of a statement that lies in two years, the lines of the open one are booked alone', async ({
  page,
  sandbox,
}) => {
  await page.route('**/payments/import/preview', async (route) => {
    const answer = await (await route.fetch()).json();
    // The filtered list holds the same row objects as the answer, so changing a date here changes
    // what is sent on. Of 24 ready lines, 16 get a day outside the open books, and 8 remain.
    const ready = answer.data.rows.filter((row: { status: string }) => row.status === 'ready');
    for (const row of ready.slice(0, 16)) row.date = '2026-03-31';
    await route.fulfill({ json: answer });
  });
  await openStatement(page, 'april.xls');
  await importButton(page).click();
  const question = page.getByRole('alertdialog');
  await expect(question).toContainText(
    '16 of 24 line(s) do not lie in the open books of 2026-2027',
  );
  await question.getByRole('button', { name: 'Import 8 Alone' }).click();
  await expect(page.getByText('Successfully created 8 voucher(s).')).toBeVisible();
  // The eight booked lines have left the selection: 24 - 8 = 16. None of the rest lies in the open
  // year, so the next question offers no part to import alone.
  await expect(importButton(page)).toHaveText('Import Selected (16)');
  // Enter alone books nothing in the wrong year.
  await importButton(page).click();
  await expect(question.getByRole('button')).toHaveText(['Cancel', 'Import All 16']);
  await expect(question.getByRole('button', { name: 'Cancel' })).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(question).toHaveCount(0);
  // The one request is that of the eight lines; Enter on Cancel has sent none.
  expect(await sandbox.requests('payments/import')).toHaveLength(1);
  // Nothing of what was entered is open any more.
  await button(page, 'Back').last().click();
  await expect(importButton(page)).toHaveCount(0);
});

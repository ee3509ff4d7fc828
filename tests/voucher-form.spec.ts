/*
 * Goes through one voucher form from its number to the saved request, on a specimen page that
 * brings together fields of different kinds. The steps build on each other: what is chosen on the
 * way is compared in the end with the body sent to transports.
 */
import { expect, signedInTest as test } from './harness/test';

test('a voucher of its own kind: number, fields, lines, and the question for another year', async ({
  page,
  sandbox,
}) => {
  await page.goto('/specimens/voucher-form');
  await page.getByRole('button', { name: 'Add' }).click();
  const date = page.getByRole('textbox', { name: 'Date' });
  await expect(date).toBeFocused();
  await page.getByRole('button', { name: 'Edit series or number' }).click();
  await page.getByLabel('Prefix Series').selectOption({ index: 1 });
  await expect(page.getByRole('status', { name: 'Trip No.' })).toHaveText(/^SQ\/S\/.*\/0001$/);

  const month = page.getByLabel('Paid with the wages of');
  await month.focus();
  // The month field is filled in parts, and the arrow leads from the month to the year. Deleting
  // one part leaves no complete month, so on leaving the field the last complete one, 2026-07,
  // must return.
  await month.pressSequentially('jul');
  await month.press('ArrowRight');
  await month.pressSequentially('2026');
  await expect(month).toHaveValue('2026-07');
  await month.press('Delete');
  await month.blur();
  await expect(month).toHaveValue('2026-07');

  await page.getByLabel('Taxi').check();
  await page.getByLabel('Train').check();
  await page.getByRole('button', { name: 'Paid By' }).click();
  await page.getByLabel('Own card').check();
  // Must close just the list and give the focus back to its button; the form behind stays open.
  await page.keyboard.press('Escape');
  await expect(page.getByRole('checkbox', { name: 'Own card' })).toBeHidden();
  const payers = page.getByRole('button', { name: 'Paid By' });
  await expect(payers).toBeFocused();
  // Account 7 was not ticked here but came with the form, and shows its number for want of a name.
  // In the body it is "7" and Own card is "3".
  await expect(payers).toHaveText('Own card, Account #7');

  const addLine = page.getByRole('button', { name: 'Add new line' });
  await addLine.click();
  await addLine.click();
  const edit = page.getByRole('button', { name: 'Edit item' }).first();
  await edit.click();
  await page.getByRole('button', { name: 'Delete item' }).last().click();
  // The button that had the focus goes with its line, so the focus must move to the line that is
  // left.
  await expect(edit).toBeFocused();

  await date.fill('01-04-2020');
  await page.getByRole('button', { name: 'Save' }).click();
  const question = page.getByRole('alertdialog', { name: 'Other Financial Year' });
  await question.getByRole('button', { name: 'Cancel' }).click();
  await expect(question).toBeHidden();
  // Cancelling the question about the year must send nothing.
  expect(await sandbox.requests('transports')).toEqual([]);

  await page.getByRole('button', { name: 'Save' }).click();
  await question.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('heading', { name: 'New Trip' })).toBeHidden();
  // One request and no others: neither the cancelled try nor the question led to a second voucher.
  // The lines are compared by number as well, so the deleted one must be missing.
  const [saved, ...others] = await sandbox.requests('transports');
  expect(others).toEqual([]);
  expect(saved?.body).toMatchObject({
    trans_date: '2020-04-01',
    month: '2026-07',
    means: ['Taxi', 'Train'],
    paid_by: ['7', '3'],
    lines: [{ amount: '110' }],
  });
});

/*
 * Drives the accounting screens in a browser: journal entries, the setting off of GST balances,
 * and the closing stock. The small locators at the top are looked up afresh at each use, so they
 * follow the page from form to record. Where the screen cannot show how often or with what a
 * request was made, the tests read it back from the sandbox. Refusals are scripted there before
 * the press that is to meet them.
 */
import type { Page } from '@playwright/test';
import { button, field } from './harness/document-form';
import { expect, signedInTest as test } from './harness/test';

const lines = (page: Page) => page.getByRole('list', { name: 'Ledger Entries' }).locator('li');
/**
 * Exact, since the form of a line also has a "Save & Add Another", which a loose match would find
 * as well.
 */
const save = (page: Page) => page.getByRole('button', { name: 'Save', exact: true });
const view = (page: Page) => page.getByRole('article');

test('a journal of four lines is written with the keys alone, the last one as proposed', async ({
  page,
  sandbox,
}) => {
  await page.goto('/accounting/journal-entry');
  await button(page, 'Add New').press('Enter');
  // Debits of 500 and 120.25 against a credit of 600 leave 20.25 too much on the debit side, so
  // the fourth line is proposed as a credit of 20.25.
  const given = [
    { ledger: 'Office Rent', amount: '500', card: /500.00Debit/ },
    { ledger: 'Freight Outward', amount: '600', card: /600.00Credit/ },
    { ledger: 'Bank - Current', amount: '120.25', card: /120.25Debit/ },
    { ledger: 'Cash', amount: '', card: /₹20.25Credit/ },
  ];
  for (const [place, { ledger, amount, card }] of given.entries()) {
    // Each wait for the focus comes before the key meant for that place; without it a quick key
    // could land in the field before.
    await expect(button(page, 'Add new line')).toBeFocused();
    await page.keyboard.press('Enter');
    await expect(button(page, /^Ledger Name/)).toBeFocused();
    await page.keyboard.press('Enter');
    await page.keyboard.type(ledger);
    await page.keyboard.press('Enter');
    await expect(field(page, 'Amount')).toBeFocused();
    // For the last line this types nothing at all, and the Enter after it accepts the proposed
    // amount.
    await page.keyboard.type(amount);
    await page.keyboard.press('Enter');
    await expect(lines(page).nth(place)).toHaveText(card);
  }
  await save(page).press('Enter');
  // An Enter too many, right behind the one that saves. It must not write the entry twice, which
  // the count of POST requests at the end shows.
  await page.keyboard.press('Enter');
  await expect(page.getByText('Journal Entry created successfully!')).toBeVisible();
  await expect(view(page)).toContainText('Ledger Entries (4)');
  const sent = await sandbox.requests('journal-entries');
  expect(sent.filter(({ method }) => method === 'POST')).toHaveLength(1);
});

test('GST balances are set off on another day only after a question, and changed in their place', async ({
  page,
  sandbox,
}) => {
  await page.goto('/accounting/journal-entry');
  await button(page, 'GST Havala').click();
  await expect(field(page, 'JV. Date')).toBeVisible();
  await button(page, 'Edit series or number').click();
  await expect(page.getByLabel('JV Number')).toHaveCount(0);
  const series = page.getByLabel('Prefix Series');
  await expect(series).toHaveValue(/^GSTHVL/);
  // Only the prefix is exchanged and the rest of the option's value kept; the saved entry is known
  // by the new prefix below.
  await series.selectOption((await series.inputValue()).replace('GSTHVL', 'GSTJRNL'));
  await button(page, 'Load GST Closing Balances').click();
  await expect(lines(page)).toHaveCount(2);
  await lines(page).first().getByLabel('Delete item').click();
  const date = field(page, 'JV. Date');
  // Kept because the question names this day, and because the date is set back to it later.
  const loadedFor = await date.inputValue();
  await date.fill('01-04-2025');
  await save(page).click();
  const question = page.locator('ion-alert');
  await expect(question).toContainText(`balances are those of ${loadedFor}. Save all the same?`);
  await question.getByRole('button', { name: 'Cancel' }).click();
  await expect(question).toHaveCount(0);
  // The save that was called off has left the form open, so a second press asks again. This time
  // the answer is yes, and the next question, about the other financial year, comes up.
  await save(page).click();
  await question.getByRole('button', { name: 'Save' }).click();
  const otherYear = page.getByRole('alertdialog', { name: 'Other Financial Year' });
  await otherYear.getByRole('button', { name: 'Cancel' }).click();
  await expect(question).toHaveCount(0);
  await date.fill(loadedFor);
  // After such an answer the client cannot tell whether the entry was written. It says so and
  // empties the lines, which is why the balances are loaded a second time before the next save.
  await sandbox.next('journal-entries/gst-havala', { status: 502, body: 'Bad Gateway' });
  await save(page).click();
  await expect(question).toContainText('may have saved it all the same');
  await button(page, 'OK').click();
  await expect(lines(page)).toHaveCount(0);
  await button(page, 'Load GST Closing Balances').click();
  await lines(page).first().getByLabel('Delete item').click();
  await save(page).click();
  await expect(view(page)).toContainText(/SGST Tax\s*DR.*SGST Output\s*CR/);
  await expect(view(page)).toContainText('GSTJRNL/');

  await button(page, 'Edit Journal Entry').click();
  await expect(button(page, 'Load GST Closing Balances')).toHaveCount(0);
  await field(page, 'Remark').fill('As filed');
  await save(page).click();
  await expect(view(page)).toContainText('As filed');
  // The id in a path differs from run to run, so its digits are replaced: journal-entries/57 would
  // become journal-entries/id.
  const writes = (await sandbox.requests())
    .filter(({ method, path }) => method !== 'GET' && path.startsWith('journal-entries'))
    .map(({ method, path }) => `${method} ${path.replace(/\d+/, 'id')}`);
  // Loading the balances is a POST too and is listed with the saves. The saves that were called
  // off leave no trace, the first gst-havala is the one answered with 502, and the later change is
  // a PUT to the same entry.
  expect(writes).toEqual([
    'POST journal-entries/gst-closing',
    'POST journal-entries/gst-havala',
    'POST journal-entries/gst-closing',
    'POST journal-entries/gst-havala',
    'PUT journal-entries/id',
  ]);
});

test('a ledger that an entry misses is created in whichever group it belongs to', async ({
  page,
}) => {
  await page.goto('/accounting/journal-entry');
  await button(page, 'Add New').click();
  await button(page, 'Add new line').click();
  await button(page, /^Ledger Name/).click();
  await page.keyboard.type('Salaries');
  await button(page, 'Create Ledger').first().click();
  const group = page.getByLabel('Group');
  await expect(group).toHaveValue('');
  await group.selectOption('Expenses (Indirect)');
  // More than one open form can have a Save; the last in the page belongs to the ledger, which was
  // opened on top.
  await save(page).last().click();
  await expect(button(page, /^Ledger Name/)).toContainText('Salaries');

  await field(page, 'Amount').fill('500');
  await button(page, 'Save & Add Another').click();
  await expect(lines(page)).toHaveCount(1);
  // The line is already saved and its form stands open for another. The first Escape closes that
  // form, the second reaches the journal, which asks because it holds an unsaved line.
  await page.keyboard.press('Escape');
  await expect(button(page, /^Ledger Name/)).toHaveCount(0);
  await page.keyboard.press('Escape');
  await expect(page.getByRole('alertdialog')).toContainText('Discard them and leave?');
});

test('a settled entry is changed, and deleted, each after a question', async ({
  page,
  sandbox,
}) => {
  await page.goto('/accounting/journal-entry');
  await page.getByRole('option').filter({ hasText: 'JV/' }).nth(1).click();
  await expect(view(page)).toContainText('Freight received');
  await button(page, 'Edit Journal Entry').click();
  await field(page, 'Remark').fill('By cheque');
  await save(page).click();
  // Turning the question down keeps the form and its text, so the next save sends the change again
  // and asks again.
  await button(page, 'Cancel').click();
  await save(page).click();
  await button(page, 'Remove & Update').click();
  await expect(view(page)).toContainText('By cheque');

  // The test does not know the entry's id, so it takes the whole path from the last change sent.
  const { path } = (await sandbox.requests()).findLast(({ method }) => method === 'PUT') ?? {};
  await sandbox.next(path ?? '', { status: 409 }, { method: 'DELETE' });
  await button(page, 'More').click();
  await button(page, 'Delete Journal Entry').click();
  await button(page, 'Delete').click();
  await button(page, 'Remove & Delete').click();
  await expect(page.getByText('Journal Entry deleted successfully!')).toBeVisible();
  // Object() turns a missing body into an empty object, so a DELETE without one yields undefined
  // instead of an error.
  const bodies = (await sandbox.requests(path))
    .filter(({ method }) => method !== 'GET')
    .map(({ method, body }) => [method, Object(body).remove_settlements]);
  // The first two changes are the save called off and its repetition. The flag goes along only
  // once the question has been answered with yes.
  expect(bodies).toEqual([
    ['PUT', undefined],
    ['PUT', undefined],
    ['PUT', true],
    ['DELETE', undefined],
    ['DELETE', true],
  ]);
});

test('the stock is worth nothing only when somebody says so', async ({ page }) => {
  await page.goto('/accounting/stock-in-hand');
  await button(page, 'Add').click();
  // The form begins in the date, and the first key replaces the proposed one.
  const date = field(page, 'As On Date');
  await expect(date).toBeFocused();
  await page.keyboard.type('30-04-2026');
  await expect(date).toHaveValue('30-04-2026');
  const amount = page.getByLabel('Closing Amount');
  // The amount is visited and left empty: a blank must not pass for zero.
  await amount.click();
  await field(page, 'Remark').fill('Counted');
  await save(page).click();
  await expect(page.locator('ion-alert')).toContainText('Closing Stock Amount is required.');
  await expect(button(page, 'OK')).toBeFocused();
  await page.keyboard.press('Enter');
  // Closing the message leads back to the amount, so the 0 typed next lands there.
  await expect(amount).toBeFocused();
  await page.keyboard.type('0');
  await save(page).click();

  // A zero that was typed is saved like any other amount, and can be opened and changed
  // afterwards.
  await page.getByText('Closing Stock: ₹0.00').click();
  await amount.fill('1250.5');
  await save(page).click();
  await expect(page.getByText('Closing Stock: ₹1,250.50')).toBeVisible();
});

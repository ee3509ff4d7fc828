/*
 * Exercises the settings screen in a browser against a sandbox that records requests and can be
 * told how to answer the next one. The tests cover the checking and saving of values, the mail
 * server and its log, edits that are left unsaved, and what remains when reading or saving is
 * refused. Buttons and tabs are found through short locator helpers. The helper follow changes the
 * address inside the running client, so that typed values can survive, which a fresh load by
 * page.goto would not allow.
 */
import type { Page } from '@playwright/test';
import { expect, signedInTest as test } from './harness/test';

/**
 * Playwright ignores exact when the name is a regular expression, so a pattern such as /^Profile
 * of/ still matches by its beginning.
 */
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true });
const save = (page: Page) => button(page, 'Save').first();
const tab = (page: Page, name: string) => page.getByRole('radio', { name, exact: true });

test('new decimal places count at once, in every window', async ({ page, context, sandbox }) => {
  const other = await context.newPage();
  await other.goto('/sales/invoice');
  const amount = other.getByRole('option').first();
  // The lookahead demands exactly two decimals: ₹1,250.00 matches and ₹1,250.000 does not. The
  // later match on three digits therefore proves a change.
  await expect(amount).toContainText(/₹[\d,]+\.\d\d(?!\d)/);

  await page.goto('/configuration/settings');
  const places = page.getByLabel('Amount Decimal').first();
  await places.fill('2.5');
  await expect(page.getByText('Amount Decimal must be an integer.')).toBeVisible();
  await places.fill('');
  // The button steps from an emptied field and still has to land on 3, one above the two decimals
  // in force.
  await button(page, 'More Amount Decimal').click();
  await expect(places).toHaveValue('3');
  // The text has the form of a date, but February has no such day. This save must stop with a
  // message and send nothing, or the count of PUT requests below would be 2.
  await page.getByLabel('Books Locked Up To').fill('31-02-2026');
  await save(page).click();
  await expect(page.getByRole('status').last()).toHaveText('There is no such day as 31-02-2026.');
  await page.getByLabel('Books Locked Up To').fill('31-03-2026');
  // Both clicks run in one synchronous script, with no pause in which the first request could
  // finish. A single PUT must come out of them.
  await save(page).evaluate((press: HTMLElement) => {
    press.click();
    press.click();
  });
  await expect(page.getByText('Settings saved.')).toBeVisible();
  // The other window has not been reloaded, so the third decimal must have reached it from the
  // save in this one.
  await expect(amount).toContainText(/₹[\d,]+\.\d{3}/);

  const saves = (await sandbox.requests('firm/settings')).filter(({ method }) => method === 'PUT');
  expect(saves).toHaveLength(1);
  // The day typed as 31-03-2026 goes out in ISO form, and the decimals go out as the number 3, not
  // as text.
  expect(saves[0]?.body).toMatchObject({
    GENERAL: { amount_decimal: 3, books_locked_upto: '2026-03-31', fefo_mode: 'OFF' },
  });

  const lockDate = page.getByLabel('Books Locked Up To');
  // An impossible day does not survive the trip to another tab: the field shows the saved
  // 31-03-2026 again.
  await lockDate.fill('31-02-2026');
  await lockDate.blur();
  await follow(page, '/configuration/settings?tab=whatsapp');
  await expect(page.getByText('Page 1 of 2')).toBeVisible();
  await follow(page, '/configuration/settings?tab=general');
  await expect(lockDate).toHaveValue('31-03-2026');
});

test('an own mail server is set up and tried; a failed mail is sent again', async ({ page }) => {
  await page.goto('/configuration/settings?tab=email');
  await page.getByLabel('Use Own SMTP').selectOption('Yes (Own SMTP Server)');
  await page.getByLabel('SMTP Host').fill('mail.sabarmati.example');
  await page.getByLabel('SMTP Username').fill('accounts');
  // 65536 is one above the highest port, so this save is refused, while 587 passes.
  await page.getByLabel('SMTP Port').fill('65536');
  const password = page.getByLabel('SMTP Password');
  // The password is made visible before the save, so that the check afterwards can see the field
  // return to its hidden type.
  await button(page, 'Show password').click();
  await password.fill('monsoon');
  await expect(password).toHaveAttribute('type', 'text');
  await save(page).click();
  await expect(page.getByText('Valid SMTP Port (1-65535) is required.').first()).toBeVisible();
  await page.getByLabel('SMTP Port').fill('587');
  await save(page).click();
  await expect(page.getByPlaceholder('Saved - leave blank to keep')).toHaveValue('');
  await expect(password).toHaveAttribute('type', 'password');

  await page.getByLabel('Recipient').fill('auditor@firm.example');
  await page.getByLabel('Recipient').press('Enter');
  await expect(page.getByRole('alertdialog')).toContainText('Test Mail Sent');
  await button(page, 'OK').click();
  const messages = page.getByRole('listitem');
  await expect(messages.first()).toContainText('auditor@firm.example');

  await page.getByLabel('Status').selectOption('Failed');
  await button(page, 'Filter Logs').click();
  // An array makes toHaveText check the number of entries as well as their text. Sending the first
  // one again takes it out of the filtered list, and three remain.
  await expect(messages).toHaveText(Array(4).fill(/The mailbox of the recipient is full/));
  await messages.first().getByRole('button').click();
  await expect(messages).toHaveCount(3);
});

/** As a link within the client does. */
const follow = (page: Page, address: string) =>
  page.evaluate((to) => {
    // pushState fires no event by itself, so popstate is sent by hand to tell the client of the
    // new address.
    history.pushState(null, '', to);
    dispatchEvent(new PopStateEvent('popstate'));
  }, address);

test('unsaved changes wait, or are dropped on purpose', async ({ page }) => {
  await page.goto('/configuration');
  await page.getByRole('link', { name: /^Settings/ }).click();
  const places = page.getByLabel('Qty. Decimal').first();
  await places.fill('3');
  await tab(page, 'Email').click();
  // Cancel stays on General with the edit in place. A move by address then shows the other tab
  // without an answer being given, and the 3 is still there on return.
  await button(page, 'Cancel').click();
  await expect(tab(page, 'General')).toBeChecked();
  await follow(page, '/configuration/settings?tab=whatsapp');
  await expect(page.getByText('Page 1 of 2')).toBeVisible();
  await follow(page, '/configuration/settings?tab=general');
  await expect(places).toHaveValue('3');

  await tab(page, 'GST Portal').click();
  await button(page, 'Discard').click();
  // A typed but unsaved password blocks the connection test. Discarding it empties the field, and
  // the button can be pressed again.
  await page.getByLabel('API Password').fill('monsoon');
  await expect(button(page, 'Test Connection')).toBeDisabled();
  await tab(page, 'General').click();
  await button(page, 'Discard').click();
  await expect(places).toHaveValue('2');
  await tab(page, 'GST Portal').click();
  await expect(page.getByLabel('API Password')).toHaveValue('');
  await button(page, 'Test Connection').click();
  await expect(page.getByRole('alertdialog')).toContainText('Connection Successful');
  await button(page, 'OK').click();
  await button(page, 'Back').click();
  await expect(page.getByRole('heading', { name: 'Configuration Masters' })).toBeVisible();
});

test('without the record, or its right, there is nothing to save', async ({ page, sandbox }) => {
  // The failure is queued before the page opens, because the first read has to use it up. The
  // second try then gets the ordinary answer.
  await sandbox.next('firm/gst-portal', { status: 500 });
  await page.goto('/configuration/settings?tab=gst');
  await expect(page.getByText('The settings could not be read')).toBeVisible();
  await expect(save(page)).toHaveCount(0);
  await button(page, 'Try again').click();
  await expect(page.getByLabel('API User Name').first()).toHaveValue('sabarmati_api');

  const message = 'Ask the owner of the firm.';
  const refusal = { status: 403, body: { status: false, message } };
  // Limiting the refusal to PUT keeps a read of the same address from using it up before the save.
  await sandbox.next('firm/gst-portal', refusal, { method: 'PUT' });
  await save(page).click();
  await expect(page.getByText('Access Restricted')).toBeVisible();
  await expect(page.getByText(message)).toBeVisible();
  await expect(save(page)).toHaveCount(0);
  // The portal alone is closed.
  await tab(page, 'General').click();
  await expect(page.getByLabel('Qty. Decimal').first()).toHaveValue('2');
  await tab(page, 'GST Portal').click();
  await button(page, 'Retry').click();
  await expect(page.getByLabel('API User Name').first()).toHaveValue('sabarmati_api');

  // The alert's whole text is compared below, so the label of a retry button inside it would break
  // the match.
  await sandbox.next('firm', refusal);
  await page.goto('/configuration/firm');
  // And no other try.
  await expect(page.getByRole('alert')).toHaveText(message);
});

test.describe('a user who may not read the settings', () => {
  // Overriding the fixture changes who this group signs in as: the usual code with viewer- in
  // front.
  test.use({ userCode: ({ userCode }, use) => use(`viewer-${userCode}`) });

  test('sees the log of WhatsApp alone', async ({ page, sandbox }) => {
    await page.goto('/dashboard');
    await button(page, /^Profile of/).click();
    await button(page, 'Support Tickets').click();
    await expect(page.getByRole('heading', { name: 'WhatsApp Settings' })).toBeVisible();
    await page.goto('/configuration/settings?tab=general');
    await expect(page.getByText('Page 1 of 2')).toBeVisible();
    await expect(tab(page, 'General')).toHaveCount(0);
    // A hidden tab is not enough: the client must not even have asked for the portal's record.
    expect(await sandbox.requests('firm/gst-portal')).toEqual([]);
  });
});

/*
 * Takes users through their whole stay: creation, copied rights, a password reset and
 * deactivation, and then tests the rights page against late answers, failures and changes to one's
 * own rights. A test first queues an answer with sandbox.next or holds one back with holdNext,
 * then does what asks for it. What was really sent is read from the sandbox's record, because the
 * screen alone would not show a save too many.
 */
import type { Page } from '@playwright/test';
import { holdNext } from './harness/hold';
import { restrictTo } from './harness/rights';
import { samplePassword } from './harness/session';
import { expect, signedInTest as test } from './harness/test';

/**
 * Exact, because names here contain one another: "Save" would otherwise match "Save Permission"
 * too, and "Deactivate" would match "Deactivate User".
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const row = (page: Page, name: string) => page.getByRole('listitem').filter({ hasText: name });

/**
 * Waits for the option before pressing Enter, which would otherwise fall on a list not yet
 * narrowed to the typed name. Small letters will do, as names are compared without regard to case.
 */
async function chooseUser(page: Page, name: string) {
  await page.getByRole('button', { name: 'User', exact: true }).click();
  await page.keyboard.type(name);
  await page.getByRole('option', { name }).first().waitFor();
  await page.keyboard.press('Enter');
}

test('a new colleague gets the rights of another one, signs in and finds just those', async ({
  page,
  sandbox,
  userCode,
}) => {
  await page.goto('/users/list');
  // Somebody else gets the code before this user is saved.
  await sandbox.next('users/next-code', { status: 200, body: { data: { next_code: 'kiran' } } });
  await button(page, 'Add').click();
  // Typed key by key, since the capital is put in during typing. Just the first letter changes:
  // those after the apostrophe and the hyphen stay as typed.
  await page.getByLabel('Employee Name').pressSequentially("ravi o'neil-shah");
  await expect(page.getByLabel('Employee Name')).toHaveValue("Ravi O'neil-shah");
  await page.getByLabel('Phone No.').fill('98250 12-399');
  await page.getByLabel('Emergency Contact').fill('9825012300');
  await page.getByLabel('Password', { exact: true }).fill('abc123');
  // Limited to POST, because the list of users is read from the same path. The form must outlast
  // the refusal with its content, as Save is pressed again without filling anything in.
  await sandbox.next(
    'users',
    { status: 403, body: { status: false, message: 'Ask the owner.' } },
    { method: 'POST' },
  );
  await button(page, 'Save').click();
  await expect(page.getByRole('alertdialog', { name: 'Access Restricted' })).toContainText(
    'Ask the owner.',
  );
  await button(page, 'OK').click();
  await button(page, 'Save').click();
  // The code "kiran" handed out above belongs to Kiran Patel, so this save is turned down. The
  // next one goes through under a new code, the one ending in 21.
  await expect(page.getByRole('alertdialog')).toContainText('already in use');
  await button(page, 'OK').click();
  await button(page, 'Save').click();
  await expect(row(page, 'Ravi')).toContainText(`${userCode}-21`);

  // A 404 here means that nothing is stored yet, which the page must tell apart from a failure: it
  // shows a notice and still lets rights be copied.
  const noRights = { status: 404, body: { status: false, message: 'No rights found.' } };
  await sandbox.next('users/21/permissions', noRights);
  await button(page, `More Options: Ravi O'neil-shah (${userCode}-21)`).click();
  await button(page, 'User Permissions').click();
  await expect(page.getByText('No rights are stored for this user.')).toBeVisible();
  await button(page, 'Copy Permission').click();
  await page.getByLabel('Copy From').selectOption('kiran - Kiran Patel');
  await button(page, 'Apply Copy').click();
  await expect(page.getByLabel('View Sales Invoice')).toBeChecked();
  await page.getByLabel('View Sales Enquiry').uncheck();
  await button(page, 'Save Permission').click();
  // Shows that the save has been answered. Without this wait, the steps below could leave the page
  // while it is still under way.
  await expect(page.getByText('No changes')).toBeVisible();

  // Drops what the browser keeps of the first user, so that the login page does not carry on with
  // his session.
  await page.evaluate(() => localStorage.clear());
  await page.goto('/login');
  await page.getByLabel('User Code').fill(`${userCode}-21`);
  await page.getByLabel('Password', { exact: true }).fill('abc123');
  await page.keyboard.press('Enter');
  const main = page.locator('#main-content');
  // Comes before the count of zero, which an empty page would satisfy as well.
  await expect(main.getByRole('link', { name: 'Sales Quotation', exact: true })).toBeVisible();
  await expect(main.getByRole('link', { name: /Sales Enquiry|Purchase|Settings/ })).toHaveCount(0);
});

test('a new colleague does not come in again when the browser has sent him twice', async ({
  page,
}) => {
  await page.goto('/users/list');
  await button(page, 'Add').click();
  await page.getByLabel('Employee Name').fill('Ravi Shah');
  await page.getByLabel('Phone No.').fill('9825012399');
  await page.getByLabel('Emergency Contact').fill('9825012300');
  // Set up after the list has loaded, so that the one request it catches is the save. fetch
  // delivers the POST and throws its answer away, and continue delivers it again: the service
  // creates the user, but the page hears only that the code is in use.
  await page.route(
    /users$/,
    async (route) => {
      await route.fetch();
      await route.continue();
    },
    { times: 1 },
  );
  await button(page, 'Save').click();
  await expect(page.getByRole('alertdialog')).toContainText('already in use');
  await button(page, 'OK').click();
  await button(page, 'Save').click();
  // The second try must recognise the user created by the lost answer, instead of creating him
  // again under another code.
  await expect(page.getByRole('alertdialog')).toContainText('"Ravi Shah" is there by now.');
});

test('a colleague gets another number and a new password, and later leaves', async ({
  page,
  sandbox,
}) => {
  await page.goto('/users/list');
  // Where the firms do not change, nobody waits for their list.
  await sandbox.next('firm/list', { delay: 20_000 });
  await row(page, 'Hetal').click();
  await page.getByLabel('Phone No.').fill('9825000000');
  await button(page, 'Save').click();
  await expect(row(page, 'Hetal')).toContainText('9825000000');
  await button(page, 'More Options: Hetal Joshi (hetal)').click();
  await button(page, 'Reset Password').click();
  // The confirmation has a button of the same name as the menu entry, and last() takes the one
  // that comes later in the page.
  await button(page, 'Reset Password').last().click();
  await expect(page.getByRole('alertdialog', { name: 'Password Reset' })).toContainText(
    `Password for Hetal Joshi has been reset to "${samplePassword}".`,
  );
  await button(page, 'OK').click();
  await button(page, 'More Options: Hetal Joshi (hetal)').click();
  await button(page, 'Deactivate User').click();
  await button(page, 'Deactivate').click();
  await expect(row(page, 'Hetal')).toBeHidden();
  await page.getByRole('radio', { name: 'Inactive' }).check();
  // She has left the list of active users but is still found here: deactivating does not delete.
  await expect(row(page, 'Hetal')).toBeVisible();
});

test('rights are shown and saved for the user who is chosen, whoever answers last', async ({
  page,
  sandbox,
}) => {
  await sandbox.next('users/4/permissions', { status: 500 });
  await page.goto('/users/permissions?userId=4');
  await expect(button(page, 'Try again')).toBeVisible();
  // Without the stored rights there is nothing to save, and a save could overwrite them with empty
  // boxes.
  await expect(button(page, 'Save Permission')).toBeHidden();

  // Keeps back the answer for user 5 until late() is called, so that the answer for user 6, asked
  // for afterwards, arrives first.
  const late = await holdNext(page, /users\/5\/permissions/);
  await chooseUser(page, 'hetal');
  await expect(page.getByText('Loading permissions...')).toBeVisible();
  await chooseUser(page, 'imran');
  const accounts = page.getByRole('region', { name: 'Accounts', exact: true });
  await expect(accounts).toContainText('0 of 3 pages allowed');
  await late();
  // The late answer belongs to a user no longer chosen, so the figures must still be those of user
  // 6.
  await expect(accounts).toContainText('0 of 3 pages allowed');

  await page.getByLabel('View Customer').check();
  const letGo = await holdNext(page, /users\/6\/permissions/, 'PUT');
  await button(page, 'Save Permission').click();
  await expect(button(page, 'Saving...')).toBeVisible();
  // Ticked while the save is on its way. When the answer comes, the customer right counts as
  // saved, but this one must remain as the one unsaved change.
  await page.getByLabel('View Supplier').check();
  await letGo();
  await expect(page.getByText('1 unsaved change')).toBeVisible();
  const rights = { read: 1, write: 0, modify: 0, remove: 0, approve: 0 };
  // Reading requests carry no body, so the saves are left. The comparison also holds the array to
  // its length: exactly one save was sent.
  const saved = (await sandbox.requests('users/6/permissions')).filter((each) => each.body);
  expect(saved).toMatchObject([{ body: { screens: { customer: rights } } }]);

  await chooseUser(page, 'karan');
  // Choosing another user with a change unsaved brings up a question. Cancel stays with user 6 and
  // keeps the tick.
  await button(page, 'Cancel').click();
  await expect(page.getByLabel('View Supplier')).toBeChecked();
});

test('nobody takes the rights page from himself with a single press', async ({ page, sandbox }) => {
  await page.goto('/users/permissions');
  // The user's own View User Permission is not ticked, so saving would shut him out of this page;
  // hence the question. Once it is ticked, the save below goes through without one.
  await button(page, 'Save Permission').click();
  await expect(page.getByRole('alertdialog', { name: 'Your Own Rights' })).toBeVisible();
  await button(page, 'Cancel').click();
  await page.getByLabel('View User Permission').check();
  await button(page, 'Save Permission').click();
  await expect(page.getByText('User permissions updated successfully!')).toBeVisible();
  const requests = await sandbox.requests('users/1/permissions');
  const saves = requests.filter(({ method }) => method === 'PUT');
  // Counts the press that was cancelled too: it must have sent nothing.
  expect(saves).toHaveLength(1);
  // No rights were stored: all that is shown must hold from now on.
  expect(saves[0]?.body).toMatchObject({
    screens: { permission: { read: 1 }, salesInvoice: { read: 0 } },
  });

  await button(page, 'Copy Permission').click();
  await page.getByLabel('Copy From').selectOption('kiran - Kiran Patel');
  // Copying could take the right away just as a save could, so it asks the same question, and
  // Cancel must leave both the box and the service untouched.
  await button(page, 'Apply Copy').click();
  await expect(page.getByRole('alertdialog', { name: 'Your Own Rights' })).toBeVisible();
  await button(page, 'Cancel').click();
  await expect(page.getByLabel('View User Permission')).toBeChecked();
  expect(await sandbox.requests('users/1/permissions/copy')).toHaveLength(0);
});

test('whoever may only look at the rights gives himself none', async ({
  page,
  sandbox,
  signedIn,
}) => {
  await restrictTo(
    { key: 'permission', name: 'User Permission', read: 1 },
    { page, sandbox, signedIn },
  );
  // Makes the signed-in user the single entry of the list and no owner, so the page shows his own
  // rights under the restriction set above.
  const colleague = { id: signedIn.userId, emp_name: 'Asha', is_owner: 0 };
  await sandbox.next('users', { status: 200, body: { data: [colleague] } });
  await page.goto('/users/permissions');
  await expect(page.getByLabel('View User Permission')).toBeChecked();
  await expect(page.getByLabel('Add User Permission')).toBeDisabled();
  await expect(page.getByText('You may view these permissions, but not')).toBeVisible();
  // The notice awaited above shows that the page is complete, so the missing buttons are not just
  // late.
  await expect(button(page, 'Save Permission')).toHaveCount(0);
  await expect(button(page, 'Copy Permission')).toHaveCount(0);
});

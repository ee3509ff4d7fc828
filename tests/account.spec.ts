/*
 * Takes a browser through registration, sign-in and the change of a password, against a sandbox
 * whose answers can be set beforehand. The helpers fill in a form and send it with Enter; register
 * also waits for the step that follows, while the other two leave the outcome to the test, since
 * it differs from one to the next. An answer given to sandbox.next, a route or a hold has to be in
 * place before the press that sends the request. Codes and numbers are made from userCode, so the
 * tests do not depend on one fixed account.
 */
import { randomInt } from 'node:crypto';
import type { Page } from '@playwright/test';
import { holdNext } from './harness/hold';
import { samplePassword } from './harness/session';
import { expect, signedInTest, test } from './harness/test';

/**
 * Replaces userCode by a 9 and nine random digits. randomInt leaves out its upper bound, so the
 * number lies between 9100000000 and 9999999999 and has ten digits whatever is drawn. A number
 * used before could already have an account, and registering it would then be another case.
 */
const newcomer = test.extend({
  // biome-ignore lint/correctness/noEmptyPattern: Playwright reads the fixtures a function needs here.
  userCode: async ({}, use) => use(`9${randomInt(1e8, 1e9)}`),
});

async function register(page: Page, mobile: string) {
  await page.goto('/login');
  await page.getByRole('button', { name: 'Create Account' }).click();
  await page.getByLabel('Full Name').fill('Asha Patel');
  // Typed the way people write it: 9123456789 goes in as +91 91234 56789, and the form has to take
  // the country code and the blanks.
  await page.getByLabel('Mobile Number').fill(`+91 ${mobile.slice(0, 5)} ${mobile.slice(5)}`);
  await page.getByLabel('Password', { exact: true }).fill('abc123');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('heading', { name: 'WhatsApp Verification' })).toBeVisible();
}

newcomer(
  'a new user registers with the code from WhatsApp',
  async ({ page, sandbox, userCode }) => {
    // Has to come before the page is opened, so that the countdown runs on the clock that runFor
    // moves on later. Time still passes by itself in between, which is why the countdown is
    // checked by a pattern and not by one value.
    await page.clock.install();
    await register(page, userCode);
    await expect(page.getByLabel('WhatsApp OTP')).toBeFocused();
    await expect(page.getByText(/Resend in (1:00|5\ds)/)).toBeVisible();

    // Going back must keep what was typed, so that only the dealer code has to be added before the
    // form is sent a second time.
    await page.getByRole('button', { name: 'Change' }).click();
    await expect(page.getByLabel('Full Name')).toHaveValue('Asha Patel');
    await page.getByText('I have a dealer code').click();
    await page.getByRole('textbox', { name: 'Dealer Code' }).fill('D-7');
    await page.getByRole('button', { name: 'Create Account' }).click();
    await expect(page.getByRole('heading', { name: 'WhatsApp Verification' })).toBeVisible();

    // The resend address answers 404 here, and the screen must still tell of a code sent again.
    // The wait after it is longer: two minutes instead of one.
    await sandbox.next('auth/register/send-otp', { status: 404 });
    await page.clock.runFor(60_000);
    await page.getByRole('button', { name: 'Resend on WhatsApp' }).click();
    await expect(page.getByRole('status').last()).toHaveText('The code has been sent again.');
    await expect(page.getByText(/Resend in (2:00|1:5\d)/)).toBeVisible();

    const code = page.getByLabel('WhatsApp OTP');
    await expect(code).toBeFocused();
    // Only the digits count: 65-43 21 becomes 654321.
    await code.fill('65-43 21');
    await page.keyboard.press('Enter');
    await expect(page.getByRole('alert')).toHaveText('The code is wrong.');
    await expect(code).toHaveValue('654321');
    // The next code takes its place. The service takes it, but its answer does not arrive.
    await page.keyboard.type('123456');
    // route.fetch lets the request reach the service, so the account is made; abort then loses the
    // answer, and the page sees nothing but a broken connection.
    await page.route(/auth\/register$/, async (route) => {
      await route.fetch();
      await route.abort();
    });
    await page.keyboard.press('Enter');
    await expect(page.getByRole('alert')).toContainText('This may have been done all the same.');
    // The route is still in place, so a second registration request would lose its answer too. The
    // press has to lead into the new account all the same.
    await page.getByRole('button', { name: 'Verify & Continue' }).click();
    await expect(page.getByRole('heading', { name: 'Welcome, Asha Patel' })).toBeVisible();
    await expect(page).toHaveURL(/\/firm$/);
  },
);

newcomer(
  'an account whose first sign-in fails is not called a failure',
  async ({ page, sandbox, userCode }) => {
    await register(page, userCode);
    // Both answers are lined up before the code is sent: the registration succeeds, and the
    // sign-in that follows it fails. The user must then hear of the account that exists, not of an
    // error, and land on the sign-in form.
    await sandbox.next('auth/register', { body: { status: true, message: 'Welcome.' } });
    await sandbox.next('auth/login', { status: 500 });
    await page.getByLabel('WhatsApp OTP').fill('123456');
    await page.keyboard.press('Enter');
    await expect(page.getByRole('status').last()).toHaveText(
      'Your account is ready. Please sign in.',
    );
    await expect(page).toHaveURL(/\/login$/);
  },
);

/**
 * Expects the form to be open. The label needs exact because labels are matched by a part of them,
 * and New Password is also a part of Confirm New Password.
 */
async function changePassword(page: Page, current: string, next: string) {
  await page.getByLabel('Current Password').fill(current);
  await page.getByLabel('New Password', { exact: true }).fill(next);
  await page.getByLabel('Confirm New Password').fill(next);
  await page.keyboard.press('Enter');
}

async function signIn(page: Page, userCode: string, password: string) {
  await page.getByLabel('User Code').fill(userCode);
  await page.getByLabel('Password', { exact: true }).fill(password);
  await page.keyboard.press('Enter');
}

test('a user who must change the password sees nothing else until then', async ({
  page,
  userCode,
}) => {
  // Accounts with this prefix are sent to the change of password after signing in.
  const code = `first-${userCode}`;
  await page.goto('/login');
  await signIn(page, code, samplePassword);
  await expect(page.getByRole('heading', { name: 'Change Password' })).toBeVisible();
  await expect(page.getByText(/Please change .* first\.$/)).toBeVisible();
  // Opening another address loads the whole page anew, so the demand has to outlast a reload and
  // not only a click on a link.
  await page.goto('/sales/quotation');
  await expect(page).toHaveURL(/\/change-password$/);
  await page.getByRole('button', { name: 'Sign Out' }).click();

  await signIn(page, code, samplePassword);
  await changePassword(page, 'wrong', 'abc123');
  await expect(page.getByRole('alert')).toHaveText('The old password is wrong.');
  // The good news stands for a moment after the firms have been read.
  const letGo = await holdNext(page, /firm\/list/);
  await changePassword(page, samplePassword, 'abc123');
  await expect(page.getByRole('status').last()).toHaveText('Your password has been changed.');
  // Until this, the firms are held back and the notice can be read; the dashboard may only come
  // once they are there.
  await letGo();
  await expect(page).toHaveURL(/\/dashboard$/);
  await expect(page.locator('#main-content')).toContainText('Sabarmati Trading Co.');
});

test('a password changed in one window frees the other', async ({ page, context, userCode }) => {
  await page.goto('/login');
  await signIn(page, `first-${userCode}`, samplePassword);
  await expect(page).toHaveURL(/\/change-password$/);
  // Pages of one context share cookies and storage, so the second window is signed in without a
  // form. The first one is not touched again: that it moves to the dashboard must come from the
  // change made in the other.
  const other = await context.newPage();
  await other.goto('/dashboard');
  await changePassword(other, samplePassword, 'abc123');
  await expect(other).toHaveURL(/\/dashboard$/);
  await expect(page).toHaveURL(/\/dashboard$/);
  await expect(page.locator('#main-content')).toContainText('Sabarmati Trading Co.');
});

test('a sign-in refused for an old password leads through the change and back', async ({
  page,
  sandbox,
  userCode,
}) => {
  await page.goto('/login');
  // Unlike the accounts above, this one gets no session from the sign-in, so the change ends at
  // the sign-in form and not on the dashboard.
  await sandbox.next('auth/login', { passwordChangeRequired: true });
  await signIn(page, userCode, samplePassword);
  await expect(page.getByText('Please change your password first.')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Back to Sign In' })).toBeVisible();
  await changePassword(page, samplePassword, 'abc123');
  await expect(page).toHaveURL(/\/login$/);
  const [sent] = await sandbox.requests('users/change-password');
  // With nobody signed in, the request itself has to name the user whose password it changes.
  expect(sent?.body).toMatchObject({ username: userCode, new_password: 'abc123' });
  await signIn(page, userCode, 'abc123');
  await expect(page).toHaveURL(/\/dashboard$/);
});

signedInTest('Back leaves a change that nobody demands', async ({ page }) => {
  // A window of its own has nothing to go back to.
  await page.goto('/change-password');
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  await expect(page).toHaveURL(/\/dashboard$/);

  // This time the form is reached through the menu, so there is a page before it. Back has to end
  // on the dashboard in both cases.
  await page.goto('/firm');
  await page.getByRole('button', { name: 'Back to Dashboard' }).click();
  await page.getByRole('button', { name: 'Open Navigation Menu' }).click();
  const menu = page.getByRole('navigation', { name: 'Main menu' });
  await menu.getByText('User Master').click();
  await menu.getByRole('link', { name: 'Change Password' }).click();
  await expect(page.getByLabel('Current Password')).toBeFocused();
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  await expect(page).toHaveURL(/\/dashboard$/);
});

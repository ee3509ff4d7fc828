/*
 * Runs the ways into and out of a session: signing in with wrong and right passwords, resetting a
 * password by code, being replaced by another sign-in, and expiry. Refusals that end a session are
 * queued in the sandbox, and the tests follow each one to its message on the sign-in screen.
 */
import type { Page } from '@playwright/test';
import { samplePassword } from './harness/session';
import { expect, test } from './harness/test';

/**
 * Submits without waiting for an outcome, so that callers can check for a refusal.
 */
async function signIn(page: Page, userCode: string, password = samplePassword) {
  await page.getByLabel('User Code').fill(userCode);
  await page.getByLabel('Password', { exact: true }).fill(password);
  await page.getByRole('button', { name: 'Sign In' }).click();
}

test('a mistyped sign-in says why, keeps what was typed, and the next one succeeds', async ({
  page,
  userCode,
}) => {
  // The count tells a refusal by the client from one by the server. The blank password must leave
  // it at 0, and the wrong and the right one bring it to 2.
  let signIns = 0;
  page.on('request', (request) => {
    if (request.url().endsWith('auth/login')) signIns += 1;
  });
  await page.goto('/reports?x=1');
  await expect(page).toHaveURL(/\/login$/);

  await signIn(page, userCode, ' ');
  await expect(page.getByRole('alert')).toHaveText('Please enter both username and password.');
  expect(signIns).toBe(0);

  await signIn(page, userCode, 'wrong');
  await expect(page.getByRole('alert')).toHaveText('Invalid Username or Password.');
  await expect(page.getByLabel('User Code')).toHaveValue(userCode);

  // The password is accepted despite a space on either side, and the user code is not typed again.
  await page.getByLabel('Password', { exact: true }).fill(` ${samplePassword} `);
  await page.keyboard.press('Enter');
  await expect(page.getByRole('heading', { name: 'Sabarmati Trading Co.' })).toBeVisible();
  expect(signIns).toBe(2);
});

test('a lost password is reset with the code from WhatsApp', async ({ page, userCode }) => {
  await page.goto('/login');
  // The spaces around the user code must be gone when it is carried over to the reset form.
  await page.getByLabel('User Code').fill(` ${userCode} `);
  await page.getByRole('button', { name: 'Forgot password?' }).click();
  await expect(page.getByLabel('Username / Mobile / Email')).toHaveValue(userCode);
  await page.getByRole('button', { name: 'Send WhatsApp OTP' }).click();

  // A choice of the step before names the OTP too.
  const code = page.getByRole('textbox', { name: 'OTP' });
  // Other characters than digits are dropped and the rest is cut at six: 12345678 becomes 123456.
  await code.fill('12 34-56 78');
  await expect(code).toHaveValue('123456');
  const newPassword = page.getByLabel('New Password', { exact: true });
  await newPassword.fill('new-secret ');
  await page.getByLabel('Confirm Password').fill('new-secret ');
  await page.getByRole('button', { name: 'Reset Password' }).click();
  await expect(page.getByRole('alert')).toHaveText('Password must not begin or end with a space.');
  await newPassword.fill('new-secret');
  await page.getByLabel('Confirm Password').fill('new-secret');
  await page.getByRole('button', { name: 'Resend OTP' }).click();
  await expect(code).toHaveValue('');
  // No field is chosen before typing, so the focus must be back in the code field after a resend,
  // and again after a wrong code. 123465 is the accepted code with its last two digits swapped.
  await page.keyboard.type('123465');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('alert')).toHaveText('The code is wrong.');
  await page.keyboard.type('123456');
  await page.keyboard.press('Enter');

  await expect(page.getByRole('status').last()).toHaveText('Your password has been reset.');
  // Nothing is typed here, so the form must already hold what the sign-in needs after the reset.
  await page.getByRole('button', { name: 'Sign In' }).click();
  await expect(page).toHaveURL(/\/dashboard$/);
});

test('a sign-in elsewhere ends this one, and says so once', async ({ page, sandbox, signedIn }) => {
  await page.goto('/firm');
  await expect(page.getByRole('heading', { name: `Welcome, ${signedIn.userCode}` })).toBeVisible();
  // The screen reads the list as it opens, and would take the answer that is meant for the button.
  await expect(page.getByRole('button', { name: 'Refresh Firms' })).toBeEnabled();
  await sandbox.next('firm/list', {
    body: { status: false, message: 'Signed in on a phone.', errors: { session_replaced: '1' } },
  });
  await page.getByRole('button', { name: 'Refresh Firms' }).click();
  await expect(page.getByRole('alert')).toHaveText('Signed in on a phone.');
  await expect(page).toHaveURL(/\/login$/);
  await page.reload();
  // The field is awaited first, because a page that is still empty has no visible alert either.
  await expect(page.getByLabel('User Code')).toBeVisible();
  await expect(page.getByRole('alert')).toBeHidden();
});

test('an expired session ends at the sign-in screen', async ({ page, sandbox, signedIn }) => {
  await sandbox.next('auth/me', { status: 401, body: { message: 'Unauthenticated.' } });
  // The client is loaded anew there. Until then, the sign-in screen of the old page must not take the reason away.
  await page.route('**/login', (route) => setTimeout(() => route.continue(), 500));
  await page.goto('/dashboard');
  await expect(page.getByRole('alert')).toHaveText('You are no longer signed in.');
  // The token may go a moment after the alert appears, and evaluate does not retry by itself, so
  // the whole check is repeated until it holds.
  await expect(async () => {
    expect(await page.evaluate(() => localStorage.getItem('nv_auth_token'))).toBeNull();
  }).toPass();
  // There was a token to lose; otherwise the null above would prove little.
  expect(signedIn.token).not.toBe('');
});

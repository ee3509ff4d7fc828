/*
 * Tries out the questions, text prompts, waits and notices of a specimen page, mostly by keyboard.
 * A hook loads the page anew for each test, and the page writes each answer into an `output`
 * element, where the tests read it.
 */
import { holdNext } from './harness/hold';
import { expect, signedInTest as test } from './harness/test';
import { answerByKey } from './harness/typing';

test.beforeEach(async ({ page }) => {
  await page.goto('/specimens/feedback');
});

test('a question shows outside text as text, and Enter alone destroys nothing', async ({
  page,
}) => {
  const opener = page.getByRole('button', { name: 'Delete' });
  // The second click must neither answer the question nor open another: one Enter has to lead back
  // to the button.
  await opener.dblclick();
  // Found only if the tags are shown as characters; rendered as markup, they would not be part of
  // the text.
  await expect(page.getByText('of <b>Shree Traders</b>?')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Cancel' })).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(page.locator('output')).toHaveText('no');
  await expect(opener).toBeFocused();

  await page.getByRole('button', { name: 'Ask' }).focus();
  // Pressed but not released, so the question opens under a key that is still down. Playwright
  // sends the next `down` as a repeat.
  await page.keyboard.down('Enter');
  const yes = page.getByRole('button', { name: 'OK' });
  await expect(yes).toBeFocused();
  // Held, the key repeats itself: it has asked, and must not answer as well.
  await page.keyboard.down('Enter');
  await page.keyboard.up('Enter');
  await expect(yes).toBeFocused();
  await answerByKey(page);
  await expect(page.locator('output')).toHaveText('yes');
});

test('a text is answered as typed, also an empty one, and Enter alone destroys nothing', async ({
  page,
}) => {
  const answer = page.locator('output');
  await page.getByRole('button', { name: 'Email' }).click();
  await expect(page.getByRole('textbox')).toBeFocused();
  await page.keyboard.type('a@b.example');
  await page.keyboard.press('Enter');
  // The quotation marks tell a text from no answer: an empty text shows as "" and a cancelled
  // prompt as nothing.
  await expect(answer).toHaveText('"a@b.example"');

  const remark = page.getByRole('button', { name: 'Remark' });
  await remark.click();
  await expect(page.getByRole('textbox')).toBeFocused();
  await expect(page.getByRole('textbox')).toHaveValue('Cancelled by user');
  // Enter must not confirm the prefilled remark. Had it done so, the output would show that
  // remark, and Escape would have come too late.
  await page.keyboard.press('Enter');
  await page.keyboard.press('Escape');
  await expect(answer).toHaveText('nothing');

  await remark.click();
  await page.getByRole('textbox').fill('');
  await page.getByRole('button', { name: 'Confirm Cancel' }).click();
  await expect(answer).toHaveText('""');
});

test('a wait covers the window until its end', async ({ page }) => {
  // Both reads are held, so each step of the progress stays until it is released.
  const first = await holdNext(page, /parties\/1$/);
  const second = await holdNext(page, /parties\/2$/);
  await page.getByRole('button', { name: 'Wait' }).click();
  await expect(page.getByText('Reading 1 of 2')).toBeVisible();
  // Escape must not end the wait, which goes on to its second step.
  await page.keyboard.press('Escape');
  await first();
  await expect(page.getByText('Reading 2 of 2')).toBeVisible();
  await second();
  await expect(page.locator('ion-loading')).toHaveCount(0);
  // The click gets through only if nothing covers the page any more.
  await page.getByRole('button', { name: 'Ask' }).click();
  await expect(page.getByText('Log out?')).toBeVisible();
});

test('only the newest notice stands on the screen', async ({ page }) => {
  // The clicks follow one another without waiting for an earlier notice to go.
  for (const tone of ['neutral', 'success', 'danger']) {
    await page.getByRole('button', { name: tone }).click();
  }
  await expect(page.getByRole('status').last()).toHaveText('A danger notice');
});

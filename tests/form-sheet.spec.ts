/*
 * Tries out the form sheet on a specimen page: saving, failing, stacking, moving by keyboard and
 * typing. Each test begins on that page with no sheet open. Answers are either queued in the
 * sandbox or held back in a route, and the tests look at the focus and the kept entries as much as
 * at the messages. Stacked sheets hold the same labels, so first and last pick the lowest and the
 * top one.
 */
import type { Page, Route } from '@playwright/test';
import { expect, signedInTest as test } from './harness/test';
import { ledTo, pressTab } from './harness/typing';

test.beforeEach(async ({ page }) => {
  await page.goto('/specimens/form-sheet');
});

/**
 * Counts from the moment it is called, so call it before the act in question. It returns a
 * function because the number goes on growing.
 */
function countPosts(page: Page): () => number {
  let posts = 0;
  page.on('request', (request) => {
    if (request.method() === 'POST') posts += 1;
  });
  return () => posts;
}

const heading = (page: Page, name: string) => page.getByRole('heading', { name });

test('a save pressed again and again books once, and nothing closes the form meanwhile', async ({
  page,
}) => {
  const held: Route[] = [];
  // The handler gives no answer, so the save stays under way until the test fulfils the request it
  // kept.
  await page.route('**/api/v1/parties', (route) => {
    held.push(route);
  });
  await page.getByRole('button', { name: 'Add' }).click();
  await page.getByLabel('Customer Name').fill('Shree Traders');
  await page.getByRole('button', { name: 'Save' }).dblclick();
  await page.keyboard.press('Enter');
  await page.keyboard.press('Escape');
  // Presses beside the sheet, which like Escape must not close it during a save.
  await page.mouse.click(5, 400);
  await expect(page.getByRole('button', { name: 'Back' })).toBeDisabled();
  await expect(heading(page, 'Add Customer 1')).toBeVisible();

  await expect.poll(() => held.length).toBe(1);
  await held[0]?.fulfill({ json: { status: true, data: { id: 1 } } });
  await expect(heading(page, 'Add Customer 1')).toBeHidden();
  // Looked at again after the form has closed, in case a second save was sent late.
  expect(held).toHaveLength(1);
});

test('a refused save keeps every entry and can be tried again', async ({ page, sandbox }) => {
  const refusal = { status: false, message: 'Party code is in use.' };
  await sandbox.next('parties', { status: 422, body: refusal }, { method: 'POST' });
  await page.getByRole('button', { name: 'Add' }).click();

  // With no name the form must stop by itself. A request sent here would use up the queued
  // refusal, and the next save would not show it.
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByLabel('Customer Name')).toBeFocused();
  await expect(page.getByText('Customer name is required.')).toBeVisible();

  await page.getByLabel('Customer Name').fill('Shree Traders');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Party code is in use.')).toBeVisible();
  await expect(page.getByLabel('Customer Name')).toHaveValue('Shree Traders');

  await sandbox.next('parties', { status: 200 }, { method: 'POST' });
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(heading(page, 'Add Customer 1')).toBeHidden();
});

test('sheets stack, and Escape closes the top one alone', async ({ page }) => {
  await page.getByRole('button', { name: 'Add' }).click();
  await page.getByLabel('Customer Name').fill('Shree Traders');
  for (const depth of [1, 2]) {
    await expect(heading(page, `Add Customer ${depth}`)).toBeVisible();
    await page.getByRole('button', { name: 'Open another' }).last().click();
  }
  await expect(heading(page, 'Add Customer 3')).toBeVisible();
  await expect(page.getByLabel('Customer Name').last()).toBeFocused();
  await page.mouse.click(5, 400);
  await expect(page.getByRole('dialog', { name: 'Add Customer 3' })).toBeVisible();

  // Escape is pressed down twice before it is let go, which the browser reports as a repeat. With
  // three sheets open, the first press closes 3, and the repeat must leave 2 standing. Focus then
  // returns to the button that opened the closed sheet.
  for (const depth of [3, 2]) {
    await page.keyboard.down('Escape');
    await expect(heading(page, `Add Customer ${depth}`)).toBeHidden();
    // Held, the key repeats itself.
    await page.keyboard.down('Escape');
    await page.keyboard.up('Escape');
    await expect(heading(page, `Add Customer ${depth - 1}`)).toBeVisible();
    await expect(page.getByRole('button', { name: 'Open another' }).last()).toBeFocused();
  }
  await expect(page.getByLabel('Customer Name').first()).toHaveValue('Shree Traders');
});

test('a record that cannot be read is not there to be saved', async ({ page, sandbox }) => {
  await sandbox.next('parties/1', { status: 500 });
  await page.getByRole('button', { name: 'Edit' }).click();
  await expect(page.getByRole('alert')).toContainText('could not be read');
  await expect(page.getByRole('button', { name: 'Save' })).toHaveCount(0);
  await sandbox.next('parties/1', { status: 200, body: { status: true, data: { id: 1 } } });
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByRole('button', { name: 'Save' })).toBeEnabled();
  // The fields were not there when the sheet opened, so the focus must be set once the record has
  // been read.
  await expect(page.getByLabel('Customer Name')).toBeFocused();
});

test('Tab walks the fields in reading order, past eye and calendar', async ({ page }) => {
  await page.getByRole('button', { name: 'Add' }).click();
  await expect(page.getByLabel('Customer Name')).toBeFocused();
  const walked = [];
  // Fifteen fields and the button after them make sixteen steps. The button lies in no field, so
  // its text is noted instead. A stop at the eye or the calendar would note a field twice.
  for (let step = 0; step < 16; step += 1) {
    walked.push(
      await page.evaluate(() => {
        const at = document.activeElement;
        return at?.closest('[data-field]')?.getAttribute('data-field') ?? at?.textContent;
      }),
    );
    await pressTab(page);
  }
  expect(walked.join(' ')).toBe(
    'name contactNo email registration gstin since stateId pincode creditLimit side balance tds ' +
      'password sameAddress remark Open another',
  );
});

test('fields take what people type and paste', async ({ page }) => {
  await page.getByRole('button', { name: 'Add' }).click();
  await ledTo(page.getByLabel('Customer Name'));
  const pincode = page.getByLabel('Pincode');
  await pincode.fill('');
  // The digits typed are 0, 8, 0, 0, 1, 2, 2, 9. The first six stay, leading zero included, and
  // the rest is dropped.
  await pincode.pressSequentially('PIN 0 80 0 1-22 9');
  await expect(pincode).toHaveValue('080012');

  await pincode.fill('');
  const limit = page.getByLabel('Cr. Limit');
  // The amount is empty while being typed and becomes 0.00 on leaving. The pincode is no amount
  // and must stay empty.
  await limit.focus();
  await expect(limit).toHaveValue('');
  await limit.blur();
  await expect(limit).toHaveValue('0.00');
  await expect(pincode).toHaveValue('');

  const gstin = page.getByLabel('GSTIN');
  await gstin.fill('24ACG');
  // Puts the caret behind 24. If turning letters into capitals moved it to the end, the second a
  // would give 24AACGA.
  await gstin.press('Home');
  await gstin.press('ArrowRight');
  await gstin.press('ArrowRight');
  await gstin.pressSequentially('aa');
  await expect(gstin).toHaveValue('24AAACG');

  const date = page.getByLabel('GST Reg. Date');
  // Day before month, and a year of two digits is filled up.
  await date.fill('5/7/26');
  await date.blur();
  await expect(date).toHaveValue('05-07-2026');
  // Takes out the 05 and leaves -07-2026; the half-finished date must not be rearranged before 15
  // is typed.
  await date.press('Home');
  await date.press('Delete');
  await date.press('Delete');
  await date.pressSequentially('15');
  await expect(date).toHaveValue('15-07-2026');

  await pincode.fill('380 001');
  await page.getByLabel('Customer Name').fill('Shree Traders');
  const posts = countPosts(page);
  await date.fill('31-02-2026');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(date).toBeFocused();
  await expect(date).toHaveValue('31-02-2026');
  // There is no 31 February. The text stays to be corrected, and nothing is sent.
  expect(posts()).toBe(0);
});

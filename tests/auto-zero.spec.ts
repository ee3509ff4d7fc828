/*
 * Checks what happens to the value of a field when the user enters it and types, on a form made
 * for such trials. An amount or a date gives way to what is typed after the first press, while a
 * code keeps its characters and only takes a caret. The first test moves by focus and Tab, the
 * second by mouse, finger and label, and then by ways of leaving and coming back in which the
 * field may keep its focus.
 */
import type { Locator } from '@playwright/test';
import { expect, signedInTest as test } from './harness/test';
import { ledTo } from './harness/typing';

test('an amount is empty to type into and gets its zero back, a code stays empty', async ({
  page,
}) => {
  await page.goto('/specimens/form-sheet');
  await page.getByRole('button', { name: 'Add' }).click();
  const amount = page.getByLabel('Cr. Limit');
  const code = page.getByLabel('Pincode');

  await expect(amount).toHaveValue('0.00');
  await ledTo(page.getByLabel('Customer Name'));
  await amount.focus();
  await expect(amount).toHaveValue('');
  await page.keyboard.press('Tab');
  await expect(amount).toHaveValue('0.00');

  await amount.focus();
  await page.keyboard.type('1250');
  await page.keyboard.press('Tab');
  // A typed figure stays as typed; no decimals are added on leaving.
  await expect(amount).toHaveValue('1250');

  await code.fill('');
  await page.keyboard.press('Tab');
  await expect(code).toHaveValue('');
});

test.describe('with a finger as well', () => {
  // Playwright refuses tap in a context without touch.
  test.use({ hasTouch: true });

  test('what is typed into a figure or a date that was pressed takes its place', async ({
    page,
  }) => {
    await page.goto('/specimens/form-sheet');
    await page.getByRole('button', { name: 'Add' }).click();
    const amount = page.getByLabel('Cr. Limit');
    const date = page.getByLabel('GST Reg. Date');
    // Close to the left edge, ahead of the digits. If the press merely set a caret there, typing
    // 2000 before 3565 would give 20003565, so a replacement can be told from an insertion.
    const atStart = { position: { x: 12, y: 12 } };
    for (const press of [
      (field: Locator) => field.click(atStart),
      (field: Locator) => field.tap(atStart),
      (field: Locator) => field.click({ ...atStart, button: 'right' }),
      (field: Locator) => field.locator('xpath=ancestor::*[@data-field]//label').click(),
    ]) {
      // Filled anew in each round, so that no way of pressing profits from what the one before it
      // left behind.
      await amount.fill('3565');
      await date.fill('01-01-2027');
      await press(amount);
      await page.keyboard.type('2000');
      await expect(amount).toHaveValue('2000');
      await press(date);
      await page.keyboard.type('31-12-2026');
      await expect(date).toHaveValue('31-12-2026');
    }

    // The next press sets the caret. Two in the same place would be a double click.
    for (const press of ['click', 'tap'] as const) {
      await date.focus();
      await amount[press](atStart);
      await amount[press]({ position: { x: 40, y: 12 } });
      await page.keyboard.type('1');
    }
    // Each round puts a 1 at the caret: 2000 becomes 12000 by the click and 112000 by the tap.
    await expect(amount).toHaveValue('112000');
    // Nothing was typed before another window came to the front: the press that leads back is a first one.
    await date.focus();
    await amount.click(atStart);
    // Sent by hand in place of a real change of windows: the field hears that it was left although
    // the page has not moved the focus.
    await amount.dispatchEvent('focusout');
    await amount.click({ position: { x: 60, y: 12 } });
    await page.keyboard.type('2000');
    await expect(amount).toHaveValue('2000');
    // The same where a phone's keyboard was put away.
    await page.setViewportSize({ width: 390, height: 380 });
    await date.focus();
    await amount.tap(atStart);
    // The window grows back to its full height while the amount keeps the focus, as when the
    // keyboard goes away.
    await page.setViewportSize({ width: 390, height: 844 });
    await amount.tap({ position: { x: 60, y: 12 } });
    await page.keyboard.type('1500');
    await expect(amount).toHaveValue('1500');
    // Enter ends a figure, and a date that it has put right: what was refused is typed anew.
    await page.keyboard.press('Enter');
    await page.keyboard.type('1250');
    await expect(amount).toHaveValue('1250');
    await date.click(atStart);
    // Six digits are read as day, month and year when Enter is pressed: 311226 becomes 31-12-2026.
    await page.keyboard.type('311226');
    await page.keyboard.press('Enter');
    await expect(date).toHaveValue('31-12-2026');
    await page.keyboard.type('010127');
    // Without another press the new digits replaced the whole date. They stay as typed because no
    // Enter has followed yet.
    await expect(date).toHaveValue('010127');
    // A code is never replaced.
    const code = page.getByLabel('Pincode');
    await code.click(atStart);
    await page.keyboard.press('Delete');
    // Delete took just the character after the caret. Had the press marked the whole code, nothing
    // would be left.
    await expect(code).toHaveValue('80001');
  });
});

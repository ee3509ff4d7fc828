/*
 * Runs on a touch screen of phone size and checks how sheets, page foot and tabs behave around the
 * on-screen keyboard.
 */
import { button } from './harness/document-form';
import { expect, signedInTest as test } from './harness/test';

test.use({ viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true });

test('a sheet that opens does not call up the keyboard', async ({ page }) => {
  await page.goto('/accounts/customer');
  await button(page, /^More Options/)
    .first()
    .tap();
  await button(page, /^Edit/).tap();
  const sheet = page.locator('ion-modal');
  // Waits for the record to be filled in, so that a field grabbing the focus after loading would
  // be noticed too.
  await expect(sheet.getByLabel('Party Code')).toHaveValue(/\d/);
  await expect(sheet).toBeFocused();
});

test('above the keyboard, the foot of a page scrolls with it and the tabs make way', async ({
  page,
}) => {
  await page.goto('/configuration/settings');
  const foot = page.locator('ion-footer').getByRole('button', { name: 'Save' });
  const tabs = page.getByRole('navigation', { name: 'Tabs' });
  await expect(foot).toBeInViewport();
  await expect(tabs).toBeVisible();
  // A viewport cut from 844 to 380 in height plays the part of the open keyboard.
  await page.setViewportSize({ width: 390, height: 380 });
  await expect(tabs).toBeHidden();
  await expect(foot).not.toBeInViewport();
  await foot.scrollIntoViewIfNeeded();
  await expect(foot).toBeInViewport();
  await page.goto('/sales/order');
  await expect(button(page, 'Add')).toBeInViewport();
});

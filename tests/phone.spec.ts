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
  await expect(sheet.getByLabel('Party Code')).toHaveValue(/\d/);
  await expect(sheet).toBeFocused();
});

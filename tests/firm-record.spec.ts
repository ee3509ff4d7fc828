/*
 * Fills in the firm's logo, state and delivery address, saves them together, and reads them back
 * after a reload. It starts with a failed read, since a form without the firm's data must not
 * offer to save. The stored session is checked too, because tax on the next document depends on
 * it.
 */
import { expect, signedInTest as test } from './harness/test';

test('the firm gets a logo and a delivery address, and shows them ever after', async ({
  page,
  sandbox,
}) => {
  await sandbox.next('firm', { status: 500 });
  await page.goto('/configuration/firm');
  await expect(page.getByRole('button', { name: /^Save/ })).toHaveCount(0);
  await page.getByRole('button', { name: 'Try again' }).click();

  await page.getByRole('radio', { name: 'Branding' }).check();
  // Name and type claim a picture, but the bytes are plain text, so the form has to look at the
  // content.
  const text = { name: 'logo.png', mimeType: 'image/png', buffer: Buffer.from('No picture') };
  await page.getByLabel('Firm Logo').setInputFiles(text);
  await expect(page.getByText('Firm Logo could not be read.')).toBeVisible();
  await page.getByLabel('Firm Logo').setInputFiles('assets/icon-only.png');
  await expect(page.getByText('Image uploaded (Ready to save)')).toBeVisible();
  await page.getByRole('radio', { name: 'Address' }).check();
  await page.getByLabel('State').selectOption('Rajasthan');
  await page.getByRole('radio', { name: 'Delivery' }).check();
  await page.getByRole('button', { name: 'Copy Official Address' }).click();
  await page.getByRole('button', { name: 'Save Firm Settings' }).click();
  await expect(page.getByText('Firm information updated successfully!')).toBeVisible();
  // The next document is taxed as one of Rajasthan, without a restart.
  const session = () => page.evaluate(() => localStorage.getItem('nv_user_session'));
  // Polled because the session may be rewritten after the message appears. 08 is Rajasthan's GST
  // state code.
  await expect.poll(session).toContain('"state_code":"08"');

  await page.reload();
  await page.getByRole('radio', { name: 'Delivery' }).check();
  await expect(page.getByLabel('Delivery State')).toHaveValue('4014');
  await page.getByRole('radio', { name: 'Branding' }).check();
  await expect(page.getByRole('button', { name: 'View Firm Logo' })).toBeVisible();
  // A picture that did not load has a natural width of zero.
  await expect(page.locator('#main-content img')).not.toHaveJSProperty('naturalWidth', 0);
});

/*
 * Checks what a screen reader is told where the eye would see it from the layout. Walking through
 * a report, a quotation and a voucher, it reads the accessible description of buttons, which has
 * to give the row, goods or party they belong to, and the status text that follows a change of
 * screen.
 */
import { choose } from './harness/document-form';
import { expect, signedInTest as test } from './harness/test';

test('whoever hears the client is told where a link has led, and to what a button belongs', async ({
  page,
}) => {
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  await page.goto('/reports/accounting/balance-sheet');
  const ledger = page.getByRole('row', { name: 'Capital - Meera Shah' });
  await expect(ledger.getByRole('button')).toHaveAccessibleDescription('Capital - Meera Shah');

  await page.goto('/sales/quotation');
  await page.getByRole('article').getByRole('button', { name: 'Edit' }).click();
  const line = page.getByRole('list', { name: 'Product Details' }).getByRole('listitem').nth(1);
  // Read from the line itself, so the test holds whichever goods the second line has.
  const goods = await line.locator('div').first().textContent();
  await expect(line.getByRole('button', { name: 'Delete item' })).toHaveAccessibleDescription(
    goods ?? '',
  );

  await page.goto('/dashboard');
  const screen = page.getByRole('status').first();
  await expect(screen).toHaveText('Dashboard');
  await page.getByRole('link', { name: 'Payment Voucher' }).first().click();
  await expect(screen).toHaveText('Payment Voucher');
  await button('Add New').click();
  await choose(page, 'Party Name', 'Kaveri');
  await expect(button('Party Name')).toHaveAccessibleDescription(/Kaveri Projects/);
});

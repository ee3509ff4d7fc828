/*
 * Opens a party's record and keeps it on view while its addresses fail to load, are read again and
 * are managed, and while the party itself is edited. Counting the requests shows that saving makes
 * the record read itself again.
 */
import { expect, signedInTest as test } from './harness/test';

test('a master record stays open beneath its form, and is read anew when that has saved', async ({
  page,
  sandbox,
}) => {
  await sandbox.next('parties/2/addresses', { status: 500 });
  await page.goto('/specimens/record-view');
  await page.getByText('Asha Traders').click();
  const view = page.getByRole('article');
  const addresses = view.getByRole('heading', { name: 'Delivery Addresses' });
  await expect(view.getByText('They could not be read.')).toBeVisible();
  // A failed reading must not look like a party without addresses.
  await expect(view.getByText('No delivery addresses added.')).toHaveCount(0);
  await view.getByRole('button', { name: 'Try again' }).click();
  await expect(addresses).toHaveText('Delivery Addresses (2)');

  await view.getByRole('button', { name: 'Manage' }).click();
  await expect(
    page.getByRole('heading', { name: 'Delivery Addresses', exact: true }),
  ).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).last().click();

  // Counted before editing, so what was read earlier does not matter; the poll allows for the
  // request coming after the click.
  const before = (await sandbox.requests('parties/2')).length;
  await view.getByRole('button', { name: 'Edit', exact: true }).click();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect.poll(async () => (await sandbox.requests('parties/2')).length).toBe(before + 1);
  await expect(addresses).toBeVisible();
});

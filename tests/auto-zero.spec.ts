import { expect, signedInTest as test } from './harness/test';

test('an amount is empty to type into and gets its zero back, a code stays empty', async ({
  page,
}) => {
  await page.goto('/specimens/form-sheet');
  await page.getByRole('button', { name: 'Add' }).click();
  const amount = page.getByLabel('Cr. Limit');
  const code = page.getByLabel('Pincode');

  await expect(amount).toHaveValue('0.00');
  await amount.click();
  await expect(amount).toHaveValue('');
  await page.keyboard.press('Tab');
  await expect(amount).toHaveValue('0.00');

  await amount.focus();
  await page.keyboard.type('1250');
  await page.keyboard.press('Tab');
  await expect(amount).toHaveValue('1250');

  await code.fill('');
  await page.keyboard.press('Tab');
  await expect(code).toHaveValue('');
});

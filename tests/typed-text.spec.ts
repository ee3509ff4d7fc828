/*
 * Checks what fields do with text that does not come as ordinary key presses: a word still being
 * composed, scripts that need a font of their own, and bursts of keys as a scanner sends them. The
 * tests share no state, and each opens its own page.
 */
import { begin } from './harness/document-chain';
import { button, cards, field } from './harness/document-form';
import { expect, signedInTest as test } from './harness/test';
import { pressAtPace } from './harness/typing';

/** How text gets into the program besides a keyboard of its own: by input methods and hand scanners. */

test('a word is left to the input method until it is put together', async ({ page }) => {
  // Composition has no counterpart in Playwright's keyboard, so it is sent over the DevTools
  // protocol, which ties this test to Chromium.
  const session = await page.context().newCDPSession(page);
  await page.goto('/users/list');
  await page.getByRole('button', { name: 'Add', exact: true }).click();
  const name = page.getByLabel('Employee Name');
  await name.click();
  for (const text of ['a', 'as', 'ash', 'asha']) {
    const end = text.length;
    await session.send('Input.imeSetComposition', { text, selectionStart: end, selectionEnd: end });
  }
  // Still in small letters: a capital put in now would disturb the composition. It comes with the
  // finished word below.
  await expect(name).toHaveValue('asha');
  // It drops the word, not the form.
  await page.keyboard.press('Escape');
  await session.send('Input.insertText', { text: 'asha' });
  await expect(name).toHaveValue('Asha');
});

test('the letters of Hindi and Gujarati are fetched once somebody needs them', async ({ page }) => {
  const fetched: string[] = [];
  page.on('request', (request) => {
    // Takes the script from the file name, so "noto-sans-gujarati-400.woff2" would give
    // "gujarati". Listening starts before the page opens, so a font fetched too early would spoil
    // the lists compared below.
    const [, script] = /noto-sans-(\w+).*woff2/.exec(request.url()) ?? [];
    if (script) fetched.push(script);
  });
  await page.goto('/sales/invoice');
  await expect(page.getByRole('option').first()).toContainText('₹');
  const search = page.getByPlaceholder('Search sales invoices...');
  await search.fill('श्री');
  await expect.poll(() => fetched).toEqual(['devanagari']);
  await search.fill('શ્રી');
  await expect.poll(() => fetched).toEqual(['devanagari', 'gujarati']);
});

test('a scanned code is searched for, and never an amount or the press of a button', async ({
  page,
}) => {
  await begin(page, '/sales/invoice', 'Select Customer', 'Ambika');
  await button(page, 'Add new line').focus();
  // The first Enter presses the focused button, P001 then fills the line, and P005 arrives while
  // the quantity has the focus. The quantity must keep its 1.00 and take no digit from the code.
  await pressAtPace(page, 'Enter P001 Enter P005 Enter', 10);
  const quantity = field(page, 'Quantity');
  await expect(page.getByText('A code was scanned into this field.')).toBeVisible();
  await expect(quantity).toHaveValue('1.00');
  await expect(quantity).toBeFocused();

  await page.getByLabel('Rate (₹)').selectText();
  // Just as fast as a scan, yet a plain number in a rate field has to count as the rate.
  await pressAtPace(page, '1500 Enter', 10);
  await expect(cards(page)).toHaveCount(1);
  await expect(cards(page)).toContainText('1.00 PCS × ₹1500.00');

  await button(page, 'Delete item').focus();
  // The Enter that ends the code falls on a focused Delete button and must not press it.
  await pressAtPace(page, 'P005 Enter', 10);
  await expect(cards(page)).toHaveCount(1);
});

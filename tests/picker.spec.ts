/*
 * Tests the picker, the dialog in which a record is searched and chosen, first on a specimen page
 * and then inside the quotation form. Most steps are plain key presses sent to whatever has the
 * focus, so a step often relies on where the one before it left the focus. Slow and failing lists
 * are staged with holdNext and sandbox.next, which have to be set before the request they concern.
 */
import { holdNext } from './harness/hold';
import { expect, signedInTest as test } from './harness/test';

test.beforeEach(async ({ page }) => {
  await page.goto('/specimens/picker');
});

test('one of 5,000 is found and chosen without the mouse', async ({ page }) => {
  const field = page.getByLabel('Product', { exact: false }).first();
  await field.focus();
  await page.keyboard.press('Enter');
  await page.keyboard.type('P-123');
  await expect(page.getByText('Showing 10 of 5000 items')).toBeVisible();
  // The search leaves ten products with the first one active, so one step down reaches Product
  // 1231.
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(field).toContainText('Product 1231');
  // The Enter that follows opens the picker again, which works because the focus has returned to
  // the field.
  await expect(field).toBeFocused();

  await page.keyboard.press('Enter');
  await expect(page.getByRole('option', { selected: true })).toContainText('Product 1231');
  await page.keyboard.type('no such thing', { delay: 50 });
  await expect(page.getByText('No products matched “no such thing”')).toBeVisible();
  // With no match, Enter must neither choose nor close. The picker stays open, so the "12" typed
  // next is added to the search text.
  await page.keyboard.press('Enter');
  // The quantity of what was mistyped finds nothing either.
  await page.keyboard.type('12');
  await expect(page.getByText('No products matched “no such thing12”')).toBeVisible();
  await page.keyboard.press('Enter');
  await page.keyboard.press('Escape');
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(field).toContainText('Product 1231');
});

test('typing reaches the search wherever the focus is', async ({ page }) => {
  await page.getByLabel('Product', { exact: false }).first().click();
  const search = page.getByRole('combobox', { name: 'Search' });
  // A click on the heading takes the focus out of the search field, so the keys typed next are
  // sent from outside it.
  await page.getByRole('heading', { name: 'Product' }).click();
  await expect(search).not.toBeFocused();
  await page.keyboard.type('P-12');
  await expect(search).toHaveValue('P-12');
  await page.getByRole('button', { name: 'Back' }).focus();
  // Now a button has the focus, and the digits still go to the end of the text: "P-12" and "34"
  // make "P-1234".
  await page.keyboard.type('34');
  await expect(search).toHaveValue('P-1234');
  await page.getByRole('heading', { name: 'Product' }).click();
  await page.keyboard.press('Enter');
  await expect(page.getByRole('button', { name: 'Product *' })).toHaveText(/Product 1234/);
});

test('whoever passes through with Enter chooses nothing', async ({ page }) => {
  await page.goto('/sales/quotation');
  await page.getByRole('article').getByRole('button', { name: 'Edit' }).click();
  const form = page.locator('ion-modal').filter({ has: page.getByText(/^Edit Quotation/) });
  const customer = form.locator('[data-field="party_id"] button');
  await expect(customer).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(page.getByRole('dialog', { name: 'Select Customer' })).toBeVisible();
  // The second Enter comes with nothing typed and no arrow pressed, so it closes the picker
  // without taking the first customer.
  await page.keyboard.press('Enter');
  await expect(page.getByRole('dialog', { name: 'Select Customer' })).toHaveCount(0);
  await expect(customer).toBeFocused();
  // Back closes the form with no question answered in between, as nothing in it was changed.
  await form.getByRole('button', { name: 'Back' }).click();
  await expect(form).toHaveCount(0);
});

test('a list that could not be read does not pass for an empty one', async ({ page, sandbox }) => {
  await page.goto('/sales/quotation');
  // Queued after the page has loaded and before the form is opened, so that the failure meets the
  // list of customers for the form.
  await sandbox.next('parties', { status: 500 });
  await page.getByRole('button', { name: 'Add New' }).click();
  await page.getByRole('button', { name: 'Select Customer' }).click();
  const picker = page.getByRole('dialog', { name: 'Select Customer' });
  await expect(picker.getByText('This list could not be read.')).toBeVisible();
  // A failed list must not block the way to a new customer.
  await expect(picker.getByRole('button', { name: 'Create Customer' })).toBeVisible();
  await picker.getByRole('button', { name: 'Try again' }).click();
  await expect(picker.getByRole('option').first()).toBeVisible();
  await expect(picker.getByText('This list could not be read.')).toHaveCount(0);

  // The button that was pressed last is gone, and the form beneath hears nothing of the key.
  await page.keyboard.press('Escape');
  await expect(picker).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'Select Customer' })).toBeFocused();
  // The picker is closed at this point and no Enter opens it: letters typed on the focused button
  // have to be enough to start a search.
  await page.keyboard.type('Ambika');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('button', { name: 'Ambika' })).toBeVisible();
});

test('whoever is quicker than a long list loses nothing', async ({ page }) => {
  await page.goto('/sales/quotation');
  // Keeps back the next request for parties until letParties is called, so that name and Enter are
  // both in before there is a list to search.
  const letParties = await holdNext(page, /\/parties\?/);
  await page.getByRole('button', { name: 'Add New' }).click();
  await page.getByRole('button', { name: 'Select Customer' }).press('Enter');
  await page.keyboard.type('Ambika');
  await page.keyboard.press('Enter');
  await expect(page.getByLabel('Searching')).toBeVisible();
  // The Enter pressed earlier must be remembered and take effect once the list arrives, without
  // another key.
  await letParties();
  await expect(page.getByRole('button', { name: 'Ambika' })).toBeFocused();

  // Nor does a name and Enter that come before the service has been asked for it.
  await page.goto('/specimens/picker');
  const party = page.getByRole('button', { name: 'Party' });
  await party.press('Enter');
  await page.keyboard.type('Ambika');
  await page.keyboard.press('Enter');
  await expect(party).toContainText('Ambika');
});

test('the second half of a double click neither chooses nor opens again', async ({ page }) => {
  // An option lies over the middle of this field once its picker is open.
  const field = page.getByRole('button', { name: 'In a table' });
  await field.dblclick();
  // If the second click reached the option that now lies there, the picker would have closed and
  // the search would not have the focus.
  await expect(page.getByRole('combobox', { name: 'Search' })).toBeFocused();
  // The first click chooses and closes, which leaves the second to fall on the page beneath, where
  // it must not open a picker.
  await page.getByRole('option').nth(2).dblclick();
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('what was typed goes to the form that creates the missing record', async ({ page }) => {
  await page.getByLabel('Product', { exact: false }).first().click();
  await page.keyboard.type('  Brass tap ');
  await page.getByRole('button', { name: 'Create Item' }).first().click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  // The exact match rules out a longer text that merely contains the name.
  await expect(page.getByText('Brass tap', { exact: true })).toBeVisible();
});

test('the service is searched once per pause and left unfiltered', async ({ page, sandbox }) => {
  const party = page.getByLabel('Party');
  // Writes a request as search text and page: "as/1" is the first page for "as", and "/1" the
  // first page without a filter.
  const searches = async () =>
    (await sandbox.requests('parties')).map(({ query }) => `${query.search ?? ''}/${query.page}`);
  // The page loads parties by itself. That load has to be in before the requests are counted, or
  // it would pass for one made by the picker.
  await expect.poll(searches).not.toHaveLength(0);
  const before = (await searches()).length;

  await party.click();
  await expect(page.getByRole('option').first()).toBeVisible();
  await page.getByRole('combobox', { name: 'Search' }).fill('as');
  // Opening the picker has added nothing here; the one new request is for the typed text.
  await expect.poll(async () => (await searches()).slice(before)).toEqual(['as/1']);
  await page.keyboard.press('Escape');
  // Leaving with Escape clears the search, and the full list is fetched again for the next
  // opening.
  await expect.poll(async () => (await searches()).slice(before)).toEqual(['as/1', '/1']);

  await party.click();
  await expect(page.getByText(/^Showing 25 of/)).toBeVisible();
  // The first page holds 25 rows, and three screens down come near enough to its end to call for
  // the second.
  for (let screen = 0; screen < 3; screen += 1) await page.keyboard.press('PageDown');
  await expect.poll(async () => (await searches()).at(-1)).toBe('/2');
});

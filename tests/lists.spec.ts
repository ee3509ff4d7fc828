/*
 * Tries searching, paging and changing records in lists. Some lists read their records page by
 * page and search them in the browser, while the last group uses one that the service searches.
 * Counted requests are compared with what is shown, to notice a list that reads too much or breaks
 * off without saying so. The last group also covers the table view, its file, the dialogs and
 * changes made from an opened record.
 */
import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { expect, signedInTest as test } from './harness/test';
import { typeSwiftly } from './harness/typing';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

test('a search finds an invoice on the last page, and reads all of them to find none', async ({
  page,
  sandbox,
}) => {
  await page.goto('/sales/invoice');
  const rows = page.getByRole('option');
  await expect(rows).toHaveCount(25);
  const search = page.getByPlaceholder('Search sales invoices...');
  // This invoice is not among the first 25 rows, so the search has to read on before it can find
  // it.
  await search.fill('26-27/0001');
  await expect(rows).toHaveCount(1);
  await expect(rows).toContainText('INV/26-27/0001');
  // Without the record beside them, the rows would look like all there are.
  await page.setViewportSize({ width: 700, height: 860 });
  // The text in the search has to outlast the change to the narrow layout.
  await expect(search).toHaveValue('26-27/0001');
  await page.setViewportSize({ width: 1366, height: 860 });
  await expect(page.getByRole('button', { name: 'Share PDF' })).toBeVisible();
  await search.fill('no such number');
  await expect(page.getByText('No records found')).toBeVisible();
  const pages = (await sandbox.requests('sales-invoices')).map(({ query }) => query.per_page);
  // The first 25, then the rest in one piece of up to 250. The search for a missing number reads
  // nothing more, as all records are at hand by then.
  expect(pages).toEqual(['25', '250']);

  await search.fill('');
  await expect(rows).toHaveCount(64);
});

test('a search without hits leaves most of a large firm unread until it is told to go on', async ({
  page,
}) => {
  const total = 3000;
  let reads = 0;
  // Plays a firm with 3000 invoices by replacing the rows and the paging data in the real answer,
  // and counts the reads on the way.
  await page.route('**/api/v1/sales-invoices?*', async (route) => {
    const { searchParams } = new URL(route.request().url());
    const [size, number] = [searchParams.get('per_page'), searchParams.get('page')].map(Number);
    const response = await route.fetch();
    const { data, ...answer } = await response.json();
    // Copies the first real row and gives each copy an id that runs on across pages. With 250 a
    // page, page 2 begins at (2 - 1) * 250 + 0 + 1 = 251, so no id of that page size comes twice.
    const rows = Array.from({ length: Number(size) }, (_, at) => ({
      ...data[0],
      id: (Number(number) - 1) * Number(size) + at + 1,
    }));
    // The total has to be divisible by both page sizes, or `last_page` would be a fraction: 3000 /
    // 25 = 120 and 3000 / 250 = 12.
    const meta = { total, page: number, per_page: size, last_page: total / Number(size) };
    reads += 1;
    await route.fulfill({ response, json: { ...answer, data: rows, meta } });
  });
  await page.goto('/sales/invoice');
  await page.getByPlaceholder('Search sales invoices...').fill('no such number');
  await expect(page.getByText('Searched 2000 of 3000 records')).toBeVisible();
  await expect(button(page, 'Load more')).toBeEnabled();
  // One read of 25 and eight of 250 make nine, and the eight cover the 2000 records named above.
  expect(reads).toBe(9);
  await button(page, 'Load more').click();
  await expect(page.getByText('No records found')).toBeVisible();
  // The remaining 1000 records take four more reads of 250: 9 + 4 = 13.
  expect(reads).toBe(13);
});

test('a search that cannot go on says how far it came, and waits to be told', async ({
  page,
  sandbox,
}) => {
  await page.goto('/products/list');
  await expect(page.getByRole('listitem')).toHaveCount(25);
  // Several failures are queued, so that a repeated attempt fails as well. The search then has to
  // stop at the 25 records it has and offer to go on.
  await sandbox.next('items', { status: 500 }, { times: 9 });
  await button(page, 'Search').click();
  await page.keyboard.type('P049');
  await expect(button(page, 'Load more')).toBeEnabled();
  await expect(page.getByText(/^Searched 25 of \d+ records$/)).toBeVisible();
  await expect(page.getByRole('alert')).toHaveText('Further records could not be read.');
  // With records still unread, saying that nothing was found would be untrue.
  await expect(page.getByText('No products found')).toBeHidden();
});

test.describe('a list that the service searches', () => {
  const cards = (page: Page) => page.getByRole('listitem');

  test.beforeEach(async ({ page }) => {
    await page.goto('/specimens/list');
    await expect(cards(page)).toHaveCount(25);
  });

  test('its table has pages of its own and a file of all, and the cards stay as they were', async ({
    page,
    sandbox,
  }) => {
    await cards(page).last().scrollIntoViewIfNeeded();
    await expect(cards(page)).toHaveCount(27);
    // All 27 cards are loaded now, and this moves to their new end. The same position is expected
    // when the cards return from the table.
    await cards(page).last().scrollIntoViewIfNeeded();

    await button(page, 'Switch to Table View').click();
    await expect(page.getByText('Showing 1 to 25 of 27 entries')).toBeVisible();
    // The first export is refused and has to show the service's own message. The second click must
    // work, so a failure may not block the button.
    await sandbox.next('parties', { status: 500, body: { status: false, message: 'Too busy.' } });
    await button(page, 'Excel').click();
    await expect(page.getByText('Too busy.')).toBeVisible();
    const download = page.waitForEvent('download');
    await button(page, 'Excel').click();
    const file = await readFile(await (await download).path(), 'utf8');
    // The file has to hold all 27 records and not just the 25 on the page. With a heading line
    // that makes 28.
    expect(file.split('\r\n')).toHaveLength(28);
    await button(page, 'Next').click();
    await expect(page.getByText('Showing 26 to 27 of 27 entries')).toBeVisible();
    await button(page, 'Switch to Card View').click();
    await expect(cards(page)).toHaveCount(27);
    await expect(cards(page).last()).toBeInViewport();

    await button(page, 'Switch to Table View').click();
    await page.getByLabel('Search report rows').fill('Surat');
    // `\1` repeats the digit caught before it: the range has to end at the total, whatever the
    // number of hits below ten.
    await expect(page.getByText(/^Showing 1 to (\d) of \1 entries$/)).toBeVisible();
    await page.getByLabel('Search report rows').fill('');
    await expect(page.getByText('Showing 1 to 25 of 27 entries')).toBeVisible();

    await page.getByRole('cell', { name: 'Asha Traders' }).click();
    await expect(page.getByRole('heading', { name: 'Asha Traders' })).toBeVisible();
  });

  test('a record is changed from its view, which stays, and goes when it is deleted', async ({
    page,
    sandbox,
  }) => {
    // A new one: no voucher holds it.
    await button(page, 'Add Contact').click();
    await page.getByLabel('Name').fill('Gangtok Traders');
    await button(page, 'Save').click();
    await button(page, 'Search').click();
    await typeSwiftly(page, 'Gangtok');
    await expect(cards(page)).toHaveCount(1);
    await cards(page).getByText('Gangtok Traders').first().click();
    const view = page.getByRole('heading', { name: 'Gangtok Traders' });
    await button(page, 'Edit').click();
    const reads = async () =>
      (await sandbox.requests('parties')).filter(({ method }) => method === 'GET').length;
    // Counted after the search has settled. Saving may add one read of the list and no more, and
    // the save itself is left out because only GET is counted.
    const before = await reads();
    await page.getByLabel('Mobile').fill('9800000000');
    await button(page, 'Save').click();
    await expect(page.getByRole('heading', { name: 'Contact', exact: true })).toBeHidden();
    await expect(page.getByText('9800000000')).toBeAttached();
    expect(await reads()).toBe(before + 1);

    await button(page, 'Delete').click();
    await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
    // The view has to close along with the record it showed. The list is still narrowed to Gangtok
    // and so ends up empty.
    await expect(view).toBeHidden();
    await expect(page.getByText('No contacts found')).toBeVisible();
  });

  test('a question asks for a text, and a dialog opens the next one', async ({ page }) => {
    await button(page, 'More Options: Asha Traders').click();
    await button(page, 'Rename').click();
    // The focus has to be in the text field already, because the next lines type without clicking
    // into it.
    await expect(page.getByRole('alertdialog').getByRole('textbox')).toBeFocused();
    await page.keyboard.type('Usha Traders');
    await page.keyboard.press('Enter');
    await expect(page.getByRole('alertdialog')).toContainText('has another name');
    await button(page, 'OK').click();
    await expect(page.getByText('Usha Traders')).toBeVisible();

    await button(page, 'Steps').click();
    await button(page, 'Go on').click();
    await expect(page.getByRole('dialog')).toHaveAccessibleName('Second Step');
    // A single Back must leave no dialog at all, so the first step may not be waiting beneath the
    // second.
    await button(page, 'Back').last().click();
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await button(page, 'Add Contact').click();
    await expect(page.getByRole('dialog')).toHaveAccessibleName('Contact');
  });
});

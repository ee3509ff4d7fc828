/*
 * Works through the list of sales quotations, on a desktop and on a phone: moving by keys,
 * changing status, revising, deleting and downloading. Desktop tests start with one quotation
 * selected, note its number and then look for that number under the tabs and in the heading of the
 * record. Held answers let a test act while a request is under way, which fixes the order of
 * events that would otherwise depend on timing. The last group signs in as a user who may only
 * read and checks which actions remain.
 */
import { randomUUID } from 'node:crypto';
import type { Page } from '@playwright/test';
import { holdNext } from './harness/hold';
import { expect, signedInTest as test } from './harness/test';

const rows = (page: Page) => page.getByRole('option');
const selected = (page: Page) => page.getByRole('option', { selected: true });
const number = (page: Page) => page.locator('main').getByRole('heading', { level: 1 });
/**
 * Restricted to a sheet on view, so that buttons of a hidden one are neither counted nor clicked.
 */
const sheetButtons = (page: Page) => page.locator('ion-action-sheet:visible button');
const tab = (page: Page, name: string) => page.getByRole('radio', { name });

/**
 * Picks the number out of the row's text, for example SQ/12-13/7. It reads once without retrying,
 * so callers first wait for the right row; a row without a number gives a text that matches no
 * heading.
 */
const numberIn = async (row: ReturnType<typeof rows>) =>
  (await row.textContent())?.match(/SQ\/[\d-]+\/\d+/)?.[0] ?? 'no number';

/** Chooses an action of the selected quotation. */
async function choose(page: Page, action: string) {
  // Exact, because the buttons of the rows are called More Options and would match as well.
  await page.getByRole('button', { name: 'More', exact: true }).click();
  await sheetButtons(page).filter({ hasText: action }).click();
}

/** The same, and says yes to its question. */
async function act(page: Page, action: string, answer = action) {
  // The question's button usually bears the name of the action; deletion is the exception and
  // passes its own answer.
  await choose(page, action);
  await page.getByRole('alertdialog').getByRole('button', { name: answer }).click();
}

test.describe('at the desk', () => {
  test.beforeEach(async ({ page }) => {
    await page.goto('/sales/quotation');
    // The tests read the selected row at once, so the list has to be loaded and its selection made
    // before they begin.
    await expect(selected(page)).toHaveCount(1);
  });

  test('the keys walk through the quotations, the record beside them follows', async ({ page }) => {
    await expect(rows(page)).toHaveCount(25);
    await rows(page).first().click();
    await page.keyboard.press('End');
    // End reaches the last of the first 25 rows and brings in more, so the next arrow press has a
    // row to move to.
    await expect(rows(page)).not.toHaveCount(25);
    await page.keyboard.press('ArrowDown');
    await expect(number(page)).toHaveText(await numberIn(selected(page)));
    await expect(selected(page)).toBeInViewport();

    await tab(page, 'Approved').click();
    // The tab was just clicked and has the focus. In a radio group an arrow key would normally
    // change the choice; here it must move through the rows and leave the tab alone.
    await page.keyboard.press('ArrowDown');
    await expect(tab(page, 'Approved')).toBeChecked();
    await expect(selected(page)).toContainText('Approved');
  });

  test('a quotation closed short is found under Closed and opened again', async ({ page }) => {
    await tab(page, 'Approved').check();
    // Waits for the new tab's rows, or the number noted next could belong to a quotation of the
    // tab just left.
    await expect(selected(page)).toContainText('Approved');
    const closed = await numberIn(selected(page));
    // A locator is looked up at each use, so this one finds the same quotation under whichever tab
    // is open.
    const row = rows(page).filter({ hasText: closed });
    await act(page, 'Short Close');
    await expect(page.getByText('Sales Quotation short closed successfully!')).toBeVisible();
    await expect(row).toHaveCount(0);

    await tab(page, 'Closed').check();
    await row.click();
    await expect(number(page)).toHaveText(closed);
    await act(page, 'Re-Open');
    await expect(page.getByText('Sales Quotation re-opened successfully!')).toBeVisible();
    await tab(page, 'Approved').check();
    await expect(row).toHaveCount(1);
  });

  test('a revised quotation shows what it was, and is approved once', async ({ page, sandbox }) => {
    const revised = await numberIn(selected(page));
    const save = page.getByRole('button', { name: 'Save', exact: true });
    await choose(page, 'Revise Quotation');
    // Placed just before saving, to catch the list being read again. The form must close while
    // that answer is still held back.
    const list = await holdNext(page, /sales-quotations\?/);
    await save.click();
    await expect(save).toHaveCount(0);
    // With it, the revision takes the place of what it has revised.
    await list();
    await choose(page, 'Revision History');
    const revisions = page.getByRole('listitem').filter({ hasText: 'Rev. No' });
    // The newest revision comes first, so the last entry is the quotation as it was before.
    await expect(revisions).toContainText(['Revision #01', 'Revision #00']);
    // Listening starts before the click, since a download that began earlier would be missed.
    const download = page.waitForEvent('download');
    await revisions.last().getByRole('button', { name: 'Download' }).click();
    expect((await download).suggestedFilename()).toMatch(/^SQuot_\d+_\d+\.pdf$/);
    await page.getByRole('button', { name: 'Back' }).last().click();

    await choose(page, 'Approve');
    await save.dblclick();
    await expect(page.getByText('Sales Quotation approved successfully!')).toBeVisible();
    await expect(rows(page).filter({ hasText: revised })).toHaveCount(0);
    await tab(page, 'Approved').check();
    await expect(rows(page).filter({ hasText: revised })).toHaveCount(1);
    const sent = await sandbox.requests();
    // All requests are searched, and the double click on Save may have led to one approval only.
    expect(sent.filter(({ path }) => path.endsWith('/approve'))).toHaveLength(1);
  });

  test('a refused deletion says why and leaves the list as it is', async ({ page }) => {
    const message = 'An order was made from this quotation.';
    // Only the deletion is answered here, other methods pass on. The header lets the page read the
    // answer across origins; without it the browser would withhold the message.
    await page.route('**/api/v1/sales-quotations/*', (route) =>
      route.request().method() === 'DELETE'
        ? route.fulfill({
            status: 422,
            headers: { 'Access-Control-Allow-Origin': '*' },
            json: { status: false, message },
          })
        : route.fallback(),
    );
    const kept = await numberIn(selected(page));
    await act(page, 'Delete Sales Quotation', 'Delete');
    await expect(page.getByText(message)).toBeVisible();
    await expect(number(page)).toHaveText(kept);
    await expect(rows(page).filter({ hasText: kept })).toHaveCount(1);
  });

  test('an impatient second deletion is not sent', async ({ page }) => {
    // The first deletion stays unanswered, so the second attempt meets it under way and gets a
    // notice in place of the question.
    const letGo = await holdNext(page, /sales-quotations\/\d+$/, 'DELETE');
    await act(page, 'Delete Sales Quotation', 'Delete');
    await choose(page, 'Delete Sales Quotation');
    await expect(page.getByText('still under way')).toBeVisible();
    await letGo();
    await expect(page.getByText('Sales Quotation deleted successfully!')).toBeVisible();
  });

  test('beside an empty tab stands what to do', async ({ page, sandbox }) => {
    await sandbox.next('sales-quotations', { body: { status: true, data: [] } });
    await tab(page, 'Completed').check();
    await expect(page.getByText('No records found')).toBeVisible();
    await expect(page.locator('main')).toHaveText(
      'Select a sales quotation from the list to view details',
    );
  });

  test('the tab chosen last wins, whatever answers last', async ({ page }) => {
    // The hold catches the reading for Approved, so Closed is answered first. Letting the older
    // answer go afterwards must not bring its rows into the list.
    const letGo = await holdNext(page, /sales-quotations\?/);
    await tab(page, 'Approved').check();
    await tab(page, 'Closed').check();
    await expect(selected(page)).toContainText('Closed');
    await letGo();
    await expect(rows(page).filter({ hasNotText: 'Closed' })).toHaveCount(0);
  });
});

test('on a phone, the PDF of a row is saved', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await page.goto('/sales/quotation');
  await page.getByRole('button', { name: 'More Options' }).first().click();
  const download = page.waitForEvent('download');
  await sheetButtons(page).filter({ hasText: 'Download' }).click();
  expect((await download).suggestedFilename()).toMatch(/^SQuot_\d+_\d+\.pdf$/);
  await expect(page.getByText('Sales quotation PDF downloaded successfully!')).toBeVisible();
});

// The user code gets a random tail, so that each run has a viewer of its own.
test.describe('for a user who may only read', () => {
  // biome-ignore lint/correctness/noEmptyPattern: Playwright reads the fixtures a function needs here.
  test.use({ userCode: async ({}, use) => use(`viewer-${randomUUID().slice(0, 8)}`) });

  test('quotations can be looked at and nothing else', async ({ page }) => {
    await page.setViewportSize({ width: 390, height: 844 });
    await page.goto('/sales/quotation');
    for (const status of ['Pending', 'Approved', 'Closed']) {
      await tab(page, status).check();
      await page.getByRole('button', { name: 'More Options' }).first().click();
      // The array must match in full and in order, so an extra action such as editing or deleting
      // would fail.
      await expect(sheetButtons(page)).toHaveText([
        'View Details',
        'Revision History',
        'Print',
        'Download',
        'Share',
        'Cancel',
      ]);
      await page.keyboard.press('Escape');
      // The next round opens its own sheet, so this one has to be gone before the tab is changed.
      await expect(page.locator('ion-action-sheet:visible')).toHaveCount(0);
    }
    // The name matches in part, so this rules out Add New as well.
    await expect(page.getByRole('button', { name: 'Add' })).toHaveCount(0);
  });
});

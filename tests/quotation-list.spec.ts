import { randomUUID } from 'node:crypto';
import type { Page } from '@playwright/test';
import { expect, test } from './harness/test';

const rows = (page: Page) => page.getByRole('option');
const selected = (page: Page) => page.getByRole('option', { selected: true });
const heading = (page: Page) => page.locator('main').getByRole('heading');
const tab = (page: Page, name: string) => page.getByRole('radio', { name });

test.describe('at the desk', () => {
  test.beforeEach(async ({ signedIn, page }) => {
    expect(signedIn.token).toBeTruthy();
    await page.goto('/sales/quotation');
    await expect(selected(page)).toHaveCount(1);
  });

  test('the keys walk through the quotations, the record beside them follows', async ({ page }) => {
    await expect(rows(page)).toHaveCount(25);
    await rows(page).first().click();
    await page.keyboard.press('End');
    await expect(rows(page)).not.toHaveCount(25);
    await page.keyboard.press('ArrowDown');
    const number = (await selected(page).textContent())?.match(/SQ\/[\d-]+\/\d+/)?.[0];
    await expect(heading(page)).toHaveText(number ?? 'a quotation');
    await expect(selected(page)).toBeInViewport();
  });

  test('a search that leaves few rows offers the next page', async ({ page }) => {
    const party = (await rows(page).last().locator('strong').textContent()) ?? '';
    await page.getByPlaceholder('Search by quotation number').fill(party);
    await expect(rows(page)).not.toHaveCount(25);
    await page.getByRole('button', { name: 'Load more' }).click();
    await expect(page.getByRole('button', { name: 'Load more' })).toBeHidden();
  });

  test('a quotation closed short is found under Closed and opened again', async ({ page }) => {
    await tab(page, 'Approved').check();
    await expect(heading(page)).toContainText('SQ/');
    const number = (await heading(page).textContent()) ?? '';
    await page.getByRole('button', { name: 'Short Close' }).click();
    const question = page.getByText(`short close this Quotation #${number}?`);
    await expect(question).toBeVisible();
    await page.getByRole('alertdialog').getByRole('button', { name: 'Short Close' }).click();
    await expect(page.getByText('Sales Quotation short closed successfully!')).toBeVisible();
    await expect(rows(page).filter({ hasText: number })).toHaveCount(0);

    await tab(page, 'Closed').check();
    await rows(page).filter({ hasText: number }).click();
    await page.getByRole('button', { name: 'Re-Open' }).click();
    await page.getByRole('alertdialog').getByRole('button', { name: 'Re-Open' }).click();
    await expect(page.getByText('Sales Quotation re-opened successfully!')).toBeVisible();
    await tab(page, 'Approved').check();
    await expect(rows(page).filter({ hasText: number })).toHaveCount(1);
  });

  test('a refused deletion says why and leaves the list as it is', async ({ page }) => {
    const message = 'An order was made from this quotation.';
    await page.route('**/api/v1/sales-quotations/*', (route) =>
      route.request().method() === 'DELETE'
        ? route.fulfill({
            status: 422,
            headers: { 'Access-Control-Allow-Origin': '*' },
            json: { status: false, message },
          })
        : route.fallback(),
    );
    const number = (await heading(page).textContent()) ?? '';
    await page.getByRole('button', { name: 'Delete' }).click();
    await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
    await expect(page.getByText(message)).toBeVisible();
    await expect(heading(page)).toHaveText(number);
  });

  test('the PDF of a quotation is saved under its code and id', async ({ page }) => {
    const download = page.waitForEvent('download');
    await page.getByRole('button', { name: 'Download' }).click();
    expect((await download).suggestedFilename()).toMatch(/^SQuot_\d+_\d+\.pdf$/);
    await expect(page.getByText('Sales quotation PDF downloaded successfully!')).toBeVisible();
  });

  test('the tab chosen last wins, whatever answers last', async ({ page, sandbox }) => {
    await sandbox.next('sales-quotations', { delay: 700 });
    await tab(page, 'Approved').check();
    await tab(page, 'Closed').check();
    await expect(selected(page)).toContainText('Closed');
    await page.waitForTimeout(900);
    await expect(rows(page).filter({ hasNotText: 'Closed' })).toHaveCount(0);
  });
});

test.describe('for a user who may only read', () => {
  // biome-ignore lint/correctness/noEmptyPattern: Playwright reads the fixtures a function needs here.
  test.use({ userCode: async ({}, use) => use(`viewer-${randomUUID().slice(0, 8)}`) });

  test('quotations can be looked at and nothing else', async ({ signedIn, page }) => {
    expect(signedIn.token).toBeTruthy();
    await page.setViewportSize({ width: 390, height: 844 });
    await page.goto('/sales/quotation');
    for (const status of ['Pending', 'Approved', 'Closed']) {
      await tab(page, status).check();
      await page.getByRole('button', { name: 'More Options' }).first().click();
      await expect(page.locator('ion-action-sheet:visible button')).toHaveText([
        'Print',
        'Download',
        'Share',
        'Cancel',
      ]);
      await page.keyboard.press('Escape');
      await expect(page.locator('ion-action-sheet:visible')).toHaveCount(0);
    }
    await expect(page.getByRole('button', { name: 'Add' })).toHaveCount(0);
  });
});

import type { Page } from '@playwright/test';
import { atTheDesk, fillList, timesOfKeys } from './parts/desk';
import { tell } from './parts/figures';

const lineCounts = [10, 100, 500];
const masters = 20_000;
const rounds = 5;

/** From a press until what it leads to is in sight, by the page's own clock. */
async function timeUntil(page: Page, press: () => Promise<void>, selector: string) {
  const start = await page.evaluate(() => performance.now());
  await press();
  const end = await page.waitForFunction(
    (wanted) =>
      document.querySelector(wanted)?.checkVisibility({ visibilityProperty: true }) &&
      performance.now(),
    selector,
  );
  return Number(await end.jsonValue()) - start;
}

/** Gives each opened invoice this many lines, made of its first. */
async function lengthenInvoices(page: Page, count: number): Promise<void> {
  await page.unroute(/\/sales-invoices\/\d+$/);
  await page.route(/\/sales-invoices\/\d+$/, async (route) => {
    if (route.request().method() !== 'GET') return route.fallback();
    const response = await route.fetch();
    const text = JSON.stringify(await response.json(), (_, value) => {
      const isLines = Array.isArray(value) && value[0]?.item_id !== undefined;
      return isLines ? Array.from({ length: count }, () => ({ ...value[0], id: null })) : value;
    });
    await route.fulfill({ response, body: text });
  });
}

const form = 'ion-modal [data-field="party_id"]';

/** What an invoice costs as it grows, and what it costs to open one in a large firm. */
export default async function invoiceForm(): Promise<void> {
  await atTheDesk(async (page) => {
    for (const count of lineCounts) {
      await lengthenInvoices(page, count);
      await page.goto('/sales/invoice');
      const edit = page.getByRole('button', { name: /^Edit/ }).first();
      await edit.waitFor();
      const lines = `ion-modal li:nth-child(${count})`;
      tell(`${count} lines: open`, [await timeUntil(page, () => edit.click(), lines)]);
      await page.getByLabel('Edit item').first().click();
      await page
        .getByRole('textbox', { name: /^(Qty|Quantity)/ })
        .first()
        .focus();
      const keys = await timesOfKeys(page, '1234567890'.repeat(4));
      tell(`${count} lines: key in a figure`, keys, '16 ms');
    }
  });

  await atTheDesk(async (page) => {
    await fillList(page, 'items', masters);
    await fillList(page, 'parties', masters);
    await page.goto('/sales/invoice');
    const add = page.getByRole('button', { name: /^Add/ }).first();
    const times: number[] = [];
    for (let round = 0; round <= rounds; round += 1) {
      times.push(await timeUntil(page, () => add.click(), form));
      await page.keyboard.press('Escape');
      await page.locator(form).waitFor({ state: 'detached' });
    }
    tell('20,000 products and parties: first opening', times.slice(0, 1));
    tell('20,000 products and parties: opening again', times.slice(1), '100 ms');
  });
}

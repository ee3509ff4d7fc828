/*
 * Measures a firm with many products, parties and invoices in two ways. `tellRequests` counts what
 * the service is asked for and how long that goes on: for opening the invoice form twice and for a
 * search without hits. `tellList` tells the longest time that the page is held up while 2,000 rows
 * are drawn: for pending orders and for open entries of a settlement. The long lists are set up
 * before the page that uses them is opened.
 */
import type { Locator, Page, Response } from '@playwright/test';
import { keepBlocks, longestBlock } from './parts/blocks';
import { atTheDesk, fillList, lengthenAnswer } from './parts/desk';
import { tell } from './parts/figures';

const parties = 5000;
const products = 20_000;
const invoices = 60_000;
/** Rows of one party. */
const pending = 2000;
const rounds = 5;

/** What the service is asked for by some work, until nothing more is asked for. */
async function tellRequests(page: Page, name: string, work: () => Promise<unknown>): Promise<void> {
  let requests = 0;
  let last = performance.now();
  const count = (response: Response) => {
    // Other files of the page do not count, nor do they put off the end of the wait.
    if (!response.url().includes('/api/v1/')) return;
    last = performance.now();
    requests += 1;
  };
  page.on('response', count);
  const start = performance.now();
  await work();
  // The work counts as done after 1.5 seconds without an answer. That silence is not part of the
  // figure: if the last answer came 2.4 s after the start, 2.4 s are told, although the loop ran
  // until about 3.9 s.
  while (performance.now() - last < 1500) await page.waitForTimeout(100);
  page.off('response', count);
  const seconds = ((last - start) / 1000).toFixed(1);
  console.log(`  ${name.padEnd(44)} ${String(requests).padStart(6)} requests, ${seconds} s`);
}

/** How long the page is held up after a press that brings a long list. */
async function tellList(page: Page, name: string, begin: () => Promise<Locator>): Promise<void> {
  const times: number[] = [];
  for (let round = 0; round < rounds; round += 1) {
    // `begin` does everything up to the press anew in each round and hands over the button, so
    // loading the page and choosing the party stay out of the measurement.
    const button = await begin();
    // Read in the page, because `performance.now()` there and in this script count from different
    // moments.
    const start = await page.evaluate(() => performance.now());
    await button.click();
    // A hundred `li` elements show that the long list is being drawn, as the rows made for it
    // number 2,000.
    await page.waitForFunction(() => document.querySelectorAll('li').length >= 100);
    times.push(await longestBlock(page, start));
  }
  tell(`${name}: held up for`, times);
}

/** What the books of a large firm cost beside its reports. */
export default async function largeFirm(): Promise<void> {
  await atTheDesk(async (page) => {
    await fillList(page, 'items', products);
    await fillList(page, 'parties', parties);
    await page.goto('/sales/invoice');
    const add = page.getByRole('button', { name: /^Add/ }).first();
    const form = page.locator('ion-modal [data-field="party_id"]');
    // Both openings go through the same steps, so their numbers of requests can be compared.
    const openForm = async () => {
      await add.click();
      await form.waitFor();
    };
    await tellRequests(page, 'invoice form: first opening', openForm);
    await page.keyboard.press('Escape');
    await form.waitFor({ state: 'detached' });
    // The second figure shows what is asked for again once this time has passed.
    await page.waitForTimeout(6000);
    await tellRequests(page, 'invoice form: again after 6 s', openForm);
  });

  await atTheDesk(async (page) => {
    await fillList(page, 'sales-invoices', invoices);
    await page.goto('/sales/invoice');
    const search = page.getByPlaceholder('Search sales invoices...');
    await search.waitFor();
    const find = () => search.fill('no such number');
    await tellRequests(page, `search without hits, ${invoices} invoices`, find);
  });

  await atTheDesk(async (page) => {
    // Set up before the first address is opened, since the pages are loaded inside the rounds.
    await keepBlocks(page);
    const choose = async (picker: Locator, party: string) => {
      await picker.click();
      await page.keyboard.type(party);
      await page.locator('dialog[open]').getByRole('option').filter({ hasText: party }).click();
    };
    await lengthenAnswer(page, { path: 'sales-orders/pending', rows: pending });
    await tellList(page, `${pending} pending rows`, async () => {
      await page.goto('/sales/invoice');
      await page.getByRole('button', { name: /^Add/ }).first().click();
      await choose(page.getByRole('button', { name: 'Select Customer' }), 'Ambika');
      await page.getByRole('button', { name: /^Load from/ }).click();
      return page.getByRole('button', { name: 'Create Entry: Sales Order' });
    });

    const beginSettlement = async () => {
      await page.goto('/accounting/bill-settlement');
      await choose(page.getByLabel('Party', { exact: true }), 'Kaveri');
      return page.getByRole('button', { name: /^Settle / }).first();
    };
    // The number is left as a pattern, so it fits whichever entry the first settle button belongs
    // to.
    const entry = { path: 'bill-settlements/entries/\\d+', list: 'options', rows: pending };
    await lengthenAnswer(page, entry);
    await tellList(page, `settlement, ${pending} open entries`, beginSettlement);
  });
}

/*
 * Times the way from the dashboard to the list of invoices, in turns with the dashboard's figures
 * remembered and with them forgotten while their answers are slow. What is remembered lies in
 * `localStorage`, so a round copies it, measures, removes the dashboard's part, measures again and
 * puts the copy back.
 */
import type { Page } from '@playwright/test';
import { atTheDesk, timeUntil } from './parts/desk';
import { median, tell } from './parts/figures';

const rounds = 9;

const slowPaths = [
  'reports/due-payments',
  'reports/bank-book',
  'reports/cash-book',
  'reports/sales-summary',
  'reports/purchase-summary',
  'reports/stock-forecast',
  'sales-quotations',
  'sales-orders',
  'purchase-quotations',
  'purchase-orders',
  'sales-enquiries',
];

async function timeToInvoices(page: Page): Promise<number> {
  await page.goto('/dashboard');
  const link = page.getByRole('navigation', { name: 'Quick Actions' }).getByText('Sales Invoice');
  await link.waitFor();
  // This pause lies before the timed click and does not count in the figure.
  await page.waitForTimeout(500);
  return timeUntil(page, () => link.click(), '#main-content [role="option"]');
}

/** What the figures of the dashboard cost whoever goes on to a list before they have come. */
export default async function dashboard(): Promise<void> {
  await atTheDesk(async (page, service) => {
    await page.goto('/dashboard');
    // Waits for a busy mark first, because the check for none would also pass before loading has
    // begun. The answers are slowed only after this, so the first figures are remembered at normal
    // speed.
    await page.locator('#main-content [aria-busy="true"]').first().waitFor();
    await page.waitForFunction(() => !document.querySelector('#main-content [aria-busy="true"]'));
    for (const path of slowPaths) await service.slowDown(path, 3000);
    const times = { known: [] as number[], slow: [] as number[] };
    const forget = () => {
      const kept = Object.keys(localStorage).filter((key) => key.includes('cache_dashboard'));
      for (const key of kept) localStorage.removeItem(key);
    };
    // In turns, so that whatever else the machine does falls on both. What is known is not read again.
    for (let round = 0; round < rounds; round += 1) {
      const copies = await page.evaluate(() => ({ ...localStorage }));
      times.known.push(await timeToInvoices(page));
      await page.evaluate(forget);
      times.slow.push(await timeToInvoices(page));
      // Without this the next round would begin with the figures forgotten, and its first
      // measurement would no longer be the known case.
      await page.evaluate((before) => Object.assign(localStorage, before), copies);
    }
    tell('to the invoices without slow figures', times.known);
    const ratio = (median(times.slow) / median(times.known)).toFixed(2);
    tell('while they are on their way', times.slow, `1.3 times, is ${ratio}`);
  });
}

import type { Page } from '@playwright/test';

/** Has the pages that are opened from now on keep whatever holds them up for more than a twentieth of a second. */
export async function keepBlocks(page: Page): Promise<void> {
  await page.addInitScript(() => {
    const blocks: PerformanceEntry[] = [];
    new PerformanceObserver((list) => blocks.push(...list.getEntries())).observe({
      type: 'longtask',
      buffered: true,
    });
    Object.assign(globalThis, { blocks });
  });
}

/** The longest time since a moment of the page's own clock in which it took no key, once nothing more is done. */
export async function longestBlock(page: Page, since: number): Promise<number> {
  await page.waitForTimeout(1000);
  return page.evaluate((start) => {
    const { blocks } = globalThis as unknown as { blocks: PerformanceEntry[] };
    const own = blocks.filter(({ startTime, duration }) => startTime + duration > start);
    return Math.max(0, ...own.map(({ duration }) => duration));
  }, since);
}

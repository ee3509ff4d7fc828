/*
 * Measures how long a report holds the page up when its answer has tens of thousands of rows. The
 * table names for each report the address to open and the answer and list to lengthen. For each
 * entry the answer is lengthened, the report opened five times and the route taken away again.
 * `blockOfOpening` looks from the moment the long answer arrived, so what the start of the client
 * costs before that stays out.
 */
import type { Page } from '@playwright/test';
import { keepBlocks, longestBlock } from './parts/blocks';
import { atTheDesk, type LongList, lengthenAnswer } from './parts/desk';
import { tell } from './parts/figures';

const rounds = 5;

interface LongReport extends LongList {
  name: string;
  address: string;
}

const reports: readonly LongReport[] = [
  {
    name: 'batches',
    address: '/reports/store/batch-serial-stock',
    path: 'reports/batch-serial-stock',
    list: 'lots',
    rows: 50_000,
  },
  {
    name: 'batches by expiry',
    address: '/reports/store/expiry-stock',
    path: 'reports/expiry-stock',
    list: 'lots',
    rows: 50_000,
  },
  {
    name: 'ledger',
    address: '/reports/account-ledgers/1',
    path: 'ledger/statement',
    list: 'transactions',
    rows: 40_000,
  },
  {
    name: 'GSTR-1',
    address: '/reports/gst/gstr-1',
    path: 'gst/gstr-1/section/b2b',
    list: 'rows',
    rows: 20_000,
  },
  {
    name: 'section of GSTR-1',
    address: '/reports/gst/gstr-1/section/b2b?from_date=2026-04-01&to_date=2027-03-31',
    path: 'gst/gstr-1/section/b2b',
    list: 'rows',
    rows: 20_000,
  },
  {
    name: 'sales register',
    address: '/reports/accounting/sales-register',
    path: 'reports/sales-register',
    list: 'records',
    rows: 20_000,
  },
  {
    name: 'stock register',
    address: '/reports/store/stock-register',
    path: 'reports/stock-summary',
    list: 'items',
    rows: 20_000,
  },
  {
    name: 'stock in hand',
    address: '/reports/store/stock-in-hand',
    path: 'reports/stock-in-hand',
    list: 'items',
    rows: 20_000,
  },
  {
    name: 'stock forecast',
    address: '/reports/store/stock-forecast',
    path: 'reports/stock-forecast',
    list: 'items',
    rows: 20_000,
  },
];

/** From the long answer until nothing more is done with it. */
async function blockOfOpening(page: Page, { address, path }: LongReport): Promise<number> {
  await page.goto(address);
  // Waits for rows in the table, since the request has surely been answered and drawn by then.
  await page.waitForFunction(() => document.querySelectorAll('tbody tr').length > 2);
  const answered = await page.evaluate((asked) => {
    const sent = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
    // The last matching entry counts if the same path was asked for more than once. Comparing the
    // `pathname` leaves out dates and other parameters after the question mark.
    return sent.findLast(({ name }) => new URL(name).pathname.endsWith(asked))?.responseEnd;
  }, path);
  // If no entry is found, the search for the longest block starts at 0, the beginning of the
  // page's clock.
  return longestBlock(page, answered ?? 0);
}

/** How long the reports of a large firm hold the page up while they open. */
export default async function longReports(): Promise<void> {
  await atTheDesk(async (page) => {
    // Called once, before any report is opened, and used by all rounds.
    await keepBlocks(page);
    for (const report of reports) {
      await lengthenAnswer(page, report);
      const times: number[] = [];
      for (let round = 0; round < rounds; round += 1)
        times.push(await blockOfOpening(page, report));
      // Takes the lengthened answer away before the next report, as two entries in a row can use
      // the same path. Errors of handlers that are still running are ignored, so they do not end
      // the measurement.
      await page.unrouteAll({ behavior: 'ignoreErrors' });
      tell(`${report.name}, ${report.rows} rows: held up for`, times);
    }
  });
}

import type { Page } from '@playwright/test';
import { atTheDesk, type LongList, lengthenAnswer } from './parts/desk';
import { tell } from './parts/figures';

const rounds = 5;

interface HeavyScreen {
  name: string;
  address: string;
  /** The list that is made long. */
  long?: LongList;
}

const screens: readonly HeavyScreen[] = [
  {
    name: 'statement',
    address: '/reports/account-ledgers/1',
    long: { path: 'ledger/statement', list: 'transactions', rows: 5000 },
  },
  {
    name: 'reconciliation',
    address: '/reports/accounting/bank-reconciliation',
    long: { path: 'reports/bank-reconciliation', list: 'rows', rows: 5000 },
  },
  {
    name: 'stock forecast',
    address: '/reports/store/stock-forecast',
    long: { path: 'reports/stock-forecast', list: 'items', rows: 5000 },
  },
  { name: 'rights matrix', address: '/users/permissions' },
];

/** From opening the page to its rows, the start of the client included. */
async function timesOfOpening(page: Page, address: string): Promise<number[]> {
  const times: number[] = [];
  for (let round = 0; round < rounds; round += 1) {
    await page.goto(address, { waitUntil: 'commit' });
    const stands = await page.waitForFunction(
      () => document.querySelectorAll('tbody tr').length > 2 && performance.now(),
    );
    times.push(Number(await stands.jsonValue()));
  }
  return times;
}

/** The screens that draw the most, with the few rows of the sample books and with thousands. */
export default async function heavyScreens(): Promise<void> {
  await atTheDesk(async (page) => {
    for (const screen of screens) {
      tell(`${screen.name}: open`, await timesOfOpening(page, screen.address));
      if (!screen.long) continue;
      await lengthenAnswer(page, screen.long);
      const name = `${screen.name} of ${screen.long.rows} rows: open`;
      tell(name, await timesOfOpening(page, screen.address));
    }
  });
}

import type { Page } from '@playwright/test';
import { atTheDesk } from './parts/desk';
import { tell } from './parts/figures';

const rounds = 5;

interface HeavyScreen {
  name: string;
  address: string;
  /** What the service is asked for, and which list of its answer is made long. */
  path?: string;
  list?: string;
  rows?: number;
}

const screens: readonly HeavyScreen[] = [
  {
    name: 'statement',
    address: '/reports/account-ledgers/1',
    path: 'ledger/statement',
    list: 'transactions',
    rows: 5000,
  },
  {
    name: 'reconciliation',
    address: '/reports/accounting/bank-reconciliation',
    path: 'reports/bank-reconciliation',
    list: 'rows',
    rows: 5000,
  },
  {
    name: 'stock forecast',
    address: '/reports/store/stock-forecast',
    path: 'reports/stock-forecast',
    list: 'items',
    rows: 5000,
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

async function lengthenAnswer(page: Page, { path, list = '', rows }: HeavyScreen): Promise<void> {
  await page.route(
    ({ pathname }) => pathname === `/api/v1/${path}`,
    async (route) => {
      const response = await route.fetch();
      const answer = await response.json();
      const few = answer.data[list];
      answer.data[list] = Array.from({ length: rows ?? 0 }, (_, index) => ({
        ...few[index % few.length],
        id: index + 1,
      }));
      await route.fulfill({ response, json: answer });
    },
  );
}

/** The screens that draw the most, with the few rows of the sample books and with thousands. */
export default async function heavyScreens(): Promise<void> {
  await atTheDesk(async (page) => {
    for (const screen of screens) {
      tell(`${screen.name}: open`, await timesOfOpening(page, screen.address));
      if (!screen.rows) continue;
      await lengthenAnswer(page, screen);
      const name = `${screen.name} of ${screen.rows} rows: open`;
      tell(name, await timesOfOpening(page, screen.address));
    }
  });
}

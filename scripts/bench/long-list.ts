import { atTheDesk, fillList, timesOfKeys } from './parts/desk';
import { tell } from './parts/figures';

/** What a key costs in the search of a list that holds more than a thousand rows. */
export default async function longList(): Promise<void> {
  await atTheDesk(async (page) => {
    await fillList(page, 'parties', 1100);
    await page.goto('/accounts/customer');
    await page.getByRole('button', { name: 'Search', exact: true }).click();
    const search = page.getByRole('search').getByRole('textbox');
    // A search goes through all pages; the last of them has come when nothing more is asked for.
    await search.fill('zzzz');
    await page.waitForLoadState('networkidle');
    await search.fill('');
    tell('1,100 rows: key in the search', await timesOfKeys(page, 'sharmalane'.repeat(3)), '16 ms');
  });
}

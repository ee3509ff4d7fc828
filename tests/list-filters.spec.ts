/*
 * Tries the filters of an invoice list on a specimen page, and the locking of its records. `asked`
 * returns the queries the list has sent, in order, and the tests hold them against the chips and
 * rows on the screen. Since `beforeEach` waits for the first read, each test starts with exactly
 * one query, and later ones can be told by their position.
 */
import type { Page } from '@playwright/test';
import { holdNext } from './harness/hold';
import { expect, signedInTest as test } from './harness/test';

const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true });

test.beforeEach(async ({ page, sandbox }) => {
  await page.goto('/specimens/list-filters');
  await expect.poll(() => asked(sandbox)).toHaveLength(1);
});

/** What the list was asked for beyond its pages, one after the other. */
async function asked(sandbox: { requests(path: string): Promise<{ query: object }[]> }) {
  return (await sandbox.requests('sales-invoices')).map(({ query }) => query);
}

test('a party is filtered for by its id, shown by its name, and let go by its chip', async ({
  page,
  sandbox,
}) => {
  await sandbox.next('parties', { status: 500 });
  await button(page, 'Filters').click();
  await expect(page.getByText('Some of the choices could not be read.')).toBeVisible();
  // The second read of the parties is held back while a name is typed and Enter pressed. Neither
  // may be lost: once the parties arrive, Asha Traders has to be the one chosen.
  const letParties = await holdNext(page, /\/parties\?/);
  await button(page, 'Try again').click();
  await button(page, 'Party').click();
  await page.keyboard.type('asha');
  await page.keyboard.press('Enter');
  await letParties();
  await expect(button(page, 'Party')).toHaveText('Asha Traders');
  await button(page, 'Apply').click();
  await expect(page.getByRole('listbox').getByText('Asha Traders').first()).toBeVisible();
  await expect(page.getByRole('listbox').getByText('Ambika Electric Stores')).toHaveCount(0);

  await button(page, 'Asha Traders').click();
  await expect(page.getByRole('listbox').getByText('Ambika Electric Stores').first()).toBeVisible();
  await expect(button(page, 'Filters')).toBeFocused();
  // Three reads: unfiltered, for party 2, and unfiltered again. An empty object matches any query
  // here, so the next line checks separately that `party_id` is gone.
  expect(await asked(sandbox)).toMatchObject([{}, { party_id: '2' }, {}]);
  expect((await asked(sandbox)).at(-1)).not.toHaveProperty('party_id');
});

test('what was typed and not applied waits for the next load of the first page', async ({
  page,
  sandbox,
}) => {
  await button(page, 'Filters').click();
  // The list behind the sheet has a search as well.
  await page.locator('ion-modal').getByRole('textbox', { name: 'Search' }).fill('  26-27/00 ');
  // Back closes the sheet without Apply. The text still counts as a filter on the button, but no
  // request goes out for it yet.
  await button(page, 'Back').last().click();
  await expect(button(page, 'Filters (1)')).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);

  // Scrolling to the end loads page 2, which has to keep the old query, or the list would mix the
  // rows of two searches. On Credit starts over at page 1, and only then does the typed text go
  // along, without its outer blanks.
  await page.getByRole('option').last().scrollIntoViewIfNeeded();
  await expect.poll(() => asked(sandbox)).toHaveLength(2);
  await button(page, 'On Credit').click();
  await expect.poll(() => asked(sandbox)).toHaveLength(3);
  const [, more, next] = await asked(sandbox);
  // `toEqual` also refuses additional keys, so a `search` sent too early would fail here.
  expect(more).toEqual({ page: '2', per_page: '25' });
  expect(next).toMatchObject({ page: '1', search: '26-27/00', memo_type: 'DEBIT' });
});

test('a locked document is neither edited nor deleted: beside its list, over it, and in its row', async ({
  page,
}) => {
  const changes = button(page, /^(Edit|Delete)/);
  // This one match proves that the pattern finds such buttons at all. Without it, the zeros below
  // would say little.
  await expect(changes).toHaveCount(1);
  await page.getByRole('option').filter({ hasText: 'LOCKED' }).first().click();
  await expect(page.getByText('It is registered and can no longer be changed.')).toBeVisible();
  await expect(changes).toHaveCount(0);

  // At this width the records are list items instead of options, and the actions are reached
  // through the row's own button and through More, so each place is checked again.
  await page.setViewportSize({ width: 390, height: 844 });
  const row = page.getByRole('listitem').filter({ hasText: 'LOCKED' }).first();
  await row.getByRole('button').last().click();
  await expect(button(page, 'View Details')).toBeVisible();
  await expect(changes).toHaveCount(0);
  await button(page, 'View Details').click();
  await button(page, 'More').click();
  await expect(button(page, 'Download PDF')).toBeVisible();
  await expect(changes).toHaveCount(0);
});

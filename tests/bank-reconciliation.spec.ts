/*
 * Works through the bank reconciliation screen: entries are loaded for a bank and a period, get
 * clearance dates, and are saved together. The number on the save button tells how many dates are
 * still unsaved, and the tests read the state of the screen from it. Dates not yet saved must
 * outlast searches, failures and pulls, and go only when the user agrees to it. Prepared answers
 * and holds have to be set before the press whose request they are meant for. The last test leaves
 * the dates aside and turns lines of a bank's file into remembered rules.
 */
import type { Page } from '@playwright/test';
import { drawDown } from './harness/finger';
import { holdNext, nextFrames } from './harness/hold';
import { expect, signedInTest as test } from './harness/test';
import { answerByKey } from './harness/typing';

/**
 * Entries are read from this path by GET and saved to it by POST. Where both may follow one press,
 * a prepared answer has to name its method, or it could be used up by the wrong one.
 */
const path = 'reports/bank-reconciliation';
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const rows = (page: Page) => page.locator('tbody tr');
const clearance = (page: Page) => page.getByLabel(/^Clearance date of /);
const search = (page: Page) => page.getByPlaceholder(/^Search voucher no/);
const alertButton = (page: Page, name: string) =>
  page.locator('ion-alert').getByRole('button', { name });

/** In April the open year has next to none. */
async function loadLastMonths(page: Page): Promise<number> {
  const entries = page.getByText(/^Select All/);
  await expect(entries).toBeVisible();
  // Pressed by key and not clicked, since the first test has to get by without a pointer.
  await page.getByRole('option', { name: 'Last 3 Months' }).press('Enter');
  await button(page, 'Load').press('Enter');
  // From the press until the answer they are out of sight.
  await expect(entries).toBeVisible();
  // Counted only now that the line is back: sooner, the rows could still be those of the period
  // before.
  return rows(page).count();
}

async function chooseBank(page: Page, name: string): Promise<void> {
  await page.getByLabel('Bank Account').click();
  await page.getByRole('option', { name }).click();
}

/**
 * Rows are counted from 1 in the labels. The name is typed into the search first, which leaves
 * fewer options to choose from.
 */
async function chooseLedger(page: Page, row: number, name: string): Promise<void> {
  await page.getByLabel(`Ledger of row ${row}`).click();
  await page.getByPlaceholder(/^Search by/).fill(name);
  await page.getByRole('option', { name }).click();
}

test('last month is ticked off by the keys alone, until the bank has what its statement says', async ({
  page,
  sandbox,
}) => {
  await page.goto('/reports/accounting');
  await page.getByRole('link', { name: 'Bank Reconciliation (BRS)' }).click();
  await expect(page.getByText(/^Select All/)).toBeVisible();
  const [asked] = await sandbox.requests(path);
  expect(asked?.query).toMatchObject({ bank_acc_id: '39', status: 'unreconciled' });
  // The period asked for at the start ends with the financial year on 31 March, not with today.
  expect(asked?.query.to_date).toMatch(/-03-31$/);
  const count = await loadLastMonths(page);
  const figures = page.locator('dd');
  const books = (await figures.first().textContent()) ?? '';
  // Keeps the digits and the decimal point, and drops the full stop at the end: 1,25,000.00 DR.
  // becomes 125000.00. Without the second half of the pattern the dot after DR would stay and
  // spoil the number.
  await page.getByLabel('Statement Balance').fill(books.replace(/[^\d.]|\.$/g, ''));
  await expect(page.getByText(/^Diff: -?₹/)).toBeVisible();

  await page.getByLabel(/^Select All \(/).press('Space');
  await button(page, 'Set Selected = Voucher Date').press('Enter');
  const first = clearance(page).first();
  const voucherDate = await first.inputValue();
  // Earlier than the voucher itself, so the save has to be refused. The message names the voucher
  // date, which was read from the field before it was overwritten.
  await first.fill('01-01-2020');
  await first.press('Tab');
  // All rows were selected and dated, so the button counts as many as were loaded.
  const save = button(page, `Save Clearance Dates (${count})`);
  await save.press('Enter');
  await expect(page.getByText(`earlier than voucher date (${voucherDate}) for`)).toBeVisible();
  await first.fill(voucherDate);
  await save.press('Enter');
  const question = `Update clearance date for ${count} entry(ies)?`;
  await expect(page.locator('ion-alert')).toContainText(question);
  await answerByKey(page);
  await expect(page.getByText(`Updated ${count} reconciliation entry(ies).`)).toBeVisible();
  // Only unreconciled entries are asked for, so the ones just cleared drop out of the list.
  await expect(page.getByText('No bank reconciliation entries found.')).toBeVisible();
  await expect(page.getByText('Diff: 0.00')).toBeVisible();
  // With nothing left outstanding, the fourth figure has to equal the first, the balance that was
  // entered as the statement's.
  await expect(figures.nth(3)).toHaveText(books);

  await page.goto('/reports/accounting/bank-book');
  const balance = books.replace(' DR.', '');
  await expect(rows(page).first().getByText(balance)).toHaveCount(2);
});

test('dates outlive a search, a failed save and a hasty press; no bank takes those of another', async ({
  page,
  sandbox,
}) => {
  // The screen learns its bank accounts from the bank book, so that is the reading to fail here.
  await sandbox.next('reports/bank-book', { status: 500 });
  await page.goto('/reports/accounting/bank-reconciliation');
  await expect(page.getByText('The bank accounts could not be read.')).toBeVisible();
  await button(page, 'Retry').click();
  const save = page.getByRole('button', { name: /^Save Clearance Dates/ });
  await expect(save).toBeVisible();
  await loadLastMonths(page);
  // Far later than the vouchers, so that the check for dates before the voucher does not step in.
  await clearance(page).first().fill('30-12-2098');
  const second = rows(page).nth(1).getByRole('cell').nth(2);
  // Searches for the text in the third cell of the second row, which leaves that row alone in the
  // table. The date just set belongs to a row now out of sight, and the button must still count
  // it.
  await search(page).fill((await second.textContent()) ?? '');
  await expect(rows(page)).toHaveCount(1);
  await expect(save).toHaveText('Save Clearance Dates (1)');
  await button(page, 'Back').click();
  await alertButton(page, 'Cancel').click();
  // One row is left in the table, so the name fits a single button. Its date is the second unsaved
  // one, beside the hidden one.
  await button(page, 'Set = Vou. Date').click();

  // A 502 does not tell whether the service saved anything. The message has to say so, and both
  // dates stay for another try.
  await sandbox.next(path, { status: 502, body: 'Bad Gateway' }, { method: 'POST' });
  await save.click();
  await alertButton(page, 'Save').click();
  await expect(page.locator('ion-alert')).toContainText('may have saved it all the same');
  await alertButton(page, 'OK').click();
  await expect(save).toHaveText('Save Clearance Dates (2)');
  // Two dates are sent but only one is reported as updated, so the notice has to be a warning and
  // not a success.
  await sandbox.next(path, { body: { status: true, data: { updated: 1 } } }, { method: 'POST' });
  await save.click();
  await alertButton(page, 'Save').click();
  await expect(page.locator('.nv-notice-warning')).toHaveText(/^Updated 1 /);
  const sent = (await sandbox.requests(path)).filter(({ method }) => method === 'POST');
  expect(sent.at(-1)?.body).toMatchObject({ bank_acc_id: '39', items: [{}, {}] });
  await expect(save).toHaveText('Save Clearance Dates');

  const first = clearance(page).first();
  await first.fill('30-12-2098');
  // Set for GET alone: the save goes through and only the reading after it fails. The date then
  // counts as saved, yet stays in its field although no fresh rows have come.
  await sandbox.next(path, { status: 500 }, { method: 'GET' });
  await save.click();
  await alertButton(page, 'Save').click();
  await expect(page.locator('.nv-notice-danger')).toBeVisible();
  await expect(save).toHaveText('Save Clearance Dates');
  await expect(first).toHaveValue('30-12-2098');

  // The former date is saved already; another one is needed to have something to lose.
  await first.fill('30-12-2099');
  // Each of these would read the entries anew and drop the date. Cancel has to leave both the bank
  // and the date as they were.
  const presses = [
    () => chooseBank(page, 'Bank - Savings Account'),
    () => button(page, 'Refresh').click(),
    () => button(page, 'Load').click(),
  ];
  for (const press of presses) {
    await press();
    await alertButton(page, 'Cancel').click();
    await expect(page.getByLabel('Bank Account')).toContainText('Bank - Current Account');
    await expect(save).toHaveText('Save Clearance Dates (1)');
  }
  // The question mark limits the hold to the request with its query; the address of the page has
  // none.
  const letFirst = await holdNext(page, /bank-reconciliation\?/);
  await button(page, 'Load').click();
  await alertButton(page, 'Discard').click();
  // They are given up by now, and nobody is asked again.
  await button(page, 'Load').click();
  await letFirst();
  await expect(save).toHaveText('Save Clearance Dates');
  // The reading for the first bank is held while the one for the second fails. When the late
  // answer is let go, its rows must not appear under the bank chosen since.
  const letGo = await holdNext(page, /bank-reconciliation\?/);
  await button(page, 'Load').click();
  await sandbox.next(path, { status: 500 });
  await chooseBank(page, 'Bank - Savings Account');
  await expect(
    page.getByText('The entries of this bank account have not been loaded.'),
  ).toBeVisible();
  await letGo();
  await expect(rows(page)).toHaveCount(0);
  await button(page, 'Retry').click();
  await expect(page.getByText('No bank reconciliation entries found.')).toBeVisible();
});

test.describe('with a finger', () => {
  // As high as the entries lie deep: a page that is scrolled itself cannot be pulled.
  test.use({ viewport: { width: 768, height: 1400 }, hasTouch: true, isMobile: true });

  test('a pull reads anew and keeps the dates; moving the table is no pull', async ({
    page,
    sandbox,
  }) => {
    await page.goto('/reports/accounting/bank-reconciliation');
    await loadLastMonths(page);
    await button(page, 'Set = Vou. Date').first().tap();
    const save = page.getByRole('button', { name: /^Save Clearance Dates/ });
    await expect(save).toHaveText('Save Clearance Dates (1)');
    // Counts the requests the sandbox has received, so a reading shows as one more.
    const asked = async () => (await sandbox.requests(path)).length;
    const before = await asked();

    const table = page.locator('table').locator('..');
    await table.evaluate((scrolled) => {
      // Scrolled down a little, the table has a way to go back when it is drawn down. Left at the
      // top, it could not show that it took the movement.
      scrolled.scrollTop = 100;
    });
    const content = page.getByRole('main');
    // The page itself has to be at its top, where a pull would count. Only then does the unchanged
    // number of requests prove that moving the table is not taken for one.
    await content.evaluate((main: Element & { scrollToTop?(): void }) => main.scrollToTop?.());
    await drawDown(page, rows(page).nth(3));
    await expect.poll(() => table.evaluate(({ scrollTop }) => scrollTop)).toBe(0);
    expect(await asked()).toBe(before);
    // Starts outside the table, so the same movement is now a pull and causes exactly one reading.
    await drawDown(page, page.getByText('Balance as per Books'));
    await expect.poll(asked).toBe(before + 1);
    // The request is counted as it arrives, before its answer need be on the screen. The frames
    // give the page time to draw, so that a date lost by the reading would be noticed.
    await nextFrames(page);
    await expect(save).toHaveText('Save Clearance Dates (1)');
  });
});

test("a bank's file is matched by Corvel, put right by hand, and remembered", async ({
  page,
  sandbox,
}) => {
  await page.goto('/reports/accounting/bank-reconciliation');
  await button(page, 'AI Match').click();
  // The first amount holds commas of its own and is quoted, so the line must not be cut at every
  // comma. Two lines are deposits, the third a withdrawal.
  const lines = [
    'Date,Narration,Withdrawal Amt.,Deposit Amt.',
    '03/12/2026,UPI/AMBIKA/PAYMENT,,"1,25,000.00"',
    '04/12/2026,UPI/KAVERI/PAYMENT,,8500',
    '05/12/2026,CHEQUE DEPOSIT 004512,900,',
  ];
  const upload = page.getByLabel('Upload CSV/XLSX');
  const file = { mimeType: 'text/csv', buffer: Buffer.from(lines.join('\n')) };
  await upload.setInputFiles({ ...file, name: 'december.csv' });
  await expect(page.getByText('03/12/2026 · Receipt (Cr)')).toBeVisible();
  await button(page, 'Smart Match All (3)').click();
  await expect(page.getByText('Matched 2 narration(s).')).toBeVisible();
  // Row 1 keeps the ledger it was matched with. Row 2 gets one chosen by hand, and so does row 3,
  // which also needs its box ticked and a keyword typed.
  await chooseLedger(page, 2, 'Asha Traders');
  await chooseLedger(page, 3, 'Office Rent');
  await page.getByLabel('Remember rule:').last().check();
  await page.getByLabel('Keyword of row 3').fill('004512');

  // The lines stay with the screen, and are lost with it.
  await button(page, 'Back').last().click();
  await expect(upload).toHaveCount(0);
  // Loading the entries must not drop the lines of the file: Back still asks before leaving, and
  // Cancel keeps them.
  await button(page, 'Load').click();
  await button(page, 'Back').click();
  await alertButton(page, 'Cancel').click();
  await button(page, 'AI Match').click();
  // Named like a workbook but not readable as one. The failure has to be reported without touching
  // the lines read before, since three rules are still saved from them afterwards.
  const broken = Buffer.from([0x50, 0x4b, 3, 4, 1, 2, 3]);
  await upload.setInputFiles({ ...file, name: 'broken.xlsx', buffer: broken });
  await expect(page.locator('.nv-notice')).toBeVisible();
  await button(page, 'Save Remembered Rules').dblclick();
  await expect(page.getByText('Saved 3 narration rule(s) for future imports.')).toBeVisible();
  const rules = (await sandbox.requests('ai/bank/save-rule')).map(({ body }) => body);
  // The whole list is compared, so a second set sent by the double click would fail here. The
  // ledgers chosen by hand are the ones sent for rows 2 and 3.
  expect(rules).toEqual([
    { keyword: 'AMBIKA', acc_id: 1 },
    { keyword: 'KAVERI', acc_id: 2 },
    { keyword: '004512', acc_id: 40 },
  ]);
});

/*
 * Exercises the choice of batches and serial numbers on a specimen page, plus a scanner specimen
 * in one test. Each test opens a line by its button, allocates stock by typing, scanning or
 * pasting, and reads the totals and messages on screen. Scripted or held stock answers must be in
 * place before the line is opened, because opening it asks for the stock.
 */
import type { Page } from '@playwright/test';
import { holdNext } from './harness/hold';
import { expect, signedInTest as test } from './harness/test';

test.beforeEach(async ({ page }) => {
  await page.goto('/specimens/stock-lots');
});

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
/**
 * The line's text is the button's full name, so a renamed specimen line breaks the tests that open
 * it.
 */
const open = (page: Page, line: string) => button(page, line).click();
const understood = (page: Page) => button(page, 'OK').click();

test('a quantity is spread over the batches in stock', async ({ page }) => {
  await open(page, 'Batches going out');
  // The line asks for 8 and the first batch can cover it alone, so B037-2 is still free for the
  // typing below.
  await button(page, 'Auto Allocate').click();
  await expect(page.getByText('Allocated: 8 / 8')).toBeVisible();

  const second = page.getByLabel('Quantity from B037-2');
  // Typed key by key, because a field that reformats at each stroke would drop the point. With the
  // 5 that follows it becomes 2.5, and 8 + 2.5 gives 10.5 against the wanted 8.
  await second.pressSequentially('2.');
  await expect(second).toHaveValue('2.');
  await second.pressSequentially('5');
  await expect(page.getByText('Allocated: 10.5 / 8')).toBeVisible();
  // Raises the line to what was allocated, so that the two agree before saving.
  await button(page, 'Set Qty = 10.5').click();
  await button(page, 'Save Item').click();
  await expect(page.getByText('Batches: B037-1 [8], B037-2 [2.5]')).toBeVisible();
});

test('a saved line can be raised as far as its lot goes', async ({ page }) => {
  await open(page, 'Saved line');
  // The 6 already on the saved line count as available on top of the 40 in stock, hence 46.
  await expect(page.getByText('Available: 46.00')).toBeVisible();
  const first = page.getByLabel('Quantity from B037-1');
  // Going over the line's quantity is accepted for the moment, giving 7 / 6. Going over the lot is
  // not: 47 brings a message and the field is set back to 46.
  await first.fill('7');
  await expect(page.getByText('Allocated: 7 / 6')).toBeVisible();
  await first.fill('47');
  await expect(page.getByText('more than available qty (46) for batch B037-1.')).toBeVisible();
  await understood(page);
  await expect(first).toHaveValue('46');
});

test('a hand scanner picks serial numbers one after the other', async ({ page }) => {
  // Whoever scans does not wait for the stock.
  const letGo = await holdNext(page, /batch-serial-stock/);
  await open(page, 'Serial numbers going out');
  await button(page, 'Scan').click();
  await expect(page.getByPlaceholder('Scan with USB/BT scanner or type serial...')).toBeFocused();
  // Four scans make three serial numbers, since ups211002 and UPS211002 are the same one in
  // different case. All are entered before the stock arrives, so they must be kept and handled in
  // order afterwards.
  for (const code of ['UPS211001', 'ups211002', 'UPS211002', 'UPS211004']) {
    await page.keyboard.type(code);
    await page.keyboard.press('Enter');
  }
  await letGo();
  await expect(page.getByText('Serial "UPS211002" is already selected.')).toBeVisible();
  await expect(page.getByText('Added: UPS211004')).toBeVisible();
  await button(page, 'Close scanner').click();
  await expect(page.getByText('Serials: 3 / 3')).toBeVisible();
  await button(page, 'Save Item').click();
  await expect(page.getByText('Serials (3): UPS211001, UPS211002, UPS211004')).toBeVisible();
});

test('a pasted list of serial numbers comes in without its doubles', async ({ page }) => {
  await open(page, 'Serial numbers coming in');
  const field = page.getByRole('textbox', { name: 'Serial number' });
  await field.fill('A1');
  await field.press('Enter');
  // Comma and line break both separate entries. A1 is already in the list, so A1 and a1 are
  // skipped and reported, and B2 is added.
  await field.fill('A1, a1\nB2');
  await button(page, 'Add').click();
  await expect(page.getByText('Duplicate serial skipped: A1, a1')).toBeVisible();
  await expect(page.getByRole('listitem')).toContainText(['#1 A1', '#2 B2']);
  // The numbering follows the position: with A1 gone, B2 moves from #2 to #1.
  await page.getByLabel('Remove serial').first().click();
  await expect(page.getByRole('listitem')).toContainText(['#1 B2']);
});

test('each new batch is proposed with what is left', async ({ page }) => {
  await open(page, 'Batches coming in');
  const quantity = page.getByLabel('Batch Qty');
  // The line wants 10. After 4 there are 6 left, after 3 more there are 3, and after the last 3
  // the proposal is empty rather than 0.
  for (const [number, typed, rest] of [
    ['N1', '4', '6'],
    ['N2', '3', '3'],
    ['N3', '3', ''],
  ] as const) {
    await page.getByLabel('Batch No').fill(number);
    await quantity.fill(typed);
    await page.keyboard.press('Enter');
    await expect(page.getByText(number, { exact: true })).toBeVisible();
    await expect(quantity).toHaveValue(rest);
  }
  await expect(page.getByText('Allocated: 10 / 10')).toBeVisible();

  // A date that nobody can read must not turn into none.
  await page.getByLabel('Batch No').fill('N4');
  await quantity.fill('1');
  await page.getByLabel('Expiry Date').fill('soon');
  await button(page, 'Add Batch').click();
  await expect(page.getByText('Please enter the date as DD-MM-YYYY.')).toBeVisible();
  // The three batches from the loop remain and N4 is not among them.
  await expect(page.getByRole('listitem')).toHaveCount(3);
});

test('stock that cannot be read is said to be so, and read again on demand', async ({
  page,
  sandbox,
}) => {
  const message = 'Stock is being counted.';
  await sandbox.next('reports/batch-serial-stock', { status: 500, body: { message } });
  await open(page, 'Batches going out');
  await expect(page.getByText(message)).toBeVisible();
  await expect(page.getByText('The stock could not be read.')).toBeVisible();
  // The button is off while its work runs, and has the keys again afterwards.
  const refresh = button(page, 'Refresh Stock');
  // Pressed by key rather than clicked, since the check below is about where the keyboard stands
  // afterwards. The failure was scripted for one request, so this one succeeds.
  await refresh.press('Enter');
  await expect(page.getByText('Available: 40.00')).toBeVisible();
  await expect(refresh).toBeFocused();
});

test('without a camera the scanner says so, and takes typed codes', async ({ page }) => {
  // Leaves the page opened before each test for the scanner's own specimen.
  await page.goto('/specimens/scanner');
  await button(page, 'Scan one').click();
  await expect(page.getByRole('alert')).toBeVisible();
  await expect(button(page, 'Retry Camera')).toBeVisible();
  await expect(page.getByLabel('Barcode or serial number')).toBeFocused();
  // The space inside the code belongs to it and has to be kept.
  await page.keyboard.type(' SN 7 ');
  await page.keyboard.press('Enter');
  // Scan one closes itself after a single code.
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(page.getByRole('listitem')).toHaveText('SN 7');
});

test('one of 2,000 serial numbers in stock is found and ticked', async ({ page, sandbox }) => {
  // Builds S1 to S2000, one piece each, in the form the stock report answers with.
  const lots = Array.from({ length: 2000 }, (_, at) => ({
    unique_id: at + 1,
    batch_no: `S${at + 1}`,
    location_id: 1,
    location_name: 'Main Godown',
    qty: 1,
  }));
  const body = { status: true, data: { lots } };
  await sandbox.next('reports/batch-serial-stock', { status: 200, body });
  await open(page, 'Serial numbers going out');
  const rows = page.getByRole('checkbox');
  await expect(rows.first()).toBeVisible();
  // Far fewer boxes than lots may be in the page, so the list draws just a part of them. count
  // does not wait, which is why the first box is awaited above.
  expect(await rows.count()).toBeLessThan(50);
  // Lower case has to find S1999, the one number that contains this text.
  await page.getByPlaceholder('Search serial or location...').fill('s1999');
  await expect(rows).toHaveCount(1);
  // A whole number is ticked by Enter, and the next one takes its place.
  for (const chosen of [1, 2]) {
    await page.keyboard.press('Enter');
    await expect(page.getByText(`Serials: ${chosen} / 3`)).toBeVisible();
    await page.keyboard.type('s7');
  }
});

/*
 * Posts the year-end entries for profit, depreciation and bank interest from the journal page, and
 * checks what is refused, asked or sent on the way. A test opens a posting from the menu, changes
 * the proposal, posts it, and finds the new voucher selected in the list with its lines in the
 * view. Where the books already hold such a posting, postAgain has to answer the question before
 * anything is selected. The request log then shows that double clicks and cancelled questions sent
 * nothing extra.
 */
import type { Page } from '@playwright/test';
import { sumDecimals } from '@/core/decimal';
import { button, field } from './harness/document-form';
import { expect, signedInTest as test } from './harness/test';

async function open(page: Page, posting: string): Promise<void> {
  await button(page, 'Auto Havala').first().click();
  await button(page, posting).click();
}

const question = (page: Page) => page.locator('ion-alert');

/** The sample books hold a posting of each kind already. */
async function postAgain(page: Page): Promise<void> {
  await expect(question(page)).toContainText('Posted already: ');
  await question(page).getByRole('button', { name: 'Post' }).click();
}

/**
 * A saved voucher is selected by the page itself, so this row tells which one has just been
 * posted.
 */
const selected = (page: Page) => page.getByRole('option', { selected: true });

test('what a year end needs is posted, and each posting is selected in the list', async ({
  page,
  sandbox,
}) => {
  await page.goto('/accounting/journal-entry');
  await open(page, '1. Auto P&L Havala');
  await page.getByLabel('Share Ratio (%)').fill('60');
  const post = button(page, 'Post P&L Havala');
  // A share of 60 alone cannot be posted. No second ratio is typed below, so the added partner row
  // has to bring the remaining 40 itself.
  await expect(post).toBeDisabled();
  await button(page, 'Add Partner Row').click();
  await button(page, /^Capital Account/)
    .last()
    .click();
  await page.keyboard.type('karan');
  await page.keyboard.press('Enter');
  const toDate = field(page, 'To Date');
  // The date the proposal was calculated for is kept, to be put back after the refusal and to be
  // compared with in the depreciation posting.
  const calculated = await toDate.inputValue();
  await toDate.fill('01-04-2025');
  await post.click();
  await expect(page.locator('ion-alert')).toContainText('calculate again for the chosen dates.');
  // The focus must be on OK, because the next Enter is meant to dismiss the message and not to
  // post.
  await expect(button(page, 'OK')).toBeFocused();
  await page.keyboard.press('Enter');
  await toDate.fill(calculated);
  await post.dblclick();
  await postAgain(page);
  await expect(selected(page)).toContainText(/PNLHVL\/.*P&L Havala/);
  await expect(page.getByRole('article')).toContainText(/Meera Shah\s*CR.*Karan Bhatt\s*CR/);

  await open(page, '2. Auto Depreciation Havala');
  // With the furniture left out, the van is the asset that remains, and the amount typed next is
  // the one looked for in its credit line.
  await page.getByRole('checkbox', { name: 'Office Furniture' }).uncheck();
  await page.getByLabel('Depreciation Amt').last().fill('1000');
  await field(page, 'JV. Date').fill('01-04-2025');
  await button(page, 'Post Depreciation Havala').click();
  // Another date is not refused here but questioned, since the book values belong to the
  // calculated date. Cancel returns to the form, where the date is put right.
  await expect(question(page)).toContainText(`book values are those of ${calculated}.`);
  await question(page).getByRole('button', { name: 'Cancel' }).click();
  await field(page, 'JV. Date').fill(calculated);
  await button(page, 'Post Depreciation Havala').click();
  await postAgain(page);
  await expect(selected(page)).toContainText(/DEPHVL\/.*Depr. Havala/);
  await expect(page.getByRole('article')).toContainText(/Delivery Van\s*CR.*₹1,000.00/);

  await open(page, '3. Auto Bank Interest Havala');
  await expect(page.getByLabel('Interest Received')).toBeFocused();
  await button(page, 'Bank Account (Credited by Bank)').click();
  await page.keyboard.type('Bank of Surat');
  await button(page, 'Create Ledger').first().click();
  const ledger = page.locator('ion-modal').last();
  await expect(ledger.getByLabel('Group')).toHaveValue('23');
  await button(page, 'Save').click();
  // The narration takes up the name of the ledger that was created a moment ago from inside the
  // picker.
  await expect(field(page, 'Narration')).toHaveValue('Bank Interest credited by Bank of Surat');
  await field(page, 'Interest Amount').fill('1000');
  await page.getByLabel('TDS Deducted (Sec 194A)?').check();
  // Tax deducted at source does not reach the bank: 1,000 - 100 = 900 is debited to it.
  await field(page, 'TDS Amount').fill('100');
  await button(page, 'Post Bank Interest Havala').click();
  await expect(selected(page)).toContainText(/BINTHVL\/.*Bank Int. Havala/);
  await expect(page.getByRole('article')).toContainText(/Bank of Surat\s*DR\s*₹900.00/);

  const posted = (await sandbox.requests()).filter(({ path }) => path.endsWith('-havala'));
  // Three paths in this order mean one request per posting, although the first was double-clicked
  // and two attempts were stopped by a message.
  expect(posted.map(({ path }) => path)).toEqual([
    'journal-entries/pnl-havala',
    'journal-entries/depreciation-havala',
    'journal-entries/bank-interest-havala',
  ]);
});

test('without a proposal nothing is posted, and there is another try', async ({
  page,
  sandbox,
}) => {
  await page.goto('/accounting/journal-entry');
  // Fails the reading of the assets once, so the try after it gets the real schedule.
  await sandbox.next('journal-entries/fixed-assets', { status: 500 });
  await open(page, '2. Auto Depreciation Havala');
  await expect(button(page, 'Post')).toBeDisabled();
  await button(page, 'Try again').click();
  await expect(page.getByText('Fixed Assets Schedule (2)')).toBeVisible();
  await expect(button(page, /^Post$/)).toBeEnabled();
});

test('a firm without decimals shares its profit to the last paisa, and once unless it says otherwise', async ({
  page,
  sandbox,
}) => {
  const settings = { status: true, data: { GENERAL: { amount_decimal: 0 } } };
  // The setting is answered this way for up to nine readings, so that a page which asks repeatedly
  // stays without decimals.
  await sandbox.next('firm/settings', { body: settings }, { times: 9 });
  await page.goto('/accounting/journal-entry');
  await open(page, '1. Auto P&L Havala');
  await page.getByLabel('Share Ratio (%)').fill('50');
  await button(page, 'Add Partner Row').click();
  await button(page, 'Post P&L Havala').click();
  await postAgain(page);
  await expect(selected(page)).toContainText('P&L Havala');
  // Takes the voucher number up to its last digit from the row's text. The question raised by the
  // second attempt has to name this very number.
  const [number = ''] = /PNLHVL\S*\d/.exec((await selected(page).textContent()) ?? '') ?? [];

  await open(page, '1. Auto P&L Havala');
  await button(page, 'Post P&L Havala').click();
  await expect(question(page)).toContainText(number);
  await question(page).getByRole('button', { name: 'Cancel' }).click();
  await button(page, 'Edit series or number').click();
  await field(page, 'JV Number').fill('');
  await button(page, 'Post P&L Havala').click();
  await expect(question(page)).toContainText('Voucher Number is required.');
  const posted = await sandbox.requests('journal-entries/pnl-havala');
  // Of three attempts, one was confirmed, one cancelled and one stopped for want of a number, so a
  // single request is due.
  expect(posted).toHaveLength(1);
  const { net_pnl_amount, allocations } = Object(posted[0]?.body);
  // The profit must have paise in it, or the sum below would hold even if the shares were rounded
  // to rupees.
  expect(net_pnl_amount % 1).not.toBe(0);
  // The shares have to add up exactly. Half of 100.01 is 50.005, so two shares in whole paise
  // would be 50.01 and 50.00. The sum is taken with sumDecimals because plain addition of
  // fractions can be off in the last digits.
  expect(sumDecimals(allocations.map(({ amount }: { amount: number }) => amount))).toBe(
    net_pnl_amount,
  );
});

/*
 * Sends keys to the client sooner, faster or more often than it may be ready for, and checks where
 * they end up. The tests combine paced key presses, requests that are held or broken off, a slowed
 * processor and a simulated back button. What they look at afterwards is the number of lines, the
 * place of the focus, the open question or the sandbox's own log, as these show whether a key was
 * lost, doubled or heard by something underneath.
 */
import type { Page } from '@playwright/test';
import { begin } from './harness/document-chain';
import { button, cards, choose } from './harness/document-form';
import { holdNext } from './harness/hold';
import { expect, signedInTest as test } from './harness/test';
import { ledTo, pressAtPace } from './harness/typing';

/** A key reaches what lies on top, and nothing beneath it. */

const question = (page: Page) => page.getByRole('alertdialog');
/**
 * The nine keys of one whole line: Enter opens the line, Enter opens the choice of product, claw
 * searches, Enter takes the hit, 2 is the quantity and Enter saves. The focus is then back on the
 * button, so the sequence can be repeated directly.
 */
const hammers = 'Enter Enter claw Enter 2 Enter';

/**
 * Two rounds of the keys make two lines. Waiting for both gives the callers a form that has
 * settled and holds something to lose.
 */
async function enterInvoice(page: Page): Promise<void> {
  await begin(page, '/sales/invoice', 'Select Customer', 'Ambika');
  await button(page, 'Add new line').focus();
  await pressAtPace(page, `${hammers} ${hammers}`, 40);
  await expect(cards(page)).toHaveCount(2);
}

/** The phone's, as the toolkit passes it on. */
async function pressBack(page: Page): Promise<void> {
  await page.evaluate(() => {
    // The listeners run before dispatchEvent returns, so the list is complete when it is sorted.
    // Only the answer with the highest priority is called: of 0 and 100 the one with 100. If
    // nobody registered, nothing happens.
    const answers: [number, () => void][] = [];
    const register = (priority: number, answer: () => void) => answers.push([priority, answer]);
    document.dispatchEvent(new CustomEvent('ionBackButton', { detail: { register } }));
    answers.sort(([one], [other]) => other - one)[0]?.[1]();
  });
}

test('lines are typed as quickly as anybody can, on a slow machine too', async ({ page }) => {
  await begin(page, '/sales/quotation', 'Select Customer', 'Ambika');
  await button(page, 'Add new line').focus();
  // Three paces give three lines, and the three rounds on the slowed processor below give three
  // more: the six cards expected.
  for (const pace of [15, 40, 70]) await pressAtPace(page, hammers, pace);
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  await pressAtPace(page, `${hammers} ${hammers} ${hammers}`, 40);
  // The keys are sent whether the page keeps up or not, so a slowed page may still be working
  // through them long after the last.
  await expect(cards(page)).toHaveText(Array(6).fill(/^Claw Hammer.*2\.00 PCS/), {
    timeout: 40_000,
  });

  // The next line comes to the keys, and a double press must not delete it too.
  await button(page, 'Delete item').first().focus();
  await pressAtPace(page, 'Enter Enter', 100);
  await expect(cards(page)).toHaveCount(5);
});

test('a product created from a line gets the quantity that is typed next, after an Enter too many', async ({
  page,
}) => {
  await begin(page, '/sales/quotation', 'Select Customer', 'Ambika');
  await button(page, 'Add new line').click();
  await button(page, 'Select Product').click();
  await page.keyboard.type('Lamp Shade');
  await button(page, 'Create').first().click();
  const product = page.locator('ion-modal').filter({ hasText: 'Add Product' });
  await product.getByLabel(/^Unit/).selectOption({ label: '[PCS] Pieces' });
  // Has to stand before the Save, so that the product is still unanswered when the Enter too many
  // is pressed.
  const letGo = await holdNext(page, /\/items$/, 'POST');
  await product.getByRole('button', { name: 'Save' }).click();
  await page.keyboard.press('Enter');
  await letGo();
  // The keys 1, 2 and Enter, sent without looking for the field: by now the quantity must have the
  // focus by itself.
  await pressAtPace(page, '12 Enter', 60);
  await expect(cards(page)).toHaveText(/^Lamp Shade.*12\.00 PCS/);
});

test('a message takes its keys for itself, and the invoice beneath stays', async ({
  page,
  sandbox,
}) => {
  await enterInvoice(page);
  const cover = page.getByRole('dialog', { name: 'No Internet Connection' });
  await page.context().setOffline(true);
  await expect(cover).toBeVisible();
  // Closes the cover and nothing else; the invoice would otherwise close or ask, and its two lines
  // are counted next.
  await page.keyboard.press('Escape');
  await expect(cover).toBeHidden();
  await expect(cards(page)).toHaveCount(2);
  await page.context().setOffline(false);

  await page.route(
    /sales-invoices$/,
    async (route) => {
      // The sandbox receives the invoice, but the page sees only a broken connection. This happens
      // once; later requests pass untouched.
      await route.fetch();
      await route.abort();
    },
    { times: 1 },
  );
  await button(page, /^Save$/).press('Enter');
  await button(page, 'Try Again').click();
  await expect(button(page, 'OK')).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(question(page)).toHaveCount(0);
  await expect(button(page, /^Save$/)).toBeFocused();
  // Requests without a body, such as those for the list, are left out. A single one remaining
  // means that neither Try Again nor the Enter on OK sent the invoice a second time.
  const sent = (await sandbox.requests('sales-invoices')).filter(({ body }) => body);
  expect(sent).toHaveLength(1);
});

test('what was entered is not lost unasked', async ({ page }) => {
  await enterInvoice(page);
  await page.keyboard.press('Escape');
  await expect(question(page)).toContainText('Discard them and leave?');
  await question(page).getByRole('button', { name: 'Cancel' }).click();
  await expect(button(page, 'Add new line')).toBeFocused();
  await expect(cards(page)).toHaveCount(2);

  // Nor by the window's own close button, or those at the side of a mouse.
  const asked = () => page.waitForEvent('dialog').then((dialog) => dialog.dismiss());
  // With runBeforeUnload the page may object to being closed, and dismissing its dialog keeps it
  // open. The wait starts before the close, so the dialog cannot be missed.
  await Promise.all([asked(), page.close({ runBeforeUnload: true })]);
  const session = await page.context().newCDPSession(page);
  const press = { button: 'back', x: 600, y: 400, clickCount: 1 } as const;
  // Playwright's own mouse has no back button, so the press goes through the browser's protocol,
  // where 8 is that button's bit among the buttons held down.
  await session.send('Input.dispatchMouseEvent', { type: 'mousePressed', buttons: 8, ...press });
  const release = { type: 'mouseReleased', ...press } as const;
  await Promise.all([asked(), session.send('Input.dispatchMouseEvent', release)]);
  await expect(cards(page)).toHaveCount(2);

  await page.keyboard.press('Escape');
  await question(page).getByRole('button', { name: 'Discard' }).click();
  await expect(cards(page)).toHaveCount(0);
  await expect(button(page, 'Add New')).toBeFocused();

  await button(page, 'Add New').click();
  // In a form that has only been opened there is nothing to lose, so Escape closes it without a
  // question.
  await expect(button(page, 'Select Customer')).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(button(page, 'Select Customer')).toHaveCount(0);
  await expect(question(page)).toHaveCount(0);

  // What a sheet without a save changes is an entry of the invoice beneath.
  await button(page, 'Add New').click();
  await button(page, /^Terms & Conditions/).click();
  await page
    .getByRole('textbox', { name: /^Conditions of/ })
    .first()
    .fill('Cash only');
  await page.keyboard.press('Escape');
  await expect(button(page, 'Done')).toHaveCount(0);
  await page.keyboard.press('Escape');
  await expect(question(page)).toContainText('Discard them and leave?');
});

test("a phone's back button does what Escape does, and leads back from a screen", async ({
  page,
}) => {
  await page.goto('/dashboard');
  // Reached through a link, so that the history holds a screen to go back to.
  await page.locator('a[href="/sales/quotation"]').first().click();
  await button(page, 'Add New').click();
  await choose(page, 'Select Customer', 'Ambika');
  await button(page, 'Ambika Electric Stores').click();
  // One press for one layer: the first closes the search, the second asks about the form, and the
  // one after Discard leaves the screen.
  await pressBack(page);
  await expect(page.getByRole('combobox', { name: 'Search' })).toHaveCount(0);
  await pressBack(page);
  await question(page).getByRole('button', { name: 'Discard' }).click();
  await expect(button(page, 'Ambika Electric Stores')).toHaveCount(0);
  await expect(button(page, 'Add New')).toBeFocused();
  await pressBack(page);
  await expect(page).toHaveURL(/dashboard$/);
  await pressBack(page);

  await page.goto('/configuration/settings');
  await page.getByLabel('Qty. Decimal').first().fill('3');
  await pressBack(page);
  await question(page).getByRole('button', { name: 'Cancel' }).click();
  await expect(page).toHaveURL(/settings$/);
});

test('a sheet that is still being fetched comes to lie on top', async ({ page }) => {
  await page.goto('/sales/quotation');
  await button(page, 'Add New').click();
  await button(page, 'Select Customer').click();
  // Holds the script that the customer form is loaded from. This opens a gap in which the search
  // has gone and the form has not yet come, and the Enter falls into it.
  const letGo = await holdNext(page, /CustomerForm.*\.js/);
  await button(page, 'Create Customer').click();
  await expect(page.getByRole('combobox', { name: 'Search' })).toHaveCount(0);
  // It would open the picker once more.
  await page.keyboard.press('Enter');
  await letGo();
  await expect(page.getByLabel('Customer Name')).toBeFocused();
  await expect(page.getByRole('combobox', { name: 'Search' })).toHaveCount(0);
});

test('a sheet that cannot be fetched leaves the form beneath as it is, and opens once it can be', async ({
  page,
}) => {
  await begin(page, '/sales/quotation', 'Select Customer', 'Ambika');
  const party = button(page, 'Ambika Electric Stores');
  const create = async () => {
    await party.click();
    await button(page, 'Create Customer').click();
  };
  const file = /CustomerForm.*\.js/;
  await page.route(file, (route) => route.abort());
  // A second failure shows that the first left the form usable; once the block is lifted, the same
  // steps open the sheet.
  for (const _ of ['once', 'twice']) {
    await create();
    await expect(question(page)).toContainText('This could not be opened.');
    await question(page).getByRole('button', { name: 'Cancel' }).click();
    await expect(party).toBeFocused();
  }
  await page.unroute(file);
  await create();
  await expect(page.getByLabel('Customer Name')).toBeFocused();
});

test('a choice that the keys pass stays as it is, and so does what hangs on it', async ({
  page,
}) => {
  await page.goto('/accounts/supplier');
  await button(page, 'Switch to Table View').click();
  const line = page.getByRole('row').filter({ hasText: 'Dhanlaxmi Paints' });
  await line.getByRole('button').last().click();
  await page.locator('ion-action-sheet').getByRole('button', { name: /Edit/ }).click();
  const tds = page.getByRole('combobox', { name: 'TDS', exact: true });
  const rate = page.getByLabel('TDS Per. (%)');
  const account = page.getByLabel('TDS Account');
  const before = await account.inputValue();
  // A form that is still opening would take the focus away from the field chosen next.
  await ledTo(page.getByLabel('Party Code'));
  await tds.focus();
  // These keys begin like NO but must not select it; the round with Escape still finds the old
  // choice.
  await pressAtPace(page, 'nox Enter', 40);
  // Both rounds step past other choices. Escape takes the steps back, with rate and account as
  // before, while Enter settles on NO, and the rate field disappears.
  for (const last of ['Escape', 'Enter']) {
    await tds.focus();
    for (const key of ['ArrowUp', 'ArrowUp', last]) await page.keyboard.press(key);
    if (last === 'Enter') break;
    await expect(tds).toHaveValue('YES-FROM-START');
    await expect(rate).toHaveValue('2');
    await expect(account).toHaveValue(before);
  }
  await expect(tds).toHaveValue('NO');
  await expect(rate).toHaveCount(0);
  await pressAtPace(page, 'yes Enter', 40);
  await expect(rate).toHaveCount(1);

  await page.keyboard.press('Escape');
  await question(page).getByRole('button', { name: 'Discard' }).click();
  await expect(tds).toHaveCount(0);
  // The focus returns to the button of the row from which the form was opened.
  await expect(line.getByRole('button').last()).toBeFocused();
});

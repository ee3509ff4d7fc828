/*
 * Tries what becomes of unsaved entries when the user leaves a screen by the browser's history,
 * the menu or a tab. The tests enter or change something, try to leave, and then look for the
 * alert dialog that `question` finds and `answer` closes. Cancel has to keep both the screen and
 * the entries, while Discard has to let the move happen. Whoever has changed nothing, or has
 * saved, must get away without a dialog.
 */
import type { Page } from '@playwright/test';
import { button, cards, choose } from './harness/document-form';
import { expect, signedInTest as test } from './harness/test';

const question = (page: Page) => page.getByRole('alertdialog');
const answer = (page: Page, text: string) =>
  question(page).getByRole('button', { name: text }).click();

/** As the browser's own button, a swipe or the menu of a page do. */
const pressBack = (page: Page) =>
  page.evaluate(async () => {
    // `history.back()` only schedules the move and returns at once. Without the pause a second
    // press could come before the first has taken effect.
    history.back();
    // Until the browser is there, or back again.
    await new Promise((rest) => setTimeout(rest, 50));
  });

test('the browser takes no invoice along unasked, and then leads one screen back', async ({
  page,
}) => {
  await page.goto('/dashboard');
  const main = page.locator('#main-content');
  await main.getByRole('link', { name: 'Sales Order', exact: true }).click();
  await button(page, 'Open Navigation Menu').click();
  await page.locator('ion-menu').getByRole('link', { name: 'Sales Invoice' }).click();
  // The orders have such a button, too.
  await expect(page.getByPlaceholder('Search sales invoices...')).toBeVisible();
  await button(page, 'Add New').click();
  await choose(page, 'Select Customer', 'Ambika');
  await button(page, 'Add new line').click();
  await choose(page, 'Select Product', 'Modular Switch');
  await button(page, 'Save Item').click();
  await expect(cards(page)).toHaveCount(1);

  // The question would stand beneath it.
  await button(page, 'Ambika Electric Stores').click();
  // The customer picker is open, and this press must not reach the invoice: the picker's search
  // field still has the focus afterwards. Escape then closes it, so that the presses in the loop
  // meet the invoice itself.
  await pressBack(page);
  await expect(page.getByPlaceholder('Search by code')).toBeFocused();
  await page.keyboard.press('Escape');
  // Cancel goes first because it leaves the invoice open for the second round. Each round presses
  // back twice, yet a single answer must be enough to clear the question.
  for (const text of ['Cancel', 'Discard']) {
    await pressBack(page);
    await pressBack(page);
    await expect(question(page)).toContainText('Discard them and leave?');
    await expect(page).toHaveURL(/sales\/invoice$/);
    await expect(cards(page)).toHaveCount(1);
    await answer(page, text);
    await expect(question(page)).toHaveCount(0);
  }
  // The way in was dashboard, orders, invoices. After Discard the user stands one step back, at
  // the orders, and the next press reaches the dashboard, so the repeated presses above must not
  // have used up a step.
  await expect(page.getByRole('heading', { name: 'Sales Order' })).toBeVisible();
  await expect(page).toHaveURL(/sales\/order$/);
  await pressBack(page);
  await expect(page).toHaveURL(/dashboard$/);
});

test('whoever has only looked is asked nothing, unlike one who has chosen the customer anew', async ({
  page,
}) => {
  const edit = async () => {
    await page.getByRole('button', { name: 'More', exact: true }).click();
    await page.locator('ion-action-sheet').getByRole('button', { name: 'Edit' }).click();
    await expect(cards(page).first()).toBeVisible();
  };
  await page.goto('/sales/challan');
  await edit();
  // Saving a line unchanged, and closing the terms with Done, both count as mere looking.
  await cards(page).first().getByLabel('Edit item').click();
  await button(page, 'Save Item').click();
  await button(page, /^Terms & Conditions/).click();
  await button(page, 'Done').click();
  await button(page, 'Back').last().click();
  // The cards vanish only with the form. Checking this first matters, since a count of zero
  // questions would also pass before a question had time to appear.
  await expect(cards(page)).toHaveCount(0);
  await expect(question(page)).toHaveCount(0);

  await edit();
  const address = page.getByLabel('Ship To').locator(':checked');
  await expect(address).toHaveText('Select Ship To');
  // The same customer is picked again, but the choice fills in Ship To, which was empty before.
  // That difference is enough for the question.
  await choose(page, 'Ambika Electric Stores', 'Ambika');
  await expect(address).toContainText('Ambika Godown');
  await button(page, 'Back').last().click();
  await answer(page, 'Discard');
  await expect(cards(page)).toHaveCount(0);
});

test('from the menu, changed rights are left for other books only once asked', async ({ page }) => {
  await page.goto('/users/permissions?userId=3');
  await page.getByTitle('View Customer', { exact: true }).click();
  const menu = page.locator('ion-menu');
  // By a swipe: this screen has no button for it.
  const openMenu = () => menu.evaluate((element: HTMLIonMenuElement) => element.open());
  await openMenu();
  // The link drops the userId from the address, yet the change must still be there and counted
  // afterwards.
  await menu.getByRole('link', { name: 'User Permission' }).click();
  await expect(page).toHaveURL(/permissions$/);
  await expect(page.getByText('1 unsaved change')).toBeVisible();
  await openMenu();
  await menu.getByRole('button', { name: /^FY:/ }).click();
  await page.locator('ion-action-sheet').getByRole('button').nth(1).click();
  await answer(page, 'Cancel');
  await expect(page.getByText('1 unsaved change')).toBeVisible();
});

test('a quick entry goes with the screen that has opened it', async ({ page }) => {
  await page.goto('/export/container');
  await button(page, 'Back').click();
  await expect(page).toHaveURL(/dashboard$/);
  // The Back button has added the dashboard as a new step, so the browser's back returns to the
  // container screen and leaves the dashboard ahead of it. `history.forward()` below depends on
  // that.
  await pressBack(page);
  await button(page, 'Add').click();
  const entry = page.locator('ion-modal').getByRole('heading', { name: 'Transaction Entry' });
  await choose(page, 'Party Name', 'Ambika');
  await page.evaluate(() => history.forward());
  await answer(page, 'Discard');
  await expect(page).toHaveURL(/dashboard$/);
  // The entry lies in a modal above the screen and must not stay open over the dashboard.
  await expect(entry).toHaveCount(0);
});

test.describe('on a phone', () => {
  // `tap()` throws in a context without touch.
  test.use({ viewport: { width: 390, height: 844 }, hasTouch: true });

  test('a tab waits for changed settings, until they are discarded or saved', async ({
    page,
    sandbox,
  }) => {
    const tab = page.getByRole('navigation', { name: 'Tabs' }).getByRole('link', { name: 'Home' });
    const places = page.getByLabel('Qty. Decimal').first();
    await page.goto('/configuration/settings');
    await places.fill('3');
    await tab.tap();
    await answer(page, 'Cancel');
    await expect(places).toHaveValue('3');
    // Holds the save for a second and a half, so that the next tap on the tab falls into it. Such
    // a tap gets a notice and no choice. Once the settings are saved, the same tap goes through.
    await sandbox.next('firm/settings', { delay: 1500 }, { method: 'PUT' });
    await button(page, 'Save').first().tap();
    await tab.tap();
    await expect(page.getByText('What you have entered is still being saved.')).toBeVisible();
    await expect(page.getByText('Settings saved.')).toBeVisible();
    await tab.tap();
    await expect(page).toHaveURL(/dashboard$/);
    await expect(question(page)).toHaveCount(0);
  });
});

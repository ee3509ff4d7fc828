/*
 * Tests the frame around the screens in a browser: quick actions, menu, profile and update prompt,
 * and on a small touch screen the bottom tabs and the choice of the year. A page.goto or reload
 * starts the client anew, while clicks and taps move within it, and several checks rest on that
 * difference. What has to outlive a load is planted or looked up in localStorage, and a failing
 * answer of the server is queued in the sandbox before the step that meets it.
 */
import type { Page } from '@playwright/test';
import { yearBefore } from '../sandbox/calendar';
import { nextFrames } from './harness/hold';
import { samplePassword } from './harness/session';
import { expect, signedInTest as test } from './harness/test';

const quickActions = (page: Page) => page.getByRole('navigation', { name: 'Quick Actions' });

test('quick actions are arranged by tapping and dragging, and outlive the sign-in', async ({
  page,
  userCode,
}) => {
  await page.goto('/dashboard');
  await quickActions(page).getByRole('button', { name: 'Customise' }).click();
  const sheet = page.locator('ion-modal');
  const chosen = sheet.getByRole('list', { name: 'Quick Actions' });
  // Starting from an empty list makes the result independent of what was chosen before, so the
  // order of the clicks alone decides the order shown.
  await sheet.getByRole('button', { name: 'Clear All' }).click();
  await sheet.getByRole('button', { name: 'Products', exact: true }).click();
  await sheet.getByRole('button', { name: 'Customer', exact: true }).click();
  await expect(chosen.getByRole('listitem')).toHaveText(['Products', 'Customer']);
  // Leaving by Back drops the choice. The sheet has to be hidden before the storage is read, or
  // the check could run before closing has had its effect.
  await sheet.getByRole('button', { name: 'Back' }).click();
  await expect(sheet).toBeHidden();
  expect(await page.evaluate(() => localStorage.getItem('nv_custom_quick_actions'))).toBeNull();

  await quickActions(page).getByRole('button', { name: 'Customise' }).click();
  await sheet.getByRole('button', { name: 'Clear All' }).click();
  await sheet.getByRole('button', { name: 'Products', exact: true }).click();
  // The action is dropped on Products and takes the place in front of it. Had it been added at the
  // end, the list would read Products, Quotation.
  await sheet
    .getByRole('list', { name: 'Modules' })
    .getByRole('button', { name: 'Quotation', exact: true })
    .dragTo(chosen.getByRole('button', { name: 'Products', exact: true }));
  await expect(chosen.getByRole('listitem')).toHaveText(['Quotation', 'Products']);
  await sheet.getByRole('button', { name: 'Save' }).click();
  await expect(quickActions(page).getByRole('link')).toHaveText(['Quotation', 'Products']);

  await page.getByRole('button', { name: /^Profile of/ }).click();
  await page.getByRole('button', { name: 'Logout' }).click();
  await page.getByRole('button', { name: 'Log Out' }).click();
  await expect(page.getByLabel('User Code')).toBeVisible();
  // The spinner must be gone and the field focused before typing, since keyboard.type sends its
  // keys to whatever holds the focus.
  await expect(page.locator('ion-loading')).toHaveCount(0);
  await expect(page.getByLabel('User Code')).toBeFocused();
  await page.keyboard.type(userCode);
  await page.getByLabel('Password', { exact: true }).fill(samplePassword);
  await page.keyboard.press('Enter');
  await expect(quickActions(page).getByRole('link')).toHaveText(['Quotation', 'Products']);
});

test('the menu opens with the group of the screen alone, and closes none by itself', async ({
  page,
}) => {
  const openMenu = page.getByRole('button', { name: 'Open Navigation Menu' });
  const menu = page.getByRole('navigation', { name: 'Main menu' });
  // Matches just the groups that stand expanded, so comparing it with a list of names also proves
  // that no other group is open.
  const openGroups = menu.getByRole('button', { expanded: true });
  await page.goto('/dashboard');
  await page
    .locator('#main-content')
    .getByRole('link', { name: 'Sales Order', exact: true })
    .click();
  await openMenu.click();
  // Within one load, Sales is open in addition to Products. The reload forgets Products and leaves
  // the group of the current screen.
  await expect(openGroups).toHaveText(['Products', 'Sales']);
  await page.reload();
  await openMenu.click();
  await expect(openGroups).toHaveText(['Sales']);
});

test.describe('with animations', () => {
  // With reduced motion there might be no slide, and so no moment at which an entry could be
  // pressed during it.
  test.use({ reducedMotion: 'no-preference' });

  test('an entry that is pressed while the menu still slides in leads on, and the menu goes', async ({
    page,
  }) => {
    await page.goto('/sales/order');
    await page.getByRole('button', { name: 'Open Navigation Menu' }).click();
    // The locator includes the class of an open menu. A count of zero below therefore means that
    // the menu is closed, not that it has left the page.
    const menu = page.locator('ion-menu.show-menu');
    // A plain click() would wait until the element stands still. The dispatched event arrives
    // while the menu is still moving.
    await menu.getByRole('link', { name: 'Dashboard' }).dispatchEvent('click');
    await expect(page).toHaveURL(/dashboard$/);
    await expect(menu).toHaveCount(0);
  });
});

test('the profile tells who works where, and leads on', async ({ page, signedIn }) => {
  await page.goto('/dashboard');
  await page.getByRole('button', { name: /^Profile of/ }).click();
  const profile = page.locator('ion-popover');
  await expect(profile).toContainText(`FY ${signedIn.financialYear}`);
  await profile.getByRole('button', { name: 'Change Firm' }).click();
  await expect(page).toHaveURL(/\/firm$/);
  await expect(profile).toBeHidden();
});

test('nothing leads past a version that is too old', async ({ page }) => {
  await page.goto('/dashboard');
  await page.evaluate(() => {
    // The rule is written to storage first, and the reload below lets the client start with it.
    const rule = { minVersion: '1.0.0', latestVersion: '999.0.10', notes: 'New tax rates.' };
    localStorage.setItem('app_version_config', JSON.stringify(rule));
  });
  await page.reload();
  const prompt = page.getByRole('dialog', { name: 'Update Required' });
  await expect(prompt).toContainText('New: v999.0.10');
  await expect(prompt).toContainText('New tax rates.');
  // A dialog may withstand one Escape and give way to a later one, so the key is pressed five
  // times, followed by a click near the corner of the window.
  for (let press = 0; press < 5; press += 1) await page.keyboard.press('Escape');
  await page.mouse.click(10, 10);
  await expect(prompt).toBeVisible();
  // Without a store page there is nowhere to send anybody.
  await expect(prompt.getByRole('button')).toHaveCount(0);
});

test.describe('on a phone', () => {
  // Playwright's tap() throws in a context without touch, so hasTouch is needed as well as the
  // narrow viewport.
  test.use({ viewport: { width: 390, height: 844 }, hasTouch: true });

  const tabs = (page: Page) => page.getByRole('navigation', { name: 'Tabs' });

  test('tabs are chosen by touch, and one leads back to where people came from', async ({
    page,
  }) => {
    await page.goto('/more');
    await page.getByRole('button', { name: 'Customise' }).tap();
    const sheet = page.locator('ion-modal');
    const places = sheet.getByRole('list', { name: 'Bottom Tabs' });
    // Two taps do the work of a drag: first the tab Customer, then the module Quotation, which is
    // among the tabs after Save.
    await places.getByRole('button', { name: 'Customer' }).tap();
    await sheet
      .getByRole('list', { name: 'Modules' })
      .getByRole('button', { name: 'Quotation', exact: true })
      .tap();
    await sheet.getByRole('button', { name: 'Save' }).tap();
    await tabs(page).getByRole('link', { name: 'Quotation' }).tap();
    await expect(page).toHaveURL(/\/sales\/quotation$/);
    await page.getByRole('button', { name: 'Back' }).tap();
    await expect(page).toHaveURL(/\/more$/);

    // Passing through about:blank loads the client afresh, with no earlier screen in this load to
    // return to. Back must then lead to the dashboard instead of /more.
    await page.goto('about:blank');
    await page.goto('/sales/quotation');
    await page.getByRole('button', { name: 'Back' }).tap();
    await expect(page).toHaveURL(/\/dashboard$/);
  });

  test('tabs make way near the end of a long list', async ({ page }) => {
    await page.goto('/sales/quotation');
    await expect(page.getByText('Sales Quotation (')).toBeVisible();
    const area = page.locator('#main-content ion-content');
    // Ionic scrolls an element inside ion-content, which has to be asked for. A negative position
    // stands for the end: -1 becomes scrollHeight, which the browser cuts down to the furthest
    // position possible.
    const scroll = async (position: number) => {
      await area.evaluate(async (content, top) => {
        const inner = await (content as HTMLIonContentElement).getScrollElement();
        inner.scrollTop = top < 0 ? inner.scrollHeight : top;
      }, position);
      // Browsers deliver scroll events along with frames. Without a wait, the steps to 400 and 440
      // could reach the page as one.
      await nextFrames(page);
    };
    // Going down from 400 to 440 in the midst of the list must leave the tabs alone. Reaching the
    // end makes them inert, and the top brings them back.
    await scroll(400);
    await scroll(440);
    await expect(tabs(page)).toBeVisible();
    await expect(tabs(page)).not.toHaveAttribute('inert');
    await scroll(-1);
    // The bar is found by its place in the page, which does not depend on whether an inert element
    // still exposes its role.
    await expect(page.locator('#main-content + nav')).toHaveAttribute('inert');
    await scroll(0);
    await expect(page.locator('#main-content + nav')).not.toHaveAttribute('inert');
  });

  test('another year opens on the same screen', async ({ page, sandbox, signedIn }) => {
    await page.goto('/more');
    const year = page.getByRole('combobox', { name: 'Financial Year' });
    const olderYear = yearBefore(signedIn.financialYear);
    await expect(year).toHaveValue(signedIn.financialYear);
    // The first choice uses up this failure, and the field must fall back to the year that is
    // still open. The same choice then succeeds on the second try.
    await sandbox.next('auth/switch-firm', { status: 500, body: { message: 'Books are closed.' } });
    await year.selectOption(olderYear);
    await expect(page.getByText('Books are closed.')).toBeVisible();
    await expect(year).toHaveValue(signedIn.financialYear);
    await year.selectOption(olderYear);
    await expect(year).toHaveValue(olderYear);
    await expect(page).toHaveURL(/\/more$/);
  });
});

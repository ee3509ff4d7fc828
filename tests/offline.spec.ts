/*
 * Takes the service away from a running page and checks that the overlay for a lost connection
 * comes, stays and goes at the right time. A fixture gives each test a sandbox of its own to stop
 * and start, and the page is pointed at it through serviceUrl. The last test needs no stop: it
 * blocks one script instead and checks the way back from a screen that did not load.
 */
import { startSandbox } from '../sandbox/server';
import { nextFrames } from './harness/hold';
import { test as base, expect } from './harness/test';
import { ledTo } from './harness/typing';

/** A service that the test can stop and start again. */
const test = base.extend<{
  service: { url: string; stop(): Promise<void>; start(): Promise<void> };
}>({
  // biome-ignore lint/correctness/noEmptyPattern: Playwright reads the fixtures a function needs here.
  service: async ({}, use) => {
    // Port 0 lets the system pick a free one. A restart takes that same port again, or the page
    // would go on asking at an address where nobody answers.
    let sandbox = await startSandbox({ port: 0 });
    const { url } = sandbox;
    let running = true;
    const service = {
      url,
      async stop() {
        running = false;
        await sandbox.close();
      },
      async start() {
        sandbox = await startSandbox({ port: Number(new URL(url).port) });
        running = true;
      },
    };
    await use(service);
    // A test may end with the service stopped; it is not closed a second time.
    if (running) await service.stop();
  },
  serviceUrl: ({ service }, use) => use(service.url),
});

test('a lost service covers the screen, an open sheet included, until it is back', async ({
  page,
  service,
}) => {
  await page.goto('/specimens/form-sheet');
  await page.getByRole('button', { name: 'Add' }).click();
  const name = page.getByLabel('Customer Name');
  await name.fill('Asha Traders');

  await service.stop();
  await page.getByRole('button', { name: 'Save' }).click();
  const overlay = page.getByRole('dialog', { name: 'No Internet Connection' });
  const tryAgain = overlay.getByRole('button', { name: 'Try Again' });
  await expect(tryAgain).toBeFocused();

  await page.keyboard.press('Enter');
  await expect(overlay.getByText('Still offline.')).toBeVisible();
  // The focus must stay on the button, since the next attempt is again just Enter.
  await expect(tryAgain).toBeFocused();

  await service.start();
  await page.keyboard.press('Enter');
  await expect(overlay).toBeHidden();
  await expect(name).toHaveValue('Asha Traders');
});

test('a connection that is lost while somebody types takes nothing of a figure', async ({
  page,
  service,
}) => {
  await page.goto('/specimens/form-sheet');
  await page.getByRole('button', { name: 'Add' }).click();
  const name = page.getByLabel('Customer Name');
  const overlay = page.getByRole('dialog', { name: 'No Internet Connection' });
  // Loses the connection between the first character and the rest: "1", the event, then "2500".
  const typeThroughLoss = async (figure: string) => {
    await page.keyboard.press(figure.charAt(0));
    await page.evaluate(() => dispatchEvent(new Event('app-network-offline')));
    await page.keyboard.type(figure.slice(1));
  };
  await ledTo(name);
  // Back before anybody has looked up, it is no news.
  const isBack = page.waitForResponse(/favicon/);
  await typeThroughLoss('12500');
  await isBack;
  // Gives the overlay time to be drawn; checked at once, its absence would prove nothing.
  await nextFrames(page);
  await expect(overlay).toHaveCount(0);

  await service.stop();
  await typeThroughLoss('.75');
  await expect(overlay).toBeVisible();
  // Typed on without looking, it answers nothing.
  await page.keyboard.type('30');
  // This Enter still belongs to the typing and must not press the button; the one after it does.
  await page.keyboard.press('Enter');
  await expect(overlay.getByText('Still offline.')).toHaveCount(0);
  await page.keyboard.press('Enter');
  await expect(overlay.getByText('Still offline.')).toBeVisible();
  // Both figures are whole, and the 30 typed over the overlay has gone nowhere.
  await expect(name).toHaveValue('12500.75');
});

test('a dismissed overlay comes back with the next failure', async ({ page, service }) => {
  await page.goto('/specimens');
  // Only a page that has been drawn hears of a failure.
  await expect(page.getByRole('link').first()).toBeVisible();
  await service.stop();
  const overlay = page.getByRole('dialog', { name: 'No Internet Connection' });
  for (const dismiss of ['Escape', 'Dismiss']) {
    // The event is sent again until the overlay shows, as a single one may come too early to be
    // heard.
    await expect(async () => {
      await page.evaluate(() => dispatchEvent(new Event('online')));
      await expect(overlay).toBeVisible({ timeout: 1000 });
    }).toPass();
    if (dismiss === 'Escape') await page.keyboard.press('Escape');
    else await overlay.getByRole('button', { name: dismiss }).click();
    await expect(overlay).toBeHidden();
  }
});

test('a screen that cannot be loaded offers to load the client anew', async ({ page }) => {
  const piece = /\/assets\/feedback\.specimen.*\.js/;
  await page.route(piece, (route) => route.abort());
  await page.goto('/specimens/feedback');
  await expect(page.getByRole('alert')).toContainText('could not be shown');
  // Lifted before the reload, which would otherwise fail on the same script.
  await page.unroute(piece);
  await page.getByRole('button', { name: 'Reload' }).click();
  await expect(page.getByRole('alert')).toBeHidden();
  await expect(page.getByRole('button').first()).toBeVisible();
});

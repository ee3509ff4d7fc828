import { expect, type Page, type Route } from '@playwright/test';

/**
 * Holds back the next request to an address. Calling the answer lets it go, and waits until the page
 * has had time to make something of what came back.
 */
export async function holdNext(
  page: Page,
  address: RegExp,
  method = 'GET',
): Promise<() => Promise<void>> {
  let held: Route | undefined;
  await page.route(address, (route) => {
    if (held || route.request().method() !== method) return route.fallback();
    held = route;
  });
  return async () => {
    // The press that leads to it may have been the last thing that happened.
    await expect.poll(() => held !== undefined, `Nothing was asked of ${address}.`).toBe(true);
    await held?.continue();
    await (await held?.request().response())?.finished();
    await nextFrames(page);
  };
}

/** Until the page has drawn itself twice: once for what has happened, once for what follows from it. */
export async function nextFrames(page: Page): Promise<void> {
  await page.evaluate(
    () => new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done))),
  );
}

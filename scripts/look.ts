/*
 * Photographs the wanted paths of the client, or its start path if none is given, once for each
 * window size. One stage, one browser and one sign-in serve the whole run, while each size gets a
 * browser context of its own. Errors of the page go to the console under the name of the size and
 * don't stop the run.
 */
import path from 'node:path';
import { parseArgs } from 'node:util';
import { chromium } from '@playwright/test';
import { findWindowlessBrowser, quietFlags } from '../host/browser';
import { signInToSandbox } from '../tests/harness/session';
import { raiseStage } from '../tests/harness/stage';

/**
 * Takes pictures of screens on sample books, at the size of the desktop window and of a phone:
 * `npx tsx scripts/look.ts /sales/invoice [more paths] [--user CODE] [--out FOLDER] [--dark]`
 */
const { positionals: paths, values } = parseArgs({
  allowPositionals: true,
  options: {
    user: { type: 'string', default: 'look' },
    out: { type: 'string', default: 'test-results/look' },
    dark: { type: 'boolean', default: false },
    'signed-out': { type: 'boolean', default: false },
  },
});

const sizes = { desktop: { width: 1366, height: 860 }, phone: { width: 390, height: 844 } };

const stage = await raiseStage();
const browser = await chromium.launch({
  executablePath: findWindowlessBrowser(),
  args: quietFlags,
});
try {
  const { storage } = await signInToSandbox(stage.sandboxUrl, values.user);
  // Local storage belongs to an origin, so what the sign-in yields is filed under the address of
  // the pages, not that of the sandbox.
  const signedIn = { cookies: [], origins: [{ origin: stage.pageUrl, localStorage: storage }] };
  for (const [size, viewport] of Object.entries(sizes)) {
    const context = await browser.newContext({
      baseURL: stage.pageUrl,
      viewport,
      colorScheme: values.dark ? 'dark' : 'light',
      reducedMotion: 'reduce',
      timezoneId: 'Asia/Kolkata',
      storageState: values['signed-out'] ? undefined : signedIn,
    });
    // An init script runs before the scripts of the page, so the client finds the address of the
    // sandbox from its first line on.
    await context.addInitScript((address) => {
      Object.assign(globalThis, { norvaneServiceUrl: address });
    }, stage.sandboxUrl);
    const page = await context.newPage();
    page.on('pageerror', (error) => console.error(`${size}: ${error.stack ?? error}`));
    page.on('console', (line) => {
      if (line.type() === 'error') console.error(`${size}: ${line.text()}`);
    });
    for (const screen of paths.length > 0 ? paths : ['/']) {
      await page.goto(screen);
      await page.waitForLoadState('networkidle');
      // A busy machine may still be reading the scripts.
      await page.waitForFunction(() => document.getElementById('root')?.textContent.trim());
      // `/sales/invoice` becomes `-sales-invoice`, then `sales-invoice`; a bare `/` leaves nothing
      // and is called `start`. Paths that differ only in such signs, as `/a/b` and `/a-b`, share a
      // name, and the later picture replaces the earlier.
      const name = screen.replace(/\W+/g, '-').replace(/^-|-$/g, '') || 'start';
      const file = path.join(values.out, `${name}-${size}.png`);
      await page.screenshot({ path: file });
      console.log(file);
    }
    await context.close();
  }
} finally {
  await browser.close();
  await stage.close();
}

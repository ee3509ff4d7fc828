/*
 * Opens real browser windows, first through `createWindow` and then through the installed program,
 * and steers them by way of their profile folder. That folder is what lasts from one start to the
 * next, so a window has to be closed completely before the same folder is used again.
 */
import { symlink } from 'node:fs/promises';
import path from 'node:path';
import type { Page } from '@playwright/test';
import { createWindow } from '../host/window';
import { browserWithoutScreen, InstalledProgram, lookAtWindow } from './harness/desktop';
import { expect, test } from './harness/test';

test.skip(process.platform === 'win32', 'the browser is wrapped in a shell script here');

/**
 * Runs inside the page, where these are the measures of the whole window with its frame.
 */
const outerSize = () => [outerWidth, outerHeight];

test('windows keep their sizes, and their stored data from start to start', async ({
  baseURL: url = '',
}) => {
  const testInfo = test.info();
  const profileFolder = testInfo.outputPath('profile');
  const browserPath = await browserWithoutScreen(testInfo.outputPath());

  const first = await createWindow({ browserPath, url, profileFolder });
  const { window } = await lookAtWindow(profileFolder);
  expect(await window.evaluate(outerSize)).toEqual([1366, 860]);

  const control = await window.context().newCDPSession(window);
  const { windowId } = await control.send('Browser.getWindowForTarget');
  // Smaller than is allowed: the window is brought back to 1024 by 700, a moment later, hence the
  // poll.
  const bounds = { width: 700, height: 500 };
  await control.send('Browser.setWindowBounds', { windowId, bounds });
  await expect.poll(() => window.evaluate(outerSize)).toEqual([1024, 700]);

  const opening = window.context().waitForEvent('page');
  // `void` keeps the new window from being handed back as the result of the evaluation.
  await window.evaluate(() => void open('/manifest.json', '_blank', 'width=200,height=200'));
  const child = await opening;
  await expect.poll(() => child.evaluate(outerSize)).toEqual([1100, 800]);
  await child.evaluate(() => localStorage.setItem('kept', 'yes'));
  expect(await window.evaluate(() => localStorage.getItem('kept'))).toBe('yes');
  const formerPages = 'http://127.0.0.1:1/';
  const openFormerPages = async (page: Page) => {
    // Nothing has to listen on that port, as the route answers with an empty page. The other port
    // makes it another origin with a storage of its own.
    await page.route(formerPages, (route) => route.fulfill({ contentType: 'text/html' }));
    await page.goto(formerPages);
  };
  await openFormerPages(child);
  await child.evaluate(() => localStorage.setItem('kept', 'from another port'));
  await child.close();
  await window.close();
  await first.closed;

  // As a crash leaves it, and then the computer gets another name.
  await symlink('another-computer-4711', path.join(profileFolder, 'SingletonLock'));
  // `origin` leaves off the slash at the end of the address.
  const formerAddresses = [new URL(formerPages).origin];
  const second = await createWindow({ browserPath, url, profileFolder, formerAddresses });
  const again = await lookAtWindow(profileFolder);
  expect(await again.window.evaluate(() => localStorage.getItem('kept'))).toBe('yes');
  await openFormerPages(again.window);
  // What was stored under the former address is cleared, while the same key under the present one
  // keeps "yes".
  await expect.poll(() => again.window.evaluate(() => localStorage.getItem('kept'))).toBeNull();
  await second.close();
  await second.closed;
});

let norvane: InstalledProgram | undefined;

// Nothing is installed in the first test, so there may be nothing to stop.
test.afterEach(() => norvane?.stop());

test('the program runs once, survives a crash and ends with its window', async () => {
  test.setTimeout(360_000);
  norvane = await InstalledProgram.install(test.info().outputPath());

  const crashing = norvane.start();
  const before = await lookAtWindow(norvane.profile);
  await expect(before.window).toHaveTitle('Norvane');
  // A second start while the first still runs ends at once without an error and opens no further
  // page.
  expect(await norvane.start().ended).toBe(0);
  expect(before.browser.contexts()[0]?.pages()).toHaveLength(1);
  const browserEnds = new Promise((resolve) => before.browser.once('disconnected', resolve));
  // SIGKILL cannot be caught, so the program has no chance to close its browser; the browser has
  // to end all the same.
  crashing.program.kill('SIGKILL');
  await browserEnds;

  const next = norvane.start();
  const { window } = await lookAtWindow(norvane.profile);
  await expect(window).toHaveTitle('Norvane');
  await window.close();
  expect(await next.ended).toBe(0);
});

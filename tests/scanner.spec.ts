/*
 * Plays a film of one code to Chromium's fake camera and checks what the scanner does with it. The
 * worker's launch options make the film before the browser starts. The test then runs a session
 * for several scans and one for a single scan, and compares both with the list of results on the
 * page.
 */
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { filmOfCode } from './harness/camera';
import { expect, signedInTest } from './harness/test';

/** A browser whose camera looks at a code. */
const test = signedInTest.extend({
  launchOptions: [
    async ({ launchOptions }, use) => {
      const folder = await mkdtemp(path.join(tmpdir(), 'norvane-camera-'));
      const film = path.join(folder, 'code.y4m');
      await filmOfCode('UPS211003', film);
      const args = [
        ...(launchOptions.args ?? []),
        '--use-fake-device-for-media-stream',
        '--use-fake-ui-for-media-stream',
        `--use-file-for-fake-video-capture=${film}`,
      ];
      // The browser lives while this call waits, so the folder with the film goes only after the
      // worker is done with it.
      await use({ ...launchOptions, args });
      await rm(folder, { recursive: true, force: true });
    },
    { scope: 'worker' },
  ],
});

test('the camera reads a code once, and closes with the first where that is asked', async ({
  page,
}) => {
  // Film, reader and page share the processor.
  test.slow();
  await page.goto('/specimens/scanner');
  await page.getByRole('button', { name: 'Scan several' }).click();
  const scanner = page.getByRole('dialog');
  await expect(page.getByText('Scanned: UPS211003')).toBeVisible({ timeout: 20_000 });
  await page.getByRole('button', { name: 'Done scanning' }).click();
  await expect(scanner).toHaveCount(0);
  await expect(page.getByRole('listitem').first()).toHaveText('UPS211003');

  // The earlier result stays in the list, so the second scan is measured as one entry more. This
  // time the dialog has to close without Done scanning.
  const before = await page.getByRole('listitem').count();
  await page.getByRole('button', { name: 'Scan one' }).click();
  await expect(page.getByRole('listitem')).toHaveCount(before + 1, { timeout: 20_000 });
  await expect(scanner).toHaveCount(0);
});

/*
 * Renders the drawing of the mark in a browser and saves a screenshot for each wanted file and
 * size. One page holds the drawing throughout; only its viewport changes between pictures.
 */
import { readFile } from 'node:fs/promises';
import path from 'node:path';
import { fileURLToPath } from 'node:url';
import { chromium } from '@playwright/test';
import { findWindowlessBrowser, quietFlags } from '../host/browser';

/** Makes every picture of the mark from its drawing. To be run after `assets/mark.svg` changed. */
const assets = fileURLToPath(new URL('../assets', import.meta.url));

const pictures: [file: string, size: number][] = [
  ['icon-only.png', 512],
  ['public/favicon.png', 64],
  ...[48, 72, 96, 128, 192, 256, 512].map((size): [string, number] => [
    `public/icons/icon-${size}.png`,
    size,
  ]),
];

const drawing = await readFile(path.join(assets, 'mark.svg'), 'utf8');
const browser = await chromium.launch({
  executablePath: findWindowlessBrowser(),
  args: quietFlags,
});
try {
  const page = await browser.newPage();
  await page.setContent(`<style>body { margin: 0 } svg { display: block }</style>${drawing}`);
  for (const [file, size] of pictures) {
    // The screenshot covers just the viewport, so this sets the size of the picture: 64 gives a
    // file of 64 by 64 pixels.
    await page.setViewportSize({ width: size, height: size });
    await page.screenshot({ path: path.join(assets, file) });
  }
} finally {
  await browser.close();
}

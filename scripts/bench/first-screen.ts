import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { type Browser, chromium } from '@playwright/test';
import { build } from 'vite';
import { quietFlags } from '../../host/browser';
import { type PageServer, startDistServer, stopStaticServer } from '../../host/page-server';
import { startSandbox } from '../../sandbox/server';
import { buildClient, projectFolder } from '../build-client';
import { ensureBrowser } from '../ensure-browser';

const rounds = 9;

interface Opening {
  usableMs: number;
  files: number;
  bytes: number;
}

async function open(browser: Browser, url: string): Promise<Opening> {
  const context = await browser.newContext({ viewport: { width: 1366, height: 860 } });
  const page = await context.newPage();
  await page.goto(url, { waitUntil: 'commit' });
  // Looked for at every frame, by the page's own clock.
  const usable = await page.waitForFunction(() => {
    const field = document.querySelector<HTMLInputElement>('input[type=password]');
    return field && field.offsetWidth > 0 && !field.disabled ? performance.now() : 0;
  });
  const usableMs = await usable.jsonValue();
  await page.waitForLoadState('networkidle');
  const loaded = await page.evaluate(() => {
    const own = (performance.getEntriesByType('resource') as PerformanceResourceTiming[]).filter(
      (entry) => entry.name.startsWith(location.origin),
    );
    return {
      files: own.length,
      bytes: own.reduce((sum, entry) => sum + entry.encodedBodySize, 0),
    };
  });
  await context.close();
  return { usableMs, ...loaded };
}

function median(values: number[]): number {
  return values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)] ?? Number.NaN;
}

/** From opening the page to a usable sign-in, beside a page with nothing but the toolkit. */
export default async function firstScreen(): Promise<void> {
  const folder = await mkdtemp(path.join(tmpdir(), 'norvane-bench-'));
  const sandbox = await startSandbox({ port: 0 });
  const browser = await chromium.launch({ executablePath: ensureBrowser(), args: quietFlags });
  const servers: PageServer[] = [];
  try {
    const ours = path.join(folder, 'client');
    const bare = path.join(folder, 'bare');
    await buildClient({ folder: ours, serviceUrl: sandbox.url });
    await build({
      root: path.join(projectFolder, 'scripts/bench/bare-page'),
      configFile: path.join(projectFolder, 'vite.config.ts'),
      publicDir: false,
      mode: 'production',
      logLevel: 'error',
      build: { outDir: bare },
    });
    const pages = { 'sign-in screen': ours, 'bare page': bare };
    const openings = new Map<string, Opening[]>();
    for (const [name, files] of Object.entries(pages)) {
      servers.push(await startDistServer(files, [0]));
      openings.set(name, []);
    }
    // In turns, so that whatever else the machine does falls on both.
    for (let round = 0; round < rounds; round += 1) {
      for (const [index, name] of [...openings.keys()].entries()) {
        openings.get(name)?.push(await open(browser, `${servers[index]?.url}/`));
      }
    }
    for (const [name, all] of openings) {
      const ms = median(all.map((opening) => opening.usableMs)).toFixed(0);
      const kilobytes = ((all[0]?.bytes ?? 0) / 1024).toFixed(0);
      console.log(
        `  ${name.padEnd(16)} usable after ${ms.padStart(5)} ms, loads ${kilobytes.padStart(5)} KB in ${all[0]?.files} files`,
      );
    }
  } finally {
    await browser.close();
    await Promise.all([sandbox.close(), ...servers.map(stopStaticServer)]);
    await rm(folder, { recursive: true, force: true });
  }
}

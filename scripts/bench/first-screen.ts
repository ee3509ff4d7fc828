/*
 * Compares how soon the sign-in can be used with how soon a bare toolkit page can. Both are built
 * into a temporary folder and served by a server of their own, while the sandbox stands in as the
 * client's service. `open` measures one visit, the rounds collect the visits by page name, and the
 * medians are set against that of the bare page. Whatever was started is closed and the folder
 * removed, also after a failure.
 */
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
import { median } from './parts/figures';

const rounds = 9;

interface Opening {
  usableMs: number;
  files: number;
  bytes: number;
}

async function open(browser: Browser, url: string): Promise<Opening> {
  // A new context has no cache or storage from earlier visits, so files are loaded afresh at each
  // opening.
  const context = await browser.newContext({ viewport: { width: 1366, height: 860 } });
  const page = await context.newPage();
  // Returns as soon as the navigation is committed, so the search for the field starts while the
  // page is still loading.
  await page.goto(url, { waitUntil: 'commit' });
  // Looked for at every frame, by the page's own clock.
  const usable = await page.waitForFunction(() => {
    const field = document.querySelector<HTMLInputElement>('input[type=password]');
    // `performance.now()` counts from the start of this page's navigation, so it is the wanted
    // time itself. The 0 is falsy and keeps the wait going.
    return field && field.offsetWidth > 0 && !field.disabled ? performance.now() : 0;
  });
  const usableMs = await usable.jsonValue();
  // Files that arrive after the field has become usable are counted too.
  await page.waitForLoadState('networkidle');
  const loaded = await page.evaluate(() => {
    // Files from the page's own address only; answers of the service at another origin stay out.
    // The document itself is not a resource entry, and `encodedBodySize` is the size before
    // unpacking, without headers.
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

/** From opening the page to a usable sign-in, beside a page with nothing but the toolkit. */
export default async function firstScreen(): Promise<void> {
  const folder = await mkdtemp(path.join(tmpdir(), 'norvane-bench-'));
  const sandbox = await startSandbox({ port: 0 });
  const browser = await chromium.launch({ executablePath: ensureBrowser(), args: quietFlags });
  // Stands outside the `try` so that `finally` can stop the servers that did start, even if a
  // later step fails.
  const servers: PageServer[] = [];
  try {
    const ours = path.join(folder, 'client');
    const bare = path.join(folder, 'bare');
    // The address of the sandbox goes into the build, so the sandbox has to run before it.
    await buildClient({ folder: ours, serviceUrl: sandbox.url });
    await build({
      root: path.join(projectFolder, 'scripts/bench/bare-page'),
      configFile: path.join(projectFolder, 'vite.config.ts'),
      publicDir: false,
      mode: 'production',
      logLevel: 'error',
      build: { outDir: bare },
    });
    // Started one after the other, because the next line tells client and bare page apart by their
    // position.
    for (const files of [ours, bare]) servers.push(await startDistServer(files, [0]));
    const [client, toolkit] = servers.map(({ url }) => url);
    const pages = {
      'bare page': `${toolkit}/`,
      'sign-in at /': `${client}/`,
      'sign-in at /login': `${client}/login`,
    };
    const openings = new Map<string, Opening[]>(Object.keys(pages).map((name) => [name, []]));
    // In turns, so that whatever else the machine does falls on all.
    for (let round = 0; round < rounds; round += 1) {
      for (const [name, url] of Object.entries(pages)) {
        openings.get(name)?.push(await open(browser, url));
      }
    }
    const usual = (name: string) =>
      median((openings.get(name) ?? []).map(({ usableMs }) => usableMs));
    // Size and number of files come from the first visit, times from the median of all. A median
    // of 900 ms beside 600 ms for the bare page prints 1.5 times.
    for (const [name, [first]] of openings) {
      const times = (usual(name) / usual('bare page')).toFixed(1);
      const kilobytes = ((first?.bytes ?? 0) / 1024).toFixed(0);
      console.log(
        `  ${name.padEnd(18)} usable after ${usual(name).toFixed(0).padStart(5)} ms, ${times} times the bare page (goal: 1.5), loads ${kilobytes.padStart(5)} KB in ${first?.files} files`,
      );
    }
  } finally {
    await browser.close();
    await Promise.all([sandbox.close(), ...servers.map(stopStaticServer)]);
    await rm(folder, { recursive: true, force: true });
  }
}

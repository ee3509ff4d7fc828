import { chromium, type Page } from '@playwright/test';
import { quietFlags } from '../../../host/browser';
import { signInToSandbox } from '../../../tests/harness/session';
import { raiseStage } from '../../../tests/harness/stage';
import { ensureBrowser } from '../../ensure-browser';

const user = 'bench';

/** Signed in on sample books, in a window of the usual size. */
export async function atTheDesk(
  work: (page: Page, service: BenchService) => Promise<void>,
): Promise<void> {
  const stage = await raiseStage();
  const browser = await chromium.launch({ executablePath: ensureBrowser(), args: quietFlags });
  try {
    const { storage } = await signInToSandbox(stage.sandboxUrl, user);
    const context = await browser.newContext({
      baseURL: stage.pageUrl,
      viewport: { width: 1366, height: 860 },
      reducedMotion: 'reduce',
      storageState: { cookies: [], origins: [{ origin: stage.pageUrl, localStorage: storage }] },
    });
    await context.addInitScript((address) => {
      Object.assign(globalThis, { norvaneServiceUrl: address });
    }, stage.sandboxUrl);
    const page = await context.newPage();
    await work(page, { slowDown: (path, delay) => slowDown(stage.sandboxUrl, path, delay) });
    // Lists may still be read behind a form.
    await page.unrouteAll({ behavior: 'ignoreErrors' });
  } finally {
    await browser.close();
    await stage.close();
  }
}

export interface BenchService {
  /** Has it answer a path late from now on, by so many milliseconds. */
  slowDown: (path: string, delay: number) => Promise<void>;
}

async function slowDown(service: string, path: string, delay: number): Promise<void> {
  await fetch(`${service}/_sandbox/next`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ user, path, answer: { delay }, times: 10_000 }),
  });
}

/** From a press until what it leads to is in sight, by the page's own clock. */
export async function timeUntil(
  page: Page,
  press: () => Promise<void>,
  selector: string,
  text = '',
): Promise<number> {
  const start = await page.evaluate(() => performance.now());
  await press();
  const end = await page.waitForFunction(
    ([wanted, told]) => {
      const element = document.querySelector(wanted);
      const isThere = element?.checkVisibility({ visibilityProperty: true });
      return isThere && element?.textContent.includes(told) && performance.now();
    },
    [selector, text] as const,
  );
  return Number(await end.jsonValue()) - start;
}

/** Types into the field that has the focus, and tells how long each key waited for its frame. */
export async function timesOfKeys(page: Page, keys: string): Promise<number[]> {
  const times = await page.evaluateHandle(() => {
    const waited: number[] = [];
    addEventListener(
      'keydown',
      () => {
        const start = performance.now();
        requestAnimationFrame(() => setTimeout(() => waited.push(performance.now() - start)));
      },
      true,
    );
    return waited;
  });
  for (const key of keys) await page.keyboard.press(key, { delay: 30 });
  await page.waitForTimeout(100);
  return times.jsonValue();
}

/** Answers a list of the service with as many records as wanted, made of one. */
export async function fillList(page: Page, path: string, total: number): Promise<void> {
  await page.route(
    ({ pathname }) => pathname === `/api/v1/${path}`,
    async (route) => {
      if (route.request().method() !== 'GET') return route.fallback();
      const { searchParams } = new URL(route.request().url());
      const size = Number(searchParams.get('per_page') ?? 25);
      const number = Number(searchParams.get('page') ?? 1);
      const response = await route.fetch();
      const answer = await response.json();
      const [sample] = answer.data;
      const offset = (number - 1) * size;
      const data = Array.from({ length: Math.min(size, total - offset) }, (_, index) => ({
        ...sample,
        id: 1_000_000 + offset + index,
      }));
      const last_page = Math.ceil(total / size);
      const meta = { ...answer.meta, total, page: number, per_page: size, last_page, offset };
      await route.fulfill({ response, json: { ...answer, data, meta } });
    },
  );
}

export interface LongList {
  /** What the service is asked for, as a pattern, and where its answer has the list. */
  path: string;
  list?: string;
  rows: number;
}

/** Makes the list in an answer of the service as long as wanted, of the few rows that it has. */
export async function lengthenAnswer(page: Page, { path, list, rows }: LongList): Promise<void> {
  let long: string | undefined;
  await page.route(new RegExp(`/api/v1/${path}(\\?|$)`), async (route) => {
    const response = await route.fetch();
    long ??= lengthened(await response.text(), list, rows);
    await route.fulfill({ response, body: long });
  });
}

function lengthened(answer: string, list: string | undefined, rows: number): string {
  const { data, ...envelope } = JSON.parse(answer);
  const few = list ? data[list] : data;
  const many = Array.from({ length: rows }, (_, index) => ({
    ...few[index % few.length],
    id: index + 1,
  }));
  return JSON.stringify({ ...envelope, data: list ? { ...data, [list]: many } : many });
}

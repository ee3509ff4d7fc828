import { randomUUID } from 'node:crypto';
import { test as base } from '@playwright/test';
import type { ScriptedAnswer } from '../../sandbox/script';
import { clockOffset, moveClock } from './day';
import { type SampleSession, signInToSandbox } from './session';
import { readBeforeAnswering } from './typing';

export { expect } from '@playwright/test';

export interface SandboxControl {
  url: string;
  /** Scripts how the sandbox meets the next request of this test's user for a path. */
  next(
    path: string,
    answer: ScriptedAnswer,
    options?: { method?: string; times?: number },
  ): Promise<void>;
  /** What this test's user has sent so far, to one path or to all. */
  requests(path?: string): Promise<SentRequest[]>;
}

interface SentRequest {
  method: string;
  path: string;
  query: Record<string, string>;
  body?: unknown;
}

interface Fixtures {
  /**
   * The service that the client talks to: the sandbox of the whole run. A test that stops the
   * service, or needs one all for itself, extends this fixture with a sandbox of its own.
   */
  serviceUrl: string;
  /** A user of the test's own; the books that belong to it are nobody else's. */
  userCode: string;
  sandbox: SandboxControl;
  /** Asked for by a test that starts signed in, with the first firm and its current year open. */
  signedIn: SampleSession;
}

function setting(name: string): string {
  const value = process.env[name];
  if (!value) throw new Error(`${name} is set by the global set-up of the browser flows.`);
  return value;
}

export const test = base.extend<Fixtures>({
  // biome-ignore lint/correctness/noEmptyPattern: Playwright reads the fixtures a function needs here.
  baseURL: async ({}, use) => use(setting('NORVANE_TEST_PAGES')),

  // biome-ignore lint/correctness/noEmptyPattern: as above.
  serviceUrl: async ({}, use) => use(setting('NORVANE_TEST_SANDBOX')),

  context: async ({ context, serviceUrl }, use) => {
    context.on('page', readBeforeAnswering);
    await context.addInitScript(moveClock, clockOffset());
    await context.addInitScript((address) => {
      Object.assign(globalThis, { norvaneServiceUrl: address });
    }, serviceUrl);
    await use(context);
  },

  // biome-ignore lint/correctness/noEmptyPattern: as above.
  userCode: async ({}, use) => use(`t-${randomUUID().slice(0, 13)}`),

  sandbox: async ({ serviceUrl, userCode }, use) => {
    await use({
      url: serviceUrl,
      async next(path, answer, options = {}) {
        const response = await fetch(`${serviceUrl}/_sandbox/next`, {
          method: 'POST',
          headers: { 'Content-Type': 'application/json' },
          body: JSON.stringify({ user: userCode, path, answer, ...options }),
        });
        if (!response.ok) throw new Error(`The sandbox did not take the answer for ${path}.`);
      },
      async requests(path) {
        const response = await fetch(`${serviceUrl}/_sandbox/requests?user=${userCode}`);
        const { data } = (await response.json()) as { data: SentRequest[] };
        return data.filter((request) => path === undefined || request.path === path);
      },
    });
  },

  signedIn: async ({ context, baseURL, sandbox, userCode }, use) => {
    const { session, storage } = await signInToSandbox(sandbox.url, userCode);
    await context.setStorageState({
      cookies: [],
      origins: [{ origin: baseURL ?? '', localStorage: storage }],
    });
    await use(session);
  },
});

/** For flows that all start signed in: `import { signedInTest as test } from './harness/test'`. */
export const signedInTest = test.extend({
  page: async ({ page, signedIn: _ }, use) => use(page),
});

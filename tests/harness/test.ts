import { randomUUID } from 'node:crypto';
import { test as base } from '@playwright/test';
import { type SampleSession, signInToSandbox } from './session';

export { expect } from '@playwright/test';

export interface ScriptedAnswer {
  status?: number;
  body?: unknown;
  /** Milliseconds until the answer goes out. */
  delay?: number;
  /** The connection ends without an answer. */
  drop?: boolean;
  /** An answer without a body. */
  empty?: boolean;
}

export interface SandboxControl {
  url: string;
  /** Scripts how the sandbox meets the next request of this test's user for a path. */
  next(
    path: string,
    answer: ScriptedAnswer,
    options?: { method?: string; times?: number },
  ): Promise<void>;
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
    await context.addInitScript((address) => {
      Object.assign(globalThis, { norvaneServiceUrl: address });
    }, serviceUrl);
    await use(context);
  },

  // biome-ignore lint/correctness/noEmptyPattern: as above.
  userCode: async ({}, use) => use(`T-${randomUUID().slice(0, 13)}`),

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

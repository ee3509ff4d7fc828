import { defineConfig } from '@playwright/test';
import { findWindowlessBrowser, quietFlags } from './host/browser';
import { clockOffset, moveClock } from './tests/harness/day';

// Two runs at the same moment must not clear each other's traces. The workers inherit the name.
process.env.NORVANE_TEST_RUN ??= String(process.pid);

// The sandbox and the flows; each page hears of it from its context.
moveClock(clockOffset());

export default defineConfig({
  testDir: 'tests',
  outputDir: `test-results/${process.env.NORVANE_TEST_RUN}`,
  globalSetup: './tests/harness/global-setup.ts',
  fullyParallel: true,
  forbidOnly: !!process.env.CI,
  // A browser takes more than one core: with one for each, flows wait for each other.
  workers: process.env.CI ? '75%' : '50%',
  reporter: process.env.CI ? [['dot']] : [['list']],
  // Long enough for the longest flow on a machine that has other work too.
  timeout: 60_000,
  expect: { timeout: 10_000 },
  use: {
    viewport: { width: 1366, height: 860 },
    locale: 'en-IN',
    timezoneId: 'Asia/Kolkata',
    colorScheme: 'light',
    reducedMotion: 'reduce',
    // Recording every flow would cost a quarter of the time: `--trace on` shows one that fails.
    trace: 'on-first-retry',
    screenshot: 'only-on-failure',
    launchOptions: { executablePath: findWindowlessBrowser(), args: quietFlags },
  },
});

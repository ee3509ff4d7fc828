import { defineConfig } from '@playwright/test';
import { findWindowlessBrowser, quietFlags } from './host/browser';

// Two runs at the same moment must not clear each other's traces. The workers inherit the name.
process.env.NORVANE_TEST_RUN ??= String(process.pid);

export default defineConfig({
  testDir: 'tests',
  outputDir: `test-results/${process.env.NORVANE_TEST_RUN}`,
  globalSetup: './tests/harness/global-setup.ts',
  fullyParallel: true,
  forbidOnly: !!process.env.CI,
  workers: process.env.CI ? '100%' : '50%',
  reporter: process.env.CI ? [['dot']] : [['list']],
  timeout: 30_000,
  expect: { timeout: 7_000 },
  use: {
    viewport: { width: 1366, height: 860 },
    locale: 'en-IN',
    timezoneId: 'Asia/Kolkata',
    colorScheme: 'light',
    reducedMotion: 'reduce',
    trace: 'retain-on-failure',
    launchOptions: { executablePath: findWindowlessBrowser(), args: quietFlags },
  },
});

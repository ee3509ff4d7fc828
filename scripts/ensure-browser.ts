import { spawnSync } from 'node:child_process';
import { findBrowser, findWindowlessBrowser } from '../host/browser';

function apt(...args: string[]): void {
  spawnSync('apt-get', args, {
    stdio: ['ignore', 'ignore', 'inherit'],
    env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
  });
}

const mayInstall = process.platform === 'linux' && process.getuid?.() === 0;

function install(name: string): void {
  console.log(`Installing ${name} ...`);
  apt('update', '-qq');
  apt('install', '-y', '-qq', '--no-install-recommends', name);
}

/** The browser to use. Where it may, on Debian and as root, this installs a missing one. */
export function ensureBrowser(): string {
  const found = findBrowser();
  if (found) return found;
  if (process.env.NORVANE_BROWSER) {
    throw new Error(`NORVANE_BROWSER names no file: ${process.env.NORVANE_BROWSER}`);
  }
  if (mayInstall) install('chromium');
  const installed = findBrowser();
  if (installed) return installed;
  throw new Error(
    'Norvane needs a browser of the Chromium family. Install Chromium, Chrome or Edge ' +
      '(Debian, Ubuntu: sudo apt install chromium), or name one in NORVANE_BROWSER.',
  );
}

/** The flows also run in the ordinary browser; its build without windows only makes them quick. */
export function ensureTestBrowsers(): void {
  const browser = ensureBrowser();
  if (mayInstall && findWindowlessBrowser() === browser && !process.env.NORVANE_BROWSER) {
    install('chromium-headless-shell');
  }
}

import { spawnSync } from 'node:child_process';
import { findBrowser } from '../host/browser';

function apt(...args: string[]): void {
  spawnSync('apt-get', args, {
    stdio: ['ignore', 'ignore', 'inherit'],
    env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
  });
}

/** The browser to use. Where it may, on Debian and as root, this installs a missing one. */
export function ensureBrowser(): string {
  const found = findBrowser();
  if (found) return found;
  if (process.env.NORVANE_BROWSER) {
    throw new Error(`NORVANE_BROWSER names no file: ${process.env.NORVANE_BROWSER}`);
  }
  if (process.platform === 'linux' && process.getuid?.() === 0) {
    console.log('Installing Chromium ...');
    apt('update', '-qq');
    apt('install', '-y', '-qq', '--no-install-recommends', 'chromium');
  }
  const installed = findBrowser();
  if (installed) return installed;
  throw new Error(
    'Norvane needs a browser of the Chromium family. Install Chromium, Chrome or Edge ' +
      '(Debian, Ubuntu: sudo apt install chromium), or name one in NORVANE_BROWSER.',
  );
}

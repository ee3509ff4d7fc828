import { spawn } from 'node:child_process';
import { mkdir, readlink, rm, writeFile } from 'node:fs/promises';
import { hostname } from 'node:os';
import path from 'node:path';
import { type Browser, type CDPSession, launch, type Protocol, type Target } from 'puppeteer-core';
import { privilegeFlags, quietFlags } from './browser';

export interface Size {
  width: number;
  height: number;
}

const mainWindowSize: Size = { width: 1366, height: 860 };
const smallestMainWindow: Size = { width: 1024, height: 700 };
const childWindowSize: Size = { width: 1100, height: 800 };

export interface WindowOptions {
  browserPath: string;
  /** The address that the main window shows. */
  url: string;
  /** Where the pages' stored data lives from one start to the next. */
  profileFolder: string;
  /** Other addresses, whose stored data is to go. */
  formerAddresses?: readonly string[];
}

export interface AppWindow {
  /** Brings the main window forward, or a new one where it has been closed. */
  bringForward(): Promise<void>;
  /** Closes every window; stored data is on disk afterwards. */
  close(): Promise<void>;
  /** Settles when the last window has closed, whoever closed it. */
  closed: Promise<void>;
}

/** How long a window must keep its size before it is corrected: nobody fights the user's mouse. */
const restMs = 250;

/**
 * The browser's own offers (to save a password, an address, a card) and its note on each download would
 * cover the books.
 */
const quietPreferences = {
  credentials_enable_service: false,
  autofill: { profile_enabled: false, credit_card_enabled: false },
  download_bubble: { partial_view_enabled: false },
};

async function prepareProfile(folder: string): Promise<void> {
  const preferences = path.join(folder, 'Default', 'Preferences');
  await mkdir(path.dirname(preferences), { recursive: true, mode: 0o700 });
  await writeFile(preferences, JSON.stringify(quietPreferences), { flag: 'wx' }).catch(
    (error: NodeJS.ErrnoException) => {
      if (error.code !== 'EEXIST') throw error;
    },
  );
  await dropForeignLock(path.join(folder, 'SingletonLock'));
}

/**
 * After a crash the browser takes its profile back, unless the lock names another computer. In some
 * networks that is this one under its last name; that nobody else runs the program is known already.
 */
async function dropForeignLock(lock: string): Promise<void> {
  const holder = await readlink(lock).catch(() => '');
  const [, computer] = /^(.*)-\d+$/.exec(holder) ?? [];
  if (computer !== undefined && computer !== hostname()) await rm(lock, { force: true });
}

/**
 * The one place that knows what a window is made of: the user's own browser in its app mode. The
 * host steers windows over a pipe that no other program can reach, and never touches the page.
 */
export async function createWindow(options: WindowOptions): Promise<AppWindow> {
  await prepareProfile(options.profileFolder);
  const args = [
    `--app=${options.url}`,
    `--user-data-dir=${options.profileFolder}`,
    `--window-size=${mainWindowSize.width},${mainWindowSize.height}`,
    '--class=Norvane',
    '--disable-popup-blocking',
    '--hide-crash-restore-bubble',
    '--disable-features=Translate',
    ...quietFlags,
    ...privilegeFlags,
  ];
  const browser = await launch({
    executablePath: options.browserPath,
    pipe: true,
    defaultViewport: null,
    waitForInitialPage: false,
    // Its own set of flags is made for tests: it announces automation and weakens stored passwords.
    ignoreDefaultArgs: true,
    handleSIGINT: false,
    handleSIGTERM: false,
    handleSIGHUP: false,
    args,
  });
  // Only the end of its process tells that the browser has written all stored data.
  const closed = new Promise<void>((resolve) => browser.process()?.once('exit', () => resolve()));
  const windows = new Windows(browser, options.formerAddresses ?? [], () => {
    // Started again on the same profile, the browser hands over to the one that runs, and ends.
    spawn(options.browserPath, args, { stdio: 'ignore' }).unref();
  });
  return {
    bringForward: () => windows.bringForward(),
    close: () => browser.close(),
    closed,
  };
}

class Windows {
  #browser: Browser;
  #formerAddresses: readonly string[];
  #openMain: () => void;
  #main: Target | undefined;

  constructor(browser: Browser, formerAddresses: readonly string[], openMain: () => void) {
    this.#browser = browser;
    this.#formerAddresses = formerAddresses;
    this.#openMain = openMain;
    browser.on('targetcreated', (target) => this.#opened(target));
    browser.on('targetdestroyed', (target) => this.#gone(target));
    for (const target of browser.targets()) this.#opened(target);
  }

  #pages(): Target[] {
    return this.#browser.targets().filter((target) => target.type() === 'page');
  }

  #opened(target: Target): void {
    if (target.type() !== 'page') return;
    const isMain = !this.#main && !target.opener();
    if (isMain) this.#main = target;
    void unlessClosed(async () => {
      const session = await target.createCDPSession();
      if (isMain) {
        // In the session that is there already: with one more, the program would not end with its window.
        for (const origin of this.#formerAddresses) {
          await session.send('Storage.clearDataForOrigin', { origin, storageTypes: 'all' });
        }
        await keepLargeEnough(session);
      } else await setBounds(session, childWindowSize);
    });
  }

  #gone(target: Target): void {
    if (target === this.#main) this.#main = undefined;
    // Some systems keep a browser running without a window.
    if (target.type() === 'page' && this.#pages().length === 0) void this.#browser.close();
  }

  async bringForward(): Promise<void> {
    const target = this.#main;
    if (!target) return this.#openMain();
    await unlessClosed(async () => {
      const session = await target.createCDPSession();
      const { bounds } = await session.send('Browser.getWindowForTarget');
      if (bounds.windowState === 'minimized') await setBounds(session, { windowState: 'normal' });
      await session.send('Page.bringToFront');
      await session.detach();
    });
  }
}

async function setBounds(session: CDPSession, bounds: Protocol.Browser.Bounds): Promise<void> {
  const { windowId } = await session.send('Browser.getWindowForTarget');
  await session.send('Browser.setWindowBounds', { windowId, bounds });
}

async function keepLargeEnough(session: CDPSession): Promise<void> {
  let rest: NodeJS.Timeout | undefined;
  session.on('Page.frameResized', () => {
    clearTimeout(rest);
    rest = setTimeout(() => void unlessClosed(() => enlarge(session)), restMs);
  });
  await session.send('Page.enable');
  // It may have been made smaller before anybody listened.
  await enlarge(session);
}

async function enlarge(session: CDPSession): Promise<void> {
  const { bounds } = await session.send('Browser.getWindowForTarget');
  const { width = 0, height = 0, windowState } = bounds;
  const isSmall = width < smallestMainWindow.width || height < smallestMainWindow.height;
  if (windowState !== 'normal' || !isSmall) return;
  await setBounds(session, {
    width: Math.max(width, smallestMainWindow.width),
    height: Math.max(height, smallestMainWindow.height),
  });
}

/** A window may close at any moment; what was to be done to it then needs no doing. */
async function unlessClosed(work: () => Promise<void>): Promise<void> {
  await work().catch((error: Error) => {
    if (!/closed|not found|no target/i.test(error.message)) throw error;
  });
}

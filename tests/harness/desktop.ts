import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { cp, mkdir, readFile, symlink, writeFile } from 'node:fs/promises';
import path from 'node:path';
import { type Browser, chromium, expect, type Page } from '@playwright/test';
import { findBrowser } from '../../host/browser';
import { projectFolder } from '../../scripts/build-client';

/**
 * Stands in for the user's browser: the same program, without a screen, and with a door through
 * which a test can look at the windows that the host has opened.
 */
export async function browserWithoutScreen(folder: string): Promise<string> {
  const file = path.join(folder, 'browser');
  const command = `exec '${findBrowser()}' --headless=new --remote-debugging-port=0 "$@"`;
  await writeFile(file, `#!/bin/sh\n${command}\n`, { mode: 0o755 });
  return file;
}

/** Waits for the main window of a profile. */
export async function lookAtWindow(profile: string): Promise<{ browser: Browser; window: Page }> {
  let browser: Browser | undefined;
  await expect(async () => {
    const [port] = (await readFile(path.join(profile, 'DevToolsActivePort'), 'utf8')).split('\n');
    browser = await chromium.connectOverCDP(`http://127.0.0.1:${port}`);
    expect(browser.contexts()[0]?.pages()).toHaveLength(1);
    // The program is built at its first start, which takes a while on a machine that has other work too.
  }).toPass({ timeout: 150_000 });
  const window = browser?.contexts()[0]?.pages()[0];
  if (!browser || !window) throw new Error('The window has closed again.');
  return { browser, window };
}

const sources = ['assets', 'host', 'sandbox', 'scripts', 'src', 'index.html', 'package.json'];
const settings = ['tsconfig.json', 'tsconfig.node.json', 'vite.config.ts'];

/** The whole program in a place of its own, for a user who has nothing yet. */
export class InstalledProgram {
  readonly #env: NodeJS.ProcessEnv;
  readonly #running = new Set<ChildProcess>();

  private constructor(
    readonly folder: string,
    browser: string,
  ) {
    this.#env = {
      ...process.env,
      HOME: path.join(folder, 'home'),
      XDG_DATA_HOME: path.join(folder, 'home'),
      DISPLAY: ':none',
      NORVANE_BROWSER: browser,
    };
    delete this.#env.NORVANE_SERVICE_URL;
  }

  static async install(folder: string): Promise<InstalledProgram> {
    for (const name of [...sources, ...settings]) {
      await cp(path.join(projectFolder, name), path.join(folder, name), { recursive: true });
    }
    await symlink(path.join(projectFolder, 'node_modules'), path.join(folder, 'node_modules'));
    await mkdir(path.join(folder, 'home'));
    return new InstalledProgram(folder, await browserWithoutScreen(folder));
  }

  get profile(): string {
    const ofSystem =
      process.platform === 'darwin' ? 'Library/Application Support/Norvane' : 'norvane';
    return path.join(this.folder, 'home', ofSystem, 'persist-norvane');
  }

  start() {
    const program = spawn(process.execPath, ['--import', 'tsx', 'scripts/start.ts'], {
      cwd: this.folder,
      env: this.#env,
      stdio: ['ignore', 'pipe', 'inherit'],
    });
    this.#running.add(program);
    const ended = once(program, 'exit').then(([status]) => {
      this.#running.delete(program);
      return status as number | null;
    });
    return { program, ended };
  }

  /** Ends what a failed test has left running; the browser goes with its host. */
  stop(): void {
    for (const program of this.#running) program.kill('SIGKILL');
  }
}

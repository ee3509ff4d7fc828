import { accessSync, constants, existsSync } from 'node:fs';
import path from 'node:path';

/** Names under which the browsers of the Chromium family are found on PATH. */
const commandNames = [
  'chromium',
  'chromium-browser',
  'google-chrome-stable',
  'google-chrome',
  'microsoft-edge-stable',
  'microsoft-edge',
  'brave-browser',
  'vivaldi-stable',
];

const macApps = ['Google Chrome', 'Microsoft Edge', 'Chromium', 'Brave Browser', 'Vivaldi'];

const windowsPrograms = [
  'Google\\Chrome\\Application\\chrome.exe',
  'Microsoft\\Edge\\Application\\msedge.exe',
  'Chromium\\Application\\chrome.exe',
  'BraveSoftware\\Brave-Browser\\Application\\brave.exe',
  'Vivaldi\\Application\\vivaldi.exe',
];

function onPath(names: string[], env: NodeJS.ProcessEnv): string[] {
  const folders = (env.PATH ?? '').split(path.delimiter).filter(Boolean);
  return names.flatMap((name) => folders.map((folder) => path.join(folder, name)));
}

function candidates(env: NodeJS.ProcessEnv): string[] {
  if (process.platform === 'darwin') {
    const folders = ['/Applications', path.join(env.HOME ?? '', 'Applications')];
    return folders.flatMap((folder) =>
      macApps.map((app) => path.join(folder, `${app}.app/Contents/MacOS/${app}`)),
    );
  }
  if (process.platform === 'win32') {
    const folders = [env.PROGRAMFILES, env['PROGRAMFILES(X86)'], env.LOCALAPPDATA];
    return folders.flatMap((folder) =>
      folder ? windowsPrograms.map((program) => path.join(folder, program)) : [],
    );
  }
  return onPath(commandNames, env);
}

function isProgram(file: string): boolean {
  try {
    accessSync(file, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}

/** The Chromium-family browser that the user has, or the one named in NORVANE_BROWSER. */
export function findBrowser(env: NodeJS.ProcessEnv = process.env): string | undefined {
  const named = env.NORVANE_BROWSER;
  if (named) return existsSync(named) ? named : undefined;
  return candidates(env).find(isProgram);
}

/** For flows and pictures: a build without windows, where there is one, starts three times as fast. */
export function findWindowlessBrowser(env: NodeJS.ProcessEnv = process.env): string | undefined {
  const shell = env.NORVANE_BROWSER
    ? undefined
    : onPath(['chromium-headless-shell'], env).find(isProgram);
  return shell ?? findBrowser(env);
}

/** The browser refuses to start as root otherwise; everybody else keeps its protection. */
export const privilegeFlags = process.getuid?.() === 0 ? ['--no-sandbox'] : [];

/** The program runs on the user's own books alone: the browser's services for browsing stay off. */
export const quietFlags = [
  '--disable-background-networking',
  '--disable-component-update',
  '--disable-sync',
  '--no-first-run',
  '--no-default-browser-check',
];

import { readJson, readText, removeStoredByPrefix } from './storage';

/** The last good answer of every read, shown when a later read fails. */

const prefix = 'nv_cache_';

/**
 * Browsers grant an origin some five million characters. The copies take half at most, so that a
 * session, a setting or a draft always finds room.
 */
const budget = 2_500_000;

/** What takes more characters need not be written out to find that there is no room for it. */
export const longestCopy = budget;

/** The firm's logins elsewhere. Whatever the service tells of them, none of it stays on the device. */
const neverKept = /\/firm\/(gst-portal|email-settings|whatsapp-settings)(\?|$)/;

let stored: number | undefined;

/** Counted once: measuring every copy at every read would grow with the number of copies. */
function storedLength(): number {
  const keys = Object.keys(localStorage).filter((key) => key.startsWith(prefix));
  return keys.reduce((sum, key) => sum + (readText(key)?.length ?? 0), 0);
}

export function copyKey(pathAndQuery: string): string {
  return prefix + pathAndQuery.replace(/\W/g, '_');
}

export function readCopy(pathAndQuery: string): unknown {
  return readJson(copyKey(pathAndQuery));
}

export function saveCopy(pathAndQuery: string, payload: unknown): void {
  if (neverKept.test(pathAndQuery)) return;
  const text = JSON.stringify(payload);
  if (text === undefined || text.length > budget) return;
  const key = copyKey(pathAndQuery);
  try {
    stored ??= storedLength();
    stored += text.length - (localStorage.getItem(key)?.length ?? 0);
    if (stored > budget) {
      dropCopies();
      stored = text.length;
    }
    localStorage.setItem(key, text);
  } catch {
    // Best effort: the caller has the fresh answer.
  }
}

/** All of them, or those of the addresses that begin in this way. */
export function dropCopies(pathAndQuery = ''): void {
  if (removeStoredByPrefix(copyKey(pathAndQuery))) stored = undefined;
}

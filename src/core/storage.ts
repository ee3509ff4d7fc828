import { parseJson } from './json';

/**
 * The window's persistent storage, which may be missing, full or hold what an older version left.
 * None of that is an error for a screen: an unreadable text counts as absent, a refused write is
 * passed over.
 */

export function readText(key: string): string | null {
  try {
    return localStorage.getItem(key);
  } catch {
    return null;
  }
}

/** Answers whether the text was kept. Where storage is full or closed, only the window has it. */
export function writeText(key: string, text: string): boolean {
  try {
    localStorage.setItem(key, text);
    return true;
  } catch {
    return false;
  }
}

export function readJson(key: string): unknown {
  return parseJson(readText(key));
}

export function writeJson(key: string, value: unknown): boolean {
  return writeText(key, JSON.stringify(value));
}

export function removeStored(...keys: string[]): void {
  try {
    for (const key of keys) localStorage.removeItem(key);
  } catch {
    // Nothing was stored there either.
  }
}

/** Answers whether there were any. */
export function removeStoredByPrefix(prefix: string): boolean {
  try {
    const keys = Object.keys(localStorage).filter((key) => key.startsWith(prefix));
    removeStored(...keys);
    return keys.length > 0;
  } catch {
    // Nothing was stored there either.
    return false;
  }
}

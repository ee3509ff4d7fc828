import { readText, removeStored, writeText } from './storage';

/**
 * What the browser keeps of the signed-in user. The choices of the device (tabs, quick actions, view
 * modes) and unfinished firm drafts outlive the sign-in.
 */

function ofUser(key: string): boolean {
  return /^nv_(cache_|user|auth|firm|perm|selected_fy$)/.test(key) || /firm_setting/i.test(key);
}

function ofUserThisRun(key: string): boolean {
  return key.startsWith('nv_') || /firm|setting/i.test(key);
}

function removeWhere(storage: () => Storage, matches: (key: string) => boolean): void {
  try {
    const store = storage();
    for (const key of Object.keys(store).filter(matches)) store.removeItem(key);
  } catch {
    // A store that refuses holds nothing that could be left behind.
  }
}

export function clearUserStorage(): void {
  userData.forget();
  removeWhere(() => localStorage, ofUser);
  removeWhere(() => sessionStorage, ofUserThisRun);
}

const known = new Map<string, string>();

/**
 * What is stored of the user and the open firm, as this window knows it. All windows share the storage. After a
 * sign-out in another one, or while that has other books open, this one goes on with what it knew last: whatever
 * stands half entered here belongs to its own books.
 */
export const userData = {
  /** Whether what is stored is still that of this window. The service client knows for whom it speaks. */
  ownsStorage: () => true,
  read(key: string): string | null {
    const text = userData.ownsStorage() ? readText(key) : null;
    if (text !== null) known.set(key, text);
    return known.get(key) ?? null;
  },
  /** A text is kept as it stands. */
  write(key: string, value: unknown): void {
    const text = typeof value === 'string' ? value : JSON.stringify(value);
    known.set(key, text);
    if (userData.ownsStorage()) writeText(key, text);
  },
  remove(...keys: string[]): void {
    for (const key of keys) known.delete(key);
    if (userData.ownsStorage()) removeStored(...keys);
  },
  /** The window has another user. */
  forget(): void {
    known.clear();
  },
};

/** A text that lives as long as the window. */
export const windowText = {
  read(key: string): string {
    try {
      return sessionStorage.getItem(key) ?? '';
    } catch {
      return '';
    }
  },
  write(key: string, text: string): void {
    try {
      sessionStorage.setItem(key, text);
    } catch {
      // The notification that goes with the text still reaches the open screen.
    }
  },
  remove(key: string): void {
    try {
      sessionStorage.removeItem(key);
    } catch {
      // Nothing was kept either.
    }
  },
};

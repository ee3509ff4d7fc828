/** A JSON object that is not a list. Every record of the service is one. */
export type JsonRecord = Record<string, unknown>;

export function isRecord(value: unknown): value is JsonRecord {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

/** The value itself, or a record without members where it is none. */
export function recordOf(value: unknown): JsonRecord {
  return isRecord(value) ? value : {};
}

/**
 * The value that a text tells; none for an empty or unreadable text. `revive` is asked for each value in it, the
 * innermost first.
 */
export function parseJson(text: string | null, revive?: (name: string, value: unknown) => unknown) {
  if (!text) return undefined;
  try {
    return JSON.parse(text, revive) as unknown;
  } catch {
    return undefined;
  }
}

/**
 * The first of a record's lists that holds anything. Some are kept as JSON text, whole or entry by entry;
 * what cannot be read stands as undefined in its place. A record is a list of one.
 */
export function firstFilledList(...stored: unknown[]): unknown[] {
  return stored.map(readList).find((list) => list.length > 0) ?? [];
}

function readList(stored: unknown): unknown[] {
  const read = (value: unknown) => (typeof value === 'string' ? parseJson(value) : value);
  const list = read(stored);
  if (Array.isArray(list)) return list.map(read);
  if (isRecord(list)) return Object.keys(list).length > 0 ? [list] : [];
  const isBroken = list === undefined && typeof stored === 'string' && stored.trim() !== '';
  return isBroken ? [undefined] : [];
}

import { isRecord, type JsonRecord } from './json';
import type { RecordId } from './record-id';

/**
 * Readers for the answers of the service. Its endpoints wrap their lists differently, and a list
 * that `apiClient.get` has paged carries `data` and `meta` members of its own.
 */

export interface Location {
  id: RecordId;
  location_name: string;
  parent_id?: number | string | null;
}

/**
 * The text of a field; empty for everything that has none, and for a date that was never filled. A switch
 * is 1 or 0, also where an answer tells it as true or false.
 */
export function textOf(value: unknown): string {
  if (typeof value === 'boolean') return value ? '1' : '0';
  const text = value === null || value === undefined ? '' : String(value).trim();
  return text.startsWith('0000-00-00') ? '' : text;
}

/** Whether a mark is set; some answers write "0" for one that is not. */
export function isMarked(value: unknown): boolean {
  return !['', '0', 'false'].includes(textOf(value));
}

/** A zero is something: a discount of 0 is a discount. Of a price, see `firstNotZero`. */
export function isFilled(value: unknown): boolean {
  return textOf(value) !== '';
}

/** The trimmed text of the first of these fields that is not blank. */
export function firstFilled(row: object | null | undefined, fields: readonly string[]): string {
  for (const field of fields) {
    const text = textOf((row as JsonRecord | null | undefined)?.[field]);
    if (text) return text;
  }
  return '';
}

function memberOf(value: unknown, name: string): unknown {
  return typeof value === 'object' && value !== null ? (value as JsonRecord)[name] : undefined;
}

const itself = '';

/**
 * The first list among the places of an answer: each a dotted path, empty for the answer itself. A null among its
 * rows tells of none.
 */
export function firstList(answer: unknown, places: readonly string[]): unknown[] {
  for (const place of places) {
    const found = place === itself ? answer : place.split('.').reduce(memberOf, answer);
    if (Array.isArray(found)) {
      return found.includes(null) ? found.filter((row) => row !== null) : found;
    }
  }
  return [];
}

/** The same, with whatever else is no record left out. */
export function recordsIn(answer: unknown, places: readonly string[]): JsonRecord[] {
  return firstList(answer, places).filter(isRecord);
}

export function listRows<T = JsonRecord>(answer: unknown): T[] {
  return firstList(answer, ['rows', 'data.rows', 'data', itself]) as T[];
}

export function listRowsOrItems<T = JsonRecord>(answer: unknown): T[] {
  return firstList(answer, ['rows', 'data.rows', 'data', 'items', itself]) as T[];
}

export function responseRows<T = JsonRecord>(answer: unknown): T[] {
  const places = [itself, 'data', 'data.rows', 'data.items', 'data.data', 'rows'];
  return firstList(answer, places) as T[];
}

/** Takes one more envelope off an answer. A `data` of null is an answer too: "there is none". */
export function unwrapData<T = unknown>(answer: unknown): T {
  const data = memberOf(answer, 'data');
  return (data === undefined ? answer : data) as T;
}

/** The names in a list answer, each once whatever its letter case, as first spelled. */
export function uniqueNames(answer: unknown, fields: readonly string[]): string[] {
  const names = new Map<string, string>();
  for (const row of listRows<unknown>(answer)) {
    const name = isRecord(row)
      ? firstFilled(row, fields)
      : typeof row === 'string'
        ? row.trim()
        : '';
    const key = name.toLowerCase();
    if (name && !names.has(key)) names.set(key, name);
  }
  return [...names.values()];
}

export function locationOf(row: JsonRecord): Location | undefined {
  const id = (row.id ?? row.location_id) as Location['id'] | null | undefined;
  if (id === null || id === undefined) return undefined;
  return {
    id,
    location_name: firstFilled(row, ['location_name', 'name', 'title']) || `Location #${id}`,
  };
}

export function normalizeLocations(answer: unknown): Location[] {
  return recordsIn(answer, [itself, 'data', 'data.rows', 'rows', 'locations'])
    .map(locationOf)
    .filter((location) => location !== undefined);
}

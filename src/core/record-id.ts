import { textOf } from './answers';
import { blankIfZeroId } from './lookups/form-values';

/** Compared as text everywhere: the service sends the same id as a number and as a text. */
export type RecordId = number | string;

/** The id of a record that there may not be: 0, "0", empty and null all mean none. */
export type OptionalId = RecordId | null;

export function sameId(a: unknown, b: unknown): boolean {
  return a !== null && a !== undefined && b !== null && b !== undefined && String(a) === String(b);
}

/** Tells the rows of a list apart on screen. Some answers leave ids out: such a row goes by its place. */
export function rowKey(id: unknown, place: number): string {
  return blankIfZeroId(id) || `at ${place}`;
}

/** Where the service keeps one record of a collection. */
export function recordPath(collection: string, id: RecordId): string {
  return `${collection}/${encodeURIComponent(id)}`;
}

export function findById<Record extends { id?: unknown }>(
  records: readonly Record[],
  id: unknown,
): Record | undefined {
  const wanted = textOf(id);
  return wanted === '' ? undefined : records.find((record) => textOf(record.id) === wanted);
}

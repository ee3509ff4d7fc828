import { isRecord } from '@/core/json';
import { areSame } from './same-entries';

/** The entries that are no longer what stood there before. */
export function changesTo<Values extends object>(
  before: Values,
  entries: Partial<Values>,
): Partial<Values> {
  const changed = Object.entries(entries).filter(
    ([key, entry]) => !areSame(before[key as keyof Values], entry),
  );
  return Object.fromEntries(changed) as Partial<Values>;
}

/**
 * Entries made since `before`, for a record that others have saved meanwhile: of a list or a row of rights, only what was
 * changed here goes over theirs. Any other entry stands as it was made.
 */
export function withOthersChanges<Values extends object>(
  edits: Partial<Values>,
  before: Values,
  newest: Values,
): Partial<Values> {
  const merged = Object.entries(edits).map(([key, mine]) => {
    const name = key as keyof Values;
    return [key, merge(mine, before[name], newest[name])];
  });
  return Object.fromEntries(merged) as Partial<Values>;
}

function merge(mine: unknown, before: unknown, theirs: unknown): unknown {
  if (areSame(before, theirs)) return mine;
  if (isRecord(mine) && isRecord(before) && isRecord(theirs)) {
    return { ...theirs, ...changesTo(before, mine) };
  }
  if (areTexts(mine) && areTexts(before) && areTexts(theirs)) {
    const kept = theirs.filter((each) => mine.includes(each) || !before.includes(each));
    const added = mine.filter((each) => !before.includes(each) && !theirs.includes(each));
    return [...kept, ...added];
  }
  return mine;
}

function areTexts(entry: unknown): entry is readonly string[] {
  return Array.isArray(entry) && entry.every((each) => typeof each === 'string');
}

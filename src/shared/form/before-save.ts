import { textOf } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { readCatalogue } from '@/core/catalogue';
import { recordOf } from '@/core/json';
import { answerInTime, fewSeconds } from '@/core/patience';
import { findById } from '@/core/record-id';
import { confirm, type Question } from '../feedback';

/**
 * Asks what may have to be asked before a save. All that this depends on is read side by side; a question whose
 * read fails or takes long is left out, since nobody should have to wait for it.
 */
export async function mayBeSaved(
  questions: readonly Promise<Question | undefined>[],
): Promise<boolean> {
  const read = questions.map((each) => answerInTime(each, fewSeconds).catch(() => undefined));
  for (const question of await Promise.all(read)) {
    if (question && !(await confirm(question))) return false;
  }
  return true;
}

/**
 * The question about a record that was saved again after it had been opened here: what was added there would go
 * with this save. One that does not tell when it was last saved is not read for it, unless `stateOf` names what
 * stands for the time.
 */
export async function changedMeanwhile<R extends object>(
  path: string,
  opened: R | undefined,
  find: (answer: unknown) => R | null | undefined,
  stateOf: (record: R) => string = savedAt,
): Promise<Question | undefined> {
  const before = opened && stateOf(opened);
  if (!before) return undefined;
  const stored = find(await apiClient.get(path, {}, { strict: true }));
  const now = stored && stateOf(stored);
  if (!now || now === before) return undefined;
  // What was sent without an answer is then this user's own.
  const orYou = apiClient.failedWrites > 0 ? ', or by yourself when the connection broke' : '';
  return {
    title: 'Changed Meanwhile',
    message: `This was saved again after you had opened it, perhaps by a colleague${orYou}. If you save yours now, those changes are lost.`,
    action: 'Save Mine',
    danger: true,
  };
}

/**
 * A record as it is stored by now, where it does not tell when that was: the entries of a form go over what others have
 * changed since it was opened, and nobody has to be asked.
 */
export async function storedByNow<R extends object>(
  path: string,
  opened: R | undefined,
  find: (answer: unknown) => R | undefined,
): Promise<R | undefined> {
  if (!opened || savedAt(opened)) return undefined;
  const read = apiClient.get(path, {}, { strict: true });
  return answerInTime(read, fewSeconds).then(find, () => undefined);
}

/** The same for one that is only to be had with its list. */
export async function listedByNow<R extends object>(
  path: string,
  id: string,
): Promise<R | undefined> {
  if (!id) return undefined;
  const read = readCatalogue<R>(path, {}, { strict: true });
  return answerInTime(read, fewSeconds).then(
    (rows) => findById(rows, id),
    () => undefined,
  );
}

const savedAt = (record: unknown) => textOf(recordOf(record).updated_at);

import { actionFailureText } from '@/core/failure-text';
import { recordPath } from '@/core/record-id';
import { isUnanswered } from '@/core/request-failures';
import { busy, confirm, inform, notify, prompt } from '../feedback';
import { isToldElsewhere } from '../form/failed-save';
import type { ListDescription, RecordQuestion } from './list-description';

type Asker<R extends object> = Pick<ListDescription<R>, 'path' | 'noticeDuration'>;

const underWay = new Set<string>();

/**
 * Asks, sends, and tells the result. One request at a time for a record: a second one would fail,
 * and hide that the first did not.
 */
export async function askAbout<R extends object>(
  record: R,
  question: RecordQuestion<R>,
  list: Asker<R>,
  reload: () => void,
): Promise<void> {
  const { id } = record as { id?: unknown };
  const key = recordPath(list.path, String(id));
  if (underWay.has(key)) {
    notify('The last request for this record is still under way.');
    return;
  }
  underWay.add(key);
  try {
    const obstacle = await question.obstacle?.(record);
    if (obstacle) {
      notify(obstacle, { tone: 'warning', duration: list.noticeDuration });
      reload();
      return;
    }
    let next: RecordQuestion<R> | undefined = question;
    while (next) {
      const text: string | undefined = await answerTo(next, record);
      if (text === undefined || id === undefined || id === null) return;
      next = await send(next, record, text, list, reload);
    }
  } finally {
    underWay.delete(key);
  }
}

/** The text that was asked for, an empty one for a plain yes, and nothing for a no. */
async function answerTo<R extends object>(
  { title, message, action, cancel, danger, prompt: field }: RecordQuestion<R>,
  record: R,
): Promise<string | undefined> {
  const question = { title, message: message(record), action, cancel, danger };
  if (field) return prompt({ ...question, ...field(record) });
  return (await confirm(question)) ? '' : undefined;
}

/** Answers the question that a refusal leads to. */
async function send<R extends object>(
  question: RecordQuestion<R>,
  record: R,
  text: string,
  { noticeDuration: duration }: Asker<R>,
  reload: () => void,
): Promise<RecordQuestion<R> | undefined> {
  const cover = question.progress ? busy(question.progress) : undefined;
  const tell = (message: string, title: string | undefined, tone: 'success' | 'danger') => {
    if (title) void inform(message, { title });
    else notify(message, { tone, duration });
  };
  try {
    const answer = await question.request(record, text).finally(() => cover?.done());
    const done = typeof question.done === 'string' ? question.done : question.done(answer, record);
    tell(done, question.doneTitle, 'success');
    if (!question.keepsList) reload();
  } catch (error) {
    if (isToldElsewhere(error)) return undefined;
    const next = question.refusedQuestion?.(error, record);
    if (next) return next;
    console.warn(question.log, error);
    const { title, refusedTitle } = question;
    const isUncertain = isUnanswered(error);
    const heading = refusedTitle ?? (isUncertain ? title : undefined);
    tell(actionFailureText(error, question.failed), heading, 'danger');
    // It may have been done all the same: the rows tell.
    if (isUncertain) reload();
  }
  return undefined;
}

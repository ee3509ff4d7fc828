/*
 * Checks what `askAbout` asks, sends and tells, and when it has the list read again. The feedback
 * module is mocked, so each test plays the user by choosing what `confirm` or `prompt` resolves
 * to, and the service by how `request` settles.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { ApiError } from '@/core/api-types';
import { confirm, inform, notify, prompt } from '../feedback';
import { askAbout } from './record-question';

vi.mock('../feedback');

const voucher = { id: 7, number: 'JV-7' };
const list = { path: 'journal-entries' };
const refusal = new ApiError('It is settled.', { status: 409, response: { status: false } });
const reload = vi.fn();

const question = {
  title: 'Confirm Delete',
  message: ({ number }: typeof voucher) => `Delete ${number}?`,
  action: 'Delete',
  request: vi.fn(),
  done: 'Deleted.',
  failed: 'Not deleted.',
  log: 'Delete error:',
};
/**
 * The tests share one record, which works because each awaits its question: `askAbout` lets go of
 * the record at the end, and a second call before that would only be told to wait.
 */
const ask = (words: object = {}) => askAbout(voucher, { ...question, ...words }, list, reload);

beforeEach(() => {
  // The reset also removes implementations, so the defaults, such as a yes to `confirm`, must be
  // set after it.
  vi.resetAllMocks();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.mocked(confirm).mockResolvedValue(true);
});

test('a no sends nothing; an emptied text is sent as it is', async () => {
  vi.mocked(confirm).mockResolvedValue(false);
  await ask();
  // Undefined is a cancelled prompt and ends the question. The empty text is an answer, so it is
  // sent and not replaced by the suggested one.
  vi.mocked(prompt).mockResolvedValueOnce(undefined).mockResolvedValueOnce('');
  await ask({ prompt: () => ({ value: 'Cancelled by user' }) });
  expect(question.request).not.toHaveBeenCalled();
  await ask({ prompt: () => ({ value: 'Cancelled by user' }) });
  expect(question.request).toHaveBeenCalledExactlyOnceWith(voucher, '');
});

test('what has become impossible is not even asked, and the list is read again', async () => {
  await ask({ obstacle: async () => 'It is settled by now.' });
  expect(notify).toHaveBeenCalledWith('It is settled by now.', expect.anything());
  expect(confirm).not.toHaveBeenCalled();
  expect(reload).toHaveBeenCalledOnce();
});

test('a refusal is told under its heading, and leaves the list as it is', async () => {
  question.request.mockRejectedValue(refusal);
  // The heading turns the notice into an `inform`; without one the refusal would go to `notify`.
  await ask({ refusedTitle: 'Cannot Delete' });
  expect(inform).toHaveBeenCalledWith('It is settled.', { title: 'Cannot Delete' });
  expect(reload).not.toHaveBeenCalled();
});

test('a refusal may lead to another question, whose refusal is told', async () => {
  question.request.mockRejectedValue(refusal);
  const remove = vi.fn().mockRejectedValue(refusal);
  // Has no `refusedQuestion` of its own, so its refusal ends the chain and is the only one told.
  const settled = { ...question, title: 'It Has Settlements', request: remove };
  await ask({ refusedQuestion: () => settled });
  expect(vi.mocked(confirm).mock.calls.map(([{ title }]) => title)).toEqual([
    'Confirm Delete',
    'It Has Settlements',
  ]);
  expect(remove).toHaveBeenCalledOnce();
  expect(notify).toHaveBeenCalledOnce();
});

test('what got no answer may have been done: the list is read again', async () => {
  // This is how `fetch` reports a broken connection. With no `refusedTitle`, the title of the
  // question becomes the heading.
  question.request.mockRejectedValue(new TypeError('Failed to fetch'));
  await ask();
  const doubt = expect.stringMatching(/^Not deleted\.\n.* may have done it all the same/);
  expect(inform).toHaveBeenCalledWith(doubt, { title: 'Confirm Delete' });
  expect(reload).toHaveBeenCalledOnce();
});

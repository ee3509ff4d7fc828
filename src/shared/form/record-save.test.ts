/*
 * Saves records through `saveRecord` with `post` and `put` of the API client replaced, so that
 * each test decides how a send ends: stored, refused by the service, or lost without an answer.
 * That difference settles whether a new record may go out again and whether the user is asked
 * first. Doubts about lost saves are kept in the module under test and outlive a single test, so
 * the order of the saves counts. `savedRecord` is checked on its own, with answers of different
 * shapes.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import { ApiError } from '@/core/api-types';
import { confirm } from '../feedback';
import { queryClient } from '../remembered';
import { type RecordSaving, savedRecord, saveRecord } from './record-save';

vi.mock('../feedback', () => ({ confirm: vi.fn() }));

/**
 * It carries a response, so the service has answered and nothing was stored; `lost` is what
 * `fetch` rejects with when no answer comes, which leaves that open.
 */
const refused = new ApiError('Refused', { status: 409, response: { status: false } });
const lost = new TypeError('Failed to fetch');
const saved = { status: true, data: { id: 7 } };
const again = (_: unknown, body: object) => body;
const post = vi.spyOn(apiClient, 'post');
const put = vi.spyOn(apiClient, 'put');

beforeEach(() => {
  // The reset also drops a lasting rejection that an earlier test has set.
  for (const write of [post, put]) write.mockReset().mockResolvedValue(saved);
});

const taxes: RecordSaving = { path: 'taxes' };
const racks: RecordSaving = { path: 'store/racks', otherPath: 'racks' };

test.each([
  [
    'a new record that was refused goes out again',
    { ...taxes, resend: again },
    '',
    refused,
    ['taxes', 'taxes'],
  ],
  ['or to the other path', racks, '', refused, ['store/racks', 'racks']],
  ['but not when only its answer was lost', { ...taxes, resend: again }, '', lost, ['taxes']],
  ['nor to the other path', racks, '', lost, ['store/racks']],
  ['a changed record may', { ...taxes, resend: again }, '3', lost, ['taxes/3', 'taxes/3']],
  ['nobody sends again unasked', taxes, '3', refused, ['taxes/3']],
])('%s', async (_, saving, id, failure, paths) => {
  const write = id ? put : post;
  // Fails the first send alone; a second one gets the usual answer. So with id 3 and a lost
  // answer, `put` goes to `taxes/3` twice and the save succeeds.
  write.mockRejectedValueOnce(failure);
  const outcome = await saveRecord(saving, { name: 'x' }, id).catch((error) => error);
  expect(write.mock.calls).toEqual(paths.map((path) => [path, { name: 'x' }]));
  expect(outcome).toEqual(paths.length > 1 ? { answer: saved, body: { name: 'x' } } : failure);
});

test('what was sent without an answer is looked for in its lists, as it may be there', async () => {
  const queryKey = ['catalogue', { path: 'taxes' }];
  queryClient.setQueryData(queryKey, []);
  post.mockRejectedValueOnce(lost);
  await expect(saveRecord(taxes, {}, '')).rejects.toBe(lost);
  // The save does not wait for the invalidation, so the test has to.
  await vi.waitUntil(() => queryClient.getQueryState(queryKey)?.isInvalidated);
});

test('what nothing tells from its double goes out after a lost answer only when that is meant', async () => {
  const transfers: RecordSaving = { path: 'transfers', foundIn: 'Journals' };
  // Left out, `isMeant` expects no question and one send; false expects a question and no send;
  // true expects both.
  const save = async (isMeant?: boolean) => {
    vi.mocked(confirm)
      .mockReset()
      .mockResolvedValue(isMeant === true);
    const sentBefore = post.mock.calls.length;
    await saveRecord(transfers, {}, '').catch(() => {});
    expect(vi.mocked(confirm).mock.calls).toHaveLength(isMeant === undefined ? 0 : 1);
    expect(post.mock.calls.length - sentBefore).toBe(isMeant === false ? 0 : 1);
  };
  // The lost answer raises the doubt, and a no leaves it standing. A yes clears it, but that send
  // is lost too and raises it again. After the next yes the refusal raises none, so the fifth save
  // goes out unasked.
  post.mockRejectedValueOnce(lost);
  await save();
  await save(false);
  post.mockRejectedValueOnce(lost);
  await save(true);
  post.mockRejectedValueOnce(refused);
  await save(true);
  post.mockRejectedValueOnce(lost);
  await save();
  // The next user who signs in to this page has saved nothing yet.
  apiClient.users += 1;
  await save();
});

test('a save changed after a question goes out once more, and a second refusal stands', async () => {
  put.mockRejectedValue(refused);
  const resend = vi.fn((_: unknown, body: object) => ({ ...body, force: true }));
  await expect(saveRecord({ ...taxes, resend }, { name: 'x' }, '3')).rejects.toBe(refused);
  expect(put.mock.calls.map(([, body]) => body)).toEqual([
    { name: 'x' },
    { name: 'x', force: true },
  ]);
  expect(resend).toHaveBeenCalledOnce();
});

test('after a no to that question, nothing has failed', async () => {
  // False ends the save quietly, whereas undefined from `resend` would throw the refusal.
  put.mockRejectedValue(refused);
  expect(await saveRecord({ ...taxes, resend: () => false }, {}, '3')).toBeUndefined();
  expect(put).toHaveBeenCalledOnce();
});

test.each([
  ['the record', { data: { id: 7, name: 'y' } }, { id: 7, name: 'y' }],
  ['the record in a member', { data: { tax: { id: 7, name: 'y' } } }, { id: 7, name: 'y' }],
  ['its id', { data: 7 }, { id: '7', name: 'x' }],
  ['nothing but a message', { message: 'Saved' }, { name: 'x' }],
])('an answer with %s', (_, answer, record) => {
  const sent = { answer: { status: true, ...answer }, body: { name: 'x' } };
  expect(savedRecord(sent, '', 'tax')).toEqual(record);
});

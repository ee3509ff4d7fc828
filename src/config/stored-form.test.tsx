// @vitest-environment happy-dom
import { act } from 'react';
import { createRoot, type Root } from 'react-dom/client';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import { ApiError, type ApiResponse } from '@/core/api-types';
import { inform, notify } from '@/shared/feedback';
import { missing } from '@/shared/form/checks';
import { invalidate } from '@/shared/remembered';
import { type StoredForm, type StoredFormState, useStoredForm } from './stored-form';

vi.mock('@/shared/feedback', () => ({ notify: vi.fn(), inform: vi.fn(async () => {}) }));

interface Login {
  user: string;
  places: string;
  password: string;
}

/**
 * The password is never in the record: `start` begins with an empty one and `stored` empties it
 * again after a save. With `refusal` set to 'notice', failed checks and saves go through `notify`,
 * which the tests look at.
 */
const login: StoredForm<Login, { user: string; places: string }> = {
  path: 'firm/login',
  start: ({ user, places }) => ({ user, places, password: '' }),
  checks: [missing('user', 'User is required.'), missing('places', 'Places are required.')],
  body: (values) => values,
  stored: (sent) => ({ ...sent, password: '' }),
  texts: { alert: '', saved: 'Saved.', failed: 'Failed.' },
  notice: 2500,
  refusal: 'notice',
};

let root: Root;
/**
 * Page reads this at each render, so a test can put another form here before it calls `show`. It
 * is set back before each test.
 */
let shown = login;
/**
 * Replaced at each render. Read it anew after every `act`, since an object kept from before still
 * holds the old values.
 */
let form: StoredFormState<Login, object>;
const get = vi.spyOn(apiClient, 'get');
const put = vi.spyOn(apiClient, 'put');

/**
 * Renders nothing and only runs the hook, so the tests work on the returned state rather than on
 * inputs.
 */
function Page({ isOpen }: { isOpen: boolean }) {
  form = useStoredForm(shown, isOpen);
  return null;
}

const stored = { user: 'asha', places: '2' };
/**
 * A second call renders into the same root. The component stays mounted and only `isOpen` changes,
 * which is how the tests close and reopen a form.
 */
const show = (isOpen = true) => act(async () => root.render(<Page isOpen={isOpen} />));
/**
 * Does nothing while there are no fields, so a test may type into a form that never got its
 * record.
 */
const type = (key: keyof Login, text: string) => act(async () => form.fields?.onChange(key, text));
/**
 * The save itself is not awaited; otherwise a put that is still out would hold up the test.
 */
const save = () => act(async () => void form.save());

beforeEach(() => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.mocked(notify).mockClear();
  // The reset also removes answers that an earlier test queued or left behind. After it, a read
  // brings `stored` unless the test says otherwise.
  get.mockReset().mockResolvedValue(stored);
  put.mockReset().mockResolvedValue({ status: true });
  shown = login;
  root = createRoot(document.createElement('div'));
});

afterEach(() => act(() => root.unmount()));

/** A save whose answer comes when the test says so. */
function slowSave() {
  // The promise below runs its function at once, so the real `resolve` is in this variable before
  // `slowSave` returns.
  let answer: (answer: ApiResponse) => void = () => {};
  put.mockReturnValue(
    new Promise((resolve) => {
      answer = resolve;
    }),
  );
  // Resolving inside `act` lets the steps that follow the save, and their renders, finish before
  // the test goes on.
  return () => act(async () => answer({ status: true }));
}

test('what changes while a save is out stays, unsaved', async () => {
  const answer = slowSave();
  await show();
  await type('places', '3');
  await type('password', 'secret');
  await save();
  await type('places', '4');
  await answer();
  expect(put.mock.calls).toEqual([
    ['firm/login', { user: 'asha', places: '3', password: 'secret' }],
  ]);
  // Places was 3 when sent and 4 afterwards, so 4 remains as an unsaved entry. The password did
  // not change after sending, so it gives way to the empty one from `stored`.
  expect(form.fields?.values).toEqual({ user: 'asha', places: '4', password: '' });
  expect(form.isChanged).toBe(true);
  // Discarding goes back to what the save sent, 3, and not to the 2 that was first read.
  await act(async () => form.discard());
  expect(form.fields?.values.places).toBe('3');
  expect(form.isChanged).toBe(false);
});

test('a save leaves alone what somebody else has saved since the form was read', async () => {
  await show();
  await type('user', 'bharat');
  await type('places', '3');
  // Typing 2 again leaves an entry equal to the saved value. It must not count as a change, or it
  // would overwrite the 4 that somebody else saves below.
  await type('places', '2');
  // A save reads the record once more before it sends anything. This failure meets that read, so
  // no put may follow.
  get.mockRejectedValueOnce(new Error('No connection'));
  await save();
  expect(put).not.toHaveBeenCalled();

  // The entries outlived the failed attempt. The second save joins the user's bharat with the
  // other person's 4.
  get.mockResolvedValue({ ...stored, places: '4' });
  await save();
  expect(put.mock.lastCall?.[1]).toMatchObject({ user: 'bharat', places: '4' });
  expect(form.fields?.values.places).toBe('4');
  expect(form.isChanged).toBe(false);
});

interface Rights {
  invoice: Readonly<Record<string, 0 | 1>>;
}

const rightsForm: StoredForm<Rights, Rights> = {
  path: 'users/7/permissions',
  // The record serves as the entries without any change, so a whole row of rights is one entry
  // under `invoice`.
  start: (record) => record,
  checks: [],
  body: (rights) => rights,
  texts: login.texts,
  notice: 2500,
};

let rights: StoredFormState<Rights, Rights>;

function RightsPage() {
  rights = useStoredForm(rightsForm);
  return null;
}

test('a right that somebody else takes away does not come back with the others of its row', async () => {
  // Gives back the whole row with one right added, so the edit also carries the other rights as
  // they stood in the form.
  const give = (right: string) =>
    act(async () => rights.change(({ invoice }) => ({ invoice: { ...invoice, [right]: 1 } })));
  const all = { read: 1, write: 1, modify: 1, remove: 1 };
  const first = { ...all, write: 0, modify: 0 };
  get.mockResolvedValue({ invoice: first });
  await act(async () => root.render(<RightsPage />));
  await give('write');

  // Somebody else takes `remove` away before the save. The edited row still has it as 1, yet the
  // body must have 0, with only `write` added.
  get.mockResolvedValue({ invoice: { ...first, remove: 0 } });
  const answer = slowSave();
  await act(async () => void rights.save());
  expect(put.mock.lastCall?.[1]).toEqual({ invoice: { ...all, modify: 0, remove: 0 } });
  // Given while the save is out, on a row in the form that still shows `remove` as 1. After the
  // answer `modify` has to stay and `remove` has to be gone.
  await give('modify');
  await answer();
  expect(rights.fields?.values.invoice).toEqual({ ...all, remove: 0 });

  // Now `read` is taken away elsewhere. The new reading brings that 0, while the unsaved `modify`
  // stays 1.
  get.mockResolvedValue({ invoice: { ...all, read: 0, modify: 0, remove: 0 } });
  await act(() => invalidate(rightsForm.path));
  expect(rights.fields?.values.invoice).toEqual({ ...all, read: 0, remove: 0 });
});

test('without the record there is no form and no save, until another try brings it', async () => {
  get.mockRejectedValueOnce(new Error('No connection'));
  await show();
  // There is nothing saved to compare with yet, so this ends before any request.
  await save();
  expect([form.fields, form.read.error instanceof Error, put.mock.calls.length]).toEqual([
    undefined,
    true,
    0,
  ]);
  await act(async () => form.read.again());
  expect(form.fields?.values.user).toBe('asha');
});

/**
 * Makes a `get` that throws. With a response the refusal comes from the service itself; without
 * one it may come from anything on the way, and a 404 then does not mean that the record is
 * missing.
 */
const refused = (status: number, response?: ApiResponse) => async () => {
  throw new ApiError('Refused', { status, response });
};

test.each([
  ['null', async () => null, true],
  ['an empty list', async () => [], true],
  ['"not found" by the service', refused(404, { status: false }), true],
  ['"not found" by somebody else', refused(404), false],
  ['a failure', refused(500, { status: false }), false],
])('a record that may be missing, answered with %s', async (_, answer, canBegin) => {
  shown = { ...login, mayBeMissing: true };
  // This answers every read, also the one that the save makes before its put, so a missing record
  // has to be accepted twice.
  get.mockImplementation(answer);
  await show();
  // An empty record leaves user and places undefined, so both are needed to pass the checks. Where
  // the read failed, typing and saving do nothing.
  await type('user', 'asha');
  await type('places', '2');
  await save();
  expect(put).toHaveBeenCalledTimes(canBegin ? 1 : 0);
  expect(form.read.error === null).toBe(canBegin);
});

test('reading anew waits until what was entered is saved or dropped', async () => {
  await show();
  get.mockResolvedValue({ ...stored, places: '4' });
  await type('user', 'bharat');
  await act(() => form.refresh());
  expect(form.fields?.values).toMatchObject({ user: 'bharat', places: '2' });
  // The entry equals the saved value again, so nothing counts as changed and the next refresh does
  // read.
  await type('user', 'asha');
  await act(() => form.refresh());
  expect(form.fields?.values).toMatchObject({ user: 'asha', places: '4' });
});

test('a demand for a new password has a screen of its own, and no message over it', async () => {
  await show();
  await type('user', 'bharat');
  // The first save meets this demand at its put, the second already at the read before it. That is
  // why put is called once, and both ways have to stay silent.
  const demand = new ApiError('Change your password.', { passwordChangeRequired: true });
  put.mockRejectedValue(demand);
  await save();
  get.mockRejectedValue(demand);
  await save();
  expect(put).toHaveBeenCalledOnce();
  expect(notify).not.toHaveBeenCalled();
  expect(inform).not.toHaveBeenCalled();
});

test('each opening starts afresh, and knows what was saved in the one before', async () => {
  await show(false);
  expect(get).not.toHaveBeenCalled();
  await show();
  await type('user', 'bharat');
  const answer = slowSave();
  await save();
  // Closing empties the form while the put is still out. The next opening reads asha, because the
  // service has not answered the save yet.
  await show(false);
  expect(form.fields).toBeUndefined();
  await show();
  expect(form.fields?.values.user).toBe('asha');
  // From here on a read brings what the save has stored. Once the late answer is in, the reopened
  // form has to show it as saved, not as an edit.
  get.mockResolvedValue({ ...stored, user: 'bharat' });
  await answer();
  expect(form.fields?.values.user).toBe('bharat');
  expect(form.isChanged).toBe(false);
});

test('every field shows what is wrong with it, and the first is told', async () => {
  await show();
  await type('user', '');
  // A blank counts as missing too.
  await type('places', ' ');
  await save();
  expect(form.fields?.errors).toEqual({
    user: 'User is required.',
    places: 'Places are required.',
  });
  // The message follows the order of `checks`, where user comes before places.
  expect(vi.mocked(notify).mock.lastCall?.[0]).toBe('User is required.');

  // Both entries now pass the checks, so the refusal comes from the put. Its key `GENERAL.places`
  // has to end up under `places`, and its text is told instead of the general 'Refused'.
  await type('user', 'bharat');
  await type('places', '9');
  put.mockRejectedValue(
    new ApiError('Refused', {
      errors: { 'GENERAL.places': ['Too many.'] },
      response: { status: false },
    }),
  );
  await save();
  expect(form.fields?.errors).toMatchObject({ places: 'Too many.' });
  expect(vi.mocked(notify).mock.lastCall?.[0]).toBe('Too many.');
});

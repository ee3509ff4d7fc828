// @vitest-environment happy-dom
import { act } from 'react';
import { createRoot, type Root } from 'react-dom/client';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiError } from '@/core/api-types';
import { settle } from '../test-settle';
import { type AfterSave, type SaveGuard, useSaveGuard } from './save-guard';

let root: Root;
/**
 * Replaced at each drawing, so `guard.locked` is read from the newest one.
 */
let guard: SaveGuard;
const failed = vi.fn();

function Form({ isOpen }: { isOpen: boolean }) {
  guard = useSaveGuard(isOpen, { onFailure: failed });
  return null;
}

const show = (isOpen: boolean) => act(() => root.render(<Form isOpen={isOpen} />));

/** A save whose answer comes when the test says so. */
function slowSave() {
  let resolve: (afterSave: AfterSave) => void = () => {};
  let reject: (failure: Error) => void = () => {};
  const answer = new Promise<AfterSave>((...ends) => {
    [resolve, reject] = ends;
  });
  return { resolve, reject, send: vi.fn(() => answer), afterSave: vi.fn() };
}

beforeEach(() => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  failed.mockClear();
  root = createRoot(document.createElement('div'));
  // Returned so that the test starts only after the form is drawn and its effect has unlocked the
  // guard.
  return show(true);
});

afterEach(() => act(() => root.unmount()));

test('stays locked from the press until the form is opened again', async () => {
  const first = slowSave();
  const second = slowSave();
  guard.run(first.send);
  // Ignored although nothing has been drawn since the first press: `run` goes by the lock in its
  // ref, not by `locked`.
  guard.run(second.send);
  first.resolve(first.afterSave);
  await settle();
  guard.run(second.send);
  expect(first.afterSave).toHaveBeenCalledOnce();
  expect(guard.locked).toBe(true);

  await show(false);
  // Closing keeps the lock; only the effect of the next opening lifts it.
  guard.run(second.send);
  expect(second.send).not.toHaveBeenCalled();
  await show(true);
  expect(guard.locked).toBe(false);
  guard.run(second.send);
  expect(second.send).toHaveBeenCalledOnce();
});

test.each([
  ['a refused check', async () => undefined, 0],
  ['a failed request', () => Promise.reject(new Error('No connection')), 1],
])('%s unlocks the form', async (_, save, failures) => {
  guard.run(save);
  // Asked through `isLocked()`, because `locked` follows only after a timeout.
  expect(guard.isLocked()).toBe(true);
  await settle();
  expect(guard.locked).toBe(false);
  // An answer of nothing unlocks without a report; a rejection unlocks and is handed to
  // `onFailure` once.
  expect(failed).toHaveBeenCalledTimes(failures);
});

test.each(['saved', 'failed'])('a late answer does not touch the next opening: %s', async (end) => {
  const late = slowSave();
  guard.run(late.send);
  await show(false);
  await show(true);
  const current = slowSave();
  // Closing has raised the count of openings, so the late save no longer matches, while this one
  // does and holds the lock.
  guard.run(current.send);
  if (end === 'saved') late.resolve(late.afterSave);
  else late.reject(new ApiError('Year is locked.', { response: { status: false } }));
  await settle();
  const notices = document.body.textContent;
  // With its form gone, a late failure is told as a notice instead of through `onFailure`; a late
  // success says nothing.
  expect(notices.includes('Could not save. Year is locked.')).toBe(end === 'failed');
  expect(late.afterSave).not.toHaveBeenCalled();
  expect(failed).not.toHaveBeenCalled();
  // The late answer must not unlock the save that is still under way.
  expect(guard.isLocked()).toBe(true);
});

test.each([
  ['itself', () => show(false)],
  ['with its whole screen', () => act(() => root.render(null))],
])('a form that has closed %s keeps no late entry', async (_, close) => {
  guard.noteEntry();
  expect(guard.hasEntries()).toBe(true);
  await close();
  // An entry noted after closing must not count, or the window would go on asking about a form
  // that is gone.
  guard.noteEntry();
  expect(guard.hasEntries()).toBe(false);
});

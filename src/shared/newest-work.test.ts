/*
 * Drives one tracker of newest work through promises that are ended by hand, so that the order in
 * which works finish is the test's own choice.
 */
import { expect, test } from 'vitest';
import { newestWork } from './newest-work';

test('only the newest work counts, whichever ends last, and waiting covers all of it', async () => {
  const work = newestWork();
  const taken: string[] = [];
  const ends = new Map<string, () => void>();
  const begin = (name: string) =>
    work.run(new Promise<string>((end) => ends.set(name, () => end(name))), (result) =>
      taken.push(result),
    );

  begin('first');
  let isSettled = false;
  const settled = work.settled().then(() => {
    isSettled = true;
  });
  begin('second');
  ends.get('first')?.();
  // A timer turn lets the pending promise callbacks run, so a wrongly taken 'first' or an early
  // settling would show by now.
  await new Promise((next) => setTimeout(next));
  expect([taken, isSettled]).toEqual([[], false]);
  ends.get('second')?.();
  await settled;
  expect(taken).toEqual(['second']);

  begin('third');
  work.drop();
  ends.get('third')?.();
  await work.settled();
  await new Promise((next) => setTimeout(next));
  expect(taken).toEqual(['second']);
});

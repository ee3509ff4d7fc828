/*
 * Claims one folder again and again, from this process and from a child, and checks who gets the
 * lock and what the others are told. Both tests share the folder, so each must release its
 * instance before the next claim can succeed.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { claimInstance, type Instance } from './single-instance';

let folder: string;

beforeAll(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'norvane-lock-'));
});

afterAll(() => rm(folder, { recursive: true }));

async function firstInstance(): Promise<Instance> {
  const instance = await claimInstance(folder);
  if (typeof instance === 'string') throw new Error(instance);
  return instance;
}

test('a second start calls the first one forward, even while that is still starting', async () => {
  const first = await firstInstance();
  expect(await claimInstance(folder)).toBe('Norvane is starting already.');
  const comeForward = vi.fn(() => 'Here it is.');
  first.onSecondStart(comeForward);
  // The claim above came before any handler was set, so setting one runs it at once; the next
  // claim makes the second call.
  expect(comeForward).toHaveBeenCalledTimes(1);
  expect(await claimInstance(folder)).toBe('Here it is.');
  expect(comeForward).toHaveBeenCalledTimes(2);
  first.release();
});

test('a lock left by a crash keeps nobody out', async () => {
  const module = new URL('./single-instance.ts', import.meta.url).href;
  const holdLock = `const { claimInstance } = await import(${JSON.stringify(module)});
    await claimInstance(${JSON.stringify(folder)});
    console.log('held');`;
  const node = ['--import', 'tsx', '--input-type=module', '--eval', holdLock];
  const crashing = spawn(process.execPath, node, { stdio: ['ignore', 'pipe', 'inherit'] });
  await once(crashing.stdout, 'data');
  expect(await claimInstance(folder)).toBe('Norvane is starting already.');
  crashing.kill('SIGKILL');
  await once(crashing, 'exit');

  // SIGKILL leaves no time to tidy up: where the socket file stays behind, the first attempt finds
  // nobody answering, removes it, and the second attempt binds.
  (await firstInstance()).release();
});

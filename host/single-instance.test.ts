import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { claimInstance } from './single-instance';

let folder: string;

beforeAll(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'norvane-lock-'));
});

afterAll(() => rm(folder, { recursive: true }));

test('a second start calls the first one forward, even while that is still starting', async () => {
  const first = await claimInstance(folder);
  expect(await claimInstance(folder)).toBeUndefined();
  const comeForward = vi.fn();
  first?.onSecondStart(comeForward);
  expect(comeForward).toHaveBeenCalledTimes(1);
  expect(await claimInstance(folder)).toBeUndefined();
  expect(comeForward).toHaveBeenCalledTimes(2);
  first?.release();
});

test('a lock left by a crash keeps nobody out', async () => {
  const module = new URL('./single-instance.ts', import.meta.url).href;
  const holdLock = `const { claimInstance } = await import(${JSON.stringify(module)});
    await claimInstance(${JSON.stringify(folder)});
    console.log('held');`;
  const node = ['--import', 'tsx', '--input-type=module', '--eval', holdLock];
  const crashing = spawn(process.execPath, node, { stdio: ['ignore', 'pipe', 'inherit'] });
  await once(crashing.stdout, 'data');
  expect(await claimInstance(folder)).toBeUndefined();
  crashing.kill('SIGKILL');
  await once(crashing, 'exit');

  const next = await claimInstance(folder);
  expect(next).toBeDefined();
  next?.release();
});

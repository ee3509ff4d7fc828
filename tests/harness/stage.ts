import { execFile } from 'node:child_process';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { fileURLToPath } from 'node:url';
import { promisify } from 'node:util';
import { closePageServer, startDistServer } from '../../host/page-server';
import { startSandbox } from '../../sandbox/server';

const projectFolder = fileURLToPath(new URL('../..', import.meta.url));

export interface Stage {
  pageUrl: string;
  sandboxUrl: string;
  close(): Promise<void>;
}

async function buildClient(folder: string): Promise<void> {
  const vite = path.join(projectFolder, 'node_modules/vite/bin/vite.js');
  const args = ['build', '--mode', 'test', '--outDir', folder, '--logLevel', 'error'];
  await promisify(execFile)(process.execPath, [vite, ...args], {
    cwd: projectFolder,
    env: { ...process.env, NODE_ENV: 'production' },
  });
}

/**
 * The built client and a sandbox, on free ports and in a folder of their own, so that any number of
 * runs can stand side by side on one machine.
 */
export async function raiseStage(): Promise<Stage> {
  const folder = await mkdtemp(path.join(tmpdir(), 'norvane-client-'));
  try {
    await buildClient(folder);
    const [pages, sandbox] = await Promise.all([
      startDistServer(folder, [0]),
      startSandbox({ port: 0 }),
    ]);
    return {
      pageUrl: pages.url,
      sandboxUrl: sandbox.url,
      async close() {
        await Promise.all([closePageServer(pages), sandbox.close()]);
        await rm(folder, { recursive: true, force: true });
      },
    };
  } catch (error) {
    await rm(folder, { recursive: true, force: true });
    throw error;
  }
}

import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { startDistServer, stopStaticServer } from '../../host/page-server';
import { startSandbox } from '../../sandbox/server';
import { buildClient } from '../../scripts/build-client';

export interface Stage {
  pageUrl: string;
  sandboxUrl: string;
  close(): Promise<void>;
}

/**
 * The built client and a sandbox, on free ports and in a folder of their own, so that any number of
 * runs can stand side by side on one machine.
 */
export async function raiseStage(): Promise<Stage> {
  const folder = await mkdtemp(path.join(tmpdir(), 'norvane-client-'));
  try {
    await buildClient({ folder, mode: 'test' });
    const [pages, sandbox] = await Promise.all([
      startDistServer(folder, [0]),
      startSandbox({ port: 0 }),
    ]);
    return {
      pageUrl: pages.url,
      sandboxUrl: sandbox.url,
      async close() {
        await Promise.all([stopStaticServer(pages), sandbox.close()]);
        await rm(folder, { recursive: true, force: true });
      },
    };
  } catch (error) {
    await rm(folder, { recursive: true, force: true });
    throw error;
  }
}

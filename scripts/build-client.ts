import { execFile } from 'node:child_process';
import path from 'node:path';
import { fileURLToPath } from 'node:url';
import { promisify } from 'node:util';

export const projectFolder = fileURLToPath(new URL('..', import.meta.url));

interface BuildOptions {
  /** Where the page files go; what was there before is removed. */
  folder: string;
  mode?: 'production' | 'test';
  /** The origin of the service that the client talks to. */
  serviceUrl?: string;
}

export async function buildClient({ folder, mode, serviceUrl }: BuildOptions): Promise<void> {
  const vite = path.join(projectFolder, 'node_modules/vite/bin/vite.js');
  const args = ['build', '--outDir', folder, '--emptyOutDir', '--logLevel', 'error'];
  await promisify(execFile)(process.execPath, [vite, ...args, '--mode', mode ?? 'production'], {
    cwd: projectFolder,
    env: {
      ...process.env,
      NODE_ENV: 'production',
      ...(serviceUrl && { NORVANE_SERVICE_URL: serviceUrl }),
    },
  });
}

import { execFile } from 'node:child_process';
import path from 'node:path';
import { fileURLToPath } from 'node:url';
import { promisify } from 'node:util';

export const projectFolder = fileURLToPath(new URL('..', import.meta.url));

/** Where the host finds the page files. */
export const distFolder = path.join(projectFolder, 'dist');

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
  // Vite refuses a second build at the same moment. That guards the common folder; builds into
  // folders of their own, as test runs make them side by side, have nothing to collide in.
  if (folder !== distFolder) args.push('--bypass-lock');
  await promisify(execFile)(process.execPath, [vite, ...args, '--mode', mode ?? 'production'], {
    cwd: projectFolder,
    env: {
      ...process.env,
      NODE_ENV: 'production',
      ...(serviceUrl && { NORVANE_SERVICE_URL: serviceUrl }),
    },
  });
}

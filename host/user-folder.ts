import { homedir } from 'node:os';
import path from 'node:path';

/** Where the program keeps what belongs to this user on this machine. */
export function userFolder(env: NodeJS.ProcessEnv = process.env): string {
  const home = homedir();
  switch (process.platform) {
    case 'win32':
      return path.join(env.LOCALAPPDATA ?? path.join(home, 'AppData', 'Local'), 'Norvane');
    case 'darwin':
      return path.join(home, 'Library', 'Application Support', 'Norvane');
    default:
      return path.join(env.XDG_DATA_HOME || path.join(home, '.local', 'share'), 'norvane');
  }
}

/** The storage partition that every window shares. */
export const PERSIST_PARTITION = 'persist:norvane';

export function profileFolder(): string {
  return path.join(userFolder(), PERSIST_PARTITION.replace(':', '-'));
}

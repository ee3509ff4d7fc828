import { createHash } from 'node:crypto';
import { mkdirSync, rmSync } from 'node:fs';
import { connect, createServer, type Server } from 'node:net';
import { tmpdir } from 'node:os';
import path from 'node:path';

export interface Instance {
  /**
   * Runs whenever the program is started again; a start that came too early is made up for. The answer is
   * for whoever has started it.
   */
  onSecondStart(act: () => string): void;
  release(): void;
}

/** Longer addresses of sockets are cut off by the system, without a word. */
const longestAddress = 100;

function address(folder: string): string {
  const name = `norvane-${createHash('sha256').update(folder).digest('hex').slice(0, 16)}`;
  if (process.platform === 'win32') return `\\\\.\\pipe\\${name}`;
  const socket = path.join(folder, 'instance.sock');
  return Buffer.byteLength(socket) <= longestAddress ? socket : path.join(tmpdir(), name);
}

/**
 * Makes this process the one running instance for a user's folder, or tells the one that runs to
 * come forward and gives its answer. The lock is an open socket, which ends with its process however
 * that ends: the file that a crash leaves behind keeps nobody out.
 */
export async function claimInstance(folder: string): Promise<Instance | string> {
  mkdirSync(folder, { recursive: true, mode: 0o700 });
  const lock = address(folder);
  for (let attempt = 0; attempt < 5; attempt += 1) {
    const server = await listen(lock);
    if (server) return instanceOf(server);
    const answer = await answerOf(lock);
    if (answer !== undefined) return answer;
    if (process.platform !== 'win32') rmSync(lock, { force: true });
  }
  throw new Error(`The program's lock cannot be taken: ${lock}`);
}

function listen(lock: string): Promise<Server | undefined> {
  return new Promise((resolve, reject) => {
    const server = createServer();
    server.once('error', (error: NodeJS.ErrnoException) => {
      if (error.code === 'EADDRINUSE') resolve(undefined);
      else reject(error);
    });
    server.listen(lock, () => resolve(server));
  });
}

/** Whoever holds the lock closes the connection once it has taken note of it. None: nobody does. */
function answerOf(lock: string): Promise<string | undefined> {
  return new Promise((resolve) => {
    const socket = connect(lock).setEncoding('utf8');
    let answer = '';
    socket.on('data', (text) => {
      answer += text;
    });
    socket.once('error', () => resolve(undefined));
    // It may hold the lock but hang: still no reason to open its stored data a second time.
    socket.setTimeout(3000, () => socket.destroy());
    socket.once('close', () => resolve(answer || 'Norvane is running already.'));
  });
}

function instanceOf(server: Server): Instance {
  let isMissed = false;
  let act = () => {
    isMissed = true;
    return 'Norvane is starting already.';
  };
  server.on('connection', (socket) => {
    socket.on('error', () => {});
    socket.end(act());
  });
  return {
    onSecondStart(next) {
      act = next;
      if (isMissed) next();
      isMissed = false;
    },
    release: () => server.close(),
  };
}

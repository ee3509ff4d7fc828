import { createReadStream } from 'node:fs';
import { stat } from 'node:fs/promises';
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import path from 'node:path';
import { pipeline } from 'node:stream';

/**
 * The client's stored session belongs to its origin, port included: the same first port at every
 * start is what keeps a user signed in. 0 lets the system choose.
 */
export const FIXED_PORTS: readonly number[] = [36088, 36089, 36090, 36091, 36092, 0];

export const MIME_TYPES: Readonly<Record<string, string>> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'application/javascript; charset=utf-8',
  '.mjs': 'application/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.jpeg': 'image/jpeg',
  '.webp': 'image/webp',
  '.ico': 'image/x-icon',
  '.woff': 'font/woff',
  '.woff2': 'font/woff2',
  '.ttf': 'font/ttf',
};

/**
 * Where earlier starts may have served the pages. What they stored there is out of date: who has signed
 * out since must not be signed in again when a port comes back into use.
 */
export function formerAddresses(url: string): string[] {
  const addresses = FIXED_PORTS.filter((port) => port > 0).map(
    (port) => `http://127.0.0.1:${port}`,
  );
  return addresses.filter((address) => address !== url);
}

export interface PageServer {
  server: Server;
  url: string;
}

/** The file that a request path names, or nothing when it would lie outside the page folder. */
export function fileInFolder(
  folder: string,
  requestPath: string,
  platform: Pick<path.PlatformPath, 'resolve' | 'sep'> = path,
): string | undefined {
  let decoded: string;
  try {
    decoded = decodeURIComponent(requestPath);
  } catch {
    return undefined;
  }
  if (decoded.includes('\0')) return undefined;
  const root = platform.resolve(folder);
  const file = platform.resolve(root, `.${platform.sep}${decoded}`);
  return file.startsWith(root + platform.sep) ? file : undefined;
}

async function isFile(name: string): Promise<boolean> {
  return stat(name).then(
    (entry) => entry.isFile(),
    () => false,
  );
}

/**
 * The build names what lies in `assets` by its content. Kept by the browser, it is also kept compiled,
 * and the next start is quicker. Everything else may be another file after an update.
 */
function keepingOf(folder: string, file: string): string {
  const isNamedByContent = file.startsWith(path.resolve(folder, 'assets') + path.sep);
  return isNamedByContent ? 'public, max-age=31536000, immutable' : 'no-cache';
}

async function serve(folder: string, request: IncomingMessage, response: ServerResponse) {
  const [requestPath = '/'] = (request.url ?? '/').split('?', 1);
  const named = fileInFolder(folder, requestPath);
  // The client's own routes are no files: they all load the client.
  const file = named && (await isFile(named)) ? named : path.join(folder, 'index.html');
  const type = MIME_TYPES[path.extname(file).toLowerCase()] ?? 'application/octet-stream';
  response.writeHead(200, {
    'Content-Type': type,
    'Cache-Control': keepingOf(folder, file),
    // No page of another program lays itself around the client and takes its clicks.
    'Content-Security-Policy': "frame-ancestors 'none'",
  });
  // Whichever end breaks off closes the other: no file stays open for a page that has gone.
  pipeline(createReadStream(file), response, () => {});
}

export function listenOnPort(server: Server, port: number): Promise<void> {
  return new Promise((resolve, reject) => {
    const settle = (act: () => void) => () => {
      server.off('listening', listening);
      server.off('error', failed);
      act();
    };
    const listening = settle(resolve);
    const failed = (error: Error) => settle(() => reject(error))();
    server.once('listening', listening);
    server.once('error', failed);
    server.listen(port, '127.0.0.1');
  });
}

export async function startDistServer(
  folder: string,
  ports: readonly number[] = FIXED_PORTS,
): Promise<PageServer> {
  const server = createServer((request, response) => {
    void serve(folder, request, response);
  });
  for (const port of ports) {
    try {
      await listenOnPort(server, port);
    } catch (error) {
      const taken = (error as NodeJS.ErrnoException).code === 'EADDRINUSE';
      if (taken && port !== 0) continue;
      throw error;
    }
    const { port: bound } = server.address() as AddressInfo;
    return { server, url: `http://127.0.0.1:${bound}` };
  }
  throw new Error('Failed to bind local static server port.');
}

export function stopStaticServer({ server }: PageServer): Promise<void> {
  return new Promise((resolve) => {
    server.close(() => resolve());
    server.closeAllConnections();
  });
}

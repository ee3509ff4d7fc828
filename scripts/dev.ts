/*
 * Serves the client through Vite for development, on sample books unless the environment names a
 * service. With `--window` it also opens the client in a window of its own, and ends when that
 * closes.
 */
import { createServer } from 'vite';
import { profileFolder } from '../host/user-folder';
import { createWindow } from '../host/window';
import { projectFolder } from './build-client';
import { ensureBrowser } from './ensure-browser';
import { openSampleBooks } from './sample-books';

// The build's settings read the address from here, as they do for the product.
process.env.NORVANE_SERVICE_URL ??= (await openSampleBooks()).url;

const server = await createServer({ root: projectFolder, server: { host: '127.0.0.1' } });
await server.listen();
const url = server.resolvedUrls?.local[0] ?? '';
console.log(`The client, loaded anew with every change: ${url}`);

if (process.argv.includes('--window')) {
  const browserPath = ensureBrowser();
  const window = await createWindow({
    browserPath,
    url,
    profileFolder: `${profileFolder()}-development`,
  });
  // The listening server would otherwise keep the process alive after the window is gone.
  await window.closed;
  process.exit();
}

import { startDistServer, stopStaticServer } from '../host/page-server';
import { claimInstance } from '../host/single-instance';
import { profileFolder, userFolder } from '../host/user-folder';
import { createWindow } from '../host/window';
import { buildClient, distFolder } from './build-client';
import { ensureBrowser } from './ensure-browser';
import { openSampleBooks } from './sample-books';

const stopSignals = ['SIGINT', 'SIGTERM', 'SIGHUP'] as const;

async function start(): Promise<void> {
  const instance = await claimInstance(userFolder());
  if (!instance) {
    console.log('Norvane is running already: its window comes forward.');
    return;
  }
  const browserPath = ensureBrowser();
  const sandbox = process.env.NORVANE_SERVICE_URL ? undefined : await openSampleBooks();
  await buildClient({ folder: distFolder, serviceUrl: sandbox?.url });
  const pages = await startDistServer(distFolder);

  if (process.platform === 'linux' && !process.env.DISPLAY && !process.env.WAYLAND_DISPLAY) {
    console.log(`There is no display for a window. Open ${pages.url} in a browser; Ctrl+C ends.`);
    await new Promise<void>((resolve) => {
      for (const signal of stopSignals) process.once(signal, () => resolve());
    });
  } else {
    const window = await createWindow({
      browserPath,
      url: pages.url,
      profileFolder: profileFolder(),
    });
    instance.onSecondStart(() => void window.bringForward());
    for (const signal of stopSignals) process.once(signal, () => void window.close());
    await window.closed;
  }
  await Promise.all([stopStaticServer(pages), sandbox?.close()]);
  instance.release();
}

start().then(
  () => process.exit(0),
  (error: Error) => {
    console.error(error.message);
    process.exit(1);
  },
);

/*
 * Starts the product: it claims the single instance, builds the client, serves the built pages and
 * shows them in a window. Without a service address in the environment, it opens sample books and
 * builds the client for them. It then waits until the window closes or, where there is none, for a
 * stop signal, before it shuts the servers and gives up its claim.
 */
import { formerAddresses, startDistServer, stopStaticServer } from '../host/page-server';
import { claimInstance } from '../host/single-instance';
import { profileFolder, userFolder } from '../host/user-folder';
import { type AppWindow, createWindow } from '../host/window';
import { buildClient, distFolder } from './build-client';
import { ensureBrowser } from './ensure-browser';
import { openSampleBooks } from './sample-books';

const stopSignals = ['SIGINT', 'SIGTERM', 'SIGHUP'] as const;

async function start(): Promise<void> {
  const serviceUrl = process.env.NORVANE_SERVICE_URL;
  if (serviceUrl && !(URL.canParse(serviceUrl) && /^https?:/.test(serviceUrl))) {
    throw new Error(
      `NORVANE_SERVICE_URL is no whole address, such as https://accounts.example: ${serviceUrl}`,
    );
  }
  const instance = await claimInstance(userFolder());
  // A string in place of a claim is a message for the user; this start then ends without an error,
  // having built and opened nothing.
  if (typeof instance === 'string') {
    console.log(instance);
    return;
  }
  const browserPath = ensureBrowser();
  const sandbox = serviceUrl ? undefined : await openSampleBooks();
  // With an address from the environment, `sandbox` is undefined and nothing is passed here: the
  // build inherits NORVANE_SERVICE_URL from this process.
  await buildClient({ folder: distFolder, serviceUrl: sandbox?.url });
  const pages = await startDistServer(distFolder);

  const window = await openWindow(browserPath, pages.url);
  if (typeof window === 'string') {
    const way = `${window} Open ${pages.url} in a browser; Ctrl+C ends.`;
    console.log(way);
    instance.onSecondStart(() => way);
    await new Promise<void>((resolve) => {
      for (const signal of stopSignals) process.once(signal, () => resolve());
    });
  } else {
    instance.onSecondStart(() => {
      void window.bringForward();
      return 'Norvane is running already: its window comes forward.';
    });
    // A signal only closes the window. The wait below then ends as if the user had closed it, and
    // the same shutdown follows.
    for (const signal of stopSignals) process.once(signal, () => void window.close());
    await window.closed;
  }
  await Promise.all([stopStaticServer(pages), sandbox?.close()]);
  instance.release();
}

/** The main window, or why there is none. */
async function openWindow(browserPath: string, url: string): Promise<AppWindow | string> {
  const { DISPLAY, WAYLAND_DISPLAY } = process.env;
  // With `||`, an empty variable counts as unset, which `??` would take for a display.
  const display = WAYLAND_DISPLAY || DISPLAY;
  if (process.platform === 'linux' && !display) return 'There is no display for a window.';
  try {
    return await createWindow({
      browserPath,
      url,
      profileFolder: profileFolder(),
      formerAddresses: formerAddresses(url),
    });
  } catch (error) {
    // On Linux a window that fails to open turns into a message, and the pages stay reachable by
    // browser. Elsewhere the error ends the start with exit code 1.
    if (process.platform !== 'linux') throw error;
    return `No window opens on the display ${display}.`;
  }
}

start().then(
  () => process.exit(0),
  (error: Error) => {
    console.error(error.message);
    process.exit(1);
  },
);

import { loadPhoneScanner, type PhoneScanner } from '@/core/phone';
import { CameraRefused, type CameraRun } from './camera-run';

interface PhoneRun extends CameraRun {
  /** Told while the scanner goes on. */
  onError: (message: string) => void;
}

/** The phone has one scanner: a run begins when the one before has let go of it. */
let lastRun: Promise<void> = Promise.resolve();

/** Lets the phone draw its camera beneath the page, and answers with the torch if there is one. */
export function startPhoneCamera(run: PhoneRun): Promise<PhoneScanner['toggleTorch'] | undefined> {
  const started = lastRun.then(() => start(run));
  const ended = new Promise<void>((resolve) => {
    if (run.signal.aborted) resolve();
    else run.signal.addEventListener('abort', () => resolve(), { once: true });
  });
  lastRun = Promise.allSettled([started, ended]).then(async ([start]) => {
    if (start.status === 'fulfilled') await start.value?.stop();
  });
  return started.then(async (scanner) => {
    const hasTorch = await scanner?.hasTorch().catch(() => false);
    return hasTorch ? scanner?.toggleTorch : undefined;
  });
}

async function start({ onCode, onError, signal }: PhoneRun): Promise<PhoneScanner | undefined> {
  if (signal.aborted) return undefined;
  const scanner = await loadPhoneScanner();
  if (!(await scanner.isSupported())) {
    throw new Error(
      'Camera barcode scanner is not available on this device. Enter the serial manually below.',
    );
  }
  if (!(await scanner.mayUseCamera())) {
    throw new CameraRefused(
      'Camera permission is required to scan barcodes. Allow camera access or enter the serial manually below.',
    );
  }
  if (signal.aborted) return undefined;
  showCameraBeneath(signal);
  try {
    await scanner.start(onCode, onError);
  } catch (failure) {
    await scanner.stop();
    throw failure;
  }
  return scanner;
}

/** The page lets the picture through for exactly as long as the run lasts. */
function showCameraBeneath(signal: AbortSignal): void {
  const page = [document.documentElement, document.body];
  for (const element of page) element.dataset.cameraBeneath = '';
  signal.addEventListener(
    'abort',
    () => {
      for (const element of page) delete element.dataset.cameraBeneath;
    },
    { once: true },
  );
}

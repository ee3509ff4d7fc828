/*
 * Opens a camera stream, plays it in the given video and looks for a code every 300 ms until the
 * signal is aborted. The stream and the timer each register their own end as soon as they exist.
 */
import type { CameraRun } from './camera-run';
import { createDetector } from './detector';

const detectEvery = 300;

/** Shows the camera in the page and reads codes from its frames. */
export async function startDesktopCamera(
  video: HTMLVideoElement,
  { onCode, signal }: CameraRun,
): Promise<void> {
  if (!navigator.mediaDevices?.getUserMedia) {
    throw new Error(
      'Camera access is not available on this device/browser. Enter the barcode manually below.',
    );
  }
  const stream = await navigator.mediaDevices.getUserMedia({
    video: { facingMode: { ideal: 'environment' } },
    audio: false,
  });
  // Registered before the signal is checked, so a stream granted after the abort is still stopped.
  // The comparison spares the stream of a later run in the same video.
  whenAborted(signal, () => {
    for (const track of stream.getTracks()) track.stop();
    if (video.srcObject === stream) video.srcObject = null;
  });
  if (signal.aborted) return;
  video.srcObject = stream;
  await video.play();
  const detector = await createDetector();

  let isBusy = false;
  const detect = async () => {
    // A detection that takes longer than 300 ms makes the ticks in between pass unused.
    if (isBusy || video.readyState < video.HAVE_CURRENT_DATA) return;
    isBusy = true;
    try {
      const [first] = await detector.detect(video);
      // The abort may have come while the frame was being read.
      if (first && !signal.aborted) onCode(first.rawValue);
    } catch {
      // The next frame may be better.
    } finally {
      isBusy = false;
    }
  };
  if (signal.aborted) return;
  const timer = setInterval(detect, detectEvery);
  whenAborted(signal, () => clearInterval(timer));
}

function whenAborted(signal: AbortSignal, end: () => void): void {
  if (signal.aborted) end();
  else signal.addEventListener('abort', end, { once: true });
}

/*
 * Ties a camera run to an open scanner and turns its progress into state for the screen. Opening
 * or retrying creates an abort controller, resets the state and starts the camera for a phone or a
 * desktop. Closing, retrying, stopping, unmounting or a failed start aborts that controller, and
 * the cameras clean up on its signal.
 */
import { type RefObject, useEffect, useRef, useState } from 'react';
import { isPhone } from '@/core/phone';
import { type CameraRun, isRefusal } from './camera-run';

export interface CameraState {
  isStarting: boolean;
  error: string;
  /** Only the user can help, in the settings of the system. */
  isRefused: boolean;
  hasTorch: boolean;
  isTorchOn: boolean;
}

const starting: CameraState = {
  isStarting: true,
  error: '',
  isRefused: false,
  hasTorch: false,
  isTorchOn: false,
};

type ToggleTorch = () => Promise<boolean>;

/** Runs the camera for as long as the scanner is open. */
export function useCamera(
  isOpen: boolean,
  video: RefObject<HTMLVideoElement | null>,
  onCode: CameraRun['onCode'],
) {
  const [state, setState] = useState(starting);
  const [attempt, setAttempt] = useState(0);
  // Holds the callback of the latest render, so a new function from the caller does not restart
  // the camera.
  const latest = useRef(onCode);
  latest.current = onCode;
  const run = useRef<AbortController>(undefined);
  const torch = useRef<ToggleTorch>(undefined);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new attempt is what starts it anew.
  useEffect(() => {
    if (!isOpen) return;
    const current = new AbortController();
    const { signal } = current;
    // Silent once the run is aborted, so a late answer from an old run cannot overwrite the state
    // of the next.
    const tell = (change: Partial<CameraState>) => {
      if (!signal.aborted) setState((before) => ({ ...before, ...change }));
    };
    const start = async () => {
      const camera: CameraRun = {
        signal,
        onCode: (code) => {
          if (!signal.aborted) latest.current(code);
        },
      };
      if (!isPhone()) {
        const { startDesktopCamera } = await import('./desktop-camera');
        if (video.current) await startDesktopCamera(video.current, camera);
        return;
      }
      const { startPhoneCamera } = await import('./phone-camera');
      torch.current = await startPhoneCamera({ ...camera, onError: (error) => tell({ error }) });
      tell({ hasTorch: torch.current !== undefined });
    };
    run.current = current;
    setState(starting);
    start()
      .then(() => tell({ isStarting: false }))
      .catch((failure: unknown) => {
        const error = reasonOf(failure);
        // Told before the abort, for afterwards tell would drop the message. The abort then
        // releases what the failed start had already opened.
        tell({ isStarting: false, error, isRefused: isRefusal(failure) });
        current.abort();
      });
    return () => current.abort();
  }, [isOpen, attempt, video]);

  return {
    ...state,
    // A changed count runs the effect again: its cleanup aborts the old run before a new one
    // starts.
    retry: () => setAttempt((count) => count + 1),
    stop: () => run.current?.abort(),
    toggleTorch: async () => {
      // A failed toggle gives undefined and leaves the state alone, while false is a real answer:
      // the torch is off.
      const isTorchOn = await torch.current?.().catch(() => undefined);
      if (isTorchOn !== undefined) setState((before) => ({ ...before, isTorchOn }));
    },
  };
}

function reasonOf(failure: unknown): string {
  // Anything can be thrown, even null, and an empty message also falls through to the general
  // text.
  const { message } = (failure ?? {}) as Partial<Error>;
  if (message) return message;
  return isPhone()
    ? 'Unable to start camera scanner.'
    : 'Unable to access camera. Check camera permissions or enter serial manually.';
}

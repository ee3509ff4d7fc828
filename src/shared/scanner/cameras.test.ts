// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { loadPhoneScanner, type PhoneScanner } from '@/core/phone';
import { isRefusal } from './camera-run';
import { startDesktopCamera } from './desktop-camera';
import { createDetector } from './detector';
import { startPhoneCamera } from './phone-camera';
import { codeMemory } from './repeated-code';

vi.mock('./detector', () => ({ createDetector: vi.fn() }));
vi.mock('@/core/phone', () => ({ loadPhoneScanner: vi.fn() }));

// With a fake clock the tests can step through the interval of the desktop camera without waiting.
beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

// B replaces A in the memory, so A counts again at 900. From there 2299 is 1399 ms later and still
// a repeat, while 2300 is exactly 1400 ms later and counts. The repeat at 300 does not renew the
// time.
test('a code held before the camera counts once in 1400 ms', () => {
  let time = 0;
  const memory = codeMemory(() => time);
  const seen = (at: number, code: string) => {
    time = at;
    return !memory.isRepeated(code);
  };
  expect([
    seen(0, 'A'),
    seen(300, 'A'),
    seen(600, 'B'),
    seen(900, 'A'),
    seen(2299, 'A'),
    seen(2300, 'A'),
  ]).toEqual([true, false, true, true, false, true]);
});

/**
 * Builds a camera whose every step succeeds at once. The video claims readyState 4, above the 2
 * that a readable frame needs, and each frame yields the same code.
 */
function camera() {
  const track = { stop: vi.fn() };
  const stream = { getTracks: () => [track] } as unknown as MediaStream;
  const getUserMedia = vi.fn().mockResolvedValue(stream);
  vi.stubGlobal('navigator', { mediaDevices: { getUserMedia } });
  const play = vi.fn().mockResolvedValue(undefined);
  const video = { play, srcObject: null, readyState: 4, HAVE_CURRENT_DATA: 2 };
  const detect = vi.fn().mockResolvedValue([{ rawValue: 'SN1' }]);
  vi.mocked(createDetector).mockResolvedValue({ detect } as never);
  return { track, video: video as unknown as HTMLVideoElement, detect, getUserMedia, play };
}

test('the desktop camera reads a frame every 300 ms, until it is stopped', async () => {
  const { track, video, detect } = camera();
  const run = new AbortController();
  const onCode = vi.fn();
  await startDesktopCamera(video, { onCode, signal: run.signal });
  // Ticks fall at 300 and 600 ms, hence two codes. The same one comes twice because repeats are
  // dropped by the caller of the camera, not in it.
  await vi.advanceTimersByTimeAsync(650);
  expect(onCode.mock.calls).toEqual([['SN1'], ['SN1']]);
  run.abort();
  await vi.advanceTimersByTimeAsync(650);
  expect(detect).toHaveBeenCalledTimes(2);
  expect(track.stop).toHaveBeenCalled();
  expect(video.srcObject).toBeNull();
});

// Aborts in the middle of the start, once while the stream is being asked for and once while the
// video begins to play.
test.each(['getUserMedia', 'play'] as const)(
  'a desktop camera closed while it starts (%s) leaves no stream and no timer',
  async (step) => {
    const parts = camera();
    const { track, video } = parts;
    const run = new AbortController();
    // The ordinary answer is fetched first. The replaced step then aborts just before giving it,
    // so the camera resumes from its await with a signal that has already ended.
    const answer = await parts[step]();
    parts[step].mockImplementation(async () => {
      run.abort();
      return answer;
    });
    await startDesktopCamera(video, { onCode: vi.fn(), signal: run.signal });
    expect(track.stop).toHaveBeenCalledTimes(1);
    expect(video.srcObject).toBeNull();
    // The signal is looked at once more before the interval is set, so nothing is left to clear.
    expect(vi.getTimerCount()).toBe(0);
  },
);

/**
 * Each call makes loadPhoneScanner answer with a new scanner, in which given replaces single
 * parts. The queue of runs is not renewed, so a run left open would hold up the start of the next
 * one.
 */
function phone(given: Partial<PhoneScanner> = {}) {
  const scanner = {
    isSupported: async () => true,
    mayUseCamera: async () => true,
    start: vi.fn().mockResolvedValue(undefined),
    stop: vi.fn().mockResolvedValue(undefined),
    hasTorch: async () => false,
    toggleTorch: async () => true,
    openSettings: async () => {},
    ...given,
  };
  vi.mocked(loadPhoneScanner).mockResolvedValue(scanner);
  const run = new AbortController();
  const start = () => startPhoneCamera({ onCode: vi.fn(), onError: vi.fn(), signal: run.signal });
  return { scanner, run, start };
}

const isSeeThrough = () => document.body.dataset.cameraBeneath !== undefined;

test('a scanner of a phone that is closed while it starts is stopped before the next begins', async () => {
  let begun = () => {};
  // This start stays pending until begun is called, which holds the first run in the middle of its
  // start.
  const first = phone({ start: vi.fn(() => new Promise<void>((resolve) => (begun = resolve))) });
  const started = first.start();
  await vi.waitFor(() => expect(first.scanner.start).toHaveBeenCalled());
  expect(isSeeThrough()).toBe(true);
  first.run.abort();
  // The page closes at the abort itself, without waiting for the scanner.
  expect(isSeeThrough()).toBe(false);

  const second = phone();
  const next = second.start();
  await Promise.resolve();
  expect(second.scanner.start).not.toHaveBeenCalled();
  // Now the first start is fulfilled, its scanner is stopped, and only then does the queue let the
  // second run begin.
  begun();
  await Promise.all([started, next]);
  expect(first.scanner.stop).toHaveBeenCalled();
  expect(second.scanner.start).toHaveBeenCalled();
  expect(second.scanner.stop).not.toHaveBeenCalled();
  second.run.abort();
  // The stop follows the abort through a chain of promises, so it has to be waited for.
  await vi.waitFor(() => expect(second.scanner.stop).toHaveBeenCalled());
});

test.each([
  [
    'without a scanner',
    { isSupported: async () => false },
    /^Camera barcode scanner is not/,
    false,
  ],
  ['without permission', { mayUseCamera: async () => false }, /^Camera permission is req/, true],
])('a phone %s says so', async (_, given, message, refused) => {
  const { start, run } = phone(given);
  // A start that succeeds becomes an error too, whose text then fails the match below.
  const failure: Error = await start().then(
    () => new Error('It started.'),
    (error) => error,
  );
  // A failed run also keeps its place in the queue until its signal is aborted.
  run.abort();
  expect(failure.message).toMatch(message);
  expect(isRefusal(failure)).toBe(refused);
});

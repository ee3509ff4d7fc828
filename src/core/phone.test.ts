/*
 * Checks showStatusBar off and on a phone, with the status bar plugin replaced by mocks that
 * record their calls.
 */
import { StatusBar } from '@capacitor/status-bar';
import { afterEach, expect, test, vi } from 'vitest';
import { showStatusBar } from './phone';

vi.mock('@capacitor/status-bar', () => ({
  StatusBar: { show: vi.fn(), setStyle: vi.fn(), setBackgroundColor: vi.fn() },
  Style: { Light: 'LIGHT' },
}));

afterEach(() => {
  vi.unstubAllGlobals();
  vi.clearAllMocks();
});

test('the desktop has no status bar', async () => {
  await showStatusBar();
  expect(StatusBar.show).not.toHaveBeenCalled();
});

test('a phone that refuses one call still gets the others', async () => {
  // isPhone reads this global anew at each call, so setting it after the import is early enough;
  // afterEach takes it away again.
  vi.stubGlobal('Capacitor', { isNativePlatform: () => true });
  vi.mocked(StatusBar.show).mockRejectedValue(new Error('not implemented'));
  await showStatusBar();
  expect(StatusBar.setStyle).toHaveBeenCalledWith({ style: 'LIGHT' });
  expect(StatusBar.setBackgroundColor).toHaveBeenCalledWith({ color: '#ffffff' });
});

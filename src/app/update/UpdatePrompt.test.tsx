// @vitest-environment happy-dom
import { createRoot } from 'react-dom/client';
import { expect, test, vi } from 'vitest';
import { findStoreUpdate, onPhoneForeground } from '@/core/phone';
import { UpdatePrompt } from './UpdatePrompt';

vi.mock('@/core/phone', () => ({
  isPhone: () => true,
  readPhoneAppVersion: async () => ({ version: '1.0.0', build: '1' }),
  findStoreUpdate: vi.fn(async () => undefined),
  onPhoneForeground: vi.fn(async () => () => {}),
}));

// The first check has to be over before the store's answer changes; otherwise the prompt could
// appear without any return to the foreground.
test('a phone that comes back to the foreground asks its store again', async () => {
  const root = createRoot(document.body);
  root.render(<UpdatePrompt />);
  await vi.waitFor(() => expect(findStoreUpdate).toHaveBeenCalledOnce());
  expect(document.body.textContent).toBe('');

  vi.mocked(findStoreUpdate).mockResolvedValue({ version: '2.0', isInstallable: false });
  // The mock never fires by itself, so the callback that the component registered is taken from
  // its first call and run by hand.
  const [onForeground] = vi.mocked(onPhoneForeground).mock.calls[0] ?? [];
  onForeground?.();
  await vi.waitFor(() => expect(document.body.textContent).toContain('New: v2.0'));
  root.unmount();
});

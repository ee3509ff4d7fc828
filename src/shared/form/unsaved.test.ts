// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import { leavePage } from '@/core/leave-page';
import { keepEntries, markUnsaved } from './unsaved';

test('a window with entries closes only once asked, unless the client leaves it by itself', () => {
  vi.stubGlobal('location', { assign: vi.fn() });
  keepEntries();
  // dispatchEvent answers false once a listener has prevented the default, which works on a
  // cancelable event only.
  const asks = () => !dispatchEvent(new Event('beforeunload', { cancelable: true }));
  const form = {};
  expect(asks()).toBe(false);
  markUnsaved(form, true);
  expect(asks()).toBe(true);
  expect(apiClient.holdsEntries()).toBe(true);
  // The form stays marked here, so the question must fall silent through isLeavingPage.
  leavePage('/login');
  expect(asks()).toBe(false);
});

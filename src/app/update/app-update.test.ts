// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest';
import { AppUpdateService } from './app-update';

/**
 * Mock factories are lifted above the imports, so the objects that they use must be hoisted as
 * well.
 */
const store = vi.hoisted(() => ({
  getAppUpdateInfo: vi.fn(),
  performImmediateUpdate: vi.fn(),
  openAppStore: vi.fn(),
}));
/**
 * One shared object: a test changes the installed version by writing to it.
 */
const installed = vi.hoisted(() => ({ version: '1.0.7', build: '107' }));

vi.mock('@capacitor/app', () => ({ App: { getInfo: async () => installed } }));
vi.mock('@capawesome/capacitor-app-update', () => ({
  AppUpdate: store,
  AppUpdateAvailability: { UPDATE_AVAILABLE: 2 },
  AppUpdateResultCode: { OK: 0, CANCELED: 1, FAILED: 2 },
}));

// The order matters: the reset also drops what the mocks answer, so the default answer is set
// after it. Its 1 differs from the mocked `UPDATE_AVAILABLE` of 2, so the store has nothing to
// offer and the stored rule decides.
beforeEach(() => {
  localStorage.clear();
  vi.resetAllMocks();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.stubGlobal('Capacitor', { isNativePlatform: () => true });
  store.getAppUpdateInfo.mockResolvedValue({ updateAvailability: 1 });
  installed.version = '1.0.7';
});

const rule = { minVersion: '1.0.5', latestVersion: '1.0.9' };

// Each row holds a name, the installed version, the stored rule and the version demanded, if any.
// With a minimum of 1.1 alone, 1.0.7 must move to 1.1, while 1.1.0 equals it because a missing
// part counts as zero.
test.each([
  ['between minimum and latest', '1.0.7', rule, '1.0.9'],
  ['the latest', '1.0.9', rule, undefined],
  ['beyond the latest', '1.0.10', rule, undefined],
  ['below a minimum alone', '1.0.7', { minVersion: '1.1' }, '1.1'],
  ['the minimum alone, written shorter', '1.1.0', { minVersion: '1.1' }, undefined],
  ['a rule without a minimum', '1.0.7', { latestVersion: '1.0.9' }, undefined],
  ['no rule', '1.0.7', undefined, undefined],
])('%s', async (_, version, stored, demanded) => {
  installed.version = version;
  if (stored) localStorage.setItem('app_version_config', JSON.stringify(stored));
  const service = new AppUpdateService();
  const state = await service.checkForUpdate();
  expect(state.isUpdateAvailable ? state.availableVersion : undefined).toBe(demanded);
  // Dismissing succeeds only where nothing was demanded.
  expect(service.dismissUpdate()).toBe(demanded === undefined);
});

test('the store is asked for the update at once, and opened when it cannot install it', async () => {
  store.getAppUpdateInfo.mockResolvedValue({
    updateAvailability: 2,
    availableVersionName: '2.0.0',
    immediateUpdateAllowed: true,
  });
  store.performImmediateUpdate.mockResolvedValue({ code: 2 });
  const state = await new AppUpdateService().checkForUpdate();
  expect(state).toMatchObject({ isForceUpdate: true, availableVersion: '2.0.0' });
  // The check does not wait for the installation that it starts, so opening the store may come
  // after its answer.
  await vi.waitFor(() => expect(store.openAppStore).toHaveBeenCalledOnce());
});

// The installed 1.0.7 meets the minimum of 1.0.5 but is older than the latest, 1.0.9, and that is
// enough.
test('a store that fails leaves the word to the rule', async () => {
  store.getAppUpdateInfo.mockRejectedValue(new Error('no store'));
  localStorage.setItem('app_version_config', JSON.stringify(rule));
  expect(await new AppUpdateService().checkForUpdate()).toMatchObject({
    availableVersion: '1.0.9',
  });
});

test('the desktop knows its version by itself and asks no store', async () => {
  // Takes away the stubbed `Capacitor`, by which the other tests pass for a phone.
  vi.unstubAllGlobals();
  const { currentVersion, isUpdateAvailable } = await new AppUpdateService().checkForUpdate();
  expect(currentVersion).toMatch(/^\d+\.\d+\.\d+$/);
  expect(isUpdateAvailable).toBe(false);
  expect(store.getAppUpdateInfo).not.toHaveBeenCalled();
});

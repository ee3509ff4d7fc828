/*
 * Decides whether the running version must be replaced, and keeps the answer in one state object
 * that listeners follow. On a phone the store is asked first; if it offers nothing or fails, and
 * on other platforms from the start, a version rule in local storage decides. Either way a finding
 * goes through `#demand` into `#change`, the one place where the state is replaced and listeners
 * are told. Installing tries the phone's own way first and falls back to a store page. The
 * instance exported here is shared, so its state outlives the components that show it.
 */
import { isRecord } from '@/core/json';
import { openExternalUrl } from '@/core/links';
import {
  findStoreUpdate,
  installStoreUpdate,
  isPhone,
  openPhoneStore,
  readPhoneAppVersion,
} from '@/core/phone';
import { readJson } from '@/core/storage';

/** Set by the build. */
declare const __APP_VERSION__: string;
declare const __STORE_PAGE__: string;

/** A deployment may store a rule here; the client only reads it. */
const versionRuleKey = 'app_version_config';

export interface UpdateState {
  readonly isUpdateAvailable: boolean;
  /** Every update that is found must be installed. */
  readonly isForceUpdate: boolean;
  readonly currentVersion: string;
  readonly currentBuild: string;
  readonly availableVersion: string;
  readonly availableBuild: string;
  readonly releaseNotes: string;
  /** Empty where nobody has set one: then there is no page to send people to. */
  readonly storeUrl: string;
}

type Listener = (state: UpdateState) => void;

/** Finds out whether this version may still be used. */
export class AppUpdateService {
  #currentState: UpdateState = {
    isUpdateAvailable: false,
    isForceUpdate: false,
    currentVersion: __APP_VERSION__,
    currentBuild: '1',
    availableVersion: '',
    availableBuild: '',
    releaseNotes: '',
    storeUrl: __STORE_PAGE__,
  };
  readonly #listeners = new Set<Listener>();
  #isChecking = false;

  /**
   * An arrow property, so it can be handed over without its object. It returns the same object
   * until something changes, as `useSyncExternalStore` requires of a snapshot.
   */
  readonly getState = (): UpdateState => this.#currentState;

  readonly subscribe = (listener: Listener): (() => void) => {
    this.#listeners.add(listener);
    // A new listener is called at once with the present state, before it has its unsubscribe
    // function.
    listener(this.#currentState);
    return () => this.#listeners.delete(listener);
  };

  async checkForUpdate(force = false): Promise<UpdateState> {
    // While a check is running, another call gets the state as it stands, possibly from before
    // that check's result. `force` starts a second one regardless.
    if (this.#isChecking && !force) return this.#currentState;
    this.#isChecking = true;
    try {
      // The rule is read only when the store has demanded nothing; a demand from the store is not
      // overwritten by it.
      if (!isPhone() || !(await this.#checkStore())) this.#checkRemoteVersionConfig();
    } catch (error) {
      console.error('Check for update error:', error);
    } finally {
      this.#isChecking = false;
    }
    return this.#currentState;
  }

  /** The rule speaks only where it names a minimum. */
  evaluateVersionRequirement(minimum: string, latest: string, notes: string): void {
    const { currentVersion } = this.#currentState;
    // Being older than the latest is enough, even where the minimum is met: with 1.0.5 and 1.0.9,
    // an installed 1.0.7 must be updated.
    if (!isOlder(currentVersion, minimum) && !isOlder(currentVersion, latest)) return;
    this.#demand({
      availableVersion: latest || minimum,
      releaseNotes: notes || 'A mandatory update is required to continue using Norvane.',
    });
  }

  /** Answers whether the update was installed; otherwise the store's page is open. */
  async performImmediateUpdate(): Promise<boolean> {
    if (isPhone()) {
      try {
        // Awaited here so that a rejection is caught and leads on to the store's page.
        return await installStoreUpdate();
      } catch (error) {
        console.warn('Immediate update failed:', error);
      }
    }
    await this.openStore();
    return false;
  }

  async openStore(): Promise<void> {
    if (isPhone()) {
      try {
        await openPhoneStore();
        return;
      } catch (error) {
        console.warn('openAppStore failed, using browser URL:', error);
      }
    }
    openExternalUrl(this.#currentState.storeUrl);
  }

  dismissUpdate(): boolean {
    // `#demand` sets both flags together, so an update that was found cannot be dismissed.
    if (this.#currentState.isForceUpdate) return false;
    this.#change({ isUpdateAvailable: false });
    return true;
  }

  /**
   * Answers true only if the store has an update. Failing to read the installed version does not
   * end the check: it goes on with the version known so far.
   */
  async #checkStore(): Promise<boolean> {
    try {
      const { version, build } = await readPhoneAppVersion();
      this.#change({
        currentVersion: version || this.#currentState.currentVersion,
        currentBuild: build || this.#currentState.currentBuild,
      });
    } catch (error) {
      console.warn('The installed version is not known:', error);
    }
    try {
      const update = await findStoreUpdate();
      if (!update) return false;
      this.#demand({
        availableVersion: update.version || this.#currentState.currentVersion,
        availableBuild: update.build || this.#currentState.currentBuild,
        releaseNotes: 'New version available with important updates and bug fixes.',
      });
      // Not awaited: the check answers while the installation is still under way.
      if (update.isInstallable) void this.performImmediateUpdate();
      return true;
    } catch (error) {
      console.warn('Native store update check failed:', error);
      return false;
    }
  }

  #checkRemoteVersionConfig(): void {
    const rule = readJson(versionRuleKey);
    // The minimum is checked here because `evaluateVersionRequirement` would also act on a latest
    // version alone.
    if (!isRecord(rule) || !rule.minVersion) return;
    const { minVersion, latestVersion, notes } = rule;
    this.evaluateVersionRequirement(textOf(minVersion), textOf(latestVersion), textOf(notes));
  }

  #demand(update: Partial<UpdateState>): void {
    this.#change({ ...update, isUpdateAvailable: true, isForceUpdate: true });
  }

  #change(change: Partial<UpdateState>): void {
    // Replaced, never altered in place: subscribers notice a change by the new object.
    this.#currentState = { ...this.#currentState, ...change };
    for (const listener of this.#listeners) {
      // Caught one by one, so that a listener that throws does not keep the news from the rest.
      try {
        listener(this.#currentState);
      } catch (error) {
        console.error('Update listener error:', error);
      }
    }
  }
}

export const appUpdateService = new AppUpdateService();

/** Compares part by part as numbers: 1.0.10 is newer than 1.0.9. Nothing is older than no version. */
function isOlder(version: string, than: string): boolean {
  const parts = partsOf(version);
  const others = partsOf(than);
  for (let at = 0; at < Math.max(parts.length, others.length); at += 1) {
    // The first part that differs decides, and missing parts count as zero: 1.0.7 against 1.1
    // gives 0, then -1, so it is older.
    const difference = (parts[at] ?? 0) - (others[at] ?? 0);
    if (difference !== 0) return difference < 0;
  }
  return false;
}

function partsOf(version: string): number[] {
  // Leading non-digits are dropped from each part and whatever has no number becomes 0: `v1.0.10`
  // gives 1, 0, 10, and an empty text gives a single 0.
  return version.split('.').map((part) => Number.parseInt(part.replace(/^\D+/, ''), 10) || 0);
}

function textOf(value: unknown): string {
  // Numbers are accepted too, but lose trailing zeros: an unquoted 1.10 in the rule arrives as
  // `1.1`. Other types count as not given.
  return typeof value === 'string' || typeof value === 'number' ? String(value) : '';
}

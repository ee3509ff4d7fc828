import { messageOf } from '@/core/answer-signals';
import { textOf, unwrapData } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { isRecord } from '@/core/json';
import type { FieldErrors } from '@/shared/form/fields';
import { businessErrors } from './business-checks';
import type { AddFirmDraft, Step } from './draft';
import { draftKey, readDraft, removeDraft, writeDraft } from './draft-storage';
import { abbreviateFirmCode } from './firm-code';
import {
  cleanGstin,
  gstinLength,
  readFromDetails,
  readFromGstin,
  wizardGstinPattern,
} from './gstin';
import { askForGstin, type GstinAnswer } from './gstin-request';

const invalidGstin = 'Please enter a valid 15-character GSTIN.';

/** From the last keystroke until the draft is written: with pictures in it, it weighs megabytes. */
const writeDelay = 500;

/** What only the service tells of a firm; its PAN and state stand in the GSTIN. */
const toldOfFirm = ['firmName', 'address', 'districtName', 'villageName', 'pincode'] as const;

/** The field in which each step begins. */
const firstFields: Record<Step, string> = {
  1: 'tinNo',
  2: 'firmName',
  3: 'panNo',
  4: 'review',
};

export interface WizardState {
  draft: AddFirmDraft;
  errors: FieldErrors<AddFirmDraft>;
  /** The service is being asked about the GSTIN. */
  isFetching: boolean;
  /** Where the user is to go on after a move; a new one for each. */
  target?: { field: string };
}

/** The work behind the wizard's screens, for one opening of it. */
export class FirmWizard {
  readonly #key = draftKey();
  #state: WizardState = { draft: readDraft(this.#key), errors: {}, isFetching: false };
  readonly #listeners = new Set<() => void>();
  #isOpen = false;
  #writing: ReturnType<typeof setTimeout> | undefined;
  /** Only the latest look-up may change anything. */
  #lookups = 0;
  /** The GSTIN for which the service took too long. */
  #slowGstin = '';

  readonly state = (): WizardState => this.#state;

  readonly subscribe = (onChange: () => void): (() => void) => {
    this.#listeners.add(onChange);
    return () => this.#listeners.delete(onChange);
  };

  open(): void {
    this.#isOpen = true;
    void this.#fillInUser();
  }

  /** The draft stays for the next time. */
  close(): void {
    this.writeNow();
    this.#isOpen = false;
    this.#lookups += 1;
  }

  /** For a window that is about to close. */
  readonly writeNow = (): void => {
    if (this.#writing === undefined) return;
    this.#stopWriting();
    writeDraft(this.#key, this.#state.draft);
  };

  /** The firm is saved: the next one starts from nothing. */
  finish(): void {
    this.#isOpen = false;
    this.#stopWriting();
    removeDraft(this.#key);
  }

  readonly change = <Key extends keyof AddFirmDraft>(key: Key, value: AddFirmDraft[Key]): void => {
    if (key === 'hasGstin') this.#endLookup();
    if (key === 'tinNo') this.#changeGstin(String(value));
    else if (key === 'firmCode') this.#edit({ [key]: value, isFirmCodeManual: value !== '' });
    else this.#edit({ [key]: value });
  };

  readonly goTo = (step: Step): void => {
    this.#set({ target: { field: firstFields[step] } });
    this.#edit({ currentStep: step });
  };

  /** One step ahead, where nothing stands against it. */
  async next(): Promise<void> {
    const { currentStep } = this.#state.draft;
    if (currentStep === 1 && !(await this.#settleGstin())) return;
    if (currentStep === 2 && !this.checkBusiness()) return;
    if (currentStep < 4) this.goTo((currentStep + 1) as Step);
  }

  /** Leads to what is missing, if anything is. */
  checkBusiness(): boolean {
    const errors = businessErrors(this.#state.draft);
    this.#set({ errors });
    const [field] = Object.keys(errors);
    if (!field) return true;
    this.#edit({ currentStep: 2 });
    this.#set({ target: { field } });
    return false;
  }

  #changeGstin(text: string): void {
    const gstin = cleanGstin(text);
    const isWhole = gstin.length === gstinLength;
    const isValid = wizardGstinPattern.test(gstin);
    this.#endLookup();
    this.#edit({
      tinNo: gstin,
      gstinStatusMsg: '',
      ...(!isWhole && { lastFetchedGstin: '' }),
      ...(isValid && readFromGstin(gstin)),
    });
    this.#sayOfGstin(isWhole && !isValid ? invalidGstin : '');
    if (isValid) void this.#fetchGstinDetails(gstin);
  }

  /** Whatever the service knows of a GSTIN or not, the user can go on with one of the right form. */
  async #settleGstin(): Promise<boolean> {
    const { hasGstin, tinNo, lastFetchedGstin } = this.#state.draft;
    if (hasGstin) {
      const fault = tinNo ? invalidGstin : 'Please enter your 15-digit GSTIN.';
      if (!wizardGstinPattern.test(tinNo)) {
        this.#sayOfGstin(fault);
        this.#set({ target: { field: 'tinNo' } });
        return false;
      }
      const isAsked = tinNo === lastFetchedGstin || tinNo === this.#slowGstin;
      if (!isAsked) await this.#fetchGstinDetails(tinNo);
    }
    this.#sayOfGstin('');
    return true;
  }

  #endLookup(): void {
    this.#lookups += 1;
    this.#set({ isFetching: false });
  }

  async #fetchGstinDetails(gstin: string): Promise<void> {
    const { lastFetchedGstin, firmName } = this.#state.draft;
    if (gstin === lastFetchedGstin && firmName.trim()) return;
    this.#lookups += 1;
    const lookup = this.#lookups;
    this.#set({ isFetching: true });
    this.#edit({ gstinStatusMsg: '' });
    this.#sayOfGstin('');
    const answer = await askForGstin(gstin);
    if (lookup !== this.#lookups) return;
    await this.#takeDetails(gstin, answer);
    this.#set({ isFetching: false });
  }

  async #takeDetails(gstin: string, answer: GstinAnswer | 'too slow' | undefined): Promise<void> {
    this.#dropDetailsOfAnother(gstin);
    if (!answer || answer === 'too slow') {
      this.#slowGstin = answer ? gstin : '';
      this.#sayOfGstin('Failed to fetch GST details. You can still enter details manually.');
      return;
    }
    const { body, isRefused } = answer;
    if (await apiClient.handleSessionReplacedResponse(body)) return;
    if (apiClient.handlePasswordChangeResponse(body)) return;
    if (isRefused) {
      this.#sayOfGstin(messageOf(body) || 'Unable to fetch details for this GSTIN.');
      return;
    }
    const found = readFromDetails(gstin, unwrapData(body));
    const message = messageOf(body) || 'GST details fetched successfully.';
    this.#edit({
      ...found,
      fetched: { ...found, tinNo: gstin },
      lastFetchedGstin: gstin,
      gstinStatusMsg: found.firmName ? `${message} - ${found.firmName}` : message,
    });
  }

  /** A firm must not be made under the name and address of the one whose GSTIN stood there before. */
  #dropDetailsOfAnother(gstin: string): void {
    const { fetched, ...draft } = this.#state.draft;
    if (fetched.tinNo === gstin) return;
    const untouched = toldOfFirm.filter((key) => fetched[key] === draft[key]);
    this.#edit({ ...Object.fromEntries(untouched.map((key) => [key, ''])), fetched: {} });
  }

  /** Contact person and number are mostly those of the user. */
  async #fillInUser(): Promise<void> {
    const isBlank = (key: 'contactPerson' | 'mobileNo') => !this.#state.draft[key].trim();
    if (!isBlank('contactPerson') && !isBlank('mobileNo')) return;
    const answer = await apiClient.getMe().catch(() => undefined);
    if (!this.#isOpen) return;
    const data = unwrapData(answer);
    const user = [isRecord(data) && data.user, data].find(isRecord) ?? {};
    const name = textOf(user.emp_name);
    const mobile = textOf(user.emp_contact);
    this.#edit({
      ...(name && isBlank('contactPerson') && { contactPerson: name }),
      ...(mobile && isBlank('mobileNo') && { mobileNo: mobile }),
    });
  }

  #edit(change: Partial<AddFirmDraft>): void {
    const draft = { ...this.#state.draft, ...change };
    if ('firmName' in change && !draft.isFirmCodeManual) {
      draft.firmCode = abbreviateFirmCode(draft.firmName);
    }
    // An error goes as soon as its field holds a value again, and does not come back by itself.
    const standing = businessErrors(draft);
    const errors = Object.fromEntries(
      Object.entries(this.#state.errors).filter(([key]) => key === 'tinNo' || key in standing),
    );
    this.#set({ draft, errors });
    if (!this.#isOpen) return;
    clearTimeout(this.#writing);
    this.#writing = setTimeout(this.writeNow, writeDelay);
  }

  #sayOfGstin(fault: string): void {
    const { tinNo: _, ...others } = this.#state.errors;
    this.#set({ errors: fault ? { ...others, tinNo: fault } : others });
  }

  #stopWriting(): void {
    clearTimeout(this.#writing);
    this.#writing = undefined;
  }

  #set(change: Partial<WizardState>): void {
    this.#state = { ...this.#state, ...change };
    for (const listener of this.#listeners) listener();
  }
}

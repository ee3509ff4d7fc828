import { apiErrorText, describeApiError } from '@/core/failure-text';
import { notify } from '../feedback';
import { mayLeaveScreen } from '../form/leaving';
import { isUnsaved } from '../form/unsaved';
import { noticeDuration } from './export-csv';
import { pause } from './fetchers';
import { refusalOf } from './filter-checks';
import type { LoadedReport } from './report-answer';
import type { ReportDescription } from './report-description';
import type { ReportStart } from './report-filters';

/** What a report says about its reading. */
export type ReadReport<Filters extends object, Answer> = Pick<
  ReportDescription<Filters, Answer, never>,
  'title' | 'filters' | 'load' | 'failures'
> & { texts: { failed?: string } };

export interface RunState<Filters, Answer> {
  filters: Filters;
  loaded: RunAnswer<Filters, Answer> | undefined;
  isLoading: boolean;
  /** Until the start values are complete nothing is asked. */
  isReady: boolean;
  /** Why the last load failed. Rows beside it are those from before. */
  trouble: ReportTrouble | undefined;
  /** The filters were asked with in vain: what is wrong with them is marked until it is mended. */
  isRefused: boolean;
}

interface RunAnswer<Filters, Answer> extends LoadedReport<Filters, Answer> {
  /** What the service has searched for. */
  search: string;
  /** The same for all searches among the rows that were last asked for. */
  reading: number;
}

export interface ReportTrouble {
  heading?: string;
  text: string;
  mayRetry: boolean;
  /** Nobody asked for the reading that failed, so nobody was told. */
  isUntold?: boolean;
  /** The path of the screen that takes over. */
  leadsTo?: string;
}

interface LoadOptions {
  /** The rows stay in sight meanwhile. */
  isSilent?: boolean;
  /** Nobody waits for it: the rows stay after a failure, too. */
  isUnasked?: boolean;
  /** What was entered into the rows outlives it, as it does a search. */
  keepsEntries?: boolean;
  /** Another search than the last one, where the service searches. */
  search?: string;
  /** Whether the user is looking at a field: what is wrong there is marked, and need not be told. */
  isInSight?: (field: string | undefined) => boolean;
}

/** The filters of an open report and the newest answer to them. */
export class ReportRun<Filters extends object, Answer> {
  readonly #report: ReadReport<Filters, Answer>;
  readonly #start: ReportStart;
  readonly #listeners = new Set<() => void>();
  #state: RunState<Filters, Answer>;
  #search = '';
  #reading = 0;
  #newest = 0;
  #entered: Partial<Filters>;

  constructor(
    report: ReadReport<Filters, Answer>,
    start: ReportStart,
    given: Partial<Filters> = {},
  ) {
    this.#report = report;
    this.#start = start;
    this.#entered = given;
    this.#state = {
      filters: { ...report.filters.start(start), ...given },
      loaded: undefined,
      isLoading: true,
      isReady: false,
      trouble: undefined,
      isRefused: false,
    };
  }

  readonly state = (): RunState<Filters, Answer> => this.#state;

  /** What was given or typed, in place of the report's own start values. */
  readonly entered = (): Partial<Filters> => this.#entered;

  readonly subscribe = (onChange: () => void): (() => void) => {
    this.#listeners.add(onChange);
    return () => this.#listeners.delete(onChange);
  };

  /** Loads for the first time, and answers how to end it: later answers have nobody left to tell. */
  readonly open = (): (() => void) => {
    void this.#begin();
    return () => {
      this.#newest += 1;
    };
  };

  async #begin() {
    this.#newest += 1;
    const own = this.#newest;
    const { filters: rules, title } = this.#report;
    if (rules.startWith) {
      const further = await rules.startWith(this.#start).catch((error: unknown) => {
        console.warn(`Start values of ${title}:`, error);
        return {};
      });
      if (own !== this.#newest) return;
      this.#set({ filters: { ...this.#state.filters, ...further, ...this.#entered } });
    }
    this.#set({ isLoading: false, isReady: true });
    await this.load({ isInSight: () => true });
  }

  readonly change = (changes: Partial<Filters>): void => {
    const { follow, loadAtOnce = [], drawAtOnce = [] } = this.#report.filters;
    const { filters: before, loaded } = this.#state;
    const changed = { ...changes, ...follow?.({ ...before, ...changes }, changes, before) };
    const filters = { ...before, ...changed };
    this.#entered = { ...this.#entered, ...changed };
    this.#set({ filters, loaded: loaded && drawnWith(filters, drawAtOnce, loaded) });
    const atOnce: readonly string[] = [...loadAtOnce, ...drawAtOnce];
    // What follows a filter that waits for "Load" waits with it.
    if (!Object.keys(changes).some((key) => atOnce.includes(key))) return;
    if (!loadAtOnce.some((key) => filters[key] !== before[key])) return;
    const changedFields = Object.keys(changes).map(fieldOf);
    void this.load({ isInSight: (field) => changedFields.includes(fieldOf(field)) });
  };

  readonly amend = (change: (answer: Answer) => Answer): void => {
    const { loaded } = this.#state;
    if (loaded) this.#set({ loaded: { ...loaded, answer: change(loaded.answer) } });
  };

  /** What the button "Load" does. */
  readonly submit = (): void => {
    const { onLoad } = this.#report.filters;
    const { filters } = this.#state;
    const settled = onLoad?.(filters);
    this.#entered = { ...this.#entered, ...settled };
    this.#set({ filters: { ...filters, ...settled } });
    void this.load();
  };

  /** Reads what is shown once more, unasked. Filters that wait for "Load" go on waiting. */
  readonly renew = (): void => {
    const { loaded, isLoading } = this.#state;
    if (loaded && !isLoading && !isOutdated(this.#state)) {
      this.#set({ trouble: undefined });
      void this.load({ isUnasked: true, keepsEntries: true });
    }
  };

  readonly leaveRows = async (goOn: () => void): Promise<void> => {
    // A reading that is under way may take them already.
    const areGoing = this.#state.loaded?.reading !== this.#reading;
    if (areGoing || !isUnsaved(this) || (await mayLeaveScreen())) goOn();
  };

  /** Whether the filters may be asked with. If not, the user is told. */
  readonly check = (): boolean => this.#mayAsk();

  #mayAsk(isInSight: LoadOptions['isInSight'] = () => false): boolean {
    const refusal = refusalOf(this.#report.filters, this.#state.filters);
    this.#set({ isRefused: refusal !== undefined });
    if (refusal?.message && !isInSight(refusal.key)) say(refusal.message);
    return refusal === undefined;
  }

  readonly load = async ({
    isUnasked = false,
    isSilent = isUnasked,
    search,
    keepsEntries = search !== undefined,
    isInSight,
  }: LoadOptions = {}): Promise<void> => {
    this.#search = search ?? this.#search;
    if (!this.#state.isReady || !this.#mayAsk(isInSight)) return;
    this.#newest += 1;
    const own = this.#newest;
    if (!keepsEntries) this.#reading += 1;
    const asked = {
      filters: this.#state.filters,
      search: this.#search,
      reading: this.#reading,
    };
    if (!isSilent) this.#set({ isLoading: true });
    try {
      const answer = await this.#report.load(asked.filters, asked.search);
      await pause();
      if (own !== this.#newest) return;
      const { drawAtOnce = [] } = this.#report.filters;
      const loaded = drawnWith(this.#state.filters, drawAtOnce, { ...asked, answer });
      this.#set({ loaded, isLoading: false, trouble: undefined });
    } catch (error) {
      if (own !== this.#newest) return;
      this.#fail(error, isUnasked);
    }
  };

  #fail(error: unknown, isUnasked: boolean) {
    // The rows stay, and things are entered into them again.
    this.#reading = this.#state.loaded?.reading ?? this.#reading;
    const { title, texts, failures = {} } = this.#report;
    const message = apiErrorText(error, texts.failed || `Failed to load ${title}.`);
    if (isUnasked) {
      this.#set({ trouble: { text: message, mayRetry: true, isUntold: true } });
      return;
    }
    const { status = 0 } = describeApiError(error, '');
    const failure = failures[status] ?? failures.all;
    const { text = message, heading, leadsTo } = failure ?? {};
    const mayRetry = !failure?.text && !leadsTo;
    this.#set({
      isLoading: false,
      trouble: { heading, text, mayRetry, leadsTo },
      ...(failure && { loaded: undefined }),
    });
    say(text);
  }

  #set(change: Partial<RunState<Filters, Answer>>) {
    this.#state = { ...this.#state, ...change };
    for (const listener of this.#listeners) listener();
  }
}

/** The rows are those of other filters, which were changed since. */
export function isOutdated({
  filters,
  loaded,
}: Pick<RunState<object, unknown>, 'filters' | 'loaded'>) {
  return loaded !== undefined && JSON.stringify(filters) !== JSON.stringify(loaded.filters);
}

/** The answer with those filters as they are now that only decide how it is drawn. */
function drawnWith<Filters, Loaded extends { filters: Filters }>(
  current: Filters,
  keys: readonly (keyof Filters)[],
  loaded: Loaded,
): Loaded {
  const moved = keys.filter((key) => current[key] !== loaded.filters[key]);
  if (moved.length === 0) return loaded;
  const now = Object.fromEntries(moved.map((key) => [key, current[key]]));
  return { ...loaded, filters: { ...loaded.filters, ...now } };
}

/** The dates of a period are one field to the eye. */
function fieldOf(key: string | undefined): string | undefined {
  return key === 'from_date' ? 'to_date' : key;
}

function say(message: string) {
  notify(message, { tone: 'danger', duration: noticeDuration });
}

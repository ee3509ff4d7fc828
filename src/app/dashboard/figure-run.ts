import { timeSince } from '@/core/patience';
import { OutdatedReadError } from '@/core/request-failures';
import { isSoonAfter } from '@/core/shared-reads';
import { isSavedSince } from '@/shared/last-save';
import type { BookDay } from './book-day';

/** Milliseconds in which figures hold while the user saves nothing. */
const longest = 5 * 60_000;

/** Requests at a time: the list that the user opens next must not wait behind them. */
const atOnce = 2;

export interface FigureSource<Value> {
  read: (on: BookDay) => Promise<Value>;
  /** Long work for the service: read once a day, and after a failure only when it is asked for. */
  isDaily?: boolean;
}

/** What outlives the page. */
export interface KeptFigure<Value> {
  figure?: Figure<Value> | undefined;
  /** The day on which a daily one could not be read. */
  failedOn?: string;
}

export interface Figure<Value> {
  value: Value;
  /** The day that it tells of. */
  day: string;
  /** When its reading began. */
  since: number;
}

export interface FigureState<Value> {
  /** The newest that there is. */
  figure?: Figure<Value> | undefined;
  status: 'waiting' | 'read' | 'failed';
}

export type FigureStates<Values> = { readonly [Name in keyof Values]: FigureState<Values[Name]> };
export type FigureSources<Values> = { readonly [Name in keyof Values]: FigureSource<Values[Name]> };

export interface FigureCopies<Values> {
  read: <Name extends keyof Values>(name: Name) => KeptFigure<Values[Name]> | undefined;
  write: <Name extends keyof Values>(name: Name, kept: KeptFigure<Values[Name]>) => void;
}

/** Reads the figures of one firm and year behind a screen that nobody waits for, and no more often than needed. */
export class FigureRun<Values extends object> {
  readonly #sources: FigureSources<Values>;
  readonly #copies: FigureCopies<Values>;
  readonly #listeners = new Set<() => void>();
  /** For a browser that keeps no copies. */
  readonly #known: { [Name in keyof Values]?: KeptFigure<Values[Name]> } = {};
  #states: FigureStates<Values>;
  /** On screen, in the order in which they are read. */
  #wanted: readonly (keyof Values)[] = [];
  #on: BookDay = { day: '', isToday: false, fyStart: '', fyEnd: '' };
  readonly #queue = new Set<keyof Values>();
  /** When each of those under way has begun. */
  readonly #begun = new Map<keyof Values, number>();

  constructor(sources: FigureSources<Values>, copies: FigureCopies<Values>) {
    this.#sources = sources;
    this.#copies = copies;
    const names = Object.keys(sources) as (keyof Values)[];
    this.#states = Object.fromEntries(
      names.map((name) => {
        const { figure } = this.#kept(name);
        return [name, { figure, status: figure ? 'read' : 'waiting' }];
      }),
    ) as unknown as FigureStates<Values>;
  }

  readonly states = (): FigureStates<Values> => this.#states;

  readonly subscribe = (onChange: () => void): (() => void) => {
    this.#listeners.add(onChange);
    return () => this.#listeners.delete(onChange);
  };

  /** For a screen that begins with these figures. What has failed before gets another try. */
  readonly open = (names: readonly (keyof Values)[], on: BookDay): void => {
    this.#wanted = names;
    this.#on = on;
    for (const name of names) {
      const { figure, failedOn } = this.#kept(name);
      const isReading = this.#begun.has(name);
      const status = isReading ? 'waiting' : failedOn === on.day ? 'failed' : 'read';
      this.#set(name, { figure, status });
    }
    this.#ask(names.filter(this.#isDue));
  };

  /** For a screen that is in use: the day may be another one, or something may have been saved. */
  readonly look = (on: BookDay): void => {
    this.#on = on;
    for (const name of this.#wanted) {
      const kept = this.#kept(name);
      const isNewer = sinceOf(kept) > sinceOf(this.#states[name]);
      if (isNewer) this.#set(name, { figure: kept.figure, status: 'read' });
    }
    const sound = this.#wanted.filter((name) => this.#states[name].status !== 'failed');
    this.#ask(sound.filter(this.#isDue));
  };

  readonly again = (name: keyof Values): void => this.#ask([name]);

  /** Whatever may be wrong by now, however new it is. */
  readonly renew = (): void => {
    const isBeginning = (name: keyof Values) => isSoonAfter(this.#begun.get(name) ?? 0);
    const often = this.#wanted.filter((name) => !this.#sources[name].isDaily);
    this.#ask(often.filter((name) => !isBeginning(name)));
  };

  /** What has not begun is not read any more. */
  readonly leave = (): void => {
    this.#wanted = [];
    this.#queue.clear();
  };

  /** Another window may have read it since, and a full storage may hold on to an old one. */
  #kept<Name extends keyof Values>(name: Name): KeptFigure<Values[Name]> {
    const stored = this.#copies.read(name);
    const known = this.#known[name] ?? {};
    return stored && sinceOf(stored) >= sinceOf(known) ? stored : known;
  }

  readonly #isDue = (name: keyof Values): boolean => {
    const { isDaily } = this.#sources[name];
    const begun = this.#begun.get(name);
    if (begun !== undefined) return !isDaily && isSavedSince(begun);
    const { figure, failedOn } = this.#kept(name);
    const { day } = this.#on;
    if (isDaily) return figure?.day !== day && failedOn !== day;
    return figure?.day !== day || timeSince(figure.since) > longest || isSavedSince(figure.since);
  };

  #ask(names: readonly (keyof Values)[]) {
    for (const name of names) {
      this.#queue.add(name);
      this.#set(name, { ...this.#states[name], status: 'waiting' });
    }
    this.#readNext();
  }

  #readNext() {
    while (this.#begun.size < atOnce) {
      const next = this.#wanted.find((name) => this.#queue.has(name) && !this.#begun.has(name));
      if (next === undefined) return;
      this.#queue.delete(next);
      void this.#read(next);
    }
  }

  async #read<Name extends keyof Values>(name: Name) {
    const { read, isDaily } = this.#sources[name];
    const since = Date.now();
    const on = this.#on;
    this.#begun.set(name, since);
    let status: FigureState<unknown>['status'] = 'read';
    try {
      const figure = { value: await read(on), day: on.day, since };
      this.#keep(name, { figure });
    } catch (error) {
      // Whoever has signed in again, or gone back to these books, has all read anew.
      status = error instanceof OutdatedReadError ? 'waiting' : 'failed';
      if (status === 'failed') console.warn(`Figures, ${String(name)}:`, error);
      if (status === 'failed' && isDaily) {
        this.#keep(name, { ...this.#kept(name), failedOn: on.day });
      }
    }
    this.#begun.delete(name);
    const { figure } = this.#kept(name);
    this.#set(name, { figure, status: this.#queue.has(name) ? 'waiting' : status });
    this.#readNext();
  }

  #keep<Name extends keyof Values>(name: Name, kept: KeptFigure<Values[Name]>) {
    this.#known[name] = kept;
    this.#copies.write(name, kept);
  }

  #set<Name extends keyof Values>(name: Name, state: FigureState<Values[Name]>) {
    this.#states = { ...this.#states, [name]: state };
    for (const listener of this.#listeners) listener();
  }
}

function sinceOf({ figure }: { figure?: Figure<unknown> | undefined }): number {
  return figure?.since ?? 0;
}

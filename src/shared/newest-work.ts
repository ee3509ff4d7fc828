/** Work of which only the newest counts, such as a calculation that a further change has overtaken. */
export interface NewestWork {
  /** Takes the result unless newer work was begun meanwhile. The work itself must not fail. */
  run<Result>(work: Promise<Result>, take: (result: Result) => void): void;
  /** What is under way counts no longer. */
  drop(): void;
  /** When nothing is under way, work begun while waiting included. */
  settled(): Promise<void>;
}

export function newestWork(): NewestWork {
  let newest: Promise<void> = Promise.resolve();
  return {
    run(work, take) {
      const own = work.then((result) => {
        if (own === newest) take(result);
      });
      newest = own;
    },
    drop() {
      newest = Promise.resolve();
    },
    async settled() {
      let awaited: Promise<void> | undefined;
      while (awaited !== newest) {
        awaited = newest;
        await awaited;
      }
    },
  };
}

/** Works side by side, each under a name of its own. */
export interface NamedWork {
  of(name: string): NewestWork;
  /** When none of them is under way. */
  settled(): Promise<void>;
}

export function namedWork(): NamedWork {
  const works = new Map<string, NewestWork>();
  return {
    of(name) {
      const work = works.get(name) ?? newestWork();
      works.set(name, work);
      return work;
    },
    async settled() {
      await Promise.all([...works.values()].map((work) => work.settled()));
    },
  };
}

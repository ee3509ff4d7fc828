/** In which the paths of one save come together. */
const pause = 500;

/** Tells the user's other windows which paths were written to, and hears of theirs. */
export class WrittenElsewhere {
  readonly #channel = new BroadcastChannel('nv-written');
  readonly #paths = new Set<string>();

  constructor(hear: (paths: readonly string[]) => void) {
    this.#channel.addEventListener('message', ({ data }) => hear(data));
    // Whoever saves and closes the window at once has changed the books all the same.
    globalThis.addEventListener?.('pagehide', () => this.#send());
  }

  tell(paths: readonly string[]): void {
    if (this.#paths.size === 0) setTimeout(() => this.#send(), pause);
    for (const path of paths) this.#paths.add(path);
  }

  #send(): void {
    if (this.#paths.size > 0) this.#channel.postMessage([...this.#paths]);
    this.#paths.clear();
  }
}

/** In which the paths of one save come together. */
const pause = 500;

/** Tells the user's other windows which paths were written to, and hears of theirs. */
export class WrittenElsewhere {
  readonly #channel = new BroadcastChannel('nv-written');
  readonly #paths = new Set<string>();

  constructor(hear: (paths: readonly string[]) => void) {
    this.#channel.addEventListener('message', ({ data }) => hear(data));
  }

  tell(paths: readonly string[]): void {
    if (this.#paths.size === 0) {
      setTimeout(() => {
        this.#channel.postMessage([...this.#paths]);
        this.#paths.clear();
      }, pause);
    }
    for (const path of paths) this.#paths.add(path);
  }
}

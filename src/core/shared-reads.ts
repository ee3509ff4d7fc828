/** Reads under way: whoever asks the same question before the answer is there shares it. */
export class SharedReads {
  private readonly underWay = new Map<string, Promise<unknown>>();
  /** Another one at its end than at its beginning: what a read has answered may be out of date. */
  age = 0;

  join<T>(question: string, ask: () => Promise<T>): Promise<T> {
    const joined = this.underWay.get(question);
    if (joined) return joined as Promise<T>;
    const asked = ask();
    this.underWay.set(question, asked);
    const end = () => {
      // Since `forget` another read may stand in its place.
      if (this.underWay.get(question) === asked) this.underWay.delete(question);
    };
    asked.then(end, end);
    return asked;
  }

  /** From here on nobody joins a read that was sent before; those still end for their callers. */
  forget(): void {
    this.underWay.clear();
    this.age += 1;
  }
}

import { timeSince } from './patience';

interface ReadUnderWay {
  answer: Promise<unknown>;
  since: number;
}

/** Milliseconds after which a read may be one that hangs. */
const soon = 3000;

export function isSoonAfter(moment: number): boolean {
  return timeSince(moment) < soon;
}

/** Reads under way: whoever asks the same question soon after shares the answer. */
export class SharedReads {
  private readonly underWay = new Map<string, ReadUnderWay>();
  /** Another one at its end than at its beginning: what a read has answered may be out of date. */
  age = 0;

  join<T>(question: string, ask: () => Promise<T>): Promise<T> {
    const joined = this.underWay.get(question);
    if (joined && isSoonAfter(joined.since)) return joined.answer as Promise<T>;
    const answer = ask();
    const asked = { answer, since: Date.now() };
    this.underWay.set(question, asked);
    const end = () => {
      // Another read may stand in its place.
      if (this.underWay.get(question) === asked) this.underWay.delete(question);
    };
    answer.then(end, end);
    return answer;
  }

  /** From here on nobody joins a read that was sent before; those still end for their callers. */
  forget(): void {
    this.underWay.clear();
    this.age += 1;
  }
}

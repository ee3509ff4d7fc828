/** Waits for a pause in the typing, so that the service is not asked for every letter. */
const pause = 250;

export interface SearchSession {
  type(text: string): void;
  /** The options on screen still answer an earlier text. */
  isWaiting(): boolean;
  /** Returns the caller to its unfiltered list, if it ever left it. */
  end(): void;
}

/** The search text of a picker as the caller that searches the service hears it. */
export function searchSession(tell: (text: string) => void): SearchSession {
  let told = '';
  let waiting: ReturnType<typeof setTimeout> | undefined;

  function stopWaiting() {
    clearTimeout(waiting);
    waiting = undefined;
  }

  function tellNow(text: string) {
    stopWaiting();
    if (text === told) return;
    told = text;
    tell(text);
  }

  return {
    type(text) {
      stopWaiting();
      // What is typed back to the text that was told has its options already.
      if (text && text !== told) waiting = setTimeout(() => tellNow(text), pause);
      else tellNow(text);
    },
    isWaiting: () => waiting !== undefined,
    end: () => tellNow(''),
  };
}

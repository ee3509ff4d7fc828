/** Milliseconds after which a request without an answer counts as lost. */
export const longestWait = {
  read: 45_000,
  save: 60_000,
  /** Where the service first makes or sends something: a report, a file, a mail. */
  work: 90_000,
};

/**
 * Sends a request to the service. The browser keeps no answer: some hold passwords, and whose books an answer
 * shows depends on headers, which its cache does not look at. What hangs is ended and not only given up, since
 * the browser sends few requests at a time; without a `wait` it never is.
 */
export function askService(
  address: string,
  request: RequestInit,
  wait?: number,
): Promise<Response> {
  const signal = wait === undefined ? null : AbortSignal.timeout(wait);
  return fetch(address, { cache: 'no-store', signal, ...request });
}

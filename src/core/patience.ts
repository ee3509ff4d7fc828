/** How long somebody at a screen waits for an answer without which he can go on. */
export const patience = 10_000;

/** The same for an answer without which he could go on, too. */
export const fewSeconds = 4000;

/** The answer, or a failure once the service counts as unable to give it. */
export async function answerInTime<Answer>(
  request: Promise<Answer>,
  wait = patience,
): Promise<Answer> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const overdue = new Promise<never>((_, fail) => {
    timer = setTimeout(() => fail(new Error('No answer in time')), wait);
  });
  try {
    return await Promise.race([request, overdue]);
  } finally {
    clearTimeout(timer);
  }
}

/** Whether the work is done within that time. It goes on in any case. */
export function endsSoon(work: Promise<unknown>): Promise<boolean> {
  return answerInTime(work).then(
    () => true,
    () => false,
  );
}

/** Milliseconds that lie between a moment and now, also after the clock was set back. */
export function timeSince(moment: number): number {
  return Math.abs(Date.now() - moment);
}

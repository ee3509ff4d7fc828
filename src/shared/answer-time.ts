const longest = 10_000;

/** For an answer that somebody waits for who could go on without it. */
export const fewSeconds = 4000;

/** After this long the service counts as unable to answer: a document must not wait for ever. */
export async function answerInTime<Answer>(
  request: Promise<Answer>,
  wait = longest,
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

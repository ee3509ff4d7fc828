import { hasNoSubstitute, isUnanswered } from '@/core/request-failures';

/** The usual path, and the one under which some services know the same. */
export type EitherPath = readonly [path: string, otherPath?: string];

/** Asks at the other path whatever the first one fails by: reading twice does no harm. */
export function readAtEither<T>(paths: EitherPath, read: (path: string) => Promise<T>): Promise<T> {
  return atEither(paths, read, hasNoSubstitute);
}

/** Sends to the other path what the first one refused. Without an answer it may have been done. */
export function sendToEither<T>(paths: EitherPath, send: (path: string) => Promise<T>): Promise<T> {
  return atEither(paths, send, (error) => hasNoSubstitute(error) || isUnanswered(error));
}

async function atEither<T>(
  [path, otherPath]: EitherPath,
  request: (path: string) => Promise<T>,
  isFinal: (error: unknown) => boolean,
): Promise<T> {
  try {
    return await request(path);
  } catch (error) {
    if (!otherPath || isFinal(error)) throw error;
    return request(otherPath);
  }
}

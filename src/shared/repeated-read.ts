import { useState } from 'react';
import type { RecordRead } from './reads';

export interface ReadAgain {
  /** What was read before stays in sight meanwhile. */
  quietly?: boolean;
  /** Nobody waits for it: that stays after a failure, too. */
  unasked?: boolean;
}

/** A strict read that can be repeated in sight of the user or behind what is shown. */
export function useRepeatedRead<T>({ data, isLoading, isReading, error, again }: RecordRead<T>) {
  const [{ unasked = false, quietly = unasked }, setManner] = useState<ReadAgain>({});
  const isOld = unasked && error !== null && data !== undefined;
  return {
    data,
    isLoading: isLoading || (isReading && !quietly),
    isReading,
    error: isReading || isOld ? null : error,
    /** It could not be read again. */
    isOld,
    read: (manner: ReadAgain = {}) => {
      // Whoever has been told of a failure waits for the next answer.
      const isAwaited = error !== null && !isOld;
      setManner(manner.unasked && isAwaited ? {} : manner);
      again();
    },
  };
}

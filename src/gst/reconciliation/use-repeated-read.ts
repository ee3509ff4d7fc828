import { useState } from 'react';
import type { RecordRead } from '@/shared/reads';

export interface ReadAgain {
  /** What was read before stays in sight meanwhile. */
  quietly?: boolean;
  /** Nobody waits for it: that stays after a failure, too. */
  unasked?: boolean;
}

/** A read that can be repeated in sight of the user or behind what is shown. */
export function useRepeatedRead<T>({ data, isLoading, isReading, error, again }: RecordRead<T>) {
  const [{ unasked = false, quietly = unasked }, setManner] = useState<ReadAgain>({});
  const isOld = unasked && !isReading && error !== null && data !== undefined;
  return {
    data,
    isLoading: isLoading || (isReading && !quietly),
    error: isReading || isOld ? null : error,
    /** It could not be read again. */
    isOld,
    read: (manner: ReadAgain = {}) => {
      setManner(manner);
      again();
    },
  };
}

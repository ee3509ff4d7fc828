import { useState } from 'react';
import type { RecordRead } from '@/shared/reads';

export interface ReadAgain {
  /** What was read before stays in sight meanwhile. */
  quietly?: boolean;
}

/** A read that can be repeated in sight of the user or behind what is shown. */
export function useRepeatedRead<T>({ data, isLoading, isReading, error, again }: RecordRead<T>) {
  const [isQuiet, setQuiet] = useState(false);
  return {
    data,
    isLoading: isLoading || (isReading && !isQuiet),
    error: isReading ? null : error,
    read: ({ quietly = false }: ReadAgain = {}) => {
      setQuiet(quietly);
      again();
    },
  };
}

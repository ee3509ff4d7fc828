import { useEffect, useRef, useState } from 'react';
import { apiErrorText } from '@/core/failure-text';
import { loadFailedText, type PendingItem } from './pending-items';

interface Load {
  load: () => Promise<PendingItem[]>;
  onError: (message: string) => void;
}

export interface MarkedItems {
  /** None while they load, and after a failure. */
  items: readonly PendingItem[];
  isLoading: boolean;
  /** Why they could not be read, else empty. */
  failure: string;
  again: () => void;
  /** By position: two rows may come from one source line, and each is marked for itself. */
  mark: (position: number, selected: boolean) => void;
  markAll: (selected: boolean) => void;
}

/** The pending rows of one opening, and which of them are marked. */
export function usePendingItems(isOpen: boolean, { load, onError }: Load): MarkedItems {
  const [attempt, setAttempt] = useState(0);
  const [items, setItems] = useState<readonly PendingItem[]>();
  const [failure, setFailure] = useState('');
  const latest = useRef({ load, onError });
  latest.current = { load, onError };

  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt reads anew.
  useEffect(() => {
    if (!isOpen) return;
    let isCurrent = true;
    latest.current.load().then(
      (loaded) => isCurrent && setItems(loaded),
      (error: unknown) => {
        if (!isCurrent) return;
        const message = apiErrorText(error, loadFailedText);
        setFailure(message);
        latest.current.onError(message);
      },
    );
    return () => {
      isCurrent = false;
    };
  }, [isOpen, attempt]);

  const change = (selected: boolean, position?: number) =>
    setItems((current) =>
      current?.map((item, at) =>
        position === undefined || at === position ? { ...item, selected } : item,
      ),
    );
  return {
    items: items ?? [],
    isLoading: !items && !failure,
    failure,
    again: () => {
      setFailure('');
      setAttempt(attempt + 1);
    },
    mark: (position, selected) => change(selected, position),
    markAll: (selected) => change(selected),
  };
}

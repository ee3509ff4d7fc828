import { useMemo, useState } from 'react';
import { anywhere, useInvalidated } from '@/shared/remembered';
import { type ReadAgain, useRepeatedRead } from '@/shared/repeated-read';
import { useReconRuns } from '../gst-api';
import type { ReconRun } from './records';

export interface SavedRuns {
  runs: readonly ReconRun[];
  /** Empty without a run. */
  selectedId: string;
  /** None also for a run that is so new that the list lacks it. */
  selected: ReconRun | undefined;
  select: (id: string) => void;
  isLoading: boolean;
  error: Error | null;
  /** Reads the list anew. The selected run stays selected. */
  loadReconRuns: (options?: ReadAgain) => void;
  /** Reads the list with a run that has just been made, and selects that. */
  showNew: (id: string) => void;
  /** The run exists no more: another one takes its place. */
  drop: (id: string) => void;
}

export function useSavedRuns(): SavedRuns {
  const { data, isLoading, error, read } = useRepeatedRead(useReconRuns());
  useInvalidated(anywhere, () => read({ quietly: true }));
  const [chosenId, select] = useState('');
  const [dropped, setDropped] = useState<readonly string[]>([]);
  const runs = useMemo(
    () => (data ?? []).filter(({ id }) => !dropped.includes(id)),
    [data, dropped],
  );
  // A new run is selected before the list holds it; any other may have been deleted in another window.
  const [newId, setNewId] = useState('');
  const isThere = chosenId !== '' && (chosenId === newId || runs.some(({ id }) => id === chosenId));
  const selectedId = isThere ? chosenId : (runs[0]?.id ?? '');
  return {
    runs,
    selectedId,
    selected: runs.find(({ id }) => id === selectedId),
    select,
    isLoading,
    error,
    loadReconRuns: (options) => {
      // Another one may come to stand first in the list.
      select((current) => current || selectedId);
      read(options);
    },
    showNew: (id) => {
      select(id);
      setNewId(id);
      // The service may give the number of a deleted run once more.
      setDropped((before) => before.filter((each) => each !== id));
      read({ quietly: true });
    },
    drop: (id) => {
      setNewId((current) => (current === id ? '' : current));
      setDropped((before) => [...before, id]);
      read({ quietly: true });
    },
  };
}

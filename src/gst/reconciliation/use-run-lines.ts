import { useCallback, useRef, useState } from 'react';
import type { RecordId } from '@/core/record-id';
import { anywhere, useInvalidated } from '@/shared/remembered';
import { useRepeatedRead } from '@/shared/repeated-read';
import { useReconLines } from '../gst-api';
import type { ReconLine, ReconLineFilter, ReconLinesResult } from './records';

const noLines: readonly ReconLine[] = [];
const noTicks: ReadonlySet<RecordId> = new Set();

export interface TickedLines {
  ticked: ReadonlySet<RecordId>;
  tick: (ids: readonly RecordId[], isTicked: boolean) => void;
  untickAll: () => void;
}

/** Ticks belong to the lines on which they were set: with other lines, nothing is ticked. */
function useTicks(lines: readonly ReconLine[]): TickedLines {
  const [set, change] = useState({ lines, ticked: noTicks });
  const tick = useCallback(
    (ids: readonly RecordId[], isTicked: boolean) =>
      change((before) => {
        const ticked = new Set(before.lines === lines ? before.ticked : noTicks);
        for (const id of ids) {
          if (isTicked) ticked.add(id);
          else ticked.delete(id);
        }
        return { lines, ticked };
      }),
    [lines],
  );
  return {
    ticked: set.lines === lines ? set.ticked : noTicks,
    tick,
    untickAll: () => change({ lines, ticked: noTicks }),
  };
}

export interface RunLines extends TickedLines {
  /** None until it is there, nor after a failure: what the user has changed since would be wrong. */
  answer: ReconLinesResult | undefined;
  /** Only while it is old, for want of an answer to a reading that nobody asked for: reads it anew behind it. */
  renew: (() => void) | undefined;
  lines: readonly ReconLine[];
  isLoading: boolean;
  error: Error | null;
  /** Asks anew, with the filter as it stands or with another one. */
  loadReconLines: (filter?: ReconLineFilter) => void;
  /** The service has changed lines of a run. If it is still on screen, they are read behind it. */
  linesChanged: (runId: string) => void;
}

/** The lines of one run. What is set in the filter counts from the next loading on. */
export function useRunLines(runId: string, filter: ReconLineFilter): RunLines {
  const [asked, ask] = useState({ runId, filter });
  if (asked.runId !== runId) ask({ runId, filter });
  const { data, isLoading, error, isOld, read } = useRepeatedRead(
    useReconLines(runId, asked.filter),
  );
  const renew = () => data && read({ unasked: true });
  useInvalidated(anywhere, renew);
  const answer = error ? undefined : data;
  const lines = answer?.lines ?? noLines;
  const ticks = useTicks(lines);

  const load = (next = filter, quietly = false) => {
    ticks.untickAll();
    if (JSON.stringify(next) === JSON.stringify(asked.filter)) read({ quietly });
    else ask({ runId, filter: next });
  };
  // Whoever has waited for an answer finds the run and the filter of that moment.
  const latest = useRef({ runId, load });
  latest.current = { runId, load };
  const linesChanged = useCallback((changedId: string) => {
    const { runId, load } = latest.current;
    if (runId === changedId) load(undefined, true);
  }, []);
  return {
    answer,
    renew: isOld ? renew : undefined,
    lines,
    isLoading,
    error,
    ...ticks,
    loadReconLines: load,
    linesChanged,
  };
}

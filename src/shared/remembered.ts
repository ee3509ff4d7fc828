import { QueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent } from 'react';
import { apiClient } from '@/core/api-client';
import type { QueryParams, ReadOptions } from '@/core/api-types';
import { isSoonAfter } from '@/core/shared-reads';
import { noteSave } from './last-save';
import { noteWrites } from './masters-hold';
import { WrittenElsewhere } from './written-elsewhere';

/** For the root tree. What was read before is shown at once and read anew behind it. */
export const queryClient = new QueryClient({
  defaultOptions: {
    queries: {
      // The service client answers a failed read itself, and the user decides about another try.
      retry: false,
      networkMode: 'always',
      refetchOnWindowFocus: false,
      refetchOnReconnect: false,
    },
  },
});

export interface ReadKey {
  user: number;
  firm: number;
  year: string;
  path: string | undefined;
  params: QueryParams;
  /** Set on strict reads, which belong to the one form or export that asked. */
  reader?: string;
  headers?: ReadOptions['headers'];
}

export function plainPath(path: string): string {
  return path.replace(/^\/+/, '');
}

export const remembered = queryClient.getQueryCache();

/** Readings that a write has overtaken: what they bring is as old as what it has replaced. */
const overtaken = new WeakSet<object>();

apiClient.onWrite = (collection) => {
  noteSave(collection);
  noteWrites([collection]);
  const touched = touchedBy([collection]);
  for (const query of remembered.findAll({ ...touched, fetchStatus: 'fetching' })) {
    overtaken.add(query);
  }
  void queryClient.invalidateQueries({ ...touched, refetchType: 'none' });
  otherWindows.tell([collection]);
};

/** When each of those under way has begun. */
const begun = new WeakMap<object, number>();

remembered.subscribe((event) => {
  const { query, type } = event;
  if (type === 'updated' && event.action.type === 'fetch') {
    begun.set(query, Date.now());
    overtaken.delete(query);
  }
  if (type === 'updated' && event.action.type === 'success' && overtaken.delete(query)) {
    query.invalidate();
  }
  // What is opened now does not wait for a reading that may hang.
  const isReading = query.state.fetchStatus === 'fetching';
  if (type === 'observerAdded' && isReading && !isSoonAfter(begun.get(query) ?? 0)) {
    void query.cancel({ silent: true });
    void query.fetch().catch(() => {});
  }
  // A record that was written to is forgotten as soon as it is out of sight, and so is one that is being read anew.
  // Coming back as it was before, it would be taken over by whatever is opened from there.
  const isOutOfSight = query.getObserversCount() === 0;
  const isOutdated = query.state.isInvalidated || isReading;
  if (query.queryKey[0] === 'record' && isOutdated && isOutOfSight) remembered.remove(query);
});

/**
 * To be called after a write: whatever was read at or below the path is read anew where it is on
 * screen, and elsewhere when it is shown again. `invalidate('parties')` also covers `parties/7`.
 */
export function invalidate(...paths: string[]): Promise<void> {
  const touched = paths.map(plainPath);
  for (const path of touched) apiClient.forgetCopies(path);
  otherWindows.tell(touched);
  return readAgain(touched);
}

/** The user's other windows show the same records. */
const otherWindows = new WrittenElsewhere((touched) => {
  apiClient.forgetReads();
  void readAgain(touched);
});

/**
 * For a window that has stood open for long: what is remembered is dropped, and what is on screen read anew. What a
 * form has read to be filled stays as it is.
 */
export function readAllAnew(): void {
  apiClient.forgetReads();
  queryClient.removeQueries({ predicate: (query) => query.getObserversCount() === 0 });
  void readAgain(everything);
}

async function readAgain(touched: readonly string[]): Promise<void> {
  noteWrites(touched);
  const filter = touchedBy(touched);
  for (const hear of listeners) hear(touched);
  // A reading that began before the write must not pass for one made after it.
  await queryClient.cancelQueries(filter);
  await queryClient.invalidateQueries(filter);
}

function touchedBy(touched: readonly string[]) {
  return {
    predicate: ({ queryKey }: { queryKey: readonly unknown[] }) => {
      const { path, reader } = (queryKey[1] ?? {}) as Partial<ReadKey>;
      return path !== undefined && reader === undefined && isTouched(path, touched);
    },
  };
}

const everything: readonly string[] = [''];

function isTouched(path: string, touched: readonly string[]): boolean {
  if (touched === everything) return true;
  return touched.some((each) => path.startsWith(each) && /^([/?]|$)/.test(path.slice(each.length)));
}

const listeners = new Set<(touched: readonly string[]) => void>();

/** For whoever reads again only when all is read anew: what stands in a report comes from everywhere. */
export const anywhere = '';

/**
 * Calls for a new reading as `invalidate` does, where the screen keeps what it has read itself. Told whether all is
 * read anew, although nothing may have been written.
 */
export function useInvalidated(path: string, readAgain: (isRenewal: boolean) => void): void {
  const listener = useEffectEvent((touched: readonly string[]) => {
    if (isTouched(plainPath(path), touched)) readAgain(touched === everything);
  });
  useEffect(() => {
    const hear = (touched: readonly string[]) => listener(touched);
    listeners.add(hear);
    return () => void listeners.delete(hear);
  }, []);
}

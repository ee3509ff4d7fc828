import { useEffect, useEffectEvent, useState } from 'react';
import { apiClient } from '@/core/api-client';
import { newestWork } from '@/shared/newest-work';
import { useInvalidated } from '@/shared/remembered';
import type { OnFatalError } from './closure';
import { type LogFilters, type LogPage, logPageOf, type MessageLogKind } from './message-logs';

const pageSize = 25;

const noFilters: LogFilters = { status: '', mail_type: '', from_date: '', to_date: '' };

interface Asked {
  filters: LogFilters;
  page: number;
}

export interface MessageLogState {
  filters: LogFilters;
  /** Nothing is read for it until a page is asked for. */
  setFilters: (filters: LogFilters) => void;
  /** The page on screen, which stays while another one is read. */
  shown: (LogPage & Asked) | undefined;
  isReading: boolean;
  hasFailed: boolean;
  openPage: (page: number) => void;
  /** The page that was asked for last, once more. */
  again: () => void;
}

/** Reads a log page by page. The newest page that was asked for wins. */
export function useMessageLog(log: MessageLogKind, onFatalError: OnFatalError): MessageLogState {
  const [filters, setFilters] = useState(noFilters);
  const [asked, setAsked] = useState<Asked>({ filters: noFilters, page: 1 });
  const [shown, setShown] = useState<LogPage & Asked>();
  const [isReading, setReading] = useState(true);
  const [hasFailed, setFailed] = useState(false);
  const [reads] = useState(newestWork);

  const read = (next: Asked) => {
    setAsked(next);
    setReading(true);
    reads.run(readPage(log, next), ({ page, failure }) => {
      if (page) setShown({ ...page, ...next });
      setFailed(!page && !onFatalError(failure));
      setReading(false);
    });
  };
  const openPage = (page: number) => {
    // Other filters begin another list, which may not have as many pages.
    const isSameList = JSON.stringify(filters) === JSON.stringify(asked.filters);
    read({ filters, page: isSameList ? page : 1 });
  };
  const start = useEffectEvent(() => openPage(1));
  useEffect(() => {
    start();
    return () => reads.drop();
  }, [reads]);
  useInvalidated(log.path, (isRenewal) => (isRenewal ? read(asked) : openPage(1)));

  return {
    filters,
    setFilters,
    shown,
    isReading,
    hasFailed,
    openPage,
    again: () => read(asked),
  };
}

async function readPage(log: MessageLogKind, { filters, page }: Asked) {
  const query = { ...filters, page, per_page: pageSize };
  try {
    const answer = await apiClient.get(log.path, query, { strict: true });
    return { page: logPageOf(log, answer) };
  } catch (failure) {
    console.warn(`Failed to read ${log.path}:`, failure);
    return { failure };
  }
}

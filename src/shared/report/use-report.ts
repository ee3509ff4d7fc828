import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { useLocation, useParams } from 'react-router';
import { textOf } from '@/core/answers';
import { useApp } from '@/core/app-context';
import { apiErrorText } from '@/core/failure-text';
import { getFinancialYearRange } from '@/core/financial-years';
import { isRecord } from '@/core/json';
import { notify } from '../feedback';
import { type Check, firstFailure } from '../form/checks';
import { noticeDuration } from './export-csv';
import type { ReportDescription, ReportPeriod, ReportStart } from './report-description';

interface Loaded<Filters, Answer> {
  answer: Answer;
  filters: Filters;
}

interface LoadOptions {
  /** The rows stay in sight meanwhile. */
  isSilent?: boolean;
  /** Another search than the last one, where the service searches. */
  search?: string;
}

export interface ReportState<Filters, Answer> {
  year: ReportStart['year'];
  filters: Filters;
  change: (changes: Partial<Filters>) => void;
  loaded: Loaded<Filters, Answer> | undefined;
  isLoading: boolean;
  /** Why there is nothing to show; a later failure leaves the last answer in its place. */
  failure: string | undefined;
  load: (options?: LoadOptions) => Promise<void>;
}

/** The filters of a report and the newest answer to them. It loads when the screen opens. */
export function useReport<Filters extends object, Answer, Row extends object>(
  report: ReportDescription<Filters, Answer, Row>,
): ReportState<Filters, Answer> {
  const start = useStart();
  const [filters, setFilters] = useState(() => report.filters.start(start));
  const [loaded, setLoaded] = useState<Loaded<Filters, Answer>>();
  const [isLoading, setLoading] = useState(true);
  const [failure, setFailure] = useState<string>();
  const newest = useRef(0);
  const latest = useRef({ filters, search: '' });
  latest.current.filters = filters;

  const load = useCallback(
    async ({ isSilent = false, search = latest.current.search }: LoadOptions = {}) => {
      latest.current.search = search;
      const { filters: asked } = latest.current;
      const refusal = firstFailure(checksOf(report), asked);
      if (refusal) {
        if (refusal.message) say(refusal.message);
        setFailure(refusal.message);
        if (newest.current === 0) setLoading(false);
        return;
      }
      newest.current += 1;
      const own = newest.current;
      if (!isSilent) setLoading(true);
      try {
        const answer = await report.load(asked, search);
        if (own !== newest.current) return;
        setLoaded({ answer, filters: asked });
        setFailure(undefined);
      } catch (error) {
        if (own !== newest.current) return;
        const text = apiErrorText(error, report.texts.failed || `Failed to load ${report.title}.`);
        setFailure(text);
        say(text);
      }
      setLoading(false);
    },
    [report],
  );

  useEffect(() => {
    void load();
    return () => {
      // What is still on its way has nobody left to tell.
      newest.current += 1;
    };
  }, [load]);

  const change = useCallback(
    (changes: Partial<Filters>) => {
      const next = { ...latest.current.filters, ...changes };
      latest.current.filters = next;
      setFilters(next);
      const atOnce: readonly string[] = report.filters.loadAtOnce ?? [];
      if (Object.keys(changes).some((key) => atOnce.includes(key))) void load();
    },
    [report, load],
  );

  return { year: start.year, filters, change, loaded, isLoading, failure, load };
}

function say(message: string) {
  notify(message, { tone: 'danger', duration: noticeDuration });
}

function useStart(): ReportStart {
  const { firms, firmId, financialYear } = useApp().session;
  const { search, state } = useLocation();
  const params = useParams();
  return useMemo(() => {
    const year = getFinancialYearRange(firms, firmId, financialYear);
    const query = Object.fromEntries(new URLSearchParams(search));
    const handed = isRecord(state) ? Object.entries(state) : [];
    const address = {
      ...query,
      ...Object.fromEntries(handed.map(([name, value]) => [name, textOf(value)])),
      ...(params as Record<string, string>),
    };
    const period = {
      from_date: address.from_date || year.fyStart,
      to_date: address.to_date || year.defaultToDate,
    };
    return { year, period, address };
  }, [firms, firmId, financialYear, search, state, params]);
}

const periodInOrder: Check<ReportPeriod> = {
  key: 'to_date',
  fails: ({ from_date, to_date }) => !from_date || !to_date || to_date < from_date,
  message: 'To Date must be on or after From Date.',
};

function checksOf<Filters extends object>({
  filters,
}: Pick<ReportDescription<Filters, never, never>, 'filters'>): readonly Check<Filters>[] {
  const { checks = [], hasPeriod } = filters;
  return hasPeriod ? [periodInOrder as unknown as Check<Filters>, ...checks] : checks;
}

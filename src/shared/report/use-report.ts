import { useEffect, useMemo, useState, useSyncExternalStore } from 'react';
import { useLocation, useParams } from 'react-router';
import { textOf } from '@/core/answers';
import { useApp } from '@/core/app-context';
import { getFinancialYearRange } from '@/core/financial-years';
import { isRecord } from '@/core/json';
import { type ChoicesRead, useChoiceLists } from '../choice-lists';
import type { Failure } from '../form/checks';
import type { Field } from '../form/fields';
import { anywhere, useInvalidated } from '../remembered';
import { periodOf, refusalOf } from './filter-checks';
import type { ReportControls } from './report-controls';
import type { ReportDescription } from './report-description';
import type { ReportPeriod, ReportStart } from './report-filters';
import { isOutdated, ReportRun, type ReportTrouble } from './report-run';
import { rowSearch } from './report-search';

/** What a report says of itself before its rows are drawn. */
export type ReadableReport<Filters extends object, Answer, Row extends object> = Pick<
  ReportDescription<Filters, Answer, Row>,
  'title' | 'filters' | 'load' | 'failures' | 'rows' | 'search'
> & { texts: { failed?: string } };

export interface ReportState<Filters extends object, Answer, Row>
  extends ReportControls<Filters, Answer, Row> {
  start: ReportStart;
  /** What was given or typed, in place of the report's own start values. */
  entered: Partial<Filters>;
  /** As described, with the dates of the period after them. */
  fields: readonly Field<Filters>[];
  /** How the choices of the fields were read. */
  read: ChoicesRead;
  /** The dates, where the report is asked for a period at the moment. */
  period: ReportPeriod | undefined;
  /** What is wrong with the filters that were last asked with in vain. */
  refusal: Failure<Filters> | undefined;
  /** The rows are those of other filters, which were changed since. */
  isOutdated: boolean;
  /** Why there are no rows or none but those from before, after a load that failed. */
  trouble: ReportTrouble | undefined;
  /** What the button "Load" does. */
  submit: () => void;
  /** Reads what is shown once more, behind it. */
  renew: () => void;
  /** What typing into the search does. */
  find: (text: string) => void;
}

/**
 * An open report: its filters, the newest answer to them, and the rows that the search leaves. What
 * is given counts more than the report's own start values. Another report needs another `key`.
 */
export function useReport<Filters extends object, Answer, Row extends object>(
  report: ReadableReport<Filters, Answer, Row>,
  given?: Partial<Filters>,
): ReportState<Filters, Answer, Row> {
  const start = useStart();
  const [run] = useState(() => new ReportRun(report, start, given));
  useEffect(() => run.open(), [run]);
  useInvalidated(anywhere, run.renew);
  const { filters, loaded, isLoading, isReady, trouble, isRefused } = useSyncExternalStore(
    run.subscribe,
    run.state,
  );

  const [search, setSearch] = useState('');
  const searchesHere = report.search?.fields !== undefined;
  const found = useMemo(() => loaded && rowSearch(report, loaded), [report, loaded]);
  const shown = useMemo(() => {
    if (!loaded || !found) return undefined;
    const text = (searchesHere ? search : loaded.search).trim();
    return { ...loaded, search: text, rows: found(text) };
  }, [loaded, found, searchesHere, search]);

  const { lists: described } = report.filters;
  const choices = useChoiceLists(report.title, described, described !== undefined);
  const { lists } = choices;
  // Some are found together with the start values.
  const isChoosing = choices.read.isLoading || !isReady;
  const read = useMemo(
    () => ({ ...choices.read, isLoading: isChoosing }),
    [choices.read, isChoosing],
  );
  const period = periodOf(report.filters, filters);
  const hasPeriod = period !== undefined;
  const { year } = start;
  const answer = loaded?.answer;
  const fields = useMemo(
    () => [
      ...(report.filters.fields?.({ year, lists, answer }) ?? []),
      ...(hasPeriod ? periodFields<Filters>(year) : []),
    ],
    [report, year, lists, answer, hasPeriod],
  );

  return {
    start,
    entered: run.entered(),
    filters,
    fields,
    lists,
    read,
    period,
    refusal: isRefused ? refusalOf(report.filters, filters) : undefined,
    shown,
    reading: loaded?.reading,
    isOutdated: isOutdated({ filters, loaded }),
    isLoading,
    trouble,
    entryPlace: run,
    leaveRows: run.leaveRows,
    change: run.change,
    amend: run.amend,
    check: run.check,
    submit: run.submit,
    renew: run.renew,
    reload: run.load,
    find: searchesHere ? setSearch : (text) => void run.load({ search: text }),
  };
}

/** The calendar offers the open year; a period of another one is shown all the same. */
function periodFields<Filters>({ fyStart, fyEnd }: ReportStart['year']): Field<Filters>[] {
  const bounds = { kind: 'date', min: fyStart, max: fyEnd, width: 'quarter' } as const;
  const dates: Field<ReportPeriod>[] = [
    { ...bounds, key: 'from_date', label: 'From Date' },
    { ...bounds, key: 'to_date', label: 'To Date' },
  ];
  return dates as unknown as Field<Filters>[];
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

import { useMemo } from 'react';
import { FormFields } from '../form/FormFields';
import type { Field } from '../form/fields';
import { useLookup } from '../reads';
import { QuickDateRange } from './QuickDateRange';
import styles from './ReportFilterCard.module.css';
import type {
  ReportChoices,
  ReportDescription,
  ReportFilters,
  ReportPeriod,
} from './report-description';
import type { ReportState } from './use-report';

interface ReportFilterCardProps<Filters extends object> {
  report: Pick<ReportDescription<Filters, never, never>, 'title' | 'filters'>;
  state: Pick<ReportState<Filters, never>, 'year' | 'filters' | 'change'>;
  load: () => void;
}

/** What a report is asked for. Nothing is read until "Load". */
export function ReportFilterCard<Filters extends object>({
  report,
  state: { year, filters, change },
  load,
}: ReportFilterCardProps<Filters>) {
  const { fields, hasPeriod } = report.filters;
  const lists = useLists(report.title, report.filters.lists);
  const shown = useMemo(
    () => [...(fields?.({ year, lists }) ?? []), ...(hasPeriod ? periodFields<Filters>(year) : [])],
    [fields, hasPeriod, year, lists],
  );
  const period = filters as Partial<ReportPeriod>;
  return (
    <form
      className={styles.card}
      noValidate
      onSubmit={(event) => {
        event.preventDefault();
        load();
      }}
    >
      {hasPeriod && (
        <QuickDateRange
          fromDate={period.from_date ?? ''}
          toDate={period.to_date ?? ''}
          onRangeChange={(from_date, to_date) =>
            change({ from_date, to_date } as unknown as Partial<Filters>)
          }
        />
      )}
      <div className={styles.fields}>
        <FormFields
          fields={shown}
          values={filters}
          onChange={(key, value) => change({ [key]: value } as unknown as Partial<Filters>)}
        />
        <button type="submit" className="nv-button nv-primary">
          Load
        </button>
      </div>
    </form>
  );
}

/** The calendar offers the open year; a period of another one is shown all the same. */
function periodFields<Filters>({ fyStart, fyEnd }: ReportChoices['year']): Field<Filters>[] {
  const bounds = { kind: 'date', min: fyStart, max: fyEnd, width: 'quarter' } as const;
  const dates: Field<ReportPeriod>[] = [
    { ...bounds, key: 'from_date', label: 'From Date' },
    { ...bounds, key: 'to_date', label: 'To Date' },
  ];
  return dates as unknown as Field<Filters>[];
}

const noLists: ReportChoices['lists'] = {};

function useLists(title: string, lists: ReportFilters<object>['lists'] = {}) {
  const load = async (): Promise<ReportChoices['lists']> => {
    const read = Object.entries(lists).map(async ([name, readList]) => {
      const options = await readList().catch(() => []);
      return [name, options] as const;
    });
    return Object.fromEntries(await Promise.all(read));
  };
  return useLookup(`choices of ${title}`, load) ?? noLists;
}

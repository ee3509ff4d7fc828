/*
 * Lets the user edit the filters of an open report in a sheet. Every field writes straight into
 * the shared report state through change, so closing the sheet does not take an edit back. Apply
 * checks the filters, then closes the sheet and runs the report.
 */
import { FormFields, FormSection } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import type { Field } from '@/shared/form/fields';
import { marksOf } from '@/shared/report/filter-checks';
import { QuickDateRange } from '@/shared/report/QuickDateRange';
import type { ReportState } from '@/shared/report/use-report';
import { UnreadChoices } from '@/shared/UnreadChoices';
import styles from './HubFilterSheet.module.css';
import type { HubFilterState } from './hub-filters';

/**
 * Kept apart from the fields of the report itself; the viewer also hands them to its note on
 * outdated rows.
 */
export const dateFields: readonly Field<HubFilterState>[] = [
  { kind: 'date', key: 'from_date', label: 'From Date' },
  { kind: 'date', key: 'to_date', label: 'To Date' },
];

interface HubFilterSheetProps {
  title: string;
  isOpen: boolean;
  onClose: () => void;
  state: ReportState<HubFilterState, unknown, unknown>;
  /**
   * The owner does the resetting, since it knows the defaults and must also renew the rows.
   */
  onReset: () => void;
}

/** What an open report is asked for. A changed field waits for the next run. */
export function HubFilterSheet({ title, isOpen, onClose, state, onReset }: HubFilterSheetProps) {
  const { filters, fields, read, refusal, isLoading, change, check, reload } = state;
  const { from_date, to_date } = filters;
  // Both groups of fields get the same values and marks, so a refusal can show on a date as well
  // as on a report filter.
  const shared = {
    values: filters,
    errors: marksOf(refusal),
    onChange: (key: string, value: unknown) => change({ [key]: value }),
  };
  return (
    <FormSheet
      isOpen={isOpen}
      title={`Filter ${title}`}
      onClose={onClose}
      className={styles.sheet}
      saveLabel="Apply"
      losesNothing
      canSave={!isLoading}
      onSave={() => {
        // A failed check returns nothing to carry out, so the sheet stays open with its marks and
        // no run starts.
        if (!check()) return undefined;
        return () => {
          onClose();
          void reload();
        };
      }}
    >
      <FormSection title="Date Range">
        <QuickDateRange
          className={styles.periods}
          fromDate={from_date}
          toDate={to_date}
          onRangeChange={(from_date, to_date) => change({ from_date, to_date })}
        />
        <FormFields fields={dateFields} {...shared} />
      </FormSection>
      <FormSection title="Report Filters">
        <UnreadChoices read={read} />
        <FormFields fields={fields} read={read} {...shared} />
        <button
          type="button"
          className={`nv-button ${styles.reset}`}
          disabled={isLoading}
          onClick={onReset}
        >
          Reset Filters
        </button>
      </FormSection>
    </FormSheet>
  );
}

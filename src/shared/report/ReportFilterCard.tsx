/*
 * Shows the fields a report is asked with and passes each change on to the report's state. Fields
 * listed in loadAtOnce or drawAtOnce need no button; the others wait for the form to be submitted.
 * Submitting, and changes that read anew, go through leaveRows first.
 */
import { FormFields } from '../form/FormFields';
import { UnreadChoices } from '../UnreadChoices';
import { marksOf } from './filter-checks';
import { QuickDateRange } from './QuickDateRange';
import styles from './ReportFilterCard.module.css';
import type { ReportDescription } from './report-description';
import type { ReportState } from './use-report';

interface ReportFilterCardProps<Filters extends object> {
  report: Pick<ReportDescription<Filters, never, never>, 'filters'> & { texts: { load?: string } };
  state: ReportState<Filters, unknown, unknown>;
}

/** What a report is asked for; nothing where it asks for nothing. */
export function ReportFilterCard<Filters extends object>({
  report: { filters: rules, texts },
  state: { filters, fields, read, period, refusal, change, submit, leaveRows },
}: ReportFilterCardProps<Filters>) {
  if (fields.length === 0) return null;
  const atOnce: readonly string[] = [...(rules.loadAtOnce ?? []), ...(rules.drawAtOnce ?? [])];
  // The button is there if a label is set or a visible field does not act at once. With loadAtOnce
  // ['a'] and the fields a and b, b calls for it; once shownWhen hides b, it goes.
  const hasButton =
    texts.load !== undefined ||
    fields.some(({ key, shownWhen }) => !atOnce.includes(key) && (shownWhen?.(filters) ?? true));
  return (
    <form
      className={styles.card}
      noValidate
      onSubmit={(event) => {
        // Otherwise the browser would send the form itself and load the page anew.
        event.preventDefault();
        void leaveRows(submit);
      }}
    >
      {period && (
        <QuickDateRange
          fromDate={period.from_date}
          toDate={period.to_date}
          onRangeChange={(from_date, to_date) =>
            change({ from_date, to_date } as unknown as Partial<Filters>)
          }
        />
      )}
      <UnreadChoices read={read} />
      <div className={styles.fields}>
        <FormFields
          fields={fields}
          values={filters}
          errors={marksOf(refusal)}
          read={read}
          onChange={(key, value) => {
            const choose = () => change({ [key]: value } as unknown as Partial<Filters>);
            // Choosing the value already set reads nothing anew, so leaveRows is not troubled with
            // it. Fields that only redraw go straight to change as well.
            const readsAnew = rules.loadAtOnce?.includes(key) && value !== filters[key];
            void (readsAnew ? leaveRows(choose) : choose());
          }}
        />
        {hasButton && (
          <button type="submit" className="nv-button nv-primary">
            {texts.load ?? 'Load'}
          </button>
        )}
      </div>
    </form>
  );
}

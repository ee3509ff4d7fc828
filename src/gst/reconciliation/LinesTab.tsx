/*
 * Shows the lines of one reconciliation run under a filter form and the actions for the ticked
 * lines. The filter belongs to the parent: a change in a field goes out through setFilter as a
 * whole new object and comes back as a prop. Submitting the form asks the run to load, and
 * ReadContent then picks between the skeleton, the failure and the rows. LineRows receives two
 * renderers, one for table cells and one for cards, so both layouts draw on the same lines and
 * ticks.
 */
import { useCallback } from 'react';
import type { RecordId } from '@/core/record-id';
import type { Option } from '@/shared/form/fields';
import { InsteadOfRows } from '@/shared/report/InsteadOfRows';
import { LineActions, type LineActionsProps } from './LineActions';
import { LineRows } from './LineRows';
import styles from './line-bars.module.css';
import { ReadContent } from './ReadContent';
import { ReconLineCard, ReconLineRow, reconLineColumns } from './ReconLineRow';
import { type ReconLine, type ReconLineFilter, reconStatuses } from './records';

/**
 * With Required no key can be left out, so the selects and the search box are controlled from the
 * first render.
 */
export type LineFilter = Required<ReconLineFilter>;
/**
 * The empty texts equal the values of the "All" entries below, so a cleared filter shows the first
 * option of each select.
 */
export const noFilter: LineFilter = { section: '', status: '', action: '', search: '' };

const reconSectionOptions: readonly Option[] = [
  { value: '', label: 'All sections' },
  { value: 'B2B', label: 'B2B' },
  { value: 'CDNR', label: 'Credit / Debit notes' },
  { value: 'IMPG', label: 'Imports' },
];

/**
 * Built from reconStatuses, so a status added to that table can be filtered by without a change
 * here.
 */
const statusOptions: readonly Option[] = [
  { value: '', label: 'All statuses' },
  ...Object.entries(reconStatuses).map(([value, { label }]) => ({ value, label })),
];

const reconActionFilterOptions: readonly Option[] = [
  { value: '', label: 'Open + done' },
  { value: 'OPEN', label: 'Open only' },
  { value: 'ACCEPTED', label: 'Accepted' },
  { value: 'IGNORED', label: 'Ignored' },
  { value: 'LINKED', label: 'Linked' },
];

/**
 * Without "as const" the keys would widen to string, and filter[key] would no longer pass the type
 * check.
 */
const choices = [
  { key: 'section', label: 'Section', options: reconSectionOptions },
  { key: 'status', label: 'Status', options: statusOptions },
  { key: 'action', label: 'Action', options: reconActionFilterOptions },
] as const;

interface LinesTabProps extends LineActionsProps {
  filter: LineFilter;
  setFilter: (filter: LineFilter) => void;
  followUp: (lineId: RecordId) => void;
}

/** The lines of a run, and what can be done with those that are ticked. */
export function LinesTab({ filter, setFilter, followUp, ...actions }: LinesTabProps) {
  const { runId, run } = actions;
  const { answer, loadReconLines, ticked, tick } = run;
  // Typing in the search box renders this tab again. The callback keeps its identity while
  // followUp stays the same, so LineRows gets an unchanged renderer.
  const cells = useCallback(
    (line: ReconLine) => <ReconLineRow line={line} followUp={followUp} />,
    [followUp],
  );
  const card = useCallback(
    (line: ReconLine) => <ReconLineCard line={line} followUp={followUp} />,
    [followUp],
  );
  return (
    <>
      <form
        className={styles.filter}
        onSubmit={(event) => {
          // Without this the browser would submit the form itself and load the page anew, losing
          // the state.
          event.preventDefault();
          loadReconLines();
        }}
      >
        {choices.map(({ key, label, options }) => (
          <select
            key={key}
            className="nv-input"
            aria-label={label}
            value={filter[key]}
            onChange={({ currentTarget }) => setFilter({ ...filter, [key]: currentTarget.value })}
          >
            {options.map(({ value, label }) => (
              <option key={value} value={value}>
                {label}
              </option>
            ))}
          </select>
        ))}
        <input
          type="search"
          className="nv-input"
          placeholder="Supplier / GSTIN / no."
          aria-label="Supplier / GSTIN / no."
          autoComplete="off"
          value={filter.search}
          onChange={({ currentTarget }) => setFilter({ ...filter, search: currentTarget.value })}
        />
        <button type="submit" className="nv-button" disabled={!runId}>
          Filter
        </button>
      </form>
      <LineActions {...actions} />
      {!runId && <InsteadOfRows text="No reconciliation run selected." />}
      <ReadContent
        {...run}
        data={answer}
        again={() => loadReconLines()}
        failed="Failed to load reconciliation lines."
      >
        {({ lines }) =>
          lines.length === 0 ? (
            <InsteadOfRows text="No reconciliation lines match the current filter." />
          ) : (
            <LineRows {...{ lines, ticked, tick, cells, card }} columns={reconLineColumns} />
          )
        }
      </ReadContent>
    </>
  );
}

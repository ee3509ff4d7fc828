/*
 * Lets the user choose among the saved runs and load, export or delete the chosen one. The
 * selection and the list live in saved, the lines in run; this bar keeps just the state of its own
 * deletion. Choosing goes through saved.select, and a deleted run is taken out through saved.drop
 * once the service has removed it.
 */
import { useId } from 'react';
import { formatDate } from '@/core/dates';
import { confirm } from '@/shared/feedback';
import type { Option } from '@/shared/form/fields';
import { withChosen } from '@/shared/form/options';
import { exportCsv } from '@/shared/report/export-csv';
import { deleteReconRun } from '../gst-api';
import { formatReturnPeriod } from '../return-periods';
import { linesFile } from './lines-file';
import type { ReconRun } from './records';
import styles from './SavedRunsBar.module.css';
import { say, useRequests } from './use-requests';
import type { RunLines } from './use-run-lines';
import type { SavedRuns } from './use-saved-runs';

interface SavedRunsBarProps {
  saved: SavedRuns;
  run: RunLines;
}

/** Which of the saved runs is worked on, and what can be done with the whole of it. */
export function SavedRunsBar({ saved, run }: SavedRunsBarProps) {
  const { runs, selectedId } = saved;
  // An id unique to this instance ties the label to the select, even if the bar is shown more than
  // once on a page.
  const id = useId();
  const deletion = useRequests();

  const deleteRun = async () => {
    // The question comes before the request is sent, so declining changes nothing. selectedId is
    // fixed for this call: if the question named run 7, run 7 is deleted, even if the selection
    // has moved on by then.
    const isSure = await confirm({
      title: 'Delete Reconciliation Run',
      message: `Are you sure you want to delete Run #${selectedId}?`,
      action: 'Delete',
      danger: true,
    });
    if (!isSure) return;
    deletion.send(async () => {
      await deleteReconRun(selectedId);
      say('Reconciliation run deleted.', 'success');
      // Follows the awaited deletion on purpose: a failed request skips it, and the run stays in
      // the list.
      saved.drop(selectedId);
    }, 'Failed to delete run.');
  };
  const exportReconLines = () => {
    // Writes the lines that run holds at this moment, without loading them first; the button is
    // disabled while there are none. The promise is not awaited because the failure text goes
    // along with the call.
    void exportCsv(linesFile(selectedId, run.lines), 'Excel export failed.');
  };
  return (
    <div className={styles.bar}>
      <label htmlFor={id}>Saved Runs</label>
      <select
        id={id}
        className="nv-input"
        value={selectedId}
        onChange={({ currentTarget }) => saved.select(currentTarget.value)}
      >
        {selectedId === '' && (
          <option value="">{saved.error ? 'Not loaded' : 'No saved run'}</option>
        )}
        {withChosen(runs.map(optionOf), selectedId, `Run #${selectedId}`).map(
          ({ value, label }) => (
            <option key={value} value={value}>
              {label}
            </option>
          ),
        )}
      </select>
      <button
        type="button"
        className="nv-button"
        disabled={!selectedId || run.isLoading}
        onClick={() => run.loadReconLines()}
      >
        Load
      </button>
      <button
        type="button"
        className="nv-button"
        disabled={run.lines.length === 0}
        onClick={exportReconLines}
      >
        Excel
      </button>
      <button
        type="button"
        className="nv-button nv-danger"
        disabled={!selectedId || deletion.isBusy}
        onClick={() => void deleteRun()}
      >
        Delete Run
      </button>
    </div>
  );
}

/**
 * The value is the bare id, so it can equal selectedId, while the label is for reading. A run with
 * id 7, source FILE and file may.json reads "Run #7", then its period, "FILE" and "may.json"
 * joined by dashes, with the creation date in brackets.
 */
function optionOf({ id, return_period, source, file_name, created_at }: ReconRun): Option {
  const parts = [`Run #${id}`, formatReturnPeriod(return_period), source, file_name];
  return { value: id, label: `${parts.join(' - ')} (${formatDate(created_at)})` };
}

/*
 * Draws the bar of actions above the lines of a run and carries them out. A click goes through
 * `applyLineAction`: `lineOperation` makes the request from the ticked lines and the remark, the
 * request is posted, and `linesChanged` tells the owner of the lines.
 */
import { postReconLineAction } from '../gst-api';
import styles from './line-bars.module.css';
import { type LineOperation, lineOperation, unfitLines } from './line-operations';
import { say, useRequests } from './use-requests';
import type { RunLines } from './use-run-lines';

export interface LineActionsProps {
  /** Empty without a run. */
  runId: string;
  run: RunLines;
  /** For the lines that are ignored next. */
  remark: string;
  setRemark: (remark: string) => void;
}

/** What can be done with the lines that are ticked. It stays in sight above them. */
export function LineActions({ runId, run, remark, setRemark }: LineActionsProps) {
  const { lines, ticked, linesChanged } = run;
  const { isBusy, send } = useRequests();

  const applyLineAction = (op: LineOperation) => {
    // Gives nothing when the lines do not suit the action. The user is then told why by
    // `unfitLines`, and no request is made.
    const operation = lineOperation(op, ticked, lines, remark);
    if (!operation) {
      say(unfitLines(op), 'danger');
      return;
    }
    send(async () => {
      await postReconLineAction(runId, operation);
      // Cleared only after an ignore has succeeded. After a failure, or after another action, the
      // remark is still there for the next try.
      if (op === 'ignore') setRemark('');
      say('Line action applied.', 'success');
      linesChanged(runId);
    }, 'Failed to apply line action.');
  };

  const button = (op: LineOperation, text: string) => {
    // These two are not switched off when nothing is ticked. `acceptMatched` is meant for all
    // matched lines, and a click on `link` with unfit ticks is answered with a message by
    // `applyLineAction`.
    const isForTicked = op !== 'acceptMatched' && op !== 'link';
    return (
      <button
        type="button"
        className="nv-button"
        disabled={isBusy || !runId || (isForTicked && ticked.size === 0)}
        onClick={() => applyLineAction(op)}
      >
        {text}
      </button>
    );
  };
  return (
    <div className={styles.actions} data-stays>
      {button('accept', 'Accept selected')}
      {button('acceptMatched', 'Accept all matched')}
      {button('unaccept', 'Undo accept')}
      {button('link', 'Link 2 lines')}
      <input
        className="nv-input"
        placeholder="Remark for ignore"
        aria-label="Remark for ignore"
        autoComplete="off"
        value={remark}
        onChange={({ currentTarget }) => setRemark(currentTarget.value)}
      />
      {button('ignore', 'Ignore')}
      {button('restore', 'Restore')}
      {ticked.size > 0 && <span role="status">{`${ticked.size} selected`}</span>}
    </div>
  );
}

/*
 * Shows the summary and the bulk actions of a statement above its lines, and supplies what the
 * lines need to edit themselves. Edits go through `work.update` as functions of the current
 * statement and replace only the lines that differ. `change` and `controls` are memoized because
 * each mounted line receives them: a new object would have them all drawn again.
 */
import { IonIcon, IonSpinner } from '@ionic/react';
import { sparklesOutline } from 'ionicons/icons';
import { useCallback, useMemo } from 'react';
import { useApp } from '@/core/app-context';
import { Badge } from '@/shared/Badge';
import { FailedRead } from '@/shared/FailedRead';
import { type BankStatementRow, canBeChecked, type Statement } from './bank-statement';
import { LineList } from './LineList';
import type { LineControls } from './StatementLine';
import styles from './StatementLines.module.css';
import type { StatementImport } from './use-statement-import';
import type { StatementMatching } from './use-statement-matching';

interface StatementLinesProps {
  statement: Statement;
  work: StatementImport;
  matching: StatementMatching;
}

/** The lines of a statement, each with what it is to become. */
export function StatementLines({ statement, work, matching }: StatementLinesProps) {
  const { hasAiTaskAccess } = useApp();
  const { update } = work;
  const { bankName, summary, rows, ledgers, modes, suspenseId } = statement;
  const { isMatchingAll, matchedRow, aiMatchUnresolved, aiMatchRow } = matching;

  // Finds the line by its sheet row, not by its position, and passes the others on as the same
  // objects, which lets them skip drawing.
  const change = useCallback(
    (row: number, by: (line: BankStatementRow) => BankStatementRow) =>
      update((current) => ({
        ...current,
        rows: current.rows.map((line) => (line.row === row ? by(line) : line)),
      })),
    [update],
  );
  // Covers the whole statement, including lines that are not mounted at the moment.
  const checkAll = (isChecked: boolean) =>
    update((current) => ({
      ...current,
      rows: current.rows.map((line) => {
        // Selecting all keeps the ticks there are and adds lines that are ready and not imported;
        // a duplicate stays unticked. Clearing unticks all lines. Lines that already fit are not
        // copied.
        const checked = isChecked ? line.checked || canBeChecked(line) : false;
        return checked === line.checked ? line : { ...line, checked };
      }),
    }));

  // Decides on both ways to match: the button for all lines and, through `controls.match`, the one
  // on each line.
  const mayMatch = hasAiTaskAccess('BANK_MATCH');
  // Built from single fields of the statement, so an edit that replaces only `rows` leaves it as
  // it is, while a match that adds a ledger rebuilds it. Ids become strings to serve as option
  // values, and are turned back into numbers when a ledger is chosen.
  const controls = useMemo<LineControls>(
    () => ({
      ledgers: ledgers.map(({ id, name }) => ({ value: String(id), label: name })),
      modes,
      suspenseId,
      change,
      match: mayMatch ? aiMatchRow : undefined,
    }),
    [ledgers, modes, suspenseId, change, mayMatch, aiMatchRow],
  );
  // The counts are those of the reading, and edits to lines do not recount them. The notice about
  // uncertain bookings is held back while the guard is locked.
  const head = (
    <>
      <div className={styles.head}>
        <h2>{`${bankName} · ${summary.lines} line(s)`}</h2>
        <Badge tone="success">{`Ready: ${summary.ready}`}</Badge>
        <Badge tone="warning">{`Duplicate: ${summary.duplicate}`}</Badge>
        <Badge tone="danger">{`Error: ${summary.error}`}</Badge>
        {summary.skipped > 0 && <small>{`${summary.skipped} empty/summary row(s) skipped`}</small>}
        <div className={styles.actions}>
          <button type="button" className="nv-button" onClick={work.startOver}>
            Another file
          </button>
          <button type="button" className="nv-button" onClick={() => checkAll(true)}>
            Select all ready
          </button>
          <button type="button" className="nv-button" onClick={() => checkAll(false)}>
            Clear
          </button>
          {mayMatch && (
            <button
              type="button"
              className="nv-button"
              disabled={isMatchingAll}
              onClick={aiMatchUnresolved}
            >
              {isMatchingAll ? (
                <IonSpinner name="circular" aria-hidden="true" />
              ) : (
                <IonIcon icon={sparklesOutline} aria-hidden="true" />
              )}
              AI Smart Match
            </button>
          )}
        </div>
      </div>
      {work.isUncertain && !work.guard.locked && (
        <div className={styles.failure}>
          <FailedRead again={work.previewStatement}>
            It is not known which lines have been booked. Nothing more can be imported until the
            statement has been read again.
          </FailedRead>
        </div>
      )}
    </>
  );
  return <LineList {...{ head, rows, controls, isMatchingAll, matchedRow }} />;
}

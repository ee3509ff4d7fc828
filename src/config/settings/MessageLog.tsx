/*
 * Draws a log of messages with its filters, its rows and the buttons to turn pages. It holds no
 * state of its own: the filters and the page shown come from the caller, and presses go back
 * through the functions in that state. The kind of log supplies the title, the filter fields and
 * the text for an empty log, so the same component serves different logs.
 */
import { IonSpinner } from '@ionic/react';
import type { ReactNode } from 'react';
import { rowKey } from '@/core/record-id';
import { Badge } from '@/shared/Badge';
import { FailedRead } from '@/shared/FailedRead';
import { notify } from '@/shared/feedback';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import { complainOfDateIn } from '@/shared/form/typed-date';
import styles from './MessageLog.module.css';
import type { LogEntry, MessageLogKind } from './message-logs';
import type { MessageLogState } from './use-message-log';

/**
 * Both must belong to the same log: log gives the filter fields, state the values that go into
 * them.
 */
interface MessageLogProps {
  log: MessageLogKind;
  state: MessageLogState;
  /** What can be done with a message that the service knows by its id. */
  action?: (entry: LogEntry) => ReactNode;
}

/** What was sent and what became of it, a page at a time. */
export function MessageLog({ log, state, action }: MessageLogProps) {
  // With page 2 of 3 shown, Previous asks for 1 and Next for 3. Each is disabled at its own end,
  // so the buttons do not ask for a page outside 1 to lastPage.
  const { filters, setFilters, shown, isReading, hasFailed, openPage, again } = state;
  // Before a page has arrived this is an empty list as well. The text for an empty log therefore
  // also asks for shown, or it would claim too early that there is nothing.
  const entries = shown?.entries ?? [];
  return (
    <FormSection title={log.title}>
      <form
        className={styles.filters}
        noValidate
        onSubmit={(event) => {
          // Keeps the browser from submitting the form itself, which would load the whole page
          // anew.
          event.preventDefault();
          const complaint = complainOfDateIn(event.currentTarget);
          // Filtering starts at page 1, because the page open until now may not exist among the
          // rows that are left.
          if (complaint) notify(complaint, { tone: 'danger' });
          else openPage(1);
        }}
      >
        <FormFields
          fields={log.filters}
          values={filters}
          onChange={(key, value) => setFilters({ ...filters, [key]: value })}
        />
        <div className={styles.buttons}>
          <button type="submit" className="nv-button">
            Filter Logs
          </button>
          <button
            type="button"
            className="nv-button"
            disabled={isReading}
            onClick={() => openPage(1)}
          >
            {isReading && <IonSpinner name="circular" aria-hidden="true" />}
            Refresh
          </button>
        </div>
      </form>
      {hasFailed && <FailedRead again={again}>The log could not be read.</FailedRead>}
      {shown && entries.length === 0 && <p className={styles.none}>{log.none}</p>}
      {entries.length > 0 && (
        <ul className={styles.rows} aria-busy={isReading}>
          {entries.map((entry, at) => (
            <li key={rowKey(entry.id, at)}>
              <div className={styles.message}>
                <strong>{entry.title}</strong>
                {entry.error && <span className={styles.error}>{entry.error}</span>}
                <span className={styles.about}>
                  <span>{entry.recipient}</span>
                  <span>{entry.time}</span>
                </span>
              </div>
              <div className={styles.state}>
                <Badge tone={entry.hasFailed ? 'danger' : 'success'}>{entry.status}</Badge>
                {entry.id && action?.(entry)}
              </div>
            </li>
          ))}
        </ul>
      )}
      {shown && shown.lastPage > 1 && (
        <div className={styles.pages}>
          <button
            type="button"
            className="nv-button"
            disabled={isReading || shown.page <= 1}
            onClick={() => openPage(shown.page - 1)}
          >
            Previous
          </button>
          <span>
            Page {shown.page} of {shown.lastPage}
          </span>
          <button
            type="button"
            className="nv-button"
            disabled={isReading || shown.page >= shown.lastPage}
            onClick={() => openPage(shown.page + 1)}
          >
            Next
          </button>
        </div>
      )}
    </FormSection>
  );
}

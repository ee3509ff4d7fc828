/*
 * Draws the entries of a bank account as a table or as cards, each with a tick, a date field and
 * links that fill or empty the date. It keeps no dates or ticks itself: they come in from the
 * owner, and each action goes back out through enter or tick. Both views share one hook for the
 * date field, so typing, filling and clearing work alike in them. Only the text of a field that is
 * not a date yet lives down here, in the input itself.
 */
import { memo, useId, useRef, useState } from 'react';
import { formatDate } from '@/core/dates';
import { Badge } from '@/shared/Badge';
import { notify } from '@/shared/feedback';
import { useFirstRows } from '@/shared/first-rows';
import { DateInput } from '@/shared/form/controls';
import { dateComplaint, readTypedDate } from '@/shared/form/typed-date';
import { formatInr } from '@/shared/report/formats';
import cards from '@/shared/report/ReportCards.module.css';
import tables from '@/shared/report/RowTable.module.css';
import { useReportViewMode } from '@/shared/report/view-mode';
import styles from './BankEntries.module.css';
import type { BankReconciliationRow } from './bank-entries';
import { type ClearanceDates, idOf } from './clearance-dates';

/** Both stay the same functions, so that a change draws its own line anew and no other. */
export interface EntryControls {
  /**
   * Takes a function and not a date, so that one call can give many entries their own voucher
   * dates. An empty string stands for no clearance date.
   */
  enter: (
    entries: readonly BankReconciliationRow[],
    dateOf: (entry: BankReconciliationRow) => string,
  ) => void;
  /**
   * Sets the ticks to the given state and does not flip them, so a list in which some are ticked
   * already ends up uniform.
   */
  tick: (entries: readonly BankReconciliationRow[], isTicked: boolean) => void;
}

interface BankEntriesProps extends EntryControls {
  rows: readonly BankReconciliationRow[];
  /**
   * Holds an entry only if its date was changed; the others show the date that came with the row.
   */
  dates: ClearanceDates;
  ticked: ReadonlySet<string>;
}

/** The entries of a bank account, to be ticked off with the bank's statement beside them. */
export function BankEntries({ rows, dates, ticked, enter, tick }: BankEntriesProps) {
  const { isTableView } = useReportViewMode();
  const { first, more } = useFirstRows(rows);
  // Both are components made once, outside this function. One made in here would be a new type at
  // each draw, and every field would lose its focus and its half-typed text.
  const Line = isTableView ? TableLine : Card;
  const lines = first.map((entry) => {
    const id = idOf(entry);
    // An emptied date is a change too. If the bank's date is the 5th and the entry was cleared,
    // the changed date is an empty string, which the ?? below lets stand, so the field is empty
    // and does not fall back to the 5th.
    const changed = dates.get(id);
    return (
      <Line
        key={id}
        entry={entry}
        date={changed?.date ?? entry.recon_date}
        isChanged={changed !== undefined}
        isTicked={ticked.has(id)}
        enter={enter}
        tick={tick}
      />
    );
  });
  if (!isTableView) {
    return (
      <>
        <ul className={cards.cards}>{lines}</ul>
        {more}
      </>
    );
  }
  // The tick in the head acts on all rows, also on those not drawn yet. It compares two counts,
  // and 0 of 0 would show as ticked, but the owner draws this component only when there are rows.
  return (
    <div className={tables.scroller}>
      <table className={`${tables.table} ${styles.entries}`}>
        <thead>
          <tr>
            <th>
              <input
                type="checkbox"
                className="nv-tick"
                aria-label="Select all entries"
                checked={ticked.size === rows.length}
                onChange={({ currentTarget }) => tick(rows, currentTarget.checked)}
              />
            </th>
            <th>Date</th>
            <th>Voucher No.</th>
            <th>Type</th>
            <th>Account / Party</th>
            <th>Mode / Ref</th>
            <th>Remark</th>
            <th data-numeric>Deposit (DR)</th>
            <th data-numeric>Withdrawal (CR)</th>
            <th>Clearance Date</th>
            <th>Quick Actions</th>
          </tr>
        </thead>
        <tbody>{lines}</tbody>
      </table>
      {more}
    </div>
  );
}

/**
 * Each line gets its own date and flags, not the whole map and set. Those are replaced at every
 * change, and passing them on would make the memo of the lines useless.
 */
interface LineProps extends EntryControls {
  entry: BankReconciliationRow;
  /** As it stands in the field. */
  date: string;
  isChanged: boolean;
  isTicked: boolean;
}

const TableLine = memo(function TableLine(props: LineProps) {
  // Where an entry is unchanged, the attribute is given undefined, which leaves it out. React
  // would write false as text, and a style that asks only for the attribute would match it.
  const { entry, isChanged } = props;
  const { trans_date, trans_number, vou_name_s, account_name, remark } = entry;
  const { field, actions } = useDateField(props, 'Set = Vou. Date');
  return (
    <tr className={styles.entry} data-changed={isChanged || undefined}>
      <td>
        <Tick {...props} />
      </td>
      <td>{formatDate(trans_date)}</td>
      <td>{trans_number || '-'}</td>
      <td>{vou_name_s ? <Badge>{vou_name_s}</Badge> : '-'}</td>
      <td>{account_name}</td>
      <td>{modeAndReference(entry) || '-'}</td>
      <td>{remark || '-'}</td>
      <td data-numeric>{amountText(entry.dr_amount)}</td>
      <td data-numeric>{amountText(entry.cr_amount)}</td>
      <td>{field}</td>
      <td>{actions}</td>
    </tr>
  );
});

const Card = memo(function Card(props: LineProps) {
  const { entry, date, isChanged } = props;
  const { trans_date, trans_number, vou_name_s, account_name, remark } = entry;
  // The card has one amount where the table has two columns: a deposit of 500 gets a plus, and
  // with a deposit of 0 the withdrawal is shown with a minus.
  const { dr_amount, cr_amount } = entry;
  const { id, field, actions } = useDateField(props, '= Vou. Date');
  const voucher = [trans_number, formatDate(trans_date, ''), vou_name_s];
  const payment = modeAndReference(entry);
  return (
    <li className={`${cards.card} ${styles.entry}`} data-changed={isChanged || undefined}>
      <div className={cards.top}>
        <span className={cards.line}>
          <Tick {...props} />
          <strong>{account_name}</strong>
          <b>{dr_amount > 0 ? `+${formatInr(dr_amount)}` : `-${formatInr(cr_amount)}`}</b>
        </span>
        <span className={cards.subtitle}>{voucher.filter(Boolean).join(' • ')}</span>
        {payment && <span className={cards.subtitle}>{payment}</span>}
        {remark && <span className={cards.subtitle}>{remark}</span>}
        <div className={styles.clearance}>
          <label htmlFor={id} className="nv-label">
            Clearance Date
          </label>
          <Badge tone={date ? 'success' : 'warning'}>{date ? 'Reconciled' : 'Pending'}</Badge>
          {field}
        </div>
        {actions}
      </div>
    </li>
  );
});

/**
 * An amount of 0 becomes a dash, so that the side a voucher did not touch does not read as a
 * figure.
 */
const amountText = (amount: number) => (amount > 0 ? formatInr(amount) : '-');

/**
 * Empty parts drop out before the joining, so a mode without a number leaves no separator behind.
 * With neither, the result is empty: the table then shows a dash, the card no line at all.
 */
function modeAndReference({ trans_mode, doc_no }: BankReconciliationRow): string {
  return [trans_mode, doc_no].filter(Boolean).join(' • ');
}

/**
 * Sends a list of one, since tick takes lists, and the opposite of the state it was drawn with.
 * The box itself is controlled and moves only when the owner's set does.
 */
function Tick({ entry, isTicked, tick }: LineProps) {
  return (
    <input
      type="checkbox"
      className="nv-tick"
      aria-label={`Select ${entry.trans_number}`}
      checked={isTicked}
      onChange={() => tick([entry], !isTicked)}
    />
  );
}

/** The date field of an entry, and the buttons that fill and empty it. */
function useDateField({ entry, date, enter }: LineProps, voucherDate: string) {
  const id = useId();
  // Needed to see the raw text: the field reports an empty string both when it was emptied and
  // when its text is no date.
  const input = useRef<HTMLInputElement>(null);
  // Counts the clearings and serves as the key of the field. Where the date was empty already,
  // clearing changes no value, and only a new key makes React build a new input without the
  // leftover text.
  const [emptied, empty] = useState(0);
  return {
    id,
    field: (
      <DateInput
        // Emptied, it forgets also what was typed and is no date.
        key={emptied}
        id={id}
        ref={input}
        aria-label={`Clearance date of ${entry.trans_number}`}
        min={entry.trans_date}
        value={date}
        change={(typed) => {
          const text = input.current?.value.trim();
          // Only text that cannot be read as a date is a slip. A field that was really emptied has
          // no text, so its empty string is entered and takes the clearance away.
          const isSlip = typed === '' && text && !readTypedDate(text);
          if (isSlip) notify(dateComplaint(text), { tone: 'danger' });
          // A slip is no wish to take the bank's date away.
          enter([entry], () => (isSlip ? entry.recon_date : typed));
        }}
      />
    ),
    actions: (
      <span className={styles.actions}>
        <button
          type="button"
          className="nv-link"
          aria-describedby={id}
          onClick={() => enter([entry], ({ trans_date }) => trans_date)}
        >
          {voucherDate}
        </button>
        <button
          type="button"
          className="nv-link"
          aria-describedby={id}
          onClick={() => {
            enter([entry], () => '');
            empty(emptied + 1);
          }}
        >
          Clear
        </button>
      </span>
    ),
  };
}

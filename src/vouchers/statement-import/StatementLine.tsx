/*
 * Draws one statement line as a table row or a card, both put together from the same small parts.
 * The parts keep no state: an edit calls `controls.change` with the line's sheet row and a
 * function that makes the new line from the current one, and the result comes back as the `line`
 * prop. Once a line is imported, its inputs are disabled.
 */
import { IonSpinner } from '@ionic/react';
import { memo } from 'react';
import { formatDate } from '@/core/dates';
import { formatAmount } from '@/core/decimal';
import { plainInr } from '@/core/rupees';
import { Badge } from '@/shared/Badge';
import { TextInput } from '@/shared/form/controls';
import type { SearchableSelectOption } from '@/shared/picker/options';
import { SearchableSelect } from '@/shared/picker/SearchableSelect';
import {
  type BankStatementRow,
  canBeChecked,
  chooseLedger,
  isUnresolvedRow,
} from './bank-statement';
import styles from './StatementLines.module.css';

/** The same for all lines. When one of them changes, only that one is drawn anew. */
export interface LineControls {
  ledgers: readonly SearchableSelectOption[];
  modes: readonly string[];
  suspenseId: number;
  /**
   * `by` gets the line as it stands when the change is applied, so an edit does not put back older
   * values of other fields. It has to return a new object: a line altered in place would look
   * unchanged to `memo`.
   */
  change: (row: number, by: (line: BankStatementRow) => BankStatementRow) => void;
  /** Asks Corvel about one line; none for a user without it. */
  match: ((line: BankStatementRow) => void) | undefined;
}

interface StatementLineProps {
  line: BankStatementRow;
  /** Among all lines, for whoever draws those in sight, and measures them. */
  place: number;
  measure: (element: Element | null) => void;
  controls: LineControls;
  isWide: boolean;
  isMatching: boolean;
  /**
   * False while all lines are being matched, which disables the line's own match button.
   */
  canMatch: boolean;
}

/**
 * `memo` compares props by identity, so this saves work only as long as untouched lines,
 * `controls` and `measure` stay the same objects from one drawing to the next.
 */
export const StatementLine = memo(function StatementLine({ isWide, ...props }: StatementLineProps) {
  return isWide ? <TableLine {...props} /> : <CardLine {...props} />;
});

type LineProps = Omit<StatementLineProps, 'isWide'>;

/**
 * Being imported outweighs the status: a line with status "ready" that has been booked yields
 * "imported".
 */
const stateOf = ({ imported, status }: BankStatementRow) => (imported ? 'imported' : status);

function TableLine(props: LineProps) {
  const { line, place, measure } = props;
  const amount = formatAmount(line.amount, 2);
  const isPaid = line.type === 'BCPmt';
  // The virtualizer learns from `data-index` which line an element belongs to, so it must sit on
  // the element that has the ref. `aria-rowindex` counts from 1 and the headings take 1, so place
  // 0 becomes row 2.
  return (
    <tr ref={measure} data-index={place} aria-rowindex={place + 2} data-state={stateOf(line)}>
      <td>
        <CheckBox {...props} />
      </td>
      <td>
        {formatDate(line.date)}
        <small>{`Row ${line.row}`}</small>
      </td>
      <td>
        <div className={styles.text}>{line.narration}</div>
        <Remarks {...props} />
      </td>
      <td className={styles.text}>{line.ref_no || '-'}</td>
      <td className={styles.amount}>{isPaid ? amount : '-'}</td>
      <td className={styles.amount}>{isPaid ? '-' : amount}</td>
      <td>
        <Ledger {...props} />
      </td>
      <td>
        <Mode {...props} />
      </td>
      <td>
        <Remember {...props} />
      </td>
    </tr>
  );
}

function CardLine(props: LineProps) {
  const { line, place, measure } = props;
  const isPaid = line.type === 'BCPmt';
  // Without a reference this is the empty string itself, so the text below simply ends after the
  // row number.
  const reference = line.ref_no && ` · Ref: ${line.ref_no}`;
  return (
    <li ref={measure} data-index={place} data-state={stateOf(line)}>
      <div className={styles.cardHead}>
        <CheckBox {...props} />
        <div className={styles.text}>
          <strong>{line.narration}</strong>
          <small>{`${formatDate(line.date)} · Row ${line.row}${reference}`}</small>
          <Remarks {...props} />
        </div>
        <div className={styles.amount} data-tone={isPaid ? 'danger' : 'success'}>
          {`${isPaid ? '-' : '+'}${plainInr(line.amount, 2)}`}
          <small>{isPaid ? 'Debit' : 'Credit'}</small>
        </div>
      </div>
      <span className="nv-label">Ledger</span>
      <Ledger {...props} />
      <span className="nv-label">Mode</span>
      <Mode {...props} />
      <span className="nv-label">Remember:</span>
      <Remember {...props} />
    </li>
  );
}

/**
 * Locked unless the line is ready and not imported. A duplicate can therefore be ticked only after
 * its status has changed, as it does when a ledger is chosen for it.
 */
function CheckBox({ line, controls }: LineProps) {
  return (
    <input
      type="checkbox"
      className="nv-tick"
      aria-label={`Import row ${line.row}`}
      disabled={!canBeChecked(line)}
      checked={line.checked}
      onChange={({ currentTarget: { checked } }) =>
        controls.change(line.row, (line) => ({ ...line, checked }))
      }
    />
  );
}

function Remarks({ line: { message, imported } }: LineProps) {
  return (
    <>
      {message && <small className={styles.message}>{message}</small>}
      {imported && <Badge tone="success">Imported</Badge>}
    </>
  );
}

/**
 * A choice goes through `chooseLedger`, which empties `source`. The badge, the reasons and the
 * source note then disappear, although `confidence` and `rationale` remain in the line.
 */
function Ledger({ line, controls, isMatching, canMatch }: LineProps) {
  const { ledgers, suspenseId, change, match } = controls;
  const { row, acc_id, source, confidence, rationale, imported } = line;
  // A suggestion that came without a confidence gets no badge and is shown as "Source: ai"
  // instead. With one, 90 and above has the success tone: 95 does, 89 does not.
  const isSuggested = source === 'ai' && confidence !== undefined;
  // Ledger 0 becomes the empty value, so nothing appears chosen. The match button is there only
  // for unresolved lines, and goes once a suggestion or a choice has given the line a ledger other
  // than suspense.
  return (
    <>
      <SearchableSelect
        compact
        aria-label={`Ledger of row ${row}`}
        headerTitle="Select Ledger"
        placeholder="Choose ledger..."
        options={ledgers}
        value={acc_id || ''}
        selectedLabel={`Ledger #${acc_id}`}
        disabled={imported}
        onSelect={(id) => change(row, (line) => chooseLedger(line, Number(id), suspenseId))}
      />
      <div className={styles.origin}>
        {isSuggested && (
          <Badge tone={confidence >= 90 ? 'success' : 'primary'}>{`AI ${confidence}%`}</Badge>
        )}
        {!isSuggested && source && <small>{`Source: ${source}`}</small>}
        {match && !imported && isUnresolvedRow(line, suspenseId) && (
          <button
            type="button"
            className="nv-link"
            aria-label={`Match row ${row} with Corvel`}
            disabled={isMatching || !canMatch}
            onClick={() => match(line)}
          >
            {isMatching ? <IonSpinner name="circular" aria-hidden="true" /> : 'AI'}
          </button>
        )}
      </div>
      {isSuggested && rationale && <small>{rationale}</small>}
    </>
  );
}

/**
 * A mode that is not in the list gets an option of its own, since the select would otherwise show
 * some other mode than the line holds. An empty mode shows as "Select", and the extra option goes
 * once a listed mode is chosen. The explicit `value` keeps a blank at the end of a mode, which the
 * option's text alone would lose.
 */
function Mode({ line: { row, mode, imported }, controls: { modes, change } }: LineProps) {
  return (
    <select
      className="nv-input"
      aria-label={`Mode of row ${row}`}
      disabled={imported}
      value={mode}
      onChange={({ currentTarget: { value } }) => change(row, (line) => ({ ...line, mode: value }))}
    >
      {/* What the service names may be none of its modes. */}
      {!modes.includes(mode) && <option value={mode}>{mode || 'Select'}</option>}
      {modes.map((each) => (
        <option key={each} value={each}>
          {each}
        </option>
      ))}
    </select>
  );
}

/**
 * Tick and keyword are edited apart: clearing the tick keeps the keyword, and typing a keyword
 * sets no tick. Choosing a ledger sets the tick anew, on for a named ledger and off for suspense
 * or none.
 */
function Remember({ line, controls: { change } }: LineProps) {
  const { row, remember, keyword, imported } = line;
  return (
    <div className={styles.remember}>
      <input
        type="checkbox"
        className="nv-tick"
        aria-label={`Remember the ledger of row ${row}`}
        disabled={imported}
        checked={remember}
        onChange={({ currentTarget: { checked } }) =>
          change(row, (line) => ({ ...line, remember: checked }))
        }
      />
      <TextInput
        aria-label={`Keyword of row ${row}`}
        placeholder="Keyword"
        disabled={imported}
        value={keyword}
        change={(text) => change(row, (line) => ({ ...line, keyword: text }))}
      />
    </div>
  );
}

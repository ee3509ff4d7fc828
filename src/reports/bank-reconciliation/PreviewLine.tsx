/*
 * Draws one line of a statement with its amount, its ledger and the rule to be remembered from it.
 * It keeps no state: each edit goes up as a function from the old line to a new one, and the
 * changed line comes back as a prop. Whether the line still needs a ledger decides between the
 * button that asks the assistant and the badge that says it is matched.
 */
import { IonSpinner } from '@ionic/react';
import { memo } from 'react';
import { Badge } from '@/shared/Badge';
import { TextInput } from '@/shared/form/controls';
import { withChosen } from '@/shared/form/options';
import { SearchableSelect } from '@/shared/picker/SearchableSelect';
import { formatInr } from '@/shared/report/formats';
import { Toned } from '@/shared/report/Toned';
import styles from './PreviewLine.module.css';
import { isUnresolved, type StatementPreviewRow, withLedger } from './statement-preview';

/**
 * The function gets the line as it stands when the change is applied, so two quick edits to
 * different fields do not undo each other. It must return a new object, or the memo sees no change
 * and the line is not drawn anew.
 */
export type ChangeLine = (
  rowIndex: number,
  by: (line: StatementPreviewRow) => StatementPreviewRow,
) => void;

interface PreviewLineProps {
  line: StatementPreviewRow;
  ledgers: readonly { value: number; label: string }[];
  /**
   * Concerns this line alone and shows the spinner, while canMatch is false for all lines at once
   * as long as the whole statement is being matched. Either one disables the button.
   */
  isMatching: boolean;
  canMatch: boolean;
  change: ChangeLine;
  match: (line: StatementPreviewRow) => void;
}

/** One line of the statement, and whoever stands behind it. Drawn anew only when it changes. */
export const PreviewLine = memo(function PreviewLine(props: PreviewLineProps) {
  const { line, change } = props;
  const { rowIndex, date, narration, type, amount, mode, checked } = line;
  // Confidence is tested against undefined, not for truth, so a 0 still shows its badge. From 90
  // on the badge has the success tone: 89 is primary, 90 is success.
  const { confidence, rationale, rememberRule, keyword } = line;
  // Any type other than this one is drawn as a receipt.
  const isPaid = type === 'BCPmt';
  // An empty date or mode is filtered out below, so no separator is left without its neighbour.
  const about = [date, isPaid ? 'Payment (Dr)' : 'Receipt (Cr)', mode && `Mode: ${mode}`];
  return (
    <li className={styles.line}>
      <input
        type="checkbox"
        className="nv-tick"
        aria-label={`Mark ${narration}`}
        checked={checked}
        onChange={() => change(rowIndex, (line) => ({ ...line, checked: !checked }))}
      />
      <div className={styles.text}>
        <strong>{narration}</strong>
        <small>{about.filter(Boolean).join(' · ')}</small>
        {rationale && <small>{rationale}</small>}
      </div>
      <div className={styles.amount}>
        <Toned tone={isPaid ? 'danger' : 'success'}>{formatInr(amount)}</Toned>
        {confidence !== undefined && (
          <Badge tone={confidence >= 90 ? 'success' : 'primary'}>{`${confidence}% AI`}</Badge>
        )}
      </div>
      <div className={styles.ledger}>
        <Ledger {...props} />
      </div>
      <div className={styles.rule}>
        <label>
          <input
            type="checkbox"
            className="nv-tick"
            checked={rememberRule}
            onChange={() => change(rowIndex, (line) => ({ ...line, rememberRule: !rememberRule }))}
          />
          Remember rule:
        </label>
        <TextInput
          aria-label={`Keyword of row ${rowIndex + 1}`}
          placeholder="Keyword (min 3 chars)"
          value={keyword}
          change={(keyword) => change(rowIndex, (line) => ({ ...line, keyword }))}
        />
      </div>
    </li>
  );
});

function Ledger({ line, ledgers, isMatching, canMatch, change, match }: PreviewLineProps) {
  const { rowIndex, acc_id, acc_name } = line;
  // Hands on the line's own ledger with the list, as it may lie outside the parties that were
  // read. With id 12 and no name it is labelled Ledger #12; without an id an empty string is
  // passed as the choice. Clearing the picker sends undefined and an empty name back to the line.
  const options = withChosen(ledgers, acc_id ?? '', acc_name || `Ledger #${acc_id}`);
  return (
    <>
      <SearchableSelect
        aria-label={`Ledger of row ${rowIndex + 1}`}
        headerTitle="Select Ledger / Party"
        placeholder="Select Ledger / Party..."
        clearable
        options={options}
        value={acc_id}
        onSelect={(id, option) =>
          change(rowIndex, (line) =>
            withLedger(line, id ? Number(id) : undefined, option?.label ?? ''),
          )
        }
      />
      {isUnresolved(line) ? (
        <button
          type="button"
          className="nv-button"
          disabled={isMatching || !canMatch}
          onClick={() => match(line)}
        >
          {isMatching && <IonSpinner name="circular" aria-hidden="true" />}
          AI Match
        </button>
      ) : (
        <Badge tone="success">Matched</Badge>
      )}
    </>
  );
}

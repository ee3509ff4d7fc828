/*
 * Lists the lines of an entry as cards and opens one editor for both new and existing lines.
 * `useEditedLines` holds which line is being edited and writes the result back through `change`.
 * The editor calls `put` for a finished line and gets the updated lines back, from which it
 * proposes the next one.
 */
import { IonIcon } from '@ionic/react';
import { addOutline } from 'ionicons/icons';
import { useCallback } from 'react';
import type { Party } from '@/core/party';
import { plainInr } from '@/core/rupees';
import { Badge } from '@/shared/Badge';
import { LineCardContent, LineCards } from '@/shared/lines/LineCards';
import { useEditedLines } from '@/shared/lines/use-edited-lines';
import type { RecordRead } from '@/shared/reads';
import styles from './JournalEntryForm.module.css';
import type { JournalValues } from './journal-entry';
import { LedgerLineEditor } from './LedgerLineEditor';
import { type LedgerLine, type LineRules, sideNames } from './ledger-lines';

interface LedgerEntriesProps {
  lines: readonly LedgerLine[];
  rules: LineRules;
  ledgers: RecordRead<Party[]>;
  /**
   * Takes a function of the current values and not finished values, so that a change builds on the
   * newest state.
   */
  change: (by: (values: JournalValues) => Partial<JournalValues>) => void;
}

/** The lines of a journal entry, and the editor that lies over them. */
export function LedgerEntries({ lines, rules, ledgers, change }: LedgerEntriesProps) {
  const { cards, editor, edit, save } = useEditedLines(lines, change);
  // The updated lines are returned at once because the `lines` prop still holds the old ones until
  // the next render.
  const put = (line: LedgerLine) => {
    const next = save(line);
    // Whatever comes after it is a new line.
    edit();
    // When the editor is to close, its `onClose` runs after this function has returned, so the
    // switch to a new line above does not keep it open.
    return next;
  };
  const { places } = rules;
  // Depends on `places` alone, so the cards get the same function until the decimals change. A
  // line without a ledger name is shown by its account id, such as "Ledger #40".
  const content = useCallback(
    ({ ledger_name, acc_id, amount, c_or_d, remark }: LedgerLine) => (
      <LineCardContent name={ledger_name || `Ledger #${acc_id}`} amount={plainInr(amount, places)}>
        <Badge tone={c_or_d === 'CR' ? 'success' : 'danger'}>{sideNames[c_or_d]}</Badge>
        {remark && ` • ${remark}`}
      </LineCardContent>
    ),
    [places],
  );
  return (
    <>
      {lines.length > 0 && <LineCards label="Ledger Entries" {...cards} content={content} />}
      <button
        type="button"
        data-autofocus
        className={`nv-button ${styles.add}`}
        onClick={() => edit()}
      >
        <IonIcon icon={addOutline} aria-hidden="true" />
        Add new line
      </button>
      <LedgerLineEditor {...editor} lines={lines} rules={rules} ledgers={ledgers} onSave={put} />
    </>
  );
}

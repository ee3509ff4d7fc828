/*
 * A sheet for entering or changing one ledger line, which can stay open to take several in a row.
 * The entry is kept twice, as state for drawing and in a ref for reading after a wait. Both ways
 * of saving share one path: wait for a ledger still being created, check the entry, store the line
 * through `onSave`, and then close or start the next line. The save guard runs that path for the
 * buttons and for the sheet itself.
 */
import { useRef, useState } from 'react';
import type { Party } from '@/core/party';
import { notify } from '@/shared/feedback';
import { firstFailure } from '@/shared/form/checks';
import { FormColumns } from '@/shared/form/FormColumns';
import { FormFields, FormSection, focusField } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import type { Field } from '@/shared/form/fields';
import { afresh } from '@/shared/form/opening';
import { refuse } from '@/shared/form/refuse';
import { useSaveGuard } from '@/shared/form/save-guard';
import { dropSecondPress } from '@/shared/keys/second-press';
import { newestWork } from '@/shared/newest-work';
import type { RecordRead } from '@/shared/reads';
import styles from './JournalEntryForm.module.css';
import { LedgerPicker } from './LedgerPicker';
import {
  chooseLedger,
  entryChecks,
  entryOf,
  type LedgerLine,
  type LineEntry,
  type LineRules,
  lineOf,
  newEntry,
  sideNames,
} from './ledger-lines';

interface LedgerLineEditorProps {
  isOpen: boolean;
  onClose: () => void;
  lines: readonly LedgerLine[];
  /** The line to change; none makes new ones. */
  line: LedgerLine | undefined;
  rules: LineRules;
  ledgers: RecordRead<Party[]>;
  /** Answers the lines with this one among them. */
  onSave: (line: LedgerLine) => readonly LedgerLine[];
}

/** Takes the lines of an entry, one after the other. */
export const LedgerLineEditor = afresh(Editor);

/**
 * The ledger is not among these fields because `LedgerPicker` sets several values of the entry at
 * once. The sides offered come from `sideNames`, so the stored value is its key and the label its
 * text.
 */
const fields: readonly Field<LineEntry>[] = [
  {
    kind: 'segment',
    key: 'c_or_d',
    label: 'CR / DR',
    options: Object.entries(sideNames).map(([value, label]) => ({ value, label })),
    width: 'half',
  },
  {
    kind: 'number',
    key: 'amount',
    label: 'Amount',
    required: true,
    placeholder: '0.00',
    signed: true,
    width: 'half',
  },
  { kind: 'text', key: 'remark', label: 'Remark', placeholder: 'Remark...', width: 'full' },
];

function Editor({ isOpen, onClose, lines, line, rules, ledgers, onSave }: LedgerLineEditorProps) {
  const guard = useSaveGuard(isOpen);
  // Held as state since it can change while the sheet is open: after "Save & Add Another" the line
  // that was opened for editing is done with, and the next save must make a new one.
  const [opened, setOpened] = useState(line);
  // An existing line is turned into its editable form; a new one starts from a proposal based on
  // the lines already there.
  const [entry, setEntry] = useState(() => (line ? entryOf(line) : newEntry(lines, rules)));
  // Callbacks that run after an `await` would otherwise see the entry of the render that made
  // them. Write through `keep`, or the ref and the state drift apart.
  const latest = useRef(entry);
  const keep = (next: LineEntry) => {
    latest.current = next;
    setEntry(next);
  };
  // The function itself is passed to `useState`, so it is called once and the same object lasts as
  // long as the editor.
  const [creation] = useState(newestWork);

  const choose = (ledger: Party) => {
    // Only what the ledger determines is replaced; amount and remark typed meanwhile stay.
    keep({ ...latest.current, ...chooseLedger(ledger) });
  };

  /** Checks the line, and adds it to the others. */
  const saveLedgerLine = (goOn: (lines: readonly LedgerLine[]) => void) => async () => {
    // A ledger created from the picker may still be on its way. Saving waits for it and reads the
    // entry only afterwards, so that the new ledger is part of what is checked.
    await creation.settled();
    const entered = latest.current;
    const failed = firstFailure(entryChecks, entered);
    if (failed) {
      void refuse(failed, 'Validation Error');
      return undefined;
    }
    // Storing is handed back as a function for the guard to run, while a refused entry gives
    // `undefined` and stores nothing. `opened` goes along so that `lineOf` can tell a changed line
    // from a new one.
    return () => goOn(onSave(lineOf(entered, opened)));
  };
  const saveAndClose = saveLedgerLine(onClose);
  // The sheet stays open here, so everything that closing would reset is reset by hand: the opened
  // line, the entry and the guard.
  const saveAndAddAnother = saveLedgerLine((lines) => {
    dropSecondPress();
    setOpened(undefined);
    // The proposal is made from the lines just returned, which include the one saved now. The
    // entry just stored goes along as the last one.
    keep(newEntry(lines, rules, latest.current));
    notify('Line added! Enter next entry.', { tone: 'success', duration: 2500 });
    // Without this the guard would stay locked from the save just made, as the sheet does not
    // close and open again.
    guard.unlock();
    focusField('acc_id');
  });

  return (
    <FormSheet
      isOpen={isOpen}
      title={opened ? 'Edit Ledger Entry' : 'Add New Entry'}
      onClose={onClose}
      onSave={saveAndClose}
      saveLabel="Done"
      savesOnEnter
      guard={guard}
    >
      <FormColumns>
        <FormSection title="Ledger Details">
          <LedgerPicker
            ledgers={ledgers}
            line={entry}
            disabled={opened?.lockedAcc ?? false}
            onChoose={choose}
            creation={creation}
          />
        </FormSection>
        <FormSection title="Entry Details">
          <FormFields
            fields={fields}
            values={entry}
            onChange={(key, value) => keep({ ...latest.current, [key]: value })}
          />
          <div className={styles.buttons}>
            <button
              type="button"
              className="nv-button"
              onClick={() => guard.run(saveAndAddAnother)}
            >
              Save & Add Another
            </button>
            <button type="button" className="nv-button" onClick={() => guard.run(saveAndClose)}>
              Save & Close
            </button>
          </div>
        </FormSection>
      </FormColumns>
    </FormSheet>
  );
}

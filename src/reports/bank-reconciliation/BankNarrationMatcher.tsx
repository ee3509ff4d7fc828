/*
 * Turns a chosen statement file into lines, lets each be given a ledger by hand or by the
 * assistant, and saves keywords with their ledgers as rules. The first sheet of the file becomes
 * the preview, and matching and hand edits then replace lines in that one state. Saving sends only
 * the rules drawn from the lines. Whether work is unsaved is told by comparing arrays by identity,
 * so lines must be replaced and never changed in place.
 */
import { IonIcon, IonSpinner } from '@ionic/react';
import { sparklesOutline } from 'ionicons/icons';
import { useCallback, useMemo, useState } from 'react';
import { aiService } from '@/assistant/ai-service';
import { useNarrationMatching } from '@/assistant/use-narration-matching';
import { firstFilled } from '@/core/answers';
import { apiErrorText } from '@/core/failure-text';
import type { JsonRecord } from '@/core/json';
import { FileButton } from '@/shared/FileButton';
import { notify } from '@/shared/feedback';
import { useFirstRows } from '@/shared/first-rows';
import { FormSheet } from '@/shared/form/FormSheet';
import { useSaveGuard } from '@/shared/form/save-guard';
import { useUnsaved } from '@/shared/form/unsaved';
import { newestWork } from '@/shared/newest-work';
import { useCatalogue } from '@/shared/reads';
import { InsteadOfRows } from '@/shared/report/InsteadOfRows';
import { readSpreadsheet } from '@/shared/spreadsheet';
import styles from './BankNarrationMatcher.module.css';
import { type ChangeLine, PreviewLine } from './PreviewLine';
import {
  isUnresolved,
  narrationQuestion,
  readStatementRows,
  rulesToSave,
  type StatementPreview,
  type StatementPreviewRow,
  withSuggestions,
} from './statement-preview';

interface BankNarrationMatcherProps {
  isOpen: boolean;
  onClose: () => void;
  bankAccId: number;
  bankAccName: string;
}

/** Reads a bank's statement here, and teaches the service who stands behind its narrations. */
export function BankNarrationMatcher({
  isOpen,
  onClose,
  bankAccId,
  bankAccName,
}: BankNarrationMatcherProps) {
  const { preview, update, readFile } = useStatementFile();
  const { lines } = preview;
  // Worked out anew from the lines at each draw, so the count on the button falls as soon as a
  // ledger is set, by whichever way.
  const open = lines.filter(isUnresolved);
  const { matchAll, matchOne, isMatchingAll, matchedRow } =
    useNarrationMatching<StatementPreviewRow>({
      isOpen,
      bankId: bankAccId,
      reading: preview.reading,
      questionOf: narrationQuestion,
      // Works on the preview as it stands when the suggestions arrive, not as it was when they
      // were asked for, so edits made in between are not overwritten by an old copy.
      take: (asked, suggestions) =>
        update((current) => withSuggestions(current, asked, suggestions)),
      tell,
      texts,
    });
  // Stays the same function, and lines with another rowIndex stay the same objects, so the memo of
  // the other lines is not upset by it. The array is new even so, which marks the preview as
  // unsaved; reading is carried over untouched.
  const change = useCallback<ChangeLine>(
    (rowIndex, by) =>
      update((current) => ({
        ...current,
        lines: current.lines.map((line) => (line.rowIndex === rowIndex ? by(line) : line)),
      })),
    [update],
  );

  // Names no catalogue while the sheet is closed. One page of 200 is asked for, so a ledger can be
  // set on a line without being in this list.
  const parties = useCatalogue<JsonRecord>(isOpen ? 'parties' : undefined, { per_page: 200 });
  // Kept between draws, because a new list would make every line draw anew at each keystroke in a
  // keyword. A party with id 12 and no name is listed as Ledger #12.
  const ledgers = useMemo(
    () =>
      (parties.data ?? []).map((row) => ({
        value: Number(row.id),
        label: firstFilled(row, ['party_name', 'name']) || `Ledger #${row.id}`,
      })),
    [parties.data],
  );

  const guard = useSaveGuard(isOpen, {
    onFailure: (failure) => tell(apiErrorText(failure, 'Failed to save rules.')),
  });
  // The very array whose rules were saved last. Any later edit makes another array, and the
  // comparison below then counts the lines as unsaved again.
  const [saved, setSaved] = useState<StatementPreview['lines']>();
  // They outlive the sheet, not the screen. As they were read, the file has them.
  useUnsaved(lines.length > 0 && lines !== preview.reading && lines !== saved);
  const saveRules = async () => {
    // Goes over all lines, not only those drawn so far or those ticked.
    const rules = rulesToSave(lines);
    if (rules.length === 0) {
      tell('No rules with keyword (>= 3 chars) and ledger selected.');
      return undefined;
    }
    // One after another: a failure stops the rest.
    for (const { keyword, acc_id } of rules) await aiService.saveBankRule(keyword, acc_id);
    // Reached only when every rule went through. After a failure the lines still count as unsaved,
    // and another try sends all the rules again, also those that had got through. These are the
    // lines as they were when saving began, so an edit made meanwhile stays unsaved.
    setSaved(lines);
    tell(`Saved ${rules.length} narration rule(s) for future imports.`);
    return undefined;
  };

  const { first, more } = useFirstRows(lines);
  return (
    <FormSheet
      isOpen={isOpen}
      onClose={onClose}
      className={styles.sheet}
      title="AI Bank Narration Matcher"
      guard={guard}
      losesNothing
      footer={
        lines.length > 0 && (
          <div className={styles.footer}>
            <button
              type="button"
              className="nv-button nv-primary"
              disabled={guard.locked}
              onClick={() => guard.run(saveRules)}
            >
              {guard.locked ? 'Saving Rules...' : 'Save Remembered Rules'}
            </button>
          </div>
        )
      }
    >
      <div className={styles.head}>
        <div>
          <strong>{bankAccName || `Bank Account #${bankAccId}`}</strong>
          <small>Upload CSV/XLSX statement to resolve UPI/NEFT/RTGS/IMPS narrations</small>
        </div>
        <FileButton accept=".csv,.xlsx,.xls" onChoose={readFile}>
          Upload CSV/XLSX
        </FileButton>
        {open.length > 0 && (
          <button
            type="button"
            className="nv-button"
            disabled={isMatchingAll}
            onClick={() => void matchAll(open)}
          >
            {isMatchingAll ? (
              <IonSpinner name="circular" aria-hidden="true" />
            ) : (
              <IonIcon icon={sparklesOutline} aria-hidden="true" />
            )}
            {`Smart Match All (${open.length})`}
          </button>
        )}
      </div>
      {lines.length === 0 ? (
        <InsteadOfRows text="Upload a bank statement CSV or Excel file to preview and match narrations with Corvel." />
      ) : (
        <ul className={styles.lines}>
          {first.map((line) => (
            <PreviewLine
              key={line.rowIndex}
              line={line}
              ledgers={ledgers}
              isMatching={matchedRow === line.rowIndex}
              canMatch={!isMatchingAll}
              change={change}
              match={matchOne}
            />
          ))}
        </ul>
      )}
      {more}
    </FormSheet>
  );
}

const texts = {
  matched: (count: number) => `Matched ${count} narration(s).`,
  failedAll: 'Batch AI match failed.',
  failedOne: 'AI match failed.',
};

function tell(message: string) {
  notify(message, { duration: 2500 });
}

const noLines: StatementPreview = { reading: undefined, lines: [] };

/** The lines of the file that was chosen last. */
function useStatementFile() {
  const [preview, update] = useState(noLines);
  // Handed over as a function, which React calls only for the first draw. The same object thus
  // sees every file chosen, and can tell the newest reading from an older one that ends later.
  const [work] = useState(newestWork);
  const readFile = (file: File) => {
    // A file that cannot be read also ends in an answer, one with a message and no preview, so
    // both outcomes take the same way below.
    const reading = readSpreadsheet(file).then(
      ([sheet]) => {
        // A file without any sheet gives no rows, and so ends in the message for a file without
        // valid lines.
        const lines = readStatementRows(sheet?.rows ?? []);
        const message = lines.length === 0 ? 'No valid statement rows found in file.' : undefined;
        // Both names hold the same array on purpose: until the first edit lines and reading are
        // identical, and nothing counts as unsaved.
        return { preview: { reading: lines, lines }, message };
      },
      (error: unknown) => ({
        preview: undefined,
        message: apiErrorText(error, 'Failed to parse statement file.'),
      }),
    );
    work.run(reading, ({ preview, message }) => {
      // After a failed reading the former lines stay. A file that was read but held no valid rows
      // does replace them, with an empty list.
      if (preview) update(preview);
      if (message) tell(message);
    });
  };
  return { preview, update, readFile };
}

/*
 * Takes a bank's statement from a chosen file to booked vouchers. The file is posted for a
 * preview, and the answer either asks which column holds what or becomes the statement whose lines
 * the user works on. Selected lines are then confirmed and posted for booking. Reading and booking
 * both run through one guard. When a booking's outcome is not fully known, the file is read again
 * with the mapping that last worked, so that the lines on view come from the service's own answer.
 */
import { useCallback, useRef, useState } from 'react';
import { unwrapData } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { useApp } from '@/core/app-context';
import { toIsoDate } from '@/core/dates';
import { apiErrorText } from '@/core/failure-text';
import { isUnanswered } from '@/core/request-failures';
import { yearHeaders } from '@/shared/code-tables/numbering';
import { confirm, decide } from '@/shared/feedback';
import { firstFailure } from '@/shared/form/checks';
import { tellFailedSave } from '@/shared/form/failed-save';
import { isInOpenYear } from '@/shared/form/open-year';
import { type SaveGuard, useSaveGuard } from '@/shared/form/save-guard';
import { billsChanged } from '../settlement/bills-changed';
import {
  type BankStatementPreview,
  type BankStatementRow,
  bankStatementImportRequest,
  hasOpenChoices,
  importedCount,
  readStatement,
  type Statement,
  selectedRows,
  withChoices,
  withImported,
} from './bank-statement';
import { noticeDuration, tell } from './notices';
import {
  bankStatementPreviewRequest,
  columnChecks,
  mappingOf,
  readColumns,
  type StatementColumns,
  type StatementMapping,
} from './statement-columns';

export interface StatementSource {
  /** The account that it is a statement of. */
  bankId: string;
  bankName: string;
  file?: File | undefined;
}

/** What the user still has to say about a sheet. */
export interface UnknownColumns {
  headers: BankStatementPreview['headers'];
  values: StatementColumns;
}

export interface StatementImport {
  /** Locked while a file is read or lines are booked. */
  guard: SaveGuard;
  source: StatementSource;
  chooseSource: (change: Partial<StatementSource>) => void;
  /**
   * Set while the service cannot read the sheet without help, and cleared by the next reading that
   * yields a statement.
   */
  columns: UnknownColumns | undefined;
  changeColumns: (change: Partial<StatementColumns>) => void;
  statement: Statement | undefined;
  update: (by: (statement: Statement) => Statement) => void;
  /** Some of the lines may have been booked, and it is not known which. */
  isUncertain: boolean;
  /**
   * Reads with the mapping that last led to a statement, or with none if there has been no such
   * reading.
   */
  previewStatement: () => void;
  applyColumnMap: () => void;
  importSelectedRows: () => Promise<void>;
  /** Back to the choice of a file. */
  startOver: () => void;
}

/** Sent all the same, a file that was moved since it was chosen would look like a lost connection. */
async function isStillThere(file: File): Promise<boolean> {
  // Reading a single byte is enough to make the browser open the file, and it rejects when the
  // file is gone. An empty file gives 0 bytes and so counts as not there too.
  const start = file.slice(0, 1).arrayBuffer();
  return start.then(({ byteLength }) => byteLength > 0).catch(() => false);
}

/** The way of a bank's statement from its file to vouchers. */
export function useStatementImport(isOpen: boolean, onImported: () => void): StatementImport {
  const { session } = useApp();
  const headers = yearHeaders(session.financialYear);
  const guard = useSaveGuard(isOpen);
  const [source, setSource] = useState<StatementSource>({ bankId: '', bankName: '' });
  const { bankId, bankName, file } = source;
  const [columns, setColumns] = useState<UnknownColumns>();
  // Kept only once a reading with it has succeeded, because the reading that follows an uncertain
  // booking relies on it.
  const [mapping, setMapping] = useState<StatementMapping>();
  const [statement, setStatement] = useState<Statement>();
  const [isUncertain, setUncertain] = useState(false);

  // Works on the statement as it is when the change is applied, not as it was at some render, so
  // answers that arrive late do not undo newer edits. Without a statement it changes nothing.
  const update = useCallback(
    (by: (statement: Statement) => Statement) => setStatement((current) => current && by(current)),
    [],
  );

  // Tells a failed request here instead of throwing it on, so a caller that awaits this gets no
  // word of whether a statement came of it.
  const readFile = async (mapping?: StatementMapping) => {
    if (!file) return;
    if (!(await isStillThere(file))) {
      tell(`${file.name} cannot be read any more. Please choose it again.`, 'danger');
      return;
    }
    try {
      const request = bankStatementPreviewRequest(bankId, file, mapping);
      const answer = await apiClient.post('payments/import/preview', request, { headers });
      const preview = unwrapData<BankStatementPreview | null>(answer) ?? {};
      if (preview.needMapping) {
        // The mapping just tried is not stored, and a statement that is already open stays as it
        // is until the columns are settled.
        setColumns({ headers: preview.headers, values: readColumns(preview) });
        return;
      }
      const fresh = readStatement(preview, bankName);
      setColumns(undefined);
      setMapping(mapping);
      // On a repeated reading the earlier statement is handed along, so that what the user chose
      // on its lines can be carried over; a first reading stands by itself.
      setStatement((before) => (before ? withChoices(fresh, before) : fresh));
      // Cleared only here, after a fresh answer. If the reading that follows an uncertain booking
      // fails, the doubt remains.
      setUncertain(false);
    } catch (failure) {
      tell(apiErrorText(failure, 'Failed to preview bank statement.'), 'danger');
    }
  };

  // Posts the lines and compares the count in the answer with the number sent. With 5 sent and 5
  // created they are marked as imported; with 3 created, or with no answer at all, nothing is
  // marked and the file is read again instead.
  const book = async (rows: readonly BankStatementRow[]) => {
    // Worked out beforehand, since the statement seen in this function stays that of its render
    // even after the update below.
    const open = statement && withImported(statement, rows);
    try {
      const request = bankStatementImportRequest(bankId, rows);
      const answer = await apiClient.post('payments/import', request, { headers });
      const created = importedCount(answer, rows.length);
      if (created >= rows.length) {
        update((current) => withImported(current, rows));
        tell(`Successfully created ${created} voucher(s).`, 'success');
        booked();
        return open && hasOpenChoices(open) ? undefined : guard.unlock;
      }
      tell(`Created ${created} of ${rows.length} voucher(s).`, 'warning');
    } catch (failure) {
      tellFailedSave(failure, {
        fallback: 'Failed to import vouchers.',
        title: 'Bank Statement Import',
        refusal: 'notice',
        notice: noticeDuration,
      });
      // A refusal that did arrive ends here, with the lines left as they were. Without an answer
      // they may have been booked, so the case goes on like a partial count.
      if (!isUnanswered(failure)) return undefined;
    }
    // The service alone knows which of the lines are booked.
    setUncertain(true);
    booked();
    // Awaited, so that the guarded work is not over before the new reading is.
    await readFile(mapping);
    return undefined;
  };

  // Runs after an uncertain outcome as well, because some vouchers may exist by then.
  const booked = () => {
    void billsChanged();
    onImported();
  };

  const run = (work: () => Promise<void>) =>
    guard.run(async () => {
      await work();
      return undefined;
    });

  // A ref changes at once, whereas a state would still show its old value to a second click before
  // the next render.
  const isAsking = useRef(false);
  /** The lines that are to be booked. All of them go into the open year, whatever they are dated. */
  const rowsToBook = async (rows: readonly BankStatementRow[]) => {
    const count = rows.length;
    // A line whose date comes out as an empty text is counted as within the year, so it does not
    // raise the question about the open books.
    const ofYear = rows.filter(({ date }) => {
      const day = toIsoDate(date);
      return day === '' || isInOpenYear(day, session);
    });
    if (ofYear.length === count) {
      const message = `Create ${count} voucher(s) from the selected lines?`;
      return (await confirm({ title: 'Confirm Import', message, action: 'Import' })) ? rows : [];
    }
    // With 10 lines of which 3 lie outside, the message says 3 of 10 and the choices are to import
    // 7 alone or all 10. When none lies inside, the middle choice is left out.
    const answer = await decide({
      title: 'Outside the Open Books',
      message: `${count - ofYear.length} of ${count} line(s) do not lie in the open books of ${session.financialYear}.`,
      other: ofYear.length > 0 ? `Import ${ofYear.length} Alone` : undefined,
      action: `Import All ${count}`,
      danger: true,
    });
    // Whatever is neither of the two choices books nothing.
    return answer === 'confirm' ? rows : answer === 'other' ? ofYear : [];
  };

  return {
    guard,
    source,
    chooseSource: (change) => setSource((current) => ({ ...current, ...change })),
    columns,
    changeColumns: (change) =>
      setColumns((current) => current && { ...current, values: { ...current.values, ...change } }),
    statement,
    update,
    isUncertain,
    previewStatement: () => run(() => readFile(mapping)),
    applyColumnMap() {
      if (!columns) return;
      // Checked before anything is sent: without a date and a narration column the user gets a
      // warning and no request is made.
      const failed = firstFailure(columnChecks, columns.values);
      if (failed) tell(failed.message, 'warning');
      else run(() => readFile(mappingOf(columns.values)));
    },
    async importSelectedRows() {
      // A second question, once answered, would book the same lines again.
      if (isAsking.current) return;
      isAsking.current = true;
      // The mark is taken back in finally, so a question that fails does not block later imports.
      const rows = await rowsToBook(selectedRows(statement?.rows ?? [])).finally(() => {
        isAsking.current = false;
      });
      // An empty list means that the user declined. The guard is entered only now, not while the
      // question is open.
      if (rows.length > 0) guard.run(() => book(rows));
    },
    startOver() {
      // The account is kept and the file dropped, since the new source has no file in it.
      setSource({ bankId, bankName });
      setColumns(undefined);
      setStatement(undefined);
      setMapping(undefined);
    },
  };
}

/*
 * Holds the clearance dates and ticks that a user enters for the entries of one account, and saves
 * the dates together. Single lines and the toolbar change the same state through enter and tick. A
 * save first looks for bad dates, asks for consent, sends the dates, lays them over the answer at
 * hand and then reads the report again. The area stays locked until that reading is done. A new
 * answer drops the ticks, while a new reading drops the dates as well.
 */
import { type ReactNode, useCallback, useRef, useState } from 'react';
import { confirm, notify, type Tone } from '@/shared/feedback';
import { tellFailedSave } from '@/shared/form/failed-save';
import { useSaveGuard } from '@/shared/form/save-guard';
import { complainOfDateIn } from '@/shared/form/typed-date';
import { useUnsaved } from '@/shared/form/unsaved';
import type { ReportControls } from '@/shared/report/report-controls';
import { BankBalances } from './BankBalances';
import { BankEntries, type EntryControls } from './BankEntries';
import type { BankReconciliation } from './bank-entries';
import styles from './Clearance.module.css';
import {
  type ClearanceDates,
  datesAsSent,
  datesRefusal,
  idOf,
  saveBankReconciliation,
  withDates,
  withSavedDates,
} from './clearance-dates';

interface ClearanceProps
  extends Pick<
    ReportControls<unknown, BankReconciliation, unknown>,
    'reading' | 'amend' | 'entryPlace'
  > {
  /** The account that the entries belong to, whichever the filters name by now. */
  bankId: string;
  /**
   * Compared by identity further down: another object counts as a new answer, even with equal
   * rows.
   */
  answer: BankReconciliation;
  readAgain: () => Promise<void>;
  /** Stands in the place of entries. */
  empty: ReactNode;
}

/** Where clearance dates are entered, and saved all at once. */
export function Clearance({
  bankId,
  answer,
  reading,
  amend,
  entryPlace,
  readAgain,
  empty,
}: ClearanceProps) {
  const { rows, summary } = answer;
  const { dates, ticked, enter, tick, forget } = useEntered(answer, reading);
  useUnsaved(dates.size > 0, entryPlace);
  // Entries and not ids, since enter needs their voucher dates. Being filtered from the rows, they
  // can be counted against them for the Select All box.
  const selected = rows.filter((row) => ticked.has(idOf(row)));
  const area = useRef<HTMLDivElement>(null);
  const guard = useSaveGuard(true, {
    onFailure: (failure) =>
      tellFailedSave(failure, {
        fallback: 'Failed to save clearance dates.',
        title: 'Save Clearance Dates',
        refusal: 'notice',
        notice: noticeDuration,
      }),
  });

  const save = async () => {
    // The fields themselves are looked at first. Text that is no date was entered as the bank's
    // own date, so the map of dates does not show it, and saving would pass over it in silence.
    const refusal = complainOfDateIn(area.current) ?? datesRefusal(dates, rows);
    if (refusal) {
      tell(refusal, 'danger');
      return;
    }
    const isSure = await confirm({
      title: 'Save Clearance Dates',
      message: `Update clearance date for ${dates.size} entry(ies)?`,
      action: 'Save',
    });
    if (!isSure) return;
    guard.run(async () => {
      const { updated } = await saveBankReconciliation(bankId, datesAsSent(dates));
      // With 3 dates sent and 2 updated, the tone is a warning and the dates are not laid over the
      // answer, because the count does not tell which 2 were taken. With 3 updated, all of them
      // are known to stand.
      const areAllSaved = updated >= dates.size;
      const tone = areAllSaved ? 'success' : 'warning';
      tell(`Updated ${updated} reconciliation entry(ies).`, tone);
      return async () => {
        // Should the reading fail, what has been saved must not look like a change.
        if (areAllSaved) {
          forget();
          amend((saved) => withSavedDates(saved, dates));
        }
        // Unlocks only after the new reading, as a date entered before it would be lost with the
        // old state.
        await readAgain();
        guard.unlock();
      };
    });
  };

  return (
    // Whatever was entered meanwhile would go with the new reading that follows a save.
    <div ref={area} className={styles.clearance} inert={guard.locked}>
      <BankBalances summary={summary} />
      <div className={styles.toolbar}>
        <label>
          <input
            type="checkbox"
            className="nv-tick"
            disabled={rows.length === 0}
            checked={rows.length > 0 && selected.length === rows.length}
            onChange={({ currentTarget }) => tick(rows, currentTarget.checked)}
          />
          {`Select All (${selected.length}/${rows.length})`}
        </label>
        <button
          type="button"
          className="nv-button"
          disabled={selected.length === 0}
          onClick={() => enter(selected, ({ trans_date }) => trans_date)}
        >
          Set Selected = Voucher Date
        </button>
        <button
          type="button"
          className="nv-button"
          disabled={selected.length === 0}
          onClick={() => enter(selected, () => '')}
        >
          Un-reconcile Selected
        </button>
        <button
          type="button"
          className="nv-button nv-primary"
          disabled={guard.locked || dates.size === 0}
          onClick={save}
        >
          {guard.locked
            ? 'Saving...'
            : `Save Clearance Dates${dates.size > 0 ? ` (${dates.size})` : ''}`}
        </button>
      </div>
      {rows.length > 0 ? (
        <BankEntries rows={rows} dates={dates} ticked={ticked} enter={enter} tick={tick} />
      ) : (
        empty
      )}
    </div>
  );
}

/**
 * Shared by the notices here and the one for a failed save, so that they stay equally long.
 */
const noticeDuration = 2600;

function tell(message: string, tone: Tone) {
  notify(message, { tone, duration: noticeDuration });
}

interface Entered {
  answer: BankReconciliation;
  /**
   * Tells a mere search from a report that was read anew: the answer changes in both cases, this
   * only in the second.
   */
  reading: number | undefined;
  dates: ClearanceDates;
  /** The ids of entries. */
  ticked: ReadonlySet<string>;
}

/** What was done to the entries. Dates outlive a search: one entry is looked up after the other. */
function useEntered(answer: BankReconciliation, reading: number | undefined) {
  const fresh: Entered = { answer, reading, dates: new Map(), ticked: new Set() };
  const [entered, set] = useState(fresh);
  // Setting state while drawing makes React draw again at once, before anything of the old entries
  // is shown. The new state holds the new answer, so the condition is false the second time and
  // the loop ends.
  if (entered.answer !== answer) {
    // Ticks go in either case, so that no entry out of sight stays selected. Dates entered for 2
    // entries survive a search that shows neither, and are still counted and sent.
    set(entered.reading === reading ? { ...fresh, dates: entered.dates } : fresh);
  }
  // Builds on the state before it and so depends on nothing, which keeps it the same function for
  // the memo of the lines. The same holds for tick.
  const enter = useCallback<EntryControls['enter']>(
    (entries, dateOf) =>
      set((before) => ({ ...before, dates: withDates(before.dates, entries, dateOf) })),
    [],
  );
  const tick = useCallback<EntryControls['tick']>(
    (entries, isTicked) =>
      set((before) => {
        // A copy, as the old set belongs to the former state and React would not notice a change
        // inside it. Adding or deleting twice does no harm, so repeated entries are fine.
        const ticked = new Set(before.ticked);
        for (const entry of entries) {
          if (isTicked) ticked.add(idOf(entry));
          else ticked.delete(idOf(entry));
        }
        return { ...before, ticked };
      }),
    [],
  );
  const forget = () => set((before) => ({ ...before, dates: new Map() }));
  return { ...entered, enter, tick, forget };
}

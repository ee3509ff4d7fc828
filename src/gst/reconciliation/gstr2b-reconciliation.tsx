/*
 * Shows the GSTR-2B reconciliation: controls for a new run, the saved runs, and three views of the
 * selected one. The selected id comes from `useSavedRuns` and goes with the filter into
 * `useRunLines`, whose result feeds the status chips and the tabs for lines and suppliers. The ITC
 * tab gets only a period and whether there is a run. Filter, remark, tab and entered inputs are
 * held by the screen and handed down, so they outlast the tab that uses them. Both dialogs are
 * opened by state kept here as well.
 */
import { IonPage } from '@ionic/react';
import { refreshOutline, sparklesOutline } from 'ionicons/icons';
import { useState } from 'react';
import { useApp } from '@/core/app-context';
import { getFinancialYearRange } from '@/core/financial-years';
import type { RecordId } from '@/core/record-id';
import { FailedRead } from '@/shared/FailedRead';
import { IconButton } from '@/shared/IconButton';
import type { ReadAgain } from '@/shared/repeated-read';
import { HeaderButton } from '@/shared/report/HeaderButton';
import { ReportHeader } from '@/shared/report/ReportHeader';
import { ReportSkeleton } from '@/shared/report/ReportSkeleton';
import { ViewModeToggle } from '@/shared/report/ViewModeToggle';
import { useIsWideWindow } from '@/shared/wide-window';
import { getCurrentMonthRange, normaliseReturnPeriod } from '../return-periods';
import { Gstr2bFuzzyMatchModal } from './Gstr2bFuzzyMatchModal';
import styles from './Gstr2bReconciliation.module.css';
import { ItcTab } from './ItcTab';
import { LinesTab, noFilter } from './LinesTab';
import { failureOf } from './ReadContent';
import { ReconPage } from './ReconPage';
import { RunControls } from './RunControls';
import { booksFrom, type RunInputs, usualTolerance } from './run-requests';
import { SavedRunsBar } from './SavedRunsBar';
import { StatusChips } from './StatusChips';
import { SuppliersTab } from './SuppliersTab';
import { useRunLines } from './use-run-lines';
import { useSavedRuns } from './use-saved-runs';
import { VendorFollowupModal } from './VendorFollowupModal';

/**
 * The order is that of the radio buttons. `as const` keeps the values literal, and `ReconViewTab`
 * is derived from them; a new entry also needs its own branch in the rendering below, or its tab
 * stays blank.
 */
const reconViewTabs = [
  { value: 'lines', label: 'Reconciliation' },
  { value: 'suppliers', label: 'Supplier Summary' },
  { value: 'itc', label: 'ITC Reconciliation' },
] as const;

type ReconViewTab = (typeof reconViewTabs)[number]['value'];

/** The purchase books beside what the suppliers have filed, and the tax credit that is due. */
export default function Gstr2bReconciliationScreen() {
  const [inputs, enter] = useRunInputs();
  const saved = useSavedRuns();
  const { selectedId } = saved;
  const [filter, setFilter] = useState(noFilter);
  const run = useRunLines(selectedId, filter);
  // Kept here and not in `LinesTab`, which is unmounted as soon as another tab is chosen; what was
  // typed would be lost with it.
  const [remark, setRemark] = useState('');
  const [tab, setTab] = useState<ReconViewTab>('lines');
  // A counter that is part of the key of `ItcTab`. Raising it from 0 to 1 makes React mount the
  // tab anew, which discards its state.
  const [statement, setStatement] = useState(0);
  const { hasAiTaskAccess } = useApp();
  const [isMatching, setMatching] = useState(false);
  // The line whose supplier is to be written to; undefined keeps the dialog closed.
  const [followedUp, followUp] = useState<RecordId>();

  const refresh = (options?: ReadAgain) => {
    // On the ITC tab only the statement is renewed. After a failed read of the runs that is not
    // enough, so the runs and lines are read again there too.
    if (tab === 'itc' && !saved.error) setStatement(statement + 1);
    else {
      saved.loadReconRuns(options);
      run.loadReconLines();
    }
  };
  const showStatus = (status: string) => {
    // The new filter is built once and handed to `loadReconLines` directly, because `setFilter`
    // shows only in the next render and `run` still holds the filter of this one.
    const next = { ...filter, status };
    setFilter(next);
    setTab('lines');
    run.loadReconLines(next);
  };
  const period = normaliseReturnPeriod(saved.selected?.return_period, inputs.period);

  const isWide = useIsWideWindow();
  // One element for both layouts. When the window changes between wide and narrow it moves to
  // another place in the tree and is mounted anew; the inputs survive because they live in this
  // component.
  const newRun = <RunControls inputs={inputs} enter={enter} onCreated={saved.showNew} />;

  return (
    <IonPage>
      <ReportHeader title="GSTR-2B Reconciliation" backPath="/reports/gst">
        {hasAiTaskAccess('GST_AUDIT') && (
          <HeaderButton
            text="AI Fuzzy Match"
            icon={sparklesOutline}
            disabled={!selectedId}
            onClick={() => setMatching(true)}
          />
        )}
        <ViewModeToggle />
        <IconButton icon={refreshOutline} label="Refresh" onClick={() => refresh()} />
      </ReportHeader>
      <ReconPage onPull={() => refresh({ quietly: true })}>
        {isWide ? (
          newRun
        ) : (
          // The lines are not to be looked for below it.
          <details className={styles.newRun} open={!saved.isLoading && !selectedId}>
            <summary>New run</summary>
            {newRun}
          </details>
        )}
        <SavedRunsBar saved={saved} run={run} />
        <StatusChips
          key={selectedId}
          summary={run.answer?.summary}
          status={filter.status}
          choose={showStatus}
        />
        <div className={`nv-segment ${styles.tabs}`} role="radiogroup" aria-label="View">
          {reconViewTabs.map(({ value, label }) => (
            <label key={value}>
              <input
                type="radio"
                name="recon-view"
                checked={value === tab}
                onChange={() => setTab(value)}
              />
              <span>{label}</span>
            </label>
          ))}
        </div>
        {saved.error && (
          <FailedRead error={saved.error} again={() => saved.loadReconRuns()}>
            {failureOf(saved.error, 'Failed to load reconciliation runs.')}
          </FailedRead>
        )}
        {saved.isLoading ? (
          <ReportSkeleton />
        ) : (
          (!saved.error || selectedId) && (
            <>
              {tab === 'lines' && (
                <LinesTab
                  runId={selectedId}
                  {...{ run, filter, setFilter, remark, setRemark, followUp }}
                />
              )}
              {tab === 'suppliers' && <SuppliersTab run={run} />}
              {tab === 'itc' && (
                <ItcTab key={`${selectedId} ${statement}`} period={period} hasRun={!!selectedId} />
              )}
            </>
          )
        )}
      </ReconPage>
      <Gstr2bFuzzyMatchModal
        isOpen={isMatching}
        onClose={() => setMatching(false)}
        runId={Number(selectedId) || 0}
        onLinked={() => {
          // A link changes two lines of the run, so its lines are marked as changed before the
          // list of runs is read again.
          run.linesChanged(selectedId);
          saved.loadReconRuns({ quietly: true });
        }}
      />
      <VendorFollowupModal
        isOpen={followedUp !== undefined}
        onClose={() => followUp(undefined)}
        lineId={followedUp}
      />
    </IonPage>
  );
}

/**
 * `from_date` is declared anew so that undefined can mean that no day was entered. An emptied
 * field is an empty text, which counts as entered and is not replaced by the default.
 */
interface EnteredInputs extends Omit<RunInputs, 'from_date'> {
  fyStart: string;
  /** None until the user enters one. */
  from_date: string | undefined;
  /** The period for which that was. */
  enteredFor: string;
}

/**
 * The books count from the first day of the open year, until another day is entered. For a period that ends
 * before that day they count from an earlier one.
 */
function useRunInputs() {
  const { firms, firmId, financialYear } = useApp().session;
  const { fyStart } = getFinancialYearRange(firms, firmId, financialYear);
  // The function runs only on mount, so the current month is just the starting value and does not
  // overwrite a period chosen later.
  const [entered, setEntered] = useState<EnteredInputs>(() => {
    const { period } = getCurrentMonthRange();
    const none = { from_date: undefined, enteredFor: '' };
    return { fyStart, period, ...none, tolerance: usualTolerance };
  });
  // Set during the render, so React renders again at once instead of first showing the day of the
  // former year. The condition is false the next time because `fyStart` is stored too; without
  // that it would loop. Period and tolerance are kept.
  if (entered.fyStart !== fyStart) setEntered({ ...entered, fyStart, from_date: undefined });
  // Builds on the previous state, so that several calls in a row all count. `enteredFor` takes the
  // period from before the change and is touched only when a day is among the changes.
  const enter = (changes: Partial<RunInputs>) =>
    setEntered((before) => ({
      ...before,
      ...changes,
      ...(changes.from_date !== undefined && { enteredFor: before.period }),
    }));
  const { period, tolerance, from_date: day, enteredFor } = entered;
  // An entered day stands for its own period, and for another as long as `booksFrom` would not
  // move it. 2026-04-01 entered for 2026-04 gives way when the period becomes 2026-03, since the
  // books then have to begin on 2025-04-01; 2025-06-15 stays. The day is not erased, so returning
  // to 2026-04 brings it back.
  const stands = day !== undefined && (period === enteredFor || booksFrom(day, period) === day);
  const from_date = stands ? day : booksFrom(fyStart, period);
  return [{ period, from_date, tolerance }, enter] as const;
}

/*
 * Lists the lines of one run and lets the user accept, ignore, restore or link them. The run id
 * comes from the route; `useRunLines` supplies the lines and the ticked ids for the chosen status,
 * and the search narrows the loaded lines on the screen alone. A button goes through `apply`,
 * which has `lineOperation` build the request, posts it and then reports the lines as changed.
 * Linking by hand runs in a sheet of its own that ends in the same report.
 */
import { IonFooter, IonPage } from '@ionic/react';
import { linkOutline, refreshOutline } from 'ionicons/icons';
import { useMemo, useState } from 'react';
import { useParams } from 'react-router';
import { formatDate } from '@/core/dates';
import { apiErrorText } from '@/core/failure-text';
import { finding } from '@/core/typed-text';
import { Badge } from '@/shared/Badge';
import { notify } from '@/shared/feedback';
import { useSaveGuard } from '@/shared/form/save-guard';
import { IconButton } from '@/shared/IconButton';
import { noticeDuration } from '@/shared/report/export-csv';
import { FigureList } from '@/shared/report/FigureList';
import { formatInr } from '@/shared/report/formats';
import { HeaderButton } from '@/shared/report/HeaderButton';
import { InsteadOfRows } from '@/shared/report/InsteadOfRows';
import { ReportHeader } from '@/shared/report/ReportHeader';
import { ReportSearchField } from '@/shared/report/ReportSearchField';
import { ViewModeToggle } from '@/shared/report/ViewModeToggle';
import { postReconLineAction } from '../gst-api';
import { type LineColumn, LineRows } from './LineRows';
import bars from './line-bars.module.css';
import { type LineOperation, lineOperation } from './line-operations';
import { ManualLinkSheet } from './ManualLinkSheet';
import { ReadContent } from './ReadContent';
import lineStyles from './ReconLine.module.css';
import { ReconPage } from './ReconPage';
import type { ReconLine } from './records';
import { runLineStatusColor, runLinesStatusTabs } from './run-line-status';
import chips from './StatusChips.module.css';
import { useRunLines } from './use-run-lines';

/** The lines of one run, known by its address alone. */
export default function ReconRunLinesScreen() {
  const { runId = '' } = useParams();
  // The key makes another run a new screen, so that status, search text and the open sheet of the
  // former run do not carry over.
  return <RunLinesScreen key={runId} runId={runId} />;
}

/**
 * Outside the component, so that the search field gets the same object in each render.
 */
const search = { placeholder: 'Search party, GSTIN or invoice no...' };

function RunLinesScreen({ runId }: { runId: string }) {
  const [status, setStatus] = useState('');
  // The status goes to the hook as part of its filter, while the search text does not: typing
  // leaves the hook's filter as it is.
  const run = useRunLines(runId, { status });
  const { lines, ticked, tick } = run;
  const [text, setText] = useState('');
  // Filters what is already loaded, and again only when the lines or the text change.
  const shown = useMemo(() => linesWith(lines, text), [lines, text]);
  const [isLinking, setLinking] = useState(false);
  // Its `locked` flag disables the action buttons, and a failed action is told in a notice with
  // the text of the failure, or "Action failed." for want of one.
  const guard = useSaveGuard(true, {
    onFailure: (failure) =>
      notify(apiErrorText(failure, 'Action failed.'), { tone: 'danger', duration: noticeDuration }),
  });

  const apply = (op: LineOperation) => {
    // Gets all loaded lines and not just those found, so a ticked line that the search hides is
    // still part of the operation. No remark is passed, hence "ignore" is sent without one from
    // this screen.
    const operation = lineOperation(op, ticked, lines);
    // Nothing to send when no line is ticked. Accept, ignore and restore are shown only with a
    // selection, and "acceptMatched" needs none.
    if (!operation) return;
    guard.run(async () => {
      // Awaited before the notice and the change report; if the request fails, neither of them
      // happens.
      await postReconLineAction(runId, operation);
      notify(`Action "${op}" completed.`, { tone: 'success', duration: noticeDuration });
      run.linesChanged(runId);
      return undefined;
    });
  };
  // A function that returns the element, not a component. A component defined in here would be a
  // new type in every render, and React would mount its button anew each time.
  const button = (op: LineOperation, label: string) => (
    <button type="button" className="nv-button" disabled={guard.locked} onClick={() => apply(op)}>
      {label}
    </button>
  );

  return (
    <IonPage>
      <ReportHeader title={`Run #${runId} Lines`} backPath="/reports/gst/reconciliation">
        <HeaderButton text="Manual Link" icon={linkOutline} onClick={() => setLinking(true)} />
        <ViewModeToggle />
        <IconButton icon={refreshOutline} label="Refresh" onClick={() => run.loadReconLines()} />
      </ReportHeader>
      <ReconPage onPull={() => run.linesChanged(runId)}>
        {/* biome-ignore lint/a11y/useSemanticElements: a fieldset does not wrap its buttons. */}
        <div role="group" aria-label="Status" className={chips.chips}>
          {runLinesStatusTabs.map(({ key, label }) => (
            <button
              key={key}
              type="button"
              className="nv-chip"
              aria-pressed={key === status}
              onClick={() => {
                // The status is set for the next render and also passed to the read below, since
                // `run` in this handler still belongs to the status before the click.
                setStatus(key);
                run.loadReconLines({ status: key });
              }}
            >
              {label}
            </button>
          ))}
        </div>
        <div className={bars.filter}>
          <ReportSearchField search={search} filters={undefined} apply={setText} />
          {button('acceptMatched', 'Accept All Matched')}
        </div>
        <ReadContent
          {...run}
          data={run.answer}
          again={() => run.loadReconLines()}
          failed="Failed to load reconciliation lines."
        >
          {() =>
            shown.length === 0 ? (
              <InsteadOfRows text="No reconciliation lines found." />
            ) : (
              <LineRows lines={shown} {...{ ticked, tick, columns, cells, card }} />
            )
          }
        </ReadContent>
      </ReconPage>
      {ticked.size > 0 && (
        <IonFooter className={bars.selection}>
          <span role="status">{`${ticked.size} selected`}</span>
          {button('accept', 'Accept')}
          {button('ignore', 'Ignore')}
          {button('restore', 'Restore')}
        </IonFooter>
      )}
      <ManualLinkSheet
        isOpen={isLinking}
        onClose={() => setLinking(false)}
        runId={runId}
        lines={lines}
        onLinked={() => run.linesChanged(runId)}
      />
    </IonPage>
  );
}

/**
 * Keeps the order of the lines. Only the name, the GSTIN and the invoice number are searched, so
 * an amount, a date or a status finds nothing.
 */
function linesWith(lines: readonly ReconLine[], text: string): readonly ReconLine[] {
  const isFound = finding(text);
  return lines.filter(({ party_name, gstin, invoice_no }) =>
    isFound([party_name, gstin, invoice_no]),
  );
}

/**
 * Has to match `cells` in number and order: five titles for five cells, with widths that add up to
 * 100%. `isNumeric` goes with the cells marked `data-numeric`.
 */
const columns: readonly LineColumn[] = [
  { title: 'Party / GSTIN', width: '30%' },
  { title: 'Invoice No. & Date', width: '22%' },
  { title: 'Portal Amt', width: '14%', isNumeric: true },
  { title: 'Books Amt', width: '14%', isNumeric: true },
  { title: 'Status', width: '20%' },
];

/**
 * The row for the table view. A missing text is empty, not undefined, which is why `||` and not
 * `??` puts the dash.
 */
const cells = (line: ReconLine) => (
  <>
    <td>
      {line.party_name || '-'}
      <small>{line.gstin || '-'}</small>
    </td>
    <td>
      {line.invoice_no || '-'}
      <small>{formatDate(line.invoice_date)}</small>
    </td>
    <td data-numeric>{formatInr(line.portal_amount)}</td>
    <td data-numeric>{formatInr(line.books_amount)}</td>
    <td>
      <Status line={line} />
    </td>
  </>
);

/**
 * The same facts as in `cells`, for the view with cards; a figure added to one has to be added to
 * the other by hand.
 */
const card = (line: ReconLine) => (
  <div className={lineStyles.card}>
    <div>
      <strong>{line.party_name || '-'}</strong>
      <small>{`${line.invoice_no || '-'} • ${formatDate(line.invoice_date)}`}</small>
    </div>
    <div className={lineStyles.marks}>
      <Status line={line} />
    </div>
    <FigureList
      figures={[
        { label: 'Portal Amt', value: formatInr(line.portal_amount) },
        { label: 'Books Amt', value: formatInr(line.books_amount) },
      ]}
    />
  </div>
);

/**
 * The colour is chosen from the status as the service sent it, and an empty one shows a dash.
 */
function Status({ line: { status } }: { line: ReconLine }) {
  return <Badge tone={runLineStatusColor(status)}>{status || '-'}</Badge>;
}

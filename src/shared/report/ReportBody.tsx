/*
 * Draws a loaded answer as cards or as a table, whichever the view mode asks for, and a text
 * instead when no row is left. The report's description supplies columns, cells, cards and
 * targets, and is called here with what is shown. A press goes from the row to its opener, which
 * has asked leadsTo for a target and now runs it or navigates there.
 */
import { useMemo } from 'react';
import { useNavigate } from 'react-router';
import { useApp } from '@/core/app-context';
import { dropSecondPress } from '../keys/second-press';
import { InsteadOfRows } from './InsteadOfRows';
import styles from './ReportBody.module.css';
import { ReportCards } from './ReportCards';
import type { ReportBodyProps } from './report-controls';
import type { ReportDescription } from './report-description';
import { ReportDataTable } from './table/ReportDataTable';
import { useReportViewMode } from './view-mode';

interface Props<Filters extends object, Answer, Row extends object>
  extends Pick<ReportBodyProps<Filters, Answer, Row>, 'shown' | 'reload'> {
  report: ReportDescription<Filters, Answer, Row>;
}

/** The rows of a report as a table or as cards, or why there are none. */
export function ReportBody<Filters extends object, Answer, Row extends object>({
  report,
  shown,
  reload,
}: Props<Filters, Answer, Row>) {
  const { isTableView } = useReportViewMode();
  const openerOf = useRowOpener(report, shown);
  const { answer, filters: asked, rows } = shown;
  // Built anew only when the report or what is shown changes, not when the view mode does.
  const table = useMemo(() => report.table(shown), [report, shown]);
  // These depend on the answer and its filters, not on the rows. When only the rows of shown
  // change, both keep their identity, and linesOf is not worked out again.
  const { cellsOf, linesOf } = useMemo(() => {
    const { cells } = report;
    const loaded = { answer, filters: asked };
    return {
      cellsOf: cells && ((row: Row) => cells(row, loaded)),
      linesOf: report.linesOf?.(loaded),
    };
  }, [report, answer, asked]);
  const isEmpty = rows.length === 0;
  // The table gets a row handler only if at least one column is clickable; without columns of its
  // own it gets none. Cards do not look at this and ask openerOf alone.
  const leadsOn = openerOf && table.columns?.some(({ clickable }) => clickable);

  return (
    <>
      {isEmpty && <EmptyReport report={report} shown={shown} />}
      {!isEmpty && !isTableView && (
        <ReportCards
          rows={rows}
          card={(row) => report.card(row, shown)}
          openerOf={(row) => openerOf?.(row)}
        />
      )}
      {isTableView && (
        // Stays while a search leaves nothing, and with it the page and the order of its rows.
        <div className={styles.table} hidden={isEmpty}>
          <ReportDataTable
            reportId={table.id}
            reportTitle={table.title ?? report.title}
            bannerTitle={table.banner}
            rows={rows}
            cellsOf={cellsOf}
            linesOf={linesOf}
            columns={table.columns}
            namesMap={table.namesMap}
            hasReadyCells={table.hasReadyCells}
            summaryBadges={table.badges}
            onRefresh={() => void reload()}
            onRowClick={leadsOn ? (row, _, column) => openerOf(row, column)?.() : undefined}
            leadsOn={(row) => openerOf?.(row) !== undefined}
            numberOf={report.numberOf}
          />
        </div>
      )}
    </>
  );
}

interface EmptyReportProps<Filters extends object, Answer, Row extends object> {
  report: Pick<ReportDescription<Filters, Answer, Row>, 'texts'>;
  shown: ReportBodyProps<Filters, Answer, Row>['shown'];
}

/** For bodies that draw their rows themselves. */
export function EmptyReport<Filters extends object, Answer, Row extends object>({
  report: { texts },
  shown,
}: EmptyReportProps<Filters, Answer, Row>) {
  // A text given as a function is worked out from what is shown, so it can differ from one answer
  // to the next.
  const text = typeof texts.empty === 'string' ? texts.empty : texts.empty(shown);
  return <InsteadOfRows icon={texts.emptyIcon} text={text} />;
}

/** Answers what a press on a row does; nothing where it leads nowhere. None where no row leads on. */
function useRowOpener<Filters extends object, Answer, Row extends object>(
  report: ReportDescription<Filters, Answer, Row>,
  shown: ReportBodyProps<Filters, Answer, Row>['shown'],
) {
  const navigate = useNavigate();
  const { canOpen } = useApp();
  const { leadsTo, leadsInto } = report;
  // If the screen behind leadsInto may not be opened, all rows lose their press at once and
  // leadsTo is never asked. The hooks stand above this return because React needs them called in
  // every render.
  if (!leadsTo || (leadsInto && !canOpen(leadsInto))) return undefined;
  return (row: Row, column?: string) => {
    // This runs while cards are being drawn, to learn whether a row leads on. So leadsTo must only
    // answer with a target; whatever has an effect belongs in the function it returns, which waits
    // for the press.
    const target = leadsTo(row, shown, { column, navigate, canOpen });
    if (!target) return undefined;
    return () => {
      // Tables are double-clicked by habit: the second press would open something on the next screen.
      dropSecondPress();
      if (typeof target === 'function') target();
      else navigate(target.path, { state: target.state });
    };
  };
}

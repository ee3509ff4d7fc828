import { IonContent, IonFooter, IonPage, IonRefresher, IonRefresherContent } from '@ionic/react';
import { downloadOutline, refreshOutline } from 'ionicons/icons';
import { useMemo, useState } from 'react';
import { useNavigate } from 'react-router';
import { useApp } from '@/core/app-context';
import { IconButton } from '../IconButton';
import { dropSecondPress } from '../second-press';
import { exportCsv } from './export-csv';
import { FigureList } from './FigureList';
import { ReportCards } from './ReportCards';
import { ReportFilterCard } from './ReportFilterCard';
import { ReportHeader } from './ReportHeader';
import styles from './ReportScreen.module.css';
import { ReportSearchField } from './ReportSearchField';
import { ReportSkeleton } from './ReportSkeleton';
import type { ReportControls, ReportDescription, ShownReport } from './report-description';
import { searchReportRows } from './report-search';
import { ReportDataTable } from './table/ReportDataTable';
import { useReport } from './use-report';
import { ViewModeToggle } from './ViewModeToggle';
import { useReportViewMode } from './view-mode';

interface ReportScreenProps<Filters extends object, Answer, Row extends object> {
  report: ReportDescription<Filters, Answer, Row>;
}

/** A whole report screen, drawn from its description. */
export function ReportScreen<Filters extends object, Answer, Row extends object>({
  report,
}: ReportScreenProps<Filters, Answer, Row>) {
  const { hasAiTaskAccess } = useApp();
  const state = useReport(report);
  const { loaded, filters, isLoading, failure, load } = state;
  const [search, setSearch] = useState('');
  const rows = useMemo(
    () => (loaded ? report.rows(loaded.answer, loaded.filters) : []),
    [report, loaded],
  );
  const shown = useMemo(
    () => loaded && { ...loaded, rows: searchReportRows(rows, report.search, search) },
    [report, loaded, rows, search],
  );
  const reload = () => void load();
  const controls: ReportControls<Filters, Answer, Row> = { shown, filters, reload };
  const { buttons = [], export: file, figures, footBar } = report;

  return (
    <IonPage>
      <ReportHeader title={report.title} backPath={report.backPath}>
        <ViewModeToggle />
        {buttons
          .filter(({ corvelTask }) => !corvelTask || hasAiTaskAccess(corvelTask))
          .map(({ text, icon, run }) => (
            <IconButton key={text} icon={icon} label={text} onClick={() => run(controls)} />
          ))}
        {file && (
          <IconButton
            icon={downloadOutline}
            label={file.text}
            disabled={!shown?.rows.length}
            onClick={() => shown && void exportCsv(file.file(shown), file.failed)}
          />
        )}
        <IconButton icon={refreshOutline} label="Refresh" onClick={reload} />
      </ReportHeader>
      <IonContent>
        <IonRefresher
          slot="fixed"
          // With a mouse, pulling picks figures to copy.
          disabled={window.matchMedia('(pointer: fine)').matches}
          onIonRefresh={async ({ detail }) => {
            await load({ isSilent: true });
            detail.complete();
          }}
        >
          <IonRefresherContent />
        </IonRefresher>
        <div className={styles.page}>
          <ReportFilterCard report={report} state={state} load={reload} />
          {(report.search || figures) && (
            <div className={styles.above}>
              {report.search && (
                <ReportSearchField
                  search={report.search}
                  apply={report.search.fields ? setSearch : (text) => void load({ search: text })}
                />
              )}
              {shown && figures && <FigureList figures={figures(shown)} />}
            </div>
          )}
          {isLoading && <ReportSkeleton />}
          {/* Behind the skeleton the table keeps its page, search and order. */}
          <div className={styles.body} hidden={isLoading}>
            {shown && report.body && <report.body {...controls} />}
            {shown && !report.body && <ReportBody report={report} shown={shown} reload={reload} />}
            {!shown && failure && (
              <div className={styles.empty} role="alert">
                {failure}
                <button type="button" className="nv-button" onClick={reload}>
                  Retry
                </button>
              </div>
            )}
          </div>
        </div>
      </IonContent>
      {shown && footBar && (
        <IonFooter className={styles.footBar}>
          <FigureList figures={footBar(shown)} />
        </IonFooter>
      )}
    </IonPage>
  );
}

interface ReportBodyProps<Filters extends object, Answer, Row extends object> {
  report: ReportDescription<Filters, Answer, Row>;
  shown: ShownReport<Filters, Answer, Row>;
  reload: () => void;
}

function ReportBody<Filters extends object, Answer, Row extends object>({
  report,
  shown,
  reload,
}: ReportBodyProps<Filters, Answer, Row>) {
  const { isTableView } = useReportViewMode();
  const navigate = useNavigate();
  const {
    id,
    title = report.title,
    banner,
    columns,
    badges,
  } = useMemo(() => report.table(shown), [report, shown]);
  const cells = useMemo(
    () => (report.cells ? shown.rows.map(report.cells) : shown.rows),
    [report, shown.rows],
  );

  const openerOf = (row: Row) => {
    const link = report.leadsTo?.(row, shown);
    if (!link) return undefined;
    return () => {
      // Tables are double-clicked by habit: the second press would open something on the next screen.
      dropSecondPress();
      navigate(link.path, { state: link.state });
    };
  };
  if (shown.rows.length === 0) return <div className={styles.empty}>{report.texts.empty}</div>;
  if (!isTableView) {
    return (
      <ReportCards rows={shown.rows} card={(row) => report.card(row, shown)} openerOf={openerOf} />
    );
  }
  const openRow = (_: object, position: number) => {
    const row = shown.rows[position];
    if (row) openerOf(row)?.();
  };
  return (
    <div className={styles.table}>
      <ReportDataTable
        reportId={id}
        reportTitle={title}
        bannerTitle={banner}
        rows={cells}
        columns={columns}
        summaryBadges={badges}
        onRefresh={reload}
        onRowClick={report.leadsTo && openRow}
      />
    </div>
  );
}

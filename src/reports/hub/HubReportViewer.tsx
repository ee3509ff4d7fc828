/*
 * Shows one report of the hub in a full sheet, with its filters, its rows and the ways to run or
 * reset it. The entry's kind picks the maker of the description, and useReport then holds filters,
 * answer and troubles for all parts below. Edits change the filters at once, but the rows follow
 * with the next reload. A reset also remounts the rows, which drops what they keep for themselves.
 */
import { IonIcon, IonSpinner } from '@ionic/react';
import { arrowBack, calendarOutline, downloadOutline, filterOutline } from 'ionicons/icons';
import { useEffect, useState } from 'react';
import { formatDate } from '@/core/dates';
import { IconButton } from '@/shared/IconButton';
import { exportCsv } from '@/shared/report/export-csv';
import { FigureList } from '@/shared/report/FigureList';
import { InsteadOfRows } from '@/shared/report/InsteadOfRows';
import { OutdatedNote } from '@/shared/report/OutdatedNote';
import { ReportBody } from '@/shared/report/ReportBody';
import { ReportSearchField } from '@/shared/report/ReportSearchField';
import type { ShownReport } from '@/shared/report/report-answer';
import type { ReportDescription } from '@/shared/report/report-description';
import { type ReportState, useReport } from '@/shared/report/use-report';
import { ViewModeToggle } from '@/shared/report/ViewModeToggle';
import { useReportViewMode } from '@/shared/report/view-mode';
import { Sheet } from '@/shared/Sheet';
import { dateFields, HubFilterSheet } from './HubFilterSheet';
import styles from './HubReportViewer.module.css';
import {
  defaultFilters,
  type HeldFilters,
  type HubFilterState,
  hubFiltersChanged,
  startingWith,
} from './hub-filters';
import type { HubOptions } from './hub-options';
import { analysisReport, recordsReport } from './hub-reports';
import type { HubReportEntry } from './report-catalogue';

interface HubReportViewerProps {
  entry: HubReportEntry;
  options: HubOptions;
  /** Of the report before. */
  held: HeldFilters | undefined;
  /**
   * Receives the filters as they stand on closing, including edits that have not been run.
   */
  onClose: (filters: HubFilterState) => void;
}

/** A report over the hub. Another one is another viewer: give it a `key`. */
export function HubReportViewer(props: HubReportViewerProps) {
  // Both branches render OpenReport in the same place, so React would keep its state if just the
  // entry changed. That is why another report needs another key.
  return props.entry.kind === 'analysis' ? (
    <OpenReport {...props} describe={analysisReport} />
  ) : (
    <OpenReport {...props} describe={recordsReport} />
  );
}

/**
 * Ties the description to the answer and row types of its kind, so the rest of the viewer works
 * for both without knowing them.
 */
interface OpenReportProps<Answer, Row extends object> extends HubReportViewerProps {
  describe(
    entry: HubReportEntry,
    options: HubOptions,
  ): ReportDescription<HubFilterState, Answer, Row>;
}

function OpenReport<Answer, Row extends object>({
  entry,
  options,
  held,
  onClose,
  describe,
}: OpenReportProps<Answer, Row>) {
  const { title } = entry;
  // The initialiser runs on the first render alone, so the description stays one and the same
  // object. Later changes to entry or options do not reach it.
  const [report] = useState(() => describe(entry, options));
  const state = useReport(report, startingWith(entry, held));
  const { filters, start, isLoading, change, reload } = state;
  const [isFiltering, setFiltering] = useState(false);
  // Counts the resets and serves as key of ReportRows: going from 0 to 1 makes React throw the old
  // rows away and mount new ones.
  const [resets, setResets] = useState(0);

  // Worked out again on each render from the year and the present quarters, so the mark for
  // changed filters and the Reset button follow every edit.
  const defaults = defaultFilters(entry, start.year, filters.quarters);
  const isChanged = hubFiltersChanged(filters, defaults);
  // Used by the Reset button here and by the one in the filter sheet, hence the closing of the
  // sheet first.
  const resetHubFilters = () => {
    setFiltering(false);
    setResets(resets + 1);
    // Must come before reload, so that the run is asked for with the defaults.
    change(defaults);
    void reload();
  };

  return (
    <>
      <Sheet isOpen onClose={() => onClose(filters)} label={title} className={styles.sheet}>
        <div className={styles.viewer}>
          <header className={`nv-title-bar ${styles.header}`}>
            <IconButton icon={arrowBack} label="Back" onClick={() => onClose(filters)} />
            <h1>{title}</h1>
            <ViewModeToggle />
          </header>
          <div className={styles.filters}>
            <button
              type="button"
              className="nv-button"
              title="Open Report Filters"
              onClick={() => setFiltering(true)}
            >
              <IonIcon icon={calendarOutline} aria-hidden="true" />
              {`${formatDate(filters.from_date)} – ${formatDate(filters.to_date)}`}
            </button>
            <button
              type="button"
              className="nv-button"
              aria-label="Open filters"
              data-changed={isChanged || undefined}
              data-active={isFiltering || isChanged || undefined}
              onClick={() => setFiltering(true)}
            >
              <IonIcon icon={filterOutline} aria-hidden="true" />
              Filters
            </button>
            {isChanged && (
              <button
                type="button"
                className="nv-button"
                title="Reset filters"
                aria-label="Reset filters"
                disabled={isLoading}
                onClick={resetHubFilters}
              >
                Reset
              </button>
            )}
            <button
              type="button"
              className="nv-button nv-primary"
              disabled={isLoading}
              onClick={() => void reload()}
            >
              Load
            </button>
          </div>
          <ReportRows key={resets} report={report} state={state} />
        </div>
      </Sheet>
      <HubFilterSheet
        title={title}
        isOpen={isFiltering}
        onClose={() => setFiltering(false)}
        state={state}
        onReset={resetHubFilters}
      />
    </>
  );
}

interface ReportRowsProps<Answer, Row extends object> {
  report: ReportDescription<HubFilterState, Answer, Row>;
  state: ReportState<HubFilterState, Answer, Row>;
}

/** The answer, or why there is none. */
function ReportRows<Answer, Row extends object>({ report, state }: ReportRowsProps<Answer, Row>) {
  // As long as there is an answer it stays, even if a later run brings trouble or a refusal.
  // Without one, trouble goes before a refusal, and a refusal without a message shows nothing.
  const { shown, isLoading, isOutdated, trouble, refusal, reload } = state;
  // A description may bring a component of its own, which then takes the place of ReportBody. The
  // capital letter is needed for JSX to treat it as a component.
  const Body = report.body;
  return (
    <div className={styles.content}>
      {isLoading && (
        <div role="status" className={styles.loading}>
          <IonSpinner name="circular" aria-hidden="true" />
          Loading report data...
        </div>
      )}
      <OutdatedNote state={state} fields={dateFields} />
      {/* Meanwhile the table keeps its page, search and order. */}
      <div className={styles.rows} hidden={isLoading} data-outdated={isOutdated || undefined}>
        <CardBar report={report} state={state} />
        {shown && Body && <Body {...state} shown={shown} />}
        {shown && !Body && <ReportBody report={report} {...state} shown={shown} />}
        {!shown && trouble && (
          <InsteadOfRows
            isTrouble
            heading={trouble.heading}
            text={trouble.text}
            again={() => void reload()}
            againLabel="Try Again"
          />
        )}
        {!shown && !trouble && refusal?.message && <InsteadOfRows text={refusal.message} />}
      </div>
    </div>
  );
}

/** What the table has in its own toolbar. The search is that of the cards alone, and outlasts them. */
function CardBar<Answer, Row extends object>({ report, state }: ReportRowsProps<Answer, Row>) {
  const { isTableView } = useReportViewMode();
  // Lives here and not in the search field, so the text is still known after a switch to the table
  // and back.
  const [search, setSearch] = useState('');
  const { shown, filters, find } = state;
  // The table view clears the search in the shared state, since the cards' search must not narrow
  // its rows. Back in the card view the kept text is applied again.
  useEffect(() => find(isTableView ? '' : search), [find, isTableView, search]);

  // Counts the rows of the answer before any search. With shown.rows, a search that finds nothing
  // would hide the very field needed to change it.
  const hasRows = shown !== undefined && report.rows(shown.answer, shown.filters).length > 0;
  // Hiding leaves the search field mounted. When this is false, shown is surely there, which is
  // what lets CardTotals take it below.
  const isHidden = isTableView || !hasRows;
  return (
    <div className={styles.cardBar} hidden={isHidden}>
      {report.search && (
        <ReportSearchField
          search={report.search}
          filters={shown?.filters ?? filters}
          apply={setSearch}
        />
      )}
      {!isHidden && <CardTotals report={report} shown={shown} />}
    </div>
  );
}

interface CardTotalsProps<Answer, Row extends object> {
  report: ReportDescription<HubFilterState, Answer, Row>;
  shown: ShownReport<HubFilterState, Answer, Row>;
}

function CardTotals<Answer, Row extends object>({ report, shown }: CardTotalsProps<Answer, Row>) {
  // The banner belongs to the table's description, so the table is described here just to read it
  // for the cards.
  const { banner } = report.table(shown);
  // Renamed because export is a reserved word. The file is made from shown at the click, and the
  // button is off while the search leaves no rows.
  const { export: file } = report;
  return (
    <>
      {banner && <strong>{banner}</strong>}
      <FigureList figures={report.figures?.(shown) ?? []} />
      {file && (
        <button
          type="button"
          className="nv-button"
          disabled={shown.rows.length === 0}
          onClick={() => void exportCsv(file.file(shown), file.failed)}
        >
          <IonIcon icon={downloadOutline} aria-hidden="true" />
          {file.text}
        </button>
      )}
    </>
  );
}

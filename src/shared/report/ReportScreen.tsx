import { IonContent, IonFooter, IonPage } from '@ionic/react';
import { useEffect, useMemo } from 'react';
import { useLocation } from 'react-router';
import { PullToRefresh } from '../PullToRefresh';
import { useIsLowWindow } from '../wide-window';
import { useEnteredFilters } from './entered-filters';
import { FigureList } from './FigureList';
import { OutdatedNote } from './OutdatedNote';
import { ReportButtons } from './ReportButtons';
import { ReportContent } from './ReportContent';
import { ReportFilterCard } from './ReportFilterCard';
import { ReportHeader } from './ReportHeader';
import styles from './ReportScreen.module.css';
import { ReportSearchField } from './ReportSearchField';
import type { ReportDescription, ReportWithOwnBody } from './report-description';
import { useReport } from './use-report';

type AnyReport<Filters extends object, Answer, Row extends object> =
  ReportDescription<Filters, Answer, Row> | ReportWithOwnBody<Filters, Answer, Row>;

/** The screen that stands at a path: `const DayBookScreen = reportScreen(dayBook)`. */
export function reportScreen<Filters extends object, Answer, Row extends object>(
  report: AnyReport<Filters, Answer, Row>,
) {
  // Each call makes a new component type. Call it once, outside of rendering: made anew in a
  // render, the screen would be mounted again and lose its state.
  return () => <ReportScreen report={report} />;
}

/** The same for several reports of one shape. The route names the kind. */
export function reportScreenOfKind<
  Kind extends string,
  Filters extends object,
  Answer,
  Row extends object,
>(reports: Readonly<Record<Kind, AnyReport<Filters, Answer, Row>>>) {
  return ({ kind }: { kind: Kind }) => <ReportScreen report={reports[kind]} />;
}

interface ReportScreenProps<Filters extends object, Answer, Row extends object> {
  report: AnyReport<Filters, Answer, Row>;
}

/** A whole report screen, drawn from its description. Another address is another report. */
export function ReportScreen<Filters extends object, Answer, Row extends object>({
  report,
}: ReportScreenProps<Filters, Answer, Row>) {
  const { pathname, search } = useLocation();
  // The key joins path and query, as in '/bills?x=1'. When either changes, React discards the old
  // state instead of carrying filters and rows over to the other report.
  return <OpenReport key={pathname + search} report={report} />;
}

function OpenReport<Filters extends object, Answer, Row extends object>({
  report,
}: ReportScreenProps<Filters, Answer, Row>) {
  const { entered, keep } = useEnteredFilters<Filters>();
  const state = useReport(report, entered);
  // Without a dependency list this runs after every render, so what is kept follows the state. The
  // void keeps the result of keep from being taken for a cleanup function.
  useEffect(() => void keep(state.entered));
  const { shown, start, filters, fields, trouble, reload, find } = state;
  // False becomes undefined so that the attribute is left out; React would write
  // data-outdated="false", which a selector for its mere presence still matches.
  const isOutdated = state.isOutdated || undefined;
  const isBefore = !shown && !trouble;
  // Lets a report show sums before its first answer, worked out from the present filters and no
  // rows. With an answer or trouble there, isBefore is false and this is undefined.
  const before = useMemo(() => {
    const answer = isBefore && report.nothing?.(filters);
    return answer ? { answer, filters, rows: [], search: '' } : undefined;
  }, [report, isBefore, filters]);
  // A real answer takes precedence. After trouble without an answer both are undefined, and
  // neither figures nor foot bar are drawn.
  const summed = shown ?? before;
  // They sum up thousands of rows, and somebody types into the fields meanwhile.
  const figures = useMemo(() => summed && report.figures?.(summed), [report, summed]);
  const footBar = useMemo(() => summed && report.footBar?.(summed), [report, summed]);
  const isLow = useIsLowWindow();
  // Placed in one of two spots below: inside the scrolling content in a low window, where it would
  // take room from the rows, otherwise fixed beneath it.
  const foot = footBar && (
    <IonFooter className={styles.footBar} data-outdated={isOutdated}>
      <FigureList figures={footBar} />
    </IonFooter>
  );

  return (
    <IonPage>
      <ReportHeader
        title={report.heading?.(shown, start) ?? report.title}
        backPath={report.backPath}
      >
        <ReportButtons report={report} controls={state} />
      </ReportHeader>
      <IonContent>
        <PullToRefresh
          refresh={() => reload({ isSilent: true, keepsEntries: report.pullKeepsEntries })}
        />
        <div className={styles.page}>
          <ReportFilterCard report={report} state={state} />
          <OutdatedNote state={state} fields={fields} />
          {(report.search || report.figures) && (
            <div className={styles.above}>
              {report.search && (
                <ReportSearchField
                  search={report.search}
                  filters={shown?.filters ?? filters}
                  apply={find}
                />
              )}
              {figures && (
                <div data-outdated={isOutdated}>
                  <FigureList figures={figures} />
                </div>
              )}
            </div>
          )}
          <ReportContent report={report} state={state} />
        </div>
        {isLow && foot}
      </IonContent>
      {!isLow && foot}
    </IonPage>
  );
}

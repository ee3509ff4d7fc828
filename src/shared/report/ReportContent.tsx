import { useEffect, useEffectEvent } from 'react';
import { useNavigate } from 'react-router';
import { InsteadOfRows } from './InsteadOfRows';
import { ReportBody } from './ReportBody';
import styles from './ReportContent.module.css';
import { ReportSkeleton } from './ReportSkeleton';
import type { ReportDescription, ReportWithOwnBody } from './report-description';
import type { ReportState } from './use-report';

interface ReportContentProps<Filters extends object, Answer, Row extends object> {
  report: ReportDescription<Filters, Answer, Row> | ReportWithOwnBody<Filters, Answer, Row>;
  state: ReportState<Filters, Answer, Row>;
}

/** The body of a report once there is an answer; before, what it is waiting for. */
export function ReportContent<Filters extends object, Answer, Row extends object>({
  report,
  state,
}: ReportContentProps<Filters, Answer, Row>) {
  const { shown, isLoading, isOutdated, trouble, reload } = state;
  useNextScreen(trouble?.leadsTo);
  return (
    <>
      {isLoading && <ReportSkeleton />}
      {/* Behind the skeleton the table keeps its page, search and order. */}
      <div className={styles.body} hidden={isLoading} data-outdated={isOutdated || undefined}>
        {shown && report.body && <report.body {...state} shown={shown} />}
        {shown && !report.body && 'table' in report && (
          <ReportBody report={report} {...state} shown={shown} />
        )}
        {!shown && trouble && (
          <InsteadOfRows
            isTrouble
            heading={trouble.heading}
            text={trouble.text}
            again={trouble.mayRetry ? () => void reload() : undefined}
          />
        )}
        {!shown && !trouble && <InsteadOfRows text="Nothing has been loaded yet." />}
      </div>
    </>
  );
}

/** Time to read why, in milliseconds. */
const readingTime = 800;

/** Goes there in place of this screen, unless it is left before. */
function useNextScreen(path: string | undefined) {
  const navigate = useNavigate();
  const go = useEffectEvent(() => path && navigate(path, { replace: true }));
  useEffect(() => {
    if (!path) return;
    const going = setTimeout(go, readingTime);
    return () => clearTimeout(going);
  }, [path]);
}

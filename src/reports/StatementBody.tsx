/*
 * Draws a two-sided statement, whose rows hold one entry for each side. The table gets the rows as
 * they are; the card view gets only the chosen side, picked with radio buttons. Either way
 * ReportBody does the drawing, below a line with the statement's result where its kind has one.
 */
import { useId, useState } from 'react';
import { Badge } from '@/shared/Badge';
import type { ReportAnswer } from '@/shared/report/fetchers';
import { ReportBody } from '@/shared/report/ReportBody';
import type { ReportBodyProps } from '@/shared/report/report-controls';
import type { ReportDescription } from '@/shared/report/report-description';
import { Toned } from '@/shared/report/Toned';
import { useReportViewMode } from '@/shared/report/view-mode';
import styles from './StatementBody.module.css';
import type { StatementFilters } from './statement-filters';
import type { StatementKind } from './statement-kinds';
import type { StatementRow } from './statement-sides';

interface StatementBodyProps extends ReportBodyProps<StatementFilters, ReportAnswer, StatementRow> {
  report: ReportDescription<StatementFilters, ReportAnswer, StatementRow>;
  kind: StatementKind;
}

/** Both sides of a statement beside each other in a table, or one of them as cards. */
export function StatementBody({ report, kind, shown, reload }: StatementBodyProps) {
  const { isTableView } = useReportViewMode();
  // A place in kind.sides and in each row alike, so both have to keep the same order.
  const [chosen, choose] = useState(0);
  const group = useId();
  const result = kind.result?.(shown.answer);
  // Takes the chosen side out of each row and wraps it as a row of one entry: with side 1 chosen,
  // [a, b] becomes [b]. Rows that have nothing on that side, or an entry without a card, drop out.
  const cards = () =>
    shown.rows.flatMap(({ [chosen]: entry }): StatementRow[] =>
      entry && kind.hasCard(entry) ? [[entry]] : [],
    );
  return (
    <>
      {result && (
        <p className={styles.result}>
          {result.label}
          <Toned tone={result.tone}>{result.amount}</Toned>
          <Badge tone={result.tone}>{result.badge}</Badge>
        </p>
      )}
      {!isTableView && shown.rows.length > 0 && (
        <div className={`nv-segment ${styles.sides}`} role="radiogroup" aria-label="Side">
          {kind.sides.map(({ name }, place) => (
            <label key={name}>
              <input
                type="radio"
                name={group}
                checked={place === chosen}
                onChange={() => choose(place)}
              />
              <span>{name}</span>
            </label>
          ))}
        </div>
      )}
      <ReportBody
        report={report}
        shown={isTableView ? shown : { ...shown, rows: cards() }}
        reload={reload}
      />
    </>
  );
}

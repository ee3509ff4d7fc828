/*
 * Renders a single object as a report, in a form that depends on the view mode. The table view
 * splits the object into one table per list of records plus a summary of the remaining fields. The
 * card view goes through the same fields as one plain list.
 */
import { isRecord, type JsonRecord } from '@/core/json';
import { fieldWords } from '@/shared/report/table/column-headings';
import { ReportDataTable } from '@/shared/report/table/ReportDataTable';
import { useReportViewMode } from '@/shared/report/view-mode';
import styles from './ReportObjectSections.module.css';
import { namesIn, reportCellText } from './record-cards';

interface ReportObjectSectionsProps {
  id: string;
  title: string;
  answer: JsonRecord;
  onRefresh: () => void;
}

/** An answer that is no list of records: each list in it is a table, and its other fields make one more. */
export function ReportObjectSections(props: ReportObjectSectionsProps) {
  const { isTableView } = useReportViewMode();
  return isTableView ? <SectionTables {...props} /> : <SummaryCard {...props} />;
}

function SectionTables({ id, title, answer, onRefresh }: ReportObjectSectionsProps) {
  const fields = Object.entries(answer);
  // The first item decides: a list that is empty or starts with a plain value goes to the summary.
  // In a list that does qualify, items that are not records are dropped, so [{…}, null] gives one
  // row.
  const lists = fields.flatMap(([field, value]) =>
    Array.isArray(value) && isRecord(value[0]) ? [{ field, rows: value.filter(isRecord) }] : [],
  );
  // Each remaining field becomes a row of two columns, its name in words and its value, so no
  // field of the answer is lost.
  const others = fields
    .filter(([field]) => !lists.some((list) => list.field === field))
    .map(([field, value]) => ({ particulars: fieldWords(field), value }));
  // Gathered from the whole answer and shared by the tables of all lists; the summary table goes
  // without.
  const names = namesIn(answer);
  return (
    <>
      {lists.map(({ field, rows }) => (
        <section key={field} className={styles.section}>
          <h2>{fieldWords(field)}</h2>
          <ReportDataTable
            reportId={`${id}-${field}`}
            reportTitle={`${title} ${field}`}
            rows={rows}
            namesMap={names}
            onRefresh={onRefresh}
          />
        </section>
      ))}
      {others.length > 0 && (
        <section className={styles.section}>
          <ReportDataTable
            reportId={`${id}-summary`}
            reportTitle={`${title} Summary`}
            rows={others}
            onRefresh={onRefresh}
          />
        </section>
      )}
    </>
  );
}

/**
 * Nested objects and lists are printed as indented JSON. The test for null is needed because
 * typeof null is "object"; null goes to reportCellText like the plain values.
 */
function SummaryCard({ answer }: ReportObjectSectionsProps) {
  return (
    <section className={styles.card}>
      <h2>Report Summary</h2>
      <dl>
        {Object.entries(answer).map(([field, value]) => (
          <div key={field}>
            <dt>{fieldWords(field)}</dt>
            <dd>
              {typeof value === 'object' && value !== null ? (
                <pre>{JSON.stringify(value, null, 2)}</pre>
              ) : (
                reportCellText(value, field)
              )}
            </dd>
          </div>
        ))}
      </dl>
    </section>
  );
}

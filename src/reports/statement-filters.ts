import type { Field } from '@/shared/form/fields';
import type { ReportPeriod } from '@/shared/report/report-filters';

/** What the statements of the books are asked for. */
export interface StatementFilters extends ReportPeriod {
  /** '1' leaves the ledgers out. Sent in both cases. */
  is_consolidated: string;
}

export const viewField: Field<StatementFilters> = {
  kind: 'choice',
  key: 'is_consolidated',
  label: 'View',
  options: [
    { value: '0', label: 'Detail' },
    { value: '1', label: 'Summary' },
  ],
  width: 'quarter',
};

import { yearStartOf } from '@/core/dates';
import type { Field } from '@/shared/form/fields';
import type { ReportPeriod } from '@/shared/report/report-filters';

/** What the statements of the books are asked for. */
export interface StatementFilters extends ReportPeriod {
  /** '1' leaves the ledgers out. Sent in both cases. */
  is_consolidated: string;
}

/** A day before the open year has its books in a year of its own. */
export function booksUntil({ from_date, to_date }: ReportPeriod): ReportPeriod {
  return { from_date: to_date < from_date ? yearStartOf(to_date) : from_date, to_date };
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

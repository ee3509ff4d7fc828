import { type Check, type Failure, firstFailure } from '../form/checks';
import type { FieldErrors } from '../form/fields';
import { periodInOrder, type ReportFilters, type ReportPeriod } from './report-filters';

type Rules<Filters extends object> = Pick<
  ReportFilters<Filters, never>,
  'hasPeriod' | 'periodCheck' | 'checks'
>;

/** The dates among the filters, where the report is asked for a period at the moment. */
export function periodOf<Filters extends object>(
  { hasPeriod }: Rules<Filters>,
  filters: Filters,
): ReportPeriod | undefined {
  // Only filters with dates can say that they have a period.
  const has = hasPeriod as boolean | ((filters: Filters) => boolean) | undefined;
  const isAsked = typeof has === 'function' ? has(filters) : has;
  return isAsked ? (filters as unknown as ReportPeriod) : undefined;
}

/** Why the report cannot be asked for with these filters. */
export function refusalOf<Filters extends object>(
  rules: Rules<Filters>,
  filters: Filters,
): Failure<Filters> | undefined {
  const { periodCheck = periodInOrder as unknown as Check<Filters>, checks = [] } = rules;
  return firstFailure(periodOf(rules, filters) ? [periodCheck, ...checks] : checks, filters);
}

/** The refusal as a text under its field. */
export function marksOf<Filters>(refusal: Failure<Filters> | undefined): FieldErrors<Filters> {
  const marks: FieldErrors<Filters> = {};
  if (refusal?.key) marks[refusal.key] = refusal.message;
  return marks;
}

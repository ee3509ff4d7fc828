/*
 * Builds the address of the receivable dues report, narrowed by filters and, if given, to one
 * party.
 */
import type { DueFilters } from '@/reports/due-payments';
import type { BookDay } from './book-day';
import type { PartyDues } from './figure-sums';
import { reportPaths } from './figures';

/** The dues behind a figure, as on its day. */
export function duesLink(
  { day }: BookDay,
  filters: Partial<DueFilters>,
  party?: PartyDues,
): string {
  // The day stands after the filters and so replaces a to_date among them.
  const asked = {
    ...filters,
    to_date: day,
    ...(party && { party_id: party.id, party_name: party.name }),
  };
  return `${reportPaths.receivable}?${new URLSearchParams(asked)}`;
}

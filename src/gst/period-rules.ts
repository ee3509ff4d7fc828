import { missing } from '@/shared/form/checks';
import { periodInOrder, type ReportPeriod } from '@/shared/report/report-filters';

/** The rules for the dates of a return. Each date is missed by its own name. */
export function periodRules(inWrongOrder = periodInOrder.message) {
  return {
    periodCheck: missing<ReportPeriod>('from_date', 'From Date is required.'),
    checks: [
      missing<ReportPeriod>('to_date', 'To Date is required.'),
      { ...periodInOrder, message: inWrongOrder },
    ],
  };
}

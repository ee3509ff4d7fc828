/*
 * Shows the summary report that its kind picks from the shared descriptions.
 */
import { ReportScreen } from '@/shared/report/ReportScreen';
import { periodSummaries, type SummaryKind } from './period-summary';

export default function MonthlySummaryScreen({ kind }: { kind: SummaryKind }) {
  return <ReportScreen report={periodSummaries[kind]} />;
}

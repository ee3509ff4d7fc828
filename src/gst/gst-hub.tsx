/*
 * Lists the four GST report screens as cards in a single group and hands them to the shared hub,
 * which draws the menu and gets the way back to the reports.
 */
import {
  arrowDownCircleOutline,
  arrowUpCircleOutline,
  calendarOutline,
  gitCompareOutline,
} from 'ionicons/icons';
import { ReportHub } from '@/shared/report/ReportHub';
import type { ReportHubCard } from '@/shared/report/report-hub';

/**
 * Each route is a plain path that the router has to know under the same spelling. The GSTR-3B path
 * is also the start of the address its voucher list is opened at. A card without a tone, such as
 * GSTR-2, leaves that choice to the hub.
 */
const gstReportCards: readonly ReportHubCard[] = [
  {
    title: 'GSTR-1 (Outward Supplies)',
    subtitle: 'B2B, B2CL, B2CS, CDNR, EXP, HSN & JSON Export',
    route: '/reports/gst/gstr-1',
    icon: arrowUpCircleOutline,
    tone: 'success',
  },
  {
    title: 'GSTR-2 (Inward Supplies)',
    subtitle: 'Inward B2B, B2BUR, Imports, CDNR & ITC Reversal',
    route: '/reports/gst/gstr-2',
    icon: arrowDownCircleOutline,
  },
  {
    title: 'GSTR-3B (Monthly Return)',
    subtitle: 'Tables 3.1, 3.2, 4 (Eligible ITC) & 5 with drill-down',
    route: '/reports/gst/gstr-3b',
    icon: calendarOutline,
    tone: 'medium',
  },
  {
    title: 'GSTR-2B Reconciliation & ITC',
    subtitle: 'Portal Sync / JSON Upload, Line Matching & Monthly ITC',
    route: '/reports/gst/reconciliation',
    icon: gitCompareOutline,
    tone: 'warning',
  },
];

/** The menu of the GST returns. */
export default function GstReportsHub() {
  return (
    <ReportHub
      title="GST Compliance & Reports"
      backPath="/reports"
      groups={[{ items: gstReportCards }]}
    />
  );
}

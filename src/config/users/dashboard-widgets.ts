import {
  alertCircleOutline,
  cardOutline,
  cartOutline,
  cashOutline,
  hourglassOutline,
  trendingUpOutline,
} from 'ionicons/icons';

/** What the dashboard shows to everybody who may read the reports behind it. */
export const dashboardWidgets = [
  {
    id: 'sales-kpi',
    name: 'Sales Overview KPI',
    description: 'Total sales, invoices, trends',
    icon: trendingUpOutline,
  },
  {
    id: 'purchase-kpi',
    name: 'Purchase KPI',
    description: 'Purchases, bills & payments',
    icon: cartOutline,
  },
  {
    id: 'cash-bank',
    name: 'Cash & Bank Balances',
    description: 'Real-time ledger bank balances',
    icon: cashOutline,
  },
  {
    id: 'stock-alert',
    name: 'Low Stock Alert',
    description: 'Items below reorder levels',
    icon: alertCircleOutline,
  },
  {
    id: 'receivables',
    name: 'Outstanding Receivables',
    description: 'Pending customer dues',
    icon: hourglassOutline,
  },
  {
    id: 'payables',
    name: 'Outstanding Payables',
    description: 'Supplier due payments',
    icon: cardOutline,
  },
] as const;

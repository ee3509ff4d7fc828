/*
 * Draws the menu from which the store reports are opened. The cards are a fixed list handed to the
 * shared hub as a single group, in the order they are written here.
 */
import {
  cubeOutline,
  hourglassOutline,
  layersOutline,
  trendingUpOutline,
  walletOutline,
} from 'ionicons/icons';
import { ReportHub } from '@/shared/report/ReportHub';
import type { ReportHubCard } from '@/shared/report/report-hub';

/**
 * The routes are written out in full, so they do not follow when storePath or registerPath
 * changes. The first one has to stay equal to registerPath, which the report descriptions use.
 */
const storeReportCards: readonly ReportHubCard[] = [
  {
    title: 'Stock Register',
    subtitle: 'Opening, inward, outward & closing stock summary',
    route: '/reports/store/stock-register',
    icon: cubeOutline,
  },
  {
    title: 'Stock In Hand',
    subtitle: 'FIFO / LIFO / Average valuation & P&L analysis',
    route: '/reports/store/stock-in-hand',
    icon: walletOutline,
  },
  {
    title: 'Batch / Serial Wise Stock',
    subtitle: 'Lot, batch & serial balances by warehouse location',
    route: '/reports/store/batch-serial-stock',
    icon: layersOutline,
  },
  {
    title: 'Expiry Stock',
    subtitle: 'Expired & near-expiry lot tracking',
    route: '/reports/store/expiry-stock',
    icon: hourglassOutline,
  },
  {
    title: 'Stock Forecaster',
    subtitle: 'Reorder predictions, stockout velocity & draft POs',
    route: '/reports/store/stock-forecast',
    icon: trendingUpOutline,
  },
];

/** The menu of the store reports. */
export default function StoreReportsHub() {
  // The list stays outside the component, so each render hands over the same cards.
  return (
    <ReportHub title="Store Reports" backPath="/reports" groups={[{ items: storeReportCards }]} />
  );
}

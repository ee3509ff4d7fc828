/*
 * Draws one report hub in a router of its own from two fixed groups of cards, the first with
 * subtitles and tones, the second with a card that has neither.
 */
import { calculatorOutline, cartOutline, trendingUpOutline } from 'ionicons/icons';
import { BrowserRouter } from 'react-router';
import { ReportHub } from './ReportHub';
import type { ReportHubGroup } from './report-hub';

/**
 * The second group has a single card: where `readableGroups` drops that card, the group goes with
 * it, title and all, while the first may lose one card and stay.
 */
const groups: readonly ReportHubGroup[] = [
  {
    title: 'Registers & Tax',
    items: [
      {
        title: 'Sales Summary',
        subtitle: 'Month-wise sales & income summary',
        route: '/reports/accounting/sales-summary',
        icon: trendingUpOutline,
        tone: 'success',
      },
      {
        title: 'Purchase Summary',
        subtitle: 'Month-wise purchase & expense summary',
        route: '/reports/accounting/purchase-summary',
        icon: cartOutline,
        tone: 'warning',
      },
    ],
  },
  {
    title: 'Without a screen',
    items: [
      {
        title: 'Never there',
        route: '/reports/none',
        icon: calculatorOutline,
      },
    ],
  },
];

export default function ReportHubSpecimen() {
  return (
    <BrowserRouter>
      <ReportHub title="Accounting Reports" backPath="/specimens" groups={groups} />
    </BrowserRouter>
  );
}

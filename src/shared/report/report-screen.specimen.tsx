import { bookOutline } from 'ionicons/icons';
import { BrowserRouter } from 'react-router';
import { formatDate } from '@/core/dates';
import { sumDecimals } from '@/core/decimal';
import { notify } from '../feedback';
import { formatInr } from './formats';
import { ReportScreen } from './ReportScreen';
import type { ReportDescription } from './report-description';
import type { ReportPeriod } from './report-filters';

interface Bill {
  number: string;
  party: string;
  amount: number;
}

interface BillFilters extends ReportPeriod {
  side: string;
}

const bills: Bill[] = [
  { number: 'INV/9', party: 'Shree Traders', amount: 1250 },
  { number: 'INV/10', party: 'Himalaya Hotel Supplies', amount: 118_000 },
  { number: 'INV/11', party: 'Anand Electricals', amount: 900 },
];

const openBills: ReportDescription<BillFilters, Bill[], Bill> = {
  title: 'Open Bills',
  backPath: '/specimens',
  texts: { empty: 'No open bills found.' },
  filters: {
    hasPeriod: true,
    start: ({ period, address }) => ({ ...period, side: address.side ?? 'receivable' }),
    fields: () => [
      {
        kind: 'segment',
        key: 'side',
        label: 'Type',
        options: [
          { value: 'receivable', label: 'Receivable' },
          { value: 'payable', label: 'Payable' },
        ],
      },
    ],
    loadAtOnce: ['side'],
  },
  load: async ({ side }) => (side === 'payable' ? [] : bills),
  rows: (answer) => answer,
  search: { placeholder: 'Search party...', fields: ({ party }) => [party] },
  table: ({ filters, rows }) => ({
    id: 'open-bills',
    title: `Open Bills ${formatDate(filters.from_date)}`,
    banner: `OPEN BILLS FROM ${formatDate(filters.from_date)}`,
    columns: [
      { key: 'party', title: 'Party', clickable: true, footer: `Bills (${rows.length})` },
      { key: 'number', title: 'Bill No.' },
      { key: 'amount', title: 'Amount', numeric: true, footer: totalOf(rows) },
    ],
  }),
  cells: (bill) => ({ ...bill, amount: formatInr(bill.amount) }),
  figures: ({ rows }) => [{ label: 'Total', value: totalOf(rows) }],
  card: ({ number, party, amount }) => ({
    title: party,
    subtitle: number,
    amount: formatInr(amount),
    tone: 'danger',
  }),
  leadsTo: ({ number }) =>
    number === 'INV/11' ? undefined : { path: `/specimens?bill=${encodeURIComponent(number)}` },
  buttons: [
    { text: 'Count', icon: bookOutline, run: ({ shown }) => notify(`${shown?.rows.length} bills`) },
  ],
  export: {
    text: 'Export CSV',
    file: ({ rows }) => ({
      title: 'Parties with open bills',
      headers: ['Party'],
      rows: rows.map(({ party }) => [party]),
    }),
  },
};

function totalOf(rows: readonly Bill[]): string {
  return formatInr(sumDecimals(rows.map(({ amount }) => amount)));
}

/** A report with everything that a description can say. */
export default function ReportScreenSpecimen() {
  return (
    <BrowserRouter>
      <ReportScreen report={openBills} />
    </BrowserRouter>
  );
}

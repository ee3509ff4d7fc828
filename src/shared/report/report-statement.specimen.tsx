/*
 * Shows an expense statement through `ReportScreen`, from a description whose `load` resolves to a
 * fixed list. The loaded entries are narrowed by the filter text in `rows`, and a search then
 * works on what is left, with the total exempt. The description names `Statement` as its body,
 * which hands the same description on to `ReportBody` and can change the filters from a button of
 * its own.
 */
import { BrowserRouter } from 'react-router';
import { formatInr } from './formats';
import { ReportBody } from './ReportBody';
import { ReportScreen } from './ReportScreen';
import type { ReportBodyProps } from './report-controls';
import type { ReportDescription } from './report-description';

interface Entry {
  name: string;
  level: 'group' | 'entry' | 'total';
  amount: number;
}

interface StatementFilters {
  text: string;
}

/**
 * Nothing adds these up, so amounts must be changed together: 12,500 + 62,000 gives the 74,500 of
 * the first group, and with 21,000 the total of 95,500.
 */
const entries: readonly Entry[] = [
  { name: 'Direct Expenses', level: 'group', amount: 74_500 },
  { name: 'Freight', level: 'entry', amount: 12_500 },
  { name: 'Wages', level: 'entry', amount: 62_000 },
  { name: 'Indirect Expenses', level: 'group', amount: 21_000 },
  { name: 'Rent', level: 'entry', amount: 21_000 },
  { name: 'Total', level: 'total', amount: 95_500 },
];

const statement: ReportDescription<StatementFilters, readonly Entry[], Entry> = {
  title: 'Expenses',
  heading: (shown, { address }) =>
    `${address.firm ?? 'Expenses'}${shown ? ` (${shown.rows.length})` : ''}`,
  backPath: '/specimens',
  texts: { empty: 'No expenses found.' },
  filters: {
    start: () => ({ text: '' }),
    fields: () => [{ kind: 'text', key: 'text', label: 'Filter by name' }],
    drawAtOnce: ['text'],
  },
  load: async () => {
    return entries;
  },
  failures: { all: { heading: 'Unable to load the expenses' } },
  // An empty text is part of every name, so the filters of the start let all six entries through.
  // The total has no exception here, unlike in the search.
  rows: (answer, { text }) => answer.filter(({ name }) => name.toLowerCase().includes(text)),
  search: {
    placeholder: 'Search group or ledger...',
    fields: ({ name }) => [name],
    keeps: ({ level }) => level === 'total',
  },
  table: () => ({
    id: 'expenses',
    columns: [
      { key: 'name', title: 'Particulars' },
      { key: 'amount', title: 'Amount', numeric: true },
    ],
  }),
  cells: ({ name, level, amount }) => ({
    name: level === 'group' ? `▸ ${name}` : name,
    amount: formatInr(amount),
  }),
  card: ({ name, level, amount }) => ({ title: name, level, amount: formatInr(amount) }),
  leadsTo: ({ name, level }) => (level === 'total' ? undefined : { path: `?firm=${name}` }),
  body: Statement,
  export: {
    text: 'Excel',
    inCardsOnly: true,
    file: ({ rows }) => ({
      title: 'Expenses',
      headers: ['Name'],
      rows: rows.map(({ name }) => [name]),
    }),
  },
};

/**
 * A function declaration is hoisted, so `statement` can name it above; it reads `statement` itself
 * only when drawn.
 */
function Statement(props: ReportBodyProps<StatementFilters, readonly Entry[], Entry>) {
  return (
    <>
      <p>
        <button type="button" className="nv-link" onClick={() => props.change({ text: 're' })}>
          Only rent
        </button>
      </p>
      <ReportBody report={statement} {...props} />
    </>
  );
}

/** A statement: groups with their entries, and a body that stands around them. */
export default function ReportStatementSpecimen() {
  return (
    <BrowserRouter>
      <ReportScreen report={statement} />
    </BrowserRouter>
  );
}

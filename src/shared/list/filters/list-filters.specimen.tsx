/*
 * Shows a whole list screen for GST bills, with filters, rows and a document view, inside a router
 * that keeps its location in memory. The list description carries the document description along
 * as its view, and both ask `isEInvoiceLocked` about the same record, so that badge, status, note
 * and rights agree.
 */
import { MemoryRouter } from 'react-router';
import { textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import { recordPath } from '@/core/record-id';
import { formatInr } from '@/core/rupees';
import { partyChoices } from '../../choice-lists';
import type { DocumentDescription } from '../../document-view/document-description';
import { textFact } from '../../document-view/facts';
import { usualBody, viewOfKind } from '../../document-view/kind-view';
import { isEInvoiceLocked } from '../../e-bills/e-documents';
import { pickerField } from '../../picker/picker-field';
import { ListScreen } from '../ListScreen';
import type { ListDescription, ListFilterValues } from '../list-description';
import { dateRange } from './list-filters';

/** Says all that the usual documents leave to the shape. */
const bill: DocumentDescription = {
  title: 'GST Bill',
  endpoint: 'sales-invoices',
  // With `||` an empty text falls back on "Sale" too, which `??` would let through.
  voucherCode: ({ vou_name_s }) => textOf(vou_name_s) || 'Sale',
  number: ['trans_number'],
  date: ['trans_date'],
  numberLabel: 'Vou. No.',
  dateLabel: 'Vou. Date',
  editLabel: 'Edit GST Bill',
  body: usualBody,
  related: ({ party_id }) => ({ party_details: recordPath('parties', textOf(party_id)) }),
  // One test decides both label and look; change them together, or a registered bill could look
  // pending.
  status: (record) => ({
    label: isEInvoiceLocked(record) ? 'Registered' : 'Amount Due',
    look: isEInvoiceLocked(record) ? 'confirmed' : 'pending',
    line: `${textOf(record.memo_type)} • ${formatDate(record.trans_date)}`,
    amount: textOf(record.taxable_amount),
  }),
  facts: [textFact('Payment Mode', 'memo_type')],
  isLocked: isEInvoiceLocked,
  // For an unlocked bill the spread gets `false`, which adds no key, so no note is there at all.
  breakdown: ({ record }, inr) => ({
    title: 'Summary Totals',
    rows: [
      { label: 'Difference', amount: inr(record.round_off_amount), tone: 'danger' },
      { label: 'Voucher Amount', amount: inr(record.net_amount) },
    ],
    ...(isEInvoiceLocked(record) && { note: 'It is registered and can no longer be changed.' }),
  }),
  noRemarks: '-',
};

const list: ListDescription = {
  title: 'GST Bill',
  moduleCode: 'specimen-bills',
  noun: 'GST bill',
  path: 'sales-invoices',
  // The badge shows the memo type until the bill is locked, then "LOCKED" takes its place.
  row: (record) => ({
    title: textOf(record.trans_number),
    subtitle: textOf(record.party_name),
    amount: formatInr(record.net_amount),
    date: formatDate(record.trans_date),
    badge: isEInvoiceLocked(record) ? 'LOCKED' : textOf(record.memo_type),
  }),
  filters: {
    title: 'Filter GST Bills',
    lists: { parties: () => partyChoices({ party_category: '1' }) },
    aboveRows: 'memo_type',
    // `parties` is empty by default, since the sections are also built before the choice lists are
    // read. The key `memo_type` must stay among these fields: `aboveRows` finds its buttons by it,
    // and its option with the value '' stands for no filter.
    sections: ({ parties = [] }) => [
      {
        title: 'Search & Party',
        fields: [
          { kind: 'text', key: 'search', label: 'Search', placeholder: 'Number, remark...' },
          pickerField<ListFilterValues>({
            key: 'party_id',
            label: 'Party',
            all: 'All Parties',
            options: parties,
          }),
          {
            kind: 'choice',
            key: 'memo_type',
            label: 'Memo Type',
            options: [
              { value: '', label: 'All Types' },
              { value: 'DEBIT', label: 'On Credit' },
              { value: 'CASH', label: 'In Cash' },
            ],
          },
        ],
      },
      dateRange,
    ],
  },
  // A plain `false` leaves the action out; a refusal with title and message would offer it and say
  // why not.
  canEdit: (record) => !isEInvoiceLocked(record),
  canDelete: (record) => !isEInvoiceLocked(record),
  // Draws nothing, but must be given: a list without a form offers neither adding nor editing.
  form: () => null,
  view: viewOfKind(bill),
};

export default function ListFiltersSpecimen() {
  return (
    <MemoryRouter>
      <ListScreen list={list} />
    </MemoryRouter>
  );
}

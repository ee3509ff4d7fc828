/*
 * Builds the list screens of credit and debit notes from one shared description. `noteList` takes
 * texts and codes from `noteListSetup` and the permission, form and view from `screens`, then
 * leaves filters, rows and e-bill texts to the helpers below it. Both screens are made while the
 * module loads, before there is a note or a party to look at. Whatever depends on one is therefore
 * handed over as a function, to be called with it later.
 */
import { textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import type { JsonRecord } from '@/core/json';
import type { BadgeTone } from '@/shared/Badge';
import { partyChoices } from '@/shared/choice-lists';
import { eBillActions } from '@/shared/e-bills/e-bill-actions';
import type { EBillKind } from '@/shared/e-bills/e-bills';
import {
  eBillValue,
  hasActiveEInvoice,
  hasEwayBill,
  isEInvoiceCancelled,
  isEInvoiceLocked,
} from '@/shared/e-bills/e-documents';
import type { ListFilters } from '@/shared/list/filters/list-filters';
import { listScreen } from '@/shared/list/ListScreen';
import type { ListDescription, ListFilterValues, ListRow } from '@/shared/list/list-description';
import { shownNumber, voucherPdfTexts } from '@/shared/list/list-texts';
import { pickerField } from '@/shared/picker/picker-field';
import { taxedRow } from '../taxed-row';
import { CreditNoteView, DebitNoteView } from '../taxed-voucher-views';
import { CreditNoteForm, DebitNoteForm } from './note-forms';
import { type NoteListSetup, type NoteType, noteListSetup } from './note-setup';
import { sendActions } from './send-note';

/**
 * Components stand here and not in `noteListSetup`, which holds plain texts and codes. `noteList`
 * looks both up by the same `NoteType`, so a new type needs an entry in each.
 */
const screens = {
  credit: { permission: 'creditNote', Form: CreditNoteForm, View: CreditNoteView },
  debit: { permission: 'debitNote', Form: DebitNoteForm, View: DebitNoteView },
};

export function noteList(noteType: NoteType): ListDescription {
  const setup = noteListSetup[noteType];
  const { title, moduleCode, endpoint, voucherCode, searchPlaceholder } = setup;
  const { permission, Form, View } = screens[noteType];
  return {
    title,
    moduleCode,
    noun: title,
    noticeDuration: 2500,
    searchPlaceholder,
    path: endpoint,
    params: { include_items: 1 },
    permission,
    texts: {
      deleteQuestion: (note) =>
        `Are you sure you want to delete ${title} ${shownNumber(note)}? This action cannot be undone.`,
      loadFailed: `Failed to load ${title.toLowerCase()}s:`,
      log: voucherPdfTexts.log,
    },
    filters: filtersOf(setup),
    row: (note) => noteRow(note, noteType),
    // Editing and deleting hang on the same test: a note whose e-invoice is locked loses both
    // together.
    canEdit: (note) => !isEInvoiceLocked(note),
    canDelete: (note) => !isEInvoiceLocked(note),
    form: Form,
    view: View,
    voucher: { code: ({ vou_name_s }) => textOf(vou_name_s) || voucherCode, title },
    actions: [...sendActions(setup), ...eBillActions(eBillsOf(setup))],
  };
}

/**
 * Translates the setup of a note type into what `eBillActions` asks for. `sync` and `cancel` are
 * functions because their texts name the registration concerned, which comes in as an argument,
 * while title and code are fixed per note type.
 */
function eBillsOf({ title, voucherCode, ebillDocType }: NoteListSetup): EBillKind {
  return {
    documentType: ebillDocType,
    title,
    code: voucherCode,
    registersOnce: true,
    sync: ({ name, registered }) => ({
      title: `Sync ${name}`,
      message: (note) =>
        `Sync ${registered} for ${title} ${shownNumber(note)} from the govt portal?`,
      action: 'Sync',
      failed: 'Failed to sync status.',
    }),
    cancel: ({ registered }) => ({
      message: (note) => `Enter remark to cancel ${registered} for ${shownNumber(note)}:`,
      failed: 'Failed to cancel.',
    }),
  };
}

function filtersOf({ title, orderTypes }: NoteListSetup): ListFilters {
  // The order type is both the value filtered by and the text shown, so rewording one in
  // `noteSetup` also changes what the filter sends.
  const types = orderTypes.map((type) => ({ value: type, label: type }));
  return {
    title: `Filter ${title}s`,
    aboveRows: 'order_type',
    texts: { apply: 'Apply Filters', clear: 'Reset' },
    lists: { parties: () => partyChoices({ party_category: '1,2' }) },
    // While there is no `parties` list, the default leaves the picker without parties, and the
    // other fields can be shown all the same.
    sections: ({ parties = [] }) => [
      {
        title: 'Search & Party',
        fields: [
          {
            kind: 'text',
            key: 'search',
            label: 'Search',
            placeholder: 'Number, remark, doc no...',
          },
          pickerField<ListFilterValues>({
            key: 'party_id',
            label: 'Party',
            all: 'All Parties',
            placeholder: 'Filter by Party',
            options: parties,
          }),
        ],
      },
      {
        title: 'Type, Status & Dates',
        fields: [
          {
            kind: 'choice',
            key: 'order_type',
            label: 'Note Type',
            options: [{ value: '', label: 'All Types' }, ...types],
          },
          { kind: 'text', key: 'status', label: 'Status', placeholder: 'e.g. 0, 1' },
          { kind: 'date', key: 'start_date', label: 'Start Date' },
          { kind: 'date', key: 'end_date', label: 'End Date' },
        ],
      },
    ],
  };
}

/**
 * Missing texts are replaced one by one. A credit note with id 12 and neither number nor order
 * type gets the title `CN #12`, a `-` as its number, and `Credit Note` as both type and badge.
 */
function noteRow(note: JsonRecord, noteType: NoteType): ListRow {
  const { title, voucherCode, numberLabel, typeLabel, dateLabel } = noteListSetup[noteType];
  const number = textOf(note.trans_number);
  const type = textOf(note.order_type) || title;
  // `row` is spread first so that the title, badge and details set here win over its own; `party`
  // and `amounts` are placed by hand to keep the order of the details.
  const { row, party, amounts } = taxedRow(note);
  return {
    ...row,
    title: number || `${voucherCode} #${note.id}`,
    badge: type,
    badgeColor: toneOf(type, noteType),
    details: [
      { label: numberLabel, value: number || '-' },
      { label: typeLabel, value: type },
      party,
      { label: dateLabel, value: formatDate(note.trans_date) },
      ...amounts,
      ...registrations(note),
    ],
  };
}

/**
 * The order of the tests matters: `Sales Return` also contains `Sales`, so returns must be caught
 * first. `Increase Sales` on a debit note gives `tertiary`, `Decrease Sales` on a credit note
 * `success`. A note without an order type arrives here with its title, matches nothing and gets
 * `secondary`.
 */
function toneOf(type: string, noteType: NoteType): BadgeTone {
  if (type.includes('Return')) return 'warning';
  if (type.includes('Sales')) return noteType === 'credit' ? 'success' : 'tertiary';
  return type.includes('Purchase') ? 'tertiary' : 'secondary';
}

/** What the government's portals know of a note. */
function registrations(note: JsonRecord): NonNullable<ListRow['details']> {
  // The three checks below are independent, so a note can show an e-invoice and an e-way bill
  // together, and one with neither adds no details. An e-way bill without a number is shown as
  // `Active`.
  const eInvoice = (value: string) => ({ label: 'E-Invoice', value });
  return [
    ...(hasActiveEInvoice(note) ? [eInvoice('IRN Active')] : []),
    ...(isEInvoiceCancelled(note) ? [eInvoice('IRN Cancelled')] : []),
    ...(hasEwayBill(note)
      ? [{ label: 'E-Way Bill', value: eBillValue(note, 'ewayBillNumber') || 'Active' }]
      : []),
  ];
}

/**
 * These calls run during loading, so they must stay below `screens`, a constant that cannot be
 * read before its line has run.
 */
export const CreditNoteList = listScreen(noteList('credit'));
export const DebitNoteList = listScreen(noteList('debit'));

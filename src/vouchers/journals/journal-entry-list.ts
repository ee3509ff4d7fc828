/*
 * Sets up the list screen of journal entries: its filters, rows, form, view, deletion and the
 * actions above it. `listScreen` turns the description into the component, and the actions get the
 * list's controls to open forms and dialogs. Deletion has two stages, since a refusal over bill
 * settlements can lead to a second question and a second request.
 */
import {
  businessOutline,
  flashOutline,
  receiptOutline,
  swapHorizontalOutline,
  trendingDownOutline,
  trendingUpOutline,
} from 'ionicons/icons';
import { textOf } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { recordPath } from '@/core/record-id';
import { openActionSheet } from '@/shared/action-sheet';
import { partyChoices } from '@/shared/choice-lists';
import { dateRange, type ListFilters } from '@/shared/list/filters/list-filters';
import { listScreen } from '@/shared/list/ListScreen';
import type {
  ListControls,
  ListDescription,
  ListFilterValues,
  RecordQuestion,
} from '@/shared/list/list-description';
import { shownNumber, voucherPdfTexts } from '@/shared/list/list-texts';
import { pickerField } from '@/shared/picker/picker-field';
import { BankInterestHavalaModal } from '../postings/BankInterestHavalaModal';
import { DepreciationHavalaModal } from '../postings/DepreciationHavalaModal';
import { PnlHavalaModal } from '../postings/PnlHavalaModal';
import { type EntryModeName, journalPath } from './entry-modes';
import { JournalEntryForm } from './JournalEntryForm';
import JournalEntryView from './JournalEntryView';
import { type JournalEntry, journalCode } from './journal-entry';
import { settlementQuestion } from './settlement-conflict';
import { journalRow } from './shown-journal';

type Controls = ListControls<JournalEntry>;

/**
 * Returns the action for a mode. No record is passed, so the form opens for a new entry.
 */
const openMode = (entryMode: EntryModeName) => (list: Controls) =>
  list.openForm(undefined, { entryMode });

/** What "Auto Havala" offers, numbered in this order. */
const autoHavala: readonly { text: string; icon: string; run: (list: Controls) => void }[] = [
  {
    text: 'Auto P&L Havala',
    icon: trendingUpOutline,
    run: (list) => list.openDialog(PnlHavalaModal),
  },
  {
    text: 'Auto Depreciation Havala',
    icon: trendingDownOutline,
    run: (list) => list.openDialog(DepreciationHavalaModal),
  },
  {
    text: 'Auto Bank Interest Havala',
    icon: businessOutline,
    run: (list) => list.openDialog(BankInterestHavalaModal),
  },
  { text: 'Auto GST Journal', icon: receiptOutline, run: openMode('gst-journal') },
  { text: 'Auto GST Havala', icon: swapHorizontalOutline, run: openMode('gst-havala') },
];

/**
 * The numbers come from the position in `autoHavala`, as in "1. Auto P&L Havala", so moving an
 * entry also renumbers the menu.
 */
function offerAutoHavala(list: Controls): void {
  const entries = autoHavala.map(({ text, icon, run }, at) => ({
    text: `${at + 1}. ${text}`,
    icon,
    // The menu calls its handlers without the list, so it is bound here.
    handler: () => run(list),
  }));
  void openActionSheet('Auto Havala Adjustments', entries);
}

const filters: ListFilters = {
  title: 'Filter Journal Entries',
  lists: { ledgers: () => partyChoices({}, 'Ledger') },
  // The ledgers default to an empty list, so the filter can be drawn before they have arrived.
  sections: ({ ledgers = [] }) => [
    {
      title: 'Search & Account Filter',
      fields: [
        {
          kind: 'text',
          key: 'search',
          label: 'Search',
          placeholder: 'JV. No., Party, or Remark...',
        },
        pickerField<ListFilterValues>({
          key: 'party_id',
          label: 'Party / Ledger',
          all: 'All Parties / Ledgers',
          options: ledgers,
        }),
      ],
    },
    dateRange,
  ],
};

/**
 * Shared by the plain deletion and the one that removes settlements, so both report in the same
 * words.
 */
const deletion = {
  done: 'Journal Entry deleted successfully!',
  failed: 'Failed to delete Journal Entry.',
  log: 'Delete error:',
};

/** Bills that are settled with an entry are open again without it, and the user decides about that. */
function withSettlements(refusal: unknown): RecordQuestion<JournalEntry> | undefined {
  // The text given here is the fallback wording. Whether a refusal is about settlements at all is
  // decided in `settlementQuestion`.
  const message = settlementQuestion(
    refusal,
    'Voucher has bill-wise settlements. Remove settlements and delete?',
  );
  // Any other refusal raises no question, and `undefined` says so to the list.
  if (!message) return undefined;
  return {
    ...deletion,
    title: 'Voucher Has Settlements',
    // The message was worked out above from the refusal, so the entry itself is not needed for it.
    message: () => message,
    action: 'Remove & Delete',
    danger: true,
    // The same path as a plain deletion, with the user's consent added as `remove_settlements`.
    // This flag must only be sent once the question has been answered.
    request: ({ id }) =>
      apiClient.delete(recordPath(journalPath, textOf(id)), { remove_settlements: true }),
  };
}

/**
 * Form, view and list share `journalPath` and the fallback `journalCode`, so a change to either
 * has to suit all of them.
 */
const journalEntryList: ListDescription<JournalEntry> = {
  title: 'Journal Entry',
  moduleCode: 'journal',
  noun: 'journal entry',
  noticeDuration: 2500,
  path: journalPath,
  permission: 'journalEntry',
  texts: {
    deleteQuestion: (entry) =>
      `Are you sure you want to delete Journal Entry ${shownNumber(entry)}? This action cannot be undone.`,
    deleted: deletion.done,
    deleteFailed: deletion.failed,
    loadFailed: 'Failed to load journal entries:',
    ...voucherPdfTexts,
  },
  filters,
  row: journalRow,
  // No entry is held back in the list itself. Objections come as an answer to the request and go
  // through `removeRefusal`.
  canDelete: () => true,
  removeRefusal: { refusedQuestion: withSettlements },
  form: JournalEntryForm,
  view: JournalEntryView,
  voucher: {
    // Falls back in the same way as the view does, so an entry has the same voucher code in both
    // places.
    code: ({ vou_name_s }) => textOf(vou_name_s) || journalCode,
    title: 'Journal Entry',
  },
  topActions: [
    { text: 'Auto Havala', icon: flashOutline, right: 'write', run: offerAutoHavala },
    { text: 'GST Havala', right: 'write', run: openMode('gst-havala') },
    { text: 'GST Journal', right: 'write', run: openMode('gst-journal') },
    {
      text: 'Auto Havala Workflows',
      icon: flashOutline,
      floats: true,
      right: 'write',
      run: offerAutoHavala,
    },
  ],
};

/**
 * Built once when the module loads, so the component keeps its identity between renders.
 */
const JournalEntryList = listScreen(journalEntryList);
export default JournalEntryList;

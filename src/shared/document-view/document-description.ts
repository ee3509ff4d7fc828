import type { ComponentType } from 'react';
import { firstFilled } from '@/core/answers';
import { formatDate } from '@/core/dates';
import type { DecimalInput } from '@/core/decimal';
import type { JsonRecord } from '@/core/json';
import { told } from '../form/fields';
import type { RowButton } from '../list/row-menu';
import type { Amounts } from '../record-view/AmountList';
import type { DisplayLine, TotalRules, ViewTotals } from './display-lines';

/**
 * All that the view of one kind of document knows and `DocumentView` does not. What a description
 * leaves out follows the usual documents from enquiry to invoice.
 */
export interface DocumentDescription {
  /** "Sales Quotation": also the beginning and end of further texts, "Edit Sales Quotation". */
  title: string;
  /** What printing and sharing call it: "document" where nothing else is said. */
  noun?: string;
  /** What the message of a failed reading calls it, where that is neither of the two. */
  unreadName?: string;
  /** The record is read below this path. */
  endpoint: string;
  /** Reads the record out of an answer that does not hold all of it in one place. */
  pick?(answer: unknown): JsonRecord | null;
  /** Fields that a single read may leave empty; they stay as the row of the list had them. */
  fromRow?: readonly string[];
  /** What it names by an id alone, by the members under which it is read into the record. */
  related?(record: JsonRecord): Readonly<Record<string, string | undefined>>;
  voucherCode: TextOfRecord;

  /** The fields of its number and its date; the first filled one counts. */
  number: readonly string[];
  date: readonly string[];
  numberLabel?: string;
  /** Empty where the facts name the date themselves. */
  dateLabel?: string;
  /** The series of a record that names none; the title when left out. */
  series?: string;
  /** Stands before the id of a document without a number: in the header, and as name of its PDF. */
  untitled?: { header?: TextOfRecord; pdf?: TextOfRecord };

  /** From top to bottom. */
  body: readonly ComponentType<ShownDocument>[];
  status(record: JsonRecord): DocumentStatus;
  /** What stands beside number and date; rows without a value are left out. */
  facts: readonly Fact[];
  party?: PartyWords;
  /** False for a document that names no prices yet. */
  amounts?: TotalRules | false;
  /** Takes the place of the totals of its lines. */
  breakdown?(shown: ShownDocument, inr: (amount: unknown) => string): Amounts;
  /** Stands for missing remarks; without it they have no card. */
  noRemarks?: string;

  /** Neither edited nor deleted, whatever the opener allows. */
  isLocked?(record: JsonRecord): boolean;
  /** What the edit button says, "Edit Document". */
  editLabel?: string;
  /** The order of the entries under "More". */
  sheet?: readonly SheetPart[];
  /** Offered with `own`, and like `send` only where no list brings actions for the same. */
  ownEntries?(record: JsonRecord): RowButton[];
  /** The lines of the history. */
  history?(shown: ShownDocument): readonly string[];
}

type TextOfRecord = string | ((record: JsonRecord) => string);

export type SheetPart = 'edit' | 'own' | 'actions' | 'pdf' | 'send' | 'delete';

export interface DocumentStatus {
  label: string;
  look: 'paid' | 'cash' | 'confirmed' | 'pending' | 'closed';
  /** In place of series and date. */
  line?: string;
  /** In place of the total of its lines. */
  amount?: DecimalInput;
}

export interface Fact {
  label: string;
  value(record: JsonRecord, document: DocumentDescription): string;
}

export interface PartyWords {
  /** Heads the card. */
  title: string;
  /** Before the name in the history. */
  label: string;
  /** In place of a name that nobody knows. */
  unknown: string;
}

/** What a card of the body gets to show. */
export interface ShownDocument {
  document: DocumentDescription;
  record: JsonRecord;
  /**
   * A row of a list lacks lines and terms; it stands in until the whole record has been read, and
   * what is related to it.
   */
  isWhole: boolean;
  lines: readonly DisplayLine[];
  totals: ViewTotals;
}

const usualParty: PartyWords = { title: 'Party Details', label: 'Party', unknown: 'Party' };

export function partyWordsOf({ party = usualParty }: DocumentDescription): PartyWords {
  return party;
}

export function voucherCodeOf({ voucherCode }: DocumentDescription, record: JsonRecord): string {
  return told(voucherCode, record);
}

export function numberOf(document: DocumentDescription, record: JsonRecord): string {
  const { id } = record;
  const unnumbered = `${told(document.untitled?.header ?? document.voucherCode, record)} #${id}`;
  return firstFilled(record, document.number) || (id ? unnumbered : '-');
}

export function pdfTitleOf(document: DocumentDescription, record: JsonRecord): string {
  const unnumbered = `${told(document.untitled?.pdf ?? document.title, record)} #${record.id}`;
  return firstFilled(record, document.number) || unnumbered;
}

export function dateOf(document: DocumentDescription, record: JsonRecord): string {
  return formatDate(firstFilled(record, document.date));
}

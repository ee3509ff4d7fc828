import type { ComponentType } from 'react';
import { firstFilled } from '@/core/answers';
import { formatDate } from '@/core/dates';
import type { JsonRecord } from '@/core/json';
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
  /** The record is read below this path. */
  endpoint: string;
  voucherCode: string;

  /** The fields of its number and its date; the first filled one counts. */
  number: readonly string[];
  date: readonly string[];
  dateLabel?: string;
  /** The series of a record that names none; the title when left out. */
  series?: string;
  /** Stands before the id of a document without a number: in the header, and as name of its PDF. */
  untitled?: { header?: string; pdf?: string };

  /** From top to bottom. */
  body: readonly ComponentType<ShownDocument>[];
  status(record: JsonRecord): DocumentStatus;
  /** What stands beside number and date; rows without a value are left out. */
  facts: readonly Fact[];
  party: PartyWords;
  /** False for a document that names no prices yet. */
  amounts?: TotalRules | false;

  /** The order of the entries under "More". */
  sheet?: readonly SheetPart[];
  /** The lines of the history. */
  history?(shown: ShownDocument): readonly string[];
}

export type SheetPart = 'edit' | 'own' | 'actions' | 'pdf' | 'send' | 'delete';

export interface DocumentStatus {
  label: string;
  look: 'paid' | 'cash' | 'confirmed' | 'pending' | 'closed';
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
  /** A row of a list lacks lines and terms; it stands in until the whole record has been read. */
  isWhole: boolean;
  lines: readonly DisplayLine[];
  totals: ViewTotals;
}

export function numberOf(document: DocumentDescription, record: JsonRecord): string {
  const { id } = record;
  const unnumbered = `${document.untitled?.header ?? document.voucherCode} #${id}`;
  return firstFilled(record, document.number) || (id ? unnumbered : '-');
}

export function pdfTitleOf(document: DocumentDescription, record: JsonRecord): string {
  const unnumbered = `${document.untitled?.pdf ?? document.title} #${record.id}`;
  return firstFilled(record, document.number) || unnumbered;
}

export function dateOf(document: DocumentDescription, record: JsonRecord): string {
  return formatDate(firstFilled(record, document.date));
}

/*
 * Builds the values that a document form opens with, for a new document or from a stored record.
 * Both ways look the party up in the list through listedParty, and both put noTotals in place
 * until the other values are complete, since the totals are worked out from those. A new document
 * has its lines taxed and its totals calculated here, while a stored one goes through storedLines
 * and storedTotals.
 */
import { isFilled, textOf } from '@/core/answers';
import { toIsoDate } from '@/core/dates';
import { toNumber } from '@/core/decimal';
import { newVoucherDate } from '@/core/financial-years';
import { firstFilledList } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { type Party, partyText } from '@/core/party';
import { findById, type RecordId } from '@/core/record-id';
import { isSameText } from '@/core/typed-text';
import { termsOfStoredDocument } from '../terms/document-terms';
import { firstNumber, usualPrefix } from '../voucher-number/voucher-number';
import { changeParty } from './changes';
import { firstClass, storedClass, taxTypeOf } from './document-class';
import {
  type DocumentValues,
  emptyHeader,
  noTotals,
  type StoredDocument,
  type VoucherHeader,
} from './document-values';
import { storedExpenses, storedRoundOff } from './expenses';
import { retaxed, storedLines } from './lines/document-lines';
import type { DocumentContext } from './lookups';
import { localTotals, storedTotals } from './totals';

/** A new document; `given` is a record without an id that fills some of its fields. */
export function newDocument(context: DocumentContext, given?: StoredDocument): DocumentValues {
  const { form, lookups } = context;
  const { trans_prefix, trans_no, trans_number } = firstNumber(form.number, lookups);
  // A full set of values has to exist first, because changeParty works on one and returns the
  // next.
  const blank: DocumentValues = {
    ...emptyHeader,
    id: '',
    trans_prefix,
    trans_no,
    trans_date: newVoucherDate(),
    ...firstClass(context),
    lines: [],
    sourceParty: '',
    savedLines: [],
    terms: form.terms ? lookups.terms : [],
    expenses: {},
    savedRoundOff: 0,
    taxData: [],
    billTotal: toNumber(given?.bill_total),
    totals: noTotals,
  };
  const party = given && partyOf(given, context);
  // Later spreads win: the party overrides the blank values, the form's start overrides the party,
  // and the number comes last so that neither replaces it. With 'doc_no' as the form's number
  // field, the number goes there and trans_number keeps what the earlier spreads gave it.
  const values: DocumentValues = {
    ...(party ? changeParty(blank, party, context) : blank),
    ...(!party && { party_name: textOf(given?.party_name) }),
    ...form.header.start?.(given, context),
    [form.number.field ?? 'trans_number']: trans_number,
  };
  // The tax type is asked for only now, as the party and the form's start may have changed the
  // values that it is told from.
  const taxClass = { tax_type: taxTypeOf(values, context) };
  const lines = retaxed(values.lines, taxClass, context);
  // The retaxed lines are passed on their own, because values still holds the lines from before.
  return { ...values, lines, totals: localTotals(lines, context, values) };
}

/** The party that a record names, as the list tells it, else as far as the record does. */
function partyOf(record: StoredDocument, context: DocumentContext): Party | undefined {
  const id = blankIfZeroId(record.party_id);
  // A party with an id that the list lacks is made from the record itself; with neither an id nor
  // a match there is none.
  return listedParty(record, context) ?? (id ? { ...record, id } : undefined);
}

/** The party in the list that a record names, by its id or else by its name. */
function listedParty(
  record: StoredDocument,
  { form, lookups: { parties } }: DocumentContext,
): Party | undefined {
  const id = blankIfZeroId(record.party_id);
  // An id settles the matter: when the list does not have it, the name is not tried, which could
  // hit another party.
  if (id) return findById(parties, id);
  const name = textOf(record.party_name);
  if (!name || !form.party.foundByName) return undefined;
  return parties.find((party) => isSameText(partyText(party, 'name'), name));
}

/** The fields that every document keeps alike. */
function storedHeader(record: StoredDocument): VoucherHeader {
  // The keys of emptyHeader decide what is read, so other fields of the record do not slip in.
  // Only names that end in _date are read as dates.
  const fields = Object.keys(emptyHeader).map((field) => [
    field,
    field.endsWith('_date') ? toIsoDate(record[field]) : textOf(record[field]),
  ]);
  return Object.fromEntries(fields);
}

/** A stored document as it was saved: what it has not got is not made up, its terms least of all. */
export function storedDocument(
  record: StoredDocument,
  id: string,
  context: DocumentContext,
): DocumentValues {
  const { form } = context;
  const party = listedParty(record, context);
  // The id may come from a party that was found by its name alone.
  const party_id = blankIfZeroId(record.party_id) || textOf(party?.id);
  // The record's own value goes first. The list fills a gap only in fields that the form names in
  // completes: a record without tin_no takes the party's gstin if 'tin_no' is among them, else it
  // stays empty.
  const completed = (field: (typeof form.party.completes)[number], fromList: string) =>
    blankIfZeroId(record[field]) || (form.party.completes.includes(field) ? fromList : '');
  const lines = storedLines(record, context);
  // Only an absent prefix gets the usual one; a stored empty prefix stays empty. What header.read
  // returns overrides the fields above it, but not the lines, terms or expenses below. The fields
  // lines and savedLines begin as the same array, so an edit has to replace lines and not alter it
  // in place.
  const values: DocumentValues = {
    ...storedHeader(record),
    id: textOf(record.id) || id,
    ...(record.trans_prefix === undefined && { trans_prefix: usualPrefix(form.number) }),
    trans_no: isFilled(record.trans_no) ? (record.trans_no as RecordId) : '1',
    trans_date: toIsoDate(record.trans_date, true),
    party_id,
    party_name: completed('party_name', partyText(party, 'name')),
    tin_no: completed('tin_no', partyText(party, 'gstin')),
    state_code: completed('state_code', textOf(party?.state_code)),
    ...storedClass(record, context),
    ref_id: blankIfZeroId(record.ref_id),
    ship_to_id: blankIfZeroId(record.ship_to_id),
    ...form.header.read?.(record, context),
    lines,
    sourceParty: party_id,
    savedLines: lines,
    terms: storedTerms(record, context),
    expenses: storedExpenses(record),
    savedRoundOff: storedRoundOff(record),
    taxData: Array.isArray(record.taxData) ? record.taxData : [],
    billTotal: 0,
    totals: noTotals,
  };
  return { ...values, totals: storedTotals(record, values, context) };
}

/**
 * The form names the fields that may hold terms, and their order decides which filled list is
 * taken. A form without terms names none.
 */
function storedTerms(record: StoredDocument, { form }: DocumentContext) {
  const fields = form.terms?.fields ?? [];
  return termsOfStoredDocument({
    termsData: firstFilledList(...fields.map((field) => record[field])),
  });
}

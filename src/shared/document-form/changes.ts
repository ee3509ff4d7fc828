import { textOf } from '@/core/answers';
import { isDateOnOrAfter } from '@/core/dates';
import { type Party, partyText } from '@/core/party';
import { findById } from '@/core/record-id';
import { type TaxClass, tradeType } from '@/core/tax';
import { collectSourceRefs } from '../lines/source-refs';
import { classFields, classForParty, taxTypeOf } from './document-class';
import type { DocumentLine, DocumentValues } from './document-values';
import { retaxed } from './lines/document-lines';
import type { LineContext } from './lines/line-entry';
import type { DocumentContext } from './lookups';

/** One field of the header as the user left it, and what follows from it. */
export function changeHeader<Key extends keyof DocumentValues>(
  values: DocumentValues,
  key: Key,
  value: DocumentValues[Key],
  context: DocumentContext,
): DocumentValues {
  if (key === 'tax_class_id') return changeTaxClass(values, textOf(value), context);
  return { ...values, [key]: value };
}

/** Whether a date was entered that lies before the document's own. */
export function isTooEarly(
  values: DocumentValues,
  key: string,
  { form }: DocumentContext,
): boolean {
  const later = form.header.laterDates?.find((each) => each === key);
  return later !== undefined && !isDateOnOrAfter(values.trans_date, values[later]);
}

/**
 * The party, chosen or created. A new document follows it with its tax class. One that was saved keeps its class
 * and rates, which may have been agreed on, unless they are for trade within the state and another party sits
 * elsewhere, or the other way round.
 */
export function changeParty(
  values: DocumentValues,
  party: Party,
  context: DocumentContext,
): DocumentValues {
  const party_id = textOf(party.id);
  const isSame = party_id === values.party_id;
  const changed: DocumentValues = {
    ...values,
    party_id,
    party_name: partyText(party, 'name'),
    tin_no: partyText(party, 'gstin'),
    state_code: textOf(party.state_code),
    // The goods must not go to an address of the party before.
    ...(!isSame && { ship_to_id: '', from_vou_name_s: '', ref_id: '' }),
  };
  if (values.id && (isSame || suitsParty(values, party, context))) return changed;
  const taxClass = classForParty(party, context);
  return taxClass ? withTaxClass(changed, taxClass, context) : changed;
}

function suitsParty(values: DocumentValues, party: Party, context: DocumentContext): boolean {
  const taxType = taxTypeOf(values, context);
  return taxType === 3 || taxType === (tradeType(party) ?? taxType);
}

export function changeTaxClass(
  values: DocumentValues,
  tax_class_id: string,
  context: DocumentContext,
): DocumentValues {
  const taxClass = findById(context.lookups.taxClasses, tax_class_id);
  // Without a class, nothing of the one before may stay: it would tax the lines that follow.
  const unclassed = { ...values, ...context.form.taxClass.usual, tax_class_id };
  return withTaxClass(unclassed, taxClass, context);
}

function withTaxClass(
  values: DocumentValues,
  taxClass: TaxClass | undefined,
  context: DocumentContext,
): DocumentValues {
  return {
    ...values,
    ...(taxClass && classFields(taxClass, context)),
    lines: retaxed(values.lines, taxClass, context),
  };
}

/**
 * A line as the editor made it, for the tax class that the document has by now: a party created just
 * before may have brought another one while the editor was open.
 */
export function enterLine(
  values: DocumentValues,
  line: DocumentLine,
  { taxType: madeFor, ...context }: LineContext,
  position?: number,
): DocumentValues {
  if (taxTypeOf(values, context) === madeFor) return putLine(values, line, position);
  const taxClass = findById(context.lookups.taxClasses, values.tax_class_id);
  const [charged = line] = retaxed([line], taxClass, context);
  return putLine(values, charged, position);
}

/** Puts a line into its place; without one, at the end. */
export function putLine(
  values: DocumentValues,
  line: DocumentLine,
  position = values.lines.length,
): DocumentValues {
  return withLines(values, values.lines.toSpliced(position, 1, line));
}

export function dropLine(values: DocumentValues, position: number): DocumentValues {
  return withLines(values, values.lines.toSpliced(position, 1));
}

function withLines(values: DocumentValues, lines: readonly DocumentLine[]): DocumentValues {
  const before = collectSourceRefs(values.lines);
  const after = collectSourceRefs(lines);
  const isSame = before.refId === after.refId && before.fromVouNameS === after.fromVouNameS;
  // When a source has lost its last line, the header must not go on naming it.
  return { ...values, lines, ...(!isSame && { from_vou_name_s: '', ref_id: '' }) };
}

/** The totals depend on lines, party, tax class and rounding, and on nothing else. */
export function changesTotals(before: DocumentValues, after: DocumentValues): boolean {
  return (
    before.lines !== after.lines ||
    before.party_id !== after.party_id ||
    before.tax_class_id !== after.tax_class_id ||
    before.apply_round !== after.apply_round
  );
}

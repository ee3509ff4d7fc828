import { firstFilled, isFilled, textOf } from '@/core/answers';
import { isDateOnOrAfter } from '@/core/dates';
import { addDecimal, toNumber } from '@/core/decimal';
import { recordOf } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { type Party, partyText } from '@/core/party';
import { type Item, itemCode } from '@/core/product';
import { type LineRates, wholeRates } from '@/core/tax';
import { type Check, missing } from '../form/checks';
import type { LotMode } from '../lots/lot-records';
import type { DocumentTexts } from './document-form';
import type { DocumentLine, DocumentValues } from './document-values';
import type { LineEntry } from './lines/line-entry';
import { lotFault, repeatedSerial } from './lines/line-lots';

/** What most descriptions say in the same words. */

export const partyRequired = missing<DocumentValues>('party_id', 'Party Name is required.');
export const taxClassRequired = missing<DocumentValues>('tax_class_id', 'Tax Class is required.');

export const linesRequired: Check<DocumentValues> = {
  message: 'At least one item is required in Product Details.',
  fails: ({ lines }) => lines.length === 0,
};

/** The document's date may have been moved past these since they were entered. */
export function datesInOrder(
  ...later: readonly ('delivery_date' | 'due_date')[]
): Check<DocumentValues> {
  return {
    message: 'Please select valid Date.',
    fails: (values) => later.some((key) => !isDateOnOrAfter(values.trans_date, values[key])),
  };
}

/** Goods that were sold or bought at the counter under a name of their own, and are booked so. */
export function isNamedAlone(line: DocumentLine | undefined): boolean {
  return isFilled(line?.id) && blankIfZeroId(line?.item_id) === '' && isFilled(line?.item_name);
}

/** A line needs a product and a quantity. */
export function lineChecks(
  noProduct = 'Please select a Product.',
  noQuantity = 'Please enter a valid Quantity greater than 0.',
): readonly Check<LineEntry>[] {
  return [
    {
      key: 'item_id',
      message: noProduct,
      fails: ({ item_id, opened }) => item_id === '' && !isNamedAlone(opened),
    },
    { key: 'qty', message: noQuantity, fails: ({ qty }) => !(toNumber(qty) > 0) },
  ];
}

export function priceRequired(message: string): Check<LineEntry> {
  return { key: 'price', message, fails: ({ price }) => !(toNumber(price) > 0) };
}

/** The lots of the line in the editor, and why it cannot be saved with them. */
export function lotsOfEntry(mode: LotMode): Check<LineEntry> {
  const faultOf = (entry: LineEntry) =>
    entry.stock_eff === undefined
      ? `The stock type of "${entry.item_name}" could not be read. Please try again.`
      : lotFault(entry, mode);
  return {
    key: 'stock_detail',
    fails: (entry) => faultOf(entry) !== undefined,
    message: (entry) => faultOf(entry) ?? '',
  };
}

/** The same for all lines: those taken from other documents have seen no editor. */
export function lotsOfLines(mode: LotMode): Check<DocumentValues> {
  const faultOf = ({ lines }: DocumentValues) => {
    const faulty = lines.find((line) => lotFault(line, mode));
    return faulty ? lotFault(faulty, mode) : repeatedSerial(lines);
  };
  return {
    fails: (values) => faultOf(values) !== undefined,
    message: (values) => faultOf(values) ?? '',
  };
}

/** Beside the name of a party, where it is chosen: its code, else its GSTIN. */
export function codeOrGstin(party: Party) {
  return { sublabel: textOf(party.party_code) || partyText(party, 'gstin') || undefined };
}

/** The GSTIN alone, in the same place. */
export function gstinOf(party: Party) {
  const gstin = partyText(party, 'gstin');
  return { sublabel: gstin ? `GST: ${gstin}` : undefined };
}

/** Beside the name of a product, where it is chosen: its price by the first of these fields that tells one. */
export function codeAndPrice(...fields: readonly (keyof Item)[]) {
  return (item: Item) => {
    const code = itemCode(item);
    const price = firstFilled(item, fields);
    const parts = [code && `Code: ${code}`, price && `Price: ₹${price}`];
    return { sublabel: parts.filter(Boolean).join(' | ') || undefined };
  };
}

/** On the card of a line, the rate of its taxes with CESS; nothing where it bears none. */
export function rateWithCess(words: (rate: number) => string) {
  return ({ gst_per, tax_4_per }: DocumentLine) => {
    const rate = addDecimal(gst_per, tax_4_per);
    return rate > 0 ? words(rate) : '';
  };
}

/** The rates of an HSN row as its four slots tell them; a total beside them counts for nothing. */
export function ratesInSlots(row: object): LineRates {
  const { tax_1_per, tax_2_per, tax_3_per, tax_4_per } = recordOf(row);
  return wholeRates({ tax_1_per, tax_2_per, tax_3_per, tax_4_per });
}

interface OwnTexts extends Partial<Omit<DocumentTexts, 'logs'>> {
  titles: DocumentTexts['titles'];
  sections: DocumentTexts['sections'];
  logs?: Partial<DocumentTexts['logs']>;
}

/** Results and diagnostic lines, made from the document's name: "Sales Quotation". */
export function documentTexts(name: string, { logs, ...own }: OwnTexts): DocumentTexts {
  const inSentence = name.toLowerCase();
  return {
    created: `${name} created successfully!`,
    updated: `${name} updated successfully!`,
    revised: `${name} revised successfully!`,
    failed: `Failed to save ${name}.`,
    logs: {
      details: `Failed to load ${inSentence} details:`,
      lookups: `Failed to load ${inSentence} lookups:`,
      totals: 'transactions/calculate API call failed, falling back to local calculation:',
      save: `Save ${inSentence} error:`,
      ...logs,
    },
    ...own,
  };
}

/** "Edit Quotation (SQ/26-27/0012)"; a document without a number goes by its id. */
export function titleWithNumber(words: string) {
  return (number: string, id: string) => `${words} (${number || `#${id}`})`;
}

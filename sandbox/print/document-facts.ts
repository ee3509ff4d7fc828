/*
 * Derives what surrounds a document's lines on paper: its title, copy mark, parties and labelled
 * facts, all from the row, its kind and the firm's masters. The title and the reverse-charge fact
 * both hang on the tax class, which is looked up by its id. Addresses and the place of supply go
 * through `placed`, so a party abroad is told by country instead of state. Facts that do not apply
 * are handed on empty or false, since the sheet drops them.
 */
import { formatDate } from '@/core/dates';
import type { Row } from '../books';
import { type Desk, text } from '../desk';
import { type DocumentKind, type DocumentRow, isBooked } from '../documents/kinds';
import { nameOf } from '../parties';
import { placed, placeOfSupply } from '../places';
import type { PartyRow } from '../sample/parties';
import type { TaxClassRow } from '../sample/taxes';
import { addressText, type Fact, type PartyOnSheet, stateText } from './sheet';

/** What stands on a document beside its lines. */

/** What the law wants to read on a bill that is charged no tax, or the tax between states, for its destination. */
const destinations: Record<string, string> = {
  EXPORTGSTACC: 'Supply meant for export on payment of integrated tax',
  EXPORTTFACC:
    'Supply meant for export under bond or letter of undertaking without payment of integrated tax',
  SEZSGSTACC:
    'Supply to SEZ unit or SEZ developer for authorised operations on payment of integrated tax',
  SEZSTFACC:
    'Supply to SEZ unit or SEZ developer for authorised operations under bond or letter of undertaking without payment of integrated tax',
};

/**
 * An id that matches no class gives an empty text, so the lookup in `destinations` and the test
 * for `PURURD` both simply fail.
 */
function taxClassOf(desk: Desk, { tax_class_id }: DocumentRow): string {
  const classes = desk.read<TaxClassRow>('tax-classes');
  return text(classes.find(({ id }) => id === Number(tax_class_id))?.tax_class);
}

/**
 * Undefined for any class that `destinations` does not list; `titleOf` relies on that to tell an
 * untaxed export from a bill of supply.
 */
export function destinationOf(desk: Desk, row: DocumentRow): string | undefined {
  return destinations[taxClassOf(desk, row)];
}

/** Whether the document asks its party for money. */
export function isBill({ side, partySide }: DocumentKind): boolean {
  return side === 2 && partySide === 'debit';
}

/** Only who is registered and charges tax writes a tax invoice. */
export function titleOf(desk: Desk, kind: DocumentKind, row: DocumentRow): string {
  if (!isBill(kind)) return kind.title;
  if (!desk.firm.gstin) return 'Invoice';
  // Zero tax alone does not make a bill of supply: with class EXPORTTFACC and a `tax_amount` of 0
  // there is a destination, so it stays a tax invoice.
  return row.tax_amount === 0 && !destinationOf(desk, row) ? 'Bill of Supply' : 'Tax Invoice';
}

/** Says whose copy it is, or that it counts no more. */
export function markOf(desk: Desk, kind: DocumentKind, row: DocumentRow): string | undefined {
  // Has to come first, or a cancelled bill would still be marked as the recipient's original.
  // Kinds without a `partySide` are not marked as cancelled at all.
  if (kind.partySide && !isBooked(row)) return 'Cancelled';
  return isBill(kind) && desk.firm.gstin ? 'Original for Recipient' : undefined;
}

/** Whom a voucher is with, as the masters know the party; a document may have a name and a GSTIN of its own. */
export function partyOnSheet(
  desk: Desk,
  title: string,
  row: { party_id?: unknown; party_name?: unknown; tin_no?: unknown },
): PartyOnSheet {
  // A missing `party_id` becomes NaN, which equals no id; the sheet then has only the name and
  // GSTIN that the row itself brings.
  const known = desk.read<PartyRow>('parties').find(({ id }) => id === Number(row.party_id));
  const gstin = text(row.tin_no) || text(known?.tin_no);
  return {
    title,
    name: text(row.party_name) || text(known?.party_name),
    lines: [
      ...(known ? placeLines(known) : []),
      gstin && `GSTIN ${gstin}`,
      text(known?.party_mobile),
    ].filter(Boolean),
  };
}

/**
 * Serves parties and ship-to addresses alike. Outside India `placed` leaves the state's name
 * empty, so the second line falls back to the country. A village name goes before the city.
 */
function placeLines(place: Row): string[] {
  const { party_address, village_name, city, party_pincode, ...region } = placed(place);
  return [
    addressText(party_address, village_name || city, party_pincode),
    stateText(region) || text(region.country_name),
  ];
}

export function partiesOf(desk: Desk, kind: DocumentKind, row: DocumentRow): PartyOnSheet[] {
  const sold = isBill(kind) ? 'Bill To' : 'Customer';
  const party = partyOnSheet(desk, row.sp_type === 2 ? sold : 'Supplier', row);
  // Zero, NaN from a missing id and an address that is not found all end in the document's own
  // party standing alone.
  const shipTo = Number(row.ship_to_id) && desk.find('party-addresses', row.ship_to_id);
  if (!shipTo) return [party];
  const lines = [...placeLines(shipTo), shipTo.tin_no ? `GSTIN ${shipTo.tin_no}` : ''];
  return [party, { title: 'Ship To', name: text(shipTo.ship_to), lines }];
}

export function factsOf(desk: Desk, kind: DocumentKind, row: DocumentRow): Fact[] {
  // A date without a number is dropped, while a number without a date stands by itself.
  const dated = (number: unknown, date: unknown) =>
    [text(number), number && date ? formatDate(date) : ''].filter(Boolean).join(' of ');
  // A firm without GSTIN, or a kind with no `partySide`, tells neither place of supply nor reverse
  // charge. For the others an empty state text means a place abroad, hence the fallback to
  // 'Outside India'.
  const isTaxed = kind.partySide !== undefined && Boolean(desk.firm.gstin);
  const isNote = kind.returnType !== undefined;
  return [
    ['Due Date', kind.code === 'Sale' && formatDate(row.due_date)],
    ['Delivery Date', row.delivery_date && formatDate(row.delivery_date)],
    ['Revision', row.quote_rev_no || ''],
    [
      "Supplier's Invoice",
      kind.numberField === 'doc_no' && dated(row.trans_number, row.trans_date),
    ],
    [
      isNote ? 'Against Invoice' : 'Doc. No.',
      kind.numberField !== 'doc_no' && dated(row.doc_no, row.doc_date),
    ],
    ['Reason', isNote && row.order_type],
    ['PO / Ref. No.', row.challan_no],
    ['Place of Supply', isTaxed && (stateText(placeOfSupply(desk, row)) || 'Outside India')],
    ['Reverse Charge', isTaxed && (taxClassOf(desk, row).startsWith('PURURD') ? 'Yes' : 'No')],
    ['Transport', nameOf(desk, 'transports', row.transport_id, 'transport_name')],
    ['L.R. No.', row.lr_no],
    ['E-Way Bill No.', row.ewb_status === 1 && row.eway_bill_no],
    ['Ack. No.', row.e_inv_status === 1 && row.e_inv_no],
    ['IRN', row.e_inv_status === 1 && row.e_inv_irn],
  ];
}

import { firstFilled, textOf } from '@/core/answers';
import { toIsoDate } from '@/core/dates';
import { type JsonRecord, recordOf } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { defaultStateId } from '@/core/lookups/states';
import { digitsIn } from '@/core/typed-text';
import { billToShipTo, type EBillCodes, usualCodes } from './e-bill-codes';
import { eBillDocumentType, hasEwayBill } from './e-documents';

/** Where the goods leave from, who is billed, and where they go. */
export type Side = 'from' | 'billing' | 'ship';

type AddressPart = 'state' | 'village_name' | 'pincode' | 'address';

/**
 * What the sheet holds of one document, under the service's own names. A state stays as the document or
 * a lookup named it: which one is meant shows only in the list of states on offer.
 */
export interface EBillEntries extends Record<`${Side}_${AddressPart | 'country'}`, string> {
  document_type: string;
  transport_name: string;
  transport_id: string;
  transport_doc_no: string;
  transport_doc_date: string;
  trans_distance: string;
  vehicle_no: string;
}

export type EBillValues = EBillEntries & EBillCodes;

type Sources = Record<AddressPart, readonly string[]>;

/** Where a document may tell the address of its goods; the first filled field counts. */
const shippingSources: Sources = {
  state: [
    ...['ship_to.state_name', 'ship_to.state_code', 'ship_to.state_id', 'shipping_state'],
    ...['party.state_name', 'party.state_code', 'party.state_id', 'party_state'],
    ...['state_code', 'state_id'],
  ],
  village_name: [
    ...['ship_to.village_name', 'ship_to.district_name', 'shipping_city'],
    ...['party.village_name', 'party.district_name', 'party_city', 'city'],
  ],
  pincode: [
    ...['ship_to.party_pincode', 'shipping_pincode', 'party.party_pincode'],
    ...['party_pincode', 'pincode'],
  ],
  address: [
    ...['ship_to.party_address', 'shipping_address', 'party.party_address'],
    ...['party_address', 'address'],
  ],
};

/** Where it tells the address of the bill, if that is another one. */
const billingSources: Sources = {
  state: ['party.state_name', 'party.state_code', 'party.state_id', 'billing_state'],
  village_name: ['party.village_name', 'party.district_name', 'billing_city'],
  pincode: ['party.party_pincode', 'billing_pincode'],
  address: ['party.party_address', 'billing_address'],
};

interface Opening {
  /** The portals' code for the document, where the opener knows better than the record. */
  documentType?: string | undefined;
  country: string;
  /** The open firm, as the session holds it. */
  firm: JsonRecord;
}

/**
 * The codes that each document begins with: one that follows an export is none itself. The others stay as they were
 * last chosen.
 */
export function codesOfDocument(record: JsonRecord): Partial<EBillCodes> {
  const { supply_type, sub_supply_type, type_of_transaction, transaction_type } = usualCodes;
  const shipTo = record.ship_to_id ?? shipToOf(record).id;
  return {
    supply_type,
    sub_supply_type,
    type_of_transaction,
    transaction_type: blankIfZeroId(shipTo) ? billToShipTo : transaction_type,
    // A second e-way bill is not wanted.
    ...(hasEwayBill(record) && { ewb_status: '0' }),
  };
}

function shipToOf({ ship_to_details, ship_to }: JsonRecord): JsonRecord {
  return recordOf(ship_to_details ?? ship_to);
}

/** The entries to start with, from a row of a list as from a whole document. */
export function prefillEbillForm(
  record: JsonRecord,
  { documentType, country, firm }: Opening,
): EBillEntries {
  const party = recordOf(record.party_details ?? record.party);
  const known = { ...record, ...under('ship_to', shipToOf(record)), ...under('party', party) };
  const shipping = (part: AddressPart) => firstKnown(known, shippingSources[part]);
  const billing = (part: AddressPart) => firstKnown(known, billingSources[part]) || shipping(part);
  const distance = firstFilled(known, ['ship_to.distance', 'party.distance', 'distance']);
  return {
    document_type: documentType || eBillDocumentType(record),
    transport_name: firstFilled(record, ['transport_name']),
    transport_id: transporterId(record),
    transport_doc_no: textOf(record.transport_doc_no),
    transport_doc_date: toIsoDate(record.transport_doc_date),
    trans_distance:
      Number(distance) > 0 ? distance : firstFilled(record, ['trans_distance', 'distance']),
    vehicle_no: firstFilled(record, ['vehicle_no', 'vehicle_number']).toUpperCase(),

    from_country: country,
    from_state: firstKnown(firm, ['state_id', 'state_code']) || defaultStateId,
    from_village_name: textOf(firm.city),
    from_pincode: pincodeOf(firm.pincode),
    from_address: textOf(firm.address),

    billing_country: country,
    billing_state: billing('state') || defaultStateId,
    billing_village_name: billing('village_name'),
    billing_pincode: pincodeOf(billing('pincode')),
    billing_address: billing('address'),

    ship_country: country,
    ship_state: shipping('state') || defaultStateId,
    ship_village_name: shipping('village_name'),
    ship_pincode: pincodeOf(shipping('pincode')),
    ship_address: shipping('address'),
  };
}

/** A document may keep the number of the transporter's record in its place, which tells the portals nothing. */
function transporterId({ transport_id, transporter_gstin }: JsonRecord): string {
  const told = blankIfZeroId(transport_id);
  const isRecordNumber = /^\d{1,14}$/.test(told);
  return ((isRecordNumber ? '' : told) || textOf(transporter_gstin)).toUpperCase();
}

function under(name: string, record: JsonRecord): JsonRecord {
  return Object.fromEntries(
    Object.entries(record).map(([field, value]) => [`${name}.${field}`, value]),
  );
}

/** Of an address, the service writes 0 for a pincode or a state that nobody has entered. */
function firstKnown(record: JsonRecord, fields: readonly string[]): string {
  return fields.map((field) => blankIfZeroId(record[field])).find(Boolean) ?? '';
}

function pincodeOf(value: unknown): string {
  return digitsIn(blankIfZeroId(value)).slice(0, 6);
}

const addressParts: readonly AddressPart[] = ['state', 'village_name', 'pincode', 'address'];

/** What the service knows of the three addresses; what it does not know is left out. */
export function addressesIn(answer: JsonRecord): Partial<EBillEntries> {
  const found = (['from', 'billing', 'ship'] as const).flatMap((side) =>
    addressParts.map((part) => {
      const field = `${side}_${part}` as const;
      const text = firstKnown(answer, [field, ...(otherNames[field] ?? [])]);
      return [field, part === 'pincode' ? pincodeOf(text) : text] as const;
    }),
  );
  return Object.fromEntries(found.filter(([, text]) => text));
}

const otherNames: Readonly<Record<string, readonly string[]>> = {
  billing_village_name: ['billing_city'],
};

/*
 * Makes up what a scan of a supplier's bill would yield, and lets a user correct it. `readBill`
 * picks a supplier by the file name, turns the fixed `printed` lines into bill lines and adds up
 * the tax on them. `linkSupplier` and `linkItem` then change such a bill in place, pointing it to
 * a party or product in the books. Where there is none yet, `addSupplier` and `addItem` create one
 * from the details told, and return the row that can be linked.
 */
import { addDecimal, multiplyDecimal, percentOfDecimal, sumDecimals } from '@/core/decimal';
import { indianStates } from '@/core/lookups/states';
import { nextId, type Row } from './books';
import { type Desk, text } from './desk';
import { refuse } from './envelope';
import { gstinOf } from './gstin';
import { nextPartyCode } from './parties';
import { placed } from './places';
import { type PartyRow, trader } from './sample/parties';
import { type ItemRow, itemFrom } from './sample/products';

/** A bill as it stands after the latest correction. */
export interface ScannedBill extends Row {
  supplierName: string;
  supplierGstin: string;
  supplierAddress: string;
  supplierStateCode: string;
  matchedPartyId?: number;
  items: BillLine[];
}

interface BillLine {
  item_name: string;
  matched_item_id?: number;
  matched_item_name?: string;
  hsn_code: string;
  gst_per: number;
  rate?: number;
  [field: string]: unknown;
}

interface PrintedLine {
  name: string;
  /** The product, where it is recognised by its name. */
  itemId?: number;
  hsn: string;
  qty: number;
  rate: number;
  /** In percent. A bill may tell it by what is left alone. */
  discount?: number;
}

const printed: readonly PrintedLine[] = [
  { name: 'HOUSE WIRE 1.5 RED', itemId: 8, hsn: '8544', qty: 10, rate: 1180, discount: 10 },
  // This one is among the products, too.
  { name: 'Coaxial RG6 black, per metre', hsn: '8544', qty: 90, rate: 11.2 },
  { name: 'Brass Cable Gland PG16', hsn: '8536', qty: 25, rate: 18.5 },
];
const gst = 18;

const aravalliCables = 28;
const reliableSwitchgear = 36;
const nobodyKnown = {
  supplierName: 'Kutch Cable Accessories',
  supplierGstin: gstinOf('24', 'AAKFK4471P'),
  supplierAddress: '5 GIDC Estate, Bhuj',
  supplierStateCode: '24',
};

/**
 * No bill is really read: the name of its file says what it is like. With "new" in it, nobody knows the
 * supplier; with "igst" he sits in Maharashtra; with "bare" the lines tell neither rate nor total.
 */
export function readBill(desk: Desk, originalFileName: string): ScannedBill {
  // The words are looked for anywhere in the name and in any case, so "Renewal.pdf" counts as
  // "new". Several may be combined, as in "igst-bare.pdf".
  const says = (word: string) => originalFileName.toLowerCase().includes(word);
  const party = desk.find<PartyRow>('parties', says('igst') ? reliableSwitchgear : aravalliCables);
  // "new" wins over "igst". The unknown supplier also steps in when the party is no longer in the
  // books; having no `matchedPartyId`, he is left for `linkSupplier`.
  const supplier = says('new') || !party ? nobodyKnown : supplierOf(party);
  const { state_code } = desk.firm;
  const isInterState = supplier.supplierStateCode !== state_code;

  const items = printed.map((line) => lineOf(desk, line, says('bare')));
  // The lines come to 10,620, 1,008 and 462.50, together 12,090.50. Tax at 18 percent is 2,176.29,
  // which makes a grand total of 14,266.79. "bare" changes none of this, because `taxable_amount`
  // stays on the lines.
  const taxableValue = sumDecimals(items.map(({ taxable_amount }) => taxable_amount));
  const tax = percentOfDecimal(taxableValue, gst);
  // Within one state the tax is split into two equal parts and `igstTotal` is 0; between states it
  // is the other way round.
  const half = isInterState ? 0 : multiplyDecimal(tax, 0.5, 2);
  // The table is read only for the next id. The bill is not added to it here; that is left to the
  // caller.
  const id = nextId(desk.read('scanned-bills'));
  return {
    id,
    ...supplier,
    invoiceNo: `B-${1180 + id}`,
    invoiceDate: desk.day,
    placeOfSupply: indianStates.find(({ code }) => code === state_code)?.name,
    confidence: 91.4,
    isInterState,
    originalFileName,
    items,
    taxableValue,
    cgstTotal: half,
    sgstTotal: half,
    igstTotal: isInterState ? tax : 0,
    grandTotal: addDecimal(taxableValue, tax, 2),
  };
}

function supplierOf(party: PartyRow) {
  return {
    supplierName: party.party_name.toUpperCase(),
    supplierGstin: party.tin_no,
    supplierAddress: text(party.party_address),
    supplierStateCode: placed(party).state_code,
    matchedPartyId: party.id,
    matchedPartyName: party.party_name,
    partyMatchMethod: 'GSTIN',
  };
}

function lineOf(desk: Desk, line: PrintedLine, isBare: boolean): BillLine {
  const { name, itemId, hsn, qty, rate, discount = 0 } = line;
  // A discount is applied as the share that remains: 10 pieces at 1,180 are 11,800, and 90 percent
  // of that is 10,620. Without a discount the share is 100 percent.
  const taxable_amount = percentOfDecimal(multiplyDecimal(qty, rate), 100 - discount);
  return {
    item_name: name,
    ...linkTo(itemId ? desk.find<ItemRow>('items', itemId) : undefined),
    hsn_code: hsn,
    qty,
    gst_per: gst,
    taxable_amount,
    ...(!isBare && { rate, total_amount: percentOfDecimal(taxable_amount, 100 + gst) }),
  };
}

function linkTo(item: ItemRow | undefined) {
  // Without an item this gives undefined, which adds no fields when `lineOf` spreads it. The line
  // then stays unmatched until `linkItem` is called.
  return item && { matched_item_id: item.id, matched_item_name: item.item_name };
}

export function linkSupplier(bill: ScannedBill, party: PartyRow | undefined): void {
  // The check comes before any change, so a refused link leaves the bill as it was.
  if (!party) throw refuse('This supplier is not in your books.');
  const { id: matchedPartyId, party_name: matchedPartyName } = party;
  Object.assign(bill, { matchedPartyId, matchedPartyName, partyMatchMethod: 'Manual' });
}

export function linkItem(bill: ScannedBill, index: unknown, item: ItemRow | undefined): void {
  // The index counts from 0 and may come as text: "2" finds the third line. A missing one becomes
  // NaN, finds no line and is refused.
  const line = bill.items[Number(index)];
  if (!line || !item) throw refuse('This product is not in your books.');
  Object.assign(line, linkTo(item));
}

/** A supplier with as much as a bill tells. */
export function addSupplier(desk: Desk, told: Record<string, unknown>): PartyRow {
  const parties = desk.rows<PartyRow>('parties');
  const { party_name, tin_no, party_address, state_code } = told;
  // A bill without a state puts the supplier in the firm's own.
  const state = text(state_code) || desk.firm.state_code;
  // The fields after the spread replace those from `trader`, so their order matters.
  // `registration_type` depends on whether a `tin_no` was told: 1 with it, 4 without.
  const party = {
    ...trader([text(party_name), '', state, '', '', text(party_address), '', 0], 2, 0),
    id: nextId(parties),
    party_code: nextPartyCode(parties, 2),
    tin_no: text(tin_no),
    registration_type: tin_no ? 1 : 4,
  };
  parties.push(party);
  return party;
}

/** The same for a product: it is kept in stock by quantity, in pieces. */
export function addItem(desk: Desk, told: Record<string, unknown>): ItemRow {
  const items = desk.rows<ItemRow>('items');
  const { item_name, hsn_code, gst_per, price } = told;
  const id = nextId(items);
  // A price that was not told becomes 0. The same figure is handed to `itemFrom` twice.
  const cost = Number(price ?? 0);
  const category = 2;
  // Unlike in `addSupplier`, no id is set after the spread; it has to come out of `itemFrom`,
  // which is given `id - 1`.
  const item = {
    ...itemFrom([text(item_name), category, 1, text(hsn_code), cost, cost], id - 1),
    gst_per,
    tax_1_per: gst_per,
  };
  items.push(item);
  return item;
}

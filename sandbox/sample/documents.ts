import { indianStates } from '@/core/lookups/states';
import type { Firm } from '../books';
import { addDays, financialYearOf, firstDay, lastDay, yearBefore } from '../calendar';
import { text } from '../desk';
import { type DocumentKind, type DocumentRow, kindOf } from '../documents/kinds';
import { documentType } from '../documents/posting';
import { classFor, documentFrom, type Masters } from '../documents/record';
import type { Lot } from '../stock/stock';
import { nextNumber } from '../vouchers/voucher-types';
import { terms } from './masters';
import { deliveryAddresses, type PartyRow, parties } from './parties';
import { goods, type ItemRow, items, units } from './products';
import { stockToday } from './stock';
import { taxClasses } from './taxes';

type Fields = Record<string, unknown>;

const placed = parties.map((party) => ({
  ...party,
  state_code: indianStates.find(({ id }) => id === party.state_id)?.code,
}));
const customers = placed.filter((party) => party.party_category === 1);

/** What each supplier sells, by HSN code. */
const assortments: Record<string, string[]> = {
  'Aravalli Cables': ['8544'],
  'Bright Star Lighting': ['8539', '8414'],
  'Chambal Cement Depot': ['2523'],
  'Dhanlaxmi Paints': ['3208', '3506'],
  'Everest Power Tools': ['8467', '8205'],
  'Gokul Oil Mill': ['1512'],
  'Nilgiri Tea Company': ['0902'],
  'Om Sai Transport': ['2523'],
  'Reliable Switchgear': ['8536', '8504'],
  'Saurashtra Paper House': ['4820'],
};
const inTrade = placed.filter((party) => party.party_name in assortments);
const suppliers = inTrade.filter(({ tin_no }) => tin_no);

/**
 * Once a year each, by their places among its invoices: goods for more than 1,00,000 go to another state,
 * and some are bought, both without a GSTIN on the other side. The tax returns list them apart.
 */
const largeSale = 30;
const unregisteredPurchase = 12;
const unregisteredSupplier = inTrade.find(({ tin_no }) => !tin_no);

/** An invoice that charges freight before its taxes and insurance after them. */
const charged = { id: 30, expenseData: { exp_3_amount: 450, exp_5_amount: 120 } };

/** Goods that a customer may send back are delivered without tax. */
const taxFreeSale = 11;

/** An invoice to another state with the taxes of this one. */
const mistaxed = 59;

/** How many of each kind a full year holds, and which earlier documents some are made from. */
const sales: [code: string, count: number, sources: string[]][] = [
  ['SEnq', 44, []],
  ['SQuot', 68, ['SEnq']],
  ['SOrd', 56, ['SQuot']],
  ['Dchl', 42, ['SOrd']],
  ['Sale', 64, ['Dchl', 'SOrd']],
];
const purchases: typeof sales = [
  ['PurEnq', 18, []],
  ['PQuot', 16, ['PurEnq']],
  ['POrd', 44, ['PQuot']],
  ['Grn', 38, ['POrd']],
  ['PurInv', 46, ['Grn', 'POrd']],
];

const written = new Map<string, Map<string, DocumentRow[]>>();

/** All sample documents of a firm by the code of their kind, the same for everybody on one day. */
export function sampleDocuments(firm: Firm, day: string): Map<string, DocumentRow[]> {
  const key = `${firm.id} ${day}`;
  const documents = written.get(key) ?? new Clerk(firm, day).writeAll();
  written.set(key, documents);
  return documents;
}

/** What sample vouchers are read against, with ids for their lines. */
export function sampleMasters(): Masters {
  let lastLineId = 0;
  return {
    party: (id) => placed.find((party) => party.id === id),
    item: (id) => items[Number(id) - 1],
    unit: (id) => units[Number(id) - 1],
    taxClass: (id) => taxClasses.find((row) => row.id === id),
    nextLineId: () => {
      lastLineId += 1;
      return lastLineId;
    },
  };
}

/** Writes two years of business the way the firm's people would, one document after the other. */
class Clerk {
  readonly #written = new Map<string, DocumentRow[]>();
  readonly #lots: Lot[];
  readonly #usedSerials = new Set<number>();
  /** Documents that something has been made from. */
  readonly #continued = new Set<DocumentRow>();
  readonly #masters = sampleMasters();

  constructor(
    readonly firm: Firm,
    readonly day: string,
  ) {
    this.#lots = stockToday(day);
  }

  writeAll(): Map<string, DocumentRow[]> {
    const [current, before] = this.firm.financial_years.map((year) => year.financial_year);
    const size = this.firm.id === 1 ? 1 : 0.4;
    for (const [year, share] of [
      [before ?? yearBefore(text(current)), size * 0.3],
      [text(current), size],
    ] as const) {
      for (const [code, count, sources] of [...sales, ...purchases]) {
        this.#writeYear(kindOf(code) as DocumentKind, year, Math.ceil(count * share), sources);
      }
    }
    this.#reviseQuotation();
    this.#askForPrices();
    this.#promisePayments();
    fileElectronicBills(this.#rows('Sale'), 650);
    return this.#written;
  }

  #rows(code: string): DocumentRow[] {
    const rows = this.#written.get(code) ?? [];
    this.#written.set(code, rows);
    return rows;
  }

  #writeYear(kind: DocumentKind, year: string, count: number, sources: string[]): void {
    const first = firstDay(year);
    const end = Math.min(Date.parse(lastDay(year)), Date.parse(this.day));
    const days = (end - Date.parse(first)) / 86_400_000;
    for (let at = 0; at < count; at += 1) {
      const date = addDays(first, Math.floor((days * (at + 1)) / count));
      const isLatest = year === financialYearOf(this.day) && at >= count - 2;
      const source = at % 4 === 1 && !isLatest ? this.#openSource(sources, date) : undefined;
      const row = source
        ? this.#continue(kind, source, date, at)
        : this.#begin(kind, date, at, isLatest);
      if (!isLatest) this.#decide(kind, row, at);
    }
  }

  /** The year's oldest open document that the next one can be made from. */
  #openSource(codes: string[], date: string): DocumentRow | undefined {
    const first = firstDay(financialYearOf(date));
    return codes
      .flatMap((code) => this.#rows(code))
      .filter(({ trans_date }) => first <= trans_date && trans_date <= date)
      .find((row) => row.trans_status === 0 && !this.#continued.has(row));
  }

  /** The latest documents of each kind all belong to the first party, so that one has a choice. */
  #begin(kind: DocumentKind, date: string, at: number, forFirstParty: boolean): DocumentRow {
    const traders = kind.side === 2 ? customers : suppliers;
    const usual = traders[forFirstParty ? 0 : 1 + ((at * 5) % (traders.length - 1))] as PartyRow;
    const isUnregistered = kind.code === 'PurInv' && at === unregisteredPurchase;
    const party = (isUnregistered && unregisteredSupplier) || usual;
    const traded = goods.filter(
      ({ hsn_code, stock_eff }) =>
        kind.side === 2 || (assortments[party.party_name]?.includes(hsn_code) && stock_eff !== 3),
    );
    const count = Math.min(forFirstParty ? 2 + (at % 2) : 1 + (at % 4), traded.length);
    const lines = Array.from({ length: count }, (_, position) =>
      this.#line(
        kind,
        traded[(at * 7 + position) % traded.length] as ItemRow,
        at + position,
        kind.code === 'Sale' && at === largeSale,
      ),
    );
    return this.#write(kind, party, date, lines);
  }

  #continue(kind: DocumentKind, source: DocumentRow, date: string, at: number): DocumentRow {
    const party = this.#masters.party(source.party_id) as PartyRow;
    const isPartial = at % 8 === 5 && source.itemList.length > 1;
    const taken = isPartial ? source.itemList.slice(1) : source.itemList;
    const lines = taken.map((line) => ({
      item_id: line.item_id,
      qty: line.qty,
      price: line.price,
      disc_per: line.disc_per,
      gst_per: this.#masters.item(line.item_id)?.gst_per,
      tax_4_per: this.#masters.item(line.item_id)?.tax_4_per,
      stock_detail: this.#lotsFor(kind, this.#masters.item(line.item_id) as ItemRow, line.qty),
      from_vou_name_s: source.vou_name_s,
      ref_id: line.id,
      trans_main_id: source.id,
    }));
    this.#continued.add(source);
    if (!isPartial) source.trans_status = 1;
    const references = { from_vou_name_s: source.vou_name_s, ref_id: text(source.id) };
    return this.#write(kind, party, date, lines, references);
  }

  #line(kind: DocumentKind, item: ItemRow, at: number, isLarge: boolean): Fields {
    const price = kind.side === 2 ? item.sales_price : item.purchase_price;
    const few = item.stock_eff === 3 ? 1 : 1 + (at % 3);
    const usual = price > 1500 ? few : price > 150 ? 2 + (at % 6) : 10 + (at % 5) * 5;
    const qty = isLarge ? usual * 15 : usual;
    return {
      item_id: item.id,
      qty,
      price,
      disc_per: at % 7 === 0 ? 5 : 0,
      gst_per: item.gst_per,
      tax_4_per: item.tax_4_per,
      stock_detail: this.#lotsFor(kind, item, qty),
    };
  }

  /** An invoice has taken its lots out of the stock, a challan has only set them aside. */
  #lotsFor(kind: DocumentKind, item: ItemRow, qty: number): string | undefined {
    const isChallan = kind.code === 'Dchl';
    if ((kind.stock === 0 && !isChallan) || item.stock_eff < 2) return undefined;
    const isSerial = item.stock_eff === 3;
    const chosen = this.#lots
      .filter((lot) => lot.item_id === item.id && (!isSerial || lot.qty > 0 === isChallan))
      .filter(({ unique_id }) => !this.#usedSerials.has(unique_id))
      .slice(0, isSerial ? qty : 1);
    if (isSerial) for (const { unique_id } of chosen) this.#usedSerials.add(unique_id);
    return JSON.stringify(
      chosen.map(({ location_id, batch_no, unique_id, expiry_date }) => ({
        location_id,
        batch_no,
        batch_qty: isSerial ? 1 : qty,
        ...(kind.side === 2 && { unique_id }),
        ...(expiry_date && { expiry_date }),
      })),
    );
  }

  #write(
    kind: DocumentKind,
    party: PartyRow,
    date: string,
    itemData: Fields[],
    references: Fields = { from_vou_name_s: '', ref_id: '' },
  ): DocumentRow {
    const rows = this.#rows(kind.code);
    const id = rows.length + 1;
    const number = nextNumber(documentType(kind), rows, financialYearOf(date));
    const taxClass = this.#masters.taxClass(this.#classOf(kind, party, id));
    const row = documentFrom(
      {
        id,
        ...number,
        trans_date: date,
        party_id: party.id,
        state_code: party.state_code,
        tax_class_id: taxClass?.id,
        tax_type: taxClass?.tax_type,
        tax_class: taxClass?.tax_class,
        sp_acc_id: taxClass?.sp_acc_id,
        apply_round: 1,
        remark: '',
        ...references,
        ...(kind.numberField === 'doc_no' && {
          doc_no: number.trans_number,
          doc_date: date,
          trans_number: supplierNumber(party, id),
        }),
        prepared_by: 'Meera Shah',
        created_at: `${date} 10:${String(id % 60).padStart(2, '0')}:00`,
        updated_at: `${date} 10:${String(id % 60).padStart(2, '0')}:00`,
        ...particulars(kind, party, date, id),
        itemData,
      },
      undefined,
      kind,
      this.#masters,
    );
    rows.push(row);
    return row;
  }

  #classOf(kind: DocumentKind, party: PartyRow, id: number): number {
    if (kind.code === 'Dchl' && id % 40 === 0) return taxFreeSale;
    if (kind.code === 'Sale' && id === mistaxed) return kind.defaultClassId;
    return classFor(party, this.firm, kind);
  }

  /** Some are approved, a few are closed without anything having come of them. */
  #decide(kind: DocumentKind, row: DocumentRow, at: number): void {
    if (kind.code.endsWith('Quot')) row.quote_rev_no = 0;
    if (kind.stock !== 0) return;
    const needsApproval = kind.code !== 'Dchl' && kind.code !== 'Grn';
    if (needsApproval && at % 6 === 4) row.approve_by = 1;
    if (at % 12 === 7) row.trans_status = 2;
  }

  /** Over one of the open quotations the customer has bargained twice. */
  #reviseQuotation(): void {
    const quotations = this.#rows('SQuot');
    const isOpen = ({ trans_status, approve_by }: DocumentRow) => !trans_status && !approve_by;
    let last = quotations.slice(0, -2).findLast(isOpen);
    for (const quote_rev_no of [1, 2]) {
      if (!last) return;
      const { itemList, ...header } = last;
      const itemData = itemList.map((line) => ({ ...line, disc_per: quote_rev_no * 2 }));
      const remark = `Discount of ${quote_rev_no * 2} % as agreed on the telephone.`;
      last.revised_by = quotations.length + 1;
      const revision = { ...header, id: last.revised_by, quote_rev_no, remark, itemData };
      last = documentFrom(revision, undefined, kindOf('SQuot') as DocumentKind, this.#masters);
      quotations.push(last);
    }
  }

  /** The latest enquiry to a supplier is as its form sends it: no rates, and a remark on a line. */
  #askForPrices(): void {
    const enquiries = this.#rows('PurEnq');
    const last = enquiries.pop();
    if (!last) return;
    const { itemList, ...header } = last;
    const itemData: Fields[] = itemList.map(({ item_id, qty, price }) => ({
      item_id,
      qty,
      price,
      gst_per: 0,
    }));
    Object.assign(itemData[0] ?? {}, { remark: 'On drums of 90 m' });
    const kind = kindOf('PurEnq') as DocumentKind;
    enquiries.push(documentFrom({ ...header, itemData }, undefined, kind, this.#masters));
  }

  /** Of the invoices that are still open some are late, one is due today. */
  #promisePayments(): void {
    const unpaid = this.#rows('Sale').filter((invoice, at) => !hasBeenPaid(invoice, at, this.day));
    const promised = new Set<DocumentRow>();
    for (const daysFromToday of [-12, -1, 0, 5]) {
      const due = addDays(this.day, daysFromToday);
      const open = unpaid.filter((row) => !promised.has(row));
      const invoice = open.findLast((row) => row.trans_date <= due) ?? open.at(-1);
      if (!invoice) continue;
      invoice.due_date = due;
      promised.add(invoice);
    }
  }
}

/** Of the newest documents one has an e-way bill, one an active IRN, one a cancelled one. */
export function fileElectronicBills(rows: readonly DocumentRow[], firstNumber: number): void {
  const [withBill, active, cancelled] = rows.filter(({ tin_no }) => tin_no).slice(-6);
  const irnOf = (number: number) => ({
    e_inv_irn: (0xa91f0c3d + number).toString(16).repeat(8),
    e_inv_no: String(152610000347000 + number),
  });
  const eway_bill_no = String(391004417000 + firstNumber);
  Object.assign(withBill ?? {}, { ewb_status: 1, eway_bill_no });
  Object.assign(active ?? {}, { e_inv_status: 1, ...irnOf(firstNumber + 1) });
  Object.assign(cancelled ?? {}, { e_inv_status: 2, ...irnOf(firstNumber + 2) });
}

/** What people fill in beside the lines, each kind its own. */
function particulars(
  { code, side }: DocumentKind,
  party: PartyRow,
  date: string,
  id: number,
): Fields {
  if (code === 'SEnq' || code === 'PurEnq') return { delivery_date: addDays(date, 10) };
  const ofSide = terms.filter(
    ({ type, is_default }) =>
      is_default === 1 && text(type).includes(side === 2 ? 'Sales' : 'Purchase'),
  );
  const termsData = ofSide.map((term) => ({
    term_id: term.id,
    term_title: term.title,
    conditions: term.conditions,
  }));
  const isSent = id % 3 === 0;
  const masterDetails = { i_col_1: isSent ? 2 : null, s_col_1: isSent ? `LR-${7000 + id}` : '' };
  if (code === 'Sale') {
    const expenses = id === charged.id && { expenseData: charged.expenseData };
    return { termsData, memo_type: 'DEBIT', ship_to_id: '0', masterDetails, ...expenses };
  }
  if (code === 'Dchl') {
    const shipTo = isSent && deliveryAddresses.find(({ party_id }) => party_id === party.id);
    return { termsData, ship_to_id: shipTo ? shipTo.id : '0', masterDetails };
  }
  if (code === 'PurInv') return { termsData, memo_type: 'DEBIT' };
  if (code === 'Grn') return { termsData, doc_no: supplierNumber(party, id), doc_date: date };
  return { termsData, delivery_date: code.endsWith('Ord') ? addDays(date, 7) : null };
}

/** What stands on the bill of a supplier. */
function supplierNumber({ party_code }: PartyRow, id: number): string {
  return `${party_code}-${4100 + id * 3}`;
}

/** Old invoices are paid, of the others every fifth. */
export function hasBeenPaid({ due_date }: DocumentRow, at: number, day: string): boolean {
  return text(due_date) < addDays(day, -40) || at % 5 === 0;
}

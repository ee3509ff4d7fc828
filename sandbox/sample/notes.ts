/*
 * Writes credit and debit notes against earlier invoices, and expense and income vouchers booked
 * straight on ledgers. NoteClerk first gathers settled invoices and goods in stock, then writes
 * the kinds in turn; every document passes through one method that numbers it and hands it to
 * documentFrom. The finished rows are grouped by kind code and kept for each firm and day, so
 * later calls get the same objects back.
 */
import { multiplyDecimal } from '@/core/decimal';
import { type NoteType, noteSetup, noteSide } from '../../src/vouchers/notes/note-setup';
import type { Firm } from '../books';
import { addDays, financialYearOf, firstDay } from '../calendar';
import { text } from '../desk';
import { type DocumentKind, type DocumentLine, type DocumentRow, kindOf } from '../documents/kinds';
import { documentType } from '../documents/posting';
import { classFor, documentFrom } from '../documents/record';
import type { Lot } from '../stock/stock';
import { nextNumber } from '../vouchers/voucher-types';
import { fileElectronicBills, hasBeenPaid, sampleDocuments, sampleMasters } from './documents';
import type { PartyRow } from './parties';
import { paysOnAccount } from './payments';
import { stockToday } from './stock';

type Fields = Record<string, unknown>;

/** Two pages of each type, with all order types in turn. */
const count = 30;

/**
 * Callers share the stored maps and rows: a change made to one of them is seen by everybody who
 * asks for that firm and day again.
 */
const written = new Map<string, Map<string, DocumentRow[]>>();

/** The notes on invoices that had been paid, and what was booked on ledgers, by the code of their kind. */
export function sampleNotes(firm: Firm, day: string): Map<string, DocumentRow[]> {
  const key = `${firm.id} ${day}`;
  const notes = written.get(key) ?? new NoteClerk(firm, day).writeAll();
  written.set(key, notes);
  return notes;
}

class NoteClerk {
  readonly #masters = sampleMasters();
  readonly #written = new Map<string, DocumentRow[]>();
  readonly #paid: { sales: DocumentRow[]; purchases: DocumentRow[] };
  /** A lot of each product that is in stock today. */
  readonly #inStock: Map<number, Lot>;

  constructor(
    readonly firm: Firm,
    readonly day: string,
  ) {
    const lots = stockToday(day).filter(({ qty }) => qty > 0);
    // Where a product has several lots with stock, the last one stays in the map.
    this.#inStock = new Map(lots.map((lot) => [lot.item_id, lot]));
    const invoices = sampleDocuments(firm, day);
    // hasBeenPaid gets the position in the full list of invoices, so both conditions have to stay
    // in one filter. Purchases are judged by age alone: the supplier's date must lie more than 45
    // days back.
    this.#paid = {
      sales: (invoices.get('Sale') ?? []).filter(
        (row, at) => hasBeenPaid(row, at, day) && row.party_id !== paysOnAccount,
      ),
      purchases: (invoices.get('PurInv') ?? []).filter(
        ({ doc_date }) => text(doc_date) < addDays(day, -45),
      ),
    };
  }

  writeAll(): Map<string, DocumentRow[]> {
    for (let at = 0; at < count; at += 1) {
      this.#writeNote('credit', at);
      this.#writeNote('debit', at);
    }
    // Waits until all credit notes exist, as it works on the whole list; likewise the odd expenses
    // are picked only after the ledger vouchers are written.
    fileElectronicBills(this.#written.get('CN') ?? [], 820);
    for (let at = 0; at < count; at += 1) this.#writeOnLedgers(at);
    this.#leaveOddExpenses();
    return this.#written;
  }

  /** Now and then a month's rent and interest that is worth it, otherwise small carriage and late payments. */
  #writeOnLedgers(at: number): void {
    // With 30 rounds these are positions 22 and 28. Elsewhere carriage grows from 150 to 512.50
    // and interest from 90 to 206. Item numbers 40, 41 and 57 are the ledgers for rent, freight
    // and interest received.
    const isLarge = at === count - 8 || at === count - 2;
    const rent = [this.#ledgerLine(40, '9972', 12_000), this.#ledgerLine(41, '9967', 850.5)];
    const carriage = [this.#ledgerLine(41, '9967', 150 + at * 12.5)];
    const interest = [this.#ledgerLine(57, '9971', isLarge ? 640 : 90 + at * 4)];
    const supplier = isLarge ? 28 : 29 + (at % 3);
    this.#writeGstVoucher('GExp', supplier, at, isLarge ? rent : carriage, { itc: 'Inputs' });
    this.#writeGstVoucher('GInc', isLarge ? 1 : 3 + (at % 2), at, interest);
  }

  /** One without a number of the firm's own, one that the portal knows, one whose lines come as text. */
  #leaveOddExpenses(): void {
    // Of 30 expenses these are the 25th, 26th and 27th, which leaves the large one at position 28
    // as it was. The rows are changed in place; with fewer rows the change lands on an empty
    // object.
    const [unnumbered, registered, written] = this.#written.get('GExp')?.slice(-6) ?? [];
    Object.assign(unnumbered ?? {}, { doc_no: '' });
    Object.assign(registered ?? {}, { e_inv_status: 1, e_inv_no: '152610000346900' });
    Object.assign(written ?? {}, { sendsText: true });
  }

  /** The days of the year that is open, as far as it has come. */
  #dateOf(at: number): string {
    // Dates never go backwards as the position rises, which keeps the numbers in order of date. 90
    // days into the year the vouchers lie 3 days apart, the last on the day itself.
    const first = firstDay(financialYearOf(this.day));
    const days = (Date.parse(this.day) - Date.parse(first)) / 86_400_000;
    return addDays(first, Math.floor((days * (at + 1)) / count));
  }

  #writeNote(noteType: NoteType, at: number): void {
    const { shortLabel, orderTypes, returnOrderType } = noteSetup[noteType];
    const orderType = text(orderTypes[at % orderTypes.length]);
    const isReturn = orderType === returnOrderType;
    const date = this.#dateOf(at);
    const isSale = noteSide(noteType, orderType) === 2;
    // A note must not be older than its invoice, so early positions have fewer to choose from.
    const invoices = (isSale ? this.#paid.sales : this.#paid.purchases).filter(
      (row) => text(isSale ? row.trans_date : row.doc_date) <= date && this.#returnable(row),
    );
    // Steps of seven spread the notes: among ten invoices the first three take positions 0, 7 and
    // 4. With no invoice the remainder is NaN, the lookup gives undefined and the note is skipped.
    const invoice = invoices[(at * 7) % invoices.length];
    const line = invoice && this.#returnable(invoice);
    if (!invoice || !line) return;
    // A return sends back one piece and refers to the invoice line. Any other note keeps the
    // quantity but takes 5 % of the price, 10 on a price of 200, with stock_eff at 0.
    const itemData = isReturn
      ? [{ ...this.#goods(line), qty: 1, ref_id: line.id, stock_detail: this.#lotOf(line) }]
      : [{ ...this.#goods(line), price: multiplyDecimal(line.price, 0.05, 2), stock_eff: 0 }];
    this.#write(kindOf(shortLabel) as DocumentKind, invoice.party_id, date, itemData, {
      tax_class_id: invoice.tax_class_id,
      order_type: orderType,
      from_vou_name_s: invoice.vou_name_s,
      ref_id: text(invoice.id),
      doc_no: invoice.trans_number,
      doc_date: invoice.trans_date,
      remark: isReturn ? 'Damaged on the way' : 'Price agreed on the telephone',
      ...(noteType === 'debit' && { itc: 'Inputs' }),
    });
  }

  /** A line whose goods can go either way: without serial numbers, and in stock today. */
  #returnable({ itemList }: DocumentRow): DocumentLine | undefined {
    return itemList.find((line) => line.stock_eff !== 3 && this.#inStock.has(line.item_id));
  }

  /**
   * Only lines with stock_eff 2 name their lot, as JSON text; its batch_qty of 1 matches the
   * single piece returned.
   */
  #lotOf({ item_id, stock_eff }: DocumentLine): string | undefined {
    const lot = this.#inStock.get(item_id);
    return stock_eff === 2 ? JSON.stringify([{ ...lot, batch_qty: 1 }]) : undefined;
  }

  /**
   * Copies chosen fields only, so the invoice line's own id and stock_eff don't slip into the
   * note.
   */
  #goods({ item_id, qty, price, gst_per, tax_4_per, from_vou_name_s }: DocumentLine): Fields {
    return { item_id, qty, price, gst_per, tax_4_per, from_vou_name_s };
  }

  /**
   * item_id carries the id of a ledger here, and item_type -1 tells such a line from one with
   * goods.
   */
  #ledgerLine(item_id: number, hsn_code: string, price: number): Fields {
    return { item_id, item_type: -1, qty: 1, price, hsn_code, gst_per: 18 };
  }

  #writeGstVoucher(
    code: string,
    partyId: number,
    at: number,
    itemData: Fields[],
    more?: Fields,
  ): void {
    const kind = kindOf(code) as DocumentKind;
    const party = this.#masters.party(partyId) as PartyRow;
    const tax_class_id = classFor(party, this.firm, kind);
    this.#write(kind, partyId, this.#dateOf(at), itemData, { tax_class_id, ...more });
  }

  #write(
    kind: DocumentKind,
    party_id: number,
    date: string,
    itemData: Fields[],
    more: Fields,
  ): void {
    // The list is stored before anything is added, so the later push reaches the map as well.
    const rows = this.#written.get(kind.code) ?? [];
    this.#written.set(kind.code, rows);
    const id = rows.length + 1;
    const number = nextNumber(documentType(kind), rows, financialYearOf(date));
    // The order of the spreads matters. The caller's fields replace the defaults; then, for kinds
    // numbered in doc_no, the firm's number moves there and trans_number takes an invented one of
    // the other side, B-711 for the first row.
    const sent = {
      id,
      ...number,
      trans_date: date,
      party_id,
      state_code: this.#masters.party(party_id)?.state_code,
      memo_type: 'DEBIT',
      apply_round: 1,
      termsData: [],
      prepared_by: 'Meera Shah',
      created_at: `${date} 15:${String(id % 60).padStart(2, '0')}:00`,
      updated_at: `${date} 15:${String(id % 60).padStart(2, '0')}:00`,
      ...more,
      ...(kind.numberField === 'doc_no' && {
        doc_no: number.trans_number,
        doc_date: date,
        trans_number: `B-${700 + id * 11}`,
      }),
      itemData,
    };
    rows.push(documentFrom(sent, undefined, kind, this.#masters));
  }
}

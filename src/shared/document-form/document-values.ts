import type { JsonRecord } from '@/core/json';
import type { RecordId } from '@/core/record-id';
import type { VoucherLine } from '@/core/tax';
import type { PendingItem, PendingSource } from '../lines/pending-items';
import type { StockLotEntry } from '../lots/lot-records';
import type { DocumentTerm } from '../terms/document-terms';

/**
 * A line as the form holds it. Its figures are numbers, and `gst_per` is the rate that it is charged
 * with; the rate of the goods themselves stands in `gstRate`.
 */
export interface DocumentLine extends VoucherLine {
  /** Of a stored line. To the service a line without it is a new one. */
  id?: RecordId;
  row_index?: number;
  item_id: RecordId;
  /** -1 for an account in place of a product. */
  item_type?: number | string;
  item_name: string;
  item_code: string;
  qty: number;
  price: number;
  /** Quantity × price, before the discount. */
  amount: number;
  unit_id: RecordId;
  unit_name: string;
  disc_per: number;
  disc_amount: number;
  /** What a fixed discount was agreed on for, once the quantity has been changed here. */
  discounted?: Pick<DocumentLine, 'qty' | 'disc_amount'> | undefined;
  hsn_code: string;
  gst_per: number;
  tax_per: number;
  tax_1_per: number;
  tax_2_per: number;
  tax_3_per: number;
  tax_4_per: number;
  taxable_amount: number;
  tax_amount: number;
  net_amount: number;
  item_remark: string;
  /** The source line of a line taken from another document. */
  ref_id?: RecordId;
  stock_eff?: number;
  stock_detail?: StockLotEntry[];
}

/**
 * The header fields of all documents under the service's names, empty where nothing was entered or where a
 * document knows no such field. A stored document is read by this list.
 */
export const emptyHeader = {
  trans_prefix: '',
  /** As the service gave it, or the text that was typed. */
  trans_no: '' as RecordId,
  trans_number: '',
  trans_date: '',
  party_id: '',
  party_name: '',
  /** The party's GSTIN. */
  tin_no: '',
  state_code: '',
  tax_class_id: '',
  tax_type: '',
  tax_class: '',
  /** The ledger of the tax class. */
  sp_acc_id: '',
  remark: '',
  /** The documents that lines were taken from. */
  from_vou_name_s: '',
  ref_id: '',

  challan_no: '',
  delivery_date: '',
  due_date: '',
  ref_by: '',
  doc_no: '',
  doc_date: '',
  memo_type: '',
  itc: '',
  ship_to_id: '',
  transport_id: '',
  lr_no: '',
  /** The kind of the document, where there are several. */
  order_type: '',
  /** The rounding that was chosen for this document, or that it was saved with; empty for the firm's own. */
  apply_round: '',
};

export type VoucherHeader = typeof emptyHeader;

export interface TotalsRow {
  name: string;
  amount: number;
  /** The rate in percent, where the answer tells it. */
  per?: number;
}

/** The taxes of a document by head. */
export interface TaxHeads {
  igst: number;
  cgst: number;
  sgst: number;
  cess: number;
}

export interface Totals {
  taxable: number;
  tax: number;
  roundOff: number;
  net: number;
  /** The taxes one by one, when the service tells them. */
  rows: readonly TotalsRow[];
  /** The same by head, where the answer has a field for each. */
  taxes?: TaxHeads;
  /** Worked out by the form, since the service did not answer: it may round otherwise, and is to be asked again. */
  isStandIn?: boolean;
}

/** Everything that one opening of the form holds. */
export interface DocumentValues extends VoucherHeader {
  /** Of the stored document; empty for a new one. */
  id: string;
  lines: readonly DocumentLine[];
  /** Whose earlier documents the lines come from. */
  sourceParty: string;
  /** What was pending there when lines were taken over here. */
  taken?: { source: PendingSource; pending: readonly PendingItem[] };
  /** What the bill bears from which this document was filled; 0 for any other. */
  billTotal: number;
  /** The lines as they were last saved: the lots that they took are free for this document again. */
  savedLines: readonly DocumentLine[];
  terms: readonly DocumentTerm[];
  /** What the stored document charges besides its lines, as the service keeps it. */
  expenses: JsonRecord;
  /** The round-off that the document was last saved with. */
  savedRoundOff: number;
  /** What the service keeps of the taxes of a stored document. It goes back as it came. */
  taxData: readonly unknown[];
  totals: Totals;
}

/** A document as the service sends it. */
export type StoredDocument = JsonRecord;

export const noTotals: Totals = { taxable: 0, tax: 0, roundOff: 0, net: 0, rows: [] };

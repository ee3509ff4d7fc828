import type { Row } from '../books';
import type { Series } from '../vouchers/voucher-types';
import type { DocumentTotals } from './amounts';

/** A voucher with taxed lines: from enquiry to invoice, notes, and what is booked on ledgers. */
export interface DocumentKind {
  /** Also the name of its table. */
  path: string;
  /** The voucher code, `vou_name_s`. */
  code: string;
  title: string;
  formData: string;
  prefix: string;
  /** 1 purchase, 2 sales. */
  side: 1 | 2;
  defaultClassId: number;
  /** Where the firm's own number and date stand; elsewhere they may be the supplier's. */
  numberField: 'trans_number' | 'doc_no';
  dateField: 'trans_date' | 'doc_date';
  /** The side on which its party's account takes it. A kind without one moves no money. */
  partySide?: 'debit' | 'credit';
  /** What its lots do to the stock. */
  stock: -1 | 0 | 1;
  /** Of a note: it corrects either side, and moves goods under this order type alone. */
  returnType?: string;
  /** Its lines name accounts. */
  onLedgers?: boolean;
  /** Its pending lines come as a rendered table. */
  pendingAsTable?: boolean;
  /** Its lines are sent without their ids, and known again by their products. */
  matchesLines?: boolean;
  /** Its list tells the first of its goods. */
  listsGoods?: boolean;
  /** A save answers with the saved document under `record`. */
  answersRecord?: boolean;
}

const own = { numberField: 'trans_number', dateField: 'trans_date' } as const;
const sales = { ...own, side: 2, defaultClassId: 9, stock: 0 } as const;
const purchase = { ...own, side: 1, defaultClassId: 1, stock: 0 } as const;

export const documentKinds: readonly DocumentKind[] = [
  {
    ...sales,
    path: 'sales-enquiries',
    code: 'SEnq',
    title: 'Sales Enquiry',
    formData: 'sales-enquiry',
    prefix: 'SE',
    matchesLines: true,
  },
  {
    ...sales,
    path: 'sales-quotations',
    code: 'SQuot',
    title: 'Sales Quotation',
    formData: 'sales-quotation',
    prefix: 'SQ',
  },
  {
    ...sales,
    path: 'sales-orders',
    code: 'SOrd',
    title: 'Sales Order',
    formData: 'sales-order',
    prefix: 'SO',
  },
  {
    ...sales,
    path: 'delivery-challans',
    code: 'Dchl',
    title: 'Delivery Challan',
    formData: 'delivery-challan',
    prefix: 'DC',
  },
  {
    ...sales,
    path: 'sales-invoices',
    code: 'Sale',
    title: 'Tax Invoice',
    formData: 'sales-invoice',
    prefix: 'INV',
    partySide: 'debit',
    stock: -1,
    answersRecord: true,
  },
  {
    ...purchase,
    path: 'purchase-enquiries',
    code: 'PurEnq',
    title: 'Purchase Enquiry',
    formData: 'purchase-enquiry',
    prefix: 'ENQ',
    matchesLines: true,
    pendingAsTable: true,
  },
  {
    ...purchase,
    path: 'purchase-quotations',
    code: 'PQuot',
    title: 'Purchase Quotation',
    formData: 'purchase-quotation',
    prefix: 'PQ',
  },
  {
    ...purchase,
    path: 'purchase-orders',
    code: 'POrd',
    title: 'Purchase Order',
    formData: 'purchase-order',
    prefix: 'PO',
  },
  {
    ...purchase,
    path: 'grn',
    code: 'Grn',
    title: 'Goods Receipt Note',
    formData: 'grn',
    prefix: 'GRN',
    defaultClassId: 3,
    listsGoods: true,
  },
  {
    ...purchase,
    path: 'purchase-invoices',
    code: 'PurInv',
    title: 'Purchase Invoice',
    formData: 'purchase-invoice',
    prefix: 'PURINV',
    numberField: 'doc_no',
    dateField: 'doc_date',
    partySide: 'credit',
    stock: 1,
  },
  {
    ...sales,
    path: 'credit-notes',
    code: 'CN',
    title: 'Credit Note',
    formData: 'credit-note',
    prefix: 'CN',
    partySide: 'credit',
    stock: 1,
    returnType: 'Sales Return',
  },
  {
    ...purchase,
    path: 'debit-notes',
    code: 'DN',
    title: 'Debit Note',
    formData: 'debit-note',
    prefix: 'DN',
    partySide: 'debit',
    stock: -1,
    returnType: 'Purchase Return',
  },
  {
    ...purchase,
    path: 'gst-expense',
    code: 'GExp',
    title: 'GST Expense',
    formData: 'gst-expense',
    prefix: 'GEXP',
    numberField: 'doc_no',
    dateField: 'doc_date',
    partySide: 'credit',
    onLedgers: true,
  },
  {
    ...sales,
    path: 'gst-income',
    code: 'GInc',
    title: 'GST Income',
    formData: 'gst-income',
    prefix: 'GINC',
    partySide: 'debit',
    onLedgers: true,
  },
];

export interface DocumentLine {
  id: number;
  item_id: number;
  qty: number;
  /** The source line that it was taken from, in a document of the kind `from_vou_name_s`. */
  ref_id?: unknown;
  trans_main_id?: unknown;
  from_vou_name_s?: string;
  /** -1 for an account in place of a product. */
  item_type?: unknown;
  /** JSON text: the lots that it moves. */
  stock_detail?: string;
  [field: string]: unknown;
}

export interface DocumentRow extends Row, DocumentTotals {
  trans_prefix: string;
  trans_no: number;
  trans_number: string;
  trans_date: string;
  party_id: number;
  /** The side of its tax class, 1 purchase, 2 sales, and the ledger that this one books to. */
  sp_type: 1 | 2;
  sp_acc_id?: number;
  /** 0 open, 1 completed or paid, 2 and 3 closed. */
  trans_status: number;
  /** The user who has approved it; 0 when nobody has. */
  approve_by: number;
  itemList: DocumentLine[];
  /** Its lines are answered as JSON text, each by itself. */
  sendsText?: boolean;
  /** The id of the revision that has taken this document's place. */
  revised_by?: number;
}

/** A revised document moves neither goods nor money, nor does one that has been called off. */
export function isBooked({ revised_by, trans_status }: DocumentRow): boolean {
  return !revised_by && trans_status < 2;
}

export function isOnLedger({ item_type }: { item_type?: unknown }): boolean {
  return Number(item_type) === -1;
}

/** One series for every day, one for special occasions. */
export function seriesOfKind({ code, title, prefix }: DocumentKind): Series[] {
  return [prefix, `${prefix}/S`].map((each) => ({ code, title, prefix: each }));
}

export function kindOf(code: string): DocumentKind | undefined {
  return documentKinds.find((kind) => kind.code === code);
}

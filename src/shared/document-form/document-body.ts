import type { JsonRecord } from '@/core/json';
import type { RecordId } from '@/core/record-id';

/** What `transactions/calculate` is told of a line. */
export interface CalculatedLineBody {
  item_id: number;
  qty: number;
  price: number;
  disc_per: number;
  disc_amount: number;
  gst_per: number;
  tax_1_per: number;
  tax_2_per: number;
  tax_3_per: number;
  tax_4_per: number;
}

/** Asks the service for the totals of a document. */
export interface TransactionCalculateRequest {
  vou_name_s: string;
  party_id: number;
  tax_class_id: number;
  apply_round: number;
  /** Without it, nothing is charged besides the lines. */
  expenseData?: JsonRecord;
  taxData?: readonly unknown[];
  itemData: readonly object[];
}

export interface CommonLineBody extends CalculatedLineBody {
  id: RecordId;
  vou_name_s: '';
  row_index: number;
  item_code: string;
  item_name: string;
  amount: number;
  unit_id: RecordId;
  unit_name: string;
  hsn_code: string;
  tax_per: number;
  taxable_amount: number;
  tax_amount: number;
  net_amount: number;
  item_remark: string;
  box_qty?: unknown;
  total_box?: unknown;
  con_unit_name?: unknown;
  /** Both only in documents that move lots. */
  stock_eff?: number;
  stock_detail?: string;
  from_vou_name_s?: unknown;
  ref_id?: unknown;
  trans_main_id?: unknown;
}

export interface CommonBody {
  vou_name_s: string;
  from_vou_name_s: string;
  ref_id: string;
  trans_prefix: string;
  trans_no: RecordId;
  trans_number: string;
  trans_date: string;
  party_id: number;
  party_name: string;
  tin_no: string;
  state_code: string;
  tax_class_id: number;
  tax_type: number;
  tax_class: string;
  sp_acc_id: number;
  /** Only in documents that ask where the goods go; "0" for the party's own address. */
  ship_to_id?: number | '0';
  remark: string;
  apply_round: number;
  taxable_amount: number;
  tax_amount: number;
  net_amount: number;
  /** The round-off, and what the stored document had besides. */
  expenseData: { exp_1_amount: number };
  itemData: readonly object[];
  termsData?: readonly object[];
}

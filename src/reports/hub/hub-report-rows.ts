/*
 * Makes rows of whatever shape the service answers in. foundRows looks for a list, then for
 * sections, then for the tables of a return. For enquiries, quotations and orders,
 * monitoringColumns names the wanted columns and monitoringRow fills them from the names the
 * service may use, so cards and files meet the same keys in the same order. Rows of other kinds
 * keep their own fields.
 */
import { sumDecimals } from '@/core/decimal';
import { isRecord, type JsonRecord, recordOf } from '@/core/json';
import type { HubReportEntry } from './report-catalogue';

/** The rows that an answer holds, wherever they are, and for the monitoring reports always alike. */

const listFields = [
  'rows',
  'items',
  'lots',
  'lines',
  'transactions',
  'records',
  'bills',
  'ledgers',
  'months',
  'runs',
];

/**
 * The field of the answer and the title its rows are given.
 */
const returnTables = [
  ['table_3_1', 'Table 3.1'],
  ['table_4', 'Table 4 (ITC)'],
  ['table_5', 'Table 5 (Exempt)'],
] as const;

/** None where the answer is something else than a list of records; an empty list is one. */
export function hubReportRows(
  answer: unknown,
  report: Pick<HubReportEntry, 'kind' | 'category'>,
): readonly JsonRecord[] | undefined {
  const columns = monitoringColumns(report);
  const rows = foundRows(answer);
  // Undefined stays undefined here, so the caller can still tell an answer without a list from an
  // empty list.
  return columns ? rows?.map((row) => monitoringRow(row, columns)) : rows;
}

function foundRows(answer: unknown): JsonRecord[] | undefined {
  const record = recordOf(answer);
  // The answer itself is tried first, then the fields in the order of listFields, and the first
  // array wins even if it is empty. A field that holds something other than an array is passed
  // over.
  const list = [answer, ...listFields.map((field) => record[field])].find(Array.isArray);
  if (list) return list.map(fieldsOf);
  if (isRecord(record.sections)) {
    // Each section becomes one row: { b2b: { count: 3 }, nil: 0 } gives { section: 'B2B', count: 3
    // } and { section: 'NIL', value: 0 }. The entry is spread last, so a section field of its own
    // would win over the key.
    return Object.entries(record.sections).map(([key, entry]) => ({
      section: key.toUpperCase(),
      ...fieldsOf(entry),
    }));
  }
  const tables = returnTables.filter(([field]) => record[field]);
  if (tables.length === 0) return undefined;
  // Each entry of a table becomes a row that names its table: itc_available under table_4 becomes
  // the section ITC AVAILABLE of Table 4 (ITC).
  return tables.flatMap(([field, table]) =>
    Object.entries(recordOf(record[field])).map(([key, entry]) => ({
      table,
      section: key.replaceAll('_', ' ').toUpperCase(),
      ...fieldsOf(entry),
    })),
  );
}

function fieldsOf(entry: unknown): JsonRecord {
  // A bare value becomes a record, so that the code after this can treat each row alike.
  return isRecord(entry) ? entry : { value: entry };
}

/** A column of a monitoring report: the names under which the service sends it, and what stands for none. */
interface MonitoringColumn {
  key: string;
  /**
   * Tried in this order; the first one with a value is used.
   */
  sources: readonly string[];
  none: '' | 0;
  /** Where none of the sources is there. */
  workedOut?: (row: JsonRecord) => number;
}

/**
 * The first argument is the key that is written, the others are the names that are read. The key
 * is not read by itself, which is why it is mostly repeated among the sources.
 */
function texts(key: string, ...sources: string[]): MonitoringColumn {
  return { key, sources, none: '' };
}

function figures(key: string, ...sources: string[]): MonitoringColumn {
  return { key, sources, none: 0 };
}

const party = texts('party_name', 'party_name', 'customer_name', 'supplier_name');
const product = texts('item_name', 'item_name', 'product_name');
const unit = texts('unit_name', 'unit_name', 'uom', 'unit');
const price = figures('price', 'price', 'rate');
const note = texts('product_note', 'product_note', 'item_remark', 'item_note', 'note');
/**
 * The name is preferred to what approved_by holds, though the column is written as approved_by.
 */
const approver = texts('approved_by', 'approved_by_name', 'approved_by', 'approve_by');
const reference = texts('ref_no', 'ref_trans_number', 'ref_no', 'reference_no', 'ref_number');

function monitoringColumns({
  kind,
  category,
}: Pick<HubReportEntry, 'kind' | 'category'>): readonly MonitoringColumn[] | undefined {
  // The side only decides the key that is written, such as sq_no for Sales and pq_no otherwise;
  // the sources list the names of both sides.
  const side = category === 'Sales' ? 's' : 'p';
  if (kind === 'enquiry') {
    return [
      texts('enq_no', 'enq_no', 'trans_number', 'senq_no', 'penq_no'),
      texts('enq_date', 'enq_date', 'trans_date'),
      party,
      product,
      figures('qty', 'qty'),
      unit,
      price,
      note,
      texts('last_follow_up_date', 'last_follow_up_date', 'follow_up_date', 'followup_date'),
      texts('follow_up_by', 'follow_up_by', 'followup_by', 'follow_up_by_name', 'followup_by_name'),
      texts('follow_up_note', 'follow_up_note', 'followup_note', 'follow_up_remark'),
      reference,
    ];
  }
  if (kind === 'quotation') {
    return [
      texts(`${side}q_no`, 'quot_no', 'trans_number', 'pq_no', 'sq_no'),
      texts(`${side}q_date`, 'quot_date', 'trans_date', 'pq_date', 'sq_date'),
      texts('quote_rev_no', 'quote_rev_no', 'rev_no', 'revision_no'),
      party,
      product,
      figures('qty', 'qty'),
      unit,
      price,
      figures('disc_amount', 'disc_amount', 'discount_amount', 'disc_amt'),
      figures('taxable_amount', 'taxable_amount', 'item_taxable_amount'),
      {
        ...figures('gst_amount', 'gst_amount', 'tax_amount', 'item_tax_amount'),
        // Used only if all the sources above are absent or null, so a GST of 0 that was sent is
        // not replaced by the sum of its parts.
        workedOut: ({ cgst_amount, sgst_amount, igst_amount }) =>
          sumDecimals([cgst_amount, sgst_amount, igst_amount]),
      },
      figures('net_amount', 'net_amount', 'total_amount'),
      note,
      approver,
      reference,
    ];
  }
  if (kind === 'order') {
    return [
      texts(`${side}o_no`, 'ord_no', 'trans_number', 'po_no', 'so_no'),
      texts(`${side}o_date`, 'ord_date', 'trans_date', 'po_date', 'so_date'),
      party,
      product,
      figures('qty', 'qty', 'ord_qty'),
      unit,
      price,
      note,
      approver,
      texts(
        'rec_no',
        'rec_no',
        'grn_no',
        'rec_trans_number',
        'ref_trans_number',
        'inv_no',
        'del_no',
      ),
      texts('rec_date', 'rec_date', 'grn_date', 'rec_trans_date', 'inv_date', 'del_date'),
      figures('rec_qty', 'rec_qty', 'grn_qty', 'dispatch_qty', 'del_qty'),
      figures('deviation_days', 'deviation_days', 'delay_days', 'days_diff'),
      figures('deviation_qty', 'deviation_qty', 'pending_qty', 'bal_qty'),
    ];
  }
  // Taxes and analyses have no fixed columns.
  return undefined;
}

/** An empty text or 0 is a value like any other: only what is absent or null is looked for elsewhere. */
function monitoringRow(row: JsonRecord, columns: readonly MonitoringColumn[]): JsonRecord {
  return Object.fromEntries(
    columns.map(({ key, sources, none, workedOut }) => {
      const sent = sources.map((source) => row[source]).find((value) => (value ?? null) !== null);
      // The ?? operators let an empty text and 0 stand. With || a quantity sent as '' would turn
      // into 0, and a GST of 0 would be worked out again.
      return [key, sent ?? workedOut?.(row) ?? none];
    }),
  );
}

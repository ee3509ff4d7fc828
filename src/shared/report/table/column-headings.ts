type Row = Readonly<Record<string, unknown>>;

/** Headings of fields whose own name does not make one; the others read as they are written. */
export const reportColumnHeadings: Readonly<Record<string, string>> = {
  id: 'ID',
  trans_number: 'Voucher No.',
  trans_date: 'Date',
  enq_no: 'Enq. No.',
  enq_date: 'Enq. Date',
  quot_no: 'Quot. No.',
  quot_date: 'Quot. Date',
  pq_no: 'PQ. No.',
  pq_date: 'PQ. Date',
  sq_no: 'SQ. No.',
  sq_date: 'SQ. Date',
  quote_rev_no: 'Rev. No.',
  rev_no: 'Rev. No.',
  ord_no: 'Order No.',
  ord_date: 'Order Date',
  doc_no: 'Doc. No.',
  bill_no: 'Bill No.',
  chl_no: 'Challan No.',
  party_name: 'Party Name',
  ledger_name: 'Ledger Name',
  account_name: 'Account Name',
  item_name: 'Product Name',
  item_code: 'Item Code',
  category_name: 'Category',
  unit_name: 'UOM',
  uom: 'UOM',
  qty: 'Qty.',
  stock_qty: 'Stock Qty.',
  closing_qty: 'Closing Qty.',
  opening_qty: 'Opening Qty.',
  in_qty: 'In Qty.',
  out_qty: 'Out Qty.',
  rate: 'Rate',
  price: 'Price',
  disc_amount: 'Disc. Amount',
  amount: 'Amount',
  taxable_amount: 'Taxable Amount',
  tax_amount: 'Tax Amt.',
  gst_amount: 'GST Amount',
  net_amount: 'Net Amount',
  cgst_amount: 'CGST',
  sgst_amount: 'SGST',
  igst_amount: 'IGST',
  tin_no: 'GSTIN',
  gstin: 'GSTIN',
  hsn_code: 'HSN',
  approved_by: 'Approved By',
  ref_no: 'Ref. No.',
  ref_trans_number: 'Ref. No.',
  follow_up_by: 'Follow UP By',
  follow_up_note: 'Follow UP Note',
  last_follow_up_date: 'Last Follow UP Date',
  product_note: 'Product Note',
  po_no: 'PO. No.',
  po_date: 'PO. Date',
  so_no: 'SO. No.',
  so_date: 'SO. Date',
  rec_no: 'Rec. No.',
  rec_date: 'Rec. Date',
  rec_qty: 'Rec. Qty.',
  deviation_days: 'Deviation Days',
  deviation_qty: 'Deviation Qty.',
};

/** The heading of a field in a table or a file. */
export function columnHeading(field: string): string {
  const own = Object.hasOwn(reportColumnHeadings, field) ? reportColumnHeadings[field] : undefined;
  return own ?? fieldWords(field);
}

/** The name of a field in plain words: "Last Follow Up Date". */
export function fieldWords(field: string): string {
  return field.replaceAll('_', ' ').replace(/(^|\s)\S/g, (start) => start.toUpperCase());
}

const numericName =
  /(^|_)(qty|rate|price|amount|amt|total|balance|bal|cgst|sgst|igst|cess|tax|tds|tcs|discount|disc|debit|credit|dr|cr|opening|closing|stock|value|val|count|days|per|percent)$/i;
const numberText = /^-?\d[\d,]*(\.\d+)?$/;

const samples = 5;

/** Whether a field holds figures: its name tells, else the first values that it has. */
export function isNumericColumn(field: string, rows: readonly Row[]): boolean {
  if (numericName.test(field)) return true;
  let seen = 0;
  for (const row of rows) {
    const value = row[field];
    if (value === undefined || value === null || value === '') continue;
    if (typeof value === 'number' || numberText.test(String(value).trim())) return true;
    seen += 1;
    if (seen === samples) return false;
  }
  return false;
}

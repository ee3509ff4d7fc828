import { sumDecimals } from '@/core/decimal';
import { type Api, type Desk, deskOf, text } from '../desk';
import { type DocumentRow, kindOf } from '../documents/kinds';
import { standing } from '../documents/pending';
import { ok } from '../envelope';

type Query = Record<string, string>;

/** The firm's figures, summed up from its own vouchers. */
export default function reports(api: Api): void {
  api.get('/reports/sales-summary', (request) =>
    ok(periodSummary(deskOf(request), 'Sale', request.req.query())),
  );
  api.get('/reports/purchase-summary', (request) =>
    ok(periodSummary(deskOf(request), 'PurInv', request.req.query())),
  );
}

const summed = [
  'taxable_amount',
  'igst_amount',
  'cgst_amount',
  'sgst_amount',
  'cess_amount',
  'tax_amount',
  'tds_taxable_amount',
  'tds_amount',
  'tcs_taxable_amount',
  'tcs_amount',
  'net_amount',
];

function sumsOf(rows: readonly DocumentRow[]) {
  return Object.fromEntries(
    summed.map((field) => [
      field,
      sumDecimals(
        rows.map((row) => row[field]),
        2,
      ),
    ]),
  );
}

/** Invoices are the only vouchers here that count: the other kinds of a summary have none. */
const ofInvoices = ['sale', 'purchase', 'net'];

function periodSummary(desk: Desk, code: string, query: Query) {
  const { from_date = '', to_date = '', voucher = '', tax_class_id = '' } = query;
  const kind = kindOf(code);
  const invoices = kind && ofInvoices.includes(voucher) ? standing(desk, kind) : [];
  const dayOf = (row: DocumentRow) => text(row[kind?.dateField ?? 'trans_date']);
  const rows = invoices.filter(
    (row) =>
      dayOf(row) >= from_date &&
      dayOf(row) <= to_date &&
      (!tax_class_id || text(row.tax_class_id) === tax_class_id),
  );
  return {
    padded_months: monthsBetween(from_date, to_date).map((month) => ({
      month_name: nameOf(month),
      ...sumsOf(rows.filter((row) => dayOf(row).startsWith(month))),
    })),
    totals: sumsOf(rows),
  };
}

/** Every month that the period touches, as YYYY-MM, also those without a voucher. */
function monthsBetween(from: string, to: string): string[] {
  const months: string[] = [];
  let [year = 0, month = 0] = from.split('-').map(Number);
  const current = () => `${year}-${String(month).padStart(2, '0')}`;
  while (year > 0 && current() <= to.slice(0, 7)) {
    months.push(current());
    month += 1;
    if (month > 12) [year, month] = [year + 1, 1];
  }
  return months;
}

function nameOf(month: string): string {
  const [year, number] = month.split('-').map(Number);
  const day = new Date(Date.UTC(year ?? 0, (number ?? 1) - 1, 1));
  return day.toLocaleDateString('en-IN', { month: 'long', year: 'numeric', timeZone: 'UTC' });
}

import { sumDecimals } from '@/core/decimal';
import { recordOf } from '@/core/json';
import { type Desk, text } from '../desk';
import { type DocumentLine, type DocumentRow, isBooked } from '../documents/kinds';
import { groupsOf } from '../grouped';
import { placeOfSupply } from '../places';
import type { TaxClassRow } from '../sample/taxes';
import { issuedNumbers } from './issued-numbers';

/**
 * The GST returns of the open firm, worked out from its invoices, GST incomes, GST expenses and notes
 * whenever they are asked for.
 */

export type ReturnKind = 'gstr-1' | 'gstr-2';

export interface ReturnQuery {
  from_date?: string;
  to_date?: string;
  /** A part of it is enough. */
  gstin?: string;
}

const books = {
  'gstr-1': { tables: ['sales-invoices', 'gst-income'], dateField: 'trans_date', side: 2 },
  // The latest purchases stay last: the online statement lacks them.
  'gstr-2': { tables: ['gst-expense', 'purchase-invoices'], dateField: 'doc_date', side: 1 },
} as const;

/** A sale to another state is reported by itself above this value, also when its buyer has no GSTIN. */
const largeSale = 100_000;

/** An invoice or a note at one of its rates. */
export type Supply = ReturnType<typeof suppliesOf>[number];

export const taxedAmounts = [
  'taxable_amount',
  'igst_amount',
  'cgst_amount',
  'sgst_amount',
  'cess_amount',
] as const;
type Taxed = Record<(typeof taxedAmounts)[number], number>;

export function sumsOf(rows: readonly Taxed[]): Taxed {
  const sums = taxedAmounts.map((name) => [name, sumDecimals(rows.map((row) => row[name]))]);
  return Object.fromEntries(sums) as Taxed;
}

/** The invoices of a period, each as often as it has rates. */
export function supplies(desk: Desk, kind: ReturnKind, query: ReturnQuery): Supply[] {
  return invoicesIn(desk, kind, query)
    .filter(isBooked)
    .flatMap((invoice) => suppliesOf(desk, invoice));
}

/** The notes on invoices in the same way, as they were written: some take back what was supplied. */
export function correctedSupplies(desk: Desk, kind: ReturnKind, query: ReturnQuery): Supply[] {
  return notesIn(desk, kind, query).flatMap((note) => suppliesOf(desk, note));
}

/** The rows of a section, none for one that the books cannot fill. */
export function sectionRows(
  desk: Desk,
  kind: ReturnKind,
  section: string,
  query: ReturnQuery,
): Record<string, unknown>[] {
  const invoices = invoicesIn(desk, kind, query);
  const booked = invoices.filter(isBooked);
  switch (section) {
    case 'hsnb2b':
      return hsnRows(desk, booked.filter(isRegistered));
    case 'hsnb2c':
      return hsnRows(
        desk,
        booked.filter((invoice) => !isRegistered(invoice)),
      );
    case 'hsnsum':
      return hsnRows(desk, booked);
    case 'docs':
      return issuedNumbers(desk, query);
    case 'cdnr':
    case 'cdnur':
      return correctedSupplies(desk, kind, query).filter(
        ({ gstin }) => (gstin !== '') === (section === 'cdnr'),
      );
    default: {
      const rows = supplies(desk, kind, query).filter((row) => sectionOf(row, kind) === section);
      if (section === 'b2cs') return smallSales(rows);
      return section === 'exemp' ? untaxedRows(desk, rows) : rows;
    }
  }
}

/** Each supply stands in one section. */
function sectionOf({ tax_class, gstin, gst_per, gst_type, net_amount }: Supply, kind: ReturnKind) {
  if (tax_class.startsWith('IMPORT')) return 'impg';
  if (tax_class.startsWith('EXPORT')) return 'exp';
  if (kind === 'gstr-2') return gstin ? 'b2b' : 'b2bur';
  // Like an export, a supply to a special economic zone is told by invoice, whether it bears tax or not.
  if (gst_per === 0 && !tax_class.startsWith('SEZ')) return 'exemp';
  if (gstin) return 'b2b';
  return gst_type === 2 && net_amount > largeSale ? 'b2cl' : 'b2cs';
}

const isRegistered = ({ tin_no }: DocumentRow) => text(tin_no) !== '';

function isWithin(date: unknown, { from_date = '', to_date = '' }: ReturnQuery): boolean {
  const day = text(date).slice(0, 10);
  return day >= from_date && day <= to_date;
}

function isOf(row: DocumentRow, { gstin = '' }: ReturnQuery): boolean {
  return text(row.tin_no).includes(gstin.toUpperCase());
}

function invoicesIn(desk: Desk, kind: ReturnKind, query: ReturnQuery): readonly DocumentRow[] {
  const { tables, dateField } = books[kind];
  return tables
    .flatMap((table) => desk.read<DocumentRow>(table))
    .filter((row) => isWithin(row[dateField], query) && isOf(row, query));
}

function notesIn(desk: Desk, kind: ReturnKind, query: ReturnQuery): DocumentRow[] {
  return ['credit-notes', 'debit-notes']
    .flatMap((table) => desk.read<DocumentRow>(table))
    .filter((row) => row.sp_type === books[kind].side && isBooked(row))
    .filter((row) => isWithin(row.trans_date, query) && isOf(row, query));
}

function suppliesOf(desk: Desk, row: DocumentRow) {
  const { state_code, state_name } = placeOfSupply(desk, row);
  const taxClass = desk
    .read<TaxClassRow>('tax-classes')
    .find(({ id }) => id === Number(row.tax_class_id));
  return groupsOf(row.itemList, ({ gst_per }) => text(gst_per)).map((lines) => ({
    id: row.id,
    vou_name_s: row.vou_name_s,
    gstin: text(row.tin_no),
    party_name: text(row.party_name),
    party_state_code: state_code,
    state_name,
    trans_number: row.trans_number,
    trans_date: row.trans_date,
    doc_no: row.doc_no,
    doc_date: row.doc_date,
    tax_class: taxClass?.tax_class ?? '',
    gst_type: taxClass?.tax_type,
    itc: row.itc,
    gst_per: Number(lines[0].gst_per),
    ...amountsOf(lines),
    net_amount: Number(row.net_amount),
  }));
}

function amountsOf(lines: readonly DocumentLine[]) {
  const sum = (field: (line: DocumentLine) => unknown) => sumDecimals(lines.map(field), 2);
  const tax = (number: number) =>
    sum(({ taxDetails }) => recordOf(taxDetails)[`item_tax_${number}_amount`]);
  return {
    taxable_amount: sum(({ taxable_amount }) => taxable_amount),
    igst_amount: tax(1),
    cgst_amount: tax(2),
    sgst_amount: tax(3),
    cess_amount: tax(4),
    net_amount: sum(({ net_amount }) => net_amount),
  };
}

/** What was supplied by HSN code, unit and rate. */
function hsnRows(desk: Desk, invoices: readonly DocumentRow[]) {
  const lines = invoices.flatMap(({ itemList }) => itemList);
  const groups = groupsOf(lines, ({ hsn_code, unit_name, gst_per }) =>
    [hsn_code, unit_name, gst_per].join(' '),
  );
  return groups.map((group) => {
    const { hsn_code, unit_name, gst_per } = group[0];
    return {
      hsn_code,
      hsn_description: desk.read('hsn').find(({ hsn }) => hsn === hsn_code)?.description,
      unit_name,
      unit_description: desk.read('units').find((unit) => unit.unit_name === unit_name)
        ?.description,
      qty: sumDecimals(group.map(({ qty }) => qty)),
      gst_per,
      ...amountsOf(group),
    };
  });
}

/** Supplies without tax come as sums: by state and registration, and by what frees them from it. */
function untaxedRows(desk: Desk, rows: readonly Supply[]) {
  const description = ({ party_state_code, gstin }: Supply) => {
    const reach = party_state_code === desk.firm.state_code ? 'Intra-State' : 'Inter-State';
    return `${reach} supplies to ${gstin ? 'registered' : 'unregistered'} persons`;
  };
  return groupsOf(rows, description).map((group) => {
    const sum = (isMeant: (taxClass: string) => boolean) =>
      sumDecimals(
        group.filter((row) => isMeant(row.tax_class)).map((row) => row.taxable_amount),
        2,
      );
    const isOutside = (taxClass: string) => taxClass.includes('NONGST');
    const isExempt = (taxClass: string) => taxClass.endsWith('TFACC');
    return {
      description: description(group[0]),
      nill_rate_amount: sum((taxClass) => !isOutside(taxClass) && !isExempt(taxClass)),
      exe_amount: sum(isExempt),
      non_gst_amount: sum(isOutside),
    };
  });
}

/** Small sales to people without a GSTIN come as sums, too: by place and rate. */
function smallSales(rows: readonly Supply[]) {
  const groups = groupsOf(
    rows,
    ({ party_state_code, gst_per }) => `${party_state_code} ${gst_per}`,
  );
  return groups.map((group) => {
    const { party_state_code, state_name, gst_per } = group[0];
    const amounts = sumsOf(group);
    const net_amount = sumDecimals(Object.values(amounts));
    return { party_state_code, state_name, gst_per, ...amounts, net_amount };
  });
}

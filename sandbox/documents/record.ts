import { subtractDecimal, toNumber } from '@/core/decimal';
import type { Firm, Row } from '../books';
import { addDays, financialYearOf, shortYear } from '../calendar';
import { text } from '../desk';
import type { PartyRow } from '../sample/parties';
import type { ItemRow } from '../sample/products';
import type { TaxClassRow } from '../sample/taxes';
import { lineWithAmounts, totalsOf } from './amounts';
import type { DocumentKind, DocumentLine, DocumentRow } from './kinds';

type Fields = Record<string, unknown>;

/** The masters that a document is read against; the sample vouchers are made from the same ones. */
export interface Masters {
  party(id: unknown): PartyRow | undefined;
  item(id: unknown): ItemRow | undefined;
  unit(id: unknown): Row | undefined;
  taxClass(id: unknown): TaxClassRow | undefined;
  nextLineId(): number;
}

/** The document to keep, from the body of a save: amounts are the service's own, never the sender's. */
export function documentFrom(
  sent: Fields,
  old: DocumentRow | undefined,
  kind: DocumentKind,
  masters: Masters,
): DocumentRow {
  const {
    itemData,
    masterDetails,
    expenseData: _,
    ...header
  } = sent as Fields & {
    itemData?: Fields[];
    masterDetails?: Fields;
  };
  const taxClass = masters.taxClass(header.tax_class_id);
  const taxType = taxClass?.tax_type ?? (Number(header.tax_type) === 2 ? 2 : 1);
  const oldIds = new Set(old?.itemList.map(({ id }) => text(id)));
  const lines = (itemData ?? old?.itemList ?? []).map((line, row_index) => {
    const item = masters.item(line.item_id);
    const unit_id = line.unit_id || item?.unit_id;
    return lineWithAmounts(
      {
        ...line,
        id: oldIds.has(text(line.id)) ? Number(line.id) : masters.nextLineId(),
        item_id: Number(line.item_id),
        qty: toNumber(line.qty),
        row_index,
        item_name: line.item_name || item?.item_name,
        item_code: line.item_code || item?.item_code,
        hsn_code: line.hsn_code || item?.hsn_code,
        unit_id,
        unit_name: line.unit_name || masters.unit(unit_id)?.unit_name,
        stock_eff: line.stock_eff ?? item?.stock_eff ?? 1,
      },
      taxType,
    );
  });
  const party = masters.party(header.party_id);
  const totals = totalsOf(lines, header.apply_round ?? 1);
  const document = {
    ...header,
    ...totals,
    party_id: Number(header.party_id),
    party_name: text(header.party_name) || party?.party_name,
    tin_no: text(header.tin_no) || party?.tin_no,
    vou_name_s: kind.code,
    tax_class_name: taxClass?.tax_class_name,
    trans_no: Number(header.trans_no),
    trans_status: old?.trans_status ?? 0,
    approve_by: old?.approve_by ?? 0,
    itemList: lines as DocumentLine[],
  } as unknown as DocumentRow;
  return kind.code === 'Sale' ? invoiceFrom(document, old, masterDetails, party) : document;
}

/** An invoice also knows its transport, when it is due and what is still owed. */
function invoiceFrom(
  invoice: DocumentRow,
  old: DocumentRow | undefined,
  { i_col_1: transport_id = old?.transport_id, s_col_1: lr_no = old?.lr_no }: Fields = {},
  party?: PartyRow,
): DocumentRow {
  const paid = old ? subtractDecimal(old.net_amount, old.balance_amount, 2) : 0;
  const isPaid = invoice.memo_type === 'CASH' || invoice.trans_status === 1;
  return {
    ewb_status: 0,
    eway_bill_no: null,
    e_inv_status: 0,
    e_inv_no: null,
    e_inv_irn: null,
    ...invoice,
    transport_id,
    lr_no,
    gstin: invoice.tin_no,
    due_date: invoice.due_date || addDays(invoice.trans_date, party?.credit_days ?? 0),
    trans_status: isPaid ? 1 : 0,
    is_paid: isPaid,
    balance_amount: isPaid ? 0 : subtractDecimal(invoice.net_amount, paid, 2),
  };
}

/** The series of a kind in a year. The first is for everyday use, the second for special sales. */
export function seriesOf(kind: DocumentKind, year: string): Row[] {
  const years = `${shortYear(year)}/`;
  const shared = { vou_name_s: kind.code, vou_no_digit: 4 };
  return [
    { ...shared, id: 1, vou_prefix: `${kind.prefix}/${years}`, is_default: 1 },
    { ...shared, id: 2, vou_prefix: `${kind.prefix}/S/${years}`, is_default: 0 },
  ];
}

function numberOf(prefix: string, number: number): string {
  return prefix + String(number).padStart(4, '0');
}

/** The next free number of the everyday series. */
export function nextNumber(rows: DocumentRow[], kind: DocumentKind, year: string) {
  const trans_prefix = text(seriesOf(kind, year)[0]?.vou_prefix);
  const used = rows
    .filter((row) => row.trans_prefix === trans_prefix && yearOf(row, kind) === year)
    .map(({ trans_no }) => Number(trans_no) || 0);
  const trans_no = Math.max(0, ...used) + 1;
  return {
    trans_prefix,
    trans_no,
    trans_number: numberOf(trans_prefix, trans_no),
    vou_no_digit: 4,
  };
}

export function yearOf(row: DocumentRow, { dateField }: DocumentKind): string {
  return financialYearOf(text(row[dateField]));
}

/** The class for trade with a party: within the state, or between states. */
export function classFor(
  party: PartyRow & { state_code?: unknown },
  firm: Firm,
  kind: DocumentKind,
): number {
  if (kind.defaultClassId === 3) return 3;
  const isLocal = text(party.state_code) === firm.state_code;
  return isLocal ? kind.defaultClassId : kind.defaultClassId + 1;
}

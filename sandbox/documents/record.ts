import { toNumber } from '@/core/decimal';
import { recordOf } from '@/core/json';
import type { Firm, Row } from '../books';
import { addDays } from '../calendar';
import { text } from '../desk';
import type { PartyRow } from '../sample/parties';
import type { ItemRow } from '../sample/products';
import type { TaxClassRow } from '../sample/taxes';
import { expensesOf, lineWithAmounts, totalsOf } from './amounts';
import { type DocumentKind, type DocumentLine, type DocumentRow, isOnLedger } from './kinds';

type Fields = Record<string, unknown>;

/** The masters that a document is read against; the sample vouchers are made from the same ones. */
export interface Masters {
  party(id: unknown): PartyRow | undefined;
  item(id: unknown): ItemRow | undefined;
  unit(id: unknown): Row | undefined;
  taxClass(id: unknown): TaxClassRow | undefined;
  nextLineId(): number;
  /** The decimals that the firm writes amounts with; two when left out. */
  places?: number;
}

/** The document to keep, from the body of a save: amounts are the service's own, never the sender's. */
export function documentFrom(
  sent: Fields,
  old: DocumentRow | undefined,
  kind: DocumentKind,
  masters: Masters,
): DocumentRow {
  const { itemData, masterDetails, expenseData, ...header } = sent as Fields & {
    itemData?: Fields[];
    masterDetails?: Fields;
  };
  const taxClass = masters.taxClass(header.tax_class_id);
  const taxType = taxClass?.tax_type ?? (Number(header.tax_type) === 2 ? 2 : 1);
  const stored = [...(old?.itemList ?? [])];
  const lines = (itemData ?? old?.itemList ?? []).map((line, row_index) => {
    // A ledger and a product may share an id.
    const ledger = isOnLedger(line) ? masters.party(line.item_id) : undefined;
    const item = isOnLedger(line) ? undefined : masters.item(line.item_id);
    const unit_id = line.unit_id || item?.unit_id;
    const before = takeStored(line, stored, kind);
    return lineWithAmounts(
      // Lots that were set aside stay so: not every form knows of them.
      Object.assign({ stock_detail: before?.stock_detail }, line, {
        id: before?.id ?? masters.nextLineId(),
        item_id: Number(line.item_id),
        qty: toNumber(line.qty),
        row_index,
        item_name: line.item_name || item?.item_name || ledger?.party_name,
        item_code: line.item_code || item?.item_code,
        hsn_code: line.hsn_code || item?.hsn_code,
        unit_id,
        unit_name: line.unit_name || masters.unit(unit_id)?.unit_name,
        stock_eff: isOnLedger(line) ? 0 : (line.stock_eff ?? item?.stock_eff ?? 1),
      }),
      taxType,
      masters.places,
    );
  });
  const party = masters.party(header.party_id);
  const expenses = recordOf(expenseData ?? old?.expenseData);
  const totals = totalsOf(lines, header.apply_round ?? 1, expensesOf(expenses), masters.places);
  const transport = masterDetails && {
    transport_id: masterDetails.i_col_1,
    lr_no: masterDetails.s_col_1,
  };
  const document = Object.assign({}, header, transport, totals, {
    expenseData: { ...expenses, exp_1_amount: totals.round_off_amount },
    party_id: Number(header.party_id),
    party_name: text(header.party_name) || party?.party_name,
    tin_no: text(header.tin_no) || party?.tin_no,
    vou_name_s: kind.code,
    tax_class_name: taxClass?.tax_class_name,
    sp_type: taxClass?.sp_type ?? kind.side,
    sp_acc_id: taxClass?.sp_acc_id,
    trans_no: Number(header.trans_no),
    trans_status: old?.trans_status ?? 0,
    approve_by: old?.approve_by ?? 0,
    itemList: lines as DocumentLine[],
  }) as unknown as DocumentRow;
  if (kind.code === 'Sale') return invoiceFrom(document, old, party);
  return kind.returnType ? withRegistrations(document) : document;
}

/** The stored line that was sent again; each can be only one of the lines that are sent. */
function takeStored(
  sent: Fields,
  stored: DocumentLine[],
  { matchesLines }: DocumentKind,
): DocumentLine | undefined {
  const isSame = ({ id, item_id }: DocumentLine) =>
    text(sent.id) ? text(id) === text(sent.id) : matchesLines && item_id === Number(sent.item_id);
  const at = stored.findIndex(isSame);
  return at < 0 ? undefined : stored.splice(at, 1)[0];
}

/** An invoice also knows when it is due. What was agreed on lasts as long as its customer and its date do. */
function invoiceFrom(
  invoice: DocumentRow,
  old: DocumentRow | undefined,
  party: PartyRow | undefined,
): DocumentRow {
  const isAnother =
    invoice.party_id !== old?.party_id || text(invoice.trans_date) !== text(old?.trans_date);
  const agreed = isAnother && invoice.due_date === old?.due_date ? undefined : invoice.due_date;
  return {
    ...withRegistrations(invoice),
    due_date: agreed || addDays(invoice.trans_date, party?.credit_days ?? 0),
  };
}

/** Invoices and notes say whether the government's portals know them. */
function withRegistrations(document: DocumentRow): DocumentRow {
  return {
    ewb_status: 0,
    eway_bill_no: null,
    e_inv_status: 0,
    e_inv_no: null,
    e_inv_irn: null,
    ...document,
    gstin: document.tin_no,
  };
}

/** The class for trade with a party: within the state, or between states. */
export function classFor(
  party: PartyRow & { state_code?: unknown },
  firm: Firm,
  kind: DocumentKind,
): number {
  if (kind.defaultClassId === 3) return 3;
  const isLocal = text(party.state_code) === firm.state_code;
  if (kind.side === 1 && isLocal && !party.tin_no) return 5;
  return isLocal ? kind.defaultClassId : kind.defaultClassId + 1;
}

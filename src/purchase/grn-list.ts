/*
 * Describes the list of goods receipts and makes its screen from that description. The stage of a
 * receipt decides the tab it stands in and what can be done: only unfinished ones can be edited or
 * deleted, pending ones can be short closed, and completed or closed ones opened again. receiptRow
 * turns each record into the texts of its row, with a substitute for whatever is missing.
 */
import { firstFilled, textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import { recordPath } from '@/core/record-id';
import {
  approvalBadge,
  isUnfinished,
  type ListedDocument,
  reOpen,
  shortClose,
  stageTabs,
} from '@/shared/list/document-stage';
import { listScreen } from '@/shared/list/ListScreen';
import type { ListDescription, ListRow } from '@/shared/list/list-description';
import { GrnForm } from './purchase-document-forms';
import { GrnView } from './purchase-document-views';

/** A receipt as its list tells it: with the supplier's document, and the first of the goods. */
interface Grn extends ListedDocument {
  doc_no?: string | number | null;
  doc_date?: string | null;
  item_name?: string | null;
  qty?: number | string | null;
  unit_name?: string | null;
  item_remark?: string | null;
  remark?: string | null;
}

/**
 * Shared by short closing and opening again, which send to the same path and differ here only in
 * the tabs that offer them.
 */
const statusChange = {
  document: 'GRN',
  title: 'GRN',
  short: 'GRN',
  path: ({ id }: Grn) => `${recordPath('grn', id)}/status`,
};

export const grnList: ListDescription<Grn> = {
  title: 'GRN (Goods Receipt Note)',
  moduleCode: 'purchase',
  noun: 'GRN',
  noticeDuration: 2000,
  searchPlaceholder: 'Search by GRN number, vendor, or doc no...',
  path: 'grn',
  tabs: stageTabs(['pending', 'completed', 'closed']),
  permission: 'grn',
  row: receiptRow,
  canEdit: isUnfinished,
  canDelete: isUnfinished,
  form: GrnForm,
  view: GrnView,
  voucher: { code: 'Grn', title: 'GRN' },
  actions: [
    shortClose({ ...statusChange, tabs: ['pending'] }),
    reOpen({ ...statusChange, tabs: ['completed', 'closed'] }),
  ],
};

const GrnList = listScreen(grnList);
export default GrnList;

/**
 * As a function declaration it is hoisted, so the description above can use it before this line.
 */
function receiptRow(grn: Grn, position: number): ListRow {
  // The order of the fields must match the order of the names on the left.
  const [number, supplier, product] = [grn.trans_number, grn.party_name, grn.item_name].map(textOf);
  const date = formatDate(grn.trans_date);
  // Number and unit are joined for the details: 5 and "PCS" give "5 PCS", and the trim drops the
  // space that a missing unit leaves. Without a quantity a dash is shown, even if a unit is known.
  const quantity = [grn.qty, grn.unit_name].map(textOf);
  return {
    title: number || `GRN #${grn.id}`,
    subtitle: supplier || 'Vendor',
    ...approvalBadge({ trans_status: grn.trans_status }),
    amount: product,
    date,
    details: [
      { label: '#', value: String(position) },
      { label: 'GRN. No.', value: number || '-' },
      { label: 'GRN. Date', value: date },
      { label: 'Doc. No.', value: textOf(grn.doc_no) || '-' },
      { label: 'Doc. Date', value: formatDate(grn.doc_date) },
      { label: 'Party Name', value: supplier || '-' },
      { label: 'Product Name', value: product || '-' },
      { label: 'Qty.', value: quantity[0] ? quantity.join(' ').trim() : '-' },
      { label: 'Note', value: firstFilled(grn, ['item_remark', 'remark']) || '-' },
    ],
  };
}

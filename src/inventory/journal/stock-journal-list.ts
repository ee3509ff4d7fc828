/*
 * Describes the list of stock journals and builds its screen from that description. The row
 * function reads a journal's lines and shows product, quantity, price and direction of the first
 * one; the others appear as a count, and the names of all go into the hidden text. The small
 * functions at the end read the loosely typed lines through textOf and formatQty, so figures may
 * come as numbers or as text. The form and the further stock dialogs are attached here as well.
 */
import {
  clipboardOutline,
  constructOutline,
  layersOutline,
  swapHorizontalOutline,
} from 'ionicons/icons';
import { isFilled, textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import { formatAmount, formatQty } from '@/core/decimal';
import type { JsonRecord } from '@/core/json';
import { listScreen } from '@/shared/list/ListScreen';
import type { ListDescription } from '@/shared/list/list-description';
import { recordNumber } from '@/shared/list/list-texts';
import { PhysicalAuditModal } from '../audit/PhysicalAuditModal';
import { KitAssemblyModal } from '../kits/KitAssemblyModal';
import { StockSummaryModal } from '../summary/StockSummaryModal';
import { StockTransferModal } from '../transfer/StockTransferModal';
import { StockJournalForm } from './StockJournalForm';
import { linesOf, type StockJournal, unnamedUnit } from './stock-journal';

const money = (amount: unknown) => `₹ ${formatAmount(amount)}`;

/** A journal of several lines shows its first one, and how many more there are. */
export const stockJournalList: ListDescription<StockJournal> = {
  title: 'Stock Journal',
  moduleCode: 'stock-journal',
  noun: 'Stock Journal',
  noticeDuration: 2000,
  texts: {
    deleteQuestion: (journal) =>
      `Are you sure you want to delete Stock Journal "${recordNumber(journal)}"?`,
    loadFailed: 'Failed to load stock journals:',
  },
  searchPlaceholder: 'Search JV No., Product or Remark...',
  path: 'stock-journal',
  params: { include_items: 1 },
  pageSizeParam: 'limit',
  permission: 'stockJournal',
  // Works with a journal that has no lines: the product then reads 'Stock Journal', the badge 'JV'
  // and the quantity a dash.
  row(journal, position) {
    const lines = linesOf(journal);
    const [first, ...others] = lines;
    const number = textOf(journal.trans_number);
    const remark = textOf(journal.remark);
    const preparedBy = textOf(journal.prepared_by) || textOf(journal.created_by_name);
    const date = formatDate(journal.trans_date, '');
    const product = first ? productOf(first) : 'Stock Journal';
    const count = others.length > 0 ? ` (+${others.length})` : '';
    const total = isFilled(journal.total_amount) ? money(journal.total_amount) : '-';
    // This is the price of the first line, not its amount: 2 pieces at 18.5 show ₹ 18.50. The
    // journal's total is used only when there are no lines.
    const amount = first ? money(first.price) : total;
    const badge = directionOf(first);
    // The title falls back from the full number to trans_no and then to the id, so a journal with
    // trans_no 7 and id 1 is 'JV #7'. Blank parts of the subtitle are filtered out to leave no
    // stray separators.
    return {
      title: number || `JV #${textOf(journal.trans_no) || textOf(journal.id)}`,
      subtitle: [product + count, remark, preparedBy && `By: ${preparedBy}`]
        .filter(Boolean)
        .join(' • '),
      amount,
      date,
      badge,
      badgeColor: badgeColors[badge],
      details: [
        { label: '#', value: String(position) },
        { label: 'JV. No.', value: number || textOf(journal.trans_no) || '-' },
        { label: 'JV. Date', value: date || '-' },
        { label: 'Product Name', value: product },
        { label: 'IN/OUT', value: badge },
        { label: 'Qty', value: first ? quantityOf(first) : '-' },
        { label: 'Price', value: amount },
        ...(preparedBy ? [{ label: 'Prepared By', value: preparedBy }] : []),
        { label: 'Note', value: remark || '-' },
      ],
      hidden: lines.map(productOf).join('\n'),
    };
  },
  // No journal is held back from deletion because of what its record says.
  canDelete: () => true,
  form: StockJournalForm,
  topActions: [
    {
      text: 'Stock Transfer',
      icon: swapHorizontalOutline,
      right: 'write',
      dialog: StockTransferModal,
    },
    { text: 'Stock Summary', icon: layersOutline, dialog: StockSummaryModal },
    {
      text: 'Physical Verify',
      icon: clipboardOutline,
      right: 'write',
      dialog: PhysicalAuditModal,
    },
    {
      text: 'Product Kit Assembly',
      icon: constructOutline,
      right: 'write',
      dialog: KitAssemblyModal,
    },
  ],
};

/**
 * Its keys are also the return type of directionOf, so a new badge needs its colour here first.
 */
const badgeColors = { IN: 'success', OUT: 'danger', JV: 'primary' } as const;

/**
 * Compared as text, so -1 and '-1' both mean out. Any other value, a missing one included, counts
 * as in.
 */
function directionOf(line: JsonRecord | undefined): keyof typeof badgeColors {
  if (!line) return 'JV';
  return textOf(line.p_or_m) === '-1' ? 'OUT' : 'IN';
}

function productOf(line: JsonRecord): string {
  return textOf(line.item_name) || `Product #${line.item_id}`;
}

/**
 * A line without a quantity shows zero, as in '0.00 BOX'.
 */
function quantityOf(line: JsonRecord): string {
  return `${formatQty(line.qty)} ${textOf(line.unit_name) || unnamedUnit}`;
}

/**
 * The description is exported apart from the screen, so its row function can be called without
 * rendering anything.
 */
const StockJournalList = listScreen(stockJournalList);
export default StockJournalList;

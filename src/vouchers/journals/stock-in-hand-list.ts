/*
 * Describes the list of closing stock entries and hands that description to `listScreen`, which
 * makes the screen exported here. The description carries the path, the permission, the texts, the
 * form for an entry and the function that turns each entry into a row.
 */
import { textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import { formatInr } from '@/core/rupees';
import { listScreen } from '@/shared/list/ListScreen';
import type { ListDescription } from '@/shared/list/list-description';
import { StockInHandEntryForm } from './StockInHandEntryForm';
import { closingStockPath, type StockInHandEntry } from './stock-in-hand';

const stockInHandEntryList: ListDescription<StockInHandEntry> = {
  title: 'Stock In Hand',
  moduleCode: 'stock-in-hand',
  noun: 'stock in hand entry',
  noticeDuration: 2000,
  searchPlaceholder: 'Search by date, amount, or remark...',
  path: closingStockPath,
  permission: 'stockInHand',
  texts: {
    // The empty second argument stands in for a date that cannot be shown, so the question then
    // ends without one.
    deleteQuestion: ({ trans_date }) =>
      `Are you sure you want to delete closing stock entry as on ${formatDate(trans_date, '')}?`,
    deleted: 'Stock in hand entry deleted successfully!',
    loadFailed: 'Failed to load stock in hand entries:',
    log: () => 'Delete error:',
  },
  // The remark is the subtitle where there is one; otherwise the day takes its place. Date and
  // amount are formatted once and reused, so title, badge and details cannot differ.
  row({ trans_date, closing_amount, remark }) {
    const date = formatDate(trans_date);
    const amount = formatInr(closing_amount);
    return {
      title: `Closing Stock: ${amount}`,
      subtitle: textOf(remark) || `As on ${date}`,
      badge: date,
      badgeColor: 'success',
      amount,
      date,
      details: [
        { label: 'As On Date', value: date },
        { label: 'Closing Stock Amount', value: amount },
        { label: 'Remark', value: textOf(remark) || 'None' },
      ],
    };
  },
  // The answer does not depend on the entry: neither its day nor its amount holds back a deletion.
  canDelete: () => true,
  form: StockInHandEntryForm,
};

const StockInHandEntryList = listScreen(stockInHandEntryList);
export default StockInHandEntryList;

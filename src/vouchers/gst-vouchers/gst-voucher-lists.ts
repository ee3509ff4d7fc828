/*
 * Describes the list screens of the two ledger vouchers, expenses and incomes. gstVoucherList
 * supplies the wording and behaviour that both share and adds what each brings of its own:
 * permission, row, form, view and actions. Each row starts from the common taxed row, gets its
 * title and details in gstVoucherRow, and is then given its badge. listScreen turns the finished
 * descriptions into components.
 */
import { scanBills } from '@/assistant/bill-scanner/scan-bills';
import { scannedHeader } from '@/assistant/bill-scanner/scanned-header';
import { textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import type { JsonRecord } from '@/core/json';
import { listScreen } from '@/shared/list/ListScreen';
import type { ListDescription, ListRow } from '@/shared/list/list-description';
import { shownNumber, voucherPdfTexts } from '@/shared/list/list-texts';
import { inSentence } from '@/shared/wording';
import { noteViewTypes } from '../notes/note-setup';
import { taxedRow } from '../taxed-row';
import { GstExpenseView, GstIncomeView } from '../taxed-voucher-views';
import { GstExpenseForm, GstIncomeForm } from './gst-voucher-form';

/**
 * Exactly the members that gstVoucherList leaves to its callers; Pick keeps their types in step
 * with ListDescription.
 */
type OwnWords = Pick<ListDescription, 'permission' | 'row' | 'form' | 'view' | 'topActions'>;

/**
 * The title and endpoint come from the same table that the form uses, so a list and its form
 * address the same path.
 */
function gstVoucherList(type: 'gst-expense' | 'gst-income', own: OwnWords): ListDescription {
  const { title, endpoint, voucherCode } = noteViewTypes[type];
  const several = `${inSentence(title)}s`;
  return {
    title,
    moduleCode: type,
    noun: title,
    noticeDuration: 2500,
    searchPlaceholder: `Search ${several}...`,
    path: endpoint,
    texts: {
      deleteQuestion: (voucher) =>
        `Are you sure you want to delete ${title} ${shownNumber(voucher)}? This action cannot be undone.`,
      loadFailed: `Failed to load ${several}:`,
      ...voucherPdfTexts,
    },
    // No voucher is held back from deletion here, whatever its state.
    canDelete: () => true,
    voucher: { code: ({ vou_name_s }) => textOf(vou_name_s) || voucherCode, title },
    ...own,
  };
}

export const gstExpenseList = gstVoucherList('gst-expense', {
  permission: 'gstExpense',
  // The title is the supplier's number and the badge the firm's own. Both the badge and the detail
  // show a dash when doc_no is empty, so the column never looks blank.
  row(expense) {
    const number = textOf(expense.doc_no) || '-';
    return {
      ...gstVoucherRow(expense, 'EXP', [
        { label: 'Vou. No.', value: number },
        { label: 'Vou. Date', value: formatDate(expense.doc_date) },
      ]),
      badge: number,
      badgeColor: 'secondary',
    };
  },
  form: GstExpenseForm,
  view: GstExpenseView,
  topActions: [scanBills('Exp', scannedHeader)],
});

export const gstIncomeList = gstVoucherList('gst-income', {
  permission: 'gstIncome',
  // An empty doc_no becomes undefined, which leaves the badge out, where an expense shows a dash.
  row: (income) => ({
    ...gstVoucherRow(income, 'INC'),
    badge: textOf(income.doc_no) || undefined,
    badgeColor: 'success',
  }),
  form: GstIncomeForm,
  view: GstIncomeView,
});

/**
 * own goes between the date and the party, which keeps an expense's second number and date next to
 * the first. A voucher without trans_number is called by letters and id, as in INC #12, in both
 * title and detail.
 */
function gstVoucherRow(
  voucher: JsonRecord,
  letters: string,
  own: NonNullable<ListRow['details']> = [],
): ListRow {
  // Only the parts are taken from the taxed row; its own title is replaced below because the
  // spread comes first.
  const { row, party, amounts } = taxedRow(voucher);
  const title = textOf(voucher.trans_number) || `${letters} #${voucher.id}`;
  return {
    ...row,
    title,
    details: [
      { label: 'Inv. No.', value: title },
      { label: 'Inv. Date', value: formatDate(voucher.trans_date) },
      ...own,
      party,
      ...amounts,
    ],
  };
}

export const GstExpenseList = listScreen(gstExpenseList);
export const GstIncomeList = listScreen(gstIncomeList);

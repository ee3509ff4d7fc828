/*
 * Describes the expenses of the firm's documents twice: as a form for creating and editing them,
 * and as a list with search, details and deletion. A record becomes text entries in `start`, is
 * edited through `sections`, passes `checks` and turns into numbers again in `body`. What expenses
 * share with other charges, such as the ledger, the effect and the status, comes from
 * `charges.ts`. The list takes the finished form in, so the form has to be built first.
 */
import { textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import { toNumber } from '@/core/decimal';
import { missing } from '@/shared/form/checks';
import { type MasterForm, masterForm } from '@/shared/form/master-form';
import { listScreen } from '@/shared/list/ListScreen';
import type { ListDescription } from '@/shared/list/list-description';
import {
  type Charge,
  type ChargeEntries,
  chargeEntries,
  effectName,
  followLedger,
  ledgerName,
  ledgersIn,
  sideName,
  sideOptions,
  statusName,
} from './charges';
import { locked } from './locked';

interface Expense extends Charge {
  /** 1 purchase, 2 sales. */
  expense_type?: number | string | null;
  expense_type_name?: string | null;
  exp_name?: string | null;
  calc_type?: number | string | null;
  calc_type_name?: string | null;
  /** 1 the amount, 2 the quantity. */
  calc_on?: number | string | null;
  /** 1 before the taxes, 2 after them. */
  position?: number | string | null;
  /** Orders it among the others. */
  seq?: number | string | null;
  /** 1 for those that must not go. */
  locked?: number | string | null;
}

/**
 * All entries are text, since the options of choices and segments are compared as text; `body`
 * makes the numbers.
 */
interface ExpenseEntries extends ChargeEntries {
  expense_type: string;
  exp_name: string;
  calc_type: string;
  calc_on: string;
  position: string;
  seq: string;
}

/**
 * Used twice: as the options of the form, and in `row` as the label for a record that brings no
 * `calc_type_name`.
 */
const calculations = [
  { value: '1', label: 'Fixed' },
  { value: '2', label: 'Percentage' },
  { value: '3', label: 'Cumulative' },
];

export const expenseForm: MasterForm<ExpenseEntries, Expense, 'ledgers'> = {
  noun: 'Expense',
  path: 'expenses',
  name: 'exp_name',
  // Gives the body back untouched. What `body` leaves out, such as `locked` or `created_at`, is
  // therefore not added from the stored record here.
  resend: (_, body) => body,
  // Runs without an expense for a new one. Its effect and status then start as '1' each, Add and
  // Active, which `chargeEntries` supplies. The shared keys do not overlap with those above, so
  // the spread overwrites nothing.
  start: (expense) => ({
    expense_type: textOf(expense?.expense_type),
    exp_name: textOf(expense?.exp_name),
    calc_type: textOf(expense?.calc_type),
    calc_on: textOf(expense?.calc_on),
    position: textOf(expense?.position),
    seq: textOf(expense?.seq),
    ...chargeEntries(expense),
  }),
  follow: followLedger,
  lists: {
    ledgers: ledgersIn(
      ['DT', 'ED', 'EI', 'ID', 'II'],
      'Failed to load ledger options for expenses:',
    ),
  },
  // A function because the ledgers arrive later than the form: the placeholder and the options
  // depend on how far the list has come.
  sections: ({ ledgers }) => [
    {
      title: 'General Information',
      fields: [
        {
          kind: 'choice',
          key: 'expense_type',
          label: 'Entry Type',
          required: true,
          placeholder: 'Select Entry Type',
          options: sideOptions,
        },
        {
          kind: 'text',
          key: 'exp_name',
          label: 'Expense Name',
          required: true,
          placeholder: 'e.g. Freight, Packing, KASAR',
        },
        {
          kind: 'choice',
          key: 'acc_id',
          label: 'Ledger Name',
          required: true,
          placeholder: ledgers.isLoading ? 'Loading...' : 'Select Ledger Name',
          // The stored name goes along with the id, so that a ledger outside the offered groups
          // can still be shown. `followLedger` empties that name as soon as `acc_id` changes;
          // otherwise the old name could stand beside the new id.
          options: ({ acc_id, ledger_name }) => ledgers.options(acc_id, ledger_name),
        },
      ],
    },
    {
      title: 'Calculation Details',
      fields: [
        {
          kind: 'choice',
          key: 'calc_type',
          label: 'Calcu. Type',
          required: true,
          placeholder: 'Select Calcu. Type',
          options: calculations,
        },
        { kind: 'number', key: 'def_per', label: 'Def. Per (%)', placeholder: '0.00' },
        {
          kind: 'choice',
          key: 'calc_on',
          label: 'Calcu. ON',
          required: true,
          placeholder: 'Select Calc. On',
          options: [
            { value: '1', label: 'Amount' },
            { value: '2', label: 'Qty' },
          ],
        },
        {
          kind: 'segment',
          key: 'add_or_deduct',
          label: 'Amount Effect',
          required: true,
          options: [
            { value: '1', label: 'Add' },
            { value: '-1', label: 'Deduct' },
          ],
        },
        {
          kind: 'choice',
          key: 'position',
          label: 'Position',
          required: true,
          placeholder: 'Select Position',
          options: [
            { value: '1', label: 'Before Tax' },
            { value: '2', label: 'After Tax' },
          ],
        },
        { kind: 'number', key: 'seq', label: 'Sequence', placeholder: '0', places: 0 },
        {
          kind: 'segment',
          key: 'is_active',
          label: 'Is Active',
          options: [
            { value: '1', label: 'Active' },
            { value: '0', label: 'In Active' },
          ],
        },
      ],
    },
  ],
  checks: [
    missing('expense_type', 'Entry Type is required.'),
    missing('exp_name', 'Expense Name is required.'),
    missing('acc_id', 'Ledger Name is required.'),
    missing('calc_type', 'Calcu. Type is required.'),
    missing('calc_on', 'Calcu. ON is required.'),
    missing('add_or_deduct', 'Amount Effect is required.'),
    missing('position', 'Position is required.'),
  ],
  // The id is sent for a stored expense only; spreading an undefined or empty id adds no member.
  // `Number('')` would be 0, so the choices rely on `checks` having refused blanks first.
  // `is_active` has no check, but `chargeEntries` fills it with '1' when nothing is stored. An
  // effect of '-1' goes out as -1. `ledger_name` stays behind, as it serves the display alone.
  body: (entries, id) => ({
    ...(id && { id: Number(id) }),
    expense_type: Number(entries.expense_type),
    exp_name: entries.exp_name.trim(),
    acc_id: Number(entries.acc_id),
    calc_type: Number(entries.calc_type),
    def_per: toNumber(entries.def_per),
    calc_on: Number(entries.calc_on),
    add_or_deduct: Number(entries.add_or_deduct),
    position: Number(entries.position),
    seq: toNumber(entries.seq),
    is_active: Number(entries.is_active),
  }),
  texts: { alert: 'Validation Error' },
};

/**
 * Going through text lets 1 and '1' count alike; an expense without the mark is not locked.
 */
function isLocked(expense: Expense): boolean {
  return textOf(expense.locked) === '1';
}

/**
 * Must stand above `expenseList`, which reads it while the module loads.
 */
const ExpenseMasterForm = masterForm(expenseForm);

/**
 * Takes just `canDelete` from what `locked` returns, while the groups spread the whole of it.
 * Anything else that `locked` may rule does not apply to expenses.
 */
export const expenseList: ListDescription<Expense> = {
  title: 'Expense Master',
  moduleCode: 'expenses',
  noun: 'expense',
  searchPlaceholder: 'Search expense name...',
  noticeDuration: 1800,
  texts: {
    deleteQuestion: ({ exp_name }) =>
      `Are you sure you want to delete expense "${textOf(exp_name)}"?`,
  },
  path: 'expenses',
  row(expense) {
    const name = textOf(expense.exp_name);
    // The label of the service wins; without one, the purchase side reads 'Purchase' and anything
    // else 'Sales'.
    const type = sideName(expense.expense_type, expense.expense_type_name);
    const ledger = ledgerName(expense.acc_id, expense.ledger_name);
    // Three steps: the name sent by the service, then the form's own label, then a dash. A
    // `calc_type` of 2 without a name gives 'Percentage', and an unknown 9 gives '-'.
    const calculation =
      textOf(expense.calc_type_name) ||
      calculations.find(({ value }) => value === textOf(expense.calc_type))?.label ||
      '-';
    // Anything but 2 reads as the amount, a missing value too. The position below works the same
    // way, with 'After Tax' for anything but 1.
    const basis = textOf(expense.calc_on) === '2' ? 'Qty' : 'Amount';
    const percentage = toNumber(expense.def_per);
    const effect = effectName(expense);
    const position = textOf(expense.position) === '1' ? 'Before Tax' : 'After Tax';
    const status = statusName(expense);
    // The percentage appears in `amount` only above zero: 5 with an adding effect before tax gives
    // '5% Add [Before Tax]', while 0 gives 'Add [Before Tax]'. The details show it in both cases,
    // as '5%' or '0%'.
    return {
      title: `${name} (${type})`,
      subtitle: `Ledger: ${ledger} • Type: ${calculation} (${basis})`,
      amount: `${percentage > 0 ? `${percentage}% ` : ''}${effect} [${position}]`,
      date: formatDate(expense.created_at, ''),
      badge: status,
      badgeColor: status === 'Active' ? 'success' : 'medium',
      details: [
        { label: 'Expense Name', value: name || '-' },
        { label: 'Entry Type', value: type },
        { label: 'Ledger', value: ledger },
        { label: 'Calcu. Type', value: calculation },
        { label: 'Def. Per.', value: `${percentage}%` },
        { label: 'Calcu. ON', value: basis },
        { label: 'Amount Effect', value: effect },
        { label: 'Position', value: position },
        { label: 'Sequence', value: textOf(expense.seq) || '0' },
        { label: 'Status', value: status },
      ],
    };
  },
  canDelete: locked(isLocked, 'Notice', 'Locked expense').canDelete,
  form: ExpenseMasterForm,
};

const ExpenseMasterList = listScreen(expenseList);
export default ExpenseMasterList;

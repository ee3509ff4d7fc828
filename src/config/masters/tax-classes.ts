/*
 * Describes the tax class master: a form that ties a side of trade and a class code to a ledger,
 * taxes and expenses, and a list of the stored classes. The chosen side drives the form, since the
 * class codes and the queries for taxes and expenses are worked out from it. After a change,
 * `follow` resets what no longer fits, with `given_name` telling a name that was filled in from
 * one that was typed. The ids of the charges are comma-separated text in the record and arrays in
 * the entries.
 */
import { textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import { blankIfZeroId } from '@/core/lookups/form-values';
import type { RecordId } from '@/core/record-id';
import type { TaxClass } from '@/core/tax-class';
import { type Labels, optionsOf, parseOptionList } from '@/shared/code-tables/options';
import { purchaseSide, salesSide, taxClassAccountNames } from '@/shared/code-tables/tax-classes';
import { missing } from '@/shared/form/checks';
import type { TicksField } from '@/shared/form/fields';
import { type MasterForm, masterForm } from '@/shared/form/master-form';
import type { Offer } from '@/shared/form/offered-lists';
import { withChosen } from '@/shared/form/options';
import { listScreen } from '@/shared/list/ListScreen';
import type { ListDescription } from '@/shared/list/list-description';
import { ledgerName, ledgersIn, sideName, sideOptions, statusName } from './charges';

/** How the documents of one kind of trade are taxed, and on which ledger they are booked. */
interface TaxClassRecord extends TaxClass {
  id: RecordId;
  sp_type_name?: string | null;
  ledger_name?: string | null;
  /** The ids of the taxes and expenses that it brings along, with commas between them. */
  tax_ids?: string | null;
  expense_ids?: string | null;
  is_active?: number | string | null;
  created_at?: string | null;
}

/**
 * Single values are held as text, also where the record may have numbers; `body` converts them
 * back. `given_name` and `ledger_name` serve the form alone and are not sent.
 */
interface TaxClassEntries {
  sp_type: string;
  tax_class: string;
  tax_class_name: string;
  /** The name that came with a code: it goes along with the next one, where a typed name stays. */
  given_name: string;
  sp_acc_id: string;
  ledger_name: string;
  tax_ids: readonly string[];
  expense_ids: readonly string[];
  is_default: string;
  is_active: string;
}

/**
 * Compares as text, so a side that comes as a number and one that comes from the form count alike.
 * Whatever is not the purchase side gets the sales codes, an empty side included, so callers have
 * a table to look in either way.
 */
function codesOf(side: unknown): Labels {
  const isPurchase = textOf(side) === String(purchaseSide);
  return taxClassAccountNames[isPurchase ? purchaseSide : salesSide];
}

/**
 * Used by both the form and the counts of the list, so that they split the stored text in the same
 * way.
 */
function idsIn(text: unknown): string[] {
  return parseOptionList(textOf(text));
}

/** Charges of the other side stay ticked when the side changes, so they must be there to be taken away. */
function chargesField(
  key: 'tax_ids' | 'expense_ids',
  label: string,
  noun: string,
  { isLoading, options }: Offer,
): TicksField<TaxClassEntries> {
  // Stands on the folded field when nothing is ticked: 'Select Taxes' once the list is there, and
  // nothing while it loads, when there is not yet anything to select from.
  const none = isLoading ? '' : `Select ${label}`;
  return {
    kind: 'ticks',
    key,
    label: isLoading ? `${label} (Loading...)` : label,
    options: options(),
    unlisted: isLoading ? undefined : (id) => `${noun} #${id}`,
    // Two ticks labelled A and B read 'A, B'. No ticks join to '', which falls through to the text
    // above.
    folded: (chosen) => chosen.map((option) => option.label).join(', ') || none,
  };
}

export const taxClassForm: MasterForm<
  TaxClassEntries,
  TaxClassRecord,
  'ledgers' | 'taxes' | 'expenses'
> = {
  noun: 'Tax Class',
  path: 'tax-classes',
  name: 'tax_class_name',
  resend: (_, body) => body,
  // Without a stored value the side is sales, the class is not the default, and it is active.
  // `given_name` is empty for a stored class too, so its stored name counts as typed and a new
  // code does not overwrite it.
  start: (taxClass) => ({
    sp_type: textOf(taxClass?.sp_type) || String(salesSide),
    tax_class: textOf(taxClass?.tax_class),
    tax_class_name: textOf(taxClass?.tax_class_name),
    given_name: '',
    sp_acc_id: blankIfZeroId(taxClass?.sp_acc_id),
    ledger_name: textOf(taxClass?.ledger_name),
    tax_ids: idsIn(taxClass?.tax_ids),
    expense_ids: idsIn(taxClass?.expense_ids),
    is_default: textOf(taxClass?.is_default) || '0',
    is_active: textOf(taxClass?.is_active) || '1',
  }),
  // Returns only the entries to overwrite; an empty object leaves everything as it is. The entries
  // must already hold the new value, as the name is looked up by the new code.
  follow({ sp_type, tax_class, tax_class_name, given_name }, changed) {
    // A code belongs to the table of one side, so it cannot outlive a change of side. The name,
    // the ledger and the ticked charges stay.
    if (changed === 'sp_type') return { tax_class: '' };
    // The kept name belongs to the ledger chosen before and would be passed on with the id of the
    // new one.
    if (changed === 'sp_acc_id') return { ledger_name: '' };
    // If a code brought 'Export' and the name still reads 'Export', the next code may replace it.
    // Once it is edited to 'Export A' it differs from `given_name` and stays. A name of blanks
    // only counts as not typed.
    const isTyped = tax_class_name.trim() !== '' && tax_class_name !== given_name;
    if (changed !== 'tax_class' || isTyped) return {};
    // A code that the table lacks, or none at all, gives ''. Both entries are set together, or the
    // next change of code would take the filled-in name for a typed one.
    const name = codesOf(sp_type)[tax_class] ?? '';
    return { tax_class_name: name, given_name: name };
  },
  lists: {
    ledgers: ledgersIn(
      ['SA', 'PA', 'FA', 'ED', 'EI', 'ID', 'II'],
      'Failed to load ledger options for tax class:',
    ),
    taxes: {
      // Worked out from the entries, so another side asks for another list, and of that only the
      // active taxes. A ticked id for which the list has no option is labelled by its number, as
      // in 'Tax #7'.
      path: ({ sp_type }) => `taxes?tax_type=${sp_type}&is_active=1`,
      names: ['tax_name'],
      noun: 'Tax',
      unread: 'Failed to load taxes / expenses for tax class:',
    },
    expenses: {
      path: ({ sp_type }) => `expenses?expense_type=${sp_type}&is_active=1`,
      names: ['exp_name'],
      noun: 'Expense',
      unread: 'Failed to load taxes / expenses for tax class:',
    },
  },
  sections: ({ ledgers, taxes, expenses }) => [
    {
      title: 'Tax Class Information',
      fields: [
        {
          kind: 'choice',
          key: 'sp_type',
          label: 'Class Type',
          required: true,
          placeholder: 'Select Class Type',
          options: sideOptions,
        },
        {
          kind: 'choice',
          key: 'tax_class',
          label: 'Class Code',
          required: true,
          placeholder: 'Select Class Code',
          // The codes are those of the side chosen at the moment. Here the label comes first and
          // the code follows in brackets; the rows of the list put them the other way round.
          options: ({ sp_type, tax_class }) => {
            const codes = optionsOf(codesOf(sp_type)).map(({ value, label }) => ({
              value,
              label: `${label} (${value})`,
            }));
            return withChosen(codes, tax_class);
          },
        },
        {
          kind: 'text',
          key: 'tax_class_name',
          label: 'Class Name',
          required: true,
          placeholder: 'e.g. Local GST, Export',
        },
        {
          kind: 'choice',
          key: 'sp_acc_id',
          label: ledgers.isLoading ? 'Ledger (Loading...)' : 'Ledger',
          required: true,
          placeholder: 'Select Ledger',
          // Takes the kept name along with the id, which is why `follow` empties the name when
          // another ledger is picked.
          options: ({ sp_acc_id, ledger_name }) => ledgers.options(sp_acc_id, ledger_name),
        },
        chargesField('tax_ids', 'Taxes', 'Tax', taxes),
        chargesField('expense_ids', 'Expenses', 'Expense', expenses),
        {
          kind: 'segment',
          key: 'is_default',
          label: 'Is Default',
          required: true,
          options: [
            { value: '0', label: 'NO' },
            { value: '1', label: 'YES' },
          ],
        },
        {
          kind: 'segment',
          key: 'is_active',
          label: 'Is Active',
          required: true,
          options: [
            { value: '1', label: 'Active' },
            { value: '0', label: 'In Active' },
          ],
        },
      ],
    },
  ],
  checks: [
    missing('sp_type', 'Class Type is required.'),
    missing('tax_class', 'Class Code is required.'),
    missing('tax_class_name', 'Class Name is required.'),
    missing('sp_acc_id', 'Ledger Name is required.'),
  ],
  // Ticks '3' and '5' are sent as '3,5', and no ticks as ''. An empty ledger would become 0 here,
  // since Number('') is 0; the check on `sp_acc_id` is there to catch it.
  body: (entries, id) => ({
    ...(id && { id: Number(id) }),
    sp_type: Number(entries.sp_type),
    tax_class: entries.tax_class,
    tax_class_name: entries.tax_class_name.trim(),
    sp_acc_id: Number(entries.sp_acc_id),
    tax_ids: entries.tax_ids.join(','),
    expense_ids: entries.expense_ids.join(','),
    is_default: Number(entries.is_default),
    is_active: Number(entries.is_active),
  }),
  texts: { alert: 'Validation Error' },
};

const TaxClassForm = masterForm(taxClassForm);

export const taxClassList: ListDescription<TaxClassRecord> = {
  title: 'Tax Class Master',
  moduleCode: 'tax_classes',
  noun: 'tax class',
  searchPlaceholder: 'Search tax class...',
  noticeDuration: 1800,
  texts: {
    deleteQuestion: ({ tax_class_name }) =>
      `Are you sure you want to delete tax class "${textOf(tax_class_name)}"?`,
    loadFailed: 'Failed to load tax classes:',
  },
  path: 'tax-classes',
  row(taxClass) {
    const name = textOf(taxClass.tax_class_name);
    const type = sideName(taxClass.sp_type, taxClass.sp_type_name);
    const code = textOf(taxClass.tax_class);
    // A code that is not in the table of its side stands in for its own label, so 'X' reads 'X
    // (X)'.
    const codeAndLabel = `${code} (${codesOf(taxClass.sp_type)[code] ?? code})`;
    const ledger = ledgerName(taxClass.sp_acc_id, taxClass.ledger_name);
    // Counts the ids in the stored text; the charges themselves are not looked up.
    const taxes = String(idsIn(taxClass.tax_ids).length);
    const expenses = String(idsIn(taxClass.expense_ids).length);
    // The default mark takes the place of the status in the badge, so an inactive default class
    // shows that it is inactive only in the details.
    const isDefault = textOf(taxClass.is_default) === '1';
    const status = statusName(taxClass);
    return {
      title: `${name} (${type})`,
      subtitle: `Code: ${codeAndLabel} • Ledger: ${ledger}`,
      amount: `${taxes} Taxes • ${expenses} Exp`,
      date: formatDate(taxClass.created_at, ''),
      badge: isDefault ? 'Default' : status,
      badgeColor: isDefault ? 'success' : status === 'Active' ? 'primary' : 'medium',
      details: [
        { label: 'Class Name', value: name || '-' },
        { label: 'Class Type', value: type },
        { label: 'Class Code', value: codeAndLabel },
        { label: 'Ledger', value: ledger },
        { label: 'Taxes Count', value: taxes },
        { label: 'Expenses Count', value: expenses },
        { label: 'Is Default', value: isDefault ? 'Yes' : 'No' },
        { label: 'Status', value: status },
      ],
    };
  },
  // Does not look at the record: the default class may be deleted like the others.
  canDelete: () => true,
  form: TaxClassForm,
};

const TaxClassList = listScreen(taxClassList);
export default TaxClassList;

/*
 * The form for the value of the stock on a day, for new entries and corrections alike.
 * `useRecordForm` carries the state and the saving, while this code supplies the fields, the
 * starting values, the checks and the questions asked before a save. The session gives the
 * financial year that the entry has to fit.
 */
import { listRows } from '@/core/answers';
import { useApp } from '@/core/app-context';
import { fyBounds } from '@/core/financial-years';
import { findById } from '@/core/record-id';
import { changedMeanwhile, mayBeSaved } from '@/shared/form/before-save';
import { NumberInput } from '@/shared/form/controls';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import type { Field } from '@/shared/form/fields';
import { belongsInOpenYear } from '@/shared/form/open-year';
import { afresh } from '@/shared/form/opening';
import {
  type RecordFormProps,
  type RecordFormState,
  useRecordForm,
} from '@/shared/form/record-form';
import {
  type ClosingStockValues,
  closingStockBody,
  closingStockChecks,
  closingStockPath,
  closingStockValues,
  countedBefore,
  type StockInHandEntry,
} from './stock-in-hand';

/** Enters and corrects the value of the stock as on a day. */
export const StockInHandEntryForm = afresh(EntryForm, (props) => props.initialData?.id);

/**
 * The amount is a custom field only because it needs an attribute that the plain number field is
 * not given here; its state still runs through the shared `values` and `change`.
 */
const fields: readonly Field<ClosingStockValues>[] = [
  { kind: 'date', key: 'trans_date', label: 'As On Date', required: true, width: 'half' },
  {
    kind: 'custom',
    key: 'closing_amount',
    label: 'Closing Amount (₹)',
    required: true,
    width: 'half',
    // `aria-invalid` is left off altogether when there is no error, instead of being set to false.
    // The text is passed on as typed.
    render: ({ id, disabled, error, values, change }) => (
      <NumberInput
        id={id}
        disabled={disabled}
        aria-required
        aria-invalid={error ? true : undefined}
        placeholder="0.00"
        signed
        // No stock at all is an answer of its own, which nobody gives by passing through the field.
        data-no-auto-zero="true"
        value={values.closing_amount}
        change={(text) => change('closing_amount', text)}
      />
    ),
  },
  {
    kind: 'text',
    key: 'remark',
    label: 'Remark',
    placeholder: 'Closing stock as per physical count',
    maxLength: 255,
    width: 'full',
  },
];

function EntryForm(props: RecordFormProps<StockInHandEntry>) {
  const { session } = useApp();
  const { firms, firmId, financialYear } = session;
  // The type is written out because `form` is used inside its own initializer, in `confirm`, where
  // TypeScript could not infer it. Reading it there is fine at run time, since `confirm` runs only
  // when something is saved.
  const form: RecordFormState<ClosingStockValues, StockInHandEntry> = useRecordForm(
    {
      path: closingStockPath,
      listsAll: true,
      // The end of the chosen financial year goes along with the entry, as the closing stock
      // belongs to a day in that year.
      start: (entry) => closingStockValues(entry, fyBounds(firms, firmId, financialYear).fyEnd),
      checks: closingStockChecks,
      // The year comes first: if it is refused, `&&` stops there and neither of the other
      // questions is started. The entry as stored now is picked by its id out of the full list,
      // and an entry that was changed or counted elsewhere is dealt with before the body is sent.
      confirm: async (values, id) =>
        (await belongsInOpenYear(values.trans_date, session)) &&
        mayBeSaved([
          // Single entries are not to be had.
          changedMeanwhile(closingStockPath, form.record, (answer) =>
            findById(listRows<StockInHandEntry>(answer), id),
          ),
          countedBefore(values, id),
        ]),
      body: closingStockBody,
      texts: {
        alert: 'Validation Required',
        created: 'Stock in hand entry saved successfully!',
        updated: 'Stock in hand entry updated successfully!',
        failed: 'Failed to save stock in hand entry.',
      },
      notice: 2500,
      closing: 0,
      refusal: 'notice',
      // The user reads the text under `failed`; the cause itself goes to the console.
      onFailure: (failure) => console.warn('Save stock in hand error:', failure),
    },
    props,
  );
  // The presence of an id decides between adding and editing.
  return (
    <FormSheet {...form.sheet} title={`${form.id ? 'Edit' : 'Add'} Stock in Hand`}>
      <FormSection title="Stock Details">
        <FormFields fields={fields} {...form.fields} />
      </FormSection>
    </FormSheet>
  );
}

/*
 * Turns the ticked products into draft purchase orders, with a supplier, a quantity and a price
 * for each line. The form stores no lines itself: what is typed goes through enter to the parent
 * and comes back in ordered, and orderValues fills the gaps from the forecast. Submitting checks
 * the lines, sends them, and afterwards marks the products as ordered before onCreated is called.
 */
import { memo, useMemo, useState } from 'react';
import { notify } from '@/shared/feedback';
import { useFirstRows } from '@/shared/first-rows';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import { tellFailedSave } from '@/shared/form/failed-save';
import type { Field } from '@/shared/form/fields';
import { afresh } from '@/shared/form/opening';
import { SaveButton } from '@/shared/form/SaveButton';
import { useSaveGuard } from '@/shared/form/save-guard';
import type { SearchableSelectOption } from '@/shared/picker/options';
import { pickerField } from '@/shared/picker/picker-field';
import {
  createDraftPurchaseOrders,
  draftLines,
  justOrdered,
  type OrderEntry,
  type OrderedItem,
  type OrderValues,
  orderRefusal,
  orderValues,
} from './draft-orders';
import styles from './forecast-forms.module.css';
import { noticeDuration, type StockForecastItem } from './stock-forecast';
import { supplierOptions, useSuppliers } from './suppliers';

/**
 * Merges one entry into several products at once. A key that is present with undefined takes back
 * what was entered, and a missing key leaves it alone.
 */
type Enter = (items: readonly StockForecastItem[], entry: OrderEntry) => void;

interface DraftOrdersFormProps {
  isOpen: boolean;
  onClose: () => void;
  ordered: readonly OrderedItem[];
  /** What is entered outlives the form. */
  enter: Enter;
  onCreated: () => void;
}

/** How much of each ticked product is ordered, from whom and at which price. */
export const DraftOrdersForm = afresh(DraftOrders);

function DraftOrders({ isOpen, onClose, ordered, enter, onCreated }: DraftOrdersFormProps) {
  const suppliers = useSuppliers();
  const options = useMemo(() => supplierOptions(suppliers), [suppliers]);
  // Limits just the drawing. Checking, sending and the supplier for all work on the whole of
  // ordered, including lines that are not drawn yet.
  const { first, more } = useFirstRows(ordered);
  // What the upper picker shows, and no more. Changing the supplier of a single line afterwards
  // does not alter it.
  const [forAll, setForAll] = useState({ party_id: '' });
  const count = ordered.length;
  const enterForAll = (entry: OrderEntry) =>
    enter(
      ordered.map(({ item }) => item),
      entry,
    );
  const fieldsForAll = useMemo(
    () => [
      pickerField<Pick<OrderValues, 'party_id'>>({
        key: 'party_id',
        label: `Select Supplier for All (${count} items)`,
        placeholder: 'Choose supplier to apply to all...',
        options,
        width: 'full',
      }),
    ],
    [options, count],
  );
  const guard = useSaveGuard(isOpen, {
    onFailure: (failure) =>
      tellFailedSave(failure, {
        fallback: 'Failed to create Draft Purchase Orders.',
        title: 'Create Draft Purchase Orders',
        refusal: 'notice',
        notice: noticeDuration,
      }),
  });

  const save = async () => {
    // Stops at the first obstacle, with missing suppliers named before missing quantities, and
    // nothing has been sent by then.
    const refusal = orderRefusal(ordered);
    if (refusal) {
      notify(refusal, { tone: 'danger', duration: noticeDuration });
      return undefined;
    }
    const created = await createDraftPurchaseOrders(draftLines(ordered));
    // Undefined means that the user gave the saving up, which calls for no message.
    if (!created) return undefined;
    const text = created.numbers
      ? `Created ${created.count} Draft PO(s): ${created.numbers}`
      : `Created ${created.count} Draft Purchase Order(s).`;
    // The service can answer without having created an order. The sheet then stays open and the
    // entries and ticks are kept for another try.
    if (created.count === 0) {
      notify(text, { tone: 'warning', duration: noticeDuration });
      return undefined;
    }
    // This function still sees the ordered of the render in which the saving began, so exactly the
    // lines that were sent are marked below, even if the list has changed meanwhile.
    return () => {
      onClose();
      // The next forecast may fail, and these must not be ordered again.
      enterForAll(justOrdered);
      notify(text, { tone: 'success', duration: noticeDuration });
      onCreated();
    };
  };

  return (
    <FormSheet
      isOpen={isOpen}
      onClose={onClose}
      title="Create Draft Purchase Orders"
      guard={guard}
      losesNothing
    >
      <div className={styles.forAll}>
        <FormFields
          fields={fieldsForAll}
          values={forAll}
          onChange={(_, party_id) => {
            setForAll({ party_id });
            // Overwrites the suppliers chosen on single lines too. An empty choice also counts as
            // entered, so orderRefusal then asks for a supplier instead of falling back on the
            // preferred one.
            enterForAll({ party_id });
          }}
        />
      </div>
      {first.map(({ item, entry }) => (
        <DraftLine key={item.itemId} {...{ item, entry, options, enter }} />
      ))}
      {more}
      <div className={styles.submit}>
        <SaveButton onSave={save} busyText="Creating Draft POs...">
          Submit Draft Purchase Orders
        </SaveButton>
      </div>
    </FormSheet>
  );
}

interface DraftLineProps extends OrderedItem {
  options: readonly SearchableSelectOption[];
  enter: Enter;
}

/**
 * Typing in one line should not draw the others anew. That works as long as item, entry, options
 * and enter keep their identity, which is why options is memoized above and lines without an entry
 * share one object.
 */
const DraftLine = memo(function DraftLine({ item, entry, options, enter }: DraftLineProps) {
  const fields = useMemo(
    (): readonly Field<OrderValues>[] => [
      pickerField({
        key: 'party_id',
        label: 'Supplier',
        required: true,
        placeholder: 'Select Supplier...',
        options,
        chosenName: () => item.preferredPartyName ?? '',
        width: 'half',
      }),
      {
        kind: 'number',
        key: 'qty',
        label: `Reorder Qty (${item.unitName || 'Units'})`,
        staysEmpty: true,
        width: 'quarter',
      },
      { kind: 'number', key: 'price', label: 'Est. Price (₹)', width: 'quarter' },
    ],
    [options, item],
  );
  // The values with nothing entered, to compare against. With a last price of 71, typing 75 stores
  // '75', and typing 71 again stores undefined, so the line follows the price of later forecasts
  // once more.
  const suggested = orderValues({ item, entry: {} });
  return (
    <FormSection title={item.itemName}>
      <FormFields
        fields={fields}
        values={orderValues({ item, entry })}
        // A price of 0 goes and comes back when its field is only passed through.
        onChange={(key, value) =>
          enter([item], { [key]: value === suggested[key] ? undefined : value })
        }
      />
    </FormSection>
  );
});

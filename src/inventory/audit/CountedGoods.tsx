/*
 * Enters what was physically counted and lists it until it is compared with the books. The editor
 * fills the one draft in count, addCountLine moves it into counted, and the list shows those lines
 * with a button that asks for the variance. Nothing is held here: values come from the sheet and
 * go back through change. The two props types also serve the components for adjustments.
 */
import { useCallback, useMemo } from 'react';
import { formatQty } from '@/core/decimal';
import type { Location } from '@/core/lookups/locations';
import type { Item } from '@/core/product';
import { type FirmSettingsSummary, useFirmSettings } from '@/core/settings';
import { FormSection } from '@/shared/form/FormFields';
import type { Field } from '@/shared/form/fields';
import { SaveButton } from '@/shared/form/SaveButton';
import type { Save } from '@/shared/form/save-guard';
import { LineCardContent, LineCards } from '@/shared/lines/LineCards';
import type { RecordRead } from '@/shared/reads';
import { numberField, quantityField } from '../entry-fields';
import { nameOfPlace, placesOr } from '../places';
import { EntryForm } from './EntryForm';
import {
  type AuditValues,
  addCountLine,
  type CountEntry,
  chooseGoods,
  countChecks,
  type PhysicalCountLine,
} from './stock-audit';

export interface AuditPartProps {
  values: AuditValues;
  /**
   * Takes a function from the present values to just the parts that differ. Deriving from the
   * values handed in, instead of those of the last render, keeps changes that follow each other
   * closely from undoing one another.
   */
  change: (by: (values: AuditValues) => Partial<AuditValues>) => void;
  locations: readonly Location[];
}

export interface AuditEditorProps extends AuditPartProps {
  products: RecordRead<Item[]>;
}

/** Takes what was counted. */
export function CountEditor({ values, change, locations, products }: AuditEditorProps) {
  const settings = useFirmSettings();
  const usual = nameOfPlace(values.location_id, locations, 'Default');
  // The stock effect comes with the chosen product and shapes the field for the batch number, so
  // the fields are rebuilt when it changes.
  const { stock_eff } = values.count;
  const fields = useMemo(
    () => countFields(settings, locations, usual, stock_eff),
    [settings, locations, usual, stock_eff],
  );
  // Unlike those of an adjustment, these checks are a fixed list: a count may differ from the
  // stock by any amount, as finding that difference is its purpose. Choosing goods overwrites just
  // the parts of the draft that chooseGoods returns.
  return (
    <FormSection title="ADD PHYSICAL COUNT">
      <EntryForm
        entry={values.count}
        fields={fields}
        products={products}
        checks={countChecks}
        onChange={(key, value) => change(({ count }) => ({ count: { ...count, [key]: value } }))}
        onChoose={(item) => change(({ count }) => ({ count: { ...count, ...chooseGoods(item) } }))}
        onAdd={() => change(addCountLine)}
        addLabel="Add Count Line"
      />
    </FormSection>
  );
}

function countFields(
  settings: FirmSettingsSummary,
  locations: readonly Location[],
  usual: string,
  effect: number,
): readonly Field<CountEntry>[] {
  return [
    {
      kind: 'choice',
      key: 'location_id',
      label: 'Location',
      // The location is not required, as an empty one stands for the sheet's default, whose name
      // the label shows.
      options: ({ location_id }) => placesOr(`Use Default (${usual})`, locations, location_id),
      width: 'full',
    },
    numberField('Batch No', effect),
    // None counted is another thing than nothing entered.
    { ...quantityField('Physical Qty', settings), staysEmpty: true },
  ];
}

/** What was counted, to be compared with the books. */
export function CountedGoods({
  values: { counted },
  change,
  locations,
  onPreview,
}: AuditPartProps & { onPreview: Save }) {
  // Only the decimals are taken from the settings, so a change of another setting does not renew
  // the content callback.
  const { qty_decimal } = useFirmSettings();
  const content = useCallback(
    ({ item_name, location_id, batch_no, physical_qty }: PhysicalCountLine) => (
      <LineCardContent name={item_name} amount="">
        {`${nameOfPlace(location_id, locations, 'Default')} • Batch: ${batch_no} • Physical: `}
        <strong>{formatQty(physical_qty, qty_decimal)}</strong>
      </LineCardContent>
    ),
    [locations, qty_decimal],
  );
  // The copy made by toSpliced matters beyond this list: the sheet shows a preview only while
  // counted is the same array that was sent, so dropping a line also hides the variance that
  // included it.
  const drop = useCallback(
    (position: number) => change(({ counted }) => ({ counted: counted.toSpliced(position, 1) })),
    [change],
  );
  // Without lines the preview button goes too. The return stands after the hooks, whose order must
  // not vary between renders.
  if (counted.length === 0) return null;
  return (
    <FormSection title={`COUNTED PRODUCTS (${counted.length})`}>
      <LineCards
        label="Counted products"
        lines={counted}
        content={content}
        onDrop={drop}
        dropLabel="Remove count line"
      />
      <SaveButton onSave={onPreview} busyText="Calculating Variance...">
        Preview Variance
      </SaveButton>
    </FormSection>
  );
}

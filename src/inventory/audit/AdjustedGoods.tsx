/*
 * Enters stock adjustments and lists those already added. Both components work on the sheet's
 * shared values and alter them only through change: the editor fills the single draft in
 * adjustment, addAdjustmentLine turns that draft into a line, and the list below shows the lines
 * in adjusted and can drop them again. For a shortage, the editor also reads the stock of the
 * chosen product, both to offer its lots and to check the quantity against them.
 */
import { useCallback, useMemo } from 'react';
import { formatQty } from '@/core/decimal';
import type { Location } from '@/core/lookups/locations';
import { plainPrice } from '@/core/rupees';
import { type FirmSettingsSummary, useFirmSettings } from '@/core/settings';
import { FormSection } from '@/shared/form/FormFields';
import type { Field } from '@/shared/form/fields';
import { LineCardContent, LineCards } from '@/shared/lines/LineCards';
import { Toned } from '@/shared/report/Toned';
import { numberField, priceField, quantityField } from '../entry-fields';
import { LotsOnOffer } from '../LotsOnOffer';
import { lotNumbered, numberOf } from '../lots';
import { nameOfPlace, placesOr } from '../places';
import { useLocationStock } from '../store-reads';
import type { AuditEditorProps, AuditPartProps } from './CountedGoods';
import { EntryForm } from './EntryForm';
import {
  type AdjustmentEntry,
  addAdjustmentLine,
  adjustmentChecks,
  chooseAdjusted,
  type StockAdjustmentLine,
} from './stock-audit';

/** Takes what is missing or too much, without a count. */
export function AdjustmentEditor({ values, change, locations, products }: AuditEditorProps) {
  // The draft lives in the values of the sheet, not in state here, so it outlasts this component
  // when the other tab is opened.
  const settings = useFirmSettings();
  const { adjustment } = values;
  const { item_id, stock_eff, type, batch_no } = adjustment;
  // The place of the line goes before that of the sheet: with '' on the line and '1' on the sheet,
  // the stock of '1' is read.
  const location_id = adjustment.location_id || values.location_id;
  // Only a shortage takes goods out of a lot. For an excess, or before a product is chosen, no
  // stock is asked for and no lots are offered.
  const isShortage = type === 'SHORTAGE' && item_id !== '';
  const stock = useLocationStock(isShortage ? { item_id, location_id } : undefined);
  const usual = nameOfPlace(values.location_id, locations, 'Default');
  const fields = useMemo(
    () => adjustmentFields(settings, locations, usual, stock_eff),
    [settings, locations, usual, stock_eff],
  );
  // Merges into the adjustment that change hands over, not into the one this render has seen, so
  // fields that were altered in between are kept.
  const enter = (entry: Partial<AdjustmentEntry>) =>
    change(({ adjustment }) => ({ adjustment: { ...adjustment, ...entry } }));
  // The checks are made anew in each render because they weigh the quantity against the lots just
  // read. A lot counts as chosen when the number in the draft leads to that very row object, so
  // typing a number marks its button just as pressing it does.
  return (
    <FormSection title="ADD STOCK ADJUSTMENT">
      <EntryForm
        entry={adjustment}
        fields={fields}
        products={products}
        checks={adjustmentChecks(values, stock.rows)}
        onChange={(key, value) => enter({ [key]: value })}
        onChoose={(item) => enter(chooseAdjusted(item))}
        onAdd={() => change(addAdjustmentLine)}
        addLabel="Add Adjustment Line"
      >
        {isShortage && (
          <LotsOnOffer
            stock={stock}
            text={(lot) => `${lot.batch_no} (Avail: ${formatQty(lot.qty, settings.qty_decimal)})`}
            isChosen={(lot) => lot === lotNumbered(numberOf(batch_no, stock_eff), stock.rows)}
            onChoose={({ batch_no }) => enter({ batch_no })}
          />
        )}
      </EntryForm>
    </FormSection>
  );
}

function adjustmentFields(
  settings: FirmSettingsSummary,
  locations: readonly Location[],
  usual: string,
  effect: number,
): readonly Field<AdjustmentEntry>[] {
  return [
    {
      kind: 'choice',
      key: 'type',
      label: 'Adjustment Type',
      required: true,
      options: [
        { value: 'SHORTAGE', label: 'SHORTAGE (-)' },
        { value: 'EXCESS', label: 'EXCESS (+)' },
      ],
      width: 'half',
    },
    {
      kind: 'choice',
      key: 'location_id',
      label: 'Location',
      // The empty choice names the place that it falls back to, which is why the fields are
      // rebuilt when the sheet's default location changes.
      options: ({ location_id }) => placesOr(`Use Default (${usual})`, locations, location_id),
      width: 'half',
    },
    numberField('Batch No', effect),
    quantityField('Qty', settings),
    priceField,
    { kind: 'text', key: 'remark', label: 'Remark', placeholder: 'Reason...', width: 'half' },
  ];
}

/** What is to be booked. */
export function AdjustedGoods({ values: { adjusted }, change, locations }: AuditPartProps) {
  const settings = useFirmSettings();
  // The price is tested against undefined, not for truth, so a price of 0 is still shown.
  const content = useCallback(
    ({ item_name, type, location_id, batch_no, qty, price }: StockAdjustmentLine) => (
      <LineCardContent name={item_name} amount="">
        <Toned tone={type === 'EXCESS' ? 'primary' : 'danger'}>{type}</Toned>
        {` • ${nameOfPlace(location_id, locations, 'Default')} • Batch: ${batch_no}`}
        {` • Qty: ${formatQty(qty, settings.qty_decimal)}`}
        {price !== undefined && ` • ${plainPrice(price, settings.amount_decimal)}`}
      </LineCardContent>
    ),
    [locations, settings],
  );
  // Lines go by position, as equal ones may occur. toSpliced copies the list, so dropping position
  // 1 of three lines gives a new array with the first and the third.
  const drop = useCallback(
    (position: number) => change(({ adjusted }) => ({ adjusted: adjusted.toSpliced(position, 1) })),
    [change],
  );
  // This must stay below the hooks, which React needs to run in the same order in each render.
  if (adjusted.length === 0) return null;
  return (
    <FormSection title={`ADJUSTMENTS (${adjusted.length})`}>
      <LineCards
        label="Adjustments"
        lines={adjusted}
        content={content}
        onDrop={drop}
        dropLabel="Remove adjustment line"
      />
    </FormSection>
  );
}

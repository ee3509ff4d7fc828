/*
 * Edits one line of a stock journal in a sheet, from the choice of a product to the finished line.
 * The line and journal as they stood at opening seed an entry, which every typed value and chosen
 * product then changes. The stock effect and direction of that entry decide whether lots are asked
 * for and whether stock by location is requested. The lots on offer feed both the lots panel and
 * the checks on saving. Saving waits for the entry to settle and checks it before a line is handed
 * over.
 */
import { useMemo, useState } from 'react';
import { isFilled } from '@/core/answers';
import type { Item } from '@/core/product';
import { stockEffect } from '@/core/stock-effect';
import { ProductFormModal } from '@/masters/forms-on-demand';
import { unitOption } from '@/masters/products/product-fields';
import { useLineEntry } from '@/shared/document-form/lines/use-line-entry';
import { firstFailure } from '@/shared/form/checks';
import { FormColumns } from '@/shared/form/FormColumns';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import type { Field } from '@/shared/form/fields';
import { afresh } from '@/shared/form/opening';
import { withChosen } from '@/shared/form/options';
import { refuse } from '@/shared/form/refuse';
import { ProductField } from '@/shared/lines/ProductField';
import type { AvailableLot } from '@/shared/lots/lot-records';
import { productOption } from '@/shared/picker/product-option';
import type { RecordRead } from '@/shared/reads';
import { useLocationStock } from '../store-reads';
import { JournalLots } from './JournalLots';
import {
  amountText,
  changeEntry,
  entryChecks,
  entryOf,
  type LineEntry,
  lineOf,
  newEntry,
  selectJournalProduct,
} from './journal-line-entry';
import { lotsOnOffer } from './journal-lots';
import type { JournalContext, JournalLine, JournalValues } from './stock-journal';

interface JournalLineEditorProps {
  isOpen: boolean;
  onClose: () => void;
  /** The line to change; none makes a new one. */
  line: JournalLine | undefined;
  /**
   * Read for the lots on offer only; the editor hands its result to `onDone` and leaves these
   * lines as they are.
   */
  journal: Pick<JournalValues, 'lines' | 'savedLines'>;
  context: JournalContext;
  products: RecordRead<Item[]>;
  onDone: (line: JournalLine) => void;
}

/** Takes one line of a journal: what is moved, which way, and from or into which lots. */
export const JournalLineEditor = afresh(Editor);

/**
 * One shared array, so that the memo below gives the same reference while stock loads or after it
 * failed, and what depends on the lots sees no change.
 */
const noLots: readonly AvailableLot[] = [];

function Editor(props: JournalLineEditorProps) {
  // These follow the props on every render, unlike the line and the journal below, which keep
  // their first values.
  const { isOpen, onClose, context, products, onDone } = props;
  // The form may have got its lines anew while this sheet closes.
  const [{ line: opened, journal }] = useState(props);
  const { entry, change, choose, takeCreated, settled } = useLineEntry<LineEntry>({
    start: () => (opened ? entryOf(opened, context) : newEntry(context)),
    change: (entry, key, value) => changeEntry(entry, key, value, context),
    choose: (entry, item) => selectJournalProduct(entry, item, context),
    readsAgain: ({ stock_eff }) => !isFilled(stock_eff),
    products,
    movesLots: true,
  });
  // Until the stock effect is known, the product counts as one kept by quantity alone: no lots
  // panel shows and no stock is asked for.
  const { item_id, p_or_m, stock_eff = stockEffect.quantity } = entry;
  // Rests on the order of the stock effects: whatever is tracked by lots, serial numbers included,
  // must rank above plain quantity.
  const isTracked = stock_eff > stockEffect.quantity;
  // Goods coming in make new lots and need no stock to pick from. The hook is still called with
  // undefined then, since React needs the same hooks in the same order on each render.
  const stock = useLocationStock(isTracked && p_or_m < 0 ? { item_id } : undefined);
  // Rows left from an earlier read are not offered while a new read runs or after it failed. The
  // journal and the opened line keep their identity, so only the stock or the product causes a new
  // calculation.
  const lots = useMemo(
    () =>
      stock.isLoading || stock.error ? noLots : lotsOnOffer(stock.rows, journal, opened, item_id),
    [stock.isLoading, stock.error, stock.rows, journal, opened, item_id],
  );

  const commitJournalLine = async () => {
    // The settled entry is checked and saved, not `entry`, which is the value of the render that
    // made this function and may be behind after the wait.
    const entered = await settled();
    const failed = firstFailure(entryChecks(lots), entered);
    if (failed) {
      void refuse(failed);
      return undefined;
    }
    // Nothing is handed over yet: the sheet gets a function to run, or undefined after a refusal.
    // The line goes out before the sheet closes.
    return () => {
      onDone(lineOf(entered, opened, context));
      onClose();
    };
  };

  const { amount_decimal, typedPlaces } = context.settings;
  const fields = useMemo(() => entryFields(context), [context]);
  return (
    <FormSheet
      isOpen={isOpen}
      title={opened ? 'Edit Item' : 'Add Item'}
      onClose={onClose}
      onSave={commitJournalLine}
      saveLabel="Done"
      savesOnEnter
    >
      <FormColumns leads>
        <div>
          <FormSection title="PRODUCT">
            <ProductField
              items={context.items}
              read={products}
              chosen={entry}
              option={productOption}
              placeholder={products.isLoading ? 'Loading products...' : 'Select Product...'}
              sheet={ProductFormModal}
              onChoose={choose}
              onCreated={takeCreated}
            />
          </FormSection>
          <FormSection title="ITEM DETAILS">
            <FormFields
              fields={fields}
              values={{ ...entry, amount: `₹${amountText(entry, amount_decimal)}` }}
              onChange={(key, value) => key !== 'amount' && change(key, value)}
            />
          </FormSection>
        </div>
        <div>
          {isTracked && (
            <JournalLots
              entry={entry}
              change={change}
              locations={context.locations}
              places={typedPlaces.qty_decimal}
              stock={stock}
              lots={lots}
            />
          )}
        </div>
      </FormColumns>
    </FormSheet>
  );
}

/**
 * The amount is no part of the entry. The editor works out its text from the entry on each render
 * and drops changes to that key, so it must stay read-only.
 */
function entryFields({
  units,
  settings,
}: JournalContext): readonly Field<LineEntry & { amount: string }>[] {
  const named = units.map(unitOption);
  return [
    {
      kind: 'segment',
      key: 'p_or_m',
      label: 'Movement Type',
      options: [
        { value: 1, label: 'IN (+)' },
        { value: -1, label: 'OUT (-)' },
      ],
      width: 'half',
    },
    {
      kind: 'number',
      key: 'qty',
      label: 'Quantity',
      required: true,
      places: settings.typedPlaces.qty_decimal,
      width: 'half',
    },
    {
      kind: 'choice',
      key: 'unit_id',
      label: 'Unit of Measure',
      placeholder: 'Select UOM',
      // A function of the values, since the unit of the line itself takes part in the list beside
      // the units of the context.
      options: ({ unit_id, unit_name }) => withChosen(named, unit_id, unit_name),
      width: 'half',
    },
    {
      kind: 'number',
      key: 'price',
      label: 'Price / Rate',
      required: true,
      placeholder: '0.00',
      width: 'half',
    },
    { kind: 'number', key: 'amount', label: 'Amount', readOnly: true, width: 'half' },
    {
      kind: 'text',
      key: 'item_remark',
      label: 'Remark',
      placeholder: 'Item remark...',
      width: 'full',
    },
  ];
}

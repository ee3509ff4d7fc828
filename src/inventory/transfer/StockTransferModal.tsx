/*
 * Shows the sheet in which a transfer between places of the store is put together and saved. The
 * entries, among them the list of lines, live in the record form; the editor adds lines and the
 * cards drop them, both by way of its change function. The locations are read once here and serve
 * the first entries, the choices, the names on the cards and the editor. Nothing is sent when a
 * line is added, as the lines are part of the entries that are saved together.
 */
import { useCallback, useMemo, useState } from 'react';
import { useApp } from '@/core/app-context';
import { formatQty } from '@/core/decimal';
import type { Location } from '@/core/lookups/locations';
import type { Item } from '@/core/product';
import { isUnanswered } from '@/core/request-failures';
import { plainPrice } from '@/core/rupees';
import { useFirmSettings } from '@/core/settings';
import { productList } from '@/shared/document-form/use-document-reads';
import { FormColumns } from '@/shared/form/FormColumns';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import type { Field } from '@/shared/form/fields';
import { belongsInOpenYear } from '@/shared/form/open-year';
import { afresh } from '@/shared/form/opening';
import { useRecordForm } from '@/shared/form/record-form';
import { LineCardContent, LineCards, useMarkedLine } from '@/shared/lines/LineCards';
import type { ListDialogProps } from '@/shared/list/list-description';
import { useCatalogue } from '@/shared/reads';
import { nameOfPlace, placeOptions } from '../places';
import { useLocations } from '../store-reads';
import styles from './StockTransferModal.module.css';
import {
  newTransfer,
  routeOf,
  type StockTransferLine,
  type TransferValues,
  transferBody,
  transferChecks,
} from './stock-transfer';
import { TransferLineEditor } from './TransferLineEditor';

/** Carries goods from one place of the store to another. */
export const StockTransferModal = afresh(TransferSheet);

function TransferSheet({ isOpen, onClose, list }: ListDialogProps<object>) {
  const { session } = useApp();
  const settings = useFirmSettings();
  const products = useCatalogue<Item>(productList.path, productList.params);
  const places = useLocations();
  const locations = places.rows;
  // Keeps its identity until the locations change. While they are being read the rows are one
  // shared empty list, so start changes when the answer arrives and not on each render.
  const start = useCallback(() => newTransfer(locations), [locations]);
  const form = useRecordForm<TransferValues, object>(
    {
      path: 'stock-journal/transfer',
      foundIn: 'Stock Journal',
      reads: [places],
      start,
      checks: transferChecks,
      // Judges the date as it stands in the entries, not the one the sheet opened with.
      confirm: ({ trans_date }) => belongsInOpenYear(trans_date, session),
      body: transferBody,
      texts: {
        alert: 'Transfer Validation',
        created: 'Stock transfer completed successfully!',
        failed: 'Failed to process stock transfer.',
        unread: 'Failed to load store locations:',
      },
      notice: 2000,
      closing: 0,
      // It may stand there all the same, where the user is asked to look.
      onFailure: (failure) => isUnanswered(failure) && list.reload(),
    },
    { isOpen, onClose, onSaved: list.reload },
  );
  const { values, change } = form;
  const { lines, from_location_id, to_location_id } = values;

  const [isAdding, setAdding] = useState(false);
  // The marked line is known by its position in the list, not by an id.
  const [marked, mark] = useMarkedLine();
  // Works on the lines as they are when the change is made, not as they were drawn, so the
  // callback depends on change alone. toSpliced returns a new array and leaves the one in the
  // state untouched.
  const drop = useCallback(
    (position: number) => change(({ lines }) => ({ lines: lines.toSpliced(position, 1) })),
    [change],
  );
  // The two places of the transfer are among the dependencies because the route of a line is
  // worked out from them as well; without them the cards would go on showing the old places after
  // a change above.
  const content = useCallback(
    (line: StockTransferLine, position: number) => {
      const route = routeOf(line, { from_location_id, to_location_id });
      // Both ids go through the same lookup, source first. An id that is not among the locations,
      // as while they are still loading, is shown as "N/A".
      const [from, to] = [route.from_location_id, route.to_location_id].map((id) =>
        nameOfPlace(id, locations),
      );
      // Positions count from 0 but are shown from 1. Only an undefined price leaves the rate out;
      // a price of 0 is shown.
      return (
        <LineCardContent name={`#${position + 1} ${line.item_name}`} amount="">
          <div>{`${from} → ${to}`}</div>
          <div>
            {`Batch: ${line.batch.batch_no} • Qty: ${formatQty(line.qty, settings.qty_decimal)}`}
            {line.price !== undefined &&
              ` • Rate: ${plainPrice(line.price, settings.amount_decimal)}`}
          </div>
          {line.remark && <em>{line.remark}</em>}
        </LineCardContent>
      );
    },
    [from_location_id, to_location_id, locations, settings],
  );
  // Built anew only when the locations change, not with each key that is typed into the form.
  const fields = useMemo(() => transferFields(locations), [locations]);

  return (
    <FormSheet {...form.sheet} title="Inter-Location Transfer" saveLabel="Transfer">
      <FormColumns leads>
        <div>
          <FormSection title={`TRANSFER ITEMS (${lines.length})`}>
            {lines.length > 0 && (
              <LineCards
                label="Transfer items"
                lines={lines}
                content={content}
                marked={marked}
                onDrop={drop}
                dropLabel="Remove transfer"
              />
            )}
            <button
              type="button"
              className={`nv-button ${styles.add}`}
              onClick={() => setAdding(true)}
            >
              Add Transfer Item
            </button>
          </FormSection>
        </div>
        <div>
          <FormSection title="TRANSFER DETAILS">
            <FormFields fields={fields} {...form.fields} />
          </FormSection>
        </div>
      </FormColumns>
      <TransferLineEditor
        isOpen={isAdding}
        onClose={() => setAdding(false)}
        transfer={values}
        locations={locations}
        products={products}
        onDone={(line) => {
          // Appends to the current lines in a new array; the name lines inside this callback hides
          // the outer one.
          change(({ lines }) => ({ lines: [...lines, line] }));
          // Here lines is still the list of the last render, without the new line, so its length
          // is the position of the new one: with 2 lines before, the third stands at position 2
          // and is marked.
          mark(lines.length);
        }}
      />
    </FormSheet>
  );
}

function transferFields(locations: readonly Location[]): readonly Field<TransferValues>[] {
  // One list serves both choices. It is fixed when the fields are built, which is why the fields
  // have to be rebuilt once the locations are known.
  const options = placeOptions(locations);
  return [
    { kind: 'date', key: 'trans_date', label: 'Transfer Date', required: true, width: 'full' },
    {
      kind: 'choice',
      key: 'from_location_id',
      label: 'From Location',
      required: true,
      placeholder: 'Select Source',
      options,
      width: 'half',
    },
    {
      kind: 'choice',
      key: 'to_location_id',
      label: 'To Location',
      required: true,
      placeholder: 'Select Destination',
      options,
      width: 'half',
    },
    {
      kind: 'text',
      key: 'remark',
      label: 'Remark',
      placeholder: 'Godown transfer note...',
      width: 'full',
    },
    { kind: 'switch', key: 'skip_stock_check', label: 'Skip Stock Check', width: 'full' },
  ];
}

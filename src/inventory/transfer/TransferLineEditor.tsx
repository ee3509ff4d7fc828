/*
 * Draws the sheet in which one line of a stock transfer is entered, and hands the finished line to
 * its opener. The entry is the only state kept here; the source, the lots still on offer, the
 * batch and the greatest quantity are worked out from it on each render. What the transfer's lines
 * already take is subtracted from the stock at the source, and the batch follows from what is
 * left. Saving waits for the stock to settle, works out the batch anew, and passes on a line only
 * when no check fails.
 */
import { useContext, useMemo, useState } from 'react';
import { formatQty } from '@/core/decimal';
import type { Location } from '@/core/lookups/locations';
import type { Item } from '@/core/product';
import { type FirmSettingsSummary, useFirmSettings } from '@/core/settings';
import { firstFailure } from '@/shared/form/checks';
import { FormColumns } from '@/shared/form/FormColumns';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import type { Field } from '@/shared/form/fields';
import { afresh } from '@/shared/form/opening';
import { refuse } from '@/shared/form/refuse';
import { SheetSavingContext } from '@/shared/form/SaveButton';
import type { RecordRead } from '@/shared/reads';
import { numberField, priceField, quantityField } from '../entry-fields';
import { GoodsPicker } from '../GoodsPicker';
import { LotsOnOffer } from '../LotsOnOffer';
import { nameOfPlace, placesOr } from '../places';
import { type LocationStock, useLocationStock } from '../store-reads';
import {
  batchAt,
  batchOfLot,
  chooseProduct,
  entryChecks,
  isChosenLot,
  lineOf,
  lotOfBatch,
  lotsLeft,
  newEntry,
  routeOf,
  type StockTransferLine,
  type TransferEntry,
  type TransferValues,
} from './stock-transfer';

interface TransferLineEditorProps {
  isOpen: boolean;
  onClose: () => void;
  /**
   * Its places stand in for those the entry leaves empty, and its lines already lay claim to
   * stock.
   */
  transfer: TransferValues;
  locations: readonly Location[];
  products: RecordRead<Item[]>;
  onDone: (line: StockTransferLine) => void;
}

/** Takes one line of a transfer: what is carried, how much of it, and from which batch. */
export const TransferLineEditor = afresh(Editor);

/** The entry as its fields show it, with the batch that it takes from its source. */
type ShownEntry = TransferEntry & { batch_no: string };

function Editor(props: TransferLineEditorProps) {
  const { isOpen, onClose, transfer, locations, products, onDone } = props;
  const settings = useFirmSettings();
  const { noteEntry } = useContext(SheetSavingContext);
  // newEntry is one shared object, so each change below builds a new entry instead of writing into
  // it.
  const [entry, setEntry] = useState(newEntry);
  const { item_id, stock_eff } = entry;
  // An empty place in the entry gives way to the transfer's: with '' here and '1' there, source is
  // '1'.
  const { from_location_id: source } = routeOf(entry, transfer);
  const stock = useLocationStock(item_id ? { item_id, location_id: source } : undefined);
  // Swaps only the rows and keeps the rest of the stock object, so that it serves the live read as
  // well as the settled one. A lot of 40 from which another line takes 30 is offered with 10.
  const left = <Stock extends Pick<LocationStock, 'rows'>>(stock: Stock): Stock => ({
    ...stock,
    rows: lotsLeft(stock.rows, entry, source, transfer),
  });
  const onOffer = left(stock);
  // Not copied into the entry: a sole lot is taken without being chosen, and must give way again
  // when the source or the lots change.
  const batch = batchAt(source, entry, onOffer.rows);
  // Undefined where no remaining lot matches the batch; the quantity label then names no maximum.
  const most = lotOfBatch(batch, entry, onOffer.rows)?.qty;
  const quantity = (qty: number) => formatQty(qty, settings.qty_decimal);

  // Gives undefined when the entry is refused, else a function that finishes the save. Until that
  // function is called, no line is handed on and onClose is not called.
  const addTransferLine = async () => {
    // Until the store has answered, nobody knows from which batch the goods come.
    const known = left(await stock.settled());
    const failed = firstFailure(entryChecks(transfer, known), entry);
    if (failed) {
      void refuse(failed, 'Transfer Validation');
      return undefined;
    }
    return () => {
      noteEntry();
      // The batch comes from the settled rows, since the one worked out for the render may date
      // from before the stock was read.
      onDone(lineOf(entry, batchAt(source, entry, known.rows)));
      onClose();
    };
  };

  const routes = useMemo(() => routeFields(transfer, locations), [transfer, locations]);
  // The maximum is a plain number, so the list survives renders that build new rows with the same
  // figures.
  const amounts = useMemo(
    () => entryFields(settings, stock_eff, most),
    [settings, stock_eff, most],
  );
  const fields = {
    values: { ...entry, batch_no: batch.batch_no },
    // A typed number is tied to the present source and has no unique_id, by which batchAt tells it
    // from a chosen lot. Clearing the field names an empty number; it does not bring back the sole
    // lot.
    onChange<Key extends keyof ShownEntry>(key: Key, value: ShownEntry[Key]) {
      const change =
        key === 'batch_no'
          ? { batch: { location_id: source, batch_no: String(value) } }
          : { [key]: value };
      // Merges into the latest entry, so that two changes before a render do not undo each other.
      setEntry((current) => ({ ...current, ...change }));
    },
  };
  return (
    <FormSheet
      isOpen={isOpen}
      title="Add Transfer Item"
      onClose={onClose}
      onSave={addTransferLine}
      saveLabel="Done"
      savesOnEnter
    >
      <FormColumns leads>
        <div>
          <FormSection title="PRODUCT">
            <GoodsPicker
              products={products}
              value={item_id}
              onChoose={(item) => setEntry((current) => chooseProduct(current, item))}
            />
          </FormSection>
          <FormSection title="LOCATIONS (OPTIONAL OVERRIDE)">
            <FormFields fields={routes} {...fields} />
          </FormSection>
        </div>
        <div>
          {item_id && (
            <FormSection title="AVAILABLE STOCK AT SOURCE">
              <LotsOnOffer
                stock={onOffer}
                text={({ batch_no, qty }) => `${batch_no} • Avail: ${quantity(qty)}`}
                isChosen={(lot) => isChosenLot(batch, lot)}
                onChoose={(lot) =>
                  setEntry((current) => ({ ...current, batch: batchOfLot(lot, source) }))
                }
                loadingText={`Checking stock at ${nameOfPlace(source, locations)}...`}
                noneText={`No positive stock found at ${nameOfPlace(source, locations)}.`}
              />
            </FormSection>
          )}
          <FormSection title="TRANSFER ENTRY">
            <FormFields fields={amounts} {...fields} />
          </FormSection>
        </div>
      </FormColumns>
    </FormSheet>
  );
}

function routeFields(
  transfer: TransferValues,
  locations: readonly Location[],
): readonly Field<ShownEntry>[] {
  // Each list names the transfer's own place for its end of the route, so the user sees what goes
  // without an override.
  const options = (usual: string) =>
    placesOr(`Use Default (${nameOfPlace(usual, locations)})`, locations);
  return [
    {
      kind: 'choice',
      key: 'from_location_id',
      label: 'From Location',
      options: options(transfer.from_location_id),
      width: 'half',
    },
    {
      kind: 'choice',
      key: 'to_location_id',
      label: 'To Location',
      options: options(transfer.to_location_id),
      width: 'half',
    },
  ];
}

function entryFields(
  settings: FirmSettingsSummary,
  effect: number,
  most: number | undefined,
): readonly Field<ShownEntry>[] {
  // The maximum is only shown here. It is entryChecks that refuses a greater quantity, and it lets
  // one pass when the stock check is skipped.
  return [
    numberField('Batch / Serial', effect),
    quantityField(
      most === undefined ? 'Qty' : `Qty (Max ${formatQty(most, settings.qty_decimal)})`,
      settings,
    ),
    priceField,
    { kind: 'text', key: 'remark', label: 'Remark', placeholder: 'Line note', width: 'half' },
  ];
}

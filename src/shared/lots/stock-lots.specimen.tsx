/*
 * Shows the lot editor inside a form sheet, with one button for each example line. The page keeps
 * which example is chosen and whether the sheet is open; the line keeps its quantity and lots,
 * which the quantity field and the lot editor both change. Saving validates the two together and
 * puts a summary on the page, without sending anything to the service. Only outward examples read
 * lots in stock.
 */
import { useState } from 'react';
import { fetchLocationsCatalog } from '@/core/lookups/locations';
import { getFirmSettings } from '@/core/settings';
import { inform } from '../feedback';
import { FormFields } from '../form/FormFields';
import { FormSheet } from '../form/FormSheet';
import type { Field } from '../form/fields';
import { useLookup } from '../reads';
import {
  batchSerialSummary,
  type LotMode,
  type StockLotEntry,
  validateStockDetail,
} from './lot-records';
import { StockLotEditor } from './StockLotEditor';
import { useLineLots } from './use-line-lots';

interface Example {
  label: string;
  mode: LotMode;
  itemId: number;
  itemName: string;
  stockEff: number;
  /**
   * Text, as the form field holds it; it is turned into a number for the editor and for
   * validation.
   */
  qty: string;
  /** As the line was last saved. */
  stored?: readonly StockLotEntry[];
}

/**
 * An effect of 2 is handled batch-wise, 3 by serial number.
 */
const paint = { itemId: 37, itemName: 'Enamel Paint White 1 L', stockEff: 2 };
const ups = { itemId: 21, itemName: 'UPS 600 VA', stockEff: 3 };

/**
 * Its quantity of 6 equals that of the 'Saved line' example, so that line can be saved without an
 * edit.
 */
const sold: StockLotEntry = {
  unique_id: 1,
  location_id: 1,
  location_name: 'Main Godown',
  batch_no: 'B037-1',
  batch_qty: 6,
  expiry_date: null,
};

/**
 * The label is also the React key of the button and of the line, so it has to be unique.
 */
const examples: Example[] = [
  { ...paint, label: 'Batches coming in', mode: 'purchase', qty: '10' },
  { ...ups, label: 'Serial numbers coming in', mode: 'purchase', qty: '3' },
  { ...paint, label: 'Batches going out', mode: 'sales', qty: '8' },
  { ...paint, label: 'Saved line', mode: 'sales', qty: '6', stored: [sold] },
  { ...ups, label: 'Serial numbers going out', mode: 'sales', qty: '3' },
];

const quantityField: readonly Field<{ qty: string }>[] = [
  { kind: 'number', key: 'qty', label: 'Quantity', required: true, width: 'half' },
];

export default function StockLotsSpecimen() {
  const [example, setExample] = useState<Example>();
  // Kept apart from the example so that closing the sheet leaves the line mounted, with its edits
  // and the saved summary.
  const [isOpen, setOpen] = useState(false);
  return (
    <main style={{ display: 'flex', flexWrap: 'wrap', gap: 8, padding: 16 }}>
      {examples.map((each) => (
        <button
          key={each.label}
          type="button"
          className="nv-button"
          onClick={() => {
            setExample(each);
            setOpen(true);
          }}
        >
          {each.label}
        </button>
      ))}
      {example && (
        <Line key={example.label} example={example} isOpen={isOpen} close={() => setOpen(false)} />
      )}
    </main>
  );
}

interface LineProps {
  example: Example;
  isOpen: boolean;
  close: () => void;
}

/** The line editor of a document, as far as lots go. */
function Line({ example, isOpen, close }: LineProps) {
  const { mode, itemId, itemName, stockEff, stored } = example;
  // The example is read only on mount. Choosing another one changes the key and mounts a new line,
  // while reopening the same one continues with the quantity and lots as they were left.
  const [qty, setQty] = useState(example.qty);
  const [entries, setEntries] = useState<readonly StockLotEntry[]>(stored ?? []);
  const [saved, setSaved] = useState('');
  const locations = useLookup('locations', fetchLocationsCatalog) ?? [];
  // Inward lines pass an empty id, which keeps the query disabled. The stored lots go in beside
  // the edited ones, since the hook needs the line as last saved too.
  const stock = useLineLots({ itemId: mode === 'sales' ? itemId : '', stockEff, entries, stored });
  const save = () => {
    const fault = validateStockDetail(stockEff, Number(qty), entries, mode, itemName);
    if (fault) void inform(fault, { title: 'Validation Required' });
    else setSaved(batchSerialSummary(entries, stockEff));
    // Hands back the close function instead of calling it; after a fault there is none to hand
    // back and the earlier summary stays.
    return fault ? undefined : close;
  };
  return (
    <>
      <p role="status" style={{ flex: '1 0 100%' }}>
        {saved}
      </p>
      <FormSheet
        isOpen={isOpen}
        title={itemName}
        onClose={close}
        onSave={save}
        saveLabel="Save Item"
      >
        <FormFields
          fields={quantityField}
          values={{ qty }}
          onChange={(_, value) => setQty(value)}
        />
        <div style={{ height: 24 }} />
        <StockLotEditor
          mode={mode}
          stockEff={stockEff}
          itemQty={Number(qty) || 0}
          qtyDec={getFirmSettings().qty_decimal}
          locations={locations}
          entries={entries}
          onChangeEntries={setEntries}
          onSyncItemQty={(quantity) => setQty(String(quantity))}
          {...(mode === 'sales' && stock)}
          onWarning={(message) => void inform(message)}
        />
      </FormSheet>
    </>
  );
}

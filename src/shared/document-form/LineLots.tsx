/*
 * Lets the user enter or choose the lots of the line being edited, and draws nothing where the
 * form or the product has none. LineLots decides whether lots apply, and Lots then connects the
 * editor with the entry. What the editor reports goes back through change, into stock_detail for
 * the lots and into qty for the quantity.
 */
import { toNumber } from '@/core/decimal';
import { inform } from '../feedback';
import type { CustomFieldProps } from '../form/fields';
import { tracksLots } from '../lots/lot-records';
import { StockLotEditor } from '../lots/StockLotEditor';
import { useLineLots } from '../lots/use-line-lots';
import type { LineContext, LineEntry } from './line-entry';
import { alertTitle } from './use-document';

interface LineLotsProps {
  entry: LineEntry;
  context: LineContext;
  change: CustomFieldProps<LineEntry>['change'];
}

/** The lots that a line moves, where its product is kept in lots. */
export function LineLots(props: LineLotsProps) {
  const { form } = props.context;
  const { stock_eff } = props.entry;
  // This check stands apart from Lots so that the hook there runs only for goods in lots, and so
  // that stockEff is a plain number by then.
  if (!form.lines.lots || stock_eff === undefined || !tracksLots(stock_eff)) return null;
  return <Lots {...props} stockEff={stock_eff} />;
}

function Lots({ entry, context, change, stockEff }: LineLotsProps & { stockEff: number }) {
  const { form, lookups, settings } = context;
  const mode = form.side;
  const { item_id, qty, stock_detail: entries, under } = entry;
  const stored = under?.savedLots;
  // A hook may not be called conditionally, so a purchase calls it too, but with an empty item id.
  // Its result reaches the editor in sales alone.
  const stock = useLineLots({ itemId: mode === 'sales' ? item_id : '', stockEff, entries, stored });
  return (
    <div data-field="stock_detail">
      <StockLotEditor
        mode={mode}
        stockEff={stockEff}
        itemQty={toNumber(qty)}
        qtyDec={settings.qty_decimal}
        locations={lookups.locations}
        entries={entries}
        onChangeEntries={(lots) => change('stock_detail', lots)}
        onSyncItemQty={(quantity) => change('qty', String(quantity))}
        {...(mode === 'sales' && stock)}
        onWarning={(message) => void inform(message, { title: alertTitle })}
      />
    </div>
  );
}

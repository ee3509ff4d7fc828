/*
 * Lets the user choose the lots of the line being edited. LineLots decides whether there is
 * anything to choose, and Lots brings together the entry's lots, the stock and what the document's
 * lines mean for it. The chosen lots, and a quantity that follows from them, go back into the
 * entry through change.
 */
import { useMemo } from 'react';
import { toNumber } from '@/core/decimal';
import { inform } from '../../feedback';
import type { CustomFieldProps } from '../../form/fields';
import { tracksLots } from '../../lots/lot-records';
import { StockLotEditor } from '../../lots/StockLotEditor';
import { useLineLots } from '../../lots/use-line-lots';
import type { DocumentValues } from '../document-values';
import { alertTitle } from '../use-document';
import type { LineContext, LineEntry } from './line-entry';
import { lotMode, lotsBeside } from './line-lots';

interface LineLotsProps {
  document: DocumentValues;
  /** Of the line within the document; none for a new one. */
  position: number | undefined;
  entry: LineEntry;
  context: LineContext;
  change: CustomFieldProps<LineEntry>['change'];
}

/** The lots that a line moves, where its product is kept in lots. */
export function LineLots(props: LineLotsProps) {
  const { form } = props.context;
  const { stock_eff } = props.entry;
  // Tested outside Lots, so that its hooks, and the stock reading among them, run only for lines
  // that are kept in lots.
  if (!form.lines.lots || stock_eff === undefined || !tracksLots(stock_eff)) return null;
  return <Lots {...props} stockEff={stock_eff} />;
}

function Lots({ document, position, stockEff, ...line }: LineLotsProps & { stockEff: number }) {
  const { entry, context, change } = line;
  const { form, lookups, settings } = context;
  const mode = lotMode(form);
  const { item_id, qty, stock_detail: entries } = entry;
  const { lines, savedLines } = document;
  // Tied to the two lists of lines instead of the whole document, so a change elsewhere in the
  // header does not work this out again.
  const beside = useMemo(
    () => lotsBeside({ lines, savedLines }, position, item_id),
    [lines, savedLines, position, item_id],
  );
  // Stock is offered in sales mode alone. The hook below cannot be skipped, so other modes give it
  // an empty id, and its result is not passed on.
  const itemId = mode === 'sales' ? item_id : '';
  const stock = useLineLots({ itemId, stockEff, entries, ...beside });
  return (
    <div data-field="stock_detail">
      <StockLotEditor
        mode={mode}
        stockEff={stockEff}
        itemQty={toNumber(qty)}
        qtyDec={settings.typedPlaces.qty_decimal}
        locations={lookups.locations}
        entries={entries}
        onChangeEntries={(lots) => change('stock_detail', lots)}
        onSyncItemQty={(quantity) => change('qty', String(quantity))}
        {...(mode === 'sales' && stock)}
        onWarning={(message) => void inform(message, { title: alertTitle(form) })}
      />
    </div>
  );
}

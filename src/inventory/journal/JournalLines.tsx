/*
 * Shows the lines of a stock journal as cards and offers the ways to add to them. One shared hook
 * holds which line is being edited and turns edits, saved lines and kit parts into changes of the
 * form's values. The line editor and the kit sheet stay mounted here and are opened by state, so
 * both deliver through that hook and neither touches the form directly.
 */
import { IonIcon } from '@ionic/react';
import { addOutline } from 'ionicons/icons';
import { useCallback, useState } from 'react';
import { formatQty } from '@/core/decimal';
import { generalBatch } from '@/core/lookups/locations';
import type { Item } from '@/core/product';
import { plainInr, plainPrice } from '@/core/rupees';
import type { FirmSettingsSummary } from '@/core/settings';
import { stockEffect } from '@/core/stock-effect';
import { Badge } from '@/shared/Badge';
import { MissingLots } from '@/shared/document-form/lines/LineList';
import { LineCardContent, LineCards } from '@/shared/lines/LineCards';
import { useEditedLines } from '@/shared/lines/use-edited-lines';
import type { RecordRead } from '@/shared/reads';
import { JournalLineEditor } from './JournalLineEditor';
import { LoadKitSheet } from './LoadKitSheet';
import styles from './StockJournalForm.module.css';
import {
  directionName,
  type JournalContext,
  type JournalLine,
  type JournalValues,
  lacksLots,
} from './stock-journal';

interface JournalLinesProps {
  journal: Pick<JournalValues, 'lines' | 'savedLines'>;
  context: JournalContext;
  products: RecordRead<Item[]>;
  /**
   * Takes a function of the values rather than new values, and expects back just the fields that
   * change.
   */
  change: (by: (values: JournalValues) => Partial<JournalValues>) => void;
}

/** The lines, and the two ways to more of them: one by one, and as the parts of a kit. */
export function JournalLines({ journal, context, products, change }: JournalLinesProps) {
  const { lines } = journal;
  const { settings } = context;
  // `edit` without a line opens the editor for a new one, which comes back through `save`. The
  // parts of a kit skip the editor and go in through `add`.
  const { cards, editor, edit, save, add } = useEditedLines(lines, change);
  const [isLoadingKit, setLoadingKit] = useState(false);
  // Keeps its identity until the settings change, so that opening a sheet does not hand the cards
  // a new function.
  const content = useCallback(
    (line: JournalLine, position: number) => (
      <LineContent line={line} position={position} settings={settings} />
    ),
    [settings],
  );
  return (
    <>
      {lines.length > 0 && <LineCards label="Product items" {...cards} content={content} />}
      <div className={styles.buttons}>
        <button type="button" data-autofocus className="nv-button" onClick={() => edit()}>
          <IonIcon icon={addOutline} aria-hidden="true" />
          Add Item
        </button>
        <button type="button" className="nv-button" onClick={() => setLoadingKit(true)}>
          Load Product Kit
        </button>
      </div>
      <JournalLineEditor
        {...editor}
        journal={journal}
        context={context}
        products={products}
        onDone={save}
      />
      <LoadKitSheet isOpen={isLoadingKit} onClose={() => setLoadingKit(false)} onLoad={add} />
    </>
  );
}

interface LineContentProps {
  line: JournalLine;
  position: number;
  settings: FirmSettingsSummary;
}

/**
 * The position counts from zero and is shown from one, so the card at position 0 reads #1. A line
 * that still lacks its lots is shown like the others, with a notice worded by its stock effect.
 */
function LineContent({ line, position, settings }: LineContentProps) {
  // Amount and rate share the decimals set for money, while the quantity of the line and those of
  // its lots share the decimals set for quantities.
  const money = (amount: number) => plainInr(amount, settings.amount_decimal);
  const quantity = (qty: number) => formatQty(qty, settings.qty_decimal);
  // A lot without a number is shown under the general batch, so that its quantity does not stand
  // beside an empty name.
  const lots = line.lots.map(
    ({ batch_no, batch_qty }) => `${batch_no || generalBatch} [${quantity(batch_qty)}]`,
  );
  return (
    <LineCardContent
      name={`#${position + 1} ${line.item_name}`}
      amount={`Amount: ${money(line.amount)}`}
    >
      <div>
        <Badge tone={line.p_or_m < 0 ? 'danger' : 'success'}>{directionName(line.p_or_m)}</Badge>{' '}
        {`Qty: ${quantity(line.qty)} ${line.unit_name} • Rate: ${plainPrice(line.price, settings.amount_decimal)}`}
      </div>
      {lots.length > 0 && <div className={styles.lots}>Batches: {lots.join(', ')}</div>}
      {lacksLots(line) && (
        <MissingLots>
          {line.stock_eff === stockEffect.serial
            ? 'Serial numbers required'
            : 'Batch details required'}
        </MissingLots>
      )}
      {line.item_remark && <div>{line.item_remark}</div>}
    </LineCardContent>
  );
}

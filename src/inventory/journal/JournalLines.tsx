import { useCallback, useRef, useState } from 'react';
import { formatQty } from '@/core/decimal';
import { generalBatch } from '@/core/lookups/locations';
import type { Item } from '@/core/product';
import { plainInr } from '@/core/rupees';
import type { FirmSettingsSummary } from '@/core/settings';
import { Badge } from '@/shared/Badge';
import { LineCardContent, LineCards, useMarkedLine } from '@/shared/lines/LineCards';
import type { RecordRead } from '@/shared/reads';
import { JournalLineEditor } from './JournalLineEditor';
import { LoadKitSheet } from './LoadKitSheet';
import styles from './StockJournalForm.module.css';
import {
  directionName,
  type JournalContext,
  type JournalLine,
  type JournalValues,
} from './stock-journal';

interface JournalLinesProps {
  lines: readonly JournalLine[];
  context: JournalContext;
  products: RecordRead<Item[]>;
  change: (by: (values: JournalValues) => Partial<JournalValues>) => void;
}

/** The lines, and the two ways to more of them: one by one, and as the parts of a kit. */
export function JournalLines({ lines, context, products, change }: JournalLinesProps) {
  const { settings } = context;
  const [editor, setEditor] = useState<{ isOpen: boolean; position?: number }>({ isOpen: false });
  const [isLoadingKit, setLoadingKit] = useState(false);
  const [marked, mark] = useMarkedLine();
  const addButton = useRef<HTMLButtonElement>(null);

  const edit = useCallback((position?: number) => setEditor({ isOpen: true, position }), []);
  const drop = useCallback(
    (position: number) => change(({ lines }) => ({ lines: lines.toSpliced(position, 1) })),
    [change],
  );
  const put = (added: readonly JournalLine[], position = lines.length) => {
    change(({ lines }) => ({ lines: lines.toSpliced(position, 1, ...added) }));
    mark(position + added.length - 1);
  };
  const content = useCallback(
    (line: JournalLine, position: number) => (
      <LineContent line={line} position={position} settings={settings} />
    ),
    [settings],
  );
  return (
    <>
      {lines.length > 0 && (
        <LineCards
          label="Product items"
          lines={lines}
          content={content}
          marked={marked}
          onEdit={edit}
          onDrop={drop}
          addButton={addButton}
        />
      )}
      <div className={styles.buttons}>
        <button ref={addButton} type="button" className="nv-button" onClick={() => edit()}>
          Add Item
        </button>
        <button type="button" className="nv-button" onClick={() => setLoadingKit(true)}>
          Load Product Kit
        </button>
      </div>
      <JournalLineEditor
        isOpen={editor.isOpen}
        onClose={() => setEditor((current) => ({ ...current, isOpen: false }))}
        line={editor.position === undefined ? undefined : lines[editor.position]}
        context={context}
        products={products}
        onDone={(line) => put([line], editor.position)}
      />
      <LoadKitSheet
        isOpen={isLoadingKit}
        onClose={() => setLoadingKit(false)}
        onLoad={(added) => put(added)}
      />
    </>
  );
}

interface LineContentProps {
  line: JournalLine;
  position: number;
  settings: FirmSettingsSummary;
}

function LineContent({ line, position, settings }: LineContentProps) {
  const money = (amount: number) => plainInr(amount, settings.amount_decimal);
  const quantity = (qty: number) => formatQty(qty, settings.qty_decimal);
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
        {`Qty: ${quantity(line.qty)} ${line.unit_name} • Rate: ${money(line.price)}`}
      </div>
      {lots.length > 0 && <div className={styles.lots}>Batches: {lots.join(', ')}</div>}
      {line.item_remark && <div>{line.item_remark}</div>}
    </LineCardContent>
  );
}

import { useCallback, useRef, useState } from 'react';
import { plainInr } from '@/core/rupees';
import { useFirmSettings } from '@/core/settings';
import { inform } from '@/shared/feedback';
import { FormSection, focusField } from '@/shared/form/FormFields';
import { LineCardContent, LineCards, useMarkedLine } from '@/shared/lines/LineCards';
import styles from './QuickEntry.module.css';
import { QuickLineEditor, type QuickLineEditorProps } from './QuickLineEditor';
import type { QuickEntry } from './quick-entry';
import { computedLine, type QuickLine, rateText } from './quick-line';

interface QuickLinesProps extends Pick<QuickLineEditorProps, 'products' | 'hsnCodes'> {
  lines: readonly QuickLine[];
  taxType: QuickEntry['tax_type'];
  /** Where the party sits decides the taxes, so it comes first. */
  hasParty: boolean;
  change: (by: (entry: QuickEntry) => Partial<QuickEntry>) => void;
}

/** The lines of an entry, and the editor that lies over them. */
export function QuickLines({ lines, taxType, hasParty, change, ...goods }: QuickLinesProps) {
  const { amount_decimal: places } = useFirmSettings();
  const [editor, setEditor] = useState<{ isOpen: boolean; position?: number }>({ isOpen: false });
  const [marked, mark] = useMarkedLine();
  const addButton = useRef<HTMLButtonElement>(null);

  const edit = useCallback((position?: number) => setEditor({ isOpen: true, position }), []);
  const drop = useCallback(
    (position: number) => change(({ lines }) => ({ lines: lines.toSpliced(position, 1) })),
    [change],
  );
  const content = useCallback(
    (line: QuickLine) => {
      const { qty, price, tax_amount, net_amount } = computedLine(line, taxType);
      const inr = (amount: string) => plainInr(amount, places);
      return (
        <LineCardContent name={line.item_name || `Item #${line.item_id}`} amount={inr(net_amount)}>
          <div>{`HSN: ${line.hsn_code || '-'} • ${qty} ${line.unit_name} @ ${inr(price)}`}</div>
          <div>{`Tax: ${rateText(line)} (${inr(tax_amount)})`}</div>
        </LineCardContent>
      );
    },
    [taxType, places],
  );

  const add = async () => {
    if (hasParty) return edit();
    await inform('Please select a Party first before adding items.');
    focusField('party');
  };
  return (
    <FormSection title={`Products & Items (${lines.length})`}>
      {lines.length > 0 && (
        <LineCards
          label="Products & Items"
          lines={lines}
          content={content}
          marked={marked}
          onEdit={edit}
          onDrop={drop}
          addButton={addButton}
        />
      )}
      <button ref={addButton} type="button" className={`nv-button ${styles.add}`} onClick={add}>
        Add Product
      </button>
      <QuickLineEditor
        {...goods}
        isOpen={editor.isOpen}
        onClose={() => setEditor((current) => ({ ...current, isOpen: false }))}
        line={editor.position === undefined ? undefined : lines[editor.position]}
        taxType={taxType}
        onSave={(line) => {
          const { position = lines.length } = editor;
          change(({ lines }) => ({ lines: lines.toSpliced(position, 1, line) }));
          mark(position);
        }}
      />
    </FormSection>
  );
}

/*
 * Shows the lines of a quick entry as cards, with one editor for both adding and changing them.
 * useEditedLines ties the two together and writes back through `change`, so the entry itself stays
 * with the caller. Tax and net on a card are computed from the line and the tax type whenever it
 * is drawn.
 */
import { useCallback } from 'react';
import { plainInr, plainPrice } from '@/core/rupees';
import { useFirmSettings } from '@/core/settings';
import { inform } from '@/shared/feedback';
import { FormSection, focusField } from '@/shared/form/FormFields';
import { LineCardContent, LineCards } from '@/shared/lines/LineCards';
import { useEditedLines } from '@/shared/lines/use-edited-lines';
import styles from './QuickEntry.module.css';
import { QuickLineEditor, type QuickLineEditorProps } from './QuickLineEditor';
import type { QuickEntry } from './quick-entry';
import { computedLine, type QuickLine, rateText } from './quick-line';

interface QuickLinesProps extends Pick<QuickLineEditorProps, 'bearsTax' | 'products' | 'hsnCodes'> {
  lines: readonly QuickLine[];
  taxType: QuickEntry['tax_type'];
  /** Where the party sits decides the taxes, so it comes first. */
  hasParty: boolean;
  /**
   * Takes a function of the entry, so that new lines can be worked out from the entry as it stands
   * when the change is applied.
   */
  change: (by: (entry: QuickEntry) => Partial<QuickEntry>) => void;
}

/** The lines of an entry, and the editor that lies over them. */
export function QuickLines({ lines, taxType, hasParty, change, ...goods }: QuickLinesProps) {
  const { amount_decimal: places } = useFirmSettings();
  const { cards, editor, edit, save } = useEditedLines(lines, change);
  // Depends on the tax type, so that the cards tell new taxes as soon as it changes.
  const content = useCallback(
    (line: QuickLine) => {
      const { qty, tax_amount, net_amount } = computedLine(line, taxType);
      const price = plainPrice(line.price, places);
      const inr = (amount: string) => plainInr(amount, places);
      return (
        <LineCardContent name={line.item_name || `Item #${line.item_id}`} amount={inr(net_amount)}>
          <div>{`HSN: ${line.hsn_code || '-'} • ${qty} ${line.unit_name} @ ${price}`}</div>
          <div>{`Tax: ${rateText(line)} (${inr(tax_amount)})`}</div>
        </LineCardContent>
      );
    },
    [taxType, places],
  );

  // Without a party the editor stays shut; the focus goes to the party field only after the
  // message is done with.
  const add = async () => {
    if (hasParty) return edit();
    await inform('Please select a Party first before adding items.');
    focusField('party');
  };
  return (
    <FormSection title={`Products & Items (${lines.length})`}>
      {lines.length > 0 && <LineCards label="Products & Items" {...cards} content={content} />}
      <button type="button" className={`nv-button ${styles.add}`} onClick={add}>
        Add Product
      </button>
      <QuickLineEditor {...goods} {...editor} taxType={taxType} onSave={save} />
    </FormSection>
  );
}

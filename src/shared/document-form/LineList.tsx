/*
 * Draws the entered lines of a document as cards and warns where a line still lacks its lots. The
 * list hands most of its props straight on to LineCards and adds the label and a function that
 * draws the content of a card. Through that function a line reaches GoodsLine, which formats its
 * figures by the settings, and LotNote, which tells its lots.
 */
import { memo, useCallback } from 'react';
import { formatAmount, formatQty, toNumber } from '@/core/decimal';
import { parseStockEffect, stockEffect } from '@/core/stock-effect';
import { LineCardContent, LineCards, type LineCardsProps } from '../lines/LineCards';
import { batchSerialSummary, tracksLots } from '../lots/lot-records';
import type { DocumentLine } from './document-values';
import styles from './LineList.module.css';
import { lotFault, lotMode } from './line-lots';
import type { DocumentContext } from './lookups';

interface LineListProps extends Omit<LineCardsProps<DocumentLine>, 'label' | 'content'> {
  context: DocumentContext;
}

/** Drawn anew when the lines change, and then only those that did. */
export const LineList = memo(function LineList({ context, ...cards }: LineListProps) {
  // Kept the same until the context changes; a new function on each draw would hand LineCards a
  // changed prop even where no line has changed.
  const content = useCallback(
    (line: DocumentLine) => <GoodsLine line={line} context={context} />,
    [context],
  );
  return <LineCards {...cards} label={context.form.texts.sections.lines} content={content} />;
});

interface GoodsLineProps {
  line: DocumentLine;
  context: DocumentContext;
}

function GoodsLine({ line, context }: GoodsLineProps) {
  const { form, settings } = context;
  const money = (value: unknown) => `₹${formatAmount(value, settings.amount_decimal)}`;
  // Compared with 0 further down, because React would draw a bare 0 but skips false.
  const discount = toNumber(line.disc_per);
  // Only an explicit false hides the rate; a form that leaves showsRate out still shows it. A
  // hidden rate becomes 0 and so drops out by the same test as an untaxed line.
  const rate = form.lines.showsRate === false ? 0 : toNumber(line.gst_per);
  return (
    <LineCardContent
      name={line.item_name || `Item #${line.item_id}`}
      amount={money(line.net_amount)}
    >
      {form.lines.details(line)}
      <LotNote line={line} context={context} />
      <div>
        {formatQty(line.qty, settings.qty_decimal)} {line.unit_name || 'PCS'} × {money(line.price)}
        {discount > 0 && ` (${discount}% off)`}
        {rate > 0 && <span className={styles.rate}>GST {rate}%</span>}
      </div>
    </LineCardContent>
  );
}

/** The lots of a line, or that they are still to be chosen. */
function LotNote({ line, context }: GoodsLineProps) {
  const { form } = context;
  const { lots } = form.lines;
  const effect = parseStockEffect(line.stock_eff);
  if (!lots || !tracksLots(effect)) return null;
  if (!lotFault(line, lotMode(form))) {
    return <div className={styles.lots}>{batchSerialSummary(line.stock_detail ?? [], effect)}</div>;
  }
  // Only the serial effect asks for serials; the other effects that get this far are worded as
  // batches.
  const missing = effect === stockEffect.serial ? lots.noSerials : lots.noBatches;
  return <div className={styles.noLots}>{`⚠ ${missing} (tap edit)`}</div>;
}

/** The second line of most cards. */
export function codeAndHsn({ item_code, hsn_code }: DocumentLine): string {
  // The HSN depends on the code: a line with an HSN alone gives an empty text, while A1 and 8471
  // give "Code: A1 | HSN: 8471".
  if (!item_code) return '';
  return `Code: ${item_code}${hsn_code ? ` | HSN: ${hsn_code}` : ''}`;
}

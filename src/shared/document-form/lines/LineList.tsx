/*
 * Draws the lines of a document as cards, with one layout for goods and another for ledger
 * accounts. LineList hands LineCards a content function that chooses the layout by isLedgerLine;
 * both layouts share the text for discount and rate, and goods also tell their lots or that these
 * are missing. Nothing here changes a line: editing and dropping go through the props that are
 * passed on to LineCards.
 */
import { memo, useCallback } from 'react';
import { formatQty, toNumber } from '@/core/decimal';
import { plainInr, plainPrice } from '@/core/rupees';
import { parseStockEffect, stockEffect } from '@/core/stock-effect';
import { LineCardContent, LineCards, type LineCardsProps } from '../../lines/LineCards';
import { batchSerialSummary, tracksLots } from '../../lots/lot-records';
import type { DocumentLine } from '../document-values';
import type { DocumentContext } from '../lookups';
import styles from './LineList.module.css';
import { isLedgerLine } from './ledger-lines';
import { lotFault, lotMode } from './line-lots';
import { ledgersOf } from './usual-ledgers';

/**
 * The label and the content are left out because LineList fills them in itself.
 */
interface LineListProps extends Omit<LineCardsProps<DocumentLine>, 'label' | 'content'> {
  context: DocumentContext;
}

/** Drawn anew when the lines change, and then only those that did. */
export const LineList = memo(function LineList({ context, ...cards }: LineListProps) {
  // Stays the same function until the context changes. A new one at each render would make all
  // cards look changed, and all of them would be drawn again.
  const content = useCallback(
    (line: DocumentLine) =>
      isLedgerLine(line) ? (
        <LedgerLine line={line} context={context} />
      ) : (
        <GoodsLine line={line} context={context} />
      ),
    [context],
  );
  return <LineCards {...cards} label={context.form.texts.sections.lines} content={content} />;
});

interface LineProps {
  line: DocumentLine;
  context: DocumentContext;
}

function GoodsLine({ line, context }: LineProps) {
  const { form, settings } = context;
  const money = (value: unknown) => plainInr(value, settings.amount_decimal);
  // A line without a name is told by its id, such as "Item #42", and one without a unit is counted
  // in PCS.
  return (
    <LineCardContent
      name={line.item_name || `Item #${line.item_id}`}
      amount={money(line.net_amount)}
    >
      {form.lines.details(line)}
      <LotNote line={line} context={context} />
      <div>
        {formatQty(line.qty, settings.qty_decimal)} {line.unit_name || 'PCS'} ×{' '}
        {plainPrice(line.price, settings.amount_decimal)}
        <DiscountAndRate line={line} context={context} />
      </div>
    </LineCardContent>
  );
}

function LedgerLine({ line, context }: LineProps) {
  const { form, settings } = context;
  const money = (value: unknown) => plainInr(value, settings.amount_decimal);
  // A ledger line shows its price as the amount, with neither quantity nor unit; the card's own
  // figure is net_amount, as it is for goods.
  return (
    <LineCardContent
      name={line.item_name || `Ledger #${line.item_id}`}
      amount={money(line.net_amount)}
    >
      {ledgersOf(form).details(line)}
      <div>
        Amount: {money(line.price)}
        <DiscountAndRate line={line} context={context} />
      </div>
    </LineCardContent>
  );
}

function DiscountAndRate({ line, context }: LineProps) {
  // A form can word the rate in its own way through rateText; gstText serves where it does not.
  const { rateText = gstText } = context.form.lines;
  const discount = toNumber(line.disc_per);
  const rate = rateText(line);
  // With disc_per 10 and gst_per 18 this gives "(10% off)" and "GST 18%". A discount of 0 and an
  // empty rate text leave nothing behind, not even an empty span.
  return (
    <>
      {discount > 0 && ` (${discount}% off)`}
      {rate && <span className={styles.rate}>{rate}</span>}
    </>
  );
}

function gstText({ gst_per }: DocumentLine): string {
  return gst_per > 0 ? `GST ${gst_per}%` : '';
}

/** The lots of a line, or that they are still to be chosen. */
function LotNote({ line, context }: LineProps) {
  const { form } = context;
  const { lots } = form.lines;
  const effect = parseStockEffect(line.stock_eff);
  // No note where the form does not deal in lots or the product is not kept in them.
  if (!lots || !tracksLots(effect)) return null;
  // The chosen lots are summed up only when lotFault finds nothing amiss; otherwise the card asks
  // for them, even if some were chosen.
  if (!lotFault(line, lotMode(form))) {
    return <div className={styles.lots}>{batchSerialSummary(line.stock_detail ?? [], effect)}</div>;
  }
  // Past the test above, an effect other than serial is told as batches.
  const missing = effect === stockEffect.serial ? lots.noSerials : lots.noBatches;
  return <MissingLots>{missing}</MissingLots>;
}

/** Stands on the card of a line that still needs its batches or serial numbers. */
export function MissingLots({ children }: { children: string }) {
  return <div className={styles.noLots}>{`⚠ ${children} (tap edit)`}</div>;
}

/** The second line of most cards. */
export function codeAndHsn({ item_code, hsn_code }: DocumentLine): string {
  // Without an item code the HSN code is not shown either. A1 with 1006 gives "Code: A1 | HSN:
  // 1006".
  if (!item_code) return '';
  return `Code: ${item_code}${hsn_code ? ` | HSN: ${hsn_code}` : ''}`;
}

import { memo, useEffect, useRef, useState } from 'react';
import { formatAmount, formatQty, toNumber } from '@/core/decimal';
import { parseStockEffect, stockEffect } from '@/core/stock-effect';
import { batchSerialSummary, tracksLots } from '../lots/lot-records';
import type { DocumentLine } from './document-values';
import styles from './LineList.module.css';
import { lotFault } from './line-lots';
import type { DocumentContext } from './lookups';

/** The line that was saved last; each save counts on, so that the same line can be marked again. */
export interface MarkedLine {
  position: number;
  count: number;
}

interface LineListProps {
  context: DocumentContext;
  lines: readonly DocumentLine[];
  marked: MarkedLine | undefined;
  onEdit: (position: number) => void;
  onDrop: (position: number) => void;
}

const markTime = 2200;

/** Drawn anew when the lines change, and then only those that did. */
export const LineList = memo(function LineList(props: LineListProps) {
  const { context, lines, marked, onEdit, onDrop } = props;
  const list = useRef<HTMLUListElement>(null);
  const [lit, setLit] = useState<number>();

  useEffect(() => {
    if (!marked) return;
    setLit(marked.position);
    list.current?.children[marked.position]?.scrollIntoView({ block: 'nearest' });
    const timer = setTimeout(() => setLit(undefined), markTime);
    return () => clearTimeout(timer);
  }, [marked]);

  return (
    <ul ref={list} className={styles.list} aria-label={context.form.texts.sections.lines}>
      {lines.map((line, position) => (
        <LineCard
          // biome-ignore lint/suspicious/noArrayIndexKey: a line has no other identity before it is saved.
          key={position}
          line={line}
          position={position}
          context={context}
          isLit={lit === position}
          onEdit={onEdit}
          onDrop={onDrop}
        />
      ))}
    </ul>
  );
});

interface LineCardProps extends Pick<LineListProps, 'context' | 'onEdit' | 'onDrop'> {
  line: DocumentLine;
  position: number;
  isLit: boolean;
}

const LineCard = memo(function LineCard(props: LineCardProps) {
  const { line, position, context, isLit, onEdit, onDrop } = props;
  const { form, settings } = context;
  const money = (value: unknown) => `₹${formatAmount(value, settings.amount_decimal)}`;
  const discount = toNumber(line.disc_per);
  const rate = form.lines.showsRate === false ? 0 : toNumber(line.gst_per);
  return (
    <li className={styles.card} data-lit={isLit || undefined}>
      <div className={styles.name}>{line.item_name || `Item #${line.item_id}`}</div>
      <div className={styles.amount}>{money(line.net_amount)}</div>
      <div className={styles.details}>
        {form.lines.details(line)}
        <LotNote line={line} context={context} />
        <div>
          {formatQty(line.qty, settings.qty_decimal)} {line.unit_name || 'PCS'} ×{' '}
          {money(line.price)}
          {discount > 0 && ` (${discount}% off)`}
          {rate > 0 && <span className={styles.rate}>GST {rate}%</span>}
        </div>
      </div>
      <div className={styles.buttons}>
        <button
          type="button"
          className="nv-icon-button"
          aria-label="Edit item"
          title="Edit item"
          onClick={() => onEdit(position)}
        >
          <Icon path="m5 19 1-4L16.5 4.5l3 3L9 18Z" />
        </button>
        <button
          type="button"
          className="nv-icon-button"
          aria-label="Delete item"
          title="Delete item"
          // The next card comes under the pointer, and a double click must not delete it too.
          onClick={({ detail }) => detail < 2 && onDrop(position)}
        >
          <Icon path="M5 7h14M10 7V4h4v3M7 7l1 13h8l1-13" />
        </button>
      </div>
    </li>
  );
});

/** The lots of a line, or that they are still to be chosen. */
function LotNote({ line, context }: Pick<LineCardProps, 'line' | 'context'>) {
  const { lots } = context.form.lines;
  const effect = parseStockEffect(line.stock_eff);
  if (!lots || !tracksLots(effect)) return null;
  if (!lotFault(line, context.form.side)) {
    return <div className={styles.lots}>{batchSerialSummary(line.stock_detail ?? [], effect)}</div>;
  }
  const missing = effect === stockEffect.serial ? lots.noSerials : lots.noBatches;
  return <div className={styles.noLots}>{`⚠ ${missing} (tap edit)`}</div>;
}

/** Plain drawings: in a long document, hundreds of icon components would take a second to appear. */
function Icon({ path }: { path: string }) {
  return (
    <svg viewBox="0 0 24 24" aria-hidden="true">
      <path d={path} />
    </svg>
  );
}

/** The second line of most cards. */
export function codeAndHsn({ item_code, hsn_code }: DocumentLine): string {
  if (!item_code) return '';
  return `Code: ${item_code}${hsn_code ? ` | HSN: ${hsn_code}` : ''}`;
}

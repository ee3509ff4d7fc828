import { formatQty } from '@/core/decimal';
import { formatInr } from '@/core/rupees';
import { useFirmSettings } from '@/core/settings';
import { Badge } from '../Badge';
import styles from '../record-view/cards.module.css';
import { inSentence } from '../record-view/wording';
import type { DisplayLine } from './display-lines';
import type { ShownDocument } from './document-description';

export function ItemsCard({ document, lines, isWhole }: ShownDocument) {
  if (lines.length === 0) {
    if (!isWhole) return null;
    return <p className={styles.card}>No items in this {inSentence(document.title)}</p>;
  }
  return (
    <section className={styles.card}>
      <h2>Items ({lines.length})</h2>
      <ol className={styles.items}>
        {lines.map((line) => (
          <Item key={line.id} line={line} hasAmounts={document.amounts !== false} />
        ))}
      </ol>
    </section>
  );
}

function Item({ line, hasAmounts }: { line: DisplayLine; hasAmounts: boolean }) {
  const { amount_decimal: places, qty_decimal } = useFirmSettings();
  const inr = (amount: number) => formatInr(amount, places);
  const { item_code, hsn_code, disc_per, disc_amount, item_remark } = line;
  const discount = `${disc_per > 0 ? `${disc_per}%` : ''} -${inr(disc_amount)}`;
  return (
    <li>
      <div className={styles.itemHead}>
        <strong>{line.item_name}</strong>
        {item_code && <span>SKU: {item_code}</span>}
        {hsn_code && <span>HSN: {hsn_code}</span>}
      </div>
      {hasAmounts && <span className={styles.itemAmount}>{inr(line.net_amount)}</span>}
      <div className={styles.itemFigures}>
        <span>
          {formatQty(line.qty, qty_decimal)} {line.unit_name || 'units'} × {inr(line.price)}
        </span>
        {hasAmounts && disc_amount > 0 && <Badge tone="danger">{discount.trim()}</Badge>}
        {hasAmounts && taxesOf(line, inr).map((tax) => <span key={tax}>{tax}</span>)}
      </div>
      {item_remark && <p className={styles.itemNote}>Note: {item_remark}</p>}
    </li>
  );
}

function taxesOf(line: DisplayLine, inr: (amount: number) => string): string[] {
  const taxes: [name: string, rate: number, amount: number][] = [
    ['IGST', line.tax_1_per, line.tax_1_amount],
    ['CGST', line.tax_2_per, line.tax_2_amount],
    ['SGST', line.tax_3_per, line.tax_3_amount],
    ['CESS', line.tax_4_per, line.tax_4_amount],
  ];
  const isUnsplit = line.tax_1_per === 0 && line.tax_2_per === 0 && line.tax_amount > 0;
  return [
    `Taxable: ${inr(line.taxable_amount)}`,
    ...taxes
      .filter(([, rate]) => rate > 0)
      .map(([name, rate, amount]) => `${name} ${rate}%: ${inr(amount)}`),
    ...(isUnsplit ? [`Tax: ${inr(line.tax_amount)}`] : []),
  ];
}

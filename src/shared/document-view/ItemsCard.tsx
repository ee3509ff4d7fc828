/*
 * Lists the lines of a document with their codes, quantity and price and, unless the document goes
 * without amounts, their discount and taxes. Each line becomes one row, whose amounts are worded
 * by a helper that shares the card's formatter.
 */
import { formatQty } from '@/core/decimal';
import { finestPlaces } from '@/core/decimal-places';
import { formatInr } from '@/core/rupees';
import { useFirmSettings } from '@/core/settings';
import { Badge } from '../Badge';
import styles from '../record-view/cards.module.css';
import { type CardRow, RowList } from '../record-view/RowList';
import { inSentence } from '../wording';
import type { DisplayLine } from './display-lines';
import type { ShownDocument } from './document-description';

export function ItemsCard({ document, lines, isWhole }: ShownDocument) {
  const { amount_decimal: places, qty_decimal } = useFirmSettings();
  const inr = (amount: number) => formatInr(amount, places);
  if (lines.length === 0) {
    // Lines may still be on their way, so their absence is stated only for a whole record.
    if (!isWhole) return null;
    return <p className={styles.card}>No items in this {inSentence(document.title)}</p>;
  }
  const rowOf = (line: DisplayLine): CardRow => {
    const { id, item_name: name, item_code, hsn_code, item_remark } = line;
    const quantity = `${formatQty(line.qty, qty_decimal)} ${line.unit_name || 'units'}`;
    // Only an explicit false hides the amounts; a document that says nothing about them shows
    // them.
    const hasAmounts = document.amounts !== false;
    return {
      id,
      name,
      marks: [item_code && `SKU: ${item_code}`, hsn_code && `HSN: ${hsn_code}`],
      amount: hasAmounts ? inr(line.net_amount) : undefined,
      texts: [
        `${quantity} × ${formatInr(line.price, places, finestPlaces)}`,
        ...(hasAmounts ? amountsOf(line, inr) : []),
      ],
      note: item_remark && `Note: ${item_remark}`,
    };
  };
  return (
    <section className={styles.card}>
      <h2>Items ({lines.length})</h2>
      <RowList rows={lines.map(rowOf)} />
    </section>
  );
}

function amountsOf(line: DisplayLine, inr: (amount: number) => string) {
  const { disc_per, disc_amount } = line;
  // A rate of 10 puts "10%" before the deducted amount. A rate of 0 leaves a leading space, which
  // the trim removes.
  const discount = `${disc_per > 0 ? `${disc_per}%` : ''} -${inr(disc_amount)}`.trim();
  const taxes: [name: string, rate: number, amount: number][] = [
    ['IGST', line.tax_1_per, line.tax_1_amount],
    ['CGST', line.tax_2_per, line.tax_2_amount],
    ['SGST', line.tax_3_per, line.tax_3_amount],
    ['CESS', line.tax_4_per, line.tax_4_amount],
  ];
  // Tax that is not told apart by rates is shown as one sum: a tax_amount of 18 with IGST and CGST
  // rates of 0 gives a single "Tax" text.
  const isUnsplit = line.tax_1_per === 0 && line.tax_2_per === 0 && line.tax_amount > 0;
  // Entries that do not apply come out as false and keep their place in the list. A tax is judged
  // by its rate, so one of 5% with an amount of 0 is still named.
  return [
    disc_amount > 0 && <Badge tone="danger">{discount}</Badge>,
    `Taxable: ${inr(line.taxable_amount)}`,
    ...taxes.map(([name, rate, amount]) => rate > 0 && `${name} ${rate}%: ${inr(amount)}`),
    isUnsplit && `Tax: ${inr(line.tax_amount)}`,
  ];
}

/*
 * Draws a challan as a row of chips with one card for each tax in sight, and lists apart the lines
 * that fit no card. Nothing is kept here: the chosen tax and the amounts come from the caller, and
 * clicks and typing go back through `show` and `change`. Without `change`, the same cards serve
 * for reading.
 */
import { formatInr } from '@/core/rupees';
import { useFirmSettings } from '@/core/settings';
import {
  type GstChallanColumn,
  type GstChallanHead,
  gstChallanHeads,
} from '@/shared/code-tables/tax-payments';
import { RowList } from '@/shared/record-view/RowList';
import { ChoiceChips } from '../ChoiceChips';
import {
  type GstPaymentLine,
  type GstPaymentMatrix,
  headTotal,
  lineAmount,
  lineTitle,
} from './challan-grid';
import styles from './GstBreakdown.module.css';
import { GstHeadCard, headBadges } from './GstHeadCard';

export type ShownHead = GstChallanHead | 'all';

interface GstBreakdownProps {
  matrix: GstPaymentMatrix['matrix'];
  shown: ShownHead;
  show: (head: ShownHead) => void;
  change?: (head: GstChallanHead, column: GstChallanColumn, amount: string) => void;
}

/** A challan, tax by tax: all of them, or the one that is looked at. A dot tells where something is paid. */
export function GstBreakdown({ matrix, shown, show, change }: GstBreakdownProps) {
  const { amount_decimal: places } = useFirmSettings();
  // Worked out from the matrix at each render, so the dot follows the typing: a total of 100 gives
  // "IGST •", a total of 0 plain "IGST".
  const choices = gstChallanHeads.map((head) => ({
    value: head,
    label: headBadges[head] + (headTotal(matrix, head) > 0 ? ' •' : ''),
  }));
  return (
    <>
      <div className={styles.head}>
        <ChoiceChips<ShownHead>
          label="Tax"
          options={[{ value: 'all', label: 'All' }, ...choices]}
          value={shown}
          choose={show}
        />
        <small>Amounts in ₹</small>
      </div>
      {gstChallanHeads
        .filter((head) => shown === 'all' || shown === head)
        .map((head) => (
          <GstHeadCard
            key={head}
            head={head}
            grid={matrix}
            places={places}
            change={change && ((column, amount) => change(head, column, amount))}
          />
        ))}
    </>
  );
}

/** Lines of a payment that stand on no ledger of the challan. */
export function OtherTaxEntries({ lines }: { lines: readonly GstPaymentLine[] }) {
  const { amount_decimal: places } = useFirmSettings();
  // The place in the list serves as the row's id and is also handed to `lineTitle` with the line.
  const rows = lines.map((line, place) => ({
    id: place,
    name: lineTitle(line, place),
    amount: formatInr(lineAmount(line), places),
  }));
  return <RowList rows={rows} />;
}

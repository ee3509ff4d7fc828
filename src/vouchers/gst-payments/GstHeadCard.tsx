/*
 * Shows one tax of a challan with its total and an amount for each column, either as text or as
 * input fields. Which of the two depends on `change` alone. The card keeps no amounts: typed text
 * goes to the caller with its column, and the field shows what comes back in `grid`.
 */
import { useId } from 'react';
import { formatInr } from '@/core/rupees';
import {
  type GstChallanColumn,
  type GstChallanGrid,
  type GstChallanHead,
  gstChallanColumns,
} from '@/shared/code-tables/tax-payments';
import { NumberInput } from '@/shared/form/controls';
import { headTotal } from './challan-grid';
import styles from './GstHeadCard.module.css';

/**
 * Exported because the chips above the cards use the same short names.
 */
export const headBadges: Readonly<Record<GstChallanHead, string>> = {
  igst: 'IGST',
  cgst: 'CGST',
  sgst: 'SGST',
  cess: 'CESS',
};

const headTitles: Readonly<Record<GstChallanHead, string>> = {
  igst: 'Integrated Tax',
  cgst: 'Central Tax',
  sgst: 'State Tax',
  cess: 'GST Cess',
};

const columnLabels: Readonly<Record<GstChallanColumn, string>> = {
  amount: 'Tax (GST)',
  interest: 'Interest',
  penalty: 'Penalty',
  fees: 'Fees',
  other: 'Other',
};

interface GstHeadCardProps {
  head: GstChallanHead;
  grid: GstChallanGrid;
  places: number;
  /** Left out, the amounts are there to be read. */
  change?: ((column: GstChallanColumn, amount: string) => void) | undefined;
}

/** What is paid of one tax. */
export function GstHeadCard({ head, grid, places, change }: GstHeadCardProps) {
  // Several cards stand on one page, so each needs its own id for its heading and, with the column
  // added, for its fields.
  const id = useId();
  return (
    <section className={styles.card} aria-labelledby={id}>
      <header>
        <h3 id={id}>
          {headBadges[head]} <span>{headTitles[head]}</span>
        </h3>
        <span>Total: {formatInr(headTotal(grid, head), places)}</span>
      </header>
      <div className={styles.amounts}>
        {gstChallanColumns.map((column) => {
          const field = `${id}-${column}`;
          const amount = grid[head][column];
          if (!change) {
            // An empty cell is marked with `data-none`; for others `undefined` makes React leave
            // the attribute out. A cell that holds "0" counts as filled.
            return (
              <div key={column} data-none={amount === '' || undefined}>
                <span className="nv-label">{columnLabels[column]}</span>
                {formatInr(amount, places)}
              </div>
            );
          }
          return (
            <div key={column}>
              <label htmlFor={field} className="nv-label">
                {columnLabels[column]}
              </label>
              <NumberInput
                id={field}
                places={2}
                placeholder="0.00"
                data-stays-empty
                value={amount}
                change={(typed) => change(column, typed)}
              />
            </div>
          );
        })}
      </div>
    </section>
  );
}

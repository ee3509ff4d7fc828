/*
 * Sums up a challan from the values it is handed, so the figures follow each change of the form
 * without a state of their own. Tax comes first, then the additional charges together and one by
 * one, and last the net payment with the account behind it.
 */
import { sumDecimals } from '@/core/decimal';
import { formatInr } from '@/core/rupees';
import { useFirmSettings } from '@/core/settings';
import { FormSection } from '@/shared/form/FormFields';
import summary from '@/shared/form/SummaryCard.module.css';
import { columnTotal, type GstPaymentMatrix, lineAmount, netTotal } from './challan-grid';
import styles from './GstChallanTotals.module.css';

interface GstChallanTotalsProps extends GstPaymentMatrix {
  /** The name of the account that pays. */
  account: string;
}

/** What a challan comes to, by kinds of amount and on the whole. */
export function GstChallanTotals({ account, ...challan }: GstChallanTotalsProps) {
  const { amount_decimal: places } = useFirmSettings();
  const { matrix, unmappedRows } = challan;
  // Used twice: added up for the line "Int. / Pen. / Fees / Oth." and then listed singly. The
  // labels are the keys of the rows, so they must differ.
  const parts = [
    { label: 'Total Interest', amount: columnTotal(matrix, 'interest') },
    { label: 'Total Penalty', amount: columnTotal(matrix, 'penalty') },
    { label: 'Total Fees', amount: columnTotal(matrix, 'fees') },
    { label: 'Total Other', amount: columnTotal(matrix, 'other') },
  ];
  // Added to the list only, not to the sum of the charges: with interest 50, fees 20 and other
  // entries of 10, that sum says 70 and the 10 has its own row.
  const others =
    unmappedRows.length > 0
      ? [{ label: 'Other Tax Entries', amount: sumDecimals(unmappedRows.map(lineAmount)) }]
      : [];
  return (
    <FormSection title="Summary Totals">
      <dl className={summary.card}>
        <div className={summary.head}>
          <dt>Total GST</dt>
          <dd>{formatInr(columnTotal(matrix, 'amount'), places)}</dd>
        </div>
        <div className={summary.head}>
          <dt>Int. / Pen. / Fees / Oth.</dt>
          <dd>{formatInr(sumDecimals(parts.map(({ amount }) => amount)), places)}</dd>
        </div>
        {[...parts, ...others].map(({ label, amount }) => (
          <div key={label} className={summary.part}>
            <dt>{label}</dt>
            <dd>{formatInr(amount, places)}</dd>
          </div>
        ))}
        <div className={summary.total}>
          <dt>
            Total Net Payment
            <small className={styles.account}>Credit to {account}</small>
          </dt>
          <dd>{formatInr(netTotal(challan), places)}</dd>
        </div>
      </dl>
    </FormSection>
  );
}

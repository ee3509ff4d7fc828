/*
 * Draws the top of the settlement sheet: the challan's number and type, what is still to be
 * settled, and its main facts. It holds no state and works each text out from the two props on
 * every render.
 */
import { textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import { formatInr } from '@/core/rupees';
import { Badge } from '@/shared/Badge';
import { FactList } from '@/shared/record-view/FactList';
import { challanText, challanTypeOf, type TdsTcsChallan, taxLedgerName } from './challan';
import styles from './VoucherSettlementModal.module.css';

interface SettlementHeadProps {
  challan: TdsTcsChallan;
  /** Not known until the settlements are read. */
  remainder: number | undefined;
}

/** The challan that is settled, and what is left of it. */
export function SettlementHead({ challan, remainder }: SettlementHeadProps) {
  // The keys are the labels on screen and their order here is the order shown. A blank text gets
  // its dash further down, where the entries become rows.
  const facts = {
    Quarter: challanText(challan, 'quarter'),
    'CHL. No.': challanText(challan, 'number'),
    'CHL. Date': formatDate(challan.trans_date),
    'CHL. Amount': formatInr(challan.net_amount),
    'Tax Ledger Name': taxLedgerName(challan),
    'Section / Collection Code': challanText(challan, 'section'),
  };
  // The data-settled attribute is present only at a remainder of exactly 0. An unknown remainder
  // shows a dash and leaves the attribute off, so it is not mistaken for a settled challan.
  return (
    <div className={styles.challan}>
      <div className={styles.head}>
        <h2>{textOf(challan.trans_number) || `Voucher #${challan.id}`}</h2>
        <Badge tone="secondary">{challanTypeOf(challan.vou_name_s).name}</Badge>
        <p data-settled={remainder === 0 || undefined}>
          Pending to Settle <strong>{remainder === undefined ? '-' : formatInr(remainder)}</strong>
        </p>
      </div>
      <FactList
        facts={Object.entries(facts).map(([label, value]) => ({ label, value: value || '-' }))}
      />
    </div>
  );
}

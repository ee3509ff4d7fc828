/*
 * Shows the invoices settled against a challan, with their total and a button on each to remove
 * it. The parent supplies the read and does the removing; nothing is fetched or changed here. A
 * spinner or an error with a way to try again takes the place of the list until the read has
 * succeeded.
 */
import { IonSpinner } from '@ionic/react';
import { trashOutline } from 'ionicons/icons';
import { formatDate } from '@/core/dates';
import { plainInr } from '@/core/rupees';
import { FailedRead } from '@/shared/FailedRead';
import { FormSection } from '@/shared/form/FormFields';
import { IconButton } from '@/shared/IconButton';
import type { RecordRead } from '@/shared/reads';
import { type ChallanSettlement, totalSettled } from './challan-settlement';
import styles from './VoucherSettlementModal.module.css';

interface SettledInvoicesProps {
  read: RecordRead<ChallanSettlement[]>;
  /**
   * Decimal places for the total and for the amount of each line alike, so that the two can be
   * compared.
   */
  places: number;
  /**
   * Gets the whole settlement as soon as the button is pressed; no question is asked here first.
   */
  onRemove: (settlement: ChallanSettlement) => void;
}

/** The invoices whose tax the challan has paid. */
export function SettledInvoices({ read, places, onRemove }: SettledInvoicesProps) {
  // The empty list stands in only while there is no data, which keeps the count and the total
  // below from failing.
  const { data: settled = [], isReading, error, again } = read;
  // Has to come before the list: otherwise a read that is under way or has failed would look like
  // a voucher with nothing settled.
  if (isReading || error) {
    return (
      <FormSection title="Settled Transactions">
        {isReading ? (
          <IonSpinner name="circular" aria-label="Loading settled transactions" />
        ) : (
          <FailedRead error={error} again={again}>
            The settled transactions could not be read.
          </FailedRead>
        )}
      </FormSection>
    );
  }
  const rupees = (amount: unknown) => plainInr(amount, places);
  return (
    <FormSection title={`Settled Transactions (${settled.length})`}>
      <p className={styles.total}>
        Total Settled: <strong>{rupees(totalSettled(settled, places))}</strong>
      </p>
      {settled.length === 0 && (
        <p className={styles.none}>No transactions settled against this voucher yet.</p>
      )}
      <ul className={styles.rows}>
        {settled.map((settlement) => {
          const { id, trans_number, trans_main_id, trans_date, party_name } = settlement;
          // An invoice with an empty or missing number is shown by its id, 57 becoming "Inv #57".
          // The same text names the line in the label of its remove button, which tells the
          // buttons apart for screen readers.
          const number = trans_number || `Inv #${trans_main_id}`;
          return (
            <li key={id} className={styles.settled}>
              <div>
                <strong>{number}</strong>
                <span>{formatDate(trans_date, '')}</span>
                <span>{party_name || '-'}</span>
                <span>Settled: {rupees(settlement.settled_amount)}</span>
              </div>
              <IconButton
                icon={trashOutline}
                label={`Remove Settlement: ${number}`}
                title="Remove Settlement"
                onClick={() => onRemove(settlement)}
              />
            </li>
          );
        })}
      </ul>
    </FormSection>
  );
}

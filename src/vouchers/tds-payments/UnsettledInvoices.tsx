/*
 * Lets the user choose a period and divide the challan among the invoices read for it. The parent
 * owns the period, the read and the allocation; only the dates being typed are held here, until
 * Load hands them up. A tick or a typed amount yields an Outcome, whose allocation is passed to
 * the parent unless it carries a warning, which is shown instead. The invoices appear once a read
 * has ended without an error, and cannot be chosen until canChoose is set.
 */
import { IonSpinner } from '@ionic/react';
import { useState } from 'react';
import { formatDate } from '@/core/dates';
import { formatAmount } from '@/core/decimal';
import { plainInr } from '@/core/rupees';
import { FailedRead } from '@/shared/FailedRead';
import { notify } from '@/shared/feedback';
import { useFirstRows } from '@/shared/first-rows';
import { NumberInput } from '@/shared/form/controls';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import type { Field } from '@/shared/form/fields';
import { complainOfDateIn } from '@/shared/form/typed-date';
import type { RecordRead } from '@/shared/reads';
import { AllocationCard } from '../settlement/AllocationCard';
import { allocatedTotal } from '../settlement/allocation';
import {
  autoAllocateChallan,
  type ChallanAllocation,
  isAllAllocated,
  type Limits,
  leaveInvoice,
  type Outcome,
  pendingTaxOfInvoice,
  type SettlementPeriod,
  setInvoiceAllocation,
  toggleInvoiceAllocation,
  type UnsettledTaxInvoice,
} from './challan-settlement';
import styles from './VoucherSettlementModal.module.css';

interface UnsettledInvoicesProps {
  /**
   * Its data may be missing before the first answer and is then treated as an empty list.
   */
  read: RecordRead<UnsettledTaxInvoice[]>;
  /** Not while the limits are unknown. */
  canChoose: boolean;
  /**
   * What is left of the challan, and the decimal places that amounts are reckoned and shown in.
   */
  limits: Limits;
  /**
   * Keyed by invoice id. An invoice is chosen when it has an entry, whatever the amount in it.
   */
  allocation: ChallanAllocation;
  /**
   * Replaces the whole allocation, so it must be given the entries of the other invoices too.
   */
  allocate: (allocation: ChallanAllocation) => void;
  period: SettlementPeriod;
  /**
   * May be called with the period that is already loaded; the parent then reads the same invoices
   * again.
   */
  load: (period: SettlementPeriod) => void;
}

/**
 * Kept outside the component so that the list is the same object on each render.
 */
const dates: readonly Field<SettlementPeriod>[] = [
  { kind: 'date', key: 'from', label: 'From Date', width: 'half' },
  { kind: 'date', key: 'to', label: 'To Date', width: 'half' },
];

/** The invoices of a period with open tax, and what the challan pays of it. */
export function UnsettledInvoices({
  read: { data: invoices = [], isReading, error, again },
  canChoose,
  limits,
  allocation,
  allocate,
  period,
  load,
}: UnsettledInvoicesProps) {
  const { places } = limits;
  // A draft: typing changes no read until Load is pressed. The period only gives the first value,
  // so a later change of that prop does not reach the inputs.
  const [typed, setTyped] = useState(period);
  const rupees = (amount: unknown) => plainInr(amount, places);
  // With a warning the proposed allocation is ignored, so a refused amount leaves the earlier one
  // in place. The inner name hides the prop: here it means the proposal, not the current state.
  const take = ({ allocation, warning }: Outcome) => {
    if (warning) notify(warning, { tone: 'warning', duration: 2500 });
    else allocate(allocation);
  };
  // Invoices left from an earlier read are hidden during a new one and after a failure. The count
  // in the title follows the same test.
  const isShown = !isReading && !error;
  // Only the list of cards is cut to the first rows. The count, Select All and the total work on
  // the full invoices or the allocation, so they include invoices that are not drawn yet.
  const { first, more } = useFirstRows(invoices);

  return (
    <FormSection title={`Unsettled Transactions${isShown ? ` (${invoices.length})` : ''}`}>
      <search className={styles.period}>
        <FormFields
          fields={dates}
          values={typed}
          onChange={(key, value) => setTyped((now) => ({ ...now, [key]: value }))}
        />
        <button
          type="button"
          className="nv-button"
          disabled={isReading}
          onClick={({ currentTarget }) => {
            // Left out, an unreadable date would bring the invoices of all years.
            const complaint = complainOfDateIn(currentTarget.parentElement);
            // The dates are checked through the button's parent element, so the button must stay a
            // direct child of the search element that holds the inputs.
            if (complaint) notify(complaint, { tone: 'danger' });
            else load(typed);
          }}
        >
          {isReading && <IonSpinner name="circular" aria-hidden="true" />}
          Load
        </button>
      </search>
      {isReading && <IonSpinner name="circular" aria-label="Loading unsettled transactions" />}
      {error && !isReading && (
        <FailedRead error={error} again={again}>
          The unsettled transactions could not be read.
        </FailedRead>
      )}
      {isShown && (
        <fieldset disabled={!canChoose} className={styles.choice}>
          <div className={styles.total}>
            <label>
              <input
                type="checkbox"
                className="nv-tick"
                disabled={invoices.length === 0}
                checked={isAllAllocated(invoices, allocation)}
                onChange={() => allocate(autoAllocateChallan(invoices, allocation, limits))}
              />
              Select All
            </label>
            <span>
              Selected Total: <strong>{rupees(allocatedTotal(allocation, places))}</strong>
            </span>
          </div>
          {invoices.length === 0 && (
            <p className={styles.none}>No unsettled transactions found for selected date range.</p>
          )}
          <ul className={styles.rows}>
            {first.map((invoice) => {
              const { id, trans_number, trans_date, party_name } = invoice;
              // Compared with undefined below and not tested for truth: an amount of 0 or a
              // cleared input is still an entry, and its card must stay ticked with the input open
              // while the user types.
              const amount = allocation[id];
              // Contains the invoice id, so that each label points to the input of its own card.
              const field = `settle-tax-${id}`;
              // Ticking and typing can be refused and so go through take. Leaving the input, like
              // Select All, yields an allocation without a warning and goes straight to allocate.
              return (
                <AllocationCard
                  key={id}
                  isChosen={amount !== undefined}
                  onToggle={() => take(toggleInvoiceAllocation(invoice, allocation, limits))}
                  number={trans_number || `Inv #${id}`}
                  date={formatDate(trans_date, '')}
                  texts={[
                    party_name || '-',
                    `Tax: ${rupees(invoice.tax_amount)}`,
                    `Settled: ${rupees(invoice.settled_amount)}`,
                    `Pending: ${rupees(pendingTaxOfInvoice(invoice, places))}`,
                  ]}
                >
                  {amount !== undefined && (
                    <div className={styles.amount}>
                      <label htmlFor={field}>Settle Amount:</label>
                      <NumberInput
                        id={field}
                        placeholder={formatAmount(0, places)}
                        value={amount}
                        change={(text) =>
                          take(setInvoiceAllocation(invoice, text, allocation, limits))
                        }
                        onBlur={() => allocate(leaveInvoice(invoice, allocation))}
                      />
                    </div>
                  )}
                </AllocationCard>
              );
            })}
          </ul>
          {more}
        </fieldset>
      )}
    </FormSection>
  );
}

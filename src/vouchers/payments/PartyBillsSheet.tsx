/*
 * Shows what is still open with a party, in two lists that are read separately. Choosing an
 * invoice hands it to the caller through `onLink`, while settling an entry opens a second modal
 * over the sheet. `PartyBills` holds which entry is being settled and how many settlements there
 * have been; `Bills` does the reading and is mounted anew whenever that count rises.
 */
import { IonSpinner } from '@ionic/react';
import { useEffect, useRef, useState } from 'react';
import { unwrapData } from '@/core/answers';
import { formatDate } from '@/core/dates';
import { type JsonRecord, recordOf } from '@/core/json';
import { recordPath } from '@/core/record-id';
import { formatInr } from '@/core/rupees';
import { FailedRead } from '@/shared/FailedRead';
import { useFirstRows } from '@/shared/first-rows';
import { FormSection } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import { afresh } from '@/shared/form/opening';
import { focusFirst } from '@/shared/keys/kept-focus';
import { NextPage } from '@/shared/NextPage';
import { useRecord, useRows } from '@/shared/reads';
import { BillSettlementModal } from '../settlement/BillSettlementModal';
import { type BillSettlementEntry, entryTitle } from '../settlement/bill-settlement';
import styles from './PartyBillsSheet.module.css';
import {
  type KnownAccount,
  type PaymentType,
  type PendingInvoice,
  pendingInvoiceOf,
} from './payment-voucher';

/**
 * `type` decides which invoices are asked for and the heading above them. Choosing one does not
 * close the sheet: whoever passes `onLink` has to do that.
 */
interface PartyBillsSheetProps {
  isOpen: boolean;
  onClose: () => void;
  party: KnownAccount;
  type: PaymentType;
  onLink: (bill: PendingInvoice) => void;
}

/** The party's invoices, one of which a voucher can pay, and its open entries, to be settled at once. */
export const PartyBillsSheet = afresh(PartyBills);

function PartyBills({ isOpen, onClose, party, type, onLink }: PartyBillsSheetProps) {
  // `undefined` means that no entry is being settled, and it is also what keeps the modal closed.
  const [settling, setSettling] = useState<BillSettlementEntry['id']>();
  // The number itself is not shown anywhere. It serves as the `key` of `Bills`, so going from 0 to
  // 1 discards that component and its reads and starts a new one.
  const [settled, setSettled] = useState(0);
  return (
    <>
      <FormSheet
        isOpen={isOpen}
        onClose={onClose}
        title={`Pending Invoices & Bills (${party.name || '-'})`}
      >
        {/* Read afresh after each settlement: until then, a bill would still offer what is paid. */}
        <Bills key={settled} {...{ party, type, onLink }} settle={setSettling} />
      </FormSheet>
      <BillSettlementModal
        isOpen={isOpen && settling !== undefined}
        entryId={settling}
        onClose={() => setSettling(undefined)}
        onSettled={() => setSettled((count) => count + 1)}
      />
    </>
  );
}

interface BillsProps extends Pick<PartyBillsSheetProps, 'party' | 'type' | 'onLink'> {
  /**
   * Takes the id alone; the modal is given nothing else about the entry.
   */
  settle: (id: BillSettlementEntry['id']) => void;
}

function Bills({ party, type, onLink, settle }: BillsProps) {
  const { title, type: side } = type.invoices;
  // Old copies would offer what has been paid since.
  const strict = { strict: true };
  // The invoices come in pages, hence `hasMore` and `loadMore` further down.
  const invoices = useRows<JsonRecord>(
    `${recordPath('parties', party.id)}/pending-invoices`,
    { type: side },
    strict,
  );
  // The bills come in a single answer without pages. The id of a party is kept as text in the form
  // and is turned into a number for this query.
  const bills = useRecord(
    'bill-settlements',
    { party_id: Number(party.id), status: 'pending' },
    strict,
  );
  const entries = openBillsIn(bills.data);
  // `first` holds the entries to draw now, and `more` is the element that follows them in the
  // list.
  const { first, more } = useFirstRows(entries);
  // Both reads are waited for, so the lists appear together and the focus is set once instead of
  // jumping when the second one arrives.
  const isLoading = invoices.isLoading || bills.isLoading;
  const lists = useRef<HTMLDivElement>(null);
  // They arrive after the sheet has appeared, and anew after each settlement.
  useEffect(() => {
    // During loading the spinner stands in place of the lists and the ref is empty. The effect
    // therefore has to run again when `isLoading` turns false, which is why that is its
    // dependency.
    if (!isLoading && lists.current) focusFirst(lists.current);
  }, [isLoading]);
  // This return has to stay below the hooks, which React requires in the same order on every
  // render.
  if (isLoading) {
    return (
      <div className={styles.loading}>
        <IonSpinner name="circular" aria-label="Loading bills" />
      </div>
    );
  }
  // Each section reports its own failure, so one failed read leaves the other list usable. The
  // texts for empty lists also check that there was no error, since a failed read is not proof
  // that nothing is open. An entry without an `unsettled_amount` shows its net amount instead.
  return (
    <div ref={lists} className={styles.bills}>
      <FormSection title={title}>
        {invoices.error && (
          <FailedRead error={invoices.error} again={() => void invoices.again()}>
            The pending invoices could not be read.
          </FailedRead>
        )}
        {!invoices.error && invoices.rows.length === 0 && <p>No pending invoices found.</p>}
        <ul>
          {invoices.rows.map(pendingInvoiceOf).map((bill) => (
            <li key={`${bill.code} ${bill.id}`}>
              <button
                type="button"
                className={styles.bill}
                data-autofocus
                onClick={() => onLink(bill)}
              >
                <strong>
                  {bill.number}
                  {bill.code && ` [${bill.code}]`}
                </strong>
                <span>{formatInr(bill.amount, 2)}</span>
                <small>{formatDate(bill.date)}</small>
              </button>
            </li>
          ))}
        </ul>
        {invoices.hasMore && (
          <NextPage
            load={invoices.loadMore}
            isLoading={invoices.isLoadingMore}
            loadingText="Loading more invoices..."
            warning="Failed to load more pending invoices:"
          />
        )}
      </FormSection>
      <FormSection title="Open Bills for Settlement">
        {bills.error && (
          <FailedRead error={bills.error} again={bills.again}>
            The open bills could not be read.
          </FailedRead>
        )}
        {!bills.error && entries.length === 0 && <p>No unsettled bills found.</p>}
        <ul>
          {first.map((entry) => (
            <li key={entry.id} className={styles.bill}>
              <strong>{entryTitle(entry)}</strong>
              <button
                type="button"
                className="nv-button"
                data-autofocus
                onClick={() => settle(entry.id)}
              >
                Settle
              </button>
              <small>
                {`${formatDate(entry.trans_date)} • Unsettled: ${formatInr(entry.unsettled_amount ?? entry.net_amount, 2)}`}
              </small>
            </li>
          ))}
        </ul>
        {more}
      </FormSection>
    </div>
  );
}

/**
 * Accepts a list under `items` as well as a bare list, with `items` going first even when it is
 * empty. Anything else counts as no open bills, so the caller can map over the result without a
 * check.
 */
function openBillsIn(answer: unknown): readonly BillSettlementEntry[] {
  const data = unwrapData(answer);
  const { items } = recordOf(data);
  return [items, data].find((list) => Array.isArray(list)) ?? [];
}

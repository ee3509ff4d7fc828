/*
 * Spreads the unsettled amount of one entry over entries of the other side and saves the result as
 * lines. The outer component decides when a form is mounted; the inner one reads the entry with
 * its options and starts from an automatic allocation. Amounts are kept as text under the option
 * ids, in one set of form values that the details, the options and the summary are drawn from.
 * Edits go back through change, and the totals are worked out again from the amounts instead of
 * being stored. A save, or closing after a save without an answer, reports that the bills changed.
 */
import { useCallback, useRef, useState } from 'react';
import { textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import { bookedPlaces, formatAmount, toNumber } from '@/core/decimal';
import { type OptionalId, recordPath } from '@/core/record-id';
import { isUnanswered } from '@/core/request-failures';
import { plainInr } from '@/core/rupees';
import { useFirmSettings } from '@/core/settings';
import { Badge } from '@/shared/Badge';
import { useFirstRows } from '@/shared/first-rows';
import type { Check } from '@/shared/form/checks';
import { NumberInput } from '@/shared/form/controls';
import { tellEntry } from '@/shared/form/entry';
import { FormColumns } from '@/shared/form/FormColumns';
import { FormSection } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import { useOpening } from '@/shared/form/opening';
import { useRecordForm } from '@/shared/form/record-form';
import { useRecord } from '@/shared/reads';
import { AllocationCard } from './AllocationCard';
import styles from './BillSettlementModal.module.css';
import {
  autoAllocateSettlement,
  type BillSettlementEntry,
  type EntryToSettle,
  entryNumber,
  entryTitle,
  fillRemainingSettlement,
  isDebit,
  readEntryToSettle,
  type SettlementAmounts,
  setSettlementAmount,
  settlementLines,
  settlementTotals,
} from './bill-settlement';
import { billsChanged } from './bills-changed';

interface BillSettlementModalProps {
  isOpen: boolean;
  /** The open entry to settle. */
  entryId: OptionalId | undefined;
  onClose: () => void;
  /** What is open with the party may have changed. */
  onSettled?: () => void;
}

/** Settles an open entry of a party with those on the other side. */
export function BillSettlementModal({ entryId, ...props }: BillSettlementModalProps) {
  const id = textOf(entryId);
  // A missing id counts as closed, even while the caller still says the sheet is open.
  const isOpen = props.isOpen && id !== '';
  const opening = useOpening(isOpen, id);
  // The opening number is the key, so a new number mounts a fresh form and no amounts are carried
  // over from the one before. At 0 nothing is mounted.
  return opening > 0 && <SettlementForm key={opening} {...props} isOpen={isOpen} entryId={id} />;
}

/**
 * The values of the form: what was read, joined by the amounts typed so far. An option without an
 * amount is treated like one whose amount is ''.
 */
interface Settlement extends EntryToSettle {
  amounts: SettlementAmounts;
}

/**
 * The first two checks look at the sum, the last at the lines that would really be sent. They use
 * the same helpers as the summary and the body, so what is tested agrees with what is shown and
 * saved.
 */
const checks: readonly Check<Settlement>[] = [
  {
    message: 'Please allocate a positive settlement amount against at least one entry.',
    fails: ({ entry, amounts }) => settlementTotals(entry, amounts).total <= 0,
  },
  {
    message: 'Total settling amount cannot exceed the entry unsettled amount.',
    fails: ({ entry, amounts }) => settlementTotals(entry, amounts).state === 'over',
  },
  {
    message: 'Please enter at least one settlement amount > 0.',
    fails: ({ options, amounts }) => settlementLines(options, amounts).length === 0,
  },
];

function SettlementForm({
  isOpen,
  entryId: given,
  onClose,
  onSettled,
}: BillSettlementModalProps & { entryId: string }) {
  // Openers drop the id to close the sheet, which is then still in sight.
  const [entryId] = useState(given);
  // Reading and saving share this path. It is built from the id kept at mounting, so it holds
  // while the sheet closes.
  const path = recordPath('bill-settlements/entries', entryId);
  // Bills are settled in full, paise included.
  const places = bookedPlaces(useFirmSettings().amount_decimal);
  // An old copy would offer money that has been spent since.
  const read = useRecord(path, {}, { strict: true });
  // Gives the first values and also serves the Auto Adjust button, which takes only the amounts
  // from it. The function stays the same until the data or the places change.
  const start = useCallback((): Settlement => {
    const found = readEntryToSettle(read.data);
    return { ...found, amounts: autoAllocateSettlement(found, places) };
  }, [read.data, places]);

  // A ref is enough, since nothing on screen depends on it; it is looked at when the sheet closes.
  const isUncertain = useRef(false);
  // Runs after a save, and on closing when it is unknown whether one went through. The result of
  // billsChanged is not waited for.
  const tellSettled = () => {
    void billsChanged();
    onSettled?.();
  };
  const { values, change, sheet } = useRecordForm<Settlement, object>(
    {
      path,
      // Nothing is settled on figures that are being read anew.
      reads: [{ ...read, isLoading: read.isReading }],
      start,
      checks,
      // Only the lines are sent; the entry they belong to is named by the path.
      body: ({ options, amounts }) => ({ lines: settlementLines(options, amounts) }),
      texts: {
        alert: 'Notice',
        created: ({ message }) => textOf(message) || 'Bill settlement saved successfully!',
        failed: 'Failed to save settlement.',
        unread: 'Failed to load settlement options:',
      },
      notice: 2500,
      closing: 400,
      refusal: 'notice',
      onFailure(failure) {
        // A failure that did get an answer leaves the amounts as typed, so the user can correct
        // them and save again.
        if (!isUnanswered(failure)) return;
        // It may be settled: what is open by now decides about another try, which starts afresh.
        isUncertain.current = true;
        // Emptying the amounts before the new read keeps the same allocation from being sent a
        // second time on top of one that may have gone through.
        change(() => ({ amounts: {} }));
        read.again();
      },
    },
    { isOpen, onClose, onSaved: tellSettled },
  );
  const { entry, options, amounts } = values;
  const { total, state } = settlementTotals(entry, amounts);
  return (
    <FormSheet
      {...sheet}
      title={`Settle ${entry ? entryNumber(entry) : `#${entryId}`}`}
      onClose={() => {
        // onSaved does not run for a save without an answer, so closing passes the news on in its
        // place.
        if (isUncertain.current) tellSettled();
        onClose();
      }}
      canSave={entry !== undefined && total > 0 && state !== 'over'}
    >
      <FormColumns leads>
        <div>
          {entry && <EntryDetails entry={entry} places={places} />}
          <Options
            {...values}
            places={places}
            set={(id, amount) =>
              change(({ amounts }) => ({ amounts: { ...amounts, [id]: amount } }))
            }
          />
        </div>
        <div>
          <Summary entry={entry} amounts={amounts} places={places} />
          {options.length > 0 && (
            <div className={styles.buttons}>
              <button
                type="button"
                className="nv-button"
                onClick={() => change(() => ({ amounts: start().amounts }))}
              >
                Auto Adjust (Oldest First)
              </button>
              {total > 0 && (
                <button
                  type="button"
                  className="nv-button"
                  onClick={({ currentTarget }) => {
                    // The button disappears once nothing is allocated, so tellEntry gets it while
                    // it is still on the page.
                    tellEntry(currentTarget);
                    change(() => ({ amounts: {} }));
                  }}
                >
                  Clear Allocations
                </button>
              )}
            </div>
          )}
        </div>
      </FormColumns>
    </FormSheet>
  );
}

interface EntryProps {
  entry: BillSettlementEntry;
  places: number;
}

function EntryDetails({ entry, places }: EntryProps) {
  const { party_name, trans_date, net_amount, unsettled_amount } = entry;
  return (
    <FormSection title="Selected Entry Details">
      <dl className={styles.details}>
        <dt>Party</dt>
        <dd>{party_name || '-'}</dd>
        <dt>Entry</dt>
        <dd>
          {entryTitle(entry)}{' '}
          {isDebit(entry) ? <Badge tone="danger">Dr</Badge> : <Badge tone="success">Cr</Badge>}
        </dd>
        <dt>Date</dt>
        <dd>{formatDate(trans_date)}</dd>
        <dt>Bill / Unsettled</dt>
        <dd>{`${plainInr(net_amount, places)} / ${plainInr(unsettled_amount, places)}`}</dd>
      </dl>
    </FormSection>
  );
}

interface OptionsProps extends Settlement {
  places: number;
  /**
   * Takes the amount as text, with '' for an option that is no longer chosen.
   */
  set: (id: BillSettlementEntry['id'], amount: string) => void;
}

function Options({ entry, options, amounts, places, set }: OptionsProps) {
  // Names the side opposite to the entry: a debit is settled with credits, and a credit with
  // debits.
  const side = entry && isDebit(entry) ? 'Credit' : 'Debit';
  // What is still free on the entry. Fill Remaining shows only while this is above 0 and the
  // option has room, for example with 200 entered of 500 unsettled; at 0 left it is gone, though
  // the option could take more.
  const { left } = settlementTotals(entry, amounts);
  // Limits what is drawn, not what counts: the totals are taken from the whole set of amounts,
  // including those of options further down.
  const { first, more } = useFirstRows(options);
  return (
    <FormSection title={`Settle Against (${side} Entries • ${options.length})`}>
      {options.length === 0 && (
        <p className={styles.none}>No unsettled opposite-side entries found for this party.</p>
      )}
      <div className={styles.options}>
        <ul>
          {first.map((option) => {
            const { id, trans_date, net_amount, unsettled_amount } = option;
            const amount = amounts[id] ?? '';
            const fill = () => set(id, fillRemainingSettlement(option, entry, amounts, places));
            // Ticking enters the amount that fillRemainingSettlement works out, and unticking
            // stores ''. The tick has no state of its own: it follows the amount, so typing a
            // figure above 0 ticks the card and typing 0 unticks it.
            const toggleSettlementOption = (isChosen: boolean) => (isChosen ? fill() : set(id, ''));
            return (
              <AllocationCard
                key={id}
                isChosen={toNumber(amount) > 0}
                onToggle={toggleSettlementOption}
                number={entryTitle(option)}
                date={formatDate(trans_date)}
                texts={[
                  `Amount: ${plainInr(net_amount, places)}`,
                  `Unsettled: ${plainInr(unsettled_amount, places)}`,
                ]}
              >
                <div className={styles.amount}>
                  <label htmlFor={`settle-${id}`}>Settle</label>
                  {left > 0 && toNumber(amount) < toNumber(unsettled_amount) && (
                    <button
                      type="button"
                      className="nv-link"
                      onClick={({ currentTarget }) => {
                        // Filling can take this button away, so tellEntry is called with it first.
                        tellEntry(currentTarget);
                        fill();
                      }}
                    >
                      Fill Remaining
                    </button>
                  )}
                  <NumberInput
                    id={`settle-${id}`}
                    places={places}
                    placeholder={formatAmount(0, places)}
                    value={amount}
                    change={(typed) => set(id, setSettlementAmount(option, typed, places))}
                  />
                </div>
              </AllocationCard>
            );
          })}
        </ul>
        {more}
      </div>
    </FormSection>
  );
}

interface SummaryProps {
  entry: BillSettlementEntry | undefined;
  amounts: SettlementAmounts;
  places: number;
}

function Summary({ entry, amounts, places }: SummaryProps) {
  const { unsettled, total, left, selected, progress, state } = settlementTotals(entry, amounts);
  // When too much is allocated, left is below 0 and its sign is turned for the text: -200 reads as
  // over by 200. The bar then stays at 100%, so it cannot grow past its frame.
  const isOver = state === 'over';
  return (
    <FormSection title="Summary Totals">
      <div className={styles.summary} data-state={state}>
        <dl>
          <dt>Entry Unsettled</dt>
          <dd>{plainInr(unsettled, places)}</dd>
          <dt>Settling Total</dt>
          <dd className={styles.total}>{plainInr(total, places)}</dd>
          <dt>Selected Entries</dt>
          <dd>{selected}</dd>
          <dt>Allocation Progress</dt>
          <dd className={isOver ? styles.state : undefined}>
            {isOver ? `Over by ${plainInr(-left, places)}` : `${progress}%`}
          </dd>
        </dl>
        <div className={styles.bar}>
          <div style={{ width: `${isOver ? 100 : progress}%` }} />
        </div>
        <dl className={styles.left}>
          <dt>Left Pending on Entry</dt>
          <dd className={styles.state}>{plainInr(left, places)}</dd>
        </dl>
      </div>
    </FormSection>
  );
}

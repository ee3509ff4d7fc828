/*
 * Lets the user calculate the profit or loss of a period, divide it among capital accounts and
 * post the transfer. The dates in the form are sent with the request; the answer passes through
 * readResult and withResult into the form's values, from which the card, the shares and the totals
 * are drawn. Posting opens only when allocated reports the shares as ready.
 */
import { IonSpinner } from '@ionic/react';
import { useCallback, useMemo } from 'react';
import { bookedPlaces } from '@/core/decimal';
import { plainInr } from '@/core/rupees';
import { useFirmSettings } from '@/core/settings';
import { Badge } from '@/shared/Badge';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import type { Field } from '@/shared/form/fields';
import { afresh } from '@/shared/form/opening';
import type { ListDialogProps } from '@/shared/list/list-description';
import type { JournalEntry } from '../journals/journal-entry';
import { CapitalShares } from './CapitalShares';
import styles from './Havala.module.css';
import { HavalaSheet, SummaryTotals } from './HavalaSheet';
import {
  allocated,
  earlyResultQuestion,
  newPnlHavala,
  type Period,
  type PeriodResult,
  type PnlSummary,
  type PnlValues,
  pnlChecks,
  pnlHavalaRequest,
  pnlKey,
  readResult,
  withResult,
} from './pnl-havala';
import { dateField, remarkField, useHavala } from './use-havala';
import { useProposal } from './use-proposal';

/** Carries the result of a period from the profit and loss account to the capital accounts. */
export const PnlHavalaModal = afresh(PnlHavala);

function PnlHavala(props: ListDialogProps<JournalEntry>) {
  // The shares must add up to the result, paise included.
  const places = bookedPlaces(useFirmSettings().amount_decimal);
  const form = useHavala<PnlValues>(
    {
      name: 'P&L Havala',
      key: pnlKey,
      path: 'pnl-havala',
      start: newPnlHavala,
      checks: pnlChecks(places),
      question: earlyResultQuestion,
      // Uses the start of the period the user entered, not the start of the year.
      since: ({ from_date }) => from_date,
      request: pnlHavalaRequest,
    },
    props,
  );
  const { values, change, numberField } = form;
  const { from_date, to_date } = values;
  // Asks with the two dates now in the form. The button that loads is disabled while either is
  // empty or a load is running.
  const proposal = useProposal<Period, PnlSummary>({
    path: 'pnl-summary',
    asked: { from_date, to_date },
    // Ignores the current values, because a new result brings its own shares: what withResult
    // returns replaces earlier ones. The period is the one that was asked for, even if the dates
    // have been changed since.
    take: (summary, period) => change(() => withResult(readResult(summary, period), places)),
    failed: 'Failed to calculate P&L summary.',
    isOpen: props.isOpen,
    work: form.late('summary'),
  });

  const fields = useMemo(() => voucherFields(numberField), [numberField]);
  // The result is missing until a calculation has succeeded, and with it the card, the shares and
  // the totals. HavalaSheet takes the missing entries as a reason not to post.
  const { result, shares } = values;
  // Called before there is a result too, so allocated has to accept a missing one. The same call
  // yields the figures shown and the permission to save, which keeps the two in step.
  const { total, left, isEven, isReady } = allocated(result, shares);
  // Formats with the same places that the shares are worked out in, so a difference is shown as
  // finely as it is checked.
  const money = useCallback((amount: unknown) => plainInr(amount, places), [places]);
  // Colours both the difference and the allocated total, so they turn from danger to success
  // together once the division is even.
  const even = isEven ? 'success' : 'danger';
  return (
    <HavalaSheet
      {...form.sheet}
      name="P&L Havala"
      proposal={proposal}
      canSave={isReady}
      entries={
        result && (
          <>
            <ResultCard result={result} money={money} />
            <CapitalShares result={result} shares={shares} places={places} change={change} />
          </>
        )
      }
    >
      <FormSection title="Voucher Details">
        <FormFields fields={fields} {...form.fields} />
        <button
          type="button"
          className={`nv-button ${styles.load}`}
          disabled={proposal.isLoading || !from_date || !to_date}
          onClick={proposal.load}
        >
          {proposal.isLoading && <IonSpinner name="circular" aria-hidden="true" />}
          Calculate P&L
        </button>
      </FormSection>
      {result && (
        <SummaryTotals
          totals={[
            { name: 'Total Income', value: money(result.income), tone: 'success' },
            { name: 'Total Expenses', value: money(result.expense), tone: 'danger' },
            { name: 'Opening Stock', value: money(result.openingStock) },
            { name: 'Closing Stock', value: money(result.closingStock) },
            { name: `Net ${result.type}`, value: money(result.net), tone: toneOf(result) },
            { name: 'Difference', value: money(left), tone: even },
            { name: 'Total Allocated', value: money(total), tone: even },
          ]}
        />
      )}
    </HavalaSheet>
  );
}

/**
 * Only LOSS counts as danger; any other type is shown as a success.
 */
const toneOf = ({ type }: PeriodResult) => (type === 'LOSS' ? 'danger' : 'success');

/**
 * The order of the array is the order of the fields. The two dates of the period are separate from
 * the voucher's own date.
 */
function voucherFields(numberField: Field<PnlValues>): readonly Field<PnlValues>[] {
  return [
    numberField,
    { kind: 'date', key: 'from_date', label: 'From Date', required: true, width: 'half' },
    { kind: 'date', key: 'to_date', label: 'To Date', required: true, width: 'half' },
    dateField,
    remarkField,
  ];
}

interface ResultCardProps {
  result: PeriodResult;
  money: (amount: unknown) => string;
}

/**
 * States the result and which side each account will take. A profit debits the P&L account and
 * credits capital; a loss does the reverse. For a loss of 500, capital is debited and P&L credited
 * with 500. The text only explains the entry; the request is built elsewhere.
 */
function ResultCard({ result, money }: ResultCardProps) {
  const isLoss = result.type === 'LOSS';
  return (
    <FormSection title="Profit & Loss Account">
      <dl className={styles.facts}>
        <dt>Ledger Name</dt>
        <dd>{result.ledgerName}</dd>
        <dt>Result Type</dt>
        <dd>
          <Badge tone={toneOf(result)}>{`NET ${result.type} — ${money(result.net)}`}</Badge>
        </dd>
      </dl>
      <p className={styles.note} data-tone={toneOf(result)}>
        {isLoss
          ? 'Capital Account(s) will be Debited (DR); P&L Account will be Credited (CR).'
          : 'P&L Account will be Debited (DR); Capital Account(s) will be Credited (CR).'}
      </p>
    </FormSection>
  );
}

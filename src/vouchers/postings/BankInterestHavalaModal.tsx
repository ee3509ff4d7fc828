/*
 * Lets the user enter bank interest and post it as a journal voucher. The form's values are the
 * single source: useProposal merges the offered accounts into them, the fields edit them, and the
 * preview, the totals and the right to save are all worked out from them on each render. The
 * accounts and the chosen TDS account are also kept by session outside the component, so that a
 * later opening can start from them.
 */
import { useEffect, useMemo, useState } from 'react';
import { useApp } from '@/core/app-context';
import { plainInr } from '@/core/rupees';
import { useFirmSettings } from '@/core/settings';
import { Badge } from '@/shared/Badge';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import type { Field } from '@/shared/form/fields';
import { keptEntries } from '@/shared/form/kept-entries';
import { afresh } from '@/shared/form/opening';
import type { ListDialogProps } from '@/shared/list/list-description';
import type { JournalEntry } from '../journals/journal-entry';
import { interestFields } from './bank-interest-fields';
import {
  type BankInterestOptions,
  type BankInterestValues,
  bankInterestHavalaRequest,
  bankInterestKey,
  followInterestChange,
  interestAmounts,
  interestChecks,
  interestLines,
  isInterestComplete,
  type KnownAccounts,
  newBankInterest,
  noAccounts,
  withAccounts,
  withCreatedAccount,
} from './bank-interest-havala';
import styles from './Havala.module.css';
import { HavalaSheet, SummaryTotals } from './HavalaSheet';
import { dateField, remarkField, useHavala } from './use-havala';
import { useProposal } from './use-proposal';

/** Books the interest that a bank has credited or charged. */
export const BankInterestHavalaModal = afresh(BankInterestHavala);

/**
 * Lives at module level and so outlasts the dialog. The object given here is what a session starts
 * with before anything has been kept for it.
 */
const known = keptEntries<KnownAccounts>({ accounts: noAccounts, tds_acc_id: '' });

function BankInterestHavala(props: ListDialogProps<JournalEntry>) {
  const { session } = useApp();
  const { amount_decimal: places } = useFirmSettings();
  // The state initializer runs once per mount, so useHavala gets the same object on every render.
  // A plain literal would be a new object each time, and a change of session after mounting does
  // not reach the one made here.
  const [havala] = useState(() => ({
    name: 'Bank Interest Havala',
    key: bankInterestKey,
    path: 'bank-interest-havala',
    // Reads the kept entries when it is called, not when the object is made, so it sees what the
    // effect below has stored meanwhile.
    start: () => newBankInterest(known.of(session)),
    follow: followInterestChange,
    checks: interestChecks,
    request: bankInterestHavalaRequest,
  }));
  const form = useHavala(havala, props);
  const { values, change, numberField } = form;
  const { accounts, tds_acc_id, interest_type, has_tds } = values;
  // Runs after a render in which the session, the accounts or the TDS account differ from the last
  // one. Accounts created in this dialog are kept as well, because withCreatedAccount puts its
  // result into the same values.
  useEffect(() => known.keep(session, { accounts, tds_acc_id }), [session, accounts, tds_acc_id]);

  // Must follow useHavala, whose change and late it uses. Nothing is asked, because the options do
  // not depend on what the user has entered.
  const proposal = useProposal<object, BankInterestOptions>({
    path: 'bank-interest-options',
    asked: {},
    // Merges the options into the values of the moment the answer arrives, so the function form of
    // change matters: entries from before the request would otherwise come back.
    take: (options) => change((values) => withAccounts(options, values)),
    failed: 'Failed to load bank interest options.',
    isOpen: props.isOpen,
    work: form.late('accounts'),
  });

  const ledger = form.late('ledger');
  // The labels and the group for new accounts depend on the interest type, so the fields are
  // rebuilt when it changes. Typing an amount leaves the array as it is.
  const entered = useMemo(
    () =>
      interestFields(interest_type, {
        late: ledger,
        // Receives the key of the field in which the account was created, so that
        // withCreatedAccount can tell which of the lists it belongs to.
        offer: (key, account) => change((values) => withCreatedAccount(values, key, account)),
      }),
    [interest_type, ledger, change],
  );
  const fields = useMemo<readonly Field<BankInterestValues>[]>(
    () => [numberField, dateField, remarkField],
    [numberField],
  );
  // The amount serves as debit total, credit total and voucher amount alike; net and tds only add
  // lines for interest received, the latter only when has_tds is set. The voucher amount is put
  // last because SummaryTotals gives its last line the style of a total.
  const { amount, tds, net } = interestAmounts(values);
  const money = (amount: number) => plainInr(amount, places);
  const isReceived = interest_type === 'RECEIVED';
  return (
    <HavalaSheet
      {...form.sheet}
      // The form comes with the accounts, and the focus goes into it then.
      read={{ isLoading: proposal.isLoading, error: null, again: proposal.load }}
      name={havala.name}
      proposal={proposal}
      canSave={isInterestComplete(values)}
      entries={
        !proposal.isLoading && (
          <>
            <FormSection title="Interest & Account Details">
              <FormFields fields={entered} {...form.fields} />
            </FormSection>
            <JournalPreview values={values} money={money} />
          </>
        )
      }
    >
      {!proposal.isLoading && (
        <>
          <FormSection title="Voucher Details">
            <FormFields fields={fields} {...form.fields} />
          </FormSection>
          <SummaryTotals
            totals={[
              { name: 'Total Debit (DR)', value: money(amount) },
              { name: 'Total Credit (CR)', value: money(amount) },
              ...(isReceived ? [{ name: 'Net Bank Receipt', value: money(net) }] : []),
              ...(isReceived && has_tds ? [{ name: 'TDS Deducted', value: money(tds) }] : []),
              { name: 'Voucher Amount', value: money(amount) },
            ]}
          />
        </>
      )}
    </HavalaSheet>
  );
}

interface JournalPreviewProps {
  values: BankInterestValues;
  money: (amount: number) => string;
}

/**
 * Shows the lines that interestLines derives from the entered values, and a hint while there are
 * none. Side and account together form the key of a line, so one account may stand on both sides,
 * but two lines of the same side need different account texts.
 */
function JournalPreview({ values, money }: JournalPreviewProps) {
  const lines = interestLines(values);
  return (
    <FormSection title={`Journal Entry Preview (${lines.length})`}>
      {lines.length === 0 && (
        <p className={styles.none}>Fill in account and amount above to preview voucher entries.</p>
      )}
      <ul className={styles.rows} aria-label="Journal Entry Preview">
        {lines.map(({ side, account, amount }) => {
          const tone = side === 'DR' ? 'danger' : 'success';
          return (
            <li
              key={`${side} ${account}`}
              className={`${styles.row} ${styles.line}`}
              data-tone={tone}
            >
              <Badge tone={tone}>{side}</Badge>
              <span>{account}</span>
              <strong>{money(amount)}</strong>
            </li>
          );
        })}
      </ul>
    </FormSection>
  );
}

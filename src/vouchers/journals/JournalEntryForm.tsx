/*
 * Shows the sheet for a journal entry and saves it, either as a free entry whose sides must be
 * equal or as one that sets off GST balances. The mode decides the path, the checks, the body and
 * the number rule. Values live in useRecordForm; the number hooks, the loading of closing balances
 * and the line editor all write to them through that form. On saving, the checks and confirm come
 * first, then body builds the request, and a failure may lead to resend before it is reported.
 */
import { useCallback, useMemo, useState } from 'react';
import { useApp } from '@/core/app-context';
import { bookedPlaces } from '@/core/decimal';
import type { Party } from '@/core/party';
import { isUnanswered } from '@/core/request-failures';
import { useFirmSettings } from '@/core/settings';
import { confirm } from '@/shared/feedback';
import { FormColumns } from '@/shared/form/FormColumns';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import { belongsInOpenYear } from '@/shared/form/open-year';
import { afresh } from '@/shared/form/opening';
import { type RecordFormProps, useRecordForm } from '@/shared/form/record-form';
import { useCatalogue, useRecord } from '@/shared/reads';
import { useOwnNumber, useVoucherNumber } from '@/shared/voucher-number/next-number';
import { readNumbering } from '@/shared/voucher-number/voucher-number';
import { billsChanged } from '../settlement/bills-changed';
import { type EntryModeName, entryModes, journalPath, modeOfEntry } from './entry-modes';
import { useClosingLoad } from './gst-closing';
import { JournalTotals } from './JournalTotals';
import {
  entryBody,
  evenChecks,
  type JournalEntry,
  type JournalValues,
  journalCode,
  newJournalEntry,
  otherDayQuestion,
  setOffBody,
  setOffChecks,
  storedJournalEntry,
  wholeEntry,
} from './journal-entry';
import { journalFields } from './journal-fields';
import { LedgerEntries } from './LedgerEntries';
import { type LineRules, withNames } from './ledger-lines';
import { settlementQuestion } from './settlement-conflict';

interface JournalEntryFormProps extends RecordFormProps<JournalEntry> {
  /** Of a new entry; a stored one knows its own. */
  entryMode?: EntryModeName;
}

/** Enters and edits journal entries: free ones, and those that set off GST balances. */
export const JournalEntryForm = afresh(EntrySheet, (props) => props.initialData?.id);

/**
 * The form is remounted through afresh by the record's id, so the state below belongs to one
 * entry.
 */
function EntrySheet({ entryMode = 'standard', ...props }: JournalEntryFormProps) {
  const { session } = useApp();
  // Its sides must be equal, paise included.
  const places = bookedPlaces(useFirmSettings().amount_decimal);
  // Settled at the first render and then kept, so that an id turning up later cannot change the
  // path, checks or body of an open form.
  const [isNew] = useState(!props.initialData?.id);
  const newMode = entryModes[entryMode];
  // A stored entry has its opposite lines already, and is sent with all of them.
  const gst = isNew ? newMode.gst : undefined;

  // Only a new entry waits for this read, as it needs the next number to start with.
  const formData = useRecord('form-data/journal-entry', {}, isNew ? { strict: true } : {});
  // Kept stable between renders because start depends on it; a new object each time would give the
  // form a new start function each time.
  const numbering = useMemo(() => readNumbering(formData.data), [formData.data]);
  const ledgers = useCatalogue<Party>('parties');

  const start = useCallback(
    (entry: JournalEntry | undefined) =>
      entry ? storedJournalEntry(entry) : newJournalEntry(newMode, numbering),
    [newMode, numbering],
  );
  // Told apart from a first try: by then the user has given the settlements up.
  const [isResent, setResent] = useState(false);
  // The callbacks below use number and change, which are declared further down. That works because
  // they run on saving, after the render is complete; calling one during the render would fail.
  const form = useRecordForm<JournalValues, JournalEntry>(
    {
      path: isNew ? newMode.path : journalPath,
      record: wholeEntry,
      reads: isNew ? [formData] : [],
      start,
      checks: gst ? setOffChecks : evenChecks(places),
      // The question about balances of another day comes first, and a refusal there stops the save
      // before the open year is looked at.
      async confirm(values) {
        const question = otherDayQuestion(values);
        if (question && !(await confirm({ ...otherDay, message: question }))) return false;
        return belongsInOpenYear(values.trans_date, session);
      },
      // Names are filled in from the catalogue at this point, since the lines in the form may lack
      // them.
      body(values) {
        const named = { ...values, lines: withNames(values.lines, ledgers.data) };
        return gst ? setOffBody(named, gst) : entryBody(named);
      },
      // A new entry can fail over its number, a stored one over settled bills, so each has its own
      // second try. What this returns is the body to send again; a falsy result means that the
      // failure stands.
      async resend(failure, body) {
        if (isNew) return number.resend(failure, body);
        const next = await removeSettlementsAndUpdate(failure, body);
        setResent(Boolean(next));
        return next;
      },
      texts: {
        alert: 'Validation Error',
        created: newMode.created,
        updated: 'Journal Entry updated successfully!',
        failed: isResent ? 'Failed to update Journal Entry.' : 'Failed to save entry',
        unread: 'Failed to load Journal Entry form data:',
      },
      notice: 2500,
      refusal: 'notice',
      // The flag is cleared so that the next save starts as a first try again.
      onFailure(failure) {
        setResent(false);
        // Without an answer it is unknown whether the entry was booked. Only the locked lines are
        // dropped; those the user entered stay.
        if (gst && isUnanswered(failure)) {
          // These balances may be set off by now; loaded again, they tell what is left.
          change(({ lines }) => ({ lines: lines.filter(({ lockedAcc }) => !lockedAcc) }));
        }
        console.warn('Error saving entry:', failure);
      },
    },
    {
      ...props,
      // Other screens are told of the changed bills before the caller hears of the save, and
      // nobody waits for them.
      onSaved(entry, isCreate) {
        void billsChanged();
        props.onSaved?.(entry, isCreate);
      },
    },
  );
  const { id, values, change } = form;
  // A stored entry's mode is read from its record, which may not be there yet on the first
  // renders; the empty object stands in until then.
  const mode = isNew ? newMode : modeOfEntry(form.record ?? {});
  const { number: rule } = mode;
  const { series, next } = numbering;
  // Needs the form and so comes after it, though the form's resend refers back to this number.
  const number = useVoucherNumber(form, {
    path: journalPath,
    code: journalCode,
    rule,
    series,
  });
  // A stored entry keeps its number, so no next one is passed for it.
  useOwnNumber(number, values, isNew ? next : undefined);

  // For a stored or free entry gst is undefined and there are no balances to load; hence the
  // optional access to closing below.
  const closing = useClosingLoad(gst, values.trans_date, change);
  const fields = useMemo(
    () => journalFields({ series, rule, work: number }, closing),
    [series, rule, number, closing],
  );
  const remark = mode.gst?.remark ?? '';
  // A set-off need not have equal sides here, because its opposite lines are added when the body
  // is built. The object is memoised since both the editor and the totals receive it.
  const rules = useMemo<LineRules>(() => ({ isEven: !gst, remark, places }), [gst, remark, places]);
  // A named copy for display; changes still go to the form's own lines through change.
  const lines = useMemo(() => withNames(values.lines, ledgers.data), [values.lines, ledgers.data]);

  return (
    <FormSheet
      {...form.sheet}
      title={isNew ? mode.title : `Edit ${mode.noun} (${values.trans_number || `#${id}`})`}
      canSave={!closing?.isLoading}
    >
      <FormColumns leads>
        {/* The balances take the place of all lines: none must be in the editor by then. */}
        <div inert={closing?.isLoading}>
          <FormSection title="Ledger Entries">
            <LedgerEntries lines={lines} rules={rules} ledgers={ledgers} change={change} />
          </FormSection>
        </div>
        <div>
          <FormSection title="Voucher Details">
            <FormFields fields={fields} {...form.fields} />
          </FormSection>
          <JournalTotals lines={lines} rules={rules} />
        </div>
      </FormColumns>
    </FormSheet>
  );
}

const otherDay = { title: 'Closing Balances', action: 'Save', danger: true };

/** What to send once more when bills are settled with the entry; false when they are to stay so. */
async function removeSettlementsAndUpdate(failure: unknown, body: object) {
  // Gives no text when the failure has nothing to do with settlements.
  const message = settlementQuestion(
    failure,
    'Voucher has settlements. Remove settlements and update?',
  );
  // Undefined here and false on a refusal are both falsy, so in either case the caller does not
  // mark the entry as sent again.
  if (!message) return undefined;
  const question = { title: 'Voucher Has Settlements', message, action: 'Remove & Update' };
  // The same body goes out once more, with only the consent to remove the settlements added.
  return (await confirm({ ...question, danger: true })) && { ...body, remove_settlements: true };
}

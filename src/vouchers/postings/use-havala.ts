import { useCallback, useMemo } from 'react';
import { useApp } from '@/core/app-context';
import { type FinancialYearRange, getFinancialYearRange } from '@/core/financial-years';
import { confirm } from '@/shared/feedback';
import type { Field } from '@/shared/form/fields';
import { belongsInOpenYear } from '@/shared/form/open-year';
import { type RecordForm, type RecordFormState, useRecordForm } from '@/shared/form/record-form';
import type { ListDialogProps } from '@/shared/list/list-description';
import { invalidate } from '@/shared/remembered';
import { numberCheck, type VoucherNumber } from '@/shared/voucher-number/voucher-number';
import { journalPath } from '../journals/entry-modes';
import type { JournalEntry } from '../journals/journal-entry';
import { journalNumberField } from '../journals/journal-fields';
import { mayPostAgain } from './earlier-postings';
import type { HavalaValues } from './havala';
import { useHavalaSeriesNumber } from './series-number';

/** A journal that the service makes of a few entries. */
export interface Havala<Values extends HavalaValues>
  extends Pick<RecordForm<Values, JournalEntry>, 'follow' | 'checks'> {
  /** "P&L Havala" */
  name: string;
  /** Marks its series: their prefixes contain it. */
  key: string;
  /** Takes the posting, below the journal entries. */
  path: string;
  /** Its entries while the books of a year are open. */
  start: (year: FinancialYearRange) => Values;
  request: (values: Values) => object;
  /** Asked before it is posted; empty where there is nothing to ask. */
  question?: (values: Values) => string;
  /** The day since which the same may have been posted before; left out, it is posted time and again. */
  since?: (values: Values, yearStart: string) => string;
}

export interface HavalaWork<Values extends HavalaValues>
  extends RecordFormState<Values, JournalEntry> {
  numberField: Field<Values>;
}

/** The work that all postings share: their number, the posting itself, and what follows in the list. */
export function useHavala<Values extends HavalaValues>(
  { name, key, path, start, request, question, since, ...form }: Havala<Values>,
  { isOpen, onClose, list }: ListDialogProps<JournalEntry>,
): HavalaWork<Values> {
  const { session } = useApp();
  const { firms, firmId, financialYear } = session;
  const year = useMemo(
    () => getFinancialYearRange(firms, firmId, financialYear),
    [firms, firmId, financialYear],
  );
  const begin = useCallback(() => start(year), [start, year]);
  const work = useRecordForm<Values, JournalEntry>(
    {
      ...form,
      checks: [...form.checks, numberCheck],
      path: `${journalPath}/${path}`,
      start: begin,
      async confirm(values) {
        const message = question?.(values);
        const asked = { title: name, action: 'Post', danger: true };
        if (message && !(await confirm({ ...asked, message }))) return false;
        const start_date = since?.(values, year.fyStart);
        if (start_date && !(await mayPostAgain(name, key, { start_date, end_date: year.fyEnd }))) {
          return false;
        }
        return belongsInOpenYear(values.trans_date, session);
      },
      body: request,
      resend: (failure, body) => number.work.resend(failure, body),
      texts: {
        alert: 'Validation Error',
        created: `${name} posted successfully!`,
        failed: `Failed to post ${name}.`,
      },
      notice: 2500,
      closing: 450,
      refusal: 'notice',
    },
    {
      isOpen,
      onClose,
      onSaved(entry) {
        void invalidate('parties');
        list.showSaved(entry, true);
      },
    },
  );

  const { change, late } = work;
  const renumber = useCallback(
    (by: (number: VoucherNumber) => VoucherNumber) =>
      change((values) => ({ ...values, ...by(values) })),
    [change],
  );
  const number = useHavalaSeriesNumber({ change: renumber, late }, key);
  const numberField = useMemo(
    () => ({ ...journalNumberField<Values>(number), required: true }),
    [number],
  );
  return { ...work, numberField };
}

/** What further stands among the voucher details of each. */
export const dateField = {
  kind: 'date',
  key: 'trans_date',
  label: 'JV. Date',
  required: true,
  width: 'half',
} as const;

export const remarkField = {
  kind: 'long-text',
  key: 'remark',
  label: 'Narration',
  placeholder: 'Narration / Remark',
  rows: 2,
  width: 'full',
} as const;

/*
 * Opens a travel expense form from a button, built from the shared form, line card and voucher
 * number parts. The form data that is read yields the numbering, which gives a new trip its first
 * number and the number field its series. `useRecordForm` holds the values, and `useVoucherNumber`
 * changes the number within them, so it has to come after the form. The expenses are kept as lines
 * in the same values, are changed through the form's `change`, and go out in the same body as the
 * trip.
 */
import { useCallback, useMemo, useState } from 'react';
import { useApp } from '@/core/app-context';
import { today } from '@/core/dates';
import { sumDecimals, toNumber } from '@/core/decimal';
import { plainInr } from '@/core/rupees';
import { type Check, missing } from '../form/checks';
import { FormFields, FormSection } from '../form/FormFields';
import { FormSheet } from '../form/FormSheet';
import type { Field } from '../form/fields';
import { belongsInOpenYear } from '../form/open-year';
import { afresh } from '../form/opening';
import { type RecordFormProps, useRecordForm } from '../form/record-form';
import { AddLineCard } from '../lines/AddLineCard';
import { LineCardContent, LineCards, useMarkedLine } from '../lines/LineCards';
import { useRecord } from '../reads';
import { type NumberWork, useVoucherNumber } from './next-number';
import { voucherNumberField } from './number-field';
import {
  firstNumber,
  type NumberRule,
  readNumbering,
  type VoucherNumber,
  type VoucherSeries,
} from './voucher-number';

interface Expense {
  name: string;
  /**
   * Kept as text; `toNumber` and `sumDecimals` read it wherever it is counted.
   */
  amount: string;
}

/** Travel expenses: a voucher without party and tax, which no document form would carry. */
interface Trip extends VoucherNumber {
  trans_date: string;
  month: string;
  means: readonly string[];
  /**
   * Ids as text, though the options in `payers` carry numbers.
   */
  paid_by: readonly string[];
  lines: readonly Expense[];
}

const rule: NumberRule = { letters: 'TRIP', asksNext: true };
const money = (amount: unknown) => plainInr(amount, 2);
const means = ['Train', 'Bus', 'Taxi'].map((word) => ({ value: word, label: word }));
/**
 * The values run from 1 to 3. A new trip starts with '7', which is none of them, so `unlisted` has
 * a case to word: Account #7.
 */
const payers = ['Cash', 'Office card', 'Own card'].map((label, at) => ({ value: at + 1, label }));

const checks: readonly Check<Trip>[] = [
  missing('trans_date', 'Date is required.'),
  {
    message: 'At least one expense is required.',
    // True means that the check has failed and its message applies.
    fails: ({ lines }) => lines.length === 0,
  },
];

function fieldsOf(series: readonly VoucherSeries[], number: NumberWork): readonly Field<Trip>[] {
  return [
    voucherNumberField(
      { series, rule, work: number },
      { label: 'Trip No.', numberLabel: 'Trip Number', required: true, width: 'half' },
    ),
    { kind: 'date', key: 'trans_date', label: 'Date', required: true, width: 'half' },
    { kind: 'month', key: 'month', label: 'Paid with the wages of', width: 'half' },
    {
      kind: 'ticks',
      key: 'paid_by',
      label: 'Paid By',
      width: 'half',
      options: payers,
      unlisted: (id) => `Account #${id}`,
      // With nothing chosen the joined text is empty, and the fallback takes its place.
      folded: (chosen) => chosen.map(({ label }) => label).join(', ') || 'Select Accounts',
    },
    { kind: 'ticks', key: 'means', label: 'Means of Travel', width: 'full', options: means },
  ];
}

/**
 * Wrapped once, outside any component. Doing this during a render would give React a new component
 * type each time, and the form would lose its state.
 */
const TripForm = afresh(TripSheet);

function TripSheet(props: RecordFormProps<object>) {
  const { session } = useApp();
  const formData = useRecord('form-data/sales-quotation', {}, { strict: true });
  // `numbering.series` keeps its identity until other form data arrives, and the memo of the
  // fields below relies on that.
  const numbering = useMemo(() => readNumbering(formData.data), [formData.data]);
  const form = useRecordForm<Trip, object>(
    {
      path: 'transports',
      reads: [formData],
      start: () => ({
        ...firstNumber(rule, numbering),
        trans_date: today(),
        month: '',
        means: [],
        paid_by: ['7'],
        lines: [],
      }),
      checks,
      confirm: ({ trans_date }) => belongsInOpenYear(trans_date, session),
      // The number goes out twice: a trip TRIP/0001 also has TRIP/0001 as its `transport_name`.
      body: ({ lines, ...trip }) => ({ ...trip, transport_name: trip.trans_number, lines }),
      noun: 'Trip',
    },
    props,
  );
  const number = useVoucherNumber(form, {
    path: 'sales-quotations',
    code: 'SQuot',
    rule,
    series: numbering.series,
  });
  // Built anew only when the series or the number work change, not with each value entered.
  const fields = useMemo(() => fieldsOf(numbering.series, number), [numbering.series, number]);

  const { lines } = form.values;
  const [marked, mark] = useMarkedLine();
  // Positions count from 0 and the cards from 1, so the first ticket reads #1 Ticket.
  const content = useCallback(
    ({ name, amount }: Expense, position: number) => (
      <LineCardContent name={`#${position + 1} ${name}`} amount={money(amount)}>
        Without a bill
      </LineCardContent>
    ),
    [],
  );
  const { change } = form;
  // Adds and replaces alike. At a position equal to the length nothing is removed and the line is
  // appended; at an existing one it takes that line's place. Adding gives '100', and editing that
  // line once gives '110'.
  const put = (position: number, amount: number) => {
    const line = { name: 'Ticket', amount: String(amount) };
    // `toSpliced` returns a new array, so the lines held by the form are not changed in place.
    // They are taken from the values passed in, not from the render, which may be older.
    change(({ lines }) => ({ lines: lines.toSpliced(position, 1, line) }));
    mark(position);
  };
  // Depends on `change` alone, since the lines come from the current values at the time of the
  // call.
  const drop = useCallback(
    (position: number) => change(({ lines }) => ({ lines: lines.toSpliced(position, 1) })),
    [change],
  );

  return (
    <FormSheet {...form.sheet} title="New Trip">
      <FormSection title="Trip Details">
        <FormFields fields={fields} {...form.fields} />
      </FormSection>
      <FormSection title={`Expenses: ${money(sumDecimals(lines.map(({ amount }) => amount)))}`}>
        {lines.length > 0 && (
          <LineCards
            label="Expenses"
            lines={lines}
            content={content}
            marked={marked}
            onEdit={(position) => put(position, toNumber(lines[position]?.amount) + 10)}
            onDrop={drop}
          />
        )}
        <AddLineCard
          isDropdownOpen={false}
          onToggleDropdown={() => {}}
          onAddManual={() => put(lines.length, 100)}
          sourceOptions={[]}
        />
      </FormSection>
    </FormSheet>
  );
}

/**
 * The form is rendered while closed too; `isOpen` opens it, not its mounting.
 */
export default function VoucherFormSpecimen() {
  const [isOpen, setOpen] = useState(false);
  return (
    <main>
      <button type="button" className="nv-button nv-primary" onClick={() => setOpen(true)}>
        Add
      </button>
      <TripForm isOpen={isOpen} onClose={() => setOpen(false)} />
    </main>
  );
}

/*
 * Builds the fields at the head of a journal form: number, date and remark. The `closing` argument
 * decides the variant. With it, the number field drops the extra label and placeholder, and the
 * date gains a button that loads the GST closing balances; without it, the number comes from
 * `journalNumberField` and the date is a plain one. The values stay with the form, which the
 * custom date reaches through `values` and `change`.
 */
import { IonSpinner } from '@ionic/react';
import { DateInput } from '@/shared/form/controls';
import type { Field } from '@/shared/form/fields';
import { type NumberParts, voucherNumberField } from '@/shared/voucher-number/number-field';
import type { VoucherNumber } from '@/shared/voucher-number/voucher-number';
import type { ClosingLoad } from './gst-closing';
import styles from './JournalEntryForm.module.css';
import type { JournalValues } from './journal-entry';

const numberWords = { label: 'JV. No.', width: 'full' } as const;

/** The number of any journal, however it comes about. */
export function journalNumberField<Values extends VoucherNumber>(
  number: NumberParts,
): Field<Values> {
  const words = { ...numberWords, numberLabel: 'JV Number', placeholder: '0' };
  return voucherNumberField(number, words);
}

export function journalFields(
  number: NumberParts,
  closing: ClosingLoad | undefined,
): readonly Field<JournalValues>[] {
  return [
    // The service numbers what it completes itself.
    closing ? voucherNumberField(number, numberWords) : journalNumberField(number),
    closing ? dateOfBalances(closing) : { ...date, kind: 'date' },
    {
      kind: 'long-text',
      key: 'remark',
      label: 'Remark',
      placeholder: 'General remark',
      rows: 3,
      width: 'full',
    },
  ];
}

/**
 * Both date variants spread this, so key, label and width stay the same. It can stand below
 * `journalFields` because it is read only when that function runs, after the module has loaded.
 */
const date = { key: 'trans_date', label: 'JV. Date', required: true, width: 'full' } as const;

function dateOfBalances({ isLoading, load }: ClosingLoad): Field<JournalValues> {
  return {
    ...date,
    kind: 'custom',
    // The button waits for a date and for a running load to end, so a second click cannot start
    // another load beside the first. The date input itself stays open meanwhile, unless the whole
    // field is disabled.
    render: ({ id, disabled, error, values, change }) => (
      <div className={styles.date}>
        <DateInput
          id={id}
          disabled={disabled}
          aria-required
          aria-invalid={error ? true : undefined}
          value={values.trans_date}
          change={(day) => change('trans_date', day)}
        />
        <button
          type="button"
          className="nv-button"
          disabled={disabled || isLoading || !values.trans_date}
          onClick={() => void load()}
        >
          {isLoading && <IonSpinner name="circular" aria-hidden="true" />}
          Load GST Closing Balances
        </button>
      </div>
    ),
  };
}

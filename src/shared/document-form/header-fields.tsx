import { firstFilled, textOf } from '@/core/answers';
import type { DateField, Field, TextField } from '../form/fields';
import { withChosen } from '../form/options';
import {
  type NumberFieldWords,
  type NumberParts,
  voucherNumberField,
} from '../voucher-number/number-field';
import type { DocumentValues } from './document-values';
import type { DocumentLookups } from './lookups';

type HeaderField = Field<DocumentValues>;

/** The words in which a description tells the fields of its header. */

export function dateField(
  key: DateField<DocumentValues>['key'],
  label: string,
  { required = false } = {},
): HeaderField {
  return { kind: 'date', key, label, required, width: 'half' };
}

/** A date that cannot lie before the document's own. */
export function laterDateField(key: 'delivery_date' | 'due_date', label: string): HeaderField {
  return { kind: 'date', key, label, width: 'half', min: ({ trans_date }) => trans_date };
}

/** The document's number, with its series and the number within it behind a button. */
export function numberField(
  number: NumberParts,
  label: string,
  numberLabel: string,
  words: Partial<NumberFieldWords> = {},
): HeaderField {
  const buttonLabel = 'Configure prefix and number';
  const usual = { label, numberLabel, buttonLabel, required: true, width: 'half' } as const;
  return voucherNumberField(number, { ...usual, ...words });
}

/** `empty` names the choice of no class, where a document offers it. */
export function taxClassField(
  { taxClasses }: DocumentLookups,
  { empty, required = true }: { empty?: string; required?: boolean } = {},
): HeaderField {
  const classes = taxClasses.map((each) => ({
    value: textOf(each.id),
    label: firstFilled({ ...each }, ['tax_class_name', 'name', 'tax_class', 'id']),
  }));
  const options = empty === undefined ? classes : [{ value: '', label: empty }, ...classes];
  return {
    kind: 'choice',
    key: 'tax_class_id',
    label: 'Tax Class',
    required,
    width: 'half',
    placeholder: empty ?? 'Select Tax Class',
    options: ({ tax_class_id, tax_class }) =>
      withChosen(options, tax_class_id, tax_class || tax_class_id),
  };
}

export function textField(
  key: TextField<DocumentValues>['key'],
  label: string,
  { placeholder = 'Tap to Enter', required = false } = {},
): HeaderField {
  return { kind: 'text', key, label, placeholder, required, width: 'half' };
}

/** One of a few words that stand for themselves, such as DEBIT or CASH. */
export function wordField(
  key: 'memo_type' | 'itc' | 'order_type',
  label: string,
  words: readonly string[],
  { required = false } = {},
): HeaderField {
  const options = words.map((word) => ({ value: word, label: word }));
  return {
    kind: 'choice',
    key,
    label,
    required,
    width: 'half',
    // A document that was entered elsewhere may have another word.
    options: (values) => withChosen(options, values[key]),
  };
}

export function transportField({ transports }: DocumentLookups): HeaderField {
  const nobody = 'Select Transport';
  const options = transports.map(({ id, transport_name }) => ({
    value: textOf(id),
    label: textOf(transport_name) || `Transport #${id}`,
  }));
  return {
    kind: 'choice',
    key: 'transport_id',
    label: 'Transport',
    width: 'half',
    options: ({ transport_id }) =>
      withChosen([{ value: '', label: nobody }, ...options], transport_id),
  };
}

export function remarkField({ rows = 3, placeholder = 'Tap to Enter' } = {}): HeaderField {
  return {
    kind: 'long-text',
    key: 'remark',
    label: 'Remark',
    placeholder,
    rows,
    width: 'full',
  };
}

import type { Field } from '../form/fields';
import { NumberRow, type NumberRowProps } from './NumberRow';
import type { NumberWork } from './next-number';
import {
  type NumberRule,
  numberOf,
  prefixChoices,
  type VoucherNumber,
  type VoucherSeries,
} from './voucher-number';

/** What stands behind the number of a voucher in its form. */
export interface NumberParts {
  series: readonly VoucherSeries[];
  rule: NumberRule;
  work: NumberWork;
}

export interface NumberFieldWords
  extends Pick<Field<VoucherNumber>, 'label' | 'required' | 'width'>,
    Pick<NumberRowProps, 'numberLabel' | 'placeholder' | 'buttonLabel'> {}

/** The number of a voucher, with its series and the number within it behind a button. */
export function voucherNumberField<Values extends VoucherNumber & { doc_no?: string }>(
  { series, rule, work }: NumberParts,
  { label, required, width, ...words }: NumberFieldWords,
): Field<Values> {
  return {
    kind: 'custom',
    key: rule.field ?? 'trans_number',
    label,
    required,
    width,
    render: ({ id, disabled, values }) => (
      <NumberRow
        id={id}
        disabled={disabled}
        number={numberOf(values, rule)}
        prefixes={prefixChoices(values.trans_prefix, series, rule)}
        change={work.change}
        {...words}
      />
    ),
  };
}

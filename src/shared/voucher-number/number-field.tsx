import type { Field } from '../form/fields';
import { NumberRow, type NumberRowProps } from './NumberRow';
import type { NumberWork } from './next-number';
import {
  type NumberRule,
  prefixChoices,
  type VoucherNumber,
  type VoucherSeries,
} from './voucher-number';

/** What stands behind the number of a voucher in its form. */
export interface NumberParts {
  series: readonly VoucherSeries[];
  rule: NumberRule;
  /** None where the user does not choose it. */
  work: NumberWork | undefined;
}

interface NumberFieldWords
  extends Pick<Field<VoucherNumber>, 'label' | 'required' | 'width'>,
    Pick<NumberRowProps, 'numberLabel' | 'placeholder'> {}

/** The number of a voucher that is no document with lines of goods. */
export function voucherNumberField<Values extends VoucherNumber>(
  { series, rule, work }: NumberParts,
  { numberLabel, placeholder, ...field }: NumberFieldWords,
): Field<Values> {
  return {
    kind: 'custom',
    key: 'trans_number',
    ...field,
    render: ({ id, disabled, values }) => (
      <NumberRow
        id={id}
        disabled={disabled}
        number={values}
        prefixes={prefixChoices(values.trans_prefix, series, rule)}
        numberLabel={numberLabel}
        placeholder={placeholder}
        buttonLabel="Edit series or number"
        change={work?.change}
      />
    ),
  };
}

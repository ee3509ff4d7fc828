import { type CustomField, type TextField, told } from '../form/fields';
import type { SearchableSelectOption } from './options';
import { SearchableSelect } from './SearchableSelect';

export interface PickerField<Values> extends CustomField<Values> {
  options: PickerOptions<Values>;
  /** The name of a chosen record that is not among the options, or not yet. */
  chosenName?: ((values: Values) => string) | undefined;
}

type PickerOptions<Values> =
  readonly SearchableSelectOption[] | ((values: Values) => readonly SearchableSelectOption[]);

interface PickerFieldWords<Values> extends Omit<CustomField<Values>, 'kind' | 'key' | 'render'> {
  key: TextField<Values>['key'];
  options: PickerOptions<Values>;
  /** What choosing none in particular means: "All Parties". Left out, one must be chosen. */
  all?: string;
  /** Shown while nothing is chosen, where that says something else. */
  placeholder?: string;
  /** Heads the list in place of the label. */
  listTitle?: string;
  chosenName?: PickerField<Values>['chosenName'];
}

/** A field for filters: one record out of many, or all of them. It holds the id as text. */
export function pickerField<Values extends object>({
  key,
  options,
  all,
  placeholder = all,
  listTitle,
  chosenName,
  ...field
}: PickerFieldWords<Values>): PickerField<Values> {
  return {
    ...field,
    kind: 'custom',
    key,
    options,
    chosenName,
    render: ({ id, values, disabled, read, change }) => {
      const choices = told(options, values);
      return (
        <SearchableSelect
          id={id}
          headerTitle={listTitle ?? field.label}
          placeholder={placeholder}
          options={choices}
          // With choices here, it is another list that could not be read.
          read={read && { ...read, error: choices.length > 0 ? null : read.error }}
          value={String(values[key] ?? '')}
          selectedLabel={chosenName?.(values)}
          disabled={disabled}
          clearable={all !== undefined}
          clearLabel={all}
          onSelect={(id) => change(key, id as Values[typeof key])}
        />
      );
    },
  };
}

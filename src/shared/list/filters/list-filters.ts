import { formatDate } from '@/core/dates';
import type { ChoiceLists, Choices } from '../../choice-lists';
import { type Field, told } from '../../form/fields';
import type { SearchableSelectOption } from '../../picker/options';
import type { PickerField } from '../../picker/picker-field';
import type { ListFilterValues } from '../list-description';

/**
 * The filters of a list, as fields of a sheet. Their keys are the names under which the values go to
 * the service. Two dates named `start_date` and `end_date` are one period.
 */
export interface ListFilters {
  /** Heads the sheet: "Filter GST Payments". */
  title: string;
  sections(lists: Choices): readonly FilterSection[];
  /** What the fields choose from. Read when the sheet is first opened. */
  lists?: ChoiceLists;
  /** A choice that also stands above the rows, where each of its options loads at once. */
  aboveRows?: string;
  /** In place of "Apply" and "Clear All Filters". */
  texts?: { apply?: string; clear?: string };
}

export interface FilterSection {
  title: string;
  fields: readonly FilterField[];
}

export type FilterField = Field<ListFilterValues> | PickerField<ListFilterValues>;

/** A filter that is set, in words, and the values that go with it. */
export interface FilterInUse {
  text: string;
  keys: readonly string[];
}

const period = ['start_date', 'end_date'] as const;

/** The period, as most lists of vouchers have it. */
export const dateRange: FilterSection = {
  title: 'Date Range',
  fields: [
    { kind: 'date', key: 'start_date', label: 'From Date' },
    { kind: 'date', key: 'end_date', label: 'To Date' },
  ],
};

export function countSet(values: ListFilterValues): number {
  return Object.values(values).filter((value) => value.trim()).length;
}

/** What is filtered by, in the order of the fields. */
export function filtersInUse(
  fields: readonly FilterField[],
  values: ListFilterValues,
): readonly FilterInUse[] {
  const [start, end] = period.map((key) => values[key]);
  return fields.flatMap((field): FilterInUse[] => {
    const value = values[field.key]?.trim();
    if (field.key === 'start_date' && (start || end)) {
      const text = `${formatDate(start, 'Start')} - ${formatDate(end, 'End')}`;
      return [{ text, keys: period }];
    }
    if (!value || field.key === 'end_date') return [];
    return [{ text: wordsOf(field, value, values), keys: [field.key] }];
  });
}

/** Only ids and codes are sent and kept; people read the option that stands for them. */
function wordsOf(field: FilterField, value: string, values: ListFilterValues): string {
  if (!('options' in field)) {
    return `${field.label}: ${field.kind === 'date' ? formatDate(value) : value}`;
  }
  const chosen = optionsOf(field, values).find((option) => String(option.value) === value);
  const nameElsewhere = 'chosenName' in field ? field.chosenName?.(values) : undefined;
  return chosen?.label ?? nameElsewhere ?? value;
}

export function optionsOf(
  field: FilterField,
  values: ListFilterValues,
): readonly SearchableSelectOption[] {
  if (!('options' in field)) return [];
  return told<ListFilterValues, readonly SearchableSelectOption[]>(field.options, values);
}

export function without(values: ListFilterValues, keys: readonly string[]): ListFilterValues {
  return Object.fromEntries(Object.entries(values).filter(([key]) => !keys.includes(key)));
}

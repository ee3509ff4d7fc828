import { textOf } from '@/core/answers';

/** Choices are kept like every list among the settings. */
export { parseSettingList as parseOptionList } from '@/core/settings';

/** Code to name, in the order in which the names are offered. */
export type Labels = Readonly<Record<string, string>>;

export interface CodeOption {
  value: string;
  label: string;
}

export function optionsOf(labels: Labels): CodeOption[] {
  return Object.entries(labels).map(([value, label]) => ({ value, label }));
}

/** The row to start a choice on: the wanted one, else the default, else the first. */
export function pickDefaultId(
  rows: readonly { id?: unknown; is_default?: unknown }[] | null | undefined,
  wantedId?: unknown,
): string {
  const list = rows ?? [];
  const wanted = textOf(wantedId);
  const row =
    list.find(({ id }) => wanted && textOf(id) === wanted) ??
    list.find(({ is_default }) => Number(is_default) === 1) ??
    list[0];
  return textOf(row?.id);
}

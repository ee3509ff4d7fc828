import { textOf } from '@/core/answers';

/** Code to name, in the order in which the names are offered. */
export type Labels = Readonly<Record<string, string>>;

export interface CodeOption {
  value: string;
  label: string;
}

export function optionsOf(labels: Labels): CodeOption[] {
  return Object.entries(labels).map(([value, label]) => ({ value, label }));
}

/** A list of choices as the service keeps it: a list, or one text with commas. */
export function parseOptionList(value: unknown): string[] {
  const parts = typeof value === 'string' ? value.split(',') : Array.isArray(value) ? value : [];
  return parts.map(textOf).filter(Boolean);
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

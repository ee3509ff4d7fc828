import type { Option } from './fields';

/**
 * The options with the chosen value among them. A record may hold an id that its list has lost, or
 * not sent yet: it is shown all the same, and survives the next save.
 */
export function withChosen(
  options: readonly Option[],
  value: string | number,
  label?: string,
): readonly Option[] {
  const text = String(value);
  if (!text || options.some((option) => String(option.value) === text)) return options;
  const first = options[0]?.value === '' ? 1 : 0;
  return [...options.slice(0, first), { value, label: label || text }, ...options.slice(first)];
}

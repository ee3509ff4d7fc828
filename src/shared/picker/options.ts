import { comparable, finding } from '@/core/typed-text';

/** One choice of a picker. The value is handed back as text, whatever it came as. */
export interface SearchableSelectOption {
  value: string | number;
  label: string;
  /** Shown as a chip before the label: a party's or a product's code. */
  code?: string;
  sublabel?: string;
  badge?: string;
  /** Not shown, or not by itself, and found all the same: a code that the label leaves out. */
  alias?: string;
}

/** The options that hold the text in any of theirs, in the caller's order. */
export function searchOptions<Option extends SearchableSelectOption>(
  options: readonly Option[],
  search: string,
): readonly Option[] {
  if (!search.trim()) return options;
  const isFound = finding(search);
  return options.filter(({ label, code, sublabel, badge, alias }) =>
    isFound([label, code, sublabel, badge, alias]),
  );
}

/**
 * Of several that hold the text, the one that is meant: 101, where 1010 stands first, and else the first with a word
 * that begins so. Who types "rent" does not mean the current account.
 */
export function meantOption<Option extends SearchableSelectOption>(
  options: readonly Option[],
  search: string,
): Option | undefined {
  const sought = comparable(search.trim());
  if (!sought) return undefined;
  const byName = (fits: (name: string) => boolean) =>
    options.find(({ label, code, alias }) =>
      [code, alias, label].some((name = '') => fits(comparable(name.trim()))),
    );
  return byName((name) => name === sought) ?? byName((name) => ` ${name}`.includes(` ${sought}`));
}

export function selectedOption<Option extends SearchableSelectOption>(
  options: readonly Option[],
  value: string | number | null | undefined,
): Option | undefined {
  if (value === null || value === undefined || value === '') return undefined;
  const text = String(value);
  return options.find((option) => String(option.value) === text);
}

export function avatarLetters({ code, label }: SearchableSelectOption): string {
  const letters = (code || label).replace(/[^\p{L}\p{M}\p{N}]/gu, '');
  return letters.slice(0, 2).toUpperCase() || 'IT';
}

/** One choice of a picker. The value is handed back as text, whatever it came as. */
export interface SearchableSelectOption {
  value: string | number;
  label: string;
  /** Shown as a chip before the label: a party's or a product's code. */
  code?: string;
  sublabel?: string;
  badge?: string;
}

/** The options that hold the text in any of their four texts, in the caller's order. */
export function searchOptions<Option extends SearchableSelectOption>(
  options: readonly Option[],
  search: string,
): readonly Option[] {
  const text = search.trim().toLowerCase();
  if (!text) return options;
  return options.filter(({ label, code, sublabel, badge }) =>
    [label, code, sublabel, badge].some((part) => part?.toLowerCase().includes(text)),
  );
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

import { textOf } from '@/core/answers';
import { parseSettingList } from '@/core/settings';
import { missing } from '../form/checks';
import type { RecordForm } from '../form/record-form';
import type { TermEntry, TermSide } from './document-terms';

export const termSides: readonly TermSide[] = ['Sales', 'Purchase'];

export interface TermValues {
  title: string;
  conditions: string;
  sides: readonly TermSide[];
  isDefault: string;
}

/** The sides that a term names, in whatever order and form; none when it names none. */
function sidesOf(term: TermEntry | undefined): TermSide[] | undefined {
  const named = parseSettingList(term?.type);
  const sides = termSides.filter((side) => named.includes(side));
  return sides.length > 0 ? sides : undefined;
}

/** How a term of the firm's list is edited; a new one starts with the sides of its opener. */
export function termForm(defaultTypes: readonly TermSide[]): RecordForm<TermValues, TermEntry> {
  return {
    path: 'terms',
    listsAll: true,
    start: (term) => ({
      title: textOf(term?.title),
      conditions: textOf(term?.conditions),
      sides: sidesOf(term) ?? (defaultTypes.length > 0 ? defaultTypes : ['Sales']),
      isDefault: textOf(term?.is_default) === '1' ? '1' : '0',
    }),
    checks: [
      missing('title', 'Title is required.'),
      missing('conditions', 'Conditions is required.'),
      {
        key: 'sides',
        message: 'At least one Type is required.',
        fails: ({ sides }) => sides.length === 0,
      },
    ],
    body: ({ title, conditions, sides, isDefault }, id) => ({
      ...(id && { id: Number(id) }),
      title: title.trim(),
      conditions: conditions.trim(),
      type: termSides.filter((side) => sides.includes(side)).join(','),
      is_default: Number(isDefault),
    }),
    texts: {
      alert: 'Validation',
      created: 'Term created successfully!',
      updated: 'Term updated successfully!',
      failed: 'Failed to save Term. Please try again.',
    },
    notice: 1500,
    closing: 500,
  };
}

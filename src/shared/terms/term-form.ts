/*
 * Describes the form of a term: how an entry becomes form values, which fields show them, what
 * must be filled in, and how the values become the body of a save. The modal is built from this
 * one description. Sides are a list within the form but one text joined by commas in the body.
 */
import { textOf } from '@/core/answers';
import { parseSettingList } from '@/core/settings';
import { missing } from '../form/checks';
import { type MasterForm, masterForm } from '../form/master-form';
import type { TermEntry, TermSide } from './document-terms';

/**
 * Its order is that of the ticks, of the values at the start and of the text that is sent.
 */
const termSides: readonly TermSide[] = ['Sales', 'Purchase'];

/**
 * What the fields edit. `isDefault` is the text "0" or "1", as the segment's options are, and
 * becomes a number only in the body.
 */
interface TermValues {
  title: string;
  conditions: string;
  sides: readonly TermSide[];
  isDefault: string;
}

/** The sides that a term names, in whatever order and form. */
function sidesOf(term: TermEntry | undefined): readonly TermSide[] {
  // Filtering the known sides, not the named ones, drops unknown names and doubles and gives a
  // fixed order: a list of Purchase and Sales becomes Sales, Purchase.
  const named = parseSettingList(term?.type);
  const sides = termSides.filter((side) => named.includes(side));
  // A new term, or one that names no known side, starts with Sales.
  return sides.length > 0 ? sides : ['Sales'];
}

export const termForm: MasterForm<TermValues, TermEntry> = {
  noun: 'Term',
  path: 'terms',
  name: 'title',
  // There is no term when one is being added, hence empty texts. Both 1 and "1" count as a default
  // term, anything else as none.
  start: (term) => ({
    title: textOf(term?.title),
    conditions: textOf(term?.conditions),
    sides: sidesOf(term),
    isDefault: textOf(term?.is_default) === '1' ? '1' : '0',
  }),
  sections: () => [
    {
      title: 'Term & Condition Details',
      fields: [
        {
          kind: 'text',
          key: 'title',
          label: 'Title',
          required: true,
          placeholder: 'Tap to Enter',
          width: 'full',
        },
        {
          kind: 'long-text',
          key: 'conditions',
          label: 'Conditions',
          required: true,
          rows: 3,
          placeholder: 'Enter terms and conditions text...',
          width: 'full',
        },
        {
          kind: 'ticks',
          key: 'sides',
          label: 'Applicable Type',
          required: true,
          width: 'half',
          options: termSides.map((side) => ({ value: side, label: side })),
        },
        {
          kind: 'segment',
          key: 'isDefault',
          label: 'Is Default',
          width: 'half',
          options: [
            { value: '0', label: 'No' },
            { value: '1', label: 'Yes' },
          ],
        },
      ],
    },
  ],
  checks: [
    missing('title', 'Title is required.'),
    missing('conditions', 'Conditions is required.'),
    {
      key: 'sides',
      message: 'At least one Type is required.',
      // The start always sets a side, but the user can untick it.
      fails: ({ sides }) => sides.length === 0,
    },
  ],
  // Without an id the key is left out altogether; the id "4" is sent as the number 4. Title and
  // conditions lose their outer blanks.
  body: ({ title, conditions, sides, isDefault }, id) => ({
    ...(id && { id: Number(id) }),
    title: title.trim(),
    conditions: conditions.trim(),
    type: termSides.filter((side) => sides.includes(side)).join(','),
    is_default: Number(isDefault),
  }),
};

/** Adds a term to the firm's list, or changes one. */
export const TermFormModal = masterForm(termForm);

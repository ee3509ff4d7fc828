/*
 * Describes the unit master: a form for the code and the name of a unit, and a list that marks
 * units as system or custom. Who created a unit decides which it is, and `locked` is given the
 * same test as the badge. The form's text comes from `start` and goes out through `body`.
 */
import { textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import type { Unit } from '@/core/product';
import type { RecordId } from '@/core/record-id';
import { missing } from '@/shared/form/checks';
import { type MasterForm, masterForm } from '@/shared/form/master-form';
import { listScreen } from '@/shared/list/ListScreen';
import type { ListDescription } from '@/shared/list/list-description';
import { locked } from './locked';

interface UnitRecord extends Unit {
  /** 0 for the units of the system. */
  created_by?: RecordId | null;
  created_at?: string | null;
}

/**
 * `unit_name` holds what the screen calls Unit Code, such as PCS, and `description` what it calls
 * Unit Name, such as Pieces. Mixing them up would swap the two on screen.
 */
interface UnitEntries {
  unit_name: string;
  description: string;
}

export const unitForm: MasterForm<UnitEntries, UnitRecord> = {
  noun: 'Unit',
  path: 'units',
  name: 'unit_name',
  start: (unit) => ({
    unit_name: textOf(unit?.unit_name),
    description: textOf(unit?.description),
  }),
  sections: () => [
    {
      title: 'Unit Information',
      fields: [
        {
          kind: 'text',
          key: 'unit_name',
          label: 'Unit Code',
          required: true,
          placeholder: 'e.g. PCS, KGS, BOX',
        },
        {
          kind: 'text',
          key: 'description',
          label: 'Unit Name',
          required: true,
          placeholder: 'e.g. Pieces, Kilograms',
        },
      ],
    },
  ],
  checks: [
    missing('unit_name', 'Unit Code is required.'),
    missing('description', 'Unit Name is required.'),
  ],
  // The one description is sent under two keys, `description` and `unit_desc`, and is trimmed
  // beforehand so that both get the same text.
  body: (entries, id) => {
    const description = entries.description.trim();
    return {
      ...(id && { id: Number(id) }),
      unit_name: entries.unit_name.trim(),
      description,
      unit_desc: description,
    };
  },
};

/**
 * Compares as text, so 0 and '0' both count. A plain test for a falsy value would also take units
 * with no creator for system units.
 */
function isSystemUnit({ created_by }: UnitRecord): boolean {
  return textOf(created_by) === '0';
}

const UnitMasterForm = masterForm(unitForm);

export const unitList: ListDescription<UnitRecord> = {
  title: 'Unit Master',
  moduleCode: 'unit_master',
  noun: 'unit',
  searchPlaceholder: 'Search unit code or name...',
  noticeDuration: 1800,
  texts: {
    deleteQuestion: ({ unit_name, description }) =>
      `Are you sure you want to delete unit "${textOf(unit_name)}" (${textOf(description)})?`,
  },
  path: 'units',
  row(unit) {
    const { unit_name, description, created_by, created_at } = unit;
    const isSystem = isSystemUnit(unit);
    // Creator 7 gives 'User #7', and an empty creator gives '', which the details show as '-'. For
    // a system unit this would read 'User #0', so the details ask `isSystem` first.
    const creator = textOf(created_by) && `User #${created_by}`;
    return {
      title: textOf(unit_name),
      subtitle: textOf(description) || 'Unit of measurement',
      date: formatDate(created_at, ''),
      badge: isSystem ? 'System' : 'Custom',
      badgeColor: isSystem ? 'medium' : 'primary',
      details: [
        { label: 'Unit Code', value: textOf(unit_name) },
        { label: 'Unit Name', value: textOf(description) || '-' },
        { label: 'Created By', value: isSystem ? 'System (Default)' : creator || '-' },
      ],
    };
  },
  ...locked(isSystemUnit, 'Not Allowed', 'System unit'),
  form: UnitMasterForm,
};

const UnitMasterList = listScreen(unitList);
export default UnitMasterList;

/*
 * Describes the account groups as a form and as a list, and joins the two into a screen. Groups
 * form a tree through `under_group_id`, and most of the care goes to those at its top: their
 * missing parent has to survive editing, although a new group must name one. `start` notes that
 * case in `top`, the check reads it, and `body` sends it back. Groups of the system are told apart
 * by one test, which serves both the display and the locks.
 */
import { textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import { blankIfZeroId } from '@/core/lookups/form-values';
import type { RecordId } from '@/core/record-id';
import { missing } from '@/shared/form/checks';
import { type MasterForm, masterForm } from '@/shared/form/master-form';
import { listScreen } from '@/shared/list/ListScreen';
import type { ListDescription } from '@/shared/list/list-description';
import { locked } from './locked';

/** A group in which ledgers are classed. */
interface AccountGroupRecord {
  id: RecordId;
  name?: string | null;
  /**
   * The parent; null, zero or absent for a group at the top.
   */
  under_group_id?: RecordId | null;
  seq?: number | string | null;
  nature?: string | null;
  group_code?: string | null;
  /** The statement in which it stands. */
  bs_type_name?: string | null;
  /** 1 for the groups of the system. */
  is_default?: number | string | null;
  created_by?: RecordId | null;
  created_at?: string | null;
}

interface GroupEntries {
  name: string;
  under_group_id: string;
  /** What a group that stands under none has stored in place of its parent. */
  top?: AccountGroupRecord['under_group_id'];
  seq: string;
}

export const groupForm: MasterForm<GroupEntries, AccountGroupRecord, 'groups'> = {
  noun: 'Group',
  path: 'groups',
  name: 'name',
  // Three cases come out of this. A new group gets no `top`, a group with a parent gets none
  // either, and a stored group without a parent keeps what it had: 0 stays 0, while null or an
  // absent value becomes null. An undefined `top` thus means that a parent is required.
  start(group) {
    const under_group_id = blankIfZeroId(group?.under_group_id);
    return {
      name: textOf(group?.name),
      under_group_id,
      ...(group && !under_group_id && { top: group.under_group_id ?? null }),
      seq: textOf(group?.seq),
    };
  },
  lists: {
    groups: {
      path: 'groups',
      names: ['name'],
      noun: 'Group',
      unread: 'Failed to load parent groups:',
    },
  },
  sections: ({ groups }) => [
    {
      title: 'Group Information',
      fields: [
        {
          kind: 'text',
          key: 'name',
          label: 'Group Name',
          required: true,
          placeholder: 'Tap to Enter',
        },
        {
          kind: 'choice',
          key: 'under_group_id',
          label: 'Parent Group',
          required: true,
          placeholder: groups.isLoading ? 'Loading groups...' : 'Select Group',
          // The group itself is among them: one at the top stands under its own name.
          options: ({ under_group_id }) => groups.options(under_group_id),
        },
        {
          kind: 'number',
          key: 'seq',
          label: 'Sequence No.',
          placeholder: 'Sequence No.',
          places: 0,
          staysEmpty: true,
        },
      ],
    },
  ],
  checks: [
    missing('name', 'Group Name is required.'),
    {
      key: 'under_group_id',
      // Compares with undefined, not for truth, because 0 and null are valid values of `top`. A
      // group that had a parent fails when the choice is emptied; one from the top passes.
      fails: ({ under_group_id, top }) => !under_group_id && top === undefined,
      message: 'Parent Group is required.',
    },
  ],
  // A chosen parent wins over `top`, so a group can be moved down from the top: '12' goes out as
  // 12 even if `top` is 0. A blank sequence is sent as null, since `Number('')` would turn it into
  // a real 0.
  body: ({ name, under_group_id, top, seq }, id) => ({
    ...(id && { id: Number(id) }),
    name: name.trim(),
    under_group_id: under_group_id ? Number(under_group_id) : top,
    seq: seq.trim() ? Number(seq) : null,
  }),
  texts: {
    created: 'Account Group created successfully!',
    updated: 'Account Group updated successfully!',
  },
};

/**
 * Decides the badge, the creator shown and the locks alike, so that they cannot disagree.
 */
function isSystemGroup({ is_default }: AccountGroupRecord): boolean {
  return textOf(is_default) === '1';
}

/**
 * Built before `groupList`, which needs it while the module loads.
 */
const GroupMasterForm = masterForm(groupForm);

export const groupList: ListDescription<AccountGroupRecord> = {
  title: 'Group Master',
  moduleCode: 'group_master',
  noun: 'account group',
  searchPlaceholder: 'Search group name or nature...',
  noticeDuration: 1800,
  texts: {
    deleteQuestion: ({ name }) => `Are you sure you want to delete group "${textOf(name)}"?`,
    deleted: 'Account group deleted successfully!',
    loadFailed: 'Failed to load groups:',
  },
  path: 'groups',
  removePath: 'resource/groups',
  row(group) {
    const isSystem = isSystemGroup(group);
    const nature = textOf(group.nature);
    // An empty creator stays empty text, so the details can fall back to a dash instead of showing
    // 'User #' without a number. A `created_by` of 5 gives 'User #5'.
    const creator = textOf(group.created_by) && `User #${group.created_by}`;
    // The badge names the system first, then the nature, then 'Custom'. In the details a sequence
    // of 0 shows as a dash, just like a missing one, and a system group hides its stored creator
    // behind 'System'.
    return {
      title: textOf(group.name),
      subtitle: `${nature || 'General'} • Code: ${textOf(group.group_code) || '-'}`,
      date: formatDate(group.created_at, ''),
      badge: isSystem ? 'System' : nature || 'Custom',
      badgeColor: isSystem ? 'medium' : 'primary',
      details: [
        { label: 'Nature', value: nature || '-' },
        { label: 'Statement', value: textOf(group.bs_type_name) || '-' },
        { label: 'Seq', value: blankIfZeroId(group.seq) || '-' },
        { label: 'Created By', value: isSystem ? 'System' : creator || '-' },
      ],
    };
  },
  ...locked(isSystemGroup, 'Not Allowed', 'System group'),
  form: GroupMasterForm,
};

const GroupMasterList = listScreen(groupList);
export default GroupMasterList;

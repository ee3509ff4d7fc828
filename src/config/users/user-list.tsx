/*
 * Describes the list of users for the shared list screen: its tabs, row texts, form and questions,
 * and which actions are offered on a record. The offers depend on who is looking, so the component
 * builds the description from the session's user id and hands it to the screen. One rule opens a
 * record for editing and password resets, a stricter one for deletion and status changes. Requests
 * take the id of the record, while the texts around them take its name.
 */
import {
  banOutline,
  checkmarkCircleOutline,
  keyOutline,
  shieldCheckmarkOutline,
} from 'ionicons/icons';
import { useMemo } from 'react';
import { textOf } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { useApp } from '@/core/app-context';
import { formatDate } from '@/core/dates';
import { recordOf } from '@/core/json';
import { recordPath, sameId } from '@/core/record-id';
import type { BadgeTone } from '@/shared/Badge';
import { roleLabel } from '@/shared/code-tables/users';
import { ListScreen } from '@/shared/list/ListScreen';
import type { ListDescription, RecordQuestion } from '@/shared/list/list-description';
import { defaultUserPassword } from './default-password';
import { UserForm } from './UserForm';
import { admin, isActive, isOwner, superAdmin, type User } from './user-record';

/** Everybody who may sign in, as the user with this id sees them. */
export function userList(userId: number): ListDescription<User> {
  // An id of 0 or below matches no row, so as long as no user is known, no record counts as one's
  // own and owners stay closed.
  const isSelf = ({ id }: User) => userId > 0 && sameId(id, userId);
  /** Only owners change their own account. */
  const isOpen = (user: User) => !isOwner(user) || isSelf(user);
  // Guards deletion as well as both status changes. The role may come as a number or a text:
  // textOf turns -1 into '-1' before the comparison.
  const canLeave = (user: User) =>
    !isOwner(user) && !isSelf(user) && textOf(user.emp_role) !== superAdmin;
  return {
    title: 'Users & Permissions',
    moduleCode: 'user',
    noun: 'user',
    searchPlaceholder: 'Search name, code, contact...',
    noticeDuration: 1800,
    texts: {
      deleteQuestion: (user) => `Are you sure you want to delete user "${nameOf(user)}"?`,
    },
    path: 'users',
    tabs: [
      { value: '1', label: 'Active', params: { is_active: 1 } },
      { value: '0', label: 'Inactive', params: { is_active: 0 } },
    ],
    row: userRow,
    permission: 'userMaster',
    refusedAdd: {
      title: 'Access Restricted',
      message: 'You do not have permission to add users.',
    },
    form: UserForm,
    canEdit: isOpen,
    canDelete: canLeave,
    removeRefusal: { refusedTitle: 'Cannot Delete User' },
    actions: [
      {
        text: 'User Permissions',
        icon: shieldCheckmarkOutline,
        permission: 'permission',
        right: 'read',
        run: ({ id }, list) => list.goTo(`/users/permissions?userId=${encodeURIComponent(id)}`),
      },
      {
        text: 'Deactivate User',
        icon: banOutline,
        right: 'modify',
        // isActive counts a missing is_active as active, so a record that may leave is offered
        // exactly one of the two status actions.
        when: (user) => isActive(user) && canLeave(user),
        question: { ...statusChange(0, 'deactivate'), action: 'Deactivate', danger: true },
      },
      {
        text: 'Activate User',
        icon: checkmarkCircleOutline,
        right: 'modify',
        when: (user) => !isActive(user) && canLeave(user),
        question: { ...statusChange(1, 'activate'), action: 'Activate' },
      },
      {
        text: 'Reset Password',
        icon: keyOutline,
        right: 'modify',
        when: isOpen,
        question: passwordReset,
      },
    ],
  };
}

const nameOf = ({ emp_name }: User) => textOf(emp_name);

/**
 * The button's label is left to the caller. The verb is used twice: 'deactivate' stands in the
 * question, and with a "d" after it in "User deactivated successfully!".
 */
function statusChange(
  is_active: 0 | 1,
  action: 'activate' | 'deactivate',
): Omit<RecordQuestion<User>, 'action'> {
  return {
    title: 'Confirm Status Change',
    message: (user) => `Are you sure you want to ${action} user "${nameOf(user)}"?`,
    request: ({ id }) => apiClient.put(`${recordPath('users', id)}/status`, { is_active }),
    done: `User ${action}d successfully!`,
    failed: 'Failed to update user status.',
    refusedTitle: 'Status Update Failed',
    log: 'Failed to update user status:',
  };
}

const passwordReset: RecordQuestion<User> = {
  title: 'Reset Password',
  message: (user) => `Reset password for "${nameOf(user)}" to default password?`,
  action: 'Reset Password',
  request: ({ id }) => apiClient.post(`${recordPath('users', id)}/reset-password`, {}),
  // Somebody has to write it down.
  doneTitle: 'Password Reset',
  // The password named in the answer's data goes before defaultUserPassword. If both are blank,
  // the text speaks of "the default password" without quoting one.
  done(answer, user) {
    const { default_password } = recordOf(recordOf(answer).data);
    const password = textOf(default_password) || defaultUserPassword;
    const told = password ? `"${password}"` : 'the default password';
    return `Password for ${nameOf(user)} has been reset to ${told}. The user must change it at next login.`;
  },
  failed: 'Failed to reset user password.',
  refusedTitle: 'Reset Failed',
  log: 'Failed to reset user password:',
  keepsList: true,
};

function userRow(user: User): ReturnType<ListDescription<User>['row']> {
  const role = roleLabel(textOf(user.emp_role));
  // A user without a code is told apart by the id: id 12 gives "ID #12".
  const code = textOf(user.emp_code) || `ID #${user.id}`;
  const contact = textOf(user.emp_contact);
  const address = textOf(user.emp_address);
  const email = textOf(user.emp_email);
  // Blank parts drop out of the subtitle, so no separator is left hanging, whereas the details
  // keep a Contact line with "-". The badge names an owner before it looks at the status.
  return {
    title: `${nameOf(user)} (${code})`,
    subtitle: [`Role: ${role}`, contact && `Contact: ${contact}`, address]
      .filter(Boolean)
      .join(' • '),
    amount: role,
    date: formatDate(user.created_at, ''),
    badge: isOwner(user) ? 'Owner' : isActive(user) ? role : 'Inactive',
    badgeColor: toneOf(user),
    details: [
      { label: 'Code', value: code },
      { label: 'Role', value: isOwner(user) ? `${role} (Owner)` : role },
      { label: 'Status', value: isActive(user) ? 'Active' : 'Inactive' },
      { label: 'Contact', value: contact || '-' },
      ...(address ? [{ label: 'Address', value: address }] : []),
      ...(email ? [{ label: 'Email', value: email }] : []),
    ],
  };
}

const toneOfRole: Readonly<Record<string, BadgeTone>> = {
  [superAdmin]: 'danger',
  [admin]: 'warning',
};

function toneOf(user: User): BadgeTone {
  // Inactivity decides before ownership here, so an inactive owner has the badge text "Owner" in
  // the medium tone.
  if (!isActive(user)) return 'medium';
  if (isOwner(user)) return 'success';
  // Roles without an entry of their own, such as '5', are primary.
  return toneOfRole[textOf(user.emp_role)] ?? 'primary';
}

export default function UserList() {
  const { session } = useApp();
  // Keeps the same description between renders until another user's id arrives.
  const list = useMemo(() => userList(session.userId), [session.userId]);
  return <ListScreen list={list} />;
}

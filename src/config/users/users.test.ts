/*
 * Checks the parts around one user record: how stored firms are read, what the form refuses and
 * sends, and which actions the list offers. The form tests start from the form's own entries, lay
 * the same filled fields over them, and then the changes of the single case.
 */
import { expect, test } from 'vitest';
import { allFailures } from '@/shared/form/checks';
import { userForm, withFirmsOfOwner } from './user-form';
import { userList } from './user-list';
import { firmIdsOf, type User } from './user-record';

const firms = [
  { value: '3', label: 'Surat' },
  { value: '5', label: 'Mumbai' },
];
const filled = { emp_name: 'ravi', emp_contact: '98', emp_alt_contact: '99', firms };

const entriesOf = (user: User | undefined, changes = {}) => ({
  ...userForm.start(user),
  ...filled,
  ...changes,
});

// A text that starts with "[" is parsed, another is split at its commas and loses blank parts. In
// a list, firm_id goes before id, and null is dropped. The bare number 4 is neither text nor list,
// so it names no firm.
test.each([
  ['[3,5]', ['3', '5']],
  ['3, 5,', ['3', '5']],
  [
    [{ firm_id: 3 }, { id: 5 }, 7, null],
    ['3', '5', '7'],
  ],
  [4, []],
])('firms stored as %j', (firm_access, ids) => {
  expect(firmIdsOf({ firm_access })).toEqual(ids);
  // firms is read only where firm_access is null or undefined, so the same values must give the
  // same ids there.
  expect(firmIdsOf({ firms: firm_access })).toEqual(ids);
});

test.each([
  ['abc123', []],
  ['abcdef', ['Password must be at least 6 characters with both letters and numbers.']],
  ['  ', []],
])('the password "%s" of a new user', (password, refusals) => {
  // A firm is chosen so that the password alone can cause a refusal. One made of blanks counts as
  // not entered.
  const entries = entriesOf(undefined, { password, firm_access: ['3'] });
  expect(allFailures(userForm.checks, entries).map(({ message }) => message)).toEqual(refusals);
});

test('a password goes out under both of its names', async () => {
  const password = 'abc 123';
  const body = await userForm.body(entriesOf(undefined, { password }), '');
  expect(body).toMatchObject({ password, emp_password: password });
});

test('a new user goes out without what nobody has entered, and with a capital', async () => {
  // The whole body is compared, so a password sent in spite of its blanks would fail here. '3'
  // goes out as a number, 'x' stays a text.
  expect(
    await userForm.body(entriesOf(undefined, { password: '  ', firm_access: ['3', 'x'] }), ''),
  ).toEqual({
    emp_name: 'Ravi',
    emp_email: null,
    emp_contact: '98',
    emp_alt_contact: '99',
    emp_gender: null,
    marital_status: null,
    emp_role: 5,
    emp_address: null,
    firm_access: [3, 'x'],
    emp_profile: null,
  });
});

test('an owner stays Admin of every firm', async () => {
  // The record says role 5 and no firms; the body must say role 1 and both known firms, 3 and 5.
  const entries = entriesOf({ id: 1, is_owner: 1, emp_role: 5, firm_access: [], emp_profile: 'p' });
  expect(allFailures(userForm.checks, entries)).toEqual([]);
  const body = await userForm.body(entries, '1');
  expect(body).toMatchObject({ id: 1, emp_role: 1, firm_access: [3, 5], emp_profile: 'p' });
  // Where no firm is known, those that are stored stay.
  expect(withFirmsOfOwner({ ...entries, firms: [], firm_access: ['9'] }).firm_access).toEqual([
    '9',
  ]);
});

// The viewer is user 7. User 3 has role -1 and may be edited but not removed or deactivated, while
// owner 1 is closed to anybody else.
test.each<[string, User, string[]]>([
  ['a colleague', { id: 2, emp_role: 2 }, ['edit', 'Deactivate User', 'Reset Password', 'delete']],
  [
    'one who has left',
    { id: 2, is_active: '0' },
    ['edit', 'Activate User', 'Reset Password', 'delete'],
  ],
  ['oneself', { id: 7, emp_role: 1 }, ['edit', 'Reset Password']],
  ['another owner', { id: 1, is_owner: 1 }, []],
  ['oneself as the owner', { id: 7, is_owner: true }, ['edit', 'Reset Password']],
  ['a Super Admin', { id: 3, emp_role: -1 }, ['edit', 'Reset Password']],
])('what can be done with %s', (_, user, expected) => {
  const list = userList(7);
  // User Permissions has no condition of its own, so it yields undefined here and appears in no
  // expected list.
  const offered = [
    list.canEdit?.(user, '1') && 'edit',
    ...(list.actions ?? []).map(({ text, when }) => when?.(user) && text),
    list.canDelete?.(user, '1') && 'delete',
  ];
  expect(offered.filter(Boolean)).toEqual(expected);
});

/*
 * Describes the user form as data: how a stored user becomes entries, which checks stop a save,
 * what is sent, and which fields are drawn. `start` turns the record into entries, the fields edit
 * them, the checks judge them and `body` turns them into what the service is sent. The firms of an
 * owner are worked out by `withFirmsOfOwner` for the check and the body alike, so both see the
 * same list.
 */
import { firstFilled, textOf } from '@/core/answers';
import { describeApiError } from '@/core/failure-text';
import { passwordRule, roleLabel, roleOptions } from '@/shared/code-tables/users';
import { missing } from '@/shared/form/checks';
import { TextInput } from '@/shared/form/controls';
import type { Field, Option } from '@/shared/form/fields';
import { withChosen } from '@/shared/form/options';
import type { RecordForm } from '@/shared/form/record-form';
import { titleCase } from '@/shared/wording';
import { defaultUserPassword } from './default-password';
import { admin, employee, firmIdsOf, isOwner, sentId, superAdmin, type User } from './user-record';

/**
 * Numbers such as the role are held as text while they are edited; `body` converts them.
 */
export interface UserEntries {
  /**
   * Set from the record by `start`, and no field edits it. It locks the role and the firms.
   */
  isOwner: boolean;
  emp_code: string;
  biomatric_id: string;
  emp_name: string;
  emp_contact: string;
  emp_email: string;
  emp_role: string;
  firm_access: readonly string[];
  /** Those that can be chosen; none until they have been read. */
  firms: readonly Option[] | undefined;
  /**
   * Begins empty for a stored user too, and `body` leaves it out while it is blank.
   */
  password: string;
  emp_gender: string;
  marital_status: string;
  emp_alt_contact: string;
  emp_address: string;
  /** Not shown, and sent back as it came. */
  emp_profile: unknown;
}

/** The firms as they are shown and sent: an owner has all of them, whatever is stored. */
export function withFirmsOfOwner(entries: UserEntries): UserEntries {
  // Without a list of firms the entries stay as they are; otherwise the stored access of an owner
  // would be replaced by nothing. With firms 3 and 7 listed and only 3 stored, an owner gets ['3',
  // '7'].
  const { isOwner, firms = [] } = entries;
  if (!isOwner || firms.length === 0) return entries;
  return { ...entries, firm_access: firms.map(({ value }) => String(value)) };
}

/** The firm that a new user begins with: the open one where it is listed. */
export function firstFirm(firms: readonly Option[], openFirmId: number): string[] {
  // An id of 0 or less counts as no open firm.
  const open = openFirmId > 0 ? String(openFirmId) : undefined;
  const [first] = firms;
  // With firm 5 open, a list of 3 and 5 gives ['5'], a list of 3 and 4 gives ['3'], and an empty
  // list still gives ['5']. Only with no list and no open firm is the result empty.
  if (!first || firms.some(({ value }) => value === open)) return open ? [open] : [];
  return [String(first.value)];
}

const isTyped = (text: string) => text.trim() !== '';

export const userForm: RecordForm<UserEntries, User> = {
  path: 'users',
  member: 'user',
  name: 'emp_name',
  // A failure counts as a double when the service names the code among its field errors.
  isDouble: (failure) => 'emp_code' in describeApiError(failure, '').fieldErrors,
  keepsOthersChanges: true,
  start(user) {
    // Takes the first name that is filled, so `name` serves where `emp_name` is empty. A new user
    // has no record and gets no values this way.
    const told = (...names: string[]) => firstFilled(user ?? {}, names);
    const isOwnerRecord = user !== undefined && isOwner(user);
    // An owner is given the role `admin` whatever is stored, and a record without a role becomes
    // `employee`. `firms` begins as undefined and not as an empty list, so that "still reading"
    // can be told from "none found".
    return {
      isOwner: isOwnerRecord,
      emp_code: told('emp_code'),
      biomatric_id: textOf(user?.biomatric_id ?? user?.biometric_id),
      emp_name: told('emp_name', 'name'),
      emp_contact: told('emp_contact', 'phone', 'mobile'),
      emp_email: told('emp_email', 'email'),
      emp_role: isOwnerRecord ? admin : told('emp_role') || employee,
      firm_access: user ? firmIdsOf(user) : [],
      firms: undefined,
      password: '',
      emp_gender: told('emp_gender'),
      marital_status: told('marital_status'),
      emp_alt_contact: told('emp_alt_contact'),
      emp_address: told('emp_address'),
      emp_profile: user?.emp_profile ?? null,
    };
  },
  checks: [
    missing('emp_name', 'Employee Name is required.'),
    missing('emp_contact', 'Phone Number is required.'),
    missing('emp_alt_contact', 'Emergency Contact is required.'),
    missing('emp_role', 'Role is required.'),
    {
      key: 'firm_access',
      // Judges the firms as they will be sent: an owner with none stored passes as soon as the
      // list has been read.
      fails: (entries) => withFirmsOfOwner(entries).firm_access.length === 0,
      message: 'At least one firm must be selected for Firm Access.',
    },
    {
      key: 'password',
      // A blank password, even one of spaces, passes because it is not sent.
      fails: ({ password }) => isTyped(password) && !passwordRule.test(password),
      message: 'Password must be at least 6 characters with both letters and numbers.',
    },
  ],
  // Spreading an empty string adds nothing, so an empty id, code or number is left out altogether.
  // Optional texts go the other way: they are sent as null when blank, which lets a stored value
  // be cleared. The role relies on its check, as `Number('')` would send 0.
  body(entries, id) {
    const { emp_code, biomatric_id, password, emp_profile } = entries;
    const orNull = (entry: string) => entry.trim() || null;
    return {
      ...(id && { id: Number(id) }),
      ...(emp_code && { emp_code }),
      ...(biomatric_id && { biomatric_id: Number(biomatric_id) }),
      emp_name: titleCase(entries.emp_name.trim()),
      emp_email: orNull(entries.emp_email),
      emp_contact: entries.emp_contact.trim(),
      emp_alt_contact: entries.emp_alt_contact.trim(),
      emp_gender: orNull(entries.emp_gender),
      marital_status: orNull(entries.marital_status),
      emp_role: Number(entries.emp_role),
      emp_address: orNull(entries.emp_address),
      firm_access: withFirmsOfOwner(entries).firm_access.map(sentId),
      emp_profile,
      ...(isTyped(password) && { password, emp_password: password }),
    };
  },
  noun: 'User',
  texts: { alert: 'Validation Error', unread: 'Failed to fetch user detail:' },
};

const tapToEnter = 'Tap to Enter';

const plainChoice = (values: readonly string[]) => values.map((value) => ({ value, label: value }));
const genders = plainChoice(['Male', 'Female', 'Other']);
const maritalStatuses = plainChoice(['Married', 'UnMarried', 'Widow']);

/** The highest role is never given here: it is offered to whoever has it already. */
function rolesFor({ emp_role }: UserEntries): readonly Option[] {
  const offered = roleOptions.filter(
    ({ value }) => value !== superAdmin || emp_role === superAdmin,
  );
  return withChosen(offered, emp_role, roleLabel(emp_role));
}

/**
 * Only a new user gets the password field, so an update leaves the password empty and unsent.
 * While the firms are being read, `unlisted` is left out, so that no id is named like "Firm #3"
 * before the real names can be there. `passwordField` is declared further down, which works
 * because it is read when this is called.
 */
export function userFields(isNew: boolean, isReadingFirms: boolean): readonly Field<UserEntries>[] {
  return [
    {
      kind: 'text',
      key: 'emp_code',
      label: 'Emp. Code',
      required: true,
      placeholder: 'E001',
      readOnly: true,
    },
    {
      kind: 'custom',
      key: 'emp_name',
      label: 'Employee Name',
      required: true,
      // `titleCase` is given to the input here and applied once more in `body`, after trimming.
      render: ({ id, values, disabled, error, change }) => (
        <TextInput
          id={id}
          placeholder={tapToEnter}
          disabled={disabled}
          aria-required
          aria-invalid={error ? true : undefined}
          clean={titleCase}
          value={values.emp_name}
          change={(name) => change('emp_name', name)}
        />
      ),
    },
    {
      kind: 'digits',
      isPhone: true,
      key: 'emp_contact',
      label: 'Phone No.',
      required: true,
      placeholder: tapToEnter,
    },
    { kind: 'email', key: 'emp_email', label: 'Email ID', placeholder: tapToEnter },
    {
      kind: 'choice',
      key: 'emp_role',
      label: 'Role',
      required: true,
      placeholder: 'Select Role',
      options: rolesFor,
      // Goes with `start`, which fixes the role of an owner.
      disabledWhen: ({ isOwner }) => isOwner,
    },
    {
      kind: 'ticks',
      key: 'firm_access',
      label: isReadingFirms ? 'Firm Access (Loading...)' : 'Firm Access',
      required: true,
      // The default covers the time before the firms are read, when `firms` is undefined.
      options: ({ firms = [] }) => firms,
      unlisted: isReadingFirms ? undefined : (id) => `Firm #${id}`,
      // Two chosen firms read "A, B". With none the joined text is empty, and `||` puts the prompt
      // in its place.
      folded: (chosen) => chosen.map(({ label }) => label).join(', ') || 'Select Firms',
      disabledWhen: ({ isOwner }) => isOwner,
      hint: ({ isOwner }) =>
        isOwner ? 'Owner account Role (Admin) and all-firm access cannot be modified.' : '',
    },
    ...(isNew ? [passwordField] : []),
  ];
}

const passwordField: Field<UserEntries> = {
  kind: 'password',
  key: 'password',
  label: 'Password',
  // Otherwise the browser fills in the password of whoever is signed in.
  autoComplete: 'new-password',
  placeholder: `Leave blank for ${defaultUserPassword || 'the default password'}`,
  hint: `Optional. Leave blank to set ${defaultUserPassword ? `default ${defaultUserPassword}` : 'the default password'} (user must change on first login).`,
};

/**
 * One fixed list, unlike `userFields`, as no flag alters it. The two choices still follow the
 * entries, because their options are functions that are given the current value.
 */
export const personalFields: readonly Field<UserEntries>[] = [
  {
    kind: 'choice',
    key: 'emp_gender',
    label: 'Gender',
    placeholder: 'Select Gender',
    options: ({ emp_gender }) => withChosen(genders, emp_gender),
  },
  {
    kind: 'choice',
    key: 'marital_status',
    label: 'Marital Status',
    placeholder: 'Select Marital Status',
    options: ({ marital_status }) => withChosen(maritalStatuses, marital_status),
  },
  {
    kind: 'digits',
    isPhone: true,
    key: 'emp_alt_contact',
    label: 'Emergency Contact',
    required: true,
    placeholder: tapToEnter,
  },
  {
    kind: 'long-text',
    key: 'emp_address',
    label: 'Address',
    placeholder: tapToEnter,
    width: 'full',
  },
];

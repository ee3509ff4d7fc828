/*
 * Makes up the people of the sample firms and works out what each may do. `firstUser` derives a
 * user from the code given to it, while `colleagues` is built once from the short table `people`;
 * both start from the defaults in `person`. `rightsOf` turns such a user into entries for the
 * permission template, taking the user's own rights first and those of the role otherwise.
 */
import { permissionTemplate } from '@/core/permission-template';
import type { PermissionEntry } from '@/core/rights';
import type { Row } from '../books';

/** Somebody who may sign in. */
export interface UserRow extends Row {
  emp_code: string;
  emp_name: string;
  emp_contact: string;
  emp_role: number;
  firm_access: number[];
  is_owner: number;
  is_active: number;
  /** The rest is never sent with the user. */
  password: string;
  mustChangePassword: boolean;
  /** Those of the role until somebody has given others; none leaves everything open. */
  rights?: PermissionEntry[];
}

export const everybodysPassword = 'norvane';

const superAdmin = -1;
const admin = 1;
const accountant = 2;
const salesManager = 3;
const purchaseManager = 4;
export const employee = 5;

const person = {
  marital_status: null,
  emp_profile: null,
  is_owner: 0,
  is_active: 1,
  password: everybodysPassword,
  mustChangePassword: false,
  created_at: '2025-04-01 09:00:00',
};

/** Whoever opens books of his own. */
export function firstUser(code: string, firmIds: number[]): UserRow {
  // The start of the code decides. One beginning with "viewer" gets an employee who owns nothing
  // and has no `rights` key, so `rightsOf` falls back to the role. Any other gets an admin who
  // owns the firms and has an empty list. One beginning with "first" must change the password.
  const isViewer = code.startsWith('viewer');
  return {
    ...person,
    id: 1,
    emp_code: code,
    emp_name: code === 'owner' ? 'Meera Shah' : code,
    emp_contact: '9825012345',
    emp_alt_contact: '9825054321',
    emp_gender: code === 'owner' ? 'Female' : null,
    emp_role: isViewer ? employee : admin,
    firm_access: firmIds,
    is_owner: isViewer ? 0 : 1,
    mustChangePassword: code.startsWith('first'),
    ...(!isViewer && { rights: [] }),
  };
}

type Colleague = [name: string, gender: string, role: number, firmIds: number[], isActive?: 0];

/**
 * Colleagues share these arrays instead of having copies, and the address below is chosen by
 * comparing with `branch` itself. A fresh `[2]` in `people` would not be equal to it and would get
 * the address of the other office.
 */
const both = [1, 2];
const home = [1];
const branch = [2];

const people: Colleague[] = [
  ['Karan Bhatt', 'Male', admin, both],
  ['Pooja Solanki', 'Female', salesManager, both],
  ['Devang Trivedi', 'Male', superAdmin, both],
  ['Hetal Joshi', 'Female', accountant, both],
  ['Imran Shaikh', 'Male', purchaseManager, home],
  ['Kiran Patel', 'Male', employee, home],
  ['Lata Deshmukh', 'Female', accountant, branch],
  ['Manoj Rathod', 'Male', employee, home],
  ['Nisha Parmar', 'Female', employee, home],
  ['Omkar Kulkarni', 'Male', salesManager, branch],
  ['Prerna Vyas', 'Female', employee, home, 0],
  ['Rajesh Makwana', 'Male', employee, home],
  ['Sneha Gaikwad', 'Female', purchaseManager, branch],
  ['Tejas Panchal', 'Male', employee, home],
  ['Urmila Chauhan', 'Female', employee, home],
  ['Vikram Sawant', 'Male', employee, branch, 0],
  ['Yash Dave', 'Male', employee, home],
  ['Zeenat Mirza', 'Female', accountant, home],
  ['Bhavesh Gohil', 'Male', employee, both],
];

/** Everybody else in the sample firms. */
export const colleagues: readonly UserRow[] = people.map(
  ([emp_name, emp_gender, emp_role, firm_access, is_active = 1], at) => {
    // Only the part before the first space is kept, so two people with the same first name would
    // get the same code and e-mail.
    const emp_code = emp_name.replace(/ .*/, '').toLowerCase();
    // Ids begin at 2, since `firstUser` takes 1. Reordering `people` changes ids and phone
    // numbers, which both follow the position.
    return {
      ...person,
      id: at + 2,
      emp_code,
      emp_name,
      emp_email: `${emp_code}@sabarmati-trading.example`,
      emp_contact: String(9825000101 + at),
      emp_alt_contact: String(9825000201 + at),
      emp_gender,
      emp_role,
      emp_address: firm_access === branch ? 'Lower Parel, Mumbai' : 'Navrangpura, Ahmedabad',
      firm_access,
      is_active,
    };
  },
);

/** The groups of screens and reports in which a role does everything; employees read sales alone. */
const groupsOfRole: Record<number, readonly string[]> = {
  [accountant]: ['Accounts', 'Accounting', 'Tax Reports', 'TDS/TCS Reports'],
  [salesManager]: ['Accounts', 'Products', 'Sales'],
  [purchaseManager]: ['Products', 'Purchase', 'Store'],
};

export function rightsOf({ rights, emp_role }: UserRow): readonly PermissionEntry[] {
  // An empty list counts as given, too, and is returned as it is; only a missing one leads to the
  // template.
  if (rights) return rights;
  const groups = groupsOfRole[emp_role];
  return permissionTemplate.map((row) => {
    const { menu_name, is_report } = row;
    if (emp_role === employee) {
      return { ...row, read: menu_name === 'Sales' && !is_report ? 1 : 0 };
    }
    // Roles without an entry in `groupsOfRole`, such as `admin` and `superAdmin`, get 1
    // everywhere. For the accountant a row of "Sales" gets 0 in all four fields.
    const all = !groups || groups.includes(menu_name) ? 1 : 0;
    return { ...row, read: all, write: all, modify: all, remove: all };
  });
}

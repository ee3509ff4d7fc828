/*
 * Manages the users in the books of the account that asks: their codes, status, passwords and
 * rights. Handlers find a row through userOf and write into it directly. The signed-in user is
 * compared with rows by identity, so a row has to stay the same object when it is edited. Rights
 * are kept per screen and go through their own routes, apart from the user's other details.
 */
import { permissionTemplate } from '@/core/permission-template';
import type { Account } from '../accounts';
import { nextId } from '../books';
import { collection } from '../collection';
import { type Api, bodyOf, deskOf, type Request, text } from '../desk';
import { ok, refuse, refuseFields } from '../envelope';
import { employee, everybodysPassword, rightsOf, type UserRow } from '../sample/users';

const corvelTasks = [
  'INVOICE_OCR',
  'BANK_MATCH',
  'STOCK_FORECAST',
  'TB_DIAGNOSTIC',
  'PNL_DIAGNOSTIC',
  'BS_DIAGNOSTIC',
  'GST_AUDIT',
];

/** Who may sign in, and what each of them may do. */
export default function users(api: Api): void {
  api.get('/users/next-code', (request) => {
    const { account } = deskOf(request);
    // This is a preview and reserves nothing; on saving, the code is built from the id the new row
    // has by then.
    const next_no = nextId(account.books.users);
    return ok({ next_code: codeOf(next_no, account), next_no });
  });
  api.put('/users/:id{[0-9]+}/status', (request) => {
    const { account } = deskOf(request);
    const user = userOf(request);
    if (isKept(user, account.user)) throw refuse('The status of this user cannot be changed.');
    // Only a value that reads as 1 switches the user on; a missing one becomes NaN and switches
    // off.
    user.is_active = Number(bodyOf(request).is_active) === 1 ? 1 : 0;
    return ok();
  });
  api.post('/users/:id{[0-9]+}/reset-password', (request) => {
    Object.assign(userOf(request), { password: everybodysPassword, mustChangePassword: true });
    return ok({ default_password: everybodysPassword });
  });
  addRights(api);
  collection<UserRow>(api, {
    path: 'users',
    search: ['emp_name', 'emp_code', 'emp_contact'],
    perPage: Number.POSITIVE_INFINITY,
    unique: { emp_code: 'This employee code is already in use.' },
    // The password, its flag and the rights are held back from every answer. A single user comes
    // wrapped in an object, a list as plain rows.
    show({ password, mustChangePassword, rights, ...user }, _, isList) {
      return isList ? user : { user };
    },
    save(sent, old, { account }) {
      if (!text(sent.emp_name)) throw refuseFields({ emp_name: 'Employee Name is required.' });
      if (old?.is_owner === 1 && old !== account.user) {
        throw refuse('Only the Owner can edit the Owner account.', 403);
      }
      // Whoever is signed in stands for the very row.
      if (old) return Object.assign(old, { ...sent, password: old.password });
      const { emp_password, ...entered } = sent;
      // The fields after the spread win over what was sent, so nobody can be created as an owner
      // or with rights. Without a password the common one is given, and the user is marked as
      // having to change it.
      return {
        ...entered,
        emp_code: text(sent.emp_code) || codeOf(sent.id, account),
        is_owner: 0,
        is_active: 1,
        password: text(sent.password) ? sent.password : everybodysPassword,
        mustChangePassword: !text(sent.password),
        rights: [],
      };
    },
    remove(user, { account }) {
      if (isKept(user, account.user)) throw refuse('This user cannot be deleted.');
      user.is_active = 0;
    },
  });
}

function addRights(api: Api): void {
  api.get('/users/:id{[0-9]+}/permissions', (request) => {
    const user = userOf(request);
    // These switches are worked out from the role alone: off for an employee, on for everyone
    // else. Saving permissions stores only the screens.
    const isOn = user.emp_role === employee ? 0 : 1;
    const sub_switches = corvelTasks.map((task_code) => ({
      task_code,
      is_enabled: isOn,
      effective_enabled: isOn,
    }));
    const ai_permission = { master_switch: isOn, sub_switches };
    return ok({ emp_name: user.emp_name, screens: rightsOf(user), ai_permission });
  });
  api.put('/users/:id{[0-9]+}/permissions', (request) => {
    const user = userOf(request);
    const sent = Object(bodyOf(request).screens) as Record<string, object>;
    const known = rightsOf(user);
    // A user without rights starts from the template, so that every screen gets a row. Going
    // through the known rows means that sent keys which match none are ignored, and screens that
    // were not sent keep their values.
    const rows = known.length > 0 ? known : permissionTemplate;
    user.rights = rows.map((row) => ({ ...row, ...sent[row.key] }));
    return ok();
  });
  api.post('/users/:id{[0-9]+}/permissions/copy', (request) => {
    const source = userOf(request, bodyOf(request).source_emp_id);
    // The list is copied but its rows are shared. That holds because saving permissions builds new
    // rows instead of writing into the old ones.
    userOf(request).rights = [...rightsOf(source)];
    return ok();
  });
}

/**
 * Looks only in the asker's own books, so an id from elsewhere ends in a 404. Ids are compared as
 * text because they come from the path or the body.
 */
function userOf(request: Request, id: unknown = request.req.param('id')): UserRow {
  const { account } = deskOf(request);
  const user = account.books.users.find((each) => String(each.id) === String(id));
  if (!user) throw refuse('User not found.', 404);
  return user;
}

/**
 * Guards both the status route and deletion, so that nobody can lock themselves or the owner out.
 */
function isKept(user: UserRow, signedIn: UserRow): boolean {
  return user.is_owner === 1 || user === signedIn || user.emp_role === -1;
}

/** It begins with the code of whoever asks, and so leads to the same books. */
function codeOf(id: number, { code }: Account): string {
  return `${code}-${id}`;
}

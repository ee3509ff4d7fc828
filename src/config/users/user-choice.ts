import { listRows, textOf } from '@/core/answers';
import type { JsonRecord } from '@/core/json';
import { roleLabel } from '@/shared/code-tables/users';
import { isOwner } from './user-record';

/** A user whose rights can be shown, or copied. */
export interface ChosenUser {
  id: string;
  name: string;
  code: string;
  /** Empty where it is not known. */
  role: string;
  isOwner: boolean;
}

/** Whoever opened the account. */
export const firstUser: ChosenUser = {
  id: '1',
  name: 'ADMIN',
  code: 'ADMIN',
  role: '',
  isOwner: true,
};

/** There is always somebody to choose, also while the service does not tell whom. */
export function usersIn(answer: unknown): ChosenUser[] {
  const users = listRows<JsonRecord>(answer).map((user) => {
    const id = textOf(user.id);
    const role = textOf(user.emp_role);
    return {
      id,
      name: textOf(user.emp_name) || `User #${id}`,
      code: textOf(user.emp_code) || (id === firstUser.id ? firstUser.code : `EMP${id}`),
      role: role && roleLabel(role),
      isOwner: isOwner(user),
    };
  });
  return users.length > 0 ? users : [firstUser];
}

export function labelOf({ code, name }: ChosenUser): string {
  return code ? `${code} - ${name}` : name;
}

import { firstFilled, textOf } from '@/core/answers';
import type { JsonRecord } from '@/core/json';
import type { Option } from './form/fields';

/** One of the firm's users, to be chosen for whatever somebody looks after: "[ KB ] Karan Bhatt". */
export function executiveOption(user: JsonRecord): Option {
  const id = textOf(user.id);
  const name = firstFilled(user, ['emp_name', 'name', 'user_name']) || `User #${id}`;
  const code = textOf(user.emp_code);
  return { value: id, label: code ? `[ ${code} ] ${name}` : name };
}

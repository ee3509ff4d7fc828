import { inform } from '../feedback';
import { focusField } from './FormFields';

export const usualAlert = 'Validation Required';

/** Says why a form is refused, and leads to the field. */
export async function refuse(
  { key, message }: { key?: string | undefined; message: string },
  title = usualAlert,
) {
  await inform(message, { title });
  if (key) focusField(key);
}

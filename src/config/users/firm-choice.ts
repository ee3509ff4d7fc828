import { listRows, textOf } from '@/core/answers';
import { readCatalogue } from '@/core/catalogue';
import { isRecord } from '@/core/json';
import { endsSoon } from '@/core/patience';
import type { FirmEntry } from '@/core/session';
import type { Option } from '@/shared/form/fields';

/**
 * Every firm of the account, as a user is given access to it. It never fails, nor keeps anybody waiting:
 * where the service is silent, the firms of whoever is signed in are offered.
 */
export async function readFirmChoices(known: readonly FirmEntry[]): Promise<Option[]> {
  const read = (path: string) => readCatalogue(path, {}, { strict: true, rowsOf: listRows });
  let choices = known.map(choiceOf);
  const reading = read('firm/list')
    .catch(() => read('firms'))
    .then(
      (rows) => {
        if (rows.length > 0) choices = rows.filter(isRecord).map(choiceOf);
      },
      (failure) => console.warn('Failed to load firm list:', failure),
    );
  await endsSoon(reading);
  return choices;
}

function choiceOf({
  id,
  firm_name,
  firm_code,
}: {
  id?: unknown;
  firm_name?: unknown;
  firm_code?: unknown;
}): Option {
  const value = textOf(id);
  const name = textOf(firm_name) || `Firm #${value}`;
  const code = textOf(firm_code);
  return { value, label: code ? `[ ${code} ] ${name}` : name };
}

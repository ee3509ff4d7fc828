import { listRows, textOf } from '@/core/answers';
import { readCatalogue } from '@/core/catalogue';
import { isRecord } from '@/core/json';
import type { FirmEntry } from '@/core/session';
import type { Option } from '@/shared/form/fields';

/**
 * Every firm of the account, as a user is given access to it. It never fails: where the service is
 * silent, the firms of whoever is signed in are offered.
 */
export async function readFirmChoices(known: readonly FirmEntry[]): Promise<Option[]> {
  const read = (path: string) => readCatalogue(path, {}, { strict: true, rowsOf: listRows });
  try {
    const rows = await read('firm/list').catch(() => read('firms'));
    if (rows.length > 0) return rows.filter(isRecord).map(choiceOf);
  } catch (failure) {
    console.warn('Failed to load firm list:', failure);
  }
  return known.map(choiceOf);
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

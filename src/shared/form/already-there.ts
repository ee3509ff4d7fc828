import { readCatalogue } from '@/core/catalogue';
import { isSameText } from '@/core/typed-text';
import { confirm, type Question } from '../feedback';

const alreadyThere = (stored: string): Question => ({
  title: 'Already There',
  message: `${stored} If the connection broke while you were saving, it is the one that you have just entered. Save another one?`,
  action: 'Save Another',
  danger: true,
});

/**
 * Asks about a refused record whose like is stored by now, as `stored` tells. It may be the very same: a browser
 * sends a save again whose connection has broken, and what comes back is the refusal of the second one.
 */
export function wantsAnother(stored: string): Promise<boolean> {
  return confirm(alreadyThere(stored));
}

/** Asks before the next save after one without an answer, where only the user can find out whether that is stored. */
export function wantsSaveAnyway(foundIn: string): Promise<boolean> {
  return confirm({
    title: 'Perhaps Saved Already',
    message: `The service has not confirmed an earlier save like this one and may have made it all the same. Please look under "${foundIn}" first: what is there must not be saved again.`,
    action: 'Save',
    danger: true,
  });
}

/** The question about a record that goes out once more after a save without an answer, if its list has the name by now. */
export async function storedAfterAll<R>(
  path: string,
  name: string,
  nameOf: (row: R) => string,
): Promise<Question | undefined> {
  const rows = await readCatalogue<R>(path, { search: name.trim() }, { strict: true });
  if (!rows.some((row) => isSameText(nameOf(row), name))) return undefined;
  return alreadyThere(`"${name.trim()}" is there by now.`);
}

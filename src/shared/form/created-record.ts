import { textOf } from '@/core/answers';
import type { QueryParams } from '@/core/api-types';
import { readCatalogue } from '@/core/catalogue';
import { answerInTime, fewSeconds } from '@/core/patience';
import { findById } from '@/core/record-id';
import { isSameText } from '@/core/typed-text';
import { holdKeys } from '../keys/typed-ahead';
import { focusField } from './FormFields';

interface RecordList {
  path: string;
  params: QueryParams;
}

/**
 * A record that was just created from a form, as its list tells it: the service works out fields such
 * as a party's state that the answer of a save may lack. None when nobody can tell its id.
 */
export async function createdRecord<R extends { id?: unknown }>(
  list: RecordList,
  saved: R,
  nameOf: (record: R) => string,
): Promise<R | undefined> {
  const isKnown = textOf(saved.id) !== '';
  // What is typed meanwhile belongs to what the record brings, such as the quantity of a product.
  const release = holdKeys({ dropsPresses: true });
  // But not to a field that the mouse has led to.
  addEventListener('pointerdown', release, { once: true, capture: true });
  try {
    const read = readCatalogue<R>(list.path, list.params);
    // Keys do not wait for long.
    const rows = await (isKnown ? answerInTime(read, fewSeconds) : read);
    const found = isKnown
      ? findById(rows, saved.id)
      : rows.find((row) => isSameText(nameOf(row), nameOf(saved)));
    if (found) return found;
  } catch {
    // The record itself will do.
  } finally {
    // Once the form has taken it.
    setTimeout(release);
  }
  return isKnown ? saved : undefined;
}

/**
 * Leads on in a line from the product or account that was created for it, unless the user has gone elsewhere
 * meanwhile. Its sheet may still be closing, and gives the focus back to where it was opened.
 */
export function goOnFromCreated(next: 'qty' | 'price') {
  const goOn = () => {
    if (document.activeElement?.closest('[data-field="item_id"]')) focusField(next);
  };
  if (document.activeElement !== document.body) goOn();
  else document.addEventListener('focusin', goOn, { once: true });
}

import { readCatalogue } from '@/core/catalogue';
import { confirm, inform } from '@/shared/feedback';
import { journalPath } from '../journals/entry-modes';
import { havalaType } from '../journals/havala-types';
import type { JournalEntry } from '../journals/journal-entry';
import { journalRow } from '../journals/shown-journal';

interface Period {
  start_date: string;
  end_date: string;
}

/**
 * Asks before a posting of the same kind is made once more: its form offers the whole amount each time,
 * also after an answer that was lost. While nobody can tell, nothing is posted.
 */
export async function mayPostAgain(name: string, key: string, period: Period): Promise<boolean> {
  let entries: JournalEntry[];
  try {
    entries = await readCatalogue<JournalEntry>(journalPath, { ...period }, { strict: true });
  } catch (failure) {
    console.warn('Failed to read earlier postings:', failure);
    await inform('Nothing was posted: earlier postings could not be read.', { title: name });
    return false;
  }
  const posted = entries
    .filter(({ order_type }) => havalaType(order_type) === havalaType(key))
    .map(journalRow)
    .map(({ title, date, amount }) => `${title} on ${date}, ${amount}`);
  if (posted.length === 0) return true;
  const message = `Posted already: ${posted.join('; ')}. Post once more?`;
  return confirm({ title: name, message, action: 'Post', danger: true });
}

import { formatDate } from '@/core/dates';
import { recordOf } from '@/core/json';
import { type Desk, text } from './desk';
import { refuse } from './envelope';

/** Up to the day that the firm's settings name, nothing is written: neither there nor away from there. */
export function requireUnlocked(desk: Desk, ...dates: unknown[]): void {
  const [settings] = desk.read('firm/settings');
  const lastLocked = text(recordOf(settings?.GENERAL).books_locked_upto).slice(0, 10);
  const isLocked = (date: string) => date !== '' && date.slice(0, 10) <= lastLocked;
  if (dates.map(text).some(isLocked)) {
    throw refuse(`The books are locked up to ${formatDate(lastLocked)}.`);
  }
}

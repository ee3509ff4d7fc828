import type { Session } from '@/core/session';

type Owner = Pick<Session, 'userId' | 'firmId'>;

/**
 * Entries that stand in a sheet again when it is next opened, until the window closes. Another firm, or
 * another user, starts afresh.
 */
export function keptEntries<Entries>(start: Entries) {
  let kept = { userId: 0, firmId: 0, entries: start };
  return {
    of({ userId, firmId }: Owner): Entries {
      return kept.userId === userId && kept.firmId === firmId ? kept.entries : start;
    },
    keep({ userId, firmId }: Owner, entries: Entries): void {
      kept = { userId, firmId, entries };
    },
  };
}

import type { JsonRecord } from '@/core/json';
import { type RecordId, sameId } from '@/core/record-id';
import { savedVoucherId } from '@/core/saved-voucher';
import { rowRecord, type TransactionListAction, type TransactionListItem } from './row';

/** What a list knows about a save when it reloads, so that the saved record ends up selected. */
export interface ReselectHint<R extends object = JsonRecord> {
  id: RecordId | null;
  isCreate: boolean;
  /** Ids, as text, of the rows shown before the reload. */
  previousIds: ReadonlySet<string>;
  fallbackRecord?: R;
}

export interface DetailActionButton {
  text: string;
  icon: string;
  handler(): void;
}

/**
 * Which record stays selected, or becomes it, once page 1 has replaced the rows. Without one the list takes the
 * first row that it shows.
 */
export function pickSelectedAfterReload<R extends object>(
  rows: readonly TransactionListItem<R>[],
  previous: R | null,
  hint: ReselectHint<R> | null,
): R | null {
  const withId = (id: unknown) => rows.find((row) => sameId(row.id, id));
  if (hint) {
    const saved = withId(hint.id);
    if (saved) return rowRecord(saved);
    // A voucher of an earlier day stands on a later page.
    if (hint.id !== null && hint.fallbackRecord) return hint.fallbackRecord;
    const added = rows.find((row) => !hint.previousIds.has(String(row.id))) ?? rows[0];
    if (hint.isCreate && added) return rowRecord(added);
  }
  const selected = withId(savedVoucherId(previous));
  return selected ? rowRecord(selected) : null;
}

/** A list's own actions, as buttons of the detail view that shows one of its records. */
export function detailActionButtons<R extends object>(
  actions: readonly TransactionListAction<R>[] | undefined,
  record: R | null | undefined,
  fallbackId?: RecordId | null,
  fallbackTitle?: string,
): DetailActionButton[] {
  if (!actions || !record) return [];
  const { id, trans_number: number } = record as { id?: RecordId; trans_number?: string };
  const row: TransactionListItem<R> = {
    ...record,
    id: id ?? fallbackId ?? '',
    title: number || fallbackTitle || '',
    raw: record,
  };
  return actions
    .filter((action) => action.condition?.(row) ?? true)
    .map((action) => ({
      text: action.text(row),
      icon: action.icon,
      handler: () => action.handler(row),
    }));
}

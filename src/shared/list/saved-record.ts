import { isRecord, type JsonRecord, recordOf } from '@/core/json';
import { type RecordId, sameId } from '@/core/record-id';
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

/** The id of a saved record, from whatever the save answered. */
export function savedVoucherId(saved: unknown): RecordId | null {
  if (typeof saved === 'number' || typeof saved === 'string') return String(saved).trim() || null;
  if (!isRecord(saved)) return null;
  const data = recordOf(saved.data);
  const id =
    saved.id ?? saved.trans_main_id ?? saved.voucher_id ?? data.id ?? data.trans_main_id ?? null;
  return typeof id === 'number' || (typeof id === 'string' && id !== '') ? id : null;
}

/**
 * The saved record: what the service answered, laid over what the form sent. Some saves answer
 * with the whole record, some with its id, some with a message alone.
 */
export function mergeSavedVoucher(answer: unknown, sent?: JsonRecord): JsonRecord | undefined {
  const body = dataOf(answer);
  if (isRecord(body)) {
    const saved = [body.record, body.voucher].find(isRecord) ?? body;
    const id = savedVoucherId(saved) ?? savedVoucherId(sent);
    return { ...sent, ...saved, ...(id !== null && { id }) };
  }
  const id = savedVoucherId(body) ?? savedVoucherId(sent);
  return id === null ? sent : { ...sent, id };
}

/** The record out of a detail answer, or null when the answer holds none. */
export function pickVoucherRecord(answer: unknown): JsonRecord | null {
  if (isRecord(answer) && answer.status === false && !isPresent(answer.data)) return null;
  const body = dataOf(answer);
  if (Array.isArray(body)) return isRecord(body[0]) ? body[0] : null;
  if (!isRecord(body)) return null;
  const holdsRecord =
    'id' in body ||
    'trans_main_id' in body ||
    [body.trans_number, body.party_id, body.party_name, body.doc_no].some(Boolean) ||
    [body.itemList, body.itemData, body.items].some(Array.isArray);
  return holdsRecord ? body : null;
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

function isPresent(value: unknown): boolean {
  return value !== null && value !== undefined;
}

function dataOf(answer: unknown): unknown {
  return isRecord(answer) && isPresent(answer.data) ? answer.data : answer;
}

import { isRecord, type JsonRecord, recordOf } from './json';
import type { RecordId } from './record-id';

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

function isPresent(value: unknown): boolean {
  return value !== null && value !== undefined;
}

function dataOf(answer: unknown): unknown {
  return isRecord(answer) && isPresent(answer.data) ? answer.data : answer;
}

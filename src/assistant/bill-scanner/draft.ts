import { textOf } from '@/core/answers';
import { isRecord, recordOf } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import type { BillDraft, BillDraftLine } from '../ai-types';

/**
 * The bill in an answer; the service may say that all went well, and send none. Its lines may be missing, be
 * kept by their places, or have empty ones among them, which leave the others where they are.
 */
export function billIn(answer: unknown): BillDraft | undefined {
  if (!isRecord(answer) || (textOf(answer.draftId) === '' && !answer.items)) return undefined;
  const items = Object.entries(Object(answer.items))
    .filter(([, line]) => isRecord(line) && Object.keys(line).length > 0)
    .map(([place, line]) => ({ ...recordOf(line), item_index: Number(place) }));
  return { ...answer, items } as BillDraft;
}

export function isLinked({ matched_item_id }: BillDraftLine): boolean {
  return blankIfZeroId(matched_item_id) !== '';
}

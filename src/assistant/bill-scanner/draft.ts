import { textOf } from '@/core/answers';
import { blankIfZeroId } from '@/core/lookups/form-values';
import type { BillDraft, BillDraftLine } from '../ai-types';

/** The service may answer that all went well, and send no bill. */
export function holdsBill(draft: BillDraft | undefined): draft is BillDraft {
  return draft !== undefined && (textOf(draft.draftId) !== '' || Array.isArray(draft.items));
}

export function isLinked({ matched_item_id }: BillDraftLine): boolean {
  return blankIfZeroId(matched_item_id) !== '';
}

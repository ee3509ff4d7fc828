import { apiErrorText } from '@/core/failure-text';
import { notify } from '@/shared/feedback';
import { tellFailedSave } from '@/shared/form/failed-save';
import { type SaveGuard, useSaveGuard } from '@/shared/form/save-guard';
import { invalidate } from '@/shared/remembered';
import type { InvoiceScanDraft, InvoiceScanLine } from '../ai-types';
import { billIn } from './draft';

/** What the user says about the supplier of a bill, or about one of its lines. */
export interface Correction {
  /** It is a record of the masters, or it is missing there. */
  what: 'link' | 'add';
  /** None for the supplier. */
  line?: InvoiceScanLine;
}

export interface CorrectionProps {
  isOpen: boolean;
  onClose: () => void;
  draft: InvoiceScanDraft;
  line: InvoiceScanLine | undefined;
  /** Gets the whole bill with its correction. */
  onCorrected: (draft: InvoiceScanDraft) => void;
}

export const noticeDuration = 2500;

export function tellFailure(failure: unknown, otherwise: string): void {
  notify(apiErrorText(failure, otherwise), { tone: 'danger', duration: noticeDuration });
}

/** One correction at a time; a failure is told and leaves everything as it was. */
export function useCorrectionGuard(isOpen: boolean, failed: string): SaveGuard {
  return useSaveGuard(isOpen, {
    onFailure: (failure) =>
      tellFailedSave(failure, {
        fallback: failed,
        title: 'AI Scan Bill',
        refusal: 'notice',
        notice: noticeDuration,
      }),
  });
}

/** Every correction answers with the whole bill anew. Without one, nothing was corrected. */
export async function corrected(answer: Promise<unknown>): Promise<InvoiceScanDraft> {
  const draft = billIn(await answer);
  if (!draft) throw new Error();
  return draft;
}

/** The same where Corvel adds to the masters: nobody must go on with the lists from before. */
export async function addedToMasters(answer: Promise<unknown>): Promise<InvoiceScanDraft> {
  try {
    return await corrected(answer);
  } finally {
    void invalidate('parties', 'items');
  }
}

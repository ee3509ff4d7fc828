import { apiErrorText } from '@/core/failure-text';
import { type Busy, busy, notify } from '../feedback';
import type { PdfActionRequest } from './pdf-request';
import {
  downloadVoucherPdf,
  openVoucherPdf,
  printVoucherPdf,
  shareVoucherPdf,
} from './voucher-pdf';

export type PdfMode = 'view' | 'print' | 'download' | 'share';

/** What is said while something is done, and after it. */
export interface WorkTexts {
  progress: string;
  /** Left out, success speaks for itself. */
  done?: string;
  /** For a failure without words of its own. */
  failed: string;
  /** Begins the diagnostic line of a failure. */
  log: string;
}

export interface WorkProgress {
  setLoading?(isLoading: boolean, text?: string): void;
  onSuccess?(message: string): void;
  onError?(message: string): void;
}

const actions = {
  view: openVoucherPdf,
  print: printVoucherPdf,
  download: downloadVoucherPdf,
  share: shareVoucherPdf,
};

/** What is said while a PDF is on its way, with the word for its document. */
export function pdfProgress(mode: PdfMode, noun = 'document'): string {
  return {
    view: `Loading ${noun} PDF...`,
    print: `Preparing ${noun} for print...`,
    download: `Downloading ${noun} PDF...`,
    share: `Preparing ${noun} for sharing...`,
  }[mode];
}

function textsOf(mode: PdfMode, title = 'PDF'): WorkTexts {
  return {
    progress: pdfProgress(mode),
    ...(mode === 'download' && { done: `${title} downloaded successfully!` }),
    failed: `Failed to ${mode} PDF.`,
    log: `PDF ${mode} error:`,
  };
}

/** Does one thing with a voucher's PDF, and tells what happens. It never raises. */
export function runVoucherPdfAction(
  mode: PdfMode,
  request: PdfActionRequest,
  progress: WorkProgress = onScreen(),
  texts: Partial<WorkTexts> = {},
): Promise<void> {
  const told = { ...textsOf(mode, request.title || undefined), ...texts };
  return tellWork(() => actions[mode](request), told, progress);
}

/**
 * Any other work with a PDF: fetching that of an e-way bill, sending one. An answer that brings a
 * message of its own is told with it.
 */
export async function tellWork(
  work: () => Promise<unknown>,
  { progress: text, done, failed, log }: WorkTexts,
  { setLoading, onSuccess, onError }: WorkProgress = onScreen(),
): Promise<void> {
  setLoading?.(true, text);
  try {
    const answer = await work();
    if (done) onSuccess?.((answer as { message?: string } | undefined)?.message || done);
  } catch (error) {
    console.warn(log, error);
    onError?.(apiErrorText(error, failed));
  } finally {
    setLoading?.(false);
  }
}

/** Covers the window meanwhile, and shows the result as a passing notice. */
export function onScreen(duration?: number): WorkProgress {
  let cover: Busy | undefined;
  return {
    setLoading(isLoading, text = '') {
      cover?.done();
      cover = isLoading ? busy(text) : undefined;
    },
    onSuccess: (message) => notify(message, { tone: 'success', duration }),
    onError: (message) => notify(message, { tone: 'danger', duration }),
  };
}

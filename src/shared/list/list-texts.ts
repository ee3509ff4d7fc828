import { textOf } from '@/core/answers';
import { capitalised, titleCase } from '../wording';
import type { ListDescription, ListTexts } from './list-description';

/** How a record is named in a question: by its number, else by its id. */
export function recordNumber(record: object): string {
  const { trans_number: number, id } = record as { trans_number?: unknown; id?: unknown };
  return String(number || (id ?? ''));
}

/** The same where it stands alone: a record without a number is "#17". */
export function shownNumber(record: object | undefined): string {
  const { trans_number: number, id } = (record ?? {}) as { trans_number?: unknown; id?: unknown };
  return textOf(number) || (textOf(id) && `#${id}`);
}

/** What a list says of its records, its own texts before those made from its noun. */
export function textsOf<R extends object>({
  noun,
  texts,
}: Pick<ListDescription<R>, 'noun' | 'texts'>): ListTexts<R> {
  return {
    deleteQuestion: (record) => `Are you sure you want to delete ${noun} #${recordNumber(record)}?`,
    deleted: `${titleCase(noun)} deleted successfully!`,
    deleteFailed: `Failed to delete ${noun}.`,
    downloaded: () => `${capitalised(noun)} PDF downloaded successfully!`,
    pdfFailed: (action) => `Failed to ${action} ${noun} PDF.`,
    log: (action) => `${capitalised(action)} ${noun.split(' ').at(-1)} error:`,
    loadFailed: `Failed to load ${noun}s:`,
    ...texts,
  };
}

/** Lists of vouchers name each PDF, not their kind. */
export const voucherPdfTexts = {
  downloaded: (title) => `${title} downloaded successfully!`,
  pdfFailed: (action) => `Failed to ${action} PDF.`,
  log: (action) => (action === 'delete' ? 'Delete error:' : `PDF ${action} error:`),
} satisfies Partial<ListTexts<object>>;

/** The diagnostic lines of enquiries, which call a printed one a voucher. */
export function enquiryLog(action: string): string {
  return `${capitalised(action)} ${action === 'delete' ? 'enquiry' : 'voucher'} error:`;
}

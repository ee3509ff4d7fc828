import { textOf } from '@/core/answers';
import type { JsonRecord } from '@/core/json';
import type { DocumentStatus } from './document-description';

type StatusWord = 'Pending' | 'Approved' | 'Completed' | 'Short Closed' | 'Closed';

const looks: Record<StatusWord, DocumentStatus['look']> = {
  Pending: 'pending',
  Approved: 'confirmed',
  Completed: 'confirmed',
  'Short Closed': 'closed',
  Closed: 'closed',
};

interface StatusRules {
  /** Before its status word: "Quotation". */
  name: string;
  /** The words for `trans_status` 1, 2 and 3; every other status is pending. */
  words: readonly [one: StatusWord, two: StatusWord, three: StatusWord];
  /** Counts as approved as soon as somebody has approved it. */
  isApprovable?: boolean;
}

export function chainStatus({ name, words, isApprovable }: StatusRules) {
  return ({ trans_status, approve_by }: JsonRecord): DocumentStatus => {
    const status = textOf(trans_status) || '0';
    const isApproved = isApprovable && status === '0' && Number(approve_by) > 0;
    const word = isApproved ? 'Approved' : (words[Number(status) - 1] ?? 'Pending');
    return { label: `${name} ${word}`, look: looks[word] };
  };
}

/** What the firm sells and buys goes through the same stages, by the same numbers. */
export const enquiryStatus = chainStatus({
  name: 'Enquiry',
  words: ['Completed', 'Closed', 'Closed'],
  isApprovable: true,
});
export const quotationStatus = chainStatus({
  name: 'Quotation',
  words: ['Approved', 'Short Closed', 'Completed'],
  isApprovable: true,
});
export const orderStatus = chainStatus({
  name: 'Order',
  words: ['Approved', 'Short Closed', 'Completed'],
  isApprovable: true,
});

export function invoiceStatus(cashLabel: string) {
  return ({ trans_status, is_paid, memo_type }: JsonRecord): DocumentStatus => {
    if (textOf(trans_status) === '1' || is_paid === true) {
      return { label: 'Invoice Paid', look: 'paid' };
    }
    if (textOf(memo_type).toUpperCase() === 'CASH') return { label: cashLabel, look: 'cash' };
    return { label: 'Invoice Confirmed', look: 'confirmed' };
  };
}

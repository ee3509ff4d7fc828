import { gitBranchOutline } from 'ionicons/icons';
import { isApproved, type ListedDocument } from './document-stage';
import type { ListAction } from './list-description';

/** What the lists of quotations have in common, given and received. */
export interface Quotation extends ListedDocument {
  quote_rev_no?: number | string | null;
}

export function revisionDetail({ quote_rev_no }: Quotation) {
  return { label: 'Rev No.', value: String(quote_rev_no || 0) };
}

/** Opens the form on a quotation that others do not rely on yet, to save it as a revision. */
export const revise: ListAction<Quotation> = {
  text: 'Revise Quotation',
  icon: gitBranchOutline,
  tabs: ['pending'],
  right: 'modify',
  when: (quotation) => !isApproved(quotation),
  run: (quotation, list) => list.openForm(quotation, { isRevision: true }),
};

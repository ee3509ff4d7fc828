import type { FunctionComponent } from 'react';
import { BreakdownCard } from './BreakdownCard';
import { DocumentView, type DocumentViewProps } from './DocumentView';
import type { DocumentDescription } from './document-description';
import { FactsCard } from './FactsCard';
import { ItemsCard } from './ItemsCard';
import { RemarksCard, TermsCard } from './NotesCards';
import { PartyCard } from './PartyCard';
import { StatusCard } from './StatusCard';

/** What stands in the documents from enquiry to invoice. */
export const usualBody: DocumentDescription['body'] = [
  StatusCard,
  FactsCard,
  PartyCard,
  ItemsCard,
  BreakdownCard,
  TermsCard,
  RemarksCard,
];

/** The same with one card more, which follows the party. */
export function bodyWith(card: DocumentDescription['body'][number]): DocumentDescription['body'] {
  return usualBody.toSpliced(usualBody.indexOf(PartyCard) + 1, 0, card);
}

/** The view of one kind of document. */
export function viewOfKind(document: DocumentDescription): FunctionComponent<DocumentViewProps> {
  return (props) => <DocumentView {...props} document={document} />;
}

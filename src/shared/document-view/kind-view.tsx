import type { FunctionComponent } from 'react';
import type { RecordId } from '@/core/record-id';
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

type KindViewProps<Id extends string> = DocumentViewProps & { [key in Id]?: RecordId };

/** The view of one kind of document. It takes the record's id under the kind's own name. */
export function viewOfKind<Id extends string>(
  document: DocumentDescription,
  idProperty: Id,
): FunctionComponent<KindViewProps<Id>> {
  return (props) => {
    const id: RecordId | undefined = props[idProperty];
    return <DocumentView {...props} document={document} voucherId={id ?? props.voucherId} />;
  };
}

/** The view for screens that know the type of a document only when they open it. */
export function viewOfTypes(
  types: Readonly<Record<string, DocumentDescription>> & { invoice: DocumentDescription },
): FunctionComponent<DocumentViewProps & { voucherType?: string }> {
  return ({ voucherType = '', ...props }) => {
    const named = Object.hasOwn(types, voucherType) ? types[voucherType] : undefined;
    return <DocumentView {...props} document={named ?? types.invoice} />;
  };
}
